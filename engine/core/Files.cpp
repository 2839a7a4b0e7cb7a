#include "engine/core/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/sendfile.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <system_error>
#include <utility>

#include "engine/core/Log.h"

namespace engine {
namespace {

using Path = Files::Path;

constexpr char kName[] = "dress-and-dance";
constexpr char kTemporary[] = ".new-XXXXXX";

Path packagedFolder, persistentFolder, cacheFolder;

class Descriptor {
 public:
  explicit Descriptor(int number) : number_(number) {}
  Descriptor(const Descriptor&) = delete;
  ~Descriptor() {
    if (number_ >= 0) ::close(number_);
  }
  operator int() const { return number_; }

 private:
  const int number_;
};

// A new name in a folder outlives a power failure only once the folder itself is on the disk.
bool Flush(const Path& folder) {
  const Descriptor opened(::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
  return opened >= 0 && ::fsync(opened) == 0;
}

// The folder that the variable names, else the one below the player's home. Relative paths do not count.
Path UserFolder(const char* variable, const char* belowHome) {
  if (const char* set = std::getenv(variable); set && Path(set).is_absolute()) return Path(set) / kName;
  const char* home = std::getenv("HOME");
  if (!home || !*home) {
    const passwd* user = ::getpwuid(::getuid());
    home = user ? user->pw_dir : "/";
  }
  return Path(home) / belowHome / kName;
}

Path Made(Path folder) {
  if (!Files::MakeFolder(folder))
    Log::Error("Cannot make the folder " + folder.string() + ": " + std::strerror(errno));
  return folder;
}

// Fills a new file beside the old one, which it replaces only when it is complete and on the disk.
template <class Fill>
bool ReplaceFile(const Path& file, Fill fill) {
  const Path folder = file.parent_path();
  std::string temporary = (folder / kTemporary).string();
  const bool hasFolder = Files::MakeFolder(folder);
  const Descriptor out(hasFolder ? ::mkostemp(temporary.data(), O_CLOEXEC) : -1);
  if (out >= 0 && fill(out) && ::fsync(out) == 0 && ::rename(temporary.c_str(), file.c_str()) == 0 &&
      Flush(folder)) {
    return true;
  }
  const int error = errno;
  if (out >= 0) ::unlink(temporary.c_str());
  Log::Error("Cannot write " + file.string() + ": " + std::strerror(error));
  errno = error;
  return false;
}

bool WriteAll(int out, const char* bytes, std::size_t size) {
  while (size > 0) {
    const ssize_t written = ::write(out, bytes, size);
    if (written < 0 && errno != EINTR) return false;
    if (written < 0) continue;
    bytes += written;
    size -= static_cast<std::size_t>(written);
  }
  return true;
}

bool CopyAll(int out, int in) {
  constexpr std::size_t kPiece = 1 << 30;
  ssize_t copied;
  do {
    copied = ::sendfile(out, in, nullptr, kPiece);
  } while (copied > 0 || (copied < 0 && errno == EINTR));
  return copied == 0;
}

template <class Bytes>
std::optional<Bytes> ReadAll(const Path& file) {
  const Descriptor in(::open(file.c_str(), O_RDONLY | O_CLOEXEC));
  struct stat status;
  if (in < 0 || ::fstat(in, &status) != 0 || !S_ISREG(status.st_mode)) return {};
  Bytes bytes;
  bytes.resize(static_cast<std::size_t>(status.st_size));
  std::size_t done = 0;
  while (done < bytes.size()) {
    const ssize_t count = ::read(in, bytes.data() + done, bytes.size() - done);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) return {};
    if (count == 0) break;
    done += static_cast<std::size_t>(count);
  }
  bytes.resize(done);
  return bytes;
}

}  // namespace

Path Files::PackagedFolder() {
  if (!packagedFolder.empty()) return packagedFolder;
  if (const char* set = std::getenv("DRESS_PACKAGE"); set && *set) return set;
  std::error_code ignored;
  return std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path() / "package";
}

Path Files::PersistentFolder() {
  return Made(persistentFolder.empty() ? UserFolder("XDG_DATA_HOME", ".local/share") : persistentFolder);
}

Path Files::CacheFolder() {
  return Made(cacheFolder.empty() ? UserFolder("XDG_CACHE_HOME", ".cache") : cacheFolder);
}

void Files::SetPackagedFolder(Path folder) {
  packagedFolder = std::move(folder);
}
void Files::SetPersistentFolder(Path folder) {
  persistentFolder = std::move(folder);
}
void Files::SetCacheFolder(Path folder) {
  cacheFolder = std::move(folder);
}

bool Files::MakeFolder(const Path& folder) {
  std::error_code ignored;
  if (folder.empty() || std::filesystem::is_directory(folder, ignored)) return true;
  const Path parent = folder.parent_path();
  if (!MakeFolder(parent)) return false;
  return (::mkdir(folder.c_str(), 0700) == 0 || errno == EEXIST) && Flush(parent);
}

std::optional<std::vector<std::byte>> Files::Read(const Path& file) {
  return ReadAll<std::vector<std::byte>>(file);
}

std::optional<std::string> Files::ReadText(const Path& file) {
  return ReadAll<std::string>(file);
}

bool Files::Write(const Path& file, std::string_view text) {
  return ReplaceFile(file, [&](int out) { return WriteAll(out, text.data(), text.size()); });
}

bool Files::Write(const Path& file, std::span<const std::byte> bytes) {
  return Write(file, std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()));
}

bool Files::Copy(const Path& from, const Path& to) {
  const Descriptor in(::open(from.c_str(), O_RDONLY | O_CLOEXEC));
  if (in < 0) {
    Log::Error("Cannot read " + from.string() + ": " + std::strerror(errno));
    return false;
  }
  return ReplaceFile(to, [&](int out) { return CopyAll(out, in); });
}

bool Files::Move(const Path& from, const Path& to) {
  const Descriptor moved(::open(from.c_str(), O_RDONLY | O_CLOEXEC));
  if (moved >= 0 && ::fsync(moved) == 0 && ::rename(from.c_str(), to.c_str()) == 0 &&
      Flush(to.parent_path())) {
    return true;
  }
  Log::Error("Cannot move " + from.string() + " to " + to.string() + ": " + std::strerror(errno));
  return false;
}

bool Files::Exists(const Path& file) {
  std::error_code ignored;
  return std::filesystem::is_regular_file(file, ignored);
}

bool Files::Delete(const Path& file) {
  return ::unlink(file.c_str()) == 0 || errno == ENOENT;
}

void Files::DeleteLeftovers(const Path& folder) {
  const std::string_view start =
      std::string_view(kTemporary).substr(0, std::string_view(kTemporary).find('X'));
  std::error_code error;
  for (std::filesystem::directory_iterator at(folder, error), end; !error && at != end; at.increment(error)) {
    if (at->path().filename().string().starts_with(start)) Delete(at->path());
  }
}

std::vector<std::string> Files::List(const Path& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (std::filesystem::directory_iterator at(folder, error), end; !error && at != end; at.increment(error)) {
    std::string name = at->path().filename().string();
    if (name.front() != '.' && at->is_regular_file(error)) names.push_back(std::move(name));
  }
  std::sort(names.begin(), names.end());
  return names;
}

}  // namespace engine
