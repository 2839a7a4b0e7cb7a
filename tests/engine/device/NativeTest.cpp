#include "engine/device/Native.h"

#include <functional>

#include "engine/device/NativeMembers.h"
#include "tests/engine/device/DeviceTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct Echo : NativeBodyOf<Echo> {
  static constexpr char kName[] = "Echo";
  static void List(NativeMembers& list) {
    list("flag", &Same<bool>);
    list("whole", &Same<std::int32_t>);
    list("large", &Same<std::int64_t>);
    list("real", &Same<double>);
    list("text", &Same<std::string>);
    list("perhaps", &Same<std::optional<std::string>>);
    list("object", &Same<NativeObject>);
  }
  template <class T>
  static T Same(T value) {
    return value;
  }
};

using NativeTest = DeviceTest;

TEST_F(NativeTest, ValuesCrossTheBridge) {
  const NativeObject echo(std::make_shared<Echo>());
  EXPECT_TRUE(echo.Call<bool>("flag", true));
  EXPECT_EQ(echo.Call<std::int64_t>("large", std::int64_t{1} << 40), std::int64_t{1} << 40);
  EXPECT_EQ(echo.Call<std::int64_t>("large", 7), 7);
  EXPECT_EQ(echo.Call<double>("real", 0.5f), 0.5);
  EXPECT_EQ(echo.Call<std::string>("text", "ä"), "ä");
  EXPECT_EQ(echo.Call<NativeObject>("object", echo), echo);
  EXPECT_EQ(echo.Call<std::optional<std::string>>("perhaps", std::nullopt), std::nullopt);
  EXPECT_EQ(echo.Call<std::optional<std::string>>("perhaps", ""), "");
  EXPECT_EQ(echo.Call<std::string>("text", nullptr), "");
  EXPECT_FALSE(echo.Call<NativeObject>("object", NativeObject()));
}

TEST_F(NativeTest, WrongCallsThrow) {
  const NativeObject echo(std::make_shared<Echo>());
  const std::function<void()> calls[] = {
      [&] { echo.Call("none"); },
      [&] { echo.Call("flag"); },
      [&] { echo.Call("flag", true, true); },
      [&] { echo.Call("flag", 1); },
      [&] { echo.Call("whole", std::int64_t{1}); },
      [&] { echo.Call("text", 1); },
      [&] { echo.Call<bool>("text", "true"); },
      [&] { echo.Field<int>("none"); },
      [] { NativeObject().Call("text", ""); },
      [] { Native::FindClass("no.such.Class").New(); },
      [] { Native::FindClass("android.os.Build").New(); },
      [] { Native::FindClass("android.os.Build").StaticField<int>("SDK_INT"); },
  };
  for (std::size_t i = 0; i < std::size(calls); ++i) EXPECT_THROW(calls[i](), NativeError) << "call " << i;
  EXPECT_FALSE(Native::FindClass("no.such.Class"));
}

TEST_F(NativeTest, MessagesComeInTheNextFrameInOrder) {
  const NativeObject listener = Native::Listener(
      [](const std::string& method, const std::string& text) { told.push_back(method + " " + text); });
  Native::Send("QvPluginsObject", "OnConsentProcessDone");
  NativeListener::Tell(listener, "heard", "a");
  Native::Send("nobody", "OnConsentProcessDone");
  Native::Send("QvPluginsObject", "unknown");
  Native::Send("QvPluginsObject", "OnForgetMe", std::nullopt);
  EXPECT_TRUE(told.empty());
  Frames();
  EXPECT_THAT(told, ElementsAre("consent done", "heard a", "forgotten"));
  Frames();
  EXPECT_EQ(told.size(), 3u);
}

TEST_F(NativeTest, AMessageThatFailsEndsAlone) {
  ExpectExceptions();
  const NativeObject listener = Native::Listener([](const std::string& method, const std::string&) {
    // Told from within a message: the next frame's.
    Native::Send("QvPluginsObject", "OnForgetMe");
    throw std::runtime_error(method);
  });
  NativeListener::Tell(listener, "fails", "");
  Native::Send("QvPluginsObject", "OnConsentProcessDone");
  Frames();
  EXPECT_THAT(told, ElementsAre("consent done"));
  EXPECT_TRUE(HasLogged("fails"));
  Frames();
  EXPECT_THAT(told, ElementsAre("consent done", "forgotten"));
}

}  // namespace
}  // namespace engine
