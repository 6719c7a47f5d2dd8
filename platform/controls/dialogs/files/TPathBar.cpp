#include "TPathBar.h"

#include <algorithm>

#include "DrawText.h"
#include "FolderListing.h"
#include "Input.h"
#include "ParentGround.h"
#include "Places.h"
#include "SavedDC.h"
#include "Store.h"
#include "SystemColors.h"
#include "TCanvas.h"
#include "TCustomEdit.h"
#include "TFont.h"
#include "Text.h"
#include "TextOutput.h"
#include "Theme.h"

namespace {
constexpr int kPadding = 7;  // left and right of a caption
constexpr int kArrow = 11;   // between two parts
constexpr int kFrame = 3;

// Enter and Esc end the typing, not the dialog.
class TPathEdit : public TEdit {
  CLASS(TPathEdit, TEdit)
 protected:
  void Dispatch(TMessage& message) override {
    Inherited::Dispatch(message);
    if (message.Msg == CM_WANTSPECIALKEY &&
        (message.WParam == VK_RETURN || message.WParam == VK_ESCAPE))
      message.Result = 1;
  }
  void KeyPress(char& key) override {
    Inherited::KeyPress(key);
    if (key == '\r' || key == '\x1B') key = '\0';
  }
};

}  // namespace

void TPathBar::Create(TComponent* owner) {
  Inherited::Create(owner);
  edit_ = New<TPathEdit>(this);
  edit_->SetAutoSize(false);
  edit_->SetVisible(false);
  edit_->SetAlign(alClient);
  edit_->SetParent(this);
  edit_->OnKeyDown = TKeyEvent::Of<&TPathBar::KeyInEdit>(this);
  edit_->OnExit = TNotifyEvent::Of<&TPathBar::EditLeft>(this);
}

void TPathBar::SetFolder(const TFileName& value) {
  folder_ = value;
  hot_ = -1;
  edit_->SetVisible(false);
  LayOut();
  Invalidate();
}

// From the home folder when it lies above, else from the root. What has no room goes first.
void TPathBar::LayOut() {
  parts_.clear();
  if (folder_.IsEmpty()) return;
  const TFileName home = HomeFolder();
  for (TFileName at = folder_;; at = ParentFolder(at)) {
    const bool isHome = at == home;
    const bool isRoot = at.Bytes() == "/";
    parts_.push_back({isHome   ? u"Home"
                      : isRoot ? u"Computer"
                               : Utf8ToWide(ExtractFileName(at).Bytes()),
                      at,
                      {}});
    if (isHome || isRoot) break;
  }
  std::reverse(parts_.begin(), parts_.end());

  const HDC dc = MeasuringDC();
  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  int x = kFrame;
  for (Part& part : parts_) {
    const TSize size = GetTextExtentPoint32(dc, part.caption);
    part.rect = {x, kFrame, x + size.cx + 2 * kPadding, Height() - kFrame};
    x = part.rect.Right + kArrow;
  }
  constexpr int kRoomToType = 40;
  while (parts_.size() > 1 && parts_.back().rect.Right > Width() - kRoomToType) {
    const int shift = parts_[1].rect.Left - parts_[0].rect.Left;
    parts_.erase(parts_.begin());
    for (Part& part : parts_) OffsetRect(part.rect, -shift, 0);
  }
}

int TPathBar::PartAt(TPoint point) const {
  for (std::size_t i = 0; i < parts_.size(); ++i)
    if (PtInRect(parts_[i].rect, point)) return static_cast<int>(i);
  return -1;
}

void TPathBar::SetHot(int value) {
  if (Store(hot_, value)) Invalidate();
}

void TPathBar::MouseMove(TShiftState shift, int x, int y) {
  SetHot(PartAt({x, y}));
  Inherited::MouseMove(shift, x, y);
}

void TPathBar::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (button != mbLeft) return;
  const int part = PartAt({x, y});
  if (part < 0) return StartTyping();
  Go(parts_[static_cast<std::size_t>(part)].folder);
}

// --- Typing ---

bool TPathBar::IsTyping() {
  return edit_->Visible() && edit_->Focused();
}

void TPathBar::StartTyping() {
  edit_->SetText(folder_.Text());
  edit_->SetVisible(true);
  edit_->SetFocus();
  edit_->SelectAll();
}

void TPathBar::EditLeft(TObject*) {
  edit_->SetVisible(false);
}

void TPathBar::KeyInEdit(TObject*, std::uint16_t& key, TShiftState) {
  if (key == VK_RETURN) {
    const std::string text(Trim(edit_->Text()));
    key = 0;
    // A folder whose name the text cannot hold is still the same one.
    Go(text == folder_.Text() ? folder_ : TFileName(text));
  } else if (key == VK_ESCAPE) {
    key = 0;
    Go(folder_);
  }
}

void TPathBar::Go(const TFileName& folder) {
  wanted_ = folder;
  OnGo(this);
}

// --- Messages ---

void TPathBar::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_MOUSELEAVE:
      if (IsOwnCrossing(message)) SetHot(-1);
      return Inherited::Dispatch(message);
    case WM_SIZE:
      Inherited::Dispatch(message);
      LayOut();
      return Invalidate();
    case WM_ERASEBKGND:
      message.Result = 1;
      return;
    default:
      Inherited::Dispatch(message);
  }
}

void TPathBar::Paint() {
  const HDC dc = Canvas()->Handle();
  const TRect rect = ClientRect();
  PaintParentGround(this, dc, rect);
  DrawThemeField(dc, ETS_NORMAL, rect, GetSysColor(COLOR_WINDOW));
  SetBkMode(dc, TRANSPARENT);
  for (std::size_t i = 0; i < parts_.size(); ++i) {
    const Part& part = parts_[i];
    if (static_cast<int>(i) == hot_)
      DrawThemeBackground(OpenThemeData("Menu"), dc, MP_POPUPITEM, 2, part.rect);
    TRect text = part.rect;
    DrawText(dc, part.caption, text, DT_SINGLELINE | DT_CENTER | DT_VCENTER | DT_NOPREFIX);
    if (i + 1 < parts_.size())
      DrawThemeBackground(
          OpenThemeData("Menu"), dc, MP_SUBMENU, 1,
          {part.rect.Right, part.rect.Top, part.rect.Right + kArrow, part.rect.Bottom});
  }
}
