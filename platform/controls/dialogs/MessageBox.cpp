#include "MessageBox.h"

#include <algorithm>

#include "Clipboard.h"
#include "DrawText.h"
#include "EventLoop.h"
#include "GdiPlus.h"
#include "Input.h"
#include "MessageLoop.h"
#include "ObjectLink.h"
#include "ScrollBars.h"
#include "TApplication.h"
#include "TButton.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TLabel.h"
#include "TScreen.h"
#include "TScrollBox.h"
#include "Text.h"

namespace {

constexpr int kMargin = 18;
constexpr int kIconSize = 32;
constexpr int kIconGap = 14;
constexpr int kButtonHeight = 27;
constexpr int kLeastButtonWidth = 82;
constexpr int kButtonGap = 8;
constexpr int kButtonMargin = 11;  // above and below them
constexpr int kWidestText = 460;

struct BoxButton {
  const char* caption;
  TModalResult result;
};
constexpr BoxButton kButtons[] = {
    {"&Yes", mrYes},       {"&No", mrNo},       {"OK", mrOk},
    {"Cancel", mrCancel},  {"&Abort", mrAbort}, {"&Retry", mrRetry},
    {"&Ignore", mrIgnore}, {"&All", mrAll},     {"&Help", mrNone},
};

void PaintDisc(TCanvas* canvas, const TRect& rect, TColor color) {
  const COLORREF rgb = ColorToRGB(color);
  GpGraphics* graphics = nullptr;
  GpBrush* brush = nullptr;
  GdipCreateFromHDC(canvas->Handle(), &graphics);
  GdipSetSmoothingMode(graphics, 2);
  GdipCreateSolidFill(0xFF000000u | GetRValue(rgb) << 16 | GetGValue(rgb) << 8 | GetBValue(rgb),
                      &brush);
  GdipFillEllipseI(graphics, brush, rect.Left, rect.Top, rect.Width(), rect.Height());
  GdipDeleteBrush(brush);
  GdipDeleteGraphics(graphics);
}

// On whichever screen it comes, its frame and buttons have room, too.
int MostTextHeight() {
  const std::vector<TMonitorInfo> monitors = GetMonitors();
  const auto height = [](const TMonitorInfo& monitor) { return monitor.WorkArea.Height(); };
  return height(std::ranges::min(monitors, {}, height)) - 2 * GetSystemMetrics(SM_CYCAPTION) -
         2 * kMargin - kButtonHeight - 2 * kButtonMargin;
}

// The arrow keys lead from button to button, past it.
class TLongText : public TScrollBox {
  CLASS(TLongText, TScrollBox)
 public:
  bool CanFocus() override { return false; }
};

// Carriage returns break lines too.
std::string WithLineFeeds(std::string text) {
  for (std::size_t i = 0; i < text.size(); ++i)
    if (text[i] == '\r' && (i + 1 == text.size() || text[i + 1] != '\n')) text[i] = '\n';
  return text;
}

// Breaks words that are wider than a line, such as the names of files.
std::string WithShortWords(const std::string& text, TCanvas* canvas) {
  std::string result;
  int width = 0;
  for (const char c : text) {
    const bool isGap = c == ' ' || c == '\t' || c == '\n';
    width = isGap ? 0 : width + canvas->TextWidth(std::string(1, c));
    if (width > kWidestText) {
      result += '\n';
      width = canvas->TextWidth(std::string(1, c));
    }
    result += c;
  }
  return result;
}

// The text with its picture, and a row of buttons on a strip of its own.
class TMessageForm : public TForm {
  CLASS(TMessageForm, TForm)
 public:
  void Build(const std::string& message, TMsgDlgType type, TMsgDlgButtons buttons,
             TMsgDlgBtn defaultButton) {
    CreateNew(Application());
    text_ = New<TLabel>(this);
    text_->SetWordWrap(true);
    text_->SetShowAccelChar(false);
    text_->SetParent(this);
    text_->SetCaption(WithLineFeeds(message));
    message_ = message;
    type_ = type;
    if (PresentCause() == Cause::Program && EventLoop::Instance().IsSomebodyTyping()) Overlook();
    SetKeyPreview(true);
    SetBorderStyle(bsDialog);
    SetPosition(poOwnerFormCenter);
    Font()->Assign(Screen()->MenuFont());
    Layout(buttons, defaultButton);
  }
  const std::string& Message() const { return message_; }

