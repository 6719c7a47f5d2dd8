#pragma once

#include <functional>

#include "TCustomForm.h"

class TTreeNode;
class TcxCustomDataController;
class TcxCustomGridRecord;
class TdxCustomRibbon;

// A form whose parts can tell a test what a program hears: "OnClick = Hear".
class TTypingForm : public TForm {
  PUBLISHED_CLASS(TTypingForm, TForm)
 public:
  std::function<void()> onTold;   // a new value of the field
  std::function<void()> onHeard;  // what somebody does elsewhere

  void Tell(TObject*) { Run(onTold); }
  void TellRecord(TcxCustomDataController*, int, int) { Run(onTold); }
  void Hear(TObject*) { Run(onHeard); }
  void HearNode(TObject*, TTreeNode*) { Run(onHeard); }
  void HearQuestion(TObject*, bool&) { Run(onHeard); }
  void HearRecord(TObject*, TcxCustomGridRecord*, TcxCustomGridRecord*, bool) { Run(onHeard); }
  void HearTab(TdxCustomRibbon*) { Run(onHeard); }

 private:
  static void Run(const std::function<void()>& deed) {
    if (deed) deed();
  }
};
