// Puts on and takes off what the player taps, and paints where a finger goes. It keeps the player's record,
// the marks of the lists and the points in step with the face.
//
// Categories are of three kinds: paint and exchanged textures on the face; clothes, such as hair and
// accessories; colours of hair and skin.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "characters/MivoMakeupControl.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "game/activities/makeup/GameMakeupSceneModule.h"
#include "game/activities/makeup/MakeupEffects.h"
#include "game/activities/makeup/MakeupRoleData.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/ProgressSignals.h"

namespace Game {

class GameMakeupSceneManage;
class GameMakeupUIControl;
class MakeupItemButton;

class MakeupNewControl : public MivoMakeupControl {
 public:
  void Init(const MivoRoleBody& roleBody) override;
  // Puts a look from the record back onto the face.
  void Paint(const GameCharacterMakeupData& saved);

  // Marks it in its list. What is worn when a list opens scores nothing any more.
  void SetSelectButton(const Ref<MakeupItemButton>& button);
  // What the finger paints with from now on.
  void SetCurDragButton(Ref<MakeupItemButton> button);
  // Whether a finger that lands there leaves paint. With nothing in hand it takes what is worn, or one
  // of the first items.
  bool TakesFinger(Vector2 screenPosition);
  // Whether one could leave paint somewhere.
  bool WaitsForFinger() const;

  // Something was used or worn in this visit.
  bool IsRoleMakeuped() const { return !makeupHistory_.empty(); }

  // Own eyes for somebody whom nobody has made up.
  static void SetRandomEye(const MivoRoleEntity& role);
  static void ChangeMakeupTexture(const MivoRoleEntity& role, MivoMakeupCategory category, int index);

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void OnClear(MivoMakeupCategory category) override;
  void PlayFaceEffect() override;
  void PlayPaintEffect() override;
  void PlayPaintEndEffect() override;

 private:
  using Item = MivoMakeupItemData;

  void OnMakeupItemClick(Ref<MakeupItemButton> button);
  // The first tap on a colour covers what fingers have painted, or wipes it off, so the role's record keeps
  // it. For the second one, which brings it back, this gives it; else none.
  std::string KeepPainting(const Ref<MakeupItemButton>& button);
  std::string PaintingKey(MivoMakeupCategory category) const;
  // All over the face, or where fingers have put coats of it and of others.
  void Apply(const Ref<MakeupItemButton>& button, const std::string& coats = "");
  void Paint(const Item& item);
  void Repaint(const GameCharacterMakeupData& look);
  void SaveStrokes(const Item& item);
  void OnItemButtonWork(const Ref<MakeupItemButton>& button);
  void SetZoom(const Item& item);
  // Once in a visit.
  void GivePoints(const Item& item);
  // False when it was there already.
  bool AddMakeupHistory(const Item& item);

  void AddDress(const Item& item);
  void AddHair(const std::string& id, MivoMakeupCategory colour);
  void OnAccessoryAdded(std::shared_ptr<MivoDressItemModelSet> item);
  void OnAccessoryRemoved();
  void OnHairAdded(std::shared_ptr<MivoDressItemModelSet> item);
  void OnHatChanged();

  void RemoveMakeupItem(const Ref<MakeupItemButton>& button);
  void UseFirstItem(MivoMakeupCategory category);
  void ClearTag(MakeupClearTag tag) { clearTag_ = tag; }

  const MivoRoleEntity& Role() const { return *roleControl_->CurRole; }

  Inject<MakeupItemClickSignal> makeupItemClickSignal_{this};
  Inject<MakeupItemDragStartSignal> dragStartSignal_{this};
  Inject<MakeupCleanItemSignal> cleanItemSignal_{this};
  Inject<GenerateStarSingal> generateStarSingal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<GameRoleStateModel> roleState_{this};
  Inject<MakeupRoleData> makeupRoleData_{this};
  Inject<MivoRoleControl> roleControl_{this};
  Inject<IGameDB> gameDB_{this};

  std::set<std::string> makeupHistory_;  // what was used or worn in this visit
  Ref<MakeupItemButton> selectedButton_;
  Ref<MakeupEffectControl> effectControl_;
  Ref<GameMakeupUIControl> uiControl_;
  Ref<SceneObject> clearEffects_;
  Ref<GameMakeupSceneManage> sceneManage_;
  std::vector<Ref<MakeUpParticleClearTag>> particleClearTags_;
  MakeupClearTag clearTag_ = MakeupClearTag::Mouth;
  bool one_ = true;  // the next clearing is heard
};

}  // namespace Game
