#include "tests/support/SuddenEnd.h"

#include <fcntl.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

// The game's own calls of the system, and SQLite's, come through here: it dies before one of them.
namespace {

int callsToLive = -1;

void DieInTime() {
  if (callsToLive >= 0 && callsToLive-- == 0) ::raise(SIGKILL);
}

}  // namespace

extern "C" int unlink(const char* path) noexcept {
  DieInTime();
  return ::unlinkat(AT_FDCWD, path, 0);
}
extern "C" int rename(const char* from, const char* to) noexcept {
  DieInTime();
  return ::renameat(AT_FDCWD, from, AT_FDCWD, to);
}
extern "C" int fsync(int file) {
  DieInTime();
  return static_cast<int>(::syscall(SYS_fsync, file));
}
extern "C" int fdatasync(int file) {
  DieInTime();
  return static_cast<int>(::syscall(SYS_fdatasync, file));
}

namespace engine {

bool SurvivesCalls(int calls, const std::function<void()>& work) {
  const pid_t game = ::fork();
  if (game == 0) {
    callsToLive = calls;
    work();
    ::_exit(0);
  }
  int status = 0;
  ::waitpid(game, &status, 0);
  return WIFEXITED(status);
}

}  // namespace engine
