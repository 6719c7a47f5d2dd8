#pragma once

#include <unordered_map>
#include <vector>

#include "ControlTypes.h"
#include "Desktop.h"
#include "Input.h"
#include "Published.h"
#include "SystemMetrics.h"
#include "TComponent.h"

class TCustomForm;
class TFont;
class TWinControl;

// What all forms share: cursors, monitors, the active form.
class TScreen : public TComponent {
  CLASS(TScreen, TComponent)
 public:
  void Create(TComponent* owner) override;

  // Overrides every control's cursor at once while it is not crDefault.
  TCursor Cursor() const { return cursor_; }
  void SetCursor(TCursor value);
  HCURSOR Cursors(TCursor id) const;
  // Nil empties the place.
  void SetCursors(TCursor id, HCURSOR value);
  // Shows the right cursor for where the mouse is, without a move.
  void RefreshCursor();

  int FormCount() const { return static_cast<int>(forms_.size()); }
  TCustomForm* Forms(int index) const;
  std::vector<TCustomForm*> ShownForms() const;
  TCustomForm* ActiveForm() const;
  TWinControl* ActiveControl() const;
  int Width() const;
  int Height() const;
  static int PixelsPerInch();
  TFont* MenuFont() const { return menuFont_; }
  TFont* HintFont() const { return hintFont_; }

 protected:
  void Destroy() override;

 private:
  friend class TCustomForm;
  void AddForm(TCustomForm* form) { forms_.push_back(form); }
  void RemoveForm(TCustomForm* form) { std::erase(forms_, form); }

  std::vector<TCustomForm*> forms_;
  std::unordered_map<TCursor, HCURSOR> cursors_;
  TFont* menuFont_ = nullptr;
  TFont* hintFont_ = nullptr;
  TCursor cursor_ = crDefault;
};

TScreen* Screen();

// The mouse as a device.
struct TMouse {
  int DragThreshold() const;
  int WheelScrollLines() const { return 3; }
  bool WheelPresent() const { return true; }
  TPoint CursorPos() const;
};
inline constexpr TMouse Mouse;

// "crHandPoint" and the like in stored forms.
extern const Identifiers kCursorNames;
