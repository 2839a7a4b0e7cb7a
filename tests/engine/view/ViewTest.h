// Tests of what is drawn. A golden picture is a text: one letter for the colour in the middle of each cell,
// so a difference can be read where it is reported.
#pragma once

#include <string>

#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Drawing.h"
#include "engine/view/Painter.h"
#include "engine/view/Renderer.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "tests/support/GameTest.h"

namespace engine {

inline const Colour kRed(1, 0, 0), kGreen(0, 1, 0), kBlue(0, 0, 1), kYellow(1, 1, 0), kWhite(1, 1, 1),
    kBlack(0, 0, 0);

// r, g, b, y, w; "." for black and for nothing, "?" for any other colour.
inline char Letter(const Colour& colour) {
  struct Known {
    Colour colour;
    char letter;
  };
  for (const Known& known :
       {Known{kRed, 'r'}, {kGreen, 'g'}, {kBlue, 'b'}, {kYellow, 'y'}, {kWhite, 'w'}, {kBlack, '.'}}) {
    const Colour d = colour - known.colour;
    if (std::abs(d.r) < 0.15f && std::abs(d.g) < 0.15f && std::abs(d.b) < 0.15f) return known.letter;
  }
  return '?';
}

// The upper row first, as one sees it; each line starts with a line break.
inline std::string Golden(const Texture& picture, int columns, int rows) {
  std::string text;
  for (int row = rows - 1; row >= 0; --row) {
    text += '\n';
    for (int column = 0; column < columns; ++column) {
      text += Letter(picture.Pixel((2 * column + 1) * picture.Width() / (2 * columns),
                                   (2 * row + 1) * picture.Height() / (2 * rows)));
    }
  }
  return text;
}

class ViewTest : public GameTest {
 protected:
  ViewTest() {
    RegisterViewTypes();
    Drawing::SetFrames(true);
    Screen::Simulate(80, 80);
    camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->SetOrthographic(true);
    camera->SetSize(4);
    camera->Host().Transform().SetPosition({0, 0, -50});
  }

  // What the screen shows after one frame.
  std::string Shown(int columns = 8, int rows = 8) {
    Frames(1);
    return Golden(Read(nullptr, Screen::Width(), Screen::Height()), columns, rows);
  }
  static Texture& Read(const std::shared_ptr<RenderTarget>& target, int width, int height) {
    static std::unique_ptr<Texture> picture;
    picture = std::make_unique<Texture>(width, height);
    RenderTarget::SetActive(target);
    picture->ReadActive({0, 0, static_cast<float>(width), static_cast<float>(height)});
    RenderTarget::SetActive(nullptr);
    return *picture;
  }

  static std::shared_ptr<Material> Plain(const Colour& colour, std::string_view shader = "Transparent") {
    auto material = std::make_shared<Material>(shader);
    material->SetColour(colour);
    return material;
  }

  // Unlit like the plain ones, but it hides what lies behind it.
  static std::shared_ptr<Material> Solid(const Colour& colour) {
    return Plain(colour, "CUSTOM/Toon/Transparent_Cutout");
  }

  // A rectangle in the plane z = 0 that looks at the camera, as a part of a mesh.
  static void AddPlate(MeshData& data, const Rect& place, float z = 0) {
    const auto start = static_cast<std::uint32_t>(data.positions.size());
    const Vector2 low = place.Low(), high = place.High();
    for (const Vector2& corner : {low, Vector2(low.x, high.y), high, Vector2(high.x, low.y)}) {
      data.positions.emplace_back(corner, z);
      data.uv1.push_back((corner - low) / (high - low));
    }
    data.subMeshes.push_back({static_cast<std::uint32_t>(data.triangles.size()), 6});
    for (const std::uint32_t index : {0u, 1u, 2u, 0u, 2u, 3u}) data.triangles.push_back(start + index);
  }

  // A box of one sub-mesh that is seen from all sides.
  static void AddBox(MeshData& data, Vector3 low, Vector3 high) {
    const auto first = static_cast<std::uint32_t>(data.triangles.size());
    const Vector3 x(high.x - low.x, 0, 0), y(0, high.y - low.y, 0), z(0, 0, high.z - low.z);
    const auto face = [&](Vector3 corner, Vector3 right, Vector3 up) {
      const auto start = static_cast<std::uint32_t>(data.positions.size());
      for (const Vector3& place : {corner, corner + up, corner + up + right, corner + right}) {
        data.positions.push_back(place);
      }
      for (const std::uint32_t index : {0u, 1u, 2u, 0u, 2u, 3u}) data.triangles.push_back(start + index);
    };
    face(low, x, y), face(low + x + z, -x, y);
    face(low + x, z, y), face(low + z, -z, y);
    face(low + y, x, z), face(low + x, -x, z);
    data.subMeshes.push_back({first, static_cast<std::uint32_t>(data.triangles.size()) - first});
  }

  static Ref<ModelRenderer> AddModel(const MeshData& data, Renderer::MaterialList materials) {
    auto renderer = SceneObject::Create("Model")->Add<ModelRenderer>();
    renderer->SetMesh(std::make_shared<Mesh>(data));
    renderer->SetMaterials(std::move(materials));
    return renderer;
  }

  Ref<Camera> camera;
};

}  // namespace engine
