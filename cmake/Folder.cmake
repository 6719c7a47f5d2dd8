# precompiled_headers(NAME [OPTIONS options...] [HEADERS headers...])
# Precompiles the standard headers, and these, for the libraries or tests that are added below.
# CMake's own command would name them by their absolute path, and then no other folder could use
# what the compiler cache has.
function(precompiled_headers name)
  cmake_parse_arguments(arg "" "" "OPTIONS;HEADERS" ${ARGN})
  set(text "")
  foreach(header algorithm array cmath cstdint cstring functional limits memory numbers optional
          span string string_view unordered_map utility vector ${arg_HEADERS})
    string(APPEND text "#include <${header}>\n")
  endforeach()
  set(path ${CMAKE_CURRENT_BINARY_DIR}/${name}.h)
  file(CONFIGURE OUTPUT ${path} CONTENT "${text}")
  string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
  list(APPEND flags ${arg_OPTIONS} -std=c++20 -funsigned-char)
  if(BUILD_SHARED_LIBS OR CMAKE_POSITION_INDEPENDENT_CODE)
    list(APPEND flags -fPIC)
  endif()
  if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
    set(output ${path}.gch)
    set(use "-include \"${path}\"")
    set(how "")
  else()
    set(output ${path}.pch)
    set(use "-include-pch \"${output}\"")
    set(how -fpch-instantiate-templates -Xclang -fno-pch-timestamp)
  endif()
  # What the cache takes for the file's content: it changes when the system's headers do.
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -E -P -x c++-header ${path}
                  OUTPUT_VARIABLE content COMMAND_ERROR_IS_FATAL ANY)
  string(MD5 content "${CMAKE_CXX_COMPILER_VERSION} ${flags} ${how} ${content}")
  file(CONFIGURE OUTPUT ${output}.sum CONTENT "${content}")
  add_custom_command(OUTPUT ${output} DEPENDS ${path} ${output}.sum
    COMMAND ${CMAKE_CXX_COMPILER} ${flags} ${how} -x c++-header ${path} -o ${output}
    VERBATIM)
  add_custom_target(${name} DEPENDS ${output})
  set(precompiled ${name} PARENT_SCOPE)
  set(precompiled_options "SHELL:${use}" PARENT_SCOPE)
endfunction()

function(use_precompiled_headers target)
  if(precompiled)
    add_dependencies(${target} ${precompiled})
    target_compile_options(${target} PRIVATE ${precompiled_options})
  endif()
endfunction()

# folder_library(NAME [LINK targets...])
# A library of all sources in this folder and its sub-folders but main.cpp. Its headers are reached
# by name alone, and only by targets that link it. Those in a folder `inside` are the library's own;
# its tests reach them by linking NAME_inside.
function(folder_library name)
  cmake_parse_arguments(arg "" "" "LINK;PRIVATE" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.h)
  add_library(${name} ${sources} ${headers})
  claim_header_names(${headers})
  set(dirs ${CMAKE_CURRENT_SOURCE_DIR})
  foreach(header IN LISTS headers)
    get_filename_component(dir ${header} DIRECTORY)
    list(APPEND dirs ${dir})
  endforeach()
  list(REMOVE_DUPLICATES dirs)
  set(inside ${dirs})
  list(FILTER inside INCLUDE REGEX "/inside$")
  list(FILTER dirs EXCLUDE REGEX "/inside$")
  target_include_directories(${name} PUBLIC ${dirs} PRIVATE ${inside})
  add_library(${name}_inside INTERFACE)
  target_include_directories(${name}_inside INTERFACE ${inside})
  target_link_libraries(${name} PUBLIC ${arg_LINK} PRIVATE ${arg_PRIVATE})
  # Of what headers define it calls its own copy, not the unchecked one of a test.
  target_link_options(${name} PRIVATE -Wl,-Bsymbolic-functions)
  use_precompiled_headers(${name})
  join_sources(${name} ${sources})
endfunction()

# The sources of one folder are compiled as one, which takes a third of the time; not where somebody
# works (cmake/build): there one that changed is built again at once.
function(join_sources target)
  if(NOT PROJECT_IS_TOP_LEVEL)
    return()  # GCC 12 crashes on some of them with a project's other flags
  endif()
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  set(worked_in "")
  if(EXISTS ${CMAKE_BINARY_DIR}/worked-in)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_BINARY_DIR}/worked-in)
    file(STRINGS ${CMAKE_BINARY_DIR}/worked-in worked_in)
  endif()
  foreach(source IN LISTS ARGN)
    get_filename_component(dir ${source} DIRECTORY)
    file(RELATIVE_PATH folder ${PROJECT_SOURCE_DIR} ${dir})
    if(NOT folder IN_LIST worked_in)
      string(MAKE_C_IDENTIFIER ${folder} group)
      set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${group})
    endif()
  endforeach()
endfunction()

