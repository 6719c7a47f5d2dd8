#pragma once

#include "ObjectLink.h"
#include "TcxScrollBar.h"

// Native controls keep their own scroll bars. A bar of the library lies over each of them and shows
// the same range, so that all scroll bars look alike; it hands on what the user does with it.
class TcxMirroredScrollBars : public TObject {
  CLASS(TcxMirroredScrollBars, TObject)
 public:
  void CreateFor(TWinControl* inner);

  // Made when the native one first shows; nil until then.
  TcxScrollBar* Horizontal() const { return horizontal_.Get(); }
  TcxScrollBar* Vertical() const { return vertical_.Get(); }

  // The look-and-feel is for new bars.
  void Sync(TcxLookAndFeel* lookAndFeel);
  // Whether the native bars may have changed by a message that the inner control has handled.
  bool NeedsSyncAfter(const TMessage& message);
  // Between two bars that both show: on the inner control's window, or on a dc that starts at its
  // corner.
  void PaintCorner(HDC dc = {});

 protected:
  void Destroy() override;

 private:
  void SyncBar(TScrollBarKind kind, TcxLookAndFeel* lookAndFeel);
  TcxScrollBar* MakeBar(TScrollBarKind kind, TcxLookAndFeel* lookAndFeel);
  void Scroll(TObject* sender, TScrollCode code, int& position);
  TRect Corner() const;

  TWinControl* inner_ = nullptr;
  // They are children of the inner control's parent and may go with it.
  ObjectLink<TcxScrollBar> horizontal_;
  ObjectLink<TcxScrollBar> vertical_;
  TRect corner_;
  bool redrawLocked_ = false;
  bool syncing_ = false;
};
