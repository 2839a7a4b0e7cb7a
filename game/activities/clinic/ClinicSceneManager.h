// The clinic. The player's character sits there, ill and sad; eight tools in a case of two pages help. While
// one works the patient goes through it with a face of its own, and after the last one it cheers.
#pragma once

#include <vector>

#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/TextureImage.h"
#include "game/activities/ActivitySceneBase.h"
#include "game/activities/clinic/ClinicData.h"
#include "game/tutorial/RestGuide.h"

namespace Game {

// Where something is when the patient is a boy, who is taller, and of what size.
struct ClinicBoyPlace {
  Ref<Transform> object;
  Vector3 position{0};
  float size = 1;

  void Members(MemberList& list);
};

class ClinicSceneManager : public ActivitySceneBase {
 public:
  const Ref<MivoRoleEntity>& ClinicModel() const { return clinicModel_; }

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void OnUnRegister() override;
  void initCharacter() override;
  void OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button, const std::string& name) override;
  void KeepEarned() override;

 private:
  // ---- The patient
  void DressGirl();
  void TuckHair();
  void DressBoy();
  void Seat();
  void AddRedSkin();
  void PlayTowelAnimation(KvAnimation clip);

  // ---- The case
  void OnDragStartSignal() { HideChallengePanel(); }
  void OnItemDragSignal(bool canDrag) { isAtWork_ = !canDrag; }
  void TurnPage(bool isDown);
  Routine MovePage(float y);
  // What the page that is shown still has to do: nothing once all of it is done.
  std::vector<GameClinicItemId> OpenTools() const;
  // Where the tool helps; none once all of it is done.
  Ref<SceneObject> PlaceOf(GameClinicItemId tool) const;
  // Of the next tool, to there.
  void ShowWay(KvGuideManager& guide) const;
  void ItemComplete();

  // ---- Treatment
  void ResetAnimation(bool standby);
  void PlayItemAnim(GameClinicItemId id);
  Routine React(GameClinicItemId id);
  void ShowProps(GameClinicItemId id);
  // The ice bag takes its time.
  Routine CoolDown();
  static Routine MaterialColorFade(std::shared_ptr<Material> material);
  void PlayWinAnimation();
  Routine Cheer();

  Inject<ClinicData> clinicData_{this};
  Inject<ClinicResetAnim> resetAnim_{this};
  Inject<ClinicPlayAnim> playAnim_{this};
  Inject<ClinicPlayWinAnimSignal> playWinAnimSignal_{this};
  Inject<ClinicItemCompleteSignal> itemCompleteSignal_{this};
  Inject<ClinicItemDragStartSignal> dragStartSignal_{this};
  Inject<ClinicItemDragSignal> itemDragSignal_{this};

  // ---- The scene's
  Ref<Transform> goodsContent_;                       // both pages of tools
  Ref<Transform> place_;                              // where girls sit
  std::vector<ClinicBoyPlace> boyPlaces_;             // of what both have
  std::vector<Ref<SceneObject>> hurtGirl_, hurtBoy_;  // what only one of them has
  Ref<Animator> towelAnimaion_, boyTowelAnimaion_;
  Ref<TextureImage> boneRawImg_;
  std::shared_ptr<Texture> boneBoySprite_;
  Ref<ClipPlayer> iceBagAnim_, cupAnim_, pillAni_;
  Ref<SceneObject> iceBagParticle_, heartPar_;

  Ref<MivoRoleEntity> clinicModel_;
  std::shared_ptr<ClinicAnimationData> animationData_;
  std::shared_ptr<Material> faceMaterial_, headMaterial_;
  RoutineHandle reaction_;
  bool isGirl_ = true;
  bool isAtWork_ = false;   // a tool is, and all are locked
  bool isDown_ = false;     // the second page is shown
  bool hasTurned_ = false;  // by itself, once a page was done
  bool isAllFinished_ = false;
  RestGuide restGuide_{4};
};

}  // namespace Game
