// What code does with the objects of a scene: where they are, what a finger meets, and here the toolkit: many
// small jobs that scenes do again and again.
#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/Sprite.h"
#include "studio/modules/MivoRoot.h"
#include "studio/values/KvRandom.h"

namespace Orvane {
class DataElement;
}

class KvTool {
 public:
  // ---- Places. Screen points are pixels from the lower left, with the distance from the camera as z.

  static Vector3 GetUIToScreenPos(Vector3 worldPosition);
  static Vector3 GetSceneToScreenPos(Vector3 worldPosition);
  static Vector3 GetScreenToUIWorldPos(Vector3 screenPos);
  // Where the interface has what the scene shows there, with z = 0.
  static Vector3 GetSceneToUIWorldPos(Vector3 sceneWorldPos);
  // How wide the view is at the depth of z in the world, and how high it reaches above the world's ground.
  static Vector2 GetSceneSize(const Ref<Camera>& camera, float z);
  // Of the interface, in canvas units.
  static Vector2 GetWindowSize();

  // ---- Choices

  static int RandomByWeight(const std::vector<int>& weightList) {
    return KvRandom::RandomByWeight(weightList);
  }
  static bool RandomBool() { return KvRandom::Bool(); }
  // By its name. Throws when there is no such member.
  template <NamedEnum T>
  static T GetEnmu(std::string_view text) {
    if (const auto value = ParseEnum<T>(text)) return *value;
    throw std::invalid_argument("\"" + std::string(text) + "\" is none of " + ShortTypeText(typeid(T)));
  }
  template <NamedEnum T>
  static T TrunEnum(std::string_view text) {
    return GetEnmu<T>(text);
  }
  // What the game has bound; none when there is none.
  template <class T>
  static Provided<T> GetInstance() {
    return Tamsel::MivoRoot::GetInstance<T>();
  }

  // ---- Objects

  // Empties the reference too.
  template <class T>
  static void Destroy(Ref<T>& object) {
    if (object) engine::Destroy(object);
    object = nullptr;
  }
  static void DestroySceneObject(Ref<SceneObject>& object) { Destroy(object); }
  // The object of the component.
  template <std::derived_from<Component> T>
  static void DestroySceneObject(Ref<T>& component) {
    if (component) engine::Destroy(component->Host());
    component = nullptr;
  }
  // Inactive ones stay.
  static void RemoveAllChildren(const SceneObject& object);
  // The object itself or one below it; inactive ones are not looked at.
  static Ref<SceneObject> GetSceneObjectInChildren(SceneObject& object, std::string_view name);
  static void PlayParticle(const SceneObject& object);
  static void StopParticle(const SceneObject& object);
  // In seconds; of the default clip without a name. 0 when there is none.
  static float GetAnimLength(const SceneObject& object, std::string_view anim = "");

  static bool JSContainsKey(const Orvane::DataElement& data, std::string_view key);
  // Too little memory for the full effects.
  static bool IsLowDevice();

  // ---- Colours. Without the thing that has one, nothing happens.

  // Of all materials of the object's model, which are then its own.
  static void SetOpacity(const SceneObject& object, std::string_view colorName, float opacity);
  static void SetColor(const SceneObject& object, const Colour& color);
  static void SetImageOpacity(const SceneObject& object, float opacity);
  static void SetImageOpacity(Image& image, float opacity);
  static void SetMaterialAlpha(Material& material, float alpha);
  // Never quite invisible.
  static void SetImageAlpha(const Ref<Image>& image, float alpha);
  static Colour Color255To1(const Colour& color) { return color * (1 / 255.0f); }
  static Colour Color255To1(float r, float g, float b, float a = 255) { return Color255To1({r, g, b, a}); }
  static Colour Color1To255(const Colour& color);
  // "FF8000FF", and back, also without the last two digits. What is no colour is white.
  static std::string ColorToString(const Colour& color);
  static Colour StringToColor(std::string_view text);

  // ---- Pictures

  // None without a texture.
  static std::shared_ptr<Sprite> TextureToSprite(std::shared_ptr<Texture> texture);
  // None when there is no such file, or no picture in it.
  static std::shared_ptr<Sprite> GetSprite(const std::string& path, bool nonReadable = true);
  // As large as it fits into the size. False without an image or a picture.
  static bool SetImageSprite(const Ref<Image>& image, const std::string& path, Vector2 size);
  // The middle part of the texture that fills the rectangle undistorted, as fractions.
  static Rect AutoAdaptImage(Vector2 rectangle, const Texture& texture);

  // ---- Texts

  // "(1, 2.5, -3)", and back. Three parts that are no numbers throw; any other count is the zero vector.
  static std::string Vector3ToString(Vector3 pos);
  static Vector3 CreateVecotr3(std::string_view text);
  // "1st".
  static std::string RankSuffix(int index);
  static std::string DateToStirng(DateTime time);

  // ---- Times: seconds from the start of 1970 to a local time, as texts too

  static std::int64_t GetTime() { return ConvertDateTime(DateTime::Now()); }
  static std::int64_t ConvertDateTime(DateTime time);
  static std::string RecordCurTime();
  // The start of 1970 for an empty text. Throws when it is no whole number.
  static DateTime StringConverToDateTime(std::string_view unixTime);
};

struct GridInfo {
  Edges padding;
  Vector2 cellSize{100}, spacing;

  void Members(MemberList& list);
};

class KvGridExtensions {
 public:
  static void SetInfo(GridLayout& grid, const GridInfo& gridInfo);
};
