// What stands in a scene and looks at others: a mirror, a camera that follows, and the testers' build sign.
#include "engine/core/Files.h"
#include "engine/view/Rays.h"
#include "studio/debug/MivoVCSInfoDisplayer.h"
#include "studio/motion/MivoSceneObjectFollow.h"
#include "studio/objects/MivoInCameraPos.h"
#include "studio/pictures/KvShader.h"
#include "studio/pictures/Mirror.h"
#include "studio/pictures/ZqShaderUtil.h"
#include "tests/engine/view/ViewTest.h"

namespace Tamsel {
namespace {

// The camera looks down on a floor that is a mirror; a red box hangs beside the view, above it.
TEST_F(ViewTest, AMirrorShowsWhatTheCameraCannotSee) {
  MeshData floor;
  AddBox(floor, {-20, -0.1f, -20}, {20, 0, 20});
  const Ref<ModelRenderer> surface = AddModel(floor, {Plain(kWhite, "Mirror")});
  const Ref<Mirror> mirror = surface->Host().Add<Mirror>();
  MeshData box;
  AddBox(box, {-20, 6, 5}, {20, 12, 6});
  AddModel(box, {Solid(kRed)});
  MeshData cellar;
  AddBox(cellar, {-20, -12, 5}, {20, -6, 6});
  AddModel(cellar, {Solid(kGreen)});

  camera->SetOrthographic(false);
  camera->SetFieldOfView(40);
  camera->SetClearColour(kBlue);
  camera->Host().Transform().SetPosition({0, 5, -12});
  camera->Host().Transform().SetAngles({30, 0, 0});
  const std::string reflected = Shown(4, 8);
  EXPECT_THAT(reflected, testing::HasSubstr("rrrr"));
  EXPECT_THAT(reflected, testing::HasSubstr("bbbb"));
  EXPECT_THAT(reflected, testing::Not(testing::HasSubstr("g"))) << "what lies below the floor is not in it";

  mirror->SetEnabled(false);
  Frames(2);
  EXPECT_EQ(Camera::All().size(), 1u);
  EXPECT_FALSE(Scenes::Find("Mirror Refl Camera for Camera"));
}

// Two boxes cover each other in the mirror, the third one lies beyond its edge in part.
TEST_F(ViewTest, AMirrorSurfaceLeavesNothingOut) {
  MeshData floor;
  floor.positions = {{-8, 0, -8}, {-8, 0, 8}, {8, 0, 8}, {8, 0, -8}};
  floor.triangles = {0, 1, 2, 0, 2, 3};
  for (const auto& [colour, x] : {std::pair(kRed, -4.0f), {kGreen, -2.5f}, {kYellow, 6.5f}}) {
    MeshData box;
    AddBox(box, {x, 1, x / 4}, {x + 2, 3, x / 4 + 2});
    AddModel(box, {Solid(colour)});
  }
  camera->SetOrthographic(false);
  camera->SetFieldOfView(60);
  camera->Host().Transform().SetPosition({2, 6, -14});
  camera->Host().Transform().SetAngles({20, 0, 0});

  const auto look = [&](const Ref<ModelRenderer>& surface) {
    const std::shared_ptr<Material> glass = Plain({1, 1, 1, 0.6f}, "Mirror");
    glass->SetNumber("_SrcBlend", 5), glass->SetNumber("_DstBlend", 10), glass->SetNumber("_ZWrite", 0);
    surface->SetMesh(std::make_shared<Mesh>(floor));
    surface->SetMaterials({glass});
    surface->Host().Add<Mirror>();
    Frames(1);
    Destroy(surface->Host());
    return Read(nullptr, Screen::Width(), Screen::Height()).Pixels();
  };
  const auto whole = look(SceneObject::Create("Whole")->Add<ModelRenderer>()),
             parts = look(SceneObject::Create("Parts")->Add<MirrorSurface>());
  Frames(1);
  const auto bare = Read(nullptr, Screen::Width(), Screen::Height()).Pixels();
  // A shade may be lost where a soft edge ends.
  const auto differ = [](const Colour32& a, const Colour32& b) {
    return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > 9;
  };
  int seen = 0, lost = 0;
  for (std::size_t i = 0; i < whole.size(); ++i) {
    seen += differ(whole[i], bare[i]) ? 1 : 0;
    lost += differ(whole[i], parts[i]) ? 1 : 0;
  }
  EXPECT_GT(seen, 200);
  EXPECT_EQ(lost, 0);
}

class FollowTest : public ViewTest {
 protected:
  FollowTest() {
    target->Transform().SetPosition({0, 0, 5});
    camera->Host().Transform().SetPosition({0, 0, -25});
    follower = camera->Host().Add<MivoSceneObjectFollow>();
    follower->obstructionLayerMask.SetUsed(true);
    follower->InitFollowTarget(target->Transform(), Vector3(0));
  }
  Vector3 Place() const { return camera->Host().Transform().Position(); }

