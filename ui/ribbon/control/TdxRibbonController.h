#pragma once

#include <array>

#include "ControlTypes.h"
#include "IdxBarScreenTipProvider.h"
#include "ObjectLink.h"
#include "RibbonTypes.h"
#include "TdxRibbonFadingHelper.h"
#include "TdxRibbonTab.h"

class TcxTimer;
class TdxBarScreenTip;

// Turns mouse and keys over the ribbon into what they mean. Points are the ribbon's.
class TdxRibbonController : public TObject, public virtual IdxBarScreenTipProvider {
  CLASS(TdxRibbonController, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon);

  // --- Input ---
  virtual void MouseDown(TMouseButton button, TShiftState shift, TPoint point);
  virtual void MouseMove(TShiftState shift, TPoint point);
  virtual void MouseUp(TMouseButton button, TShiftState shift, TPoint point);
  virtual void MouseLeave();
  virtual void CancelMode();
  // To the next or the previous tab; False at the end of the row.
  virtual bool MouseWheel(bool down);
  // By wheel or keys: the program hears of what is typed first.
  void ChangeTab(TdxRibbonTab* tab);
  // The help button, or one of a child window's.
  virtual void Click(RibbonPart part);
  virtual void KeyDown(std::uint16_t key, TShiftState shift) { HideHint(); }

  // --- State ---
  RibbonPart HotPart() const { return hotPart_; }
  RibbonPart PressedPart() const { return pressedPart_; }
  // The scroll button that is held.
  RibbonPart ScrollingPart() const { return scrollingPart_; }
  TdxRibbonTab* HotTab() const { return hotTab_.Get(); }
  void SetPressedPart(RibbonPart value);
  TdxRibbonFadingHelper* Fading(RibbonPart part) const {
    return fading_.at(static_cast<std::size_t>(part));
  }

  virtual void HideHint();
  void ResetHint();

  // --- IdxBarScreenTipProvider ---
  bool PrepareHint(std::string& text, std::string& shortCut) override;
  TdxBarCustomHintViewInfo* CreateHintViewInfo(const std::string& text,
                                               const std::string& shortCut) override;
  bool IsEnabled() override { return true; }
  TPoint GetHintPosition(TPoint cursor, int hintHeight) override;

 protected:
  void Destroy() override;
  virtual bool CanMinimizeByDoubleClick(const RibbonHit& hit);
  virtual bool IgnoresMouseMove();

 private:
  void PressTab(const RibbonHit& hit, TMouseButton button, TShiftState shift);
  void PressApplicationButton(TShiftState shift);
  void PressBesideTabs(TPoint point);
  void PressContext(TShiftState shift);
  void SetHotPart(RibbonPart value);
  void SetHotTab(TdxRibbonTab* value);
  void BeginScrolling(RibbonPart part);
  void EndScrolling();
  void Scroll(bool isFirstStep);
  void ScrollTick(TObject* sender);
  void UpdateHint(const RibbonHit& hit);
  TdxBarScreenTip* HintScreenTip() const;

  TdxCustomRibbon* ribbon_ = nullptr;
  TcxTimer* scrollTimer_ = nullptr;
  std::array<TdxRibbonFadingHelper*, 12> fading_{};
  ObjectLink<TdxRibbonTab> hotTab_;
  ObjectLink<TdxRibbonContext> pressedContext_;
  RibbonPart hintPart_ = RibbonPart::None;
  ObjectLink<TdxRibbonTab> hintTab_;
  ObjectLink<TdxRibbonContext> hintContext_;
  RibbonPart hotPart_ = RibbonPart::None;
  RibbonPart pressedPart_ = RibbonPart::None;
  RibbonPart scrollingPart_ = RibbonPart::None;
  bool lastPressChangedTab_ = false;
};
