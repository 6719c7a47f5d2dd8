#include "TdxDockControl.h"

#include <algorithm>

#include "BarDrawing.h"
#include "BarLookups.h"
#include "Edges.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Input.h"
#include "Living.h"
#include "Published.h"
#include "Store.h"
#include "Surely.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TdxBar.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarBackgrounds.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBars.h"
#include "WindowPainting.h"

void TdxDockControl::Create(TComponent* owner) {
  backgroundBitmap_ = New<TBitmap>();
  backgroundBitmap_->OnChange = TNotifyEvent::Of<&TdxDockControl::BitmapChanged>(this);
  Inherited::Create(owner);
  SetBounds(0, 0, 0, 0);
}

// Its bars can be shown elsewhere, unless all of them go.
void TdxDockControl::BeforeDestruction() {
  std::vector<TdxBar*> bars;
  if (manager_ && !manager_->IsDestroying())
    for (const TdxDockRow* row : rows_)
      bars.insert(bars.end(), row->Bars().begin(), row->Bars().end());
  for (TdxBar* bar : Living(bars)) Surely([&] { bar->LoseDock(this); });
  Inherited::BeforeDestruction();
}

void TdxDockControl::Destroy() {
  SetBarManager(nullptr);
}

void TdxDockControl::FreeParts() {
  // Bars that are on their way elsewhere may still ask for theirs.
  for (TdxDockRow* row : std::exchange(rows_, {})) {
    for (TdxBar* bar : row->Bars()) bar->SetDockRow(nullptr);
    ObjectLife::End(row);
  }
  Free(helper_);
  Free(backgroundBitmap_);
}

void TdxDockControl::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == manager_) manager_ = nullptr;
}

void TdxDockControl::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style |= WS_CLIPCHILDREN;
  params.WindowClass.Style = CS_DBLCLKS;
}

void TdxDockControl::SetBarManager(TdxBarManager* value) {
  if (value == manager_) return;
  if (manager_) manager_->UnregisterDockControl(this);
  manager_ = value;
  if (!value) return;
  value->RegisterDockControl(this);
  value->FreeNotification(this);
  UpdateDockColor();
  BackgroundChanged();
}

TdxBarDockingStyle TdxDockControl::DockingStyle() const {
  switch (Align()) {
    case alBottom:
      return dsBottom;
    case alLeft:
      return dsLeft;
    case alRight:
      return dsRight;
    default:
      return dsTop;
  }
}

void TdxDockControl::SetEdge(TdxBarDockingStyle value) {
  edge_ = value;
  SetControlStyle({csDoubleClicks, csNoDesignVisible});
  constexpr TAlign aligns[] = {alNone, alLeft, alTop, alRight, alBottom};
  SetAlign(aligns[value]);
}

void TdxDockControl::InitiateAction() {
  Inherited::InitiateAction();
  if (edge_ != dsTop || !manager_ || manager_->IsCustomizingOrDesigning()) return;
  for (const TdxBar* bar : Living(manager_->Bars()))
    if (bar->Control()) bar->ItemLinks()->UpdateActions();
}

// --- Docking ---

bool TdxDockControl::CanDockBar(TdxBarControl*) {
  return allowDocking_;
}
ClassRef<TdxBarControl> TdxDockControl::BarControlClass() {
  return TdxBarControl::Class();
}

void TdxDockControl::DockBarControl(TdxBarControl* control, TPoint screen, bool apply) {
  TdxDockRow* row = RowOf(control->Bar());
  // What the bar has stored is a place in the dock.
  const TPoint client = control->IsPlacedByCode() ? screen : ScreenToClient(screen);
  row->PlaceColumn(control, client);
  if (apply) UpdateDock();
}

TdxDockRow* TdxDockControl::RowOf(TdxBar* bar) {
  TdxDockRow* row = bar->DockRow();
  return row && row->DockControl() == this ? row : TakeRow(bar);
}

// The one that it names, or a new one there. Nothing stands beside a bar that takes all of its row.
TdxDockRow* TdxDockControl::TakeRow(TdxBar* bar) {
  const int wanted = std::min(bar->Row(), RowCount());
  const bool isTaken = wanted < RowCount() && RowAt(wanted)->IsTakenWhole();
  const bool sharesRow = wanted < RowCount() && !isTaken && !bar->OneOnRow() && !bar->WholeRow();
  TdxDockRow* row = sharesRow ? RowAt(wanted) : InsertRow(wanted + isTaken);
  row->AddBar(bar);
  return row;
}

