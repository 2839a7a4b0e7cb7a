// Where the game begins: a component of the start-up scene. It makes the application object, lets those who
// must prepare something first do so, starts the application and opens the first scene of the game.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "kernel/GameApplication.h"

namespace Orvane {

class SplashScreen;

// Prepares what the application needs for its start. On the initialiser's object or below it.
class IApplicationPreInit : public virtual IService {
 public:
  // With whether it went well. Once, during Init or later.
  virtual Event<bool>& Done() = 0;
  virtual void Init() = 0;
};

class GameInitializer : public Component {
 public:
  // Sums up what the others report. One whose Init throws has failed; the others are asked all the same.
  class ServiceInitializer : public Object {
   public:
    // True when all went well. Raised once, when the last one has reported.
    Event<bool>& Done() { return done_; }
    // What the first Init that threw has said.
    const std::string& Fault() const { return fault_; }
    ServiceInitializer& Run(const std::vector<Ref<IApplicationPreInit>>& services, Callback<bool> done);

   private:
    void OnServiceDone(bool success);

    Event<bool> done_;
    std::string fault_;
    bool currentResult_ = true;
    std::size_t numServices_ = 0;
    std::size_t servicesDone_ = 0;
  };

  std::string openingScene = "MainMenu";

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  void OnPrepared(bool success);
  void OpenScene();
  Routine QuitWithoutScene();
  void OnSplashDone();

  Ref<GameApplication> application_;
  Ref<SplashScreen> splash_;
  ServiceInitializer preparation_;
  bool isPrepared_ = false;
};

}  // namespace Orvane
