// Plays clips on one character, with their sounds: one at a time, a queue, or as a part of a routine. What
// the character's controller does not have is loaded into its state "play", one clip at a time.
//
// Clips run in game time. They end for good when the character is switched off.
#pragma once

#include <memory>
#include <string>

#include "characters/KvAnimationData.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"

namespace Tamsel {

class KvCharacterAnimation : public Component {
 public:
  // Asked for the next clip when one has ended and none is waiting.
  std::shared_ptr<ISceneAnimationData> m_AniData;
  bool m_AutoSwitchEanble = true;
  bool m_SoundEnable = true;
  // Blends into each clip instead of cutting to it.
  bool m_CrossEnable = false;
  // When a clip starts, and when one has ended; the next one plays by then.
  Callback<KvAnimation> m_OnPlayAnimation, m_OnFinishAnimation;

  void SetAutoSwithEnable(bool isOn) { m_AutoSwitchEanble = isOn; }
  void SetCrossEnable(bool isOn) { m_CrossEnable = isOn; }
  bool GetCrossEnable() const { return m_CrossEnable; }
  void SetSoundEnable(bool isOn) { m_SoundEnable = isOn; }
  void SetAnimationData(std::shared_ptr<ISceneAnimationData> data) { m_AniData = std::move(data); }
  const std::shared_ptr<ISceneAnimationData>& SceneAnimData() const { return m_AniData; }

  // Gives the character a copy of its own. A skeleton with moves of its own names in its template how their
  // controllers end ("controllerSuffix"): these go first. An error line when there is none.
  void SetAnimatorController(const std::string& path);
  void CleanAnimatorController();

  // Nothing happens without a record, and while the character is switched off.
  void Play(const KvAnimation& data);
  void Play(const std::string& clipName) { Play(Once(clipName)); }
  // One after another. The list loses each one that begins; another Play empties it.
  void PlayList(const KvAnimationQueue& list);
  // Until the clip has ended.
  Routine StartPlay(KvAnimation data);
  Routine StartPlay(std::string clipName) { return StartPlay(Once(clipName)); }
  // Goes on with the scene's next clip.
  void SwitchAnimation();
  // The character goes on with its clip, but nothing follows it.
  void Stop();
  using Component::Stop;
  void StopSound();

  // The record that plays; none once it has ended.
  const KvAnimation& CurrAnimData() const { return currAnimData_; }
  void SetCurrAnimData(KvAnimation data) { currAnimData_ = std::move(data); }

  // None, and 0, for a clip that the controller does not have at present.
  std::shared_ptr<Clip> GetAnimationClip(const std::string& name) const;
  float GetAnimatinClipLength(const KvAnimationData& data) const;
  float GetCurAnimationClipLength() const { return playingClip_ ? playingClip_->Length() : 0; }
  // Puts a clip of the record's folder in the place of another; none when it cannot.
  std::shared_ptr<Clip> AddOverrideClip(const KvAnimationData& data,
                                        const std::string& originClipName = "play");
  // The animator's state in which it plays: a clip in another's place has that one's.
  std::string GetStateName(const std::string& clipName) const;

  // The first one at or below this object.
  const Ref<Animator>& animator() const;

  void Members(MemberList& list) override;

 private:
  static KvAnimation Once(const std::string& clipName);
  void Begin(const KvAnimation& data);
  Routine PlayClip(KvAnimation data, int round);
  void ShowClip(const KvAnimationData& data);
  void PlaySound(const KvAnimationData& data);

  std::string controllerSuffix_;
  KvAnimation currAnimData_;
  KvAnimationQueue queue_ = std::make_shared<std::vector<KvAnimation>>();
  RoutineHandle routine_;
  int round_ = 0;  // rises with each clip that begins
  mutable Ref<Animator> animator_;
  std::shared_ptr<AnimatorController> controller_;
  std::shared_ptr<Clip> playingClip_;
};

}  // namespace Tamsel
