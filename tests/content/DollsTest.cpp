#include <algorithm>
#include <cstdlib>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "content/look/Wear.h"
#include "engine/motion/ClipPose.h"
#include "engine/scene/Time.h"
#include "engine/view/Camera.h"
#include "engine/view/Drawing.h"
#include "engine/view/Renderer.h"
#include "tests/content/ContentTest.h"
#include "tests/support/Play.h"

namespace engine {
namespace {

using testing::IsSubsetOf;

class DollsTest : public ContentTest {
 protected:
  struct Style {
    std::string id;
    std::string covers;  // where it differs from its kind
    bool IsDress() const { return covers.find("Bottom_Pants") != std::string::npos; }
  };
  // One item of each style of a kind, such as "girl_top": colourways share their model.
  static std::vector<Style> Styles(const std::string& category) {
    const auto list = Resources::Load<TextAsset>("asset_config/category/" + category);
    EXPECT_TRUE(list) << category;
    std::vector<Style> styles;
    const std::string text = list ? list->Text() : "";
    const std::regex item(R"re("id":"()re" + category + R"re(_\d{3}(_001)?)",("coverLayerId":"([^"]*)")?)re");
    for (std::sregex_iterator found(text.begin(), text.end(), item), end; found != end; ++found)
      styles.push_back({(*found)[1], (*found)[4]});
    EXPECT_FALSE(styles.empty()) << category;
    return styles;
  }
  static Ref<SceneObject> ShowItem(const std::string& id) {
    return Show("role/" + id.substr(0, id.find('_')) + "/" + id);
  }

  static std::vector<std::string> BoneNames(const SceneObject& model) {
    std::set<std::string> names;
    for (const auto& skin : model.FindAll<SkinRenderer>(Scope::All)) {
      for (const auto& bone : skin->Bones()) names.insert(bone->Host().Name());
    }
    return {names.begin(), names.end()};
  }
};

const std::string kDolls[] = {"girl", "boy"};
const std::string kClothes[] = {"hair", "top", "bottom", "shoes", "outfitter", "hat"};
const std::string kTrinkets[] = {"glasses", "accessory", "bracelet"};

// Seven dancers share a stage. The heaviest outfit that one can put together counts; a coat hides sleeves and
// arms, which are the second part of their mesh.
TEST_F(DollsTest, StayLightInAllTheirThings) {
  const auto triangles = [](const SceneObject& model) {
    std::size_t count = 0;
    for (const auto& skin : model.FindAll<SkinRenderer>(Scope::All))
      count += skin->Mesh()->Triangles(0).size() / 3;
    return count;
  };
  for (const std::string& doll : kDolls) {
    std::size_t sum = triangles(*Show("role/" + doll + "/" + doll));
    std::string heaviestOnes;
    const auto most = [&](const std::string& kind, bool isDress = false) {
      std::pair<std::size_t, std::string> most;
      for (const Style& style : Styles(doll + "_" + kind))
        if (style.IsDress() == isDress) most = std::max(most, {triangles(*ShowItem(style.id)), style.id});
      heaviestOnes += "\n" + most.second + ": " + std::to_string(most.first);
      return most.first;
    };
    std::vector<std::string> kinds = {"hair", "shoes", "outfitter", "glasses"};
    if (doll == "boy") kinds.insert(kinds.end(), {"beards", "moustache"});
    for (const std::string& kind : kinds) sum += most(kind);
    sum += std::max(most("top") + most("bottom"), most("top", true));
    // One accessory of each kind; those on the hair take the hat's place.
    std::map<std::string, std::size_t> accessories = {{"Head_Hat", most("hat")},
                                                      {"Top_Bracelet", most("bracelet")}};
    for (const Style& style : Styles(doll + "_accessory")) {
      std::size_t& heaviest = accessories[style.covers.substr(0, style.covers.find(','))];
      heaviest = std::max(heaviest, triangles(*ShowItem(style.id)));
    }
    for (const auto& [covers, heaviest] : accessories) sum += heaviest;
    EXPECT_LT(sum, 24000u) << "the heaviest of each kind:" << heaviestOnes;
    EXPECT_GT(sum, 10000u) << doll;
  }
}

// A stage of seven has little time left for its audience.
TEST_F(DollsTest, LeaveRoomForACrowd) {
  for (const std::string stage : {"day", "night"}) {
    std::size_t sum = 0, largest = 0;
    for (const auto& skin : Show("stage/" + stage + "-crowd")->FindAll<SkinRenderer>(Scope::All)) {
      EXPECT_EQ(skin->Materials().size(), 1u);
      const std::size_t triangles = skin->Mesh()->Triangles().size() / 3;
      sum += triangles, largest = std::max(largest, triangles);
    }
    EXPECT_LT(sum, 6000u);
    EXPECT_LT(largest, sum / 3) << "those out of sight should cost nothing";
  }
}

// Scenes, crews and the first choice of a look name their clothes. One that is missing would leave somebody
// half dressed.
TEST_F(DollsTest, HaveAllThatIsAskedForByName) {
  std::istringstream names(R"(
      boy_accessory_003 boy_beards_001 boy_beards_002 boy_beards_005 boy_beards_006 boy_beards_007
      boy_beards_008 boy_bottom_001_001_001 boy_bottom_002_001 boy_bottom_003_001 boy_bottom_004_001
      boy_bottom_005_001 boy_bottom_006_001 boy_bottom_007_001 boy_bottom_008_001 boy_bottom_009_001
      boy_bottom_009_004 boy_bottom_010_001 boy_bottom_011_001 boy_glasses_001_001 boy_hair_001
      boy_hair_002 boy_hair_003 boy_hair_004 boy_hair_005 boy_hair_006 boy_hair_007 boy_hair_009
      boy_hair_010 boy_moustache_001 boy_moustache_003 boy_moustache_006 boy_moustache_007
      boy_outfitter_001_001 boy_outfitter_002_001 boy_outfitter_004_001 boy_outfitter_009_001
      boy_outfitter_010_001 boy_outfitter_012_001 boy_shoes_001_001 boy_shoes_003_001 boy_shoes_004_001
      boy_shoes_006_001 boy_shoes_006_003 boy_shoes_007_001 boy_shoes_008_001 boy_shoes_009_001
      boy_shoes_010_001 boy_shoes_011_001 boy_top_001_001 boy_top_002_001 boy_top_003_001 boy_top_004_001
      boy_top_005_001 boy_top_006_001 boy_top_007_001 boy_top_009_001 boy_top_011_001 boy_top_011_004
      boy_towel girl_bottom_001_001 girl_bottom_002_001 girl_bottom_003_001 girl_bottom_004_001
      girl_bottom_006_001 girl_bottom_008_001 girl_bottom_009_001 girl_bottom_010_001 girl_bottom_011_001
      girl_hair_001 girl_hair_002 girl_hair_003 girl_hair_004 girl_hair_005 girl_hair_006 girl_hair_007
      girl_hair_009 girl_hat_006_001 girl_hat_007_001 girl_outfitter_001_001 girl_outfitter_002_001
      girl_outfitter_003_001 girl_outfitter_005_001 girl_outfitter_006_001 girl_outfitter_008_001
      girl_outfitter_009_001 girl_shoes_001_001 girl_shoes_003_001 girl_shoes_004_001 girl_shoes_005_001
      girl_shoes_006_001 girl_shoes_007_001 girl_shoes_008_001 girl_shoes_009_001 girl_shoes_010_001
      girl_shoes_011_001 girl_shoes_012_001 girl_top_001_001 girl_top_002_001 girl_top_003_001
      girl_top_004_001 girl_top_006_001 girl_top_007_001 girl_top_008_001 girl_top_009_001 girl_top_010_001
      hospital_gown towel_001)");
  std::string lists;
  for (const auto& list : Resources::LoadAll<TextAsset>("asset_config/category")) lists += list->Text();
  int count = 0;
  for (std::string name; names >> name; ++count)
    EXPECT_NE(lists.find("\"id\":\"" + name + "\""), std::string::npos) << name;
  EXPECT_EQ(count, 108);
}

// Clothes and motions find bones by their names, below whichever doll.
TEST_F(DollsTest, ShareOneSkeletonOfUniqueNames) {
  std::map<std::string, std::vector<std::string>> bones;
  for (const std::string& doll : kDolls) {
    const auto model = Show("role/" + doll + "/" + doll);
    bones[doll] = BoneNames(*model);
    std::multiset<std::string> all;
    for (const auto& object : model->FindAll<Transform>(Scope::All)) all.insert(object->Host().Name());
    for (const std::string& name : all) EXPECT_EQ(all.count(name), 1u) << doll << ": " << name;
    const auto expect = [&](const std::string& kind) {
      for (const Style& style : Styles(doll + "_" + kind)) {
        const auto item = ShowItem(style.id);
        ASSERT_THAT(BoneNames(*item), IsSubsetOf(bones[doll])) << style.id;
        // Some programs turn bones when they import a model: on the doll's own, its cloth is twisted.
        Wear(*model, *item);
        float change = 0;
        for (const auto& skin : item->FindAll<SkinRenderer>(Scope::All)) {
          const auto made = skin->Mesh(), worn = skin->Bake();
          for (std::size_t i = 0; i < made->Positions().size(); ++i)
            change = std::max(change, glm::distance(made->Positions()[i], worn->Positions()[i]));
        }
        EXPECT_LT(change, 0.001f) << style.id << " is twisted on the doll: its bones are turned";
      }
    };
    for (const std::string& kind : kClothes) expect(kind);
    for (const std::string& kind : kTrinkets) expect(kind);
  }
  EXPECT_EQ(bones["girl"], bones["boy"]);
  EXPECT_THAT((std::vector<std::string>{"Bip001 Head", "Bip001 Spine"}), IsSubsetOf(bones["girl"]));
}

struct FacePoint {
  const char* what;
  Vector2 texture, place;  // the place as one sees it, in thousandths from between the eyes
};

// Makeup and treatments are painted at fixed places of the face's texture.
TEST_F(DollsTest, HaveTheirFacesWhereTheyArePainted) {
  const std::map<std::string, std::vector<FacePoint>> faces = {{"girl",
                                                                {{"eye", {0.364f, 0.468f}, {-74, 0}},
                                                                 {"other eye", {0.746f, 0.468f}, {74, 0}},
                                                                 {"brow", {0.367f, 0.575f}, {-73, 56}},
                                                                 {"eye bag", {0.347f, 0.385f}, {-81, -43}},
                                                                 {"nose", {0.555f, 0.377f}, {0, -46}},
                                                                 {"cheek", {0.328f, 0.346f}, {-88, -58}},
                                                                 {"mouth", {0.555f, 0.274f}, {0, -86}},
                                                                 {"chin", {0.454f, 0.201f}, {-39, -114}},
                                                                 {"forehead", {0.561f, 0.577f}, {2, 57}}}},
                                                               {"boy",
                                                                {{"eye", {0.303f, 0.674f}, {-75, 0}},
                                                                 {"other eye", {0.601f, 0.674f}, {75, 0}},
                                                                 {"brow", {0.302f, 0.745f}, {-75, 55}},
                                                                 {"eye bag", {0.299f, 0.623f}, {-77, -39}},
                                                                 {"nose", {0.452f, 0.621f}, {0, -40}},
                                                                 {"cheek", {0.276f, 0.594f}, {-88, -52}},
                                                                 {"mouth", {0.452f, 0.532f}, {0, -80}},
                                                                 {"forehead", {0.451f, 0.795f}, {0, 93}}}}};
  for (const auto& [doll, points] : faces) {
    const auto model = Show("role/" + doll + "/" + doll);
    const Mesh& head = *model->FindNamed("head")->Get<SkinRenderer>()->Mesh();
    const auto joint = [&](std::string_view name) { return model->FindNamed(name)->Transform().Position(); };
    const Vector3 left = joint("Bip001 L Eye"), middle = (left + joint("Bip001 R Eye")) * 0.5f;
    const float side = left.x > middle.x ? 1.0f : -1.0f;
    for (const FacePoint& point : points) {
      bool isFound = false;
      const auto& corners = head.Triangles();
      for (std::size_t i = 0; i < corners.size() && !isFound; i += 3) {
        const auto uv = [&](std::size_t k) { return head.Uv1()[corners[i + k]]; };
        const auto cross = [](Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; };
        const Vector2 a = uv(0), b = uv(1) - a, c = uv(2) - a, p = point.texture - a;
        const float area = cross(b, c), s = cross(p, c) / area, t = cross(b, p) / area;
        if (area == 0 || s < 0 || t < 0 || s + t > 1) continue;
        const auto at = [&](std::size_t k) { return head.Positions()[corners[i + k]]; };
        const Vector3 place = at(0) + (at(1) - at(0)) * s + (at(2) - at(0)) * t - middle;
        isFound = true;
        EXPECT_LT(glm::distance(Vector2(place.x * side, place.y) * 1000.0f, point.place), 6)
            << doll << "'s " << point.what << ": " << place.x * side * 1000 << " " << place.y * 1000;
      }
      EXPECT_TRUE(isFound) << doll << "'s " << point.what;
    }
  }
}

// Layers of cloth stay in order however deep the knees bend: nothing of pink underwear is seen below an
// outfit.
TEST_F(DollsTest, KeepTheirUnderwearCovered) {
  Screen::Open("Test");
  const std::vector<std::string> outfits[] = {{"girl_top_001_001", "girl_bottom_001_001"},
                                              {"girl_top_002_001", "girl_bottom_002_001"},
                                              {"girl_top_005_001"},
                                              {"girl_top_011_001"},
                                              {"girl_top_012_001", "girl_bottom_001_001"},
                                              {"girl_top_013_001"},
                                              {"boy_top_013_001"},
                                              {"boy_top_001_001", "boy_bottom_001_001"},
                                              {"boy_top_002_001", "boy_bottom_002_001"}};
  for (const auto& outfit : outfits) {
    const std::string doll = outfit.front().substr(0, outfit.front().find('_'));
    LoadScene(
        R"({"objects": [{"name": "Camera", "transform": {"position": [0, 0.65, 4], "angles": [0, 180, 0]},
                "components": [{"Camera": {"main": true, "clearColour": "#FFFFFF"}}]}]})");
    const auto model = Show("role/" + doll + "/" + doll);
    for (const std::string& item : outfit) Wear(*model, *ShowItem(item));
    for (const char* part : {"head", "body", "underwear"})
      model->FindNamed(part)->Get<SkinRenderer>()->SetClothes(Scenes::FindComponents<SkinRenderer>());
    const auto underwear = model->FindNamed("underwear")->Get<SkinRenderer>()->OwnMaterial();
    underwear->SetTexture(nullptr);
    underwear->SetColour({1, 0, 1, 1});
    for (const auto& [name, time] : {std::pair("dance_01", 2.0f), {"dance_01", 2.5f}, {"dance_07", 3.5f}}) {
      const auto clip = Resources::Load<Clip>((doll == "girl" ? "player@" : "player01@") + std::string(name));
      ASSERT_TRUE(clip);
      ClipPose().Write(*model, *clip, time);
      for (const float turn : {0.0f, 90.0f, 180.0f, 270.0f}) {
        model->Transform().SetAngles({0, turn, 0});
        // From near, and as small as its lightest shape is shown.
        for (const auto& [field, height] : {std::pair(20.0f, 400), {45.0f, 600}}) {
          Screen::Simulate(height * 3 / 4, height);
          Camera::Main()->SetFieldOfView(field);
          Frames(1);
          const auto pixels = Play::Picture()->Pixels();
          const auto seen = std::count_if(pixels.begin(), pixels.end(), [](const Colour32& p) {
            return p.r > 120 && p.b > 120 && p.g < 70;
          });
          EXPECT_LT(seen, 3) << outfit.front() << " in " << name << " at " << time << " from " << turn
                             << ", seen through " << field << " degrees";
        }
      }
    }
  }
}