 protected:
  void Dispatch(TMessage& message) override {
    if (message.Msg != WM_MOUSEACTIVATE || !IsOverlooked()) return Inherited::Dispatch(message);
    message.Result = MA_NOACTIVATEANDEAT;
  }
  bool IsShortCut(TMessage& key) override {
    if (!IsOverlooked()) return IsScanned() || Inherited::IsShortCut(key);
    Overlook();
    return true;
  }
  void Paint() override {
    Canvas()->Brush()->SetColor(clWindow);
    Canvas()->FillRect({0, 0, ClientWidth(), stripTop_});
    if (HasIcon()) PaintIcon({kMargin, kMargin, kMargin + kIconSize, kMargin + kIconSize});
  }
  void KeyDown(std::uint16_t& key, TShiftState shift) override {
    Inherited::KeyDown(key, shift);
    if (key == 'C' && shift == TShiftState{ssCtrl}) SetClipboardText(message_);
    if (longText_ && (key == VK_PRIOR || key == VK_NEXT))
      longText_->Perform(WM_VSCROLL, key == VK_PRIOR ? SB_PAGEUP : SB_PAGEDOWN);
  }
  // Here is nothing else to type: a letter answers without Alt.
  void KeyPress(char& key) override {
    Inherited::KeyPress(key);
    if (static_cast<unsigned char>(key) > ' ' &&
        Perform(CM_DIALOGCHAR, static_cast<unsigned char>(key)) != 0)
      key = '\0';
  }

 private:
  bool HasIcon() const { return type_ != mtCustom; }

  // Answers the room that it takes.
  TRect ScrollText() {
    longText_ = New<TLongText>(this);
    longText_->SetBorderStyle(bsNone);
    longText_->SetColor(clWindow);
    longText_->SetBounds(text_->Left(), text_->Top(),
                         text_->Width() + GetSystemMetrics(SM_CXVSCROLL), MostTextHeight());
    longText_->SetParent(this);
    text_->SetParent(longText_);
    text_->SetBounds(0, 0, text_->Width(), text_->Height());
    return longText_->ClientRect();
  }

  // It has come by itself: who goes on typing, or presses in this very moment, has not seen it yet.
  bool IsOverlooked() const { return EventLoop::Instance().Now() < overlookedUntil_; }
  void Overlook() { overlookedUntil_ = EventLoop::Instance().Now() + 500; }

  void Layout(TMsgDlgButtons buttons, TMsgDlgBtn defaultButton) {
    text_->SetCaption(WithShortWords(text_->Caption(), Canvas()));
    TRect text{0, 0, kWidestText, 0};
    DrawText(Canvas()->Handle(), text_->Caption(), text,
             DT_WORDBREAK | DT_NOPREFIX | DT_EXPANDTABS | DT_CALCRECT);  // as the label
    const int left = kMargin + (HasIcon() ? kIconSize + kIconGap : 0);
    const int top = kMargin + (HasIcon() ? std::max(0, (kIconSize - text.Height()) / 2) : 0);
    text_->SetBounds(left, top, text.Width(), text.Height());
    if (text.Height() > MostTextHeight()) text = ScrollText();
    const int textBottom = top + text.Height();
    stripTop_ = std::max(textBottom, HasIcon() ? kMargin + kIconSize : 0) + kMargin;

    std::vector<TButton*> row;
    TButton* chosen = nullptr;
    int rowWidth = 0;
    for (std::size_t i = 0; i < std::size(kButtons); ++i) {
      if (!buttons.Has(static_cast<TMsgDlgBtn>(i))) continue;
      auto* button = New<TButton>(this);
      button->SetCaption(kButtons[i].caption);
      button->SetModalResult(kButtons[i].result);
      button->SetBounds(0, 0,
                        std::max(kLeastButtonWidth, Canvas()->TextWidth(kButtons[i].caption) + 24),
                        kButtonHeight);
      rowWidth += button->Width() + (row.empty() ? 0 : kButtonGap);
      row.push_back(button);
      if (!chosen || i == defaultButton) chosen = button;
    }
    const int width = std::max({left + text.Width() + kMargin, rowWidth + 2 * kMargin, 220});
    SetClientWidth(width);
    SetClientHeight(stripTop_ + kButtonHeight + 2 * kButtonMargin);
    int x = width - kMargin - rowWidth;
    for (TButton* button : row) {
      button->SetBounds(x, stripTop_ + kButtonMargin, button->Width(), kButtonHeight);
      button->SetParent(this);
      x += button->Width() + kButtonGap;
    }
    if (row.empty()) return;
    chosen->SetDefault(true);
    SetActiveControl(chosen);
    // Esc answers what does the least: Cancel, else No, else the only button.
    const TModalResult least = buttons.Has(mbCancel) ? mrCancel : mrNo;
    for (TButton* button : row)
      if (button->ModalResult() == least || row.size() == 1) button->SetCancel(true);
  }

