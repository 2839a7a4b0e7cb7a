#include "content/art/dolls/Doll.h"

#include <fmt/format.h>

#include <algorithm>
#include <glm/gtc/constants.hpp>

#include "content/art/dolls/Face.h"
#include "content/art/dolls/Paint.h"

namespace art {
namespace {

constexpr std::size_t kLimbTriangles = 1700, kUnderwearTriangles = 260;

// A ramp from the deepest shadow to full light; skin and hair need no other texture.
Picture PaintRamp(const std::function<Colour(float)>& colour) {
  constexpr int kWidth = 128, kHeight = 4;
  Picture picture(kWidth, kHeight);
  for (int x = 0; x < kWidth; ++x) {
    const Pixel pixel = ToPixel(glm::vec4(colour((static_cast<float>(x) + 0.5f) / kWidth), 1));
    for (int y = 0; y < kHeight; ++y) picture.At(x, y) = pixel;
  }
  return picture;
}

float Underwear(const Body& body, const glm::vec3& p, float fit) {
  // The vest hangs over the shorts.
  fit += 2.2f * Ramp(28, 33, p.y - body.Joint("Pelvis").y);
  // Tight where the legs bend, or it would show through trousers there.
  fit -= 6 * Ramp(body.hip.y + 64, body.hip.y + 24, p.y) * Ramp(body.hip.y - 72, body.hip.y - 46, p.y);
  float vest = Meet(body.Form(p) - fit, body.ArmSide(p) + 16, 6);
  // Hers leaves the shoulders free, as some of her clothes do.
  if (body.Kind() == Doll::Girl) vest = Meet(vest, p.y - body.shoulder.y + 48, 6);
  const float neck = 72 - glm::distance(p, body.Joint("Neck") + glm::vec3(0, 8, 4));
  const float legs = (body.hip.y - 74) - p.y;
  return Meet(Meet(vest, neck, 16), legs, 6);
}

Place ShadeOf(const Field& field) {
  return [&field](const glm::vec3& p, const glm::vec3& n) {
    return glm::vec2(0.02f + 0.96f * std::max(Openness(field, p, n, 12), 0.2f), 0.5f);
  };
}

// Arms end where hands begin, at the same points in all their shapes.
class Wrist {
 public:
  Wrist(const Body& body, const Field& skin) : body_(body) {
    constexpr int kCorners = 10;
    const glm::vec3 up = glm::normalize(glm::cross({0, 0, 1}, way_)), front = glm::cross(way_, up);
    for (int i = 0; i < kCorners; ++i) {
      const float turn = glm::two_pi<float>() * static_cast<float>(i) / kCorners;
      const glm::vec3 out = std::cos(turn) * up + std::sin(turn) * front;
      float far = 10;
      while (skin(middle_ + out * far) < 0) far += 0.1f;
      ring_.points.push_back(middle_ + out * far);
      ring_.normals.push_back(glm::normalize(Slope(skin, ring_.points.back())));
    }
  }

  // The left one. The surface lies on the arm's side, or on the hand's.
  void End(Shape& shape, const Field& skin, bool isHand) const {
    EndAt(shape, skin, ring_, isHand ? -way_ : way_);
  }
  // Whether a point is one of its corners.
  std::function<bool(const glm::vec3&)> Test() const {
    return [this](const glm::vec3& p) {
      return std::abs(glm::dot(Left(p) - middle_, way_)) < 0.1f && glm::distance(Left(p), middle_) < 40;
    };
  }

