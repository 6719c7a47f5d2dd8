#include "TypingWindow.h"

#include "Dates.h"
#include "EditMessages.h"
#include "FormText.h"
#include "MessageLoop.h"
#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TCustomTreeView.h"
#include "TcxComboBox.h"
#include "TcxImageComboBox.h"
#include "TdxBarCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarDateCombo.h"
#include "TdxBarItemLinks.h"
#include "TdxBarSpinEdit.h"
#include "TdxCustomRibbon.h"
#include "Text.h"
#include "WindowRoutines.h"
#include "cxGrid.h"

namespace {

TWinControl* AddField(TForm* form, int left) {
  auto* field = New<TEdit>(form);
  field->SetBounds(left, 60, 120, 21);
  field->SetParent(form);
  return field;
}

void AddEntries(TComponent* part) {
  auto* combo = Cast<TcxComboBox>(part);
  auto* images = Cast<TcxImageComboBox>(part);
  auto* plain = Cast<TComboBox>(part);
  for (const std::string& entry : kEntries) {
    if (combo) combo->Properties()->Items()->Add(Tr(entry));
    if (plain) plain->Items()->Add(Tr(entry));
    if (!images) continue;
    auto* item = images->Properties()->Items()->Add();
    item->SetDescription(Tr(entry));
    item->SetValue(Tr(entry));
  }
}

const char* ColumnType(Kind kind) {
  switch (kind) {
    case Kind::Number:
      return "Float";
    case Kind::WholeNumber:
      return "Integer";
    case Kind::Date:
    case Kind::DateTime:
    case Kind::Time:
      return "DateTime";
    default:
      return "String";
  }
}

std::string TimeOfDay(TDateTime moment) {
  const TimeParts time = DecodeTime(moment);
  return TimeValue(time.hour, time.minute, time.second);
}

Variant ToValue(const std::string& text, Kind kind) {
  if (text.empty()) return Variant::Null();
  if (kind <= Kind::Entry) return Tr(text);
  if (kind <= Kind::WholeNumber) return std::stod(text);
  const auto number = [&](std::size_t at, std::size_t count) {
    return text.size() > at ? std::stoi(text.substr(at, count)) : 0;
  };
  if (kind == Kind::Time)
    return Variant::Date((number(0, 2) * 3600 + number(3, 2) * 60 + number(6, 2)) / 86400.0);
  const int seconds = number(11, 2) * 3600 + number(14, 2) * 60 + number(17, 2);
  return Variant::Date(
      JoinDateTime(EncodeDate(number(0, 4), number(5, 2), number(8, 2)), seconds / 86400.0));
}

}  // namespace

bool TypingWindow::Fits(const TypedField& field, Place place) {
  const std::string name = field.control;
  if (name.starts_with("Tcx")) return true;
  return (place == Place::Toolbar) == name.starts_with("Tdx") && place != Place::Cell;
}

TypingWindow::TypingWindow(const TypedField& field, Place place, const std::string& beside)
    : field_(field), place_(place) {
  form_ = New<TTypingForm>(Application());
  form_->SetBounds(100, 100, 400, 400);
  before_ = AddField(form_, 20);
  const bool hasManager = beside.find("Manager: ") != beside.npos;
  if (!hasManager && (place == Place::Toolbar || beside.find("TdxBar") != beside.npos))
    New<TdxBarManager>(form_)->SetName("Manager");
  const bool isEditor = std::string_view(field.control).starts_with("Tcx");
  const std::string told = place == Place::Cell ? ""
                           : isEditor           ? "Properties.OnEditValueChanged = Tell"
                                                : "OnChange = Tell";
  ReadForm("Page: TTypingForm { " + beside + "  Field: " + field.control + " { " + field.settings +
               "  " + told + " } }",
           form_);
  if (TComponent* other = form_->FindComponent("Other")) PutBeside(other);
  part_ = form_->FindComponent("Field");
  if (auto* control = Cast<TControl>(part_)) control->SetBounds(20, 100, 150, 21);
  if (field.kind == Kind::Entry || field.kind == Kind::Completed) AddEntries(part_);
  auto* edit = Cast<TcxCustomEdit>(part_);
  if (place == Place::Cell) PutIntoCell(edit, field.kind);
  if (place == Place::Toolbar) bar_ = PutOnToolbar(part_, dsTop);
  next_ = AddField(form_, 250);  // no open list covers it
  if (Is<TdxCustomRibbon>(form_->FindComponent("Other"))) MakeRoom(150);
  form_->Show();
  Application()->ProcessMessages();
}

