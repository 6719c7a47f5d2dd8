#pragma once

#include "EventLoop.h"
#include "TCustomForm.h"

class HintKeeper;
class TBasicAction;
class THintWindow;
struct TMsg;

struct THintInfo {
  TControl* HintControl = nullptr;
  ClassRef<THintWindow> HintWindowClass;
  TPoint HintPos;
  int HintMaxWidth = 0;
  TColor HintColor = clInfoBk;
  TRect CursorRect;  // the hint stays while the mouse is inside
  TPoint CursorPos;
  int ReshowTimeout = 0;
  int HideTimeout = 0;
  std::string HintStr;
  void* HintData = nullptr;
};

using TExceptionEvent = Event<void(TObject* Sender, const Exception& E)>;
using TShowHintEvent = Event<void(std::string& HintStr, bool& CanShow, THintInfo& HintInfo)>;
using TMessageEvent = Event<void(TMsg& Msg, bool& Handled)>;
// What a person wants help for: a topic, as the HelpContext of controls and commands names it.
struct THelpRequest {
  int Context = 0;
  bool IsPopup = false;  // a few words at this place of the screen; else the topic's page
  TPoint Place{};
};
using THelpEvent = Event<void(const THelpRequest& Request)>;
using TIdleEvent = Event<void(TObject* Sender, bool& Done)>;

// The program as a whole: its forms, its loop, its last word on exceptions.
class TApplication : public TComponent {
  CLASS(TApplication, TComponent)
 public:
  void Create(TComponent* owner) override;

  void Initialize();
  // The variable is set before OnCreate runs. The first form made this way is the main form.
  template <class T>
  void CreateForm(ClassRef<T> formClass, T*& variable) {
    T* form = static_cast<T*>(formClass.Info()->make());
    variable = form;
    try {
      BuildForm(form);
    } catch (...) {
      variable = nullptr;
      throw;
    }
  }
  // Shows the main form and loops until it closes.
  void Run();
  void Terminate();
  // The system ends the program: the main form closes without questions, and all boxes with it.
  void EndSession();
  bool Terminated() const { return terminated_; }
  // What the program is to tell its caller: not 0 when it was ended from outside.
  int ExitCode() const { return exitCode_; }

  void HandleMessage();    // one message, or waits for it
  void ProcessMessages();  // all that wait
  bool ProcessMessage(TMsg& message, bool leavesKeys = false);  // see KeysInOrder.h

  // Shows the exception being handled; called inside its catch. Nothing for EAbort.
  void HandleException(TObject* sender);
  void ShowException(const Exception& error);
  int MessageBox(const std::string& text, const std::string& caption, int flags);

  HWND Handle() const { return handle_; }
  TCustomForm* MainForm() const { return mainForm_.Get(); }
  const std::string& Title() const { return title_; }
  void SetTitle(const std::string& value);
  TIcon* Icon() const { return icon_; }
  bool Active() const { return active_; }
  bool UpdateFormatSettings() const { return updateFormatSettings_; }
  void SetUpdateFormatSettings(bool value) { updateFormatSettings_ = value; }

  // --- Hints ---
  const std::string& Hint() const { return hint_; }
  void SetHint(const std::string& value);
  TColor HintColor() const { return hintColor_; }
  void SetHintColor(TColor value) { hintColor_ = value; }
  int HintPause() const { return hintPause_; }
  void SetHintPause(int value) { hintPause_ = value; }
  int HintHidePause() const { return hintHidePause_; }
  void SetHintHidePause(int value) { hintHidePause_ = value; }
  void CancelHint();
  void HideHint() { CancelHint(); }

  TExceptionEvent OnException;
  TShowHintEvent OnShowHint;
  TMessageEvent OnMessage;
  TIdleEvent OnIdle;
  TNotifyEvent OnHint;
  THelpEvent OnHelp;  // there is no help system but the program's
  TNotifyEvent OnActivate;
  TNotifyEvent OnDeactivate;

 protected:
  void Destroy() override;
  void FreeParts() override;

 private:
  friend class TCustomForm;
  void BuildForm(TCustomForm* form);
  void WindowMessage(TMessage& message);
  void LoopException();
  void Deliver(TMsg& message);
  bool IsKeyForDialog(TMsg& message);
  void FollowMouse();
  void MouseControlChanged(TControl* control);
  void UpdateActions();

  HWND handle_;
  ObjectLink<TCustomForm> mainForm_;
  ObjectLink<TControl> mouseControl_;
  HintKeeper* hints_ = nullptr;
  TIcon* icon_ = nullptr;
  std::string title_;
  std::string hint_;
  TColor hintColor_ = clInfoBk;
  int exitCode_ = 0;
  int hintPause_ = 500;
  int hintHidePause_ = 2500;
  bool terminated_ = false;
  bool active_ = false;
  bool showsError_ = false;
  bool isIdleFailing_ = false;
  bool updateFormatSettings_ = true;
};

// The one there is; nil before the unit starts and after it stops.
TApplication* Application();

extern ClassRef<THintWindow> HintWindowClass;
