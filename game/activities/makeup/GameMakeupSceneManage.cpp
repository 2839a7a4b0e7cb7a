#include "game/activities/makeup/GameMakeupSceneManage.h"

#include <algorithm>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "game/activities/ActivityRules.h"
#include "studio/resources/MivoLoad.h"

namespace Game {
namespace {

using A = AnimationConfig;
using C = MivoMakeupCategory;

constexpr float kTurnTime = 0.3f;
constexpr float kWide = 1.55f, kNarrowest = 1.33f;  // the screen's width to its height
constexpr float kGapTurn = -1.8f;                   // degrees
constexpr float kMoveTimePerUnit = 2;               // a unit of length
constexpr float kThere = 0.01f;
constexpr float kOpenTime = 4, kClosedTime = 2.2f;  // of the eyes, between two joys
constexpr double kTogether = 0.2;                   // between two fingers that pinch, at most
constexpr const char *kHerRoom = "Salon/room", *kHisRoom = "Salon/his-room";
constexpr const char* kJoys[] = {"face_like_01", "face_like_02", "face_like_lips"};

// What a face does while a category is open.
enum class Pose { Free, Still, EyesClosed, Frozen };

Pose PoseFor(C category) {
  switch (category) {
    case C::Eyebrow:
    case C::Eyecolor:
    case C::Lipgloss:
    case C::Lipstick:
    case C::Cheek:
    case C::Painting:
      return Pose::Still;
    case C::Eyeline:
    case C::Eyeshadow:
      return Pose::EyesClosed;
    case C::Eyelash:
      return Pose::Frozen;
    default:
      return Pose::Free;
  }
}

float RestTime(Pose pose) {
  return pose == Pose::EyesClosed ? kClosedTime : kOpenTime;
}

// Between poses and joys, and under a finger.
KvAnimation StillClip(Pose pose) {
  const auto clip = [](const char* name, KvWrapMode end) {
    return std::make_shared<KvAnimationData>(name, "", end);
  };
  if (pose == Pose::EyesClosed) return clip("face_close_eye", KvWrapMode::ClampForever);
  if (pose == Pose::Frozen) return clip("face_stop", KvWrapMode::ClampForever);
  return clip("face_standby", KvWrapMode::Once);
}

}  // namespace

MakeupAnimationData::MakeupAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::FACE_STANDBY : A::FACE_STANDBY_B,
                        isGirl ? std::vector{A::FACE_SEE, A::FACE_LOOK, A::FACE_HI, A::FACE_SING}
                               : std::vector{A::FACE_SEE_B, A::FACE_LOOK_B, A::FACE_HI_B, A::FACE_SING_B},
                        kIdlesBetweenPoses) {}

void GameMakeupSceneManage::Members(MemberList& list) {
  ActivitySceneBase::Members(list);
  list("cameraNearPos", cameraNearPos_);
  list("cameraFarPos", cameraFarPos_);
  list("boyCameraNearPos", boyCameraNearPos_);
  list("boyCameraFarPos", boyCameraFarPos_);
  list("pinchOffset", pinchOffset_);
  list("headTexture", headTexture_);
  list("headTextureBoy", headTextureBoy_);
  list("headDetailLayer", headDetailLayer_);
  list("headUV2", headUV2_);
  list("eyelashTexture", eyelashTexture_);
  list("vbutton", vbutton_);
  list("hideGO", hideGO_);
  list("room", room_);
}

// ---- Life

void GameMakeupSceneManage::AddListeners() {
  ActivitySceneBase::AddListeners();
  Listen(downSignal_, &GameMakeupSceneManage::OnSceneDown);
  Listen(dragGestureSignal_, &GameMakeupSceneManage::OnSceneDrag);
  Listen(pinchGestureSignal_, &GameMakeupSceneManage::OnScenePinch);
  Listen(categoryClickSignal_, &GameMakeupSceneManage::OnMakeupCategoryClick);
  Listen(dragStartSignal_, &GameMakeupSceneManage::OnPulledOut);
  Listen(paintEndSignal_, &GameMakeupSceneManage::OnPaintEnd);
}

void GameMakeupSceneManage::initCharacter() {
  ActivitySceneBase::initCharacter();
  curRole_->Host().SetActive(true);
  curRole_->Host().Transform().SetLocalPosition(NearPos());
  MivoLoad::Instantiate(gameGlobalData_->CurRoleIsGirl() ? kHerRoom : kHisRoom, room_);
  FaceTheGap();
  curAniData_ = std::make_shared<MakeupAnimationData>(gameGlobalData_->CurRoleIsGirl());
  PassTime(*curRole_, curAniData_, curAniData_->StandbyData());
  Init();
}

// Where the lists leave little room beside them, the head stands amid it: long hair needs it all.
void GameMakeupSceneManage::FaceTheGap() {
  const auto wide = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  const float turn = kGapTurn * std::clamp((kWide - wide) / (kWide - kNarrowest), 0.0f, 1.0f);
  Camera::Main()->Host().Transform().Turn({0, turn - std::exchange(gapTurn_, turn), 0});
}

