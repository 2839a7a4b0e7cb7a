#include "content/art/pictures/Album.h"
#include "content/art/pictures/Letters.h"
#include "content/art/pictures/Palette.h"

namespace art {
namespace {

// The ink goes on downwards, as if the letters were thick.
void PaintInkRim(Canvas& canvas, const Shape& word, float width) {
  for (float low : {0.0f, 2.5f, 5.0f, 7.5f, 10.0f}) canvas.Paint(word.Grown(width).Moved(0, low), kInk);
}

// Letters have a lip like buttons, and light falls on them from the upper left.
void PaintLetters(Canvas& canvas, const Shape& word, const Colour& face, const Colour& lip,
                  const Colour& gleam) {
  canvas.Paint(word, lip);
  canvas.Paint(word & word.Moved(-1.5f, -5), face);
  const Shape inner = word.Grown(-7);
  canvas.Paint(inner - inner.Moved(3, 4), gleam);
}

void PaintRimmed(Canvas& canvas, const Shape& word, const Colour& rim, float width) {
  canvas.Paint(word.Grown(width), rim);
  PaintLetters(canvas, word, kWhite, Mix(kWhite, rim, 0.3f), {});
}

void DrawTitle(Canvas& canvas) {
  const Letters letters(kTitleFont);
  const Shape first = Centred(letters.Word("Dress", 122, 13, 1), 272, 148);
  const Shape second = Centred(letters.Word("& Dance", 95, 11, 0), 272, 299);
  PaintInkRim(canvas, first, 20);
  PaintInkRim(canvas, second, 20);
  PaintRimmed(canvas, first, kGirls, 9);
  PaintLetters(canvas, second, kSun.face, kSun.lip, kWhite.Faded(0.7f));
}

void DrawChineseTitle(Canvas& canvas) {
  const Letters letters("/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 2);
  // This typeface has no round sister, so its letters are made plump.
  const Shape first = Centred(letters.Word("换装", 96, 8, 6), 272, 138).Grown(5);
  const Shape second = Centred(letters.Word("热舞派对", 68, 8, 4), 272, 276).Grown(4);
  PaintInkRim(canvas, first, 20);
  PaintInkRim(canvas, second, 20);
  PaintRimmed(canvas, first, kGirls, 9);
  PaintLetters(canvas, second, kSun.face, kSun.lip, kWhite.Faded(0.7f));
}

}  // namespace

void AddWords(Album& album) {
  album.Add("ui/title/title", {544, 344}, "the game's name", DrawTitle);
  album.Add("ui/title/title-zh", {544, 344}, "the game's name in Chinese", DrawChineseTitle);

  struct Word {
    std::string_view path, text;
    Colour rim;
    int width;
  };
  for (const Word& word :
       {Word{"ui/title/v", "V", kRed.face, 176}, Word{"ui/title/s", "S", kRed.face, 176},
        Word{"ui/title/3", "3", kGirls, 176}, Word{"ui/title/2", "2", kBoys, 176},
        Word{"ui/title/1", "1", kLeaf.face, 176}, Word{"ui/title/go", "GO!", kRed.face, 420}}) {
    album.Add(std::string(word.path), {word.width, 200}, "announcement", [word](Canvas& canvas) {
      const Shape shape =
          Centred(Letters(kTitleFont).Word(word.text, 130, 0, 2), static_cast<float>(word.width) / 2, 160);
      PaintInkRim(canvas, shape, 22);
      PaintRimmed(canvas, shape, word.rim, 12);
    });
  }
}

}  // namespace art
