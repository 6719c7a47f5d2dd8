#include "RegExprParser.h"

#include <algorithm>
#include <optional>

#include "EditorStrings.h"
#include "Format.h"
#include "Guards.h"

namespace {

// Copies of copies grow fast.
constexpr std::int64_t kMostStates = 10'000;
// Each goes deeper on the stack, here and where the tree is used.
constexpr int kMostOpenGroups = 200;

RegExprElement Group(RegExprAlternatives alternatives) {
  RegExprElement group;
  group.states = 2;
  for (const RegExprAlternative& alternative : alternatives) {
    bool canMatchEmpty = true;
    for (const RegExprElement& element : alternative) {
      group.states += element.states;
      canMatchEmpty &= element.canMatchEmpty;
    }
    group.canMatchEmpty |= canMatchEmpty;
  }
  group.group = std::make_shared<const RegExprAlternatives>(std::move(alternatives));
  return group;
}

RegExprElement WithQuantifier(RegExprElement element, char quantifier) {
  if (element.HasQuantifier()) element = Group({{std::move(element)}});
  element.isOptional = quantifier != '+';
  element.isRepeated = quantifier != '?';
  element.canMatchEmpty |= element.isOptional;
  return element;
}

bool IsEmpty(const RegExprElement& element) {
  return element.group && std::ranges::all_of(*element.group, &RegExprAlternative::empty);
}

class Parser {
 public:
  Parser(std::span<const TcxLexem> lexems, TcxRegExprErrors& errors)
      : rest_(lexems), errors_(errors) {}

  RegExprAlternatives Parse() {
    RegExprAlternatives alternatives;
    ParseAlternatives(alternatives, false);
    return alternatives;
  }

 private:
  // Groups that a reference can name. An open one is copied as far as it has been read.
  struct NumberedGroup {
    RegExprElement element;
    const RegExprAlternatives* open = nullptr;
  };

  const TcxLexem& Next() {
    const TcxLexem& lexem = rest_.front();
    rest_ = rest_.subspan(1);
    return lexem;
  }
  void AddError(const TcxLexem& lexem, const ResString& text) {
    errors_.push_back({lexem.place, ResourceStringText(text)});
  }
  void AddError(const TcxLexem& lexem, const ResString& text, char argument) {
    errors_.push_back(
        {lexem.place, Format(ResourceStringText(text), std::string_view(&argument, 1))});
  }

  void ParseAlternatives(RegExprAlternatives& alternatives, bool inGroup) {
    alternatives.emplace_back();
    bool atStart = true;
    while (!rest_.empty()) {
      const TcxLexem& lexem = Next();
      if (lexem.Is(')') && inGroup) {
        if (atStart)
          AddError(lexem, alternatives.size() == 1 ? scxRegExprCantCreateEmptyBlock
                                                   : scxRegExprCantCreateEmptyAlt);
        return;
      }
      if (lexem.Is('|')) {
        if (atStart) AddError(lexem, scxRegExprCantCreateEmptyAlt);
        alternatives.emplace_back();
        atStart = true;
        continue;
      }
      atStart = false;
      ParseElement(lexem, alternatives.back());
    }
    if (atStart) errors_.push_back({{}, ResourceStringText(scxRegExprCantCreateEmptyAlt)});
  }

  void ParseElement(const TcxLexem& lexem, RegExprAlternative& alternative) {
    RegExprElement element;
    std::optional<std::size_t> number;
    if (lexem.kind == TcxLexem::Kind::Item) {
      element.item = lexem.item;
    } else if (lexem.kind == TcxLexem::Kind::Reference) {
      element = ParseReference(lexem);
    } else if (lexem.Is('[')) {
      element.item = ParseEnumeration(lexem);
    } else if (lexem.Is('(')) {
      if (openGroups_ == kMostOpenGroups) return GiveUp(lexem);
      const ScopedCount open(openGroups_);
      number = groups_.size();
      element = ParseGroup();
    } else if (lexem.Is('{')) {
      AddError(lexem, scxRegExprIncorrectParameterQuantifier);
      return SkipParameters();
    } else if (lexem.Is(')')) {
      return AddError(lexem, scxRegExprIllegalSymbol, ')');
    } else {
      return AddError(lexem, scxRegExprIllegalQuantifier, lexem.special);
    }
    states_ += lexem.Is('(') ? 2 : 1;
    ParseQuantifiers(element, number);
    if (!IsEmpty(element)) alternative.push_back(std::move(element));
  }

  void GiveUp(const TcxLexem& lexem) {
    AddError(lexem, scxRegExprIllegalSymbol, lexem.special);
    rest_ = {};
  }

  RegExprElement ParseGroup() {
    const std::size_t number = groups_.size();
    RegExprAlternatives alternatives;
    groups_.push_back({{}, &alternatives});
    ParseAlternatives(alternatives, true);
    groups_[number] = {Group(std::move(alternatives))};
    return groups_[number].element;
  }

  RegExprElement ParseReference(const TcxLexem& lexem) {
    const auto number = static_cast<std::size_t>(lexem.number);
    if (number > groups_.size()) {
      AddError(lexem, scxRegExprTooBigReferenceNumber);
      return {};
    }
    const NumberedGroup& group = groups_[number - 1];
    RegExprElement copy = group.open ? Group(*group.open) : group.element;
    if (CanAdd(copy.states)) return copy;
    AddError(lexem, scxRegExprTooBigReferenceNumber);
    return {};
  }

