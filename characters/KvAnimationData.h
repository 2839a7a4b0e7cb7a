// One clip to play on a character: which, with which sound, how it ends, and where it lies when the
// character's controller does not have it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Members.h"
#include "studio/sound/MivoAudioID.h"
#include "studio/Studio.h"

namespace Tamsel {

// A clip that neither loops nor holds ends, and the next one follows.
enum class KvWrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 };
BOOST_DESCRIBE_ENUM(KvWrapMode, Default, Once, Loop, PingPong, ClampForever)

struct KvAnimationData {
  std::string AnimName;
  std::string Audio;  // empty: none
  KvWrapMode mWrapMode = KvWrapMode::Default;
  float normalizedTime = 0;  // where it starts, from 0 to 1
  std::string AssetsPath;    // a folder of clips; empty: the controller must have it
  std::string Key;           // finds it in a list
  bool isProp = false;

  KvAnimationData() = default;
  KvAnimationData(std::string animName, std::string audio, KvWrapMode wrapMode, float normalizedTime = 0,
                  std::string assetsPath = "");
  KvAnimationData(std::string animName, MivoAudioID audio, KvWrapMode wrapMode);

  // Never the clip of a prop.
  KvAnimationData Clone() const;

  void Members(MemberList& list);
};

// Records are shared: who plays one knows it again when it has ended.
using KvAnimation = std::shared_ptr<const KvAnimationData>;
// The player takes out what it has begun to play.
using KvAnimationQueue = std::shared_ptr<std::vector<KvAnimation>>;

// Knows with which clip a character goes on when one has ended and no other is waiting.
class ISceneAnimationData {
 public:
  virtual ~ISceneAnimationData() = default;
  // None: it stays as it is.
  virtual KvAnimation GetNextAnimData() = 0;
};

class KvSceneAnimationData final : public Object, public ISceneAnimationData {
 public:
  KvAnimation Basic_StandBy;
  void SetStanbyData(KvAnimation data) { Basic_StandBy = std::move(data); }
  KvAnimation GetNextAnimData() override { return Basic_StandBy; }
};

}  // namespace Tamsel
