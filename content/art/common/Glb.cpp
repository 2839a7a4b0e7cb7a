#include "content/art/common/Glb.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <glm/common.hpp>
#include <map>
#include <span>
#include <string_view>

#include "content/art/common/Files.h"

namespace art {
namespace {

enum Component { kInt8 = 5120, kInt16 = 5122, kUint8 = 5121, kUint16 = 5123, kUint32 = 5125, kFloat = 5126 };
constexpr std::string_view kShare = ",\"normalized\":true";  // of the largest number
enum Target { kAnyUse = 0, kVertices = 34962, kIndices = 34963 };

std::string Quoted(std::string_view text) {
  std::string quoted = "\"";
  for (const char c : text) {
    if (c == '"' || c == '\\') quoted += '\\';
    quoted += c;
  }
  return quoted + '"';
}

template <class Values>
std::string Numbers(const Values& values) {
  return fmt::format("[{}]", fmt::join(values, ","));
}

std::string Numbers(const glm::vec3& v) {
  return Numbers(std::array{v.x, v.y, v.z});
}

// Six digits, for the places of nodes: finer than any eye can see, and no tail of rounding errors.
std::string Short(const glm::vec3& v) {
  return fmt::format("[{:.6g},{:.6g},{:.6g}]", v.x, v.y, v.z);
}

// On a grid much finer than any eye can see: such numbers take less space once they are packed.
glm::vec3 Rounded(const glm::vec3& place) {
  constexpr float kSteps = 1 << 14;
  return glm::round(place * kSteps) / kSteps;
}
std::vector<glm::vec3> Rounded(std::vector<glm::vec3> places) {
  for (glm::vec3& place : places) place = Rounded(place);
  return places;
}

// The elements of one JSON object or array, joined by commas.
class List {
 public:
  void AddText(std::string_view element) {
    if (!text_.empty()) text_ += ',';
    text_ += element;
    ++count_;
  }
  template <class... Values>
  void Add(fmt::format_string<Values...> format, Values&&... values) {
    AddText(fmt::format(format, std::forward<Values>(values)...));
  }

  int Count() const { return count_; }
  std::string Array() const { return '[' + text_ + ']'; }
  std::string Object() const { return '{' + text_ + '}'; }

 private:
  std::string text_;
  int count_ = 0;
};

class Encoder {
 public:
  explicit Encoder(const Glb& file) : file_(file) {}

  std::vector<std::byte> Encode() {
    List json;
    json.AddText(R"("asset":{"version":"2.0"})");
    AddNodes(json);
    AddMeshes(json);
    AddMaterials(json);
    AddSkins(json);
    AddAnimations(json);
    if (!shared_.empty()) View(shared_, kAnyUse);
    AddList(json, "accessors", accessors_);
    AddList(json, "bufferViews", views_);
    Pad(data_, std::byte(0));
    if (!data_.empty()) json.Add(R"("buffers":[{{"byteLength":{}}}])", data_.size());
    return Join(json.Object());
  }

 private:
  static void Pad(std::vector<std::byte>& bytes, std::byte filler) {
    while (bytes.size() % 4 != 0) bytes.push_back(filler);
  }

  static void AddList(List& json, std::string_view name, const List& list) {
    if (list.Count() > 0) json.Add("\"{}\":{}", name, list.Array());
  }

