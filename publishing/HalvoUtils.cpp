/*
 * Gathers the helpers that the publisher's side needs around the phone: files that ship with the
 * game, the configuration text, values turned into JSON or Java objects, and facts about the
 * build. Shipped files are read through AssetUtils, and both the configuration and the package
 * check build on that. Java classes are looked up by name, and several helpers do without one that
 * is not found. Failures are mostly logged or answered with a default; DirectoryCopy is the one
 * that throws.
 */
#include "publishing/HalvoUtils.h"

#include <array>
#include <stdexcept>

#include "engine/core/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Guard.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Members.h"
#include "engine/device/Application.h"
#include "engine/device/PhoneNames.h"
#include "engine/scene/Time.h"
#include "foundation/AssetUtils.h"
#include "foundation/DataElement.h"

namespace Orvane {
namespace {

// The writer appends to the string it is given and supplies the quotation marks itself, so callers
// add none.
std::string Quoted(const std::string& text) {
  std::string quoted;
  JsonWriter(quoted).Text(text);
  return quoted;
}

}  // namespace

// ---- The program

void HalvoUtils::NativeLog(const std::string& line) {
  // One decimal is kept: a line logged after 12.34 seconds begins with "12.3:".
  Log::Info(Format("{0:N1}:{1}", Time::Real(), line));
}

std::string HalvoUtils::BundleIdentifier() {
  return Application::Id();
}
std::string HalvoUtils::bundleVersion() {
  return Application::Version();
}

NativeObject HalvoUtils::CurrentActivity() {
  const NativeClass player = Native::FindClass(PhoneNames::kPlayer);
  return player ? player.StaticField<NativeObject>("currentActivity") : NativeObject();
}

// ---- Files

std::optional<std::string> HalvoUtils::ReadStreamingAssetsFile(const std::string& relativePath) {
  return AssetUtils::ReadStreamingAssetsFile(relativePath);
}

bool HalvoUtils::CopyStreamingAssetsFile(const std::string& relativePath, const Path& destinationFilePath) {
  return AssetUtils::CopyStreamingAssetsFile(relativePath, destinationFilePath);
}

void HalvoUtils::Unzip(const std::string& streamingAssetsZipFilePath, const Path& destinationFolder) {
  // The unpacker is given a path on disk, so the shipped archive is first copied into the
  // destination under a temporary name. If that copy fails, nothing is unpacked.
  const Path archive = destinationFolder / "tmpqvpkit.zip";
  if (!CopyStreamingAssetsFile(streamingAssetsZipFilePath, archive))
    return Log::Error("Unzip:: Didn't read streaming assets zip file " + streamingAssetsZipFilePath);
  Guard(nullptr, [&] {
    const NativeClass unpacker = Native::FindClass("ZipDecompress");
    const NativeObject unzip =
        unpacker ? unpacker.New(archive.string(), destinationFolder.string()) : NativeObject();
    // The activity is handed over before unpacking starts. An empty object, when the class is not
    // found, skips this call and ends in the error below.
    if (unzip) unzip.Call("setActivity", CurrentActivity());
    if (!unzip || !unzip.Call<bool>("unzip")) {
      Log::Error("HalvoUtils::Unzip file " + archive.string() + " was not unzipped to " +
                 destinationFolder.string());
    }
  });
  // The copy is deleted whether or not unpacking succeeded, so that it does not stay among the
  // unpacked files. The caller learns of a failure only from the log.
  Files::Delete(archive);
}

void HalvoUtils::DirectoryCopy(const Path& sourceDirName, const Path& destDirName, bool copySubDirs) {
  if (!std::filesystem::is_directory(sourceDirName)) {
    throw std::runtime_error("Source directory does not exist or could not be found: " +
                             sourceDirName.string());
  }
  // The list is taken first: the copy may lie inside its source.
  const std::vector<std::filesystem::directory_entry> entries(
      std::filesystem::directory_iterator(sourceDirName), {});
  // Made only after the list is taken, so a new folder inside the source is not itself among the
  // entries to copy.
  std::filesystem::create_directories(destDirName);
  for (const auto& entry : entries) {
    const Path target = destDirName / entry.path().filename();
    // Throws when the target exists, and what was copied before that stays. Entries that are
    // neither regular files nor folders are passed over.
    if (entry.is_regular_file()) std::filesystem::copy_file(entry.path(), target);
    if (entry.is_directory() && copySubDirs) DirectoryCopy(entry.path(), target, true);
  }
}

void HalvoUtils::MakeDir(const std::string& path) {
  const NativeClass files = Native::FindClass("HalvoFileUtils");
  // Does nothing where the Java class is not found, and reports no outcome.
  if (files) files.CallStatic("makeDir", path);
}

std::string HalvoUtils::ReadHalvoConfigFromFile() {
  const bool isIPhone = Application::Platform() == RuntimePlatform::IPhone;
  const std::string test = isIPhone ? "halvo_ios_.json" : "halvo_google_.json";
  // The order is the priority: the platform's own file, then the general one, and the test file
  // last, so it counts only when no other has text. Every platform but the iPhone takes the Google
  // names, and tries the Amazon file second.
  const std::array<std::string, 4> files = {isIPhone ? "halvo_ios.json" : "halvo_google.json",
                                            isIPhone ? "" : "halvo_amazon.json", "halvo.json", test};
  for (const std::string& file : files) {
    const auto text = file.empty() ? std::nullopt : ReadStreamingAssetsFile(file);
    // An empty file counts as a missing one, and the search goes on. The text is not checked to be
    // valid JSON.
    if (!text || text->empty()) continue;
    if (file == test) Log::Warning("Halvo - You are using test json configuration file  !!");
    return *text;
  }
  Log::Error(
      "HalvoMgr::ReadHalvoConfigFromFile failed reading json file Assets/StreamingAssets/halvo.json !!");
  return "{}";
}

// ---- Values for the phone

std::string HalvoUtils::BuildJsonStringFromDict(const TextMap<std::string>& map) {
  std::string text;
  // An empty text marks the first entry, which gets no comma. This holds even for an empty key,
  // since its quotation marks already fill the text. An empty map gives "{}".
  for (const auto& [key, value] : map)
    text += (text.empty() ? "" : ",") + Quoted(key) + " : " + Quoted(value);
  return "{" + text + "}";
}

std::string HalvoUtils::BuildJsonStringFromDict(const IAnalyticsService::EventParams& map) {
  return DataElement::ToDataElement(map).ToString();
}

NativeObject HalvoUtils::CreateJavaJSONObjectFromDictionary(const IAnalyticsService::EventParams& map) {
  // The map travels as JSON text, which the Java constructor parses again; this spares a call for
  // each value.
  return Native::FindClass("org.json.JSONObject").New(BuildJsonStringFromDict(map));
}

NativeObject HalvoUtils::CreateJavaHashMapFromDictionary(const TextMap<std::string>& map) {
  const NativeObject entries = Native::FindClass("java.util.HashMap").New();
  for (const auto& [key, value] : map) entries.Call("put", key, value);
  return entries;
}

ConsentType HalvoUtils::StringToConsentType(const std::string& text) {
  for (const auto type : {ConsentType::PA, ConsentType::NPA, ConsentType::UA, ConsentType::NE}) {
    // The whole name must match, in any case: "npa" gives NPA. A partial match would not do,
    // because NPA contains PA. Other text ends as UNKNOWN without a log line.
    if (EqualsIgnoreCase(text, EnumName(type))) return type;
  }
  return ConsentType::UNKNOWN;
}

// ---- The build

bool HalvoVersionsMgr::IsPackageExist(std::string pkgName) {
  constexpr char kSuffix[] = ".package";
  // The name may come with or without the suffix: "HalvoBanners" and "HalvoBanners.package" both
  // lead to "halvo/versions/HalvoBanners.package.version.txt". Only the file's presence counts,
  // not its text.
  pkgName = pkgName.substr(0, pkgName.find(kSuffix));
  return HalvoUtils::ReadStreamingAssetsFile("halvo/versions/" + pkgName + kSuffix + ".version.txt")
      .has_value();
}

void HalvoSerializedData::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("engineVersion", engineVersion);
  list("productName", productName);
  list("bundleIdentifier", bundleIdentifier);
  list("bundleVersion", bundleVersion);
  list("androidBundleVersionCode", androidBundleVersionCode);
  list("halvoVersion", halvoVersion);
  list("buildTime", buildTime);
  list("engineScriptingBackend", engineScriptingBackend);
}

