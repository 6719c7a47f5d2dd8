#include <set>

#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "ControlsTest.h"
#include "GridUnits.h"
#include "Published.h"
#include "RibbonUnits.h"
#include "TChart.h"
#include "TCollection.h"
#include "TControl.h"
#include "TScreen.h"
#include "TStrings.h"
#include "TcxStyle.h"
#include "TdxBarItem.h"
#include "TdxBarScreenTip.h"
#include "TdxBarScreenTipRepository.h"
#include "TdxRibbonTab.h"

// What holds for every object that a published property leads to: Assign copies all that it
// publishes itself.

namespace {

class AssignTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    grid_.emplace(GridUnits());
    chart_.emplace(ChartUnits());
    ribbon_.emplace(RibbonUnits());
  }
  void TearDown() override {
    FreeForms();
    ribbon_.reset();
    chart_.reset();
    grid_.reset();
    ControlsTest::TearDown();
  }
  static void FreeForms() {
    while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
  }

  // Nil when it only lives inside others.
  TObject* Make(ClassRef<TPersistent> made) {
    try {
      return MakeAlone(made);
    } catch (const Exception&) {
      return nullptr;
    }
  }
  TObject* MakeAlone(ClassRef<TPersistent> made) {
    if (!made.InheritsFrom(TComponent::Class())) return made.New();
    TObject* component = made.As<TComponent>().New(MakeForm(300, 200));
    if (auto* control = Cast<TControl>(component); control && !Is<TCustomForm>(control))
      control->SetParent(static_cast<TForm*>(control->Owner()));
    return component;
  }

  // Another value than the present one, if the object takes any.
  static bool Change(TObject& object, const Published& item) {
    const PropertyValue old = item.get(object);
    const auto takes = [&](const PropertyValue& value) {
      try {
        item.set(object, value);
      } catch (const Exception&) {
      }
      return item.get(object) != old;
    };
    switch (item.kind) {
      case PropertyKind::Enumeration:
        for (std::size_t i = item.enumNames().size(); i-- > 0;)
          if (takes(static_cast<std::int64_t>(i))) return true;
        return false;
      case PropertyKind::Integer:
      case PropertyKind::Char:
      case PropertyKind::Set:
        return takes(std::int64_t{3}) || takes(std::int64_t{1}) || takes(std::int64_t{0});
      case PropertyKind::Float:
        return takes(0.5L) || takes(7.0L);
      case PropertyKind::String:
        return takes(std::string("7"));
      case PropertyKind::Variant:
        return takes(Variant(7));
      default:
        return false;
    }
  }

  // Of most components nothing is copied, of some what these classes bring.
  static bool IsCopied(const TObject* component, const Published& item) {
    static const std::set<const ClassInfo*> copied = {
        TCustomChart::Class().Info(),
        TCustomTeePanel::Class().Info(),
        TCustomTeePanelExtended::Class().Info(),
        TcxStyle::Class().Info(),
        TdxBarItem::Class().Info(),
        TdxBarScreenTip::Class().Info(),
        TdxBarScreenTipRepository::Class().Info(),
        TdxRibbonTab::Class().Info(),
    };
    return !Is<TComponent>(component) || copied.contains(item.declaredBy().Info());
  }

  // Compares two objects of a class that one property path leads to.
  void Compare(TPersistent* source, TPersistent* target, const std::string& path) {
    const bool isReference = Is<TComponent>(source) && path.find('.') != path.npos;
    if (!source || !target || isReference || !seen_.insert(source->ClassType().Info()).second)
      return;
    if (auto* items = Cast<TCollection>(source)) {
      if (items->Count() == 0) items->Add();
      auto* others = static_cast<TCollection*>(target);
      if (others->Count() == 0) others->Add();
      return Compare(items->Item(0), others->Item(0), path + "[0]");
    }
    const auto copies = [&] {
      try {
        target->Assign(source);
      } catch (const EConvertError&) {
        return false;
      }
      return true;
    };
    if (!copies()) {
      EXPECT_TRUE(Is<TComponent>(source) || PublishedProperties(source->ClassType()).empty())
          << path << " has no Assign";
      return;
    }
    for (const Published* item : PublishedProperties(source->ClassType())) {
      if (!IsCopied(source, *item)) continue;
      SCOPED_TRACE(path + ": " + std::string(source->ClassName()) + "." + std::string(item->name));
      if (item->kind == PropertyKind::Object) {
        CopiesPart(*source, *target, *item, copies);
      } else if (item->set && item->isStored && item->name != "Name" && Change(*source, *item)) {
        copies();
        EXPECT_TRUE(item->get(*target) == item->get(*source));
      }
    }
  }
  // One property tells whether a part is copied with the whole. The whole may make it anew.
  template <class F>
  static void CopiesPart(TObject& source, TObject& target, const Published& part, F copies) {
    const auto of = [&](TObject& whole) { return std::get<TObject*>(part.get(whole)); };
    if (!of(source) || !of(target) || Is<TComponent>(of(source))) return;
    if (auto* items = Cast<TCollection>(of(source))) {
      items->Add();
      copies();
      EXPECT_EQ(static_cast<TCollection*>(of(target))->Count(), items->Count());
      return;
    }
    if (auto* lines = Cast<TStrings>(of(source))) {
      lines->Add("7");
      copies();
      EXPECT_EQ(static_cast<TStrings*>(of(target))->Text(), lines->Text());
      return;
    }
    for (const Published* item : PublishedProperties(of(source)->ClassType())) {
      if (!item->set || !item->isStored || !Change(*of(source), *item)) continue;
      copies();
      EXPECT_TRUE(item->get(*of(target)) == item->get(*of(source))) << "." << item->name;
      return;
    }
  }
  void CompareParts(TObject* source, TObject* target, const std::string& path) {
    for (const Published* item : PublishedProperties(source->ClassType())) {
      if (item->kind != PropertyKind::Object) continue;
      auto* part = static_cast<TPersistent*>(std::get<TObject*>(item->get(*source)));
      auto* other = static_cast<TPersistent*>(std::get<TObject*>(item->get(*target)));
      if (!part || !other) continue;
      const std::string name = path + "." + std::string(item->name);
      const bool isNew = !seen_.contains(part->ClassType().Info());
      Compare(part, other, name);
      if (!isNew) continue;
      if (auto* items = Cast<TCollection>(part); items && items->Count() > 0)
        CompareParts(items->Item(0), static_cast<TCollection*>(other)->Item(0), name + "[0]");
      else
        CompareParts(part, other, name);
    }
  }

  // A description may say "clRed" wherever it may say a colour's number.
  void ExpectColourNames(TObject* object) {
    if (!seen_.insert(object->ClassType().Info()).second) return;
    auto* const items = Cast<TCollection>(object);
    if (items && items->Count() == 0) items->Add();
    if (items) ExpectColourNames(items->Item(0));
    for (const Published* item : PublishedProperties(object->ClassType())) {
      if (item->kind == PropertyKind::Integer && item->name.ends_with("Color"))
        EXPECT_EQ(item->identifiers, &kColorNames) << object->ClassName() << "." << item->name;
      auto* const part =
          item->kind == PropertyKind::Object ? std::get<TObject*>(item->get(*object)) : nullptr;
      if (part) ExpectColourNames(part);
    }
  }

  std::set<const ClassInfo*> seen_;

 private:
  std::optional<UnitRun> grid_, chart_, ribbon_;
};

TEST_F(AssignTest, CopiesAllThatIsPublished) {
  for (const ClassRef<TPersistent> each : std::vector(RegisteredClasses())) {
    SCOPED_TRACE(each.Name());
    TObject* source = Make(each);
    TObject* target = Make(each);
    if (!source || !target) continue;
    Compare(static_cast<TPersistent*>(source), static_cast<TPersistent*>(target),
            std::string(each.Name()));
    CompareParts(source, target, std::string(each.Name()));
    if (!Is<TComponent>(source)) {
      Free(source);
      Free(target);
    }
    FreeForms();
  }
  EXPECT_GT(seen_.size(), 60u);
}

TEST_F(AssignTest, EachColourCanBeNamed) {
  for (const ClassRef<TPersistent> each : std::vector(RegisteredClasses())) {
    TObject* made = Make(each);
    if (!made) continue;
    ExpectColourNames(made);
    if (!Is<TComponent>(made)) Free(made);
    FreeForms();
  }
}

}  // namespace