void TdxDockControl::RemoveBarControl(TdxBarControl* control, bool relayout) {
  for (TdxDockRow* row : rows_) row->DeleteColumn(control);
  DeleteEmptyRows();
  if (relayout) UpdateDock();
}

bool TdxDockControl::MoveBarControl(TdxBarControl* control, TPoint screen) {
  TdxBar* bar = control->Bar();
  // A handler that raised may have cut its docking short.
  TdxDockRow* former = RowOf(bar);
  const int formerIndex = IndexOfRow(former);
  bool isNewRow = false;
  int index = GetRowAtPoint(screen, isNewRow);
  if (!isNewRow && index != formerIndex && (bar->WholeRow() || RowAt(index)->IsTakenWhole())) {
    isNewRow = true;
    index += index > formerIndex;
  }
  // A new row for one that has its row to itself is another one only beyond a neighbour.
  const bool isBesideItself = index > formerIndex ? FindSeenRow(formerIndex + 1) >= index
                                                  : FindSeenRow(index) == formerIndex;
  const bool stays = isNewRow ? former->ColumnCount() == 1 && isBesideItself : index == formerIndex;
  TdxDockRow* row = stays ? former : isNewRow ? InsertRow(index) : RowAt(index);
  former->DeleteColumn(control);
  row->AddBar(bar);
  const TPoint client = ScreenToClient(screen);
  const TPoint position{std::max(client.X, 0), std::max(client.Y, 0)};
  row->PlaceColumn(control, position, true);
  DeleteEmptyRows();
  for (TdxDockRow* each : rows_) each->UpdateOneOnRow();
  control->BeginPlacing();
  bar->SetDockedLeft(position.X);
  bar->SetDockedTop(position.Y);
  control->EndPlacing();
  UpdateDock();
  return !stays;
}
void TdxDockControl::StoreColumnPositions() {
  for (TdxDockRow* row : rows_)
    for (TdxDockCol& column : row->Columns()) {
      TdxBarControl* control = column.barControl;
      column.position = {control->Left(), control->Top()};
      control->BeginPlacing();
      control->Bar()->SetDockedLeft(control->Left());
      control->Bar()->SetDockedTop(control->Top());
      control->EndPlacing();
    }
}

// --- Rows ---

TdxDockRow* TdxDockControl::InsertRow(int index) {
  auto* row = New<TdxDockRow>(this);
  rows_.insert(rows_.begin() + index, row);
  return row;
}

int TdxDockControl::IndexOfRow(const TdxDockRow* row) const {
  return static_cast<int>(std::ranges::find(rows_, row) - rows_.begin());
}

int TdxDockControl::FindSeenRow(int from) const {
  while (from < RowCount() && !RowAt(from)->HasDockedBarControl()) ++from;
  return from;
}

void TdxDockControl::DeleteEmptyRows() {
  std::erase_if(rows_, [](TdxDockRow* row) {
    const bool isEmpty = row->Bars().empty() && !row->HasDockedBarControl();
    if (isEmpty) ObjectLife::End(row);
    return isEmpty;
  });
}

TRect TdxDockControl::GetRowBounds(int index) {
  int start = 0;
  for (int i = 0; i < RowCount(); ++i) {
    const bool hasGap = RowAt(i)->HasDockedBarControl() && FindSeenRow(i + 1) < RowCount();
    const int thickness = GetRowThickness(i) + (hasGap ? GetPainter()->GetBarRowOffset() : 0);
    if (i == index)
      return IsVertical() ? Bounds(start, 0, thickness, ClientHeight())
                          : Bounds(0, start, ClientWidth(), thickness);
    start += thickness;
  }
  return {};
}

int TdxDockControl::GetRowThickness(int index) {
  if (!isUpdating_) return MeasureRow(index);
  const auto row = static_cast<std::size_t>(index);
  if (row < thicknesses_.size() && thicknesses_[row] > 0) return thicknesses_[row];
  const int thickness = MeasureRow(index);
  thicknesses_.resize(std::max(rows_.size(), row + 1));
  thicknesses_[row] = thickness;
  return thickness;
}

