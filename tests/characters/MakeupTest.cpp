#include <algorithm>
#include <cmath>

#include "characters/MakeupStrokes.h"
#include "characters/MivoMakeupControl.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/view/Camera.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/ProgramTest.h"

namespace Tamsel {
namespace {

std::shared_ptr<Texture> Plain(Colour32 colour) {
  const auto texture = std::make_shared<Texture>(1, 1);
  texture->SetPixels(std::vector{colour});
  return texture;
}

class MakeupTest : public ProgramTest {
 protected:
  MakeupTest() {
    Scenes::Offer("Face", [] {
      return R"({ "objects": [ { "name": "Camera", "components":
                 [ { "Camera": { "main": true, "fieldOfView": 20, "clearColour": "#23B5C0" } } ] } ] })";
    });
    Open("Face");
  }

  // A character that looks over its shoulder at a camera close to its face.
  static Ref<MivoRoleEntity> Sit(const std::string& id) {
    const auto role = MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole(id, "Guest", nullptr, false);
    const Ref<Transform> head = role->Body()->GetBone(MivoRoleBoneID::Head);
    head->SetAngles(head->Angles() + Vector3(0, 20, 0));
    const Vector3 face = head->Position() + Vector3(0, 0.1f, 0);
    Transform& camera = Camera::Main()->Host().Transform();
    camera.SetPosition(face + Vector3(0, 0, 1.2f));
    camera.SetAngles({0, 180, 0});
    return role;
  }

  struct Spot {
    Vector2 middle{0};
    int size = 0;  // in pixels
  };
  // Where two pictures differ.
  static Spot Difference(const Texture& before, const Texture& after) {
    const auto old = before.Pixels(), now = after.Pixels();
    Spot spot;
    for (std::size_t i = 0; i < old.size(); ++i) {
      if (std::abs(old[i].r - now[i].r) + std::abs(old[i].g - now[i].g) < 60) continue;
      const auto width = static_cast<std::size_t>(before.Width());
      spot.middle += Vector2(i % width, i / width);
      ++spot.size;
    }
    if (spot.size > 0) spot.middle /= static_cast<float>(spot.size);
    return spot;
  }
};

// Rows of pixels, texture coordinates, pose and camera together.
TEST_F(MakeupTest, PaintsUnderTheFinger) {
  struct Layer {
    const char* property;
    bool useUV2;
  };
  for (const char* id : {"Mivo", "Vade"}) {
    const auto role = Sit(id);
    const auto head = role->Body()->GetRenderer(MivoRoleRendererID::Head);
    for (const Vector2& screen : {Vector2(1024, 768), Vector2(1600, 720)}) {
      Screen::Simulate(static_cast<int>(screen.x), static_cast<int>(screen.y));
      Frames(2);
      for (const Layer layer : {Layer{"", false}, {"_LayerTex1", false}, {"_LayerTex2", true}}) {
        SCOPED_TRACE(std::string(id) + " " + std::to_string(screen.x) + " " + layer.property);
        MivoMakeupControlPaint painter(head, layer.property, layer.useUV2);
        MivoMakeupPaintKit& kit = *painter.PaintKit();
        ASSERT_TRUE(kit.TargetTexture());
        kit.SetCurrentCanvasLayer(0);
        kit.CurrentPaintMask = std::make_shared<MivoMakeupMask>(nullptr);
        kit.CurrentPattern = std::make_shared<MivoMakeupPattern>(Plain({0, 0, 255, 255}),
                                                                 MivoMakeupPattern::FillMode::CanvasArea);
        kit.CurrentBrush = std::make_shared<MivoMakeupBrush>(
            Plain({0, 0, 0, 255}), Vector2(static_cast<float>(kit.TargetTexture()->Width()) / 40));
        for (const Vector2& place : {Vector2(0, -0.02f), Vector2(0.05f, -0.05f), Vector2(-0.04f, -0.04f)}) {
          const Vector2 finger = screen * 0.5f + place * screen.y;
          const auto before = Play::Picture();
          ASSERT_TRUE(painter.OnPaint(finger));
          EXPECT_TRUE(painter.OnPaintEnd());
          EXPECT_FALSE(painter.OnPaintEnd());
          const Spot spot = Difference(*before, *Play::Picture());
          EXPECT_GT(spot.size, 10);
          EXPECT_LT(glm::distance(spot.middle, finger), screen.y / 100)
              << spot.middle.x << " " << spot.middle.y << " for " << finger.x << " " << finger.y;
          kit.Reset();
        }
        EXPECT_FALSE(painter.OnPaint({2, 2}));
      }
    }
    Destroy(role->Host());
    Frames(2);
  }
}

