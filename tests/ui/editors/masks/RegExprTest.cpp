#include <gmock/gmock.h>

#include <functional>
#include <random>
#include <set>

#include "FormatSettings.h"
#include "Guards.h"
#include "Seeds.h"
#include "TObject.h"
#include "TcxRegExpr.h"

namespace {

TcxRegExpr Compiled(std::string_view pattern, bool ignoreCase = false) {
  TcxRegExpr engine;
  engine.IgnoreCase = ignoreCase;
  engine.Compile(pattern);
  return engine;
}

bool Matches(std::string_view pattern, std::string_view text) {
  TcxRegExpr engine = Compiled(pattern);
  return engine.AdvanceText(text) == text && engine.IsAccepted();
}

std::vector<std::string> Errors(std::string_view pattern) {
  TcxRegExpr engine;
  try {
    engine.Compile(pattern);
  } catch (const EcxRegExprError& error) {
    EXPECT_FALSE(engine.IsCompiled());
    std::vector<std::string> texts;
    for (const TcxRegExprError& each : error.Errors()) texts.push_back(each.FullText());
    return texts;
  }
  return {};
}

TEST(RegExprTest, ReadsThePattern) {
  const ScopedValue decimal(FormatSettings().DecimalSeparator, ',');
  const ScopedValue date(FormatSettings().DateSeparator, '.');
  const struct {
    std::string pattern;
    std::vector<std::string> matching, others;
  } cases[] = {
      {"a b", {"ab"}, {"a b"}},
      {"'a b'''", {"a b'"}, {"ab"}},
      {R"(\x41\t\.\0)", {"A\t.0"}, {}},
      {R"(\d\D\w\W\s\S)", {"1a_- x"}, {"11_- x", "1a_-\vx"}},
      {R"(\d/\d\p\d)", {"1.2,3"}, {"1/2,3"}},
      {"[a-c^]", {"a", "c", "^"}, {"d", "-"}},
      {"[^a-c]", {"d"}, {"b"}},
      {"[-a]", {"-", "a"}, {"b"}},
      {"[a-]", {"-", "a"}, {"b"}},
      {"[a-'']", {"-", "a"}, {"b"}},
      {R"([\d-x])", {"5", "-", "x"}, {"w"}},
      {R"((ab)\1)", {"abab"}, {"ab"}},
      {R"((a(b))\2)", {"abb"}, {"abab"}},
      {R"((a\1))", {"aa"}, {"a", "aaa"}},
      {"a?", {"", "a"}, {"aa"}},
      {"a*", {"", "aa"}, {}},
      {"a+", {"a", "aa"}, {""}},
      {"(a?)", {"a"}, {""}},
      {"a+*", {"", "aa"}, {}},
      {"x{2,4}y", {"xxy", "xxxxy"}, {"xy", "xxxxxy"}},
      {"ab{0,2}", {"a", "abb"}, {"abbb"}},
      {"ab{0,0}", {"a"}, {"ab"}},
      {"(ab|c){2,}", {"abc", "ccab"}, {"ab"}},
      {"]}-^,", {"]}-^,"}, {}},
  };
  for (const auto& c : cases) {
    for (const auto& text : c.matching) EXPECT_TRUE(Matches(c.pattern, text)) << c.pattern << text;
    for (const auto& text : c.others) EXPECT_FALSE(Matches(c.pattern, text)) << c.pattern << text;
  }
}

TEST(RegExprTest, ReportsEveryFaultWithItsPlace) {
  const struct {
    std::string pattern;
    std::vector<std::string> errors;
  } cases[] = {
      {" \t", {"The source stream is empty"}},
      {"(a", {"Missing ')'"}},
      {"a)", {"Unnecessary ')'"}},
      {"'ab", {"Line1, Char4: Missing ' ' '"}},
      {"[ab", {"Line1, Char4: Missing ']'"}},
      {"a{2", {"Line1, Char4: Missing '}'"}},
      {R"(\ a\xg1\x4)",
       {"Line1, Char1: The space character is not allowed after '\\'",
        "Line1, Char6: Hexadecimal number expected but 'g' found",
        "Line1, Char11: Hexadecimal number expected"}},
      {"ab\r\n|*a|()",
       {"Line2, Char2: Illegal quantifier '*'", "Line2, Char6: The block should not be empty"}},
      {"a||b|",
       {"Line1, Char3: The alternative should not be empty",
        "The alternative should not be empty"}},
      {"(a|)", {"Line1, Char4: The alternative should not be empty"}},
      {"a*+", {"Line1, Char3: The '+' quantifier cannot be applied here"}},
      {"(a?)*", {"Line1, Char5: The '*' quantifier cannot be applied here"}},
      {"a?{2}", {"Line1, Char3: The parameter quantifier cannot be applied here"}},
      {"a{2,1}b{,}{3}",
       {"Line1, Char5: Incorrect parameter quantifier",
        "Line1, Char9: Incorrect parameter quantifier"}},
      {"{2}a", {"Line1, Char1: Incorrect parameter quantifier"}},
      {"a{2'3}", {"Line1, Char4: Illegal ' ' '"}},
      {"[a-a][]",
       {"Line1, Char3: The starting character of the subrange must be less than the "
        "finishing one",
        "Line1, Char6: Can't create empty enumeration"}},
      {"[a-c-e]", {"Line1, Char5: Illegal '-'"}},
      {R"((a)\2*)", {"Line1, Char4: Too big reference number"}},
  };
  for (const auto& c : cases) EXPECT_EQ(Errors(c.pattern), c.errors) << c.pattern;
}

TEST(RegExprTest, NeedsACompiledPattern) {
  TcxRegExpr engine = Compiled("a");
  EXPECT_THROW(engine.Compile("("), EcxRegExprError);
  EXPECT_THROW(engine.IsAccepted(), EcxEditError);
}

TEST(RegExprTest, TypedLettersTakeTheCaseOfThePattern) {
  TcxRegExpr engine = Compiled("'aB'[c]", true);
  std::string typed = "AbC";
  for (char& c : typed) EXPECT_TRUE(engine.Advance(c));
  EXPECT_EQ(typed, "aBc");
  char c = 'A';
  EXPECT_FALSE(Compiled("[a-z]+", true).Advance(c));
  EXPECT_FALSE(Compiled("[^a]", true).Advance(c));
  EXPECT_EQ(c, 'A');
}

TEST(RegExprTest, StepsBackAsIfNothingHadBeenTyped) {
  TcxRegExpr engine = Compiled("ab");
  EXPECT_EQ(engine.AdvanceText("axb"), "ab");
  EXPECT_TRUE(engine.IsAccepted());
  EXPECT_TRUE(engine.StepBack());
  EXPECT_FALSE(engine.IsAccepted());
  EXPECT_TRUE(engine.StepBack());
  EXPECT_TRUE(engine.IsAtBeginning());
  EXPECT_FALSE(engine.StepBack());
}

// --- Characters that come by themselves ---

class Listener : public TObject {
  CLASS(Listener, TObject)
 public:
  void Listen(TcxRegExpr& engine) {
    engine.OnCharForced = Event<void(char)>::Of<&Listener::CharForced>(this);
    engine.OnForcedCharRemoved = Event<void()>::Of<&Listener::CharRemoved>(this);
    engine.SetAutoComplete(true);
  }
  std::string forced;
  int removed = 0;

