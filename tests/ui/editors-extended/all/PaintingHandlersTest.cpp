#include "EveryEditorTest.h"
#include "ObjectLink.h"

namespace {

// Frees an editor in one of the events of its painting.
class TEraser : public TObject {
  CLASS(TEraser, TObject)
 public:
  int event = 0;
  std::function<void()> deed;

  void Paint(TcxCustomEditViewInfo*, TcxCanvas*) { Heard(0); }
  void Background(TcxCustomEditViewInfo*, TcxCanvas*, bool&) { Heard(1); }
  void Button(TcxCustomEditViewInfo*, TcxCanvas*, int, bool&) { Heard(2); }
  void ButtonBackground(TcxCustomEditViewInfo*, TcxCanvas*, const TRect&, int, bool&) { Heard(3); }
  void ButtonBorder(TcxCustomEditViewInfo*, TcxCanvas*, int, TRect&, TRect&, bool&) { Heard(4); }

  void Follow(TcxCustomEditViewInfo* info) {
    info->OnPaint = Event<void(TcxCustomEditViewInfo*, TcxCanvas*)>::Of<&TEraser::Paint>(this);
    info->OnDrawBackground = TcxEditDrawBackgroundEvent::Of<&TEraser::Background>(this);
    info->OnDrawButton = TcxEditDrawButtonEvent::Of<&TEraser::Button>(this);
    info->OnDrawButtonBackground =
        TcxEditDrawButtonBackgroundEvent::Of<&TEraser::ButtonBackground>(this);
    info->OnDrawButtonBorder = TcxEditDrawButtonBorderEvent::Of<&TEraser::ButtonBorder>(this);
  }

 private:
  void Heard(int which) {
    if (which == event && deed) std::exchange(deed, nullptr)();
  }
};

TEST_F(EveryEditorTest, AnEventOfPaintingMayFreeTheEditor) {
  const auto eraser = MakeOwned<TEraser>();
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    for (eraser->event = 0; eraser->event < 5; ++eraser->event)
      for (const bool wholeForm : {false, true}) {
        SCOPED_TRACE(eraser->event);
        TcxCustomEdit* edit = Make(properties, sample);
        edit->Style()->LookAndFeel()->SetNativeStyle(wholeForm);
        edit->SetEditValue(sample.value);
        Application()->ProcessMessages();
        const ObjectLink alive(edit);
        bool heard = false;
        eraser->deed = [&] {
          heard = true;
          wholeForm ? FreeForms() : Free(edit);
        };
        eraser->Follow(edit->ViewInfo());
        display().MoveMouse(edit->ClientToScreen({edit->Width() - 8, edit->Height() / 2}));
        edit->Invalidate();
        Application()->ProcessMessages();
        EXPECT_EQ(static_cast<bool>(alive), !heard);
        EXPECT_TRUE(heard || eraser->event > 0);
        eraser->deed = nullptr;
      }
  });
}

}  // namespace
