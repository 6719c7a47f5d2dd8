#include "SeamsHandsTest.h"

#include <map>
#include <sstream>

#include "Keys.h"
#include "PublishedParts.h"
#include "ShownPopups.h"
#include "TCustomEdit.h"
#include "TcxLookAndFeel.h"
#include "TdxCustomRibbon.h"

void SeamsHandsTest::Note(const std::string& text) {
  log += text;
  if (std::getenv("LOG")) std::cerr << text;
}

TPoint SeamsHandsTest::AnyPlace() {
  TWinControl* in = window.Get();
  if (!ShownPopups().empty() && random(3)) in = ShownPopups().back().window;
  if (random(4) == 0) in = Screen()->Forms(random(Screen()->FormCount()));
  if (!in || !in->HandleAllocated()) return {random(700), random(500)};
  const int height = random(2) ? 120 : in->Height();
  return in->ClientToScreen({random(in->Width() + 1), random(height + 1) - 20});
}

TComponent* SeamsHandsTest::AnyPart() {
  std::map<std::string_view, std::vector<TComponent*>> parts;
  for (int i = 0; i < window->ComponentCount(); ++i)
    parts[window->Components(i)->ClassName()].push_back(window->Components(i));
  const auto& some = std::next(parts.begin(), random(static_cast<int>(parts.size())))->second;
  return some[static_cast<std::size_t>(random(static_cast<int>(some.size())))];
}

void SeamsHandsTest::Use() {
  static constexpr const char* kKeys[] = {
      "V",    "7",    "<alt>",   "<f10>",  "<enter>", "<esc>",  "<tab>",   "<+tab>",
      "<f2>", "<f4>", "<%down>", "<down>", "<up>",    "<left>", "<right>", "<space>",
      "<%m>", "<%h>", "<^tab>",  "<del>",  "<back>",  "<pgdn>", "<^f1>",   "<+f10>",
      "<^a>", "<^c>", "<^x>",    "<^v>",   "<^z>"};
  display().Advance(random(2) ? 1000 : 10);
  const TPoint place = AnyPlace();
  const int what = random(9);
  Note("use" + std::to_string(what) + " ");
  switch (what) {
    case 0:
      return ClickAt(place);
    case 1:
      display().Click(place, 2);
      break;
    case 2:
      display().DoubleClick(place);
      break;
    case 3:
      return Drag(place, AnyPlace());
    case 4:
      display().MoveMouse(place);
      display().Wheel(random(2) ? 120 : -120);
      break;
    case 5:
      display().MoveMouse(place);
      break;
    default: {
      const char* keys = kKeys[random(std::size(kKeys))];
      Note(std::string(keys) + " ");
      return Press(keys);
    }
  }
  Application()->ProcessMessages();
}

void SeamsHandsTest::Act() {
  if (!window || window->IsDying() || window->ComponentCount() == 0) return;
  TComponent* part = AnyPart();
  TdxBarManager* bars = window->Manager();
  if (bars && bars->IsDying()) bars = nullptr;
  TdxBar* bar = bars && bars->Bars()->ItemCount()
                    ? bars->Bars()->Item(random(bars->Bars()->ItemCount()))
                    : nullptr;
  auto* control = Cast<TWinControl>(part);
  const int deed = random(24 + 14);
  Note("(" + std::to_string(deed) + " " + std::string(part->ClassName()) + ") ");
  switch (deed) {
    case 0:
      if (!part->IsDying()) ObjectLife::End(part);
      return;
    case 1:
      if (random(4) == 0) Free(window.Get());
      return;
    case 2:
      throw Exception("No");
    case 3:
      return window->SetBounds(random(200), random(200), 150 + random(600), 100 + random(500));
    case 4:
      if (bars) bars->SetStyle(static_cast<TdxBarManagerStyle>(random(6)));
      return;
    case 5:
      RootLookAndFeelInstance()->SetNativeStyle(random(2));
      return RootLookAndFeelInstance()->SetKind(static_cast<TcxLookAndFeelKind>(random(4)));
    case 6:
      if (control) control->SetVisible(!control->Visible());
      return;
    case 7:
      if (control) control->SetEnabled(!control->Enabled());
      return;
    case 8:
      if (control && control->CanFocus()) control->SetFocus();
      return;
    case 9:
      if (bar) bar->SetVisible(!bar->Visible());
      return;
    case 10:
      if (bar && bar->DockControl() && !bar->IsMainMenu())
        bar->SetDockingStyle(static_cast<TdxBarDockingStyle>(random(5)));
      return;
    case 11:
      return window->SetBiDiMode(window->BiDiMode() == bdLeftToRight ? bdRightToLeft
                                                                     : bdLeftToRight);
    case 12:
      return window->Font()->SetHeight(-9 - random(12));
    case 13:
      return (void)window->Describe();
    case 14:
      Application()->ProcessMessages();
      return;
    case 15:
      return Translate();
    case 16:
      if (auto* ribbon = window->Find<TdxCustomRibbon>()) {
        constexpr const char* skins[] = {"Blue", "Black", "Silver", "None"};
        ribbon->SetRibbonSkinName(skins[random(4)]);
      }
      return;
    case 17:
      if (other && !other->IsDying()) window->TakeSettings(other.Get());
      return;
    case 18:
      if (other && random(3) == 0) Free(other.Get());
      return;
    case 19:
      if (bars && !ShownPopups().empty()) bars->Font()->SetHeight(-9 - random(12));
      return;
    case 20:
    case 21:
    case 22:
      if (!part->IsDying()) ChangeAnything(part);
      return;
    case 23:
      return window->Close();
    default:
      return ActAcross(part, deed - 24);
  }
}

