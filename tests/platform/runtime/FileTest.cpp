#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <functional>
#include <thread>

#include "Files.h"
#include "IniText.h"
#include "SystemInfo.h"
#include "TFileStream.h"
#include "TMemIniFile.h"
#include "TRegistryIniFile.h"
#include "TStrings.h"
#include "UserSettings.h"

namespace {

namespace fs = std::filesystem;

class Files : public testing::Test {
 protected:
  void SetUp() override {
    std::string name = (fs::temp_directory_path() / "Dönün ещё XXXXXX").native();
    folder_ = mkdtemp(name.data());
  }
  void TearDown() override { fs::remove_all(folder_); }

  TFileName Name(const char* file) const { return folder_ / file; }
  int FileCount() const {
    return static_cast<int>(std::distance(fs::directory_iterator(folder_), {}));
  }
  template <class Action>
  static int ErrorOf(Action action) {
    try {
      action();
    } catch (const EInOutError& error) {
      EXPECT_FALSE(error.Message().empty());
      return error.ErrorCode();
    }
    return 0;
  }

  fs::path folder_;
};

TEST_F(Files, NamesComeApart) {
  struct Case {
    const char* name;
    const char* path;
    const char* file;
    const char* extension;
    const char* other;
  };
  for (const Case& c : {Case{"/a.b/plan.azb", "/a.b/", "plan.azb", ".azb", "/a.b/plan.txt"},
                        Case{"/a.b/plan", "/a.b/", "plan", "", "/a.b/plan.txt"},
                        Case{".hidden", "", ".hidden", "", ".hidden.txt"},
                        Case{"a.tar.gz", "", "a.tar.gz", ".gz", "a.tar.txt"}}) {
    EXPECT_EQ(ExtractFilePath(c.name), c.path);
    EXPECT_EQ(ExtractFileName(c.name), c.file);
    EXPECT_EQ(ExtractFileExt(c.name), c.extension);
    EXPECT_EQ(ChangeFileExt(c.name, ".txt"), c.other);
  }
  EXPECT_EQ(FileTitle("C:\\Docs\\Plan.xyz"), "Plan");
  EXPECT_EQ(TFileName(Tr("şema")).Bytes(), "şema");
  EXPECT_EQ(TFileName::FromBytes("şema ещё").Text(), Tr("şema ???"));
  EXPECT_TRUE(FileExists(ProgramFileName()));
  EXPECT_FALSE(FileExists(ExtractFilePath(ProgramFileName())));
}

TEST_F(Files, ErrorsCarryTheirCode) {
  char buffer[8] = "";
  EXPECT_EQ(ErrorOf([&] { FileReader reader(Name("none")); }), FileNotFound);
  EXPECT_EQ(ErrorOf([&] { FileReader reader(Name("")); }), FileAccessDenied);
  EXPECT_EQ(ErrorOf([&] { FileWriter writer(Name("none/x")); }), FileNotFound);
  EXPECT_EQ(ErrorOf([&] { FileWriter writer(Name("")); }), FileAccessDenied);
  EXPECT_EQ(ErrorOf([&] { FileWriter writer("/dev/null"); }), FileAccessDenied);
  WriteFile(Name("short"), "abc");
  EXPECT_EQ(ErrorOf([&] { FileReader(Name("short")).Read(buffer, 4); }), ReadBeyondEnd);
  EXPECT_STREQ(buffer, "abc") << "what there is comes before the error";
}

TEST_F(Files, PipesAreNoFiles) {
  ASSERT_EQ(mkfifo((folder_ / "pipe").c_str(), 0600), 0);
  EXPECT_EQ(ErrorOf([&] { FileReader reader(Name("pipe")); }), FileAccessDenied);
  EXPECT_EQ(ReadFile("/dev/null"), "");
}

TEST_F(Files, AreWrittenWholeOrNotAtAll) {
  WriteFile(Name("data"), "old");
  fs::permissions(folder_ / "data", fs::perms(0640));
  fs::create_symlink("data", folder_ / "link");
  {
    FileWriter writer(Name("data"));
    writer.Write("ne", 2);
    EXPECT_EQ(ReadFile(Name("data")), "old");
  }
  EXPECT_EQ(ReadFile(Name("data")), "old");
  EXPECT_EQ(FileCount(), 2) << "a file that was given up leaves nothing behind";
  WriteFile(Name("link"), "new");
  EXPECT_EQ(ReadFile(Name("data")), "new");
  EXPECT_TRUE(fs::is_symlink(folder_ / "link"));
  EXPECT_EQ(fs::status(folder_ / "data").permissions(), fs::perms(0640));
  EXPECT_EQ(FileCount(), 2);
}

TEST_F(Files, StayTheirOwnersWhoeverWritesThem) {
  WriteFile(Name("plan"), "Ann's");
  if (::chown((folder_ / "plan").c_str(), 1001, 2000) != 0) GTEST_SKIP() << "only root may";
  WriteFile(Name("plan"), "Bob's");
  struct stat now {};
  ASSERT_EQ(::stat((folder_ / "plan").c_str(), &now), 0);
  EXPECT_EQ(now.st_uid, 1001u);
  EXPECT_EQ(now.st_gid, 2000u);
}

TEST_F(Files, ThreadsThatWriteThemOpenNoneToEverybody) {
  const mode_t before = ::umask(022);
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i)
    threads.emplace_back([this, i] {
      for (int k = 0; k < 100; ++k) WriteFile(folder_ / std::to_string(i), "converted");
    });
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(::umask(077), 022u);
  WriteFile(folder_ / "secret", "key");
  ::umask(before);
  EXPECT_EQ(fs::status(folder_ / "0").permissions(), fs::perms(0644));
  EXPECT_EQ(fs::status(folder_ / "secret").permissions(), fs::perms(0600));
}

