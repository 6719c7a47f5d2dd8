#include "TcxSystemPaletteChangedNotifier.h"

#include "Listeners.h"
#include "ObjectLink.h"
#include "Office11Colors.h"
#include "Surely.h"
#include "ThemeManager.h"

namespace {

using Notifiers = Listeners<TcxSystemPaletteChangedNotifier*>;

class TcxSystemPaletteChangedListener : public TdxThemeChangedNotificator {
  CLASS(TcxSystemPaletteChangedListener, TdxThemeChangedNotificator)
 public:
  Notifiers primary, ordinary;

  Notifiers& Of(bool isPrimary) { return isPrimary ? primary : ordinary; }

  void Create() override {
    Inherited::Create();
    AcquireOffice11Scheme();
  }
  void FireThemeChanged() override {
    ReloadOffice11Scheme();
    const Alive alive(this);
    for (Notifiers* notifiers : {&primary, &ordinary})
      if (alive)
        notifiers->TellLastFirst(
            [](auto* notifier) { Surely([&] { notifier->FireChanged(); }); });
  }

 protected:
  void Destroy() override {
    ReleaseOffice11Scheme();
  }
};

TcxSystemPaletteChangedListener* listener = nullptr;

}  // namespace

void TcxSystemPaletteChangedNotifier::CreateNotifier(bool primary) {
  if (!listener) listener = New<TcxSystemPaletteChangedListener>();
  isPrimary_ = primary;
  listener->Of(primary).Add(this);
}

void TcxSystemPaletteChangedNotifier::Destroy() {
  if (!listener) return;  // it could not be made
  listener->Of(isPrimary_).Remove(this);
  if (listener->primary.IsEmpty() && listener->ordinary.IsEmpty()) Free(listener);
}
