#include "game/common/DebugItem.h"

#include "engine/core/Members.h"
#include "studio/pictures/MivoSprite.h"

namespace Game {

void DebugItem::Members(MemberList& list) {
  GameView::Members(list);
  list("flag", flag_);
  list("score", score_);
  list("group", group_);
  list("code", code_);
}

void DebugItem::SetData(const std::string& flagName, int score, const std::string& countryGroup) {
  MivoSprite::SetSprite(*flag_, flagName, true);
  score_->SetText("+" + std::to_string(score));
  group_->SetText(countryGroup);
  code_->SetText(flagName);
}

}  // namespace Game
