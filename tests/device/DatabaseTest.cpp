#include <gtest/gtest.h>

#include <cstring>

#include "Files.h"
#include "TestFolder.h"
#include "uDatabase.h"

namespace {

TEST(Database, NamesKeepAZeroAtTheEnd) {
  NameField field;
  field.fill('x');
  EXPECT_EQ(NameToString(field), "xxxxxxxxxxxxxxxx");  // a meter's own name may fill the field
  StringToName("A name of 20 letters", field);
  EXPECT_EQ(NameToString(field), "A name of 20 le");
  StringToName("abc", field);
  EXPECT_EQ(std::string(field.begin(), field.end()), "abc" + std::string(13, '\0'));
  StringToName("", field);
  EXPECT_EQ(NameToString(field), "");
}

TEST(Database, RecordsLieOnTheMetersBytes) {
  std::string bytes(128, '\0');
  bytes.replace(20, 4, "\x09\x0F\x05\x2D");
  bytes.replace(48 + 15 * 5, 5, "\x10\x2A\x70\x6B\x01");
  SatelliteRecord record;
  std::memcpy(&record, bytes.data(), sizeof record);
  EXPECT_EQ(record.lnbType, 9);
  EXPECT_EQ(record.defaultTransponder, 15);
  EXPECT_EQ(record.lnbPower, 5);
  EXPECT_EQ(record.diseqc, 45);
  EXPECT_EQ(record.transponders[15].frequency, 10768);
  EXPECT_EQ(record.transponders[15].symbolRate, 27504);
  EXPECT_EQ(record.transponders[15].polarity, 1);
}

class DatabaseFileTest : public testing::Test {
 protected:
  DatabaseFileTest() {
    Fill(DatabaseImage, 1);
    Fill(SpectrumImage, 2);
  }
  template <class Image>
  static void Fill(Image& image, int start) {
    for (std::size_t i = 0; i < sizeof image; ++i)
      reinterpret_cast<char*>(&image)[i] = static_cast<char>(start + 7 * i + i / 256);
  }
  template <class Image>
  static std::string Bytes(const Image& image) {
    return {reinterpret_cast<const char*>(&image), sizeof image};
  }
  TFileName File(const char* name) const { return TFileName::FromBytes(folder.File(name)); }

  const TestFolder folder;
};

TEST_F(DatabaseFileTest, ImagesComeBackAsTheyWere) {
  const std::string database = Bytes(DatabaseImage);
  const std::string spectra = Bytes(SpectrumImage);
  SaveDatabaseFile(File("a.azb"));
  SaveSpectrumFile(File("a.azs"));
  EXPECT_EQ(ReadFile(File("a.azb")), database);
  EXPECT_EQ(ReadFile(File("a.azs")), spectra);
  DatabaseImage = {};
  SpectrumImage = {};
  WriteFile(File("long"), database + std::string(904, 'x'));
  LoadDatabaseFile(File("long"));
  LoadSpectrumFile(File("a.azs"));
  EXPECT_EQ(Bytes(DatabaseImage), database);
  EXPECT_EQ(Bytes(SpectrumImage), spectra);
}

TEST_F(DatabaseFileTest, AFileThatIsNotWholeChangesNothing) {
  WriteFile(File("short"), std::string(1023, 'x'));
  const struct {
    void (*load)(const TFileName&);
    const char* name;
    int code;
  } cases[] = {
      {LoadDatabaseFile, "short", ReadBeyondEnd},
      {LoadSpectrumFile, "short", ReadBeyondEnd},
      {LoadDatabaseFile, "missing", FileNotFound},
  };
  const std::string before = Bytes(DatabaseImage) + Bytes(SpectrumImage);
  for (const auto& c : cases) {
    try {
      c.load(File(c.name));
      ADD_FAILURE() << c.name;
    } catch (const EInOutError& error) {
      EXPECT_EQ(error.ErrorCode(), c.code);
    }
    EXPECT_EQ(Bytes(DatabaseImage) + Bytes(SpectrumImage), before);
  }
}

}  // namespace
