// The character that is treated: a copy of the player's own one, in a towel, with a face full of little
// troubles. Each trouble is a layer of paint on its skin, which a tool wipes off. Cleanser and mask are
// painted on a second texture above, which the water washes off. Nothing of it stays after the visit.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoMakeupPaintKit.h"
#include "characters/MivoRoleControl.h"
#include "engine/view/Rays.h"
#include "engine/view/Renderer.h"
#include "game/activities/spa/SpaData.h"
#include "game/activities/spa/SpaGuide.h"
#include "game/progress/GameGlobalData.h"

namespace Game {

class SpaCharacterControl : public GameView {
 public:
  // Makes the copy. The player's own character must be there.
  void Init(const std::string& name, GameRoleID roleId);

  // ---- Before a step
  void InitCleaner();
  void InitPimple();
  void InitPouch();
  void InitConcealer();

  void FaceToCamera();
  // Closed eyes stay closed, and nothing else moves the face.
  void SetEyeOpenEnable(bool enable);
  // What this step heals is gone from the whole face.
  void EraseTextures(SpaCategory category);
  void PlayFaceEffect();
  // It feels better.
  void ShowRelief();
  bool IsTouchFace(Vector2 screenPoint) const;
  // Where a point of the screen meets the face.
  std::optional<RayHit> FaceHit(Vector2 screenPoint) const;
  // Its place in the world.
  Vector3 Nose() const;

  // ---- Marks on what is still to do
  void ShowPimpleGuide(SpaCategory category);
  void HidePimpleGuide();
  void ShowPouchGuide();
  void HidePouchGuide();

  // ---- Pimples that were treated in this visit, by their index
  void AddPimple(int index) { pimpleData_.push_back(index); }
  void AddPimpleSwab(int index) { pimpleSwabData_.push_back(index); }
  bool ContainsPimpleZhen(int index) const;
  bool ContainsPimpleSwab(int index) const;
  void InitPimpleData();
  // With both tools.
  bool IsPimpleFinished() const;

  const Ref<MivoRoleEntity>& Character() const { return role_; }
  const Ref<KvCharacterAnimation>& spaAnimtion() const { return animation_; }
  const std::unique_ptr<MivoMakeupPaintKit>& MainPaintKit() const { return mainPaintKit_; }
  const std::unique_ptr<MivoMakeupPaintKit>& DetailPaintKit() const { return detailPaintKit_; }
  const Ref<ColliderMesh>& HeadCollider() const { return headCollider_; }
  // Both kits paint with it, and each tool sizes it.
  const std::shared_ptr<MivoMakeupBrush>& RoundBrush() const { return roundBrush_; }

  // Takes the painted textures away.
  void Clear();

  void Members(MemberList& list) override;

 private:
  void Dress();
  void InitFace(GameRoleID roleId);
  void InitAnimation();
  void InitSpaPaintTextures();
  void PaintPimples();
  void PaintDots(SpaCategory layer, const std::string& path);
  void PaintSpaTextures();
  void EraseWith(float brushSize);

  Inject<MivoRoleControl> roleControl_{this};
  Inject<GameGlobalData> gameGlobalData_{this};

  Vector3 localPosition_{0}, localPositionBoy_{0, -0.095f, 0};
  Vector3 oriEulerAngles_{0};
  Ref<SpaGuide> girlPimpleGuide_, boyPimpleGuide_, girlPouchGuide_, boyPouchGuide_;

  bool isGirl_ = true;
  Ref<MivoRoleEntity> role_;
  Ref<KvCharacterAnimation> animation_;
  Ref<SkinRenderer> head_;
  Ref<ColliderMesh> headCollider_;
  std::shared_ptr<MivoMakeupBrush> roundBrush_;
  std::unique_ptr<MivoMakeupPaintKit> mainPaintKit_, detailPaintKit_;
  std::vector<int> pimpleData_, pimpleSwabData_;
  Ref<SpaGuide> pimpleGuide_, pouchGuide_;
  bool isEyeOpen_ = true;
};

}  // namespace Game
