#include "app/Program.h"
#include "data/TovoSettingsData.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/Clip.h"
#include "engine/scene/Template.h"
#include "engine/scene/TemplateReader.h"
#include "engine/sound/Mixer.h"
#include "engine/view/Material.h"
#include "publishing/QvPCore.h"
#include "scenes-ui/SoundMapping.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using PackageTest = GameTest;

// Everything that ships and names other things: a misspelt member or a missing picture is one line here, with
// file and place.
TEST_F(PackageTest, AllThatShipsLoadsWithoutAFault) {
  RegisterAllTypes();
  const std::filesystem::path package = std::filesystem::absolute("package");
  Files::SetPackagedFolder(package);
  Resources::Reset();
  const std::map<std::string, const Type*> types = {
      {".template.json", &TypeOf<Template>()},
      {".material.json", &TypeOf<Material>()},
      {".animator.json", &TypeOf<AnimatorController>()},
      {".mixer.json", &TypeOf<Mixer>()},
      {".clip.json", &TypeOf<Clip>()},
      {"/TovoSettingsData.settings.json", &TypeOf<Orvane::TovoSettingsData>()},
      {"/SoundMapping.settings.json", &TypeOf<Orvane::SoundMapping>()},
      {"/qvpIncludedServices.settings.json", &TypeOf<Orvane::QvPIncludedServicesScriptableObject>()},
  };
  int count = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(package)) {
    const std::string name = file.path().lexically_relative(package).generic_string();
    const auto type = std::find_if(types.begin(), types.end(),
                                   [&](const auto& known) { return name.ends_with(known.first); });
    if (name.ends_with(".scene.json")) {
      const std::string text = Files::ReadText(file.path()).value();
      EXPECT_FALSE(TemplateReader(text, name).ReadScene().empty()) << name;
    } else if (type != types.end()) {
      const std::string path = file.path().lexically_relative(package / "resources").generic_string();
      const std::size_t length = path.size() - Resources::EndingOf(path).size();
      EXPECT_TRUE(Resources::Load(*type->second, path.substr(0, length))) << name;
    } else {
      EXPECT_FALSE(name.ends_with(".settings.json")) << name << ": name its class in the list above";
      continue;
    }
    ++count;
  }
  EXPECT_GT(count, 0);
  for (const Line& line : Logged()) {
    if (line.kind == LogKind::Error) ADD_FAILURE() << line.text;
  }
  Files::SetPackagedFolder({});
}

}  // namespace
}  // namespace engine
