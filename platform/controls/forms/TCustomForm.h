#pragma once

#include <functional>
#include <optional>

#include "ObjectLink.h"
#include "TCustomControl.h"

class TMainMenu;
class TIcon;

NAMED_ENUM(TBorderIcon, biSystemMenu, biMinimize, biMaximize, biHelp)
using TBorderIcons = Set<TBorderIcon>;
NAMED_ENUM(TFormStyle, fsNormal, fsMDIChild, fsMDIForm, fsStayOnTop)
NAMED_ENUM(TPosition, poDesigned, poDefault, poScreenCenter, poDesktopCenter, poMainFormCenter,
           poOwnerFormCenter)
NAMED_ENUM(TDefaultMonitor, dmDesktop, dmPrimary, dmMainForm, dmActiveForm)
NAMED_ENUM(TWindowState, wsNormal, wsMinimized, wsMaximized)
enum TCloseAction : std::uint8_t { caNone, caHide, caFree, caMinimize };

using TModalResult = int;
inline constexpr TModalResult mrNone = 0, mrOk = 1, mrCancel = 2, mrAbort = 3, mrRetry = 4,
                              mrIgnore = 5, mrYes = 6, mrNo = 7, mrAll = 8;

using TCloseEvent = Event<void(TObject* Sender, TCloseAction& Action)>;
using TCloseQueryEvent = Event<void(TObject* Sender, bool& CanClose)>;

// A window of the desktop with its controls. It knows which of them is active, moves the focus
// between them, and can run modally.
class TCustomForm : public TCustomControl {
  PUBLISHED_CLASS(TCustomForm, TCustomControl)
 public:
  // Reads the form description that its class has registered, then fires OnCreate.
  void Create(TComponent* owner) override;
  // Without a description.
  virtual void CreateNew(TComponent* owner);
  void AfterConstruction() override;
  void BeforeDestruction() override;

  // --- Showing ---
  void SetVisible(bool value) override;
  void Show();
  void Close();
  virtual bool CloseQuery();
  // As at a close, but nobody is asked: the program is ended from outside.
  void EndSession();
  void KeepTyped();  // the part of it that is for every form
  // Frees the form after the messages that wait.
  void Release();
  virtual int ShowModal();
  TModalResult ModalResult() const { return modalResult_; }
  void SetModalResult(TModalResult value) { modalResult_ = value; }
  bool IsModal() const { return modal_; }
  bool Active() const;

  TBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TBorderStyle value);
  TBorderIcons BorderIcons() const { return borderIcons_; }
  void SetBorderIcons(TBorderIcons value);
  TFormStyle FormStyle() const { return formStyle_; }
  void SetFormStyle(TFormStyle value);
  TPosition Position() const { return position_; }
  // Centred until people or the program move it.
  void SetPosition(TPosition value) {
    position_ = value;
    centeredAt_.reset();
  }
  TDefaultMonitor DefaultMonitor() const { return defaultMonitor_; }
  void SetDefaultMonitor(TDefaultMonitor value) { defaultMonitor_ = value; }
  TWindowState WindowState() const { return windowState_; }
  void SetWindowState(TWindowState value);
  TIcon* Icon() const { return icon_; }
  void SetIcon(TIcon* value);
  bool AlphaBlend() const { return alphaBlend_; }
  void SetAlphaBlend(bool value);
  int AlphaBlendValue() const { return alphaBlendValue_; }
  void SetAlphaBlendValue(int value);
  bool TransparentColor() const { return transparentColor_; }
  void SetTransparentColor(bool value);
  TColor TransparentColorValue() const { return transparentColorValue_; }
  void SetTransparentColorValue(TColor value);
  bool Scaled() const { return scaled_; }
  void SetScaled(bool value) { scaled_ = value; }
  int PixelsPerInch() const { return pixelsPerInch_; }
  void SetPixelsPerInch(int value) { pixelsPerInch_ = value; }

  // --- Focus ---
  TWinControl* ActiveControl() const { return activeControl_.Get(); }
  void SetActiveControl(TWinControl* value);
  void FocusControl(TWinControl* control);
  // The program chooses a field, perhaps the one that has the keyboard. Who only gives it back to
  // the active control, the window inside, chooses none.
  void NoteChoice(TWinControl* field) { chosen_ = field; }
  // A field tells what was typed before it is left. True when that has led elsewhere, or back to
  // the field. Its one line is then typed over, as where it is refused.
  bool IsLedBy(const std::function<void()>& tell);
  // What is being typed counts from now on. A refused entry raises: the form stays open.
  void FinishActiveEditor();
  // Leaves the old control and enters the new one; False when the focus may not move.
  virtual bool SetFocusedControl(TWinControl* control);
  // The control or what it holds can have the focus no longer.
  void DefocusControl(TWinControl* control, bool removing);
  // Where `former` was active, `next` is now. The keyboard stays where it is.
  void ReplaceActiveControl(TWinControl* former, TWinControl* next);
  bool KeyPreview() const { return keyPreview_; }
  void SetKeyPreview(bool value) { keyPreview_ = value; }
  virtual bool IsShortCut(TMessage& message);
  bool CanFocus() override;
  // Of the active control, if there is one.
  void SetFocus() override;
  TRect ClientRect() override;
  void SetBounds(int left, int top, int width, int height) override;
  TControl* Designer() const { return nullptr; }
  TCustomForm* ActiveMDIChild() const { return nullptr; }

  TMainMenu* Menu() const { return menu_; }
  void SetMenu(TMainMenu* value);

  TNotifyEvent OnActivate;
  TCloseEvent OnClose;
  TCloseQueryEvent OnCloseQuery;
  TNotifyEvent OnCreate;
  TNotifyEvent OnDeactivate;
  TNotifyEvent OnDestroy;
  TNotifyEvent OnHide;
  TNotifyEvent OnPaint;
  TNotifyEvent OnShow;

  void Notification(TComponent* component, TOperation operation) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;
  void Loaded() override;

 protected:
  void Destroy() override;
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void DestroyWnd() override;
  void SetClientSize(int width, int height) override;
  void ApplyConstraints(int& width, int& height) override;
  void WndProc(TMessage& message) override;
  void Dispatch(TMessage& message) override;
  void Paint() override { OnPaint(this); }
  virtual void Activate() { OnActivate(this); }
  virtual void Deactivate() { OnDeactivate(this); }
  virtual void DoCreate();
  virtual void DoDestroy();
  virtual void DoShow() { OnShow(this); }
  virtual void DoHide() { OnHide(this); }
  virtual void DoClose(TCloseAction& action) { OnClose(this, action); }

 private:
  friend class TApplication;
  void ShowingChanged();
  void ActivateAhead();
  void IsNotAhead();
  void FinishHidden();
  // Where nobody is kept; what the program raises as it hears of it is shown.
  void TakeWhatIsRight();
  void BeginAnew();
  HWND CenterWindow() const;
  bool IsInReach() const;
  void PlaceOnScreen();
  void ActivateMessage(TMessage& message);
  bool HandleDialogKey(TMessage& message);
  void PutFrameStyle(TCreateParams& params) const;
  // All that lies around the client area: with the desktop's frame, or with the plain edges that
  // stored sizes were chosen with.
  TSize FrameSize(bool plain) const;
  void NotePlace(bool moved);
  void ApplyLayer();
  void LimitsChanged(TObject* sender);
  void ShowIcon();
  void CloseModal();
  bool HasResult();  // of a modal one that may close with it, or that nobody sees any more
  std::uint32_t ModalStyle() const;
  bool CanBeActive(TWinControl* control) const;
  bool PassFocusOn();
  void EnterControl(TWinControl* control);
  bool LeaveControl(TWinControl* control, TWinControl* below);

  static inline const TCustomForm* asking_ = nullptr;  // whether what is typed in it is right
  // What a window leaves to the next one, besides its place.
  struct Estate {
    HWND owner;
    std::vector<HWND> owned;
    bool disabled = false;  // by a modal form
  };
  Estate estate_;
  std::optional<TPoint> centeredAt_;
  TPoint normalCorner_;
  TSize normalClient_;
  ObjectLink<TWinControl> activeControl_;
  ObjectLink<TWinControl> firstControl_;  // that the program has chosen while nobody saw the form
  ObjectLink<TWinControl> focusedControl_;
  ObjectLink<TWinControl> chosen_;       // by name, while a field tells what was typed
  ObjectLink<TWinControl> lostControl_;  // was active until it was disabled or hidden
  TMainMenu* menu_ = nullptr;
  TIcon* icon_ = nullptr;
  int alphaBlendValue_ = 255;
  int pixelsPerInch_ = 96;
  TModalResult modalResult_ = mrNone;
  TColor transparentColorValue_ = clBlack;
  TBorderIcons borderIcons_{biSystemMenu, biMinimize, biMaximize};
  TBorderStyle borderStyle_ = bsSizeable;
  TFormStyle formStyle_ = fsNormal;
  TPosition position_ = poDesigned;
  TDefaultMonitor defaultMonitor_ = dmActiveForm;
  TWindowState windowState_ = wsNormal;
  bool hasPlainEdges_ = false;  // its size is a stored one, which is being read
  bool keepsClient_ = false;    // when it gets its window: the client area's size, not the whole's
  bool modal_ = false;
  bool reading_ = false;
  bool isRead_ = false;
  bool isCreated_ = false;  // OnCreate has returned
  bool showWhenCreated_ = false;
  bool wasShown_ = false;
  bool isClosing_ = false;
  bool isActiveAhead_ = false;  // the program has heard so, the keyboard may follow
  bool keyPreview_ = false;
  bool scaled_ = true;
  bool alphaBlend_ = false;
  bool transparentColor_ = false;
};

class TForm : public TCustomForm {
  CLASS(TForm, TCustomForm)
};

// Ties a form's class to its description (UTF-8 text; see FormText.h).
void RegisterForm(ClassRef<TCustomForm> formClass, std::string_view description);
