/*
 * Turns the game's requests into cards and toasts of PhoneRun, and the player's answers into
 * events. An answer first goes through PhoneRun::Later, so no event is raised while a request is
 * still running. Saving and picking check their permission first and work on the same pictures
 * folder.
 */
#include "engine/device/Device.h"

#include <cstdlib>
#include <optional>
#include <utility>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/PhoneNames.h"
#include "engine/device/PhoneRun.h"

namespace engine {
namespace {

using Path = std::filesystem::path;

// Where desktops keep the player's pictures: a line of a shell script, always quoted and often below $HOME.
Path PicturesFolder() {
  const char* home = std::getenv("HOME");
  // Without a home folder the game's own persistent folder takes its place.
  const Path user = home && *home ? Path(home) : Files::PersistentFolder();
  const char* set = std::getenv("XDG_CONFIG_HOME");
  const Path settings = set && Path(set).is_absolute() ? Path(set) : user / ".config";
  // A missing file reads as an empty text, which leaves the loop at once and ends with "Pictures".
  const std::string text = Files::ReadText(settings / "user-dirs.dirs").value_or("");
  constexpr std::string_view kStart = "XDG_PICTURES_DIR=\"", kHome = "$HOME";
  for (std::string_view rest = text; !rest.empty();) {
    const std::string_view line = rest.substr(0, rest.find('\n'));
    // The last line may lack its newline; removing more than is left would be undefined.
    rest.remove_prefix(std::min(rest.size(), line.size() + 1));
    if (!line.starts_with(kStart)) continue;
    std::string_view value = line.substr(kStart.size());
    value = value.substr(0, value.find('"'));
    // "$HOME/Bilder" leaves "/Bilder". Without relative_path() that absolute path would replace
    // the home folder instead of being added to it.
    if (value.starts_with(kHome))
      return (user / Path(value.substr(kHome.size())).relative_path()).lexically_normal();
    if (Path(value).is_absolute()) return value;
  }
  return user / "Pictures";
}

// The title may come from anywhere, so it must stay one name in one folder.
std::string FileName(std::string_view title) {
  std::string name(Trim(title));
  for (char& c : name) {
    // The cast keeps bytes of UTF-8 letters, which are negative where char is signed, from
    // counting as control characters.
    if (c == '/' || static_cast<unsigned char>(c) < ' ') c = '_';
  }
  while (name.starts_with('.')) name.erase(0, 1);
  constexpr std::size_t kLongest = 200;  // of the 255 bytes that names may have
  // Bytes of the form 10xxxxxx continue a UTF-8 character. If a two-byte letter lies at 199 and
  // 200, the end moves back to 199 and the letter is left out whole.
  std::size_t end = std::min(name.size(), kLongest);
  while (end < name.size() && (static_cast<unsigned char>(name[end]) & 0xC0) == 0x80) --end;
  name.resize(end);
  return name.empty() ? "Picture" : name;
}

Path FreeName(const Path& folder, const std::string& name, const std::string& ending) {
  Path file = folder / (name + ending);
  // "Cat.png" is followed by "Cat (2).png", then "Cat (3).png".
  for (int i = 2; Files::Exists(file); ++i) file = folder / (name + " (" + NumberText(i) + ")" + ending);
  return file;
}

}  // namespace

void Device::ShowAlert(std::string title, std::string message, std::string button, std::string other) {
  PhoneRun::Now().Show(AlertCard(title, message, button, other, [](std::optional<std::string> caption) {
    PhoneRun::Now().Later([caption = std::move(caption)] {
      if (caption) {
        AlertClicked().Raise(*caption);
      } else {
        AlertCancelled().Raise();
      }
    });
  }));
}
Event<std::string>& Device::AlertClicked() {
  return PhoneRun::Now().alertClicked;
}
Event<>& Device::AlertCancelled() {
  return PhoneRun::Now().alertCancelled;
}

void Device::ShowToast(std::string text) {
  PhoneRun::Now().ShowToast(std::move(text));
}
void Device::ShowPage(const std::string& address) {
  Application::OpenAddress(address);
}

bool Device::SaveToGallery(const Path& file, std::string_view title) {
  if (!PhoneRun::Now().memory.IsAllowed(PhoneNames::kWritePermission)) {
    Log::Warning("The player does not allow the game to save pictures");
    return false;
  }
  // The ending comes from the source file, so the title needs none.
  return Files::Copy(file, FreeName(PicturesFolder(), FileName(title), file.extension().string()));
}

void Device::PickPicture() {
  PhoneRun& phone = PhoneRun::Now();
  const auto answer = [](std::optional<std::string> file) {
    PhoneRun::Now().Later([file = std::move(file)] {
      if (file) {
        PicturePicked().Raise(*file);
      } else {
        PickCancelled().Raise();
      }
    });
  };
  // A refusal takes the same way as a closed card, and so also comes later.
  if (!phone.memory.IsAllowed(PhoneNames::kReadPermission)) return answer(std::nullopt);
  phone.Show(GalleryCard(PicturesFolder(), answer));
}
Event<std::string>& Device::PicturePicked() {
  return PhoneRun::Now().picturePicked;
}
Event<>& Device::PickCancelled() {
  return PhoneRun::Now().pickCancelled;
}

}  // namespace engine
