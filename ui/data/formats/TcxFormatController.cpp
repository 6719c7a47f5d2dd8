#include "TcxFormatController.h"

#include <algorithm>
#include <string_view>

#include "DataRoutines.h"
#include "DateTimeMasks.h"
#include "FormatSettings.h"
#include "Identifier.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Quotes.h"
#include "SharedObject.h"
#include "SmartDate.h"
#include "Store.h"
#include "TApplication.h"

namespace {

SharedObject<TcxFormatController> controller;
constexpr std::uint32_t kSettingsChanged = WM_USER + 1;

// What the formats are made of.
auto PartsOf(const TFormatSettings& all) {
  return std::tie(all.ShortDateFormat, all.LongTimeFormat, all.DateSeparator, all.TimeSeparator,
                  all.CurrencyString, all.CurrencyDecimals, all.CurrencyFormat, all.NegCurrFormat);
}

// "d/M/yyyy" as "dd/MM/yyyy".
std::string WithFullFields(std::string_view format) {
  std::string full;
  Quotes quotes;
  for (std::size_t i = 0; i < format.size(); ++i) {
    const char c = format[i];
    full += c;
    if (quotes.Cover(c) || (AsciiUpper(c) != 'D' && AsciiUpper(c) != 'M')) continue;
    const bool isAlone = (i == 0 || format[i - 1] != c) && !format.substr(i + 1).starts_with(c);
    if (isAlone) full += c;
  }
  return full;
}

}  // namespace

TcxFormatController* GetFormatController() {
  TcxFormatController* const formats = controller.Get();
  if (formats) formats->FollowSettings();
  return formats;
}

void StartFormatController() {
  controller.Start();
}

void StopFormatController() {
  controller.Stop();
}

void TcxFormatController::Create() {
  Inherited::Create();
  toldSettings_ = FormatSettings();
  ReloadFormats();
  if (auto* repository = ResourceStringsRepositoryInstance()) repository->AddListener(this);
}

void TcxFormatController::Destroy() {
  if (auto* repository = ResourceStringsRepositoryInstance()) repository->RemoveListener(this);
}

template <class Listener, class Tell>
void TcxFormatController::TellEach(Tell tell) {
  listeners_.Tell([&](auto* each) {
    if (auto* listener = dynamic_cast<Listener*>(each)) tell(*listener);
  });
}

// The program may have changed its settings already.
void TcxFormatController::TellOfChange() {
  const ScopedValue former(FormatSettings(), toldSettings_);
  TellEach<IcxFormatControllerListener>([](auto& listener) { listener.FormatChanging(); });
}

void TcxFormatController::NotifyListeners() {
  toldSettings_ = FormatSettings();
  TellEach<IcxFormatControllerListener>([](auto& listener) { listener.FormatChanged(); });
}

void TcxFormatController::HandleMessage(TMessage& message) {
  const auto* section = reinterpret_cast<const char*>(message.LParam);
  if (message.Msg == WM_WININICHANGE && message.WParam == 0 && section &&
      std::string_view(section) == "intl" &&
      (!Application() || Application()->UpdateFormatSettings())) {
    FormatSettings() = LocaleFormatSettings();
    TranslationChanged();
  } else if (message.Msg == kSettingsChanged) {
    if (PartsOf(toldSettings_) != PartsOf(FormatSettings())) TranslationChanged();
  } else if (message.Msg == WM_TIMECHANGE) {
    TellEach<IcxFormatControllerTimeListener>([](auto& listener) { listener.TimeChanged(); });
  } else {
    return Inherited::HandleMessage(message);
  }
  message.Result = 0;
}

void TcxFormatController::SetUseFormatSettings(bool value) {
  if (useFormatSettings_ == value) return;
  TellOfChange();
  useFormatSettings_ = value;
  ReloadFormats();
  NotifyListeners();
}

void TcxFormatController::AddListener(IcxFormatControllerListener* listener) {
  listeners_.Add(listener);
}

void TcxFormatController::RemoveListener(IcxFormatControllerListener* listener) {
  listeners_.Remove(listener);
}

void TcxFormatController::TranslationChanged() {
  TellOfChange();
  ReloadFormats();
  NotifyListeners();
}

// A program may write them at any time, also only for its export: fields are told later.
void TcxFormatController::FollowSettings() {
  if (PartsOf(knownSettings_) == PartsOf(FormatSettings())) return;
  ReloadFormats();
  PostMessage(HiddenWindow(), kSettingsChanged);
}

void TcxFormatController::ReloadFormats() {
  knownSettings_ = FormatSettings();
  CurrencyDisplayFormat.Follow(CurrencyFormatPattern() + ";" + NegativeCurrencyFormatPattern());
  editDateFormat_ = WithFullFields(FormatSettings().ShortDateFormat);
  BuildMasks();
}

void TcxFormatController::BuildMasks() {
  const TFormatSettings& settings = FormatSettings();
  const std::string& dateFormat = settings.ShortDateFormat;
  const std::string& timeFormat = settings.LongTimeFormat;
  parsedDateFormat_ = {dateFormat, timeFormat};
  parsedTimeFormat_ = {timeFormat, timeFormat};
  parsedDateTimeFormat_ = {dateFormat + " " + timeFormat, timeFormat};

  const std::string date = DateRegExprMask(parsedDateFormat_, settings);
  const std::string time = TimeRegExprMask(parsedTimeFormat_);
  const std::string dateTime = date.empty() || time.empty() ? date : date + " ' '(" + time + ")?";
  RegExprDateMask.Follow(AppendSmartDateWords(date, false));
  RegExprDateTimeMask.Follow(AppendSmartDateWords(dateTime, true));
  StandardDateMask.Follow(StandardMask(parsedDateFormat_));
  StandardDateTimeMask.Follow(StandardMask(parsedDateTimeFormat_));
  maskedDateDisplayFormat_ = MaskedDisplayFormat(parsedDateFormat_);
  maskedDateTimeDisplayFormat_ = MaskedDisplayFormat(parsedDateTimeFormat_);
}