TypingWindow::~TypingWindow() {
  Free(form_);
}

void TypingWindow::PutIntoCell(TcxCustomEdit* edit, Kind kind) {
  auto* grid = New<TcxGrid>(form_);
  grid->SetBounds(0, 90, 400, 120);
  grid->SetParent(form_);
  view_ = New<TcxGridTableView>(form_);
  grid->AddChildComponent(view_);
  auto* level = New<TcxGridLevel>(form_);
  grid->AddChildComponent(level);
  level->SetGridView(view_);
  for (int i = 0; i < 2; ++i) view_->CreateColumn()->SetWidth(150);
  view_->Columns(0)->SetPropertiesClass(edit->GetPropertiesClass());
  view_->Columns(0)->SetProperties(edit->OwnProperties());
  view_->Columns(0)->DataBinding()->SetValueType(ColumnType(kind));
  view_->DataController()->SetRecordCount(3);
  view_->DataController()->OnRecordChanged =
      TcxDataRecordChangedEvent::Of<&TTypingForm::TellRecord>(form_);
  Free(part_);
}

TdxBar* TypingWindow::PutOnToolbar(TComponent* part, TdxBarDockingStyle place) {
  auto* manager = static_cast<TdxBarManager*>(form_->FindComponent("Manager"));
  manager->SetStyle(bmsXP);
  TdxBar* bar = manager->Bars()->Add();
  bar->SetDockingStyle(place);
  auto* item = Cast<TdxBarItem>(part);
  if (!item) {
    auto* container = New<TdxBarControlContainerItem>(form_);
    container->SetControl(static_cast<TControl*>(part));
    item = container;
  }
  bar->ItemLinks()->AddItem(item);
  bar->SetVisible(true);
  return bar;
}

void TypingWindow::MakeRoom(int height) {
  form_->SetHeight(form_->Height() + height);
  for (int i = 0; i < form_->ControlCount(); ++i)
    if (TControl* control = form_->Controls(i); control->Align() == alNone)
      control->SetTop(control->Top() + height);
}

// Where no open list covers it.
void TypingWindow::PutBeside(TComponent* other) {
  if (Is<TdxBarItem>(other)) PutOnToolbar(other, dsBottom);
  if (auto* tree = Cast<TTreeView>(other))
    for (const char* name : {"First", "Second"}) tree->Items()->Add(nullptr, name);
  if (auto* view = Cast<TcxGridTableView>(form_->FindComponent("View")))
    view->DataController()->SetRecordCount(3);
  auto* control = Cast<TControl>(other);
  if (!control || control->Align() != alNone) return;
  control->SetLeft(200);
  control->SetTop(215);
}

bool TypingWindow::Put(const std::string& value) {
  before_->SetFocus();
  if (view_) view_->Controller().FocusCell(0, 1);
  return Set(value);
}

bool TypingWindow::Set(const std::string& text) {
  const Variant value = ToValue(text, field_.kind);
  if (view_) {
    view_->DataController()->SetValue(0, 0, value);
  } else if (auto* edit = Cast<TcxCustomEdit>(part_)) {
    edit->SetEditValue(value);
  } else if (auto* plain = Cast<TEdit>(part_)) {
    plain->SetText(value.ToText());
  } else if (auto* list = Cast<TComboBox>(part_)) {
    list->SetItemIndex(list->Items()->IndexOf(value.ToText()));
  } else if (auto* date = Cast<TdxBarDateCombo>(part_)) {
    date->SetDate(value.IsNull() ? NullDate : value.ToDateTime());
  } else if (auto* spin = Cast<TdxBarSpinEdit>(part_)) {
    if (value.IsNull()) return false;
    spin->SetValue(value.ToDouble());
  } else {
    static_cast<TdxBarEdit*>(part_)->SetText(value.ToText());
  }
  Application()->ProcessMessages();
  return true;
}

