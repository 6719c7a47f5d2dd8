#include "EventHearing.h"

#include "ControlTypes.h"
#include "EditTypes.h"
#include "Event.h"
#include "GraphicClassChoice.h"
#include "TChart.h"
#include "TChartAxis.h"
#include "TChartLegend.h"
#include "TChartSeries.h"
#include "TCustomAxisPanel.h"
#include "TCustomChart.h"
#include "TCustomForm.h"
#include "TCustomSeries.h"
#include "TCustomTeePanel.h"
#include "TCustomTreeView.h"
#include "TLegendParts.h"
#include "TListBox.h"
#include "TPageControl.h"
#include "TSeamsForm.h"
#include "TcxButton.h"
#include "TcxCheckListBox.h"
#include "TcxComboBoxProperties.h"
#include "TcxCustomCalculator.h"
#include "TcxCustomDataController.h"
#include "TcxCustomSpinEditProperties.h"
#include "TcxCustomTabControl.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataSummary.h"
#include "TcxDataSummaryItems.h"
#include "TcxGridTableView.h"
#include "TcxImage.h"
#include "TcxImageProperties.h"
#include "TcxListBox.h"
#include "TcxLookAndFeel.h"
#include "TcxMRUEdit.h"
#include "TcxNavigatorButtons.h"
#include "TcxOwnedInterfacedCollection.h"
#include "TcxPageControl.h"
#include "TcxScrollBar.h"
#include "TcxStringList.h"
#include "TcxTextEditProperties.h"
#include "TdxBarApplicationMenuExtraPane.h"
#include "TdxBarCombo.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenuLinks.h"
#include "TdxBarSpinEdit.h"
#include "TdxBarSubItem.h"
#include "TdxBarTreeViewCombo.h"
#include "TdxCustomRibbon.h"
#include "TdxStatusBarPanel.h"
#include "TdxStatusBarTextPanelStyle.h"

