#include "PartsTest.h"
#include "ResourceStrings.h"

namespace {

class LanguageTest : public PartsTest {};

// All texts of the library in angle brackets, or as they were.
void Translate(bool toBrackets) {
  FreeResourceStringOverrides();
  ResourceStringOverrides& overrides = CurrentResourceStringOverrides();
  const TdxResourceStringsRepository& all = *ResourceStringsRepositoryInstance();
  for (int i = 0; toBrackets && i < all.ProductCount(); ++i)
    for (const ResString* text : all.ProductAt(i).Strings()) {
      overrides.records.push_back(text);
      overrides.replacements.push_back("<" + ResourceStringText(*text) + ">");
    }
  if (toBrackets) overrides.key = ResourceStringOverrides::Key::Record;
  ResourceStringsRepositoryInstance()->TellTranslationChanged();
}

TEST_F(LanguageTest, AnotherShowsAtOnce) {
  for (const ClassRef<TPersistent> part : PartClasses()) {
    // The place for a control that it lacks is for designers.
    if (part.Name() == "TdxBarControlContainerItem") continue;
    SCOPED_TRACE(part.Name());
    const std::string form = FormWith(part, ContentOf(part));
    const Outcome changed = Try([&] {
      TForm* shown = Read(form);
      shown->Show();
      Application()->ProcessMessages();
      Translate(true);
      return shown;
    });
    const Outcome fresh = Try([&] { return Read(form); });
    Translate(false);
    EXPECT_TRUE(LookSame(changed, fresh));
  }
}

}  // namespace
