#pragma once

#include <vector>

#include "ObjectLink.h"
#include "PainterTypes.h"
#include "TcxExtendedStylePainters.h"
#include "TcxNavigatorButtons.h"

class THintWindow;
class TcxTimer;

// Lays a navigator out on the control that shows it, paints it, and answers the mouse. The control
// owns it and forwards its mouse and its painting.
class TcxNavigatorViewInfo : public TObject {
  CLASS(TcxNavigatorViewInfo, TObject)
 public:
  void Create() override {}
  // In place: the navigator lies inside a control's own frame.
  virtual void Create(IcxNavigatorOwner* owner, bool inPlace);

  // Takes the room there is and answers what it has used of it, at least what it needs.
  void Calculate(int& width, int& height, bool useImageHeight);
  void Update();
  void MakeDirty() { isDirty_ = true; }
  // Repaints those buttons whose state is another now.
  void UpdateButtonsEnabled();
  void Paint();
  TcxNavigatorButton* ButtonAt(TPoint point);  // or nil

  void MouseDown(int x, int y);
  void MouseMove(int x, int y);  // (-1, -1) when the mouse has left
  void MouseUp(int x, int y);

 protected:
  void Destroy() override;

 private:
  static constexpr int kHintDelay = 500;  // milliseconds

  struct ButtonPlace {
    TcxNavigatorButton* button;
    TRect rect;
    bool enabled;
  };
  struct Panel {
    TRect rect;
    std::string text;
  };

  IcxNavigatorInfoPanel* InfoPanel() const;  // if it is visible
  TSize PanelSize(const std::string& text) const;
  TcxPainterClass Painter() const;
  TSize ImageSize(const TcxNavigatorButton* button) const;
  TSize ButtonSize(const TcxNavigatorButton* button, bool useImageHeight) const;
  // Nil when there is none.
  ButtonPlace* Find(const TcxNavigatorButton* button);
  ButtonPlace* FindAt(TPoint point);
  TcxNavigatorButton* FocusedButton() const;

  TcxButtonState StateOf(const ButtonPlace& place) const;
  void PaintButton(TcxCanvas* canvas, int position);
  void PaintPanel(TcxCanvas* canvas, IcxNavigatorInfoPanel* panel);
  void InvalidateButton(const TcxNavigatorButton* button);
  void UpdateSelected();

  void RepeatPress(TObject* sender);
  void HintIsDue(TObject* sender) { ShowHint(!hint_); }
  void ShowHint(bool show);

  IcxNavigatorOwner* owner_ = nullptr;
  std::vector<ButtonPlace> places_;  // of the visible ones
  Panel panel_;
  ObjectLink<TcxNavigatorButton> hot_;
  ObjectLink<TcxNavigatorButton> pressed_;
  ObjectLink<TcxNavigatorButton> focused_;
  TcxTimer* pressTimer_ = nullptr;
  TcxTimer* hintTimer_ = nullptr;
  ObjectLink<THintWindow> hint_;
  bool inPlace_ = false;
  bool isDirty_ = true;
  bool isSelected_ = false;
  bool panelPressed_ = false;
};

// The navigators that show a control's data; the control tells them when its state has changed.
class TcxNavigatorControlNotifier : public TObject {
  CLASS(TcxNavigatorControlNotifier, TObject)
 public:
  void AddNavigator(TcxNavigatorViewInfo* navigator) { navigators_.emplace_back(navigator); }
  void RefreshNavigators();

 private:
  std::vector<ObjectLink<TcxNavigatorViewInfo>> navigators_;
};
