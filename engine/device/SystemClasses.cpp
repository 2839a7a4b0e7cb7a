// The classes of the phone's system: what it is, where its files lie, who may do what.
#include <cstdlib>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Files.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/NativeMembers.h"
#include "engine/device/PhoneClasses.h"
#include "engine/device/PhoneNames.h"
#include "engine/device/PhoneRun.h"

namespace engine {
namespace {

// Settings hands this text to the game and Activity::Start expects it back in the intent, so both
// must use this one constant.
constexpr char kDetailsSettings[] = "android.settings.APPLICATION_DETAILS_SETTINGS";

// ---- The system

struct Build : NativeBodyOf<Build> {
  // Listed without members, so that the game finds the class when it looks it up by name.
  static constexpr char kName[] = "android.os.Build";
  static void List(NativeMembers&) {}
};

struct BuildVersion : NativeBodyOf<BuildVersion> {
  static constexpr char kName[] = "android.os.Build$VERSION";
  static void List(NativeMembers& list) { list.Static("SDK_INT", &Sdk); }
  // The game is told that it runs on Android 11, whose API level is 30.
  static std::int32_t Sdk() { return 30; }
};

struct File : NativeBodyOf<File> {
  static constexpr char kName[] = "java.io.File";
  static void List(NativeMembers& list) { list("getPath", &File::Path); }
  explicit File(std::string path) : path(std::move(path)) {}
  std::string Path() { return path; }
  std::string path;
};

struct Environment : NativeBodyOf<Environment> {
  static constexpr char kName[] = "android.os.Environment";
  static void List(NativeMembers& list) {
    list.Static("getExternalStorageState", &State);
    list.Static("getExternalStorageDirectory", &Directory);
  }
  // Android's word for a storage that is there and writable.
  static std::string State() { return "mounted"; }
  static NativeObject Directory() { return {std::make_shared<File>(PhoneStorage().string())}; }
};

struct Settings : NativeBodyOf<Settings> {
  static constexpr char kName[] = "android.provider.Settings";
  static void List(NativeMembers& list) { list.Static("ACTION_APPLICATION_DETAILS_SETTINGS", &Details); }
  static std::string Details() { return kDetailsSettings; }
};

// Keeps the text as given, without parsing or checking, so toString returns exactly what went in.
struct Uri : NativeBodyOf<Uri> {
  static constexpr char kName[] = "android.net.Uri";
  static void List(NativeMembers& list) {
    list.Static("parse", &Parse);
    list("toString", &Uri::Text);
  }
  explicit Uri(std::string text) : text(std::move(text)) {}
  static NativeObject Parse(std::string text) { return {std::make_shared<Uri>(std::move(text))}; }
  std::string Text() { return text; }
  std::string text;
};

struct Intent : NativeBodyOf<Intent> {
  static constexpr char kName[] = "android.content.Intent";
  static void List(NativeMembers& list) { list.New(&Make); }
  explicit Intent(std::string action) : action(std::move(action)) {}
  // The address is dropped: the one page that can be opened shows this game's permissions anyway.
  static NativeObject Make(std::string action, NativeObject /*uri*/) {
    return {std::make_shared<Intent>(std::move(action))};
  }
  std::string action;
};

// ---- What the game hands over as objects

struct JsonObject : NativeBodyOf<JsonObject> {
  static constexpr char kName[] = "org.json.JSONObject";
  static void List(NativeMembers& list) {
    // The text is taken unread, so a malformed one is not noticed here but where someone reads it.
    list.New(&PhoneJson);
    list("toString", &JsonObject::Text);
  }
  explicit JsonObject(std::string text) : text(std::move(text)) {}
  std::string Text() { return text; }
  std::string text;
};

struct HashMap : NativeBodyOf<HashMap> {
  static constexpr char kName[] = "java.util.HashMap";
  static void List(NativeMembers& list) {
    list.New(&Make);
    list("put", &HashMap::Put);
    list("get", &HashMap::Get);
    list("size", &HashMap::Size);
  }
  static NativeObject Make() { return {std::make_shared<HashMap>()}; }
  // Gives what the key had before.
  std::optional<std::string> Put(std::string key, std::string value) {
    // Looked up before the next line overwrites the entry and moves the key away. Put("a", "1")
    // gives nothing, Put("a", "2") then gives "1", and the size stays 1.
    auto before = Get(key);
    entries[std::move(key)] = std::move(value);
    return before;
  }
  std::optional<std::string> Get(std::string key) {
    const auto found = entries.find(key);
    return found == entries.end() ? std::nullopt : std::optional(found->second);
  }
  std::int32_t Size() { return static_cast<std::int32_t>(entries.size()); }
  std::map<std::string, std::string> entries;
};

// ---- The game as the phone sees it

struct PackageInfo : NativeBodyOf<PackageInfo> {
  static constexpr char kName[] = "android.content.pm.PackageInfo";
  static void List(NativeMembers& list) { list("versionCode", &VersionCode); }
  // The same number stands in the name of the expansion file, so the game can work out that name.
  static std::int32_t VersionCode() { return PhoneVersionCode(); }
};

struct PackageManager : NativeBodyOf<PackageManager> {
  static constexpr char kName[] = "android.content.pm.PackageManager";
  static void List(NativeMembers& list) { list("getPackageInfo", &Info); }
  static NativeObject Info(std::string package, std::int32_t /*flags*/) {
    if (package != Application::Id())
      throw NativeError("there is no package \"" + package + "\" on this phone");
    return {std::make_shared<PackageInfo>()};
  }
};

struct Activity : NativeBodyOf<Activity> {
  static constexpr char kName[] = "android.app.Activity";
  static void List(NativeMembers& list) {
    list("getPackageName", &Application::Id);
    list("getPackageManager", &Manager);
    list("getApplicationContext", &PhoneActivity);
    list("startActivity", &Start);
  }
  static NativeObject Manager() { return {std::make_shared<PackageManager>()}; }
  static void Start(NativeObject intent) {
    const auto wanted = std::dynamic_pointer_cast<Intent>(intent.Body());
    if (!wanted || wanted->action != kDetailsSettings) {
      throw NativeError("nothing on this phone answers to \"" + (wanted ? wanted->action : "") + "\"");
    }
    // No callback: unlike the privacy settings, this way in sends no message when the card closes.
    ShowPhonePermissions({});
  }
};

struct Player : NativeBodyOf<Player> {
  static constexpr const char* kName = PhoneNames::kPlayer;
  static void List(NativeMembers& list) { list.Static("currentActivity", &PhoneActivity); }
};

// ---- Permissions

struct PermissionsDelegate : NativeBodyOf<PermissionsDelegate> {
  static constexpr const char* kName = PhoneNames::kPermissionsDelegate;
  static void List(NativeMembers& list) { list.New(&Make); }
  static NativeObject Make() { return {std::make_shared<PermissionsDelegate>()}; }
};

struct Permissions : NativeBodyOf<Permissions> {
  static constexpr const char* kName = PhoneNames::kPermissions;
  static void List(NativeMembers& list) {
    list.New(&Make);
    list("checkSelfPermission", &Check);
    list("shouldShowRequestPermissionRationale", &ShouldExplain);
    list("requestPermissions", &Permissions::Request);
  }

