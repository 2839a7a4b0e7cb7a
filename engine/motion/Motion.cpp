/*
 * Makes clips and controllers known to the engine and hooks tweens and animation into the frame. A
 * clip in a .glb is made from its title alone, and its tracks are read when the function given to
 * it is called. A written clip goes through the same ModelFile::Animation and ClipTracks, but at
 * once. RegisterMotionTypes ties these readers to their file endings.
 */
#include "engine/motion/Motion.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "engine/assets/AssetJson.h"
#include "engine/assets/Resources.h"
#include "engine/core/JsonReader.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Types.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ClipTracks.h"
#include "engine/scene/FrameLoop.h"
#include "engine/view/ModelFile.h"

namespace engine {
namespace {

// What a file tells of a clip before any of its numbers.
struct ClipTitle {
  std::string name;
  bool loops = false;
};

void ReadTitle(JsonReader& in, ClipTitle& title) {
  while (in.Next() == JsonToken::Name) {
    if (in.Text() == "name") {
      if (in.Next() == JsonToken::Text) title.name = in.Text();
    } else if (in.Text() == "extras" && in.Next() == JsonToken::ObjectStart) {
      while (in.Next() == JsonToken::Name) {
        // Compared before Skip, which moves the reader on to the value, so that Text would no
        // longer be the name.
        const bool isLoop = in.Text() == "loop";
        in.Skip();
        if (isLoop) title.loops = in.Token() == JsonToken::Bool && in.Bool();
      }
    } else {
      in.Skip();
    }
  }
}

// Empty, after an error line, for a damaged file.
std::vector<ClipTitle> ReadTitles(const AssetFile& file) {
  const std::string text = file.Text();
  // Before the JSON stand 20 bytes, its length among them.
  constexpr std::size_t kLength = 12, kJson = 20;
  std::uint32_t length = 0;
  if (text.size() >= kJson) std::memcpy(&length, &text[kLength], sizeof length);
  std::vector<ClipTitle> titles;
  try {
    // The start is held within the text, since substr throws for one past its end, and a length
    // that is too large is cut there. A file shorter than 20 bytes leaves nothing to read.
    JsonReader in(std::string_view(text).substr(std::min(text.size(), kJson), length));
    in.Next();
    while (in.Next() == JsonToken::Name) {
      if (in.Text() != "animations") {
        in.Skip();
      } else if (in.Next() == JsonToken::ArrayStart) {
        while (in.Next() == JsonToken::ObjectStart) ReadTitle(in, titles.emplace_back());
      }
    }
  } catch (const JsonError& error) {
    Log::Error(file.location + ": " + error.what());
    return {};
  }
  return titles;
}

// Reads the whole model for the sake of one clip. Null when the model cannot be read or holds no
// animation of exactly this name.
std::shared_ptr<const ClipTracks> ReadTracks(const AssetFile& file, const std::string& name) {
  const auto model = ModelFile::Read(file);
  if (!model) return nullptr;
  const auto found = std::ranges::find(model->animations, name, &ModelFile::Animation::name);
  return found == model->animations.end() ? nullptr : std::make_shared<const ClipTracks>(*found);
}

std::shared_ptr<Clip> ReadClip(const AssetFile& file, std::string_view name) {
  const std::vector<ClipTitle> titles = ReadTitles(file);
  // Without a name the file must hold exactly one clip, else it would be open which one is meant.
  if (name.empty() && titles.size() != 1) return nullptr;
  for (const ClipTitle& title : titles) {
    if (!name.empty() && !EqualsIgnoreCase(title.name, name)) continue;
    // The function holds its own copies of the file and of the title's name, as the titles end
    // with this call. The name is spelled as in the file, because ReadTracks minds the case that
    // was ignored above.
    auto clip =
        std::make_shared<Clip>(title.name, [file, name = title.name] { return ReadTracks(file, name); });
    clip->SetLoops(title.loops);
    return clip;
  }
  return nullptr;
}

std::vector<std::string> ClipNames(const AssetFile& file) {
  std::vector<std::string> names;
  for (ClipTitle& title : ReadTitles(file)) names.push_back(std::move(title.name));
  return names;
}

// A movement written by hand, for panels, coins and cameras:
//
//   { "loop": true, "objects": { "Coin": { "angles": [[0, 0, 0, 0], [0.5, 0, 90, 0]] } } }
//
// Each key is a time in seconds and three numbers. Between two keys an object turns the short way.
struct WrittenClip {
  struct Moves {
    std::vector<Vector4> position, angles, scale;
    void Members(MemberList& list) {
      list("position", position);
      list("angles", angles);
      list("scale", scale);
    }
  };
  bool loops = false;
  TextMap<Moves> objects;
  void Members(MemberList& list) {
    list("loop", loops);
    list("objects", objects);
  }
};

std::shared_ptr<Clip> ReadWrittenClip(const AssetFile& file, std::string_view) {
  WrittenClip written;
  if (!ReadAssetJson(file, written)) return nullptr;
  ModelFile::Animation animation;
  // Without a slash rfind gives npos, and npos + 1 is 0: the whole path stays.
  animation.name = file.path.substr(file.path.rfind('/') + 1);
  const auto add = [&](const std::string& object, ModelFile::Path path, const std::vector<Vector4>& keys) {
    if (keys.empty()) return;
    ModelFile::Track track;
    track.node = object;
    track.path = path;
    for (const Vector4& key : keys) {
      // Equal times are refused too. The whole track is dropped then, while the object's other
      // tracks stay. ClipTracks::Find needs the rising order for its search.
      if (!track.times.empty() && key.x <= track.times.back()) {
        return Log::Error(file.location + ": the times of \"" + object + "\" must rise");
      }
      track.times.push_back(key.x);
      const Vector3 value(key.y, key.z, key.w);
      const Quaternion turn = FromAngles(value);
      // Turns go in the order x, y, z, w, which Unpack in ClipTracks.cpp relies on. The fourth
      // number of a position or scale is dropped when ClipTracks stores it.
      track.values.push_back(path == ModelFile::Path::Rotation ? Vector4(turn.x, turn.y, turn.z, turn.w)
                                                               : Vector4(value, 0));
    }
    animation.length = std::max(animation.length, track.times.back());
    animation.tracks.push_back(std::move(track));
  };
  for (const auto& [object, moves] : written.objects) {
    add(object, ModelFile::Path::Position, moves.position);
    add(object, ModelFile::Path::Rotation, moves.angles);
    add(object, ModelFile::Path::Scale, moves.scale);
  }
  auto clip = std::make_shared<Clip>(animation.name, std::make_shared<const ClipTracks>(animation));
  clip->SetLoops(written.loops);
  return clip;
}

}  // namespace

void RegisterMotionTypes() {
  static bool isDone = false;
  // Keeps a second call from adding the loaders and the steps of the frame again.
  if (std::exchange(isDone, true)) return;
  Types::Add<Animated, Component>("engine.Animated");
  Types::Add<ClipPlayer, Animated>("engine.ClipPlayer");
  Types::Add<Animator, Animated>("engine.Animator");
  Resources::AddLoader<Clip>({{".glb"}, ReadClip, ClipNames});
  Resources::AddLoader<Clip>({{".clip.json"}, ReadWrittenClip, {}});
  Resources::AddLoader<AnimatorController>(
      {{".animator.json"},
       [](const AssetFile& file, std::string_view) { return AnimatorController::Read(file); },
       {}});
  FrameLoop::Add(Stage::Tweens, StepTweens);
  FrameLoop::Add(Stage::Animation, Animated::AnimateAll);
}

}  // namespace engine