 private:
  const Body& body_;
  glm::vec3 way_ = glm::normalize(body_.wrist - body_.elbow), middle_ = body_.wrist - way_ * 12.0f;
  Shape ring_;
};

struct HandShape {
  std::string bone;  // moves it in the hand's place, so that it can hide it
  Field field;
  std::size_t triangles;
  Errors lighter;  // small, or fingers would melt
};

void AddHand(Glb::Part& part, const Body& body, const Wrist& wrist, const HandShape& shape) {
  // Hands need finer cells.
  Shape left =
      Skin(shape.field, {body.wrist - glm::vec3(40, 75, 45), body.wrist + glm::vec3(90, 40, 75)}, 4.4f);
  left.Remove([&](const glm::vec3& p) { return body.AlongArm(p) < body.armLength - 15; });
  Simplify(left, shape.triangles, 1.8f);
  const bool isWhole = shape.bone == "Open" || shape.bone == "Fist";
  if (isWhole) wrist.End(left, shape.field, true);
  std::vector<Glb::Part> hands(1);
  for (const std::string side : {"L ", "R "}) {
    const int hand = body.Bones().Find(side + "Hand"), own = body.Bones().Find(side + shape.bone);
    const Weigh weigh = [&](const glm::vec3& p, Glb::Vertex& vertex) {
      if (!isWhole) return body.Fix(side + shape.bone, vertex);
      body.Weigh(p, vertex);
      for (int i = 0; i < 4; ++i)
        if (vertex.joints[i] == hand) vertex.joints[i] = static_cast<std::uint8_t>(own);
    };
    Append(hands.front(), MakePart(side == "L " ? left : Mirrored(left), ShadeOf(shape.field), weigh));
  }
  Lighten(body, hands, shape.lighter, {}, isWhole ? wrist.Test() : nullptr);
  Append(part, hands.front());
}

void AddHands(Glb::Part& part, const Body& body, const Wrist& wrist) {
  const auto onArm = [&](float (Body::*hand)(const glm::vec3&) const) {
    return [&body, hand](const glm::vec3& p) { return Join(body.Skin(p), (body.*hand)(p), 10); };
  };
  AddHand(part, body, wrist, {"Open", onArm(&Body::Hand), 310, {2.2f, 3}});
  AddHand(part, body, wrist, {"Fist", onArm(&Body::Fist), 200, {4, 4.5f}});
  AddHand(part, body, wrist, {"Finger", [&](const glm::vec3& p) { return body.Finger(p); }, 28, {3.7f, 5}});
  AddHand(part, body, wrist, {"Thumb", [&](const glm::vec3& p) { return body.Thumb(p); }, 36, {3.7f, 5}});
}

void AddBody(Model& model, const Body& body, const std::string& skin, const std::string& cotton) {
  const Field form = [&](const glm::vec3& p) {
    const float limbs = Join(Join(body.Skin(p), body.Hand(p), 10), body.Foot(p), 14);
    return limbs;
  };
  const Field underwear = [&](const glm::vec3& p) { return Underwear(body, p, 1); };
  const Box box = {{-470, 0, -90}, {470, body.Joint("Head").y + 30, 110}};
  Shape whole = Skin(form, box, 7);
  whole.Remove([&](const glm::vec3& p) {
    return Underwear(body, p, 16) < -4 || body.Head(p) < -12 ||
           (body.ArmSide(p) > 0 && body.AlongArm(p) > body.armLength - 8);
  });
  Simplify(whole, kLimbTriangles, 1.2f);
  const Wrist wrist(body, form);
  for (int side = 0; side < 2; ++side) {
    wrist.End(whole, form, false);
    whole = Mirrored(std::move(whole));
  }
  for (const float side : {-1.0f, 1.0f}) {
    const glm::vec3 mirror(side, 1, 1);
    for (const float step : {-12.0f, 12.0f})
      CutRing(whole, form, body.ankle * mirror + glm::vec3(0, step, 0), {0, 1, 0}, 45);
    for (const float step : {-15.0f, 0.0f, 15.0f}) {
      const glm::vec3 arm = glm::normalize(body.wrist - body.shoulder) * mirror, leg(0, -1, 0);
      CutRing(whole, form, body.elbow * mirror + arm * step, arm, 45);
      CutRing(whole, form, body.knee * mirror + leg * step, leg, 60);
    }
  }

  const Place shade = ShadeOf(form);
  const Weigh weigh = [&](const glm::vec3& p, Glb::Vertex& vertex) { body.Weigh(p, vertex); };
  std::vector<Glb::Part> parts;
  if (body.Kind() == Doll::Girl) {
    parts = {MakePart(whole, shade, weigh)};
  } else {
    // A coat hides the boy's arms: they are a part of their own, which ends inside the sleeve.
    auto inSleeve = [&](const glm::vec3& p) {
      return body.ArmSide(p) > 12 && body.AlongArm(p) < body.armLength - 34;
    };
    Shape rest = whole, arms = whole;
    rest.Remove(inSleeve);
    arms.Remove([&](const glm::vec3& p) { return !inSleeve(p); });
    parts = {MakePart(rest, shade, weigh), MakePart(arms, shade, weigh)};
  }
  Lighten(body, parts, {4.4f, 7}, {}, wrist.Test());
  AddHands(parts.front(), body, wrist);
  std::vector<std::string> skins(parts.size(), skin);
  model.Add("body", std::move(parts), std::move(skins));

  Shape cloth = Skin(underwear, {{-130, body.hip.y - 90, -90}, {130, body.Joint("Neck").y, 100}}, 8);
  cloth.Remove([&](const glm::vec3& p) { return form(p) < -10; });
  Simplify(cloth, kUnderwearTriangles, 3.5f);  // coarser than what lies over it: clothes hide it
  body.CutHips(cloth, underwear);
  std::vector<Glb::Part> layer = {MakePart(cloth, shade, weigh)};
  Lighten(body, layer, {4, 8});  // clothes hide it
  model.Add("underwear", std::move(layer), {cotton});
}

}  // namespace

void MakeShadow(const Package& package) {
  // Characters make it eleven times as large.
  constexpr float kHalf = 0.029f;
  Glb::Part part;
  for (const float z : {-kHalf, kHalf})
    for (const float x : {-kHalf, kHalf})
      part.vertices.push_back({.position = {x, 0, z}, .normal = {0, 1, 0}, .uv1 = {x > 0, z > 0}});
  part.triangles = {0, 2, 1, 1, 2, 3};
  package.SaveFlat("role/role_shadow", std::move(part),
                   {.shader = "Transparent", .colour = {0.30f, 0.20f, 0.36f, 0.3f}, .texture = "role/shadow"},
                   "Tamsel.MivoRoleShadow");
}

void MakeDoll(const Package& package, const Body& body) {
  const bool girl = body.Kind() == Doll::Girl;
  const std::string folder = RolePath(body.Kind(), girl ? "girl" : "boy");
  const FaceLook& look = LookOf(body.Kind());
  const glm::vec4 tone = (girl ? glm::vec4(140, 110, 107, 255) : glm::vec4(125, 101, 88, 255)) / 255.0f;

  const std::string face = folder + "_", skin = folder + "_skin", cotton = folder + "_underwear";
  package.Save(face + "head", PaintHead(body), Colours::All);
  package.Save(face + "eyeball", PaintEye(look.iris, look.eye), Colours::All);
  package.Save(face + "eyebrow", PaintBrow(look.brow));
  package.Save(face + "eyelash", PaintLashes(look));
  Picture layer(512, 512);  // for makeup: clear, but white, or what is painted would get dark edges
  std::fill(layer.pixels.begin(), layer.pixels.end(), Pixel{255, 255, 255, 0});
  package.Save(face + "layer", layer);
  const Picture ramp = PaintRamp([&](float light) {
    return SkinOf(body.Kind()) * glm::mix(Colour(0.80f, 0.56f, 0.58f), Colour(1), light);
  });
  package.Save(skin, ramp);
  package.Save(cotton, PaintRamp([](float light) {
                 return Colour(0.99f, 0.98f, 0.97f) * Shade(0.4f + 0.6f * light);
               }));

  package.Save(
      face + "head",
      Material{.colour = tone, .texture = face + "head", .layer1 = face + "layer", .layer2 = face + "layer"});
  int queue = 3002;
  for (const char* part : {"eyeball", "eyebrow", "eyelash"}) {
    package.Save(
        face + part,
        Material{.shader = "Transparent", .colour = glm::vec4(1), .texture = face + part, .queue = queue++});
  }
  package.Save(skin, Material{.colour = tone, .texture = skin});
  package.Save(cotton, Material{.texture = cotton});

  const std::vector<std::string> faceMaterials = {face + "head", face + "eyeball", face + "eyebrow",
                                                  face + "eyelash"};
  Model head(body), trunk(body), whole(body);
  AddHead(head, body, faceMaterials);
  AddBody(trunk, body, skin, cotton);
  whole.Add(head), whole.Add(trunk);
  package.KeepBare(body.Kind(), {{"head", head.PartsOf("head")},
                                 {"body", trunk.PartsOf("body")},
                                 {"underwear", trunk.PartsOf("underwear")}});
  const std::string who = girl ? "girl " : "boy ";
  package.Shown().Keep(who + "head", head.PartsOf("head"), PaintHead(body));
  package.Shown().Keep(who + "eyeball", head.PartsOf("eyeball"), PaintEye(look.iris, look.eye));
  package.Shown().Keep(who + "eyebrow", head.PartsOf("eyebrow"), PaintBrow(look.brow));
  package.Shown().Keep(who + "eyelash", head.PartsOf("eyelash"), PaintLashes(look));
  package.Shown().Keep(who + "body", trunk.PartsOf("body"), ramp);
  package.SaveWithTemplate(face + "head", head);
  package.SaveWithTemplate(folder + "_body", trunk);
  package.SaveWithTemplate(folder, whole, true);
  Model bones(body);
  for (const char* bone : kHidden) bones.Hide(bone);
  const std::string skeleton = girl ? "player" : "player01", path = RolePath(body.Kind(), skeleton);
  package.Save(path + "_model", bones);
  // The game renames the root, and the root bone must keep its name. His own moves stand in controllers of
  // their own.
  package.SaveText(
      path + ".template.json",
      fmt::format(
          "{{ \"name\": \"{}\",\n  \"components\": [ {{ \"Animator\": {{}} }}, {{ \"KvCharacterAnimation\": "
          "{{ \"controllerSuffix\": \"{}\" }} }} ],\n"
          "  \"children\": [ {{ \"extends\": \"{}_model\" }} ] }}\n",
          skeleton, girl ? "" : "_boy", path));
}

}  // namespace art
