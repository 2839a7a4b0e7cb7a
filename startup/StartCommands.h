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
#include "kernel/IGeneralDialogService.h"
#include "kernel/ISocialNetworkService.h"
#include "online/ModelSyncService.h"
#include "online/SocialSync.h"
#include "publishing/INotificationService.h"
#include "publishing/ISocialService.h"
#include "publishing/SocialServiceEvents.h"
#include "startup/SceneManagerEvents.h"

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

  Inject<IGameDB> gameDB_{this};
  Inject<TovoConfigModel> tovoConfigModel_{this};
};

// Starts the publishing side, and does not wait until that is ready.
class SetupHalvoCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  void OnFailed(std::string error);

  Inject<IHalvoCoreInitializer> halvoCoreInitializer_{this};
};

// Starts the services that need the others, and waits for the first sync with the game server.
class InitCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  bool IsDebugCanvasWanted() const;
  void AddBackButtonService();
  void OnConnected();
  void OnConnectionFailed(std::string error);

  Inject<InitDoneSignal> initDoneSignal_{this};
  Inject<IGameDB> gameDB_{this};
  Inject<ModelSyncService> modelSync_{this};
  Inject<SocialSync> socialSync_{this};
  Inject<ISocialService> socialService_{this};
  // Nobody calls these two: they are made here, and listen from then on.
  Inject<SocialServiceEvents> socialServiceEvents_{this};
  Inject<SceneManagerEvents> sceneManagerEvents_{this};
  Inject<ISocialNetworkService> socialNetworkService_{this};
  Inject<INotificationService> notificationService_{this};
  Inject<GeneralParameterConfigModel> generalParamsConfigModel_{this};
  Inject<ConfigurationService> configurationService_{this};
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
  Inject<GameStateModel> gameStateModel_{this};
  Inject<SocialServiceEvents> socialServiceEvents_{this};
  Inject<ISocialNetworkService> socialNetworkService_{this};
  Inject<SocialSync> socialSync_{this};
  Inject<IGeneralDialogService> generalDialog_{this};
};

}  // namespace Orvane