  // Puts the bytes into the buffer and gives their view. Equal ones are stored once.
  int View(std::span<const std::byte> bytes, Target target, std::size_t stride = 0) {
    const std::string key = fmt::format("{} {} ", static_cast<int>(target), stride) +
                            std::string(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    const auto [known, added] = knownViews_.try_emplace(key, views_.Count());
    if (!added) return known->second;
    Pad(data_, std::byte(0));
    List view;
    view.Add(R"("buffer":0,"byteOffset":{},"byteLength":{})", data_.size(), bytes.size());
    if (stride != 0) view.Add("\"byteStride\":{}", stride);
    if (target != kAnyUse) view.Add("\"target\":{}", static_cast<int>(target));
    views_.AddText(view.Object());
    data_.insert(data_.end(), bytes.begin(), bytes.end());
    return known->second;
  }

  int Accessor(int view, std::size_t offset, Component component, std::string_view type, std::size_t count,
               std::string_view more = "") {
    std::string accessor = fmt::format(R"({{"bufferView":{},"componentType":{},"type":"{}","count":{})", view,
                                       static_cast<int>(component), type, count);
    if (offset != 0) accessor += fmt::format(",\"byteOffset\":{}", offset);
    accessor += more;
    accessor += '}';
    const auto [known, added] = knownAccessors_.try_emplace(accessor, accessors_.Count());
    if (added) accessors_.AddText(accessor);
    return known->second;
  }

  template <class T>
  int Accessor(const std::vector<T>& values, Component component, std::string_view type, Target target,
               std::string_view more = "") {
    return Accessor(View(std::as_bytes(std::span(values)), target), 0, component, type, values.size(), more);
  }

  // What is neither vertices nor indices lies in one last view, which keeps the text short. Equal values are
  // stored once: most tracks share their times.
  template <class T>
  int Shared(const std::vector<T>& values, Component component, std::string_view type,
             std::string_view more = "") {
    const auto bytes = std::as_bytes(std::span(values));
    const std::string key(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    const auto [known, added] = knownShared_.try_emplace(key, shared_.size());
    if (added) {
      shared_.insert(shared_.end(), bytes.begin(), bytes.end());
      Pad(shared_, std::byte(0));
    }
    return Accessor(views_.Count(), known->second, component, type, values.size(), more);
  }

  // Readers rely on the box of all positions.
  template <class Positions>
  static std::string Box(const Positions& positions) {
    glm::vec3 low(positions.empty() ? 0.0f : INFINITY), high(-low);
    for (const glm::vec3& p : positions) low = glm::min(low, p), high = glm::max(high, p);
    return fmt::format(",\"min\":{},\"max\":{}", Numbers(low), Numbers(high));
  }

  void AddNodes(List& json) {
    std::vector<std::vector<int>> children(file_.nodes.size());
    std::vector<int> roots;
    for (std::size_t i = 0; i < file_.nodes.size(); ++i) {
      const int parent = file_.nodes[i].parent;
      (parent < 0 ? roots : children[static_cast<std::size_t>(parent)]).push_back(static_cast<int>(i));
    }
    List nodes;
    for (std::size_t i = 0; i < file_.nodes.size(); ++i) {
      const Glb::Node& node = file_.nodes[i];
      List members;
      members.Add("\"name\":{}", Quoted(node.name));
      if (node.position != glm::vec3(0)) members.Add("\"translation\":{}", Short(node.position));
      if (const glm::quat& q = node.rotation; q != glm::quat(1, 0, 0, 0)) {
        members.Add("\"rotation\":{}", Numbers(std::array{q.x, q.y, q.z, q.w}));
      }
      if (node.scale != glm::vec3(1)) members.Add("\"scale\":{}", Short(node.scale));
      if (node.mesh >= 0) members.Add("\"mesh\":{}", node.mesh);
      if (node.skin >= 0) members.Add("\"skin\":{}", node.skin);
      if (!children[i].empty()) members.Add("\"children\":{}", Numbers(children[i]));
      nodes.AddText(members.Object());
    }
    json.Add(R"("scene":0,"scenes":[{{"nodes":{}}}])", Numbers(roots));
    AddList(json, "nodes", nodes);
  }

  void AddMeshes(List& json) {
    List meshes;
    for (const Glb::Mesh& mesh : file_.meshes) {
      bool second = false, skinned = false, loose = false;
      for (const Glb::Part& part : mesh.parts) {
        for (const Glb::Vertex& vertex : part.vertices) {
          second |= vertex.uv2 != glm::vec2(0);
          skinned |= vertex.weights != glm::vec4(0);
          loose |= vertex.loose > 0;
        }
      }
      List parts;
      for (const Glb::Part& part : mesh.parts) parts.AddText(PartText(part, second, skinned, loose));
      List members;
      members.Add("\"name\":{},\"primitives\":{}", Quoted(mesh.name), parts.Array());
      List names;
      for (const std::string& name : mesh.morphNames) names.AddText(Quoted(name));
      if (names.Count() > 0) members.Add(R"("extras":{{"targetNames":{}}})", names.Array());
      meshes.AddText(members.Object());
    }
    AddList(json, "meshes", meshes);
  }

  std::string PartText(const Glb::Part& part, bool second, bool skinned, bool loose) {
    std::vector<std::byte> bytes;
    auto put = [&](const auto& value) {
      const auto raw = std::as_bytes(std::span(&value, 1));
      bytes.insert(bytes.end(), raw.begin(), raw.end());
    };
    for (const Glb::Vertex& vertex : part.vertices) {
      put(Rounded(vertex.position)),
          put(glm::i8vec4(glm::round(glm::vec4(vertex.normal, 0) * 127.0f)));  // half a degree
      put(Part16(vertex.uv1));
      if (second) put(Part16(vertex.uv2));
      if (skinned) put(vertex.joints), put(Shares(vertex.weights));
      if (loose) put(glm::u8vec4(std::round(vertex.loose * 255), 0, 0, 0));
    }
    const std::size_t count = part.vertices.size(),
                      stride = 20 + (second ? 4u : 0u) + (skinned ? 8u : 0u) + (loose ? 4u : 0u);
    const int view = View(bytes, kVertices, stride);

    std::vector<glm::vec3> positions;
    for (const Glb::Vertex& vertex : part.vertices) positions.push_back(Rounded(vertex.position));
    std::size_t offset = 20;
    List attributes;
    attributes.Add("\"POSITION\":{}", Accessor(view, 0, kFloat, "VEC3", count, Box(positions)));
    attributes.Add("\"NORMAL\":{}", Accessor(view, 12, kInt8, "VEC3", count, kShare));
    attributes.Add("\"TEXCOORD_0\":{}", Accessor(view, 16, kUint16, "VEC2", count, kShare));
    if (second) {
      attributes.Add("\"TEXCOORD_1\":{}", Accessor(view, offset, kUint16, "VEC2", count, kShare));
      offset += 4;
    }
    if (skinned) {
      attributes.Add("\"JOINTS_0\":{}", Accessor(view, offset, kUint8, "VEC4", count));
      attributes.Add("\"WEIGHTS_0\":{}", Accessor(view, offset + 4, kUint8, "VEC4", count, kShare));
      offset += 8;
    }
    if (loose) attributes.Add("\"_LOOSE\":{}", Accessor(view, offset, kUint8, "SCALAR", count, kShare));

    List members;
    members.Add("\"attributes\":{},\"indices\":{}", attributes.Object(), Indices(part, part.triangles));
    AddExtras(members, part);
    if (part.material >= 0) members.Add("\"material\":{}", part.material);
    List morphs;
    for (const Glb::Morph& morph : part.morphs) {
      const std::vector<glm::vec3> ways = Rounded(morph.positions);
      const std::string positions =
          fmt::format("\"POSITION\":{}", Accessor(ways, kFloat, "VEC3", kVertices, Box(ways)));
      const bool turns = std::any_of(morph.normals.begin(), morph.normals.end(),
                                     [](const glm::vec3& normal) { return normal != glm::vec3(0); });
      if (!turns) {
        morphs.Add("{{{}}}", positions);
        continue;
      }
      morphs.Add(R"({{{},"NORMAL":{}}})", positions, Accessor(morph.normals, kFloat, "VEC3", kVertices));
    }
    if (morphs.Count() > 0) members.Add("\"targets\":{}", morphs.Array());
    return members.Object();
  }

  // What other programs don't know of.
  void AddExtras(List& members, const Glb::Part& part) {
    List extras, covers, lighter;
    for (const std::vector<std::uint32_t>& triangles : part.lighter)
      lighter.Add("{}", Indices(part, triangles));
    if (lighter.Count() > 0) extras.Add("\"lighter\":{}", lighter.Array());
    for (const auto& [mesh, triangles] : part.covers) {
      // How many are seen, how many are covered, and so on.
      std::vector<int> runs = {0};
      for (const bool isCovered : triangles) {
        if (isCovered != (runs.size() % 2 == 0)) runs.push_back(0);
        ++runs.back();
      }
      covers.Add("{}:{}", Quoted(mesh), Numbers(runs));
    }
    if (covers.Count() > 0) extras.Add("\"covers\":{}", covers.Object());
    if (extras.Count() > 0) members.Add("\"extras\":{}", extras.Object());
  }

  int Indices(const Glb::Part& part, const std::vector<std::uint32_t>& triangles) {
    if (part.vertices.size() > 65535) return Accessor(triangles, kUint32, "SCALAR", kIndices);
    const std::vector<std::uint16_t> small(triangles.begin(), triangles.end());
    return Accessor(small, kUint16, "SCALAR", kIndices);
  }

  // Rounds the weights so that they still add up to one: the largest takes what is left.
  static glm::u8vec4 Shares(const glm::vec4& weights) {
    const float sum = weights.x + weights.y + weights.z + weights.w;
    if (sum <= 0) return {255, 0, 0, 0};
    glm::ivec4 shares(glm::round(weights / sum * 255.0f));
    int largest = 0;
    for (int i = 1; i < 4; ++i) {
      if (shares[i] > shares[largest]) largest = i;
    }
    shares[largest] += 255 - (shares.x + shares.y + shares.z + shares.w);
    return glm::u8vec4(shares);
  }

  void AddMaterials(List& json) {
    List materials, textures, images;
    for (const Glb::Material& material : file_.materials) {
      const glm::vec4& c = material.colour;
      List surface;
      surface.Add("\"baseColorFactor\":{}", Numbers(std::array{c.r, c.g, c.b, c.a}));
      if (!material.texture.empty()) {
        surface.Add(R"("baseColorTexture":{{"index":{}}})", images.Count());
        textures.Add(R"({{"source":{}}})", images.Count());
        images.Add(R"({{"uri":{}}})", Quoted(material.texture));
      }
      materials.Add(R"({{"name":{},"pbrMetallicRoughness":{}}})", Quoted(material.name), surface.Object());
    }
    AddList(json, "materials", materials);
    AddList(json, "textures", textures);
    AddList(json, "images", images);
  }

  void AddSkins(List& json) {
    List skins;
    for (const Glb::Skin& skin : file_.skins) {
      skins.Add(R"({{"joints":{},"inverseBindMatrices":{}}})", Numbers(skin.joints),
                Shared(skin.inverseBind, kFloat, "MAT4"));
    }
    AddList(json, "skins", skins);
  }

  void AddAnimations(List& json) {
    List animations;
    for (const Glb::Animation& animation : file_.animations) {
      List channels, samplers;
      for (const Glb::Track& track : animation.tracks) {
        constexpr std::string_view kPaths[] = {"translation", "rotation", "scale"};
        channels.Add(R"({{"sampler":{},"target":{{"node":{},"path":"{}"}}}})", samplers.Count(), track.node,
                     kPaths[static_cast<int>(track.path)]);
        const std::string range =
            fmt::format(",\"min\":[{}],\"max\":[{}]", track.times.front(), track.times.back());
        samplers.Add(R"({{"input":{},"output":{}{}}})", Shared(track.times, kFloat, "SCALAR", range),
                     Values(track), track.step ? R"(,"interpolation":"STEP")" : "");
      }
      List members;
      members.Add("\"name\":{},\"channels\":{},\"samplers\":{}", Quoted(animation.name), channels.Array(),
                  samplers.Array());
      if (animation.loop) members.AddText(R"("extras":{"loop":true})");
      animations.AddText(members.Object());
    }
    AddList(json, "animations", animations);
  }

  // Places in a texture never leave it.
  static glm::u16vec2 Part16(const glm::vec2& uv) {
    return glm::u16vec2(glm::round(glm::clamp(uv, 0.0f, 1.0f) * 65535.0f));
  }

  // Rotations take 16 bits a number, far finer than any eye can see.
  int Values(const Glb::Track& track) {
    if (track.path == Glb::Path::Rotation) {
      std::vector<glm::i16vec4> values;
      for (const glm::vec4& v : track.values) values.emplace_back(glm::round(v * 32767.0f));
      return Shared(values, kInt16, "VEC4", kShare);
    }
    const std::vector<glm::vec3> values(track.values.begin(), track.values.end());
    return Shared(values, kFloat, "VEC3");
  }

  std::vector<std::byte> Join(const std::string& json) const {
    std::vector<std::byte> text(json.size());
    std::memcpy(text.data(), json.data(), json.size());
    Pad(text, std::byte(' '));

    std::vector<std::byte> bytes;
    auto number = [&](std::size_t value) {
      for (int shift = 0; shift < 32; shift += 8) bytes.push_back(static_cast<std::byte>(value >> shift));
    };
    auto chunk = [&](std::string_view kind, const std::vector<std::byte>& content) {
      number(content.size());
      for (const char c : kind) bytes.push_back(static_cast<std::byte>(c));
      bytes.insert(bytes.end(), content.begin(), content.end());
    };
    number(0x46546C67);  // "glTF"
    number(2);
    number(12 + 8 + text.size() + (data_.empty() ? 0 : 8 + data_.size()));
    chunk("JSON", text);
    if (!data_.empty()) chunk(std::string_view("BIN\0", 4), data_);
    return bytes;
  }

  const Glb& file_;
  std::vector<std::byte> data_, shared_;
  List views_, accessors_;
  std::map<std::string, int> knownViews_, knownAccessors_;
  std::map<std::string, std::size_t> knownShared_;
};

}  // namespace

std::vector<std::byte> EncodeGlb(const Glb& file) {
  return Encoder(file).Encode();
}

void WriteGlb(const std::filesystem::path& path, const Glb& file) {
  WriteFile(path, EncodeGlb(file));
}

}  // namespace art
