// The publishing services of the phone. Nothing behind them leaves this machine: events go nowhere, there are
// no advertisements and no games account. Videos are the exception: a short thank-you stands for each, so
// that everything that a video opens can be opened here.
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Files.h"
#include "engine/core/JsonReader.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/NativeMembers.h"
#include "engine/device/PhoneClasses.h"
#include "engine/device/PhoneNames.h"
#include "engine/device/PhoneRun.h"
#include "engine/device/PhoneWords.h"

namespace engine {
namespace {

void Tell(const char* operation, std::string text = "") {
  Native::Send(PhoneNames::kPluginObject, operation, std::move(text));
}

// ---- What can be shown

struct Showing {
  // The service name is both the class name for the game and the key in PhoneRun::ready. A null
  // shownMessage means that the game is not told of the opening; the other texts are used without
  // a check and must be set.
  const char *service, *readyMessage, *shownMessage, *closedMessage, *closedText;
};
constexpr Showing kInterstitials{"Interstitials", "OnInterstitialLoaded", "OnInterstitialShown",
                                 "OnInterstitialClosed", ""};
constexpr Showing kRewardedAds{"RewardedAds", "OnRewardedAdsReady", "OnRewardedAdsShown",
                               "OnRewardedAdsClosed", R"({"shouldReward":true})"};
constexpr Showing kCrossPromotion{"CrossPromotion", "OnCrossPromotionReady", "OnCrossPromotionShown",
                                  "OnCrossPromotionClosed", ""};
constexpr Showing kPromotion{"Promotion", "OnPromotionLoaded", nullptr, "OnPromotionClosed", ""};

// A service that nobody has marked is reported as not loaded: the lookup in ready adds a missing
// name as false.
void TellReady(const Showing& showing) {
  Tell(showing.readyMessage, PhoneRun::Now().ready[showing.service]
                                 ? R"({"loaded":true,"error":""})"
                                 : R"({"loaded":false,"error":"there is nothing to show"})");
}

// The constant itself is the template argument, so each one gives a class with its own name and
// member list, while the state stays in PhoneRun.
template <const Showing& showing>
struct Shown : NativeBodyOf<Shown<showing>> {
  static constexpr const char* kName = showing.service;
  static void List(NativeMembers& list) {
    const bool isStand = &showing == &kPromotion;
    list(isStand ? "showStand" : "show", &Show);
    list(isStand ? "isStandReady" : "isReady", &IsReady);
  }

  static bool IsReady() { return PhoneRun::Now().ready[showing.service]; }

  // True means that a card has been handed over, not that it has been seen. With kRewardedAds,
  // OnRewardedAdsShown is sent during the call and OnRewardedAdsClosed with shouldReward once the
  // card calls back; a refused call returns false and sends nothing.
  static bool Show(std::string /*place*/) {
    PhoneRun& phone = PhoneRun::Now();
    // One at a time: the game pairs each with its end.
    if (!IsReady() || phone.isShowing) return false;
    // Set before the first message goes out, so that another show asked for in answer to it is
    // refused.
    phone.isShowing = true;
    if (showing.shownMessage) Tell(showing.shownMessage);
    phone.Show(ThankYouCard([] {
      // Cleared before the message, so that the game may ask for the next show while it handles
      // this end.
      PhoneRun::Now().isShowing = false;
      Tell(showing.closedMessage, showing.closedText);
    }));
    return true;
  }
};

// ---- The player

struct PrivacySettings : NativeBodyOf<PrivacySettings> {
  static constexpr char kName[] = "PrivacySettings";
  static void List(NativeMembers& list) {
    list("setAge", &SetAge);
    list("shouldShowAgeGate", &ShouldShowAgeGate);
    list("setConsent", &SetConsent);
    list("getConsentStr", &Consent);
    list("forgetUser", &ForgetUser);
    list("showPrivacySettings", &Show);
  }

  // Only that it is known: nobody here needs the number.
  static void SetAge(std::int32_t /*years*/) {
    PhoneRun::Now().memory.knowsAge = true;
    PhoneRun::Now().memory.Save();
  }
  static bool ShouldShowAgeGate() { return !PhoneRun::Now().memory.knowsAge; }
  static void SetConsent(std::string consent) {
    PhoneRun::Now().memory.consent = std::move(consent);
    PhoneRun::Now().memory.Save();
  }
  static std::string Consent() { return PhoneRun::Now().memory.consent; }

