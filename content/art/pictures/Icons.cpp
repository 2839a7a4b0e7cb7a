#include "content/art/pictures/Icons.h"

#include <cstdio>
#include <cstdlib>

namespace art {
namespace {

constexpr float kPale = 0.6f;

// Head and shoulders, `size` wide, from `top` down.
Shape Head(float x, float top, float size) {
  return Circle(x, top + size * 0.29f, size * 0.29f);
}
Shape Shoulders(float x, float top, float size) {
  const Shape body = Path(
      "M0 70 C0 46 16 32 36 32 H64 C84 32 100 46 100 70 V86 C100 95 95 100 86 100 H14 C5 100 0 95 0 86Z");
  return body.Moved(-50, -32).Scaled(size / 100).Moved(x, top + size * 0.66f);
}
Shape Bust(float x, float top, float size) {
  return Head(x, top, size) | Shoulders(x, top, size);
}

Shape Horn() {
  return Path("M6 36 H24 L50 14 V86 L24 64 H6Z", 5);
}

Shape Drop(float x, float y, float size) {  // `size` high
  const Shape drop =
      Path("M0 -47 C5 -32 27 -14 27 8 C27 24 15 35 0 35 C-15 35 -27 24 -27 8 C-27 -14 -5 -32 0 -47Z");
  return drop.Grown(2.5f).Moved(0, 6).Scaled(size / 87).Moved(x, y);
}

Shape Plus(float x, float y, float size, float width, float corner) {
  return Rectangle(x - size / 2, y - width / 2, size, width, corner) |
         Rectangle(x - width / 2, y - size / 2, width, size, corner);
}

Shape Boot() {
  return Path("M11 20 H37 C39 38 54 47 76 53 C85 55 89 60 89 67 H11Z").Grown(3);
}

Shape Shirt() {
  return Path("M31 16 C40 24 60 24 69 16 L92 35.5 L82.5 54 L74 50 V84 H26 V50 L17.5 54 L8 35.5Z").Grown(3);
}

Shape Triangle(float x, float y, float size) {  // points to the right
  return Path("M-28 -43 L47 0 L-28 43Z", 9).Scaled(size / 75).Moved(x, y);
}

// Two arrows that chase each other round a circle.
Shape Cycle(float x, float y, float radius, float width) {
  const float tip = width * 1.6f;
  const Shape head = Path("M0 -1 L1.25 0 L0 1Z", 0.14f).Scaled(tip).Moved(0, -radius).Turned(28, {0, 0});
  const Shape arrow = Arc(0, 0, radius, width, -82, 26) | head;
  return (arrow | arrow.Turned(180, {0, 0})).Moved(x, y);
}

std::vector<NamedIcon> MakeIcons() {
  std::vector<NamedIcon> icons;
  auto add = [&](std::string_view name, Icon icon) { icons.push_back({name, std::move(icon)}); };

  add("play", Icon().Add(Path("M24 9 L96 50 L24 91Z", 9)));
  add("back", Icon().Add(Line("M64 17 L31 50 L64 83", 17)));
  add("next", Icon().Add(Line("M36 17 L69 50 L36 83", 17)));
  add("home", Icon()
                  .Add(Path("M50 6 L98 52 H2Z", 6) | Rectangle(18, 44, 64, 47, 7))
                  .Cut(Path("M41 95 V68 C41 56 59 56 59 68 V95Z")));
  add("close", Icon().Add(Line("M26 26 L74 74 M74 26 L26 74", 17)));
  add("minus", Icon().Add(Line("M22 50 H78", 19)));
  add("yes", Icon().Add(Line("M16 53 L39 76 L84 27", 17)));
  add("pause", Icon().Add(Rectangle(22, 15, 21, 70, 8) | Rectangle(57, 15, 21, 70, 8)));
  add("sound", Icon().Add(Horn()).Add(Arc(42, 50, 27, 9, 50, 130)).Add(Arc(42, 50, 47, 9, 50, 130)));
  add("mute", Icon().Add(Horn()).Add(Line("M66 37 L92 63 M92 37 L66 63", 11)));
  add("globe", Icon()
                   .Add(Circle(50, 50, 43))
                   .Cut(Ellipse(50, 50, 46, 92) - Ellipse(50, 50, 35, 82))
                   .Cut(Line("M2 50 H98 M12 25 Q50 38 88 25 M12 75 Q50 62 88 75", 5.5f)));
  Shape perforation;
  for (float x : {11.0f, 28.5f, 46.0f, 63.5f, 81.0f}) {
    perforation = perforation | Rectangle(x, 22, 8, 8, 2) | Rectangle(x, 70, 8, 8, 2);
  }
  add("film", Icon().Add(Rectangle(4, 16, 92, 68, 12)).Cut(perforation).Cut(Triangle(48, 50, 30)));
  add("clip",
      Icon().Add(Rectangle(12, 30, 76, 60, 13)).Add(Rectangle(17, 11, 66, 10, 5)).Cut(Triangle(49, 60, 31)));
  add("share", Icon().Add(Circle(24, 50, 15) | Circle(76, 20, 14) | Circle(76, 80, 14) |
                          Line("M76 20 L24 50 L76 80", 9)));
  add("save", Icon().Add(Line("M50 14 V56 M29 40 L50 61 L71 40", 13)).Add(Line("M12 68 V87 H88 V68", 12, 3)));
  add("bin",
      Icon()
          .Add(Rectangle(35, 4, 30, 18, 6) | Rectangle(6, 13, 88, 14, 6) | Path("M17 34 H83 L76 95 H24Z", 8))
          .Cut(Line("M40.5 48 L42 79 M59.5 48 L58 79", 7.5f)));
  add("pencil", Icon()
                    .Add(Path("M35 -2 H65 V74 L50 104 L35 74Z", 4.5f).Turned(45, {50, 50}))
                    .Cut(Line("M28 17 H72", 6).Turned(45, {50, 50}))
                    .Cut(Line("M40 90 L60 90", 3.5f).Turned(45, {50, 50})));
  add("swap", Icon().Add(Cycle(50, 50, 33, 12.5f)));
  add("other", Icon().Add(Cycle(50, 50, 43, 9.5f)).Add(Bust(50, 26, 37)));
  add("look", Icon()
                  .Pale(Circle(43, 43, 28))
                  .Add(Ring(43, 43, 36, 10) | Line("M71 71 L90 90", 16))
                  .Add(Line("M43 28 V58 M28 43 H58", 9)));
  add("again", Icon().Add(Arc(50, 52, 34, 13.5f, 32, 318) |
                          Path("M0 -1 L1.1 0 L0 1Z", 0.14f).Scaled(23).Moved(50, 18).Turned(-44, {50, 52})));
  add("lock", Icon()
                  .Add(Rectangle(17, 42, 66, 50, 13) | Line("M32 50 V32 C32 8 68 8 68 32 V50", 12))
                  .Cut(Circle(50, 62, 7.5f) | Line("M50 64 V75", 7)));
  add("shield",
      Icon()
          .Add(
              Path(
                  "M50 7 C62 14 74 17 85 18 V46 C85 70 70 84 50 94 C30 84 15 70 15 46 V18 C26 17 38 14 50 7Z")
                  .Grown(3))
          .Cut(Line("M34 50 L46 62 L67 38", 10)));

  add("terms", Icon().Add(Rectangle(15, 5, 70, 90, 13)).Cut(Line("M33 30 H67 M33 50 H67 M33 70 H54", 9)));

  // Scenes.
  add("dressup", Icon()
                     .Add(Line("M50 33 V29 C50 23 61 22 61 13.5 C61 1 40 1 40 13.5", 7))
                     .Add(Line("M50 33 L93 61 H7Z", 9))
                     .Add(Path("M33 57 H67 L82 94 H18Z", 5)));
  const Shape brush = Path("M64 44 C56 24 68 12 77 8 C86 12 98 24 90 44Z").Grown(1.5f);
  add("makeup",
      Icon()
          .Add(Path("M19 46 V26 L46 7 V46Z", 4) | Rectangle(19, 40, 27, 18) | Rectangle(15, 54, 35, 39, 6))
          .Add(brush | Rectangle(69, 42, 16, 12) | Rectangle(70, 50, 14, 43, 7))
          .Cut(Rectangle(10, 43, 43, 11) | Rectangle(58, 46, 36, 5)));
  add("spa", Icon()
                 .Add(Drop(50, 49, 82) | Circle(12, 34, 8.5f) | Circle(86, 25, 6.5f) | Circle(89, 74, 7.5f))
                 .Cut(Line("M37 64 C37 71 42 75 48 76", 6.5f)));
  const Icon boot = Icon()
                        .Pale(Path("M8 62 H92 V76 C92 82 90 84 85 84 H15 C10 84 8 82 8 76Z"))
                        .Add(Boot())
                        .Cut(Line("M41 41 L53 30 M52 51 L64 40", 6.5f));
  // Somebody who dances, so that nobody looks for shoes there.
  add("dance",
      Icon()
          .Add(Circle(47, 17, 13.5f) | Path("M35 35 H60 L57 66 H37Z", 5))
          .Add(Line("M57 40 L74 32 L82 10 M38 40 L20 50 L32 64", 10.5f))
          .Add(Line("M51 61 L72 70 L65 93 M43 62 L38 80 L20 92", 12))
          .Add(Ellipse(8, 30, 15, 12).Turned(-15, {8, 30}) | Line("M13.5 28 V8 C15 14 23 13 23 21", 4.5f)));
  add("clinic", Icon().Add(Rectangle(11, 11, 78, 78, 18)).Cut(Plus(50, 50, 48, 18, 4)));
  const Shape leader = Bust(50, 10, 66);
  add("team", Icon().Add(Bust(24, 23, 45) | Bust(76, 23, 45)).Cut(leader.Grown(5)).Add(leader));
  const Shape camera = Rectangle(6, 27, 88, 60, 13) | Path("M26 34 L35 11 H65 L74 34Z", 6);
  add("photo", Icon().Add(camera).Cut(Ring(50, 56, 17, 9) | Circle(80, 41, 4.5f)));
  const Shape flash = Path("M57 0 L31 55 H46 L39 100 L69 42 H54 L64 0Z", 3);
  add("contest", Icon().Add(Bust(17, 28, 34) | Bust(83, 28, 34)).Cut(flash.Grown(4)).Add(flash));

  // Clothes.
  add("top", Icon().Add(Shirt()).Cut(Star(50, 50, 15, 5, 0.5f, 2)));
  add("shirt", Icon().Add(Shirt()).Cut(Line("M34 14 L50 31 L66 14 M50 31 V80", 5.5f) | Circle(61, 50, 4) |
                                       Circle(61, 67, 4)));
  add("bottom", Icon().Add(Path("M25 8 H75 L88 92 H62 L50 46 L38 92 H12Z", 5)).Cut(Line("M28 25 H72", 5.5f)));
  add("shoes", boot);
  add("coat",
      Icon()
          .Add(
              Path("M38 11 H62 C78 15 84 19 87 30 L96 80 L82 83 V90 H18 V83 L4 80 L13 30 C16 19 22 15 38 11Z")
                  .Grown(3))
          .Cut(Line("M35 10 L50 35 L65 10 M50 10 V100 M26 64 H37 M63 64 H74", 5.5f)));
  add("hat", Icon()
                 .Add(Path("M11 60 C9 38 25 22 47 22 C69 22 84 38 83 60Z").Grown(3) | Circle(47, 17, 7))
                 .Add(Path("M46 68 H88 C102 68 102 83 90 83 H62 C52 83 47 77 46 68Z"))
                 .Cut(Line("M49 24 C59 34 62 48 61 66", 4.5f)));

  // Faces.
  // The lid of a closed eye, with its colour.
  add("eyeshadow", Icon()
                       .Pale(Path("M9 50 C12 22 32 11 50 11 C68 11 88 22 91 50 C74 72 26 72 9 50Z").Grown(2))
                       .Add(Line("M7 50 C24 73 76 73 93 50", 9))
                       .Add(Line("M17 61 L9 73 M33 67 L28 81 M50 69 V84 M67 67 L72 81 M83 61 L91 73", 6.5f)));
  add("lipstick",
      Icon()
          .Add(Path("M36 44 V22 L64 3 V44Z", 5) | Rectangle(36, 38, 28, 18) | Rectangle(29, 52, 42, 44, 7))
          .Cut(Rectangle(20, 42, 60, 11)));
  const Shape face = Circle(50, 50, 43), gaze = Circle(36, 43, 5.5f) | Circle(64, 43, 5.5f);
  const Shape smile = Line("M38 61 C43 69 57 69 62 61", 5.5f);
  add("cheek", Icon().Add(face).Cut(gaze | smile).PaleCut(Ellipse(23, 60, 19, 13) | Ellipse(77, 60, 19, 13)));
  add("facepaint", Icon()
                       .Add((Path("M41 38 C33 20 46 6 50 -14 C54 6 67 20 59 38Z").Grown(1.5f) |
                             Rectangle(42, 42, 16, 10, 2) | Path("M43 56 H57 L54 112 H46Z", 4))
                                .Turned(45, {50, 50}))
                       .Add(Star(76, 74, 21, 5, 0.5f, 2.5f)));
  add("hair",
      Icon().Add(Path("M50 8 C76 8 87 26 87 50 C87 66 90 78 96 88 C86 94 74 94 66 89 C71 78 72 64 70 50 "
                      "C60 46 54 39 51 30 C47 42 40 48 30 51 C28 64 29 78 34 89 C26 94 14 94 4 88 "
                      "C10 78 13 66 13 50 C13 26 24 8 50 8Z")
                     .Grown(1.5f)));
  Shape teeth;
  for (int i = 0; i < 6; ++i) teeth = teeth | Rectangle(5 + 13 * static_cast<float>(i), 22, 8, 44, 4);
  add("haircolour", Icon().Add(Rectangle(4, 12, 76, 24, 8) | teeth).Add(Drop(86, 72, 36)));
  add("accessory", Icon()
                       .Add(Line("M15 9 C17 36 33 50 50 56 C67 50 83 36 85 9", 8.5f))
                       .Add(Rectangle(-15, -15, 30, 30, 4).Turned(45, {0, 0}).Moved(50, 74))
                       .Cut(Rectangle(-6, -6, 12, 12, 1).Turned(45, {0, 0}).Moved(50, 74)));
  const Shape brow = Path("M41 25 C31 14 15 16 3 38 C17 30 28 31 39 40 C44 39 45 30 41 25Z").Grown(2);
  add("eyebrow", Icon().Add(brow | brow.Mirrored(50)).Add(Circle(28, 69, 9) | Circle(72, 69, 9)));
  const Shape eye = Path("M-46 0 C-26 -34 26 -34 46 0 C26 34 -26 34 -46 0Z").Grown(2);
  add("lens", Icon()
                  .Add(eye.Scaled(1.06f).Moved(50, 50).Grown(3))
                  .PaleCut(Circle(50, 50, 26))
                  .Cut(Ring(50, 50, 25, 4) | Circle(50, 50, 12))
                  .Add(Circle(59, 41, 7)));
  add("skin", Icon()
                  .Add(Circle(50, 42, 34) | Circle(14, 46, 10) | Circle(86, 46, 10) |
                       Path("M38 66 H62 C62 84 66 90 76 96 H24 C34 90 38 84 38 66Z"))
                  .Cut(Circle(38, 41, 4.5f) | Circle(62, 41, 4.5f) | Line("M40 56 C44 62 56 62 60 56", 5)));
  add("boyhair",
      Icon().Add(Path("M14 78 C4 42 18 14 52 12 C62 10 70 12 76 18 C92 26 94 50 86 78 C82 78 80 76 80 72 C80 "
                      "60 76 52 68 46 C54 52 40 50 31 44 C24 52 20 62 20 72 C20 76 18 78 14 78Z")
                     .Grown(1.5f)));
  add("glasses", Icon()
                     .Add(Ring(28, 54, 17, 9) | Ring(72, 54, 17, 9))
                     .Add(Line("M44 50 C47 46 53 46 56 50 M12 48 L4 37 M88 48 L96 37", 8)));
  add("beard", Icon()
                   .Add(Path("M13 14 C17 32 26 43 39 43 C45 39 55 39 61 43 C74 43 83 32 87 14 C96 52 84 90 "
                             "50 91 C16 90 4 52 13 14Z")
                            .Grown(2.5f))
                   .Cut(Rectangle(37, 55, 26, 10, 5)));
  add("moustache",
      Icon().Add(Path("M50 44 C42 31 27 32 21 45 C17 53 11 55 4 51 C9 69 35 73 50 60 C65 73 91 69 96 51 "
                      "C89 55 83 53 79 45 C73 32 58 31 50 44Z")
                     .Grown(1.5f)));

  // Spa.
  add("cleanser", Icon()
                      .Add(Rectangle(18, 44, 48, 50, 11) | Rectangle(33, 30, 18, 18, 3))
                      .Add(Line("M42 32 V17 M24 19 C26 14 30 13 34 13 H54 C62 13 64 18 64 22", 9))
                      .Add(Circle(80, 38, 6) | Circle(92, 54, 5) | Circle(80, 66, 4.5f))
                      .Cut(Drop(42, 68, 28)));
  add("mask", Icon()
                  .Add(Path("M17 14 C38 7 62 7 83 14 C88 50 76 78 50 93 C24 78 12 50 17 14Z").Grown(3))
                  .Cut(Ellipse(33, 42, 20, 11) | Ellipse(67, 42, 20, 11) | Ellipse(50, 69, 22, 9)));
  add("leaf", Icon()
                  .Add(Path("M26 78 C6 42 38 8 90 12 C94 60 64 94 26 78Z").Grown(2) | Line("M12 92 L30 74", 11))
                  .Cut(Line("M33 71 L68 36", 7)));
  add("nosestrip", Icon()
                       .Add(Path("M7 33 C20 34 34 30 42 24 C47 21 53 21 58 24 C66 30 80 34 93 33 V67 C80 66 "
                                 "66 70 58 76 C53 79 47 79 42 76 C34 70 20 66 7 67Z")
                                .Grown(3))
                       .Cut(Circle(50, 38, 4) | Circle(50, 62, 4) | Circle(50, 50, 4) | Circle(32, 50, 4) |
                            Circle(68, 50, 4)));
  const Shape wave = Line("M50 47 C40 36 60 25 50 12", 8);
  add("steam", Icon()
                   .Add(wave | wave.Moved(-22, 0) | wave.Moved(22, 0))
                   .Add(Path("M9 60 H91 C90 78 78 92 62 92 H38 C22 92 10 78 9 60Z").Grown(2.5f)));
  add("eyepatch", Icon()
                      .Add(face)
                      .Cut(Line("M25 42 C29 48 38 48 42 42 M58 42 C62 48 71 48 75 42", 4.5f))
                      .Cut(Path("M20 52 C27 58 39 58 46 52 C46 70 20 70 20 52Z M54 52 C61 58 73 58 80 52 C80 "
                                "70 54 70 54 52Z")
                               .Grown(1))
                      .Cut(Line("M43 76 C46 80 54 80 57 76", 4.5f)));
  add("concealer",
      Icon()
          .Add((Ellipse(50, 14, 24, 38) | Rectangle(45.5f, 28, 9, 20) | Rectangle(33, 44, 34, 56, 8))
                   .Turned(38, {50, 50}))
          .Cut(Rectangle(43, 56, 14, 34, 6).Turned(38, {50, 50})));
  add("perfume",
      Icon()
          .Add(Rectangle(12, 44, 60, 50, 13) | Rectangle(33, 32, 18, 16) | Rectangle(27, 14, 34, 16, 5))
          .Add(Circle(74, 20, 5) | Circle(88, 10, 5) | Circle(89, 28, 5))
          .Cut(Rectangle(-11, -11, 22, 22, 3).Turned(45, {0, 0}).Moved(42, 69)));

  // Clinic.
  add("syringe",
      Icon()
          .Add((Line("M50 -12 V14", 5) | Rectangle(35, 14, 30, 58, 5) | Rectangle(45.5f, 68, 9, 34) |
                Rectangle(26, 68, 48, 9, 4.5f) | Rectangle(36, 95, 28, 10, 5))
                   .Turned(45, {50, 50}))
          .Cut(Line("M53 27 H66 M53 40 H66 M53 53 H66", 5).Turned(45, {50, 50})));
  add("thermometer", Icon()
                         .Add((Line("M50 8 V76", 27) | Circle(50, 82, 20)).Turned(38, {50, 50}))
                         .Cut((Line("M50 36 V80", 8) | Circle(50, 82, 11)).Turned(38, {50, 50})));
  add("stethoscope", Icon()
                         .Add(Line("M24 9 H17 V32 C17 62 57 62 57 32 V9 H50", 9, 4))
                         .Add(Line("M37 55 V70 C37 98 79 98 79 70 V58", 9))
                         .Add(Ring(79, 45, 11, 9)));
  const Shape capsule = Rectangle(31, -2, 38, 104, 19);
  add("pill", Icon()
                  .Pale((capsule & Rectangle(20, 48, 60, 60)).Turned(45, {50, 50}))
                  .Add((capsule & Rectangle(20, -10, 60, 60)).Turned(45, {50, 50})));
  add("spray", Icon()
                   .Add(Rectangle(18, 38, 48, 56, 10) | Path("M26 40 L30 26 H54 L58 40Z") |
                        Rectangle(26, 8, 32, 20, 5))
                   .Add(Circle(72, 18, 5) | Circle(87, 10, 5) | Circle(87, 27, 5))
                   .Cut(Plus(42, 66, 28, 10, 2.5f)));
  add("cotton",
      Icon().Add(
          (Line("M50 0 V100", 9) | Ellipse(50, 4, 25, 38) | Ellipse(50, 96, 25, 38)).Turned(45, {50, 50})));
  add("icebag",
      Icon()
          .Add(Path("M39 25 H61 C66 36 91 46 91 68 C91 86 74 92 50 92 C26 92 9 86 9 68 C9 46 34 36 39 25Z")
                   .Grown(2.5f))
          .Add(Rectangle(34, 4, 32, 15, 6))
          .Cut(Line("M50 49 V81 M36 57 L64 73 M64 57 L36 73", 6)));
  const Shape bone = Line("M50 28 V72", 15) | Circle(42, 25, 10) | Circle(58, 25, 10) | Circle(42, 75, 10) |
                     Circle(58, 75, 10);
  add("xray", Icon().Add(Rectangle(11, 7, 78, 86, 14)).Cut(bone.Turned(-45, {50, 50})));

  // Dance and photo.
  const Shape trunk = Path("M34 31 H66 L62 74 H38Z", 5);
  add("body", Icon()
                  .Add(Circle(50, 14, 13) | trunk)
                  .Add(Line("M5 50 C9 96 80 104 88 60", 9) | Path("M88 33 L101 64 L73 61Z", 4)));
  add("hands", Icon()
                   .Add(Circle(50, 37, 13) | Path("M33 56 H67 L65 98 H35Z", 5) |
                        Line("M41 62 L17 49 L23 15 M59 62 L83 49 L77 15", 11))
                   .Add(Arc(23, 22, 18, 6.5f, -82, -28) | Arc(77, 22, 18, 6.5f, 28, 82)));
  add("jump", Icon()
                  .Add(Circle(50, 14, 13) | Path("M37 31 H63 L61 62 H39Z", 4))
                  .Add(Line("M15 21 L42 38 M85 21 L58 38", 10) |
                       Line("M44 57 L25 65 L37 81 M56 57 L75 65 L63 81", 11))
                  .Add(Line("M24 96 H76", 7.5f)));
  add("leg", Icon()
                 .Add(Circle(39, 14, 13) | Path("M25 31 H50 L47 64 H29Z", 4))
                 .Add(Line("M30 39 L7 54 M45 40 L70 25", 10) | Line("M37 60 L34 93", 12) |
                      Line("M42 58 C64 60 78 52 94 43", 12)));
  add("live",
      Icon()
          .Add(Rectangle(15, -2, 70, 104, 15))
          .Cut(Rectangle(23, 9, 54, 78, 6))
          .Add(Circle(50, 48, 23))
          .Cut(Circle(42, 44, 3.6f) | Circle(58, 44, 3.6f) | Line("M41 54 C45 60 55 60 59 54", 4.5f)));
  add("flip", Icon().Add(camera).Cut(Cycle(50, 57, 16.5f, 6.5f)));
  add("picture", Icon()
                     .Add(Rectangle(5, 13, 90, 74, 14))
                     .Cut(Path("M14 76 L40 36 L57 59 L66 48 L86 76Z", 5) | Circle(72, 32, 7)));
  add("album",
      Icon()
          .Pale(Rectangle(28, 8, 68, 58, 12))
          .Cut(Rectangle(4, 24, 76, 64, 14).Grown(5))
          .Add(Rectangle(4, 24, 76, 64, 14))
          .Cut(Path("M13 78 L32 46 L46 62 L54 53 L71 78Z", 4) | Circle(59, 40, 6) | Circle(80, 80, 23))
          .Add(Plus(80, 80, 36, 12, 4)));
  add("shutter", Icon().Add(Circle(50, 50, 45)).Cut(Ring(50, 50, 34, 6.5f)));
  const Shape sparkle =
      Path("M0 -46 C4 -16 16 -4 46 0 C16 4 4 16 0 46 C-4 16 -16 4 -46 0 C-16 -4 -4 -16 0 -46Z").Grown(4);
  add("sparkle", Icon().Add(sparkle.Scaled(0.76f).Moved(39, 56) | sparkle.Scaled(0.38f).Moved(81, 21) |
                            sparkle.Scaled(0.32f).Moved(82, 82)));
  add("friend", Icon().Add(Bust(35, 9, 63)).Add(Plus(83, 44, 32, 10, 4)));
  add("nofriend", Icon().Add(Bust(35, 9, 63)).Add(Rectangle(67, 39, 32, 10, 4)));

  // Stage.
  add("wall",
      Icon()
          .Add(Rectangle(4, 14, 92, 72, 13))
          .Cut(Line("M18 58 C22 34 34 34 38 50 C42 66 52 62 56 38", 8) | Star(74, 62, 13, 5, 0.5f, 2)));
  add("speaker", Icon().Add(Rectangle(21, 3, 58, 94, 14)).Cut(Circle(50, 26, 9) | Ring(50, 64, 15.5f, 9)));
  add("floor", Icon()
                   .Add(Path("M22 26 H78 L99 76 H1Z", 7))
                   .Cut(Star(0, 0, 21, 5, 0.5f, 2.5f).Stretched(1.15f, 0.72f).Moved(50, 53)));
  add("music", Icon()
                   .Add(Path("M30 18 L88 6 V26 L30 38Z", 5) | Rectangle(30, 20, 9.5f, 58, 3) |
                        Rectangle(78.5f, 10, 9.5f, 58, 3))
                   .Add(Ellipse(25, 80, 32, 26).Turned(-15, {25, 80}) |
                        Ellipse(74, 70, 32, 26).Turned(-15, {74, 70})));
  Shape rays;
  for (float angle : {35.0f, 90.0f, 145.0f, 215.0f, 270.0f, 325.0f}) {
    rays = rays | Line("M50 15 V8", 7.5f).Turned(angle, {50, 52});
  }
  add("bodyfx", Icon().Add(Circle(50, 24, 13) | trunk.Moved(0, 11)).Add(rays));
  add("light", Icon()
                   .Add(Rectangle(44, 2, 12, 14, 3) | Path("M34 12 H66 L75 40 H25Z", 6))
                   .Pale(Path("M26 48 H74 L98 96 H2Z", 5)));
  const Shape fan = Bust(25, 26, 40) | Line("M10 62 L5 20 M40 62 L44 12", 8.5f);
  const Shape first = Bust(50, 44, 40);
  add("crowd", Icon().Add(fan | fan.Mirrored(50)).Cut(first.Grown(4.5f)).Add(first));

  // Prizes.
  const Shape star = Star(50, 54, 39.5f, 5, 0.53f).Grown(9);
  add("star", Icon().Add(star).Rim(star.Grown(1) - star.Grown(-5.2f)));
  add("coin", Icon().Add(Circle(50, 50, 45)).PaleCut(Circle(50, 50, 34)).Cut(Star(50, 51, 21, 5, 0.5f, 3)));
  add("heart", Icon().Add(Path("M50 88 C20 66 8 50 8 33 C8 18 19 10 30 10 C39 10 46 15 50 23 C54 15 61 10 70 "
                               "10 C81 10 92 18 92 33 C92 50 80 66 50 88Z")
                              .Grown(2)));
  add("gift",
      Icon()
          .Add(Rectangle(8, 29, 84, 21, 5) | Rectangle(15, 46, 70, 48, 6))
          .Add(Line("M50 27 C40 6 22 6 23 17 C24 25 38 27 50 27 C62 27 76 25 77 17 C78 6 60 6 50 27", 7.5f))
          .Cut(Line("M50 32 V98", 8) | Line("M12 52 H88", 4)));
  add("trophy", Icon()
                    .Add(Path("M25 6 H75 V36 C75 54 64 63 50 63 C36 63 25 54 25 36Z").Grown(2))
                    .Add(Line("M25 17 H8 C8 36 14 46 28 47 M75 17 H92 C92 36 86 46 72 47", 8, 4))
                    .Add(Rectangle(44, 58, 12, 24) | Rectangle(28, 79, 44, 15, 5))
                    .Cut(Star(50, 32, 15, 5, 0.5f, 2)));
  add("crown", Icon()
                   .Add(Path("M8 32 L30 50 L50 18 L70 50 L92 32 L85 86 H15Z", 4) | Circle(8, 29, 7) |
                        Circle(50, 15, 8) | Circle(92, 29, 7))
                   .Cut(Line("M22 74 H78", 6)));
  add("rank",
      Icon()
          .Add(Rectangle(4, 58, 28, 37, 5) | Rectangle(36, 38, 28, 57, 5) | Rectangle(68, 66, 28, 29, 5))
          .Add(Star(50, 17, 17, 5, 0.5f, 2)));
  const Shape features = Circle(38, 62, 4.5f) | Circle(62, 62, 4.5f) | Line("M40 74 C44 80 56 80 60 74", 5);
  add("girlhead", Icon()
                      .Add(Circle(50, 56, 36) | Circle(15, 26, 15) | Circle(85, 26, 15))
                      .Cut(Line("M12 56 C30 50 44 46 50 36 C56 46 70 50 88 56", 5) | features));
  add("boyhead", Icon().Add(Circle(50, 53, 40)).Cut(Line("M6 50 C24 42 66 40 94 50", 5.5f) | features));
  return icons;
}

}  // namespace

void Icon::Draw(Canvas& canvas, Point centre, float size, const Colour& colour, const Colour& holes) const {
  const Point corner = centre - size / 2;
  Canvas icon = canvas.Blank();
  for (const Layer& layer : layers_) {
    const Shape shape = layer.shape.Scaled(size / 100).Moved(corner.x, corner.y);
    switch (layer.tone) {
      case Tone::Solid:
        icon.Paint(shape, colour);
        break;
      case Tone::Pale:
        icon.Paint(shape, colour.Faded(kPale));
        break;
      case Tone::Hole:
      case Tone::Rim:
        icon.Recolour(shape, holes);
        break;
      case Tone::PaleHole:
        icon.Recolour(shape, holes.Faded(kPale));
        break;
    }
  }
  canvas.Lay(icon);
}

void Icon::DrawPlain(Canvas& canvas, float size) const {
  const Colour white = 0xFFFFFF;
  for (const Layer& layer : layers_) {
    const Shape shape = layer.shape.Scaled(size / 100);
    switch (layer.tone) {
      case Tone::Solid:
        canvas.Paint(shape, white);
        break;
      case Tone::Pale:
        canvas.Paint(shape, white.Faded(kPale));
        break;
      case Tone::Hole:
        canvas.Erase(shape);
        break;
      case Tone::Rim:
        break;
      case Tone::PaleHole:
        canvas.Erase(shape, kPale);
        break;
    }
  }
}

const std::vector<NamedIcon>& Icons() {
  static const std::vector<NamedIcon> kIcons = MakeIcons();
  return kIcons;
}

const Icon& FindIcon(std::string_view name) {
  for (const NamedIcon& icon : Icons()) {
    if (icon.name == name) return icon.icon;
  }
  std::fprintf(stderr, "there is no icon \"%.*s\"\n", static_cast<int>(name.size()), name.data());
  std::exit(1);
}

}  // namespace art
