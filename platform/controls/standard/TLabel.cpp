#include "TLabel.h"

#include <algorithm>

#include "DrawText.h"
#include "Fills.h"
#include "Published.h"
#include "SavedDC.h"
#include "TBrush.h"
#include "TCanvas.h"
#include "TPopupMenu.h"
#include "TFont.h"

std::span<const Published> TLabel::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TLabel::Align, &TLabel::SetAlign>("Align").Default(alNone),
      Property<&TLabel::Alignment, &TLabel::SetAlignment>("Alignment").Default(taLeftJustify),
      Property<&TLabel::Anchors, &TLabel::SetAnchors>("Anchors").Default(TAnchors{akLeft, akTop}),
      Property<&TLabel::AutoSize, &TLabel::SetAutoSize>("AutoSize").Default(true),
      Property<&TLabel::Caption, &TLabel::SetCaption>("Caption"),
      Property<&TLabel::Color, &TLabel::SetColor>("Color")
          .Names(kColorNames)
          .Stored<&TLabel::IsColorStored>(),
      Property<&TLabel::Constraints>("Constraints"),
      Property<&TLabel::Enabled, &TLabel::SetEnabled>("Enabled").Default(true),
      Property<&TLabel::FocusControl, &TLabel::SetFocusControl>("FocusControl"),
      Property<&TLabel::Font>("Font").Stored<&TLabel::IsFontStored>(),
      Property<&TLabel::ParentColor, &TLabel::SetParentColor>("ParentColor").Default(true),
      Property<&TLabel::ParentFont, &TLabel::SetParentFont>("ParentFont").Default(true),
      Property<&TLabel::ParentShowHint, &TLabel::SetParentShowHint>("ParentShowHint").Default(true),
      Property<&TLabel::PopupMenu, &TLabel::SetPopupMenu>("PopupMenu"),
      Property<&TLabel::ShowAccelChar, &TLabel::SetShowAccelChar>("ShowAccelChar").Default(true),
      Property<&TLabel::ShowHint, &TLabel::SetShowHint>("ShowHint")
          .Stored<&TLabel::IsShowHintStored>(),
      Property<&TLabel::Transparent, &TLabel::SetTransparent>("Transparent").Default(true),
      Property<&TLabel::Layout, &TLabel::SetLayout>("Layout").Default(tlTop),
      Property<&TLabel::Visible, &TLabel::SetVisible>("Visible").Default(true),
      Property<&TLabel::WordWrap, &TLabel::SetWordWrap>("WordWrap").Default(false),
      Property<&TLabel::OnClick>("OnClick"),
      Property<&TLabel::OnContextPopup>("OnContextPopup"),
      Property<&TLabel::OnDblClick>("OnDblClick"),
      Property<&TLabel::OnMouseDown>("OnMouseDown"),
      Property<&TLabel::OnMouseEnter>("OnMouseEnter"),
      Property<&TLabel::OnMouseLeave>("OnMouseLeave"),
      Property<&TLabel::OnMouseMove>("OnMouseMove"),
      Property<&TLabel::OnMouseUp>("OnMouseUp"),
  };
  return items;
}

void TCustomLabel::Create(TComponent* owner) {
  Inherited::Create(owner);
  AddStyle(csReplicatable);
  SetBounds(0, 0, 65, 17);
  SetAutoSize(true);
}

void TCustomLabel::Loaded() {
  Inherited::Loaded();
  AdjustSize();
}

void TCustomLabel::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == focusControl_) focusControl_ = nullptr;
}

void TCustomLabel::SetFocusControl(TWinControl* value) {
  if (focusControl_ == value) return;
  focusControl_ = value;
  if (value) value->FreeNotification(this);
}

void TCustomLabel::SetTransparent(bool value) {
  if (Transparent() == value) return;
  value ? RemoveStyle(csOpaque) : AddStyle(csOpaque);
  Invalidate();
}

void TCustomLabel::TextChanged() {
  Invalidate();
  AdjustSize();
}

void TCustomLabel::SetAlignment(TAlignment value) {
  if (alignment_ == value) return;
  alignment_ = value;
  Invalidate();
}

void TCustomLabel::SetLayout(TTextLayout value) {
  if (layout_ == value) return;
  layout_ = value;
  Invalidate();
}

void TCustomLabel::SetWordWrap(bool value) {
  if (wordWrap_ == value) return;
  wordWrap_ = value;
  TextChanged();
}

void TCustomLabel::SetShowAccelChar(bool value) {
  if (showAccelChar_ == value) return;
  showAccelChar_ = value;
  TextChanged();
}

unsigned TCustomLabel::TextFormat() const {
  constexpr int kFormats[] = {DT_LEFT, DT_RIGHT, DT_CENTER};
  int format = kFormats[alignment_] | DT_EXPANDTABS;
  if (wordWrap_) format |= DT_WORDBREAK;
  if (!showAccelChar_) format |= DT_NOPREFIX;
  return static_cast<unsigned>(DrawTextBiDiModeFlags(format));
}

bool TCustomLabel::CanAutoSize(int& width, int& height) {
  TRect rect{0, 0, Width(), 0};
  const HDC dc = MeasuringDC();
  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  const std::string caption = Caption();
  // An empty label keeps the height of a line.
  DrawText(dc, caption.empty() ? " " : caption, rect, TextFormat() | DT_CALCRECT);
  if (!wordWrap_) width = caption.empty() ? 0 : rect.Width();
  height = rect.Height();
  return true;
}

void TCustomLabel::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_TEXTCHANGED:
    case CM_FONTCHANGED:
      Inherited::Dispatch(message);
      return AdjustSize();
    case CM_DIALOGCHAR:
      if (!focusControl_ || !Enabled() || !showAccelChar_ ||
          !IsAccel(static_cast<int>(message.WParam), Caption()) || !focusControl_->CanFocus())
        return Inherited::Dispatch(message);
      message.Result = 1;
      return focusControl_->SetFocus();
    default:
      Inherited::Dispatch(message);
  }
}

void TCustomLabel::Paint() {
  TRect rect = ClientRect();
  const HDC dc = Canvas()->Handle();
  if (!Transparent()) {
    Canvas()->Brush()->SetColor(Color());
    Canvas()->FillRect(rect);
  }
  SetBkMode(dc, TRANSPARENT);
  if (!Enabled()) SetTextColor(dc, ColorToRGB(clGrayText));
  const std::string caption = Caption();
  if (layout_ != tlTop) {
    TRect size = rect;
    DrawText(dc, caption, size, TextFormat() | DT_CALCRECT);
    const int room = std::max(rect.Height() - size.Height(), 0);
    rect.Top += layout_ == tlBottom ? room : room / 2;
  }
  DrawText(dc, caption, rect, TextFormat());
}
