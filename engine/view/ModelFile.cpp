#include "engine/view/ModelFile.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <functional>
#include <limits>
#include <map>
#include <numeric>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/view/Renderer.h"

namespace engine {
namespace {

struct Damaged : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The two spaces differ in the direction of x.
Vector3 Flip(Vector3 v) {
  return {-v.x, v.y, v.z};
}
Quaternion Flip(const Quaternion& q) {
  return {q.w, q.x, -q.y, -q.z};
}
Matrix Flip(const Matrix& m) {
  Matrix flip(1);
  flip[0][0] = -1;
  return flip * m * flip;
}

template <class T>
const T& At(const std::vector<T>& list, int index, const char* what) {
  if (index < 0 || static_cast<std::size_t>(index) >= list.size())
    throw Damaged(std::string("no such ") + what);
  return list[static_cast<std::size_t>(index)];
}

// Sizes as files may claim them; in 64 bits no sum or product of sound ones can wrap.
constexpr std::size_t kMostRows = std::size_t(1) << 24;
constexpr std::uint64_t kFarthest = std::uint64_t(1) << 40;
// In all lists of a file. A few bytes may claim any size, and name the same numbers again and again.
constexpr std::size_t kMostNumbers = std::size_t(1) << 24;
constexpr int kDeepest = 200;  // nodes below nodes

class Reader {
 public:
  Reader(const tinygltf::Model& model, std::string_view path) : model_(model), path_(path) {}

  ModelFile Read() {
    ReadNodes();
    for (const tinygltf::Material& material : model_.materials) materials_.push_back(ReadMaterial(material));
    for (std::size_t i = 0; i < model_.meshes.size(); ++i)
      file_.meshes.push_back(ReadMesh(static_cast<int>(i)));
    for (const tinygltf::Skin& skin : model_.skins) file_.skins.push_back(ReadSkin(skin));
    for (const tinygltf::Animation& animation : model_.animations)
      file_.animations.push_back(ReadAnimation(animation));
    return std::move(file_);
  }

 private:
  // Where the rows of an accessor begin in its buffer, which must hold them all.
  static std::size_t Start(const tinygltf::Accessor& accessor, const tinygltf::BufferView& view,
                           const tinygltf::Buffer& buffer, std::size_t step, std::size_t row) {
    const bool isSound =
        accessor.count <= kMostRows && view.byteOffset <= kFarthest && accessor.byteOffset <= kFarthest;
    const std::uint64_t start = std::uint64_t(view.byteOffset) + accessor.byteOffset;
    if (!isSound || start + std::uint64_t(accessor.count - 1) * step + row > buffer.data.size())
      throw Damaged("an accessor reaches past its buffer");
    return static_cast<std::size_t>(start);
  }

  void Count(std::size_t numbers) const {
    count_ += numbers;
    if (count_ > kMostNumbers) throw Damaged("it is too large");
  }

