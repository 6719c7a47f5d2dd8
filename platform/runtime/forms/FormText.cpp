#include "FormText.h"

#include <charconv>
#include <cmath>

#include "FromChars.h"
#include "HexText.h"
#include "Identifier.h"
#include "Resources.h"
#include "TReader.h"
#include "TStream.h"
#include "TWriter.h"
#include "Text.h"

namespace {

// Writes the marks that TWriter keeps to itself.
class Output {
 public:
  void Type(ValueType type) { bytes_ += static_cast<char>(type); }
  void Short(std::string_view text) {
    bytes_ += static_cast<char>(text.size());
    bytes_ += text;
  }
  void Name(std::string_view text) {
    Type(ValueType::Ident);
    Short(text);
  }
  template <class T>
  void Value(const T& value, std::size_t size = sizeof(T)) {
    bytes_.append(reinterpret_cast<const char*>(&value), size);
  }
  void Long(ValueType type, std::string_view bytes, std::size_t unit = 1) {
    Type(type);
    Value(static_cast<std::uint32_t>(bytes.size() / unit));
    bytes_ += bytes;
  }
  std::string Take() { return std::move(bytes_); }

 private:
  std::string bytes_;
};

class Parser {
 public:
  explicit Parser(std::string_view text) : text_(text) {}

  std::string Parse() {
    Component(NameOrNone());
    SkipBlanks();
    if (at_ < text_.size()) Fail("unexpected text after the form");
    return out_.Take();
  }

 private:
  [[noreturn]] void Fail(const std::string& what) const {
    const auto line =
        1 + std::count(text_.begin(), text_.begin() + static_cast<std::ptrdiff_t>(at_), '\n');
    throw EReadError("Form description, line " + std::to_string(line) + ": " + what);
  }

  void SkipBlanks() {
    while (at_ < text_.size()) {
      if (text_[at_] == '#')
        at_ = std::min(text_.find('\n', at_), text_.size());
      else if (static_cast<unsigned char>(text_[at_]) <= ' ')
        ++at_;
      else
        return;
    }
  }

  char Next() {
    SkipBlanks();
    return at_ < text_.size() ? text_[at_] : '\0';
  }
  bool Take(char c) {
    if (Next() != c) return false;
    ++at_;
    return true;
  }
  void Need(char c) {
    if (!Take(c)) Fail(std::string("\"") + c + "\" expected");
  }

