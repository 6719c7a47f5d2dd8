#include "MessageBox.h"
#include "MessageLoop.h"
#include "PublishedParts.h"
#include "SeamsHandsTest.h"
#include "ShownPopups.h"
#include "TAction.h"
#include "TColorDialog.h"
#include "TPopupMenu.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxImageList.h"
#include "TdxBarPopupMenu.h"

// What a program does between the parts of several areas.
void SeamsHandsTest::ActAcross(TComponent* part, int deed) {
  auto* control = Cast<TWinControl>(part);
  TSeamsForm* any = other && !other->IsDying() && random(2) ? other.Get() : window.Get();
  if (any->ComponentCount() == 0) return;
  TComponent* second = any->Components(random(any->ComponentCount()));
  auto* place = Cast<TWinControl>(second);
  if (part->IsDying() || second->IsDying()) return;
  switch (deed) {
    case 0:
      if (auto* menu = Cast<TPopupMenu>(part)) return menu->Popup(random(700), random(500));
      if (auto* menu = any->Find<TdxBarPopupMenu>()) return menu->Popup(random(700), random(500));
      return;
    case 1:
      for (int i = random(window->ComponentCount()); i < window->ComponentCount(); ++i)
        if (auto* edit = Cast<TcxCustomDropDownEdit>(window->Components(i));
            edit && edit->CanFocus()) {
          const ObjectLink dropped(edit);
          edit->SetFocus();
          if (dropped) dropped->SetDroppedDown(!dropped->DroppedDown());
          return;
        }
      return;
    case 2:
      if (depth > 1) return;
      if (random(2)) return ShowMessage("Really?");
      MakeOwned<TColorDialog>(nullptr)->Execute();
      return;
    case 3:
      if (control && control->HandleAllocated()) control->BeginDrag(random(2));
      return;
    case 4:
      if (!control) return;
      control->SetDragMode(random(2) ? dmAutomatic : dmManual);
      return control->SetDragKind(random(2) ? dkDock : dkDrag);
    case 5:
      if (!control || control == window.Get()) return;
      if (random(3) == 0)
        control->ManualFloat(Bounds(random(600), random(400), 200, 150));
      else if (place && !control->ContainsControl(place))
        control->ManualDock(place);
      return;
    case 6: {
      if (!control || !control->HandleAllocated()) return;
      constexpr std::uint32_t messages[] = {WM_LBUTTONDOWN, WM_LBUTTONUP, WM_KEYDOWN,
                                            WM_CHAR,        WM_CLOSE,     WM_CANCELMODE};
      for (const std::uint32_t message : messages)
        if (random(2)) PostMessage(control->Handle(), message, VK_RETURN);
      if (random(2)) ObjectLife::End(control);
      return;
    }
    case 7:
      if (control && place && control != window.Get() && !control->ContainsControl(place))
        control->SetParent(place);
      return;
    case 8: {
      auto* images = Cast<TcxImageList>(window->FindComponent("Images"));
      if (images && random(2)) images->Clear();
      if (!window) return;
      auto* action = Cast<TAction>(window->FindComponent("Action"));
      if (!action) return;
      if (random(2)) action->SetEnabled(!action->Enabled());
      return;
    }
    case 9: {
      constexpr const char* names[] = {"Images", "Style", "Look", "Action", "Menu"};
      TComponent* setting = any->FindComponent(names[random(5)]);
      if (setting && !setting->IsDying()) ObjectLife::End(setting);
      return;
    }
    case 10:
      return any->SetWindowState(static_cast<TWindowState>(random(3)));
    default:
      return Connect(part);
  }
}

// Refers to something of any window, or to nothing.
void SeamsHandsTest::Connect(TComponent* part) {
  std::vector<std::pair<TObject*, const Published*>> all;
  ForPublished(part, [&](TObject* object, const Published& item) {
    if (item.kind == PropertyKind::Component || item.kind == PropertyKind::Object)
      all.emplace_back(object, &item);
  });
  if (all.empty()) return;
  const auto [object, item] = all[static_cast<std::size_t>(random(static_cast<int>(all.size())))];
  Note(std::string(item->name) + " ");
  const Alive alive(object);
  // Handlers of the other window may have come along, or stay.
  const auto follow = [&] {
    if (auto* form = alive ? Cast<TSeamsForm>(part->Owner()) : nullptr) form->Follow(object);
  };
  if (random(5) == 0 && item->kind == PropertyKind::Component) {
    item->set(*object, static_cast<TObject*>(nullptr));
    return follow();
  }
  const TSeamsForm* from = other && random(2) ? other.Get() : window.Get();
  const int first = random(from->ComponentCount() + 1);
  const ObjectLink owner(const_cast<TSeamsForm*>(from));
  for (int i = 0; alive && owner && i < from->ComponentCount(); ++i) try {
      TObject* value = from->Components((first + i) % from->ComponentCount());
      if (value->IsDying()) continue;
      if (item->kind == PropertyKind::Object) {
        const Published* same = FindProperty(value->ClassType(), item->name);
        if (!same || !same->get || same->kind != PropertyKind::Object) continue;
        value = std::get<TObject*>(same->get(*value));
        if (!value) continue;
      }
      item->set(*object, value);
      return follow();
    } catch (const EInvalidCast&) {  // another class
    }
}
