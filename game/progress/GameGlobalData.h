// What all scenes of the game share while it runs: the character that is played, how each one looks, the fans
// of both sides, and a few signs from one scene to the next.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "game/progress/GameRecordStateModel.h"
#include "game/progress/TutorialPosition.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/values/MivoDetectableValue.h"

namespace Game {

// What has led the player to a scene.
enum class SceneEntryFrom {
  From_Done_Click,
  From_Map_Click,
  From_Phone_Click,
  From_Thought_Bubble_Click,
  From_Other,
  None
};
BOOST_DESCRIBE_ENUM(SceneEntryFrom, From_Done_Click, From_Map_Click, From_Phone_Click,
                    From_Thought_Bubble_Click, From_Other, None)

class GameGlobalData : public MivoGlobalData {
 public:
  void OnInjected() override;
  void ClearRvRelease() override;

  // ---- Who is played

  GameRoleID CurGameRoleId() const { return curGameRoleId_.Value(); }
  // Another character takes over the player's fans and last result, and starts without bonuses.
  void SetCurGameRoleId(GameRoleID roleId);
  // Shows another character for a while, such as the intro's dancer. The player's own one stays in the
  // record, so that a program that ends meanwhile starts with it. None puts it back.
  void ShowRole(std::optional<GameRoleID> roleId) { shownRole_ = roleId; }
  // The one that is shown, or the one that is played.
  GameRoleID GetRoleId() const;

  // The name under which the dress configuration knows it; empty, after an error, for one that it does not.
  std::string GetRoleConfigID(GameRoleID roleId) const;
  // The two that can be played, with these names.
  std::vector<std::pair<GameRoleID, std::string>> MainRoleNames() const;
  static RoleGender GetRoleConfigSex(GameRoleID roleId) { return GenderOf(roleId); }
  RoleGender CurRoleGender() const { return GenderOf(GetRoleId()); }
  RoleGender ConverseRoleGender() const { return Opposite(CurRoleGender()); }
  bool CurRoleIsGirl() const { return CurRoleGender() == RoleGender::Female; }

  // ---- How characters look. These are the stored records: whoever changes one calls SaveRoleInfos.

  // Made with the colours of a new character when there is none.
  std::shared_ptr<GameRoleDB> roleInfos(GameRoleID roleId);
  std::shared_ptr<GameRoleDB> curRoleInfos() { return roleInfos(GetRoleId()); }
  void SaveRoleInfos() { roleState_->PublicSave(); }
  // The looks with which a character began; none when there are none. "isCreate" puts them into its record
  // as well, which the caller saves.
  std::shared_ptr<GameRoleDB> roleBasicInfos(GameRoleID roleId, bool isCreate);
  // Sees to it that there are some.
  void InitRoleData();

  // Of the present character. A category holds one item.
  void AddMakeupItem(const GameCharacterMakeupData& item);
  void RemoveMakeupItem(MivoMakeupCategory category);
  // 0 when there is none.
  int MakeupItemIndex(MivoMakeupCategory category);

  // ---- Fans and progress

  // The player's, over all battles.
  int Fans() const { return FansOf(CurRoleGender()); }
  void AddFans(int count);
  void ResetBounsData();
  // The player has left the first part of the tutorial behind.
  bool FirstFtueEnd() const { return IsFirstPartOver(*recordState_); }
  static bool IsSceneLock(MivoSceneID scene);
  // The screen is at least twice as wide as high.
  static bool IsIphoneX();
  // Whether the game has such a place at all.
  static bool HasScene(MivoSceneID scene);

  const Provided<GameRecordStateModel>& recordStateModel() const { return recordState_; }
  const Provided<GameRoleStateModel>& gameRoleStateModel() const { return roleState_; }
  const Provided<MivoGlobalRecordModel>& globalRecordModel() const { return globalRecordModel_; }

  // ---- Words for the publisher's statistics

  // The fifty among which the number is: "51_100".
  static std::string GetCoinsBallance(int coins);
  // This game reports neither its coins nor where the player is.
  static std::string GetCurCoinBallance() { return "0"; }
  static std::string GetFlurrySceneName(MivoSceneID /*scene*/) { return "Map"; }
  static std::string GetSceneStateName(MivoSceneID scene, bool isLock) {
    return GetFlurrySceneName(scene) + (isLock ? "_locked" : "_unlocked");
  }
  // With the way there, when the player comes from another scene.
  static std::string GetSceneNameLock(MivoSceneID backScene, MivoSceneID currentScene, bool isLock);
  std::string GetFromOtherValue() const { return GetSceneNameLock(BackToSceneID(), CurSceneID(), false); }

  // ---- Between scenes

  // For which the next battle is played; none for one against anybody.
  std::shared_ptr<ChallengeData> m_curChallengeData;
  bool GuideSwitchCharacter = false;  // the profile is to show how to switch
  bool GetTrophySign = false;         // the map is to show a new trophy
  bool LastWordsSign = false;         // the map is to say the last words of the battle
  static inline SceneEntryFrom m_SpecialSceneEntryFrom = SceneEntryFrom::None;
  int curRoleInstanceID = 0;  // of the object that the present scene shows

 private:
  void OnRoleIDValueChange(GameRoleID roleId);
  void TakeOverRecords(const std::vector<std::string>& ids);
  int FansOf(RoleGender side) const;

  Inject<IGameDB> gameDB_{this};
  Inject<GameRoleStateModel> roleState_{this};
  Inject<GameRecordStateModel> recordState_{this};
  Inject<SyncStatesSignal> syncStatesSignal_{this};
  MivoDetectableValue<GameRoleID> curGameRoleId_;
  std::optional<GameRoleID> shownRole_;
};

}  // namespace Game
