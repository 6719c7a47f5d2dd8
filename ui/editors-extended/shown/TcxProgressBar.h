#pragma once

#include "TcxCustomShownEdit.h"
#include "TcxProgressAnimation.h"
#include "TcxProgressBarView.h"
#include "TextFilterHelpers.h"

// Shows a number as a bar. Nobody edits it.
class TcxCustomProgressBar : public TcxCustomShownEdit {
  CLASS(TcxCustomProgressBar, TcxCustomShownEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomProgressBarProperties)
  TcxCustomProgressBarViewInfo* ViewInfo() const {
    return static_cast<TcxCustomProgressBarViewInfo*>(Inherited::ViewInfo());
  }

  double Position() { return ViewInfo()->Position; }
  void SetPosition(double value);
  bool IsAnimated() const { return animation_ && animation_->IsRunning(); }

  std::string GetDisplayText() override;
  void RefreshDisplayValue() override;
  void Loaded() override;

 protected:
  void Initialize() override;
  void Destroy() override;
  // A line of text says how high a lying bar is; nothing says how long an upright one is.
  bool CanAutoSizeEdit() override {
    return Inherited::CanAutoSizeEdit() && ActiveProperties()->Orientation() == cxorHorizontal;
  }
  void ActivePropertiesChanged(TObject* sender) override;
  void Paint() override;
  TcxContainerStyleValues GetUnpublishedStyleValues() const override;
  // A value outside of the range becomes its end.
  virtual void ClampEditValue();
  virtual void ClampEditValueIfStandalone();
  bool IsPositionStored() { return Position() != 0; }

 private:
  TcxProgressAnimation* animation_ = nullptr;
  bool isClamping_ = false;
};

class TcxProgressBar : public TcxCustomProgressBar {
  PUBLISHED_CLASS(TcxProgressBar, TcxCustomProgressBar)
 public:
  OWN_PROPERTIES(TcxProgressBarProperties)
};

// Filters enter the number within its bounds.
class TcxFilterProgressBarHelper : public TcxFilterSpinEditHelper {
  CLASS(TcxFilterProgressBarHelper, TcxFilterSpinEditHelper)
 public:
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
};