// A tap on an item puts all of it on at once, as strong on the left as on the right.
TEST_F(MakeupTest, PutsOnAWholePicture) {
  const auto catalogue = MivoRoot::GetInstance<IMivoMakeupData>();
  const auto head = Sit("Mivo")->Body()->GetRenderer(MivoRoleRendererID::Head);
  for (const auto category : {MivoMakeupCategory::Painting, MivoMakeupCategory::Lipstick}) {
    SCOPED_TRACE(EnumName(category));
    MivoMakeupControlPaint painter(head, "_LayerTex1", false);
    for (const auto& item : catalogue->GetItemList(category)) {
      painter.OnCategoryItemChanged(item);
      painter.PaintDirectly();
      const auto wanted = Resources::Load<Texture>(item->m_TexturePath)->Pixels(),
                 painted = painter.PaintKit()->TargetTexture()->Pixels();
      ASSERT_EQ(painted.size(), wanted.size());
      const auto isSame = [](Colour32 a, Colour32 b) { return a.a == b.a; };
      EXPECT_TRUE(std::ranges::equal(painted, wanted, isSame)) << item->m_TexturePath;
    }
    // The finger's brush is as small as before.
    EXPECT_EQ(painter.PaintKit()->CurrentBrush->Size(), Vector2(40));
    painter.PaintKit()->Reset();
  }
}

// Of every category that is painted or exchanged, whoever wears it.
TEST_F(MakeupTest, WipesOffWhatWasPutOn) {
  MivoRoot::Bind<MivoMakeupPaintSignal>();
  MivoRoot::Bind<MivoMakeupPaintEndSignal>();
  MivoRoot::Bind<MakeupClearSignal>();
  const auto catalogue = MivoRoot::GetInstance<IMivoMakeupData>();
  const auto clear = MivoRoot::GetInstance<MakeupClearSignal>();
  for (const char* id : {"Mivo", "Vade"}) {
    const auto role = Sit(id);
    const auto control = role->Host().Add<MivoMakeupControl>();
    clear->Dispatch(MivoMakeupCategory::Lipstick);  // nothing is chosen yet
    control->Init(*role->Body());
    for (const auto& category : catalogue->GetCategoryList()) {
      SCOPED_TRACE(std::string(id) + " " + EnumName(category->Category));
      control->SetCategoryData(category);
      EXPECT_EQ(control->CurrControlExecutor() != nullptr, category->PaintData != nullptr);
      clear->Dispatch(category->Category);
    }
    Destroy(role->Host());
    Frames(2);
  }
}

TEST_F(MakeupTest, ExchangesTexturesAndPutsThemBack) {
  const auto role = Sit("Vade");
  const auto eyes = role->Body()->GetRenderer(MivoRoleRendererID::EyeBall);
  const auto own = eyes->OwnMaterial()->Texture();
  MivoMakeupControlChange lenses(eyes, "");
  lenses.PaintDirectly();  // nothing is chosen yet
  EXPECT_EQ(eyes->OwnMaterial()->Texture(), own);

  const auto item = std::make_shared<MivoMakeupItemData>();
  item->m_TexturePath = "role/girl/girl_top_001_001";  // any picture will do
  lenses.OnCategoryItemChanged(item);
  lenses.PaintDirectly();
  EXPECT_NE(eyes->OwnMaterial()->Texture(), own);
  lenses.ResetTexture();
  EXPECT_EQ(eyes->OwnMaterial()->Texture(), own);
}

// A child may paint for months on one face.
TEST(MakeupStrokesTest, KeepTheLastOfVeryManyPoints) {
  constexpr std::size_t kStrokes = 500, kPoints = 100;
  std::vector<MakeupCoat> coats{{1, {}}, {2, {}}};
  for (std::size_t i = 0; i < kStrokes; ++i) {
    const float height = SnapStroke({0, static_cast<float>(i) / kStrokes}).y;
    coats.back().strokes.emplace_back(kPoints, Vector2(0, height));
  }
  const auto last = coats.back().strokes.back();
  EXPECT_TRUE(DropOldest(coats));
  EXPECT_FALSE(DropOldest(coats)) << "the next strokes have room";
  const auto read = ReadCoats(WriteCoats(coats));
  ASSERT_EQ(read.size(), 2u);
  EXPECT_GT(read[1].strokes.size(), 100u);
  EXPECT_EQ(read[1].strokes.back(), last);
}

}  // namespace
}  // namespace Tamsel
