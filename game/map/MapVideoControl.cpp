#include "game/map/MapVideoControl.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "game/contest/GameRecordManage.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/objects/KvTool.h"
#include "studio/pictures/KvShot.h"
#include "studio/resources/MivoLoad.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr int kFreePlaces = 2;  // at the end of the list: there is room for more
constexpr int kReserve = 3;     // items that are there on either side of the window
constexpr int kEdge = 14;       // between the list's ends and its items
constexpr float kListSlideTime = 0.3f;
// The crew dances in the middle of the picture, low enough that its sky can go. Two stand further apart.
constexpr float kNear = 0.76f, kNearTwo = 0.92f, kBelow = 0.05f;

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

// As the list comes in, bins pass below fingers that mean a picture. These may lift when it stands already.
void DeleteVideoButton::OnPointerDown(const PointerEvent& event) {
  const auto list = Host().FindAbove<MapVideoControl>();
  handleClick = !list || list->HasCome();
  if (handleClick) MivoUINormalButton::OnPointerDown(event);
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
  // Several are in memory at a time.
  const auto texture = KvShot::NoWiderThan(GameVideoData::kPictureWidth, picture->Texture());
  texture->DropPixels();
  const UiRect& frame = *UiRect::Of(recordVideoImage_->Host());
  recordVideoImage_->SetTexture(texture);
  const Rect part = KvTool::AutoAdaptImage({frame.Width(), frame.Height()}, *texture);
  const float near = videoData_->MyTeamRoleDatas.size() == 1 ? kNearTwo : kNear;
  recordVideoImage_->SetPart({part.x + part.width * (1 - near) / 2, part.y + part.height * kBelow,
                              part.width * near, part.height * near});
  recordVideoImage_->Host().SetActive(true);
}

void MapVideoItem::DeletePictures() const {
  if (!videoData_) return;
  std::vector<std::string> names{videoData_->m_VideoImagePath.value_or("")};
  for (const auto& leader : {videoData_->m_CurCharacterData, videoData_->OpponentCharacterData}) {
    if (leader) names.push_back(leader->headpicPath);
  }
  // In old albums two may share one, from when a clock was set back between them.
  const auto isShared = [this](const std::string& name) {
    return std::ranges::any_of(videoModel_->MyRecordVideoList(), [&name](const std::string& other) {
      return other.find('"' + name + '"') != std::string::npos;
    });
  };
  for (const std::string& name : names) {
    if (!name.empty() && !isShared(name)) KvShot::DeleteTextureInPersistentDataPath(name);
  }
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
  if (buttonName == "FirstVideo") GameChallengeControl::Instance()->FollowNext();
}

void MapVideoControl::GiveWay() {
  if (recordManage_->IsPreview()) return;  // it is a popup, too
  canvas_ = Canvas::Above(Host());
  if (canvas_) canvas_->SetEnabled(false);
}

void MapVideoControl::ComeBack() {
  if (!canvas_) return;
  canvas_->SetEnabled(true);
  canvas_ = nullptr;
  // Whoever taps about would land on the next film, and there may be a bin where somebody taps on.
  startTime_ = Time::Real();
  Pointers::LetPlayerLook();
  Pointers::LetFingerStop();
}

void MapVideoControl::OnStarted() {
  scrollControl_ = Host().Find<MivoScrollControl>(Scope::All);
  MivoGenericPopupBase::OnStarted();
  startTime_ = Time::Real();
  Run(ShowItems());
}

bool MapVideoControl::HasCome() const {
  constexpr double kAimTime = 0.4;
  return Time::Real() >= startTime_ + normalAniTime_ + kAimTime;
}

// ---- The list

Routine MapVideoControl::ShowItems() {
  InitItems();
  const Ref<SceneObject> grid = scrollControl_->GridGroup()->Host();
  grid->Transform().SetLocalPosition({UiRect::Of(scrollControl_->Host())->Width(), 0, 0});
  co_await NextFrame();
  SlideIn();
}

// A list that is shorter than its window stays in the middle.
void MapVideoControl::SlideIn() {
  const Ref<SceneObject> grid = scrollControl_->GridGroup()->Host();
  const float free = UiRect::Of(scrollControl_->Host())->Width() - UiRect::Of(*grid)->Width();
  const Ref<ScrollView>& window = scrollControl_->ScrollRect();
  window->SetEnabled(false);
  const Tween slide = Tween::MoveLocalX(grid, std::max(free / 2, 0.0f), kListSlideTime).RealTime();
  if (free <= 0) slide.OnEnd([window] { window->SetEnabled(true); });
}

void MapVideoControl::InitItems() {
  if (RecordCount() == 0) {
    MivoLoad::Instantiate("map_video_first", scrollControl_->GridGroup()->Host().Transform());
    scrollControl_->InitSize();
  } else {
    FillNearWindow();
  }
}