void SeamsHandsTest::ChangeAnything(TComponent* part) {
  std::vector<std::pair<TObject*, const Published*>> all;
  ForPublished(part, [&](TObject* object, const Published& item) {
    if (item.kind != PropertyKind::Event && item.name != "Name") all.emplace_back(object, &item);
  });
  if (all.empty()) return;
  const auto [object, item] = all[static_cast<std::size_t>(random(static_cast<int>(all.size())))];
  Note(std::string(item->name) + " ");
  if (item->enumNames && item->kind != PropertyKind::Set)
    return item->set(*object, std::int64_t{random(static_cast<int>(item->enumNames().size()))});
  constexpr const char* texts[] = {"", "&Text", "12", "one\r\ntwo"};
  switch (item->kind) {
    case PropertyKind::Set:
      return item->set(
          *object, std::int64_t{random(1 << std::min<std::size_t>(item->enumNames().size(), 16))});
    case PropertyKind::Integer: {
      constexpr std::int64_t numbers[] = {0, 1, 2, 7, 30, 300, -1, -12};
      return item->set(*object, std::clamp(numbers[random(8)], item->low, item->high));
    }
    case PropertyKind::Float:
      return item->set(*object, static_cast<long double>(random(20) - 5));
    case PropertyKind::String:
      return item->set(*object, std::string(texts[random(4)]));
    case PropertyKind::Variant:
      return item->set(*object, Variant(texts[random(4)]));
    default:
      return;
  }
}

void SeamsHandsTest::Meddle() {
  if (depth > 1 || random(calm) > 0) return;
  Note("[");
  const ScopedCount inside(depth);
  Act();
  Note("] ");
}

void SeamsHandsTest::AnswerInLoop() {
  display().WhenIdle([this] {
    AnswerInLoop();  // first, for the loops that begin here
    if (depth < 2 && random(4) == 0) {
      const ScopedCount inside(depth);
      Note("{in loop ");
      TryTo([&] { Act(); });
      Note("} ");
    }
    constexpr int keys[] = {VK_ESCAPE, VK_RETURN, VK_TAB, VK_DOWN};
    display().ReleaseButton();
    if (const int key = random(5); key < 4)
      display().TypeKey(keys[key]);
    else
      display().Click({random(1280), random(900)});
  });
}

void SeamsHandsTest::SetMeddling(bool value) {
  TSeamsForm::onEvent = nullptr;
  TSeamsForm::onQuestion = nullptr;
  if (!value) return;
  TSeamsForm::onEvent = [this](TObject*) { Meddle(); };
  TSeamsForm::onQuestion = [this](bool usual) { return random(8) ? usual : !usual; };
}

void SeamsHandsTest::TryTo(const std::function<void()>& step) {
  try {
    step();
  } catch (const Exception& error) {
    if (std::string(error.Message()) != "No") Note("{" + std::string(error.Message()) + "} ");
  }
}

void SeamsHandsTest::OpenBoth() {
  SetMeddling(false);
  window = Open(random(3));
  other = Open(random(3), 500);
  other->TakeSettings(window.Get());
  if (random(2)) {
    Note("all ");
    window->AddAllClasses();
    window->Follow();
    for (int i = 0; i < 40; ++i) {
      std::swap(window, other);
      TryTo([&] { Connect(AnyPart()); });
    }
  }
  SetMeddling(true);
}

void SeamsHandsTest::EndBoth() {
  SetMeddling(false);
  if (window) Free(window.Get());
  if (other) Free(other.Get());
  FreeResourceStringOverrides();
  Application()->ProcessMessages();
  SCOPED_TRACE(log);
  ExpectHandsAreFree();
}

void SeamsHandsTest::Work(int steps) {
  for (int step = 0; step < steps && (window || other); ++step) {
    if (!window || (other && random(4) == 0)) std::swap(window, other);
    TryTo([&] {
      random(5) ? Use() : Act();
      if (window && random(40) == 0) {
        Note("reopen ");
        SetMeddling(false);
        window = Reopen(window.Get());
        window->Follow();
        SetMeddling(true);
      }
    });
    TryTo([&] {
      if (window) window->Show();
    });
    Application()->ProcessMessages();
  }
}

std::vector<std::string> SeamsHandsTest::Split(const std::string& text) {
  std::istringstream stream(text);
  std::vector<std::string> lines;
  for (std::string line; std::getline(stream, line);) lines.push_back(line);
  return lines;
}

void SeamsHandsTest::Spoil(std::vector<std::string>& lines) {
  const auto any = [&] { return static_cast<std::size_t>(random(static_cast<int>(lines.size()))); };
  // Both are names and values of other places, where they mean something.
  std::string& line = lines[any()];
  const std::string& donor = lines[any()];
  const auto cut = [](const std::string& text) {
    const std::size_t at = std::min(text.find(" = "), text.find(": "));
    return at == std::string::npos ? text.size() : at;
  };
  const std::string old = line;
  switch (random(5)) {
    case 0:
      line = line.substr(0, cut(line)) + donor.substr(cut(donor));
      break;
    case 1:
      line = donor.substr(0, cut(donor)) + line.substr(cut(line));
      break;
    case 2:
      if (line.find('{') == std::string::npos && line.find('<') == std::string::npos) line = donor;
      break;
    case 3:
      if (const std::size_t at = line.find_last_of("0123456789"); at != std::string::npos)
        line[at] = static_cast<char>('0' + random(10));
      break;
    default:
      if (const std::size_t at = line.find(" = "); at != std::string::npos) {
        constexpr const char* values[] = {"-1", "0",    "1000000", "\"\"",
                                          "[]", "True", "nil",     "99999"};
        line = line.substr(0, at + 3) + values[random(8)];
      }
  }
  if (old != line) Note("\n" + old + " -> " + line);
}
