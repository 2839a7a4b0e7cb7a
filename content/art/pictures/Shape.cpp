#include "content/art/pictures/Shape.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <limits>
#include <numbers>
#include <span>
#include <string>

namespace art {
namespace {

constexpr float kFar = 1e6f;

Point Direction(float degrees) {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  return {std::sin(angle), -std::cos(angle)};
}

Point TurnBy(Point p, Point by) {  // `by` is (cos, sin)
  return {p.x * by.x - p.y * by.y, p.x * by.y + p.y * by.x};
}

Box Around(std::initializer_list<Point> points) {
  Box box{Point(kFar), Point(-kFar)};
  for (Point p : points) box = {glm::min(box.low, p), glm::max(box.high, p)};
  return box;
}

// The edges of a path, laid out so that a search for the nearest one stays simple and quick.
struct Edges {
  struct Edge {
    Point from, along;
    float inverseLength;  // of the square
  };

  void Add(const std::vector<Point>& points) {
    for (std::size_t i = 1; i < points.size(); ++i) {
      const Point along = points[i] - points[i - 1];
      const float square = glm::dot(along, along);
      if (square > 0) Append({points[i - 1], along, 1 / square});
    }
    if (points.size() == 1) Append({points[0], Point(0), 0});  // a dot
    for (Point p : points) box = {glm::min(box.low, p), glm::max(box.high, p)};
  }

  float Distance(Point p) const {
    // From the run that may be nearest on, the others mostly are too far away to be looked at.
    std::size_t first = 0;
    float least = std::numeric_limits<float>::max(), nearest = least;
    for (std::size_t i = 0; i < runs.size(); ++i) {
      const float away = Away(runs[i], p);
      if (away < least) first = i, least = away;
    }
    if (!runs.empty()) nearest = Nearest(first, p, nearest);
    for (std::size_t i = 0; i < runs.size(); ++i)
      if (i != first && Away(runs[i], p) < nearest) nearest = Nearest(i, p, nearest);
    return std::sqrt(nearest);
  }

  bool Contains(Point p) const {
    int winding = 0;
    for (std::size_t run = 0; run < runs.size(); ++run) {
      if (p.y < runs[run].low.y || p.y > runs[run].high.y) continue;
      for (const Edge& edge : EdgesOf(run)) {
        const Point to = p - edge.from;
        const bool down = to.y >= 0 && to.y < edge.along.y, up = to.y < 0 && to.y >= edge.along.y;
        if (!down && !up) continue;
        const float side = edge.along.x * to.y - edge.along.y * to.x;
        if (down && side > 0) ++winding;
        if (up && side < 0) --winding;
      }
    }
    return winding != 0;
  }

  std::vector<Edge> edges;
  Box box{Point(kFar), Point(-kFar)};

 private:
  // Neighbours on the path lie close together: each run of them has a box, a little larger for what gets
  // rounded.
  static constexpr std::size_t kRun = 8;
  static constexpr float kSlack = 0.01f;

  void Append(const Edge& edge) {
    if (edges.size() % kRun == 0) runs.push_back({Point(kFar), Point(-kFar)});
    edges.push_back(edge);
    const Point to = edge.from + edge.along;
    runs.back().low = glm::min(runs.back().low, glm::min(edge.from, to) - kSlack);
    runs.back().high = glm::max(runs.back().high, glm::max(edge.from, to) + kSlack);
  }

  std::span<const Edge> EdgesOf(std::size_t run) const {
    return std::span(edges).subspan(run * kRun, std::min(kRun, edges.size() - run * kRun));
  }

  static float Away(const Box& run, Point p) {  // squared, like what follows
    const Point off = glm::max(glm::max(run.low - p, p - run.high), Point(0));
    return glm::dot(off, off);
  }

  float Nearest(std::size_t run, Point p, float nearest) const {
    for (const Edge& edge : EdgesOf(run)) {
      const Point to = p - edge.from;
      const Point off =
          to - edge.along * std::clamp(glm::dot(to, edge.along) * edge.inverseLength, 0.0f, 1.0f);
      nearest = std::min(nearest, glm::dot(off, off));
    }
    return nearest;
  }

  std::vector<Box> runs;
};

// Reads a path into points. Curves become short straight pieces.
class Reader {
 public:
  Reader(std::string_view text, float corner) : text_(text), corner_(corner) {}

  struct Piece {
    std::vector<Point> points;
    bool isClosed = false;
  };

