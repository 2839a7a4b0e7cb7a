#include "engine/view/Particles.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>

#include "engine/core/Guard.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/view/DrawList.h"

namespace engine {
namespace {

constexpr std::size_t kMostAtOnce = 16000;  // corners have 16-bit numbers

float Between(Vector2 range) {
  return Random::Float(range.x, range.y);
}

}  // namespace

void Particles::Members(MemberList& list) {
  Renderer::Members(list);
  list("duration", duration_);
  list("looping", loops_);
  list("playOnActivation", playsOnActivation_);
  list("rate", rate_);
  list("burst", burst_);
  list("lifetime", lifetime_);
  list("speed", speed_);
  list("startSize", startSize_);
  list("spread", spread_);
  list("gravity", gravity_);
  list("colours", colours_);
  list("sizeOverLife", sizeOverLife_.points);
  list("localSpace", isLocal_);
  list("collides", collides_);
}

void Particles::OnActivated() {
  Renderer::OnActivated();
  if (playsOnActivation_) Play(false);
}

void Particles::OnDeactivated() {
  Renderer::OnDeactivated();
  isPlaying_ = false;
  list_.clear();
}

void Particles::Play(bool below) {
  if (below) {
    for (const Ref<Particles>& system : Host().FindAll<Particles>()) system->Play(false);
    return;
  }
  // One that only waits for its last particles begins anew beside them.
  const bool emits = isPlaying_ && (loops_ || time_ < duration_);
  if (emits || !IsOn()) return;
  isPlaying_ = true;
  time_ = due_ = 0;
}

void Particles::Stop(bool below) {
  if (below) {
    for (const Ref<Particles>& system : Host().FindAll<Particles>(Scope::All)) system->Stop(false);
    return;
  }
  isPlaying_ = false;
}

void Particles::OnLateFrame() {
  if (!Alive()) return;
  const float seconds = Time::Delta();
  if (seconds <= 0) return;
  Move(seconds);
  if (!isPlaying_) return;
  const bool emits = loops_ || time_ < duration_;
  if (emits) {
    // A burst comes with every round.
    const bool startsRound =
        time_ == 0 || (loops_ && duration_ > 0 &&
                       std::floor((time_ + seconds) / duration_) > std::floor(time_ / duration_));
    if (startsRound) Emit(burst_);
    due_ += rate_ * (loops_ ? seconds : std::min(seconds, duration_ - time_));
    // Sums of small parts fall a little short.
    const float whole = std::floor(due_ + 0.001f);
    due_ -= whole;
    Emit(static_cast<int>(whole));
  } else if (list_.empty()) {
    isPlaying_ = false;
  }
  time_ += seconds;
}

void Particles::Emit(int count) {
  const Transform& transform = Host().Transform();
  const float widest = std::cos(glm::radians(std::clamp(spread_, 0.0f, 180.0f)));
  for (int i = 0; i < count && list_.size() < kMostAtOnce; ++i) {
    Particle particle;
    const float z = Random::Float(widest, 1), round = Random::Float(0, glm::two_pi<float>());
    const float side = std::sqrt(std::max(1 - z * z, 0.0f));
    particle.velocity = Vector3(side * std::cos(round), side * std::sin(round), z) * Between(speed_);
    particle.startLifetime = particle.lifetime = std::max(Between(lifetime_), 0.001f);
    particle.size = Between(startSize_);
    if (!isLocal_) {
      particle.position = transform.Position();
      particle.velocity = transform.WorldMatrix() * Vector4(particle.velocity, 0);
      particle.size *= std::abs(transform.Scale().y);
    }
    list_.push_back(particle);
  }
}

void Particles::Move(float seconds) {
  const Transform& transform = Host().Transform();
  const Matrix& toWorld = transform.WorldMatrix();
  Vector3 down(0, -gravity_, 0);
  if (isLocal_) {
    down = glm::inverse(transform.Rotation()) * down;
  } else {
    down *= std::abs(transform.Scale().y);
  }
  std::vector<std::pair<Ref<Collider>, Vector3>> hits;
  for (Particle& particle : list_) {
    particle.lifetime -= seconds;
    particle.velocity += down * seconds;
    const Vector3 before = particle.position;
    particle.position += particle.velocity * seconds;
    if (!collides_) continue;
    const Vector3 from = isLocal_ ? Vector3(toWorld * Vector4(before, 1)) : before;
    const Vector3 way =
        (isLocal_ ? Vector3(toWorld * Vector4(particle.position, 1)) : particle.position) - from;
    const float length = glm::length(way);
    if (length == 0) continue;
    if (const auto hit = Rays::Nearest({from, way / length}, length)) {
      hits.emplace_back(hit->collider, hit->point);
      particle.lifetime = 0;
    }
  }
  std::erase_if(list_, [](const Particle& particle) { return particle.lifetime <= 0; });
  if (!hits.empty()) ReportHits(hits);
}

void Particles::ReportHits(const std::vector<std::pair<Ref<Collider>, Vector3>>& hits) {
  std::vector<std::pair<Ref<Collider>, std::vector<Vector3>>> byCollider;
  for (const auto& [collider, point] : hits) {
    auto known = std::find_if(byCollider.begin(), byCollider.end(),
                              [&](auto& entry) { return entry.first == collider; });
    if (known == byCollider.end()) known = byCollider.insert(known, {collider, {}});
    known->second.push_back(point);
  }
  for (const auto& [collider, points] : byCollider) {
    for (const Ref<ParticleHitHandler>& handler : Host().GetAll<ParticleHitHandler>()) {
      Guard(handler.Target(), [&] { handler->OnParticleHit(collider, points); });
    }
  }
}

Bounds Particles::Bounds() const {
  engine::Bounds bounds;
  float largest = 0;
  for (const Particle& particle : list_) {
    bounds.Add(particle.position);
    largest = std::max(largest, particle.size);
  }
  if (bounds.Empty()) return bounds;
  float growth = 1;
  for (const Vector2& point : sizeOverLife_.points) growth = std::max(growth, point.y);
  largest *= growth;
  bounds.low -= Vector3(largest);
  bounds.high += Vector3(largest);
  return isLocal_ ? bounds.Transformed(Host().Transform().WorldMatrix()) : bounds;
}

void Particles::Draw(DrawList& list) {
  if (list_.empty()) return;
  // Pictures always face the camera.
  const Matrix toWorld = isLocal_ ? Host().Transform().WorldMatrix() : Matrix(1);
  const float scale = isLocal_ ? glm::length(Vector3(toWorld[1])) : 1;
  const Matrix& view = list.Space().view;
  const Vector3 right(view[0][0], view[1][0], view[2][0]), up(view[0][1], view[1][1], view[2][1]);
  // Kept for their memory.
  static std::vector<FlatVertex> corners;
  static std::vector<std::uint16_t> triangles;
  corners.clear();
  triangles.clear();
  for (const Particle& particle : list_) {
    if (corners.size() + 4 > 65536) break;
    const float age = std::clamp(1 - particle.lifetime / particle.startLifetime, 0.0f, 1.0f);
    const float half = particle.size * scale * (sizeOverLife_.Empty() ? 1 : sizeOverLife_.At(age)) / 2;
    Colour colour = particle.colour;
    if (!colours_.empty()) {
      const float place = age * static_cast<float>(colours_.size() - 1);
      const auto first = static_cast<std::size_t>(place);
      colour = colour * Lerp(colours_[first], colours_[std::min(first + 1, colours_.size() - 1)],
                             place - std::floor(place));
    }
    const Colour32 bytes = colour.Bytes();
    if (half <= 0 || bytes.a == 0) continue;
    const Vector3 centre = toWorld * Vector4(particle.position, 1);
    const float angle = glm::radians(particle.rotation), c = std::cos(angle) * half,
                s = std::sin(angle) * half;
    const Vector3 across = right * c + up * s, along = up * c - right * s;
    const auto start = static_cast<std::uint16_t>(corners.size());
    corners.push_back({centre - across - along, {0, 0}, bytes});
    corners.push_back({centre - across + along, {0, 1}, bytes});
    corners.push_back({centre + across + along, {1, 1}, bytes});
    corners.push_back({centre + across - along, {1, 0}, bytes});
    for (const int index : {0, 1, 2, 0, 2, 3}) triangles.push_back(static_cast<std::uint16_t>(start + index));
  }
  list.AddFlat(*this, corners, triangles, Host().Transform().Position());
}

}  // namespace engine
