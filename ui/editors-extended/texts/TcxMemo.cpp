#include "TcxMemo.h"

#include "CopyListed.h"
#include "EditMessages.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Published.h"
#include "SystemMetrics.h"
#include "TStrings.h"
#include "TextMeasuring.h"
#include "ThemeMeasures.h"
#include "cxGeometry.h"

// --- Settings ---

std::span<const Published> TcxMemoProperties::PublishedItems() {
  static constexpr Published items[] = {
      Property<&ThisClass::HorzAlignment, &ThisClass::SetHorzAlignment>("Alignment")
          .NoDefault()
          .Stored<&ThisClass::IsAlignmentStored>(),
      PROPERTY(AutoSelect).Default(false),
      PROPERTY(ScrollBars).Default(ssNone),
      PROPERTY(VisibleLineCount).Default(0),
      PROPERTY(WantReturns).Default(true),
      PROPERTY(WantTabs).Default(false),
      PROPERTY(WordWrap).Default(true),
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
  Alignment()->SetVert(taTopJustify);
  SetAutoSelect(false);
}

void TcxCustomMemoProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  CopyListed<TcxMemoProperties>(this, source);
}

USES_CLASS(TcxCustomMemoProperties, GetContainerClass, TcxMemo)
USES_CLASS(TcxCustomMemoProperties, GetViewDataClass, TcxMemoViewData)

TcxEditCapabilities TcxCustomMemoProperties::GetCapabilities() {
  return Inherited::GetCapabilities() + TcxEditCapabilities{ecAutoHeight};
}

std::string TcxCustomMemoProperties::GetDisplayText(const Variant& editValue, bool fullText,
                                                    bool forDisplay) {
  constexpr std::size_t kLongest = 250;
  const std::string text = Inherited::GetDisplayText(editValue, fullText, forDisplay);
  return fullText ? text : text.substr(0, std::min(text.find_first_of("\r\n"), kLongest));
}

unsigned TcxMemoViewData::GetDrawTextFlags() {
  constexpr unsigned horz[] = {txLeft, txRight, txCenter};
  const TcxCustomMemoProperties* properties = Properties();
  const bool wraps = properties->WordWrap() && properties->ScrollBars() != ssHorizontal &&
                     properties->ScrollBars() != ssBoth;
  return horz[HorzAlignment()] | (wraps ? txWordBreak | txBreakWords : 0u) | txExpandTabs |
         txKeepLeft | txKeepTop;
}

TRect TcxMemoViewData::GetTextOffsets() {
  return {1, 1, 1, IsInplace() ? 1 : 3};
}

// As many lines as are to be seen, or all of them, the empty one at the end too.
TSize TcxMemoViewData::MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                                          const TcxEditSizeProperties& sizeProperties) {
  const TRect margins = GetContentMargins();
  TFont* font = PaintFont();
  std::string text = Properties()->GetDisplayText(value, true, true);
  if (text.empty() || text.back() == '\r' || text.back() == '\n') text += ' ';
  canvas->SetCanvasFont(font);
  const int horzMargin = margins.Left + margins.Right;
  constexpr int kNoLimit = 1 << 24;
  TRect rect{0, 0, kNoLimit, kNoLimit};
  if (sizeProperties.Width >= 0) rect.Right = std::max(sizeProperties.Width - horzMargin, 1);
  DrawTextWithLayout(canvas->CanvasHandle(), text, rect, GetDrawTextFlags() | txCalcRect);
  const int lineHeight = TextHeightWithFont(font, "Zg");
  int lines = std::max(rect.Height() / lineHeight, 1);
  if (sizeProperties.MaxLineCount > 0) lines = std::min(lines, sizeProperties.MaxLineCount);
  if (Properties()->VisibleLineCount() > 0) lines = Properties()->VisibleLineCount();
  return {rect.Width() + horzMargin, lines * lineHeight + margins.Top + margins.Bottom};
}

// --- The editor ---

void TcxCustomMemo::Initialize() {
  Inherited::Initialize();
  SetBounds(Left(), Top(), 185, 89);
}

// A form stores the lines. It may show them before everything is loaded.
void TcxCustomMemo::ReadState(TReader* reader) {
  Inherited::ReadState(reader);
  if (const std::string text = GetDisplayText(); !text.empty()) editValue_ = text;
}

