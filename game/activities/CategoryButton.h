// A category above the list of an activity: the base for dress-up and makeup. The chosen one looks different,
// and is no button. Some open with a video first.
//
// Its template names "mainImage" and "categoryIcon", and has a GameButtonStateControl below it.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "game/common/GameButtonStateControl.h"
#include "game/progress/SmallStateModels.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

class CategoryButton : public MivoUINormalButton {
 public:
  // Whether the whole category opens with a video.
  void InitLockState(bool needRV);

  bool IsTouchEnabled() const override { return !isSelect_ && MivoUINormalButton::IsTouchEnabled(); }
  void OnClick() override;
  void Members(MemberList& list) override;

 protected:
  // By which the record of what videos have opened knows it.
  virtual std::string CategoryName() const = 0;
  // It was tapped while it is open, or a video has opened it: tells all who follow the choice.
  virtual void OnChosen() = 0;
  void Select(bool isSelect);

  Ref<Image> categoryIcon_;
  Ref<Image> chosenBackground_;  // in place of the main image

 private:
  Inject<CategoryRVStateModel> rvStateModel_{this};

  bool isSelect_ = false;
  Ref<GameButtonStateControl> buttonState_;
  Colour selectedColour_{1, 1, 1, 1};  // of the icon, while it is chosen
};

}  // namespace Game
