// Makes up a character's face: the player chooses a category and an item of it, and touches the face. A scene
// derives its own control, which adds sounds, particles and what the makeup is worth.
//
// Categories that work on the same texture of the face share an executor, and each has a layer there.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "characters/MivoMakeupControlExecutor.h"
#include "characters/MivoMakeupSignals.h"
#include "scenes-ui/GameView.h"

namespace Tamsel {

class MivoRoleBody;

class MivoMakeupControl : public GameView {
 public:
  using Executor = std::shared_ptr<MivoMakeupControlExecutorBase>;

  // Gets the category and number of an item that was painted, such as "Lipstick_3".
  Callback<std::string> OnPaintCallback;

  // For a character that is complete.
  virtual void Init(const MivoRoleBody& roleBody);
  // Lets the character go. What is on its face stays.
  void Clear();

  // A point of a stroke, and its end, without effects and without word to anybody. False when nothing was
  // left on the face.
  bool OnPaint(Vector2 screenPosition) { return executor_ && executor_->OnPaint(screenPosition); }
  bool OnPaintEnd() { return executor_ && executor_->OnPaintEnd(); }

  // None chooses nothing. Each choice of a category takes the item back.
  void SetCategoryData(const std::shared_ptr<MivoMakeupCategoryData>& category);
  void SetItemData(const std::shared_ptr<MivoMakeupItemData>& item);
  const std::shared_ptr<MivoMakeupCategoryData>& CurrCategoryData() const { return category_; }
  const std::shared_ptr<MivoMakeupItemData>& CurrItemData() const { return item_; }
  // Of the current category; none without one.
  const Executor& CurrControlExecutor() const { return executor_; }
  const std::map<MivoMakeupPaintLayer, Executor>& ControlExecutorDic() const { return executors_; }

 protected:
  void AddListeners() override;

  virtual void OnClear(MivoMakeupCategory category);
  virtual void PlayFaceEffect() {}
  virtual void PlayPaintEffect() {}
  virtual void PlayPaintEndEffect() {}
  // None for a category that dresses or colours instead.
  virtual Executor CreateExecutor(const MivoMakeupCategoryData& category, const MivoRoleBody& roleBody);

  Inject<IMivoMakeupData> makeupData_{this};

 private:
  void OnPaint(Vector2 screenPosition, MivoMakeupCategory category);
  void OnPaintEnd(MivoMakeupCategory category);

  Inject<MivoMakeupPaintSignal> makeupPaintSignal_{this};
  Inject<MivoMakeupPaintEndSignal> makeupPaintEndSignal_{this};
  Inject<MakeupClearSignal> makeupClearSignal_{this};
  std::map<MivoMakeupPaintLayer, Executor> executors_;
  Executor executor_;
  std::shared_ptr<MivoMakeupCategoryData> category_;
  std::shared_ptr<MivoMakeupItemData> item_;
};

}  // namespace Tamsel