  void PaintIcon(const TRect& rect);

  std::string message_;
  TLabel* text_ = nullptr;
  TScrollBox* longText_ = nullptr;
  int stripTop_ = 0;
  TMsgDlgType type_ = mtCustom;
  std::int64_t overlookedUntil_ = 0;
};

// A coloured disc with its sign.
void TMessageForm::PaintIcon(const TRect& rect) {
  struct Look {
    TColor color;
    const char* sign;
  };
  constexpr Look looks[] = {{0x209AE8, "!"}, {0x3A45D0, "×"}, {0xDE6F2F, "i"}, {0xDE6F2F, "?"}};
  const Look& look = looks[type_];
  PaintDisc(Canvas(), rect, look.color);
  TFont* font = Canvas()->Font();
  font->Assign(Font());
  font->SetHeight(-22);
  font->SetStyle({fsBold});
  font->SetColor(clWhite);
  Canvas()->Brush()->SetStyle(bsClear);
  TRect text = rect;
  DrawText(Canvas()->Handle(), Utf8ToWide(look.sign), text,
           DT_SINGLELINE | DT_CENTER | DT_VCENTER | DT_NOPREFIX);
  font->Assign(Font());
}

TMessageForm* MakeDialog(const std::string& message, TMsgDlgType type, TMsgDlgButtons buttons,
                         TMsgDlgBtn defaultButton) {
  constexpr const char* captions[] = {"Warning", "Error", "Information", "Confirm", ""};
  auto* form = New<TMessageForm>(&TMessageForm::Build, message, type, buttons, defaultButton);
  form->SetCaption(type == mtCustom ? Application()->Title() : captions[type]);
  return form;
}

int Run(TMessageForm* box) {
  const Owned<TMessageForm> form(box);
  if (!Application()->Terminated()) return form->ShowModal();
  // Nobody can answer any more.
  Application()->ShowException(Exception(form->Message()));
  return mrCancel;
}

}  // namespace

TForm* CreateMessageDialog(const std::string& message, TMsgDlgType type, TMsgDlgButtons buttons) {
  return MakeDialog(message, type, buttons, mbYes);
}

int MessageDlg(const std::string& message, TMsgDlgType type, TMsgDlgButtons buttons,
               int helpContext, TMsgDlgBtn defaultButton) {
  TMessageForm* form = MakeDialog(message, type, buttons, defaultButton);
  form->SetHelpContext(helpContext);
  return Run(form);
}

void ShowMessage(const std::string& message) {
  MessageDlg(message, mtCustom, {mbOK}, 0);
}

int MessageBox(HWND, const std::string& text, const std::string& caption, int flags) {
  const int set = flags & 0xF;
  const TMsgDlgButtons buttons = set == MB_OKCANCEL      ? mbOKCancel
                                 : set == MB_YESNO       ? mbYesNo
                                 : set == MB_YESNOCANCEL ? mbYesNoCancel
                                                         : TMsgDlgButtons{mbOK};
  const int icon = flags & 0xF0;
  const TMsgDlgType type = icon == MB_ICONSTOP          ? mtError
                           : icon == MB_ICONQUESTION    ? mtConfirmation
                           : icon == MB_ICONWARNING     ? mtWarning
                           : icon == MB_ICONINFORMATION ? mtInformation
                                                        : mtCustom;
  const TMsgDlgBtn second = buttons.Has(mbNo) ? mbNo : mbCancel;
  auto* form = New<TMessageForm>(&TMessageForm::Build, text, type, buttons,
                                 flags & MB_DEFBUTTON2 ? second : mbYes);
  form->SetCaption(caption);
  return Run(form);
}
