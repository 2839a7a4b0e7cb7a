#include "game/contest/VSPanelControl.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "studio/MivoAudio.h"
#include "studio/MivoSprite.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {

// ---- VSTeamHeadControl

void VSTeamHeadControl::Members(MemberList& list) {
  Component::Members(list);
  list("bigBG", _bigBG);
  list("smallBG", _smallBG);
  list("myHead", _myHead);
  list("name", _name);
  list("posIndex", _posIndex);
}

void VSTeamHeadControl::SetHeadInfo(GameChallengerData& data) {
  const bool isGirl = data.roleGender == RoleGender::Female;
  if (_bigBG) {
    // The girl's banner is drawn for the left side, the boy's for the right.
    const bool isMirrored = isGirl ? _posIndex == 2 : _posIndex == 1;
    _bigBG->Host().Transform().SetLocalScale({isMirrored ? -1.0f : 1.0f, 1, 1});
    MivoSprite::SetSprite(*_bigBG, isGirl ? "team_02_bg" : "team_01_bg");
  }
  if (_name) _name->SetText(data.challengerName(data.roleGender));
  MivoSprite::SetSprite(*_smallBG, isGirl ? "head_bg_02" : "head_bg_01");
  if (auto head = data.challengerHead(data.roleGender, true)) {
    _myHead->SetSprite(std::move(head));
  } else {
    MivoSprite::SetSprite(*_myHead, isGirl ? "head_02" : "head_01");
  }
  _myHead->UseSpriteSize();
}

// ---- VSPanelControl

void VSPanelControl::Members(MemberList& list) {
  Component::Members(list);
  list("myHead", _myHead);
  list("opponentHead", _opponentHead);
  list("letterV", _letterV);
  list("letterS", _letterS);
  list("letterBG", _letterBG);
}

void VSPanelControl::ShowCountry(GameChallengerData& myData, GameChallengerData& opponentData) {
  _myHead->SetHeadInfo(myData);
  _opponentHead->SetHeadInfo(opponentData);
  Run(Play());
}

void VSPanelControl::SetShown(bool areHeadsShown, bool areLettersShown) {
  _myHead->Host().SetActive(areHeadsShown);
  _opponentHead->Host().SetActive(areHeadsShown);
  for (const auto& letter : {_letterV, _letterS, _letterBG}) letter->SetActive(areLettersShown);
}

Routine VSPanelControl::Play() {
  const auto move = [this](float x, float time, Ease ease) {
    Tween::MoveLocalX(_myHead->Host(), -x, time).Ease(ease);
    Tween::MoveLocalX(_opponentHead->Host(), x, time).Ease(ease);
  };
  SetShown(true, false);
  MivoAudio::PlaySound("sound_effect/screen_goes_down");
  MivoTransformExtensions::SetLocal_X(_myHead->Host().Transform(), -1100);
  MivoTransformExtensions::SetLocal_X(_opponentHead->Host().Transform(), 1100);
  move(120, 0.6f, Ease::QuintIn);
  MivoAudio::PlaySound("sound_effect/heads_of_boys_and_girls_colliding");
  co_await Seconds(0.6f);

  move(300, 0.4f, Ease::QuintOut);
  co_await Seconds(0.8f);

  SetShown(true, true);
  const auto fall = [](const Ref<SceneObject>& letter, float from, float to) {
    MivoTransformExtensions::SetLocal_Y(letter->Transform(), from);
    Tween::MoveLocalY(letter, to, 0.6f).Ease(Ease::BounceOut);
  };
  fall(_letterV, 600, 22);
  fall(_letterS, -600, -28);
  MivoAudio::PlaySound("sound_effect/vs");
  co_await Seconds(1.8f);
  SetShown(false, false);
}

// ---- TurnPanelControl

void TurnPanelControl::Members(MemberList& list) {
  Component::Members(list);
  list("turnName", turnName);
  list("who", who_);
}

void TurnPanelControl::Play(const std::string& name, GameChallengerData& who) {
  who_->SetHeadInfo(who);
  turnName->SetText(name);
  turnName->Host().Transform().SetLocalScale(Vector3(2));
  Tween::Scale(turnName->Host(), Vector3(1), 0.3f).Ease(Ease::CircIn);
  MivoAudio::PlayOnTarget(Host(), MivoAudioID::Button_Click_06);
}

}  // namespace Game
