#pragma once

#include <cstdint>
#include <list>
#include <optional>
#include <string>
#include <vector>

#include "DisplayDevice.h"
#include "X11Connection.h"

// A clipboard that all programs share: gives our content to others on their request, and asks the
// owner for its own. There are two: for what was copied ("CLIPBOARD") and for the text that is
// selected ("PRIMARY").
class X11Clipboard {
 public:
  static constexpr const char* kText = "text/plain;charset=utf-8";

  X11Clipboard(X11Connection& connection, const char* selection);
  // Leaves the content with the desktop's clipboard manager, if there is one.
  ~X11Clipboard();
  X11Clipboard(const X11Clipboard&) = delete;
  X11Clipboard& operator=(const X11Clipboard&) = delete;

  void Set(std::vector<ClipboardItem> items);
  std::vector<std::string> Types();
  std::string Data(const std::string& mimeType);

  // True when the event was one of the clipboard's; `lost` when it tells of another owner.
  bool Handle(const XEvent& event, bool& lost);

 private:
  // Content that goes out in pieces, each when the last one has been read.
  struct Transfer {
    ::Window window;
    Atom property;
    Atom type;
    std::string bytes;
    std::size_t sent = 0;
    std::int64_t lastStep = 0;
  };

  const ClipboardItem* Find(const std::string& mimeType) const;
  // The forms that the owner can give.
  std::vector<long> Targets();

  void Answer(const XSelectionRequestEvent& request);
  bool Fill(::Window window, Atom property, Atom target);
  bool FillEach(::Window window, Atom property);
  void Store(::Window window, Atom property, Atom type, const std::string& bytes);
  void Continue(const XPropertyEvent& event);

  // What another program answers; nothing when it has no such form, or is silent for too long.
  struct Reply {
    Atom type = 0;
    std::string bytes;
  };
  std::optional<Reply> Ask(Atom selection, Atom target);
  bool AwaitWhileServing(XEvent& event, const X11Connection::Match& match);
  std::optional<Reply> TakeProperty(Atom property);
  std::optional<Reply> TakePieces(Atom property);

  X11Connection& connection_;
  const std::string name_;
  const Atom selection_;
  int fixesEvents_ = 0;
  std::vector<ClipboardItem> items_;
  bool isOwner_ = false;
  ::Time ownedSince_ = 0;
  std::list<Transfer> transfers_;
  std::optional<std::vector<long>> othersTargets_;  // asked once for each content
  int requestCount_ = 0;
};
