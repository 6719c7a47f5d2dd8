#include "CheckStates.h"

#include <algorithm>
#include <charconv>

#include "Numbers.h"
#include "Text.h"
#include "cxVariants.h"

namespace {

constexpr std::size_t kIntegerBits = 64;

// --- Writing ---

// The grayed items and, behind a semicolon, the checked ones.
template <class Piece>
std::string WriteBothParts(const TcxCheckStates& states, std::string_view separator, Piece piece) {
  const auto part = [&](TcxCheckBoxState state) {
    std::string text;
    for (std::size_t i = 0; i < states.size(); ++i) {
      if (states[i] != state) continue;
      if (!text.empty()) text += separator;
      text += piece(static_cast<int>(i));
    }
    return text;
  };
  const std::string checked = part(cbsChecked);
  return part(cbsGrayed) + (checked.empty() ? "" : ";" + checked);
}

Variant ToInteger(const TcxCheckStates& states) {
  std::uint64_t bits = 0;
  for (std::size_t i = 0; i < std::min(states.size(), kIntegerBits); ++i)
    if (states[i] == cbsChecked) bits |= std::uint64_t{1} << i;
  return static_cast<std::int64_t>(bits);
}

std::string ToStatesString(const TcxCheckStates& states) {
  std::string text;
  for (TcxCheckBoxState state : states) text += static_cast<char>('0' + state);
  return text;
}

// --- Reading ---

// What is left of a text, with the one semicolon that parts grayed from checked items.
class Reader {
 public:
  explicit Reader(std::string_view text) : rest_(text) {}
  bool AtEnd() const { return rest_.empty(); }
  TcxCheckBoxState State() const { return state_; }

  void PassSemicolon() {
    if (state_ == cbsGrayed && Pass(';')) state_ = cbsChecked;
  }
  bool Pass(char c) {
    if (!rest_.starts_with(c)) return false;
    rest_.remove_prefix(1);
    return true;
  }
  bool Number(int& number) {
    if (rest_.empty() || rest_.front() < '0' || rest_.front() > '9') return false;
    const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), number);
    if (error != std::errc()) return false;
    rest_.remove_prefix(static_cast<std::size_t>(end - rest_.data()));
    return true;
  }
  bool Take(int length, std::string& text) {
    if (static_cast<std::size_t>(length) > rest_.size()) return false;
    text = rest_.substr(0, static_cast<std::size_t>(length));
    rest_.remove_prefix(static_cast<std::size_t>(length));
    return true;
  }

 private:
  std::string_view rest_;
  TcxCheckBoxState state_ = cbsGrayed;
};

bool ReadCaptions(Reader reader, IcxCaptionList& captions, TcxCheckStates& states) {
  struct Named {
    std::string caption;
    TcxCheckBoxState state;
  };
  std::vector<Named> named;
  while (!reader.AtEnd()) {
    reader.PassSemicolon();
    int length = 0;
    Named item;
    if (!reader.Number(length) || !reader.Pass(':') || !reader.Take(length, item.caption))
      return false;
    item.state = reader.State();
    named.push_back(std::move(item));
  }
  // "Polish" is another one than "polish" where both are there.
  for (const bool isExact : {true, false})
    for (std::size_t i = 0; i < states.size() && !named.empty(); ++i) {
      if (states[i] != cbsUnchecked) continue;
      const std::string caption = captions.GetCaption(static_cast<int>(i));
      const auto found = std::ranges::find_if(named, [&](const Named& item) {
        return isExact ? item.caption == caption : AnsiSameText(item.caption, caption);
      });
      if (found == named.end()) continue;
      states[i] = found->state;
      named.erase(found);
    }
  return named.empty();
}

bool ReadIndices(Reader reader, TcxCheckStates& states) {
  while (!reader.AtEnd()) {
    reader.PassSemicolon();
    int index = 0;
    if (!reader.Number(index) || static_cast<std::size_t>(index) >= states.size()) return false;
    states[static_cast<std::size_t>(index)] = reader.State();
    reader.Pass(',');
  }
  return true;
}

bool ReadInteger(const Variant& value, TcxCheckStates& states) {
  std::int64_t number = 0;
  if (value.IsText()) {
    if (!TryStrToInt64(value.ToText(), number)) return false;
  } else if (VarIsNumericOrBcd(value) || VarIsDateOrTimeStamp(value)) {
    try {
      number = value.ToInt64();
    } catch (const EVariantError&) {  // too large
      return false;
    }
  } else if (!value.IsNull()) {
    return false;
  }
  for (std::size_t i = 0; i < std::min(states.size(), kIntegerBits); ++i)
    if (static_cast<std::uint64_t>(number) >> i & 1) states[i] = cbsChecked;
  return true;
}

bool ReadStatesString(std::string_view text, TcxCheckStates& states) {
  for (std::size_t i = 0; i < std::min(text.size(), states.size()); ++i) {
    if (text[i] < '0' || text[i] > '2') return false;
    states[i] = static_cast<TcxCheckBoxState>(text[i] - '0');
  }
  return true;
}

bool Read(const Variant& value, IcxCaptionList& captions, TcxCheckStatesValueFormat format,
          TcxCheckStates& states) {
  if (format == cvfInteger) return ReadInteger(value, states);
  if (!value.IsNull() && !value.IsText()) return false;
  const std::string text = value.ToText();
  if (format == cvfCaptions) return ReadCaptions(Reader(text), captions, states);
  if (format == cvfIndices) return ReadIndices(Reader(text), states);
  return ReadStatesString(text, states);
}

}  // namespace

Variant EncodeCheckStates(const TcxCheckStates& states, IcxCaptionList& captions,
                          TcxCheckStatesValueFormat format) {
  switch (format) {
    case cvfCaptions:
      return WriteBothParts(states, "", [&](int i) {
        const std::string caption = captions.GetCaption(i);
        return IntToStr(static_cast<std::int64_t>(caption.size())) + ":" + caption;
      });
    case cvfIndices:
      return WriteBothParts(states, ",", [](int i) { return IntToStr(i); });
    case cvfInteger:
      return ToInteger(states);
    case cvfStatesString:
      return ToStatesString(states);
  }
  return {};
}

bool DecodeCheckStates(const Variant& value, IcxCaptionList& captions,
                       TcxCheckStatesValueFormat format, TcxCheckStates& states) {
  const auto count = static_cast<std::size_t>(captions.GetCount());
  states.assign(count, cbsUnchecked);
  if (Read(value, captions, format, states)) return true;
  // Items known by name keep their states when another has gone. Indices may mean others then.
  if (format != cvfCaptions) states.assign(count, cbsUnchecked);
  return false;
}
