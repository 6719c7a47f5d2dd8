#pragma once

#include <string>
#include <vector>

#include "FormatSettings.h"
#include "Listeners.h"
#include "ResourceStrings.h"
#include "TcxDateTimeFormatInfo.h"
#include "TcxMessageWindow.h"

// Told when dates, times or money are written differently from now on.
class IcxFormatControllerListener {
 public:
  virtual void FormatChanged() = 0;
  // Right before: what is written in the old way can still be read.
  virtual void FormatChanging() {}

 protected:
  ~IcxFormatControllerListener() = default;
};

// A listener may also want to know that somebody set the clock.
class IcxFormatControllerTimeListener {
 public:
  virtual void TimeChanged() = 0;

 protected:
  ~IcxFormatControllerTimeListener() = default;
};

// Turns the user's settings into what editors of dates and money need, and again when they change.
class TcxFormatController : public TcxMessageWindow, public virtual IResourceStringsListener {
  CLASS(TcxFormatController, TcxMessageWindow)
 public:
  void Create() override;

  void AddListener(IcxFormatControllerListener* listener);
  void RemoveListener(IcxFormatControllerListener* listener);

  // Names of days and months by the program's format settings; else the locale is asked.
  bool UseFormatSettings() const { return useFormatSettings_; }
  void SetUseFormatSettings(bool value);
  void FollowSettings();

  // The formats in force, taken apart.
  const TcxDateTimeFormatInfo& ParsedDateFormat() const { return parsedDateFormat_; }
  const TcxDateTimeFormatInfo& ParsedTimeFormat() const { return parsedTimeFormat_; }
  const TcxDateTimeFormatInfo& ParsedDateTimeFormat() const { return parsedDateTimeFormat_; }

  // For FormatDateTime: the short date with days and months of two digits, and texts that fill the
  // standard masks.
  const std::string& EditDateFormat() const { return editDateFormat_; }
  const std::string& MaskedDateDisplayFormat() const { return maskedDateDisplayFormat_; }
  const std::string& MaskedDateTimeDisplayFormat() const { return maskedDateTimeDisplayFormat_; }

  // A text that follows the user's settings until the program gives one of its own.
  class Choice {
   public:
    const std::string& Text() const { return text_; }
    bool IsAssigned() const { return isAssigned_; }
    void Assign(std::string text) {
      text_ = std::move(text);
      isAssigned_ = true;
    }

   private:
    friend TcxFormatController;
    void Follow(std::string text) {
      if (!isAssigned_) text_ = std::move(text);
    }

    std::string text_;
    bool isAssigned_ = false;
  };
  Choice CurrencyDisplayFormat;  // for FormatFloat
  Choice StandardDateMask;
  Choice StandardDateTimeMask;
  // These take the words of SmartDate.h too.
  Choice RegExprDateMask;
  Choice RegExprDateTimeMask;

  // The rule for calendars' week numbers: 0 the locale's, 1 the week of 1 January is the first, 2
  // the first full one, 3 the first with four days.
  int FirstWeekOfYearMode = 0;

 protected:
  void Destroy() override;
  void HandleMessage(TMessage& message) override;

 private:
  void TranslationChanged() override;
  void ReloadFormats();
  void BuildMasks();
  void TellOfChange();
  void NotifyListeners();
  template <class Listener, class Tell>
  void TellEach(Tell tell);

  Listeners<IcxFormatControllerListener*> listeners_;
  TcxDateTimeFormatInfo parsedDateFormat_;
  TcxDateTimeFormatInfo parsedTimeFormat_;
  TcxDateTimeFormatInfo parsedDateTimeFormat_;
  std::string editDateFormat_;
  std::string maskedDateDisplayFormat_;
  std::string maskedDateTimeDisplayFormat_;
  TFormatSettings knownSettings_;
  TFormatSettings toldSettings_;  // to the listeners
  bool useFormatSettings_ = false;
};

// Made at the first call; nil once its unit has stopped.
TcxFormatController* GetFormatController();
void StartFormatController();
void StopFormatController();
