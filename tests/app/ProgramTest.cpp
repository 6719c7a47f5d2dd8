#include "ProgramTest.h"

#include <fstream>

#include "AppUnits.h"
#include "KeptFiles.h"
#include "ProgramFolder.h"
#include "TF_About.h"
#include "TLabel.h"
#include "TPanel.h"
#include "TScreen.h"
#include "TcxButton.h"
#include "TcxComboBox.h"
#include "uDatabase.h"

std::string ReadAll(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  return std::string(std::istreambuf_iterator<char>(stream), {});
}

void WriteAll(const std::filesystem::path& file, std::string_view bytes) {
  std::ofstream(file, std::ios::binary) << bytes;
}

void ProgramTest::SetUp() {
  ControlsTest::SetUp();
  options.socket = folder / "socket";
  options.quiet = true;
  line.emplace(kind_, options.socket);
  SetProgramFolder(TFileName::FromBytes(folder.string() + "/"));
  std::filesystem::copy(ASSETS "/logo.bmp", folder);
  DatabaseImage = {};
  SpectrumImage = {};
  units_ = std::make_unique<UnitRun>(AppUnits());
  Application()->SetTitle("VX72LT");
  F_About = New<TF_About>(Application());
}

void ProgramTest::TearDown() {
  Application()->DestroyComponents();
  Free(meter);
  units_.reset();
  line.reset();
  TakeNews();
  ControlsTest::TearDown();
}

void ProgramTest::PlugMeter() {
  Free(meter);
  meter = New<TEmulatedMeter>(options);
}

void ProgramTest::StartProgram() {
  F_About->Show();
  Application()->CreateForm(TForm1::Class(), Form1);
  Answer(VK_RETURN);
  Form1->Show();
  Application()->ProcessMessages();
}

void ProgramTest::Answer(int key) {
  display().WhenIdle([this, key] { display().TypeKey(key); });
}

void ProgramTest::Hear(std::string& text, int key) {
  display().WhenIdle([this, &text, key] { ReadBox(text, key); });
}

void ProgramTest::ReadBox(std::string& text, int key) {
  TCustomForm* box = Screen()->ActiveForm();
  for (int i = 0; box && i < box->ComponentCount(); ++i)
    if (auto* label = Cast<TLabel>(box->Components(i))) text = label->Caption();
  display().Advance(500);  // a box that comes by itself takes no key at once
  display().TypeKey(key);
}

bool ProgramTest::WaitForBox(std::string& text, int key) {
  bool found = false;
  const std::int64_t end = display().Now() + 50'000;
  const std::function<void()> look = [&] {
    TCustomForm* active = Screen()->ActiveForm();
    found = active && active->IsModal();
    if (found) return ReadBox(text, key);
    // A step that waits holds up the clock.
    display().Advance(25);
    if (display().Now() < end) display().WhenIdle(look);
  };
  display().WhenIdle(look);
  return WaitFor([&] { return found; });
}

void ProgramTest::Press(std::string_view button) {
  Click(As<TControl>(Form1->FindComponent(button)));
}

TcxComboBox* ProgramTest::List(std::string_view name) {
  return As<TcxComboBox>(Form1->FindComponent(name));
}

bool ProgramTest::WaitFor(const std::function<bool()>& done) {
  const std::int64_t end = display().Now() + 60'000;
  while (!done() && display().Now() < end) Application()->HandleMessage();
  return done();
}

std::string ProgramTest::Status() {
  return Form1->P_Info->Caption();
}

std::string ProgramTest::DeviceLine() {
  return Form1->P_Device->Caption();
}

std::span<const std::uint8_t> ProgramTest::MeterBytes(std::uint32_t address, std::size_t size) {
  return meter->Memory().Bytes().subspan(address, size);
}
