#include "engine/view/ModelFile.h"

#include <algorithm>
#include <cstring>
#include <ctime>
#include <limits>

#include "engine/core/Files.h"
#include "engine/scene/Template.h"
#include "engine/view/Rays.h"
#include "tests/engine/view/ViewTest.h"

namespace engine {
namespace {

std::string Glb(std::string json, const std::vector<float>& numbers) {
  json.resize((json.size() + 3) / 4 * 4, ' ');
  const auto word = [](std::size_t value) {
    const auto number = static_cast<std::uint32_t>(value);
    return std::string(reinterpret_cast<const char*>(&number), 4);
  };
  const std::size_t bytes = numbers.size() * 4;
  return "glTF" + word(2) + word(28 + json.size() + bytes) + word(json.size()) + "JSON" + json + word(bytes) +
         std::string("BIN\0", 4) + std::string(reinterpret_cast<const char*>(numbers.data()), bytes);
}

// A triangle at the left of a node that is turned and moved, and a clip for it.
constexpr const char* kModel = R"({
  "asset": {"version": "2.0"}, "scene": 0, "scenes": [{"nodes": [1]}],
  "nodes": [{"name": "Hand", "mesh": 0, "translation": [1, 2, 3], "rotation": [0, 0.70710678, 0, 0.70710678]},
            {"name": "Body", "children": [2, 0]}, {"name": "Leg"}],
  "meshes": [{"name": "Palm", "primitives": [{"attributes": {"POSITION": 0, "TEXCOORD_0": 1}, "material": 0}]}],
  "materials": [{"name": "Skin", "pbrMetallicRoughness": {"baseColorFactor": [1, 0, 0, 1]}}],
  "animations": [{"name": "wave", "extras": {"loop": true}, "samplers": [{"input": 2, "output": 3}],
                  "channels": [{"sampler": 0, "target": {"node": 0, "path": "translation"}}]}],
  "accessors": [{"bufferView": 0, "componentType": 5126, "type": "VEC3", "count": 3},
                {"bufferView": 0, "byteOffset": 36, "componentType": 5126, "type": "VEC2", "count": 3},
                {"bufferView": 0, "byteOffset": 60, "componentType": 5126, "type": "SCALAR", "count": 2},
                {"bufferView": 0, "byteOffset": 68, "componentType": 5126, "type": "VEC3", "count": 2}],
  "bufferViews": [{"buffer": 0, "byteLength": 92}], "buffers": [{"byteLength": 92}]})";
const std::vector<float> kNumbers = {-1,     0, 0,      /**/ 1, 0,         0,
                                     /**/ 1, 1, 0,  // counter-clockwise, seen from +z
                                     0,      1, /**/ 1, 1,      /**/ 0.5f, 0,  // from the upper left
                                     0,      2,                                //
                                     0,      0, 0,      /**/ 5, 0,         0};

class ModelTest : public ViewTest {
 protected:
  ModelTest() {
    Files::SetPackagedFolder(Folder() / "package");
    Files::Write(Folder() / "package/resources/role/arm.glb", Glb(kModel, kNumbers));
    Files::Write(Folder() / "package/resources/role/broken.glb", Glb(kModel, {1, 2, 3}));
    Resources::Reset();
  }
  ~ModelTest() override { Files::SetPackagedFolder({}); }
};

TEST_F(ModelTest, TurnsTheRightHandedFileIntoOurSpace) {
  auto arm = Instantiate(Resources::Load<Template>("role/arm"));
  ASSERT_EQ(arm->ChildCount(), 2);
  EXPECT_EQ(arm->Child(0)->Name(), "Leg");
  const Transform& hand = arm->Child("Hand")->Transform();
  // What lies to the right in the file, seen from the front of the figure, still does.
  EXPECT_EQ(hand.LocalPosition(), Vector3(-1, 2, 3));
  EXPECT_NEAR(hand.LocalAngles().y, 270, 0.01f);
  const auto mesh = Resources::Load<Mesh>("role/arm/palm");
  ASSERT_TRUE(mesh);
  EXPECT_EQ(mesh, Resources::Load<Mesh>("role/arm"));
  EXPECT_EQ(mesh->Positions()[0], Vector3(1, 0, 0));
  EXPECT_EQ(mesh->Uv1()[0], Vector2(0, 0));

  // Its front still looks along its own +z.
  camera->Host().Transform().SetPosition({0, 0, 50});
  camera->Host().Transform().SetAngles({0, 180, 0});
  arm->Child("Hand")->Transform().SetLocalRotation(Quaternion(1, 0, 0, 0));
  arm->Child("Hand")->Transform().SetLocalPosition({0, 0, 0});
  arm->Child("Hand")->Transform().SetLocalScale({4, 4, 4});
  arm->Child("Hand")->Get<Renderer>()->SetMaterials({Plain(kRed)});
  EXPECT_EQ(Shown(4, 4), "\n...r\n.rrr\n....\n....");
}

