/*
 * Gathers mesh parts into models that ride on a doll's skeleton, and writes them with their
 * materials and templates below the package's resources folder. A model's bones are its first
 * nodes; each added renderer then puts one entry into the meshes, the nodes and the renderers, so
 * that mesh and renderer share an index. Meshes that come without lighter shapes get them on being
 * added, which also renumbers their vertices. Hiding bones and merging models count bones as the
 * body does, so both must come before idle bones are dropped.
 */
#include "content/art/dolls/Model.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <meshoptimizer.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ranges>

#include "content/art/common/Files.h"
#include "content/art/dolls/Coarsen.h"
#include "content/art/dolls/Pose.h"

namespace art {
namespace {

// Nothing is clamped here, so channels must lie between 0 and 1: 0.5 becomes 127.5, rounds to 128
// and is written as 80, while 2 would give 510 and three digits.
std::string Hash(const glm::vec4& colour) {
  const glm::vec4 bytes = glm::round(colour * 255.0f);
  return fmt::format("#{:02X}{:02X}{:02X}{:02X}", static_cast<int>(bytes.r), static_cast<int>(bytes.g),
                     static_cast<int>(bytes.b), static_cast<int>(bytes.a));
}

// Whether any of it swings.
bool IsLoose(const std::vector<Glb::Part>& parts) {
  return std::ranges::any_of(parts, [](const Glb::Part& part) {
    return std::ranges::any_of(part.vertices, [](const Glb::Vertex& vertex) { return vertex.loose > 0; });
  });
}

// Triangles that share corners stand together, and corners in the order in which they are used: that is
// quicker to draw, and takes less space once it is packed.
void Arrange(Glb::Part& part) {
  // The coarsest shape is numbered first and the full one last, so the coarsest one's vertices
  // stand at the front. A vertex gets its number at its first use: if the first triangle is 7, 2,
  // 9, these become 0, 1, 2, and `order` begins with 7, 2, 9. Vertices that no triangle uses drop
  // out.
  const std::size_t count = part.vertices.size();
  constexpr std::uint32_t kNone = ~0u;
  std::vector<std::uint32_t> places(count, kNone), order;
  const auto arrange = [&](std::vector<std::uint32_t>& triangles) {
    meshopt_optimizeVertexCache(triangles.data(), triangles.data(), triangles.size(), count);
    for (std::uint32_t& corner : triangles) {
      if (places[corner] == kNone) {
        places[corner] = static_cast<std::uint32_t>(order.size());
        order.push_back(corner);
      }
      corner = places[corner];
    }
  };
  std::ranges::for_each(std::views::reverse(part.lighter), arrange);
  arrange(part.triangles);
  const auto sort = [&](auto& list) {
    std::decay_t<decltype(list)> sorted;
    for (const std::uint32_t corner : order) sorted.push_back(list[corner]);
    list = std::move(sorted);
  };
  // Morphs are read by the same numbers as the vertices, so they need the same order, or they
  // would move the wrong corners.
  sort(part.vertices);
  for (Glb::Morph& morph : part.morphs) sort(morph.positions), sort(morph.normals);
}

}  // namespace

// The name has to bring its own prefix, as only the folder comes from the doll.
std::string RolePath(Doll doll, std::string_view name) {
  return fmt::format("role/{}/{}", doll == Doll::Girl ? "girl" : "boy", name);
}

void Model::Add(std::string name, std::vector<Glb::Part> parts, std::vector<std::string> materials,
                std::vector<std::string> morphs) {
  Glb::Node node;
  node.name = name;
  node.mesh = static_cast<int>(file_.meshes.size());
  node.skin = 0;
  // The first part speaks for all: if it has lighter shapes, as parts copied from another model
  // do, none are made. There has to be at least one part.
  if (parts.front().lighter.empty()) Lighten(body_, parts);
  file_.meshes.push_back({name, std::move(parts), std::move(morphs)});
  file_.nodes.push_back(std::move(node));
  renderers_.push_back({std::move(name), std::move(materials)});
}

void Model::Add(const Model& other) {
  for (std::size_t i = 0; i < other.renderers_.size(); ++i) {
    const Glb::Mesh& mesh = other.file_.meshes[i];
    Add(mesh.name, mesh.parts, other.renderers_[i].materials, mesh.morphNames);
  }
  // The smaller scale wins, so a bone hidden in either model stays hidden: of 1 and 0.001, 0.001
  // is kept.
  for (std::size_t i = 0; i < body_.Bones().bones.size(); ++i) {
    file_.nodes[i].scale = glm::min(file_.nodes[i].scale, other.file_.nodes[i].scale);
  }
}

// Keeps the root, the bones with weight and all bones above those, then renumbers nodes, skin and
// vertices. Say that of five bones only 4 has weight, and it hangs from 3, which hangs from 0:
// then 0, 3 and 4 become 0, 1 and 2, and the first renderer's node moves from 5 to 3.
void Model::DropIdleBones() {
  const std::size_t count = body_.Bones().bones.size();
  std::vector<bool> isKept(count);
  isKept[0] = true;
  auto eachVertex = [&](const auto& work) {
    for (Glb::Mesh& mesh : file_.meshes)
      for (Glb::Part& part : mesh.parts)
        for (Glb::Vertex& vertex : part.vertices) work(vertex);
  };
  eachVertex([&](const Glb::Vertex& vertex) {
    for (int i = 0; i < 4; ++i)
      if (vertex.weights[i] > 0) isKept[vertex.joints[i]] = true;
  });
  // Parents have lower numbers than their children, so one walk down from the last bone carries
  // each mark up to the root.
  for (std::size_t i = count; i-- > 1;)
    if (isKept[i]) isKept[static_cast<std::size_t>(file_.nodes[i].parent)] = true;

  // Dropped bones keep place 0. A vertex may still name one with a weight of zero, and then points
  // at the root rather than beyond the list.
  std::vector<int> places(file_.nodes.size(), 0);
  std::vector<Glb::Node> nodes;
  Glb::Skin skin;
  for (std::size_t i = 0; i < file_.nodes.size(); ++i) {
    if (i < count && !isKept[i]) continue;
    places[i] = static_cast<int>(nodes.size());
    nodes.push_back(file_.nodes[i]);
    if (int& parent = nodes.back().parent; parent >= 0) parent = places[static_cast<std::size_t>(parent)];
    if (i >= count) continue;
    // Bones come first among the nodes, so a bone's place there is also its place in the skin's
    // list. That is why `places` can serve the vertices below as well.
    skin.joints.push_back(places[i]);
    skin.inverseBind.push_back(file_.skins[0].inverseBind[i]);
  }
  file_.nodes = std::move(nodes);
  file_.skins[0] = std::move(skin);
  eachVertex([&](Glb::Vertex& vertex) {
    for (int i = 0; i < 4; ++i) vertex.joints[i] = static_cast<std::uint8_t>(places[vertex.joints[i]]);
  });
}

// An unknown name ends the program. If two renderers share a name, the parts of the first are
// returned.
const std::vector<Glb::Part>& Model::PartsOf(std::string_view renderer) const {
  for (const Glb::Mesh& mesh : file_.meshes)
    if (mesh.name == renderer) return mesh.parts;
  std::fprintf(stderr, "there is no renderer \"%.*s\"\n", static_cast<int>(renderer.size()), renderer.data());
  std::exit(1);
}

void Model::Hide(std::string_view bone) {
  file_.nodes[static_cast<std::size_t>(body_.Bones().Find(bone))].scale = glm::vec3(0.001f);
}

// Corners are numbered through all parts: with parts of 100 and 50 vertices, vertex 20 of the
// second is corner 120. Both tests get positions in thousandths of the mesh's unit, in which
// `errors` are counted too. Lighter shapes that the parts already have are replaced.
void Lighten(const Body& body, std::vector<Glb::Part>& parts, const Errors& errors,
             const std::function<bool(const glm::vec3&)>& isFine,
             const std::function<bool(const glm::vec3&)>& stays) {
  constexpr float kFineError = 0.5f;
  // All parts in one go, so that they still meet afterwards.
  const Pose poses[] = {{body, Pose::Kind::Dance}, {body, Pose::Kind::Mirrored}, {body, Pose::Kind::Swing}};
  std::vector<Places> places;
  std::vector<bool> kept;
  std::array<std::vector<std::uint32_t>, 2> triangles;  // the fine ones last
  for (Glb::Part& part : parts) {
    const auto first = static_cast<std::uint32_t>(places.size());
    for (std::size_t i = 0; i < part.triangles.size(); i += 3) {
      const std::uint32_t* corner = &part.triangles[i];
      // One corner that passes makes the whole triangle fine. Without a test, none is.
      const bool isOne = isFine && std::any_of(corner, corner + 3, [&](std::uint32_t at) {
                           return isFine(part.vertices[at].position * 1000.0f);
                         });
      for (int k = 0; k < 3; ++k) triangles[isOne].push_back(first + corner[k]);
    }
    for (const Glb::Vertex& vertex : part.vertices) {
      Places& place = places.emplace_back();
      for (std::size_t i = 0; i < place.size(); ++i) place[i] = poses[i].Place(vertex);
      kept.push_back(stays && stays(vertex.position * 1000.0f));
    }
    part.lighter.clear();
  }
  // Where fine triangles meet others, neither may part from the other.
  std::vector<bool> met = kept, isOfFine(places.size());
  for (const std::uint32_t corner : triangles[1]) isOfFine[corner] = true;
  for (const std::uint32_t corner : triangles[0])
    if (isOfFine[corner]) met[corner] = true;
  // Turns corners back into numbers within their parts. Each part gets a list, even an empty one,
  // so that all have equally many shapes. The first corner finds the part for the whole triangle,
  // which must not span two: 120 lies past the first part's 100 vertices, so it is 20 in the
  // second.
  const auto keep = [&](const std::vector<std::uint32_t>& fewer) {
    for (Glb::Part& part : parts) part.lighter.emplace_back();
    for (std::size_t i = 0; i < fewer.size(); i += 3) {
      std::uint32_t first = 0;
      auto part = parts.begin();
      for (; fewer[i] >= first + part->vertices.size(); ++part)
        first += static_cast<std::uint32_t>(part->vertices.size());
      for (std::size_t k = i; k < i + 3; ++k) part->lighter.back().push_back(fewer[k] - first);
    }
  };
  std::vector<std::uint32_t> fewer = Coarsen(triangles[0], places, errors[0] / 1000, met);
  const std::vector<std::uint32_t> fine = Coarsen(triangles[1], places, kFineError / 1000, met);
  fewer.insert(fewer.end(), fine.begin(), fine.end());
  // Fine and other triangles are one list by now, with no border to hold together, so the next
  // shape goes by `kept` instead of `met`.
  keep(fewer);
  // Each shape comes from the one before, so that it needs none but its corners.
  keep(Coarsen(fewer, places, errors[1] / 1000, kept));
  // Has to come last: it renumbers and drops vertices, while the corner numbers above count on the
  // parts' sizes staying as they were.
  for (Glb::Part& part : parts) Arrange(part);
}

// `place` and `weigh` get the points undivided, a thousand times the mesh's unit. Vertices keep
// the order of the points, so the triangles hold unchanged.
Glb::Part MakePart(const Shape& shape, const Place& place, const Weigh& weigh) {
  Glb::Part part;
  part.triangles = shape.triangles;
  for (std::size_t i = 0; i < shape.points.size(); ++i) {
    Glb::Vertex vertex;
    vertex.position = shape.points[i] / 1000.0f;
    vertex.normal = shape.normals[i];
    vertex.uv1 = place(shape.points[i], shape.normals[i]);
    weigh(shape.points[i], vertex);
    part.vertices.push_back(vertex);
  }
  return part;
}

void Append(Glb::Part& part, const Glb::Part& more) {
  // Taken before the vertices are added, since new corners count from there: behind 100 vertices,
  // corner 5 becomes 105. `part` needs at least as many lighter shapes as `more`, whose lists are
  // matched by index.
  const auto first = static_cast<std::uint32_t>(part.vertices.size());
  const auto append = [&](std::vector<std::uint32_t>& triangles, const std::vector<std::uint32_t>& others) {
    for (const std::uint32_t corner : others) triangles.push_back(first + corner);
  };
  part.vertices.insert(part.vertices.end(), more.vertices.begin(), more.vertices.end());
  append(part.triangles, more.triangles);
  for (std::size_t i = 0; i < more.lighter.size(); ++i) append(part.lighter[i], more.lighter[i]);
}

void Package::Save(const std::string& path, const Picture& picture, Colours colours) const {
  WritePng(File(path, ".png"), picture, colours);
}

// No pixels are written: the file holds just the path of the other picture, as text.
void Package::Copy(const std::string& picture, const std::string& path) const {
  WriteFile(File(path, ".same"), picture);
}

void Package::SaveText(const std::string& file, const std::string& text) const {
  WriteFile(File(file, ""), text);
}

// Empty textures and a negative queue are left out, so a default material has only its shader and
// the colour #808080FF. Text goes in unescaped, so names must hold no quotes or backslashes.
void Package::Save(const std::string& path, const Material& material) const {
  std::string text = fmt::format("{{ \"shader\": \"{}\"", material.shader);
  if (material.queue >= 0) text += fmt::format(", \"queue\": {}", material.queue);
  text += fmt::format(", \"_Color\": \"{}\"", Hash(material.colour));
  auto add = [&](const char* name, const std::string& texture) {
    if (!texture.empty()) text += fmt::format(", \"{}\": \"{}\"", name, texture);
  };
  add("_MainTex", material.texture), add("_LayerTex1", material.layer1), add("_LayerTex2", material.layer2);
  WriteFile(File(path, ".material.json"), text + " }\n");
}

void Package::Save(const std::string& modelPath, const Model& model) const {
  WriteGlb(File(modelPath, ".glb"), model.file_);
}

void Package::SaveMesh(const std::string& path, Glb::Part part) const {
  Glb file;
  Glb::Node node;
  // A path without a slash is its own name: `rfind` gives npos then, and adding 1 wraps it to 0.
  node.name = path.substr(path.rfind('/') + 1);
  node.mesh = 0;
  file.meshes.push_back({node.name, {std::move(part)}, {}});
  file.nodes.push_back(std::move(node));
  WriteGlb(File(path, ".glb"), file);
}

void Package::SaveFlat(const std::string& path, Glb::Part part, const Material& material,
                       const std::string& component) const {
  const std::string name = path.substr(path.rfind('/') + 1);
  SaveMesh(path + "_model", std::move(part));
  Save(path, material);
  SaveText(path + ".template.json",
           fmt::format(
               "{{ \"name\": \"{}\",\n  \"components\": [ {{ \"ModelRenderer\": {{ \"mesh\": \"{}_model\", "
               "\"materials\": [\"{}\"] }} }}, {{ \"{}\": {{}} }} ] }}\n",
               name, path, path, component));
}

void Package::SaveWithTemplate(const std::string& path, const Model& model, bool animated) const {
  std::vector<std::vector<std::string>> materials;
  for (const Model::Renderer& renderer : model.renderers_) materials.push_back(renderer.materials);
  Save(path + "_model", model);
  SaveTemplate(path, path + "_model", model, materials, animated);
}

// `model` gives the names, the doll and which renderers swing, while the template extends
// `modelPath`. `materials` needs a list for each renderer, in the order in which they were added.
void Package::SaveTemplate(const std::string& path, const std::string& modelPath, const Model& model,
                           const std::vector<std::vector<std::string>>& materials, bool animated) const {
  std::vector<std::string> children;
  for (std::size_t i = 0; i < model.renderers_.size(); ++i) {
    const std::string& name = model.renderers_[i].name;
    // The game knows by this name which limbs are in its way.
    const std::string kind = fmt::format("{}_{}", model.body_.Kind() == Doll::Girl ? "girl" : "boy", name);
    const std::string cloth =
        IsLoose(model.PartsOf(name))
            ? fmt::format(", {{ \"Cloth\": {{}} }}, {{ \"DressClothControl\": {{ \"modelName\": \"{}\" }} }}",
                          kind)
            : "";
    // The separator closes one quoted name and opens the next, and the format holds the outermost
    // quotes: a and b become ["a", "b"].
    children.push_back(
        fmt::format("    {{ \"name\": \"{}\", \"components\": [ {{ \"SkinRenderer\": {{ \"materials\": "
                    "[\"{}\"] }} }}{} ] }}",
                    name, fmt::join(materials[i], "\", \""), cloth));
  }
  std::string text = fmt::format("{{ \"extends\": \"{}\"", modelPath);
  text += fmt::format(",\n  \"name\": \"{}\"", path.substr(path.rfind('/') + 1));
  if (animated) text += ",\n  \"components\": [ { \"Animator\": {} } ]";
  if (!children.empty()) text += fmt::format(",\n  \"children\": [\n{} ]", fmt::join(children, ",\n"));
  WriteFile(File(path, ".template.json"), text + " }\n");
}

}  // namespace art