  // Whatever is stored, as rows of "width" numbers.
  std::vector<float> Numbers(int accessorIndex, int width) const {
    const tinygltf::Accessor& accessor = At(model_.accessors, accessorIndex, "accessor");
    if (accessor.sparse.isSparse) throw Damaged("sparse accessors are not supported");
    const int type = accessor.componentType,
              size = tinygltf::GetComponentSizeInBytes(static_cast<uint32_t>(type));
    const int columns = tinygltf::GetNumComponentsInType(static_cast<uint32_t>(accessor.type));
    if (accessor.count > kMostRows) throw Damaged("an accessor has too many rows");
    Count(accessor.count * static_cast<std::size_t>(width));
    std::vector<float> numbers(accessor.count * static_cast<std::size_t>(width));
    if (accessor.bufferView < 0) return numbers;
    const tinygltf::BufferView& view = At(model_.bufferViews, accessor.bufferView, "buffer view");
    const tinygltf::Buffer& buffer = At(model_.buffers, view.buffer, "buffer");
    const int step = accessor.ByteStride(view);
    const std::size_t row = static_cast<std::size_t>(columns * std::max(size, 0));
    if (size <= 0 || columns <= 0 || step <= 0 || accessor.count == 0) return numbers;
    const std::size_t start = Start(accessor, view, buffer, static_cast<std::size_t>(step), row);
    const auto one = [&](const unsigned char* from) {
      const auto as = [&]<class T>(T value, float largest) {
        std::memcpy(&value, from, sizeof value);
        const auto number = static_cast<float>(value);
        return accessor.normalized ? std::max(number / largest, -1.0f) : number;
      };
      switch (type) {
        case TINYGLTF_COMPONENT_TYPE_FLOAT:
          return as(0.0f, 1);
        case TINYGLTF_COMPONENT_TYPE_BYTE:
          return as(std::int8_t(), 127);
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
          return as(std::uint8_t(), 255);
        case TINYGLTF_COMPONENT_TYPE_SHORT:
          return as(std::int16_t(), 32767);
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
          return as(std::uint16_t(), 65535);
        default:
          return as(std::uint32_t(), 1);
      }
    };
    for (std::size_t i = 0; i < accessor.count; ++i) {
      const unsigned char* from = &buffer.data[start + i * static_cast<std::size_t>(step)];
      for (int k = 0; k < std::min(width, columns); ++k) {
        float& number = numbers[i * static_cast<std::size_t>(width) + static_cast<std::size_t>(k)];
        number = one(from + k * size);
        if (!std::isfinite(number)) throw Damaged("an accessor holds what is no number");
      }
    }
    return numbers;
  }

  template <class V>
  std::vector<V> Vectors(int accessor) const {
    const std::vector<float> numbers = Numbers(accessor, V::length());
    std::vector<V> vectors(numbers.size() / static_cast<std::size_t>(V::length()));
    if (!vectors.empty()) std::memcpy(vectors.data(), numbers.data(), numbers.size() * sizeof(float));
    return vectors;
  }

  void ReadNodes() {
    places_.assign(model_.nodes.size(), -1);
    std::vector<bool> isChild(model_.nodes.size());
    for (const tinygltf::Node& node : model_.nodes) {
      for (const int child : node.children) {
        At(model_.nodes, child, "node");
        isChild[static_cast<std::size_t>(child)] = true;
      }
    }
    if (model_.scenes.empty()) {
      for (std::size_t i = 0; i < model_.nodes.size(); ++i) {
        if (!isChild[i]) AddNode(static_cast<int>(i), -1, 0);
      }
    } else {
      for (const int root : At(model_.scenes, std::max(model_.defaultScene, 0), "scene").nodes)
        AddNode(root, -1, 0);
    }
  }

  void AddNode(int index, int parent, int depth) {
    if (depth > kDeepest) throw Damaged("the nodes hang too deep");
    const tinygltf::Node& source = At(model_.nodes, index, "node");
    int& place = places_[static_cast<std::size_t>(index)];
    if (place >= 0) throw Damaged("a node hangs in two places");
    place = static_cast<int>(file_.nodes.size());
    ModelFile::Node node;
    node.name = source.name;
    node.parent = parent;
    node.mesh = source.mesh;
    node.skin = source.skin;
    const auto vector = [](const std::vector<double>& v, Vector3 usual) {
      return v.size() == 3 ? Vector3(v[0], v[1], v[2]) : usual;
    };
    node.position = Flip(vector(source.translation, Vector3(0)));
    node.scale = vector(source.scale, Vector3(1));
    if (const auto& r = source.rotation; r.size() == 4) {
      node.rotation = Flip(Quaternion(static_cast<float>(r[3]), static_cast<float>(r[0]),
                                      static_cast<float>(r[1]), static_cast<float>(r[2])));
    }
    if (source.matrix.size() == 16) {
      Matrix matrix;
      for (int i = 0; i < 16; ++i)
        matrix[i / 4][i % 4] = static_cast<float>(source.matrix[static_cast<std::size_t>(i)]);
      matrix = Flip(matrix);
      node.position = matrix[3];
      for (int i = 0; i < 3; ++i) node.scale[i] = glm::length(Vector3(matrix[i]));
      if (glm::determinant(glm::mat3(matrix)) < 0) node.scale.x = -node.scale.x;
      const glm::mat3 turn(Vector3(matrix[0]) / node.scale.x, Vector3(matrix[1]) / node.scale.y,
                           Vector3(matrix[2]) / node.scale.z);
      node.rotation = glm::normalize(glm::quat_cast(turn));
    }
    const int own = place;
    file_.nodes.push_back(std::move(node));
    for (const int child : source.children) AddNode(child, own, depth + 1);
  }

