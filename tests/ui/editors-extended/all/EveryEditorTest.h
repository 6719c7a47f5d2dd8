#pragma once

#include <map>

#include "ClassRegistry.h"
#include "EditRegistry.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "GridUnits.h"
#include "PictureFiles.h"
#include "TcxGridColumn.h"
#include "cxGrid.h"

// A value of each kind of editor that is registered.
struct Sample {
  Variant value;
  std::string keys;  // change a value
  std::string settings = "";
};

inline constexpr char kImageItems[] =
    "Properties.Items = < { Description = \"V\"  Value = 1 } { Description = \"H\"  Value = 2 } >";
inline constexpr char kRadioItems[] =
    "Properties.Items = < { Caption = \"V\"  Value = 1 } { Caption = \"H\"  Value = 2 } >";

inline const std::map<std::string, Sample>& Samples() {
  static const std::map<std::string, Sample> samples = {
      {"BlobEdit", {"text", "<f4>x<f4>"}},
      {"ButtonEdit", {"text", "x"}},
      {"CalcEdit", {12.5, "7"}},
      {"CheckBox", {true, "< >"}},
      {"ComboBox", {"text", "x"}},
      {"CurrencyEdit", {12.5, "7"}},
      {"DateEdit", {Variant::Date(45000), "<f4><left><enter>"}},
      {"HyperLinkEdit", {"http://example.com", "x"}},
      {"Image", {EncodeBmp(PixelImage(4, 4, 24)), "<^x>"}},
      {"ImageComboBox", {2, "<up>", kImageItems}},
      {"Label", {"text", ""}},
      {"MRUEdit", {"text", "x"}},
      {"MaskEdit", {"text", "x"}},
      {"Memo", {"one\r\ntwo\r\n", "x"}},
      {"PopupEdit", {"text", "x"}},
      {"ProgressBar", {30, ""}},
      {"RadioGroup", {2, "<up>", kRadioItems}},
      {"SpinEdit", {12, "<up>"}},
      {"TextEdit", {"text", "x"}},
      {"TimeEdit", {Variant::Date(0.5), "<up>"}},
  };
  return samples;
}

// Tries something with every kind.
class EveryEditorTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    gridUnits_.emplace(GridUnits());
  }
  void TearDown() override {
    FreeForms();
    gridUnits_.reset();
    ExtendedEditorsTest::TearDown();
  }

  static void FreeForms() {
    while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
  }

  template <class F>
  void ForEach(F check) {
    TcxRegisteredClasses* const classes = EditPropertiesClassRegistry();
    EXPECT_EQ(classes->ClassCount(), static_cast<int>(Samples().size()));
    for (int i = 0; i < classes->ClassCount(); ++i) {
      const auto properties = classes->ClassAt(i).As<TcxCustomEditProperties>();
      std::string name(properties.Name());
      name = name.substr(3, name.size() - 3 - std::string("Properties").size());
      SCOPED_TRACE(name);
      const auto sample = Samples().find(name);
      ASSERT_NE(sample, Samples().end());
      check(properties, sample->second);
    }
  }
  // On a form of its own.
  TcxCustomEdit* Make(ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    FreeForms();
    return Read(MakeForm(400, 300), properties, sample);
  }
  static TcxCustomEdit* Read(TForm* form, ClassRef<TcxCustomEditProperties> properties,
                             const Sample& sample) {
    ReadForm("Page: TForm { Edit: " + std::string(properties->GetContainerClass().Name()) +
                 " { Left = 20  Top = 20  Width = 120  Height = 80 " + sample.settings + " } }",
             form);
    return Edit(form);
  }
  static TcxCustomEdit* Edit(TComponent* form) {
    return static_cast<TcxCustomEdit*>(form->FindComponent("Edit"));
  }
  // A grid whose first column is edited by this kind.
  static TcxGridTableView* MakeTable(TForm* form, ClassRef<TcxCustomEditProperties> properties) {
    auto* grid = New<TcxGrid>(form);
    grid->SetBounds(0, 0, 400, 200);
    grid->SetParent(form);
    auto* view = New<TcxGridTableView>(form);
    grid->AddChildComponent(view);
    auto* level = New<TcxGridLevel>(form);
    grid->AddChildComponent(level);
    level->SetGridView(view);
    view->CreateColumn()->SetPropertiesClass(properties);
    view->CreateColumn();
    return view;
  }
  static ClassRef<TcxEditRepositoryItem> ItemFor(ClassRef<TcxCustomEditProperties> properties) {
    std::string name(properties.Name());
    name = name.substr(3, name.find("Properties") - 3);
    if (name.ends_with("Edit")) name.resize(name.size() - 4);
    return GetClass("TcxEditRepository" + name + "Item").As<TcxEditRepositoryItem>();
  }

 private:
  std::optional<UnitRun> gridUnits_;
};