TEST_F(Files, ALinkLeadsToTheFileThatIsWritten) {
  fs::create_directory(folder_ / "deep");
  fs::create_symlink("deep/link", folder_ / "first");
  fs::create_symlink("missing", folder_ / "deep/link");
  for (const char* text : {"new", "newer"}) {
    WriteFile(Name("first"), text);
    EXPECT_EQ(ReadFile(Name("deep/missing")), text);
  }
  EXPECT_TRUE(fs::is_symlink(folder_ / "first"));
  EXPECT_TRUE(fs::is_symlink(folder_ / "deep/link"));
}

TEST_F(Files, NamesMayBeAsLongAsTheSystemHasThem) {
  const std::string name(255, 'n');
  WriteFile(Name(name.c_str()), "text");
  EXPECT_EQ(ReadFile(Name(name.c_str())), "text");
  EXPECT_EQ(FileCount(), 1);
}

// Killed at any moment, a program leaves a whole file, and at most one beside it that the next
// writer takes.
TEST_F(Files, AKilledWriterDamagesNothing) {
  const std::string texts[] = {std::string(4096, 'a'), std::string(70'000, 'b')};
  WriteFile(Name("data"), texts[0]);
  for (int round = 0; round < 60; ++round) {
    const pid_t writer = fork();
    if (writer == 0)
      for (int i = 0;; ++i) WriteFile(Name("data"), texts[i % 2]);
    usleep(static_cast<useconds_t>(round * 97 % 3000));
    kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);
    const std::string found = ReadFile(Name("data"));
    ASSERT_TRUE(found == texts[0] || found == texts[1]) << found.size();
    ASSERT_LE(FileCount(), 2);
  }
  FileWriter first(Name("data"));
  FileWriter second(Name("data"));
  first.Write("first", 5);
  second.Write("2nd", 3);
  second.Close();
  first.Close();
  EXPECT_EQ(ReadFile(Name("data")), "first");
  EXPECT_EQ(FileCount(), 1);
}

TEST_F(Files, Streams) {
  {
    const auto stream = MakeOwned<TFileStream>(Name("stream"), fmCreate);
    stream->WriteBuffer("0123456789", 10);
    stream->SetPosition(3);
    stream->WriteBuffer("xy", 2);
    EXPECT_EQ(ReadFile(Name("stream")), "012xy56789");  // all day, whatever becomes of the program
    stream->Close();
    stream->Close();
  }
  const auto stream = MakeOwned<TFileStream>(Name("stream"), fmOpenRead);
  EXPECT_EQ(stream->Size(), 10);
  EXPECT_EQ(stream->ReadBytes(10), "012xy56789");
  EXPECT_THROW(stream->ReadValue<int>(), EReadError);
  EXPECT_THROW(stream->WriteBuffer("x", 1), EInOutError);
  const std::pair<std::string, std::function<void()>> failures[] = {
      {"none", [this] { (void)MakeOwned<TFileStream>(Name("none"), fmOpenRead); }},
      {"no folder", [this] { WriteFile(Name("no folder/none"), "text"); }}};
  for (const auto& [missing, fail] : failures) try {
      fail();
      ADD_FAILURE();
    } catch (const EInOutError& error) {
      EXPECT_EQ(error.Message(), missing + ": File not found");
    }
}

TEST_F(Files, AreClosedWhenAHandlerFreesThem) {
  const auto openFiles = [] {
    return std::distance(fs::directory_iterator("/proc/self/fd"), fs::directory_iterator());
  };
  WriteFile(Name("read"), "text");
  const auto before = openFiles();
  const MessageScope handler;
  (void)MakeOwned<TFileStream>(Name("read"), fmOpenRead);
  (void)MakeOwned<TFileStream>(Name("written"), fmCreate);
  EXPECT_EQ(openFiles(), before);
}

std::string Sections(TCustomIniFile& file) {
  const auto names = MakeOwned<TStringList>();
  file.ReadSections(names.get());
  return names->Text();
}

void WriteEverything(TCustomIniFile& file) {
  const auto bytes = MakeOwned<TStringStream>(std::string_view("\0\xFFz", 3));
  file.WriteString("\\Tool\\A", "Text", " a \"b\"\\n = [c] ");
  file.WriteInteger("\\Tool\\A", "Number", -7);
  file.WriteBool("\\Tool\\A", "Yes", true);
  file.WriteString("\\Tool\\A\\Sub", "Name", Tr("Çanak"));
  file.WriteBinaryStream("\\Tool\\A", "Bytes", bytes.get());
}

void ExpectEverything(TCustomIniFile& file) {
  EXPECT_EQ(file.ReadString("\\tool\\a", "TEXT", "?"), " a \"b\"\\n = [c] ");
  EXPECT_EQ(file.ReadInteger("\\Tool\\A", "Number", 0), -7);
  EXPECT_EQ(file.ReadString("\\Tool\\A", "Number", ""), "-7");
  EXPECT_TRUE(file.ReadBool("\\Tool\\A", "Yes", false));
  EXPECT_EQ(file.ReadInteger("\\Tool\\A", "Yes", 0), 1);
  EXPECT_EQ(file.ReadString("\\Tool\\A\\Sub", "Name", ""), Tr("Çanak"));
  const auto bytes = MakeOwned<TMemoryStream>();
  EXPECT_EQ(file.ReadBinaryStream("\\Tool\\A", "Bytes", bytes.get()), 3);
  EXPECT_EQ(bytes->Bytes(), std::string("\0\xFFz", 3));
  // What is missing or of another kind.
  EXPECT_EQ(file.ReadBinaryStream("\\Tool\\A", "Text", bytes.get()), 0);
  EXPECT_EQ(file.ReadInteger("\\Tool\\A", "Text", 5), 5);
  EXPECT_EQ(file.ReadString("\\Tool\\B", "Text", "none"), "none");
  EXPECT_TRUE(file.SectionExists("\\Tool\\A\\Sub"));
  EXPECT_FALSE(file.SectionExists("\\Tool\\A\\Su"));
}

TEST_F(Files, IniFilesWaitForUpdateFile) {
  WriteFile(Name("a.ini"), "; mine\r\n[old]\r\nkey = 5\r\n\r\n[other]\nx=y\n");
  {
    const auto file = MakeOwned<TMemIniFile>(Name("a.ini"));
    EXPECT_EQ(file->ReadString("OLD", "Key", ""), "5") << "as people write it";
    WriteEverything(*file);
    ExpectEverything(*file);
    file->EraseSection("other");
    file->WriteString("old", "two", "lines\nkey=9");
    EXPECT_EQ(ReadFile(Name("a.ini")).find("Tool"), std::string::npos);
    file->UpdateFile();
  }
  const auto file = MakeOwned<TMemIniFile>(Name("a.ini"));
  ExpectEverything(*file);
  EXPECT_EQ(Sections(*file), "old\r\n\\Tool\\A\r\n\\Tool\\A\\Sub\r\n");
  EXPECT_EQ(file->ReadInteger("old", "key", 0), 5) << "a value cannot add an entry";
  EXPECT_TRUE(ReadFile(Name("a.ini")).starts_with("; mine\n"));

  const auto memory = MakeOwned<TMemIniFile>();
  WriteEverything(*memory);
  memory->UpdateFile();
  ExpectEverything(*memory);
}

TEST_F(Files, IniFilesKeepWhatOthersHaveWritten) {
  WriteFile(Name("a.ini"), "[Export]\nfolder=old\n[Last]\nfile=x\n");
  const auto window = MakeOwned<TMemIniFile>(Name("a.ini"));
  const auto dialog = MakeOwned<TMemIniFile>(Name("a.ini"));
  dialog->WriteString("Export", "folder", "new");
  dialog->UpdateFile();
  window->WriteInteger("Window", "Width", 300);
  window->EraseSection("Last");
  window->UpdateFile();
  EXPECT_EQ(window->ReadString("Export", "folder", ""), "new");
  const std::string text = "[Export]\nfolder=new\n[Window]\nWidth=300\n";
  EXPECT_EQ(ReadFile(Name("a.ini")), text);
  std::filesystem::remove(folder_ / "a.ini");
  window->UpdateFile();
  EXPECT_EQ(ReadFile(Name("a.ini")), text);
}

TEST_F(Files, IniFilesAreUtf8) {
  for (const char* former : {"[a]\nb=g\xFCn\n", "[a]\nb=g\xC3\xBCn\n"}) {
    WriteFile(Name("a.ini"), former);
    const auto file = MakeOwned<TMemIniFile>(Name("a.ini"));
    EXPECT_EQ(file->ReadString("a", "b", ""), "g\xFCn");
    file->UpdateFile();
    EXPECT_EQ(ReadFile(Name("a.ini")), "[a]\nb=g\xC3\xBCn\n");
  }
  WriteFile(Name("a.ini"), "; a sign that got lost: \uFFFD\n[a]\nb=g\xC3\xBCn\n");
  EXPECT_EQ(MakeOwned<TMemIniFile>(Name("a.ini"))->ReadString("a", "b", ""), "g\xFCn");

  // Letters that the code page lacks stay, as people wrote them.
  WriteFile(Name("a.ini"), "\uFEFF[Łódź]\nname=à la Łukasz\n");
  const auto file = MakeOwned<TMemIniFile>(Name("a.ini"));
  file->WriteString("g\xFCn", "\xFC", "\xE0");
  EXPECT_EQ(file->ReadString("g\xFCn", "\xFC", ""), "\xE0");
  file->UpdateFile();
  EXPECT_EQ(ReadFile(Name("a.ini")), "[Łódź]\nname=à la Łukasz\n[gün]\nü=à\n");
  const auto sections = MakeOwned<TStringList>();
  file->ReadSections(sections.get());
  EXPECT_EQ(file->ReadString(sections->Get(0), "name", ""), "\xE0 la ?ukasz");
  file->EraseSection(sections->Get(0));
  EXPECT_EQ(Sections(*file), "g\xFCn\r\n");
}

TEST_F(Files, IniNamesMayHoldAnything) {
  const std::string names[] = {"a=b", ";c", " d ", "[e", "100%", "f%3D", "two\nlines", "=", "g h"};
  IniText text;
  text.SetValue("s", "known", "1");
  for (const std::string& name : names) text.SetValue("s", name, name + "]");
  text.SetValue("", "first", "0");
  IniText back(text.Text());
  for (const std::string& name : names) {
    ASSERT_TRUE(back.Value("s", name)) << name;
    EXPECT_EQ(back.Value("s", name)->back(), ']') << name;
  }
  EXPECT_EQ(back.Sections().size(), 2u);
  EXPECT_EQ(*back.Value("", "first"), "0");
  EXPECT_EQ(*IniText("100%=all\nx%20y=z").Value("", "100%"), "all") << "a name that people wrote";
}

TEST_F(Files, SettingsOfTwoProgramsMeet) {
  SystemInfo system = System();
  system.settingsFolder = folder_.native();
  const ScopedSystem scope(system);
  const auto fileOf = [&] { return Name("settings.ini"); };
  UserSettings& settings = UserSettings::Instance();
  settings.WriteInteger("Old", "a", 1);
  settings.WriteInteger("Bars", "width", 1);
  settings.Save();
  WriteFile(fileOf(), ReadFile(fileOf()) + "[Other]\nx=5\n");  // another program
  settings.WriteInteger("Bars", "width", 2);
  settings.EraseKey("Old");
  settings.Save();
  EXPECT_EQ(ReadFile(fileOf()), "[Bars]\nwidth=2\n[Other]\nx=5\n");
  EXPECT_EQ(settings.ReadInteger("Other", "x"), 5);
}

TEST_F(Files, SettingsLastAndStayWhole) {
  SystemInfo system = System();
  const std::string inside = (folder_ / "config/vx72lt").native();
  system.settingsFolder = inside;
  {
    const ScopedSystem scope(system);
    const auto file = MakeOwned<TRegistryIniFile>("\\Tool\\");
    WriteEverything(*file);
    ExpectEverything(*file);
    EXPECT_EQ(Sections(*file), "A\r\n");
    EXPECT_EQ(file->ReadInteger("A", "Number", 0), -7) << "relative to the opened key";
    EXPECT_FALSE(fs::exists(inside));
  }
  {
    const ScopedSystem elsewhere("tr_TR");
    EXPECT_FALSE(UserSettings::Instance().KeyExists("Tool\\A"));
  }
  const ScopedSystem scope(system);
  const auto file = MakeOwned<TRegistryIniFile>("Tool");
  ExpectEverything(*file);
  file->EraseSection("\\Tool\\A");
  EXPECT_FALSE(file->SectionExists("\\Tool\\A\\Sub"));
  file->UpdateFile();
  EXPECT_EQ(ReadFile(TFileName::FromBytes(inside + "/settings.ini")), "");

  // A place that cannot be written is an error, not a loss without a word.
  system.settingsFolder = "/dev/null/vx72lt";
  const ScopedSystem broken(system);
  file->WriteInteger("A", "Number", 1);
  EXPECT_THROW(file->UpdateFile(), EInOutError);
}

}  // namespace
