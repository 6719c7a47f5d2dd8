#include "TcxSystemPaletteChangedNotifier.h"

#include <vector>

#include "Office11Colors.h"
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
    FireAll(primary);
    FireAll(ordinary);
  }

 protected:
  void Destroy() override {
    ReleaseOffice11Scheme();
    Inherited::Destroy();
  }

 private:
  // The last one first; some may go meanwhile.
  static void FireAll(const Notifiers& notifiers) {
    for (std::size_t i = notifiers.size(); i > 0; i = std::min(i - 1, notifiers.size()))
      notifiers[i - 1]->FireChanged();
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
