#include "game/activities/photo/GamePhotoSceneManage.h"

#include <algorithm>

#include "characters/AnimationConfig.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Pointers.h"
#include "engine/view/DeviceCamera.h"
#include "engine/view/Rays.h"
#include "engine/view/Renderer.h"
#include "engine/view/Screen.h"
#include "game/activities/ActivityRules.h"
#include "game/activities/photo/PhotoAnimationData.h"
#include "game/activities/photo/PhotoStudioPhotoPrefabView.h"
#include "game/common/CommonWidgets.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/device/MivoNative.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoPluginManager.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kRegroupTime = 0.5f;
constexpr float kShieldTime = 0.3f, kQuestionTime = 0.5f;

// Two stand side by side: the girl in front, the boy behind, and larger for it.
struct Stand {
  Vector3 position, angles;
  float scale;
};
constexpr Stand kGirlInPair{{-0.74f, 0.026f, 0}, {0, 30, 0}, 1};
constexpr Stand kBoyInPair{{0.51f, -0.15f, -0.69f}, {0, -30, 0}, 1.2f};

constexpr float kCameraZ = 3.5f, kNearestZ = 2, kFarthestZ = 5;
constexpr float kDollyPerPixel = 0.1f / 60;

// How near to the edges a finger can take a character, on a screen of 1024 x 768.
constexpr float kMargin = 40, kRightMargin = 100;
// Where the head begins and the legs end: that much of somebody stays in view.
constexpr float kBelowHead = 0.75f, kLegs = 0.6f;
constexpr float kReturnTime = 0.3f;

Rect Reach() {
  const Vector2 ratio = Vector2(Screen::Width(), Screen::Height()) / Vector2(1024, 768);
  return {kMargin * ratio.x, kMargin * ratio.y, (1024 - kMargin - kRightMargin) * ratio.x,
          (768 - 2 * kMargin) * ratio.y};
}

constexpr Colour kInk(0.176f, 0.165f, 0.361f);  // on the full bar, which is yellow
constexpr float kPhotoShare = 0.78f;            // of the photo's height that its characters have
constexpr float kEffectTime = 2, kProgressTime = 0.7f;
constexpr int kPrintWidth = 160, kPrintHeight = 120;  // pixels of the photo beside the progress
constexpr float kOpenTaskTime = 0.4f;                 // until the panel counts its time on the screen

}  // namespace

void GamePhotoSceneManage::Members(MemberList& list) {
  ActivitySceneBase::Members(list);
  list("friendComes", friendComes_);
  list("friendGoes", friendGoes_);
  list("switchCameraMode", switchCameraMode_);
  list("changeCamera", changeCamera_);
  list("switchImageMode", switchImageMode_);
  list("pickImage", pickImage_);
  list("bgTip", bgTip_);
  list("oneFingerDragTip", oneFingerDragTip_);
  list("twoFingerDragTip", twoFingerDragTip_);
  list("pinchTip", pinchTip_);
  list("tipFigures", tipFigures_);
  list("progressBarImage", progressBarImage_);
  list("progressBarText", progressBarText_);
  list("progressPhoto", progressPhoto_);
  list("hand", hand_);
  list("shutter", shutter_);
  list("quietShutter", quietShutter_);
}

// ---- Life

void GamePhotoSceneManage::AddListeners() {
  ActivitySceneBase::AddListeners();
  Listen(dragGestureSignal_, &GamePhotoSceneManage::ProcessDragGesture);
  Listen(twoFingerDragGestureSignal_, &GamePhotoSceneManage::ProcessTwoFingerDragGesture);
  Listen(pinchGestureSignal_, &GamePhotoSceneManage::ProcessPinchGesture);
  Listen(swipeGestureSignal_, &GamePhotoSceneManage::ProcessSwipeGesture);
  Listen(pickedSignal_, &GamePhotoSceneManage::ResultPickImageFromAlbum);
}

void GamePhotoSceneManage::initScene() {
  ActivitySceneBase::initScene();
  mainCamera_ = Camera::Main();
  GamePhotoStudioData::Instance().ResetPlaces();
  ProcessBgStatus(PhotoBgType::ImageBg, false);
}

