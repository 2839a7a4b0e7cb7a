#include <fmt/format.h>

#include <algorithm>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Icons.h"
#include "content/art/pictures/Palette.h"

// What the spa and the clinic put into the player's hand. A tool is a list of parts, each with its colour;
// shade, glint and the white rim round the whole come by themselves.
namespace art {
namespace {

constexpr Colour kSteel = 0xC3CEE4, kGlass = 0xD5EEF8, kMint = 0x7FD8B4, kTeal = 0x20B9C2, kRose = 0xFF9DBB,
                 kViolet = 0x9B61E0, kCotton = 0xEDF1FA, kBeige = 0xF3CFA8, kPaste = 0x8CCB7E;

struct Part {
  Shape shape;
  Colour colour;
  bool isFlat = false;  // painted on what lies below
};

struct Tool {
  std::string path;
  int width, height;
  std::string use;
  std::vector<Part> parts;
  bool hasRim = true;  // else it lies on another tool
};

void DrawTool(Canvas& canvas, const Tool& tool) {
  if (tool.hasRim) {
    Shape whole;
    for (const Part& part : tool.parts) whole = whole | part.shape;
    canvas.Paint(whole.Grown(5).Moved(0, 4), kShadow);
    canvas.Paint(whole.Grown(5), kWhite);
  }
  for (const Part& part : tool.parts) {
    canvas.Paint(part.shape, part.colour);
    if (part.isFlat) continue;
    canvas.Paint(part.shape - part.shape.Moved(-5, -6), Mix(part.colour, 0x5A3A86, 0.3f));
    const Shape inner = part.shape.Grown(-3.5f);
    canvas.Paint(inner - inner.Moved(3.5f, 4), kGlint);
  }
}

// Long tools are drawn upright round (0, 0) and held by a right hand: their tip points to the upper left.
std::vector<Part> Held(std::vector<Part> parts, float size = 180) {
  for (Part& part : parts) part.shape = part.shape.Turned(-38, {0, 0}).Moved(size / 2, size / 2);
  return parts;
}

std::vector<Part> Swab(const Colour& tip) {
  return Held({{Line("M0 80 V-46", 8), 0xF2D6A6}, {Ellipse(0, -58, 27, 46), tip}});
}

std::vector<Part> Steamer(bool isOn) {
  std::vector<Part> parts = {{Path("M78 96 L34 56 L56 32 L108 74Z", 6), kTeal},
                             {Rectangle(66, 62, 88, 108, 36), kGlass},
                             {Rectangle(66, 122, 88, 48, 30), kTeal},
                             {Line("M30 62 L60 28", 13), kSteel},
                             {Circle(110, 100, 12), kSun.face}};
  if (isOn) parts.push_back({Circle(26, 30, 15) | Circle(42, 14, 10) | Circle(12, 50, 8), 0xEAF7FF});
  for (Part& part : parts) part.shape = part.shape.Moved(14, 14);
  return parts;
}

std::vector<Part> Syringe(bool isFull) {
  std::vector<Part> parts = {{Circle(0, -63, 12), kRose},
                             {Line("M0 40 V74", 9), kSteel},
                             {Rectangle(-20, 70, 40, 12, 6), kViolet},
                             {Rectangle(-18, -42, 36, 88, 8), kGlass}};
  if (isFull) parts.push_back({Rectangle(-13, -36, 26, 54, 4), kMint, true});
  parts.push_back({Line("M4 -22 H12 M4 -6 H12 M4 10 H12", 3.5f), 0x6E8FB4, true});
  parts.push_back({Rectangle(-9, -54, 18, 14, 4), kViolet});
  parts.push_back({Rectangle(-28, 40, 56, 11, 5.5f), kViolet});
  return Held(std::move(parts));
}

std::vector<Part> Thermometer(float warm) {
  return Held({{Rectangle(-17, -30, 34, 112, 17), kGlass},
               {Rectangle(-9, -62, 18, 40, 9), kSteel},
               {Rectangle(-5, -14, 10, 82, 5), kWhite, true},
               {Rectangle(-5, -14, 10, 82 * warm, 5), kRed.face, true}});
}

std::vector<Tool> MakeTools() {
  const Shape strip = FindIcon("nosestrip").Outline().Scaled(1.5f).Moved(5, -19);
  const Shape bag = FindIcon("icebag").Outline().Scaled(1.6f).Moved(0, 4);
  Shape seeds;
  for (int i = 0; i < 6; ++i)
    seeds = seeds | Ellipse(60, 38, 9, 19).Turned(60 * static_cast<float>(i), {60, 60});
  const Shape pores = Circle(53, 56, 4) | Circle(107, 56, 4) | Circle(80, 46, 4) | Circle(80, 68, 4);

  // clang-format off
  return {
      // Spa.
      {"tools/sponge", 160, 140, "spa: puts the cleanser on",
       {{Ellipse(80, 82, 138, 100), kRose},
        {Circle(52, 92, 8) | Circle(84, 104, 6) | Circle(108, 84, 9) | Circle(78, 76, 5), 0xE87AA0, true},
        {Circle(48, 42, 19) | Circle(80, 32, 24) | Circle(110, 44, 17), 0xE6F6FF}}},
      {"tools/mask-brush", 180, 180, "spa: puts the mask on",
       Held({{Rectangle(-9, -4, 18, 88, 9), kViolet},
             {Path("M-15 -22 H15 C22 -48 13 -66 0 -78 C-13 -66 -22 -48 -15 -22Z"), 0xFFE7C2},
             {Path("M-19 -46 C-14 -62 -9 -70 0 -78 C9 -70 14 -62 19 -46 C10 -38 -10 -38 -19 -46Z"), kPaste},
             {Rectangle(-14, -26, 28, 26, 5), kSun.face}})},
      {"tools/mask-bowl", 186, 130, "spa: the mask's paste",
       {{Path("M18 46 C18 29 52 16 93 16 C134 16 168 29 168 46 C168 63 134 76 93 76 C52 76 18 63 18 46Z"), kGlass},
        {Ellipse(93, 46, 128, 44), kPaste, true},
        {Path("M18 48 C24 96 52 118 93 118 C134 118 162 96 168 48 C148 74 38 74 18 48Z"), kTeal}}},
      {"tools/tongs", 180, 180, "spa: picks leaves off",
       Held({{Line("M-4 70 C-34 34 -30 -16 -13 -48", 15), kTeal}, {Line("M4 70 C34 34 30 -16 13 -48", 15), kTeal},
             {Ellipse(-13, -56, 25, 34), kRose}, {Ellipse(13, -56, 25, 34), kRose}, {Circle(0, 70, 15), kSun.face}})},
      {"tools/swab", 180, 180, "spa: dries the dew", Swab(kCotton)},
      {"tools/nose-strip", 160, 112, "spa: strip for the nose",
       {{strip, 0xFFE3C4}, {pores, 0xE0B48C, true}}},
      {"tools/steamer", 180, 196, "spa: steamer at rest", Steamer(false)},
      {"tools/steamer-on", 180, 196, "spa: steamer at work", Steamer(true)},
      {"tools/eye-roller", 180, 180, "spa: rolls sleep away",
       Held({{Circle(0, -56, 21), kSteel}, {Rectangle(-11, -40, 22, 26, 5), kSun.face},
             {Rectangle(-17, -18, 34, 100, 17), kMint}})},
      {"tools/concealer", 180, 180, "spa: covers felt pen",
       Held({{Line("M0 -6 V-40", 9), kSteel}, {Ellipse(0, -56, 28, 48), kBeige},
             {Rectangle(-18, -8, 36, 90, 12), kRose}, {Rectangle(-18, -14, 36, 15, 4), kSun.face}})},
      {"tools/perfume", 150, 180, "spa: perfume",
       {{Rectangle(60, 54, 32, 30, 4), kSun.face}, {Rectangle(24, 76, 102, 94, 26), 0xFFC4DE},
        {Rectangle(36, 116, 78, 44, 16), 0xF078B0, true},
        {FindIcon("heart").Outline().Scaled(0.3f).Moved(60, 92), kWhite, true},
        {Rectangle(46, 30, 60, 30, 10), kViolet}, {Rectangle(32, 36, 18, 16, 4), kSteel}}},
      {"tools/cucumber", 120, 120, "spa: slice for an eye",
       {{Circle(60, 60, 52), 0x55AE5C}, {Circle(60, 60, 43), 0xD9F1BC, true}, {seeds, 0xF7FBE0, true}}},
      {"tools/tray", 380, 130, "spa: where removed things are put",
       {{Rectangle(8, 30, 364, 92, 46), 0xC98A58}, {Rectangle(8, 12, 364, 92, 46), 0xF2BE8A},
        {Ellipse(110, 52, 132, 64) | Ellipse(270, 52, 132, 64), 0xFFF3E2, true}}},

      // Clinic.
      {"tools/syringe", 180, 180, "clinic: injection", Syringe(true)},
      {"icon_injector", 180, 180, "clinic: used injection", Syringe(false)},
      {"tools/syringe-barrel", 80, 170, "clinic: injection at work, its soft tip below",
       {{Circle(40, 143, 12), kRose}, {Rectangle(20, 22, 40, 104, 8), kGlass},
        {Rectangle(30, 120, 20, 16, 4), kViolet}, {Rectangle(10, 16, 60, 12, 6), kViolet}}},
      {"tools/syringe-liquid", 30, 90, "clinic: in the barrel, filled from below",
       {{Rectangle(0, 0, 30, 90, 5), kMint, true}}, false},
      {"tools/syringe-plunger", 48, 92, "clinic: goes down in the barrel",
       {{Line("M24 8 V80", 10), kSteel}, {Rectangle(2, 2, 44, 13, 6), kViolet},
        {Rectangle(9, 76, 30, 14, 4), kViolet}}, false},
      {"tools/thermometer", 180, 180, "clinic: thermometer", Thermometer(0.25f)},
      {"icon_termomete", 180, 180, "clinic: thermometer that has measured", Thermometer(0.9f)},
      {"tools/thermometer-body", 70, 170, "clinic: thermometer at work, without its tip",
       {{Rectangle(14, 10, 42, 130, 21), kGlass}, {Rectangle(28, 26, 14, 98, 7), kWhite, true}}},
      {"tools/thermometer-column", 14, 98, "clinic: over the thermometer, filled from below",
       {{Rectangle(0, 0, 14, 98, 7), kRed.face, true}}, false},
      {"tools/thermometer-tip", 40, 50, "clinic: lies in the mouth while it measures",
       {{Rectangle(10, 8, 20, 34, 10), kSteel}}},
      {"tools/stethoscope", 180, 180, "clinic: listens to the heart",
       {{Line("M44 22 H30 V58 C30 112 104 112 104 58 V22 H90", 13, 8), kViolet},
        {Line("M67 100 V124 C67 172 142 172 142 124 V104", 13), kViolet}, {Circle(142, 84, 27), kSteel},
        {Circle(142, 84, 15), kTeal, true}}},
      {"tools/stethoscope-disc", 150, 230, "clinic: listens, with its disc at the top",
       {{Line("M75 76 V122 M75 122 C30 138 34 180 50 206 M75 122 C120 138 116 180 100 206", 13), kViolet},
        {Circle(52, 208, 11), kRose}, {Circle(98, 208, 11), kRose}, {Circle(75, 50, 36), kSteel},
        {Circle(75, 50, 20), kTeal, true}}},
      {"tools/monitor", 300, 190, "clinic: screen for the heart's beat",
       {{Rectangle(8, 8, 284, 170, 30), kTeal}, {Rectangle(24, 24, 252, 138, 18), kInk, true},
        {Line("M40 60 H260 M40 93 H260 M40 126 H260 M96 40 V148 M150 40 V148 M204 40 V148", 2), kNight, true}}},
      {"tools/monitor-wave", 236, 90, "clinic: over the screen, filled from the left",
       {{Line("M4 52 H62 L76 30 L92 52 H104 L120 6 L140 84 L154 52 H176 L188 38 L200 52 H232", 7, 2), 0x7CF0A8, true}}, false},
      {"tools/pill", 120, 120, "clinic: pill",
       {{(Rectangle(38, 8, 44, 104, 22) & Rectangle(0, 0, 120, 62)).Turned(45, {60, 60}), kRed.face},
        {(Rectangle(38, 8, 44, 104, 22) & Rectangle(0, 58, 120, 62)).Turned(45, {60, 60}), 0xFFF0D2}}},
      {"tools/cup", 120, 140, "clinic: water for the pill",
       {{Path("M16 14 H104 L92 128 H28Z", 10), kGlass},
        {Path("M24 52 H96 L88 120 H32Z", 8), 0x86CDF2, true}}},
      {"tools/spray", 140, 190, "clinic: spray for scratches",
       {{Rectangle(56, 56, 36, 26, 4), kSteel}, {Rectangle(30, 76, 88, 106, 24), kMint},
        {Path("M32 18 H100 C112 18 116 30 112 42 L106 60 H44 L40 44 H32Z", 7), kScenes[kClinic].paint.face},
        {Rectangle(18, 20, 20, 18, 4), kSteel},
        {Rectangle(64, 104, 20, 52, 5) | Rectangle(48, 120, 52, 20, 5), kWhite, true}}},
      {"tools/cotton", 180, 180, "clinic: cleans scratches", Swab(kCotton)},
      {"cotton_swab_1", 180, 180, "clinic: used cotton", Swab(0xF3B7B4)},
      {"tools/ice-bag", 160, 160, "clinic: cools bruises",
       {{Rectangle(52, 6, 56, 28, 10), kTeal}, {bag, 0x9AD8F7},
        {Line("M80 78 V132 M57 91 L103 119 M103 91 L57 119", 9), kWhite, true}}},
      {"tools/xray", 240, 280, "clinic: X-ray, with a window of 184 x 184",
       {{Line("M120 214 V262", 26), kViolet},
        {Rectangle(8, 8, 224, 224, 40) - Rectangle(28, 28, 184, 184, 24), kTeal}}},

      // Where a tool belongs.
      {"tools/hint-circle", 120, 120, "spa and clinic: blinks where a tool belongs",
       {{Ring(60, 60, 46, 13), kSun.face}}},
      {"tools/hint-arrow", 90, 100, "clinic: hops over the place",
       {{Path("M30 10 H60 V46 H82 L45 90 L8 46 H30Z", 6), kSun.face}}},

      // On the patient.
      {"tools/scratch", 120, 90, "clinic: on the skin",
       {{Ellipse(60, 45, 76, 54), Colour(0xFF98A0, 0.4f), true},
        {Line("M42 56 L56 34 M64 56 L78 34", 7), 0xEE7482, true}}, false},
      {"tools/fracture", 100, 100, "clinic: on the X-ray, where it hurts",
       {{Circle(50, 50, 47), kRed.face.Faded(0.35f), true}, {Ring(50, 50, 42, 9), kRed.face, true},
        {Line("M56 24 L42 42 L58 54 L44 76", 8), kWhite, true}}, false},
      {"tools/bruise", 110, 90, "clinic: on the skin",
       {{Ellipse(55, 45, 82, 64), Colour(0xB79AE4, 0.5f), true},
        {Ellipse(57, 46, 50, 38), Colour(0x9676CE, 0.5f), true}}, false},
      {"tools/plaster", 120, 120, "clinic: on the skin, once it is well",
       {{Rectangle(38, 6, 44, 108, 22).Turned(45, {60, 60}), 0xFFC08A},
        {Rectangle(40, 40, 40, 40, 6).Turned(45, {60, 60}), 0xFFE2C2, true}}},
  };
  // clang-format on
}

// A broken bone lies from left to right. Its pieces fit together along jagged lines.
struct Bone {
  Shape shape;
  std::vector<float> cuts;
  Point face;  // a broken bone looks friendlier with one
};

constexpr int kBoneHeight = 170;
constexpr float kTooth = 12;

std::string Jagged(float x) {
  return fmt::format("L{} 0 L{} 34 L{} 68 L{} 102 L{} 136 L{} 170", x - kTooth, x + kTooth, x - kTooth,
                     x + kTooth, x - kTooth, x + kTooth);
}

Shape Between(float left, float right) {
  // The same line on both sides, there and back.
  const Shape upTo = Path(fmt::format("M-900 0 {} L-900 170Z", Jagged(right)));
  return upTo - Path(fmt::format("M-900 0 {} L-900 170Z", Jagged(left)));
}

void DrawFace(Canvas& canvas, const Point& middle) {
  const auto put = [&](const Shape& shape, const Colour& colour) {
    canvas.Paint(shape.Moved(middle.x, middle.y), colour);
  };
  put(Ellipse(-25, 7, 14, 9) | Ellipse(25, 7, 14, 9), 0xFFB9A8);
  put(Ellipse(-15, -5, 9, 12) | Ellipse(15, -5, 9, 12), kInk);
  put(Circle(-13.5f, -8, 2) | Circle(16.5f, -8, 2), kWhite);
  put(Line("M-8 6 Q0 14 8 6", 4), kInk);
}

void AddBones(Album& album) {
  const Shape knobs = Circle(0, -26, 32) | Circle(0, 26, 32);
  const Bone bones[] = {
      {knobs.Moved(44, 85) | Rectangle(40, 58, 340, 54, 12) | knobs.Moved(376, 85),
       {0, 150, 268, 420},
       {209, 84}},
      {Line("M46 104 C130 40 290 40 374 104", 50) | Circle(42, 88, 30) | Circle(50, 126, 30) |
           Circle(378, 88, 30) | Circle(370, 126, 30),
       {0, 118, 210, 302, 420},
       {162, 66}},
      {Line("M48 85 H250", 56) | knobs.Moved(44, 85) | Line("M236 85 L362 46 M236 85 L362 124", 40) |
           Circle(370, 42, 28) | Circle(370, 128, 28),
       {0, 126, 222, 420},
       {174, 84}},
  };
  int number = 0;
  for (const Bone& bone : bones) {
    ++number;
    for (std::size_t i = 0; i + 1 < bone.cuts.size(); ++i) {
      const bool isFirst = i == 0, isLast = i + 2 == bone.cuts.size();
      const float left = bone.cuts[i] - (isFirst ? 0 : kTooth),
                  right = bone.cuts[i + 1] + (isLast ? 0 : kTooth);
      const Shape piece =
          bone.shape & Between(isFirst ? -400 : bone.cuts[i], isLast ? 900 : bone.cuts[i + 1]);
      const Tool tool = {
          fmt::format("tools/bone-{}-{}", number, i + 1),
          static_cast<int>(right - left),
          kBoneHeight,
          fmt::format("clinic: piece of a bone of 420, {:g} from its middle", (left + right) / 2 - 210),
          {{piece.Moved(-left, 0), 0xFFF3DC}},
          false};
      const bool hasFace = bone.face.x > bone.cuts[i] && bone.face.x < bone.cuts[i + 1];
      album.Add(tool.path, {tool.width, tool.height}, tool.use,
                [tool, hasFace, face = bone.face - Point(left, 0)](Canvas& canvas) {
                  DrawTool(canvas, tool);
                  if (hasFace) DrawFace(canvas, face);
                });
    }
    album.Add(fmt::format("tools/bone-{}", number), {420, kBoneHeight},
              "clinic: where the pieces of a bone belong", [shape = bone.shape](Canvas& canvas) {
                canvas.Paint(shape, kInk.Faded(0.35f));
                canvas.Paint(shape - shape.Grown(-4), kWhite.Faded(0.7f));
              });
  }
}

}  // namespace

void AddTools(Album& album) {
  for (Tool& tool : MakeTools()) {
    album.Add(tool.path, {tool.width, tool.height}, tool.use,
              [tool](Canvas& canvas) { DrawTool(canvas, tool); });
  }
  AddBones(album);
}

}  // namespace art
