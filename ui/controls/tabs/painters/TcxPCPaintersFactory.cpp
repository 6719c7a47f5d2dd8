#include "TcxPCPaintersFactory.h"

#include <algorithm>

#include "TabStrings.h"
#include "TdxStream.h"

namespace {
TcxPCPaintersFactory* factory = nullptr;
}

TcxPCPaintersFactory* PCPaintersFactory() {
  return factory;
}

void RegisterPainterClass(TcxPCPainterClass painter) {
  if (!factory) factory = New<TcxPCPaintersFactory>();
  auto& classes = factory->classes_;
  if (std::find(classes.begin(), classes.end(), painter) == classes.end())
    classes.push_back(painter);
}

void UnregisterPainterClass(TcxPCPainterClass painter) {
  if (!factory) return;
  std::erase(factory->classes_, painter);
  if (factory->classes_.empty()) Free(factory);
}

TcxPCPainterClass TcxPCPaintersFactory::GetPainterClassByStyleID(TcxPCStyleID id) const {
  for (const TcxPCPainterClass painter : classes_)
    if (painter->GetStyleID() == id) return painter;
  return {};
}

TcxPCStyleID TcxPCPaintersFactory::GetStyleIDByLookAndFeel(
    const TcxLookAndFeel* lookAndFeel) const {
  for (auto at = classes_.rbegin(); at != classes_.rend(); ++at)
    if ((*at)->IsLookAndFeelStyle(lookAndFeel)) return (*at)->GetStyleID();
  return -1;
}

TcxPCStyleID TcxPCPaintersFactory::GetDefaultStyleID(const TcxLookAndFeel* lookAndFeel) const {
  if (classes_.empty())
    throw EdxException("TcxPCPaintersFactory.GetDefaultStyleID: " +
                       ResourceStringText(scxPCNoRegisteredStyles));
  for (auto at = classes_.rbegin(); at != classes_.rend(); ++at)
    if ((*at)->IsDefaultForLookAndFeel(lookAndFeel)) return (*at)->GetStyleID();
  return classes_.front()->GetStyleID();
}

TcxPCCustomPainter* TcxPCPaintersFactory::GetPainterInstance(TcxPCPainterClass painter,
                                                             TcxCustomTabControl* control) const {
  if (!painter)
    throw EdxException("TcxPCPaintersFactory.GetPainterInstance: " +
                       ResourceStringText(scxPCPainterClassError));
  return painter.New(control);
}
