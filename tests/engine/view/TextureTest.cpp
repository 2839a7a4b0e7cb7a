#include "engine/view/Texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <array>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/view/Sprite.h"
#include "tests/engine/view/ViewTest.h"

namespace engine {
namespace {

class TextureTest : public ViewTest {};

// A picture file whose upper half is green and whose lower half is red.
std::vector<std::byte> PictureFile(const std::filesystem::path& file, bool isJpeg, int width, int height) {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
  SDL_Rect upper{0, 0, width, height / 2}, lower{0, height / 2, width, height - height / 2};
  SDL_FillRect(surface, &upper, SDL_MapRGBA(surface->format, 0, 255, 0, 255));
  SDL_FillRect(surface, &lower, SDL_MapRGBA(surface->format, 255, 0, 0, 255));
  isJpeg ? IMG_SaveJPG(surface, file.c_str(), 95) : IMG_SavePNG(surface, file.c_str());
  SDL_FreeSurface(surface);
  return Files::Read(file).value();
}

TEST_F(TextureTest, ReadsPicturesWithTheirBottomRowFirst) {
  for (const bool isJpeg : {false, true}) {
    Texture texture(3, 3);
    ASSERT_TRUE(texture.Decode(PictureFile(Folder() / "picture", isJpeg, 32, 16)));
    EXPECT_EQ(texture.Width(), 32);
    EXPECT_EQ(Golden(texture, 2, 2), "\ngg\nrr");
    EXPECT_EQ(Letter(texture.Pixel(0, 0)), 'r');

    auto damaged = PictureFile(Folder() / "picture", isJpeg, 32, 16);
    damaged.resize(damaged.size() / 2);
    damaged[4] = damaged[5] = std::byte(0);
    EXPECT_FALSE(texture.Decode(damaged));
    EXPECT_FALSE(texture.Decode(PictureFile(Folder() / "picture", isJpeg, 4097, 2)));
    EXPECT_EQ(texture.Width(), 32) << "a refused file changes nothing";
  }
}

// Pictures come from strangers, too.
TEST_F(TextureTest, PhotosCannotHideTheirSize) {
  const auto bytes = [](std::initializer_list<int> values) {
    std::vector<std::byte> list;
    for (const int value : values) list.push_back(std::byte(value));
    return list;
  };
  const auto append = [](std::vector<std::byte>& file, const auto& more) {
    file.insert(file.end(), more.begin(), more.end());
  };
  // A part that has no length. Whoever takes what follows for one finds a small size far behind.
  auto skipping = bytes({0xFF, 0xD8, 0xFF, 0xD0});
  const auto large = PictureFile(Folder() / "picture", true, 4097, 2);
  append(skipping, std::span(large).subspan(2));
  skipping.resize(4 + 0xFFE0);
  append(skipping, bytes({0xFF, 0xC0, 0, 17, 8, 0, 16, 0, 16, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
  // No photo behind its first bytes, but a drawing.
  auto drawing = bytes({0xFF, 0xD8, 0xFF, 0xC0, 1, 17, 8, 1, 1, 1, 1});
  drawing.resize(300, std::byte(' '));
  append(drawing, std::as_bytes(std::span(std::string_view(
                      "<svg xmlns='http://www.w3.org/2000/svg' width='5000' height='5000'></svg>"))));
  for (const auto& file : {skipping, drawing}) EXPECT_FALSE(Texture().Decode(file));
}

TEST_F(TextureTest, APhotoCannotBePaintedForHours) {
  const auto photo = PictureFile(Folder() / "picture", true, 32, 16);
  const auto pass = std::ranges::search(photo, std::array{std::byte(0xFF), std::byte(0xDA)});
  const std::vector drawn(pass.begin(), photo.end() - 2), end(photo.end() - 2, photo.end());
  // Passes over the same picture, before its end or in a film that a phone hangs behind it.
  auto busy = photo, film = photo;
  busy.resize(photo.size() - 2);
  for (auto* file : {&busy, &film}) {
    for (int i = 0; i < 100; ++i) file->insert(file->end(), drawn.begin(), drawn.end());
  }
  busy.insert(busy.end(), end.begin(), end.end());
  EXPECT_FALSE(Texture().Decode(busy));
  EXPECT_TRUE(Texture().Decode(film));
}

// A phone that is held on its side turns no pixels: it notes down how they want to be seen.
TEST_F(TextureTest, PhotosAreUpright) {
  const struct {
    char held;
    const char* shown;
  } cases[] = {{1, "\ngg\nrr"}, {3, "\nrr\ngg"}, {6, "\nrg\nrg"}, {8, "\ngr\ngr"}, {9, "\ngg\nrr"}};
  for (const auto& [held, shown] : cases) {
    const std::string low = std::string("Exif\0\0II*\0\10\0\0\0\1\0\22\1\3\0\1\0\0\0", 24) + held;
    const std::string high = std::string("Exif\0\0MM\0*\0\0\0\10\0\1\1\22\0\3\0\0\0\1\0", 25) + held;
    for (std::string notes : {low, high}) {
      notes.resize(32);
      notes = std::string("\xFF\xE1\0\42", 4) + notes;
      auto file = PictureFile(Folder() / "picture", true, 32, 16);
      const auto* bytes = reinterpret_cast<const std::byte*>(notes.data());
      file.insert(file.begin() + 2, bytes, bytes + notes.size());
      Texture texture;
      ASSERT_TRUE(texture.Decode(file));
      EXPECT_EQ(texture.Width(), held == 6 || held == 8 ? 16 : 32);
      EXPECT_EQ(Golden(texture, 2, 2), shown) << int(held);
    }
  }
}

TEST_F(TextureTest, PixelsOfAFileComeWhenTheyAreNeeded) {
  auto file = PictureFile(Folder() / "picture", false, 32, 16);
  int reads = 0;
  const auto read = [&] { return ++reads, file; };
  Texture texture;
  ASSERT_TRUE(texture.DecodeLater(read, "picture"));
  EXPECT_EQ(texture.Width(), 32);
  EXPECT_EQ(reads, 1);
  texture.Prepare();
  EXPECT_EQ(Golden(texture, 2, 2), "\ngg\nrr");
  EXPECT_EQ(reads, 2);

  // Once drawn they are given up, but what somebody writes stays.
  texture.DeviceName();
  EXPECT_EQ(Golden(texture, 2, 2), "\ngg\nrr");
  EXPECT_EQ(reads, 3);
  texture.SetPixels(0, 0, 16, 8, std::vector<Colour32>(16 * 8, kBlue.Bytes()));
  texture.Upload();
  texture.DeviceName();
  EXPECT_EQ(Golden(texture, 2, 2), "\ngg\nbr");
  EXPECT_EQ(reads, 3);

  file.resize(file.size() / 2);
  ASSERT_TRUE(texture.DecodeLater(read, "picture"));
  EXPECT_EQ(texture.Pixels().size(), 32u * 16);
  EXPECT_EQ(Count(LogKind::Error), 1);
  EXPECT_EQ(texture.Pixel(0, 0).a, 0) << "what is missing is transparent";
  texture.Free();
  EXPECT_FALSE(texture.DecodeLater([] { return std::vector{std::byte(1)}; }, "picture"));
}

TEST_F(TextureTest, PicturesThatCanBePaintedAgainAreNotKept) {
  int paintings = 0;
  Texture texture;
  texture.PaintLater(2, 2, [&] {
    ++paintings;
    return std::vector{kRed.Bytes(), kGreen.Bytes(), kBlue.Bytes(), kWhite.Bytes()};
  });
  texture.Prepare();
  EXPECT_EQ(texture.Width(), 2);
  EXPECT_EQ(paintings, 0);
  texture.DeviceName();
  EXPECT_EQ(paintings, 1);
  EXPECT_EQ(texture.Pixels().size(), 4u);
  EXPECT_EQ(paintings, 2);
  // What somebody writes stays.
  texture.SetPixel(1, 1, kRed);
  texture.Upload();
  texture.DeviceName();
  EXPECT_EQ(Golden(texture, 2, 2), "\nbr\nrg");
  EXPECT_EQ(paintings, 3);
}

TEST_F(TextureTest, GivesItsMemoryBack) {
  constexpr std::size_t kSize = 1024 * 1024 * 4;
  const auto file = PictureFile(Folder() / "picture", false, 1024, 1024);
  Texture painted(1024, 1024), read;
  ASSERT_TRUE(read.DecodeLater([&] { return file; }, "picture"));
  for (Texture* texture : {&painted, &read}) texture->DeviceName();
  const std::size_t before = UsedMemory();
  read.DropPixels();
  EXPECT_GT(UsedMemory() + kSize / 2, before) << "it had none";
  painted.DropPixels();
  EXPECT_LT(UsedMemory(), before - kSize / 2);
}

TEST_F(TextureTest, WhatNobodyDrawsLeavesTheDeviceAndComesBack) {
  const auto file = PictureFile(Folder() / "picture", false, 512, 512);
  const auto texture = std::make_shared<Texture>();
  ASSERT_TRUE(texture->DecodeLater([&] { return file; }, "picture"));
  texture->SetSpare(true);
  auto material = Plain(kWhite);
  material->SetTexture(texture);
  MeshData data;
  AddPlate(data, {-4, -4, 8, 8});
  const auto model = AddModel(data, {material});
  // In pictures of that size: the screen, which is small, may need more or less.
  const auto pictures = [this](int frames) {
    Frames(frames);
    return Drawing::LastFrame().textureBytes / (512 * 512 * 4);
  };
  const std::size_t shown = pictures(700);
  model->SetEnabled(false);
  EXPECT_EQ(pictures(250), shown);
  EXPECT_EQ(pictures(100), shown - 1);
  model->SetEnabled(true);
  EXPECT_EQ(Shown(2, 2), "\ngg\nrr");
  EXPECT_EQ(pictures(1), shown);
  // What somebody painted is nowhere else.
  texture->SetPixels(0, 0, 256, 256, std::vector<Colour32>(256 * 256, kBlue.Bytes()));
  texture->Upload();
  Frames(1);
  model->SetEnabled(false);
  EXPECT_EQ(pictures(700), shown);
}

TEST_F(TextureTest, AWindowThatChangesItsSizeWantsOnlyOtherCopiesAnew) {
  int reads = 0;
  const auto texture = std::make_shared<Texture>();
  const auto read = [&reads, file = PictureFile(Folder() / "picture", false, 64, 64)] {
    return ++reads, file;
  };
  ASSERT_TRUE(texture->DecodeLater(read, "picture"));
  texture->SetSpare(true);
  texture->SetMipLevels(true);
  texture->SetDensity(2);
  const auto readsAt = [&](int height) {
    Screen::Resize(80, height);
    reads = 0;
    Frames(1);
    texture->DeviceName();
    return reads;
  };
  EXPECT_EQ(readsAt(800), 1);
  EXPECT_EQ(readsAt(801), 0);
  EXPECT_EQ(readsAt(700), 1) << "it shows no more than half of the pixels";
  EXPECT_EQ(readsAt(80), 0);
}

TEST_F(TextureTest, ShowsWhatWasWrittenOnceItIsUploaded) {
  auto texture = std::make_shared<Texture>(4, 4);
  texture->SetPixels(std::vector<Colour32>(16, kRed.Bytes()));
  texture->Upload();
  MeshData data;
  AddPlate(data, {-4, -4, 8, 8});
  auto material = Plain(kWhite);
  material->SetTexture(texture);
  auto model = AddModel(data, {material});
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nrrrr\nrrrr\nrrrr");

  texture->SetPixels(0, 3, 2, 1, std::vector<Colour32>(2, kBlue.Bytes()));
  texture->SetPixel(3, 0, kGreen);
  EXPECT_EQ(Shown(4, 4), "\nrrrr\nrrrr\nrrrr\nrrrr");
  texture->Upload();
  EXPECT_EQ(Shown(4, 4), "\nbbrr\nrrrr\nrrrr\nrrrg");
  texture->DropPixels();
  EXPECT_TRUE(texture->Pixels().empty());
  EXPECT_EQ(Shown(4, 4), "\nbbrr\nrrrr\nrrrr\nrrrg");
}

TEST_F(TextureTest, CharactersWearLayersThatArePaintedMeanwhile) {
  const auto picture = [](std::vector<Colour> colours) {
    auto texture = std::make_shared<Texture>(4, 1);
    for (int x = 0; x < 4; ++x) texture->SetPixel(x, 0, colours[static_cast<std::size_t>(x)]);
    return texture;
  };
  const Colour grey(0.5f, 0.5f, 0.5f), none(0, 0, 0, 0);
  const auto skin = picture({grey, grey, grey, grey}), makeup = picture({kRed, none, none, none}),
             tattoo = picture({kBlue, none, none, none});
  auto material = Plain(kWhite, "Character");
  material->SetTexture(skin);
  material->SetTexture("_LayerTex1", makeup);
  material->SetTexture("_LayerTex2", tattoo);
  MeshData data;
  AddPlate(data, {-4, -4, 8, 8});
  for (const Vector2& uv : data.uv1) data.uv2.emplace_back(1 - uv.x, uv.y);
  auto model = AddModel(data, {material});
  EXPECT_EQ(Shown(4, 1), "\nrwwb");

  makeup->SetPixel(1, 0, kGreen);
  makeup->Upload();
  EXPECT_EQ(Shown(4, 1), "\nrgwb");
  skin->SetPixel(2, 0, {0.5f, 0.5f, 0});
  skin->Upload();
  EXPECT_EQ(Shown(4, 1), "\nrgyb");
}

TEST_F(TextureTest, SmallCopiesFollowWhatIsPainted) {
  auto texture = std::make_shared<Texture>(150, 101);
  texture->SetMipLevels(true);
  texture->SetPixels(std::vector<Colour32>(150 * 101, kRed.Bytes()));
  auto material = Plain(kWhite);
  material->SetTexture(texture);
  MeshData data;
  AddPlate(data, {-2, -2, 4, 4});
  auto model = AddModel(data, {material});
  camera->SetSize(16);  // one pixel shows about a hundred of the texture's
  EXPECT_EQ(Shown(16, 16).substr(17 * 7, 34), "\n.......rr.......\n.......rr.......");
  texture->SetPixels(0, 51, 150, 50, std::vector<Colour32>(150 * 50, kGreen.Bytes()));
  texture->Upload();
  EXPECT_EQ(Shown(16, 16).substr(17 * 7, 34), "\n.......gg.......\n.......rr.......");
  texture->SetPixels(75, 0, 75, 51, std::vector<Colour32>(75 * 51, kBlue.Bytes()));
  texture->Upload();
  EXPECT_EQ(Shown(16, 16).substr(17 * 7, 34), "\n.......gg.......\n.......rb.......");
}

// On a screen like that of a phone, which has fewer pixels for each unit than the picture, but more than one.
TEST_F(TextureTest, PicturesWithTwoPixelsAUnitAreNoLargerButSharper) {
  const auto texture = std::make_shared<Texture>(60, 60);
  for (int y = 0; y < 60; ++y) {
    for (int x = 0; x < 60; ++x) texture->SetPixel(x, y, x == 29 || x == 30 ? kWhite : kBlack);
  }
  texture->SetDensity(2);
  texture->SetMipLevels(true);
  const auto shown = SceneObject::Create("Picture");
  const auto sprite = shown->Add<WorldSprite>();
  sprite->SetSprite(std::make_shared<Sprite>(texture));
  EXPECT_NEAR(sprite->Bounds().high.x, 0.15f, 1e-4f);

  shown->Transform().SetLocalScale(Vector3(4 / 0.3f));  // 40 pixels of the screen
  Frames(1);
  // The line runs between two pixels. In the picture's smaller copy it is grey.
  EXPECT_GT(Read(nullptr, 80, 80).Pixel(40, 40).r, 0.65f);
}

TEST_F(TextureTest, SamplesBetweenPixelCentres) {
  Texture texture(2, 1, TextureFormat::RgbaFloat);
  texture.SetPixel(0, 0, {0, 0, 0, 1});
  texture.SetPixel(1, 0, {2, 0, 0, 1});
  EXPECT_FLOAT_EQ(texture.Sample(0, 0).r, 0);
  EXPECT_FLOAT_EQ(texture.Sample(0.5f, 0.5f).r, 1);
  EXPECT_FLOAT_EQ(texture.Sample(0.625f, 0.5f).r, 1.5f);
  EXPECT_FLOAT_EQ(texture.Sample(1, 1).r, 2);
}

TEST_F(TextureTest, MaterialFilesNameShaderColoursAndTextures) {
  Files::SetPackagedFolder(Folder() / "package");
  const auto resources = Folder() / "package" / "resources" / "role";
  std::filesystem::create_directories(resources);
  PictureFile(resources / "shadow.png", false, 8, 8);
  Files::Write(
      resources / "shadow.material.json",
      R"({ "shader": "Transparent", "queue": 3001, "_MainTex": "role/shadow", "_Color": "#00000080" })");
  Files::Write(resources / "wrong.material.json", R"({
    "shader": "Shiny",
    "_MainTex": "role/none",
    "_Color": { "r": 1 },
    "_Cutoff": 0.5,
    "queue": 7 })");
  Resources::Reset();
  const auto material = Resources::Load<Material>("role/Shadow");
  ASSERT_TRUE(material);
  EXPECT_EQ(material->Shader(), "Transparent");
  EXPECT_EQ(material->DrawnQueue(), 3001);
  EXPECT_EQ(material->Colour().Bytes(), (Colour32{0, 0, 0, 128}));
  EXPECT_EQ(material->Texture(), Resources::Load<Texture>("role/shadow"));
  EXPECT_FLOAT_EQ(Resources::Load<Sprite>("role/shadow")->Rectangle().height, 8);

  EXPECT_EQ(Resources::Load<Material>("role/wrong")->Queue(), 7) << "one fault does not hide what follows";
  for (const char* line : {"2", "3", "4", "5"}) {
    EXPECT_TRUE(HasLogged(std::string("resources/role/wrong.material.json:") + line + ": ")) << line;
  }
  Files::SetPackagedFolder({});
}

TEST_F(TextureTest, RenderersMakeMaterialsTheirOwnOnce) {
  auto shared = Plain(kRed), byCode = Plain(kRed);
  shared->SetAssetPath("role/skin");
  auto one = SceneObject::Create("One")->Add<ModelRenderer>(),
       two = SceneObject::Create("Two")->Add<ModelRenderer>();
  one->SetMaterials({shared, byCode});
  const auto own = one->OwnMaterials();
  EXPECT_NE(own[0], shared) << "others use the file's material too";
  EXPECT_EQ(own[1], byCode) << "code goes on fading the one it made";
  EXPECT_EQ(one->OwnMaterials(), own);
  two->SetMaterials(own);
  EXPECT_NE(two->OwnMaterial(), own[0]) << "it belongs to the first renderer";
  EXPECT_EQ(two->OwnMaterials()[1], byCode);
}

}  // namespace
}  // namespace engine
