#include "characters/KvAnimationData.h"

#include "studio/sound/MivoAudioData.h"

namespace Tamsel {

KvAnimationData::KvAnimationData(std::string animName, std::string audio, KvWrapMode wrapMode,
                                 float normalizedTime, std::string assetsPath)
    : AnimName(std::move(animName)),
      Audio(std::move(audio)),
      mWrapMode(wrapMode),
      normalizedTime(normalizedTime),
      AssetsPath(std::move(assetsPath)) {}

KvAnimationData::KvAnimationData(std::string animName, MivoAudioID audio, KvWrapMode wrapMode)
    : KvAnimationData(std::move(animName), NameOf(audio), wrapMode) {}

KvAnimationData KvAnimationData::Clone() const {
  KvAnimationData copy = *this;
  copy.isProp = false;
  return copy;
}

void KvAnimationData::Members(MemberList& list) {
  list("AnimName", AnimName);
  list("Audio", Audio);
  list("mWrapMode", mWrapMode);
  list("normalizedTime", normalizedTime);
  list("AssetsPath", AssetsPath);
  list("Key", Key);
  list("isProp", isProp);
}

}  // namespace Tamsel
