#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstring>

#include "MeterMemory.h"
#include "uDatabase.h"

namespace {

// Positions in tenths of a degree, west negative. Transponders are megahertz, polarity, thousand
// symbols a second; up to 16 of each satellite's, as they were in 2019.
struct Satellite {
  const char* name;
  int position;
  const char* transponders;
};

// clang-format off
constexpr Satellite kSatellites[] = {
    {"TURKSAT 42E", 420,
     "11012V30000 11096H30000 11180H30000 11558V30000 11789H20000 11855V30000 11958V27500 12015H27500 "
     "12073V27500 12245H27500 12379H30000 12422H30000 12461H20800 12588V22500 12641H30000 12685V30000"},
    {"HOTBIRD 13E", 130,
     "10719V27500 10834V27500 10949V27500 11095H28000 11219H27500 11334H27500 11470V27500 11585V27500 "
     "11747H27500 11861H27500 11976H27500 12111V27500 12226V27500 12341V27500 12475H27500 12616H27500"},
    {"ASTRA 19.2E", 192,
     "10714H22000 10803H22000 10906V22000 11053H22000 11156V22000 11273H22000 11391H22000 11509V22000 "
     "11627V22000 11758H27500 11895V29700 12032H27500 12168V29700 12285V29700 12422H27500 12552V22000"},
    {"ASTRA 28.2E", 282,
     "10714H22000 10803H22000 10936V22000 11053H23000 11126V22000 11264V27500 11386H29500 11479V22000 "
     "11553H22000 11612H23000 11686V23000 11895V27500 12070H27500 12168V27500 12266H29500 12441V29500"},
    {"ASTRA 23.5E", 235,
     "11720H30000 11739V29900 11758H30000 11798H30000 11817V30000 11876H29900 11914H30000 11973V29900 "
     "12032H27500 12070H27500 12129V29900 12148H27500 12188H29900 12304H27500 12363V29500 12382H27500"},
    {"EUTELSAT 16E", 160,
     "10721H27500 10804H30000 10887H30000 10972V27500 11055V27500 11178V30000 11231V42000 11283V30000 "
     "11345H30000 11387H30000 11470V30000 11512H30000 11554V30000 11595V30000 11637V30000 12521H30000"},
    {"EUTELSAT 10E", 100,
     "10819V9411 10856V7200 10961H7200 11010H9600 11106V7400 11221V30000 11294V14400 11304H30000 "
     "11346H27500 11375V9874 11399V9874 11429V34000 11676H11153 12606H14700 12637V18400"},
    {"EUTELSAT 9E", 90,
     "11727V30000 11785H27500 11823H27500 11861H27500 11900H27500 11938H27500 11977H27500 12015H27500 "
     "12074V30000 12111V27500 12149V27500 12188V27500 12226V27500 12284H27500 12341V31400 12399H27500"},
    {"EUTELSAT 7E", 70,
     "10721H22000 10721V27500 10804V30000 10845V30000 10887V30000 10928H30000 11221H27500 11304H29700 "
     "11345H27500 11387H27500 11471H30000 11513H29900 11554H30000 11575V30000 11617V30000 12604H29981"},
    {"ASTRA 4.8E", 48,
     "11265H30000 11305H30000 11345V30000 11727H27500 11785V27500 11823V27500 11881H27500 11938V27500 "
     "12015V29950 12054V30000 12130V27500 12207V30000 12284V27500 12322V27500 12380H27500 12565V30000"},
    {"EUTELSAT 3E", 31,
     "10960H7500 10978H7500 11050V17054 11087H17054 11481H45000 11526V14400 11562V14400 11624V14400 "
     "12609H9600 12638V14400 12684H13960 12702H13960 12720H13960"},
    {"BULGARIASAT 2E", 19,
     "12226H30000 12303H30000 12380H30000 12456H30000"},
    {"THOR 0.8W", -8,
     "10716H24500 10778H25000 10841H25000 10934H25000 11247V24500 11325H25000 11389H24500 11747H28000 "
     "11823H30000 11919V28000 11996V28000 12073V28000 12149V28000 12226V27500 12303V27500 12399H30000"},
    {"AMOS 4W", -40,
     "10722V30000 10758V27500 10806V30000 10842V30000 10926V27500 10972V30000 11030V27500 11103V30000 "
     "11140H30000 11175H30000 11222H30000 11258H30000 11389H30000 11425H30000 11474V27500 11553V27500"},
    {"EUTELSAT 5W", -50,
     "10972V29950 11013V30000 11096V29950 11138V29950 11471V29950 11509H29500 11554V29950 11596V29950 "
     "11675H30000 11679V29950 12543H34200 12564V29950 12606V35500 12627H35000 12669H35000 12690V29950"},
    {"NILESAT 7W", -70,
     "10719V22000 10796V27500 10873V27500 11258H27500 11334H27500 11411H27500 11514V27500 11603H27500 "
     "11747V27500 11823V27500 11900V27500 11996H30000 12073H30000 12149H27500 12284V27500 12380H27500"},
    {"EUTELSAT 8W", -80,
     "10971H27500 10971V27500 11013V27500 11054H27500 11096H27500 11137H27500 11137V27500 11179V27500 "
     "11512V27500 11554V27500 11637V27500 11678V27500 12521V27500 12563V27500 12604H27500 12646H27500"},
    {"HISPASAT 30W", -300,
     "10730H27500 10770H30000 10930H30000 11302H30000 11342V34290 11731V30000 11811V30000 11851V30000 "
     "11931V30000 12052V27500 12092H30000 12130H27500 12207H27500 12246H27500 12360H27500 12437H27500"},
    {"BADR 26E", 260,
     "10730V27500 11230H27500 11727H27500 11785V27500 11843H27500 11900V27500 11996H27500 12054V27500 "
     "12111H27500 12149H27500 12245V27500 12303H27500 12360V27500 12418H27500 12476V27500 12563V27500"},
    {"ARABSAT 30.5E", 305,
     "10796H8000 10816H8000 10924H17000 10940H8000 12512H8000 12516V4900 12575H3000 12603V3300 "
     "12651H3885 12667H4112 12675V4300 12697V4300 12713V3600"},
    {"ASTRA 31.5E", 315,
     "11758H27500 11817V27500 11954H27500 11973V27500 12012V30000 12051V30000 12070H30000 12090V30000 "
     "12168V30000 12207V27500 12246V30000 12266H27500 12324V30000 12402V30000 12480V30000"},
    {"EUTELSAT 33E", 330,
     "10758V27500 10825V14400 10843V14400 10956H4800 10974H4800 11350V15710 11649V7200 12585V9600 "
     "12598V10057 12622V7500 12646H13910 12722V16730"},
    {"EUTELSAT 36E", 360,
     "11221V30000 11346V30000 11557V30000 11747R27500 11804L27500 11843V27500 11900H27500 11938R27500 "
     "11996L27500 12034L27500 12073V27500 12169H27500 12245H27500 12303L27500 12360H26480 12437R27500"},
    {"PAKSAT 38E", 380,
     "10971V1000 10990V1650 11103V3012 11122V1808 11150V3760 11167V3000 11184V2000 12652V2050 "
     "12687V2170"},
    {"HELLASSAT 39E", 390,
     "12117H30000 12137V30000 12175V30000 12194H30000 12214V30000 12271H30000 12309H30000 12329V30000 "
     "12368V30000 12406V30000 12424H27500 12464H30000 12483V30000 12524V30000 12565V30000 12647V30000"},
    {"AZERSPACE 46E", 460,
     "10958V3333 10976V3333 10997V3300 11015H13000 11024V12700 11042H3333 11053V15000 11061H7500 "
     "11095H30000 11108V7500 11134H27500 11175H27500"},
    {"TURKSAT 50E", 500,
     "10995H2500 11196V2220 11587H34285 11688H2220"},
    {"TURKMENALEM 52E", 520,
     "10804H30000 10845V27500 10887V27500 11205V4000 11222V4000 11287V4000 11298H4000 11306V4000 "
     "12226V27500 12265V27500 12303V27500"},
    {"YAHSAT 52.5E", 525,
     "11766V27500 11785H27500 11823H27500 11843V27500 11881V27500 11900H27500 11938H27500 11958V27500 "
     "11977H27500 11996V27500 12015H27500 12034V27500 12054H27500"},
    {"EXPRESS 53E", 530,
     "10974H4850 11021H5000 11044V44950 11460V3700 11493V3700 11585V8330 12577H14990 12594V27500 "
     "12596H15284 12617H8122 12648V4000 12667V4240 12676H7487"},
    {"ABS 75E", 750,
     "10985H35007 11045H35007 11470V22500 11531V22000 11605V43200 11665V44922 11740V45000 11800V45000 "
     "11920V45000 11980V45000 12040V45000 12100V45000 12290V44000 12524H30000 12533V44950 12653V43000"},
    {"EUTELSAT 21.5E", 215,
     "10919H33707 10969V7500 10990V10000 11003V10000 11082V7400 11087H7430 11262H27500 11345H27500 "
     "11358V7500 11526V6558 11569H9500 11610H6200 11618V27500 12647H7200"},
};
// clang-format on

TransponderEntry ReadTransponder(std::string_view text) {
  constexpr std::string_view polarities = "VHLR";
  const auto split = text.find_first_of(polarities);
  const auto number = [](std::string_view digits) {
    std::uint16_t value = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), value);
    return value;
  };
  return {number(text.substr(0, split)), number(text.substr(split + 1)),
          static_cast<std::uint8_t>(polarities.find(text[split]))};
}

