#include <numeric>
#include <random>

#include "LineEnd.h"
#include "LinkFixture.h"
#include "Seeds.h"

namespace {

using namespace std::string_literals;

// The test itself sits at the other end of the line and decides what comes before each tick.
class LinkTest : public LinkFixture {
 protected:
  explicit LinkTest(LineKind kind = LineKind::Socket) : LinkFixture(kind) {}
  std::string Received() { return meter_.Received(); }
  void Send(std::string_view bytes) { meter_.Send(bytes); }
  void StartAnew() {
    meter_.Unplug();
    NewLink();
  }
  std::string Data() const { return {link->DataBlock.begin(), link->DataBlock.end()}; }

  using Request = std::function<void(TVX72LT_Driver&)>;
  const Request version = [](auto& link) { link.RequestVersion(); };
  const Request reset = [](auto& link) { link.RequestReset(); };
  const Request read = [](auto& link) { link.ReadBlock(0x1F080); };
  const Request write = [](auto& link) { link.WriteBlock(0x1F080); };

 private:
  LineEnd meter_{socket};
};

TEST_F(LinkTest, RequestsAreFramedToTheByte) {
  std::iota(link->DataBlock.begin(), link->DataBlock.end(), 100);
  const struct {
    Request request;
    std::string frame;
    int command;
  } cases[] = {
      {version, "\xFA\xB3\0\0\0\xFE"s, 4},
      {reset, "\xFA\xB4\0\0\0\xFE"s, 5},
      {read, "\xFA\xB2\x01\xF0\x80\xFE"s, 3},
      {write, "\xFA\xB1\x01\xF0\x80"s + Data() + "\xFE", 2},
      {[](auto& link) { link.ReadBlock(0xAB01F080); }, "\xFA\xB2\x01\xF0\x80\xFE"s, 3},
  };
  for (const auto& c : cases) {
    c.request(*link);
    EXPECT_EQ(Received(), c.frame);
    EXPECT_EQ(link->LastCommand(), c.command);
  }
  EXPECT_EQ(link->Address(), 0xAB01F080);
}

TEST_F(LinkTest, ARequestEndsOnTheTickThatItsReplyAllows) {
  const std::string block(128, 'x');
  const std::string readReply = "\xFA\xB2" + block + "\xFE";
  const std::string versionReply = "\xFA\xB3\x03\x01\x8C\x0F\x06\x0A\xFE";
  const struct {
    const char* what;
    Request request;
    std::vector<std::string> sent;  // before each tick
    int ticks;
    const char* event;
  } cases[] = {
      {"whole", version, {versionReply}, 1, "version"},
      {"late", write, {"", "", "\xFA\xB1\xFE"}, 3, "written"},
      {"last byte missing for a while", read, {readReply.substr(0, 130), "", "\xFE"}, 3, "read"},
      {"stray bytes", write, {"\0\x7F"s + "\xFA\xB1\xFE"}, 1, "written"},
      {"stray bytes that look like a head", write, {"\xFA\xFA\xB1\xFA\xB1\xFE"}, 1, "written"},
      {"reset among others", reset, {"\xFA\xB3", "\xFE\xBB\x01"}, 2, "reset"},
      {"reply to an older request", read, {versionReply + "\xFA\xB1\xFE", readReply}, 2, "read"},
      {"the older reply alone", write, {readReply}, 41, "timeout"},
      {"wrong end", version, {"\xFA\xB3\x03\x01\x8C\x0F\x06\x0A\xFF"}, 41, "timeout"},
      {"a flood", write, {std::string(5000, '\xFA')}, 41, "timeout"},
      {"after a flood", write, {std::string(3500, '\xFA') + "\xFA\xB1\xFE"}, 4, "written"},
      {"silence", version, {}, 41, "timeout"},
      {"no reset", reset, {}, 601, "timeout"},
  };
  for (const auto& c : cases) {
    listener->event.clear();
    c.request(*link);
    Received();
    int ticks = 0;
    while (listener->event.empty() && ticks < 1000) {
      if (ticks < std::ssize(c.sent)) Send(c.sent[static_cast<std::size_t>(ticks)]);
      Tick();
      ++ticks;
    }
    EXPECT_EQ(listener->event, c.event) << c.what;
    EXPECT_EQ(ticks, c.ticks) << c.what;
    clock.Advance(25);
    EXPECT_FALSE(loop.RunTimer()) << c.what;
    if (listener->event == "read") {
      EXPECT_EQ(Data(), block) << c.what;
    }
    if (listener->event == "version") {
      EXPECT_EQ(link->DeviceID(), 3);
      EXPECT_EQ(link->TunerID(), 1);
      EXPECT_EQ(link->VersionNo(), 140);
      EXPECT_EQ(link->FirmDate(), EncodeDate(2010, 6, 15));
    }
    StartAnew();
  }
}

TEST_F(LinkTest, AMeterWithAnImpossibleDateAnswersAllTheSame) {
  link->RequestVersion();
  Received();
  Send("\xFA\xB3\x03\x01\x8C\x0F\x0D\x0A\xFE");
  Tick();
  EXPECT_EQ(listener->event, "version");
  EXPECT_EQ(link->VersionNo(), 140);
  EXPECT_EQ(link->FirmDate(), 0);
}

TEST_F(LinkTest, AHandlerMayFreeTheLink) {
  listener->then = [&] { Free(link); };
  for (const bool answered : {true, false}) {
    link->RequestVersion();
    Received();
    if (answered) Send("\xFA\xB3\x03\x01\x8C\x0F\x06\x0A\xFE");
    while (link) Tick();
    StartAnew();
  }
}

// Where the pending request's reply ends in a stream of bytes, found by looking at all of it.
struct Reply {
  std::size_t start = 0;
  std::size_t end = std::string::npos;
};
Reply FindReply(int command, const std::string& stream) {
  const std::string head[] = {"", "", "\xFA\xB1\xFE", "\xFA\xB2", "\xFA\xB3", "\xBB"};
  const std::size_t size[] = {0, 0, 3, 131, 9, 1};
  for (auto at = stream.find(head[command]); at != std::string::npos;
       at = stream.find(head[command], at + 1)) {
    const std::size_t end = at + size[command];
    if (end <= stream.size() && (command == 5 || stream[end - 1] == '\xFE')) return {at, end};
  }
  return {};
}

class RandomBytes {
 public:
  explicit RandomBytes(unsigned seed) : random_(seed) {}
  std::size_t Number(std::size_t limit) { return random_() % limit; }
  // Mostly pieces of frames, so that near misses are common.
  std::string Stream() {
    static const std::string pieces[] = {
        "\xFA",         "\xB1",     "\xB2",
        "\xB3",         "\xFE",     "\xBB",
        "\xFA\xB1\xFE", "\xFA\xB2", "\xFA\xB3\x03\x01\x8C\x0F\x06\x0A\xFE"};
    std::string stream;
    for (std::size_t count = Number(12); count > 0; --count) {
      const std::size_t piece = Number(std::size(pieces) + 3);
      if (piece < std::size(pieces))
        stream += pieces[piece];
      else if (piece == std::size(pieces))
        stream += std::string(120 + Number(12), static_cast<char>(random_()));
      else
        stream += static_cast<char>(random_());
    }
    return stream;
  }