  std::shared_ptr<Texture> ReadTexture(int index) {
    const tinygltf::Image& image = At(model_.images, At(model_.textures, index, "texture").source, "image");
    if (!image.uri.empty() && image.bufferView < 0) {
      // A picture beside the file is a resource of its own.
      const std::size_t slash = path_.rfind('/');
      std::string picture = slash == path_.npos ? "" : std::string(path_.substr(0, slash + 1));
      std::string_view name = image.uri;
      while (name.starts_with("../") && !picture.empty()) {
        name.remove_prefix(3);
        picture.pop_back();
        picture.erase(picture.rfind('/') == picture.npos ? 0 : picture.rfind('/') + 1);
      }
      picture += name.substr(0, name.rfind('.'));
      auto texture = Resources::Load<Texture>(picture);
      if (!texture)
        Log::Warning("the picture \"" + picture + "\" of the model \"" + std::string(path_) +
                     "\" is missing");
      return texture;
    }
    auto& known = textures_[&image];
    if (known) return known;
    known = std::make_shared<Texture>();
    if (!known->Decode(std::as_bytes(std::span(image.image)))) throw Damaged("a picture cannot be read");
    known->SetAssetPath(std::string(path_) + "/" + image.name);
    known->SetMipLevels(true);
    known->SetRepeat(true);
    return known;
  }

  std::shared_ptr<Material> ReadMaterial(const tinygltf::Material& source) {
    auto material = std::make_shared<Material>("Surface");
    const auto& colour = source.pbrMetallicRoughness.baseColorFactor;
    if (colour.size() == 4) {
      material->SetColour({static_cast<float>(colour[0]), static_cast<float>(colour[1]),
                           static_cast<float>(colour[2]), static_cast<float>(colour[3])});
    }
    const int texture = source.pbrMetallicRoughness.baseColorTexture.index;
    if (texture >= 0) material->SetTexture(ReadTexture(texture));
    if (source.alphaMode == "BLEND") {
      material->SetNumber("_SrcBlend", 5);
      material->SetNumber("_DstBlend", 10);
      material->SetNumber("_ZWrite", 0);
      material->SetQueue(3000);
    }
    material->SetAssetPath(std::string(path_) + "/" + source.name);
    return material;
  }

  ModelFile::MeshEntry ReadMesh(int index) {
    const tinygltf::Mesh& source = model_.meshes[static_cast<std::size_t>(index)];
    MeshData data;
    data.name = source.name;
    ModelFile::MeshEntry entry;
    for (const tinygltf::Primitive& part : source.primitives) {
      if (part.mode != TINYGLTF_MODE_TRIANGLES && part.mode != -1) continue;
      ReadPart(part, data);
      entry.materials.push_back(part.material >= 0 ? At(materials_, part.material, "material") : Plain());
    }
    // Each part needs all the lighter shapes that the whole mesh has.
    std::erase_if(data.lighter, [&](const MeshData::Lighter& shape) {
      return shape.subMeshes.size() < data.subMeshes.size();
    });
    if (source.extras.Has("targetNames")) {
      const tinygltf::Value& names = source.extras.Get("targetNames");
      for (std::size_t i = 0; i < std::min(names.IsArray() ? names.ArrayLen() : 0, data.blendShapes.size());
           ++i) {
        const tinygltf::Value& name = names.Get(i);
        if (name.IsString()) data.blendShapes[i].name = name.Get<std::string>();
      }
    }
    // The bind matrices belong to the skin of the node that shows the mesh.
    for (const tinygltf::Node& node : model_.nodes) {
      if (node.mesh != index || node.skin < 0) continue;
      const tinygltf::Skin& skin = At(model_.skins, node.skin, "skin");
      const std::vector<float> numbers =
          skin.inverseBindMatrices >= 0 ? Numbers(skin.inverseBindMatrices, 16) : std::vector<float>();
      data.bindMatrices.assign(skin.joints.size(), Matrix(1));
      for (std::size_t i = 0; i < std::min(numbers.size() / 16, data.bindMatrices.size()); ++i) {
        std::memcpy(&data.bindMatrices[i], &numbers[i * 16], sizeof(Matrix));
        data.bindMatrices[i] = Flip(data.bindMatrices[i]);
      }
      break;
    }
    for (const MeshData::Skin& skin : data.skin) {
      for (const std::uint16_t bone : skin.bones) {
        if (bone >= std::max<std::size_t>(data.bindMatrices.size(), 1))
          throw Damaged("a vertex names a missing bone");
      }
    }
    entry.mesh = std::make_shared<Mesh>(std::move(data));
    return entry;
  }

