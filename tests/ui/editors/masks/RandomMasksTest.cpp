#include "Clipboard.h"
#include "EditorsTest.h"
#include "RandomEditsTest.h"
#include "Seeds.h"
#include "TcxMaskEdit.h"
#include "TcxStandardMask.h"

namespace {

using RandomMasksTest = RandomEditsTest<EditorsTest>;

bool Fits(const TcxStandardMask& mask, const std::string& text) {
  if (std::ssize(text) != mask.ItemCount()) return false;
  for (int i = 0; i < mask.ItemCount(); ++i) {
    const char c = text[static_cast<std::size_t>(i)];
    if (c != mask.BlankChar() && !mask.Items()[i].Accept(c)) return false;
  }
  return true;
}

// Whatever is typed and pasted: the text fits its mask, one undo takes a paste back, and a value
// goes through the clipboard as it is.
TEST_P(RandomMasksTest, TextsStayInTheirMask) {
  expectErrors = true;
  for (int round = 0; round < 60; ++round) {
    const std::string maskText =
        AnyOf({"00:00", "00/00/0000", "(999) 000-00;0;_", "!99.99;1; ", ">LL-aa<CC", "#99,99",
               "\\A00;0", "cc;1;x", "00:00:00;1;0"});
    SCOPED_TRACE(maskText);
    TcxStandardMask mask;
    mask.SetMaskText(maskText);
    auto* edit = Add<TcxMaskEdit>();
    edit->Properties()->SetEditMask(maskText);
    edit->Properties()->SetAlwaysShowBlanksAndLiterals(random(2) == 0);
    std::string steps;
    for (int i = 0; i < 40; ++i) {
      edit->SetFocus();
      const std::string step =
          AnyOf({"1",        "2",    "12",     "a",      "Z",     ":",      "/",       "-",
                 ".",        " ",    "_",      "<home>", "<end>", "<left>", "<right>", "<+left>",
                 "<+right>", "<^a>", "<back>", "<del>",  "<^x>",  "<^z>",   "<^v>",    "<^v>"});
      steps += step;
      std::string pasted;
      for (int length = random(8); length >= 0; --length)
        pasted += AnyOf({"1", "2", "34", "a", ":", "/", "(", ") ", "_", " ", "\xFC", "\r\n"});
      if (step == "<^v>") SetClipboardText(pasted);
      const std::string before = edit->GetDisplayText();
      Press(step);
      const std::string after = edit->GetDisplayText();
      ASSERT_TRUE(Fits(mask, after)) << steps << " " << after;
      if (step == "<^v>" && after != before) {
        Press("<^z>");
        ASSERT_EQ(edit->GetDisplayText(), before) << steps << " " << pasted;
        Press("<^z>");
        ASSERT_EQ(edit->GetDisplayText(), after) << steps;
      }
      if (i % 8 > 0) continue;
      errors.clear();
      Press("<tab>");
      if (!errors.empty()) Press("<esc>");
      other->SetFocus();
      const Variant value = edit->EditValue();
      const std::string shown = edit->GetDisplayText();
      edit->SetFocus();
      Press("<^a><^c><del><^v>");
      edit->ValidateEdit(false);
      edit->SetModifiedAfterValidation(false);
      other->SetFocus();
      ASSERT_EQ(edit->EditValue().ToText(), value.ToText()) << steps;
      ASSERT_EQ(edit->GetDisplayText(), shown) << steps;
    }
    Free(edit);
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomMasksTest, Seeds(1));

}  // namespace