void GamePhotoSceneManage::cleanScene() {
  ActivitySceneBase::cleanScene();
  GamePhotoStudioData::Instance().ClearPlaces();
}

void GamePhotoSceneManage::initUI() {
  ActivitySceneBase::initUI();
  MivoMainController::SetFingerEnable(true);
  if (!gameGlobalData_->CurRoleIsGirl())
    for (const auto& figure : tipFigures_) MivoSprite::SetSprite(*figure, "photo-tip-boy");
  PointAtShutter();
}

// A gesture's tip has a hand of its own.
void GamePhotoSceneManage::OnFrame() {
  ActivitySceneBase::OnFrame();
  const bool hasTip = std::ranges::any_of(Tips(), [](const auto& tip) { return tip->Active(); });
  LeadTo(hasTip || hand_->Active() ? nullptr : WayOn());
  // A drag may lose its end, such as when a popup opens below the finger.
  if (!drag_ || !Input::Touches().empty()) return;
  drag_->phase = GesturePhase::Ended;
  ProcessDragGesture(*drag_);
}

// ---- Characters

void GamePhotoSceneManage::initCharacter() {
  ActivitySceneBase::initCharacter();
  sceneRoot_ = curRole_->Host().Parent();
  MakeTouchable(*curRole_);
  curRole_->Host().SetActive(true);
  Pose(*curRole_, gameGlobalData_->CurRoleIsGirl(), false);
}

void GamePhotoSceneManage::cleanCharacter() {
  drag_.reset();
  if (effect_) Destroy(effect_);
  if (curRole_) {
    Tween::CancelAll(sceneRoot_);
    CommonTransform::SetTransformZero(sceneRoot_->Transform());
    // The character goes on to scenes where fingers look for its face.
    MivoLoad::RemoveComponent<ColliderCapsule>(curRole_->Host());
  }
  ActivitySceneBase::cleanCharacter();
}

void GamePhotoSceneManage::MakeTouchable(const MivoRoleEntity& role) const {
  const auto body = MivoLoad::GetOrAddComponent<ColliderCapsule>(role.Host());
  body->SetCentre({0, 0.5f, 0});
  body->SetRadius(0.3f);
  body->SetHeight(1.5f);
}

void GamePhotoSceneManage::Pose(MivoRoleEntity& role, bool isGirl, bool isInPair) const {
  const KvAnimation& first = isGirl ? AnimationConfig::MATCH_STANDBY : AnimationConfig::MATCH_WIN_STANDBY_B;
  if (isInPair) {
    PassTime(role, std::make_shared<GamePhotoTwoCharacterAnimationData>(isGirl), first);
  } else {
    PassTime(role, std::make_shared<GamePhotoGirlAnimationData>(isGirl), first);
  }
}

void GamePhotoSceneManage::InviteFriend() {
  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  if (!otherRole_) CreateFriend(!isGirl);
  const Stand& own = isGirl ? kGirlInPair : kBoyInPair;
  const Stand& other = isGirl ? kBoyInPair : kGirlInPair;
  Tween::CancelAll(otherRole_->Host());
  friendsPlace_.reset();
  Transform& place = otherRole_->Host().Transform();
  place.SetLocalPosition(other.position);
  place.SetLocalAngles(other.angles);
  place.SetLocalScale(Vector3(other.scale));
  otherRole_->Host().SetActive(true);
  Pose(*otherRole_, !isGirl, true);
  Pose(*curRole_, isGirl, true);
  MoveTo(own.position, own.angles, own.scale);
}

void GamePhotoSceneManage::SendFriendAway() {
  otherRole_->Host().SetActive(false);
  Pose(*curRole_, gameGlobalData_->CurRoleIsGirl(), false);
  MoveTo(Vector3(0), Vector3(0), 1);
}

