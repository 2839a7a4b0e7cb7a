#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "studio/motion/MivoTweenBase.h"

namespace Tamsel {

// Shows and hides an object by its tween components: their To value is the shown look, their From value the
// hidden one.
class MivoTweenShowOrHide : public Component {
 public:
  enum class Status { Hided, Appear, Showed, Disappear };
  BOOST_DESCRIBE_NESTED_ENUM(Status, Hided, Appear, Showed, Disappear)

  // Called when all of them have ended, at once when it is so already. A later request takes the place of one
  // that still runs, whose action is then dropped.
  void Show(Callback<> endAction = nullptr) { ShowOrHide(true, std::move(endAction)); }
  void Hide(Callback<> endAction = nullptr) { ShowOrHide(false, std::move(endAction)); }
  void ShowOrHide(bool show, Callback<> endAction = nullptr);
  void Init();

  // At most 32 of them move. Those of the own object, unless the template names others.
  const std::vector<Ref<MivoTweenBase>>& Tweens();
  void RefreshTweens();

  bool IsShowed() const { return status_ == Status::Showed; }
  bool IsHided() const { return status_ == Status::Hided; }

  void OnCreated() override { Init(); }
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void Finish(bool show, const Callback<>& endAction);

  Status status_ = Status::Hided;
  bool showedOnStart_ = false;
  bool showAutomatically_ = false;
  bool isInited_ = false;
  float showTime_ = 0.3f;
  std::vector<Ref<MivoTweenBase>> tweens_;
  int request_ = 0;  // the last one
  int running_ = 0;  // tweens of it
};

}  // namespace Tamsel
