#include <algorithm>
#include <chrono>
#include <cmath>
#include <set>

#include "characters/MakeupStrokes.h"
#include "characters/MivoAssetControl.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "game/progress/GameMakeupData.h"
#include "game/progress/HairColorData.h"
#include "game/progress/TeamData.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;

// ---- The makeup catalogue

using MakeupCatalogueTest = ProgramTest;

TEST_F(MakeupCatalogueTest, HasTheShippedItems) {
  struct Row {
    C category;
    std::size_t count;
    const char *lastIcon, *lastTexture;
    const char* lastDress = "";
    bool isForGirls = true, hasVideos = false;
  };
  const Row rows[] = {
      {C::Cheek, 10, "Sprite/cheek/cheek_10", "texture/cheek/cheek_010"},
      {C::Lipstick, 16, "Sprite/lipstick/lipstick16", "texture/lipstick/lipstick_016", "", true, true},
      {C::Painting, 8, "Sprite/tattoo/tattoo_008", "texture/painting/girl_tattoo_008", "", true, true},
      {C::Eyebrow, 16, "Sprite/eyebrow/eyebrow_016", "texture/eyebrow/eyebrow_016"},
      {C::Eyecolor, 8, "Sprite/eyecolor/coloreye_008", "texture/eye/eye_008", "", true, true},
      {C::Eyelash, 12, "Sprite/eyelash/eyelash12", "texture/eyelash/eyelash_012"},
      {C::Eyeline, 10, "Sprite/eyeline/eyeline10", "texture/eyeline/eyeline_010"},
      {C::Eyeshadow, 16, "Sprite/eyeshadow/eyeshadow_16", "texture/eyeshadow/eyeshadow_016"},
      {C::Cheek_Boy, 16, "Sprite/eyeshadow/eyeshadow_16", "texture/eyeshadow/eyeshadow_016", "", false},
      {C::Hair, 10, "Sprite/girl_hair/girls_hairs_010", "", "girl_hair_010"},
      {C::Accessories, 8, "Sprite/girls_accessories/girl_accessory_008", "", "girl_accessory_008"},
      {C::Beards, 8, "Sprite/boys_beards/beards_008", "", "boy_beards_008", false},
      {C::Moustache, 8, "Sprite/boys_moustache/boy_moustache_008", "", "boy_moustache_008", false, true},
      {C::Eyecolor_Boy, 8, "Sprite/eyecolor/coloreye_008", "texture/eye/eye_008", "", false, true},
      {C::Hair_Boy, 9, "Sprite/boys_hairs/Hairs_010", "", "boy_hair_010", false},
      {C::Painting_Boy, 8, "Sprite/tattoo/tattoo_008", "texture/boypainting/boy_tattoo_008", "", false},
      {C::Accessories_Boy, 8, "Sprite/boys_accessories/boy_accessory_008", "", "boy_accessory_008", false,
       true},
      {C::boy_eyebrow, 8, "Sprite/boy_brow/boy_brow_008", "texture/boy_brow/boy_brow_008", "", false},
      {C::GirlHairColor, 21, "Sprite/hair/hair_color_021", "", "girl_hair_021", true, true},
      {C::BoyHairColor, 21, "Sprite/hair/hair_color_021", "", "boy_hair_021", false, true},
      {C::GirlHat, 28, "Sprite/girl_hat/boy_hat_007", "", "girl_hat_007_004"},
      {C::BoyHat, 28, "Sprite/girl_hat/boy_hat_007", "", "boy_hat_007_004", false},
      {C::GirlSkinColor, 6, "Sprite/skin/skincolor_006", ""},
      {C::BoySkinColor, 6, "Sprite/skin/skincolor_006", "", "", false},
      {C::Grease, 0, "", ""},
  };
  GameMakeupData catalogue;
  for (const Row& row : rows) {
    SCOPED_TRACE(EnumName(row.category));
    const auto& items = catalogue.GetItemList(row.category);
    ASSERT_GE(items.size(), row.count);  // artists add more
    EXPECT_EQ(GameMakeupData::IsGirlMakeupItem(row.category), row.isForGirls);
    EXPECT_EQ(GameMakeupData::MakeupRVCategory(row.category), row.hasVideos);
    if (row.count == 0) continue;
    const auto& last = items[row.count - 1];
    EXPECT_EQ(last->m_IconPaths.front(), row.lastIcon);
    EXPECT_EQ(last->m_TexturePath, row.lastTexture);
    EXPECT_EQ(GameMakeupData::GetDressId(row.category, last->m_Index + 1), row.lastDress);
  }
  EXPECT_EQ(catalogue.GetItemList(C::Hair_Boy)[7]->m_Index, 8);  // there is no eighth one
  EXPECT_FALSE(catalogue.GetItem(C::Accessories_Boy, 8));        // the coach's whistle
  EXPECT_EQ(catalogue.GetItemList(C::GirlHat)[6]->m_IconPaths.back(),
            "Sprite/girl_hat/girl_hat_002_mat_001_color_003");

  EXPECT_EQ(catalogue.GetCategoryList().size(), 19u);
  EXPECT_FALSE(catalogue.GetCategoryData(C::GirlHat));
  const auto lipstick = catalogue.GetCategoryData(C::Lipstick);
  EXPECT_EQ(lipstick->PaintData->paintMaskPath, "mask/lipstick_mask");
  EXPECT_EQ(catalogue.GetMaterialProperty(lipstick->PaintLayer), "_LayerTex1");
  EXPECT_EQ(catalogue.GetCategoryData(C::Painting_Boy)->PaintData->paintLayerId, 1);

  EXPECT_EQ(GameMakeupData::GetSelectBGinfo(C::Beards, 7).size, Vector2(168, 180));
  EXPECT_EQ(GameMakeupData::GetSelectBGinfo(C::Lipstick, 0).lockstatePostion, Vector2(0, 55));
  EXPECT_FALSE(GameMakeupData::GetSelectBGinfo(C::GirlSkinColor, 0).init);
  EXPECT_EQ(GameMakeupData::GetGridInfo(C::Hair_Boy).spacing, Vector2(0, 100));
}