  // Takes back consent and age but leaves the permissions that the player has granted, which lie
  // in the same memory.
  static void ForgetUser() {
    PhoneMemory& memory = PhoneRun::Now().memory;
    memory.consent = PhoneMemory().consent;
    memory.knowsAge = false;
    memory.Save();
    Tell("OnForgetMe");
  }
  static void Show() {
    ShowPhonePermissions([] { Tell("OnPrivacySettingsPopUpClosed"); });
  }
};

// Every attempt to sign in ends in a failure message and isSignedIn stays false, so scores and
// progress have nowhere to go and are dropped.
struct Social : NativeBodyOf<Social> {
  static constexpr char kName[] = "Social";
  static void List(NativeMembers& list) {
    list("signIn", &SignIn);
    list("signOut", &SignOut);
    list("isSignedIn", &IsSignedIn);
    list("setPlayerScore", &SetPlayerScore);
    list("showLeaderboard", &ShowLeaderboard);
    list("reportProgress", &ReportProgress);
    list("showAchievements", &SayNoAccount);
  }

  // Forced is a wish of the player, who then sees why nothing comes.
  static void SignIn(bool isForced) {
    if (isForced) SayNoAccount();
    Tell("OnSocialSignInFail");
  }
  static void SignOut() { Tell("OnSocialSignOut"); }
  static bool IsSignedIn() { return false; }
  static void SetPlayerScore(std::int64_t /*score*/, std::string /*board*/) {}
  static void ShowLeaderboard(std::optional<std::string> /*board*/) { SayNoAccount(); }
  static void ReportProgress(std::string /*achievement*/, double /*progress*/) {}
  static void SayNoAccount() { Device::ShowToast(PhoneWords("There is no games account here")); }
};

// ---- Reports

struct Analytics : NativeBodyOf<Analytics> {
  static constexpr char kName[] = "Analytics";
  static void List(NativeMembers& list) {
    list("logEvent", &LogEvent);
    list("endLogEvent", &EndLogEvent);
    list("addExtras", &Drop);
    list("removeExtras", &Drop);
  }
  static void LogEvent(std::int64_t /*targets*/, std::string /*name*/, std::string /*json*/, bool /*isTimed*/,
                       bool /*isInternal*/) {}
  static void EndLogEvent(std::string /*name*/, std::string /*json*/) {}
  static void Drop(std::string /*text*/) {}
};

struct AppsFlyer : NativeBodyOf<AppsFlyer> {
  static constexpr char kName[] = "AppsFlyer";
  static void List(NativeMembers& list) { list("logEvent", &LogEvent); }
  static void LogEvent(std::string /*name*/, std::string /*json*/) {}
};

struct SessionMgr : NativeBodyOf<SessionMgr> {
  static constexpr char kName[] = "SessionMgr";
  static void List(NativeMembers& list) { list("getSessionNumber", &Number); }
  static std::int64_t Number() { return PhoneRun::Now().Session(); }
};

struct PopUpMgr : NativeBodyOf<PopUpMgr> {
  static constexpr char kName[] = "PopUpMgr";
  static void List(NativeMembers& list) { list("setLevel", &SetLevel); }
  static void SetLevel(std::int32_t /*level*/) {}
};

struct ConnectivityManager : NativeBodyOf<ConnectivityManager> {
  static constexpr char kName[] = "ConnectivityManager";
  static void List(NativeMembers& list) { list("isConnectedToTheInternet", &IsConnected); }

