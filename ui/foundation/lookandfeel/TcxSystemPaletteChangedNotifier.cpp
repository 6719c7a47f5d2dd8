#include "TcxSystemPaletteChangedNotifier.h"

#include <vector>

#include "ObjectLink.h"
#include "Office11Colors.h"
#include "TellListeners.h"
#include "ThemeManager.h"

namespace {

using Notifiers = std::vector<TcxSystemPaletteChangedNotifier*>;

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
    for (const Notifiers* notifiers : {&primary, &ordinary})
      if (alive)
        TellListeners(
            *notifiers, [](auto* notifier) { notifier->FireChanged(); }, true);
  }

 protected:
  void Destroy() override {
    ReleaseOffice11Scheme();
    Inherited::Destroy();
  }
};

TcxSystemPaletteChangedListener* listener = nullptr;

}  // namespace

void TcxSystemPaletteChangedNotifier::CreateNotifier(bool primary) {
  if (!listener) listener = New<TcxSystemPaletteChangedListener>();
  isPrimary_ = primary;
  listener->Of(primary).push_back(this);
}

void TcxSystemPaletteChangedNotifier::Destroy() {
  std::erase(listener->Of(isPrimary_), this);
  if (listener->primary.empty() && listener->ordinary.empty()) Free(listener);
  Inherited::Destroy();
}
