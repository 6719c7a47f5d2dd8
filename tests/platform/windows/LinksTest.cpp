#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "Links.h"

namespace {

TEST(LinksTest, OnlyAddressesReachTheOpenerAsOneArgument) {
  namespace fs = std::filesystem;
  const fs::path folder = fs::temp_directory_path() / ("links" + std::to_string(getpid()));
  const fs::path opened = folder / "opened";
  fs::create_directory(folder);
  std::ofstream(folder / "xdg-open")
      << "#!/bin/sh\nprintf '%s %s\\n' $# \"$1\" > " << opened << "\n";
  fs::permissions(folder / "xdg-open", fs::perms::owner_all);
  const std::string path = getenv("PATH");
  setenv("PATH", (folder.string() + ":" + path).c_str(), 1);

  for (const char* refused : {"", "/bin/true", "file:///etc/passwd", "javascript:alert(1)",
                              "--help", "http://", "http://a b", "mailto:a\nb"})
    EXPECT_FALSE(OpenLink(refused)) << refused;
  EXPECT_TRUE(OpenLink("www.example.com/?a=$(id)&b='"));
  for (int i = 0; i < 500 && !fs::exists(opened); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  std::string line;
  std::getline(std::ifstream(opened), line);
  EXPECT_EQ(line, "1 http://www.example.com/?a=$(id)&b='");

  // A desktop that can open nothing.
  fs::remove(folder / "xdg-open");
  fs::create_symlink("/usr/bin/setsid", folder / "setsid");
  setenv("PATH", folder.c_str(), 1);
  EXPECT_FALSE(OpenLink("http://www.example.com"));

  setenv("PATH", path.c_str(), 1);
  fs::remove_all(folder);
}

}  // namespace
