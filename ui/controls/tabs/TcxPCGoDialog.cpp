#include "TcxPCGoDialog.h"

#include <algorithm>

#include "AccelChars.h"
#include "TcxCustomTabControl.h"
#include "TcxPCCustomPainter.h"
#include "Text.h"

void TcxPCGoDialog::ShowTabs(TcxCustomTabControl* control, bool sorted) {
  Build(control, sorted);
  const TRect button = control->Painter()->GetNavigatorButtonBounds(nbGoDialog);
  const TPoint place = control->ClientToScreen({button.Left, button.Bottom});
  Popup(place.X, place.Y);
}

void TcxPCGoDialog::Build(TcxCustomTabControl* control, bool sorted) {
  struct Entry {
    std::string key;
    int index;
  };
  std::vector<Entry> entries;
  for (int i = 0; i < control->VisibleCount(); ++i) {
    const TcxTab* tab = control->VisibleTab(i);
    if (control->CanSelectTab(tab->Index()))
      entries.push_back({RemoveAccelChars(tab->Caption()), tab->Index()});
  }
  if (sorted)
    std::ranges::stable_sort(
        entries, [](const Entry& a, const Entry& b) { return AnsiCompareText(a.key, b.key) < 0; });
  SetImages(control->Images());
  Items()->Clear();
  tabs_.clear();
  for (const Entry& entry : entries) {
    // Asks a handler.
    const int image = control->GetTabImageIndex(entry.index);
    if (entry.index >= control->Tabs()->Count()) continue;
    auto* item = New<TMenuItem>(this);
    const std::string& caption = control->Tabs()->Tabs(entry.index)->Caption();
    item->SetCaption(caption == "-" ? "&-" : caption);  // no line
    item->SetTag(entry.index);
    item->SetChecked(entry.index == control->TabIndex());
    item->SetDefault(item->Checked());
    item->SetImageIndex(image);
    item->OnClick = TNotifyEvent::Of<&TcxPCGoDialog::ItemClick>(this);
    Items()->Add(item);
    tabs_.emplace_back(control->Tabs()->Tabs(entry.index));
  }
}

void TcxPCGoDialog::ItemClick(TObject* sender) {
  // Tabs may have come and gone while the menu was open.
  const int item = Items()->IndexOf(static_cast<TMenuItem*>(sender));
  if (const TcxTab* tab = tabs_.at(item).Get()) OnSelect(tab->Index());
}
