#include "engine/view/Painter.h"

#include <functional>

#include "engine/view/Drawing.h"
#include "engine/view/Overlay.h"
#include "tests/engine/view/ViewTest.h"

namespace engine {
namespace {

// A canvas of 8 x 8 units before the camera, or on the screen itself.
struct Layer : CanvasLayer {
  Camera* camera = nullptr;
  bool isBehind = false;
  int order = 0;
  std::function<void(Painter&)> paint;

  Camera* DrawnBy() const override { return camera; }
  bool IsBehind() const override { return isBehind; }
  int LayerOrder() const override { return order; }
  void LayOut() override {
    if (camera) Host().Transform().SetPosition({0, 0, 1e6f});  // far behind all that a camera shows
  }
  void Paint(Painter& painter) override { paint(painter); }
};

class PainterTest : public ViewTest {
 protected:
  Ref<Layer> AddLayer(std::function<void(Painter&)> paint) {
    auto layer = SceneObject::Create("Canvas")->Add<Layer>();
    layer->camera = camera.Get();
    layer->paint = std::move(paint);
    SetHeight(*layer, 8);
    return layer;
  }
  // Every canvas is 768 of its own units high.
  static void SetHeight(const Layer& layer, float height) {
    layer.Host().Transform().SetLocalScale(Vector3(height / 768));
  }
  static void Box(Painter& painter, const Matrix& toWorld, const Rect& place, const Colour& colour) {
    painter.Picture(toWorld, place, nullptr, {0, 0, 1, 1}, colour);
  }
  // Something green, whose samples are still to be merged.
  static std::shared_ptr<RenderTarget> Photograph(std::shared_ptr<RenderTarget> target) {
    auto photographer = SceneObject::Create("Photographer")->Add<Camera>();
    photographer->SetEnabled(false);
    photographer->SetLayers(0);
    photographer->SetClearColour(kGreen);
    photographer->SetTarget(target);
    photographer->Render();
    return target;
  }
};

TEST_F(PainterTest, CanvasesCoverEachOtherByOrder) {
  MeshData data;
  AddPlate(data, {-4, -4, 8, 2});
  auto model = AddModel(data, {Plain(kWhite)});
  const auto fill = [](const Rect& place, const Colour& colour) {
    return [=](Painter& painter) { Box(painter, Matrix(1), place, colour); };
  };
  auto upper = AddLayer(fill({-4, 0, 4, 4}, kRed)), lower = AddLayer(fill({-4, 0, 8, 4}, kGreen));
  auto behind = AddLayer(fill({-4, -4, 8, 8}, kBlue));
  upper->order = 1;
  behind->isBehind = true;
  auto screen = AddLayer(fill({60, 60, 20, 20}, kYellow));
  screen->camera = nullptr;
  EXPECT_EQ(Shown(4, 4), "\nrrgy\nrrgg\nbbbb\nwwww");
  upper->SetEnabled(false);
  EXPECT_EQ(Shown(4, 4), "\ngggy\ngggg\nbbbb\nwwww");
}

// With a scene under the canvas and without one.
TEST_F(PainterTest, PicturesAreSeenInTheirOwnColoursAndInOthers) {
  const auto picture = std::make_shared<Texture>(8, 1);
  for (int x = 0; x < 8; ++x) picture->SetPixel(x, 0, x < 4 ? kYellow : kBlue);
  Colour tint = kWhite;
  auto layer = AddLayer([&](Painter& painter) {
    painter.Picture(Matrix(1), {-4, 0, 8, 4}, picture.get(), {0, 0, 1, 1}, tint);
  });
  MeshData data;
  AddPlate(data, {-4, -4, 8, 2});
  auto scene = AddModel(data, {Plain(kWhite)});
  for (const bool hasScene : {true, false}) {
    scene->SetEnabled(hasScene);
    const std::string rest = hasScene ? "\n....\nwwww" : "\n....\n....";
    for (const auto& [colour, row] : {std::pair(kWhite, "\nyybb"), {kGreen, "\ngg.."}, {kYellow, "\nyy.."}}) {
      tint = colour;
      EXPECT_EQ(Shown(4, 4), std::string(row) + row + rest);
    }
  }
}

TEST_F(PainterTest, WhatStoodOverACanvasHidesNothingInTheNextPicture) {
  float width = 8;
  auto layer = AddLayer([&](Painter& painter) {
    Box(painter, Matrix(1), {-4, -4, width -= 0.01f, 8}, kGreen);
  });
  layer->isBehind = true;
  MeshData low, high;
  AddPlate(low, {-4, -4, 4, 4});
  AddPlate(high, {-4, -4, 8, 4}, 10);
  auto near = AddModel(low, {Solid(kRed)}), far = AddModel(high, {Solid(kBlue)});
  EXPECT_EQ(Shown(4, 2), "\ngggg\nrrbb");
  near->Host().Transform().SetPosition({4, 0, 0});
  EXPECT_EQ(Shown(4, 2), "\ngggg\nbbrr");
}

TEST_F(PainterTest, ClipsInsideEachAreaAndItsOuterOnes) {
  auto layer = AddLayer([](Painter& painter) {
    painter.PushClip(Matrix(1), {-3, -3, 6, 6});
    Box(painter, Matrix(1), {-4, -4, 8, 8}, kGreen);
    // Turned by a right angle about the middle.
    const Matrix turned = Compose({0, 0, 0}, FromAngles({0, 0, 90}), Vector3(1));
    painter.PushClip(turned, {0, -4, 4, 8});
    Box(painter, Matrix(1), {-4, -4, 8, 8}, kRed);
    painter.PopClip();
    painter.PopClip();
    Box(painter, Matrix(1), {-4, -4, 1, 1}, kWhite);
  });
  EXPECT_EQ(Shown(), R"(
........
.rrrrrr.
.rrrrrr.
.rrrrrr.
.gggggg.
.gggggg.
.gggggg.
w.......)");
}

TEST_F(PainterTest, DrawsRenderersAtTheirPlaceInTheHierarchy) {
  auto layer = AddLayer({});
  // In units of the world.
  const auto inside = SceneObject::Create("Inside", layer->Host());
  inside->Transform().SetLocalScale(Vector3(768 / 8));
  const auto add = [&](const Rect& place, std::shared_ptr<Material> material) {
    MeshData data;
    AddPlate(data, place);
    auto model = AddModel(data, {std::move(material)});
    model->Host().SetParent(inside, Keep::Nothing);
    return model;
  };
  // The first hides a part of the second, though it is drawn before it.
  auto near = add({-4, 0, 4, 4}, Solid(kRed));
  auto far = add({-4, 0, 8, 4}, Solid(kGreen));
  far->Host().Transform().SetLocalPosition({0, 0, 5});
  auto last = add({-4, -4, 4, 8}, Plain(kYellow));
  layer->paint = [&](Painter& painter) {
    const Matrix& toWorld = inside->Transform().WorldMatrix();
    Box(painter, toWorld, {-4, -4, 8, 8}, kBlue);
    painter.Draw(*last);
    painter.Draw(*near);
    painter.Draw(*far);
    Box(painter, toWorld, {0, 2, 4, 2}, kWhite);
  };
  EXPECT_EQ(Shown(4, 4), "\nrrww\nrrgg\nyybb\nyybb");
  last->SetSortOrder(1);
  EXPECT_EQ(Shown(4, 4), "\nyyww\nyygg\nyybb\nyybb");

  layer->isBehind = true;
  MeshData scene;
  AddPlate(scene, {-4, 0, 8, 4}, 900);
  auto model = AddModel(scene, {Solid(kRed)});
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nrrrr\nyybb\nyybb") << "however far away the scene is";
}

TEST_F(PainterTest, WhatWasDrawnOntoNothingIsNoDarkerAtItsEdges) {
  MeshData data;
  AddPlate(data, {-4, -4, 8, 8});
  auto edge = AddModel(data, {Plain({1, 1, 1, 0.5f})});  // like a pixel that is half covered
  auto target = std::make_shared<RenderTarget>(8, 8);
  camera->SetTarget(target);
  camera->Render();
  EXPECT_EQ(Read(target, 8, 8).Pixel(0, 0).Bytes(), (Colour32{255, 255, 255, 128}));

  camera->SetTarget(nullptr);
  camera->SetClearColour(kWhite);
  edge->SetEnabled(false);
  auto layer = AddLayer([&](Painter& painter) {
    painter.Picture(Matrix(1), {-4, -4, 8, 8}, target.get(), {0, 0, 1, 1}, kWhite);
  });
  EXPECT_EQ(Shown(1, 1), "\nw");
}

TEST_F(PainterTest, AClipAreaLeavesTheSamplesOfATargetAlone) {
  const auto target = Photograph(std::make_shared<RenderTarget>(80, 80, 16, TextureFormat::Rgba32, 4));

  auto layer = AddLayer({});
  auto material = Plain(kWhite);
  material->SetTexture(target);
  MeshData data;
  AddPlate(data, {-4, -4, 8, 4});
  auto model = AddModel(data, {material});
  model->Host().SetParent(&layer->Host(), Keep::World);
  layer->paint = [&](Painter& painter) {
    painter.PushClip(Matrix(1), {-4, -4, 4, 8});
    painter.Draw(*model);
    painter.PopClip();
    painter.Picture(Matrix(1), {-4, 0, 8, 4}, target.get(), {0, 0, 1, 1}, kWhite);
  };
  EXPECT_EQ(Shown(4, 2), "\ngggg\ngg..");
}

TEST_F(PainterTest, APictureThatIsMergedBetweenOthersLeavesThemWhole) {
  const auto target = std::make_shared<RenderTarget>(80, 80, 16, TextureFormat::Rgba32, 4);
  target->DrawOften();
  Photograph(target);

  auto layer = AddLayer([&](Painter& painter) {
    Box(painter, Matrix(1), {-4, -4, 2, 8}, kRed);
    painter.Picture(Matrix(1), {-2, -4, 4, 8}, target.get(), {0, 0, 1, 1}, kWhite);
    Box(painter, Matrix(1), {2, -4, 2, 8}, kBlue);
    Box(painter, Matrix(1), {-1.5f, -1.5f, 3, 3}, kYellow);
  });
  EXPECT_EQ(Shown(4, 4), "\nrggb\nryyb\nryyb\nrggb");
}

TEST_F(PainterTest, OneTextureIsOneCall) {
  auto layer = AddLayer([](Painter& painter) {
    for (int i = 0; i < 1000; ++i) Box(painter, Matrix(1), {0, 0, 1, 1}, kRed);
  });
  Frames(1);
  EXPECT_EQ(Drawing::LastFrame().drawCalls, 1);
}

TEST_F(PainterTest, PicturesJoinThoseOfTheirTextureAndStillCoverWhatCameBefore) {
  const auto red = std::make_shared<Texture>(2, 2), green = std::make_shared<Texture>(2, 2);
  red->SetPixels(std::vector(4, Colour32{255, 0, 0, 255}));
  green->SetPixels(std::vector(4, Colour32{0, 255, 0, 255}));
  // Of a single colour, neither would be looked at.
  red->SetPixel(0, 0, Colour(0.99f, 0, 0));
  green->SetPixel(0, 0, Colour(0, 0.99f, 0));
  const auto put = [](Painter& painter, const Rect& place, const std::shared_ptr<Texture>& texture) {
    painter.Picture(Matrix(1), place, texture.get(), {0, 0, 1, 1}, kWhite);
  };
  bool isPiled = false;
  auto layer = AddLayer([&](Painter& painter) {
    for (float x : {-4.0f, -2.0f, 0.0f, 2.0f}) {
      put(painter, {x, -4, 1, 8}, red);
      put(painter, {x, -2, 1, 4}, green);
      if (isPiled) put(painter, {x, 0, 1, 1}, red);
    }
  });
  EXPECT_EQ(Shown(8, 4), "\nr.r.r.r.\ng.g.g.g.\ng.g.g.g.\nr.r.r.r.");
  Frames(1);
  EXPECT_EQ(Drawing::LastFrame().drawCalls, 2);
  isPiled = true;
  EXPECT_EQ(Shown(8, 8), "\nr.r.r.r.\nr.r.r.r.\ng.g.g.g.\nr.r.r.r.\ng.g.g.g.\ng.g.g.g.\nr.r.r.r.\nr.r.r.r.");
  Frames(1);
  EXPECT_EQ(Drawing::LastFrame().drawCalls, 3);
}

TEST_F(PainterTest, IconsAreDrawnAtOnceAndStayThemselves) {
  const auto icon = [](const Colour& colour) {
    auto texture = std::make_shared<Texture>();
    texture->PaintLater(32, 32, [colour = colour.Bytes()] {
      std::vector<Colour32> pixels(32 * 32, Colour32{0, 0, 0, 0});
      for (int i = 0; i < 32 * 32; ++i) {
        if (std::min(i % 32, i / 32) >= 4 && std::max(i % 32, i / 32) < 28) pixels[i] = colour;
      }
      return pixels;
    });
    texture->SetMipLevels(true);
    // The device has no copy of the full size.
    texture->SetDensity(2);
    texture->SetSpare(true);
    return texture;
  };
  std::vector icons{icon(kRed), icon(kGreen), icon(kBlue)};
  float left = -4;
  auto layer = AddLayer([&](Painter& painter) {
    for (std::size_t i = 0; i < icons.size(); ++i) {
      painter.Picture(Matrix(1), {left + 2 * static_cast<float>(i), -4, 2, 2}, icons[i].get(), {0, 0, 1, 1},
                      kWhite);
    }
  });
  Frames(1);
  EXPECT_EQ(Shown(4, 4), "\n....\n....\n....\nrgb.");
  Frames(1);
  EXPECT_EQ(Drawing::LastFrame().drawCalls, 1);
  // The device may call the new one by the old one's name.
  icons[1].reset();
  icons[1] = icon(kYellow);
  Frames(1);
  EXPECT_EQ(Shown(4, 4), "\n....\n....\n....\nryb.");
  EXPECT_EQ(Drawing::LastFrame().drawCalls, 1);
  // More of them than a sheet has room for, one after the other.
  for (int i = 0; i < 400; ++i) {
    icons[2] = icon(i % 2 ? kBlue : kYellow);
    Frames(2);
  }
  RunFor(3);
  EXPECT_EQ(Shown(4, 4), "\n....\n....\n....\nryb.");
  left += 0.1f;  // what stays where it is need not be drawn again
  Frames(1);
  EXPECT_EQ(Drawing::LastFrame().drawCalls, 1);
}

// The interface has a single sample for each pixel, and yet nothing jumps from one pixel to the next.
TEST_F(PainterTest, APlateThatMovesSlowlyGlides) {
  float way = 0;
  const auto layer = AddLayer([&](Painter& painter) {
    Box(painter, Matrix(1), {10 + way, 10 + way, 20, 20}, kWhite);
  });
  layer->camera = nullptr;
  SetHeight(*layer, 80);
  for (; way < 1; way += 0.125f) {
    Frames(1);
    const Texture& shown = Read(nullptr, 80, 80);
    EXPECT_NEAR(shown.Pixel(10, 20).r, 1 - way, 0.01f);
    EXPECT_NEAR(shown.Pixel(20, 30).r, way, 0.01f);
    EXPECT_EQ(shown.Pixel(20, 20).r, 1);
    EXPECT_EQ(shown.Pixel(9, 20).r, 0);
  }
}

TEST_F(PainterTest, AHoleLetsOneSeeThrough) {
  auto cover = std::make_shared<Material>("Hole");
  cover->SetVector("_Center", {2, 2, 0, 0});
  cover->SetNumber("_Silder", 2);
  camera->SetClearColour(kGreen);
  camera->SetSize(64);
  auto layer = AddLayer([&](Painter& painter) {
    painter.Picture(Matrix(1), {-64, -64, 128, 128}, nullptr, {0, 0, 1, 1}, kRed, cover.get());
  });
  SetHeight(*layer, 768);
  cover->SetVector("_Center", {32, 32, 0, 0});
  cover->SetNumber("_Silder", 32);
  EXPECT_EQ(Shown(4, 4), "\nrrgg\nrrgg\nrrrr\nrrrr");
}

TEST_F(PainterTest, AVeilHasTheColourOfItsNightAndTheOpacityOfItsOwner) {
  Material veil("Veil");
  veil.SetColour("_Night", kRed);
  camera->SetClearColour(kGreen);
  camera->SetSize(64);
  auto layer = AddLayer([&](Painter& painter) {
    painter.Picture(Matrix(1), {-64, -64, 64, 128}, nullptr, {0, 0, 1, 1}, {0, 0, 0, 1}, &veil);
    painter.Picture(Matrix(1), {0, -64, 64, 128}, nullptr, {0, 0, 1, 1}, {0, 0, 0, 0}, &veil);
  });
  SetHeight(*layer, 768);
  EXPECT_EQ(Shown(4, 1), "\nrrgg");
}

TEST_F(PainterTest, TheOverlayCountsFromTheUpperLeft) {
  struct Curtain : Component, OverlayHandler {
    std::shared_ptr<Texture> picture = std::make_shared<Texture>(1, 2);
    void OnOverlay() override {
      Overlay::SetColour({1, 1, 1, 1});
      Overlay::Picture({0, 0, 40, 40}, picture);
    }
  };
  auto curtain = SceneObject::Create("Curtain")->Add<Curtain>();
  curtain->picture->SetPixel(0, 0, kRed);
  curtain->picture->SetPixel(0, 1, kGreen);
  EXPECT_EQ(Shown(2, 8), "\ng.\n?.\n?.\nr.\n..\n..\n..\n..");
  curtain->SetEnabled(false);
  EXPECT_EQ(Shown(1, 1), "\n.");
}

TEST_F(PainterTest, OverlayButtonsArePressedAndWindowsDragged) {
  struct Tools : Component, OverlayHandler {
    Rect place{10, 10, 40, 60};
    int presses = 0;
    void OnOverlay() override {
      place = Overlay::Window(1, place, "", [this] { presses += Overlay::Button({0, 30, 20, 10}, ""); });
    }
  };
  auto tools = SceneObject::Create("Tools")->Add<Tools>();
  const auto point = [&](Vector2 fromUpperLeft, bool isDown) {
    Overlay::SetPointer({fromUpperLeft.x, 80 - fromUpperLeft.y}, isDown);
    Frames(1);
  };
  point({20, 45}, false);
  point({20, 45}, true);
  point({20, 45}, true);
  EXPECT_EQ(tools->presses, 1) << "once, however long it is held";
  point({20, 15}, false);
  point({20, 15}, true);
  point({25, 22}, true);
  point({25, 22}, false);
  EXPECT_EQ(tools->place, (Rect{15, 17, 40, 60}));
  EXPECT_EQ(tools->presses, 1);
}

TEST_F(PainterTest, AnOverlayMayTakePhotosAndForgetItsPictures) {
  struct Photographer : Component, OverlayHandler {
    Ref<Camera> camera;
    std::shared_ptr<RenderTarget> target = std::make_shared<RenderTarget>(8, 8);
    void OnOverlay() override {
      const auto picture = std::make_shared<Texture>();
      picture->SetPixel(0, 0, kYellow);
      Overlay::Picture({0, 0, 80, 40}, picture);
      camera->SetTarget(target);
      camera->Render();
      camera->SetTarget(nullptr);
      EXPECT_EQ(Golden(Read(target, 8, 8), 1, 1), "\ng");
      EXPECT_EQ(Golden(Read(nullptr, 80, 80), 1, 1), "\ng") << "the screen as it is so far";
    }
  };
  camera->SetClearColour(kGreen);
  SceneObject::Create("Photographer")->Add<Photographer>()->camera = camera;
  EXPECT_EQ(Shown(1, 2), "\ny\ng");
}

}  // namespace
}  // namespace engine
