#include "engine/sound/Sound.h"

#include <utility>

#include "engine/assets/AssetJson.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Types.h"
#include "engine/scene/FrameLoop.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundOutput.h"
#include "engine/sound/SoundSource.h"

namespace engine {
namespace {

struct MixerFile {
  std::vector<std::string> groups;
  void Members(MemberList& list) { list("groups", groups); }
};

std::shared_ptr<Mixer> ReadMixer(const AssetFile& file) {
  MixerFile entries;
  if (!ReadAssetJson(file, entries)) return nullptr;
  Mixer::GroupList groups;
  for (const std::string& name : entries.groups) groups.push_back(std::make_shared<MixerGroup>(name));
  return std::make_shared<Mixer>(std::move(groups));
}

// "Master/Music" is the group "Music" of the mixer "Master".
std::shared_ptr<Asset> ReadGroup(const AssetFile& file, std::string_view name) {
  const auto mixer = ReadMixer(file);
  if (!mixer) return nullptr;
  for (const auto& group : mixer->Groups()) {
    if (EqualsIgnoreCase(group->Name(), name)) return group;
  }
  return nullptr;
}

std::vector<std::string> GroupNames(const AssetFile& file) {
  std::vector<std::string> names;
  if (const auto mixer = ReadMixer(file)) {
    for (const auto& group : mixer->Groups()) names.push_back(group->Name());
  }
  return names;
}

std::shared_ptr<Asset> ReadClip(const AssetFile& file, std::string_view) {
  auto clip = SoundClip::Decode(file.path.substr(file.path.rfind('/') + 1), file.read());
  if (!clip) Log::Error(file.location + " is no OGG Vorbis or WAV sound");
  return clip;
}

}  // namespace

void RegisterSoundTypes() {
  static bool isDone = false;
  if (std::exchange(isDone, true)) return;
  Types::Add<SoundSource, Component>("engine.SoundSource");
  Types::Add<SoundListener, Component>("engine.SoundListener");
  Resources::AddLoader<SoundClip>({{".ogg", ".wav"}, ReadClip, {}});
  Resources::AddLoader<Mixer>(
      {{".mixer.json"}, [](const AssetFile& file, std::string_view) { return ReadMixer(file); }, {}});
  Resources::AddLoader<MixerGroup>({{".mixer.json"}, ReadGroup, GroupNames});
  FrameLoop::Add(Stage::Input, [] {
    static bool isFirst = true;
    if (std::exchange(isFirst, false)) SoundOutput::Open();
    SoundOutput::KeepOpen();
  });
}

}  // namespace engine
