#include "engine/view/View.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Template.h"
#include "engine/view/Camera.h"
#include "engine/view/Cloth.h"
#include "engine/view/Drawing.h"
#include "engine/view/LineStrip.h"
#include "engine/view/ModelFile.h"
#include "engine/view/Particles.h"
#include "engine/view/Rays.h"
#include "engine/view/Renderer.h"

namespace engine {
namespace {

std::shared_ptr<Texture> ReadTexture(const AssetFile& file, std::optional<PictureTrim>* trim = nullptr) {
  auto texture = std::make_shared<Texture>();
  if (!texture->DecodeLater(file.read, file.location, trim)) {
    Log::Error(file.location + " is no PNG or WebP picture of at most 4096 pixels a side");
    return nullptr;
  }
  texture->SetAssetPath(file.path);
  if (file.ending.starts_with("@2")) texture->SetDensity(2);
  // Larger ones are backgrounds, which are never drawn small.
  const auto longer = static_cast<float>(std::max(texture->Width(), texture->Height()));
  texture->SetMipLevels(longer / texture->Density() <= 1024);
  return texture;
}

// Reads a material's file. A fault is an error line; what it concerns keeps its default.
class MaterialReader {
 public:
  explicit MaterialReader(const AssetFile& file) : file_(file), text_(file.Text()), in_(text_) {}

  std::shared_ptr<Material> Read() {
    try {
      if (in_.Next() != JsonToken::ObjectStart) in_.Fail("a material is an object");
      while (in_.Next() != JsonToken::ObjectEnd) {
        const std::string name(in_.Text());
        const int line = in_.Line(), depth = in_.Depth();
        in_.Next();
        try {
          ReadMember(name, line);
        } catch (const WrongKind& error) {
          Report(error.line, name + ": " + error.reason);
          while (in_.Depth() > depth) in_.Next();
        }
      }
    } catch (const JsonError& error) {
      Report(error.line, error.what());
    }
    // Asked only now, since the shader may be named last.
    for (const auto& [name, line] : properties_) {
      const bool isKnown =
          material_->Has(name) || name == "_SrcBlend" || name == "_DstBlend" || name == "_ZWrite";
      if (!isKnown) Report(line, "the shader \"" + material_->Shader() + "\" has no \"" + name + "\"");
    }
    return material_;
  }

 private:
  void Report(int line, const std::string& text) const {
    Log::Error(file_.location + ":" + NumberText(line) + ": " + text);
  }

  template <class T>
  T Value() {
    T value{};
    KindOf<T>().Read(&value, in_, nullptr);
    return value;
  }

  void ReadMember(const std::string& name, int line) {
    if (name == "shader") {
      const auto shader = Value<std::string>();
      if (!Material::KnowsShader(shader)) return Report(line, "there is no shader \"" + shader + "\"");
      return material_->SetShader(shader);
    }
    if (name == "queue") return material_->SetQueue(Value<int>());
    properties_.emplace_back(name, line);
    // The value tells its kind: text with # is a colour, other text the path of a texture, an array a vector.
    if (in_.Token() == JsonToken::Text && in_.Text().starts_with('#')) {
      material_->SetColour(name, Value<Colour>());
    } else if (in_.Token() == JsonToken::Text) {
      auto texture = Resources::Load<Texture>(in_.Text());
      if (!texture) Report(line, "there is no texture \"" + std::string(in_.Text()) + "\"");
      material_->SetTexture(name, std::move(texture));
    } else if (in_.Token() == JsonToken::ArrayStart) {
      auto parts = Value<std::vector<float>>();
      parts.resize(4);
      material_->SetVector(name, {parts[0], parts[1], parts[2], parts[3]});
    } else {
      material_->SetNumber(name, Value<float>());
    }
  }

