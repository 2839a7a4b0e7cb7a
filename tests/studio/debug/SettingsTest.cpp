#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Record.h"
#include "studio/debug/GlobalSettingData.h"
#include "studio/debug/MivoDebugSettingsData.h"

namespace Tamsel {
namespace {

// Whatever a settings file says, a game that ships has no god mode.
TEST(MivoDebugSettingsDataTest, EverySwitchReadsAsOff) {
  MivoDebugSettingsData settings;
  std::string error;
  ASSERT_TRUE(ReadJson(R"({"isGodModeEnabled":true,"isDebugStoreMode":true,"isFPSHudEnabled":true})",
                       settings, error));
  settings.SetIsSkipInterstitialEnabled(true);
  settings.SetFPSHudStartPos({0.1f, 0.2f});
  EXPECT_FALSE(settings.IsGodModeEnabled());
  EXPECT_FALSE(settings.IsDebugStoreMode());
  EXPECT_FALSE(settings.IsFPSHudEnabled());
  EXPECT_FALSE(settings.IsSkipInterstitialEnabled());
  EXPECT_EQ(settings.FPSHudStartPos(), Vector2(0.1f, 0.2f));
}

TEST(GlobalSettingDataTest, KeepsNoPasswords) {
  GlobalSettingData settings;
  ASSERT_EQ(settings.allPlatformItems.size(), 3);
  std::string error;
  // An old file may still hold some.
  ASSERT_TRUE(ReadJson(R"({"allPlatformItems":[{"keystorePass":"secret","keyaliasPass":"secret"}]})",
                       settings, error));
  EXPECT_THAT(ToJson(settings), testing::Not(testing::HasSubstr("secret")));
}

}  // namespace
}  // namespace Tamsel