  // What one part lacks another one may have: lists that hold anything get one entry for each corner.
  void ReadPart(const tinygltf::Primitive& part, MeshData& data) {
    const std::size_t start = data.positions.size();
    ReadCorners(part, data);
    ReadShapes(part, start, data);
    ReadTriangles(part, start, data);
  }

  void ReadCorners(const tinygltf::Primitive& part, MeshData& data) const {
    const std::size_t start = data.positions.size();
    const auto attribute = [&](const char* name) {
      const auto found = part.attributes.find(name);
      return found == part.attributes.end() ? -1 : found->second;
    };
    for (const Vector3& position : Vectors<Vector3>(attribute("POSITION")))
      data.positions.push_back(Flip(position));
    const std::size_t count = data.positions.size();
    // Where some are missing, the mesh computes all of them.
    if (attribute("NORMAL") >= 0) {
      for (const Vector3& normal : Vectors<Vector3>(attribute("NORMAL")))
        data.normals.push_back(Flip(normal));
    }

    const auto uvs = [&](const char* name, std::vector<Vector2>& to) {
      if (attribute(name) >= 0) {
        to.resize(start);
        for (const Vector2& uv : Vectors<Vector2>(attribute(name))) to.emplace_back(uv.x, 1 - uv.y);
      }
      if (!to.empty()) to.resize(count);
    };
    uvs("TEXCOORD_0", data.uv1);
    uvs("TEXCOORD_1", data.uv2);

    if (attribute("JOINTS_0") >= 0 && attribute("WEIGHTS_0") >= 0) {
      const auto bones = Vectors<Vector4>(attribute("JOINTS_0")),
                 weights = Vectors<Vector4>(attribute("WEIGHTS_0"));
      data.skin.resize(start, Rigid());
      for (std::size_t i = 0; i < std::min(bones.size(), weights.size()); ++i) {
        data.skin.push_back(SortedSkin(bones[i], weights[i]));
      }
    }
    if (!data.skin.empty()) data.skin.resize(count, Rigid());
    if (const int loose = attribute("_LOOSE"); loose >= 0) {
      data.loose.resize(start);
      const std::vector<float> more = Numbers(loose, 1);
      data.loose.insert(data.loose.end(), more.begin(), more.end());
    }
    if (!data.loose.empty()) data.loose.resize(count);
  }

  void ReadShapes(const tinygltf::Primitive& part, std::size_t start, MeshData& data) const {
    const auto read = [&](const std::map<std::string, int>& target, const char* name,
                          std::vector<Vector3>& to) {
      to.resize(start);
      const auto found = target.find(name);
      if (found == target.end()) return;
      for (const Vector3& change : Vectors<Vector3>(found->second)) to.push_back(Flip(change));
    };
    if (data.blendShapes.size() < part.targets.size()) data.blendShapes.resize(part.targets.size());
    Count(data.blendShapes.size() * data.positions.size());
    for (std::size_t i = 0; i < part.targets.size(); ++i) {
      read(part.targets[i], "POSITION", data.blendShapes[i].positions);
      read(part.targets[i], "NORMAL", data.blendShapes[i].normals);
    }
    for (MeshData::BlendShape& shape : data.blendShapes) {
      shape.positions.resize(data.positions.size());
      shape.normals.resize(data.positions.size());
    }
  }

