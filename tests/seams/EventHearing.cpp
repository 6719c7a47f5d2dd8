#include "EventHearing.h"

#include "TChart.h"
#include "TSeamsForm.h"
#include "TcxButton.h"
#include "TcxComboBox.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxPageControl.h"
#include "TcxTabSheet.h"
#include "TdxBarCombo.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"

namespace {

template <class T>
void Answer(T&&) {}
void Answer(bool& value) {
  if (TSeamsForm::onQuestion) value = TSeamsForm::onQuestion(value);
}

template <class E>
struct Hearing;
template <class... Args>
struct Hearing<Event<void(Args...)>> {
  static void Hear(TObject* form, Args... args) {
    static_cast<TSeamsForm*>(form)->Hear(nullptr);
    (Answer(std::forward<Args>(args)), ...);
  }
  static MethodValue For(TSeamsForm* form) {
    return Event<void(Args...)>(form, &Hear).ToMethodValue();
  }
};

template <class... Events>
MethodValue Find(const char* signature, TSeamsForm* form) {
  MethodValue found;
  ((Events::Signature() == signature ? void(found = Hearing<Events>::For(form)) : void()), ...);
  return found;
}

}  // namespace

MethodValue HearingOf(const char* signature, TSeamsForm* form) {
  return Find<TDragDropEvent, TDragOverEvent, TMouseEvent, TMouseMoveEvent, TContextPopupEvent,
              decltype(TControl::OnStartDrag)::Value, decltype(TControl::OnStartDock)::Value,
              decltype(TWinControl::OnDockOver)::Value, decltype(TWinControl::OnDockDrop)::Value,
              decltype(TWinControl::OnGetSiteInfo)::Value, decltype(TWinControl::OnUnDock)::Value,
              TKeyEvent, TKeyPressEvent, TCloseQueryEvent, TCloseEvent, TcxEditButtonClickEvent,
              TcxEditClosePopupEvent, TcxNewLookupDisplayTextEvent, TcxPageChangingEvent,
              TcxEditValidateEvent, TMouseWheelEvent, TMouseWheelUpDownEvent, TCanResizeEvent,
              TcxTabChangingEvent, TcxButtonDropDownMenuPopupEvent, TcxButtonGetDrawParamsEvent,
              TdxBarMergeEvent, TdxBarCanDockingEvent, TdxBarGetDropDownWindowEvent, TChartClick,
              TdxRibbonTabChangingEvent, TdxRibbonApplicationButtonClickEvent, TdxBarEvent,
              TdxBarItemLinkEvent, TdxBarClickItemEvent, TdxBarShowPopupEvent, TdxRibbonEvent>(
      signature, form);
}