std::string HalvoSerializedData::halvoCoreVersion() const {
  constexpr std::string_view kStart = "HalvoCore:";
  const std::size_t start = halvoVersion.find(kStart);
  if (start == std::string::npos) return "";
  // From "HalvoCore:1.2,Other:3" this leaves "1.2,Other:3", and the cut at the comma gives "1.2".
  // Without a comma the whole rest is the version.
  const std::string rest = halvoVersion.substr(start + kStart.size());
  return rest.substr(0, rest.find(','));
}

std::string HalvoSerializedData::ToString() const {
  return engineVersion + " " + productName + " " + bundleIdentifier + " " + bundleVersion + " " +
         androidBundleVersionCode + " " + buildTime + " " + engineScriptingBackend + " " + halvoVersion;
}

std::shared_ptr<HalvoInternalSettingsData> HalvoInternalSettingsData::Instance() {
  const auto shipped = Resources::Load<HalvoInternalSettingsData>("HalvoInternalSettingsData");
  // Without a shipped asset each call makes a new object, so a change to one is not seen through
  // the next.
  return shipped ? shipped : Make<HalvoInternalSettingsData>();
}

std::string HalvoInternalSettingsData::ToString() const {
  return std::string("socialGamePackage:") + (socialGamePackage ? "True" : "False");
}

void HalvoInternalSettingsData::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("socialGamePackage", socialGamePackage);
}

}  // namespace Orvane