void GamePhotoSceneManage::CreateFriend(bool isGirl) {
  const GameRoleID id = isGirl ? GameRoleID::Mivo : GameRoleID::Vade;
  const std::string name = gameGlobalData_->GetRoleConfigID(id);
  otherRole_ = roleControl_->CreateTempRole(name, name, nullptr, true);
  GameCreateRoleTool::RestoreLooks(*otherRole_, id);
  MakeTouchable(*otherRole_);
}

void GamePhotoSceneManage::MoveTo(Vector3 position, Vector3 angles, float scale) {
  isPlaced_ = false;
  ownPlace_.reset();
  const Ref<SceneObject> role = curRole_->Host(), camera = mainCamera_->Host();
  for (const auto& object : {role, camera, sceneRoot_}) Tween::CancelAll(object);
  role->Transform().SetLocalAngles(angles);
  Tween::Scale(role, Vector3(scale), kRegroupTime);
  Tween::MoveLocal(sceneRoot_, position, kRegroupTime);
  Tween::MoveLocalZ(camera, kCameraZ, kRegroupTime);
}

void GamePhotoSceneManage::ShowParticleEffect() {
  if (!effect_) {
    effect_ = MivoLoad::Instantiate("Particle_suit", curRole_->Host().Transform(), TransStayOption::Local);
    effect_->SetActive(false);
  }
  if (effect_->Active()) return;
  effect_->SetActive(true);
  Tween::After(effect_, kEffectTime, [effect = effect_] { effect->SetActive(false); });
}

// ---- What is behind them

void GamePhotoSceneManage::ProcessBgStatus(PhotoBgType type, bool reorder) {
  typeSignal_->Dispatch(type, reorder);
  const bool isImage = type == PhotoBgType::ImageBg;
  switchCameraMode_->SetActive(isImage);
  pickImage_->SetActive(isImage);
  changeCamera_->SetActive(!isImage);
  switchImageMode_->SetActive(!isImage);
}

void GamePhotoSceneManage::ResultPickImageFromAlbum(PhotoAssetsData asset) {
  if (asset.imgPath.empty()) return;
  GamePhotoStudioData& data = GamePhotoStudioData::Instance();
  data.listPhotoImageData.insert(data.listPhotoImageData.begin() + data.PhotoStudioCenterImageIndex, asset);
  ProcessBgStatus(PhotoBgType::ImageBg, true);
}

// The player may also allow it later, on the phone's own page.
Routine GamePhotoSceneManage::OnProcessCameraPermission() {
  const std::string rationale = MivoLocalization::Get("txt_permission_rationale_camera");
  bool isGranted = false;
  co_await MivoMainController::PluginManager()->RequestPermission(
      MivoPluginManager::PERMISSION_CAMERA, rationale, [&isGranted](bool answer) { isGranted = answer; });
  if (!isGranted) MivoNative::ShowPrompt(rationale);
  while (!DeviceCamera::IsAllowed()) co_await Seconds(kQuestionTime);
  isBackCamera_ = true;
  ProcessBgStatus(PhotoBgType::RealBg_BackCamera, false);
}

Routine GamePhotoSceneManage::EnableButtonShield() {
  isShielded_ = true;
  co_await Seconds(kShieldTime);
  isShielded_ = false;
}

// ---- Buttons

void GamePhotoSceneManage::OnButtonClickWithButtonId(const Ref<MivoUINormalButton>& button,
                                                     MivoUIButtonID buttonID) {
  HideChallengePanel();
  if (isShielded_) return;
  using enum MivoUIButtonID;
  if (buttonID != Photo_ParticleEffect) Pointers::LetFingerRest();  // all others bring a button under it
  switch (buttonID) {
    case Photo_SwitchToCamera:
      Run(EnableButtonShield());
      Stop(cameraQuestion_);
      cameraQuestion_ = Run(OnProcessCameraPermission());
      break;
    case Photo_ChangeCamera:
      Run(EnableButtonShield());
      isBackCamera_ = !isBackCamera_;
      ProcessBgStatus(isBackCamera_ ? PhotoBgType::RealBg_BackCamera : PhotoBgType::RealBg_FrontCamera,
                      false);
      break;
    case Photo_SwitchToImageBg:
      Run(EnableButtonShield());
      ProcessBgStatus(PhotoBgType::ImageBg, false);
      break;
    case Photo_PickImageByAlbum:
      Run(EnableButtonShield());
      pickSignal_->Dispatch();
      break;
    case Photo_ScreenShot:
      Run(ShowPhoto());
      break;
    case Photo_ParticleEffect:
      ShowParticleEffect();
      break;
    case Photo_ChangeRole:
      HasFriend() ? SendFriendAway() : InviteFriend();
      friendComes_->SetActive(!HasFriend());
      friendGoes_->SetActive(HasFriend());
      break;
    default:
      ActivitySceneBase::OnButtonClickWithButtonId(button, buttonID);
  }
}

