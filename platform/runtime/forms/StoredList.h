#pragma once

#include <type_traits>
#include <vector>

#include "TReader.h"
#include "TWriter.h"

// An entry of a stored form that is no published property, but a list of texts, numbers or yes and
// no. `take` gets what was read.
template <class T, class F>
void DefineList(TFiler* filer, std::string_view name, const std::vector<T>& values, F take,
                bool hasData = true) {
  constexpr bool isText = std::is_same_v<T, std::string>;
  constexpr bool isAnswer = std::is_same_v<T, bool>;
  const auto read = [&](TReader& reader) {
    std::vector<T> result;
    reader.ReadListBegin();
    while (!reader.EndOfList())
      if constexpr (isText)
        result.push_back(reader.ReadString());
      else if constexpr (isAnswer)
        result.push_back(reader.ReadBoolean());
      else
        result.push_back(static_cast<T>(reader.ReadInteger()));
    reader.ReadListEnd();
    take(std::move(result));
  };
  const auto write = [&](TWriter& writer) {
    writer.WriteListBegin();
    for (auto&& value : values)
      if constexpr (isText)
        writer.WriteString(value);
      else if constexpr (isAnswer)
        writer.WriteBoolean(value);
      else
        writer.WriteInteger(value);
    writer.WriteListEnd();
  };
  filer->DefineProperty(name, read, write, hasData);
}