void GameMakeupSceneManage::Init() {
  Clean();
  makeupControl_ = Host().Get<MakeupNewControl>();
  makeupControl_->Init(*curRole_->Body());
  RePaint();
  Host().Get<GameMakeupUIControl>()->Init();
  HideGlasses();
}

void GameMakeupSceneManage::Clean() {
  using enum MivoRoleRendererID;
  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  ResetTexture(isGirl ? headTexture_ : headTextureBoy_, Head, "_MainTex");
  ResetTexture(headDetailLayer_, Head, "_LayerTex1");
  ResetTexture(headUV2_, Head, "_LayerTex2");
  if (isGirl) ResetTexture(eyelashTexture_, Eyelash, "_MainTex");
}

// The clean texture itself serves: who paints makes a copy first.
void GameMakeupSceneManage::ResetTexture(const std::shared_ptr<Texture>& clean, MivoRoleRendererID part,
                                         const std::string& property) {
  const auto renderer = curRole_->Body()->GetRenderer(part);
  if (clean && renderer) renderer->OwnMaterial()->SetTexture(property, clean);
}

void GameMakeupSceneManage::RePaint() {
  const auto record = MivoRoot::GetInstance<MakeupRoleData>();
  for (const auto& entry : gameGlobalData_->curRoleInfos()->makeupData) {
    if (!entry) continue;
    record->SetData(entry->m_CurMakeupCategory, entry->m_Index);
    makeupControl_->Paint(*entry);
  }
}

void GameMakeupSceneManage::HideGlasses() {
  const std::string category = gameGlobalData_->CurRoleIsGirl() ? "girl_glasses" : "boy_glasses";
  const auto glasses = curRole_->Dress()->GetDressItemsByCategory(category);
  if (glasses.empty() || glasses.front()->ItemRenderers.empty()) return;
  glassesObject_ = glasses.front()->ItemRenderers.front()->Host();
  glassesObject_->SetActive(false);
}

// Whoever painted: the face stays as it is.
void GameMakeupSceneManage::KeepEarned() {
  stroke_.reset();
  paintEndSignal_->Dispatch(category_);
  ActivitySceneBase::KeepEarned();
}

void GameMakeupSceneManage::PlayEnd() {
  ActivitySceneBase::PlayEnd();
  for (const auto& hidden : {glassesObject_, hideGO_}) {
    if (hidden) hidden->SetActive(true);
  }
  removePopupSignal_->Dispatch();
  if (makeupControl_) makeupControl_->Clear();
}

void GameMakeupSceneManage::HandleGlodBarComplete() {
  if (HasOpenTask()) CompleteTaskAtRest();
}

void GameMakeupSceneManage::PlayVButtonPop() {
  if (vbutton_) vbutton_->PlayTweenScale();
}

// ---- View

const Vector3& GameMakeupSceneManage::NearPos() const {
  return gameGlobalData_->CurRoleIsGirl() ? cameraNearPos_ : boyCameraNearPos_;
}

const Vector3& GameMakeupSceneManage::FarPos() const {
  return gameGlobalData_->CurRoleIsGirl() ? cameraFarPos_ : boyCameraFarPos_;
}

bool GameMakeupSceneManage::IsFarCategory(MivoMakeupCategory category) {
  constexpr C kFar[] = {C::Accessories,  C::Accessories_Boy, C::Hair,   C::Hair_Boy,
                        C::BoyHairColor, C::GirlHairColor,   C::BoyHat, C::GirlHat};
  return std::ranges::count(kFar, category) > 0;
}

void GameMakeupSceneManage::CameraCharacter(bool zoomIn) {
  const Ref<SceneObject> role = curRole_->Host();
  Tween::CancelAll(role);
  Tween::RotateY(role, 0, kTurnTime).Ease(Ease::QuadOut);
  const Vector3 place = zoomIn ? NearPos() : FarPos();
  const float distance = glm::distance(role->Transform().LocalPosition(), place);
  if (distance > kThere) Tween::MoveLocal(role, place, kMoveTimePerUnit * distance).Ease(Ease::QuadOut);
}

void GameMakeupSceneManage::OnMakeupCategoryClick(Ref<MakeupCategoryButton> button) {
  PlayCharacterAnimation(category_, false);
  PlayCharacterAnimation(button->CategoryData()->Category, true);
  CameraCharacter(!IsFarCategory(category_));
  HideChallengePanel();
}

void GameMakeupSceneManage::PlayCharacterAnimation(MivoMakeupCategory category, bool onStart) {
  category_ = onStart ? category : C::None;
  const auto& animation = curRole_->Animation();
  if (animation && !onStart) {
    const Pose pose = PoseFor(category);
    if (pose == Pose::EyesClosed) animation->Play("face_open_eye");
    if (pose == Pose::Frozen) animation->SwitchAnimation();
  }
  Sit(false);
}

