#include "characters/KvCharacterAnimation.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "studio/resources/ResourceManager.h"
#include "studio/sound/MivoAudio.h"

namespace Tamsel {

void KvCharacterAnimation::Members(MemberList& list) {
  Component::Members(list);
  list("controllerSuffix", controllerSuffix_);
}

KvAnimation KvCharacterAnimation::Once(const std::string& clipName) {
  return std::make_shared<KvAnimationData>(clipName, "", KvWrapMode::Once);
}

const Ref<Animator>& KvCharacterAnimation::animator() const {
  if (!animator_) animator_ = Host().Find<Animator>(Scope::All);
  return animator_;
}

void KvCharacterAnimation::SetAnimatorController(const std::string& path) {
  std::shared_ptr<AnimatorController> loaded;
  if (!controllerSuffix_.empty())
    loaded = ResourceManager::Load<AnimatorController>(path + controllerSuffix_);
  if (!loaded) loaded = ResourceManager::Load<AnimatorController>(path);
  if (!loaded) {
    Log::Error("RuntimeAnimatorController is null : " + path);
    return;
  }
  if (!animator()) return;
  controller_ = loaded->Copy();
  animator_->SetController(controller_);
}

// Only the copy goes: the loaded controller belongs to all characters.
void KvCharacterAnimation::CleanAnimatorController() {
  if (animator()) animator_->SetController(nullptr);
  controller_ = nullptr;
}

void KvCharacterAnimation::Play(const KvAnimation& data) {
  if (!data || !Host().ActiveInHierarchy()) return;
  const KvAnimationQueue queue = queue_;
  Begin(data);
  queue->clear();
}

void KvCharacterAnimation::PlayList(const KvAnimationQueue& list) {
  if (!list || list->empty()) return;
  queue_ = list;
  const KvAnimation first = list->front();
  if (!first) {
    list->clear();
    return;
  }
  // Taken out before it begins: those who hear of it may play something else.
  list->erase(list->begin());
  Begin(first);
}

Routine KvCharacterAnimation::StartPlay(KvAnimation data) {
  if (!data) co_return;
  queue_->clear();
  Begin(data);
  co_await routine_;
}

void KvCharacterAnimation::SwitchAnimation() {
  if (Host().ActiveInHierarchy() && m_AniData) Play(m_AniData->GetNextAnimData());
}

void KvCharacterAnimation::Stop() {
  Stop(routine_);
  routine_ = {};
}

void KvCharacterAnimation::StopSound() {
  MivoAudio::StopOnTarget(Host());
}

// Whoever hears of the new clip may begin another one before this call is over. The last one counts.
void KvCharacterAnimation::Begin(const KvAnimation& data) {
  Stop();
  const int round = ++round_;
  const RoutineHandle routine = Run(PlayClip(data, round));
  if (round == round_) routine_ = routine;
}

Routine KvCharacterAnimation::PlayClip(KvAnimation data, int round) {
  currAnimData_ = data;
  auto clip = GetAnimationClip(data->AnimName);
  if (!clip && controller_ && controller_->Replaceable()) {
    clip = AddOverrideClip(*data);
    if (!clip) Log::Error("AddOverrideClip null : " + data->AssetsPath);
  } else if (!clip) {
    Log::Error("Animation lost : " + data->AnimName);
  }
  if (!clip) co_return;

  playingClip_ = clip;
  const Callback<KvAnimation> onPlay = m_OnPlayAnimation;
  if (onPlay) onPlay(data);
  // They may have begun another one, or taken the character's moves away.
  if (round != round_ || !controller_) co_return;
  ShowClip(*data);
  if (m_SoundEnable) {
    StopSound();
    PlaySound(*data);
  }

  const float length = GetAnimatinClipLength(*data);
  co_await Seconds(length);
  while (data->mWrapMode == KvWrapMode::Loop) {
    if (m_SoundEnable) PlaySound(*data);
    co_await Seconds(length);
  }
  while (data->mWrapMode == KvWrapMode::ClampForever) co_await NextFrame();

  // What begins here ends this routine, but not before its last lines.
  currAnimData_ = nullptr;
  const Callback<KvAnimation> onFinish = m_OnFinishAnimation;
  if (!queue_->empty()) {
    PlayList(queue_);
  } else if (m_AutoSwitchEanble) {
    SwitchAnimation();
  }
  if (onFinish) onFinish(data);
}

void KvCharacterAnimation::ShowClip(const KvAnimationData& data) {
  const std::string state = GetStateName(data.AnimName);
  constexpr float kBlend = 0.1f;  // of the clip's length
  if (m_CrossEnable) {
    animator_->Fade(state, kBlend, data.normalizedTime);
  } else {
    animator_->Play(state, data.normalizedTime);
  }
}

std::string KvCharacterAnimation::GetStateName(const std::string& clipName) const {
  if (!controller_) return clipName;
  for (const auto& [first, replacement] : controller_->Pairs()) {
    if (replacement && replacement->Name() == clipName) return first->Name();
  }
  return clipName;
}

void KvCharacterAnimation::PlaySound(const KvAnimationData& data) {
  if (!data.Audio.empty()) MivoAudio::PlayOnTarget(Host(), data.Audio);
}

std::shared_ptr<Clip> KvCharacterAnimation::GetAnimationClip(const std::string& name) const {
  std::shared_ptr<Clip> found;  // the last one of that name
  if (!controller_) return found;
  for (const auto& clip : controller_->Clips()) {
    if (clip->Name() == name) found = clip;
  }
  return found;
}

float KvCharacterAnimation::GetAnimatinClipLength(const KvAnimationData& data) const {
  const auto clip = GetAnimationClip(data.AnimName);
  if (!clip || !animator() || animator_->Speed() <= 0) return 0;
  return clip->Length() * (1 - data.normalizedTime) / animator_->Speed();
}

std::shared_ptr<Clip> KvCharacterAnimation::AddOverrideClip(const KvAnimationData& data,
                                                            const std::string& originClipName) {
  if (data.AssetsPath.empty() || data.AnimName.empty() || !controller_) return nullptr;
  std::shared_ptr<Clip> found;
  for (const auto& clip : Resources::LoadAll<Clip>(data.AssetsPath)) {
    if (clip->Name() == data.AnimName) found = clip;
  }
  if (!found) return nullptr;
  controller_->Replace(originClipName, found);
  Resources::FreeUnused();
  return found;
}

}  // namespace Tamsel