int TdxDockControl::MeasureRow(int index) {
  const std::vector<TdxDockCol>& columns = RowAt(index)->Columns();
  const std::vector<RowPlace> places = PlaceInRow(columns, Length());
  int thickness = 0;
  for (std::size_t i = 0; i < columns.size(); ++i)
    thickness = std::max(
        thickness, columns[i].barControl->GetFrameThickness(DockingStyle(), places[i].length));
  return thickness;
}

int TdxDockControl::GetRowAtPoint(TPoint screen, bool& isNewRow) {
  // A bar whose corner has gone so far into a row lies between it and the next one.
  constexpr int kBand = 5;
  constexpr int kBandStart = (TdxBars::kDockingZoneSize - kBand) / 2;
  const TPoint client = ScreenToClient(screen);
  const int across = IsVertical() ? client.X : client.Y;
  int next = FindSeenRow(0);
  isNewRow = across < -kBandStart;
  if (across < 0) return isNewRow ? 0 : next;
  while (next < RowCount()) {
    const int i = std::exchange(next, FindSeenRow(next + 1));
    const TRect bounds = GetRowBounds(i);
    const int into = across - (IsVertical() ? bounds.Left : bounds.Top);
    if (into >= (IsVertical() ? bounds.Width() : bounds.Height())) continue;
    if (into < kBandStart) return i;
    isNewRow = into < kBandStart + kBand || next == RowCount();
    return isNewRow ? i + 1 : next;
  }
  isNewRow = true;
  return RowCount();
}

// --- Layout ---

void TdxDockControl::UpdateDock() {
  if (!manager_ || manager_->IsUpdateLocked() || manager_->AreDocksWaiting() ||
      manager_->IsDestroying() || isUpdating_ || IsDying())
    return;
  const Alive alive(this);
  const int former = Thickness();
  {
    const ScopedValue updating(isUpdating_, true);
    thicknesses_.clear();
    AdjustSize();
    // The form may have made it longer.
    thicknesses_.clear();
    UpdateRowSizes();
  }
  if (alive && Thickness() != former) CloseMenusOfBars();
}

// What they hang on lies elsewhere now.
void TdxDockControl::CloseMenusOfBars() {
  TCustomdxBarControl* open = GetActiveBarControl();
  if (!open || open->GetKind() != bkSubMenu || open->BarManager() != manager_) return;
  TCustomdxBarControl* root = FindRootToolbar(open);
  const bool isDocked = root && root->IsDocked() && !root->IsQuickCustomizationControl();
  if (isDocked && GetCapture() != root->WindowHandle()) open->CloseAll();
}

void TdxDockControl::UpdateRowSizes() {
  for (int i = 0; i < RowCount(); ++i) SetRowSize(i, Length());
  Invalidate();
  // The picture goes on below them.
  if (HasBackground()) RepaintBars();
}

void TdxDockControl::SetRowSize(int row, int length) {
  const std::vector<TdxDockCol> columns = RowAt(row)->Columns();
  const TRect bounds = GetRowBounds(row);
  const int thickness = GetRowThickness(row);
  const std::vector<RowPlace> places = PlaceInRow(columns, length);
  for (std::size_t i = 0; i < columns.size(); ++i) {
    const auto [offset, used] = places[i];
    columns[i].barControl->SetBoundsRect(IsVertical()
                                             ? Bounds(bounds.Left, offset, thickness, used)
                                             : Bounds(offset, bounds.Top, used, thickness));
  }
}

