#include "ControlsTest.h"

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
  units_ = std::make_unique<UnitRun>(std::initializer_list<std::span<const Unit>>{ControlUnits()});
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

PixelImage ControlsTest::Picture(TCustomForm* form) {
  Application()->ProcessMessages();
  const PixelImage screen = display().Screen();
  const TPoint origin = form->ClientOrigin();
  PixelImage picture(form->ClientWidth(), form->ClientHeight(), 24);
  for (int y = 0; y < picture.height; ++y)
    std::copy_n(screen.Row(origin.Y + y) + origin.X, picture.width, picture.Row(y));
  for (std::uint32_t& pixel : picture.pixels) pixel |= 0xFF000000;
  return picture;
}
