#include "TdxBarDateCombo.h"

#include <algorithm>
#include <array>

#include "BarDrawing.h"
#include "BarStrings.h"
#include "ComboGlyphs.h"
#include "ExtendedEditorStrings.h"
#include "FormatSettings.h"
#include "Guards.h"
#include "Keys.h"
#include "LocaleDateText.h"
#include "Published.h"
#include "Store.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TCustomdxBarControl.h"
#include "TFont.h"
#include "TcxButton.h"
#include "TdxBarDropDownWindow.h"
#include "TdxBarItemDialog.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "WindowRoutines.h"

// --- The calendar ---

namespace {

// Below a field it is drawn as a part of the bar, and leaves the keyboard where it is.
class TBarDateButton : public TcxButton {
  CLASS(TBarDateButton, TcxButton)
 public:
  bool CanFocus() override { return !Field() && Inherited::CanFocus(); }

 protected:
  void PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) override {
    if (!Field()) return Inherited::PaintButton(dc, rect, state);
    SelectObject(dc, Font()->Handle());
    Field()->GetPainter()->DrawDateNavigatorButton(dc, rect, Caption(), state.Has(odSelected));
  }

 private:
  TdxBarDateCombo* Field() const { return static_cast<TdxBarDateNavigator*>(Owner())->Field; }
};

}  // namespace

void TdxBarDateNavigator::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle(ControlStyle() + TControlStyle{csClickEvents, csDoubleClicks});
}

void TdxBarDateNavigator::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (Field && key == VK_RETURN) {
    key = 0;
    if (!IsMonthListShown()) DateTimeChanged();
    return;
  }
  // In the dialog the day that is lit is the one that OK takes.
  const TDateTime former = SelectedDate();
  Inherited::KeyDown(key, shift);
  if (!Field && !IsDying() && SelectedDate() != former) DateTimeChanged();
}

void TdxBarDateNavigator::DblClick() {
  Inherited::DblClick();
  if (IsDying() || Field || DateAtPoint(ScreenToClient(GetMouseCursorPosition())) == NullDate)
    return;
  if (TCustomForm* dialog = GetParentForm(this)) dialog->SetModalResult(mrOk);
}

TcxButton* TdxBarDateNavigator::CreateButton() {
  return New<TBarDateButton>(this);
}

std::string TdxBarDateNavigator::ButtonText(TDateButton button) const {
  if (button == btnNow) return Inherited::ButtonText(button);
  return ResourceStringText(button == btnToday ? dxSBAR_DATETODAY : dxSBAR_DATECLEAR);
}

TColor TdxBarDateNavigator::HeaderColor() {
  return Field ? Field->GetPainter()->GetDateNavigatorHeaderColor() : Inherited::HeaderColor();
}

// --- The date and its text ---

std::span<const Published> TdxBarDateCombo::PublishedItems() {
  // Its text is written as the locale has it: another one could not read it.
  static constexpr Published items[] = {
      PROPERTY(Date).NoDefault().Stored<&TdxBarDateCombo::IsDateOwn>(),
      PROPERTY(DateOnStart).Default(bdsToday),
      PROPERTY(MaxDate).Default(0),
      PROPERTY(MinDate).Default(0),
      MEMBER(ShowTodayButton).Default(true),
      MEMBER(ShowClearButton).Default(true),
      PROPERTY(ShowDayText).Default(true),
      PROPERTY(Text).NotStored(),
  };
  return items;
}

void TdxBarDateCombo::Create(TComponent* owner) {
  Inherited::Create(owner);
  ApplyDateOnStart();
  if (auto* formats = GetFormatController()) formats->AddListener(this);
}

void TdxBarDateCombo::Destroy() {
  if (auto* formats = GetFormatController()) formats->RemoveListener(this);
}

void TdxBarDateCombo::FreeParts() {
  Free(window_);
}

void TdxBarDateCombo::Loaded() {
  ApplyDateOnStart();
  Inherited::Loaded();
}

TBitmap* TdxBarDateCombo::GetDefaultGlyph() {
  return ComboGlyph("DXBARDATECOMBO");
}

std::string TdxBarDateCombo::TextOf(TDateTime date) const {
  if (date == NullDate) return {};
  const auto day = static_cast<std::size_t>(DayOfWeek(date) - 1);
  return (showDayText_ ? FormatSettings().ShortDayNames[day] + " " : std::string()) +
         DateTimeToDisplayText(date);
}

TDateTime TdxBarDateCombo::DateOf(const std::string& text) const {
  for (const std::string& day : FormatSettings().ShortDayNames)
    if (text.starts_with(day + " ")) return TextToDate(text.substr(day.size() + 1));
  return TextToDate(text);
}

TDateTime TdxBarDateCombo::InRange(TDateTime date) const {
  if (date == NullDate) return date;
  if (maxDate_ != 0) date = std::min(date, maxDate_);
  return minDate_ != 0 ? std::max(date, minDate_) : date;
}

void TdxBarDateCombo::SetText(const std::string& value) {
  if (Accepts(value)) SetDate(DateOf(value));
}