// From the last bar to the first: each where the user put it, as far as there is room.
std::vector<TdxDockControl::RowPlace> TdxDockControl::PlaceInRow(
    const std::vector<TdxDockCol>& columns, int length) {
  struct Need {
    int least, most;
  };
  std::vector<Need> needs;
  Need before{};
  for (const TdxDockCol& column : columns) {
    const Need need = {column.barControl->GetMinFrameLength(DockingStyle()),
                       column.barControl->GetMaxFrameLength(DockingStyle())};
    needs.push_back({std::min(need.least, need.most), need.most});
    before = {before.least + needs.back().least, before.most + need.most};
  }
  const bool isTight = before.most > length;
  std::vector<RowPlace> places(columns.size());
  int limit = length;
  for (std::size_t i = columns.size(); i-- > 0;) {
    const auto [least, most] = needs[i];
    before = {before.least - least, before.most - most};
    const int wanted = IsVertical() ? columns[i].position.Y : columns[i].position.X;
    RowPlace& place = places[i];
    if (columns[i].barControl->Bar()->WholeRow()) {
      place = {0, std::max(length, least)};
    } else if (!isTight) {
      place = {std::max(std::min(wanted, limit - most), before.most), most};
    } else {
      const int start = i == 0 ? 0 : std::clamp(wanted, before.least, before.most);
      place.length = std::clamp(limit - start, least, i == 0 ? std::max(limit, least) : most);
      place.offset = std::max(limit - place.length, before.least);
    }
    limit = place.offset;
  }
  UseRest(columns, length, places);
  return places;
}

void TdxDockControl::UseRest(const std::vector<TdxDockCol>& columns, int length,
                             std::vector<RowPlace>& places) {
  for (std::size_t i = 0; i < columns.size(); ++i) {
    TdxBarControl* control = columns[i].barControl;
    const bool stretches = control->Bar()->UseRestSpace();
    if (!stretches && !manager_->AutoAlignBars()) continue;
    const int end = places[i].offset + places[i].length;
    places[i].offset = i == 0 ? 0 : places[i - 1].offset + places[i - 1].length;
    if (!stretches) continue;
    const int next = i + 1 < columns.size() ? places[i + 1].offset : length;
    places[i].length = std::max(next, end) - places[i].offset;
  }
}

int TdxDockControl::CalcDockSize() {
  if (RowCount() == 0) return 0;
  const TRect last = GetRowBounds(RowCount() - 1);
  return IsVertical() ? last.Right : last.Bottom;
}

void TdxDockControl::AdjustSize() {
  if (!manager_) return;
  const int rows = CalcDockSize();
  const int size = rows > 0 ? rows + 2 * BorderSize() : 0;
  const int grown = size - Thickness();
  if (grown == 0) return;
  // The form may be placing it just now, and would not do so again.
  const int moved = IsFarSide() ? grown : 0;
  IsVertical() ? SetBounds(Left() - moved, Top(), size, Height())
               : SetBounds(Left(), Top() - moved, Width(), size);
  // Above what a form has placed there itself.
  if (IsStandardDock() && HandleAllocated() && !IsIn(csDesigning))
    StackWindow(WindowHandle(), HWND_TOP);
}

void TdxDockControl::AlignControls(TControl*, TRect&) {
  UpdateDock();
}

// --- Look ---

TdxBarPainter* TdxDockControl::GetPainter() {
  return manager_->DefaultPainter();
}
void TdxDockControl::SetBackgroundBitmap(TBitmap* value) {
  backgroundBitmap_->Assign(value);
}
void TdxDockControl::BackgroundChanged() {
  Invalidate();
  RepaintBars();
}
bool TdxDockControl::HasBackgroundBitmap() {
  return HasNonEmptyGlyph(backgroundBitmap_);
}
bool TdxDockControl::HasBackground() {
  return GetBackgroundPicture();
}
// Its own, else that of the manager.
TBitmap* TdxDockControl::GetBackgroundPicture() const {
  for (TBitmap* picture : {backgroundBitmap_, manager_ ? manager_->Backgrounds()->Bar() : nullptr})
    if (HasNonEmptyGlyph(picture)) return picture;
  return nullptr;
}
void TdxDockControl::FillBackground(HDC dc, const TRect& rect, const TRect& origin, HBRUSH brush,
                                    TColor color) {
  const BarFill fill{.dc = dc, .rect = rect, .origin = origin, .brush = brush, .color = color};
  if (TBitmap* picture = GetBackgroundPicture()) return PaintBackgroundRect(fill, picture);
  if (manager_ && manager_->DefaultPainter()) return GetPainter()->FillDockBackground(this, fill);
  PaintBackgroundRect(fill, nullptr);
}
void TdxDockControl::UpdateDockColor() {
  if (!manager_ || manager_->AutoDockColor()) return SetParentColor(true);
  SetColor(manager_->DockColor());
}
bool TdxDockControl::GetSunkenBorder() {
  return manager_ && manager_->SunkenBorder();
}
void TdxDockControl::UpdateFrames() {
  if (HandleAllocated()) RefreshFrame(WindowHandle());
  UpdateDock();
  RepaintBars();
}
void TdxDockControl::RepaintBars() {
  for (TdxDockRow* row : rows_)
    for (const TdxDockCol& column : row->Columns()) column.barControl->RepaintNonClient();
}
void TdxDockControl::ShowToolbarsPopup() {
  GetBarDesignController()->ShowToolbarsPopup(manager_, GetPainter());
}

void TdxDockControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_ERASEBKGND:
      FillBackground(HDC(message.WParam), ClientRect(), ClientRect(), {}, Color());
      message.Result = 1;
      return;
    case WM_MOUSEACTIVATE:
      message.Result = MA_NOACTIVATE;
      return;
    case WM_NCCALCSIZE:
      InflateRect(*reinterpret_cast<TRect*>(message.LParam), -BorderSize(), -BorderSize());
      return;
    case WM_NCPAINT:
      if (BorderSize() > 0) PaintBorder();
      return;
    case WM_LBUTTONDBLCLK: {
      const Alive alive(this);
      Inherited::Dispatch(message);
      if (alive && manager_ && manager_->CanCustomize) manager_->Customizing(true);
      return;
    }
    case WM_RBUTTONDOWN:
      if (manager_ && !manager_->IsCustomizingOrDesigning()) return ShowToolbarsPopup();
      return Inherited::Dispatch(message);
    case WM_SIZE:
      Inherited::Dispatch(message);
      return UpdateDock();
    default:
      Inherited::Dispatch(message);
  }
}

void TdxDockControl::PaintBorder() {
  const HDC dc = GetWindowDC(WindowHandle());
  TRect frame{0, 0, Width(), Height()};
  DrawEdge(dc, frame, BDR_SUNKENOUTER, BF_RECT);
  ReleaseDC(WindowHandle(), dc);
}

TdxBarAccessibilityHelper* TdxDockControl::AccessibilityHelper() {
  if (!helper_) helper_ = AccessibilityHelperClass().New(static_cast<TObject*>(this));
  return helper_;
}

// --- Rows ---

void TdxDockRow::AddBar(TdxBar* bar) {
  if (bar->DockRow() == this) return;
  if (bar->DockRow()) bar->DockRow()->RemoveBar(bar);
  bars_.push_back(bar);
  bar->SetDockRow(this);
}
void TdxDockRow::RemoveBar(TdxBar* bar) {
  std::erase(bars_, bar);
  bar->SetDockRow(nullptr);
}
void TdxDockRow::AddColumn(int index, TdxBarControl* control, TPoint position) {
  DeleteColumn(control);
  columns_.insert(columns_.begin() + std::min(index, ColumnCount()), {control, position});
}
void TdxDockRow::PlaceColumn(TdxBarControl* control, TPoint position, bool isByHand) {
  DeleteColumn(control);
  const auto along = [this](TPoint point) { return dock_->IsVertical() ? point.Y : point.X; };
  const auto cameLater = [&](const TdxDockCol& each) {
    return std::ranges::find(bars_, each.barControl->Bar()) >
           std::ranges::find(bars_, control->Bar());
  };
  const auto next = std::ranges::find_if(columns_, [&](const TdxDockCol& each) {
    const int distance = along(each.position) - along(position);
    return distance != 0 ? distance > 0 : isByHand || cameLater(each);
  });
  columns_.insert(next, {control, position});
}
void TdxDockRow::DeleteColumn(const TdxBarControl* control) {
  std::erase_if(columns_, [control](const TdxDockCol& each) { return each.barControl == control; });
}
void TdxDockRow::UpdateOneOnRow() {
  for (TdxBar* bar : bars_) bar->SetOneOnRow(bars_.size() == 1);
}
bool TdxDockRow::IsTakenWhole() const {
  return std::ranges::any_of(bars_, [](const TdxBar* bar) { return bar->WholeRow(); });
}

// --- Docks of a form ---

