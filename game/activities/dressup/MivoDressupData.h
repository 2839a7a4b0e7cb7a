// What the dress-up scene offers: its tabs, in their order, and how a character moves while it tries things
// on.
#pragma once

#include <string>
#include <vector>

#include "characters/KvAnimationData.h"
#include "game/progress/GameDressupData.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

class GameDressCategory {
 public:
  EDressupCategory m_category = EDressupCategory::None;
  std::string m_iconName;
  std::string m_iconPath;

  // Shows off what it has just put on.
  KvAnimation GetAnimData(bool isGirl) const;
};

class MivoDressupData : public Object {
 public:
  MivoDressupData();

  KvAnimation CA_Dressup_Standby;
  KvAnimation CA_Dressup_Pose1, CA_Dressup_Pose2, CA_Dressup_Pose3;
  KvAnimation CA_Dressup_top, CA_Dressup_buttom;  // for a change above or below the belt
  // The scene's part of the dress configuration.
  std::string SceneIDOf(MivoSceneID scene) const { return scene == MivoSceneID::DressUp ? "common" : ""; }
  std::vector<GameDressCategory> m_categories;
};

}  // namespace Game