  // A name, possibly dotted.
  std::string Word() {
    SkipBlanks();
    const std::size_t start = at_;
    while (at_ < text_.size()) {
      const char c = AsciiLower(text_[at_]);
      if (!((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_' || c == '.')) break;
      ++at_;
    }
    if (at_ == start) Fail("name expected");
    if (at_ - start > 255) Fail("name too long");
    return std::string(text_.substr(start, at_ - start));
  }

  // A component may have no name.
  std::string NameOrNone() { return Next() == ':' ? std::string() : Word(); }

  void Component(const std::string& name) {
    if (++depth_ > kDeepestObject) Fail("nested too deeply");
    Need(':');
    out_.Type(ValueType::Component);
    out_.Short(Word());
    out_.Short(name);
    Need('{');
    bool hasChildren = false;
    while (!Take('}')) {
      const std::string word = NameOrNone();
      if (hasChildren && Next() == '=') Fail("properties stand before child components");
      if (!hasChildren && Next() != ':') {
        Property(word);
        continue;
      }
      if (!std::exchange(hasChildren, true)) out_.Type(ValueType::End);
      Component(word);
    }
    if (!hasChildren) out_.Type(ValueType::End);
    out_.Type(ValueType::End);
    --depth_;
  }

  void Property(const std::string& name) {
    Need('=');
    out_.Short(name);
    Value();
  }

  void Value() {
    if (++depth_ > kDeepestObject) Fail("nested too deeply");
    const char c = Next();
    if (c == '"') {
      out_.Long(ValueType::String, Utf8ToAnsi(Text()));
    } else if (Take('[')) {
      out_.Type(ValueType::Set);
      while (!Take(']')) {
        out_.Short(Word());
        if (Next() != ']') Need(',');
      }
      out_.Short({});
    } else if (Take('(')) {
      out_.Type(ValueType::List);
      while (!Take(')')) Value();
      out_.Type(ValueType::End);
    } else if (Take('<')) {
      out_.Type(ValueType::Collection);
      while (!Take('>')) {
        Need('{');
        out_.Type(ValueType::List);
        while (!Take('}')) Property(Word());
        out_.Type(ValueType::End);
      }
      out_.Type(ValueType::End);
    } else if (c == '-' || c == '+' || (c >= '0' && c <= '9')) {
      Number();
    } else {
      NamedValue();
    }
    --depth_;
  }

  void NamedValue() {
    const std::string word = Word();
    const char c = at_ < text_.size() ? text_[at_] : '\0';
    if (word == "x" && c == '"') return out_.Long(ValueType::Binary, Bytes());
    if (word == "asset" && c == '"') return out_.Long(ValueType::Binary, LoadResource(Text()));
    if (word == "w" && c == '"') {
      const std::u16string wide = Utf8ToWide(Text());
      return out_.Long(ValueType::WideString,
                       {reinterpret_cast<const char*>(wide.data()), wide.size() * 2}, 2);
    }
    if (c == '(' && (word == "date" || word == "currency" || word == "double")) {
      Need('(');
      const long double value = Float(NumberText());
      Need(')');
      if (word == "currency") {
        out_.Type(ValueType::Currency);
        return out_.Value(static_cast<std::int64_t>(std::llroundl(value * 10000)));
      }
      out_.Type(word == "date" ? ValueType::Date : ValueType::Double);
      return out_.Value(static_cast<double>(value));
    }
    if (word == "nil") return out_.Type(ValueType::Nil);
    if (word == "empty") return out_.Type(ValueType::Empty);
    if (word == "null") return out_.Type(ValueType::Null);
    out_.Name(word.starts_with('.') ? word.substr(1) : word);
  }

  std::string_view NumberText() {
    Take('+');
    const std::size_t start = at_;
    while (at_ < text_.size() &&
           std::string_view("+-.0123456789eEinfa").find(text_[at_]) != std::string_view::npos)
      ++at_;
    return text_.substr(start, at_ - start);
  }

  long double Float(std::string_view text) {
    long double value = 0;
    if (!FromChars(text, value)) Fail("number expected");
    return value;
  }

  void Number() {
    const std::string_view text = NumberText();
    std::int64_t value = 0;
    if (FromChars(text, value)) {
      out_.Type(ValueType::Integer);
      return out_.Value(value);
    }
    out_.Type(ValueType::Float);
    out_.Value(Float(text), 10);
  }

  int HexDigit() {
    const char c = at_ < text_.size() ? AsciiLower(text_[at_++]) : '\0';
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    Fail("hexadecimal digit expected");
  }

  // UTF-8; \xHH stands for the character of that number.
  std::string Text() {
    Need('"');
    std::string result;
    while (true) {
      if (at_ >= text_.size() || text_[at_] == '\n') Fail("text is not closed");
      const char c = text_[at_++];
      if (c == '"') return result;
      if (c != '\\') {
        result += c;
        continue;
      }
      const char escape = at_ < text_.size() ? text_[at_++] : '\0';
      switch (escape) {
        case 'n':
          result += '\n';
          break;
        case 'r':
          result += '\r';
          break;
        case 't':
          result += '\t';
          break;
        case 'x': {
          const int high = HexDigit();
          result += AnsiToUtf8(std::string(1, static_cast<char>(high * 16 + HexDigit())));
          break;
        }
        case '"':
        case '\\':
          result += escape;
          break;
        default:
          Fail("unknown escape in a text");
      }
    }
  }

  std::string Bytes() {
    Need('"');
    std::string bytes;
    while (!Take('"')) {
      const int high = HexDigit();
      bytes += static_cast<char>(high * 16 + HexDigit());
    }
    return bytes;
  }

  std::string_view text_;
  std::size_t at_ = 0;
  int depth_ = 0;
  Output out_;
};

class Printer {
 public:
  explicit Printer(std::string_view stored) : stream_(MakeOwned<TStringStream>(stored)) {}

  std::string Print() {
    Component();
    return std::move(text_);
  }

 private:
  ValueType Type() { return stream_->ReadValue<ValueType>(); }
  std::string Short() { return stream_->ReadBytes(stream_->ReadValue<std::uint8_t>()); }
  std::string Long(int unit = 1) {
    return stream_->ReadBytes(std::int64_t{unit} * stream_->ReadValue<std::uint32_t>());
  }
  bool AtEnd() {
    if (Type() == ValueType::End) return true;
    stream_->Seek(-1, SeekFrom::Current);
    return false;
  }
  void Line(const std::string& text) {
    text_.append(static_cast<std::size_t>(2 * depth_), ' ');
    text_ += text + "\n";
  }

  void Component() {
    if (Type() != ValueType::Component) throw EReadError("Invalid stored form");
    const std::string className = Short();
    Line(Short() + ": " + className + " {");
    ++depth_;
    while (!AtEnd()) Property();
    while (!AtEnd()) Component();
    --depth_;
    Line("}");
  }

  void Property() {
    const std::string name = Short();
    Line(name + " = " + Value());
  }

  static std::string Quoted(std::string_view utf8) {
    std::string result = "\"";
    for (char c : utf8) {
      if (c == '"' || c == '\\') {
        result += {'\\', c};
      } else if (static_cast<unsigned char>(c) < ' ') {
        if (c == '\n')
          result += "\\n";
        else if (c == '\r')
          result += "\\r";
        else if (c == '\t')
          result += "\\t";
        else
          result += "\\x" + BytesToHexText({&c, 1});
      } else {
        result += c;
      }
    }
    return result + "\"";
  }

  // Always with a point or an exponent, so that it is read as a real number again.
  template <class T>
  static std::string Real(T value) {
    char buffer[64];
    std::string text(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
    if (text.find_first_of(".en") == text.npos) text += ".0";
    return text;
  }

  std::string Value() {
    switch (const ValueType type = Type()) {
      case ValueType::Integer:
        return std::to_string(stream_->ReadValue<std::int64_t>());
      case ValueType::Float: {
        long double value = 0;
        stream_->ReadBuffer(&value, 10);
        return Real(value);
      }
      case ValueType::Double:
        return "double(" + Real(stream_->ReadValue<double>()) + ")";
      case ValueType::Date:
        return "date(" + Real(stream_->ReadValue<double>()) + ")";
      case ValueType::Currency:
        return "currency(" +
               Real(static_cast<long double>(stream_->ReadValue<std::int64_t>()) / 10000) + ")";
      case ValueType::String:
        return Quoted(AnsiToUtf8(Long()));
      case ValueType::WideString: {
        const std::string bytes = Long(2);
        std::u16string wide(bytes.size() / 2, u'\0');
        std::copy(bytes.begin(), bytes.end(), reinterpret_cast<char*>(wide.data()));
        return "w" + Quoted(WideToUtf8(wide));
      }
      case ValueType::Ident: {
        const std::string name = Short();
        const bool isValue = name == "nil" || name == "empty" || name == "null";
        return isValue ? "." + name : name;
      }
      case ValueType::Nil:
        return "nil";
      case ValueType::Empty:
        return "empty";
      case ValueType::Null:
        return "null";
      case ValueType::Binary:
        return "x\"" + BytesToHexText(Long()) + "\"";
      case ValueType::Set: {
        std::string text;
        for (std::string name; !(name = Short()).empty();)
          text += (text.empty() ? "" : ", ") + name;
        return "[" + text + "]";
      }
      case ValueType::List: {
        std::string text = "(";
        while (!AtEnd()) text += " " + Value();
        return text + " )";
      }
      case ValueType::Collection:
        return Items();
      default:
        throw EReadError("Invalid stored form: value type " +
                         std::to_string(static_cast<int>(type)));
    }
  }

  std::string Items() {
    std::string outer = std::exchange(text_, {});
    ++depth_;
    while (!AtEnd()) {
      if (Type() != ValueType::List) throw EReadError("Invalid stored form");
      Line("{");
      ++depth_;
      while (!AtEnd()) Property();
      --depth_;
      Line("}");
    }
    --depth_;
    const std::string items = std::exchange(text_, std::move(outer));
    return "<\n" + items + std::string(static_cast<std::size_t>(2 * depth_), ' ') + ">";
  }

  Owned<TStringStream> stream_;
  std::string text_;
  int depth_ = 0;
};

}  // namespace

std::string ParseFormText(std::string_view text) {
  return Parser(text).Parse();
}

std::string WriteFormText(std::string_view stored) {
  return Printer(stored).Print();
}

TComponent* ReadForm(std::string_view text, TComponent* root) {
  const auto stream = MakeOwned<TStringStream>(std::string_view(ParseFormText(text)));
  const auto reader = MakeOwned<TReader>(stream.get());
  return reader->ReadRootComponent(root);
}

std::string DescribeForm(TComponent* root) {
  const auto stream = MakeOwned<TMemoryStream>();
  const auto writer = MakeOwned<TWriter>(stream.get());
  writer->WriteRootComponent(root);
  return WriteFormText(stream->Bytes());
}
