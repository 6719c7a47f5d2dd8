#include "TcxPCPaintersFactory.h"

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
  const TcxPCPainterClass taken = factory->GetPainterClassByStyleID(painter->GetStyleID());
  if (taken == painter) return;
  if (taken)
    throw EdxException("The tab style " + std::to_string(painter->GetStyleID()) + " is " +
                       std::string(taken.Name()) + "'s already.");
  factory->classes_.push_back(painter);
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
