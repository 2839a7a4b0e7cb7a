#include "characters/MivoMakeupPaintKit.h"
#include "characters/MivoPaintKit.h"

#include <gtest/gtest.h>

namespace Tamsel {
namespace {

std::shared_ptr<Texture> Plain(int width, int height, Colour32 colour) {
  const auto texture = std::make_shared<Texture>(width, height);
  texture->SetPixels(std::vector<Colour32>(static_cast<std::size_t>(width * height), colour));
  return texture;
}

class PaintKitTest : public testing::Test {
 protected:
  explicit PaintKitTest(Colour32 skin = {0, 0, 0, 255}) {
    material->SetTexture(Plain(64, 64, skin));
    kit = std::make_unique<MivoMakeupPaintKit>(material, "");
    kit->CurrentPaintMask = std::make_shared<MivoMakeupMask>(nullptr);
    kit->SetCurrentCanvasLayer(0);
  }

  void Use(Colour32 pattern, std::uint8_t brushAlpha, float size) {
    kit->CurrentPattern =
        std::make_shared<MivoMakeupPattern>(Plain(1, 1, pattern), MivoMakeupPattern::FillMode::BrushArea);
    kit->CurrentBrush = std::make_shared<MivoMakeupBrush>(Plain(1, 1, {0, 0, 0, brushAlpha}), Vector2(size));
  }
  Colour32 At(int x, int y) const {
    return kit->TargetTexture()->Pixels()[static_cast<std::size_t>(y * 64 + x)];
  }
  int Painted() const {
    int count = 0;
    for (const Colour32& pixel : kit->TargetTexture()->Pixels()) count += pixel != Colour32{0, 0, 0, 255};
    return count;
  }