// Small figures have fewer triangles. What is painted on their clothes has to stay where it was, however they
// bend and fly.
TEST_F(DollsTest, KeepTheirStripesStraightWhenTheyAreSmall) {
  Screen::Open("Test");
  Screen::Simulate(600, 800);
  LoadScene(R"({"objects": [{"name": "Camera", "transform": {"position": [0, 0.65, 4], "angles": [0, 180, 0]},
                "components": [{"Camera": {"main": true, "clearColour": "#FFFFFF"}}]}]})");
  const auto model = Show("role/boy/boy"), shirt = ShowItem("boy_top_001_001");
  Wear(*model, *shirt);
  const auto cloth = shirt->Find<SkinRenderer>();
  const std::shared_ptr<Mesh> mesh = cloth->Mesh();
  MeshData data = mesh->Data();
  data.lighter.clear();
  const auto whole = std::make_shared<Mesh>(std::move(data));
  const auto clip = Resources::Load<Clip>("player01@dance_01");
  ASSERT_TRUE(clip);
  // As large as the first lighter shape is shown, and the second one.
  for (const float field : {26.6f, 33.5f}) {
    Camera::Main()->SetFieldOfView(field);
    int slipped = 0;
    for (const float time : {0.5f, 1.0f, 1.5f, 2.0f, 2.5f, 3.0f}) {
      ClipPose().Write(*model, *clip, time);
      const auto look = [&](const std::shared_ptr<Mesh>& shape) {
        cloth->SetMesh(shape);
        Frames(1);
        return Play::Picture()->Pixels();
      };
      const auto near = look(whole), far = look(mesh);
      for (std::size_t i = 0; i < near.size(); ++i) slipped += std::abs(near[i].g - far[i].g) > 90;
    }
    EXPECT_LT(slipped, 1200) << "seen through " << field << " degrees";
  }
}