// ---- The crew

TEST(TeamDataTest, StoresOnlyItsFourPlaces) {
  TeamData team;
  team.SetIndex(TeamPosition::Left, false, 2);
  team.SetIndex(TeamPosition::Right, true, 7);  // nobody
  const std::string text = ToJson(team);
  EXPECT_EQ(text, R"({"girlLeftRole":-1,"girlRightRole":7,"boyLeftRole":2,"boyRightRole":-1})");

  const auto read = FromJson<TeamData>(text).record;
  ASSERT_TRUE(read);
  EXPECT_EQ(read->GetRole(TeamPosition::Left, false)->teamIndex, 2);
  EXPECT_FALSE(read->GetRole(TeamPosition::Right, true));
  EXPECT_FALSE(read->GetRole(TeamPosition::Left, true));
  EXPECT_EQ(read->SelectTeamRoleCount(RoleGender::Male), 1);
}

// ---- Looks

class LooksTest : public ProgramTest {
 protected:
  LooksTest() { Open("CoverPage"); }

  static Ref<MivoRoleEntity> Make(const std::string& id) {
    return MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole(id, "Test", nullptr, false);
  }
  static Ref<SkinRenderer> Part(const Ref<MivoRoleEntity>& role, MivoRoleRendererID part) {
    return role->Body()->GetRenderer(part);
  }
};

