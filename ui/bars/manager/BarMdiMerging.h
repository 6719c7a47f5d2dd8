#pragma once

#include "BarTypes.h"
#include "ObjectLink.h"
#include "TObject.h"
#include "WindowTypes.h"

class TSystemMenuSubItem;
class TdxBar;
class TdxBarManager;

// What became of a child window of the form: the arguments of the manager's MDIStateHandlers.
enum class BarMdiChange : std::uint8_t { Activated, Deactivated, Resized };
struct BarMdiEvent {
  BarMdiChange change;
  HWND child;
};

// The windows inside a form, each with bars of its own. The main menu of the one in front joins
// that of the form while it fills the form; its system menu comes first.
class BarMdiMerging : public TObject {
  CLASS(BarMdiMerging, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  // Something happened to the child windows; it is looked at once that is through.
  void ChildrenChanged();
  void Update();
  // Whether the window is one of them.
  static bool IsChild(HWND window);
  HWND ActiveChild() const { return activeChild_; }
  // To the one in front.
  void Command(BarMdiButton button) const;

 private:
  HWND FindActiveChild() const;
  void Tell(BarMdiChange change, HWND child);
  void ShowSystemMenu(HWND child);
  void MergeMenus(TdxBar* menu, TdxBarManager* child, bool merges);

  TdxBarManager* manager_ = nullptr;
  HWND activeChild_;
  ObjectLink<TSystemMenuSubItem> systemMenu_;
};