TEST_F(ModelTest, ClipsFollowTheSameTurn) {
  const AssetFile file{"role/arm", ".glb", "arm.glb",
                       [this] { return *Files::Read(Folder() / "package/resources/role/arm.glb"); }};
  const auto model = ModelFile::Read(file);
  ASSERT_TRUE(model);
  ASSERT_EQ(model->animations.size(), 1u);
  const ModelFile::Animation& wave = model->animations[0];
  EXPECT_TRUE(wave.loops);
  EXPECT_EQ(wave.length, 2);
  EXPECT_EQ(wave.tracks[0].node, "Hand");
  EXPECT_EQ(wave.tracks[0].values[1], Vector4(-5, 0, 0, 0));
}

TEST_F(ModelTest, ADamagedFileIsReported) {
  EXPECT_FALSE(Resources::Load<Template>("role/broken"));
  EXPECT_TRUE(HasLogged("resources/role/broken.glb: "));

  std::string model = kModel;
  model.replace(model.find("\"mesh\": 0"), 9, "\"mesh\": 0, \"skin\": 0");
  model.replace(model.find("{\"name\": \"Leg\"}"), 15, "{\"name\": \"Leg\"}, {\"name\": \"Lost\"}");
  model.replace(model.find("\"meshes\""), 8, "\"skins\": [{\"joints\": [3]}], \"meshes\"");
  Files::Write(Folder() / "package/resources/role/lost.glb", Glb(model, kNumbers));
  std::vector<float> numbers = kNumbers;
  numbers.back() = std::numeric_limits<float>::quiet_NaN();
  Files::Write(Folder() / "package/resources/role/nowhere.glb", Glb(kModel, numbers));
  Resources::Reset();
  EXPECT_FALSE(Resources::Load<Template>("role/lost"));
  EXPECT_TRUE(HasLogged("a bone lies outside the scene"));
  EXPECT_FALSE(Resources::Load<Template>("role/nowhere")) << "its clip would carry the hand out of the world";
  EXPECT_TRUE(HasLogged("an accessor holds what is no number"));
}

TEST_F(ModelTest, APartWithoutBonesKeepsItsShapeBesideOneWithThem) {
  std::string model = kModel;
  model.replace(model.find("\"mesh\": 0"), 9, "\"mesh\": 0, \"skin\": 0");
  model.replace(model.find("\"meshes\""), 8, "\"skins\": [{\"joints\": [1, 2]}], \"meshes\"");
  const std::string first = "\"material\": 0}";
  model.insert(model.find(first) + first.size(),
               ", {\"attributes\": {\"POSITION\": 0, \"JOINTS_0\": 1, \"WEIGHTS_0\": 1}}");
  Files::Write(Folder() / "package/resources/role/sleeve.glb", Glb(model, kNumbers));
  const auto mesh = Resources::Load<Mesh>("role/sleeve");
  ASSERT_TRUE(mesh);
  ASSERT_EQ(mesh->Data().skin.size(), 6u);
  EXPECT_EQ(mesh->Data().skin[0].weights[0], 1) << "its corners would all fall together";
}

