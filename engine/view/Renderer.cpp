#include "engine/view/Renderer.h"

#include <algorithm>
#include <glm/gtc/matrix_inverse.hpp>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Clothes.h"
#include "engine/view/DrawList.h"
#include "engine/view/Pose.h"
#include "engine/view/Shader.h"

namespace engine {
namespace {

constexpr float kPixelsPerUnit = 100;
// In heights of the picture: a figure whose units look shorter than that is drawn in its first, or even in
// its second lighter shape. Many stand where they look half as long, which is still short enough for the
// first.
constexpr float kSmall[] = {0.54f, 0.46f};
std::vector<Renderer*> activeRenderers;
std::int64_t renderersMade = 0;

// How many times lighter a figure that stands there may be.
std::size_t LighterAt(const Transform& root, const DrawSpace& space) {
  const float distance = (space.projection * space.view * Vector4(root.Position(), 1)).w;
  const float unit = glm::length(Vector3(root.WorldMatrix()[1])) * space.projection[1][1] / 2;
  return static_cast<std::size_t>(
      std::ranges::count_if(kSmall, [&](float small) { return unit < small * distance; }));
}

// The lightest shape is so coarse that a face would swallow its eyes, and shirts would come through coats. So
// what is worn below others is drawn a little further away, where it looks as large as before. What lies on
// the skin, as eyes do, goes less far than that.
Matrix Below(float layers, bool isSolid, const Matrix& toWorld, const Transform& root,
             const DrawSpace& space) {
  constexpr float kLayer = 0.012f, kOnSkin = 0.005f;
  const float depth = layers * kLayer - (isSolid ? 0 : kOnSkin);
  const float way = depth * glm::length(Vector3(root.WorldMatrix()[1]));
  const float share = way / glm::length(Vector3(space.view * Vector4(root.Position(), 1)));
  Matrix further = toWorld * (1 + share);
  further[3] = glm::mix(toWorld[3], glm::affineInverse(space.view)[3], -share);
  return further;
}

}  // namespace

Renderer::Renderer() : age_(++renderersMade) {}

const std::vector<Renderer*>& Renderer::All() {
  return activeRenderers;
}

void Renderer::OnActivated() {
  place_ = static_cast<int>(activeRenderers.size());
  activeRenderers.push_back(this);
}

void Renderer::OnDeactivated() {
  activeRenderers[static_cast<std::size_t>(place_)] = activeRenderers.back();
  activeRenderers.back()->place_ = place_;
  activeRenderers.pop_back();
  place_ = -1;
}

void Renderer::Members(MemberList& list) {
  Component::Members(list);
  list("materials", materials_);
  list("sortOrder", sortOrder_);
}

const Renderer::MaterialList& Renderer::OwnMaterials() {
  for (std::shared_ptr<Material>& material : materials_) {
    // Its file is missing.
    if (!material) material = std::make_shared<Material>();
    if (material->owner_ == this) continue;
    if (material->AssetPath().empty() && !material->isOwned_) continue;
    material = material->Copy();
    material->owner_ = this;
    material->isOwned_ = true;
  }
  return materials_;
}

std::shared_ptr<Material> Renderer::OwnMaterial() {
  const MaterialList& own = OwnMaterials();
  return own.empty() ? nullptr : own.front();
}

void ModelRenderer::Members(MemberList& list) {
  Renderer::Members(list);
  list("mesh", mesh_);
}

Bounds ModelRenderer::Bounds() const {
  return mesh_ ? mesh_->Bounds().Transformed(Host().Transform().WorldMatrix()) : engine::Bounds();
}

void ModelRenderer::Draw(DrawList& list) {
  if (!mesh_ || mesh_->Positions().empty()) return;
  list.AddMesh(*this, *mesh_, Host().Transform().WorldMatrix(), Bounds().Centre());
}

SkinRenderer::SkinRenderer() = default;
SkinRenderer::~SkinRenderer() = default;

void SkinRenderer::Members(MemberList& list) {
  Renderer::Members(list);
  list("mesh", mesh_);
  list("bones", bones_);
  list("rootBone", rootBone_);
  list("blendShapes", blendShapes_);
}

void SkinRenderer::SetMesh(std::shared_ptr<engine::Mesh> mesh) {
  mesh_ = std::move(mesh);
  sway_ = nullptr;  // its vertices are gone
}

float SkinRenderer::BlendShape(int index) const {
  const auto place = static_cast<std::size_t>(index);
  return index >= 0 && place < blendShapes_.size() ? blendShapes_[place] : 0;
}

void SkinRenderer::SetBlendShape(int index, float strength) {
  if (!mesh_ || index < 0 || index >= mesh_->BlendShapeCount()) return;
  blendShapes_.resize(std::max(blendShapes_.size(), static_cast<std::size_t>(index) + 1));
  blendShapes_[static_cast<std::size_t>(index)] = std::clamp(strength, 0.0f, 100.0f);
}

Matrix SkinRenderer::BoneMatrix(std::size_t index) const {
  const Transform* bone = index < bones_.size() ? bones_[index].Get() : nullptr;
  if (!bone) bone = rootBone_ ? rootBone_.Get() : &Host().Transform();
  const std::vector<Matrix>& bind = mesh_->Data().bindMatrices;
  return index < bind.size() ? bone->WorldMatrix() * bind[index] : bone->WorldMatrix();
}

const std::vector<Matrix>& SkinRenderer::BoneMatrices() const {
  static std::vector<Matrix> bones;
  bones.resize(std::max<std::size_t>(mesh_->Data().bindMatrices.size(), 1));
  for (std::size_t i = 0; i < bones.size(); ++i) bones[i] = BoneMatrix(i);
  return bones;
}

const PoseBuffer& SkinRenderer::Pose() const {
  if (!pose_) pose_ = std::make_unique<PoseBuffer>();
  pose_->Update(mesh_, BoneMatrices(), blendShapes_, sway_, mesh_->Positions().size());
  return *pose_;
}

void SkinRenderer::SetClothes(std::vector<Ref<SkinRenderer>> clothes, float layers) {
  layers_ = clothes.empty() ? 0 : layers;
  clothes_ = clothes.empty() ? nullptr : std::make_unique<Clothes>(std::move(clothes));
}

Bounds SkinRenderer::Reach() const {
  engine::Bounds reach;
  if (!mesh_) return reach;
  const std::vector<engine::Bounds>& parts = mesh_->BoneBounds();
  for (std::size_t i = 0; i < parts.size(); ++i) {
    if (!parts[i].Empty()) reach.Add(parts[i].Transformed(BoneMatrix(i)));
  }
  if (!sway_) return reach;
  engine::Bounds way;
  way.Add(Vector3(0));
  for (const Vector3& offset : sway_->offsets) way.Add(offset);
  return {reach.low + way.low, reach.high + way.high};
}

Bounds SkinRenderer::Bounds() const {
  engine::Bounds bounds;
  if (!mesh_ || mesh_->Positions().empty()) return bounds;
  const PoseBuffer& pose = Pose();
  for (const PoseBuffer::Corner& corner : pose.corners)
    bounds.Add(Vector3(pose.toWorld * Vector4(corner.place, 1)));
  return bounds;
}

std::shared_ptr<engine::Mesh> SkinRenderer::Bake() const {
  if (!mesh_ || mesh_->Positions().empty()) return std::make_shared<engine::Mesh>();
  const PoseBuffer& pose = Pose();
  MeshData data;
  const MeshData& source = mesh_->Data();
  data.name = source.name;
  data.uv1 = source.uv1;
  data.uv2 = source.uv2;
  data.triangles = source.triangles;
  data.subMeshes = source.subMeshes;
  const Matrix toLocal = glm::inverse(Host().Transform().WorldMatrix()) * pose.toWorld;
  data.positions.reserve(pose.corners.size());
  for (const PoseBuffer::Corner& corner : pose.corners) {
    data.positions.emplace_back(toLocal * Vector4(corner.place, 1));
  }
  return std::make_shared<engine::Mesh>(std::move(data));
}

void SkinRenderer::Draw(DrawList& list) {
  if (!mesh_ || mesh_->Positions().empty() || Materials().empty()) return;
  const std::shared_ptr<engine::Mesh>& mesh = clothes_ ? clothes_->Uncovered(mesh_) : mesh_;
  if (mesh->Positions().empty()) return;
  // One place for all parts of a character: eyes, lashes and brows keep their order however the head is held.
  const Transform* root = rootBone_ ? rootBone_.Get() : &Host().Transform();
  const std::vector<MeshData::Lighter>& shapes = mesh->Data().lighter;
  const std::size_t lighter = shapes.empty() ? 0 : std::min(shapes.size(), LighterAt(*root, list.Space()));
  if (!pose_) pose_ = std::make_unique<PoseBuffer>();
  pose_->Update(mesh, BoneMatrices(), blendShapes_, sway_,
                lighter > 0 ? shapes[lighter - 1].corners : mesh->Positions().size());
  const std::shared_ptr<Material>& material = Materials().front();
  const bool isBelow = layers_ > 0 && lighter > 1, isSolid = !material || StateOf(*material).writesDepth;
  list.AddMesh(*this, *mesh,
               isBelow ? Below(layers_, isSolid, pose_->toWorld, *root, list.Space()) : pose_->toWorld,
               root->Position(), pose_->Vertices(), lighter);
}

void WorldSprite::Members(MemberList& list) {
  Renderer::Members(list);
  list("sprite", sprite_);
  list("colour", colour_);
}

Rect WorldSprite::Area() const {
  const Vector2 size = sprite_->Size() / kPixelsPerUnit, pivot = sprite_->Pivot();
  return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

Bounds WorldSprite::Bounds() const {
  if (!sprite_) return {};
  const Rect area = Area();
  engine::Bounds bounds;
  bounds.Add({area.Low(), 0});
  bounds.Add({area.High(), 0});
  return bounds.Transformed(Host().Transform().WorldMatrix());
}

void WorldSprite::Draw(DrawList& list) {
  if (!sprite_ || !sprite_->Texture()) return;
  const Rect area = Area();
  const Matrix& toWorld = Host().Transform().WorldMatrix();
  const Colour32 colour = colour_.Bytes();
  const Sprite::Stops across = sprite_->Across(), up = sprite_->Up();
  std::vector<FlatVertex> corners;
  std::vector<std::uint16_t> triangles;
  for (const Sprite::Stop& row : up) {
    for (const Sprite::Stop& column : across) {
      const Vector4 place(area.x + column.place * area.width, area.y + row.place * area.height, 0, 1);
      corners.push_back({toWorld * place, {column.part, row.part}, colour});
    }
  }
  const std::size_t columns = across.count;
  for (std::size_t i = 0; i + columns < corners.size(); ++i) {
    if (i % columns + 1 == columns) continue;
    for (const std::size_t next : {i, i + columns, i + columns + 1, i, i + columns + 1, i + 1})
      triangles.push_back(static_cast<std::uint16_t>(next));
  }
  list.AddFlat(*this, corners, triangles, toWorld[3], sprite_->Texture().get());
}

}  // namespace engine
