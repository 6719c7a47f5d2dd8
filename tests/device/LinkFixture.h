#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

#include "MeterLine.h"
#include "SimulatedClock.h"
#include "TVX72LT_Driver.h"
#include "TestFolder.h"

// Hears the link's events as a main window does.
class TListener : public TObject {
  CLASS(TListener, TObject)
 public:
  std::string event;           // the last one
  std::function<void()> then;  // what its handler does besides

  void Listen(TVX72LT_Driver* link) {
    link->OnVersionOK = TNotifyEvent::Of<&TListener::VersionOK>(this);
    link->OnTimeout = TNotifyEvent::Of<&TListener::Timeout>(this);
    link->OnReadOK = TNotifyEvent::Of<&TListener::ReadOK>(this);
    link->OnWriteOK = TNotifyEvent::Of<&TListener::WriteOK>(this);
    link->OnResetOK = TNotifyEvent::Of<&TListener::ResetOK>(this);
  }
  void VersionOK(TObject*) { Note("version"); }
  void Timeout(TObject*) { Note("timeout"); }
  void ReadOK(TObject*) { Note("read"); }
  void WriteOK(TObject*) { Note("written"); }
  void ResetOK(TObject*) { Note("reset"); }

 private:
  void Note(const char* name) {
    event = name;
    if (then) then();
  }
};

// A link whose time jumps from tick to tick, and a folder for the socket and files.
class LinkFixture : public testing::Test {
 protected:
  explicit LinkFixture(LineKind kind = LineKind::Socket) {
    socket = folder / "socket";
    line.emplace(kind, socket);
    loop.SetClock(&clock);
    loop.OnException = nullptr;  // errors come out of Tick
    NewLink();
  }
  ~LinkFixture() override {
    Free(link);
    loop.SetClock(nullptr);
    line.reset();
  }
  void NewLink() {
    Free(link);
    link = New<TVX72LT_Driver>(nullptr);
    listener->Listen(link);
  }
  void Tick() {
    clock.Advance(25);
    loop.RunTimer();
  }

  const TestFolder ownFolder;
  const std::filesystem::path& folder = ownFolder.Path();
  std::filesystem::path socket;
  std::optional<MeterLine> line;
  SimulatedClock clock;
  EventLoop& loop = EventLoop::Instance();
  Owned<TListener> listener = MakeOwned<TListener>();
  TVX72LT_Driver* link = nullptr;
};