// ---- Fingers

void GamePhotoSceneManage::Begin(Vector2 point) {
  hasBegunOnUI_ = MivoMainController::IsPointerOverUIObject(point);
  HideChallengePanel();
}

void GamePhotoSceneManage::ProcessDragGesture(DragGesture gesture) {
  const bool isEnd = gesture.phase == GesturePhase::Ended;
  drag_ = isEnd ? std::nullopt : std::optional(gesture);
  if (gesture.phase == GesturePhase::Started) {
    Begin(gesture.Start());
    isOperateCharacter_ = false;
    if (!hasBegunOnUI_) Take(gesture.Start());
  }
  if (hasBegunOnUI_) return;
  if (!isOperateCharacter_) {
    bgMoveSignal_->Dispatch(Vector3(isEnd ? gesture.totalMove : gesture.move, 0), isEnd);
  } else if (!isEnd) {
    MoveTaken(gesture.position);
  }
  if (!isEnd) return;
  if (isOperateCharacter_) LetGo();
  // Who moves the place may not know yet that characters move, too.
  ProcessGestureTips(isOperateCharacter_ ? oneFingerDragTip_ : bgTip_);
}

void GamePhotoSceneManage::Take(Vector2 point) {
  const auto hit = Rays::Nearest(mainCamera_->ScreenToRay(point), 1000);
  if (!hit) return;
  const Ref<SceneObject> role = hit->transform->Host();
  const bool isFriend = otherRole_ && role == Ref<SceneObject>(otherRole_->Host());
  if (!isFriend && role != Ref<SceneObject>(curRole_->Host())) return;
  isOperateCharacter_ = true;
  isFriendTaken_ = isFriend;
  Tween::CancelAll(Taken());
  const Vector3 place = role->Transform().Position();
  hitPointPos_ = GetWorldPos(*mainCamera_, point, place.z);
  hitPointPos_.x = place.x;
  hitPointOffset_ = hitPointPos_ - place;
}

Ref<SceneObject> GamePhotoSceneManage::Taken() const {
  return isFriendTaken_ ? Ref<SceneObject>(otherRole_->Host()) : sceneRoot_;
}

void GamePhotoSceneManage::MoveTaken(Vector2 point) {
  isPlaced_ = true;
  const Rect reach = Reach();
  const Vector2 inside = glm::clamp(point, reach.Low(), reach.High());
  Taken()->Transform().SetPosition(GetWorldPos(*mainCamera_, inside, hitPointPos_.z) - hitPointOffset_);
}

// The finger stays on the screen, but it may have taken somebody by the hair or by the shoes.
void GamePhotoSceneManage::LetGo() {
  const Ref<SceneObject> role = Taken();
  const Vector3 place = role->Transform().Position(), inView = InView(place);
  (isFriendTaken_ ? friendsPlace_ : ownPlace_) = inView;
  if (inView == place) return;
  // Two fingers may move the camera meanwhile.
  const auto comeBack = [self = Ref(this), role, inView, way = place - inView](float share) {
    role->Transform().SetPosition(self->InView(inView) + way * share);
  };
  Tween::Value(role, 1, 0, kReturnTime, comeBack).Ease(Ease::QuadOut);
}

