#pragma once

#include <string_view>
#include <vector>

#include "RegExprErrors.h"
#include "TcxRegExprItem.h"

struct TcxLexem {
  enum class Kind : std::uint8_t {
    Item,       // a character or a class of them
    Special,    // one of ( ) * + ? | [ ] { } - ^ ,
    Integer,    // between braces
    Reference,  // \1 to \9
  };

  Kind kind = Kind::Item;
  RegExprPlace place;
  TcxRegExprItem item{};
  char special = 0;
  int number = 0;

  bool Is(char c) const { return kind == Kind::Special && special == c; }
};

// Every fault is added to the errors. Without any, brackets and braces have both ends.
std::vector<TcxLexem> ReadRegExprLexems(std::string_view pattern, TcxRegExprErrors& errors);
