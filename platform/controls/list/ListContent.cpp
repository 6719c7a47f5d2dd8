#include "ListContent.h"

#include <algorithm>

#include "ListMessages.h"

void ListContent::TakeStyle(std::uint32_t style) {
  selection.SetKind(style & LBS_EXTENDEDSEL   ? ListSelection::Kind::Extended
                    : style & LBS_MULTIPLESEL ? ListSelection::Kind::Toggled
                                              : ListSelection::Kind::One);
  const bool wasSorted = std::exchange(isSorted_, (style & LBS_SORT) != 0);
  if (isSorted_ && !wasSorted) Reorder([this] { items.Sort(); });
}

void ListContent::Reorder(const std::function<void()>& change) {
  const auto* current = items.Has(selection.Caret()) ? &items[selection.Caret()] : nullptr;
  change();
  for (int i = 0; current && i < items.Count(); ++i)
    if (&items[i] == current) return selection.SetCaret(i);
}

int ListContent::Insert(int index, const char* text) {
  if (index < 0 || index > items.Count()) return LB_ERR;
  items.Insert(index, {.text = text ? text : ""});
  selection.Inserted(index);
  return index;
}

std::optional<LRESULT> ListContent::Answer(const TMessage& message) {
  const int index = static_cast<int>(message.WParam);
  const bool exists = items.Has(index);
  const bool isOne = selection.GetKind() == ListSelection::Kind::One;
  const auto* text = reinterpret_cast<const char*>(message.LParam);
  switch (message.Msg) {
    case LB_ADDSTRING:
      return Insert(isSorted_ && text ? items.PlaceOf(text) : items.Count(), text);
    case LB_INSERTSTRING:
      return Insert(index < 0 ? items.Count() : index, text);
    case LB_SETTEXT:
      if (exists) items.SetText(index, text);
      return exists ? index : LB_ERR;
    case LB_DELETESTRING:
      if (!exists) return LB_ERR;
      items.Delete(index);
      selection.Deleted(index);
      return items.Count();
    case LB_RESETCONTENT:
    case LB_SETCOUNT:
      items.Resize(message.Msg == LB_SETCOUNT ? std::max(index, 0) : 0);
      if (!items.Has(selection.Caret())) selection.SetCaret(-1);
      return 0;
    case LB_GETCOUNT:
      return items.Count();
    case LB_FINDSTRING:
    case LB_FINDSTRINGEXACT:
      return items.Find(index, text, message.Msg == LB_FINDSTRINGEXACT);
    case LB_SETCURSEL:
      if (!isOne || (index >= 0 && !exists)) return LB_ERR;
      selection.Choose(std::max(index, -1));
      return index;
    case LB_GETCURSEL:
    case LB_GETCARETINDEX:
      return selection.Caret();
    case LB_SETCARETINDEX:
      if (exists) selection.SetCaret(index);
      return exists ? 0 : LB_ERR;
    case LB_GETSEL:
      return exists ? int{items[index].selected} : LB_ERR;
    case LB_GETSELCOUNT:
      return isOne ? LB_ERR : items.SelectedCount();
    case LB_SETSEL: {
      const int item = static_cast<int>(message.LParam);
      if (isOne || item >= items.Count()) return LB_ERR;
      items.SelectRange(std::max(item, 0), item < 0 ? items.Count() - 1 : item, message.WParam);
      return 0;
    }
    case LB_SELITEMRANGE: {
      const auto range = static_cast<std::uintptr_t>(message.LParam);
      if (!isOne) items.SelectRange(LoWord(range), HiWord(range), message.WParam);
      return isOne ? LB_ERR : 0;
    }
    default:
      return {};
  }
}
