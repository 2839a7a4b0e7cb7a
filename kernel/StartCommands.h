// The start of the game, from the first injection to the main controller. The commands run one after another,
// in this order; two of them wait for others.
#pragma once

#include "data/ConfigurationService.h"
#include "data/GameStateModel.h"
#include "data/GeneralParameterConfigModel.h"
#include "data/IGameDB.h"
#include "data/TovoConfigModel.h"
#include "kernel/GameCommand.h"
#include "kernel/HalvoCore.h"
#include "kernel/INotificationService.h"
#include "kernel/ISocialNetworkService.h"
#include "kernel/ISocialService.h"
#include "kernel/SceneManagerEvents.h"
#include "kernel/SocialServiceEvents.h"
#include "online/ModelSyncService.h"
#include "online/SocialSync.h"
#include "scenes-ui/IGeneralDialogService.h"

namespace Orvane {

// Binds the providers that the config table names, then a stand-in for each service that has none. A row that
// cannot be bound is left out: a server may have sent it.
class LoadBindingsCommand : public Command {
 public:
  void Execute() override;

 private:
  void Load(const BindingData& binding);
  template <class Contract, class Provider>
  void BindNull();

  Inject<IGameDB> gameDB{this};
  Inject<TovoConfigModel> tovoConfigModel{this};
};

// Waits until the publishing side is ready.
class SetupHalvoCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  void OnFailed(std::string error);

  Inject<IHalvoCoreInitializer> halvoCoreInitializer{this};
};

// Starts the services that need the others, and waits for the first sync with the game server.
class InitCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  void CountLaunch();
  bool IsDebugCanvasWanted() const;
  void AddBackButtonService();
  void OnConnected();
  void OnConnectionFailed(std::string error);

  Inject<InitDoneSignal> initDoneSignal{this};
  Inject<IGameDB> gameDB{this};
  Inject<ModelSyncService> modelSync{this};
  Inject<SocialSync> socialSync{this};
  Inject<ISocialService> socialService{this};
  Inject<SocialServiceEvents> socialServiceEvents{this};
  Inject<SceneManagerEvents> sceneManagerEvents{this};
  Inject<ISocialNetworkService> socialNetworkService{this};
  Inject<INotificationService> notificationService{this};
  Inject<GeneralParameterConfigModel> generalParamsConfigModel{this};
  Inject<ConfigurationService> configurationService{this};
};

// Tells the application that everything can be injected.
class InitDoneCommand : public Command {
 public:
  void Execute() override;
};

// Makes the game's main controller.
class StartCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<GameStateModel> gameStateModel{this};
  Inject<SocialServiceEvents> socialServiceEvents{this};
  Inject<ISocialNetworkService> socialNetworkService{this};
  Inject<SocialSync> socialSync{this};
  Inject<IGeneralDialogService> generalDialog{this};
};

}  // namespace Orvane