void TdxBarDateCombo::SetDate(TDateTime value) {
  if (!isRewriting_) dateOnStart_ = bdsCustom;
  date_ = InRange(value);
  Inherited::SetText(TextOf(date_));
}

std::string TdxBarDateCombo::RefusalText() {
  return ResourceStringText(cxSDateError);
}

// Read in the new way, the former text may be another day.
void TdxBarDateCombo::FormatChanging() {
  typedDate_ = DateOf(CurText());
}
void TdxBarDateCombo::FormatChanged() {
  RewriteText(TextOf(date_), typedDate_ == NullDate ? CurText() : TextOf(typedDate_));
}

void TdxBarDateCombo::Rewrite(TDateTime date) {
  const ScopedValue rewriting(isRewriting_, true);
  SetDate(date);
}

// --- Settings ---

void TdxBarDateCombo::SetDateOnStart(TdxBarDateOnStart value) {
  if (Store(dateOnStart_, value)) ApplyDateOnStart();
}

void TdxBarDateCombo::ApplyDateOnStart() {
  Rewrite(dateOnStart_ == bdsToday ? ::Date() : dateOnStart_ == bdsNullDate ? NullDate : Date());
}

void TdxBarDateCombo::SetMinDate(TDateTime value) {
  if (maxDate_ != 0) value = std::min(value, maxDate_);
  if (Store(minDate_, value)) Rewrite(Date());
}
void TdxBarDateCombo::SetMaxDate(TDateTime value) {
  if (value != 0) value = std::max(value, minDate_);
  if (Store(maxDate_, value)) Rewrite(Date());
}

void TdxBarDateCombo::SetShowDayText(bool value) {
  const TDateTime date = Date();
  if (!Store(showDayText_, value)) return;
  const Alive alive(this);
  Rewrite(date);
  if (alive) WidthChanged();
}

// --- The calendar below the field ---

TWinControl* TdxBarDateCombo::GetOwnDropDown() {
  if (!window_) {
    window_ = New<TdxBarDropDownWindow>(this);
    calendar_ = New<TdxBarDateNavigator>(window_);
    calendar_->Field = this;
    calendar_->OnDateTimeChanged = TNotifyEvent::Of<&TdxBarDateCombo::DatePicked>(this);
    window_->SetContent(calendar_);
  }
  return window_;
}

void TdxBarDateCombo::InitDropDownWindow() {
  if (!window_) return;
  window_->Prepare(false);
  ApplyEditStyle(calendar_);
  calendar_->SetFlat(GetPainter()->DrawsDateNavigatorFlat());
  ShowOn(calendar_, DateOf(CurText()));
  window_->SetContentSize(calendar_->GetCalendarSize());
}

void TdxBarDateCombo::CurChange() {
  const TDateTime date = DateOf(CurText());
  if (IsCalendarOpen() && date != NullDate) ShowOn(calendar_, date);
  Inherited::CurChange();
}

void TdxBarDateCombo::ShowOn(TdxBarDateNavigator* calendar, TDateTime date) {
  TDateButtons buttons;
  buttons.Put(btnToday, ShowTodayButton);
  buttons.Put(btnClear, ShowClearButton);
  calendar->SetDateButtons(buttons);
  calendar->SelectDate(date == NullDate ? ::Date() : date);
  calendar->ShowMonthOf(calendar->SelectedDate());
}

bool TdxBarDateCombo::IsCalendarOpen() const {
  return window_ && IsWindowVisible(window_->WindowHandle());
}

// What is typed belongs to the field.
bool TdxBarDateCombo::CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift) {
  const bool isMove = key >= VK_PRIOR && key <= VK_DOWN;
  return key == VK_RETURN ||
         ((isMove || !IsCalendarOpen()) && Inherited::CheckKeyForDropDownWindow(key, shift));
}

void TdxBarDateCombo::DatePicked(TObject*) {
  if (auto* control = Cast<TdxBarDateComboControl>(ActiveControl()))
    control->Choose(calendar_->SelectedDate());
}

// --- The dialog ---

namespace {

// A field and a calendar that follow each other.
class TDateDialog : public TdxBarItemDialog {
  CLASS(TDateDialog, TdxBarItemDialog)
 public:
  void Build(TdxBarDateCombo* combo) {
    combo_ = combo;
    field_ = New<TEdit>(this);
    field_->SetParent(this);
    calendar_ = New<TdxBarDateNavigator>(this);
    calendar_->SetParent(this);
    calendar_->SetDateButtons({});
    calendar_->SetKeys({wkArrows});  // the others are the dialog's
    calendar_->OnDateTimeChanged = TNotifyEvent::Of<&TDateDialog::Picked>(this);
    const TDateTime date = combo->Date();
    Show(date == NullDate ? ::Date() : date);
    field_->SetText(combo->Text());
    field_->OnChange = TNotifyEvent::Of<&TDateDialog::Typed>(this);
    Arrange();
    AddButtons();
    if (combo->ShowTodayButton)
      AddFootButton(ResourceStringText(dxSBAR_DATETODAY), -2)->OnClick =
          TNotifyEvent::Of<&TDateDialog::TodayClick>(this);
    if (combo->ShowClearButton)
      AddFootButton(ResourceStringText(dxSBAR_DATECLEAR), -1)->OnClick =
          TNotifyEvent::Of<&TDateDialog::ClearClick>(this);
  }
  std::string Text() const { return field_->Text(); }

