#include "Hints.h"

#include <algorithm>
#include <sstream>

#include "TCanvas.h"
#include "TScreen.h"
#include "WindowRoutines.h"

namespace {

TRect BoundsInClientArea(TControl* control) {
  TRect rect = control->BoundsRect();
  TPoint origin;
  if (control->Parent())
    origin = control->Parent()->ClientOrigin();
  else if (auto* window = Cast<TWinControl>(control))
    ClientToScreen(window->ParentWindow(), origin);
  const TPoint client = control->ClientOrigin();
  OffsetRect(rect, origin.X - client.X, origin.Y - client.Y);
  return rect;
}

void UseHintWindow(THintWindow*& window, const THintInfo& info) {
  const ClassRef<THintWindow> wanted =
      info.HintWindowClass ? info.HintWindowClass : HintWindowClass;
  if (window && window->ClassType() == wanted) return;
  Free(window);
  window = wanted.New(Application());
  window->SetColor(info.HintColor);
}

int WidestLine(THintWindow* window, const std::string& text) {
  window->Canvas()->Font()->Assign(window->Font());
  int width = 0;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);)
    width = std::max(width, window->Canvas()->TextWidth(line));
  return width;
}

}  // namespace

bool CalculateHintInfo(THintInfo& info, THintWindow*& window, TControl* control, void* data,
                       TRect& rect, const std::string& hint) {
  info.HintControl = control;
  info.HintWindowClass =
      window ? ClassRef<THintWindow>(window->ClassType().Info()) : ClassRef<THintWindow>();
  info.HintPos = {rect.Left, rect.Top};
  info.HintMaxWidth = Screen()->Width();
  info.HintColor = Application()->HintColor();
  info.CursorPos = control->ScreenToClient(GetMouseCursorPosition());
  info.CursorRect = BoundsInClientArea(control);
  info.ReshowTimeout = 0;
  info.HideTimeout = Application()->HintHidePause();
  info.HintStr = hint;
  info.HintData = data;
  if (!Application()->OnShowHint) return true;

  bool canShow = true;
  Application()->OnShowHint(info.HintStr, canShow, info);
  if (!canShow || info.HintStr.empty()) return canShow;
  UseHintWindow(window, info);
  window->SetBiDiMode(control->BiDiMode());
  rect = window->CalcHintRect(info.HintMaxWidth, info.HintStr, info.HintData);
  OffsetRect(rect, info.HintPos);
  if (window->UseRightToLeftAlignment()) OffsetRect(rect, -WidestLine(window, info.HintStr) - 5, 0);
  return true;
}
