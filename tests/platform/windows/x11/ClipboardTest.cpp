#include <signal.h>

#include <thread>

#include "X11Fixture.h"

namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

// Larger than what the server takes in one piece.
std::string Picture() {
  std::string bytes(3'000'000, '\0');
  for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<char>(i * 7 + i / 251);
  return bytes;
}

// Another program takes our content, gives it back, and we read it there.
TEST_F(X11Test, TheClipboardIsSharedWithOtherPrograms) {
  const struct {
    const char* mimeType;
    const char* target;
    std::string bytes;
  } cases[] = {{kText, "UTF8_STRING", "Dönün ş"},
               {kText, "STRING", "Dönün"},
               {"image/png", "image/png", Picture()}};
  for (const auto& content : cases) {
    device->SetClipboard({{content.mimeType, content.bytes}});
    const std::string xclip = std::string("xclip -selection clipboard -t ") + content.target;
    const ChildProcess other({"sh", "-c", xclip + " -o | " + xclip});
    ASSERT_TRUE(log.WaitFor("clipboard lost"));
    log.Take();
    EXPECT_THAT(device->ClipboardTypes(), ElementsAre(content.mimeType));
    EXPECT_EQ(device->ClipboardData(content.mimeType), content.bytes);
    EXPECT_EQ(device->ClipboardData("image/bmp"), "");
    Shell("xclip -selection clipboard -i /dev/null >/dev/null");
    EXPECT_TRUE(log.WaitFor("clipboard lost"));
    log.Take();
  }
}

// Some desktops keep what a program has copied when it ends.
// A program's own form, beside the text that others read.
TEST_F(X11Test, AnyFormGoesThroughTheClipboard) {
  const std::string type = "application/x-plan";
  device->SetClipboard({{type, "two rows"}, {kText, "plan"}});
  EXPECT_THAT(device->ClipboardTypes(), UnorderedElementsAre(type, kText));
  EXPECT_EQ(device->ClipboardData(type), "two rows");
  const std::string xclip = "xclip -selection clipboard -t " + type;
  const ChildProcess other({"sh", "-c", xclip + " -o | " + xclip});
  ASSERT_TRUE(log.WaitFor("clipboard lost"));
  EXPECT_THAT(device->ClipboardTypes(), ElementsAre(type));
  EXPECT_EQ(device->ClipboardData(type), "two rows");
}

TEST_F(X11Test, TheSelectedTextIsSharedBesideTheClipboard) {
  device->SetClipboard({{kText, "copied"}});
  device->SetSelectedText("seçili");
  EXPECT_EQ(device->ClipboardData(kText), "copied");
  const ChildProcess other({"sh", "-c", "xclip -o | tr s S | xclip"});
  EXPECT_TRUE(log.WaitFor([this] { return device->SelectedText() == "Seçili"; }));
  EXPECT_EQ(device->ClipboardData(kText), "copied");
}

TEST_F(X11Test, TheClipboardManagerGetsTheContentAtTheEnd) {
  X11Connection& other = desktop->Connection();
  ::Display* const display = other.Get();
  const auto take = [&](int type) {
    XEvent event = {};
    EXPECT_TRUE(other.TakeEvent(
        event, [=](const XEvent& e) { return e.type == type; }, 60'000));
    return event;
  };
  XSetSelectionOwner(display, other.AtomOf("CLIPBOARD_MANAGER"), other.Utility(), CurrentTime);
  XSync(display, 0);
  device->SetClipboard({{kText, "Kopya ş"}});
  std::thread end([&] { device.reset(); });

  const XSelectionRequestEvent request = take(SelectionRequest).xselectionrequest;
  const Atom copy = other.AtomOf("COPY");
  XConvertSelection(display, other.AtomOf("CLIPBOARD"), other.AtomOf("UTF8_STRING"), copy,
                    other.Utility(), CurrentTime);
  take(SelectionNotify);
  XEvent done = {};
  done.xselection = {SelectionNotify,
                     0,
                     0,
                     nullptr,
                     request.requestor,
                     request.selection,
                     request.target,
                     request.property,
                     request.time};
  XSendEvent(display, request.requestor, 0, 0, &done);
  XFlush(display);
  end.join();
  EXPECT_EQ(desktop->TextOf(other.Utility(), copy), "Kopya ş");
}

TEST_F(X11Test, ASilentClipboardOwnerIsGivenUp) {
  X11Connection& other = desktop->Connection();
  XSetSelectionOwner(other.Get(), other.AtomOf("CLIPBOARD"), other.Utility(), CurrentTime);
  XFlush(other.Get());
  EXPECT_TRUE(log.WaitFor("clipboard lost"));
  EXPECT_EQ(device->ClipboardData(kText), "");
  EXPECT_TRUE(device->ClipboardTypes().empty());
  XSync(other.Get(), 0);
  XEvent event = {};
  int requests = 0;
  while (XCheckTypedEvent(other.Get(), SelectionRequest, &event)) ++requests;
  EXPECT_EQ(requests, 1);  // it isn't asked again
}

TEST_F(X11Test, AClipboardOwnerThatWasBusyIsAskedAgain) {
  const ChildProcess other({"sh", "-c", "exec xclip -quiet -selection clipboard <<E\ntext\nE"});
  EXPECT_TRUE(log.WaitFor("clipboard lost"));
  log.Take();
  other.Send(SIGSTOP);
  EXPECT_EQ(device->ClipboardData(kText), "");
  other.Send(SIGCONT);
  EXPECT_TRUE(log.WaitFor("clipboard lost"));
  EXPECT_EQ(device->ClipboardData(kText), "text\n");
}

}  // namespace