 private:
  void Arrange() {
    const TSize month = calendar_->GetCalendarSize();
    const int top = field_->Height() + Margin();
    const TRect room = MakeRoom({month.cx + 2, top + month.cy + 2});
    field_->SetBounds(room.Left, room.Top, room.Width(), field_->Height());
    calendar_->SetBounds(room.Left + 1, room.Top + top + 1, month.cx, month.cy);
  }
  void Paint() override {
    Inherited::Paint();
    TRect frame = calendar_->BoundsRect();
    InflateRect(frame, 1, 1);
    FrameRectInColor(Canvas()->Handle(), frame, clBtnShadow);
  }
  void Show(TDateTime date) {
    calendar_->SelectDate(date);
    if (date != NullDate) calendar_->ShowMonthOf(date);
  }
  void Pick(TDateTime date) {
    Show(date);
    Picked(nullptr);
  }
  void TodayClick(TObject*) { Pick(::Date()); }
  void ClearClick(TObject*) { Pick(NullDate); }
  void Picked(TObject*) {
    const ScopedValue picking(isPicking_, true);
    if (combo_) field_->SetText(combo_->TextOf(calendar_->SelectedDate()));
  }
  void Typed(TObject*) {
    if (isPicking_ || !combo_) return;
    const TDateTime date = combo_->DateOf(field_->Text());
    if (date != NullDate || field_->Text().empty()) Show(date);
  }

  ObjectLink<TdxBarDateCombo> combo_;
  TEdit* field_ = nullptr;
  TdxBarDateNavigator* calendar_ = nullptr;
  bool isPicking_ = false;
};

}  // namespace

void TdxBarDateCombo::ShowDialog() {
  const Owned<TDateDialog> dialog(New<TDateDialog>(&TDateDialog::CreateForItem, this,
                                                   ResourceStringText(dxSBAR_DATEDIALOGCAPTION)));
  dialog->Build(this);
  if (dialog->ShowModal() == mrOk && !IsDying()) SetText(dialog->Text());
}

// --- On a bar ---

void TdxBarDateComboControl::Choose(TDateTime date) {
  const ObjectLink item(DateCombo());
  CloseForChoice([&] {
    if (item) item->SetDate(date);
  });
}

void TdxBarDateComboControl::CalcFontDependentData() {
  Inherited::CalcFontDependentData();
  const ScopedState state(Canvas());
  TakeEditFont(Canvas()->CanvasFont());
  const auto widest = [this](const auto& texts) {
    int width = 0;
    for (const std::string& text : texts) width = std::max(width, Canvas()->WidthOfText(text));
    return width;
  };
  std::array<std::string, 12> dates;
  for (std::size_t i = 0; i < dates.size(); ++i)
    dates[i] = DateTimeToDisplayText(EncodeDate(2000, static_cast<int>(i) + 1, 20));
  dateWidth_ = widest(dates);
  dayTextWidth_ = widest(FormatSettings().ShortDayNames) + Canvas()->WidthOfText(" ");
}

int TdxBarDateComboControl::GetControlAreaWidth() {
  const int width = Inherited::GetControlAreaWidth();
  if (width != TdxBarDateCombo::kDefaultWidth || ItemLink()->UserDefine().Has(udWidth))
    return width;
  const TRect border = GetPainter()->GetEditBorderOffsets();
  const TRect content = GetPainter()->GetEditContentOffsets();
  constexpr int kTextMargins = 4;
  return std::max(width, dateWidth_ + (DateCombo()->ShowDayText() ? dayTextWidth_ : 0) +
                             border.Left + border.Right + content.Left + content.Right +
                             kTextMargins + GetPainter()->GetComboButtonGap() +
                             Parent()->Metrics().comboArrowWidth);
}

// Only while the text is a date as the item writes it: a hyphen may be a part of one that is typed.
bool TdxBarDateComboControl::StepBy(int days) {
  const std::string text = GetWindowText();
  const TDateTime date = DateCombo()->DateOf(text);
  if (text.empty()) return true;
  if (date == NullDate || DateCombo()->TextOf(date) != text) return false;
  const std::string next = DateCombo()->TextOf(date + days);
  if (DateCombo()->DateOf(next) != NullDate) SetWindowText(next);  // else the calendar ends
  return true;
}

void TdxBarDateComboControl::InPlaceWindowProc(TMessage& message) {
  const bool isStep = message.Msg == WM_CHAR && (message.WParam == '+' || message.WParam == '-');
  if (!isStep || Combo()->ReadOnly() || !StepBy(message.WParam == '+' ? 1 : -1))
    Inherited::InPlaceWindowProc(message);
}
