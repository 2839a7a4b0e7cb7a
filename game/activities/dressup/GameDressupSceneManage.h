// The dress-up scene: the player dresses the character, turns it with one finger, looks closer with two, and
// earns stars for everything that is tried on. The camera goes to where the change is.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/view/Camera.h"
#include "engine/view/Rays.h"
#include "game/activities/dressup/MivoDressupUIControl.h"
#include "game/common/GameGenericSceneBase.h"
#include "studio/GestureSignals.h"

namespace Game {

class GameDressupSceneManage : public GameGenericSceneBase {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;
  void initCharacter() override;
  void cleanCharacter() override;
  void initUI() override;
  void PlayEnd() override;
  void OnLoadingFinished() override;
  void OnBackButtonClick() override;
  void OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button, const std::string& name) override;
  void SceneComplete() override;

 private:
  void PoseCharacter();
  Vector3 GetNearPos() const;
  void ResetCameraAndCharaceter();

  void OnSceneDrag(DragGesture gesture);
  void OnScenePinch(PinchGesture gesture);
  bool IsOnPanel(Vector2 point) const;
  void CheckCameraPosY();

  void OnCategoryBtnClick(Ref<MivoDressupCategoryButton> button);
  void OnItemBtnClick(Ref<MivoDressupItemButton> button);
  void StarScore(const MivoRoleDressItemHolder& item);
  void HandleGlodBarComplete();
  void FTUEShowChallengePopup();
  // The player left in the middle of the tutorial: it begins anew.
  void RestartTutorial();
  void StartStories();

  Inject<DragGestureSignal> dragGestureSignal{this};
  Inject<PinchGestureSignal> pinchGestureSignal{this};
  Inject<MivoDressupData> dressupData{this};
  Inject<MivoDressupCategoryBtnClickSignal> categoryBtnClickSignal{this};
  Inject<MivoDressupItemBtnClickSignal> itemBtnClickSignal{this};
  Inject<GoldSocreBarCompleteSignal> goldScoreBarCompleteSignal{this};
  Inject<MivoSceneCompleteSignal> sceneCompleteSingal{this};
  Inject<GenerateStarSingal> generateStarSingal{this};
  Inject<MivoRemovePopupSignal> removePopupSignal{this};

  // Where the camera stands: for the whole figure, for a close look, for the feet and for the head.
  Vector3 m_CameraFarPos{-0.55f, 1.69f, 4.33f};
  Vector3 m_CameraNearPos{-0.4f, 1.76f, 2.96f};
  Vector3 m_Camera_Pos_Shoes{-0.35f, 1.13f, 2.86f}, m_Camera_Pos_Shoes_B{-0.44f, 1.13f, 2.86f};
  Vector3 m_Camera_Pos_Acessory{-0.402f, 1.86f, 2.96f};
  // Its height, close to the character.
  float Drag_Max_Y = 1.95f, Drag_Min_Y = 1.2f;
  float CameraAnimTime = 0.8f;
  Ref<Collider> m_UICollider;  // the panel with the clothes
  Ref<Image> m_BackButtonImage;

  Ref<MivoDressupUIControl> uiControl_;
  Ref<Camera> m_MainCamera;
  Vector3 m_CameraOriginAngles{0}, m_CharOriAngle{0};
  GameDressCategory m_CurCategory;
  Ref<SceneObject> dressGuide;
  Vector3 recordScale{1};
  std::optional<float> m_recordShadowAlpha;
  bool isUGUITouched = false, m_IsDragRotating = false;
  std::vector<std::string> userItemList;  // what has scored in this visit
};

}  // namespace Game