// All that the code asks for by name, and all that the crews and the catalogue wear.
TEST_F(LooksTest, HaveAllTheirClothes) {
  const auto config = MivoRoot::GetInstance<MivoAssetControl>()->ConfigHolder();
  std::set<std::string> ids = {"hospital_gown", "towel_001", "boy_towel", "girl_head",
                               "boy_head",      "girl_body", "boy_body",  "boy_bottom_001_001_001"};
  const TeamData team;
  for (const bool isGirl : {true, false}) {
    for (int set = 0; set < 8; ++set) {
      const auto& clothes = TeamData::GetDress(isGirl, set);
      ids.insert(clothes.begin(), clothes.end());
    }
    for (const auto& dancer : team.GetRoleDatas(isGirl)) {
      ids.insert(dancer->dressItems.begin(), dancer->dressItems.end());
    }
  }
  GameMakeupData catalogue;
  for (const C category : {C::Hair, C::Hair_Boy, C::Accessories, C::Accessories_Boy, C::Beards, C::Moustache,
                           C::GirlHat, C::BoyHat}) {
    for (const auto& item : catalogue.GetItemList(category)) {
      ids.insert(GameMakeupData::GetDressId(category, item->m_Index + 1));
    }
  }
  for (const std::string& id : ids) EXPECT_TRUE(config->GetItemHolder(id)) << id;
}

// The salon offers nothing without a picture of it, and whatever it paints is seen on a saved look.
TEST_F(LooksTest, HaveAllTheirMakeup) {
  ForgetLog();
  GameMakeupData catalogue;
  for (const auto& category : catalogue.GetCategoryList()) {
    SCOPED_TRACE(EnumName(category->Category));
    EXPECT_TRUE(Resources::Load<Sprite>(category->m_IconNormalPath));
    const auto& paint = category->PaintData;
    const bool isPainted = paint && paint->paintType == MivoMakeupPaintType::PaintTexture;
    const bool isHairColour = category->Category == C::GirlHairColor || category->Category == C::BoyHairColor;
    if (isPainted) {
      EXPECT_TRUE(Resources::Load<Texture>(paint->paintBrushPath));
      if (!paint->paintMaskPath.empty()) EXPECT_TRUE(Resources::Load<Texture>(paint->paintMaskPath));
    }
    if (isHairColour) {
      const int count = static_cast<int>(catalogue.GetItemList(category->Category).size());
      EXPECT_FALSE(HairColorData::GetPaintData(count + 1))
          << "a tint has no picture, so nobody can choose it";
    }
    const auto role = isPainted ? Make(category->Category == C::Painting_Boy ? "Vade" : "Mivo") : nullptr;
    for (const auto& item : catalogue.GetItemList(category->Category)) {
      EXPECT_TRUE(Resources::Load<Sprite>(item->m_IconPaths.front())) << item->m_IconPaths.front();
      if (paint) EXPECT_TRUE(Resources::Load<Texture>(item->m_TexturePath)) << item->m_TexturePath;
      if (isHairColour)
        EXPECT_TRUE(HairColorData::GetPaintData(item->m_Index + 1))
            << item->m_IconPaths.front() << " has no tint";
      if (!isPainted) continue;
      GameCreateRoleTool::SetAllMakeupData(
          *role, {std::make_shared<GameCharacterMakeupData>(category->Category, item->m_Index)});
      const bool isSecond = category->PaintLayer == MivoMakeupPaintLayer::Head_Layer2;
      const auto layer = Part(role, MivoRoleRendererID::Head)
                             ->OwnMaterial()
                             ->Texture(isSecond ? "_LayerTex2" : "_LayerTex1")
                             ->Pixels();
      const auto share =
          static_cast<double>(std::ranges::count_if(layer, [](Colour32 p) { return p.a > 128; })) /
          static_cast<double>(layer.size());
      EXPECT_GT(share, 0.002) << item->m_TexturePath;
      EXPECT_LT(share, 0.25) << item->m_TexturePath;  // a painting, not a new skin
    }
  }
  for (const C category : {C::Eyelash, C::Eyeline, C::GirlHat, C::BoyHat}) {
    for (const auto& item : catalogue.GetItemList(category)) {
      for (const std::string& icon : item->m_IconPaths) EXPECT_TRUE(Resources::Load<Sprite>(icon)) << icon;
      const std::string& texture = item->m_TexturePath;
      EXPECT_TRUE(texture.empty() || Resources::Load<Texture>(texture)) << texture;
    }
  }
  EXPECT_EQ(Count(LogKind::Error), 0);
}

