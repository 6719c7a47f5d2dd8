#include "TSideBySide.h"

#include "FormText.h"
#include "Format.h"
#include "TButton.h"
#include "TFont.h"
#include "TLabel.h"
#include "TPanel.h"

namespace {

constexpr int kColumn = 122;
constexpr int kMargin = 8;
constexpr int kMarkRow = 29;  // of check boxes: as high as a field

// "$" stands for the text; what makes it read-only is empty where there is no such thing.
struct Kind {
  int height;  // of the row, with texts of 13 pixels
  const char* plain;
  const char* plainReadOnly;
  const char* library;
  const char* libraryReadOnly;
  const char* longText = "Typing goes on behind the edge";
};

constexpr Kind kKinds[] = {
    {27, "TEdit { Text = \"$\"", "ReadOnly = True", "TcxTextEdit { Text = \"$\"",
     "Properties.ReadOnly = True"},
    {27, "TComboBox { Items.Strings = ( \"$\" )  ItemIndex = 0", "",
     "TcxComboBox { Properties.DropDownListStyle = lsFixedList  Properties.Items.Strings = ( "
     "\"$\" )  ItemIndex = 0",
     "Properties.ReadOnly = True"},
    // These have no plain ones.
    {27, "TcxButtonEdit { Text = \"$\"", "Properties.ReadOnly = True", "TcxComboBox { Text = \"$\"",
     "Properties.ReadOnly = True"},
    {kMarkRow, "TCheckBox { Caption = \"$\"  State = cbChecked", "",
     "TcxCheckBox { Caption = \"$\"  State = cbsChecked", "Properties.ReadOnly = True"},
    {kMarkRow, "TRadioButton { Caption = \"$\"  Checked = True", "",
     "TcxRadioButton { Caption = \"$\"  Checked = True", ""},
    {30, "TButton { Caption = \"$\"", "", "TcxButton { Caption = \"$\"", ""},
    // The library's keeps the room of a border, unless it is told not to.
    {21, "TLabel { Caption = \"$\"", "",
     "TcxLabel { Caption = \"$\"  Style.TransparentBorder = False", "", "A long label"},
    {52, "TMemo { Lines.Strings = ( \"$\" \"2\" \"3\" \"4\" )", "ReadOnly = True",
     "TcxMemo { Lines.Strings = ( \"$\" \"2\" \"3\" \"4\" )", "Properties.ReadOnly = True"},
    {52, "TListBox { Items.Strings = ( \"$\" \"Two\" )", "",
     "TcxListBox { Items.Strings = ( \"$\" \"Two\" )", "ReadOnly = True"},
    {46, "TGroupBox { Caption = \"$\"", "", "TcxRadioGroup { Caption = \"$\"", ""},
    {27, "TProgressBar { Position = 40", "", "TcxProgressBar { Position = 40", ""},
};

// All of one height in one row: their texts stand on one line.
constexpr const char* kRow[] = {
    "TLabel { AutoSize = False  Layout = tlCenter  Caption = \"Label\"",
    ("TcxLabel { Style.TransparentBorder = False  AutoSize = False  "
     "Properties.Alignment.Vert = taVCenter  Caption = \"Label\""),
    "TEdit { AutoSize = False  Text = \"Field\"",
    "TcxTextEdit { AutoSize = False  Text = \"Field\"",
    "TCheckBox { Caption = \"Check\"",
    "TcxCheckBox { AutoSize = False  Caption = \"Check\"",
    "TRadioButton { Caption = \"Radio\"",
    "TcxRadioButton { Caption = \"Radio\"",
    "TButton { Caption = \"Button\"",
    "TcxButton { Caption = \"Button\"",
};

enum State { stEnabled, stReadOnly, stDisabled, stFocused, stLong, kStates };
constexpr const char* kStateNames[] = {"Enabled", "Read-only", "Disabled", "Focused", "Long"};

std::string TextOf(const Kind& kind, State state) {
  return state == stLong ? kind.longText : kStateNames[state];
}

}  // namespace

