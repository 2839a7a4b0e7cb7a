#include "studio/objects/KvTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Particles.h"
#include "engine/view/Renderer.h"
#include "engine/view/Screen.h"
#include "foundation/ColorUtils.h"
#include "foundation/DataElement.h"
#include "studio/screens/MivoMainController.h"

using Tamsel::MivoMainController;

// ---- Places

Vector3 KvTool::GetUIToScreenPos(Vector3 worldPosition) {
  return MivoMainController::UICamera()->WorldToScreen(worldPosition);
}

Vector3 KvTool::GetSceneToScreenPos(Vector3 worldPosition) {
  return Camera::Main()->WorldToScreen(worldPosition);
}

Vector3 KvTool::GetScreenToUIWorldPos(Vector3 screenPos) {
  return MivoMainController::UICamera()->ScreenToWorld(screenPos);
}

Vector3 KvTool::GetSceneToUIWorldPos(Vector3 sceneWorldPos) {
  return {Vector2(GetScreenToUIWorldPos(GetSceneToScreenPos(sceneWorldPos))), 0};
}

Vector2 KvTool::GetSceneSize(const Ref<Camera>& camera, float z) {
  const float depth = camera->WorldToScreen({0, 0, z}).z;
  const float left = camera->ScreenToWorld({0, 0, depth}).x;
  const Vector3 topRight = camera->ScreenToWorld({Screen::Width(), Screen::Height(), depth});
  return {std::abs(left - topRight.x), std::abs(topRight.y)};
}

Vector2 KvTool::GetWindowSize() {
  return Scenes::FindComponent<Canvas>()->Size();
}

// ---- Objects

void KvTool::RemoveAllChildren(const SceneObject& object) {
  for (const auto& child : object.Children()) {
    if (child->Active()) engine::Destroy(*child);
  }
}

Ref<SceneObject> KvTool::GetSceneObjectInChildren(SceneObject& object, std::string_view name) {
  if (object.Name() == name) return object;
  for (const auto& child : object.Children()) {
    if (!child->Active()) continue;
    if (const Ref<SceneObject> found = GetSceneObjectInChildren(*child, name)) return found;
  }
  return nullptr;
}

void KvTool::PlayParticle(const SceneObject& object) {
  for (const auto& particles : object.FindAll<Particles>()) particles->Play(false);
}

void KvTool::StopParticle(const SceneObject& object) {
  for (const auto& particles : object.FindAll<Particles>()) particles->Stop(false);
}

float KvTool::GetAnimLength(const SceneObject& object, std::string_view anim) {
  const Ref<ClipPlayer> player = object.Get<ClipPlayer>();
  const Ref<ClipState> state = player ? player->State(anim) : nullptr;
  return state ? state->Length() : 0;
}

bool KvTool::JSContainsKey(const Orvane::DataElement& data, std::string_view key) {
  return data.ContainsKey(key);
}

bool KvTool::IsLowDevice() {
  return Application::MemoryMb() < 600;
}

// ---- Colours

void KvTool::SetOpacity(const SceneObject& object, std::string_view colorName, float opacity) {
  const Ref<ModelRenderer> renderer = object.Get<ModelRenderer>();
  if (!renderer) return;
  for (const auto& material : renderer->OwnMaterials()) {
    if (!material) continue;
    const Colour colour = material->Colour(colorName);
    material->SetColour(colorName, {colour.r, colour.g, colour.b, opacity});
  }
}

void KvTool::SetColor(const SceneObject& object, const Colour& color) {
  const Ref<ModelRenderer> renderer = object.Get<ModelRenderer>();
  if (!renderer) return;
  for (const auto& material : renderer->OwnMaterials()) {
    if (material) material->SetColour(color);
  }
}

void KvTool::SetImageOpacity(const SceneObject& object, float opacity) {
  if (const Ref<Image> image = object.Get<Image>()) SetImageOpacity(*image, opacity);
}

void KvTool::SetImageOpacity(Image& image, float opacity) {
  const Colour& colour = image.Colour();
  image.SetColour({colour.r, colour.g, colour.b, opacity});
}

void KvTool::SetMaterialAlpha(Material& material, float alpha) {
  const Colour colour = material.Colour();
  material.SetColour({colour.r, colour.g, colour.b, std::clamp(alpha, 0.0f, 1.0f)});
}

void KvTool::SetImageAlpha(const Ref<Image>& image, float alpha) {
  if (!image) return Log::Error("找不到图片");
  SetImageOpacity(*image, alpha > 0 ? alpha : 0.004f);
}

Colour KvTool::Color1To255(const Colour& color) {
  const auto part = [](float value) { return std::nearbyint(value * 255); };
  return {part(color.r), part(color.g), part(color.b), part(color.a)};
}