// Makeup that took minutes is not painted anew for each figure and after each start. Whatever has become of
// its picture, the face is the same.
TEST_F(LooksTest, KeepPicturesOfPaintedFaces) {
  const std::filesystem::path folder = Files::CacheFolder() / "faces";
  const auto painted = [](int item) {
    MakeupCoat coat{item, {{}}};
    for (int i = 0; i < 400; ++i) coat.strokes[0].push_back(SnapStroke({i % 20 / 20.0f, i / 400.0f}));
    GameRoleDB look;
    look.AddMakeupData(C::Cheek, item, WriteCoats({coat}));
    return look;
  };
  const auto show = [&](int item) {
    const auto girl = Make("Mivo");
    GameCreateRoleTool::SetAllMakeupData(*girl, painted(item));
    const auto texture = Part(girl, MivoRoleRendererID::Head)->OwnMaterial()->Texture("_LayerTex1");
    DestroyNow(girl->Host());
    return texture;
  };
  auto face = show(3);
  const std::vector<Colour32> pixels = face->Pixels();
  EXPECT_GT(std::ranges::count_if(pixels, [](Colour32 pixel) { return pixel.a > 0; }), 500);
  EXPECT_EQ(show(3), face) << "two figures need only one";
  EXPECT_NE(show(4)->Pixels(), pixels);

  const auto file = [&] {
    for (const std::string& name : Files::List(folder)) {
      Texture picture;
      if (picture.Decode(*Files::Read(folder / name)) && picture.Pixels() == pixels) return folder / name;
    }
    return std::filesystem::path();
  };
  ASSERT_NE(file(), "");
  const std::vector<std::byte> whole = *Files::Read(file());
  std::vector<std::byte> cut(whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(whole.size() / 2));
  for (const auto& bytes : {whole, cut, std::vector<std::byte>()}) {
    face.reset();
    Frames(2);  // now nobody wears it
    Files::Write(file(), bytes);
    face = show(3);
    EXPECT_EQ(face->Pixels(), pixels) << bytes.size();
    ASSERT_NE(file(), "") << "a damaged one is made anew";
  }
  face.reset();
  Frames(2);
  std::filesystem::remove_all(folder);
  EXPECT_EQ(show(3)->Pixels(), pixels);

  for (int i = 0; i < 10; ++i) show(i);
  const std::vector<std::string> former = Files::List(folder);
  EXPECT_LE(former.size(), 8u) << "those of former looks go";
  for (const std::string& name : former)
    std::filesystem::last_write_time(
        folder / name, std::filesystem::file_time_type::clock::now() + std::chrono::hours(1000));
  for (const int item : {11, 12}) show(item);
  const auto isNew = [&](const std::string& name) { return std::ranges::count(former, name) == 0; };
  EXPECT_EQ(std::ranges::count_if(Files::List(folder), isNew), 2)
      << "a clock that was set back must not end it";
}

TEST_F(LooksTest, FitUnderHatsAndCoats) {
  const auto role = Make("Mivo");
  role->Dress()->AddDressItem("girl_hat_001_001");
  GameCreateRoleTool::SetHairMorph(*role);
  EXPECT_EQ(Part(role, MivoRoleRendererID::Hair)->BlendShape(0), 100);
  role->Dress()->RemoveDressItem("girl_hat_001_001");
  GameCreateRoleTool::SetHairMorph(*role);
  EXPECT_EQ(Part(role, MivoRoleRendererID::Hair)->BlendShape(0), 0);

  // Of the accessories only necklaces lie under a coat.
  role->Dress()->AddDressItem("girl_outfitter_001_001");
  int necklaces = 0;
  for (int i = 1; i <= 8; ++i) {
    const std::string id = GameMakeupData::GetDressId(C::Accessories, i);
    role->Dress()->AddDressItem(id);
    GameCreateRoleTool::SetNecklaceMorph(*role);
    const auto worn = role->Dress()->GetDressItem(id);
    ASSERT_TRUE(worn) << id;
    const auto& renderer = worn->ItemRenderers.front();
    const bool isNecklace = renderer->Mesh()->Name().find("necklace") != std::string::npos;
    EXPECT_EQ(renderer->BlendShape(0), isNecklace ? 100 : 0) << id;
    necklaces += isNecklace;
  }
  EXPECT_GT(necklaces, 0);
}

