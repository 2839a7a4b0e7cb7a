#include "characters/DressClothControl.h"
#include "characters/GameClothColliderData.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/LineRendererMove.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/view/Camera.h"
#include "engine/view/Cloth.h"
#include "engine/view/LineStrip.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/ProgramTest.h"

namespace Tamsel {
namespace {

// Counts how often it begins to wave.
class Wave : public Cloth {
 public:
  void OnActivated() override { ++begun; }
  int begun = 0;
};

class ClothTest : public ProgramTest {
 protected:
  ClothTest() {
    Types::Add<Wave, Cloth>("Test.Wave");
    Open("CoverPage");
  }
};

TEST_F(ClothTest, BeginsAnewWhereItsDancerStands) {
  const Ref<SceneObject> dress = SceneObject::Create("Dress");
  const Ref<Wave> cloth = dress->Add<Wave>();
  dress->Add<DressClothControl>();
  Frames(2);
  const int shown = cloth->begun;
  const auto moved = MivoRoot::GetInstance<DressClothStateSignal>();
  moved->Dispatch();
  EXPECT_EQ(cloth->begun, shown + 1);
  EXPECT_TRUE(cloth->Enabled());
  dress->SetActive(false);
  moved->Dispatch();
  EXPECT_EQ(cloth->begun, shown + 1);
  DestroyNow(dress);
  moved->Dispatch();  // nobody listens any more
}

// Skirt and plaits of a girl who dances, and what she wears tight.
TEST_F(ClothTest, ClothesSwingWhenAGirlDances) {
  const auto girl =
      MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole("Mivo", "Dancer", nullptr, false);
  girl->Dress()->AddDressItem(
      std::vector<std::string>{"girl_top_001_001", "girl_bottom_001_001", "girl_hair_010"});
  girl->Animation()->SetAnimatorController("Animator/character_base");
  for (const char* name : {"Interface", "Girl", "Boy"}) {
    if (const Ref<SceneObject> other = Scenes::Find(name)) other->SetActive(false);
  }
  const Ref<Camera> camera = Camera::Main();
  camera->Host().Transform().SetPosition({0.6f, 0.7f, 3});
  camera->Host().Transform().SetAngles({0, 190, 0});
  Frames(2);
  EXPECT_FALSE(girl->Dress()->GetRenderer("top")->Host().Get<Cloth>());
  girl->Animation()->Play("dance_02");
  for (const char* part : {"bottom", "hair"}) {
    const Ref<SkinRenderer> renderer = girl->Dress()->GetRenderer(part);
    const Ref<Cloth> cloth = renderer->Host().Get<Cloth>();
    ASSERT_TRUE(cloth) << part;
    float most = 0;
    for (int i = 0; i < 12; ++i) {
      RunFor(0.15);
      Picture("dance-" + std::string(part) + std::to_string(i));
      const auto swung = renderer->Bake()->Positions();
      renderer->SetSway(nullptr);
      const auto stiff = renderer->Bake()->Positions();
      for (std::size_t k = 0; k < stiff.size(); ++k) most = std::max(most, glm::distance(swung[k], stiff[k]));
    }
    EXPECT_GT(most, 0.01f) << part;
    EXPECT_LT(most, 0.1f) << part;
  }
}

class ColliderTest : public GameTest {
 protected:
  ColliderTest() {
    RegisterAssetTypes();
    Files::SetPackagedFolder(Folder());
    Resources::Reset();
  }
  ~ColliderTest() override {
    Files::SetPackagedFolder({});
    Resources::Reset();
  }
};

TEST_F(ColliderTest, BelongToAModel) {
  Files::Write(Folder() / "resources/collider.json", R"([
      {"modelName": "gown", "colliderDataList": [{"boneName": "Spine"}]},
      {"modelName": "cape", "colliderDataList": []},
      {"modelName": "gown", "colliderDataList": [{"boneName": "Left", "centerY": 0.5, "radius": 0.1, "height": 2,
                                                  "direction": 1}, {"boneName": "Right"}]}])");
  const GameClothColliderData table;
  const auto gown = table.GetClothColliders("gown");  // the later entry
  ASSERT_EQ(gown.size(), 2u);
  EXPECT_EQ(gown[0].boneName, "Left");
  EXPECT_FLOAT_EQ(gown[0].centerY, 0.5f);
  EXPECT_EQ(gown[0].direction, 1);
  EXPECT_TRUE(table.GetClothColliders("cape").empty());
  EXPECT_TRUE(table.GetClothColliders("hat").empty());
  EXPECT_TRUE(GameClothColliderData("missing").GetClothColliders("gown").empty());
}

// Two seconds for a way of 1 and 3 units: the corner is reached after half a second.
TEST_F(ClothTest, LinesGrowAtOneSpeed) {
  LoadScene(R"({ "objects": [ { "name": "Line",
      "components": [ { "LineStrip": {} },
                      { "LineRendererMove": { "vertexPath1": ["Line/A", "Line/B", "Line/C"],
                                              "vertexPath2": ["Line/B"], "moveTime": 2 } } ],
      "children": [ { "name": "A", "transform": { "position": [0, 0, 1] } },
                    { "name": "B", "transform": { "position": [1, 0, 1] } },
                    { "name": "C", "transform": { "position": [1, 3, 1] } } ] } ] })");
  const Ref<SceneObject> object = Find("Line");
  const Ref<LineStrip> line = object->Get<LineStrip>();
  const Ref<LineRendererMove> pen = object->Get<LineRendererMove>();
  EXPECT_EQ(line->SortOrder(), 3100);

  pen->ShowPath1(false);
  ASSERT_EQ(line->Points().size(), 3u);
  EXPECT_EQ(line->Points().back(), Vector3(1, 3, 0.9f));  // a little before what it lies on

  pen->ShowPath1(true);
  RunFor(0.25);
  ASSERT_EQ(line->Points().size(), 2u);
  EXPECT_NEAR(line->Points().back().x, 0.5f, 0.05f);
  RunFor(0.75);
  ASSERT_EQ(line->Points().size(), 3u);
  EXPECT_NEAR(line->Points().back().y, 1, 0.1f);
  RunFor(1.1);
  EXPECT_EQ(line->Points().back(), Vector3(1, 3, 0.9f));

  pen->ShowPath2(true);
  EXPECT_EQ(line->Points().size(), 1u);
}

}  // namespace
}  // namespace Tamsel