std::string KvTool::ColorToString(const Colour& color) {
  return Orvane::ToHex(color, true);
}

Colour KvTool::StringToColor(std::string_view text) {
  const auto bytes = FromHex(text);
  if (!bytes || (bytes->size() != 3 && bytes->size() != 4)) return {};
  const auto part = [&bytes](std::size_t i) { return static_cast<std::uint8_t>((*bytes)[i]); };
  return Colour32{part(0), part(1), part(2), bytes->size() == 4 ? part(3) : std::uint8_t{255}};
}

// ---- Pictures

std::shared_ptr<Sprite> KvTool::TextureToSprite(std::shared_ptr<Texture> texture) {
  return texture ? std::make_shared<Sprite>(std::move(texture)) : nullptr;
}

std::shared_ptr<Sprite> KvTool::GetSprite(const std::string& path, bool nonReadable) {
  const auto file = Files::Read(path);
  const auto texture = std::make_shared<Texture>();
  if (!file || !texture->Decode(*file)) return nullptr;
  if (nonReadable) texture->DropPixels();
  return TextureToSprite(texture);
}

bool KvTool::SetImageSprite(const Ref<Image>& image, const std::string& path, Vector2 size) {
  const auto sprite = image ? GetSprite(path) : nullptr;
  if (!sprite) return false;
  image->SetSprite(sprite);
  const Vector2 whole(sprite->Rectangle().width, sprite->Rectangle().height);
  const Vector2 share = size / whole;
  UiRect* rect = UiRect::Of(image->Host());
  rect->SetWidth(whole.x * std::min(share.x, share.y));
  rect->SetHeight(whole.y * std::min(share.x, share.y));
  return true;
}

Rect KvTool::AutoAdaptImage(Vector2 rectangle, const Texture& texture) {
  const Vector2 share = rectangle / Vector2(texture.Width(), texture.Height());
  const Vector2 part = share / std::max(share.x, share.y);
  return {(1 - part.x) * 0.5f, (1 - part.y) * 0.5f, part.x, part.y};
}

// ---- Texts

std::string KvTool::Vector3ToString(Vector3 pos) {
  return "(" + NumberText(pos.x) + ", " + NumberText(pos.y) + ", " + NumberText(pos.z) + ")";
}

Vector3 KvTool::CreateVecotr3(std::string_view text) {
  if (text.size() < 2) return Vector3(0);
  const std::vector<std::string> parts = Split(text.substr(1, text.size() - 2), ",");
  if (parts.size() != 3) return Vector3(0);
  Vector3 vector;
  for (int i = 0; i < 3; ++i) {
    const auto number = ParseFloat(parts[static_cast<std::size_t>(i)]);
    if (!number) throw std::invalid_argument("no vector: " + std::string(text));
    vector[i] = *number;
  }
  return vector;
}

std::string KvTool::RankSuffix(int index) {
  const char* suffix = "th";
  if (index < 11 || index > 20) {
    switch (index % 10) {
      case 1:
        suffix = "st";
        break;
      case 2:
        suffix = "nd";
        break;
      case 3:
        suffix = "rd";
        break;
    }
  }
  return NumberText(index) + suffix;
}

std::string KvTool::DateToStirng(DateTime time) {
  return Format("{0}年{1}月{2}日{3}时{4}分{5}秒", time.Year(), time.Month(), time.Day(), time.Hour(),
                time.Minute(), time.Second());
}

// ---- Times

namespace {

// Both ways count from the same moment, so that a text gives back the time that it was made of, in summer
// too.
DateTime LocalEpoch() {
  return DateTime(1970, 1, 1).ToLocal();
}

}  // namespace

std::int64_t KvTool::ConvertDateTime(DateTime time) {
  return (time - LocalEpoch()).Ticks() / TimeSpan::kSecond;
}

std::string KvTool::RecordCurTime() {
  return NumberText(GetTime());
}

DateTime KvTool::StringConverToDateTime(std::string_view unixTime) {
  if (unixTime.empty()) return DateTime(1970, 1, 1);
  // The seconds as steps of 100 ns: more digits than these have no date.
  const auto ticks = ParseInt64(std::string(unixTime) + "0000000");
  if (!ticks) throw std::invalid_argument("no time: " + std::string(unixTime));
  return LocalEpoch() + TimeSpan(*ticks);
}

// ---- Grids

void GridInfo::Members(MemberList& list) {
  list("padding", padding);
  list("cellSize", cellSize);
  list("spacing", spacing);
}

void KvGridExtensions::SetInfo(GridLayout& grid, const GridInfo& gridInfo) {
  grid.SetPadding(gridInfo.padding);
  grid.SetCellSize(gridInfo.cellSize);
  grid.SetSpacing(gridInfo.spacing);
}
