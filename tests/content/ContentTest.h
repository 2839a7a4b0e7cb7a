// Tests of what the art programs have made. They read the game's own package, as the game does.
#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/motion/Motion.h"
#include "engine/scene/Template.h"
#include "engine/sound/Sound.h"
#include "engine/view/View.h"
#include "tests/support/GameTest.h"

namespace engine {

class ContentTest : public GameTest {
 protected:
  ContentTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (RegisterViewTypes(), RegisterMotionTypes(), RegisterSoundTypes(), true);
    Files::SetPackagedFolder(std::filesystem::absolute("package"));
    Resources::Reset();
  }
  ~ContentTest() override { Files::SetPackagedFolder({}); }

  static Ref<SceneObject> Show(const std::string& path) {
    const auto source = Resources::Load<Template>(path);
    EXPECT_TRUE(source) << path;
    return source ? Ref<SceneObject>(Instantiate(source)) : nullptr;
  }
};

}  // namespace engine
