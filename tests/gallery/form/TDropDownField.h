#pragma once

#include "TcxContainer.h"

class TListPopup;

// A field that shows what was chosen from its list; a press, F4 or an arrow key opens it.
class TDropDownField : public TcxContainer {
  CLASS(TDropDownField, TcxContainer)
 public:
  void Create(TComponent* owner) override;

  TListPopup* Popup = nullptr;
  const std::string& Text() const { return text_; }
  void SetText(const std::string& value);

  bool HasPopupWindow() const override;
  bool HasFocus() override { return HasPopupWindow() || Inherited::HasFocus(); }

 protected:
  void Destroy() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void Paint() override;

 private:
  void Open();
  void ListMouseUp(TObject* sender, TMouseButton button, TShiftState shift, int x, int y);
  void PopupClosed(TObject* sender);

  std::string text_;
};
