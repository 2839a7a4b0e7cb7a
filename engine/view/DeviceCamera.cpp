#include "engine/view/DeviceCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Time.h"

namespace engine {
namespace {

constexpr double kPicturesPerSecond = 30;

std::function<bool()> permission;
std::vector<CameraTexture*> textures;

}  // namespace

const std::vector<DeviceCamera>& DeviceCamera::All() {
  static const std::vector<DeviceCamera> all = {{"Back camera", false}, {"Front camera", true}};
  return all;
}

void DeviceCamera::SetPermission(std::function<bool()> isAllowed) {
  permission = std::move(isAllowed);
}
bool DeviceCamera::IsAllowed() {
  return !permission || permission();
}

CameraTexture::CameraTexture(std::string_view name, int width, int /*height*/)
    : Texture(16, 16, TextureFormat::Rgb24), camera_(&DeviceCamera::All().front()) {
  for (const DeviceCamera& camera : DeviceCamera::All()) {
    if (camera.Name() == name) camera_ = &camera;
  }
  // Phones offer a few sizes only.
  constexpr int widths[] = {320, 640, 1280}, heights[] = {240, 480, 720};
  const int wanted = width > 0 ? width : 640;
  const auto nearest = std::min_element(std::begin(widths), std::end(widths), [&](int a, int b) {
    return std::abs(a - wanted) < std::abs(b - wanted);
  });
  wantedWidth_ = *nearest;
  wantedHeight_ = heights[nearest - std::begin(widths)];
  textures.push_back(this);
}

CameraTexture::~CameraTexture() {
  std::erase(textures, this);
}

void CameraTexture::Start() {
  isPlaying_ = DeviceCamera::IsAllowed();
}

void CameraTexture::UpdateAll() {
  for (CameraTexture* texture : textures) {
    if (texture->isPlaying_) texture->Update();
  }
}

void CameraTexture::Update() {
  const double now = Time::Real();
  if (lastPicture_ >= 0 && now - lastPicture_ < 1 / kPicturesPerSecond) return;
  lastPicture_ = now;
  if (Width() != wantedWidth_) SetSize(wantedWidth_, wantedHeight_);
  if (background_.empty()) PaintBackground();
  SetPixels(background_);
  constexpr Colour32 balls[] = {{255, 201, 46, 255}, {242, 84, 91, 255}, {32, 185, 194, 255}};
  for (int i = 0; i < 3; ++i) {
    const double time = now * (0.6 + 0.2 * i) + i;
    PaintBall({0.5 + 0.38 * std::sin(time), 0.31 + 0.4 * std::abs(std::cos(2.3 * time))}, balls[i]);
  }
  Upload();
}

// A wall over a floor, in another colour for each camera.
void CameraTexture::PaintBackground() {
  const Colour wall = camera_->Front() ? Colour(0.97f, 0.84f, 0.87f) : Colour(0.74f, 0.89f, 0.98f);
  for (int y = 0; y < Height(); ++y) {
    const float up = static_cast<float>(y) / static_cast<float>(Height());
    Colour32 shade = (wall * (up < 0.3f ? 0.82f : 0.94f + 0.06f * up)).Bytes();
    shade.a = 255;
    background_.insert(background_.end(), static_cast<std::size_t>(Width()), shade);
  }
}

// With a soft edge, as the picture may be shown larger than it is.
void CameraTexture::PaintBall(glm::dvec2 centre, Colour32 colour) {
  const double x = centre.x * Width(), y = centre.y * Height(), radius = 0.11 * Height();
  std::vector<Colour32> line;
  for (int row = static_cast<int>(y - radius); row <= y + radius + 1; ++row) {
    const auto halfOf = [&](double size) {
      return std::sqrt(std::max(size * size - (row - y) * (row - y), 0.0));
    };
    const double whole = halfOf(radius - 1), half = halfOf(radius + 1);
    const int first = static_cast<int>(x - half);
    line.clear();
    for (int column = first; column <= x + half; ++column) {
      const double away = std::abs(column - x);
      const auto share = static_cast<float>((radius + 1 - std::hypot(away, row - y)) / 2);
      line.push_back(away < whole ? colour : Lerp(Pixel(column, row), colour, std::max(share, 0.0f)).Bytes());
    }
    SetPixels(first, row, static_cast<int>(line.size()), 1, line);
  }
}

}  // namespace engine
