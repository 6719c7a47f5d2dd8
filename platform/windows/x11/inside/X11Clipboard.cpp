#include "X11Clipboard.h"

#include <algorithm>

#include "EventLoop.h"
#include "Text.h"

namespace {

constexpr int kPatience = 3000;             // milliseconds without a sign of life
constexpr std::size_t kPiece = 256 * 1024;  // larger content goes in pieces of this size
constexpr std::size_t kMost = 256u << 20;   // what another program may send
constexpr const char* kText = X11Clipboard::kText;
constexpr const char* kLatin1 = "STRING";

// What the forms are called among X11's programs, the best name first.
struct Form {
  const char* target;
  const char* mimeType;
};
constexpr Form kForms[] = {
    {"UTF8_STRING", kText},       {kText, kText},
    {"text/plain", kText},        {kLatin1, kText},
    {"image/png", "image/png"},   {"image/bmp", "image/bmp"},
    {"image/x-bmp", "image/bmp"}, {"image/x-MS-bmp", "image/bmp"},
};

std::string Utf8ToLatin1(const std::string& utf8) {
  std::string result;
  for (const char16_t c : Utf8ToWide(utf8)) result += c < 0x100 ? static_cast<char>(c) : '?';
  return result;
}

std::string Latin1ToUtf8(const std::string& text) {
  std::u16string wide;
  for (const char c : text) wide += static_cast<unsigned char>(c);
  return WideToUtf8(wide);
}

// A program's own forms are called the same everywhere.
bool IsOwnForm(const std::string& name) {
  return name.find('/') != name.npos && std::ranges::none_of(kForms, [&](const Form& known) {
           return name == known.target || name == known.mimeType;
         });
}

// Server times are 32 bits wide and start again after 49 days.
bool IsBefore(::Time a, ::Time b) {
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(a - b)) < 0;
}

}  // namespace

X11Clipboard::X11Clipboard(X11Connection& connection, const char* selection)
    : connection_(connection), name_(selection), selection_(connection.AtomOf(selection)) {
  ::Display* const display = connection.Get();
  int errorBase = 0;
  if (!XFixesQueryExtension(display, &fixesEvents_, &errorBase)) return;
  XFixesSelectSelectionInput(display, connection.Utility(), selection_,
                             XFixesSetSelectionOwnerNotifyMask |
                                 XFixesSelectionWindowDestroyNotifyMask |
                                 XFixesSelectionClientCloseNotifyMask);
}

X11Clipboard::~X11Clipboard() {
  if (!isOwner_ || items_.empty() || connection_.IsLost() || name_ != "CLIPBOARD") return;
  const Atom manager = connection_.AtomOf("CLIPBOARD_MANAGER");
  if (XGetSelectionOwner(connection_.Get(), manager))
    Ask(manager, connection_.AtomOf("SAVE_TARGETS"));
}

void X11Clipboard::Set(std::vector<ClipboardItem> items) {
  ::Display* const display = connection_.Get();
  items_ = std::move(items);
  ownedSince_ = connection_.ServerTime();
  XSetSelectionOwner(display, selection_, connection_.Utility(), ownedSince_);
  isOwner_ = XGetSelectionOwner(display, selection_) == connection_.Utility();
}

std::vector<long> X11Clipboard::Targets() {
  if (!isOwner_) {
    if (!othersTargets_) {
      othersTargets_.emplace();
      const std::optional<Reply> reply = Ask(selection_, connection_.AtomOf("TARGETS"));
      if (reply && reply->type == XA_ATOM) {
        othersTargets_->resize(reply->bytes.size() / sizeof(long));
        std::copy_n(reply->bytes.data(), othersTargets_->size() * sizeof(long),
                    reinterpret_cast<char*>(othersTargets_->data()));
      }
    }
    return *othersTargets_;
  }
  std::vector<long> targets;
  for (const char* const name : {"TARGETS", "TIMESTAMP", "MULTIPLE", "SAVE_TARGETS"}) {
    targets.push_back(static_cast<long>(connection_.AtomOf(name)));
  }
  for (const Form& form : kForms) {
    if (Find(form.mimeType)) targets.push_back(static_cast<long>(connection_.AtomOf(form.target)));
  }
  for (const ClipboardItem& item : items_)
    if (IsOwnForm(item.mimeType))
      targets.push_back(static_cast<long>(connection_.AtomOf(item.mimeType)));
  return targets;
}

std::vector<std::string> X11Clipboard::Types() {
  const std::vector<long> targets = Targets();
  std::vector<std::string> types;
  for (const Form& form : kForms) {
    if (std::ranges::count(types, form.mimeType) > 0) continue;
    const auto target = static_cast<long>(connection_.AtomOf(form.target));
    if (std::ranges::count(targets, target) > 0) types.emplace_back(form.mimeType);
  }
  for (const long target : targets)
    if (const std::string name = connection_.NameOf(static_cast<Atom>(target)); IsOwnForm(name))
      types.push_back(name);
  return types;
}

const ClipboardItem* X11Clipboard::Find(const std::string& mimeType) const {
  const auto item = std::ranges::find(items_, mimeType, &ClipboardItem::mimeType);
  return item == items_.end() ? nullptr : &*item;
}