std::span<const Published> TdxBarDockControl::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TdxBarDockControl::DockAlign, &TdxBarDockControl::SetDockAlign>("Align").Default(
          dalTop),
      PROPERTY(AllowDocking).Default(true),
      PROPERTY(AllowZeroSizeInDesignTime).Default(false),
      PROPERTY(Anchors).NoDefault().Stored<&TControl::HasOwnAnchors>(),
      PROPERTY(BackgroundBitmap),
      PROPERTY(BarManager),
      Property<&TdxBarDockControl::Color, &TdxBarDockControl::SetOwnColor>("Color")
          .Names(kColorNames)
          .Stored<&TdxBarDockControl::IsColorStored>(),
      Property<&TdxBarDockControl::ParentColor, &TdxBarDockControl::SetOwnParentColor>(
          "ParentColor")
          .NoDefault()
          .Stored<&TdxBarDockControl::UseOwnColor>(),
      PROPERTY(SunkenBorder).Stored<&TdxBarDockControl::UseOwnSunkenBorder>(),
      PROPERTY(UseOwnColor).Default(false),
      PROPERTY(UseOwnSunkenBorder).Default(false),
      PROPERTY(Visible).Default(true),
      MEMBER(OnClick),
      MEMBER(OnDblClick),
      MEMBER(OnMouseDown),
      MEMBER(OnMouseMove),
      MEMBER(OnMouseUp),
      MEMBER(OnResize),
  };
  return items;
}

void TdxBarDockControl::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetDockAlign(dalTop);
}

// A designer can still get hold of an empty one.
int TdxBarDockControl::CalcDockSize() {
  constexpr int kLeastSize = 3;
  const int size = Inherited::CalcDockSize();
  return size > 0 || !IsIn(csDesigning) || allowZeroSizeInDesignTime_ ? size : kLeastSize;
}
void TdxBarDockControl::SetAllowZeroSizeInDesignTime(bool value) {
  if (Store(allowZeroSizeInDesignTime_, value)) UpdateDock();
}

void TdxBarDockControl::Paint() {
  Inherited::Paint();
  if (IsIn(csDesigning)) Canvas()->DrawFocusRect(ClientRect());
}

TdxBarDockAlign TdxBarDockControl::DockAlign() const {
  return static_cast<TdxBarDockAlign>(Align());
}
void TdxBarDockControl::SetDockAlign(TdxBarDockAlign value) {
  if (value == DockAlign()) return;
  const TAlign align = static_cast<TAlign>(value);
  TdxBarManager* manager = BarManager();
  if (!manager || manager->IsDestroying()) return SetAlign(align);
  // Its bars turn with it.
  InOneUpdate(manager, [&] {
    SetAlign(align);
    for (TdxBar* bar : Living(manager->Bars())) {
      if (!bar->Control() || bar->Control()->DockControl() != this) continue;
      bar->Control()->SetDockingStyle(DockingStyle());
      bar->SetChanged(true);
    }
  });
}

// No bar goes into what stands on it.
bool TdxBarDockControl::CanDockBar(TdxBarControl* control) {
  return Inherited::CanDockBar(control) && !(control && ControlContains(control, this));
}

void TdxBarDockControl::UpdateDockColor() {
  if (!useOwnColor_) Inherited::UpdateDockColor();
}
void TdxBarDockControl::SetOwnColor(TColor value) {
  useOwnColor_ = true;
  SetColor(value);
}
void TdxBarDockControl::SetOwnParentColor(bool value) {
  if (value == ParentColor()) return;
  useOwnColor_ = true;
  SetParentColor(value);
}
void TdxBarDockControl::SetUseOwnColor(bool value) {
  if (Store(useOwnColor_, value)) UpdateDockColor();
}
bool TdxBarDockControl::SunkenBorder() const {
  return useOwnSunkenBorder_ ? sunkenBorder_ : BarManager() && BarManager()->SunkenBorder();
}
void TdxBarDockControl::SetSunkenBorder(bool value) {
  if (value == GetSunkenBorder()) return;
  sunkenBorder_ = value;
  useOwnSunkenBorder_ = true;
  UpdateFrames();
}
void TdxBarDockControl::SetUseOwnSunkenBorder(bool value) {
  const bool former = GetSunkenBorder();
  if (!Store(useOwnSunkenBorder_, value)) return;
  if (value) sunkenBorder_ = former;
  if (GetSunkenBorder() != former) UpdateFrames();
}