Variant TypingWindow::Value() {
  if (view_) return view_->DataController()->GetValue(0, 0);
  if (auto* edit = Cast<TcxCustomEdit>(part_)) return edit->EditValue();
  if (auto* plain = Cast<TEdit>(part_)) return plain->Text();
  if (auto* list = Cast<TComboBox>(part_))
    return list->ItemIndex() < 0 ? std::string() : list->Items()->Get(list->ItemIndex());
  if (auto* date = Cast<TdxBarDateCombo>(part_))
    return date->Date() == NullDate ? Variant::Null() : Variant::Date(date->Date());
  if (auto* spin = Cast<TdxBarSpinEdit>(part_)) return spin->Value();
  return static_cast<TdxBarEdit*>(part_)->Text();
}

TPoint TypingWindow::Middle() {
  if (view_) {
    const TRect cell = view_->ViewInfo().CellBounds(0, 0);
    return view_->Grid()->ClientToScreen({cell.Left + 40, (cell.Top + cell.Bottom) / 2});
  }
  if (auto* control = Cast<TControl>(part_))
    return control->ClientToScreen({control->Width() / 3, control->Height() / 2});
  TdxBarItemControl* control = static_cast<TdxBarItem*>(part_)->GetLink(0)->Control();
  const TRect bounds = control->Bounds();
  return control->Parent()->ClientToScreen(
      {(2 * bounds.Left + bounds.Right) / 3, (bounds.Top + bounds.Bottom) / 2});
}

void TypingWindow::Enter(const std::function<void(std::string_view)>& press) {
  if (view_) {
    view_->Grid()->SetFocus();
    view_->Controller().FocusCell(0, 0);
  } else if (auto* control = Cast<TWinControl>(part_)) {
    control->SetFocus();
    press("<^a>");
  } else {
    static_cast<TdxBarEdit*>(part_)->FocusControl(true);
    press("<^a>");
  }
}

bool TypingWindow::IsEdited() {
  if (!form_->Visible()) return false;
  if (view_ && view_->DataController()->GetFocusedRecordIndex() != 0) return false;
  if (view_) return view_->Controller().Editing().IsOpen();
  TControl* focused = FindControl(GetFocus());
  for (; focused; focused = focused->Parent())
    if (focused == part_) return true;
  auto* item = Cast<TdxBarItem>(part_);
  return item && IsChild(bar_->Control()->WindowHandle(), GetFocus());
}

std::string TypingWindow::Shown() {
  TControl* focused = FindControl(GetFocus());
  for (TControl* each = focused; each; each = each->Parent()) {
    if (auto* edit = Cast<TcxCustomEdit>(each)) return edit->GetDisplayText();
    if (Is<TComboBox>(each)) return Value().ToText();
  }
  if (auto* item = Cast<TdxBarEdit>(part_)) return item->CurText();
  auto* field = Cast<TCustomEdit>(focused);
  return field ? field->Text() : std::string();
}

std::string TypingWindow::Displayed() {
  if (view_) return view_->DataController()->GetDisplayText(0, 0);
  if (auto* edit = Cast<TcxCustomEdit>(part_)) return edit->GetDisplayText();
  if (auto* item = Cast<TdxBarEdit>(part_)) return item->CurText();
  return Value().ToText();
}

std::pair<std::size_t, std::size_t> TypingWindow::Selection() {
  const auto places = SendMessage(GetFocus(), EM_GETSEL, 0, 0);
  return {LoWord(places), HiWord(places)};
}

std::string TypingWindow::Stored() {
  const Variant value = Value();
  const Kind kind = field_.kind;
  if (value.IsNull() || value.IsEmpty()) return "";
  if (kind <= Kind::Entry) return AnsiToUtf8(value.ToText());
  if (value.IsText()) return "text " + value.ToText();
  const double number = value.ToDouble();
  if (kind <= Kind::WholeNumber) return NumberValue(number);
  if (kind == Kind::Time) return TimeOfDay(number);
  const DateParts date = DecodeDate(number);
  const std::string time = TimeOfDay(number);
  return DateValue(date.year, date.month, date.day) +
         (time == TimeValue(0, 0, 0) ? "" : " " + time);
}
