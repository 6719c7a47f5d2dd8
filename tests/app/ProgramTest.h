#pragma once

#include <filesystem>

#include "ControlsTest.h"
#include "MeterLine.h"
#include "TEmulatedMeter.h"
#include "TForm1.h"
#include "TOpenPictureDialog.h"
#include "TestFolder.h"

// A file dialog whose user knows the file.
template <class Dialog>
class TAnsweredDialog : public Dialog {
  CLASS(TAnsweredDialog, Dialog)
 public:
  bool Execute() override { return true; }
};

// The program on a desktop in memory, with an emulated meter in the same event loop and a folder of
// its own. Time jumps, so long transfers take no time.
class ProgramTest : public ControlsTest {
 protected:
  explicit ProgramTest(LineKind kind = LineKind::Socket) : kind_(kind) {}
  void SetUp() override;
  void TearDown() override;

  // The splash, the main window, and its first question answered.
  void StartProgram();
  void PlugMeter();

  // The next box is answered with this key: 'Y', VK_RETURN …
  void Answer(int key);
  // The text of the next box, which is then closed with the key.
  void Hear(std::string& text, int key);
  // The same for a box that opens some time from now; False if it does not come in a minute.
  bool WaitForBox(std::string& text, int key);
  // Lets the next file dialog choose this file.
  template <class Dialog>
  void Choose(Dialog*& dialog, const std::filesystem::path& file) {
    dialog = New<TAnsweredDialog<Dialog>>(Form1);
    dialog->SetFileName(TFileName::FromBytes(file));
  }

  void Press(std::string_view button);
  static TcxComboBox* List(std::string_view name);  // of the satellites' settings
  // False if it has not come to it after a minute.
  bool WaitFor(const std::function<bool()>& done);
  bool WaitForStatus(const std::string& status) {
    return WaitFor([&] { return Status() == status; });
  }
  std::string Status();
  std::string DeviceLine();
  std::span<const std::uint8_t> MeterBytes(std::uint32_t address, std::size_t size);

  const TestFolder ownFolder;
  const std::filesystem::path& folder = ownFolder.Path();
  MeterOptions options;
  TEmulatedMeter* meter = nullptr;
  std::optional<MeterLine> line;

 private:
  void ReadBox(std::string& text, int key);

  LineKind kind_;
  std::unique_ptr<UnitRun> units_;
};

// An image of the program as bytes.
template <class Image>
std::span<const std::uint8_t> BytesOf(const Image& image) {
  return {reinterpret_cast<const std::uint8_t*>(&image), sizeof image};
}
std::string ReadAll(const std::filesystem::path& file);
void WriteAll(const std::filesystem::path& file, std::string_view bytes);
