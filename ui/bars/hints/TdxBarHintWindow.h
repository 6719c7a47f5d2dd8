#pragma once

#include "TcxBaseHintWindow.h"

class TcxCanvas;
class TdxBarCustomHintViewInfo;
class TdxBarManager;

// Shows the hints of bars; what is in it is its view info's.
class TdxBarHintWindow : public TcxBaseHintWindow {
  CLASS(TdxBarHintWindow, TcxBaseHintWindow)
 public:
  void Create(TComponent* owner) override;

  // About an item or something else on a bar. False: there is nothing to show.
  bool ShowBarHint(TdxBarManager* manager, TObject* object, const std::string& text,
                   const std::string& shortCut);
  void HideBarHint();
  bool IsShown() const { return viewInfo_; }
  int GetShowPause() const { return isScreenTip_ ? 900 : 1000; }
  int GetHideTimeout() const { return isScreenTip_ ? 200'000 : 10'000; }
  void PaintPlainHint() { Inherited::Paint(); }

 protected:
  void FreeParts() override;
  void Paint() override;
  void EnableRegion() override;

 private:
  TcxCanvas* canvas_ = nullptr;
  TdxBarCustomHintViewInfo* viewInfo_ = nullptr;
  bool isScreenTip_ = false;
};