  const AssetFile& file_;
  const std::string text_;
  JsonReader in_;
  std::shared_ptr<Material> material_ = std::make_shared<Material>();
  std::vector<std::pair<std::string, int>> properties_;  // with their lines
};

std::shared_ptr<Mesh> ReadMesh(const AssetFile& file, std::string_view name) {
  const auto model = ModelFile::Read(file);
  if (!model || (name.empty() && model->meshes.size() != 1)) return nullptr;
  for (const ModelFile::MeshEntry& entry : model->meshes) {
    if (name.empty() || EqualsIgnoreCase(entry.mesh->Name(), name)) return entry.mesh;
  }
  return nullptr;
}

std::shared_ptr<Template> ReadModel(const AssetFile& file) {
  const auto model = ModelFile::Read(file);
  if (!model) return nullptr;
  return std::make_shared<Template>(model->Build(file.path.substr(file.path.rfind('/') + 1)));
}

void AddLoaders() {
  using Inner = std::string_view;
  const std::vector<std::string> pictureEndings = {"@2.webp", "@2.png", ".webp", ".png"};
  Resources::AddLoader<Texture>({pictureEndings,
                                 [](const AssetFile& file, Inner) {
                                   // What a model wears is drawn as soon as it is there. Sprites may belong
                                   // to a panel that never opens.
                                   auto texture = ReadTexture(file);
                                   if (texture) texture->Prepare();
                                   return texture;
                                 },
                                 {}});
  Resources::AddLoader<Sprite>({pictureEndings,
                                [](const AssetFile& file, Inner) -> std::shared_ptr<Asset> {
                                  std::optional<PictureTrim> trim;
                                  auto texture = ReadTexture(file, &trim);
                                  if (!texture) return nullptr;
                                  // Panels come and go.
                                  texture->SetSpare(true);
                                  return trim ? std::make_shared<Sprite>(std::move(texture), *trim)
                                              : std::make_shared<Sprite>(std::move(texture));
                                },
                                {}});
  // A second name: the file holds the path of the other one.
  Resources::AddLoader<Sprite>({{".same"},
                                [](const AssetFile& file, Inner) -> std::shared_ptr<Asset> {
                                  const auto other = Resources::Load<Sprite>(file.Text());
                                  return other ? std::make_shared<Sprite>(*other) : nullptr;
                                },
                                {}});
  Resources::AddLoader<Material>(
      {{".material.json"}, [](const AssetFile& file, Inner) { return MaterialReader(file).Read(); }, {}});
  Resources::AddLoader<Mesh>({{".glb"},
                              [](const AssetFile& file, Inner name) { return ReadMesh(file, name); },
                              [](const AssetFile& file) {
                                std::vector<std::string> names;
                                if (const auto model = ModelFile::Read(file)) {
                                  for (const auto& entry : model->meshes) names.push_back(entry.mesh->Name());
                                }
                                return names;
                              }});
  Resources::AddLoader<Template>(
      {{".glb"}, [](const AssetFile& file, Inner) { return ReadModel(file); }, {}});
}

}  // namespace

void RegisterViewTypes() {
  static bool isDone = false;
  if (std::exchange(isDone, true)) return;
  Types::Add<Camera, Component>("engine.Camera");
  Types::Add<Renderer, Component>("engine.Renderer");
  Types::Add<ModelRenderer, Renderer>("engine.ModelRenderer");
  Types::Add<SkinRenderer, Renderer>("engine.SkinRenderer");
  Types::Add<WorldSprite, Renderer>("engine.WorldSprite");
  Types::Add<Particles, Renderer>("engine.Particles");
  Types::Add<LineStrip, Renderer>("engine.LineStrip");
  Types::Add<Cloth, Component>("engine.Cloth");
  Types::Add<Collider, Component>("engine.Collider");
  Types::Add<ColliderBox, Collider>("engine.ColliderBox");
  Types::Add<ColliderCapsule, Collider>("engine.ColliderCapsule");
  Types::Add<ColliderMesh, Collider>("engine.ColliderMesh");
  AddLoaders();
  FrameLoop::Add(Stage::Draw, [] { Drawing::Frame(); });
}

}  // namespace engine
