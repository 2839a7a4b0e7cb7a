// Friends vote on a dance: its first seconds run in a window, again as often as they like, and they give it
// one to three stars. Once they have seen it all and voted, the popup goes by itself.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureImage.h"
#include "game/progress/GameVideoData.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

class GameRecordManage;

class GameDanceVideoPopup : public MivoGenericPopupBase {
 public:
  static constexpr int PreviewTime = 15;  // seconds

  // Whose preview it shows, of which record, and where that is drawn.
  void Watch(const Ref<GameRecordManage>& player, const std::shared_ptr<GameVideoData>& record,
             std::shared_ptr<Texture> picture);
  // The dance begins.
  void StartTime();

  void Members(MemberList& list) override;

 protected:
  void OnUnRegister() override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  void EndPreview();
  Routine CountTime();
  void ShowTime(float seconds);
  void Vote(std::size_t count);
  void LeaveSoon();

  Ref<TextureImage> picture_;
  std::vector<Ref<SceneObject>> marks_;  // lit for a vote
  Ref<Image> progressBar_;
  Ref<Label> timeText_;

  Ref<GameRecordManage> player_;
  std::shared_ptr<GameVideoData> record_;
  RoutineHandle counting_;
  std::size_t votes_ = 0;
  bool isSeen_ = false;  // all of it
};

}  // namespace Game
