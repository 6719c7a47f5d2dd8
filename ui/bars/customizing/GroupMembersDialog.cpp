#include "GroupMembersDialog.h"

#include "BarDialog.h"
#include "CustomizingList.h"
#include "DrawText.h"
#include "TcxCanvas.h"
#include "TdxBarGroup.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"

namespace {

// Groups, and commands by category below headings; caption and name side by side.
class GroupMembersList : public CustomizingList {
  CLASS(GroupMembersList, CustomizingList)
 public:
  TdxBarGroup* group = nullptr;

 protected:
  void DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool selected) override {
    constexpr int kIndent = 14;
    auto* component = static_cast<TdxBarComponent*>(object);
    canvas->Canvas()->FillRect(rect);
    if (group->IndexOfMember(component) >= 0 && !selected)
      canvas->CanvasFont()->SetColor(clGrayText);
    canvas->CanvasBrush()->SetStyle(bsClear);
    TRect text{rect.Left + kIndent, rect.Top, (rect.Left + rect.Right) / 2, rect.Bottom};
    auto* item = Cast<TdxBarItem>(component);
    if (item) DrawPart(canvas, item->GetPlainCaption(), text);
    if (item) text = {text.Right, rect.Top, rect.Right, rect.Bottom};
    DrawPart(canvas, component->Name(), text);
  }
  void DrawHeading(TcxCanvas* canvas, const std::string& text, const TRect& rect) override {
    canvas->FillRectWithColor(rect, clBtnFace);
    canvas->CanvasFont()->SetColor(clBtnText);
    canvas->CanvasBrush()->SetStyle(bsClear);
    DrawPart(canvas, text, {rect.Left + 3, rect.Top, rect.Right, rect.Bottom});
  }

 private:
  static void DrawPart(TcxCanvas* canvas, const std::string& text, TRect rect) {
    DrawText(canvas->CanvasHandle(), text, rect,
             DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
  }
};

class TfrmAddGroupItems : public BarDialog {
  CLASS(TfrmAddGroupItems, BarDialog)
 public:
  void CreateForGroup(TdxBarGroup* group) {
    constexpr int kMargin = 12, kFoot = 51;
    constexpr TSize kSize{364, 400};
    TdxBarManager* manager = group->BarManager();
    CreateDialog("Add Group Items", kSize, manager->Font());
    list_ = Add<GroupMembersList>({}, {kMargin, kMargin, kSize.cx - kMargin, kSize.cy - kFoot});
    list_->group = group;
    list_->SetMultiSelect(true);
    list_->SetSharesSelection(false);
    AddButtons();
    std::vector<CustomizingList::Row> rows;
    if (manager->Groups().size() > 1) rows.push_back({"< Groups >", nullptr});
    for (TdxBarGroup* other : manager->Groups())
      if (other != group) rows.push_back({other->Name(), other});
    for (int i = 0; i < manager->Categories()->Count(); ++i) {
      const auto items = manager->GetVisibleItemsByCategory(i);
      if (!items.empty()) rows.push_back({manager->Categories()->Get(i), nullptr});
      for (TdxBarItem* item : items) rows.push_back({item->GetPlainCaption(), item});
    }
    list_->SetRows(rows);
  }
  std::vector<TdxBarComponent*> Chosen() {
    std::vector<TdxBarComponent*> chosen;
    for (TObject* object : list_->SelectedObjects())
      chosen.push_back(static_cast<TdxBarComponent*>(object));
    return chosen;
  }

 private:
  GroupMembersList* list_ = nullptr;
};

}  // namespace

std::vector<TdxBarComponent*> AskGroupMembers(TdxBarGroup* group) {
  const Owned<TfrmAddGroupItems> dialog(
      New<TfrmAddGroupItems>(&TfrmAddGroupItems::CreateForGroup, group));
  if (dialog->ShowModal() != mrOk) return {};
  return dialog->Chosen();
}
