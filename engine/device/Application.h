// What the game knows of the program and the machine it runs on.
#pragma once

#include <boost/describe/enum.hpp>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

enum class RuntimePlatform { Android, IPhone, MacPlayer, WindowsPlayer, MacEditor, WindowsEditor, Other };
BOOST_DESCRIBE_ENUM(RuntimePlatform, Android, IPhone, MacPlayer, WindowsPlayer, MacEditor, WindowsEditor,
                    Other)

class Application {
 public:
  // The program presents itself to the game as a phone.
  static RuntimePlatform Platform();
  static bool IsEditor();
  // A build for developers, and one with debugging switched on.
  static bool IsDevelopment();
  static bool IsDebug();

  struct Simulated {
    RuntimePlatform platform = RuntimePlatform::Android;
    bool isEditor = false;
    bool isDevelopment = false;
    bool isDebug = false;
  };
  // For tests; none brings the real values back.
  static void Simulate(std::optional<Simulated> values);

  static std::string Id();
  // Digits and dots.
  static std::string Version();
  static std::string ProductName();
  static std::string DeviceModel();
  // "Android OS 11".
  static std::string SystemText();
  // The player's language and country: "de_DE".
  static std::string Locale();
  static int MemoryMb();

  // How many frames a second are wanted; -1 leaves it to the screen.
  static int FrameRate();
  static void SetFrameRate(int framesPerSecond);
  // Between frames: waits until the next one is due. Without this a program without a window, which no screen
  // holds back, would keep a processor busy.
  static void KeepFrameRate();

  // Hands the address to the system as one argument, without a shell.
  static void OpenAddress(const std::string& url);
  // For tests: takes the addresses in place of the system. An empty one brings the system back.
  static void SetOpener(std::function<void(const std::string& url)> opener);

  // After this frame: OnQuit everywhere, then scenes, then kept objects are destroyed.
  static void Quit();
};

}  // namespace engine