  explicit Permissions(NativeObject delegate) : delegate(std::move(delegate)) {}
  static NativeObject Make(NativeObject /*activity*/, NativeObject delegate) {
    return {std::make_shared<Permissions>(std::move(delegate))};
  }

  static bool Check(std::string name) { return PhoneRun::Now().memory.IsAllowed(name); }
  // A refusal holds until the player takes it back on the settings page, so there is nothing to explain.
  static bool ShouldExplain(std::string /*name*/) { return false; }

  // The game opens the settings page and asks right after it: the answer is what the player has chosen there.
  void Request(std::string names) {
    // Names and delegate are copied into the work, because this object may be gone when the cards
    // close. The checks run inside it too, so that they see the choices just made.
    PhoneRun::Now().AfterCards([names = std::move(names), delegate = delegate] {
      std::string answer;
      // The answer is a flat list of name and result in turn: for "A;B" with A allowed and B
      // refused it is "A;True;B;False". Empty names, as from a trailing semicolon, are left out.
      for (const std::string& name : Split(names, ";")) {
        if (name.empty()) continue;
        if (!answer.empty()) answer += ';';
        answer += name + (Check(name) ? ";True" : ";False");
      }
      // A delegate that listens itself gets the answer; with any other, or none, it goes to the
      // game's event object.
      if (std::dynamic_pointer_cast<NativeListener>(delegate.Body())) {
        NativeListener::Tell(delegate, "onRequestPermissionsResult", answer);
      } else {
        Native::Send(PhoneNames::kEventObject, "OnPermissionsRequestResult", answer);
      }
    });
  }

