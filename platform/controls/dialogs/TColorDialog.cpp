#include "TColorDialog.h"

#include <array>

#include "ChoiceForm.h"
#include "Guards.h"
#include "Numbers.h"
#include "Published.h"
#include "TColorFields.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TPanel.h"

std::span<const Published> TColorDialog::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Color).Names(kColorNames).Default(clBlack)};
  return items;
}

namespace {

// Every way of choosing shows what the others have chosen.
class TColorChoice : public TObject {
  CLASS(TColorChoice, TObject)
 public:
  COLORREF Color() const { return color_; }

  void Build(TForm* form, COLORREF color) {
    constexpr int top = kDialogMargin;
    grid_ = AddControl<TColorGrid>(form, Bounds(kDialogMargin - 3, top - 3, 192, 144));
    grid_->OnChoose = TNotifyEvent::Of<&TColorChoice::GridChosen>(this);
    plane_ = AddControl<TColorPlane>(form, Bounds(220, top, 206, 138));
    plane_->OnChoose = TNotifyEvent::Of<&TColorChoice::PlaneChosen>(this);
    shown_ = AddControl<TPanel>(form, Bounds(kDialogMargin, 166, 186, 25));
    shown_->SetBevelOuter(bvNone);
    shown_->SetBorderStyle(bsSingle);
    constexpr const char* names[] = {"&Red", "&Green", "&Blue"};
    for (int i = 0; i < 3; ++i) {
      auto* label = AddControl<TLabel>(form, Bounds(220 + 72 * i, 166, 62, 15));
      label->SetCaption(names[i]);
      channels_[i] = AddControl<TEdit>(form, Bounds(220 + 72 * i, 184, 62, 25));
      channels_[i]->SetMaxLength(3);
      channels_[i]->OnChange = TNotifyEvent::Of<&TColorChoice::ChannelTyped>(this);
      label->SetFocusControl(channels_[i]);
    }
    Show(color, nullptr);
  }

 private:
  void GridChosen(TObject*) { Show(grid_->Color(), grid_); }
  void PlaneChosen(TObject*) { Show(ColorOf(plane_->Tone()), plane_); }
  // A number that is not finished changes nothing yet; one that is too large becomes the largest.
  void ChannelTyped(TObject* sender) {
    if (showing_) return;
    COLORREF color = 0;
    for (int i = 0; i < 3; ++i) {
      int value = 0;
      if (!TryStrToInt(channels_[i]->Text(), value) || value < 0) return;
      if (value > 255) sender = nullptr;
      color |= static_cast<COLORREF>(std::min(value, 255)) << 8 * i;
    }
    Show(color, sender);
  }

  void Show(COLORREF color, const TObject* chosenBy) {
    color_ = color;
    const ScopedValue showing(showing_, true);
    shown_->SetColor(static_cast<TColor>(color));
    if (chosenBy != grid_) grid_->ShowColor(color);
    if (chosenBy != plane_) plane_->ShowTone(ToneOf(color));
    for (int i = 0; i < 3; ++i)
      if (chosenBy != channels_[i]) channels_[i]->SetText(std::to_string(color >> 8 * i & 255));
  }

  COLORREF color_ = 0;
  TColorGrid* grid_ = nullptr;
  TColorPlane* plane_ = nullptr;
  TPanel* shown_ = nullptr;
  std::array<TEdit*, 3> channels_{};
  bool showing_ = false;
};

}  // namespace

bool TColorDialog::Execute() {
  const Alive alive(this);
  const auto choice = MakeOwned<TColorChoice>();
  const Owned<TForm> form = MakeChoiceForm("Color", {440, 264});
  choice->Build(form.get(), ColorToRGB(color_));
  if (!RunChoiceForm(form.get()) || !alive) return false;
  // A system colour that was not changed stays one.
  if (choice->Color() != ColorToRGB(color_)) color_ = static_cast<TColor>(choice->Color());
  return true;
}
