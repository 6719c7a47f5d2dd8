#include <getopt.h>
#include <unistd.h>

#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <vector>

#include "EndSignals.h"
#include "TEmulatedMeter.h"

namespace {

struct NumberOption {
  const char* name;
  int MeterOptions::*field;
  const char* help;
};
constexpr NumberOption kNumbers[] = {
    {"device-id", &MeterOptions::deviceID, "device identifier; the program accepts 3 alone"},
    {"tuner-id", &MeterOptions::tunerID, "tuner identifier; 1 shows as -E"},
    {"delay", &MeterOptions::delay, "milliseconds before each reply; over 1000 is too late"},
    {"jitter", &MeterOptions::jitter, "up to so many more, at random"},
    {"reset-delay", &MeterOptions::resetDelay, "milliseconds until somebody resets the meter"},
    {"pieces", &MeterOptions::pieces, "send replies in pieces of so many bytes"},
    {"piece-delay", &MeterOptions::pieceDelay, "milliseconds between the pieces (30)"},
    {"garbage", &MeterOptions::garbage, "stray bytes before each reply"},
    {"silent-after", &MeterOptions::silentAfter, "answer so many requests, then none"},
    {"unplug-after", &MeterOptions::unplugAfter,
     "after so many requests the cable comes off half way through a reply"},
    {"unplugged-for", &MeterOptions::unpluggedFor, "milliseconds until it is plugged in (3000)"},
};

void PrintHelp() {
  std::puts(
      "Usage: emulated-meter [OPTION]...\n"
      "Emulates a VX72LT meter on a Unix stream socket until it is stopped.\n\n"
      "  --socket=PATH         where to listen (METER_SOCKET, or a place of your own)\n"
      "  --memory=FILE         keep the meter's memory there; a new file starts with satellites\n"
      "                        and spectra\n"
      "  --date=YYYY-MM-DD     date of the firmware, also an impossible one\n"
      "  --quiet               print nothing");
  for (const NumberOption& option : kNumbers)
    std::printf("  --%-18s  %s\n", (std::string(option.name) + "=N").c_str(), option.help);
}

[[noreturn]] void Refuse(const std::string& reason) {
  std::fprintf(stderr, "emulated-meter: %s\n", reason.c_str());
  std::exit(2);
}

int ReadNumber(const char* name, std::string_view text) {
  int value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size() || value < 0)
    Refuse("--" + std::string(name) + " needs a number");
  return value;
}

void ReadDate(const char* text, MeterOptions& options) {
  char rest;
  if (std::sscanf(text, "%d-%d-%d%c", &options.year, &options.month, &options.day, &rest) != 3)
    Refuse("--date needs YYYY-MM-DD");
}

std::string DefaultSocket() {
  if (const char* socket = std::getenv("METER_SOCKET"); socket && *socket) return socket;
  if (const char* folder = std::getenv("XDG_RUNTIME_DIR"); folder && *folder)
    return std::string(folder) + "/vx72lt-meter";
  return "/tmp/vx72lt-meter-" + std::to_string(getuid());
}

MeterOptions ReadOptions(int argc, char** argv) {
  enum { kSocket = 256, kMemory, kDate, kQuiet, kHelp, kFirstNumber };
  std::vector<option> known = {{"socket", required_argument, nullptr, kSocket},
                               {"memory", required_argument, nullptr, kMemory},
                               {"date", required_argument, nullptr, kDate},
                               {"quiet", no_argument, nullptr, kQuiet},
                               {"help", no_argument, nullptr, kHelp}};
  int next = kFirstNumber;
  for (const NumberOption& number : kNumbers)
    known.push_back({number.name, required_argument, nullptr, next++});
  known.push_back({});

  MeterOptions options;
  options.socket = DefaultSocket();
  for (int found; (found = getopt_long(argc, argv, "", known.data(), nullptr)) != -1;) {
    if (found == '?') std::exit(2);
    if (found == kSocket) options.socket = optarg;
    if (found == kMemory) options.memoryFile = optarg;
    if (found == kDate) ReadDate(optarg, options);
    if (found == kQuiet) options.quiet = true;
    if (found == kHelp) {
      PrintHelp();
      std::exit(0);
    }
    if (found >= kFirstNumber) {
      const NumberOption& number = kNumbers[found - kFirstNumber];
      options.*number.field = ReadNumber(number.name, optarg);
    }
  }
  if (optind < argc) Refuse(std::string("unknown argument ") + argv[optind]);
  return options;
}

class TStop : public TObject {
  CLASS(TStop, TObject)
 public:
  bool arrived = false;
  void Arrive() { arrived = true; }
};

}  // namespace

int main(int argc, char** argv) {
  const MeterOptions options = ReadOptions(argc, argv);
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  try {
    const auto stop = MakeOwned<TStop>();
    const auto signals = MakeOwned<EndSignals>(EventLoop::Callback::Of<&TStop::Arrive>(stop.get()));
    const auto meter = MakeOwned<TEmulatedMeter>(options);
    if (!options.quiet) std::printf("A meter answers at METER_SOCKET=%s\n", options.socket.c_str());
    while (!stop->arrived) EventLoop::Instance().RunOnce();
  } catch (const Exception& error) {
    Refuse(error.Message());
  }
}