  void ParseQuantifiers(RegExprElement& element, std::optional<std::size_t> number) {
    for (; !rest_.empty() && rest_.front().kind == TcxLexem::Kind::Special; number.reset()) {
      const TcxLexem& lexem = rest_.front();
      if (lexem.Is('{')) {
        Next();
        ParseParameters(lexem, element);
      } else if (lexem.Is('?') || lexem.Is('*') || lexem.Is('+')) {
        Next();
        if (element.canMatchEmpty && !lexem.Is('?')) {
          AddError(lexem, lexem.Is('*') ? scxRegExprCantUseStarQuantifier
                                        : scxRegExprCantUsePlusQuantifier);
          continue;
        }
        element = WithQuantifier(std::move(element), lexem.special);
        if (number) groups_[*number].element = element;
      } else {
        return;
      }
    }
  }

  // {n}, {n,} or {n,m}
  void ParseParameters(const TcxLexem& start, RegExprElement& element) {
    const auto fail = [this](const TcxLexem& lexem) {
      AddError(lexem, scxRegExprIncorrectParameterQuantifier);
      if (!lexem.Is('}')) SkipParameters();
    };
    const TcxLexem& least = Next();
    if (least.kind != TcxLexem::Kind::Integer) return fail(least);
    std::optional<int> most = least.number;
    const TcxLexem* lexem = &Next();
    if (lexem->Is(',')) {
      most.reset();
      lexem = &Next();
      if (lexem->kind == TcxLexem::Kind::Integer) {
        most = lexem->number;
        if (*most < least.number) return fail(*lexem);
        lexem = &Next();
      }
    }
    if (!lexem->Is('}')) return fail(*lexem);
    if (element.isOptional) return AddError(start, scxRegExprCantUseParameterQuantifier);
    const std::int64_t copies = most ? *most : std::int64_t{least.number} + 1;
    if (!CanAdd(copies * (element.states + 2)))
      return AddError(least, scxRegExprIncorrectParameterQuantifier);
    element = Repeat(element, least.number, most);
  }

  void SkipParameters() {
    while (!Next().Is('}')) {
    }
  }

  // x{2,4} is xx(x(x)?)?
  static RegExprElement Repeat(const RegExprElement& element, int least, std::optional<int> most) {
    RegExprAlternative row(static_cast<std::size_t>(least), element);
    if (!most) row.push_back(WithQuantifier(element, '*'));
    if (most && *most > least) {
      RegExprElement tail = WithQuantifier(element, '?');
      for (int i = *most - least; i > 1; --i)
        tail = WithQuantifier(Group({{element, std::move(tail)}}), '?');
      row.push_back(std::move(tail));
    }
    RegExprElement group = Group({std::move(row)});
    group.isOptional = least == 0;
    return group;
  }

  TcxRegExprItem ParseEnumeration(const TcxLexem& start) {
    TcxRegExprItem result{.kind = TcxRegExprItem::Kind::Enumeration};
    if (rest_.front().Is('^')) {
      Next();
      result.isNegated = true;
    }
    while (!rest_.front().Is(']')) {
      const TcxLexem& lexem = Next();
      const TcxRegExprItem* previous = result.members.empty() ? nullptr : &result.members.back();
      // Empty quotes may stand between the last hyphen and the bracket.
      const bool isHyphen = lexem.Is('-') && previous && !rest_.front().Is(']');
      if (isHyphen && previous->kind == TcxRegExprItem::Kind::Subrange)
        AddError(lexem, scxRegExprIllegalSymbol, '-');
      else if (isHyphen && previous->kind == TcxRegExprItem::Kind::Symbol)
        ParseSubrange(lexem, result.members.back());
      else
        result.members.push_back(MemberItem(lexem));
    }
    Next();
    if (result.members.empty()) AddError(start, scxRegExprCantCreateEmptyEnum);
    return result;
  }

  static TcxRegExprItem MemberItem(const TcxLexem& lexem) {
    return lexem.Is('-') ? TcxRegExprItem::Symbol('-') : lexem.item;
  }

  // The member is the lower end, and becomes the range.
  void ParseSubrange(const TcxLexem& hyphen, TcxRegExprItem& member) {
    const TcxRegExprItem high = MemberItem(Next());
    if (high.kind != TcxRegExprItem::Kind::Symbol)
      return AddError(hyphen, scxRegExprIllegalSymbol, '-');
    if (member.low >= high.low) AddError(hyphen, scxRegExprSubrangeOrder);
    member.kind = TcxRegExprItem::Kind::Subrange;
    member.high = high.low;
  }

  bool CanAdd(std::int64_t states) {
    states_ += states;
    return states_ <= kMostStates;
  }

  std::span<const TcxLexem> rest_;
  TcxRegExprErrors& errors_;
  std::vector<NumberedGroup> groups_;  // by their opening parentheses
  std::int64_t states_ = 0;
  int openGroups_ = 0;
};

}  // namespace

RegExprAlternatives ParseRegExpr(std::span<const TcxLexem> lexems, TcxRegExprErrors& errors) {
  return Parser(lexems, errors).Parse();
}
