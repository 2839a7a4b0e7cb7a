// Words as shapes, for those that are pictures: the title and the great announcements.
#pragma once

#include <memory>
#include <string_view>

#include "content/art/pictures/Shape.h"

namespace art {

// That of the title and of all great words.
inline constexpr std::string_view kTitleFont = "/usr/share/fonts/opentype/cherrybomb/CherryBomb-Regular.otf";

// One typeface. Not for use by two threads at once.
class Letters {
 public:
  // A missing file ends the program. A collection has several faces.
  explicit Letters(std::string_view file, int face = 0);
  ~Letters();
  Letters(const Letters&) = delete;
  Letters& operator=(const Letters&) = delete;

  struct Letter {
    Shape shape;  // standing on y = 0 with its left edge near x = 0
    float advance = 0;
  };
  // `size` is the height of a capital D.
  Letter Draw(char32_t letter, float size) const;

  // A word whose letters hop: every second one stands `hop` lower, and they tilt to and fro.
  Shape Word(std::string_view word, float size, float hop, float gap) const;

 private:
  struct Face;
  std::unique_ptr<Face> face_;
};

// The word with its middle at x.
Shape Centred(const Shape& word, float x, float y);

}  // namespace art
