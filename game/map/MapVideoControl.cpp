#include "game/map/MapVideoControl.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/contest/GameRecordManage.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/KvShot.h"
#include "studio/KvTool.h"
#include "studio/MivoLoad.h"
#include "studio/MivoLocalization.h"

namespace Game {
namespace {

constexpr int kFreePlaces = 2;  // at the end of the list: there is room for more
constexpr float kSlideTime = 0.3f;
constexpr int kPictureWidth = 496;  // pixels: twice the frame

}  // namespace

// ---- GameVideoModul

void GameVideoModul::InitObjects() {
  MivoModuleBase::InitObjects();
  recordManager =
      MivoLoad::InstantiateOrCreate<GameRecordManage>("ModulObject/recordViedoModule", Host().Transform());
  BindValue<GameRecordManage>(recordManager);
}

void GameVideoModul::CleanObjects() {
  Unbind<GameRecordManage>();
  KvTool::DestroySceneObject(recordManager);
  MivoModuleBase::CleanObjects();
}

// ---- Buttons

void VideoPlayButton::OnClick() {
  MivoUINormalButton::OnClick();
  playClick();
}

void DeleteVideoButton::OnClick() {
  MivoUINormalButton::OnClick();
  deleteClick();
}

// ---- MapVideoItem

void MapVideoItem::Members(MemberList& list) {
  MivoScrollDragButton::Members(list);
  list("name", m_NameText);
  list("new", m_NewTip);
  list("picture", m_RecordVideoImage);
  list("playButton", m_PlayButton);
  list("deleteButton", m_DeleteButton);
}

void MapVideoItem::Init(std::shared_ptr<GameVideoData> data, int index) {
  videoData = std::move(data);
  ResetIndex(index);
  m_NewTip->SetActive(videoData && videoData->m_NewVideo);
  m_PlayButton->Host().SetActive(videoData != nullptr);
  m_PlayButton->playClick = {this, &MapVideoItem::OnVideoPlayButton};
  m_DeleteButton->deleteClick = {this, &MapVideoItem::OnDeleteButton};
}

void MapVideoItem::ResetIndex(int index) {
  m_Index = index;
  std::string text = MivoLocalization::Get("txt_map_performance");
  const std::size_t place = text.find("XX");
  if (place != std::string::npos) text.replace(place, 2, std::to_string(index));
  m_NameText->SetText(text);
}

void MapVideoItem::LoadSaveImage() {
  const std::string name = videoData ? videoData->m_VideoImagePath.value_or("") : "";
  const std::string file = name.empty() ? "" : KvShot::GetTexturePersistentDataPath(name);
  if (file.empty()) return;
  const auto picture = KvTool::GetSprite(file, false);
  if (!picture) return Log::Error("There is no picture \"" + name + "\"");
  // The list keeps all of them in memory.
  const Texture& whole = *picture->Texture();
  const auto texture =
      KvShot::ScaleTexture(whole, kPictureWidth, whole.Height() * kPictureWidth / whole.Width());
  texture->DropPixels();
  const UiRect& frame = *UiRect::Of(m_RecordVideoImage->Host());
  m_RecordVideoImage->SetTexture(texture);
  m_RecordVideoImage->SetPart(KvTool::AutoAdaptImage({frame.Width(), frame.Height()}, *texture));
  m_RecordVideoImage->Host().SetActive(true);
}

void MapVideoItem::OnVideoPlayButton() {
  recordManage->ShowVideo(videoData);
  SavePlayStatus();
}

void MapVideoItem::SavePlayStatus() {
  if (!std::exchange(videoData->m_NewVideo, false)) return;
  m_NewTip->SetActive(false);
  videoModel->UpdateMyVideo(ToJson(*videoData), m_Index - 1);
}

// ---- MapVideoControl

void MapVideoControl::AddListeners() {
  MivoGenericPopupBase::AddListeners();
  recordManage->RecordVideoPlay.Add(this, &MapVideoControl::GiveWay);
  recordManage->RecordVideoFinish.Add(this, &MapVideoControl::ComeBack);
}

void MapVideoControl::RemoveListeners() {
  ComeBack();
  MivoGenericPopupBase::RemoveListeners();
}

// An empty list shows the way to the first record.
void MapVideoControl::OnButtonClickWithButtonName(const std::string& buttonName) {
  if (buttonName != "FirstVideo") return;
  const auto challenges = GameChallengeControl::Instance();
  const auto next = challenges->ChallengeDatas().front();
  challenges->SetChallengeData(next);
  GameChallengeControl::Follow(*next, "Contest");
}

void MapVideoControl::GiveWay() {
  canvas_ = Canvas::Above(Host());
  if (canvas_) canvas_->SetEnabled(false);
}

void MapVideoControl::ComeBack() {
  if (canvas_) canvas_->SetEnabled(true);
  canvas_ = nullptr;
}

void MapVideoControl::OnStarted() {
  m_ScrollControl = Host().Find<MivoScrollControl>(Scope::All);
  MivoGenericPopupBase::OnStarted();
  Run(ShowItems());
}

// ---- The list

Routine MapVideoControl::ShowItems() {
  InitItems();
  const Ref<SceneObject> grid = m_ScrollControl->GridGroup()->Host();
  grid->Transform().SetLocalPosition({UiRect::Of(m_ScrollControl->Host())->Width(), 0, 0});
  co_await NextFrame();
  SlideIn();
  // One at a time: there may be very many.
  for (const auto& item : grid->FindAll<MapVideoItem>()) {
    if (item) item->LoadSaveImage();
    co_await NextFrame();
  }
}

// A list that is shorter than its window stays in the middle.
void MapVideoControl::SlideIn() {
  const Ref<SceneObject> grid = m_ScrollControl->GridGroup()->Host();
  const float free = UiRect::Of(m_ScrollControl->Host())->Width() - UiRect::Of(*grid)->Width();
  const Ref<ScrollView>& window = m_ScrollControl->ScrollRect();
  window->SetEnabled(false);
  const Tween slide = Tween::MoveLocalX(grid, std::max(free / 2, 0.0f), kSlideTime).RealTime();
  if (free <= 0) slide.OnEnd([window] { window->SetEnabled(true); });
}

void MapVideoControl::InitItems() {
  const Ref<Transform> grid = m_ScrollControl->GridGroup()->Host().Transform();
  const std::vector<std::string>& records = videoRecordModel->MyRecordVideoList();
  for (int number = static_cast<int>(records.size()); number > 0; --number) {
    const auto record = FromJson<GameVideoData>(records[static_cast<std::size_t>(number - 1)]);
    if (!record) Log::Error("Record " + std::to_string(number) + " cannot be read: " + record.error);
    const auto item = MivoLoad::Instantiate<MapVideoItem>("map_video_item", grid);
    item->Init(record.record, number);
    item->OnDeleteItem = {this, &MapVideoControl::OnDelete};
  }
  if (records.empty()) {
    MivoLoad::Instantiate("map_video_first", grid);
  } else {
    for (int i = 0; i < kFreePlaces; ++i) MivoLoad::Instantiate("map_video_empty", grid);
  }
  m_ScrollControl->InitSize();
}

void MapVideoControl::OnDelete(Ref<MapVideoItem> item) {
  videoRecordModel->RemoveMyRankVideo(item->Index() - 1);
  Destroy(item->Host());
  Run(AfterDelete());
}

Routine MapVideoControl::AfterDelete() {
  co_await NextFrame();
  const auto items = m_ScrollControl->GridGroup()->Host().FindAll<MapVideoItem>();
  int number = static_cast<int>(items.size());
  for (const auto& item : items) item->ResetIndex(number--);
  m_ScrollControl->UpdateGridNoAnction();
  if (items.empty()) SlideIn();
}

// ---- VideoDataExtensions

int VideoDataExtensions::GetFansNum(const LikesBase& likeBase) {
  const TimeSpan age = DateTime::Now() - KvTool::StringConverToDateTime(likeBase.savetime.value_or(""));
  const double hours = std::max(age.TotalHours(), 0.0);
  return likeBase.baseLikeNum + static_cast<int>(std::pow(hours, 0.25) * likeBase.baseFactore);
}

}  // namespace Game