  std::vector<Piece> Read() {
    while (SkipTo(), !text_.empty()) {
      if (std::isalpha(static_cast<unsigned char>(text_.front()))) {
        command_ = text_.front();
        text_.remove_prefix(1);
        if (command_ == 'Z' || command_ == 'z') {
          Finish(true);
          continue;
        }
      }
      Step();
    }
    Finish(false);
    return std::move(pieces_);
  }

 private:
  void SkipTo() {
    while (!text_.empty() && (text_.front() == ' ' || text_.front() == ',')) text_.remove_prefix(1);
  }

  float Number() {
    SkipTo();
    float value = 0;
    const auto [end, error] = std::from_chars(text_.data(), text_.data() + text_.size(), value);
    if (error != std::errc()) {
      std::fprintf(stderr, "no number at \"%s\"\n", std::string(text_).c_str());
      std::exit(1);
    }
    text_.remove_prefix(static_cast<std::size_t>(end - text_.data()));
    return value;
  }

  void Step() {
    const bool relative = std::islower(static_cast<unsigned char>(command_));
    const Point base = relative ? at_ : Point(0);
    auto point = [&] {
      const float x = Number();
      return base + Point(x, Number());
    };
    switch (std::toupper(static_cast<unsigned char>(command_))) {
      case 'M':
        Finish(false);
        start_ = at_ = point();
        points_.push_back({at_, true});
        command_ = relative ? 'l' : 'L';
        return;
      case 'L':
        return LineTo(point());
      case 'H':
        return LineTo({base.x + Number(), at_.y});
      case 'V':
        return LineTo({at_.x, base.y + Number()});
      case 'C': {
        const Point a = point(), b = point();
        return CurveTo(a, b, point());
      }
      case 'Q': {
        const Point control = point(), end = point();
        return CurveTo(glm::mix(at_, control, 2 / 3.0f), glm::mix(end, control, 2 / 3.0f), end);
      }
      default:
        std::fprintf(stderr, "a path has no command \"%c\"\n", command_);
        std::exit(1);
    }
  }

  void LineTo(Point end) {
    points_.push_back({end, true});
    at_ = end;
  }

  void CurveTo(Point a, Point b, Point end) {
    std::vector<Point> curve{at_};
    AddCurve(curve, a, b, end);
    points_.back().isCorner = false;
    for (std::size_t i = 1; i < curve.size(); ++i) points_.push_back({curve[i], false});
    at_ = end;
  }

  void Finish(bool close) {
    if (points_.empty()) return;
    if (close && points_.size() > 1 && points_.front().place == points_.back().place) {
      points_.front().isCorner &= points_.back().isCorner;
      points_.pop_back();
    }
    Piece piece{{}, close};
    const std::size_t count = points_.size();
    for (std::size_t i = 0; i < count; ++i) {
      const bool isEnd = !close && (i == 0 || i + 1 == count);
      if (isEnd || corner_ <= 0 || !points_[i].isCorner) {
        piece.points.push_back(points_[i].place);
      } else {
        Round(piece.points, points_[(i + count - 1) % count].place, points_[i].place,
              points_[(i + 1) % count].place);
      }
    }
    if (close) piece.points.push_back(piece.points.front()), at_ = start_;
    pieces_.push_back(std::move(piece));
    points_.clear();
    if (close) points_ = {};
  }

  // Replaces a corner by an arc that touches both sides.
  void Round(std::vector<Point>& points, Point before, Point corner, Point after) const {
    const float lengthIn = glm::distance(before, corner), lengthOut = glm::distance(corner, after);
    if (lengthIn == 0 || lengthOut == 0) return points.push_back(corner);
    const Point in = (before - corner) / lengthIn, out = (after - corner) / lengthOut;
    const float half = std::acos(std::clamp(glm::dot(in, out), -1.0f, 1.0f)) / 2;
    const float reach = std::min(corner_ / std::tan(half), std::min(lengthIn, lengthOut) / 2);
    const Point from = corner + in * reach, to = corner + out * reach;
    // The length of handles that makes a curve nearly a circle.
    const float handle = 4 / 3.0f * std::tan((std::numbers::pi_v<float> - 2 * half) / 4) * std::tan(half);
    points.push_back(from);
    AddCurve(points, from - in * reach * handle, to - out * reach * handle, to);
  }

  struct Vertex {
    Point place;
    bool isCorner;  // between two straight lines
  };

