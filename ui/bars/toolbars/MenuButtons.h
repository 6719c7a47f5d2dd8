#pragma once

#include <array>
#include <optional>

#include "BarTypes.h"
#include "Rect.h"
#include "TObject.h"

class TdxBarControl;
class TdxBarControlMDIButtonFadingHelper;

// The buttons at the end of a main menu: those of a child window that fills the form, or the close
// button to which the program gives a meaning.
class MenuButtons : public TObject {
  CLASS(MenuButtons, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarControl* control);

  // Along the bar and across it; empty when there are none.
  TSize Extent(bool isVertical) const;
  // In the bar's client area.
  TRect RectOf(BarMdiButton button) const;
  void Paint() const;
  void Invalidate(BarMdiButton button) const;

  // --- Mouse; a button acts when it is released where it was pressed ---
  void MouseMoved(TPoint point);
  void MouseLeft() { SetHot({}); }
  bool IsPressed() const { return pressed_.has_value(); }
  // False beside them.
  bool Press(TPoint point);
  void Release();
  void Cancel();

 protected:
  void Destroy() override;

 private:
  using Button = std::optional<BarMdiButton>;
  bool Has(BarMdiButton button) const;
  bool IsEnabled(BarMdiButton button) const;
  BarButtonState StateOf(BarMdiButton button) const;
  Button At(TPoint point) const;
  void SetHot(Button value);
  int PlaceAcross(int thickness, int buttonsStart) const;

  TdxBarControl* control_ = nullptr;
  std::array<TdxBarControlMDIButtonFadingHelper*, 3> fading_{};  // by button
  Button hot_;
  Button pressed_;
};
