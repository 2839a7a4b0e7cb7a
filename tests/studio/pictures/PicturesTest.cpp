#include "engine/core/Files.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/view/Renderer.h"
#include "studio/objects/KvCollider.h"
#include "studio/objects/KvTool.h"
#include "studio/pictures/KvShot.h"
#include "studio/pictures/MivoRenderQueueSetter.h"
#include "studio/pictures/MivoShot.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/pictures/MivoTexture.h"
#include "studio/pictures/Pictures.h"
#include "tests/support/Play.h"

namespace Tamsel {
namespace {

constexpr Colour32 kRed{255, 0, 0, 255}, kBlue{0, 0, 255, 255};

// A camera that sees 8 x 6 units, straight ahead, before a blue sky.
class PicturesTest : public PlayTest {
 protected:
  PicturesTest() {
    [[maybe_unused]] static const bool isKnown = (RegisterStudioPictureTypes(), true);
    Files::SetPackagedFolder(Folder() / "package");
    camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->SetMain(true);
    camera->SetOrthographic(true);
    camera->SetSize(3);
    camera->SetClearColour({0, 0, 1});
  }
  ~PicturesTest() override { Files::SetPackagedFolder({}); }

  static Ref<WorldSprite> Square(Vector3 place, const Colour& colour, float size = 1) {
    const auto square = SceneObject::Create("Square")->Add<WorldSprite>();
    square->SetSprite(std::make_shared<Sprite>(std::make_shared<Texture>(100, 100)));
    square->Sprite()->Texture()->SetPixels(std::vector<Colour32>(100 * 100, Colour32{255, 255, 255, 255}));
    square->SetColour(colour);
    square->Host().Transform().SetPosition(place);
    square->Host().Transform().SetLocalScale(Vector3(size));
    return square;
  }
  static Ref<ColliderBox> Box(Vector3 place) {
    const auto box = SceneObject::Create("Box")->Add<ColliderBox>();
    box->Host().Transform().SetPosition(place);
    return box;
  }
  static Colour32 At(const Texture& picture, int x, int y) { return picture.Pixel(x, y).Bytes(); }

