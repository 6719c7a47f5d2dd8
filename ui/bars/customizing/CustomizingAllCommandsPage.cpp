#include "CustomizingAllCommandsPage.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "DesignList.h"
#include "DrawText.h"
#include "Keys.h"
#include "Published.h"
#include "TCheckBox.h"
#include "TcxCanvas.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"

class AllCommandsList : public DesignList {
  CLASS(AllCommandsList, DesignList)
 public:
  void SetItems(const std::vector<TdxBarItem*>& items) {
    widths_ = {};
    std::vector<Row> rows;
    for (TdxBarItem* item : items) {
      const Columns texts = TextsOf(item);
      for (std::size_t i = 0; i < texts.size(); ++i)
        widths_[i] = std::max(widths_[i], Canvas()->TextWidth(texts[i]));
      rows.push_back({item->Name(), item});
    }
    SetScrollWidth(std::accumulate(widths_.begin(), widths_.end(), 8 * kMargin));
    SetRows(rows);
  }

 protected:
  void KeyDown(std::uint16_t& key, TShiftState shift) override {
    if (key == VK_DELETE) return DeleteSelected();
    Inherited::KeyDown(key, shift);
  }
  void DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool) override {
    canvas->Canvas()->FillRect(rect);
    const Columns texts = TextsOf(static_cast<TdxBarItem*>(object));
    TRect text = rect;
    for (std::size_t i = 0; i < texts.size(); ++i) {
      text.Left += kMargin;
      canvas->CanvasBrush()->SetStyle(bsClear);
      DrawText(canvas->CanvasHandle(), texts[i], text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
      text.Left += widths_[i] + kMargin;
      if (i + 1 < texts.size())
        canvas->FillRectWithColor({text.Left, rect.Top, text.Left + 1, rect.Bottom}, clBtnShadow);
    }
  }

 private:
  static constexpr int kMargin = 5;  // of each column, on both sides
  using Columns = std::array<std::string, 4>;
  static Columns TextsOf(TdxBarItem* item) {
    return {item->Name(), item->Caption(), std::to_string(item->LinkCount()) + " link(s)",
            ShortCutToText(item->ShortCut())};
  }
  std::array<int, 4> widths_{};
};

void CustomizingAllCommandsPage::AddControls() {
  SetCaption(" All commands ");
  list_ = Add<AllCommandsList>();
  onlyWithShortCut_ = Add<TCheckBox>("Show commands that may have a shortcut");
  onlyWithShortCut_->SetChecked(true);
  onlyWithShortCut_->OnClick = TNotifyEvent::Of<&CustomizingAllCommandsPage::FilterClick>(this);
}

void CustomizingAllCommandsPage::PlaceControls() {
  const int width = ClientWidth() - 2 * kMargin;
  const int foot = ClientHeight() - kMargin - kLineHeight;
  list_->SetBounds(kMargin, kMargin, width, foot - 2 * kMargin);
  onlyWithShortCut_->SetBounds(kMargin, foot, width, kLineHeight);
}

void CustomizingAllCommandsPage::Refresh() {
  std::vector<TdxBarItem*> items;
  for (TdxBarItem* item : BarManager()->Items())
    if (item->Category() >= 0 && (!onlyWithShortCut_->Checked() ||
                                  IsPublished(item->ClassType(), "ShortCut")))
      items.push_back(item);
  list_->SetItems(items);
}

void CustomizingAllCommandsPage::SelectionChanged() {
  list_->FollowSelection();
}
