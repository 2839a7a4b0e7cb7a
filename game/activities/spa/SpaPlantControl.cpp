#include "game/activities/spa/SpaPlantControl.h"

#include <glm/geometric.hpp>

#include "engine/core/Members.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "game/activities/spa/GameSpaNozzleItemView.h"
#include "game/activities/spa/Glide.h"
#include "game/activities/spa/SpaDragButton.h"
#include "game/activities/spa/SpaPasteButton.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"

namespace Game {
namespace {

constexpr float kSwingTime = 0.3f;  // for the whole way

}  // namespace

void SpaPlantControl::Members(MemberList& list) {
  GameView::Members(list);
  list("showOffset", showOffset_);
  list("mask", mask_);
  list("nozzle", nozzle_);
  list("dragRoot", dragRoot_);
  list("face", face_);
  list("wayOn", wayOn_);
}

void SpaPlantControl::OnRegister() {
  GameView::OnRegister();
  hidePos_ = Host().Transform().LocalPosition();
  showPos_ = hidePos_ + showOffset_;
}

void SpaPlantControl::AddListeners() {
  GameView::AddListeners();
  Listen(categorySignal_, &SpaPlantControl::OnCategoryClick);
}

void SpaPlantControl::OnCategoryClick(SpaCategory category) {
  if (category == curCategory_ && !isUsedUp_) return;
  curCategory_ = category;
  isUsedUp_ = false;
  leaving_.Raise();
  leaving_.Clear();
  std::string name = SpaCategoryExtensions::GetPlantName(category);
  if (!name.empty() && !gameGlobalData_->CurRoleIsGirl()) name += "_boy";
  Stop(switch_);
  switch_ = Run(SwitchPlant(name));
}

// Each move runs by itself, so that it comes to its end when this is replaced.
Routine SpaPlantControl::SwitchPlant(std::string name) {
  while (isMoving_) co_await NextFrame();
  if (mask_) mask_->SetActive(true);
  co_await Run(MoveTo(hidePos_));
  if (plant_) Destroy(plant_);
  plant_ = nullptr;
  if (!name.empty()) {
    plant_ = MivoLoad::Instantiate(name, Host().Transform());
    co_await Run(MoveTo(showPos_));
  }
  if (mask_) mask_->SetActive(false);
}

void SpaPlantControl::Hide() {
  isUsedUp_ = true;
  if (mask_) mask_->SetActive(true);
  Run(MoveTo(hidePos_));
}

Routine SpaPlantControl::MoveTo(Vector3 position) {
  while (isMoving_) co_await NextFrame();
  isMoving_ = true;
  co_await Seconds(Glide(Host(), position, kSwingTime / glm::length(showOffset_)));
  isMoving_ = false;
}

// Like the face, it keeps its distance from the middle of the screen.
void SpaPlantControl::LayOnFace(SceneObject& thing) const {
  thing.SetParent(Beside().Host());
  UiRect::Of(thing)->HangOn(Vector2(0.5f));
}

Vector3 SpaPlantControl::OnFace(const Transform& parent, Vector3 placeWithoutNotch) const {
  const Transform &screen = Canvas::Above(Host())->Host().Transform(),
                  &safeArea = Beside().Host().Parent()->Transform();
  return placeWithoutNotch + parent.ToLocal(screen.Position()) - parent.ToLocal(safeArea.Position());
}

// ---- Its hint

void SpaPlantControl::OnFrame() {
  std::erase_if(toTake_, [](const auto& way) {
    const auto& [thing, slot] = way;
    return !thing || thing->IsBelow(slot->Host());
  });
  const bool hasTool = !toTake_.empty() || (isUsedUp_ ? nozzle_->IsOut() : static_cast<bool>(plant_));
  // Once all steps are done, another hand points at the way on: tools may be used again, but nobody has to.
  const bool isBusy = isMoving_ || !hasTool || (wayOn_ && wayOn_->Active());
  restGuide_.OnFrame(isBusy, nullptr, [this](KvGuideManager& guide) { ShowWay(guide); });
}

void SpaPlantControl::ShowWay(KvGuideManager& guide) const {
  if (!toTake_.empty()) {
    const auto& [thing, slot] = toTake_.front();
    return guide.PlayDrag(thing->Transform().Position(), slot->Position(), true);
  }
  if (isUsedUp_) {
    const Vector3 shower = KvTool::GetSceneToUIWorldPos(nozzle_->Host().Transform().Position());
    return guide.PlayDrag(shower, face_->Position(), true);
  }
  const auto next =
      FirstWhere(plant_->FindAll<SpaDragButton>(), [](const auto& tool) { return tool.IsWanted(); });
  const auto leadToFace = [&](const SceneObject& thing) {
    guide.PlayDrag(thing.Transform().Position(), face_->Position(), true);
  };
  if (next) return leadToFace(next->Host());
  const auto slice = plant_->Find<SpaPasteButton>();
  if (slice && slice->CanTouch()) leadToFace(slice->Host());
}

}  // namespace Game
