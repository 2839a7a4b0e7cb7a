#include "online/CounterViews.h"

#include "data/RequestStateModel.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "online/EnergySystemService.h"
#include "online/EventSystemService.h"

namespace Orvane {
namespace {

void Show(const std::vector<Ref<SceneObject>>& objects, bool isShown) {
  for (const Ref<SceneObject>& object : objects) {
    if (object) object->SetActive(isShown);
  }
}

void Write(const Ref<Label>& label, const std::string& text) {
  if (label) label->SetText(text);
}

}  // namespace

// ---- EnergyCounterView

void EnergyCounterView::Members(MemberList& list) {
  MainView::Members(list);
  list("partialEnergyList", partialEnergyList);
  list("fullEnergyList", fullEnergyList);
  list("emptyEnergyList", emptyEnergyList);
  list("energyCounter", energyCounter);
  list("timerCounter", timerCounter);
}

void EnergyCounterView::AddListeners() {
  MainView::AddListeners();
  Listen(energyChargeCompleteSignal_, &EnergyCounterView::Refresh);
  Listen(energyConsumedCompleteSignal_, &EnergyCounterView::Refresh);
}

// Again, for members that were set by code.
void EnergyCounterView::OnStarted() {
  MainView::OnStarted();
  Begin();
}

void EnergyCounterView::Begin() {
  if (!Registered()) return;
  logger_->Info(Tag(), "Updating the energy and starting its counter anew");
  Refresh();
  Stop(counting_);
  counting_ = Run(CountDown());
}

void EnergyCounterView::Refresh() {
  const int amount = energySystemService_->EnergyAmount();
  const bool isFull = energySystemService_->IsEnergyFull();
  Show(fullEnergyList, isFull);
  Show(partialEnergyList, !isFull && amount != 0);
  Show(emptyEnergyList, !isFull && amount == 0);
  Write(energyCounter, std::to_string(amount));
  if (isFull) Write(timerCounter, "Full");
}

Routine EnergyCounterView::CountDown() {
  for (;; co_await Seconds(1)) {
    // Asking is what charges the energy, also where nobody shows the answer.
    const bool isFull = energySystemService_->IsEnergyFull();
    Write(timerCounter, isFull ? "Full" : energySystemService_->TimeLeftUntilNextCharge());
  }
}

// ---- MessagesView

void MessagesView::Members(MemberList& list) {
  MainView::Members(list);
  list("newCounter", newCounter);
  list("messagesType", messagesType);
  list("newMessagesArrivedUI", newMessagesArrivedUI);
  list("noNewMessagesUI", noNewMessagesUI);
}

void MessagesView::OnStarted() {
  MainView::OnStarted();
  if (Registered()) UpdateCounterUI();
}

void MessagesView::AddListeners() {
  MainView::AddListeners();
  Listen(requestReceivedSignal_, &MessagesView::OnRequestReceived);
  Listen(eventEndedSignal_, &MessagesView::OnEventEnded);
}

int MessagesView::CountMessages() const {
  const int events = static_cast<int>(eventSystemService_->GetEndedEvents().size());
  const int requests = requestsStateModel_->NewRequestsCount();
  switch (messagesType) {
    case MessagesViewCounterType::Events:
      return events;
    case MessagesViewCounterType::Requests:
      return requests;
    case MessagesViewCounterType::All:
      break;
  }
  return events + requests;
}

void MessagesView::UpdateCounterUI() {
  const int count = CountMessages();
  Show(newMessagesArrivedUI, count > 0);
  Show(noNewMessagesUI, count == 0);
  if (count > 0) Write(newCounter, std::to_string(count));
}

}  // namespace Orvane
