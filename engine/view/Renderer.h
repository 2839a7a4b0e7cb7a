// Components that are seen. Each draws shapes with materials: material i draws part i of the shape. Parts
// past the last material are not drawn, which is how a coat hides sleeves. Materials past the last part draw
// that part again, which is how water lies over a face.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "engine/view/Material.h"
#include "engine/view/Mesh.h"
#include "engine/view/Sprite.h"

namespace engine {

class Clothes;
class DrawList;
struct PoseBuffer;
struct Sway;

class Renderer : public Component {
 public:
  using MaterialList = std::vector<std::shared_ptr<Material>>;

  Renderer();

  // Keeps the very objects that it gets; code goes on fading them.
  const MaterialList& Materials() const { return materials_; }
  void SetMaterials(MaterialList materials) { materials_ = std::move(materials); }
  // Makes the list private first: a material from a file, or another renderer's own, is replaced by a copy.
  // One made by code stays. Later calls give the same objects.
  const MaterialList& OwnMaterials();
  // The first of them; none without materials.
  std::shared_ptr<Material> OwnMaterial();

  // Lower ones are drawn first, whatever their materials say.
  int SortOrder() const { return sortOrder_; }
  void SetSortOrder(int order) { sortOrder_ = order; }

  // In the world; empty when there is nothing to draw.
  virtual engine::Bounds Bounds() const { return {}; }
  // The same or larger, when that is quicker to tell: for what is asked in each frame.
  virtual engine::Bounds Reach() const { return Bounds(); }

  void Members(MemberList& list) override;
  void OnActivated() override;
  void OnDeactivated() override;

  // Every renderer that is on, in no order. Valid until one is switched.
  static const std::vector<Renderer*>& All();
  // Rises with each new renderer: the order of drawing where nothing else decides.
  std::int64_t Age() const { return age_; }

  // Adds what this renderer shows now. Called once for each camera that sees it.
  virtual void Draw(DrawList& list) = 0;

 private:
  MaterialList materials_;
  int sortOrder_ = 0;
  int place_ = -1;  // in the list of all
  std::int64_t age_;
};

class ModelRenderer : public Renderer {
 public:
  const std::shared_ptr<engine::Mesh>& Mesh() const { return mesh_; }
  void SetMesh(std::shared_ptr<engine::Mesh> mesh) { mesh_ = std::move(mesh); }

  engine::Bounds Bounds() const override;
  void Members(MemberList& list) override;
  void Draw(DrawList& list) override;

 private:
  std::shared_ptr<engine::Mesh> mesh_;
};

// A mesh that is moved by bones. The renderer's own transform does not move the picture, so it may hang
// anywhere under the skeleton. The shape is computed at each drawing, from the bones as they stand then: a
// character can be built, posed and photographed inside one call.
class SkinRenderer : public Renderer {
 public:
  using BoneList = std::vector<Ref<Transform>>;

  SkinRenderer();
  ~SkinRenderer() override;

  const std::shared_ptr<engine::Mesh>& Mesh() const { return mesh_; }
  void SetMesh(std::shared_ptr<engine::Mesh> mesh);

  // Parallel to the mesh's bind matrices. An empty or destroyed entry counts as the root bone.
  const BoneList& Bones() const { return bones_; }
  void SetBones(BoneList bones) { bones_ = std::move(bones); }
  const Ref<Transform>& RootBone() const { return rootBone_; }
  void SetRootBone(Ref<Transform> bone) { rootBone_ = std::move(bone); }

  // From 0 to 100. An index past the end is ignored.
  float BlendShape(int index) const;
  void SetBlendShape(int index, float strength);

  // From the mesh's space into the world, one for each bone and at least one. They stand there until the next
  // call for any renderer.
  const std::vector<Matrix>& BoneMatrices() const;
  // For a Cloth: what it makes of this mesh's pose. None: the bones alone count.
  void SetSway(std::shared_ptr<const Sway> sway) { sway_ = std::move(sway); }

  // Others that are worn over this one, in so many layers. What they cover of it is not drawn while they are
  // there.
  void SetClothes(std::vector<Ref<SkinRenderer>> clothes, float layers = 1);

  // A new mesh of the present pose, blend shapes included, in the space of this renderer's object.
  std::shared_ptr<engine::Mesh> Bake() const;

  engine::Bounds Bounds() const override;
  // Told from the bones alone, without moving every corner.
  engine::Bounds Reach() const override;
  void Members(MemberList& list) override;
  void Draw(DrawList& list) override;

 private:
  // What moves the corners that hang on one of the mesh's bind matrices.
  Matrix BoneMatrix(std::size_t index) const;
  // The mesh in its present pose, in the world.
  const PoseBuffer& Pose() const;

  std::shared_ptr<engine::Mesh> mesh_;
  BoneList bones_;
  Ref<Transform> rootBone_;
  std::vector<float> blendShapes_;
  std::shared_ptr<const Sway> sway_;
  std::unique_ptr<Clothes> clothes_;
  float layers_ = 0;  // of clothes
  mutable std::unique_ptr<PoseBuffer> pose_;
};

// A sprite in the scene; 100 of its pixels are one unit. Its materials show the sprite's texture; without any
// it is unlit and blended.
class WorldSprite : public Renderer {
 public:
  const std::shared_ptr<engine::Sprite>& Sprite() const { return sprite_; }
  void SetSprite(std::shared_ptr<engine::Sprite> sprite) { sprite_ = std::move(sprite); }
  const engine::Colour& Colour() const { return colour_; }
  void SetColour(const engine::Colour& colour) { colour_ = colour; }

  engine::Bounds Bounds() const override;
  void Members(MemberList& list) override;
  void Draw(DrawList& list) override;

 private:
  Rect Area() const;

  std::shared_ptr<engine::Sprite> sprite_;
  engine::Colour colour_;
};

}  // namespace engine