  void ReadTriangles(const tinygltf::Primitive& part, std::size_t start, MeshData& data) {
    const std::size_t count = data.positions.size();
    std::vector<std::uint32_t> triangles;
    if (part.indices >= 0) {
      ReadIndices(part.indices, triangles);
    } else {
      triangles.resize(count - start);
      std::iota(triangles.begin(), triangles.end(), 0u);
    }
    data.subMeshes.push_back(AddTriangles(triangles, start, count, data.triangles));
    if (part.extras.Has("covers")) ReadCovers(part.extras.Get("covers"), data);
    if (!part.extras.Has("lighter")) return;
    const tinygltf::Value& lighter = part.extras.Get("lighter");
    const std::size_t shapes = lighter.IsArray() ? lighter.ArrayLen() : 0;
    if (data.subMeshes.size() == 1) data.lighter.resize(shapes);
    for (std::size_t i = 0; i < std::min(shapes, data.lighter.size()); ++i) {
      MeshData::Lighter& shape = data.lighter[i];
      if (shape.subMeshes.size() + 1 < data.subMeshes.size()) return;  // a part before lacks it
      triangles.clear();
      ReadIndices(lighter.Get(static_cast<int>(i)).GetNumberAsInt(), triangles);
      shape.subMeshes.push_back(AddTriangles(triangles, start, count, shape.triangles));
    }
  }

  // Corners that count from "start", and the other way round: our space is a mirror of the file's.
  static MeshData::SubMesh AddTriangles(const std::vector<std::uint32_t>& corners, std::size_t start,
                                        std::size_t end, std::vector<std::uint32_t>& triangles) {
    const auto first = static_cast<std::uint32_t>(triangles.size());
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
      for (const std::size_t corner : {i, i + 2, i + 1}) {
        if (corners[corner] >= end - start) throw Damaged("a triangle names a missing vertex");
        triangles.push_back(corners[corner] + static_cast<std::uint32_t>(start));
      }
    }
    return {first, static_cast<std::uint32_t>(triangles.size()) - first};
  }

  // Of each mesh that the last part covers, by its name: how many triangles are seen, how many are covered,
  // how many are seen again, and so on.
  void ReadCovers(const tinygltf::Value& covers, MeshData& data) const {
    if (!covers.IsObject()) return;
    for (const std::string& name : covers.Keys()) {
      MeshData::Cover cover{static_cast<int>(data.subMeshes.size()) - 1, name, {}};
      const tinygltf::Value& runs = covers.Get(name);
      for (std::size_t i = 0; i < (runs.IsArray() ? runs.ArrayLen() : 0); ++i) {
        const tinygltf::Value& run = runs.Get(static_cast<int>(i));
        const std::size_t most = kMostRows - cover.triangles.size();
        if (!run.IsInt() || run.GetNumberAsInt() < 0 || static_cast<std::size_t>(run.GetNumberAsInt()) > most)
          throw Damaged("a part covers what no mesh has");
        Count(static_cast<std::size_t>(run.GetNumberAsInt()));
        cover.triangles.insert(cover.triangles.end(), static_cast<std::size_t>(run.GetNumberAsInt()),
                               i % 2 == 1);
      }
      data.covers.push_back(std::move(cover));
    }
  }

  template <class T>
  static T Index(float number, const char* what) {
    if (number < 0 || number > std::numeric_limits<std::uint16_t>::max())
      throw Damaged(std::string("no such ") + what);
    return static_cast<T>(number);
  }

  // Floats would round large indices, so these are read apart.
  void ReadIndices(int accessorIndex, std::vector<std::uint32_t>& indices) const {
    const tinygltf::Accessor& accessor = At(model_.accessors, accessorIndex, "accessor");
    if (accessor.componentType != TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT) {
      for (const float index : Numbers(accessorIndex, 1))
        indices.push_back(Index<std::uint32_t>(index, "vertex"));
      return;
    }
    const tinygltf::BufferView& view = At(model_.bufferViews, accessor.bufferView, "buffer view");
    const tinygltf::Buffer& buffer = At(model_.buffers, view.buffer, "buffer");
    if (accessor.count == 0) return;
    const std::size_t start = Start(accessor, view, buffer, 4, 4);
    Count(accessor.count);
    indices.resize(accessor.count);
    std::memcpy(indices.data(), &buffer.data[start], indices.size() * 4);
  }

