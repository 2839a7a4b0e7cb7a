#include "game/opening/GameCoverSceneManage.h"

#include <algorithm>
#include <cmath>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Camera.h"
#include "engine/view/Particles.h"
#include "engine/view/Screen.h"
#include "game/common/MivoUITweenScaleButton.h"
#include "game/common/PoseAnimationData.h"
#include "game/opening/IntroSceneManager.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/MivoGcGpgsService.h"
#include "game/progress/TutorialPosition.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kWaist = 0.65f, kBehind = 0.15f;  // of the way from the camera
constexpr Vector2 kBody(0.13f, 0.36f);            // from there to its ends, as parts of the screen's height

}  // namespace

void GameCoverSceneManage::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("tweenButton", tweenButton_);
  list("introButton", introButton_);
  list("camera", camera_);
  list("title", title_);
  list("picture", picture_);
  list("corners", corners_);
  list("width", width_);
}

void GameCoverSceneManage::OnStarted() {
  GameGenericSceneBase::OnStarted();
  const TutorialPosition position = PositionOf(*recordStateModel_);
  // Nothing to see again while the first story has not got past the intro.
  const bool isInIntro =
      position == TutorialPosition::BeforeIntro ||
      (position == TutorialPosition::PickCharacter && recordStateModel_->FTUESceneID() == MivoSceneID::Intro);
  const bool hasPlayedIntro = recordStateModel_->HasKey(IntroSceneManager::IntroEnterKey) && !isInIntro;
  if (introButton_) introButton_->SetActive(hasPlayedIntro);
  if (tweenButton_) tweenButton_->Host().Transform().SetLocalScale(Vector3(0));
}

void GameCoverSceneManage::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  Run(startButtonAnim());
  const auto service = MivoGcGpgsService::Instance();
  if (!service->AgeGateAgeSelected()) service->SetAgeGateAge(13);
  service->ShowAgeGatePopup();
}

Routine GameCoverSceneManage::startButtonAnim() {
  if (!tweenButton_) co_return;
  co_await Seconds(0.2f);
  Tween::Scale(tweenButton_->Host(), Vector3(1), 0.8f)
      .Ease(Ease::ElasticOut)
      .OnEnd(tweenButton_, &MivoUITweenScaleButton::PlayTweenScale);
}

// ---- The way on

void GameCoverSceneManage::OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button,
                                                       const std::string& name) {
  GameGenericSceneBase::OnButtonClickWithButtonName(button, name);
  if (name == "tomap") Start();
  if (name == "Intro") MivoMainController::EnterScene(MivoSceneID::Intro);
}

void GameCoverSceneManage::Start() {
  if (!recordStateModel_->HasKey(IntroSceneManager::IntroEnterKey)) {
    MivoMainController::EnterScene(MivoSceneID::Intro);
    return;
  }
  if (!MivoGlobalData::GamePlayIsStarted()) {
    MivoGlobalData::SetGamePlayIsStarted(true);
    halvoSessionStartSignal_->Dispatch();
  }
  const MivoSceneID scene = recordStateModel_->FTUESceneID();
  const bool leadsOn = scene != MivoSceneID::CoverPage && GameGlobalData::HasScene(scene);
  MivoMainController::EnterScene(leadsOn && !IsTutorialOver(*recordStateModel_) ? scene : MivoSceneID::Map);
}

// ---- The dancers

void GameCoverSceneManage::initCharacter() {
  GameGenericSceneBase::initCharacter();
  girl_ = Bring(GameRoleID::Mivo);
  boy_ = Bring(GameRoleID::Vade);
  Arrange();
}

Ref<MivoRoleEntity> GameCoverSceneManage::Bring(GameRoleID roleId) {
  const std::string name = gameGlobalData_->GetRoleConfigID(roleId);
  const Ref<MivoRoleEntity> role = roleControl_->GetOrCreateMainRole(name, name, true);
  if (role != curRole_) GameCreateRoleTool::RestoreLooks(*role, roleId);
  const bool isGirl = GenderOf(roleId) == RoleGender::Female;
  role->Host().Transform().SetLocalAngles({0, isGirl ? -8 : 8, 0});
  if (role->Shadow()) role->Shadow()->EnableFollowFreezeY(0.002f);
  LetDance(*role, roleId);
  return role;
}

