#include "Links.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <sstream>

#include "Identifier.h"
#include "Text.h"

namespace {

constexpr std::string_view kAllowed[] = {"http://", "https://", "ftp://", "mailto:"};

bool StartsWith(std::string_view text, std::string_view start) {
  return text.size() > start.size() && SameIdentifier(text.substr(0, start.size()), start);
}

// The address in full; empty when it is none.
std::string AddressOf(const std::string& link) {
  // Addresses are written without blanks and control characters.
  if (std::ranges::any_of(link, [](char c) { return static_cast<unsigned char>(c) <= ' '; }))
    return {};
  if (BeginsAsLink(link)) return link;
  return StartsWith(link, "www.") ? "http://" + link : std::string();
}

bool IsInstalled(const std::string& program) {
  const char* const path = std::getenv("PATH");
  std::istringstream folders(path ? path : "");
  for (std::string folder; std::getline(folders, folder, ':');)
    if (access((folder + "/" + program).c_str(), X_OK) == 0) return true;
  return false;
}

}  // namespace

bool BeginsAsLink(std::string_view text) {
  return std::ranges::any_of(kAllowed,
                             [&](std::string_view kind) { return StartsWith(text, kind); });
}

bool OpenLink(const std::string& link) {
  std::string address = AnsiToUtf8(AddressOf(link));
  if (address.empty() || !IsInstalled("xdg-open")) return false;
  // The opener is left to itself, so that nobody has to wait for its end.
  char* const command[] = {const_cast<char*>("setsid"), const_cast<char*>("--fork"),
                           const_cast<char*>("xdg-open"), address.data(), nullptr};
  pid_t process = 0;
  if (posix_spawnp(&process, command[0], nullptr, nullptr, command, environ) != 0) return false;
  int status = 0;
  return waitpid(process, &status, 0) == process && status == 0;
}
