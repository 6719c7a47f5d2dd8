#include "ControlsTest.h"

#include <cstring>

#include "ControlUnits.h"
#include "Input.h"
#include "Text.h"

class ControlsTest::Listener : public TObject {
  CLASS(Listener, TObject)
 public:
  ControlsTest* test = nullptr;
  void Hear(TObject*, const Exception& error) {
    test->errors.push_back(error.Message());
    EXPECT_TRUE(test->expectErrors) << error.Message();
  }
};

void ControlsTest::SetUp() {
  DesktopTest::SetUp();
  units_ = std::make_unique<UnitRun>(ControlUnits());
  listener_ = New<Listener>();
  listener_->test = this;
  Application()->OnException = TExceptionEvent::Of<&Listener::Hear>(listener_);
}

void ControlsTest::TearDown() {
  units_.reset();
  Free(listener_);
  DesktopTest::TearDown();
}

TForm* ControlsTest::MakeForm(int width, int height) {
  auto* form = New<TForm>(Application());
  form->SetBounds(100, 100, width, height);
  form->SetClientWidth(width);
  form->SetClientHeight(height);
  form->Show();
  Application()->ProcessMessages();
  return form;
}

TPoint ControlsTest::Middle(TControl* control) {
  return control->ClientToScreen({control->Width() / 2, control->Height() / 2});
}

void ControlsTest::Click(TControl* control, int button) {
  display().Click(Middle(control), button);
  Application()->ProcessMessages();
}

void ControlsTest::ClickAt(TPoint screen, const DeviceModifiers& held) {
  display().HoldKeys(held);
  display().Click(screen);
  display().HoldKeys({});
  Application()->ProcessMessages();
}

void ControlsTest::ClickAt(TControl* control, int x, int y, const DeviceModifiers& held) {
  ClickAt(control->ClientToScreen({x, y}), held);
}

void ControlsTest::Drag(TPoint from, TPoint to) {
  // A press soon after another would be a double click.
  display().Advance(1000);
  display().MoveMouse(from);
  display().PressButton();
  Application()->ProcessMessages();
  for (const TPoint point : {TPoint{to.X - 5, to.Y}, to}) {
    display().MoveMouse(point);
    Application()->ProcessMessages();
  }
  display().ReleaseButton();
  Application()->ProcessMessages();
}

void ControlsTest::Type(std::u16string_view text) {
  display().TypeText(text);
  Application()->ProcessMessages();
}

namespace {

int KeyNamed(std::string_view name) {
  static constexpr std::pair<std::string_view, int> names[] = {
      {"left", VK_LEFT},  {"right", VK_RIGHT}, {"up", VK_UP},        {"down", VK_DOWN},
      {"home", VK_HOME},  {"end", VK_END},     {"pgup", VK_PRIOR},   {"pgdn", VK_NEXT},
      {"del", VK_DELETE}, {"back", VK_BACK},   {"enter", VK_RETURN}, {"ins", VK_INSERT},
      {"tab", VK_TAB},    {"esc", VK_ESCAPE},  {"space", VK_SPACE},  {"alt", VK_MENU}};
  if (name.size() == 1) return std::toupper(name[0]);
  for (const auto& [known, key] : names)
    if (known == name) return key;
  if (name.starts_with("f")) return VK_F1 - 1 + std::stoi(std::string(name.substr(1)));
  throw std::invalid_argument("no key is called " + std::string(name));
}

}  // namespace

void ControlsTest::Press(std::string_view keys) {
  while (!keys.empty()) {
    if (keys[0] != '<') {
      display().TypeText(ToWide(keys.substr(0, 1)));
      keys.remove_prefix(1);
      continue;
    }
    std::string_view name = keys.substr(1, keys.find('>') - 1);
    keys.remove_prefix(name.size() + 2);
    DeviceModifiers held;
    for (; name.size() > 1 && std::strchr("^+%", name[0]); name.remove_prefix(1))
      (name[0] == '^' ? held.control : name[0] == '+' ? held.shift : held.alt) = true;
    display().HoldKeys(held);
    display().TypeKey(KeyNamed(name));
    display().HoldKeys({});
  }
  Application()->ProcessMessages();
}

PixelImage ControlsTest::Picture(TWinControl* control) {
  Application()->ProcessMessages();
  const TPoint origin = control->ClientOrigin();
  PixelImage picture =
      display().Screen(Bounds(origin.X, origin.Y, control->ClientWidth(), control->ClientHeight()));
  for (std::uint32_t& pixel : picture.pixels) pixel |= 0xFF000000;
  return picture;
}
