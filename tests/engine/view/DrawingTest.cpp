#include "engine/view/Drawing.h"

#include "engine/core/Files.h"
#include "engine/view/Particles.h"
#include "engine/view/Pose.h"
#include "tests/engine/view/ViewTest.h"

namespace engine {
namespace {

class DrawingTest : public ViewTest {
 protected:
  static Ref<SkinRenderer> AddFigure(const MeshData& data, const Colour& colour) {
    const auto skin = SceneObject::Create("Figure")->Add<SkinRenderer>();
    skin->SetMesh(std::make_shared<Mesh>(data));
    skin->SetMaterials(Renderer::MaterialList(data.subMeshes.size(), Solid(colour)));
    return skin;
  }
};

TEST_F(DrawingTest, TurnsAboutZThenXThenYInALeftHandedSpace) {
  MeshData data;
  AddBox(data, {0, 0, 0}, {3, 1, 1});  // to the right, with a red tip
  AddBox(data, {3, 0, 0}, {4, 1, 1});
  AddBox(data, {0, 0, 1}, {1, 1, 4});  // forwards
  auto model = AddModel(data, {Solid(kWhite), Solid(kRed), Solid(kBlue)});
  EXPECT_EQ(Shown(), R"(
........
........
........
....wwwr
........
........
........
........)");
  // About z the long arm rises to the left of the origin; then the other one swings from forwards to the
  // right.
  model->Host().Transform().SetAngles({0, 90, 90});
  EXPECT_EQ(Shown(), R"(
....r...
....w...
....w...
....wbbb
........
........
........
........)");
}

TEST_F(DrawingTest, DrawsPartsByTheirMaterials) {
  MeshData data;
  AddPlate(data, {-4, 0, 4, 4});
  AddPlate(data, {0, 0, 4, 4});
  AddPlate(data, {-4, -4, 8, 4});
  auto model = AddModel(data, {Plain(kRed), Plain(kGreen)});
  EXPECT_EQ(Shown(4, 4), "\nrrgg\nrrgg\n....\n....") << "the part without a material is hidden";

  model->SetMaterials({Plain(kRed), nullptr, Plain(kGreen), Plain(kBlue)});
  EXPECT_EQ(Shown(4, 4), "\nrr..\nrr..\nbbbb\nbbbb") << "the extra material lies over the last part";

  model->SetMaterials({Plain(kRed), Plain(kRed), Plain(kBlue)});
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nrrrr\nbbbb\nbbbb");
  EXPECT_EQ(Drawing::LastFrame().drawCalls, 2) << "parts that look alike are drawn at once";
  model->Materials()[1]->SetColour(kGreen);
  EXPECT_EQ(Shown(4, 4), "\nrrgg\nrrgg\nbbbb\nbbbb");
}

TEST_F(DrawingTest, WhoeverChangesAMissingMaterialGetsAPlainOne) {
  const auto renderer = SceneObject::Create("Thing")->Add<ModelRenderer>();
  renderer->SetMaterials({nullptr});
  renderer->OwnMaterial()->SetColour(kRed);
  EXPECT_EQ(renderer->Materials().front()->Colour(), kRed);
}

TEST_F(DrawingTest, AMirroredThingShowsItsFront) {
  MeshData data;
  AddPlate(data, {-4, 0, 4, 4});
  auto model = AddModel(data, {Plain(kRed)});
  AddPlate(data, {-4, -4, 4, 4});
  data.subMeshes.erase(data.subMeshes.begin());
  auto skin = SceneObject::Create("Skin")->Add<SkinRenderer>();
  skin->SetMesh(std::make_shared<Mesh>(data));
  skin->SetMaterials({Plain(kGreen)});
  EXPECT_EQ(Shown(2, 2), "\nr.\ng.");
  model->Host().Transform().SetLocalScale({-1, 1, 1});
  skin->Host().Transform().SetLocalScale({-1, 1, 1});
  EXPECT_EQ(Shown(2, 2), "\n.r\n.g");
}

TEST_F(DrawingTest, SortsBySortOrderThenQueueThenDistance) {
  const auto plate = [&](float z, const Colour& colour, int queue, int order) {
    MeshData data;
    AddPlate(data, {-4, -4, 8, 8}, z);
    auto material = Plain(colour);
    material->SetQueue(queue);
    auto model = AddModel(data, {material});
    model->SetSortOrder(order);
    return model;
  };
  auto near = plate(0, kRed, 3000, 0), far = plate(5, kGreen, 3000, 0);
  EXPECT_EQ(Shown(1, 1), "\nr");
  far->Materials().front()->SetQueue(3001);
  EXPECT_EQ(Shown(1, 1), "\ng");
  near->SetSortOrder(1);
  EXPECT_EQ(Shown(1, 1), "\nr");
}

TEST_F(DrawingTest, MovesAMeshByBonesAndBlendShapes) {
  MeshData data;
  AddPlate(data, {-4, -4, 2, 2});
  AddPlate(data, {2, -4, 2, 2});
  data.skin.resize(8);
  for (std::size_t i = 0; i < 8; ++i) {
    data.skin[i].bones[0] = i < 4 ? 0 : 1;
    data.skin[i].weights[0] = 1;
  }
  data.bindMatrices = {Matrix(1), Matrix(1)};
  MeshData::BlendShape shape;
  shape.positions.assign(8, Vector3(0));
  for (std::size_t i = 4; i < 8; ++i) shape.positions[i] = {-4, 0, 0};
  data.blendShapes = {shape};

  auto root = SceneObject::Create("Root"), bone = SceneObject::Create("Bone", root);
  auto skin = SceneObject::Create("Skin", root)->Add<SkinRenderer>();
  skin->Host().Transform().SetPosition({100, 0, 0});  // does not matter
  skin->SetMesh(std::make_shared<Mesh>(data));
  skin->SetMaterials({Plain(kRed), Plain(kGreen)});
  skin->SetRootBone(root->Transform());
  skin->SetBones({bone->Transform(), nullptr});
  bone->Transform().SetPosition({0, 6, 0});
  EXPECT_EQ(Shown(4, 4), "\nr...\n....\n....\n...g") << "a missing bone counts as the root";

  skin->SetBlendShape(0, 50);
  skin->SetBlendShape(7, 100);  // past the end
  EXPECT_EQ(Shown(4, 4), "\nr...\n....\n....\n..g.");

  const auto baked = skin->Bake();
  const Vector3 corner = skin->Host().Transform().ToWorld(baked->Positions()[4]);
  EXPECT_NEAR(corner.x, 0, 1e-4f);
  EXPECT_NEAR(corner.y, -4, 1e-4f);

  // Posed and photographed within one call, while the object is off.
  auto target = std::make_shared<RenderTarget>(40, 40);
  camera->SetTarget(target);
  bone->Transform().SetPosition({2, 6, 0});
  camera->Render();
  EXPECT_EQ(Golden(Read(target, 40, 40), 4, 4), "\n.r..\n....\n....\n..g.");
}

// Whatever moved before, the corners lie where those of a renderer lie that sees the mesh for the first time.
TEST_F(DrawingTest, OnlyWhatMovedIsMovedAgain) {
  MeshData data;
  for (int i = 0; i < 4; ++i) AddPlate(data, {static_cast<float>(i), 0, 1, 1});
  data.skin.assign(16, {{0}, {1}});
  for (std::size_t i = 4; i < 8; ++i) data.skin[i] = {{1, 0}, {0.75f, 0.25f}};
  for (std::size_t i = 8; i < 12; ++i) data.skin[i] = {{2}, {1}};
  data.bindMatrices.assign(3, Matrix(1));
  MeshData::BlendShape shape;
  shape.positions.assign(16, Vector3(0, 0.5f, 0));
  data.blendShapes = {shape};
  const auto mesh = std::make_shared<Mesh>(data);
  const auto root = SceneObject::Create("Root");
  SkinRenderer::BoneList bones;
  for (int i = 0; i < 3; ++i) bones.push_back(SceneObject::Create("Bone", root)->Transform());
  const auto add = [&] {
    const auto skin = SceneObject::Create("Skin")->Add<SkinRenderer>();
    skin->SetMesh(mesh);
    skin->SetMaterials({Plain(kRed)});
    skin->SetBones(bones);
    return skin;
  };
  const auto skin = add();
  std::shared_ptr<Sway> wind;
  const auto sway = std::make_shared<Sway>();
  sway->offsets = {{0, 0, 0}};
  sway->vertices = {{9, 1}, {13, 2}};
  sway->shares = {{0, 1}, {0, 0.5f}};
  const auto turn = [](Transform& bone, float angle) { bone.SetLocalAngles({angle, angle / 2, angle}); };

  const struct {
    const char* what;
    std::function<void()> change;
    int moved;
  } steps[] = {
      {"all is new", [] {}, 16},
      {"nothing", [] {}, 0},
      {"one bone", [&] { turn(*bones[2], 30); }, 4},
      {"one that moves corners together with another", [&] { turn(*bones[1], 20); }, 4},
      {"all at once", [&] { turn(root->Transform(), 70); }, 0},
      {"as in a mirror",
       [&] {
         root->Transform().SetLocalScale({-1, 1, 1});
       },
       0},
      {"the bone that most hang on",
       [&] {
         bones[0]->SetLocalPosition({0, 0.25f, 0});
       },
       8},
      {"so little that it counts only in the end",
       [&] {
         for (int i = 0; i < 1000; ++i) {
           bones[2]->SetLocalPosition({static_cast<float>(i) * 4e-6f, 0, 0});
           skin->Bounds();
         }
       },
       0},
      {"a shape", [&] { skin->SetBlendShape(0, 100); }, 16},
      {"squeezed by a bone",
       [&] {
         bones[0]->SetLocalScale({1, 0.5f, 1});
       },
       16},
      {"and let go", [&] { bones[0]->SetLocalScale(Vector3(1)); }, 16},
      {"the wind comes", [&] { skin->SetSway(wind = sway); }, 16},
      {"and blows",
       [&] {
         sway->offsets = {{1, 0, 0}}, ++sway->version;
       },
       2},
      {"a bone moves in it", [&] { turn(*bones[1], 50); }, 6},
      {"all turn in it", [&] { turn(root->Transform(), 10); }, 2},
      {"and it ends", [&] { skin->SetSway(wind = nullptr); }, 16},
  };
  for (const auto& [what, change, moved] : steps) {
    SCOPED_TRACE(what);
    change();
    Frames(1);
    EXPECT_EQ(Drawing::LastFrame().movedCorners, moved);
    const auto fresh = add();
    fresh->SetBlendShape(0, skin->BlendShape(0));
    fresh->SetSway(wind);
    const auto place = [](const Mesh& baked, const SkinRenderer& of, std::size_t i) {
      return of.Host().Transform().ToWorld(baked.Positions()[i]);
    };
    const auto here = skin->Bake(), there = fresh->Bake();
    for (std::size_t i = 0; i < 16; ++i)
      EXPECT_LT(glm::distance(place(*here, *skin, i), place(*there, *fresh, i)), 1e-4f) << i;
    DestroyNow(fresh->Host());
  }
}

TEST_F(DrawingTest, WhatBonesTakeOutOfSightIsNotDrawn) {
  MeshData data;
  AddPlate(data, {-1, -1, 2, 2});
  data.skin.assign(4, {{0}, {1}});
  data.bindMatrices = {Matrix(1)};
  MeshData::BlendShape shape;
  shape.positions.assign(4, {-4, 0, 0});
  data.blendShapes = {shape};
  const auto skin = SceneObject::Create("Skin")->Add<SkinRenderer>();
  skin->SetMesh(std::make_shared<Mesh>(data));
  skin->SetMaterials({Plain(kRed)});
  const auto bone = SceneObject::Create("Bone");
  skin->SetBones({bone->Transform()});
  const auto calls = [this](float x, Vector3 scale = Vector3(1)) {
    Find("Bone")->Transform().SetPosition({x, 0, 0});
    Find("Bone")->Transform().SetLocalScale(scale);
    Frames(1);
    return Drawing::LastFrame().drawCalls;
  };
  EXPECT_EQ(calls(0), 1);
  EXPECT_EQ(calls(4.9f), 1) << "a part of it is in sight";
  EXPECT_EQ(calls(-20), 0);
  EXPECT_EQ(calls(12), 0);
  EXPECT_EQ(calls(12, {10, 1, 1}), 1);
  skin->SetBlendShape(0, 100);
  EXPECT_EQ(calls(8.5f), 1);
}

// Far away nobody counts triangles.
TEST_F(DrawingTest, SmallFiguresShowTheirLighterShapes) {
  MeshData data;
  AddPlate(data, {-1, -1, 1, 2});
  AddPlate(data, {0, -1, 1, 2});
  // The left plate alone, or half of the right one, tells which shape it is.
  data.lighter = {{{0, 1, 2, 0, 2, 3}, {{0, 6}, {6, 0}}}, {{4, 5, 6}, {{0, 0}, {0, 3}}}};
  const auto figure = SceneObject::Create("Figure")->Add<SkinRenderer>();
  figure->SetMesh(std::make_shared<Mesh>(data));
  figure->SetMaterials({Solid(kRed), Solid(kGreen)});
  camera->SetSize(0.9f);
  EXPECT_EQ(Shown(2, 2), "\nrg\nrg");
  camera->SetSize(1);
  EXPECT_EQ(Shown(2, 2), "\nr.\nr.");
  camera->SetSize(2);
  figure->Host().Transform().SetPosition({0, 0, 1});
  EXPECT_EQ(Shown(4, 4), "\n....\n..g.\n....\n....");
  EXPECT_EQ(Drawing::LastFrame().triangles, 1);
  figure->Host().Transform().SetLocalScale(Vector3(2.2f));
  EXPECT_EQ(Shown(2, 2), "\nrg\nrg") << "a large figure is near";
}

// Small figures are so coarse that layers would come through each other.
TEST_F(DrawingTest, WhatIsWornBelowStaysBelowInTheLightestShape) {
  const auto add = [](float z, const Colour& colour) {
    MeshData data;
    AddPlate(data, {-1, -1, 2, 2}, z);
    const MeshData::Lighter same{data.triangles, {{0, 6}}};
    data.lighter = {same, same};
    const auto skin = SceneObject::Create("Figure")->Add<SkinRenderer>();
    skin->SetMesh(std::make_shared<Mesh>(data));
    skin->SetMaterials({Solid(colour)});
    return skin;
  };
  const auto shirt = add(-0.015f, kRed), coat = add(0, kBlue);
  camera->SetSize(2);
  EXPECT_EQ(Shown(4, 4), "\n....\n.rr.\n.rr.\n....");
  shirt->SetClothes({coat}, 2);
  EXPECT_EQ(Shown(4, 4), "\n....\n.bb.\n.bb.\n....");
  camera->SetSize(0.9f);
  EXPECT_EQ(Shown(2, 2), "\nrr\nrr") << "from near nothing moves";
}

// Cloth that lies close lets skin shine through, and all that it hides takes time.
TEST_F(DrawingTest, WhatClothesCoverIsLeftOut) {
  MeshData skin, shirt;
  skin.name = "skin";
  for (const float y : {-4, -2, 0, 2}) AddPlate(skin, {-4, y, 8, 2});
  const auto body = AddFigure(skin, kRed);
  AddPlate(shirt, {-4, 2, 2, 2}, -1);
  AddPlate(shirt, {-4, 0, 2, 2}, -1);
  shirt.covers = {{0, "skin", {false, false, false, false, false, false, true, true}},
                  {1, "skin", {false, false, false, false, true, true, false, false}},
                  {0, "skin", {true, true}},  // of another body
                  {0, "hat", std::vector<bool>(8, true)}};
  const auto worn = AddFigure(shirt, kBlue);
  EXPECT_EQ(Shown(4, 4), "\nbrrr\nbrrr\nrrrr\nrrrr");
  body->SetClothes({body, worn});
  EXPECT_EQ(Shown(4, 4), "\nb...\nb...\nrrrr\nrrrr");
  worn->SetMaterials({Solid(kBlue)});
  EXPECT_EQ(Shown(4, 4), "\nb...\nrrrr\nrrrr\nrrrr") << "without its sleeve";
  worn->SetMaterials({Plain(kBlue), Solid(kBlue)});
  EXPECT_EQ(Shown(4, 4), "\nbrrr\nb...\nrrrr\nrrrr") << "one may see through it";
  worn->Host().SetActive(false);
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nrrrr\nrrrr\nrrrr");
  DestroyNow(worn->Host());
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nrrrr\nrrrr\nrrrr");
}

// Each shape has triangles of its own.
TEST_F(DrawingTest, WhatClothesCoverIsLeftOutOfTheLighterShapesToo) {
  MeshData skin, shirt;
  skin.name = "skin";
  AddPlate(skin, {-1, -1, 1, 2});
  AddPlate(skin, {0, -1, 1, 2});
  const MeshData::Lighter same{skin.triangles, skin.subMeshes};
  skin.lighter = {same, same};
  AddPlate(shirt, {5, 5, 1, 1});  // out of sight
  shirt.covers = {{0, "skin", std::vector<bool>(12)}};
  std::vector<bool>& covered = shirt.covers[0].triangles;
  covered[2] = covered[3] = true;  // the right plate
  covered[4] = covered[5] = true;  // the left one of the lighter shape
  const auto body = AddFigure(skin, kRed);
  body->SetClothes({AddFigure(shirt, kBlue)});
  camera->SetSize(0.9f);
  EXPECT_EQ(Shown(2, 2), "\nr.\nr.");
  camera->SetSize(1);
  EXPECT_EQ(Shown(2, 2), "\n.r\n.r");
}

TEST_F(DrawingTest, LaterCamerasDrawOverEarlierOnes) {
  camera->SetClearColour(kRed);
  MeshData data;
  AddPlate(data, {-4, -4, 8, 4}, -20);
  auto near = AddModel(data, {Solid(kWhite)});

  auto part = SceneObject::Create("Part")->Add<Camera>();
  part->SetDrawOrder(-1);
  part->SetClearColour(kGreen);
  part->SetViewport({0.5f, 0, 0.5f, 1});
  part->SetLayers(0);
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nrrrr\nwwww\nwwww") << "the lower order comes first and is covered";
  part->SetDrawOrder(1);
  EXPECT_EQ(Shown(4, 4), "\nrrgg\nrrgg\nwwgg\nwwgg");

  // A picture that keeps the colours but not the depth: what lies behind shows all the same.
  MeshData far;
  AddPlate(far, {-4, -2, 8, 4}, 30);
  auto behind = AddModel(far, {Solid(kBlue)});
  behind->Host().SetLayer(3);
  camera->SetLayers(~(1u << 3));
  part->CopySettings(*camera);
  part->SetDrawOrder(1);
  part->SetLayers(1u << 3);
  part->SetClear(CameraClear::Depth);
  part->Host().Transform().SetPosition({0, 0, -50});
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nbbbb\nbbbb\nwwww");
  part->SetClear(CameraClear::Nothing);
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nbbbb\nwwww\nwwww");
}

TEST_F(DrawingTest, WhatALaterCameraHidesIsNotDrawn) {
  MeshData data;
  AddPlate(data, {-4, -4, 8, 8});
  const auto plate = AddModel(data, {Solid(kWhite)});
  const auto cover = SceneObject::Create("Cover")->Add<Camera>();
  cover->SetDrawOrder(1);
  cover->SetLayers(0);
  const auto calls = [this] {
    Frames(1);
    return Drawing::LastFrame().drawCalls;
  };
  EXPECT_EQ(calls(), 0);
  cover->SetViewport({0, 0, 0.5f, 1});
  EXPECT_EQ(calls(), 1);
  cover->SetViewport({0, 0, 1, 1});
  cover->SetClear(CameraClear::Depth);
  EXPECT_EQ(calls(), 1);
  // A picture is needed all the same.
  cover->SetClear(CameraClear::Colour);
  camera->SetTarget(std::make_shared<RenderTarget>(8, 8));
  EXPECT_EQ(calls(), 1);
}

TEST_F(DrawingTest, APhotoIsUprightAndKnowsWhatWasCovered) {
  MeshData data;
  AddPlate(data, {-4, 0, 4, 4});
  AddPlate(data, {-4, -4, 4, 4});
  auto model = AddModel(data, {Plain(kRed), Plain(kBlue)});
  auto target = RenderTarget::Borrow(40, 40, 24, TextureFormat::Rgba32, 4);
  camera->SetTarget(target);
  camera->Render();

  Texture photo(60, 40);
  RenderTarget::SetActive(target);
  photo.ReadActive({0, 0, 60, 40});
  RenderTarget::SetActive(nullptr);
  Texture copy;
  ASSERT_TRUE(copy.Decode(photo.EncodePng()));
  EXPECT_EQ(Golden(copy, 3, 2), "\nr..\nb..") << "what lies outside the target is black";
  EXPECT_EQ(copy.Pixel(5, 5).a, 1);
  EXPECT_EQ(copy.Pixel(35, 5).a, 0);

  // A target serves as a texture, upright too, and may have to be merged while another picture is drawn.
  camera->Render();
  camera->SetTarget(nullptr);
  model->SetMesh([&] {
    MeshData whole;
    AddPlate(whole, {-4, -4, 8, 8});
    return std::make_shared<Mesh>(whole);
  }());
  auto shown = Plain(kWhite);
  shown->SetTexture(target);
  model->SetMaterials({shown});
  EXPECT_EQ(Shown(2, 2), "\nr.\nb.");
  target->Free();
  EXPECT_EQ(Shown(2, 2), "\n..\n..") << "what names a freed picture draws nothing";
}

TEST_F(DrawingTest, EdgesAreSmoothInEveryFrame) {
  MeshData data;
  AddPlate(data, {-2, -2, 4, 4});
  auto model = AddModel(data, {Solid(kWhite)});
  for (const float angle : {3.0f, 20.0f, 45.0f}) {
    model->Host().Transform().SetAngles({0, 0, angle});
    for (int frame = 0; frame < 2; ++frame) {
      Frames(1);
      int between = 0;
      float sum = 0;
      for (const Colour32& pixel : Read(nullptr, 80, 80).Pixels()) {
        between += pixel.r > 20 && pixel.r < 235;
        sum += static_cast<float>(pixel.r) / 255;
      }
      EXPECT_GT(between, 80) << "four edges of forty pixels, turned by " << angle;
      EXPECT_NEAR(sum, 40 * 40, 25) << "nothing grows or shrinks";
    }
  }
}

// Black hair, before what shows through the picture.
TEST_F(DrawingTest, EdgesAreSmoothWhereNothingLiesBehind) {
  MeshData data;
  AddPlate(data, {-2, -2, 4, 4});
  for (const Colour& colour : {kWhite, Colour(0, 0, 0, 1)}) {
    auto model = AddModel(data, {Solid(colour)});
    model->Host().Transform().SetAngles({0, 0, 20});
    const auto target = std::make_shared<RenderTarget>(80, 80, 24, TextureFormat::Rgba32, 4);
    target->DrawOften();
    camera->SetClearColour({0, 0, 0, 0});
    camera->SetTarget(target);
    camera->Render();
    int between = 0;
    for (const Colour32& pixel : Read(target, 80, 80).Pixels()) between += pixel.a > 20 && pixel.a < 235;
    EXPECT_GT(between, 80) << colour.r;
    model->Host().SetActive(false);
  }
}

TEST_F(DrawingTest, EdgesAreSmoothCloseBeforeSomethingElse) {
  MeshData data;
  AddPlate(data, {-9, -9, 18, 18});
  AddPlate(data, {-2, -2, 4, 4}, -0.2f);  // two pixels before it
  auto model = AddModel(data, {Solid(kRed), Solid(kWhite)});
  model->Host().Transform().SetAngles({0, 0, 20});
  camera->SetFieldOfView(2 * glm::degrees(std::atan(4.0f / 50)));
  for (const bool isFlat : {true, false}) {
    camera->SetOrthographic(isFlat);
    Frames(1);
    int between = 0;
    for (const Colour32& pixel : Read(nullptr, 80, 80).Pixels()) between += pixel.g > 20 && pixel.g < 235;
    EXPECT_GT(between, 80) << (isFlat ? "orthographic" : "perspective");
  }
}

TEST_F(DrawingTest, EdgesAreSmoothWhereverSomethingStands) {
  MeshData data;
  AddPlate(data, {-1, -1, 2, 2});
  const Vector2 places[] = {{-2.5f, -2.5f}, {2.5f, 2.5f}, {2.5f, -2.5f}};
  for (const Vector2& place : places) {
    auto model = AddModel(data, {Solid(kWhite)});
    model->Host().Transform().SetPosition({place, 0});
    model->Host().Transform().SetAngles({0, 0, 20});
  }
  Frames(1);
  const Texture& picture = Read(nullptr, 80, 80);
  for (const Vector2& place : places) {
    int between = 0;
    for (int i = 0; i < 30 * 30; ++i) {
      const Vector2 pixel = 40.0f + 10.0f * place + Vector2(i % 30, i / 30) - 15.0f;
      const auto light = picture.Pixel(static_cast<int>(pixel.x), static_cast<int>(pixel.y)).r;
      between += light > 0.1f && light < 0.9f;
    }
    EXPECT_GT(between, 40) << "four edges of twenty pixels at " << place.x << ", " << place.y;
  }
}

TEST_F(DrawingTest, ATargetThatWasFreedIsNotBorrowedAgain) {
  const auto borrow = [] { return RenderTarget::Borrow(40, 40, 24, TextureFormat::RgbaHalf); };
  auto target = borrow();
  RenderTarget::GiveBack(target);
  target->Free();
  camera->SetTarget(borrow());
  camera->SetClearColour(kGreen);
  camera->Render();
  EXPECT_EQ(Golden(Read(camera->Target(), 40, 40), 1, 1), "\ng");
}

TEST_F(DrawingTest, WhatDissolvesMakesRoomForWhatTakesItsPlace) {
  MeshData data;
  AddPlate(data, {-4, -4, 8, 8});
  auto material = Plain(kWhite, "Dissolve");
  auto model = AddModel(data, {material});
  const auto seen = [&](float cutoff, float revert) {
    material->SetNumber("_Cutoff", cutoff);
    material->SetNumber("_Revert", revert);
    Frames(1);
    std::vector<bool> pixels;
    for (const Colour32& pixel : Read(nullptr, 80, 80).Pixels()) pixels.push_back(pixel.r > 128);
    return pixels;
  };
  for (const float cutoff : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f}) {
    std::vector<bool> coming = seen(cutoff, 0);
    const auto share = static_cast<float>(std::count(coming.begin(), coming.end(), true)) / (80 * 80);
    EXPECT_NEAR(share, 1 - cutoff, 0.05f);
    coming.flip();
    EXPECT_EQ(seen(cutoff, 1), coming);
  }
}

TEST_F(DrawingTest, ImagePassesChangeTheFinishedPicture) {
  struct Fade : Component, ImagePassHandler {
    std::shared_ptr<Material> material = std::make_shared<Material>("CrossFade");
    void OnImagePass(const std::shared_ptr<RenderTarget>& source,
                     const std::shared_ptr<RenderTarget>& destination) override {
      Drawing::Copy(source, destination, material);
    }
  };
  camera->SetClearColour(kRed);
  auto green = std::make_shared<Texture>(2, 1);
  green->SetPixel(0, 0, kGreen);
  green->SetPixel(1, 0, kBlue);
  auto fade = camera->Host().Add<Fade>();
  fade->material->SetTexture("_tex1", green);
  fade->material->SetNumber("_startTime", 2);
  fade->material->SetNumber("_endTime", 4);
  fade->material->SetNumber("_now", 2);
  EXPECT_EQ(Shown(4, 1), "\ng??b") << "the old picture, smoothed between its two pixels";
  fade->material->SetNumber("_now", 4);
  EXPECT_EQ(Shown(4, 1), "\nrrrr");
  fade->material->SetNumber("_now", 2);
  camera->SetViewport({0.5f, 0, 0.5f, 1});
  EXPECT_EQ(Shown(8, 1), "\n....g??b");
}

TEST_F(DrawingTest, MirrorsDrawOtherCamerasFirst) {
  struct Mirror : Component, BeforeDrawHandler {
    Ref<Camera> other;
    std::shared_ptr<RenderTarget> target = std::make_shared<RenderTarget>(32, 32, 16);
    int calls = 0;
    void OnBeforeDraw(Camera& camera) override {
      if (other == &camera) return;
      ++calls;
      other->SetTarget(target);
      other->Render();
    }
  };
  MeshData data;
  AddPlate(data, {-4, -4, 8, 4});
  auto model = AddModel(data, {Plain(kWhite, "Mirror")});
  auto mirror = model->Host().Add<Mirror>();
  mirror->other = SceneObject::Create("Other")->Add<Camera>();
  mirror->other->SetEnabled(false);
  mirror->other->SetLayers(0);
  mirror->other->SetClearColour(kGreen);
  model->Materials().front()->SetTexture("_Ref", mirror->target);
  EXPECT_EQ(Shown(2, 2), "\n..\ngg");
  EXPECT_EQ(mirror->calls, 1);
  model->Host().Transform().SetPosition({50, 0, 0});
  Frames(1);
  EXPECT_EQ(mirror->calls, 1) << "nobody sees it";
}

TEST_F(DrawingTest, ScreenPointsAndWorldPointsMatch) {
  Screen::Simulate(200, 100);
  camera->Host().Transform().SetPosition({1, 2, 3});
  camera->Host().Transform().SetAngles({20, 130, 0});
  camera->SetViewport({0.25f, 0, 0.5f, 1});
  for (const bool isFlat : {true, false}) {
    camera->SetOrthographic(isFlat);
    for (const Vector3& point : {Vector3(100, 50, 7), Vector3(60, 90, 2), Vector3(120, 10, 300)}) {
      const Vector3 back = camera->WorldToScreen(camera->ScreenToWorld(point));
      EXPECT_NEAR(back.x, point.x, 0.01f);
      EXPECT_NEAR(back.y, point.y, 0.01f);
      EXPECT_NEAR(back.z, point.z, 0.01f);
    }
    const Transform& transform = camera->Host().Transform();
    const Vector3 middle = camera->ScreenToWorld({100, 50, 0});
    EXPECT_NEAR(glm::length(middle - transform.Position()), 0, 1e-4f)
        << "distance 0 is the camera's own plane";
    const Ray ray = camera->ScreenToRay({100, 50});
    EXPECT_NEAR(glm::dot(ray.direction, transform.Forward()), 1, 1e-5f);
  }
  camera->SetOrthographic(true);
  const Vector3 corner = camera->Host().Transform().ToLocal(camera->ScreenToWorld({150, 100, 0}));
  EXPECT_NEAR(corner.x, 4, 1e-4f);
  EXPECT_NEAR(corner.y, 4, 1e-4f);
  EXPECT_NEAR(corner.z, 0, 1e-4f);
}

TEST_F(DrawingTest, WritesTheFinishedFrameIntoAFile) {
  EXPECT_EQ(Shown(1, 1), "\n.");
  // Long tests draw only such frames.
  Drawing::SetFrames(false);
  camera->SetClearColour(kGreen);
  EXPECT_EQ(Shown(1, 1), "\n.");
  Screen::Capture("shots/now.png");
  Frames(1);
  const auto file = Files::Read(Files::PersistentFolder() / "shots/now.png");
  ASSERT_TRUE(file);
  Texture picture;
  ASSERT_TRUE(picture.Decode(*file));
  EXPECT_EQ(picture.Width(), Screen::Width());
  EXPECT_EQ(Golden(picture, 1, 1), "\ng");
}

}  // namespace
}  // namespace engine
