#include "online/EnergySystemService.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "data/CurrencyStateModel.h"
#include "data/EnergyStateModel.h"
#include "data/GeneralParameterConfigModel.h"
#include "data/IGameDB.h"
#include "data/ServerTime.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/StringLoggingExtensions.h"

namespace Orvane {
namespace {

constexpr int kUsualCooldown = 300;
constexpr char kFirstTimer[] = "firstTimer";

const std::string& EnergyTag() {
  static const std::string tag = Colored("EnergySystemService", Colors::green);
  return tag;
}

std::int64_t WholeSeconds(TimeSpan span) {
  return span.Ticks() / TimeSpan::kSecond;
}

}  // namespace

std::string EnergySystemService::DefaultTimeUntilNextChargeStringfier(int seconds) {
  return Format("{0:0}:{1:00}", seconds / 60, seconds % 60);
}

int EnergySystemService::EnergyAmount() {
  if (currencyStateModel_->GetIndex(EnumName(CurrenciesType::energy)) < 0) {
    currencyStateModel_->IncreaseCurrency(CurrenciesType::energy, MaxEnergy());
    energyChargeCompleteSignal_->Dispatch();
  }
  return currencyStateModel_->GetCurrencyAmount(CurrenciesType::energy);
}

int EnergySystemService::MaxEnergy() const {
  return generalParameterConfigModel_->GetInt("EnergySystemMaxCharge", 0);
}

int EnergySystemService::MaxCooldownTimer() const {
  const auto text = generalParameterConfigModel_->GetString("EnergySystemRechargeTime", "300");
  return std::max(ParseInt32(text).value_or(kUsualCooldown), 1);
}

void EnergySystemService::ConsumeEnergy(int units) {
  if (EnergyAmount() < units) return;
  currencyStateModel_->DecreaseCurrency(CurrenciesType::energy, units);
  Log::Info(EnergyTag(), Format("Consuming energy by {0}", units));
  energyConsumedCompleteSignal_->Dispatch();
}

void EnergySystemService::ChargeEnergy(int units, bool allowOvercharge) {
  const int amount = EnergyAmount();
  if (amount == MaxEnergy()) return Log::Info(EnergyTag(), "Energy full - skipping charge");
  if (!allowOvercharge) units = std::min(units, MaxEnergy() - amount);
  units = std::max(units, 0);
  const bool isFirst = FirstTimeRun();
  Log::Info(EnergyTag(),
            isFirst ? "First time run - skipping charge" : Format("Charging energy by {0}", units));
  gameDB_->Batch([&] {
    SetLastChargeTime(serverTime_->GetLocalTime());
    if (!isFirst) currencyStateModel_->IncreaseCurrency(CurrenciesType::energy, units);
  });
  if (!isFirst) energyChargeCompleteSignal_->Dispatch();
}

std::string EnergySystemService::TimeLeftUntilNextCharge(const Formatter& formatter) {
  AdjustForShiftInServerTime();
  TimeSpan passed = CalcTimeSinceLastCharge();
  if (passed < TimeSpan()) {
    Log::Info(EnergyTag(),
              Format("TimeLeftUntilNextCharge - possible time manipulation, time since last charge : {0}",
                     passed.Seconds()));
    SetLastChargeTime(serverTime_->GetLocalTime());
    passed = CalcTimeSinceLastCharge();
  }
  const int period = MaxCooldownTimer();
  if (WholeSeconds(passed) > period && !IsEnergyFull()) {
    // After many years there are more units than an int holds.
    const std::int64_t units = WholeSeconds(passed) / period;
    ChargeEnergy(static_cast<int>(std::min<std::int64_t>(units, std::numeric_limits<int>::max())), false);
    passed = CalcTimeSinceLastCharge();
  }
  std::int64_t left = period - WholeSeconds(passed);
  if (left < 0) {
    Log::Error(EnergyTag(), Format("TimeLeftUntilNextCharge ERROR : {0}", passed.Seconds()));
    left = kUsualCooldown;
  }
  return formatter(static_cast<int>(left));
}

TimeSpan EnergySystemService::CalcTimeSinceLastCharge() const {
  return serverTime_->GetLocalTime() - LastChargeTime();
}

void EnergySystemService::AdjustForShiftInServerTime() {
  if (CalcTimeSinceLastCharge() <= TimeSpan::FromDays(365)) return;
  Log::Info(EnergyTag(), "AdjustForShiftInServerTime - shift in time since last charge");
  const DateTime last = LastChargeTime();
  const DateTime background = serverTime_->GetPersistedServerTime();
  const TimeSpan difference = background - last;
  if (difference <= TimeSpan()) return;
  Log::Info(EnergyTag(), "Restting last charge time due to shift in server time");
  SetLastChargeTime(serverTime_->GetLocalTime() - difference);
  Log::Info(EnergyTag(),
            Format("Adjusted for shift in server time - lastCharge:{0}, "
                   "serverTimeWhenLastWentToBackground:{1} difference:{2} setting last charge time "
                   "to: {3}",
                   last, background, difference, energyStateModel_->LastChargeTime()));
}

bool EnergySystemService::FirstTimeRun() {
  if (QvPlayerPrefs::HasKey(kFirstTimer)) return false;
  QvPlayerPrefs::SetValue(kFirstTimer, true);
  return true;
}

// The server may have stored a text that is no time.
DateTime EnergySystemService::LastChargeTime() const {
  const auto time = DateTime::Parse(energyStateModel_->LastChargeTime());
  return time ? serverTime_->ToLocal(*time) : DateTime::Earliest();
}

void EnergySystemService::SetLastChargeTime(DateTime time) {
  energyStateModel_->SetLastChargeTime(time.Text(kRecordTimePattern));
}

}  // namespace Orvane
