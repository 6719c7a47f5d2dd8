#include "TcxMemo.h"

#include "Input.h"
#include "Published.h"
#include "Store.h"
#include "TStrings.h"
#include "TextMeasuring.h"

// --- Settings ---

std::span<const Published> TcxMemoProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AutoSelect).Default(false),   PROPERTY(ScrollBars).Default(ssNone),
      PROPERTY(VisibleLineCount).Default(0), PROPERTY(WantReturns).Default(true),
      PROPERTY(WantTabs).Default(false),     PROPERTY(WordWrap).Default(true),
  };
  return items;
}

std::span<const Published> TcxMemo::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Properties), PROPERTY(Lines),
                                        PROPERTY(Text).NotStored()};
  return items;
}

void TcxCustomMemoProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  Updating(
      [this] {
        Alignment()->SetVert(taTopJustify);
        SetAutoSelect(false);
      },
      false);
}

void TcxCustomMemoProperties::Assign(TPersistent* source) {
  auto* other = Cast<TcxCustomMemoProperties>(source);
  if (!other) return Inherited::Assign(source);
  Updating([&] {
    Inherited::Assign(source);
    SetScrollBars(other->scrollBars_);
    SetVisibleLineCount(other->visibleLineCount_);
    SetWantReturns(other->wantReturns_);
    SetWantTabs(other->wantTabs_);
    SetWordWrap(other->wordWrap_);
  });
}

ClassRef<TcxCustomEdit> TcxCustomMemoProperties::GetContainerClass() {
  return TcxMemo::Class();
}
ClassRef<TcxCustomEditViewData> TcxCustomMemoProperties::GetViewDataClass() {
  return TcxMemoViewData::Class();
}

TcxEditCapabilities TcxCustomMemoProperties::GetCapabilities() {
  return Inherited::GetCapabilities() + TcxEditCapabilities{ecAutoHeight};
}

void TcxCustomMemoProperties::SetScrollBars(TScrollStyle value) {
  if (Store(scrollBars_, value)) Changed();
}
void TcxCustomMemoProperties::SetVisibleLineCount(int value) {
  if (Store(visibleLineCount_, std::max(value, 0))) Changed();
}
void TcxCustomMemoProperties::SetWantReturns(bool value) {
  if (Store(wantReturns_, value)) Changed();
}
void TcxCustomMemoProperties::SetWantTabs(bool value) {
  if (Store(wantTabs_, value)) Changed();
}
void TcxCustomMemoProperties::SetWordWrap(bool value) {
  if (Store(wordWrap_, value)) Changed();
}

std::string TcxCustomMemoProperties::GetDisplayText(const Variant& editValue, bool fullText,
                                                    bool forDisplay) {
  constexpr std::size_t kLongest = 250;
  const std::string text = Inherited::GetDisplayText(editValue, fullText, forDisplay);
  return fullText ? text : text.substr(0, std::min(text.find_first_of("\r\n"), kLongest));
}

unsigned TcxMemoViewData::GetDrawTextFlags() {
  constexpr unsigned horz[] = {txLeft, txRight, txCenter};
  const auto* properties = static_cast<TcxCustomMemoProperties*>(Properties());
  const bool wraps = properties->WordWrap() && properties->ScrollBars() != ssHorizontal &&
                     properties->ScrollBars() != ssBoth;
  return horz[HorzAlignment()] | (wraps ? txWordBreak | txBreakWords : 0u) | txKeepLeft | txKeepTop;
}

// --- The editor ---

void TcxCustomMemo::Initialize() {
  Inherited::Initialize();
  SetBounds(Left(), Top(), 185, 89);
}

// A form stores the lines.
void TcxCustomMemo::Loaded() {
  if (const std::string text = GetDisplayText(); !text.empty()) editValue_ = text;
  Inherited::Loaded();
}

void TcxCustomMemo::ActivePropertiesChanged(TObject* sender) {
  const ObjectLink alive(this);
  if (!InnerEditLost()) {
    const TcxCustomMemoProperties* properties = ActiveProperties();
    InnerMemo()->SetScrollBars(properties->ScrollBars());
    InnerMemo()->SetWantReturns(properties->WantReturns());
    InnerMemo()->SetWantTabs(properties->WantTabs());
    InnerMemo()->SetWordWrap(properties->WordWrap());
  }
  if (alive) Inherited::ActivePropertiesChanged(sender);
}

void TcxCustomMemo::AdjustInnerEditPosition() {
  if (InnerEditLost()) return;
  TRect room = ViewInfo()->ClientRect;
  InflateRect(room, IsInplace() ? 0 : -2, IsInplace() ? 0 : -1);
  if (InnerControl()->BoundsRect() != room) InnerControl()->SetBoundsRect(room);
}

void TcxCustomMemo::CalculateAutoSize(int&, int& height) {
  if (!CanAutoSizeEdit()) return;
  const int frame = ViewInfo()->Bounds.Height() - ViewInfo()->ClientRect.Height() + 2;
  height =
      frame + ActiveProperties()->VisibleLineCount() * TextHeightWithFont(GetPaintFont(), "Zg");
}

// --- Keys ---

bool TcxCustomMemo::KeepsEnter(TShiftState shift) const {
  return ActiveProperties()->WantReturns() || shift.Has(ssCtrl);
}

bool TcxCustomMemo::KeepsFromField(bool isEnter) {
  return !isEnter && Inherited::KeepsFromField(isEnter);
}

bool TcxCustomMemo::IsEditModifyingChar(char key) {
  const bool isLineBreak = (key == '\r' || key == '\n') && KeepsEnter(GetCurrentShiftState());
  const bool isTab = key == '\t' && ActiveProperties()->WantTabs();
  return isLineBreak || isTab || Inherited::IsEditModifyingChar(key);
}

void TcxCustomMemo::KeyDown(std::uint16_t& key, TShiftState shift) {
  const ObjectLink alive(this);
  const bool staysHere =
      key == VK_UP || key == VK_DOWN || (IsInplace() && key == VK_RETURN && KeepsEnter(shift));
  if (staysHere && key == VK_RETURN)
    HandleEditKeyDown(key, shift);
  else
    Inherited::KeyDown(key, shift);
  if (!alive || InnerEditLost()) return;
  if (staysHere) InnerTextEdit()->SetKeyHandled(true);
  if (key != 'A' || !shift.Has(ssCtrl) || shift.Has(ssShift) || shift.Has(ssAlt)) return;
  key = 0;
  SelectAllText();
}

// Elsewhere a tab is never typed.
void TcxCustomInnerMemo::KeyPress(char& key) {
  if (key == '\t' && WantTabs() && GetControlContainer())
    GetControlContainer()->KeyPress(key);
  else
    Inherited::KeyPress(key);
}