  NativeObject delegate;
};

// ---- The expansion file, which comes beside the game. Here it is empty: all content is in the package.

struct DownloadProgress : NativeBodyOf<DownloadProgress> {
  static constexpr char kName[] = "dance.phone.DownloadProgress";
  static void List(NativeMembers& list) {
    list("mCurrentSpeed", &Speed);
    list("mOverallProgress", &DownloadProgress::Progress);
    list("mOverallTotal", &Total);
    list("mTimeRemaining", &Remaining);
  }
  // A snapshot: it keeps the answer of the moment it was made and does not follow the client.
  explicit DownloadProgress(bool isDone) : isDone(isDone) {}
  static double Speed() { return 0; }
  // Reads 0 of 1 or 1 of 1. The total is not zero, so a share can be computed from the two.
  std::int64_t Progress() { return isDone ? Total() : 0; }
  static std::int64_t Total() { return 1; }
  static std::int64_t Remaining() { return 0; }
  bool isDone;
};

// The download takes one step: Fetch lays the file and goes straight to kCompleted, or to
// kCardUnavailable when the file cannot be written. From kCompleted neither Pause nor Abort leads
// away.
struct DownloadClient : NativeBodyOf<DownloadClient> {
  static constexpr const char* kName = PhoneNames::kDownloadClient;
  static void List(NativeMembers& list) {
    list.New(&Make);
    list("Check", &DownloadClient::Check);
    list("GetProgressInfo", &DownloadClient::Progress);
    list("getDownloadState", &DownloadClient::State);
    list("getIsFinish", &DownloadClient::IsFinished);
    list("resumeDownload", &DownloadClient::Resume);
    list("pauseDownload", &DownloadClient::Pause);
    list("abortDownload", &DownloadClient::Abort);
    list("onResume", &Nothing);
    list("onStop", &Nothing);
  }

  // The game gets these numbers from getDownloadState, so their values must stay as they are.
  enum : std::int32_t { kIdle = 1, kCompleted = 5, kPaused = 7, kCardUnavailable = 14, kCancelled = 18 };

  static NativeObject Make() { return {std::make_shared<DownloadClient>()}; }
  static void Nothing() {}

  void Check(NativeObject /*activity*/) { Fetch(); }
  void Resume(bool /*isMobileDataAllowed*/) {
    // Goes on after a pause or a failed write; an idle, cancelled or completed download stays as
    // it is.
    if (state == kPaused || state == kCardUnavailable) Fetch();
  }
  void Pause() {
    if (state != kCompleted) state = kPaused;
  }
  void Abort() {
    if (state != kCompleted) state = kCancelled;
  }
  void Fetch() { state = LayExpansionFile() ? kCompleted : kCardUnavailable; }

