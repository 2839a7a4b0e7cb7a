// The player's own music: which songs there are, what the phone allows, and the parts of its popups.
#include "engine/device/Application.h"
#include "engine/scene/Time.h"
#include "game/contest/GameMusicPopups.h"
#include "game/contest/GameMusicSongItem.h"
#include "scenes-ui/AppModalView.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

constexpr char kSongs[] = R"({"songs": [
  {"trackName": "Jump", "artist": "The Frogs", "artistId": 7, "artwork": "covers/jump.jpg",
   "trackIds": {"us": 9007199254740993, "DE": 12, "fr": 0}}]})";

TEST(GameMusicData, SongsHaveTheirNumbersInEachCountry) {
  GameMusicData data;
  EXPECT_TRUE(data.SongList().empty());
  data.InitSongList(R"({"songs": 3})");
  EXPECT_FALSE(data.HasSongList());
  data.InitSongList(kSongs);
  data.InitSongList(R"({"songs": []})");
  ASSERT_EQ(data.SongList().size(), 1u);

  const GameMusicSongData& song = *data.SongList().front();
  const std::pair<const char*, std::int64_t> kIds[] = {
      {"us", 9007199254740993}, {"US", 9007199254740993}, {"de", 12}, {"fr", 0}, {"gb", -1}};
  for (const auto& [country, id] : kIds) {
    SCOPED_TRACE(country);
    EXPECT_EQ(song.GetSongIdInCountry(country), id);
    EXPECT_EQ(song.isAvaliableInCountry(country), id > 0);
    EXPECT_EQ(song.ToSongInfo(country) != nullptr, id >= 0);
  }
  const auto info = song.ToSongInfo("DE");
  EXPECT_TRUE(info->IsSongFromAppleMusic);
  EXPECT_EQ(info->SongId + info->Title + info->Artist, "12JumpThe Frogs");
}

// ---- What the phone allows

struct Asker : Component {};

class MusicStatusTest : public GameTest {
 protected:
  using Flags = GameMusicStatusFlags;

  MusicStatusTest() {
    [[maybe_unused]] static const bool isKnown = (Types::Add<Asker>("Test.Asker"), true);
    asker = SceneObject::Create("Asker")->Add<Asker>();
  }
  ~MusicStatusTest() override { Application::Simulate(std::nullopt); }

  void Check() {
    result.reset();
    asker->Run(data.CheckMusicStatus<int>(
        Flags::AppleMusicSubscription,
        [this] {
          ++asked;
          return answer = Promise<int>();
        },
        [](const int& value) { return value > 2; }, 3, 1, [this](int value) { value_ = value; },
        [this](bool isAllowed) { result = isAllowed; }));
    Frames(2);
  }

  GameMusicData data;
  Ref<Asker> asker;
  Promise<int> answer;
  int asked = 0, value_ = 0;
  std::optional<bool> result;
};

TEST_F(MusicStatusTest, ThePhoneIsAskedUntilItAllows) {
  Application::Simulate(Application::Simulated{.platform = RuntimePlatform::IPhone});
  data.AddAuthorizationStatusFlag(Flags::LocalLibraryAuthorization);
  Check();
  EXPECT_FALSE(result.has_value());
  answer.Resolve(2);
  Frames(2);
  EXPECT_EQ(result, false);
  EXPECT_EQ(value_, 2);

  // Nobody waits for ever for a phone that gives up.
  Check();
  answer.Reject("no connection");
  Frames(2);
  EXPECT_EQ(result, false);

  Check();
  answer.Resolve(4);
  Frames(2);
  EXPECT_EQ(result, true);
  Check();
  EXPECT_EQ(result, true);
  EXPECT_EQ(asked, 3);
  EXPECT_TRUE(data.ContainAuthorizationStatusFlag(Flags::LocalLibraryAuthorization));
  data.RemoveAuthorizationStatusFlag(Flags::AppleMusicSubscription);
  EXPECT_FALSE(data.ContainAuthorizationStatusFlag(Flags::AppleMusicSubscription));
}

TEST_F(MusicStatusTest, WithoutSuchAPhoneOneOfTwoAnswersComes) {
  std::set<int> values;
  for (int i = 0; i < 30 && values.size() < 2; ++i) {
    Check();
    EXPECT_FALSE(result.has_value());
    WaitFor([&] { return result.has_value(); }, 2.1);
    EXPECT_EQ(result, value_ == 3);
    values.insert(value_);
    data.RemoveAuthorizationStatusFlag(Flags::AppleMusicSubscription);
  }
  EXPECT_EQ(values, (std::set{1, 3}));
  EXPECT_EQ(asked, 0);
}

// ---- Parts of popups

class MusicPopupTest : public ActivityTest {
 protected:
  MusicPopupTest() { Open("CoverPage"); }
};

