// Takes pictures of characters, head and shoulders, with cameras of its own. Nobody sees them pose.
#pragma once

#include <memory>
#include <string>

#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleEntity.h"
#include "engine/view/Camera.h"
#include "engine/view/Sprite.h"
#include "game/progress/GameGlobalData.h"

namespace Game {

class GameChallengerData;

// The player's portrait. It is ready a moment after it was asked for, as the character first strikes its
// pose:
//
//   const auto graber = CharacterImageGraber::Instance();
//   graber->m_endAction.Add(this, &GameMapSceneManager::GraberEnd);
//   graber->CreateRoleAndGrabTexture();
class CharacterImageGraber : public GameView {
 public:
  // Made when it is first asked for; it outlives scenes.
  static Ref<CharacterImageGraber> Instance();

  // Called once, when the next picture is ready.
  Event<> m_endAction;
  // No picture is under way.
  static bool IsEnd() { return isEnd_; }

  // The character that is played, in its clothes.
  void CreateRoleAndGrabTexture();
  // None before the first picture.
  std::shared_ptr<Sprite> GrabSprite() const;
  const std::shared_ptr<Texture>& GrabImage() const { return grabImage_; }
  void ClearTexture() { grabImage_ = nullptr; }

  // What the camera sees, cut out with soft edges. The rectangle begins at the lower left of the picture.
  static std::shared_ptr<Texture> CaptureScreenBySize(Camera& camera, const Rect& rectangle);

  // ---- Pictures of the character that is in the scene, in any pose

  // Begins the clip, and takes the picture when its time has come.
  void GrabCharacterTextureWithAnimPlay();
  // The clip and its controller, and the seconds from its beginning to the picture.
  void SetRoleAnimInfo(const std::string& animatorName, const std::string& animName, float time);
  void SetCameraLocalPosition(Vector3 position) { cameraLocalPosition_ = position; }
  void SetCameraLocalRotation(Vector3 angles) { cameraLocalRotation_ = angles; }
  // In pixels. Portraits have this size, too.
  void SetTextureRect(const Rect& rect) { rect_ = rect; }
  void SetParams(const std::string& animatorName, const std::string& animName, Vector3 cameraPosition,
                 Vector3 cameraRotation, const Rect& rect, float time);

  void Members(MemberList& list) override;

 private:
  void EntityPlayAnim();
  void StartGrab(float time, Vector3 cameraPosition, Vector3 cameraRotation);
  Routine GrabCharacterTexture(float time, Vector3 cameraPosition, Vector3 cameraRotation);

  Inject<MivoRoleControl> roleControll_{this};
  Inject<GameGlobalData> globalData_{this};

  static inline Ref<CharacterImageGraber> instance_;
  static inline bool isEnd_ = true;

  Ref<Camera> avatarCamera_;
  Rect rect_{0, 0, 193, 157};                                                  // pixels
  Vector3 girlPosition_{0, 10001, 1.18f}, boyPosition_{0, 10001.08f, 1.297f};  // of the camera
  // For other pictures.
  Vector3 cameraLocalPosition_{0, 1.08f, 0.43f}, cameraLocalRotation_{0, 180, 0};
  std::string animatorName_ = "Animator/character_base", animName_ = "com_standby";
  float time_ = 0;

  Ref<MivoRoleEntity> entity_;  // while it waits for its picture
  RoutineHandle grabbing_;
  std::shared_ptr<Texture> grabImage_;
};

// Portraits of opponents, taken within the call.
class ChallengCharacterImageGraber : public GameView {
 public:
  static Ref<ChallengCharacterImageGraber> Instance();

  // None when the character cannot be dressed at once.
  std::shared_ptr<Sprite> StartGrab(GameChallengerData& data, RoleGender gender);
  // The same of the girl or the boy who can be played, as they look now.
  std::shared_ptr<Sprite> StartGrab(GameRoleID roleId);

  void Members(MemberList& list) override;

 private:
  Ref<MivoRoleEntity> CreatRole(GameChallengerData& data, RoleGender gender);
  std::shared_ptr<Sprite> Grab(const Ref<MivoRoleEntity>& role, bool isGirl, Vector3 position);

  Inject<MivoRoleControl> roleCtrl_{this};
  Inject<GameGlobalData> globalData_{this};

  static inline Ref<ChallengCharacterImageGraber> instance_;

  Ref<Camera> avatarCamera_;
  // Of the character. Opponents wear nothing on their heads; who can be played needs room for a crown.
  Vector3 girlPosition_{0, -1.04f, 0.8f}, boyPosition_{0, -1.14f, 0.8f}, playedBoyPosition_{0, -1.14f, 0.8f};
};

}  // namespace Game
