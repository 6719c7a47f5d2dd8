#include "DrawText.h"
#include "Fills.h"
#include "LooksEnabled.h"
#include "SavedDC.h"
#include "SolidBrush.h"
#include "SystemColors.h"
#include "TCanvas.h"
#include "TCustomTreeView.h"
#include "TFont.h"
#include "TImageList.h"
#include "Theme.h"
#include "Tones.h"

// How a tree looks.

namespace {

constexpr int kButtonSize = 11;

void Fill(HDC dc, const TRect& rect, Tones::Color tone) {
  FillRect(dc, rect, SolidBrush(ToneColor(tone)));
}

}  // namespace

// As that of other lists, a colour that was chosen on purpose stays.
TColor TCustomTreeView::GroundColor() const {
  return Color() == clWindow && !LooksEnabled(this) ? clBtnFace : Color();
}

void TCustomTreeView::Paint() {
  const TRect clip = Canvas()->ClipRect();
  FillRect(Canvas()->Handle(), clip, SolidBrush(ColorToRGB(GroundColor())));
  const int height = RowHeight();
  const int first = top_ + std::max(clip.Top, 0) / height;
  // A handler that is asked for a picture may change the tree.
  for (int row = first; !IsDying() && row < std::ssize(Rows()); ++row) {
    if ((row - top_) * height >= clip.Bottom) return;
    PaintRow(Rows()[static_cast<std::size_t>(row)]);
  }
}

void TCustomTreeView::PaintRow(TTreeNode* node) {
  if (node->textWidth_ < 0) node->textWidth_ = Canvas()->TextWidth(node->Text());
  const RowParts parts = PartsOf(node);
  if (showLines_) PaintLines(node, parts);
  if (showButtons_ && node->HasChildren() && (showRoot_ || node->Level() > 0))
    PaintButton(node, parts.button);
  PaintImages(node, parts);
  if (!node->IsDying()) PaintLabel(node, parts.label);
}

// From the row above, to the row below and to the node itself; on the left those of the branches
// that go on further down.
void TCustomTreeView::PaintLines(const TTreeNode* node, const RowParts& parts) {
  const HDC dc = Canvas()->Handle();
  const TRect& room = parts.button;
  const int middle = (room.Top + room.Bottom) / 2;
  int x = (room.Left + room.Right) / 2;
  if (showRoot_ || node->Level() > 0) {
    const bool isFirst = node->Level() == 0 && node->Index() == 0;
    const bool isLast = !node->GetNextSibling();
    Fill(dc, {x, isFirst ? middle : room.Top, x + 1, isLast ? middle + 1 : room.Bottom},
         Tones::kBorder);
    if (!showButtons_ || !node->HasChildren())
      Fill(dc, {x, middle, room.Right - 1, middle + 1}, Tones::kBorder);
  }
  for (const TTreeNode* above = node->Parent(); above; above = above->Parent()) {
    x -= indent_;
    if (above->GetNextSibling() && (showRoot_ || above->Level() > 0))
      Fill(dc, {x, room.Top, x + 1, room.Bottom}, Tones::kBorder);
  }
}

void TCustomTreeView::PaintButton(const TTreeNode* node, const TRect& room) {
  const HDC dc = Canvas()->Handle();
  const TRect box =
      Bounds((room.Left + room.Right) / 2 - kButtonSize / 2,
             (room.Top + room.Bottom) / 2 - kButtonSize / 2, kButtonSize, kButtonSize);
  FillRect(dc, box, SolidBrush(ColorToRGB(GroundColor())));  // the lines end beside it
  if (DrawThemeBackground(OpenThemeData("TreeView"), dc, TVP_GLYPH, node->Expanded() ? 2 : 1, box))
    return;
  FrameRect(dc, box, GetSysColorBrush(COLOR_BTNSHADOW));
  const TPoint middle{box.Left + kButtonSize / 2, box.Top + kButtonSize / 2};
  const HBRUSH mark = GetSysColorBrush(COLOR_WINDOWTEXT);
  FillRect(dc, Bounds(middle.X - 2, middle.Y, 5, 1), mark);
  if (!node->Expanded()) FillRect(dc, Bounds(middle.X, middle.Y - 2, 1, 5), mark);
}

void TCustomTreeView::PaintImages(TTreeNode* node, const RowParts& parts) {
  const auto draw = [this](TCustomImageList* images, const TRect& room, int index) {
    if (images && index >= 0 && index < images->Count())
      images->Draw(Canvas(), room.Left, (room.Top + room.Bottom - images->Height()) / 2, index,
                   LooksEnabled(this));
  };
  if (!parts.state.IsEmpty()) draw(stateImages_, parts.state, node->StateIndex());
  if (parts.image.IsEmpty()) return;
  const bool selected = node->Selected();
  (selected ? OnGetSelectedIndex : OnGetImageIndex)(this, node);
  if (!node->IsDying())
    draw(images_, parts.image, selected ? node->SelectedIndex() : node->ImageIndex());
}

void TCustomTreeView::PaintLabel(const TTreeNode* node, const TRect& label) {
  const HDC dc = Canvas()->Handle();
  const SavedDC saved(dc);
  SetBkMode(dc, TRANSPARENT);
  SetTextColor(dc, LooksEnabled(this) ? ColorToRGB(Font()->Color()) : GetSysColor(COLOR_GRAYTEXT));
  if (node->Selected() && ShowsFocus()) {
    FillRect(dc, label, GetSysColorBrush(COLOR_HIGHLIGHT));
    SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
  } else if (node->Selected()) {
    Fill(dc, label, Tones::kPressedFill);
  }
  if (node == dropTarget_.Get()) FrameRect(dc, label, GetSysColorBrush(COLOR_HIGHLIGHT));
  TRect text = label;
  text.Left += 4;
  DrawText(dc, node->Text(), text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_NOCLIP);
}