int MapVideoControl::PlaceCount() const {
  return RecordCount() == 0 ? 0 : RecordCount() + kFreePlaces;
}

MapVideoControl::Places MapVideoControl::NearWindow() const {
  const GridLayout& grid = *scrollControl_->GridGroup();
  const float step = grid.CellSize().x + grid.Spacing().x;
  const float left = -grid.Host().Transform().LocalPosition().x;
  const float right = left + UiRect::Of(scrollControl_->Host())->Width();
  const auto place = [&](float x) { return static_cast<int>(std::floor(x / step)); };
  return {std::clamp(place(left) - kReserve, 0, PlaceCount()),
          std::clamp(place(right) + 1 + kReserve, 0, PlaceCount())};
}

void MapVideoControl::OnFrame() {
  FillNearWindow();
  LoadNextPicture();
}

void MapVideoControl::FillNearWindow() {
  const auto end = [this] { return firstPlace_ + static_cast<int>(items_.size()); };
  Places near = NearWindow();
  // A finger may hold an item that it has pushed out of sight.
  if (scrollControl_->InDrag) near = {std::min(near.first, firstPlace_), std::max(near.end, end())};
  if (near.first == firstPlace_ && near.end == end()) return;
  while (!items_.empty() && firstPlace_ < near.first) {
    Destroy(items_.front());
    items_.pop_front();
    ++firstPlace_;
  }
  while (!items_.empty() && end() > near.end) {
    Destroy(items_.back());
    items_.pop_back();
  }
  if (items_.empty()) firstPlace_ = near.first;
  while (firstPlace_ > near.first) {
    items_.push_front(CreateItem(--firstPlace_));
    items_.front()->SetSiblingIndex(0);
  }
  while (end() < near.end) items_.push_back(CreateItem(end()));

  // The grid keeps the room of all the others free.
  GridLayout& grid = *scrollControl_->GridGroup();
  const int step = static_cast<int>(grid.CellSize().x + grid.Spacing().x);
  Edges padding = grid.Padding();
  padding.left = kEdge + firstPlace_ * step;
  padding.right = kEdge + (PlaceCount() - end()) * step;
  grid.SetPadding(padding);
  scrollControl_->InitSize();
  static_cast<Layout&>(grid).Arrange();  // it is off while a finger moves the list
}

Ref<SceneObject> MapVideoControl::CreateItem(int place) {
  const Ref<Transform> grid = scrollControl_->GridGroup()->Host().Transform();
  const int number = RecordCount() - place;
  if (number <= 0) return MivoLoad::Instantiate("map_video_empty", grid);
  const auto record =
      FromJson<GameVideoData>(videoRecordModel_->MyRecordVideoList()[static_cast<std::size_t>(number - 1)]);
  if (!record) Log::Error("Record " + std::to_string(number) + " cannot be read: " + record.error);
  const auto item = MivoLoad::Instantiate<MapVideoItem>("map_video_item", grid);
  item->Init(record.record, number);
  item->OnDeleteItem = {this, &MapVideoControl::OnDelete};
  withoutPicture_.push_back(item);
  return item->Host();
}

// One a frame: each takes a while.
void MapVideoControl::LoadNextPicture() {
  while (!withoutPicture_.empty()) {
    const Ref<MapVideoItem> item = withoutPicture_.front();
    withoutPicture_.pop_front();
    if (item) return item->LoadSaveImage();
  }
}

void MapVideoControl::OnDelete(Ref<MapVideoItem> item) {
  Pointers::LetFingerStop();  // the next one comes up, and a second tap would throw that away, too
  videoRecordModel_->RemoveMyRankVideo(item->Index() - 1);
  item->DeletePictures();
  std::erase(items_, Ref<SceneObject>(item->Host()));
  Destroy(item->Host());
  if (RecordCount() == 0) {
    for (const auto& place : items_) Destroy(place);
    items_.clear();
    InitItems();
    SlideIn();
    return;
  }
  int number = RecordCount() - firstPlace_;
  for (const auto& place : items_) {
    if (const auto other = place->Get<MapVideoItem>()) other->ResetIndex(number--);
  }
  FillNearWindow();
}

// ---- VideoDataExtensions

int VideoDataExtensions::GetFansNum(const LikesBase& likeBase) {
  const TimeSpan age = DateTime::Now() - KvTool::StringConverToDateTime(likeBase.savetime.value_or(""));
  const double hours = std::max(age.TotalHours(), 0.0);
  return likeBase.baseLikeNum + static_cast<int>(std::pow(hours, 0.25) * likeBase.baseFactore);
}

}  // namespace Game
