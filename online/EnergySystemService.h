// Energy: a currency that play uses up and that comes back with time.
//
// Nothing runs in the background. What has come back meanwhile is added when somebody asks for the time that
// is left until the next unit, as the energy counter does every second.
#pragma once

#include <functional>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"

namespace Orvane {

class CurrencyStateModel;
class EnergyStateModel;
class GeneralParameterConfigModel;
class IGameDB;
class ServerTime;
struct EnergyChargeCompleteSignal;
struct EnergyConsumedCompleteSignal;

class EnergySystemService : public Injectable {
 public:
  // Makes a text of seconds.
  using Formatter = std::function<std::string(int)>;
  // "4:05".
  static std::string DefaultTimeUntilNextChargeStringfier(int seconds);

  void OnInjected() override { Init(); }
  void Init() { AdjustForShiftInServerTime(); }

  // A player who never had any begins with all of it.
  int EnergyAmount();
  bool IsEnergyEmpty() { return EnergyAmount() == 0; }
  bool IsEnergyFull() { return EnergyAmount() == MaxEnergy(); }
  bool IsEnergyPartial() { return !IsEnergyEmpty() && !IsEnergyFull(); }
  int MaxEnergy() const;
  // Seconds for one unit.
  int MaxCooldownTimer() const;

  // Takes nothing when there is not enough.
  void ConsumeEnergy(int units);
  // Adds nothing to full energy. Less full, it goes beyond the maximum only where that is allowed. The very
  // first charge of an installation gives nothing.
  void ChargeEnergy(int units, bool allowOvercharge);
  std::string TimeLeftUntilNextCharge(const Formatter& formatter = DefaultTimeUntilNextChargeStringfier);

  TimeSpan CalcTimeSinceLastCharge() const;
  // The game's clock may have jumped by years, as when it first hears from a server. Then only the time up to
  // the end of the last run counts.
  void AdjustForShiftInServerTime();
  // True once for each installation.
  bool FirstTimeRun();

 private:
  DateTime LastChargeTime() const;
  void SetLastChargeTime(DateTime time);

  Inject<IGameDB> gameDB_{this};
  Inject<CurrencyStateModel> currencyStateModel_{this};
  Inject<EnergyStateModel> energyStateModel_{this};
  Inject<GeneralParameterConfigModel> generalParameterConfigModel_{this};
  Inject<ServerTime> serverTime_{this};
  Inject<EnergyChargeCompleteSignal> energyChargeCompleteSignal_{this};
  Inject<EnergyConsumedCompleteSignal> energyConsumedCompleteSignal_{this};
};

}  // namespace Orvane