TEST_F(ModelTest, APartMayHaveLighterShapesAndCoverOthers) {
  std::string model = kModel;
  const std::string first = "\"material\": 0}";
  model.replace(model.find(first), first.size(),
                R"("material": 0, "extras": {"lighter": [4, 5], "covers": {"arm": [1, 2, 1]}}})");
  model.insert(model.find("],\n  \"bufferViews\""),
               R"(, {"bufferView": 0, "byteOffset": 12, "componentType": 5125, "type": "SCALAR", "count": 6},
         {"bufferView": 0, "byteOffset": 24, "componentType": 5125, "type": "SCALAR", "count": 3})");
  std::vector<float> numbers = kNumbers;
  const std::uint32_t corners[] = {2, 0, 1, 2, 2, 1};
  std::memcpy(&numbers[3], corners, sizeof corners);
  Files::Write(Folder() / "package/resources/role/glove.glb", Glb(model, numbers));
  const auto mesh = Resources::Load<Mesh>("role/glove");
  ASSERT_TRUE(mesh);
  const MeshData& data = mesh->Data();
  ASSERT_EQ(data.lighter.size(), 2u);
  EXPECT_EQ(data.lighter[0].corners, 3u);
  EXPECT_EQ(data.lighter[1].corners, 2u) << "those of the lightest come first";
  EXPECT_EQ(data.lighter[1].subMeshes.size(), 1u);
  ASSERT_EQ(data.covers.size(), 1u);
  EXPECT_EQ(data.covers[0].mesh, "arm");
  EXPECT_EQ(data.covers[0].triangles, (std::vector<bool>{false, true, true, false}));
}

// Models come from servers, too: no number in them may lead outside its buffer.
TEST_F(ModelTest, AFileCannotClaimMoreThanItHolds) {
  const std::string positions = "\"type\": \"VEC3\", \"count\": 3}";
  const auto withIndices = [](const std::string& accessor) {
    std::string model = kModel;
    model.replace(model.find("\"material\": 0}]"), 14, "\"material\": 0, \"indices\": 4");
    model.insert(model.find("],\n  \"bufferViews\""),
                 ", {\"bufferView\": 0, \"type\": \"SCALAR\", " + accessor);
    return model;
  };
  const auto with = [](const std::string& part, const std::string& other) {
    std::string model = kModel;
    return model.replace(model.find(part), part.size(), other);
  };
  std::string deep = R"({"asset": {"version": "2.0"}, "nodes": [{})";
  for (int i = 0; i < 100'000; ++i) deep += ", {\"children\": [" + std::to_string(i) + "]}";

  const std::pair<const char*, std::string> cases[] = {
      {"rows whose size wraps to a small one",
       with(positions, "\"type\": \"VEC3\", \"count\": 4611686018427387905}")},
      {"rows that need all memory", with(positions, "\"type\": \"VEC3\", \"count\": 9000000000}")},
      {"a place before the buffer", with("\"byteOffset\": 36", "\"byteOffset\": 18446744073709551580")},
      {"indices whose size wraps", withIndices("\"componentType\": 5125, \"count\": 4611686018427387904}")},
      {"indices before the buffer",
       withIndices("\"componentType\": 5125, \"byteOffset\": 18446744073709551612, \"count\": 3}")},
      {"nodes as deep as the stack", deep + "]}"},
      {"a lighter shape of foreign indices",
       with("\"material\": 0}", "\"material\": 0, \"extras\": {\"lighter\": [77]}}")},
      {"numbers that no buffer has to hold",
       with("\"bufferView\": 0, \"componentType\": 5126, " + positions,
            "\"componentType\": 5126, \"type\": \"VEC3\", \"count\": 16000000}")},
      {"more covered triangles than there is memory",
       with("\"material\": 0}", R"("material": 0, "extras": {"covers": {"arm": [0, 2000000000]}}})")},
  };
  for (const auto& [what, model] : cases) {
    const std::string file = Glb(model, kNumbers);
    const auto bytes = std::as_bytes(std::span(file));
    ForgetLog();
    EXPECT_FALSE(ModelFile::Read(
        {"role/wrong", ".glb", "wrong.glb", [&] { return std::vector(bytes.begin(), bytes.end()); }}))
        << what;
    EXPECT_TRUE(HasLogged("wrong.glb: ")) << what;
  }
}

TEST_F(ModelTest, ATouchOnAPosedFaceTellsWhereOnItsPicturesItIs) {
  MeshData data;
  AddPlate(data, {-1, -1, 2, 2});
  for (const Vector2& uv : data.uv1) data.uv2.push_back(uv * 0.5f);
  data.skin.resize(4);
  for (MeshData::Skin& skin : data.skin) skin.weights[0] = 1;
  data.bindMatrices = {Matrix(1)};
  auto face = SceneObject::Create("Face")->Add<SkinRenderer>();
  auto bone = SceneObject::Create("Head");
  bone->Transform().SetPosition({2, 1, 10});
  bone->Transform().SetAngles({0, 0, 90});
  face->Host().Transform().SetPosition({0, 3, 0});
  face->SetMesh(std::make_shared<Mesh>(data));
  face->SetBones({bone->Transform()});
  auto collider = face->Host().Add<ColliderMesh>();
  collider->SetMesh(face->Bake());

  // The face stands on its side: up on the screen is to the left of its own up.
  const Ray ray = camera->ScreenToRay(Vector2(camera->WorldToScreen({2, 1.5f, 10})));
  const auto hit = Rays::Nearest(ray);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->collider, collider);
  EXPECT_NEAR(hit->distance, 60, 0.01f);
  EXPECT_NEAR(hit->uv1.x, 0.75f, 0.001f);
  EXPECT_NEAR(hit->uv1.y, 0.5f, 0.001f);
  EXPECT_NEAR(hit->uv2.x, 0.375f, 0.001f);

  face->Host().SetLayer(2);
  EXPECT_FALSE(Rays::Nearest(ray)) << "rays leave layer 2 out";
  EXPECT_TRUE(collider->Hit(ray)) << "unless one asks the collider itself";
  EXPECT_FALSE(collider->Hit(ray, 59));
}

