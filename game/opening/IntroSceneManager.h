// The intro: Mivo and her friends dance while the camera goes round them, the boys' crew comes, and the first
// story begins. It leads the player on to the map.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "characters/KvAnimationData.h"
#include "game/common/GameGenericSceneBase.h"

namespace engine {
class Camera;
}

namespace Game {

// One pose, and then idle clips.
class IntroAnimationData final : public Object, public ISceneAnimationData {
 public:
  explicit IntroAnimationData(bool isGirl);

  const KvAnimation& StandbyData() const { return standbyData_; }
  KvAnimation GetNextAnimData() override;

 private:
  KvAnimation standbyData_, poseData_;
  bool isPosed_ = false;
};

class IntroSceneManager : public GameGenericSceneBase {
 public:
  // In the progress record, once the player has seen the intro.
  static constexpr char IntroEnterKey[] = "IntroEnterKey";

  void Members(MemberList& list) override;

 protected:
  void initCharacter() override;
  void cleanCharacter() override;
  void OnLoadingFinished() override;

 private:
  Ref<MivoRoleEntity> CreateRole(GameRoleID roleId, const std::shared_ptr<IntroAnimationData>& moves);
  void CreateFriends();
  Routine StartFTUE();
  Routine Meet();
  void StartStory();
  // Who speaks comes to the front, and does not stand behind as well.
  Routine StepAside();

  std::shared_ptr<IntroAnimationData> introAnimData_ = std::make_shared<IntroAnimationData>(true);
  std::shared_ptr<IntroAnimationData> introAnimDataB_ = std::make_shared<IntroAnimationData>(false);
  Ref<MivoRoleEntity> girl_, mark_;
  std::vector<Ref<MivoRoleEntity>> girls_, boys_;  // their friends
  Ref<Transform> cameraRoot_;                      // for the rig on which the camera rides
  Ref<Camera> camera_;
};

}  // namespace Game