void GamePhotoSceneManage::StayInView() {
  const auto stay = [this](const Ref<SceneObject>& role, const std::optional<Vector3>& place) {
    if (place && !Tween::Running(role)) role->Transform().SetPosition(InView(*place));
  };
  stay(sceneRoot_, ownPlace_);
  if (otherRole_) stay(otherRole_->Host(), friendsPlace_);
}

Vector3 GamePhotoSceneManage::InView(Vector3 place) const {
  const auto at = [&](float x, float y) { return GetWorldPos(*mainCamera_, {x, y}, place.z); };
  const float top = static_cast<float>(Screen::Height());
  place.y = std::clamp(place.y, at(0, 0).y - kBelowHead, at(0, top).y - kLegs);
  // The camera looks from the front: to its right x grows smaller.
  const Rect reach = Reach();
  const float head = mainCamera_->WorldToScreen(place + Vector3(0, kBelowHead, 0)).y;
  place.x = std::clamp(place.x, at(reach.High().x, head).x, at(reach.x, head).x);
  return place;
}

Vector3 GamePhotoSceneManage::GetWorldPos(const Camera& camera, Vector2 point, float z) {
  const Ray ray = camera.ScreenToRay(point);
  return ray.origin + ray.direction * ((z - ray.origin.z) / ray.direction.z);
}

// A fast finger is a drag first: that one knows what it has taken.
void GamePhotoSceneManage::ProcessSwipeGesture(SwipeGesture gesture) {
  if (hasBegunOnUI_ || isOperateCharacter_) return;
  const auto screen = static_cast<float>(Screen::Width());
  if (gesture.direction == SwipeDirection::Right) bgMoveSignal_->Dispatch(Vector3(screen, 0, 0), true);
  if (gesture.direction == SwipeDirection::Left) bgMoveSignal_->Dispatch(Vector3(-screen, 0, 0), true);
}

void GamePhotoSceneManage::ProcessTwoFingerDragGesture(DragGesture gesture) {
  if (gesture.phase == GesturePhase::Started) {
    Begin(gesture.Start());
    turned_ = 0;
  }
  if (hasBegunOnUI_) return;
  if (gesture.phase == GesturePhase::Ended) {
    if (turned_ < pinched_) return;
    pinched_ = 0;
    return ProcessGestureTips(twoFingerDragTip_);
  }
  turned_ += glm::length(gesture.move);
  const MivoRoleEntity& turned = isFriendTaken_ && HasFriend() ? *otherRole_ : *curRole_;
  turned.Host().Transform().Turn({0, gesture.move.x * kTurnPerPixel, 0});
}

void GamePhotoSceneManage::ProcessPinchGesture(PinchGesture gesture) {
  if (gesture.phase == GesturePhase::Started) {
    Begin(gesture.position);
    pinched_ = 0;
  }
  if (hasBegunOnUI_) return;
  if (gesture.phase == GesturePhase::Ended) {
    if (std::exchange(pinched_, 0.0f) != 0) ProcessGestureTips(pinchTip_);
    return;
  }
  pinched_ += std::abs(gesture.change);
  isPlaced_ = true;
  Tween::CancelAll(mainCamera_->Host());
  Transform& view = mainCamera_->Host().Transform();
  Vector3 place = view.LocalPosition();
  place.z = std::clamp(place.z - gesture.change * kDollyPerPixel, kNearestZ, kFarthestZ);
  view.SetLocalPosition(place);
  StayInView();
}

// ---- Tips

bool GamePhotoSceneManage::IsUsed(const SceneObject& tip) const {
  return recordStateModel_->GetFinishedPhotoGestureTips().find(tip.Name()) != std::string::npos;
}

void GamePhotoSceneManage::ProcessGestureTips(const Ref<SceneObject>& tip) {
  if (IsUsed(*tip)) return;
  recordStateModel_->SetFinishedPhotoGestureTips(tip->Name());
  if (tip->Active()) ShowNextGestureTip();
}

void GamePhotoSceneManage::PointAtShutter() {
  hand_->SetActive(true);
  ShowNextGestureTip();
}