  Ref<Camera> camera;
};

// ---- Shots

TEST_F(PicturesTest, ShotsHaveTheirSizeAndStandUpright) {
  Square({-3.5f, -2.5f, 5}, {1, 0, 0});
  const auto half = KvShot::GetScreenShot(0.5f);
  EXPECT_EQ(half->Width(), 512);
  EXPECT_EQ(half->Height(), 384);
  EXPECT_EQ(At(*half, 30, 30), kRed) << "the lower left corner";
  EXPECT_EQ(At(*half, 30, 350), kBlue);
  EXPECT_FALSE(camera->Target());

  const auto whole = KvShot::GetScreenShotWithRect({0, 0, 870, 520.5f});
  EXPECT_EQ(whole->Width(), 870);
  EXPECT_EQ(whole->Height(), 520);

  Screen::Simulate(1536, 768);
  const auto strip = KvShot::GetScreenShotWithWidth(1024);
  EXPECT_EQ(strip->Width(), 1024);
  EXPECT_EQ(strip->Height(), 768);
  // The view is 12 wide now: the square ends at 384, and the strip begins at 256.
  EXPECT_EQ(At(*strip, 120, 64), kRed);
  EXPECT_EQ(At(*strip, 136, 64), kBlue);
}

TEST_F(PicturesTest, ASavedPictureComesBackAsItWas) {
  Square({-3.5f, -2.5f, 5}, {1, 0, 0});
  const auto corner = KvShot::GetScreenShotWithRectaa({64, 64, 128, 96});
  EXPECT_EQ(At(*corner, 60, 60), kRed);
  EXPECT_EQ(At(*corner, 70, 60), kBlue);
  KvShot::SaveTextureToPersistentDataPath(*corner, "battle1");
  const auto sprite = KvTool::GetSprite(KvShot::GetTexturePersistentDataPath("battle1"), false);
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->Texture()->Pixels(), corner->Pixels());
  KvShot::DeleteTextureInPersistentDataPath("battle1");
  EXPECT_FALSE(KvTool::GetSprite(KvShot::GetTexturePersistentDataPath("battle1")));
}

TEST_F(PicturesTest, APictureWithoutPixelsIsNotSaved) {
  const auto picture = std::make_shared<Texture>(2, 2);
  picture->Free();
  EXPECT_EQ(KvShot::SaveTexture("a.png", picture), "");
  EXPECT_FALSE(KvShot::SaveTextureToPersistentDataPath(*picture, "a"));
  EXPECT_FALSE(Files::Exists(KvShot::GetTexturePersistentDataPath("a")));
}

// Names of pictures stand in stored rows, which a server may have written.
TEST_F(PicturesTest, ANameNeverLeadsOutOfTheFolder) {
  const auto outside = Files::PersistentFolder().parent_path() / "prey.png";
  ASSERT_TRUE(Files::Write(outside, "prey"));
  const auto picture = std::make_shared<Texture>(2, 2);
  for (const std::string name : {"../prey", "a/../../prey", "..\\prey", "/tmp/prey"}) {
    KvShot::DeleteTextureInPersistentDataPath(name);
    KvShot::SaveTextureToPersistentDataPath(*picture, name);
    EXPECT_EQ(KvShot::GetTexturePersistentDataPath(name), "") << name;
    EXPECT_EQ(KvShot::SaveTexture(name, picture), "") << name;
  }
  EXPECT_EQ(Files::ReadText(outside), "prey");
  EXPECT_EQ(KvShot::SaveTexture("a.png", nullptr), "");
  EXPECT_TRUE(Files::Exists(KvShot::SaveTexture("a.png", picture)));
}

TEST_F(PicturesTest, LaterCamerasDrawOverEarlierOnes) {
  Square({0, 0, 5}, {1, 0, 0}, 8);
  const auto second = SceneObject::Create("Second")->Add<Camera>();
  second->SetClear(CameraClear::Depth);
  second->SetOrthographic(true);
  second->SetSize(3);
  second->Host().Transform().SetPosition({100, 0, 0});
  Square({100, 0, 5}, {0, 1, 0}, 1);
  const auto picture = KvShot::CaptureCameras({0, 0, 1024, 768}, {camera, nullptr, second});
  EXPECT_EQ(At(*picture, 512, 384), (Colour32{0, 255, 0, 255}));
  EXPECT_EQ(At(*picture, 100, 384), kRed);
}

TEST_F(PicturesTest, CutOutPicturesHaveTrueColours) {
  Square({-1, 0, 5}, {1, 0, 0});
  Square({1, 0, 5}, {1, 0, 0, 0.5f});
  const auto picture =
      MivoShot::CaptureScreen({0, 0, 1024, 768}, nullptr, 0.5f, TextureFormat::Rgba32, 1, true);
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->Width(), 512);
  EXPECT_EQ(At(*picture, 192, 192), kRed);
  EXPECT_EQ(At(*picture, 30, 30), (Colour32{0, 0, 0, 0}));
  const Colour half = picture->Pixel(320, 192);
  EXPECT_NEAR(half.r, 1, 0.02f) << "half covered red is red all the same";
  EXPECT_NEAR(half.g, 0, 0.02f);
  EXPECT_NEAR(half.a, 0.5f, 0.01f);
  EXPECT_EQ(camera->ClearColour(), Colour(0, 0, 1));
  EXPECT_FALSE(MivoShot::CaptureScreen({0, 0, 8, 8}, nullptr, 1, TextureFormat::Alpha8, 1, false));
}