  const Ref<SceneObject> target = SceneObject::Create("Dancer");
  Ref<MivoSceneObjectFollow> follower;
};

TEST_F(FollowTest, KeepsItsDistanceAndLooksAtTheTarget) {
  EXPECT_NEAR(Place().z, -15, 1e-4f) << "30 away is too far";
  target->Transform().SetPosition({8, 0, 5});
  Frames(1);
  EXPECT_GT(Place().x, 0.1f);
  EXPECT_LT(Place().x, 2) << "it follows softly";
  follower->Rotate({90, 200});
  follower->Zoom(5);
  RunFor(5);
  const Vector3 away = Place() - target->Transform().Position();
  EXPECT_NEAR(glm::length(away), 15, 0.01f);
  EXPECT_NEAR(glm::dot(camera->Host().Transform().Forward(), -away / glm::length(away)), 1, 1e-4f);
  follower->Zoom(50);
  RunFor(5);
  EXPECT_NEAR(glm::distance(Place(), target->Transform().Position()), 10, 0.01f);
  follower->ReturnInitPosition();
  RunFor(5);
  EXPECT_NEAR(glm::distance(Place(), Vector3(8, 0, -15)), 0, 0.01f);
}

TEST_F(FollowTest, ComesBeforeWhatStandsBetween) {
  const Ref<SceneObject> wall = SceneObject::Create("Wall");
  wall->Add<ColliderBox>()->SetSize({4, 4, 1});
  wall->Transform().SetPosition({0, 0, -5});
  RunFor(3);
  EXPECT_NEAR(Place().z, -4.5f, 0.01f);
  wall->SetActive(false);
  RunFor(3);
  EXPECT_NEAR(Place().z, -15, 0.01f);
}

class BuildSignTest : public ViewTest {
 protected:
  BuildSignTest() {
    Files::SetPackagedFolder(Folder());
    Screen::Simulate(1000, 1000);
    Files::Write(Folder() / "mivo_vcsinfo.json", R"({"CommitId": "4f2a", "LoadTime": "31-01-2024 12:00"})");
  }
  ~BuildSignTest() override { Files::SetPackagedFolder({}); }
  void Tap(std::initializer_list<Vector2> places) {
    for (const Vector2& place : places) sign->TouchPosition(place);
  }