// The face of small figures is so coarse that it could cut into their eyes and mouths.
TEST_F(DollsTest, KeepWholeEyesAndMouthsWhenTheyAreSmall) {
  Screen::Open("Test");
  Screen::Simulate(900, 1200);
  for (const std::string& doll : kDolls) {
    LoadScene(
        R"({"objects": [{"name": "Camera", "transform": {"position": [0, 0.65, 4], "angles": [0, 180, 0]},
                "components": [{"Camera": {"main": true, "fieldOfView": 36, "clearColour": "#FFFFFF"}}]}]})");
    const auto model = Show("role/" + doll + "/" + doll), shirt = ShowItem(doll + "_top_001_001");
    Wear(*model, *shirt);
    const auto face = model->FindNamed("head")->Get<SkinRenderer>();
    for (const char* part : {"head", "eyeball", "eyelash"}) {
      const auto skin = model->FindNamed(part)->Get<SkinRenderer>();
      skin->SetClothes({shirt->Find<SkinRenderer>()}, 0.5f);
      const auto material = skin->OwnMaterial();
      material->SetTexture(nullptr);
      material->SetColour(skin == face ? Colour{0.5f, 0.5f, 0.5f, 1} : Colour{1, 0, 1, 1});
    }
    const auto look = [&](bool hasFace) {
      face->Host().SetActive(hasFace);
      Frames(1);
      const auto pixels = Play::Picture()->Pixels();
      return std::ranges::count_if(pixels,
                                   [](const Colour32& p) { return p.r > 120 && p.b > 120 && p.g < 70; });
    };
    for (const auto& [name, time] : {std::pair("dance_02", 0.0f), {"dance_02", 2.0f}, {"dance_04", 2.0f}}) {
      const auto clip = Resources::Load<Clip>((doll == "girl" ? "player@" : "player01@") + std::string(name));
      ASSERT_TRUE(clip);
      ClipPose().Write(*model, *clip, time);
      const auto whole = look(false);
      EXPECT_GT(whole, 500) << doll;
      EXPECT_GT(look(true), whole - 6) << doll << " in " << name << " at " << time;
    }
  }
}