  std::string_view text_;
  float corner_;
  char command_ = 'M';
  Point at_{0}, start_{0};
  std::vector<Vertex> points_;
  std::vector<Piece> pieces_;
};

Shape Stroke(Edges edges, float width) {
  const Box box{edges.box.low - width / 2, edges.box.high + width / 2};
  return {box, [edges = std::move(edges), width](Point p) { return edges.Distance(p) - width / 2; }};
}

}  // namespace

float Box::Distance(Point p) const {
  return glm::length(glm::max(glm::max(low - p, p - high), Point(0)));
}

Shape::Shape() : Shape(Box{}, [](Point) { return kFar; }) {}

Shape::Shape(const Box& bounds, Field field)
    : bounds_(bounds), field_(std::make_shared<const Field>(std::move(field))) {}

Shape Shape::Moved(float x, float y) const {
  const Point by(x, y);
  return {{bounds_.low + by, bounds_.high + by}, [s = *this, by](Point p) { return s.Distance(p - by); }};
}

Shape Shape::Scaled(float factor) const {
  return {{bounds_.low * factor, bounds_.high * factor},
          [s = *this, factor](Point p) { return s.Distance(p / factor) * factor; }};
}

Shape Shape::Turned(float degrees, Point about) const {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  const Point forth(std::cos(angle), std::sin(angle)), back(forth.x, -forth.y);
  const Point low = bounds_.low - about, high = bounds_.high - about;
  const Box box = Around({about + TurnBy(low, forth), about + TurnBy(high, forth),
                          about + TurnBy({low.x, high.y}, forth), about + TurnBy({high.x, low.y}, forth)});
  return {box, [s = *this, about, back](Point p) { return s.Distance(about + TurnBy(p - about, back)); }};
}

Shape Shape::Mirrored(float x) const {
  return {{{2 * x - bounds_.high.x, bounds_.low.y}, {2 * x - bounds_.low.x, bounds_.high.y}},
          [s = *this, x](Point p) {
            return s.Distance({2 * x - p.x, p.y});
          }};
}

// The distance is measured in the unstretched shape, and each axis counts by its own factor. Only the slope
// at the edge matters to the eye, so the field is divided by how fast it changes there.
Shape Shape::Stretched(float x, float y) const {
  const Point by(x, y);
  const float least = std::min(x, y);
  return {{bounds_.low * by, bounds_.high * by}, [s = *this, by, least](Point p) {
            const float distance = s.Distance(p / by);
            if (std::abs(distance) * least > 2) return distance * least;
            const float step = 0.05f;
            const Point slope((s.Distance((p + Point(step, 0)) / by) - distance) / step,
                              (s.Distance((p + Point(0, step)) / by) - distance) / step);
            return distance / std::max(glm::length(slope), 1 / std::max(by.x, by.y));
          }};
}

Shape Shape::Grown(float by) const {
  return {{bounds_.low - by, bounds_.high + by}, [s = *this, by](Point p) { return s.Distance(p) - by; }};
}

Shape operator|(const Shape& a, const Shape& b) {
  if (a.IsEmpty()) return b;
  if (b.IsEmpty()) return a;
  const Box box{glm::min(a.Bounds().low, b.Bounds().low), glm::max(a.Bounds().high, b.Bounds().high)};
  return {box, [a, b](Point p) {
            // Whichever is surely further away need not be asked.
            const float toA = a.Bounds().Distance(p), toB = b.Bounds().Distance(p), far = std::max(toA, toB);
            const Shape &first = toA <= toB ? a : b, &second = toA <= toB ? b : a;
            const float distance = first.Distance(p);
            return far > 0 && far > distance ? distance : std::min(distance, second.Distance(p));
          }};
}

Shape operator&(const Shape& a, const Shape& b) {
  const Box box{glm::max(a.Bounds().low, b.Bounds().low), glm::min(a.Bounds().high, b.Bounds().high)};
  if (box.low.x >= box.high.x || box.low.y >= box.high.y) return {};
  return {box, [a, b](Point p) { return std::max(a.Distance(p), b.Distance(p)); }};
}

Shape operator-(const Shape& a, const Shape& b) {
  return {a.Bounds(), [a, b](Point p) {
            const float distance = a.Distance(p);
            const float toB = b.Bounds().Distance(p);
            return toB > 0 && -toB < distance ? distance : std::max(distance, -b.Distance(p));
          }};
}

Shape Circle(float x, float y, float radius) {
  const Point centre(x, y);
  return {{centre - radius, centre + radius},
          [centre, radius](Point p) { return glm::distance(p, centre) - radius; }};
}

Shape Ellipse(float x, float y, float width, float height) {
  return Circle(0, 0, 1).Stretched(width / 2, height / 2).Moved(x, y);
}

Shape Rectangle(float x, float y, float width, float height, float corner) {
  const Point half(width / 2, height / 2), centre = Point(x, y) + half;
  corner = std::min(corner, std::min(half.x, half.y));
  return {{Point(x, y), centre + half}, [half, centre, corner](Point p) {
            const Point q = glm::abs(p - centre) - half + corner;
            return glm::length(glm::max(q, Point(0))) + std::min(std::max(q.x, q.y), 0.0f) - corner;
          }};
}

Shape Ring(float x, float y, float radius, float width) {
  const Point centre(x, y);
  const float outer = radius + width / 2;
  return {{centre - outer, centre + outer}, [centre, radius, width](Point p) {
            return std::abs(glm::distance(p, centre) - radius) - width / 2;
          }};
}

Shape Arc(float x, float y, float radius, float width, float from, float to) {
  Edges edges;
  std::vector<Point> points;
  const int steps = 4 + static_cast<int>(std::abs(to - from) / 6);
  for (int i = 0; i <= steps; ++i) {
    const float angle = from + (to - from) * static_cast<float>(i) / static_cast<float>(steps);
    points.push_back(Point(x, y) + Direction(angle) * radius);
  }
  edges.Add(points);
  return Stroke(std::move(edges), width);
}

Shape Star(float x, float y, float radius, int tips, float waist, float corner) {
  std::string path;
  for (int i = 0; i < 2 * tips; ++i) {
    const Point p = Point(x, y) + Direction(static_cast<float>(i) * 180 / static_cast<float>(tips)) *
                                      (i % 2 == 0 ? radius : radius * waist);
    path += (i == 0 ? "M" : "L") + std::to_string(p.x) + " " + std::to_string(p.y);
  }
  return Path(path + "Z", corner);
}

Shape Path(std::string_view path, float corner) {
  std::vector<std::vector<Point>> outlines;
  for (Reader::Piece& piece : Reader(path, corner).Read()) {
    if (!piece.isClosed) piece.points.push_back(piece.points.front());
    outlines.push_back(std::move(piece.points));
  }
  return Outlines(std::move(outlines));
}

Shape Line(std::string_view path, float width, float corner) {
  Edges edges;
  for (const Reader::Piece& piece : Reader(path, corner).Read()) edges.Add(piece.points);
  return Stroke(std::move(edges), width);
}

Shape Outlines(std::vector<std::vector<Point>> outlines) {
  Edges edges;
  for (const std::vector<Point>& outline : outlines) edges.Add(outline);
  const Box box = edges.box;

  // Where outlines overlap, their edges run through the inside. Only the border counts for the distance. Long
  // edges may be half border and half not, so they are looked at piece by piece.
  Edges border;
  const float size = glm::distance(box.low, box.high);
  for (const Edges::Edge& edge : edges.edges) {
    const int count = 1 + static_cast<int>(40 * glm::length(edge.along) / size);
    const Point along = edge.along / static_cast<float>(count);
    const Point aside = glm::normalize(Point(-along.y, along.x)) * (size / 2000);
    for (int i = 0; i < count; ++i) {
      const Point from = edge.from + along * static_cast<float>(i), middle = from + along / 2.0f;
      if (edges.Contains(middle + aside) != edges.Contains(middle - aside)) border.Add({from, from + along});
    }
  }
  return {box, [edges = std::move(edges), border = std::move(border)](Point p) {
            const float distance = border.Distance(p);
            return edges.box.Distance(p) == 0 && edges.Contains(p) ? -distance : distance;
          }};
}

void AddCurve(std::vector<Point>& outline, Point control1, Point control2, Point end) {
  const Point start = outline.back();
  const float length =
      glm::distance(start, control1) + glm::distance(control1, control2) + glm::distance(control2, end);
  const int steps = std::clamp(static_cast<int>(std::sqrt(length) * 2), 4, 64);
  for (int i = 1; i <= steps; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(steps), s = 1 - t;
    outline.push_back(start * (s * s * s) + control1 * (3 * s * s * t) + control2 * (3 * s * t * t) +
                      end * (t * t * t));
  }
}

}  // namespace art
