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
  recordManager_ =
      MivoLoad::InstantiateOrCreate<GameRecordManage>("ModulObject/recordViedoModule", Host().Transform());
  BindValue<GameRecordManage>(recordManager_);
}

void GameVideoModul::CleanObjects() {
  KvTool::DestroySceneObject(recordManager_);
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
  list("name", nameText_);
  list("new", newTip_);
  list("picture", recordVideoImage_);
  list("playButton", playButton_);
  list("deleteButton", deleteButton_);
}

void MapVideoItem::Init(std::shared_ptr<GameVideoData> data, int index) {
  videoData_ = std::move(data);
  ResetIndex(index);
  newTip_->SetActive(videoData_ && videoData_->m_NewVideo);
  playButton_->Host().SetActive(videoData_ != nullptr);
  playButton_->playClick = {this, &MapVideoItem::OnVideoPlayButton};
  deleteButton_->deleteClick = {this, &MapVideoItem::OnDeleteButton};
}

void MapVideoItem::ResetIndex(int index) {
  index_ = index;
  std::string text = MivoLocalization::Get("txt_map_performance");
  const std::size_t place = text.find("XX");
  if (place != std::string::npos) text.replace(place, 2, std::to_string(index));
  nameText_->SetText(text);
}

void MapVideoItem::LoadSaveImage() {
  const std::string name = videoData_ ? videoData_->m_VideoImagePath.value_or("") : "";
  const std::string file = name.empty() ? "" : KvShot::GetTexturePersistentDataPath(name);
  if (file.empty()) return;
  const auto picture = KvTool::GetSprite(file, false);
  if (!picture) return Log::Error("There is no picture \"" + name + "\"");
  // The list keeps all of them in memory.
  const Texture& whole = *picture->Texture();
  const auto texture =
      KvShot::ScaleTexture(whole, kPictureWidth, whole.Height() * kPictureWidth / whole.Width());
  texture->DropPixels();
  const UiRect& frame = *UiRect::Of(recordVideoImage_->Host());
  recordVideoImage_->SetTexture(texture);
  recordVideoImage_->SetPart(KvTool::AutoAdaptImage({frame.Width(), frame.Height()}, *texture));
  recordVideoImage_->Host().SetActive(true);
}

void MapVideoItem::OnVideoPlayButton() {
  recordManage_->ShowVideo(videoData_);
  SavePlayStatus();
}

void MapVideoItem::SavePlayStatus() {
  if (!std::exchange(videoData_->m_NewVideo, false)) return;
  newTip_->SetActive(false);
  videoModel_->UpdateMyVideo(ToJson(*videoData_), index_ - 1);
}

// ---- MapVideoControl

void MapVideoControl::AddListeners() {
  MivoGenericPopupBase::AddListeners();
  recordManage_->RecordVideoPlay.Add(this, &MapVideoControl::GiveWay);
  recordManage_->RecordVideoFinish.Add(this, &MapVideoControl::ComeBack);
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
  scrollControl_ = Host().Find<MivoScrollControl>(Scope::All);
  MivoGenericPopupBase::OnStarted();
  Run(ShowItems());
}

// ---- The list

Routine MapVideoControl::ShowItems() {
  InitItems();
  const Ref<SceneObject> grid = scrollControl_->GridGroup()->Host();
  grid->Transform().SetLocalPosition({UiRect::Of(scrollControl_->Host())->Width(), 0, 0});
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
  const Ref<SceneObject> grid = scrollControl_->GridGroup()->Host();
  const float free = UiRect::Of(scrollControl_->Host())->Width() - UiRect::Of(*grid)->Width();
  const Ref<ScrollView>& window = scrollControl_->ScrollRect();
  window->SetEnabled(false);
  const Tween slide = Tween::MoveLocalX(grid, std::max(free / 2, 0.0f), kSlideTime).RealTime();
  if (free <= 0) slide.OnEnd([window] { window->SetEnabled(true); });
}

void MapVideoControl::InitItems() {
  const Ref<Transform> grid = scrollControl_->GridGroup()->Host().Transform();
  const std::vector<std::string>& records = videoRecordModel_->MyRecordVideoList();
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
  scrollControl_->InitSize();
}

void MapVideoControl::OnDelete(Ref<MapVideoItem> item) {
  videoRecordModel_->RemoveMyRankVideo(item->Index() - 1);
  Destroy(item->Host());
  Run(AfterDelete());
}

Routine MapVideoControl::AfterDelete() {
  co_await NextFrame();
  const auto items = scrollControl_->GridGroup()->Host().FindAll<MapVideoItem>();
  int number = static_cast<int>(items.size());
  for (const auto& item : items) item->ResetIndex(number--);
  scrollControl_->UpdateGridNoAnction();
  if (items.empty()) SlideIn();
}

// ---- VideoDataExtensions

int VideoDataExtensions::GetFansNum(const LikesBase& likeBase) {
  const TimeSpan age = DateTime::Now() - KvTool::StringConverToDateTime(likeBase.savetime.value_or(""));
  const double hours = std::max(age.TotalHours(), 0.0);
  return likeBase.baseLikeNum + static_cast<int>(std::pow(hours, 0.25) * likeBase.baseFactore);
}

}  // namespace Game
