// The player's battles on record, as a list of pictures: the newest one first. Each can be watched again, or
// thrown away. There may be hundreds: only what lies near the list's window is there.
#pragma once

#include <deque>

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureImage.h"
#include "game/progress/GameVideoRecordModel.h"
#include "studio/modules/MivoModuleBase.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/widgets/MivoScrollDragButton.h"

namespace Game {

class GameRecordManage;
struct GameVideoData;
struct LikesBase;

// Shows battles on record for as long as it is there.
class GameVideoModul : public MivoModuleBase {
 protected:
  void InitObjects() override;
  void CleanObjects() override;

 private:
  Ref<GameRecordManage> recordManager_;
};

class VideoPlayButton : public MivoUINormalButton {
 public:
  Callback<> playClick;
  void OnClick() override;
};

class DeleteVideoButton : public MivoUINormalButton {
 public:
  Callback<> deleteClick;
  void OnPointerDown(const PointerEvent& event) override;
  void OnClick() override;
};

class MapVideoItem : public MivoScrollDragButton {
 public:
  Callback<Ref<MapVideoItem>> OnDeleteItem;

  // The record's place in the store counts from 0, the index from 1. Without data it cannot be watched.
  void Init(std::shared_ptr<GameVideoData> data, int index);
  int Index() const { return index_; }
  void ResetIndex(int index);
  void LoadSaveImage();
  // From the disk, once the record is gone. What another record shows, too, stays.
  void DeletePictures() const;

  void Members(MemberList& list) override;

 private:
  void OnVideoPlayButton();
  void OnDeleteButton() { OnDeleteItem(this); }
  void SavePlayStatus();

  Inject<GameRecordManage> recordManage_{this};
  Inject<GameVideoRecordModel> videoModel_{this};

  Ref<Label> nameText_;
  Ref<SceneObject> newTip_;  // it was never watched
  Ref<TextureImage> recordVideoImage_;
  Ref<VideoPlayButton> playButton_;
  Ref<DeleteVideoButton> deleteButton_;
  std::shared_ptr<GameVideoData> videoData_;
  int index_ = 0;
};

class MapVideoControl : public MivoGenericPopupBase {
 public:
  // The list stands, and has stood for as long as a finger takes from a look at something in it.
  bool HasCome() const;

  void OnStarted() override;
  void OnFrame() override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  // Places are counted from the left.
  struct Places {
    int first = 0, end = 0;
  };
  int RecordCount() const { return static_cast<int>(videoRecordModel_->MyRecordVideoList().size()); }
  int PlaceCount() const;
  Places NearWindow() const;

  Routine ShowItems();
  void InitItems();
  void FillNearWindow();
  Ref<SceneObject> CreateItem(int place);
  void LoadNextPicture();
  void SlideIn();
  void OnDelete(Ref<MapVideoItem> item);
  // A replay takes the whole screen, also that of popups.
  void GiveWay();
  void ComeBack();

  Inject<GameRecordManage> recordManage_{this};
  Inject<GameVideoRecordModel> videoRecordModel_{this};

  Ref<MivoScrollControl> scrollControl_;
  double startTime_ = 0;
  int firstPlace_ = 0;
  std::deque<Ref<SceneObject>> items_;  // from the first place on
  std::deque<Ref<MapVideoItem>> withoutPicture_;
  Ref<Canvas> canvas_;  // of all popups, while it is switched off
};

class VideoDataExtensions {
 public:
  // The likes that a record has by now.
  static int GetFansNum(const LikesBase& likeBase);
};

}  // namespace Game
