#include "content/art/pictures/ButtonBody.h"

#include <algorithm>

namespace art {

Point DrawBody(Canvas& canvas, const ButtonBody& body, const Paint& paint, bool isPressed) {
  const float width = static_cast<float>(body.width), height = static_cast<float>(body.height);
  const Shape rim = Rectangle(0, 0, width, height, body.isRound ? height / 2 : 30);
  const float lip = isPressed ? 2 : std::max(5.0f, height * 0.07f);
  const Shape inner = rim.Grown(-5);
  canvas.Paint(rim.Moved(0, kButtonMargin), kShadow);
  canvas.Paint(rim, kWhite);
  canvas.Paint(inner, paint.face);
  canvas.Paint(inner - inner.Moved(0, -lip), paint.lip);
  if (body.isRound) {
    const float radius = height * 0.395f, line = height * 0.043f;
    canvas.Paint(Arc(width / 2, height / 2, radius, line, -70, -34), kGlint);
    canvas.Paint(Circle(width / 2, height / 2 - radius, line * 0.55f).Turned(-20, {width / 2, height / 2}),
                 kGlint);
  } else {
    const float length = std::min(22.0f, width * 0.17f);
    canvas.Paint(Rectangle(20, 12, length, 5, 2.5f) | Circle(28 + length, 14.5f, 2.7f), kGlint);
  }
  return {width / 2, (height - lip) / 2};
}

}  // namespace art