void GamePhotoSceneManage::ShowNextGestureTip() {
  bool isShown = hand_->Active();
  for (const auto& tip : Tips()) {
    const bool isNext = !isShown && !IsUsed(*tip);
    tip->SetActive(isNext);
    isShown |= isNext;
  }
}

// ---- The task

// Closed by its save button, a photo does not count. The player is to see that the task is still open.
Routine GamePhotoSceneManage::ShowPhoto() {
  hand_->SetActive(false);
  const int width = std::max(kPrintWidth, kPrintHeight * Screen::Width() / Screen::Height());
  const Rect part = GamePhotoStudioData::Instance().photoPart = PhotoPart();
  smallPhoto_ = GamePhotoStudioData::TakeCameraScreenCapture(*mainCamera_, width, kPrintHeight, part);
  ShowNextGestureTip();
  const auto photo = MivoMainController::ShowPopup<PhotoStudioPhotoPrefabView>(
      "UIPrefabs/PhotoStudio_Photo_Prefab", IModalMaskType::Masked);
  while (photo) co_await NextFrame();
  if (!HasOpenTask() || isComplete_) co_return;
  ShowChallengePanel(kOpenTaskTime, nullptr);
  PointAtShutter();
}

void GamePhotoSceneManage::OnPopupClose(const std::string& key) {
  if (key != "PhotoStudio_Photo") return;
  HangUpPhoto();
  OnPhotoComplete();
}

Rect GamePhotoSceneManage::PhotoPart() const {
  if (isPlaced_) return {0, 0, 1, 1};
  Vector2 low(1), high(0);
  for (const auto& role : {curRole_, HasFriend() ? otherRole_ : nullptr}) {
    if (!role) continue;
    for (const auto& worn : role->Host().FindAll<SkinRenderer>()) {
      const Bounds bounds = worn->Bounds();
      if (bounds.Empty()) continue;
      for (const Vector3& corner : {bounds.low, bounds.high}) {
        const Vector2 point(mainCamera_->WorldToViewport({corner.x, corner.y, bounds.Centre().z}));
        low = glm::min(low, point);
        high = glm::max(high, point);
      }
    }
  }
  const Vector2 size = high - low;
  const float share = std::clamp(std::max(size.x, size.y) / kPhotoShare, 0.5f, 1.0f);
  const Vector2 corner = glm::clamp((low + high - share) / 2.0f, Vector2(0), Vector2(1 - share));
  return {corner.x, corner.y, share, share};
}

// Its middle, where the player's character stands.
void GamePhotoSceneManage::HangUpPhoto() {
  const float share = static_cast<float>(kPrintWidth) / static_cast<float>(smallPhoto_->Width());
  progressPhoto_->SetTexture(smallPhoto_);
  progressPhoto_->SetPart({(1 - share) / 2, 0, share, 1});
  progressPhoto_->Host().SetActive(false);  // it appears anew each time
  progressPhoto_->Host().SetActive(true);
}

void GamePhotoSceneManage::OnPhotoComplete() {
  if (std::exchange(isComplete_, true)) return;
  // After its task the way leads on: nothing points elsewhere.
  if (HasOpenTask())
    for (const auto& tip : Tips()) tip->SetActive(false);
  Tween::Value(Host(), 0, 1, kProgressTime, {this, &GamePhotoSceneManage::UpdateProgressValue});
}

// While the bar still fills.
void GamePhotoSceneManage::KeepEarned() {
  ActivitySceneBase::KeepEarned();
  if (isComplete_ && HasOpenTask()) sceneCompleteSignal_->Dispatch(SceneID());
}

void GamePhotoSceneManage::UpdateProgressValue(float value) {
  progressBarImage_->SetFill(value);
  if (value < 1) return;
  progressBarText_->SetText("1/1");
  progressBarText_->SetColour(kInk);
  SetNextButtonStatus(true);
  // The way on calls now, and nothing beside it.
  shutter_->SetActive(false);
  quietShutter_->SetActive(true);
  HandleGlodBarComplete();
}

}  // namespace Game