// Still under a finger, whatever the category allows. What lies on the lids is seen only while they are
// closed, so joy about it waits until they open.
void GameMakeupSceneManage::Sit(bool isPleased) {
  const auto& animation = curRole_->Animation();
  if (!animation) return;
  const Pose pose = PoseFor(category_);
  const KvAnimation still = StillClip(pose);
  if (isPleased && (pose != Pose::EyesClosed || untilJoy_ <= 0)) {
    const bool isOnLips = category_ == C::Lipstick || category_ == C::Lipgloss;
    const char* liked = kJoys[isOnLips ? 2 : Random::Int(0, 2)];
    // Whoever aims at a face that moves would miss it.
    if (makeupControl_->WaitsForFinger()) liked = isOnLips ? "face_like_lips_even" : "face_like_even";
    const auto joy = std::make_shared<KvAnimationData>(liked, "", KvWrapMode::Once);
    untilJoy_ = animation->GetAnimatinClipLength(*joy) + RestTime(pose);
    return animation->PlayList(
        std::make_shared<std::vector<KvAnimation>>(std::vector<KvAnimation>{joy, still}));
  }
  untilJoy_ = RestTime(pose);
  const auto playing = animation->CurrAnimData();
  if (!playing || MayPose()) return;
  if (playing->AnimName != still->AnimName) {
    animation->SetCrossEnable(!IsTouched());
    animation->Play(still);
    animation->SetCrossEnable(false);
  }
  if (!IsTouched()) return;
  // At once, also when it is turning there softly: a stroke that began on the face as it laughed would streak
  // to where it comes to rest.
  Animator& face = *animation->animator();
  face.Play(face.State(), face.Part());
  face.Advance(0);
}

bool GameMakeupSceneManage::MayPose() const {
  return PoseFor(category_) == Pose::Free && !IsTouched() && !makeupControl_->WaitsForFinger();
}

// ---- Fingers

// Two that land together on the picture pinch. One that comes later than another is the ball of a hand that
// paints, or paints while that rests on the glass, be it on the face.
void GameMakeupSceneManage::OnSceneDown(FingerGesture gesture) {
  if (stroke_ && Input::LiesStill(stroke_->finger)) EndPaint();
  isUGUITouched_ = Pointers::IsOver(gesture.position);
  if (isUGUITouched_) return;
  const auto& touches = Input::Touches();
  const double now = Time::Real();
  if (touches.size() > 1 && now - landedAt_ < kTogether) return EndPaint();
  if (stroke_) return;
  landedAt_ = now;
  if (!makeupControl_->TakesFinger(gesture.position)) return;
  stroke_.emplace(std::ranges::find(touches, gesture.position, &Touch::position)->finger);
  Sit(false);
  paintSignal_->Dispatch(gesture.position, category_);
}

// The button itself paints with it.
void GameMakeupSceneManage::OnPulledOut(Ref<MakeupItemButton> /*button*/) {
  isPulledOut_ = true;
  Sit(false);
}

// Every frame counts for a stroke; a gesture would wait for the finger to move.
void GameMakeupSceneManage::OnFrame() {
  if (!curAniData_) return;
  const bool mayPose = MayPose();
  curAniData_->SetEnableSwitch(mayPose);
  if (std::exchange(mayPose_, mayPose) && !mayPose) Sit(false);  // a list may open in the middle of one
  // Where it strikes no poses it is glad now and then, or it would look like a picture.
  if (!mayPose && !IsTouched() && (untilJoy_ -= Time::Delta()) <= 0) Sit(true);
  if (!stroke_) return;
  const auto& touches = Input::Touches();
  const auto brush = std::ranges::find(touches, stroke_->finger, &Touch::finger);
  if (brush == touches.end()) return EndPaint();
  Pointers::SetEnabled(Input::LiesStill(brush->finger));    // beside a hand on the face others may tap
  const bool isLifted = brush->phase == TouchPhase::Ended;  // on a slow phone a whole stroke may come with it
  if (isLifted || brush->phase == TouchPhase::Moved) paintSignal_->Dispatch(brush->position, category_);
  if (isLifted) EndPaint();
}

void GameMakeupSceneManage::EndPaint() {
  if (!stroke_) return;
  stroke_.reset();
  landedAt_ = 0;
  paintEndSignal_->Dispatch(category_);
}

void GameMakeupSceneManage::OnSceneDrag(DragGesture gesture) {
  const Ref<SceneObject> role = curRole_->Host();
  if (gesture.phase == GesturePhase::Ended) isUGUITouched_ = false;
  if (gesture.phase != GesturePhase::Updated || isUGUITouched_ || stroke_ || Tween::Running(role)) return;
  role->Transform().Turn({0, gesture.move.x * kTurnPerPixel, 0});
}

void GameMakeupSceneManage::OnScenePinch(PinchGesture gesture) {
  if (stroke_) return;
  const Vector3 near = NearPos(), far = FarPos();
  Transform& role = curRole_->Host().Transform();
  const float part = glm::distance(role.LocalPosition(), near) / glm::distance(far, near);
  role.SetLocalPosition(Lerp(near, far, std::clamp(gesture.change * pinchOffset_ + part, 0.0f, 1.0f)));
}

}  // namespace Game
