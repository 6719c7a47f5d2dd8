#include "TFontDialog.h"

#include "ChoiceForm.h"
#include "Fonts.h"
#include "Guards.h"
#include "Identifier.h"
#include "Numbers.h"
#include "Published.h"
#include "TCheckBox.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TPanel.h"
#include "TStrings.h"

std::span<const Published> TFontDialog::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Font)};
  return items;
}

void TFontDialog::Create(TComponent* owner) {
  Inherited::Create(owner);
  font_ = New<TFont>();
}

void TFontDialog::Destroy() {
  Free(font_);
}

namespace {

constexpr int kMaxSize = 400;

// Lists of faces, styles and sizes, and a text in the font that comes of them.
class TFontChoice : public TObject {
  CLASS(TFontChoice, TObject)
 public:
  TFont* Font() const { return sample_->Font(); }

  void Build(TForm* form, TFont* font) {
    faces_ = AddList(form, "&Font", 0, 190);
    for (const std::string& name : FontFamilies()) faces_->Items()->Add(name);
    styles_ = AddList(form, "St&yle", 200, 110);
    for (const char* name : {"Regular", "Bold", "Italic", "Bold Italic"})
      styles_->Items()->Add(name);
    sizes_ = AddList(form, "&Size", 320, 80);
    sizes_->SetBounds(sizes_->Left(), sizes_->Top() + 30, 80, 120);
    size_ = AddControl<TEdit>(form, Bounds(kDialogMargin + 320, 34, 80, 25));
    size_->OnChange = TNotifyEvent::Of<&TFontChoice::SizeTyped>(this);
    for (const int size : {6, 7, 8, 9, 10, 11, 12, 14, 16, 18, 20, 24, 28, 36, 48, 72})
      sizes_->Items()->Add(std::to_string(size));
    underline_ = AddCheck(form, "&Underline", 0);
    strikeOut_ = AddCheck(form, "Stri&ke out", 110);
    sample_ = AddControl<TPanel>(form, Bounds(kDialogMargin, 220, 400, 70));
    sample_->SetBevelOuter(bvNone);
    sample_->SetBorderStyle(bsSingle);
    sample_->SetColor(clWindow);
    sample_->SetCaption("AaBbYyZz 123");
    ShowFont(font);
  }

 private:
  TListBox* AddList(TForm* form, const char* caption, int left, int width) {
    auto* label = AddControl<TLabel>(form, Bounds(kDialogMargin + left, kDialogMargin, width, 15));
    label->SetCaption(caption);
    auto* list = AddControl<TListBox>(form, Bounds(kDialogMargin + left, 34, width, 150));
    list->OnClick = TNotifyEvent::Of<&TFontChoice::Chosen>(this);
    label->SetFocusControl(list);
    return list;
  }
  TCheckBox* AddCheck(TForm* form, const char* caption, int left) {
    auto* check = AddControl<TCheckBox>(form, Bounds(kDialogMargin + left, 192, 100, 19));
    check->SetCaption(caption);
    check->OnClick = TNotifyEvent::Of<&TFontChoice::Chosen>(this);
    return check;
  }

  void ShowFont(TFont* font) {
    const ScopedValue showing(showing_, true);
    Font()->Assign(font);
    // Of one that is not installed, the one that people see; its name stays until they choose.
    const std::string family = FamilyInUse(font->Name());
    for (int i = 0; i < faces_->Count(); ++i)
      if (SameIdentifier(faces_->Items()->Get(i), family)) faces_->SetItemIndex(i);
    const TFontStyles style = font->Style();
    styles_->SetItemIndex((style.Has(fsBold) ? 1 : 0) + (style.Has(fsItalic) ? 2 : 0));
    underline_->SetChecked(style.Has(fsUnderline));
    strikeOut_->SetChecked(style.Has(fsStrikeOut));
    size_->SetText(std::to_string(font->Size()));
    sizes_->SetItemIndex(sizes_->Items()->IndexOf(size_->Text()));
  }

  void SizeTyped(TObject*) {
    int size = 0;
    if (showing_ || !TryStrToInt(size_->Text(), size) || size < 1 || size > kMaxSize) return;
    const ScopedValue showing(showing_, true);
    sizes_->SetItemIndex(sizes_->Items()->IndexOf(size_->Text()));
    Font()->SetSize(size);
  }

  void Chosen(TObject* sender) {
    if (showing_) return;
    if (sender == faces_ && faces_->ItemIndex() >= 0)
      Font()->SetName(faces_->Items()->Get(faces_->ItemIndex()));
    if (sender == sizes_ && sizes_->ItemIndex() >= 0)
      size_->SetText(sizes_->Items()->Get(sizes_->ItemIndex()));
    TFontStyles style;
    style.Put(fsBold, styles_->ItemIndex() & 1);
    style.Put(fsItalic, styles_->ItemIndex() & 2);
    style.Put(fsUnderline, underline_->Checked());
    style.Put(fsStrikeOut, strikeOut_->Checked());
    Font()->SetStyle(style);
  }

  TListBox* faces_ = nullptr;
  TListBox* styles_ = nullptr;
  TListBox* sizes_ = nullptr;
  TEdit* size_ = nullptr;
  TCheckBox* underline_ = nullptr;
  TCheckBox* strikeOut_ = nullptr;
  TPanel* sample_ = nullptr;
  bool showing_ = false;
};

}  // namespace

bool TFontDialog::Execute() {
  const Alive alive(this);
  const auto choice = MakeOwned<TFontChoice>();
  const Owned<TForm> form = MakeChoiceForm("Font", {428, 345});
  choice->Build(form.get(), font_);
  if (!RunChoiceForm(form.get()) || !alive) return false;
  font_->Assign(choice->Font());
  return true;
}