TEST_F(PicturesTest, ScalingAndBlending) {
  const auto source = MivoTexture::CreateColorTexture(4, 4, TextureFormat::Rgba32, {1, 0.5f, 0, 1});
  const auto scaled = KvShot::ScaleTexture(*source, 7, 2);
  EXPECT_EQ(scaled->Pixels().size(), 14u);
  EXPECT_EQ(At(*scaled, 6, 1), At(*source, 0, 0));
  MivoTexture::BlendTextureColor(*source, {0.5f, 1, 1, 1}, &MivoColorBlend::Multiply, 0.5f);
  EXPECT_EQ(At(*source, 2, 2), (Colour32{64, 64, 0, 255}));
  EXPECT_FALSE(MivoTexture::CreateColorTexture(4, 4, TextureFormat::RgbaHalf, {}));
}

// ---- Touches

TEST_F(PicturesTest, AFingerReachesOneColliderOrAll) {
  const auto near = Box({0, 0, 10}), far = Box({0, 0, 150});
  near->Host().Add<WorldSprite>();
  const Vector2 middle(512, 384), corner(10, 10);
  EXPECT_TRUE(KvCollider::GetColliderHit(near, middle));
  EXPECT_FALSE(KvCollider::GetColliderHit(far, middle)) << "beyond 100 units";
  EXPECT_TRUE(KvCollider::GetColliderHit(camera, far, middle)) << "also behind another one";
  EXPECT_EQ(KvCollider::GetColliderPos(near, corner), Vector3(0));
  EXPECT_FALSE(KvCollider::GetHitEnable(near, corner));
  EXPECT_EQ(KvCollider::GetHitList(middle).size(), 2u);
  EXPECT_EQ(KvCollider::GetHitList<WorldSprite>(middle).size(), 1u);
  EXPECT_TRUE(KvCollider::GetComponent<WorldSprite>(camera, middle));
  EXPECT_EQ(KvCollider::GetTouchHit(Vector2(0.5f, 0.5f))->collider, near);
  EXPECT_TRUE(KvCollider::IsTouchUICollider(near, {0.2f, 0.2f, 0}));
  EXPECT_FALSE(KvCollider::IsTouchUICollider(far, {0, 0, 0}));
}

// ---- Images and materials

TEST_F(PicturesTest, ImagesFitWithoutDistortion) {
  const auto image = SceneObject::Create("Image")->Add<Image>();
  const auto file = Folder() / "wide.png";
  ASSERT_TRUE(Files::Write(file, Texture(300, 200).EncodePng()));
  ASSERT_TRUE(KvTool::SetImageSprite(image, file.string(), {100, 100}));
  EXPECT_NEAR(UiRect::Of(image->Host())->Height(), 66.67f, 0.01f);
  EXPECT_FALSE(KvTool::SetImageSprite(image, (Folder() / "none.png").string(), {100, 100}));
  ASSERT_TRUE(Files::Write(file, "no picture"));
  EXPECT_FALSE(KvTool::SetImageSprite(image, file.string(), {100, 100}));

  EXPECT_EQ(KvTool::AutoAdaptImage({200, 200}, Texture(64, 64)), (Rect{0, 0, 1, 1}));
  EXPECT_EQ(KvTool::AutoAdaptImage({200, 100}, Texture(64, 64)), (Rect{0, 0.25f, 1, 0.5f}));

  const auto before = image->Sprite();
  MivoSprite::SetSprite(*image, "nowhere");
  EXPECT_EQ(image->Sprite(), before);
  KvTool::SetImageAlpha(image, 0);
  EXPECT_FLOAT_EQ(image->Colour().a, 0.004f);
}

TEST_F(PicturesTest, AMaterialMovesInTheOrderOfDrawing) {
  EXPECT_EQ((MivoRenderQueue{RenderQueue::GeometryLast, 0}).Value(), 2000);
  const auto square = Square({0, 0, 5}, {1, 1, 1});
  const auto shared = std::make_shared<Material>("Transparent");
  shared->SetAssetPath("shared");
  square->SetMaterials({shared});
  const auto setter = square->Host().Add<MivoRenderQueueSetter>();
  setter->SetQueue(RenderQueue::Transparent, 5);
  EXPECT_EQ(square->Materials()[0]->Queue(), 3005);
  EXPECT_EQ(shared->Queue(), -1) << "others that use it keep their place";
}

}  // namespace
}  // namespace Tamsel
