#pragma once

#include <array>

#include "CopyPublished.h"
#include "TdxStatusBarPanelStyle.h"

class TdxStatusBarKeyboardStateNotifier;

NAMED_ENUM(TdxStatusBarKeyboardState, dxksCapsLock, dxksNumLock, dxksScrollLock, dxksInsert)
using TdxStatusBarKeyboardStates = Set<TdxStatusBarKeyboardState>;

// How a key that can be toggled shows its state.
class TdxStatusBarKeyStateAppearance : public TPersistent {
  SETTINGS_CLASS(TdxStatusBarKeyStateAppearance, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TdxStatusBarKeyboardState key, TColor activeColor);

  int Code() const { return code_; }  // of the virtual key
  TColor ActiveFontColor() const { return activeFontColor_; }
  void SetActiveFontColor(TColor value) { Put(activeFontColor_, value); }
  TColor InactiveFontColor() const { return inactiveFontColor_; }
  void SetInactiveFontColor(TColor value) { Put(inactiveFontColor_, value); }
  const std::string& ActiveCaption() const { return activeCaption_; }
  void SetActiveCaption(const std::string& value) { Put(activeCaption_, value); }
  const std::string& InactiveCaption() const { return inactiveCaption_; }
  void SetInactiveCaption(const std::string& value) { Put(inactiveCaption_, value); }
  int GetKeyCellWidth(TcxCanvas* canvas) const;
  TNotifyEvent OnChange;

 private:
  template <class T>
  void Put(T& field, const T& value) {
    field = value;
    OnChange(this);
  }
  int code_ = 0;
  TColor activeFontColor_ = clWindowText;
  TColor inactiveFontColor_ = clBtnShadow;
  std::string activeCaption_;
  std::string inactiveCaption_;
};

// Whether Caps Lock and its like are on.
class TdxStatusBarKeyboardStatePanelStyle : public TdxStatusBarPanelStyle {
  PUBLISHED_CLASS(TdxStatusBarKeyboardStatePanelStyle, TdxStatusBarPanelStyle)
 public:
  void Create(TdxStatusBarPanel* panel) override;

  TdxStatusBarKeyboardStates KeyboardStates() const { return states_; }
  void SetKeyboardStates(TdxStatusBarKeyboardStates value) { Put(states_, value); }
  // One border around all keys, in place of one around each.
  bool FullRect() const { return fullRect_; }
  void SetFullRect(bool value);
  template <TdxStatusBarKeyboardState Key>
  TdxStatusBarKeyStateAppearance* KeyAppearance() const {
    return appearances_[Key];
  }
  template <TdxStatusBarKeyboardState Key>
  void SetKeyAppearance(TdxStatusBarKeyStateAppearance* value) {
    appearances_[Key]->Assign(value);
  }

  bool IsSizable() override { return false; }
  bool DrawsOwnBorders() override { return !fullRect_; }
  int GetContentMinWidth() override;
  void DrawContent(TcxCanvas* canvas, TRect rect, ClassRef<TdxStatusBarPainter> painter) override;

 protected:
  void Destroy() override;
  void AssignFrom(TdxStatusBarPanelStyle* source) override;
  void RestoreDefaults() override;

 private:
  std::vector<TdxStatusBarKeyStateAppearance*> ShownKeys() const;
  void DrawKey(TcxCanvas* canvas, TRect rect, TdxStatusBarKeyStateAppearance* key,
               ClassRef<TdxStatusBarPainter> painter);
  void AppearanceChanged(TObject* sender) { StyleChanged(); }

  TdxStatusBarKeyboardStateNotifier* notifier_ = nullptr;
  std::array<TdxStatusBarKeyStateAppearance*, 4> appearances_{};
  TdxStatusBarKeyboardStates states_{dxksCapsLock, dxksNumLock, dxksScrollLock, dxksInsert};
  bool fullRect_ = false;
};