# Headers are included by name alone, so each name is there once.
function(claim_header_names)
  foreach(header IN LISTS ARGN)
    get_filename_component(name ${header} NAME)
    get_property(other GLOBAL PROPERTY header_${name})
    if(other)
      message(FATAL_ERROR "${name} exists twice: ${other} and ${header}")
    endif()
    set_property(GLOBAL PROPERTY header_${name} ${header})
  endforeach()
endfunction()

# ./test NAME runs the tests of one fixture, so each belongs to one program.
function(claim_fixture_names program)
  foreach(source IN LISTS ARGN)
    file(STRINGS ${source} tests REGEX "^TEST(_F|_P)?\\(")
    foreach(test IN LISTS tests)
      string(REGEX REPLACE "^[A-Z_]+\\(([A-Za-z0-9_]+).*" "\\1" fixture "${test}")
      get_property(other GLOBAL PROPERTY fixture_${fixture})
      if(other AND NOT other STREQUAL program)
        message(FATAL_ERROR "${fixture} exists twice: in ${other} and ${program}")
      endif()
      set_property(GLOBAL PROPERTY fixture_${fixture} ${program})
    endforeach()
  endforeach()
endfunction()

# folder_tests(NAME [SHARDS count] LINK targets...)
# One test program of all sources in this folder; ctest runs it in one piece, or in so many side by
# side. Those that link test_desktop have a desktop in memory.
function(folder_tests name)
  cmake_parse_arguments(arg "" "SHARDS" "LINK" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  file(GLOB headers CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.h)
  claim_header_names(${headers})
  claim_fixture_names(${name} ${sources})
  add_executable(${name} ${sources})
  target_include_directories(${name} PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE ${arg_LINK} test_main GTest::gmock)
  use_precompiled_headers(${name})
  list(FILTER sources EXCLUDE REGEX "[xX]11")  # the macros of its headers would reach the others
  join_sources(${name} ${sources})
  if(NOT arg_SHARDS)
    set(arg_SHARDS 1)
  endif()
  foreach(shard RANGE 1 ${arg_SHARDS})
    math(EXPR index "${shard} - 1")
    set(test ${name})
    set(cost 0)  # ctest measures it
    if(arg_SHARDS GREATER 1)
      set(test ${name}_${shard})
      set(cost 60)  # long ones start first, also where none has run yet
    endif()
    add_test(NAME ${test} COMMAND ${name})
    set_tests_properties(${test} PROPERTIES TIMEOUT 600 COST ${cost}
      ENVIRONMENT "GTEST_TOTAL_SHARDS=${arg_SHARDS};GTEST_SHARD_INDEX=${index}")
  endforeach()
endfunction()

# folder_bench(NAME LINK targets...)
function(folder_bench name)
  cmake_parse_arguments(arg "" "" "LINK" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  add_executable(${name} ${sources})
  target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR}/bench)
  target_link_libraries(${name} PRIVATE ${arg_LINK} benchmark::benchmark_main)
endfunction()

# folder_assets(TARGET FUNCTION)
# Compiles the files of assets/ and forms/ into the target; FUNCTION() answers them for
# RegisterResources.
# Scripts that draw them (*.py) and notes stay out.
function(folder_assets target function)
  # The linker would silently take the first of two.
  get_property(other GLOBAL PROPERTY assets_${function})
  if(other)
    message(FATAL_ERROR "${function} exists twice: in ${other} and ${target}")
  endif()
  set_property(GLOBAL PROPERTY assets_${function} ${target})
  file(GLOB files CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/assets/*
       ${CMAKE_CURRENT_SOURCE_DIR}/forms/*)
  list(FILTER files EXCLUDE REGEX "\\.(py|md|sh|svg)$")
  set(source "#include \"Resources.h\"\n\n")
  set(table "")
  set(index 0)
  foreach(file IN LISTS files)
    get_filename_component(name ${file} NAME_WE)
    # The compiler cache does not look into the file: its name here tells the content.
    file(MD5 ${file} content)
    set(symbol "${function}_${index}_${content}")
    string(APPEND source
      "asm(\".section .rodata\\n.balign 8\\n${symbol}:\\n.incbin \\\"${file}\\\"\\n${symbol}_end:\\n.byte 0\\n.previous\\n\"\n"
      "    \".globl ${symbol}\\n.globl ${symbol}_end\\n\");\n"
      "extern \"C\" const char ${symbol}[], ${symbol}_end[];\n")
    string(APPEND table
      "      {\"${name}\", {${symbol}, static_cast<std::size_t>(${symbol}_end - ${symbol})}},\n")
    math(EXPR index "${index} + 1")
  endforeach()
  string(APPEND source
    "\nstd::span<const Resource> ${function}();\n"
    "std::span<const Resource> ${function}() {\n"
    "  static const Resource resources[] = {\n${table}      {\"\", {}}};\n"
    "  return resources;\n}\n")
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${files})
  set(output ${CMAKE_CURRENT_BINARY_DIR}/${function}.cpp)
  file(GENERATE OUTPUT ${output} CONTENT "${source}")
  set_source_files_properties(${output} PROPERTIES OBJECT_DEPENDS "${files}")
  target_sources(${target} PRIVATE ${output})
endfunction()
