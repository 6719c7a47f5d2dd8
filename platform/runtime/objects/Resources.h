#pragma once

#include <span>
#include <string>
#include <string_view>

// Files of a folder's assets/, compiled into the program by folder_assets in its CMakeLists.txt.
// The name is the file's, without its ending ("CX_FILTERBITMAP").
struct Resource {
  std::string_view name;
  std::string_view bytes;
};

// Makes a folder's files known; the folder's first unit does it.
void RegisterResources(std::span<const Resource> resources);
// Empty when there is none. Names compare without case.
std::string_view FindResource(std::string_view name);
// Raises EResNotFound when there is none.
std::string_view LoadResource(std::string_view name);

// A text of the system that can be replaced; its address is its identity.
struct ResString {
  const char* name;
  const char* text;  // UTF-8
};