std::string X11Clipboard::Data(const std::string& mimeType) {
  if (isOwner_) {
    const ClipboardItem* const item = Find(mimeType);
    return item ? item->bytes : std::string();
  }
  const std::vector<long> targets = Targets();
  std::vector<std::string> names;
  for (const Form& form : kForms)
    if (form.mimeType == mimeType) names.emplace_back(form.target);
  if (names.empty()) names.push_back(mimeType);
  for (const std::string& name : names) {
    const Atom target = connection_.AtomOf(name);
    if (std::ranges::count(targets, static_cast<long>(target)) == 0) continue;
    const std::optional<Reply> reply = Ask(selection_, target);
    if (!reply) return {};
    return reply->type == XA_STRING ? Latin1ToUtf8(reply->bytes) : reply->bytes;
  }
  return {};
}

bool X11Clipboard::Handle(const XEvent& event, bool& lost) {
  if (fixesEvents_ && event.type == fixesEvents_ + XFixesSelectionNotify) {
    const auto& change = reinterpret_cast<const XFixesSelectionNotifyEvent&>(event);
    if (change.selection != selection_) return false;
    const bool isOld = isOwner_ && IsBefore(change.selection_timestamp, ownedSince_);
    if (change.owner == connection_.Utility() || isOld) return true;
    othersTargets_.reset();
    lost = true;
    return true;
  }
  switch (event.type) {
    case SelectionRequest:
      if (event.xselectionrequest.selection != selection_) return false;
      Answer(event.xselectionrequest);
      return true;
    case SelectionClear:
      if (event.xselectionclear.selection != selection_) return false;
      if (!IsBefore(event.xselectionclear.time, ownedSince_)) {
        isOwner_ = false;
        items_.clear();
      }
      return true;
    case SelectionNotify:
      // Too late: the owner was busy. It isn't any more, so it can be asked again.
      if (event.xselection.selection != selection_) return false;
      othersTargets_.reset();
      lost = true;
      return true;
    case PropertyNotify:
      if (event.xproperty.state == PropertyDelete) Continue(event.xproperty);
      return false;
    case DestroyNotify:
      std::erase_if(transfers_, [&](const Transfer& transfer) {
        return transfer.window == event.xdestroywindow.window;
      });
      return false;
  }
  return false;
}

void X11Clipboard::Answer(const XSelectionRequestEvent& request) {
  XEvent event = {};
  XSelectionEvent& answer = event.xselection;
  answer.type = SelectionNotify;
  answer.requestor = request.requestor;
  answer.selection = request.selection;
  answer.target = request.target;
  answer.time = request.time;
  // Old programs leave it to us where the answer goes.
  const Atom property = request.property ? request.property : request.target;
  const bool isOurs =
      isOwner_ && (request.time == CurrentTime || !IsBefore(request.time, ownedSince_));
  if (isOurs && Fill(request.requestor, property, request.target)) answer.property = property;
  XSendEvent(connection_.Get(), request.requestor, 0, 0, &event);
}

bool X11Clipboard::Fill(::Window window, Atom property, Atom target) {
  const std::string name = connection_.NameOf(target);
  const auto store = [&](Atom type, std::span<const long> values) {
    XChangeProperty(connection_.Get(), window, property, type, 32, PropModeReplace,
                    reinterpret_cast<const unsigned char*>(values.data()),
                    static_cast<int>(values.size()));
    return true;
  };
  if (name == "TARGETS") return store(XA_ATOM, Targets());
  if (name == "SAVE_TARGETS") return store(connection_.AtomOf("NULL"), {});
  if (name == "MULTIPLE") return FillEach(window, property);
  if (name == "TIMESTAMP") {
    const long time = static_cast<long>(ownedSince_);
    return store(XA_INTEGER, {&time, 1});
  }
  const auto* const form =
      std::ranges::find_if(kForms, [&](const Form& known) { return name == known.target; });
  const ClipboardItem* const item = Find(form == std::end(kForms) ? name : form->mimeType);
  if (!item) return false;
  Store(window, property, target, name == kLatin1 ? Utf8ToLatin1(item->bytes) : item->bytes);
  return true;
}

// The property names pairs of a form and the property that it is to go to.
bool X11Clipboard::FillEach(::Window window, Atom property) {
  const std::string name = connection_.NameOf(property);
  std::vector<long> pairs =
      connection_.Numbers(window, name.c_str(), connection_.AtomOf("ATOM_PAIR"));
  const Atom multiple = connection_.AtomOf("MULTIPLE");
  for (std::size_t i = 0; i + 1 < pairs.size(); i += 2) {
    const auto target = static_cast<Atom>(pairs[i]);
    if (target == multiple || !Fill(window, static_cast<Atom>(pairs[i + 1]), target)) pairs[i] = 0;
  }
  connection_.SetNumbers(window, name.c_str(), connection_.AtomOf("ATOM_PAIR"), pairs);
  return true;
}