SatelliteRecord MakeRecord(const Satellite& satellite) {
  SatelliteRecord record{};
  // Bytes that only the meter knows; whatever they are, they must come back as they were.
  record.kept = {1, satellite.position < 0, static_cast<std::uint8_t>(satellite.position),
                 static_cast<std::uint8_t>(satellite.position >> 8)};
  StringToName(satellite.name, record.name);
  std::string_view rest = satellite.transponders;
  for (TransponderEntry& entry : record.transponders) {
    entry = ReadTransponder(rest.substr(0, rest.find(' ')));
    rest.remove_prefix(std::min(rest.find(' ') + 1, rest.size()));
    if (rest.empty()) break;
  }
  return record;
}

class Noise {
 public:
  explicit Noise(std::uint32_t seed) : state_(seed) {}
  double operator()() {  // 0 to 1
    state_ = state_ * 1664525 + 1013904223;
    return (state_ >> 8) / 16777216.0;
  }

 private:
  std::uint32_t state_;
};

struct Measurement {
  int start, stop;
  std::uint8_t diseqc, power;
  double spacing;  // from carrier to carrier
};
constexpr Measurement kMeasurements[] = {
    {950, 2150, 0, 1, 39}, {950, 2150, 0, 2, 39},    {950, 2150, 1, 3, 38.4},
    {950, 2150, 2, 4, 59}, {1100, 1500, 2, 2, 38.4}, {1250, 1450, 1, 1, 29.5},
};