// A program may write line after line, and all of them are the value: it is taken when somebody
// asks for it. Who is in the memo can go back to it by Esc.
void TcxCustomMemo::LinesReplaced() {
  if (IsActiveControl()) return TakeLines();
  linesAreNewer_ = true;
  SetEditModified(false);
  NotifyEditValueChanged();
}

Variant TcxCustomMemo::GetEditValue() {
  if (std::exchange(linesAreNewer_, false)) editValue_ = GetDisplayText();
  return Inherited::GetEditValue();
}

void TcxCustomMemo::InternalSetEditValue(const Variant& value) {
  GetEditValue();
  Inherited::InternalSetEditValue(value);
}

void TcxCustomMemo::ActivePropertiesChanged(TObject* sender) {
  if (!InnerEditLost()) {
    const TcxCustomMemoProperties* properties = ActiveProperties();
    InnerMemo()->SetScrollBars(properties->ScrollBars());
    InnerMemo()->SetWantReturns(properties->WantReturns());
    InnerMemo()->SetWantTabs(properties->WantTabs());
    InnerMemo()->SetWordWrap(properties->WordWrap());
  }
  if (!IsDying()) Inherited::ActivePropertiesChanged(sender);
}

void TcxCustomMemo::AdjustInnerEditPosition() {
  if (InnerEditLost()) return;
  TRect room = ViewInfo()->ClientRect;
  if (!IsInplace()) {
    const int left = ViewInfo()->NativeStyle ? ThemeMeasures::kFieldText - 2 : 2;
    room = RectInsideMargins(room, {left, 1, 2, 1});
  }
  if (InnerControl()->BoundsRect() != room) InnerControl()->SetBoundsRect(room);
}

void TcxCustomMemo::CalculateAutoSize(int&, int& height) {
  if (!CanAutoSizeEdit()) return;
  const TcxCustomMemoProperties* properties = ActiveProperties();
  const bool hasBar =
      properties->ScrollBars() == ssHorizontal || properties->ScrollBars() == ssBoth;
  const int frame = ViewInfo()->Bounds.Height() - ViewInfo()->ClientRect.Height() + 2;
  height = frame + properties->VisibleLineCount() * TextHeightWithFont(GetPaintFont(), "Zg") +
           (hasBar ? GetSystemMetrics(SM_CYHSCROLL) : 0);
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
  const bool staysHere =
      key == VK_UP || key == VK_DOWN || (IsInplace() && key == VK_RETURN && KeepsEnter(shift));
  if (staysHere && key == VK_RETURN)
    HandleEditKeyDown(key, shift);
  else
    Inherited::KeyDown(key, shift);
  if (InnerEditLost()) return;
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

void TcxCustomInnerMemo::SetEditValue(const Variant& value) {
  const ScopedValue taking(isTakingValue_, true);
  Inherited::SetEditValue(value);
}

// Some texts end their lines the wrong way round.
void TcxCustomInnerMemo::ReplaceSelection(TMessage& message) {
  std::string text = message.LParam ? reinterpret_cast<const char*>(message.LParam) : "";
  for (std::size_t at = 0; (at = text.find("\n\r", at)) != std::string::npos;) {
    const bool isSecondHalf = at > 0 && text[at - 1] == '\r';
    if (!isSecondHalf) text.replace(at, 2, "\r\n\r\n");
    at += isSecondHalf ? 1 : 4;
  }
  message.LParam = reinterpret_cast<LPARAM>(text.c_str());
  Inherited::Dispatch(message);
}

void TcxCustomInnerMemo::Dispatch(TMessage& message) {
  const bool isByProgram =
      message.Msg == WM_SETTEXT ||
      (message.Msg == EM_REPLACESEL && message.WParam == static_cast<WPARAM>(EditUndo::None)) ||
      (message.Msg == CM_TEXTCHANGED && !HandleAllocated());  // lines that have no window yet
  // Whether they are others is seen beside the value.
  if (message.Msg == WM_SETTEXT && Editor()) Editor()->GetEditValue();
  if (message.Msg == EM_REPLACESEL)
    ReplaceSelection(message);
  else
    Inherited::Dispatch(message);
  auto* memo = static_cast<TcxCustomMemo*>(Editor());
  if (memo && isByProgram && !isTakingValue_ && !memo->IsDestroying() && !memo->IsIn(csLoading))
    message.Msg == EM_REPLACESEL ? memo->LinesReplaced() : memo->TakeLines();
}
