// How the game names the kinds of clothes, and how a character moves while it tries them on.
#pragma once

#include <string>
#include <vector>

#include "characters/KvAnimationData.h"
#include "characters/MivoRoleEntity.h"
#include "game/progress/GameRoleID.h"
#include "studio/MivoLockableItem.h"

namespace Game {

enum class EDressupCategory {
  None,
  Bottom,
  Coat,
  Hat,
  Necklace,
  Shoes,
  Tops,
  Bracelet,
  Glasses,
  Moustache,
  Beards
};
BOOST_DESCRIBE_ENUM(EDressupCategory, None, Bottom, Coat, Hat, Necklace, Shoes, Tops, Bracelet, Glasses,
                    Moustache, Beards)

class GameDressupData {
 public:
  static std::string GetPrefix(GameRoleID role) {
    return GenderOf(role) == RoleGender::Female ? "girl" : "boy";
  }
  static std::string GetSuffix(EDressupCategory category);
  // The category's id in the dress configuration, such as "girl_top".
  static std::string GetHolderKeyByRoleIdAndCategory(GameRoleID role, EDressupCategory category);

  // None for what the dress-up does not offer.
  static EDressupCategory CategoryOf(const MivoDressItemHolder& item);

  // Whether one video opens all of the category.
  static bool IsLockedAsWhole(EDressupCategory category);
  // Of a thing, by its place in the list.
  static MivoLockType LockOf(EDressupCategory category, int index);

  // Whether it wears something of the category.
  static bool CheckDressupByCategory(const std::string& categoryKey, const MivoRoleEntity& role);
  // The same for a coat with sleeves.
  static bool CheckCoatType(const std::string& coatKey, const MivoRoleEntity& role);

  // Hides the sleeves below a coat, and brings them back without one. The parts get materials of their own,
  // so that colouring one leaves the others. To be called after each change of clothes.
  static void ReplaceDoubleMaterials(const MivoRoleEntity& role, GameRoleID roleId);
};

// Goes on with an idle clip, and with a pose by chance after every so many of them.
class PoseAnimationData : public Object, public ISceneAnimationData {
 public:
  PoseAnimationData(KvAnimation standby, std::vector<KvAnimation> poses, int idlesBetweenPoses);

  KvAnimation GetNextAnimData() override;
  const KvAnimation& StandbyData() const { return standbyData_; }
  const std::vector<KvAnimation>& PoseData() const { return poseData_; }
  // Off: idle clips only.
  void SetEnableSwitch(bool isOn) { back_ = !isOn; }
  // Never the same twice running.
  int getRandomIndex();

 protected:
  // It does not wait for the first pose.
  void BeginWithPose() { playsNum_ = 0; }

 private:
  KvAnimation standbyData_;
  std::vector<KvAnimation> poseData_;
  int idlesBetween_;  // 0: no poses by themselves
  int playsNum_;      // idle clips until the next pose
  bool back_ = false;
  int oldIndex_ = -1;
};

// Trying on clothes: poses come only when they are asked for.
class GameDressupAnimationData final : public PoseAnimationData {
 public:
  explicit GameDressupAnimationData(bool isGirl);
};
// In the photo studio, alone and in two.
class GamePhotoGirlAnimationData final : public PoseAnimationData {
 public:
  explicit GamePhotoGirlAnimationData(bool isGirl);
};
class GamePhotoTwoCharacterAnimationData final : public PoseAnimationData {
 public:
  explicit GamePhotoTwoCharacterAnimationData(bool isGirl);
};

}  // namespace Game
