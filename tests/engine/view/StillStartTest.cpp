#include "tests/engine/view/ViewTest.h"

namespace engine {
namespace {

// Where no graphics chip draws, what stays as it is comes from a copy after a few frames.
class StillStartTest : public ViewTest {
 protected:
  Ref<ModelRenderer> AddCard(const Rect& place, float z, std::shared_ptr<Material> material) {
    MeshData data;
    AddPlate(data, place, z);
    return AddModel(data, {std::move(material)});
  }
  // A dot that flies along the lowest row, so that no two frames are alike.
  std::string ShownAfter(int frames) {
    for (int i = 0; i < frames; ++i) {
      dot->Host().Transform().SetPosition({static_cast<float>(i % 4) * 2, 0, 0});
      Frames(1);
    }
    dot->Host().Transform().SetPosition({0, 0, 0});
    return Shown(4, 4);
  }
  static int Triangles() { return Drawing::LastFrame().triangles; }

  static constexpr int kLong = 30;
  Ref<ModelRenderer> dot = AddCard({-4, -4, 2, 2}, 1, Solid(kWhite));
};

TEST_F(StillStartTest, WhatStaysIsDrawnOnce) {
  const auto wall = AddCard({-4, -4, 8, 8}, 3, Solid(kRed)), box = AddCard({-4, -2, 4, 4}, 2, Solid(kBlue));
  EXPECT_EQ(ShownAfter(0), "\nrrrr\nbbrr\nbbrr\nwrrr");
  EXPECT_EQ(Triangles(), 6);
  EXPECT_EQ(ShownAfter(kLong), "\nrrrr\nbbrr\nbbrr\nwrrr");
  EXPECT_EQ(Triangles(), 2) << "only the dot moves";
}

TEST_F(StillStartTest, WhatChangesIsSeenAtOnce) {
  const auto wall = AddCard({-4, -4, 8, 8}, 3, Solid(kRed)), box = AddCard({-4, -2, 4, 4}, 2, Solid(kBlue));
  const auto picture = std::make_shared<Texture>(1, 1);
  picture->SetPixel(0, 0, kWhite);
  ShownAfter(kLong);
  box->Host().Transform().SetPosition({2, 0, 0});
  EXPECT_EQ(ShownAfter(0), "\nrrrr\nrbbr\nrbbr\nwrrr") << "it moved";
  ShownAfter(kLong);
  wall->Materials().front()->SetColour(kGreen);
  EXPECT_EQ(ShownAfter(0), "\ngggg\ngbbg\ngbbg\nwggg") << "another colour";
  wall->Materials().front()->SetTexture(picture);
  ShownAfter(kLong);
  picture->SetPixel(0, 0, kBlack);
  picture->Upload();
  EXPECT_EQ(ShownAfter(0), "\n....\n.bb.\n.bb.\nw...") << "another picture in the same texture";
  ShownAfter(kLong);
  Destroy(box->Host());
  EXPECT_EQ(ShownAfter(0), "\n....\n....\n....\nw...") << "it is gone";
  ShownAfter(kLong);
  camera->Host().Transform().SetPosition({-2, 0, -50});
  EXPECT_EQ(ShownAfter(0), "\n....\n....\n....\n.w..") << "seen from elsewhere";
}

TEST_F(StillStartTest, WhatStaysStillHidesWhatMovesBehindIt) {
  const auto wall = AddCard({-4, -4, 8, 8}, 3, Solid(kRed)), box = AddCard({-4, -4, 4, 4}, 0, Solid(kBlue));
  EXPECT_EQ(ShownAfter(0), "\nrrrr\nrrrr\nbbrr\nbbrr");
  EXPECT_EQ(ShownAfter(kLong), "\nrrrr\nrrrr\nbbrr\nbbrr");
}

TEST_F(StillStartTest, ALayerStaysOverWhatChangesBelowIt) {
  MeshData data;
  AddPlate(data, {-4, -4, 8, 8}, 3);
  const auto wall = AddModel(data, {Solid(kRed), Solid(kBlue)});
  for (int i = 0; i < 2 * kLong; ++i) {
    wall->Materials().front()->SetColour(i % 2 ? kRed : kGreen);
    EXPECT_EQ(ShownAfter(0), "\nbbbb\nbbbb\nbbbb\nwbbb");
  }
}

}  // namespace
}  // namespace engine
