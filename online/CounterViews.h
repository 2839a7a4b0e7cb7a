// Counters that are always up to date: the player's energy, and what waits for the player.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "kernel/ModelSignals.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class EnergySystemService;
class EventSystemService;
class RequestStateData;
class RequestStateModel;

// Shows how much energy there is, and how long the next unit takes. While it is shown, the energy charges.
class EnergyCounterView : public MainView {
 public:
  // What is shown while some, all or none of the energy is there.
  std::vector<Ref<SceneObject>> partialEnergyList, fullEnergyList, emptyEnergyList;
  Ref<Label> energyCounter;
  Ref<Label> timerCounter;

  void OnActivated() override { Begin(); }
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void Begin();
  void Refresh();
  Routine CountDown();

  Inject<EnergySystemService> energySystemService_{this};
  Inject<EnergyChargeCompleteSignal> energyChargeCompleteSignal_{this};
  Inject<EnergyConsumedCompleteSignal> energyConsumedCompleteSignal_{this};

  RoutineHandle counting_;
};

enum class MessagesViewCounterType { Events, Requests, All };
BOOST_DESCRIBE_ENUM(MessagesViewCounterType, Events, Requests, All)

// Shows how many requests of friends and ended events wait for the player.
class MessagesView : public MainView {
 public:
  Ref<Label> newCounter;
  MessagesViewCounterType messagesType = MessagesViewCounterType::Events;
  // What is shown while something waits, and while nothing does.
  std::vector<Ref<SceneObject>> newMessagesArrivedUI, noNewMessagesUI;

  void UpdateCounterUI();
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  int CountMessages() const;
  void OnRequestReceived(std::vector<std::shared_ptr<RequestStateData>>) { UpdateCounterUI(); }
  void OnEventEnded(std::string) { UpdateCounterUI(); }

  Inject<RequestStateModel> requestsStateModel_{this};
  Inject<RequestReceivedSignal> requestReceivedSignal_{this};
  Inject<EventSystemService> eventSystemService_{this};
  Inject<EventEndedSignal> eventEndedSignal_{this};
};

}  // namespace Orvane
