#include "TFileList.h"

#include "At.h"
#include "DateText.h"
#include "DialogGlyphs.h"
#include "DrawText.h"
#include "IndexIn.h"
#include "Numbers.h"
#include "ParentGround.h"
#include "Store.h"
#include "SystemColors.h"
#include "TBrush.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TImageList.h"
#include "TListBox.h"
#include "Text.h"
#include "Theme.h"
#include "Tones.h"

namespace {

constexpr int kEdge = 2;  // of the frame while it has the focus
constexpr int kHeaderHeight = 25;
constexpr int kFileHeight = 24;
constexpr int kSizeWidth = 78;
constexpr int kDateWidth = 126;
constexpr int kColumnGap = 8;
constexpr int kNameLeft = kColumnGap + kDialogGlyphSize + 7;
constexpr auto kQuietSelection = static_cast<TColor>(ToneColor(Tones::kPressedFill));
constexpr auto kHotRow = static_cast<TColor>(ToneColor(Tones::kHotFill));
constexpr COLORREF kWeakText = ToneColor(Tones::kWeakText);

bool IsPicture(const TFileName& name) {
  const std::string extension = AnsiLowerCase(ExtractFileExt(name).Text());
  for (const char* known : {".bmp", ".png", ".jpg", ".jpeg", ".gif", ".ico"})
    if (extension == known) return true;
  return false;
}

}  // namespace

std::string FileSizeText(std::int64_t size) {
  constexpr const char* units[] = {"KB", "MB", "GB", "TB"};
  if (size < 1000) return std::to_string(size) + " bytes";
  double value = static_cast<double>(size) / 1000;
  std::size_t unit = 0;
  for (; value >= 999.5 && unit + 1 < std::size(units); ++unit) value /= 1000;
  return FormatFloat(value < 9.95 ? "0.0" : "0", value) + ' ' + units[unit];
}

void TFileList::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetBounds(0, 0, 400, 200);
  rows_ = New<TListBox>(this);
  rows_->SetBorderStyle(bsNone);
  rows_->SetStyle(lbVirtualOwnerDraw);
  rows_->SetItemHeight(kFileHeight);
  rows_->SetAutoCompleteDelay(1000);  // names are long
  rows_->SetBounds(kEdge, kEdge + kHeaderHeight, Width() - 2 * kEdge,
                   Height() - 2 * kEdge - kHeaderHeight);
  rows_->SetParent(this);
  rows_->SetAnchors({akLeft, akTop, akRight, akBottom});
  rows_->OnData = TLBGetDataEvent::Of<&TFileList::RowText>(this);
  rows_->OnDataFind = TLBFindDataEvent::Of<&TFileList::FindRow>(this);
  rows_->OnDrawItem = TDrawItemEvent::Of<&TFileList::DrawRow>(this);
  rows_->OnMouseMove = TMouseMoveEvent::Of<&TFileList::MouseOnRows>(this);
  rows_->OnMouseLeave = TNotifyEvent::Of<&TFileList::MouseLeftRows>(this);
  rows_->OnClick = TNotifyEvent::Of<&TFileList::RowChosen>(this);
  rows_->OnDblClick = TNotifyEvent::Of<&TFileList::RowOpened>(this);
  rows_->OnEnter = rows_->OnExit = TNotifyEvent::Of<&TFileList::FocusMoved>(this);
}

// --- Files ---

void TFileList::Show(std::vector<FileEntry> files, const std::string& notice) {
  files_ = std::move(files);
  notice_ = notice;
  SortFiles(files_, order_, descending_);
  hotRow_ = -1;
  rows_->SetCount(0);
  rows_->SetCount(static_cast<int>(files_.size()));
  rows_->SetVisible(!files_.empty() || notice.empty());
  if (!files_.empty()) rows_->SetTopIndex(0);
  Invalidate();
}