  const Vector2 upperRight{950, 950}, lowerLeft{50, 50}, middle{500, 500}, upperLeft{50, 950};
  const Ref<MivoVCSInfoDisplayer> sign = SceneObject::Create("Sign")->Add<MivoVCSInfoDisplayer>();
};

TEST_F(BuildSignTest, ComesAndGoesWithTheSecretTaps) {
  Tap({upperRight, lowerLeft});
  RunFor(3);
  Tap({middle, upperLeft});
  EXPECT_FALSE(sign->IsDisplayed()) << "that took too long";
  Tap({upperRight, upperRight, lowerLeft, middle, upperLeft});
  EXPECT_TRUE(sign->IsDisplayed());
  EXPECT_THAT(sign->DisplayContent(), testing::EndsWith(" [4f2a]"));
  Frames(1);
  Tap({upperRight, lowerLeft, {300, 300}, middle, upperLeft});
  EXPECT_TRUE(sign->IsDisplayed()) << "one tap went nowhere";
  Tap({upperRight, lowerLeft, middle, upperLeft});
  EXPECT_FALSE(sign->IsDisplayed());
}

TEST_F(BuildSignTest, APlaceHasAColumnAndARow) {
  using Anchor = MivoVCSInfoDisplayer::MivoVCSAnchor;
  EXPECT_EQ(sign->GetTouchPoint({100, 900}), Anchor::UpperLeft);
  EXPECT_EQ(sign->GetTouchPoint({10, 500}), Anchor::MiddleLeft);
  EXPECT_EQ(sign->GetTouchPoint({300, 500}), static_cast<Anchor>(32));
  EXPECT_EQ(sign->GetTouchPoint({300, 300}), Anchor::None);
}

TEST_F(ViewTest, OnePointOnTwoCameras) {
  const Ref<Camera> other = SceneObject::Create("Other")->Add<Camera>();
  other->Host().Transform().SetPosition({100, 0, -20});
  const Ref<SceneObject> hand = SceneObject::Create("Hand");
  hand->Transform().SetPosition({1, 2, 0});
  camera->SetMain(true);
  const Game::MivoInCameraPos star({0, 1, 0}, nullptr, hand->Transform());
  const Vector3 there = star.GetPosByCamera(other);
  EXPECT_NEAR(glm::distance(other->WorldToScreen(there), camera->WorldToScreen({1, 3, 0})), 0, 0.01f);
}

TEST_F(ViewTest, ALineOfSightEndsSomewhere) {
  camera->SetMain(true);
  const Ref<SceneObject> wall = SceneObject::Create("Wall");
  wall->Add<ColliderBox>();
  const Vector2 middle(40, 40);
  EXPECT_TRUE(MivoRay::RaycastByScreenPos(middle, 1));
  EXPECT_FALSE(MivoRay::RaycastByScreenPos(middle, 2)) << "another layer";
  EXPECT_FALSE(MivoRay::RaycastByScreenPos(middle, 1, 20)) << "it is 50 away";
  EXPECT_NEAR(glm::distance(MivoRay::GetWorldPosByZ(middle, 7), Vector3(0, 0, 7)), 0, 1e-3f);
}

TEST_F(ViewTest, SurfacesChangeTheirKind) {
  struct Kind {
    ZqShaderRenderingMode mode;
    int wanted, queue;
    bool isCut, isBlended;
  };
  Material material("Surface");
  for (const Kind& kind : {Kind{ZqShaderRenderingMode::Cutout, -1, 2450, true, false},
                           {ZqShaderRenderingMode::Cutout, 2000, 2000, true, false},
                           {ZqShaderRenderingMode::Transparent, -1, 3000, false, true},
                           {ZqShaderRenderingMode::Opaque, -1, -1, false, false}}) {
    ZqShaderUtil::SetupMaterialWithRenderingMode(material, kind.mode, kind.wanted);
    EXPECT_EQ(material.Queue(), kind.queue);
    EXPECT_EQ(material.Number("_ZWrite"), kind.isBlended ? 0 : 1);
    EXPECT_EQ(ZqShaderUtil::AlphaTestPropertyGroup.GetEnabledSubNames(material).size(), kind.isCut ? 1u : 0u);
  }
  const Ref<ModelRenderer> shown = AddModel({}, {Plain(kRed)});
  KvShader::Set(shown, KvShaderType::Transparent_All);
  EXPECT_EQ(shown->Materials().front()->Shader(), "CUSTOM/Toon/Transparent_Cutout");
}

}  // namespace
}  // namespace Tamsel
