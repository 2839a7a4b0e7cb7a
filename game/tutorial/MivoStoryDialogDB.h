// How a talk of a story looks: who speaks, where, what is said to a girl and to a boy, and what closes it.
// MivoStoryDialogDB makes the usual ones.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "characters/KvAnimationData.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "game/progress/GameRoleID.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

// The speaker's side of the screen.
enum class StoryPerfabType { Left, Right };
// Below which of the manager's parents the talk is placed.
enum class EDialogPivot { Default, Center, Left, Right };
// Computes a part of a text when the text is shown.
using DGetDialogParamDelegate = std::function<std::string()>;

class MivoStoryDialogDataModel {
 public:
  using Texts = std::vector<std::string>;
  using Clips = std::vector<KvAnimation>;
  using Params = std::vector<std::vector<DGetDialogParamDelegate>>;

  // The template: one for all, or one for each gender of the player.
  std::string ItemPerfabPath, ItemPerfabPathBoy, ItemPerfabPathGirl;
  Vector3 itemRootPosition{0};  // where it comes to rest
  Vector3 TextRootPosition{0};  // the bubble in it
  // Localisation keys, one bubble after the other.
  Texts boyTexts{""}, girlTexts{""};
  // For each text the parts that are put into its places "{0}", "{1}" ...
  Params m_paramsList;

  GameRoleID gameRoleID = GameRoleID::Mivo;  // Mivo stands for the player's own character
  bool m_notUseDefaultCharacter = false;     // but not here
  bool m_needCreateRole = true;              // the speaker stands beside the bubble
  bool isUIRole = true;                      // off: the speaker slides in and out with the bubble
  StoryPerfabType ItemPerfabType = StoryPerfabType::Left;
  float footOfSpeaker = 0;   // of the screen's height: what lies below stays free
  std::string headIconPath;  // a picture in place of the speaker
  std::string name;          // or its localisation key; empty: no label

  EDialogPivot m_pivot = EDialogPivot::Default;
  bool m_needCheckPivot = false;  // by the gender of the player
  EDialogPivot m_pivotBoy = EDialogPivot::Default, m_pivotGirl = EDialogPivot::Default;

  bool tipEnable = false;  // a hint that a tap leads on
  float tipDelayTime = 4;
  std::string pointsAt;  // path of what the texts speak of: the tutorial's hand shows it meanwhile
  bool buttonEnable = false;
  bool autoClose = false;
  float autoCloseTime = 8;
  bool canClickMaskClose = true;
  bool canClickDialogClose = true;
  bool backEvent = true;  // the back key closes the text
  bool hasMask = true, hasBlackMask = true;

  float text_dialog_delay = 0;  // until the first text, for a speaker with clips
  std::string animControlName = "StoryAnimator";
  // How the speaker moves while it talks, and before it leaves.
  Clips boyAnimData, girlAnimData, endAnimData;
  // Something that the speaker carries.
  std::string childItemName, childControllerName;
  Clips childItemAnimName, childItemEndAnimData;

  // Called after each text that the player closes.
  Callback<MivoSceneID> m_action;
  MivoSceneID m_sceneID = MivoSceneID::None;

  std::string GetPath() const;
  EDialogPivot GetPivot() const;
  // Those for the player.
  const Texts& CurTexts() const;
  const Clips& CurAnimData() const;
  // Puts the computed parts into the texts for the player.
  void FreshText();
};

class MivoStoryDialogDB {
 public:
  using Dialog = std::shared_ptr<MivoStoryDialogDataModel>;
  using Texts = MivoStoryDialogDataModel::Texts;
  using Params = MivoStoryDialogDataModel::Params;

  // With a picture of the speaker's head.
  static Dialog GeneralLeft(std::string headIconPath, Texts boyTexts, Texts girlTexts);
  static Dialog GeneralRight(std::string headIconPath, Texts boyTexts, Texts girlTexts);
  static Dialog GeneralTop(std::string headIconPath, Texts boyTexts, Texts girlTexts);
  static Dialog GeneralBottom(std::string headIconPath, Texts boyTexts, Texts girlTexts);
  static Dialog GeneralCenter(std::string headIconPath, Texts boyTexts, Texts girlTexts);
  static Dialog GeneralCenterDU(std::string headIconPath, Texts boyTexts, Texts girlTexts);
  // 0 is left.
  static Dialog RoleData(std::string headIconPath, int side, Texts boyTexts, Texts girlTexts);

  // With the speaker itself.
  static Dialog GeneralLeft(GameRoleID roleID, Texts boyTexts, Texts girlTexts, Params params = {},
                            bool isBubble = false);
  static Dialog GeneralRight(GameRoleID roleID, Texts boyTexts, Texts girlTexts, Params params = {},
                             bool isBubble = false);

  // Beside something on the player's side of the map, and on the opponent's.
  static Dialog GeneralCenterTask(Texts boyTexts, Texts girlTexts);
  static Dialog GeneralLeftOpponent(Texts boyTexts, Texts girlTexts);
};

}  // namespace Game