  // The strongest bone first: where it moves the vertex alone, the others need no look.
  static MeshData::Skin SortedSkin(const Vector4& bones, const Vector4& weights) {
    int order[4] = {0, 1, 2, 3};
    std::sort(order, order + 4, [&](int a, int b) { return weights[a] > weights[b]; });
    const float sum = weights.x + weights.y + weights.z + weights.w;
    MeshData::Skin skin;
    for (int i = 0; i < 4; ++i) {
      skin.bones[i] = Index<std::uint16_t>(bones[order[i]], "bone");
      skin.weights[i] = sum > 0 ? weights[order[i]] / sum : static_cast<float>(i == 0);
    }
    return skin;
  }

  // Of a part without bones beside one with them.
  static MeshData::Skin Rigid() { return SortedSkin(Vector4(0), Vector4(1, 0, 0, 0)); }

  ModelFile::Skin ReadSkin(const tinygltf::Skin& source) const {
    const auto bone = [this](int node) {
      const int place = At(places_, node, "node");
      if (place < 0) throw Damaged("a bone lies outside the scene");
      return place;
    };
    ModelFile::Skin skin;
    for (const int joint : source.joints) skin.bones.push_back(bone(joint));
    if (source.skeleton >= 0) {
      skin.rootBone = bone(source.skeleton);
    } else if (!skin.bones.empty()) {
      // Nodes stand in the order of the tree, so the first one is the highest.
      skin.rootBone = *std::min_element(skin.bones.begin(), skin.bones.end());
    }
    return skin;
  }

  ModelFile::Animation ReadAnimation(const tinygltf::Animation& source) const {
    ModelFile::Animation animation;
    animation.name = source.name;
    if (source.extras.Has("loop")) {
      const tinygltf::Value& loop = source.extras.Get("loop");
      animation.loops = loop.IsBool() && loop.Get<bool>();
    }
    for (const tinygltf::AnimationChannel& channel : source.channels) {
      const std::string& path = channel.target_path;
      if (channel.target_node < 0 || (path != "translation" && path != "rotation" && path != "scale"))
        continue;
      const tinygltf::AnimationSampler& sampler = At(source.samplers, channel.sampler, "sampler");
      ModelFile::Track track;
      track.node = At(model_.nodes, channel.target_node, "node").name;
      track.hasSteps = sampler.interpolation == "STEP";
      track.times = Numbers(sampler.input, 1);
      const std::vector<float> numbers = Numbers(sampler.output, 4);
      // Splines store a slope before and after each value.
      const bool isSpline = sampler.interpolation == "CUBICSPLINE";
      for (std::size_t i = isSpline ? 1 : 0; i < numbers.size() / 4; i += isSpline ? 3 : 1) {
        const float* n = &numbers[i * 4];
        Vector4 value(n[0], n[1], n[2], n[3]);
        if (path == "translation") value.x = -value.x;
        if (path == "rotation") value = {value.x, -value.y, -value.z, value.w};
        track.values.push_back(value);
      }
      if (track.times.empty() || track.values.size() != track.times.size())
        throw Damaged("a track lacks values");
      track.path = path == "translation" ? ModelFile::Path::Position
                   : path == "rotation"  ? ModelFile::Path::Rotation
                                         : ModelFile::Path::Scale;
      animation.length = std::max(animation.length, track.times.back());
      animation.tracks.push_back(std::move(track));
    }
    return animation;
  }

  std::shared_ptr<Material> Plain() {
    if (!plain_) {
      plain_ = std::make_shared<Material>("Surface");
      plain_->SetAssetPath(std::string(path_) + "/");
    }
    return plain_;
  }

  const tinygltf::Model& model_;
  std::string_view path_;
  ModelFile file_;
  mutable std::size_t count_ = 0;  // of the numbers read so far
  std::vector<int> places_;        // of the file's nodes among ours
  std::vector<std::shared_ptr<Material>> materials_;
  std::map<const tinygltf::Image*, std::shared_ptr<Texture>> textures_;
  std::shared_ptr<Material> plain_;
};

// Keeps pictures as they lie in the file.
bool KeepImage(tinygltf::Image* image, int, std::string*, std::string*, int, int, const unsigned char* bytes,
               int size, void*) {
  image->image.assign(bytes, bytes + size);
  image->as_is = true;
  return true;
}

}  // namespace