void X11Clipboard::Store(::Window window, Atom property, Atom type, const std::string& bytes) {
  ::Display* const display = connection_.Get();
  if (bytes.size() <= kPiece) {
    XChangeProperty(display, window, property, type, 8, PropModeReplace,
                    reinterpret_cast<const unsigned char*>(bytes.data()),
                    static_cast<int>(bytes.size()));
    return;
  }
  const std::int64_t now = SystemClock().Now();
  std::erase_if(transfers_, [&](const Transfer& old) { return now - old.lastStep > kPatience; });
  transfers_.push_back({window, property, type, bytes, 0, now});
  XSelectInput(display, window, PropertyChangeMask | StructureNotifyMask);
  const long size = static_cast<long>(bytes.size());
  XChangeProperty(display, window, property, connection_.AtomOf("INCR"), 32, PropModeReplace,
                  reinterpret_cast<const unsigned char*>(&size), 1);
}

void X11Clipboard::Continue(const XPropertyEvent& event) {
  const auto transfer = std::ranges::find_if(transfers_, [&](const Transfer& t) {
    return t.window == event.window && t.property == event.atom;
  });
  if (transfer == transfers_.end()) return;
  const std::size_t size = std::min(kPiece, transfer->bytes.size() - transfer->sent);
  // An empty piece says that this was all.
  XChangeProperty(connection_.Get(), event.window, event.atom, transfer->type, 8, PropModeReplace,
                  reinterpret_cast<const unsigned char*>(transfer->bytes.data() + transfer->sent),
                  static_cast<int>(size));
  transfer->sent += size;
  transfer->lastStep = SystemClock().Now();
  if (size == 0) transfers_.erase(transfer);
}

// Another program may want something of us before it can answer.
bool X11Clipboard::AwaitWhileServing(XEvent& event, const X11Connection::Match& match) {
  const std::int64_t end = SystemClock().Now() + kPatience;
  const auto isServed = [&](const XEvent& e) {
    return (e.type == SelectionRequest && e.xselectionrequest.selection == selection_) ||
           (e.type == PropertyNotify && e.xproperty.window != connection_.Utility() &&
            std::ranges::count(transfers_, e.xproperty.window, &Transfer::window) > 0);
  };
  const X11Connection::Match matchOrServe = [&](const XEvent& e) {
    return match(e) || isServed(e);
  };
  for (;;) {
    const auto left = static_cast<int>(end - SystemClock().Now());
    if (left <= 0 || !connection_.TakeEvent(event, matchOrServe, left)) return false;
    if (match(event)) return true;
    bool unused = false;
    Handle(event, unused);
  }
}

std::optional<X11Clipboard::Reply> X11Clipboard::Ask(Atom selection, Atom target) {
  ::Display* const display = connection_.Get();
  // A late answer to an earlier request must not be taken for this one's.
  requestCount_ = (requestCount_ + 1) % 16;
  const Atom property = connection_.AtomOf("VX72LT_" + name_ + "_" + std::to_string(requestCount_));
  XDeleteProperty(display, connection_.Utility(), property);
  XConvertSelection(display, selection, target, property, connection_.Utility(),
                    connection_.ServerTime());
  XEvent event;
  const bool isAnswered = AwaitWhileServing(event, [&](const XEvent& e) {
    return e.type == SelectionNotify && e.xselection.selection == selection &&
           e.xselection.target == target &&
           (!e.xselection.property || e.xselection.property == property);
  });
  if (!isAnswered || !event.xselection.property) return std::nullopt;
  std::optional<Reply> reply = TakeProperty(property);
  if (reply && reply->type == connection_.AtomOf("INCR")) return TakePieces(property);
  return reply;
}

std::optional<X11Clipboard::Reply> X11Clipboard::TakeProperty(Atom property) {
  Reply reply;
  int format = 0;
  unsigned long count = 0;
  unsigned long left = 0;
  unsigned char* data = nullptr;
  XGetWindowProperty(connection_.Get(), connection_.Utility(), property, 0, kMost / 4, 1,
                     AnyPropertyType, &reply.type, &format, &count, &left, &data);
  if (!data) return std::nullopt;
  // Numbers of 32 bits come as long.
  const std::size_t width = format == 32 ? sizeof(long) : format / 8;
  if (reply.type) reply.bytes.assign(reinterpret_cast<const char*>(data), count * width);
  XFree(data);
  if (!reply.type) return std::nullopt;
  return reply;
}

std::optional<X11Clipboard::Reply> X11Clipboard::TakePieces(Atom property) {
  Reply whole;
  XEvent event;
  const auto isNewPiece = [&](const XEvent& e) {
    return e.type == PropertyNotify && e.xproperty.window == connection_.Utility() &&
           e.xproperty.atom == property && e.xproperty.state == PropertyNewValue;
  };
  while (AwaitWhileServing(event, isNewPiece)) {
    const std::optional<Reply> piece = TakeProperty(property);
    if (!piece) continue;  // the notice was of the announcement
    if (piece->bytes.empty()) return whole;
    whole.type = piece->type;
    whole.bytes += piece->bytes;
    if (whole.bytes.size() > kMost) break;
  }
  return std::nullopt;
}
