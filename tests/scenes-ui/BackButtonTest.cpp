#include "tests/scenes-ui/ScenesUiTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Listener : public Object, public IBackButtonListener {
 public:
  std::string name;
  bool handles = false;
  std::function<void()> whenAsked;

  void SubscribeToBackButtonEvent() override {}
  void UnSubscribeFromBackButtonEvent() override {}
  bool HandleBackButtonPress() override {
    trace.push_back(name);
    if (whenAsked) whenAsked();
    return handles;
  }
};

class BackButtonTest : public ScenesUiTest {
 protected:
  BackButtonTest() {
    Start();
    for (std::size_t i = 0; i < listeners.size(); ++i) {
      listeners[i] = std::make_unique<Listener>();
      listeners[i]->name = std::to_string(i);
      backButton->AddListener(Of(i));
    }
  }
  Ref<IBackButtonListener> Of(std::size_t i) { return listeners[i].get(); }
  std::vector<std::string> Press() {
    trace.clear();
    Play::PressKey(Key::Escape);
    return trace;
  }

  std::array<std::unique_ptr<Listener>, 4> listeners;
};

TEST_F(BackButtonTest, AsksTheLatestFirstUntilOneHandlesIt) {
  EXPECT_THAT(Press(), ElementsAre("3", "2", "1", "0"));
  listeners[2]->handles = true;
  EXPECT_THAT(Press(), ElementsAre("3", "2"));
  backButton->AddListener(Of(1));
  listeners[3].reset();
  EXPECT_THAT(Press(), ElementsAre("1", "2")) << "again, as it came twice";
  backButton->RemoveListener(Of(2));
  EXPECT_THAT(Press(), ElementsAre("1", "1", "0"));
  ads->isUp = true;
  EXPECT_THAT(Press(), IsEmpty());
}

TEST_F(BackButtonTest, CountsAPressOnceWhenTheKeyIsLetGo) {
  Input::Simulate({}, {Key::Escape});
  trace.clear();
  Frames(1);
  EXPECT_THAT(trace, IsEmpty()) << "it is down";
  Frames(3);
  EXPECT_EQ(trace.size(), 4u);
}

TEST_F(BackButtonTest, ListenersMayLeaveWhileOneIsAsked) {
  // It closes itself and another one, destroys a third, and opens one anew.
  listeners[3]->whenAsked = [&] {
    for (const std::size_t i : {1, 3}) backButton->RemoveListener(Of(i));
    listeners[2].reset();
    backButton->AddListener(Of(3));
  };
  EXPECT_THAT(Press(), ElementsAre("3", "0"));
  EXPECT_THAT(Press(), ElementsAre("3", "0"));
}

}  // namespace
}  // namespace Orvane