void GameCoverSceneManage::LetDance(MivoRoleEntity& role, GameRoleID roleId) {
  const bool isGirl = GenderOf(roleId) == RoleGender::Female;
  const KvAnimation dance = isGirl ? AnimationConfig::DANCE_01 : AnimationConfig::DANCE_01_B;
  const auto again = std::make_shared<KvSceneAnimationData>();
  again->SetStanbyData(dance);
  role.Host().SetActive(true);
  PassTime(role, again, dance);
}

void GameCoverSceneManage::AddListeners() {
  GameGenericSceneBase::AddListeners();
  Listen(tapGestureSignal_, &GameCoverSceneManage::OnTap);
}

void GameCoverSceneManage::OnTap(FingerGesture tap) {
  if (MivoMainController::IsPointerOverUIObject(tap.position)) return;
  for (const auto& dancer : {girl_, boy_}) {
    const Vector3 waist = dancer->Host().Transform().Position() + Vector3(0, kWaist, 0);
    const Vector2 way = (tap.position - Vector2(camera_->WorldToScreen(waist))) / camera_->PixelSize().y;
    if (std::abs(way.x) > kBody.x || std::abs(way.y) > kBody.y) continue;
    dancer->Animation()->Play(dancer == girl_ ? AnimationConfig::DU_JACKET : AnimationConfig::DU_OK_B);
    MivoAudio::PlaySound("sound_effect/gym_04_star_a");
    if (!stars_) stars_ = MivoLoad::Instantiate("effects/reward", Host().Transform());
    stars_->Transform().SetPosition(waist + (waist - camera_->Host().Transform().Position()) * kBehind);
    for (const auto& shower : stars_->FindAll<Particles>()) shower->Play(false);
  }
}

void GameCoverSceneManage::cleanCharacter() {
  for (const auto& dancer : {girl_, boy_}) {
    if (!dancer || dancer == curRole_) continue;
    RestRole(*dancer);
    dancer->Host().SetActive(false);
  }
  GameGenericSceneBase::cleanCharacter();
}

// ---- The page

void GameCoverSceneManage::Arrange() {
  if (!camera_ || !title_ || !picture_ || !corners_ || !girl_ || !boy_) return;
  const Vector2 screen(Screen::Width(), Screen::Height());

  // A narrow screen shows the dancers smaller, rather than without their arms. Their feet stay where they
  // are.
  Transform& eye = camera_->Host().Transform();
  Vector3 view = eye.Position();
  if (fieldOfView_ == 0) fieldOfView_ = camera_->FieldOfView(), eyeHeight_ = view.y;
  const float distance = std::abs(view.z), aspect = screen.x / screen.y;
  const float usual = std::tan(glm::radians(fieldOfView_ / 2)) * distance * aspect;
  const float half = std::max(usual, width_ / 2);
  camera_->SetFieldOfView(glm::degrees(2 * std::atan(half / aspect / distance)));
  view.y = eyeHeight_ * half / usual;
  eye.SetPosition(view);

  // The camera looks back at them.
  const float aside = std::min(0.67f * half, 1.3f);
  girl_->Host().Transform().SetPosition({aside, 0, 0});
  boy_->Host().Transform().SetPosition({-aside, 0, 0});

  const float canvas = Canvas::kHeight * aspect;
  constexpr float kHead = 0.25f;  // half as wide as hair gets, above the title's lower edge
  const float room = (aside - kHead) / half * canvas;
  title_->Transform().SetLocalScale(Vector3(std::min(room / UiRect::Of(*title_)->Width(), 1.0f)));
  picture_->Transform().SetLocalScale(Vector3(std::max(canvas / UiRect::Of(*picture_)->Width(), 1.0f)));

  UiRect* corners = UiRect::Of(*corners_);
  corners->SetAnchorLow(Screen::SafeArea().Low() / screen);
  corners->SetAnchorHigh(Screen::SafeArea().High() / screen);
}

}  // namespace Game