const FileEntry* TFileList::Selected() const {
  const int index = rows_->ItemIndex();
  return index >= 0 && index < std::ssize(files_) ? &files_[static_cast<std::size_t>(index)]
                                                  : nullptr;
}

TFileName TFileList::SelectedName() const {
  const FileEntry* selected = Selected();
  return selected ? selected->name : TFileName();
}

void TFileList::Select(const TFileName& name) {
  rows_->SetItemIndex(IndexIn(files_, name, &FileEntry::name));
}

void TFileList::SortBy(FileOrder order, bool descending) {
  order_ = order;
  descending_ = descending;
  const TFileName name = SelectedName();
  SortFiles(files_, order, descending);
  rows_->SetItemIndex(-1);
  if (!name.IsEmpty()) Select(name);
  rows_->Invalidate();
  Invalidate();
}

// --- Header ---

std::vector<TFileList::Column> TFileList::Columns() {
  const int right = Width() - kEdge;
  const int date = right - kDateWidth;
  const int size = date - kSizeWidth;
  return {{"Name", FileOrder::Name, kEdge, size},
          {"Size", FileOrder::Size, size, date},
          {"Modified", FileOrder::Changed, date, right}};
}

int TFileList::ColumnAt(int x, int y) {
  if (y < kEdge || y >= kEdge + kHeaderHeight) return -1;
  const std::vector<Column> columns = Columns();
  for (std::size_t i = 0; i < columns.size(); ++i)
    if (x >= columns[i].left && x < columns[i].right) return static_cast<int>(i);
  return -1;
}

void TFileList::SetHotColumn(int value) {
  if (Store(hotColumn_, value)) Invalidate();
}

void TFileList::MouseMove(TShiftState shift, int x, int y) {
  SetHotColumn(ColumnAt(x, y));
  Inherited::MouseMove(shift, x, y);
}

void TFileList::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const int column = ColumnAt(x, y);
  if (button == mbLeft && column >= 0) {
    const FileOrder order = Columns()[static_cast<std::size_t>(column)].order;
    SortBy(order, order == order_ && !descending_);
  }
  Inherited::MouseDown(button, shift, x, y);
}

void TFileList::Dispatch(TMessage& message) {
  if (message.Msg == CM_MOUSELEAVE && IsOwnCrossing(message)) SetHotColumn(-1);
  if (message.Msg == WM_ERASEBKGND) {
    message.Result = 1;
    return;
  }
  Inherited::Dispatch(message);
}

void TFileList::Paint() {
  const HDC dc = Canvas()->Handle();
  const TRect rect = ClientRect();
  PaintParentGround(this, dc, rect);
  DrawThemeField(dc, rows_->Focused() ? ETS_FOCUSED : ETS_NORMAL, rect, GetSysColor(COLOR_WINDOW));
  SetBkMode(dc, TRANSPARENT);
  const HTHEME header = OpenThemeData("Header");
  const std::vector<Column> columns = Columns();
  for (std::size_t i = 0; i < columns.size(); ++i) {
    const Column& column = columns[i];
    TRect cell{column.left, kEdge, column.right, kEdge + kHeaderHeight};
    // The last one needs no line at its end.
    TRect field = cell;
    if (i + 1 == columns.size()) ++field.Right;
    DrawThemeBackground(header, dc, HP_HEADERITEM, static_cast<int>(i) == hotColumn_ ? 2 : 1, field,
                        &cell);
    InflateRect(cell, -kColumnGap, 0);
    const bool numbers = column.order == FileOrder::Size;
    DrawText(dc, column.caption, cell, DT_SINGLELINE | DT_VCENTER | (numbers ? DT_RIGHT : DT_LEFT));
    if (column.order != order_) continue;
    const int at = numbers ? cell.Left : cell.Right - 9;
    const TRect arrow{at, cell.Top, at + 11, cell.Bottom};
    DrawThemeBackground(OpenThemeData("Spin"), dc, descending_ ? SPNP_DOWN : SPNP_UP, TS_NORMAL,
                        arrow);
  }
  if (notice_.empty() || !files_.empty()) return;
  SetTextColor(dc, kWeakText);
  TRect area{kEdge, kEdge + kHeaderHeight, rect.Right - kEdge, rect.Bottom - kEdge};
  DrawText(dc, notice_, area, DT_SINGLELINE | DT_CENTER | DT_VCENTER | DT_END_ELLIPSIS);
}

