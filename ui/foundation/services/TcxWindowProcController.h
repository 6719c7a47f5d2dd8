#pragma once

#include <vector>

#include "TControl.h"

class TcxWindowProcChain;

// One hook. Its handler gets the window's messages before all older ones.
class TcxWindowProcLinkedObject : public TObject {
  CLASS(TcxWindowProcLinkedObject, TObject)
 private:
  friend class TcxWindowProcChain;
  TcxWindowProcChain* chain_ = nullptr;
  TcxWindowProcLinkedObject* older_ = nullptr;
  TWndMethod handler_;
};

// Lets objects see the messages of controls and windows that are not theirs. A handler passes on
// what it does not keep, with CallPreviousWindowProc. Hooks go in any order, also inside their own
// handler; with the last one the window gets its own procedure back.
class TcxWindowProcController : public TObject {
  CLASS(TcxWindowProcController, TObject)
 public:
  // Nil when there is nothing to hook.
  TcxWindowProcLinkedObject* AddWindowProcForControl(TControl* control, TWndMethod handler);
  TcxWindowProcLinkedObject* AddWindowProcForHandle(HWND window, TWndMethod handler);
  // Takes nil, and clears the variable.
  void RemoveWindowProc(TcxWindowProcLinkedObject*& link);

 protected:
  void Destroy() override;

 private:
  TcxWindowProcLinkedObject* AddWindowProc(TControl* control, HWND window, TWndMethod handler);
  std::vector<TcxWindowProcChain*> chains_;
};

void CallPreviousWindowProc(TcxWindowProcLinkedObject* link, TMessage& message);

// Nil once the unit has stopped.
TcxWindowProcController* GetWindowProcController();
void StartWindowProcController();
void StopWindowProcController();