TEST_F(ModelTest, RaysMeetBoxesAndCapsulesWhereTheirSurfaceIs) {
  auto object = SceneObject::Create("Solid");
  object->Transform().SetPosition({0, 0, 10});
  object->Transform().SetLocalScale({2, 2, 2});
  auto box = object->Add<ColliderBox>();
  auto capsule = object->Add<ColliderCapsule>();
  const Ray ahead{{0, 0, 0}, {0, 0, 1}};
  EXPECT_NEAR(box->Hit(ahead)->distance, 9, 1e-4f);
  box->SetSize({1, 1, 0});
  EXPECT_NEAR(box->Hit(ahead)->distance, 10, 1e-4f) << "a plate can be hit";
  EXPECT_NEAR(capsule->Hit(ahead)->distance, 9, 1e-4f);
  EXPECT_NEAR(capsule->Hit({{0, 10, 10}, {0, -1, 0}})->distance, 8, 1e-4f);
  capsule->SetAxis(0);
  EXPECT_NEAR(capsule->Hit({{0, 10, 10}, {0, -1, 0}})->distance, 9, 1e-4f);
  EXPECT_EQ(Rays::All(ahead).size(), 2u);
  EXPECT_EQ(Rays::All(ahead).front().collider, capsule);
  capsule->SetHeight(8);
  EXPECT_EQ(capsule->Hit({{0, 0, 10}, {1, 0, 0}})->distance, 0) << "from inside";
}

// Every drop of a shower looks a few centimetres ahead, in every frame.
TEST_F(ModelTest, AShortRayDoesNotSearchAMeshFarAway) {
  MeshData data;
  for (int i = 0; i < 20'000; ++i) AddPlate(data, {-1, -1, 2, 2});
  const auto collider = SceneObject::Create("Head")->Add<ColliderMesh>();
  collider->Host().Transform().SetPosition({0, 0, 10});
  collider->Host().Transform().SetLocalScale({2, 2, 2});
  collider->SetMesh(std::make_shared<Mesh>(std::move(data)));
  // The shortest of some, since other threads of this program may work beside the rest.
  const auto time = [&](float length) {
    std::clock_t shortest = std::numeric_limits<std::clock_t>::max();
    for (int i = 0; i < 20; ++i) {
      const std::clock_t start = std::clock();
      EXPECT_EQ(collider->Hit({{0, 0, 0}, {0, 0, 1}}, length).has_value(), length > 10);
      shortest = std::min(shortest, std::clock() - start);
    }
    return shortest;
  };
  EXPECT_LT(time(9.9f) * 10, time(10.1f));
}

}  // namespace
}  // namespace engine
