#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "TFileName.h"

// The copies of two areas of the meter's memory, byte for byte as the meter keeps them. They travel
// in blocks of 128 bytes, one record each. Bytes named `kept` are the meter's own: carried through
// files, transfers and reordering as they are.

// A 16-bit number as the meter stores it, low byte first, on any address.
class MeterWord {
 public:
  MeterWord() = default;
  constexpr MeterWord(std::uint16_t value)
      : low_(static_cast<std::uint8_t>(value)), high_(static_cast<std::uint8_t>(value >> 8)) {}
  constexpr operator std::uint16_t() const { return static_cast<std::uint16_t>(low_ | high_ << 8); }

 private:
  std::uint8_t low_ = 0;
  std::uint8_t high_ = 0;
};

struct TransponderEntry {
  MeterWord frequency;    // MHz
  MeterWord symbolRate;   // thousand symbols a second
  std::uint8_t polarity;  // V, H, L, R
};

using NameField = std::array<char, 16>;

struct SatelliteRecord {
  std::array<std::uint8_t, 4> kept;
  NameField name;
  std::uint8_t lnbType;
  std::uint8_t defaultTransponder;
  std::uint8_t lnbPower;
  std::uint8_t diseqc;
  std::array<std::uint8_t, 24> keptToo;
  std::array<TransponderEntry, 16> transponders;
};
static_assert(sizeof(SatelliteRecord) == 128);

struct SpectrumRecord {
  static constexpr std::uint8_t kValid = 0x15;

  std::uint8_t mark;         // kValid: the position holds a measurement
  MeterWord startFrequency;  // MHz, intermediate frequency
  MeterWord stopFrequency;
  std::uint8_t diseqc;
  std::uint8_t power;  // 0V, 13V, 18V, 13V/22KHz, 18V/22KHz
  std::array<std::uint8_t, 25> kept;
  std::array<std::uint8_t, 96> levels;  // half dBuV
};
static_assert(sizeof(SpectrumRecord) == 128);

extern std::array<SatelliteRecord, 32> DatabaseImage;
extern std::array<SpectrumRecord, 8> SpectrumImage;

// Up to the first zero; a field without one is read whole.
std::string NameToString(const NameField& field);
// At most 15 characters, so that a zero always ends them.
void StringToName(std::string_view text, NameField& field);

// The files are the images and nothing else. A file that is too short is an error and changes
// nothing; what a longer one has behind the image is ignored. All raise EInOutError.
void LoadDatabaseFile(const TFileName& name);
void SaveDatabaseFile(const TFileName& name);
void LoadSpectrumFile(const TFileName& name);
void SaveSpectrumFile(const TFileName& name);