// What clothes cover is not drawn. Whoever dances must not show it: one would see right through the doll.
TEST_F(DollsTest, AreWholeBelowTheirClothes) {
  Screen::Open("Test");
  Screen::Simulate(300, 400);
  const std::vector<std::string> outfits[] = {
      {"girl_hair_002", "girl_top_003_001", "girl_bottom_003_001", "girl_shoes_001_001", "girl_hat_001_001"},
      {"girl_hair_003", "girl_top_012_001", "girl_bottom_001_001", "girl_shoes_003_001"},
      {"girl_hair_006", "girl_top_013_001", "girl_outfitter_008_001", "girl_shoes_009_001"},
      {"boy_hair_005", "boy_top_001_001", "boy_bottom_001_001", "boy_shoes_001_001"},
      {"boy_hair_001", "boy_top_002_001", "boy_bottom_002_001", "boy_shoes_007_001",
       "boy_outfitter_005_001"}};
  for (const auto& outfit : outfits) {
    const std::string doll = outfit.front().substr(0, outfit.front().find('_'));
    LoadScene(
        R"({"objects": [{"name": "Camera", "transform": {"position": [0, 0.65, 4], "angles": [0, 180, 0]},
                "components": [{"Camera": {"main": true, "fieldOfView": 20, "clearColour": "#00FF00"}}]}]})");
    const auto model = Show("role/" + doll + "/" + doll);
    for (const std::string& item : outfit) Wear(*model, *ShowItem(item));
    const std::vector<Ref<SkinRenderer>> all = Scenes::FindComponents<SkinRenderer>();
    std::vector<Ref<SkinRenderer>> bare;
    for (const char* part : {"head", "body", "underwear"})
      bare.push_back(model->FindNamed(part)->Get<SkinRenderer>());
    const auto look = [&](const std::vector<Ref<SkinRenderer>>& clothes) {
      for (const auto& skin : bare) skin->SetClothes(clothes);
      Frames(1);
      return Play::Picture()->Pixels();
    };
    int lost = 0;
    for (const auto& [name, time] : {std::pair("dance_01", 2.0f), {"dance_04", 2.5f}, {"dance_07", 3.5f}}) {
      const auto clip = Resources::Load<Clip>((doll == "girl" ? "player@" : "player01@") + std::string(name));
      ASSERT_TRUE(clip);
      ClipPose().Write(*model, *clip, time);
      for (const float turn : {0.0f, 70.0f, 140.0f, 210.0f, 280.0f}) {
        model->Transform().SetAngles({0, turn, 0});
        Frames(1);
        Time::SetScale(0);  // or hair and skirts would swing from one look to the next
        const auto whole = look({});
        const int triangles = Drawing::LastFrame().triangles;
        const auto covered = look(all);
        EXPECT_LT(Drawing::LastFrame().triangles, triangles - 1000) << outfit[1];
        const auto isNothing = [](const Colour32& p) { return p.r < 60 && p.g > 200 && p.b < 60; };
        for (std::size_t i = 0; i < whole.size(); ++i) lost += isNothing(covered[i]) && !isNothing(whole[i]);
        Time::SetScale(1);
      }
    }
    EXPECT_LT(lost, 5) << outfit[0] << " and " << outfit[1];
  }
}