// One accessory of each kind, all at once. Another one of a kind takes the place of the first.
TEST_F(LooksTest, WearAccessoriesTogether) {
  struct Row {
    const char* id;
    std::vector<std::string> together;
    const char *more, *instead;
  };
  for (const Row& row : {Row{"Mivo",
                             {"girl_accessory_001", "girl_accessory_002", "girl_accessory_005",
                              "girl_accessory_007", "girl_glasses_001_001"},
                             "girl_accessory_003",
                             "girl_accessory_001"},
                         {"Vade",
                          {"boy_accessory_002", "boy_accessory_008", "boy_accessory_003", "boy_accessory_005",
                           "boy_glasses_001_001"},
                          "boy_accessory_004",
                          "boy_accessory_003"}}) {
    const auto role = Make(row.id);
    for (const std::string& id : row.together) role->Dress()->AddDressItem(id);
    for (const std::string& id : row.together) EXPECT_TRUE(role->Dress()->ItemIsDressed(id)) << id;
    role->Dress()->AddDressItem(row.more);
    for (const std::string& id : row.together)
      EXPECT_EQ(role->Dress()->ItemIsDressed(id), id != row.instead) << id;
  }
}

// Two of the boy's coats have no sleeves: his arms stay.
TEST_F(LooksTest, HideSleevesAndArmsInCoats) {
  struct Row {
    const char* coat;
    std::size_t topParts, bodyParts;
  };
  const auto boy = Make("Vade");
  const auto parts = [&](const char* id) {
    return boy->Dress()->GetDressItem(id)->ItemRenderers.front()->Materials().size();
  };
  for (const Row& row : {Row{"", 2, 2},
                         {"boy_outfitter_001_001", 1, 1},
                         {"boy_outfitter_005_001", 1, 2},
                         {"boy_outfitter_009_001", 1, 2}}) {
    boy->Dress()->RemoveDressItemByCategory("boy_outfitter");
    if (*row.coat) boy->Dress()->AddDressItem(row.coat);
    GameDressupData::ReplaceDoubleMaterials(*boy, GameRoleID::Vade);
    EXPECT_EQ(parts("boy_top_001_001"), row.topParts) << row.coat;
    EXPECT_EQ(parts("boy_body"), row.bodyParts) << row.coat;
  }
}

TEST_F(LooksTest, ColourSkinAndShapeFaces) {
  const auto girl = Make("Mivo"), boy = Make("Vade");
  const auto skin = [](const auto& role) {
    return Part(role, MivoRoleRendererID::Head)->OwnMaterial()->Colour().Bytes();
  };
  GameCreateRoleTool::SetSkinColor(*girl, 5, true);
  EXPECT_EQ(skin(girl), (Colour32{70, 46, 34, 255}));
  GameCreateRoleTool::SetSkinColor(*boy, 0, false);
  EXPECT_EQ(skin(boy), (Colour32{160, 154, 154, 255}));
  for (const auto& material : Part(boy, MivoRoleRendererID::Body)->OwnMaterials()) {
    EXPECT_EQ(material->Colour().Bytes(), skin(boy));
  }

  const TeamData team;
  GameCreateRoleTool::SetHomeData(*girl, *team.GetRoleDatas(true)[3]);
  for (const auto part : {MivoRoleRendererID::Head, MivoRoleRendererID::EyeBall, MivoRoleRendererID::EyeBrow,
                          MivoRoleRendererID::Eyelash}) {
    EXPECT_EQ(Part(girl, part)->BlendShape(3), 100);
  }

  // Quick looks leave out what is painted.
  const auto layer = Part(girl, MivoRoleRendererID::Head)->OwnMaterial()->Texture("_LayerTex1");
  GameCreateRoleTool::SetSampleMakeupData(*girl, {std::make_shared<GameCharacterMakeupData>(C::Lipstick, 3)});
  EXPECT_EQ(Part(girl, MivoRoleRendererID::Head)->OwnMaterial()->Texture("_LayerTex1"), layer);
}

