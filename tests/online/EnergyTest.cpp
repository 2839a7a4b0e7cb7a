// Energy that play uses up and that comes back with time.
#include "data/CurrencyStateModel.h"
#include "data/EnergyStateModel.h"
#include "data/ServerTime.h"
#include "foundation/QvPlayerPrefs.h"
#include "online/EnergySystemService.h"
#include "tests/startup/ContextsTest.h"

namespace Orvane {
namespace {

// The shipped game charges up to 5 units, one every 300 seconds.
class EnergyTest : public ContextsTest {
 protected:
  EnergyTest() {
    Start();
    Get<ServerTime>().Set("2024-05-01T12:00:00Z");
  }
  void Have(int amount) {
    const int all = Energy().EnergyAmount();
    Get<CurrencyStateModel>().DecreaseCurrency(CurrenciesType::energy, all);
    Get<CurrencyStateModel>().IncreaseCurrency(CurrenciesType::energy, amount);
  }
  void ChargedBefore(TimeSpan span) {
    const DateTime time = Get<ServerTime>().GetLocalTime() - span;
    Get<EnergyStateModel>().SetLastChargeTime(time.Text(kRecordTimePattern));
  }
  EnergySystemService& Energy() { return Get<EnergySystemService>(); }
};

struct ChargeCase {
  std::string name;
  int amount;
  TimeSpan sinceLastCharge;
  int amountThen;
  std::string left;
};

class EnergyChargeTest : public EnergyTest, public testing::WithParamInterface<ChargeCase> {};

TEST_P(EnergyChargeTest, ComesBackWithTime) {
  Energy().FirstTimeRun();
  Have(GetParam().amount);
  ChargedBefore(GetParam().sinceLastCharge);
  EXPECT_EQ(Energy().TimeLeftUntilNextCharge(), GetParam().left);
  EXPECT_EQ(Energy().EnergyAmount(), GetParam().amountThen);
}

INSTANTIATE_TEST_SUITE_P(Times, EnergyChargeTest,
                         testing::Values(ChargeCase{"NotYet", 2, {0, 3, 55}, 2, "1:05"},
                                         ChargeCase{"ThreeUnits", 1, {0, 16, 40}, 4, "5:00"},
                                         ChargeCase{"NeverMoreThanFull", 3, {20, 0, 0}, 5, "5:00"},
                                         ChargeCase{"ClockSetBack", 2, {-1, 0, 0}, 2, "5:00"},
                                         ChargeCase{"Ages", 0, TimeSpan::FromDays(730'000), 5, "5:00"},
                                         ChargeCase{"FullForLong", 5, {1, 0, 0}, 5, "5:00"}),
                         [](const auto& info) { return info.param.name; });

TEST_F(EnergyTest, ANewPlayerBeginsWithAllOfIt) {
  const auto charges = Count<EnergyChargeCompleteSignal>();
  EXPECT_EQ(Energy().EnergyAmount(), 5);
  EXPECT_TRUE(Energy().IsEnergyFull());
  EXPECT_EQ(*charges, 1);
}

TEST_F(EnergyTest, OnlyWhatIsThereIsUsed) {
  Have(3);
  const auto uses = Count<EnergyConsumedCompleteSignal>();
  Energy().ConsumeEnergy(4);
  EXPECT_EQ(Energy().EnergyAmount(), 3);
  EXPECT_EQ(*uses, 0);
  Energy().ConsumeEnergy(3);
  EXPECT_TRUE(Energy().IsEnergyEmpty());
  EXPECT_EQ(*uses, 1);
}

TEST_F(EnergyTest, MoreThanFullOnlyWhereItIsAllowed) {
  Have(4);
  Energy().ChargeEnergy(5, true);
  EXPECT_EQ(Energy().EnergyAmount(), 4) << "the first charge only starts the clock";
  Energy().ChargeEnergy(5, false);
  EXPECT_EQ(Energy().EnergyAmount(), 5);
  Energy().ChargeEnergy(5, true);
  EXPECT_EQ(Energy().EnergyAmount(), 5) << "it is full already";
  Have(4);
  Energy().ChargeEnergy(5, true);
  EXPECT_EQ(Energy().EnergyAmount(), 9);
}

TEST_F(EnergyTest, AClockThatJumpsByYearsGivesNothing) {
  Energy().FirstTimeRun();
  Have(1);
  ChargedBefore({});
  Get<ServerTime>().Set("2024-05-01T12:04:00Z");
  Get<GamePausedSignal>().Dispatch();
  Get<ServerTime>().Set("2031-01-01T00:00:00Z");
  EXPECT_EQ(Energy().TimeLeftUntilNextCharge(), "1:00");
  EXPECT_EQ(Energy().EnergyAmount(), 1);
}

TEST_F(EnergyTest, ATimeThatCannotBeReadIsNoTrap) {
  Energy().FirstTimeRun();
  Have(1);
  Get<EnergyStateModel>().SetLastChargeTime("yesterday");
  EXPECT_EQ(Energy().TimeLeftUntilNextCharge(), "5:00");
  EXPECT_TRUE(Energy().IsEnergyFull());
}

}  // namespace
}  // namespace Orvane