  const std::shared_ptr<Material> material = std::make_shared<Material>("Surface");
  std::unique_ptr<MivoMakeupPaintKit> kit;
};

TEST_F(PaintKitTest, DrawsALineButNoJump) {
  Use({255, 255, 255, 255}, 255, 4);
  kit->Paint({0.25f, 0.5f});
  EXPECT_EQ(Painted(), 16);
  kit->Paint({0.375f, 0.5f});  // 8 texels on: stamps close up the gap
  EXPECT_EQ(Painted(), 12 * 4);
  kit->Paint({0.75f, 0.5f});
  EXPECT_EQ(Painted(), 12 * 4 + 16);
  kit->PaintEnd();
  kit->Paint({0, 0});  // only the corners that lie on the texture
  kit->Paint({1, 1});
  EXPECT_EQ(Painted(), 12 * 4 + 16 + 4 + 4);
}

TEST_F(PaintKitTest, MixesLayersWithTheSkin) {
  Use({200, 100, 50, 255}, 128, 4);
  kit->CurrentBrush->MixColor = {128, 128, 128, 255};
  kit->Paint({0.5f, 0.5f});
  const Colour32 half = At(32, 32);
  EXPECT_NEAR(half.r, 100, 2);
  EXPECT_EQ(half.a, 255);

  // A covering layer above it, which is made later but has a lower number, changes only what is left.
  kit->SetCurrentCanvasLayer(-1);
  Use({0, 0, 255, 255}, 255, 4);
  kit->Paint({0.5f, 0.5f});
  EXPECT_NEAR(At(32, 32).r, 100, 2);
  EXPECT_GT(At(32, 32).b, 100);

  kit->ResetCurrentLayer();
  EXPECT_EQ(At(32, 32), half);
  kit->SetCurrentCanvasLayer(0);
  kit->IsEraseMode = true;
  Use({0, 0, 0, 255}, 255, 4);
  kit->Paint({0.5f, 0.5f});
  EXPECT_EQ(Painted(), 0);
}

TEST_F(PaintKitTest, MakesPaintAPartOfTheSkin) {
  Use({255, 0, 0, 255}, 255, 8);
  kit->Paint({0.5f, 0.5f});
  kit->ApplyToTarget();
  kit->ResetCurrentLayer();
  EXPECT_EQ(At(32, 32), (Colour32{255, 0, 0, 255}));
  kit->ResetByTexture(*Plain(32, 32, {9, 9, 9, 255}));  // another size is refused
  EXPECT_EQ(At(32, 32), (Colour32{255, 0, 0, 255}));
  kit->ResetByTexture(*Plain(64, 64, {9, 9, 9, 255}));
  EXPECT_EQ(At(32, 32), (Colour32{9, 9, 9, 255}));
}

TEST_F(PaintKitTest, PaintsInOtherWays) {
  Use({255, 0, 0, 255}, 100, 4);
  kit->PaintPixelFunc = [](Colour32 layer, std::uint8_t mask, std::uint8_t brush, Colour32,
                           Colour32 pattern) {
    return Colour32{layer.a, mask, pattern.r, static_cast<std::uint8_t>(brush + 155)};
  };
  kit->Paint({0.5f, 0.5f});
  EXPECT_EQ(At(32, 32), (Colour32{0, 255, 255, 255}));

  // The steps run around the painting, and the stroke goes on from where it was moved to.
  kit->Reset();
  kit->PaintEnd();
  std::string steps;
  const auto note = [&steps](const char* step) { return [&steps, step] { steps += step; }; };
  kit->PaintProcessNew({0.25f, 0.5f}, note("a"), note("b"));
  EXPECT_EQ(Painted(), 0);
  kit->PaintProcess(
      {0.375f, 0.5f},
      [&](Colour32, std::uint8_t, std::uint8_t, Colour32, Colour32) {
        if (steps.back() != 'p') steps += "p";
        return Colour32{255, 255, 255, 255};
      },
      note("c"),
      [&] {
        steps += "d";
        kit->PaintPost();
      });
  EXPECT_EQ(steps, "abcpd");
  EXPECT_EQ(Painted(), 10 * 4);
}

// Stamps lie close enough to look like a line, and not so close that a stroke takes long.
TEST(MakeupBrushTest, KeepsItsStampsTogether) {
  MivoMakeupBrush brush(Plain(64, 32, {0, 0, 0, 255}));
  EXPECT_EQ(brush.Extents(), Vector2(32, 16));
  EXPECT_EQ(brush.PointMaxSpacing(), Vector2(32, 16));
  brush.SetSize(8);
  EXPECT_EQ(brush.PointMaxSpacing(), Vector2(8));
  brush.SetSize(400);
  EXPECT_EQ(brush.PointMaxSpacing(), Vector2(50));

  // Of plain bytes, two in a row.
  const MivoMakeupBrush bytes(MivoMakeupMask({1, 2, 3, 4, 5, 6}, 2));
  EXPECT_EQ(bytes.Size(), Vector2(2, 3));
  const MivoMakeupBrush tight(MivoMakeupMask({255}, 1), Vector2(4), MivoMakeupBrush::kNoTint, Vector2(0.1f));
  EXPECT_EQ(tight.PointMaxSpacing(), Vector2(1));
}

TEST_F(PaintKitTest, DoesNotPaintWithNothing) {
  Use({255, 255, 255, 255}, 255, 4);
  kit->CurrentBrush = std::make_shared<MivoMakeupBrush>(MivoMakeupMask({}, 0));
  EXPECT_FALSE(kit->Paint({0.5f, 0.5f}));
  EXPECT_EQ(Painted(), 0);
}

// The simple kit has no layers: paint takes the texture's place, and never covers more than the brush does.
TEST_F(PaintKitTest, PaintsWithoutLayers) {
  material->SetTexture(Plain(8, 8, {9, 9, 9, 40}));
  MivoPaintKit simple(material, "");
  EXPECT_FALSE(simple.CanPaint());
  simple.CurrentPaintMask = std::make_shared<MivoMakeupMask>(nullptr);
  simple.CurrentPattern = std::make_shared<MivoMakeupPattern>(Plain(1, 1, {255, 0, 0, 60}),
                                                              MivoMakeupPattern::FillMode::BrushArea);
  simple.CurrentBrush = std::make_shared<MivoMakeupBrush>(Plain(1, 1, {0, 0, 0, 100}), Vector2(2));
  const auto middle = [&] { return simple.TargetTexture()->Pixels()[4 * 8 + 4]; };
  simple.Paint({0.5f, 0.5f});
  simple.Paint({0.5f, 0.5f});
  EXPECT_EQ(middle(), (Colour32{255, 0, 0, 100}));
  EXPECT_EQ(simple.TargetTexture()->Pixels().front(), (Colour32{9, 9, 9, 40}));
  EXPECT_EQ(material->Texture(), simple.TargetTexture());

  // A pattern over the whole canvas holds the paint back where it is thin itself.
  simple.ResetTexture(material, Plain(8, 8, {9, 9, 9, 40}));
  simple.CurrentPattern->PatternFillMode = MivoMakeupPattern::FillMode::CanvasArea;
  simple.Paint({0.5f, 0.5f});
  EXPECT_EQ(middle(), (Colour32{255, 0, 0, 60}));

  simple.ResetTexture(material, nullptr);
  EXPECT_FALSE(simple.CanPaint());
  simple.Paint({0.5f, 0.5f});
  MivoPaintKit late;
  late.ResetTexture(material, Plain(8, 8, {9, 9, 9, 40}));
  EXPECT_EQ(material->Texture(), late.TargetTexture());
}

}  // namespace
}  // namespace Tamsel