// --- Rows ---

void TFileList::RowText(TWinControl*, int index, std::string& text) {
  if (index < std::ssize(files_)) text = files_[static_cast<std::size_t>(index)].name.Text();
}

void TFileList::FindRow(TWinControl*, const std::string& text, int& index) {
  const int found = FindTyped([&](auto isSame) {
    const auto find = [&](auto nameOf) {
      const auto file = std::ranges::find_if(
          files_, [&](const FileEntry& entry) { return isSame(nameOf(entry.name), text); });
      return file == files_.end() ? -1 : static_cast<int>(file - files_.begin());
    };
    // "plan" is "plan.azb", though "plan 2.azb" stands before it.
    const int whole = find([](const TFileName& name) { return ChangeFileExt(name, "").Text(); });
    return whole >= 0
               ? whole
               : find([&](const TFileName& name) { return name.Text().substr(0, text.size()); });
  });
  if (found >= 0) index = found;
  // One letter, also several times, leads from file to file.
  if (found < 0 && (text.size() == 1 || text.find_first_not_of(text[0]) != text.npos)) {
    rows_->EndWord();
    OnTypedOther(text);
  }
}

void TFileList::SetHotRow(int value) {
  if (Store(hotRow_, value)) rows_->Invalidate();
}

void TFileList::MouseOnRows(TObject*, TShiftState, int x, int y) {
  SetHotRow(rows_->ItemAtPos({x, y}, true));
}

void TFileList::DrawRow(TWinControl*, int index, TRect rect, TOwnerDrawState state) {
  if (index < 0 || index >= std::ssize(files_)) return;
  const FileEntry& file = files_[static_cast<std::size_t>(index)];
  TCanvas* canvas = rows_->Canvas();
  const bool lit = state.Has(odSelected) && rows_->Focused();
  const bool quiet = state.Has(odSelected) && !lit;
  canvas->Brush()->SetColor(lit                ? clHighlight
                            : quiet            ? kQuietSelection
                            : index == hotRow_ ? kHotRow
                                               : clWindow);
  canvas->FillRect(rect);
  const DialogGlyph glyph = file.isFolder          ? DialogGlyph::Folder
                            : IsPicture(file.name) ? DialogGlyph::Picture
                                                   : DialogGlyph::File;
  glyphs_->Draw(canvas, rect.Left + kColumnGap, rect.Top + (rect.Height() - kDialogGlyphSize) / 2,
                static_cast<int>(glyph));
  canvas->Font()->SetColor(lit ? clHighlightText : clWindowText);
  canvas->Brush()->SetStyle(bsClear);
  const HDC dc = canvas->Handle();
  // The columns of the header, which starts where the rows do.
  const std::vector<Column> columns = Columns();
  const auto cell = [&](std::size_t column) {
    return TRect{columns[column].left - kEdge + kColumnGap, rect.Top,
                 columns[column].right - kEdge - kColumnGap, rect.Bottom};
  };
  TRect name = cell(0);
  name.Left = kNameLeft;
  DrawText(dc, Utf8ToWide(file.name.Bytes()), name,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
  if (!lit) SetTextColor(dc, kWeakText);
  TRect size = cell(1);
  if (!file.isFolder)
    DrawText(dc, FileSizeText(file.size), size, DT_SINGLELINE | DT_VCENTER | DT_RIGHT);
  TRect date = cell(2);
  if (file.changed != 0)
    DrawText(dc, FormatDateTime("ddddd hh:nn", file.changed), date, DT_SINGLELINE | DT_VCENTER);
}