 private:
  std::minstd_rand random_;
};

const std::string kReplies[] = {"",
                                "",
                                "\xFA\xB1\xFE",
                                "\xFA\xB2" + std::string(128, 'd') + "\xFE",
                                "\xFA\xB3\x03\x01\x8C\x0F\x06\x0A\xFE",
                                "\xBB"};

// Requests without a reply, the last one's answers, and what each of them completes.
TEST_F(LinkTest, LateRepliesAreNotTakenForTheNewOne) {
  const Request other = [](auto& link) { link.ReadBlock(0x20000); };
  const std::string& written = kReplies[2];
  const std::string& block = kReplies[3];
  const std::string& named = kReplies[4];
  const std::string resets = "\xFA\xB2" + std::string(128, '\xBB') + "\xFE";
  const struct {
    const char* what;
    std::vector<Request> requests;
    std::vector<std::string> replies;
    const char* events;
  } cases[] = {
      {"late block", {read, other}, {block, block}, ". read "},
      {"the same block", {read, read}, {block}, "read "},
      {"late write", {write, read, write}, {written, block, written}, ". . written "},
      {"versions are all alike", {version, version}, {named}, "version "},
      {"blocks full of resets", {read, read, reset}, {resets, resets, "\xBB"}, ". . reset "},
      {"late version, a block to come",
       {version, read, version},
       {named, block, named},
       ". . version "},
      // Sent again, a request gets past what was lost.
      {"all lost", {version, read, version}, {named, named}, ". version "},
      {"reset once, asked for twice", {reset, version, reset}, {"\xBB"}, "reset "},
  };
  for (const bool timesOut : {false, true})
    for (const auto& c : cases) {
      for (const Request& request : c.requests) {
        listener->event.clear();
        request(*link);
        Received();
        const bool isLast = &request == &c.requests.back();
        while (timesOut && !isLast && listener->event.empty()) Tick();
      }
      std::string events;
      for (const std::string& reply : c.replies) {
        listener->event.clear();
        Send(reply);
        Tick();
        events += (listener->event.empty() ? "." : listener->event) + " ";
      }
      EXPECT_EQ(events, c.events) << c.what << (timesOut ? " after time-outs" : "");
      StartAnew();
    }
}

class LateResetTest : public LinkTest, public testing::WithParamInterface<LineKind> {
 protected:
  LateResetTest() : LinkTest(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(Over, LateResetTest, kBothLines, LineName);

// Nobody reads the line between two commands.
TEST_P(LateResetTest, AnswersNoRequestThatCameAfterIt) {
  for (const bool isLineOpen : {true, false}) {
    reset(*link);
    if (isLineOpen) {
      version(*link);
      Received();
      Send(kReplies[4]);
    }
    listener->event.clear();
    while (listener->event.empty()) Tick();
    ASSERT_EQ(listener->event, isLineOpen ? "version" : "timeout");
    clock.Advance(10'000);
    if (isLineOpen || GetParam() == LineKind::Chip) Send("\xBB");
    clock.Advance(10'000);
    reset(*link);
    listener->event.clear();
    Tick();
    Tick();
    EXPECT_EQ(listener->event, "");
    Received();
    Send("\xBB");
    Tick();
    EXPECT_EQ(listener->event, "reset");
  }
}

TEST_F(LinkTest, AFrameThatBreaksOffHoldsUpNothing) {
  read(*link);
  Received();
  Send("\xFA\xB2" + std::string(90, '\xBB'));
  while (listener->event.empty()) Tick();
  reset(*link);
  Received();
  listener->event.clear();
  // The rest of it may come on the new line.
  Send(std::string(41, '\xBB') + "\xFE");
  for (int i = 0; i < 25; ++i) Tick();
  EXPECT_EQ(listener->event, "");
  Send("\xBB");
  Tick();
  EXPECT_EQ(listener->event, "reset");
}

class RandomRepliesTest : public LinkTest, public testing::WithParamInterface<unsigned> {};

// METER_SEQUENCES sets another number of tries.
TEST_P(RandomRepliesTest, RandomBytesCompleteOnlyWhatTheRulesAllow) {
  const char* const wanted = std::getenv("METER_SEQUENCES");
  const int sequences = wanted ? std::atoi(wanted) : 200000;
  const std::pair<Request, const char*> requests[] = {
      {write, "written"}, {read, "read"}, {version, "version"}, {reset, "reset"}};
  RandomBytes random(GetParam());
  int completions = 0;
  for (int i = 0; i < sequences; ++i) {
    const auto& [request, event] = requests[random.Number(4)];
    listener->event.clear();
    request(*link);
    Received();
    const std::string stream = random.Stream();
    const Reply reply = FindReply(link->LastCommand(), stream);
    bool complete = false;
    for (std::size_t sent = 0; sent < stream.size() && !complete;) {
      const std::string piece = stream.substr(sent, 1 + random.Number(stream.size()));
      Send(piece);
      sent += piece.size();
      Tick();
      complete = !listener->event.empty();
      ASSERT_EQ(complete, reply.end <= sent) << i;
    }
    if (!complete) {
      // Its reply must not be taken for one that belongs to the next request.
      Send(std::string(131, '\0') + kReplies[link->LastCommand()]);
      while (listener->event.empty()) Tick();
      continue;
    }
    if (listener->event.empty()) continue;
    ++completions;
    ASSERT_EQ(listener->event, event) << i;
    if (link->LastCommand() == 3) {
      ASSERT_EQ(Data(), stream.substr(reply.start + 2, 128)) << i;
    }
  }
  EXPECT_GT(completions, sequences / 10);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomRepliesTest, Seeds(1));

}  // namespace
