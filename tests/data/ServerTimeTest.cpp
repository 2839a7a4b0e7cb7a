#include "data/ServerTime.h"

#include <cstdlib>
#include <ctime>

#include "engine/core/Preferences.h"
#include "engine/scene/Time.h"
#include "kernel/ModelSignals.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

class ServerTimeTest : public DataTest {
 protected:
  ~ServerTimeTest() override { SetZone(nullptr); }

  static void SetZone(const char* zone) {
    zone ? ::setenv("TZ", zone, 1) : ::unsetenv("TZ");
    ::tzset();
  }
};

TEST_F(ServerTimeTest, GoesOnWithTheGameAndStandsStillBetweenTwoRuns) {
  SetZone("Europe/Berlin");
  Get<ServerTime>().Set("2024-01-31T12:00:00Z");
  EXPECT_EQ(Get<ServerTime>().GetLocalTime(), DateTime(2024, 1, 31, 13));
  RunFor(10.5);
  EXPECT_EQ(Get<ServerTime>().GetAsServerString(), "2024-01-31T12:00:10Z");
  EXPECT_EQ(Get<ServerTime>().ToServerString(Get<ServerTime>().GetLocalTime()), "2024-01-31T12:00:00Z");
  Time::SetScale(0.5f);
  RunFor(10);
  Time::SetScale(1);
  EXPECT_EQ(Get<ServerTime>().GetAsServerString(), "2024-01-31T12:00:15Z");

  Get<GamePausedSignal>().Dispatch();
  RunFor(5);
  Preferences::Reload();
  Restart();
  EXPECT_EQ(Get<ServerTime>().GetAsServerString(), "2024-01-31T12:00:15Z");
  EXPECT_EQ(Get<ServerTime>().GetPersistedServerTime(), DateTime(2024, 1, 31, 13));
  RunFor(3.5);
  EXPECT_EQ(Get<ServerTime>().GetAsServerString(), "2024-01-31T12:00:18Z");
  Get<ServerTime>().Set("2024-02-01T00:00:00.25Z");
  EXPECT_EQ(Get<ServerTime>().GetAsServerString(), "2024-02-01T00:00:00Z") << "the count begins anew";
  EXPECT_THROW(Get<ServerTime>().Set("soon"), std::invalid_argument);
}

TEST_F(ServerTimeTest, LosesNothingToFramesThatDoNotFit) {
  Get<ServerTime>().Set("2024-01-31T12:00:00Z");
  Time::Simulate(0.033);
  RunFor(601);
  EXPECT_EQ(Get<ServerTime>().GetAsServerString(), "2024-01-31T12:10:00Z");
}

TEST_F(ServerTimeTest, FindsAnyTimeThatWasSaved) {
  // Without one it is the earliest, which must come back from the server's form as it was: or a gift of now
  // is taken again, or comes hours late. The player takes the phone along.
  for (const char* zone : {"Asia/Tokyo", "America/New_York", "UTC-14", "UTC+12", "UTC"}) {
    SetZone(zone);
    for (int start = 0; start < 2; ++start) {
      Restart();
      const auto& clock = Get<ServerTime>();
      EXPECT_EQ(clock.ToLocal(clock.GetAsServerString()), clock.GetLocalTime()) << zone;
      EXPECT_LT(clock.GetLocalTime(), DateTime(1, 1, 2)) << zone;
      Get<GameQuitSignal>().Dispatch();
    }
  }
  Preferences::Set("ServerTime", "01/31/2024 12:00:00");
  EXPECT_EQ(Get<ServerTime>().GetPersistedServerTime(), DateTime(2024, 1, 31, 12));
  Preferences::Set("ServerTime", "yesterday");
  EXPECT_EQ(Get<ServerTime>().GetPersistedServerTime(), DateTime::Earliest());
}

TEST_F(ServerTimeTest, ADayBeginsAtSix) {
  SetZone("UTC");
  auto& clock = Get<ServerTime>();
  EXPECT_EQ(clock.GetDateStart(DateTime(2021, 3, 4, 2)), DateTime(2021, 3, 4, 6));
  struct Case {
    const char *now, *last;
    bool isNew;
  };
  const Case cases[] = {
      {"2021-03-04T07:00:00Z", "2021-03-03T06:00:00Z", true},
      {"2021-03-04T06:59:00Z", "2021-03-03T06:00:00Z", false},
      {"2021-03-04T12:00:00Z", "2021-03-03T07:00:00Z", false},
      {"2021-03-04T01:00:00Z", "2021-03-02T06:00:00Z", true},
      {"2021-03-04T12:00:00Z", "2021-03-04T06:00:00Z", false},
  };
  for (const Case& tried : cases) {
    clock.Set(tried.now);
    EXPECT_EQ(clock.IsNewDay(tried.last), tried.isNew) << tried.now << " after " << tried.last;
  }
}

}  // namespace
}  // namespace Orvane