  // Whether the system knows a way to a far address. Connecting such a socket sends nothing.
  static bool IsConnected() {
    sockaddr_in four{};
    four.sin_family = AF_INET;
    four.sin_port = htons(9);
    four.sin_addr.s_addr = htonl(0xC0000201);  // 192.0.2.1, kept free for examples
    sockaddr_in6 six{};
    six.sin6_family = AF_INET6;
    six.sin6_port = htons(9);
    six.sin6_addr.s6_addr[0] = 0x20;  // 2001:db8::, the same
    six.sin6_addr.s6_addr[1] = 0x01;
    six.sin6_addr.s6_addr[2] = 0x0d;
    six.sin6_addr.s6_addr[3] = 0xb8;
    // IPv6 is tried when IPv4 finds no way, so one of them is enough. A true answer means that a
    // route exists, not that a server would reply. The size goes along, as the two address types
    // differ in length.
    return HasWay(reinterpret_cast<const sockaddr*>(&four), sizeof four) ||
           HasWay(reinterpret_cast<const sockaddr*>(&six), sizeof six);
  }
  static bool HasWay(const sockaddr* address, socklen_t size) {
    // SOCK_DGRAM is what keeps this silent: connecting a datagram socket merely fixes its peer and
    // picks a route, whereas a stream socket would start a handshake. SOCK_CLOEXEC keeps the
    // descriptor out of programs started meanwhile.
    const int socket = ::socket(address->sa_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    // A system without this address family ends here and counts as having no way.
    if (socket < 0) return false;
    const bool hasWay = ::connect(socket, address, size) == 0;
    ::close(socket);
    return hasWay;
  }
};

// ---- Settings

struct RemoteConfig : NativeBodyOf<RemoteConfig> {
  static constexpr char kName[] = "RemoteConfig";
  static void List(NativeMembers& list) { list("isEnabled", &IsEnabled); }
  static bool IsEnabled() { return false; }
};

// The object that the configuration has under the service's name; an empty one without it.
std::string PartOf(const std::string& configuration, const std::string& service) {
  // Walks the names on the top level and copies the wanted object's text as it stands, without
  // building it anew. From {"a":1,"b":{"c":2}} the service b gets {"c":2}.
  try {
    JsonReader in(configuration);
    if (in.Next() != JsonToken::ObjectStart) return "{}";
    while (in.Next() == JsonToken::Name) {
      const bool isWanted = in.Text() == service;
      if (!isWanted) {
        // Passes over the whole value, so that an equal name deeper inside it is not taken for the
        // service.
        in.Skip();
        continue;
      }
      if (in.Next() != JsonToken::ObjectStart) return "{}";
      // Rest() begins at the brace that was read last: the opening one here, the closing one after
      // Skip. The + 1 below therefore takes the closing brace in.
      const char* const start = in.Rest().data();
      in.Skip();
      return {start, in.Rest().data() + 1};
    }
  } catch (const JsonError& error) {
    // Damage costs a warning and not the start of the game: the caller gets an empty object.
    Log::Warning(std::string("The configuration of the phone's services is damaged: ") + error.what());
  }
  return "{}";
}

struct QvpConfiguration : NativeBodyOf<QvpConfiguration> {
  static constexpr char kName[] = "QvpConfiguration";
  static void List(NativeMembers& list) { list("getConfiguration", &Part); }
  static NativeObject Part(std::string service) {
    return PhoneJson(PartOf(PhoneRun::Now().configuration, service));
  }
};

// ---- The way in

// The game waits for both messages, and nothing comes before the services are set up and started.
void TellStarted() {
  // Called from both Setup and Start, which may come in either order; the second of them sends the
  // messages.
  PhoneRun& phone = PhoneRun::Now();
  // The exchange stands last, so the flag is set only when both conditions hold. If Start comes
  // first, isSetUp is false and hasToldStart stays untouched; Setup then gets false from the
  // exchange and goes on, and later calls stop here.
  if (!phone.isSetUp || !phone.isStarted || std::exchange(phone.hasToldStart, true)) return;
  Tell("OnConsentProcessDone");
  Tell("CloseLoadingScreen", R"({"result":true})");
  // SetPhoneReady keeps silent before the start, so a rewarded video that is ready by now is
  // announced here.
  if (phone.ready[kRewardedAds.service]) TellReady(kRewardedAds);
}

template <class C>
NativeObject Get() {
  // One object for each class, made at the first request and kept until the program ends. It can
  // be shared because these classes have no fields of their own.
  static const auto service = std::make_shared<C>();
  return {service};
}

struct ServiceManager : NativeBodyOf<ServiceManager> {
  static constexpr char kName[] = "ServiceManager";
  static void List(NativeMembers& list) {
    list.Static(PhoneNames::kStart, &Start);
    list("getActivity", &PhoneActivity);
    list("getPackageInfo", &PackageInfo);
    list("onBackPressed", &OnBackPressed);
    list("getInterstitials", &Get<Shown<kInterstitials>>);
    list("getRewardedAds", &Get<Shown<kRewardedAds>>);
    list("getCrossPromotion", &Get<Shown<kCrossPromotion>>);
    list("getPromotion", &Get<Shown<kPromotion>>);
    list("getPrivacySettings", &Get<PrivacySettings>);
    list("getSocial", &Get<Social>);
    list("getAnalytics", &Get<Analytics>);
    list("getAppsFlyer", &Get<AppsFlyer>);
    list("getSessionMgr", &Get<SessionMgr>);
    list("getPopUpMgr", &Get<PopUpMgr>);
    list("getConnectivityManager", &Get<ConnectivityManager>);
    list("getRemoteConfig", &Get<RemoteConfig>);
    list("getQvpConfiguration", &Get<QvpConfiguration>);
  }