// A coat takes away what it covers of a top. No more than that, or skin shows where the coat stands open.
TEST_F(DollsTest, WearWholeTopsBelowOpenCoats) {
  Screen::Open("Test");
  Screen::Simulate(300, 400);
  const std::pair<std::string, std::string> outfits[] = {{"girl_top_003_001", "girl_outfitter_006_001"},
                                                         {"girl_top_007_001", "girl_outfitter_003_001"},
                                                         {"boy_top_001_001", "boy_outfitter_012_001"},
                                                         {"boy_top_007_001", "boy_outfitter_002_001"}};
  for (const auto& [top, coat] : outfits) {
    const std::string doll = top.substr(0, top.find('_'));
    LoadScene(
        R"({"objects": [{"name": "Camera", "transform": {"angles": [0, 180, 0]},
                "components": [{"Camera": {"main": true, "fieldOfView": 4, "clearColour": "#FFFFFF"}}]}]})");
    const auto model = Show("role/" + doll + "/" + doll);
    Camera::Main()->Host().Transform().SetPosition(model->FindNamed("Bip001 Neck")->Transform().Position() +
                                                   Vector3(0, -0.05f, 4));
    for (const char* part : {"body", "underwear"}) {
      const auto skin = model->FindNamed(part)->Get<SkinRenderer>()->OwnMaterial();
      skin->SetTexture(nullptr);
      skin->SetColour({1, 0, 1, 1});
    }
    const auto worn = ShowItem(top);
    Wear(*model, *worn);
    Wear(*model, *ShowItem(coat));
    const auto cloth = worn->Find<SkinRenderer>();
    const Renderer::MaterialList whole = cloth->Materials();
    ASSERT_EQ(whole.size(), 2u);
    const auto look = [&](const Renderer::MaterialList& materials) {
      cloth->SetMaterials(materials);
      Frames(1);
      return Play::Picture()->Pixels();
    };
    const auto isSkin = [](const Colour32& p) { return p.r > 120 && p.b > 120 && p.g < 70; };
    for (const float turn : {-50.0f, -25.0f, 0.0f, 25.0f, 50.0f}) {
      model->Transform().SetAngles({0, turn, 0});
      const auto before = look(whole), after = look({whole.front()});
      int holes = 0;
      for (std::size_t i = 0; i < after.size(); ++i) holes += isSkin(after[i]) && !isSkin(before[i]);
      EXPECT_LT(holes, 3) << top << " below " << coat << " from " << turn;
    }
  }
}

}  // namespace
}  // namespace engine
