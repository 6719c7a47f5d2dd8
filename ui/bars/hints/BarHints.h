#pragma once

#include <string>

#include "ObjectLink.h"
#include "TObject.h"

class TcxTimer;
class TdxBarHintWindow;
class TdxBarManager;

// When the hint of an item shows and goes: after the mouse has rested on it, at once when another
// one is there or was a moment ago. One for all managers.
class BarHints : public TObject {
  CLASS(BarHints, TObject)
 public:
  void Create() override;

  // An object that is no IdxBarScreenTipProvider brings its text; a text needs no object.
  void Show(TdxBarManager* manager, const std::string& text, TObject* object);
  void Hide();
  bool IsOf(const TObject* object) const { return object && object_ == object; }
  // One that is still to come asks for its text then.
  bool IsAsShown(const std::string& text) const { return !IsShown() || text == shownText_; }
  // What takes the place of the object has the hint from now on; with nil it goes.
  void GoOnWith(TObject* object) {
    object_ = object;
    HideOrphan();
  }
  // Something that may have shown one has ended.
  void HideOrphan() {
    if (IsShown() && IsOrphan()) Hide();
  }
  bool IsShown() const;
  // How long the mouse has to rest.
  int GetShowPause() const;

 protected:
  void Destroy() override;

 private:
  void Tick(TObject* sender);
  void ShowNow();
  void Wait(int milliseconds);
  bool IsOrphan() const { return !manager_ || (hasObject_ && !object_); }

  TdxBarHintWindow* window_ = nullptr;
  TcxTimer* timer_ = nullptr;
  ObjectLink<TdxBarManager> manager_;
  ObjectLink<TObject> object_;
  std::string text_;
  std::string shownText_;
  std::int64_t hiddenAt_ = 0;
  bool hasObject_ = false;
};

// Nil once the unit has stopped.
BarHints* GetBarHints();
void StartBarHints();
void StopBarHints();