TEST_F(MusicPopupTest, ASongLeadsToWhereItCanBeHad) {
  LoadScene(R"({"objects": [{"name": "Song", "components": [{"GameMusicSongItem": {
      "songTitle": "Song/Title", "songArtist": "Song/Artist", "songArtwork": "Song/Artwork",
      "selectGo": "Song/Mark", "playStatusImage": "Song/Status",
      "playStatusSprite": "ui/icons/play", "pauseStatusSprite": "ui/icons/mute"}}],
    "children": [{"name": "Title", "components": [{"Label": {}}]},
                 {"name": "Artist", "components": [{"Label": {}}]},
                 {"name": "Artwork", "components": [{"TextureImage": {}}]},
                 {"name": "Mark", "active": false},
                 {"name": "Status", "components": [{"Image": {}}]}]}]})");
  GameMusicData data;
  data.InitSongList(kSongs);
  const auto item = Scenes::FindComponent<GameMusicSongItem>();
  item->SetSongData(data.SongList().front());
  Frames(2);
  EXPECT_EQ(Find("Song/Title")->Get<Label>()->Text(), "Jump");
  EXPECT_EQ(Find("Song/Artist")->Get<Label>()->Text(), "The Frogs");

  GameMusicData::Instance().CountryCode = "fr";
  item->OnPointerClick({});
  EXPECT_TRUE(phone.Opened().empty());
  GameMusicData::Instance().CountryCode = "us";
  item->OnPointerClick({});
  EXPECT_EQ(phone.Opened(), std::vector<std::string>{"music://"});

  const auto isPlaying = [&] {
    return Find("Song/Status")->Get<Image>()->Sprite() == Resources::Load<Sprite>("ui/icons/mute");
  };
  item->SetIsSelected(true);
  EXPECT_TRUE(isPlaying());
  for (const bool plays : {false, true}) {
    item->OnPointerClick({});
    EXPECT_EQ(isPlaying(), plays);
  }
  EXPECT_EQ(phone.Opened().size(), 1u);
}

// While the game is paused as well.
TEST_F(MusicPopupTest, APlainPopupGrowsAndShrinksAway) {
  LoadScene(R"({"objects": [{"name": "After", "active": false, "components": [{"AppModalView": {}}]},
    {"name": "Popup", "components": [{"MivoUIPopupView": {
      "uiScaleParent": "Popup/Panel", "grayBgObj": "Popup/Grey", "reparentUis": ["Popup/Title"],
      "events": [{"target": "After", "call": "Open"}]}}],
    "children": [{"name": "Grey", "active": false}, {"name": "Panel"}, {"name": "Title"}]}]})");
  Time::SetScale(0);
  Frames(2);
  const Ref<SceneObject> popup = Find("Popup"), panel = popup->Child("Panel");
  EXPECT_TRUE(panel->Child("Title"));
  EXPECT_TRUE(popup->Child("Grey")->Active());
  EXPECT_LT(panel->Transform().LocalScale().x, 0.5f);
  RunFor(0.4);
  EXPECT_EQ(panel->Transform().LocalScale().x, 1);

  popup->Get<MivoUIPopupView>()->Call("DisappearPopupView");
  EXPECT_FALSE(popup->Child("Grey")->Active());
  RunFor(0.4);
  EXPECT_FALSE(popup);
  EXPECT_TRUE(Find("After")->Active());
  Time::SetScale(1);
}

TEST_F(MusicPopupTest, ButtonsOfAPopupTellTheirNames) {
  LoadScene(R"({"objects": [{"name": "Popup", "components": [{"AppModalView": {}},
      {"GameMusicMutePopupView": {"modalView": "."}}],
    "children": [{"name": "Mute", "components": [{"GameMusicPopupButton": {"selfName": "mute"}}]},
      {"name": "Close", "components": [{"MivoUINormalButton": {"buttonId": {"first": "Popup_Close"}}}]}]}]})");
  RunFor(1);
  std::string heard;
  const MusicButtonSignal::Listener listener([&](const std::string& name) { heard += name; });
  MivoRoot::GetInstance<MusicButtonSignal>()->AddListener(listener);
  Find("Popup/Mute")->Get<MivoUINormalButton>()->OnClick();
  EXPECT_EQ(heard, "mute");
  MivoRoot::GetInstance<MusicButtonSignal>()->RemoveListener(listener);

  const Ref<SceneObject> popup = Find("Popup");
  popup->Get<AppModalView>()->Open();
  popup->Child("Close")->Get<MivoUINormalButton>()->OnClick();
  EXPECT_FALSE(popup->Get<AppModalView>()->IsOpen()) << "it closes at once";
}

}  // namespace
}  // namespace Game