TEST_F(LooksTest, ColourBeardsWithTheHair) {
  const auto boy = Make("Vade");
  boy->Dress()->AddDressItem(std::vector<std::string>{"boy_beards_002", "boy_moustache_003"});
  const auto pixels = [&](const char* id) {
    return boy->Dress()->GetDressItem(id)->ItemRenderers.front()->Materials().front()->Texture()->Pixels();
  };
  const auto beard = pixels("boy_beards_002"), moustache = pixels("boy_moustache_003");
  HairColorData::SetHairMaterial(*boy, 7);
  EXPECT_NE(pixels("boy_beards_002"), beard);
  EXPECT_NE(pixels("boy_moustache_003"), moustache);
}

TEST_F(LooksTest, ColourDarkHairAsBrightlyAsFairHair) {
  const auto brightness = [&](const char* who) {
    const auto role = Make(who);
    HairColorData::SetHairMaterial(*role, 8);
    double sum = 0;
    const auto pixels = Part(role, MivoRoleRendererID::Hair)->Materials().front()->Texture()->Pixels();
    for (const Colour32 pixel : pixels) sum += pixel.b;
    return sum / static_cast<double>(pixels.size());
  };
  EXPECT_GT(brightness("Vade"), 0.85 * brightness("Mivo"));
}

TEST_F(LooksTest, ColourHairAnewEachTime) {
  const auto role = Make("Mivo");
  const auto pixels = [&] {
    return Part(role, MivoRoleRendererID::Hair)->Materials().front()->Texture()->Pixels();
  };
  const auto own = pixels();
  HairColorData::SetHairMaterial(*role, 7);
  const auto first = pixels();
  HairColorData::SetHairMaterial(*role, 2);
  EXPECT_NE(pixels(), first);
  HairColorData::SetHairMaterial(*role, 7);
  EXPECT_EQ(pixels(), first);
  HairColorData::SetHairMaterial(*role, 0);
  EXPECT_EQ(pixels(), own);
  HairColorData::SetHairMaterial(*role, 99);  // there is none
  EXPECT_EQ(pixels(), own);

  // How saturation and light come out, for the colours that change them.
  struct Row {
    int index;
    float hue;
    std::function<float(float)> saturation, light;
  };
  const Row rows[] = {
      {3, 36, [](float s) { return s - 0.2f; }, [](float v) { return v > 0.4f ? 0.9f * v - 0.05f : v; }},
      {18, 241, [](float s) { return 0.01f + 0.06f * s; },
       [](float v) { return v > 0.9f ? 0.1f + 0.9f * v : v; }},
      {19, 20, [](float s) { return s + 0.01f; }, [](float v) { return v > 0.1f ? 0.5f * v : v; }},
      {20, 21, [](float s) { return 0.01f + 0.01f * s; },
       [](float v) { return v > 0.01f ? 0.5f * v - 0.26f : v; }},
  };
  for (const Row& row : rows) {
    HairColorData::SetHairMaterial(*role, row.index);
    const auto now = pixels();
    for (std::size_t i = 0; i < own.size(); i += own.size() / 50) {
      ASSERT_EQ(now[i].a, own[i].a);
      float hue, saturation, light;
      Colour(own[i]).ToHsv(hue, saturation, light);
      const float value = row.light(light), grey = value * (1 - row.saturation(saturation));
      const auto [darkest, brightest] = std::minmax({now[i].r, now[i].g, now[i].b});
      // A saturation below 0 turns the order round.
      EXPECT_NEAR(brightest, std::clamp(std::max(value, grey), 0.0f, 1.0f) * 255, 1) << row.index;
      EXPECT_NEAR(darkest, std::clamp(std::min(value, grey), 0.0f, 1.0f) * 255, 1) << row.index;
    }
  }
}

}  // namespace
}  // namespace Game