  static void Start(std::string configuration, NativeObject /*activity*/) {
    PhoneRun& phone = PhoneRun::Now();
    // Stored before the messages go out, so that the game finds its parts when it asks for them in
    // answer.
    phone.configuration = std::move(configuration);
    phone.isStarted = true;
    TellStarted();
  }
  static std::string PackageInfo() { return Application::Id() + " " + Application::Version(); }
  static bool OnBackPressed() { return PhoneRun::Now().Cancel(); }
};

struct Communication : NativeBodyOf<Communication> {
  static constexpr char kName[] = "QvPCommunicationInterface";
  static void List(NativeMembers& list) {
    list.Static("getInstance", &Get<Communication>);
    list("setup", &Setup);
    list("getServiceManager", &Get<ServiceManager>);
  }
  static void Setup() {
    PhoneRun::Now().isSetUp = true;
    TellStarted();
  }
};

// ---- Beside the services

struct AppLauncher : NativeBodyOf<AppLauncher> {
  static constexpr char kName[] = "QvPAppLauncher";
  static void List(NativeMembers& list) {
    list.New(&Get<AppLauncher>);
    list("OpenAppImpl", &Open);
  }
  // The game's own page in the shop, where players rate it.
  static void Open(std::string /*store*/, std::optional<std::string>, std::optional<std::string>,
                   NativeObject /*activity*/) {
    Device::ShowToast(PhoneWords("This game is in no shop yet"));
  }
};

struct Share : NativeBodyOf<Share> {
  static constexpr const char* kName = PhoneNames::kSharePlugin;
  static void List(NativeMembers& list) { list.Static(PhoneNames::kShare, &Show); }
  // With a chooser the player first sees what is passed on. It is then opened in the program that the player
  // has for it, from where it can go on.
  static void Show(std::optional<std::string> text, std::optional<std::string> file,
                   std::optional<std::string> address, std::optional<std::string> /*subject*/,
                   std::optional<std::string> /*type*/, bool hasChooser,
                   std::optional<std::string> /*title*/) {
    const std::string link = address.value_or(""), path = file.value_or("");
    // A file goes before an address; with neither there is nothing to open and the call ends
    // without a card.
    const std::string target = path.empty() ? link : path;
    if (target.empty()) return;
    // Holds a copy of the target, as the card may call it after this method has returned.
    const auto open = [target] { Application::OpenAddress(target); };
    if (!hasChooser) return open();
    const auto bytes = path.empty() ? std::nullopt : Files::Read(path);
    const auto picture = std::make_shared<Texture>();
    const bool isPicture = bytes && picture->Decode(*bytes);
    // Children may read it. An address tells them nothing, and the words often end with one.
    std::string words(Trim(Replace(text.value_or(""), link, "")));
    // If the text was just the link, nothing is left of it; without a picture the card would be
    // blank, so it names the address or the file.
    if (words.empty() && !isPicture) words = path.empty() ? link : Files::Path(path).filename().string();
    PhoneRun::Now().Show(ShareCard(words, isPicture ? picture : nullptr, open));
  }
};

}  // namespace

void SetPhoneReady(const std::string& service, bool isReady) {
  PhoneRun& phone = PhoneRun::Now();
  // The exchange stands first, so the value is stored even before the start. No message follows
  // then, nor when the value is the same as before.
  if (std::exchange(phone.ready[service], isReady) == isReady || !phone.hasToldStart) return;
  for (const Showing* showing : {&kInterstitials, &kRewardedAds, &kCrossPromotion, &kPromotion}) {
    if (service == showing->service) TellReady(*showing);
  }
}

// These have a constructor or a static member by which the game can begin. The other services are
// reached through the getters of ServiceManager and need no entry.
std::vector<const NativeMembers*> ServiceClasses() {
  return {&NativeMembers::Of<Communication>(), &NativeMembers::Of<ServiceManager>(),
          &NativeMembers::Of<AppLauncher>(), &NativeMembers::Of<Share>()};
}

}  // namespace engine
