#include "ContainerRules.h"

#include "ContainerBorders.h"
#include "Office11Colors.h"
#include "TcxCustomLookAndFeelPainter.h"

TcxContainerState ContainerStateOf(const TcxContainerSituation& situation) {
  if (!situation.enabled) return {cxcsDisabled};
  if (situation.designing) return {cxcsNormal};
  TcxContainerState state{situation.focused ? cxcsActive : cxcsNormal};
  state.Put(cxcsHot, situation.hot);
  return state;
}

TcxHotTrackState HotTrackStateOf(const TcxContainerStyle* active, TcxContainerState state) {
  if (!active->HotTrack()) return htsOff;
  return state.Has(cxcsActive) || state.Has(cxcsHot) ? htsHot : htsCold;
}

TcxContainerBorderStyle GetShownBorderStyle(const TcxContainerStyle* normal,
                                            const TcxContainerStyle* active, bool isNative) {
  if (isNative) return normal->BorderStyle();
  const TcxContainerBorderStyle style = active->BorderStyle();
  // These two differ in their colour only.
  return style == cbsUltraFlat || style == cbsOffice11 ? cbsSingle : style;
}

TRect GetContainerBorderExtent(const TcxContainerStyle* normal, const TcxContainerStyle* active,
                               TcxContainerBorderStyle shownStyle, bool isNative, bool hasShadow) {
  int width = 2;
  TcxBorders edges = cxBordersAll;
  if (!active->TransparentBorder()) {
    if (!active->IsBorderDrawn() || (isNative && normal->BorderStyle() == cbsNone)) {
      width = 0;
    } else if (!isNative) {
      width = GetContainerBorderWidthForPainter(shownStyle, active->LookAndFeel()->SkinPainter());
      edges = active->Edges();
    }
  }
  const int shadow = hasShadow ? kContainerShadowWidth : 0;
  return {edges.Has(bLeft) ? width : 0, edges.Has(bTop) ? width : 0,
          (edges.Has(bRight) ? width : 0) + shadow, (edges.Has(bBottom) ? width : 0) + shadow};
}

TColor GetContainerBorderColor(const TcxContainerStyle* active, TcxPainterClass skin,
                               TcxContainerState state, bool isDesigning) {
  const bool highlighted = state.Has(cxcsActive) || (state.Has(cxcsHot) && active->HotTrack()) ||
                           (isDesigning && !state.Has(cxcsDisabled));
  const TColor ofSkin = skin ? skin->EditorBorderColor(highlighted) : TColor{clDefault};
  if (ofSkin != clDefault) return ofSkin;
  const TcxContainerBorderStyle style = active->BorderStyle();
  if (style != cbsUltraFlat && style != cbsOffice11) return active->BorderColor();
  if (!highlighted) return clBtnShadow;
  return style == cbsOffice11 ? Office11Colors()[ocSelectedFrame] : clHighlight;
}

TColor GetContainerBackgroundColor(const TcxContainerStyle* active,
                                   const TcxContainerViewInfo& info) {
  COLORREF fill = 0;
  if (info.NativeStyle && info.ContainerState.Has(cxcsDisabled) &&
      !active->IsValueAssigned(csvColor) &&
      GetThemeColor(CachedThemeHandle(info.ThemedObjectType), info.NativePart, info.NativeState,
                    TMT_FILLCOLOR, fill))
    return static_cast<TColor>(fill);
  return active->Color();
}