std::shared_ptr<const ModelFile> ModelFile::Read(const AssetFile& file) {
  const std::vector<std::byte> bytes = file.read();
  static std::pair<std::size_t, std::shared_ptr<const ModelFile>> last;
  const std::size_t key =
      std::hash<std::string_view>()({reinterpret_cast<const char*>(bytes.data()), bytes.size()}) ^
      std::hash<std::string>()(file.path);
  if (last.second && last.first == key) return last.second;

  tinygltf::TinyGLTF loader;
  loader.SetImageLoader(KeepImage, nullptr);
  // A model reads no files by itself.
  tinygltf::FsCallbacks none = {};
  none.FileExists = [](const std::string&, void*) { return false; };
  none.ExpandFilePath = [](const std::string& path, void*) { return path; };
  none.ReadWholeFile = [](std::vector<unsigned char>*, std::string*, const std::string&, void*) {
    return false;
  };
  none.WriteWholeFile = [](std::string*, const std::string&, const std::vector<unsigned char>&, void*) {
    return false;
  };
  loader.SetFsCallbacks(none);
  tinygltf::Model model;
  std::string error, warning;
  if (!loader.LoadBinaryFromMemory(&model, &error, &warning,
                                   reinterpret_cast<const unsigned char*>(bytes.data()),
                                   static_cast<unsigned>(bytes.size()))) {
    Log::Error(file.location + ": " + error);
    return nullptr;
  }
  try {
    last = {key, std::make_shared<const ModelFile>(Reader(model, file.path).Read())};
    return last.second;
  } catch (const Damaged& damage) {
    Log::Error(file.location + ": " + damage.what());
    return nullptr;
  }
}

std::unique_ptr<SceneObject> ModelFile::Build(const std::string& name) const {
  const auto roots =
      std::count_if(nodes.begin(), nodes.end(), [](const Node& node) { return node.parent < 0; });
  std::unique_ptr<SceneObject> root;
  if (roots != 1) root = TemplateBuilder::Object(name);
  std::vector<SceneObject*> objects;
  for (const Node& node : nodes) {
    auto object = TemplateBuilder::Object(node.name);
    Transform& transform = object->Transform();
    transform.SetLocalPosition(node.position);
    transform.SetLocalRotation(node.rotation);
    transform.SetLocalScale(node.scale);
    if (node.parent < 0 && roots == 1) {
      root = std::move(object);
      objects.push_back(root.get());
    } else {
      SceneObject& parent = node.parent < 0 ? *root : *objects[static_cast<std::size_t>(node.parent)];
      objects.push_back(&TemplateBuilder::AddChild(parent, std::move(object)));
    }
  }
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    const Node& node = nodes[i];
    if (node.mesh < 0 || static_cast<std::size_t>(node.mesh) >= meshes.size()) continue;
    const MeshEntry& entry = meshes[static_cast<std::size_t>(node.mesh)];
    if (node.skin < 0 || static_cast<std::size_t>(node.skin) >= skins.size()) {
      auto& renderer = TemplateBuilder::Add<ModelRenderer>(*objects[i]);
      renderer.SetMesh(entry.mesh);
      renderer.SetMaterials(entry.materials);
      continue;
    }
    auto& renderer = TemplateBuilder::Add<SkinRenderer>(*objects[i]);
    renderer.SetMesh(entry.mesh);
    renderer.SetMaterials(entry.materials);
    const Skin& skin = skins[static_cast<std::size_t>(node.skin)];
    SkinRenderer::BoneList bones;
    for (const int bone : skin.bones)
      bones.emplace_back(objects[static_cast<std::size_t>(bone)]->Transform());
    renderer.SetBones(std::move(bones));
    if (skin.rootBone >= 0)
      renderer.SetRootBone(objects[static_cast<std::size_t>(skin.rootBone)]->Transform());
  }
  return root;
}

}  // namespace engine