 private:
  void CharForced(char c) { forced += c; }
  void CharRemoved() { ++removed; }
};

TEST(RegExprTest, CompletesWhatCanOnlyFollow) {
  const ScopedValue time(FormatSettings().TimeSeparator, '.');
  const auto listener = MakeOwned<Listener>();
  TcxRegExpr engine;
  listener->Listen(engine);

  engine.Compile(R"(\d\d:\d\d)");
  for (char c : std::string("12")) EXPECT_TRUE(engine.Advance(c));
  EXPECT_EQ(listener->forced, ".");
  char separator = '.';
  EXPECT_FALSE(engine.Advance(separator));
  EXPECT_TRUE(engine.StepBack());  // the separator and the 2
  EXPECT_EQ(listener->removed, 1);
  EXPECT_EQ(engine.AdvanceText("2.3"), "2.3");
}

TEST(RegExprTest, ReportsWhatThePatternBeginsWith) {
  const auto listener = MakeOwned<Listener>();
  TcxRegExpr engine;
  listener->Listen(engine);
  engine.Compile(R"('+7 '\d+)");
  EXPECT_EQ(listener->forced, "+7 ");
  char digit = '5';
  EXPECT_TRUE(engine.Advance(digit));
  EXPECT_TRUE(engine.StepBack());
  EXPECT_EQ(listener->removed, 0);
  EXPECT_FALSE(engine.StepBack());
  EXPECT_EQ(listener->removed, 3);
}

TEST(RegExprTest, CompletionEnds) {
  const auto listener = MakeOwned<Listener>();
  for (const char* pattern : {"x+y{0,0}", "x+(y{0,0})", "(x+){1,}", "x(y{0,0}|x)"}) {
    listener->forced.clear();
    TcxRegExpr engine;
    listener->Listen(engine);
    engine.Compile(pattern);
    EXPECT_LE(listener->forced.size(), 2u) << pattern;
    EXPECT_TRUE(engine.IsAccepted()) << pattern;
  }
}

// --- Patterns that grow ---

TEST(RegExprTest, StaysQuickWhereStatesMeet) {
  EXPECT_TRUE(Matches(R"((\w+)+)", std::string(3000, 'a')));
  EXPECT_TRUE(Matches("(a?){1,}", "aaa"));
  EXPECT_TRUE(Matches("((a*){1,}){1,}", "aaa"));
}

TEST(RegExprTest, RefusesTooManyCopies) {
  EXPECT_TRUE(Matches("a{2000}", std::string(2000, 'a')));
  for (const char* pattern :
       {"a{10001}", "a{0,99999999999999999999}", "(((a{100}){100}){100}){100}"})
    EXPECT_THAT(Errors(pattern), testing::Contains(testing::EndsWith("parameter quantifier")));
  std::string references = "(a)";
  for (char group = '1'; group < '9'; ++group) {
    references += "(";
    for (int i = 0; i < 20; ++i) references += std::string("\\") + group;
    references += ")";
  }
  EXPECT_THAT(Errors(references), testing::Contains(testing::EndsWith("reference number")));
}

TEST(RegExprTest, RefusesTooManyOpenGroups) {
  const auto nested = [](std::size_t depth) {
    return std::string(depth, '(') + "a" + std::string(depth, ')');
  };
  EXPECT_TRUE(Matches(nested(100), "a"));
  EXPECT_EQ(Errors(nested(100'000)).size(), 1U);
}

TEST(RegExprTest, CaseIsTheTypedOneWhereThePatternTakesIt) {
  TcxRegExpr engine = Compiled("Ax|[a-z]y", true);
  for (const std::string text : {"ay", "ax", "by", "Ax"}) {
    engine.Rewind();
    std::string written;
    for (char c : text)
      if (engine.Advance(c)) written += c;
    EXPECT_EQ(written, text);
  }
}

// --- Against all texts of a pattern ---

// Texts up to a length, and all their beginnings.
struct Language {
  std::set<std::string> texts, beginnings;
};
constexpr std::size_t kLongest = 5;

Language Row(const Language& a, const Language& b) {
  Language row{{}, a.beginnings};
  for (const std::string& first : a.texts) {
    for (const std::string& second : b.texts)
      if (first.size() + second.size() <= kLongest) row.texts.insert(first + second);
    for (const std::string& second : b.beginnings)
      if (first.size() + second.size() <= kLongest) row.beginnings.insert(first + second);
  }
  return row;
}

Language Either(Language a, const Language& b) {
  a.texts.insert(b.texts.begin(), b.texts.end());
  a.beginnings.insert(b.beginnings.begin(), b.beginnings.end());
  return a;
}

class PatternMaker {
 public:
  explicit PatternMaker(unsigned seed) : random_(seed) {}

  struct Pattern {
    std::string text;
    Language language;
  };

  Pattern Make(int depth) {
    Pattern pattern = MakeRow(depth);
    while (random_(3) == 0) {
      const Pattern other = MakeRow(depth);
      pattern = {pattern.text + "|" + other.text, Either(pattern.language, other.language)};
    }
    return pattern;
  }

 private:
  Pattern MakeRow(int depth) {
    Pattern row{"", kEmpty};
    for (int i = random_(3); i >= 0; --i) {
      const Pattern element = MakeElement(depth);
      row = {row.text + element.text, Row(row.language, element.language)};
    }
    return row;
  }

  Pattern MakeElement(int depth) {
    if (depth > 0 && random_(3) == 0) {
      const Pattern inner = Make(depth - 1);
      // A group that can be empty has to say so.
      if (inner.language.texts.contains("")) return {"(" + inner.text + ")?", inner.language};
      return Quantified({"(" + inner.text + ")", inner.language});
    }
    const char c = static_cast<char>('a' + random_(3));
    return Quantified({std::string(1, c), {{std::string(1, c)}, {"", std::string(1, c)}}});
  }

  Pattern Quantified(const Pattern& pattern) {
    const auto times = [&](int least, int most) {
      Language result{{}, {""}};
      Language copies = kEmpty;
      for (int i = 0; i <= most; ++i, copies = Row(copies, pattern.language))
        if (i >= least) result = Either(result, copies);
      return result;
    };
    constexpr int kMany = kLongest + 1;
    switch (random_(9)) {
      case 0:
        return {pattern.text + "?", times(0, 1)};
      case 1:
        return {pattern.text + "*", times(0, kMany)};
      case 2:
        return {pattern.text + "+", times(1, kMany)};
      case 3:
        return {pattern.text + "{2}", times(2, 2)};
      case 4:
        return {pattern.text + "{1,}", times(1, kMany)};
      case 5:
        return {pattern.text + "{0,2}", times(0, 2)};
      case 6:
        return {pattern.text + "{1,3}", times(1, 3)};
      default:
        return pattern;
    }
  }

  static inline const Language kEmpty{{""}, {""}};
  Dice random_;
};

class RandomPatternsTest : public testing::TestWithParam<unsigned> {};

TEST_P(RandomPatternsTest, TakeExactlyTheirTexts) {
  PatternMaker maker(GetParam());
  for (int i = 0; i < 1500; ++i) {
    const auto [pattern, language] = maker.Make(2);
    TcxRegExpr engine = Compiled(pattern);
    const std::function<void(const std::string&)> tryAll = [&](const std::string& text) {
      ASSERT_EQ(engine.IsAccepted(), language.texts.contains(text)) << pattern << ": " << text;
      if (text.size() == kLongest - 1) return;
      for (char c : {'a', 'b', 'c'}) {
        char fed = c;
        const bool taken = engine.Advance(fed);
        ASSERT_EQ(taken, language.beginnings.contains(text + c)) << pattern << ": " << text << c;
        if (!taken) continue;
        tryAll(text + c);
        engine.StepBack();
      }
    };
    ASSERT_NO_FATAL_FAILURE(tryAll(""));
  }
}

// Whatever is written there, it is compiled or refused.
TEST_P(RandomPatternsTest, EndWell) {
  std::mt19937 random(GetParam());
  const std::string_view signs = R"(ab()()[]{}{}^-,*+?|\\12'. :9)";
  for (int i = 0; i < 20000; ++i) {
    std::string pattern;
    for (auto length = 1 + random() % 12; length > 0; --length)
      pattern += signs[random() % signs.size()];
    TcxRegExpr engine;
    engine.SetAutoComplete(true);
    try {
      engine.Compile(pattern);
      engine.AdvanceText("ab1a");
      while (engine.StepBack()) {
      }
    } catch (const EcxRegExprError&) {
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPatternsTest, Seeds(1));

}  // namespace