// Carriers with flat tops and steep sides over a noise floor that falls with the frequency, as a
// cable shows them.
SpectrumRecord Measure(const Measurement& measurement, std::uint32_t seed) {
  SpectrumRecord record{};
  record.mark = SpectrumRecord::kValid;
  record.startFrequency = static_cast<std::uint16_t>(measurement.start);
  record.stopFrequency = static_cast<std::uint16_t>(measurement.stop);
  record.diseqc = measurement.diseqc;
  record.power = measurement.power;
  double carriers[64];
  Noise noise(seed);
  for (double& carrier : carriers) carrier = noise() < 0.15 ? 0 : 14 + 9 * noise();
  for (std::size_t i = 0; i < record.levels.size(); ++i) {
    const double span = measurement.stop - measurement.start;
    const double frequency = measurement.start + span * static_cast<double>(i) / 96;
    const double place = (frequency - 900) / measurement.spacing;
    const double aside = 2 * (place - std::floor(place)) - 1;
    const double shape = 1 / (1 + std::pow(aside / 0.86, 12));
    const double carrier = std::pow(10, carriers[static_cast<int>(place)] / 10) * shape;
    const double level =
        52 - (frequency - 950) / 200 + 10 * std::log10(1 + carrier) + 1.2 * noise();
    record.levels[i] = static_cast<std::uint8_t>(std::lround(2 * level));
  }
  return record;
}

}  // namespace

std::vector<std::uint8_t> SampleMemory() {
  std::vector<std::uint8_t> memory(MeterMemory::kSize, 0xFF);
  const auto put = [&](std::uint32_t address, const auto& record) {
    std::memcpy(&memory[address], &record, sizeof record);
  };
  Noise noise(72);
  std::generate(memory.begin() + MeterMemory::kFirmware, memory.begin() + MeterMemory::kDatabase,
                [&] { return static_cast<std::uint8_t>(256 * noise()); });
  memory[MeterMemory::kVersionByte] = 140 ^ MeterMemory::kVersionMask;
  put(MeterMemory::kLogo, std::array<std::uint8_t, 1024>{});
  std::uint32_t address = MeterMemory::kDatabase;
  std::uint8_t input = 1;
  for (const Satellite& satellite : kSatellites) {
    SatelliteRecord record = MakeRecord(satellite);
    if (input <= 4) record.diseqc = input++;  // a dish with four heads behind a switch
    put(address, record);
    address += MeterMemory::kBlock;
  }
  address = MeterMemory::kSpectra;
  for (const Measurement& measurement : kMeasurements) {
    put(address, Measure(measurement, address));
    address += MeterMemory::kBlock;
  }
  return memory;
}
