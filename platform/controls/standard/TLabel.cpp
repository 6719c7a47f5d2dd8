#include "TLabel.h"

#include <algorithm>

#include "ControlItems.h"
#include "DrawText.h"
#include "Fills.h"
#include "LooksEnabled.h"
#include "Published.h"
#include "SavedDC.h"
#include "Store.h"
#include "TBrush.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TPopupMenu.h"

namespace {

// Its texts end at one place.
bool StandsInColumn(const TCustomLabel& label) {
  return label.Alignment() == taRightJustify && label.Align() == alNone;
}

}  // namespace

std::span<const Published> TLabel::PublishedItems() {
  static constexpr auto items = WithControlItems<TLabel>({
      PROPERTY(Alignment).Default(taLeftJustify),
      PROPERTY(AutoSize).Default(true),
      PROPERTY(Caption),
      PROPERTY(Color).Names(kColorNames).Stored<&TLabel::IsColorStored>(),
      PROPERTY(FocusControl),
      MEMBER(Font).Stored<&TLabel::IsFontStored>(),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(ParentFont).Default(true),
      PROPERTY(ShowAccelChar).Default(true),
      PROPERTY(Transparent).Default(true),
      PROPERTY(Layout).Default(tlTop),
      PROPERTY(WordWrap).Default(false),
  });
  return items;
}

void TCustomLabel::Create(TComponent* owner) {
  Inherited::Create(owner);
  AddStyle(csReplicatable);
  SetBounds(0, 0, 65, 17);
  SetAutoSize(true);
}

// A description need not say how wide it is.
void TCustomLabel::Loaded() {
  Inherited::Loaded();
  int width = Width();
  int height = Height();
  if (width == 0 && !Caption().empty() && CanAutoSize(width, height))
    SetBounds(Left(), Top(), width, height);
}

void TCustomLabel::SetTransparent(bool value) {
  if (Transparent() == value) return;
  value ? RemoveStyle(csOpaque) : AddStyle(csOpaque);
  Invalidate();
}

void TCustomLabel::TextChanged() {
  Invalidate();
  const int column = Width();
  AdjustSize();
  // A sum ends where its column does.
  if (StandsInColumn(*this) && column > 0) SetLeft(Left() + column - Width());
}

void TCustomLabel::SetAlignment(TAlignment value) {
  if (Store(alignment_, value)) Invalidate();
}

void TCustomLabel::SetLayout(TTextLayout value) {
  if (Store(layout_, value)) Invalidate();
}

void TCustomLabel::SetWordWrap(bool value) {
  if (Store(wordWrap_, value)) TextChanged();
}

void TCustomLabel::SetShowAccelChar(bool value) {
  if (Store(showAccelChar_, value)) TextChanged();
}

unsigned TCustomLabel::TextFormat() const {
  constexpr int kFormats[] = {DT_LEFT, DT_RIGHT, DT_CENTER};
  int format = kFormats[alignment_] | DT_EXPANDTABS;
  if (wordWrap_) format |= DT_WORDBREAK;
  if (!showAccelChar_) format |= DT_NOPREFIX;
  return static_cast<unsigned>(DrawTextBiDiModeFlags(format));
}

bool TCustomLabel::CanAutoSize(int& width, int& height) {
  TRect rect{0, 0, width, 0};
  const HDC dc = MeasuringDC();
  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  const std::string caption = Caption();
  // Without a width there is nothing to wrap at.
  const bool wraps = wordWrap_ && width > 0;
  const unsigned format = (wraps ? TextFormat() : TextFormat() & ~DT_WORDBREAK) | DT_CALCRECT;
  // An empty label keeps the height of a line.
  DrawText(dc, caption.empty() ? " " : caption, rect, format);
  // Without a text a column keeps its width for the next one.
  if (!wraps && !(caption.empty() && StandsInColumn(*this)))
    width = caption.empty() ? 0 : rect.Width();
  height = rect.Height();
  return true;
}

// As wide and high as its text, unless its parent says how wide or high. A column may be wider.
bool TCustomLabel::CanResize(int& width, int& height) {
  if (!AutoSize() || Caption().empty()) return true;
  int ownWidth = width;
  int ownHeight = height;
  CanAutoSize(ownWidth, ownHeight);
  if (StandsInColumn(*this))
    width = std::max(width, ownWidth);
  else if (Align() == alNone || Align() == alLeft || Align() == alRight)
    width = ownWidth;
  if (Align() == alNone || Align() == alTop || Align() == alBottom) height = ownHeight;
  return true;
}

void TCustomLabel::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_TEXTCHANGED:
    case CM_FONTCHANGED:
      Inherited::Dispatch(message);
      return TextChanged();
    case CM_DIALOGCHAR:
      if (!focusControl_ || !Enabled() || !Visible() || !showAccelChar_ ||
          !focusControl_->CanFocus() || !IsAccel(static_cast<int>(message.WParam), Caption()))
        return Inherited::Dispatch(message);
      message.Result = 1;
      return focusControl_->FocusByLetter();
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
  if (!LooksEnabled(this)) SetTextColor(dc, ColorToRGB(clGrayText));
  const std::string caption = Caption();
  if (layout_ != tlTop) {
    TRect size = rect;
    DrawText(dc, caption, size, TextFormat() | DT_CALCRECT);
    const int room = std::max(rect.Height() - size.Height(), 0);
    rect.Top += layout_ == tlBottom ? room : room / 2;
  }
  DrawText(dc, caption, rect, TextFormat());
}