void TSideBySide::CreateNew(TComponent* owner) {
  Inherited::CreateNew(owner);
  SetCaption("Side by side");
  SetLeft(10);
  SetTop(30);
  Font()->SetName("Calibri");
  buttons_ = New<TPanel>(this);
  buttons_->SetBounds(0, 0, 100, 33);
  buttons_->SetBevelOuter(bvNone);
  buttons_->SetAlign(alTop);
  buttons_->SetParent(this);
  const auto addButton = [this](const char* caption, TNotifyEvent click) {
    auto* button = New<TButton>(this);
    button->SetBounds(kMargin + 88 * buttons_->ControlCount(), 4, 80, 25);
    button->SetCaption(caption);
    button->SetParent(buttons_);
    button->OnClick = click;
  };
  addButton("&Look", TNotifyEvent::Of<&TSideBySide::LookClick>(this));
  addButton("&Text", TNotifyEvent::Of<&TSideBySide::TextClick>(this));
  Fill();
}

void TSideBySide::SetLook(Look look) {
  look_ = look;
  ChooseLook(look);
  SetCaption(std::string("Side by side: ") + kLooks[look]);
}

void TSideBySide::SetTextHeight(int pixels) {
  textHeight_ = pixels;
  Fill();
}

void TSideBySide::LookClick(TObject*) {
  SetLook(look_ == lkOffice11 ? lkNative : static_cast<Look>(look_ + 1));
}

void TSideBySide::TextClick(TObject*) {
  SetTextHeight(textHeight_ == kTextHeight ? kLargeTextHeight : kTextHeight);
}

void TSideBySide::Fill() {
  Free(Sheet);
  Font()->SetHeight(-textHeight_);
  const auto scaled = [this](int length) { return length * textHeight_ / kTextHeight; };
  std::string form = "Sheet: TPanel {\n  Caption = \"\"  BevelOuter = bvNone\n";
  int top = kMargin;
  for (int kind = 0; const Kind& each : kKinds) {
    for (int column = 0; column < 2 * kStates; ++column) {
      const auto state = static_cast<State>(column / 2);
      const bool plain = column % 2 == 0;
      const char* readOnly = plain ? each.plainReadOnly : each.libraryReadOnly;
      if (state == stReadOnly && !*readOnly) continue;
      std::string text = plain ? each.plain : each.library;
      for (std::size_t i; (i = text.find('$')) != std::string::npos;)
        text.replace(i, 1, TextOf(each, state));
      form += Format("  C%d_%d: %s  Left = %d  Top = %d  Width = %d", kind, column, text,
                     kMargin + column * kColumn, top, kColumn - 6);
      if (each.height > 30 || each.height == kMarkRow)
        form += Format("  Height = %d", scaled(each.height - 6));
      if (state == stReadOnly) form += std::string("  ") + readOnly;
      if (state == stDisabled) form += "  Enabled = False";
      form += " }\n";
    }
    top += scaled(each.height);
    ++kind;
  }
  for (int column = 0; const char* each : kRow) {
    form += Format("  R%d: %s  Left = %d  Top = %d  Width = %d  Height = %d }\n", column, each,
                   kMargin + column * kColumn, top, kColumn - 6, scaled(23));
    ++column;
  }
  top += scaled(27);
  Sheet = New<TPanel>(this);
  Sheet->SetParent(this);
  ReadForm(form + "}", Sheet);
  Sheet->SetAlign(alClient);
  SetClientSize(2 * kMargin + 2 * kStates * kColumn, top + kMargin + buttons_->Height());
}

std::vector<TWinControl*> TSideBySide::ForFocus() const {
  std::vector<TWinControl*> result;
  for (int i = 0; i < Sheet->ControlCount(); ++i)
    if (auto* control = Cast<TWinControl>(Sheet->Controls(i)))
      if (control->Name()[0] == 'C' && control->CanFocus() &&
          (control->Left() - kMargin) / kColumn / 2 == stFocused)
        result.push_back(control);
  return result;
}
