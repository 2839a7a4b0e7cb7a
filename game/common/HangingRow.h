// Hangs copies of a template along a curve: flags on a line, bulbs round a lamp.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "game/Game.h"

namespace Game {

class HangingRow : public Component {
 public:
  void OnCreated() override;
  void Members(MemberList& list) override;

 protected:
  // Below its own object, for the copy with this number.
  virtual Vector3 PlaceOf(int index) const = 0;
  int Count() const { return count_; }

 private:
  void Vary(const SceneObject& copy, std::size_t number) const;

  std::shared_ptr<Template> thing_;
  int count_ = 1;
  // One copy after another takes the next of these; none of them leaves all copies as they are.
  std::vector<Colour> colours_;  // of its image
  std::vector<float> times_;     // of its tween
};

// From the first copy to the last one, sagging in between.
class Garland final : public HangingRow {
 public:
  void Members(MemberList& list) override;

 protected:
  Vector3 PlaceOf(int index) const override;

 private:
  Vector3 from_{0}, to_{0};
  float sag_ = 0;
};

// All the way round, with the top between two of them.
class Wreath final : public HangingRow {
 public:
  void Members(MemberList& list) override;

 protected:
  Vector3 PlaceOf(int index) const override;

 private:
  float radius_ = 100;
};

}  // namespace Game
