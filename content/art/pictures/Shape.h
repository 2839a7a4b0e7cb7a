// The shape language that every picture is drawn in. A shape knows for each point how far away its edge is,
// so rims and soft shadows need no geometry of their own. Shapes are cheap to copy. y runs down.
//
// Two shapes that only touch leave a hairline between them: let them overlap.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <initializer_list>
#include <memory>
#include <string_view>
#include <vector>

namespace art {

using Point = glm::vec2;

struct Box {
  Point low{0}, high{0};

  float Distance(Point p) const;  // 0 inside
};

class Shape {
 public:
  // Below 0 inside. It must never change faster than the point moves.
  using Field = std::function<float(Point)>;

  Shape();  // nothing at all
  Shape(const Box& bounds, Field field);

  float Distance(Point p) const { return (*field_)(p); }
  const Box& Bounds() const { return bounds_; }
  bool IsEmpty() const { return bounds_.low.x >= bounds_.high.x; }

  Shape Moved(float x, float y) const;
  Shape Scaled(float factor) const;                // about (0, 0)
  Shape Turned(float degrees, Point about) const;  // clockwise
  Shape Mirrored(float x) const;                   // about the upright line at x
  Shape Stretched(float x, float y) const;         // about (0, 0); edges keep their sharpness
  Shape Grown(float by) const;                     // outer corners become round; below 0 it shrinks

 private:
  Box bounds_;
  std::shared_ptr<const Field> field_;
};

Shape operator|(const Shape& a, const Shape& b);  // both
Shape operator&(const Shape& a, const Shape& b);  // what they share
Shape operator-(const Shape& a, const Shape& b);  // a without b

Shape Circle(float x, float y, float radius);
Shape Ellipse(float x, float y, float width, float height);  // by its centre
Shape Rectangle(float x, float y, float width, float height, float corner = 0);
Shape Ring(float x, float y, float radius, float width);  // the radius is that of the line's middle
// Clockwise from the top, in degrees.
Shape Arc(float x, float y, float radius, float width, float from, float to);
// With straight sides, tips at the radius, corners rounded by `corner`.
Shape Star(float x, float y, float radius, int tips = 5, float waist = 0.52f, float corner = 0);

// A path in the notation of SVG: M L H V C Q Z, small letters relative. Corners between straight lines are
// rounded by `corner`.
Shape Path(std::string_view path, float corner = 0);
// The same path as a line with round ends.
Shape Line(std::string_view path, float width, float corner = 0);

// Closed outlines, filled where they wind round a point.
Shape Outlines(std::vector<std::vector<Point>> outlines);

// For outlines from elsewhere: appends the curve without its first point.
void AddCurve(std::vector<Point>& outline, Point control1, Point control2, Point end);

}  // namespace art