  NativeObject Progress() { return {std::make_shared<DownloadProgress>(IsFinished())}; }
  std::int32_t State() { return state; }
  bool IsFinished() { return state == kCompleted; }

  std::int32_t state = kIdle;
};

// ---- The studio's own plug-in

struct Common : NativeBodyOf<Common> {
  static constexpr const char* kName = PhoneNames::kCommon;
  static void List(NativeMembers& list) {
    list.Static("instance", &Instance);
    list("getCurrentLanguage", &Application::Locale);
    list("isAppInstalled", &IsInstalled);
  }
  static NativeObject Instance() { return {std::make_shared<Common>()}; }

  // The game asks for other phone games, which do not run here.
  static bool IsInstalled(std::string package) { return package == Application::Id(); }
};

}  // namespace

// Both the storage directory that the game is told of and the expansion file lie under this
// folder, so the game finds the file by the usual path.
std::filesystem::path PhoneStorage() {
  return Files::PersistentFolder() / "storage";
}

// Puts two decimal digits aside for each further part: "1.2.3" goes 1, 102, 10203. Parts after the
// first must stay below 100, or they run into the one before, and the number of parts counts too:
// "1.2" is 102 but "1.2.0" is 10200.
std::int32_t PhoneVersionCode() {
  std::int32_t code = 0;
  for (const std::string& part : Split(Application::Version(), ".")) {
    code = code * 100 + std::atoi(part.c_str());
  }
  return code;
}

// Follows Android's scheme for expansion files: package a.b in version 1.2.3 gives
// Android/obb/a.b/main.10203.a.b.obb in the storage.
std::filesystem::path ExpansionFile() {
  const std::string package = Application::Id();
  return PhoneStorage() / "Android/obb" / package /
         ("main." + std::to_string(PhoneVersionCode()) + "." + package + ".obb");
}

// An existing file is kept as it is. An empty one is written when there is none, and false means
// that this failed.
bool LayExpansionFile() {
  return Files::Exists(ExpansionFile()) || Files::Write(ExpansionFile(), "");
}

NativeObject PhoneJson(std::string text) {
  return {std::make_shared<JsonObject>(std::move(text))};
}

// One activity for the whole program, so the game gets the same object from Player, from the
// services and as application context.
NativeObject PhoneActivity() {
  static const auto activity = std::make_shared<Activity>();
  return {activity};
}

// Serves both Activity::Start and the privacy settings. The callback may be empty; it is then
// replaced by one that does nothing, so that the card can call it without asking.
void ShowPhonePermissions(std::function<void()> closed) {
  PhoneRun::Now().Show(
      PermissionCard([](const std::string& name) { return PhoneRun::Now().memory.IsAllowed(name); },
                     [](const std::string& name, bool isAllowed) {
                       // Saved with each change and not at the closing, so that a choice survives
                       // if the game ends with the card open.
                       PhoneMemory& memory = PhoneRun::Now().memory;
                       memory.Allow(name, isAllowed);
                       memory.Save();
                     },
                     closed ? std::move(closed) : [] {}));
}

// Those left out, such as File and Activity, have no way in of their own: the game receives them
// through calls that start at a listed class.
std::vector<const NativeMembers*> SystemClasses() {
  return {&NativeMembers::Of<Build>(),
          &NativeMembers::Of<BuildVersion>(),
          &NativeMembers::Of<Environment>(),
          &NativeMembers::Of<Settings>(),
          &NativeMembers::Of<Uri>(),
          &NativeMembers::Of<Intent>(),
          &NativeMembers::Of<Player>(),
          &NativeMembers::Of<Permissions>(),
          &NativeMembers::Of<DownloadClient>(),
          &NativeMembers::Of<PermissionsDelegate>(),
          &NativeMembers::Of<Common>(),
          &NativeMembers::Of<JsonObject>(),
          &NativeMembers::Of<HashMap>()};
}

}  // namespace engine
