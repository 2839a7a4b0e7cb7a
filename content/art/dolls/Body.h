// A doll's body as fields, and the law by which bones move whatever lies at a place. Skin and all cloth above
// it obey the same law, so they never part. Lengths are thousandths of a unit; the doll stands with its feet
// at the origin and faces +z, its arms 30 degrees below level.
#pragma once

#include <array>
#include <glm/vec3.hpp>

#include "content/art/common/Glb.h"
#include "content/art/common/Skeleton.h"
#include "content/art/dolls/Field.h"
#include "content/art/dolls/Shape.h"

namespace art {

class Body {
 public:
  explicit Body(Doll doll);

  Doll Kind() const { return doll_; }
  const Skeleton& Bones() const { return skeleton_; }
  glm::vec3 Joint(std::string_view bone) const;  // of the left side, when the name says so

  // Fields. Those of limbs answer for the side on which the point lies.
  float Trunk(const glm::vec3& p) const;
  float Neck(const glm::vec3& p) const;
  float Yoke(const glm::vec3& p) const;  // from neck to shoulder
  float Arm(const glm::vec3& p) const;   // to the wrist
  float Hand(const glm::vec3& p) const;
  float Fist(const glm::vec3& p) const;    // without its thumb
  float Finger(const glm::vec3& p) const;  // that points out of the fist
  float Thumb(const glm::vec3& p) const;   // up
  float Leg(const glm::vec3& p) const;     // to the ankle
  float Foot(const glm::vec3& p) const;
  float Torso(const glm::vec3& p) const;  // with shoulders and hips, without neck and arms
  float Form(const glm::vec3& p) const;   // all but hands, feet and head: what cloth is cut for
  float Skin(const glm::vec3& p) const;   // a little slimmer than that
  float Skull(const glm::vec3& p) const;  // what hair and hats sit on
  float Head(const glm::vec3& p) const;

  // Beyond 0 where the arm begins, and beyond 0 where the leg does; in lengths across the border.
  float ArmSide(const glm::vec3& p) const;
  float LegSide(const glm::vec3& p) const;
  // Way along the bent arm, 0 at the shoulder; its wrist lies at `armLength`.
  float AlongArm(const glm::vec3& p) const;
  float armLength;
  float RoundArm(const glm::vec3& p) const;  // the angle about it, 0 on top

  // Shares of the bones that move what lies at this place.
  void Weigh(const glm::vec3& p, Glb::Vertex& vertex) const;
  // The same for cloth that hangs from the waist and does not follow the legs; they push it aside, as far as
  // it is loose. Far below the waist it swings by itself, too.
  void WeighSkirt(const glm::vec3& p, Glb::Vertex& vertex, float loose = 1) const;
  void Fix(std::string_view bone, Glb::Vertex& vertex) const;
  // Cuts a surface where the thighs bend: layers stay apart only when all of them have edges there.
  void CutHips(Shape& shape, const Field& field) const;

  glm::vec3 headCentre, skullCentre, skullRadii;
  glm::vec3 shoulder, elbow, wrist, hip, knee, ankle, toe;  // left

 private:
  struct Blend;

  // Out along the fingers, up towards the back of the hand, front towards the thumb.
  glm::vec3 InHand(const glm::vec3& p) const;

  Doll doll_;
  Skeleton skeleton_;
  glm::vec3 chest_, chestRadii_, waist_, waistRadii_, hips_, hipsRadii_, neckBase_, neckTop_;
  glm::vec3 armRadii_, legRadii_;
  float spine_, spine1_, neckRadius_;
  glm::vec3 elbowWay_, wristWay_, kneeWay_, ankleWay_;
};

}  // namespace art