namespace {

template <class T>
void Answer(T&&) {}
void Answer(bool& value) {
  if (TSeamsForm::onQuestion) value = TSeamsForm::onQuestion(value);
}

template <class Sender, class... Args>
TObject* SenderOf(const Sender& sender, const Args&...) {
  if constexpr (std::is_convertible_v<Sender, TObject*>)
    return sender;
  else
    return nullptr;
}

template <class E>
struct Hearing;
template <class... Args>
struct Hearing<Event<void(Args...)>> {
  static void Hear(TObject* form, Args... args) {
    static_cast<TSeamsForm*>(form)->Hear(SenderOf(args...));
    (Answer(std::forward<Args>(args)), ...);
  }
};

template <class... All>
struct Events {
  static void Find(const char* signature, MethodValue& found) {
    ((All::Signature() == signature
          ? void(found = All(nullptr, &Hearing<All>::Hear).ToMethodValue())
          : void()),
     ...);
  }
};

using OfControls =
    Events<TCloseEvent, TCloseQueryEvent, TContextPopupEvent, TDragDropEvent, TDragOverEvent,
           TDrawItemEvent, TEndDragEvent, TKeyEvent, TKeyPressEvent, TLBFindDataEvent,
           TLBGetDataEvent, TLBGetDataObjectEvent, TMeasureItemEvent, TMouseEvent, TMouseMoveEvent,
           TMouseWheelEvent, TMouseWheelUpDownEvent, TNotifyEvent, TTVChangedEvent,
           TTVChangingEvent, TTVCollapsingEvent, TTVCompareEvent, TTVExpandedEvent,
           TTVExpandingEvent, TTabChangingEvent, decltype(TControl::OnStartDrag)::Value,
           decltype(TControl::OnStartDock)::Value, decltype(TWinControl::OnDockOver)::Value,
           decltype(TWinControl::OnDockDrop)::Value, decltype(TWinControl::OnGetSiteInfo)::Value,
           decltype(TWinControl::OnUnDock)::Value>;
using OfCharts =
    Events<TAxisDrawLabelEvent, TAxisOnGetLabel, TAxisOnGetNextLabel, TCanResizeEvent,
           TChartAllowScrollEvent, TChartClick, TChartClickAxis, TChartClickSeries,
           TChartClickTitle, TConstrainedResizeEvent, TOnGetLegendPos, TOnGetLegendRect,
           TOnGetLegendText, TSeriesClick, TSeriesClickPointerEvent, TSeriesNotifyEvent,
           TSeriesOnAfterAdd, TSeriesOnBeforeAdd, TSeriesOnClear, TSeriesOnGetMarkText,
           TSymbolDrawEvent, TValidDataSourceEvent, decltype(TCustomTeePanel::OnBeforePrint)>;
using OfEditors =
    Events<TScrollEvent, TcxButtonDropDownMenuPopupEvent, TcxButtonGetDrawParamsEvent,
           TcxCalcButtonClickEvent, TcxCheckStatesToEditValueEvent, TcxClickCheckEvent,
           TcxCollectionChangeEvent, TcxCollectionCompareEvent, TcxDataControllerCompareEvent,
           TcxDataControllerNotifyEvent, TcxDataDetailExpandingEvent,
           TcxDataFilterGetValueListEvent, TcxDataFilterRecordEvent, TcxDataRecordChangedEvent,
           TcxDataRecordEvent, TcxDataSummaryItemGetTextEvent, TcxDrawTabEvent, TcxDrawTabExEvent,
           TcxEditButtonClickEvent, TcxEditDrawItemEvent, TcxEditEditingEvent,
           TcxEditMeasureItemEvent, TcxEditValidateEvent, TcxEditValueToCheckStatesEvent,
           TcxGetTabImageEvent, TcxGridFocusedRecordChangedEvent, TcxImageAssignPictureEvent,
           TcxImageEditGraphicClassEvent, TcxImageGraphicClassEvent, TcxListBoxDrawItemEvent,
           TcxListBoxMeasureItemEvent, TcxLookAndFeelEvent, TcxMRUEditDeleteLookupItemEvent,
           TcxNavigatorButtonClickEvent, TcxNewLookupDisplayTextEvent, TcxPCCanCloseEvent,
           TcxPageChangingEvent, TcxSpinEditGetValueEvent, TcxStringListCompareEvent,
           TcxSummaryEvent, TcxTabChangingEvent, decltype(TcxDataSummary::OnAfterSummary)>;
using OfBars =
    Events<TdxBarCanDockingEvent, TdxBarCheckKeyForDropDownWindowEvent, TdxBarClickItemEvent,
           TdxBarDrawItemEvent, TdxBarEvent, TdxBarExtraPaneGetDisplayTextEvent,
           TdxBarExtraPaneNotifyEvent, TdxBarGetDropDownWindowEvent, TdxBarInPlaceSubItemEvent,
           TdxBarItemLinkEvent, TdxBarMeasureItemEvent, TdxBarMergeEvent, TdxBarMergeItemLinkEvent,
           TdxBarPaintSubMenuBarEvent, TdxBarPopupMenuLinkActionEvent, TdxBarShowPopupEvent,
           TdxBarSpinEditButtonClickEvent, TdxBarTreeViewComboCanSelectNodeEvent,
           TdxRibbonApplicationButtonClickEvent, TdxRibbonClickOutsideEvent, TdxRibbonEvent,
           TdxRibbonTabChangingEvent, TdxRibbonTabGroupNotifyEvent, TdxStatusBarDrawPanelEvent,
           TdxStatusBarTextEvent>;

}  // namespace

MethodValue HearingOf(const Published& event, TSeamsForm* form) {
  MethodValue found;
  OfControls::Find(event.signature, found);
  OfCharts::Find(event.signature, found);
  OfEditors::Find(event.signature, found);
  OfBars::Find(event.signature, found);
  if (!found.function) throw Exception("Nobody hears " + std::string(event.name));
  found.object = form;
  return found;
}
