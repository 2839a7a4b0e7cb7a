/*
 * Builds the phone's cards as lists of items, draws them and finds the button under a point.
 * Places are in units from the card's upper left corner, with y growing downwards; drawing
 * multiplies them by Unit() and centres the card on the screen. A touch goes the other way,
 * through FromScreen to ButtonAt. What a card does later lies in the functions it carries: press
 * and cancel give answers, update changes the items as time passes. These get the shown card as an
 * argument or share their state, since the builder's own card is gone by then.
 */
#include "engine/device/PhoneCard.h"

#include <algorithm>
#include <cmath>
#include <system_error>
#include <utility>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Text.h"
#include "engine/device/PhoneNames.h"
#include "engine/device/PhoneWords.h"
#include "engine/view/Overlay.h"
#include "engine/view/Screen.h"
#include "engine/view/Text.h"

namespace engine {
namespace {

using Item = PhoneCard::Item;

constexpr float kScreenHeight = 768, kScreenWidth = 1024, kRise = 24;
// Widths of buttons with words.
constexpr float kButton = 240, kWideButton = 320;
constexpr float kText = 28;  // beginners read nothing smaller
constexpr Colour kInk(0.176f, 0.165f, 0.361f), kSoft(0.467f, 0.451f, 0.624f), kLeaf(0.208f, 0.749f, 0.42f),
    kRed(0.949f, 0.329f, 0.357f), kSun(1, 0.788f, 0.18f), kWhite;

// Pixels for each unit. A narrow screen shows cards smaller.
float Unit() {
  // The tighter direction decides: 1920x1080 gives 1080/768, about 1.41, and 768x1024 gives 0.75.
  return std::min(static_cast<float>(Screen::Height()) / kScreenHeight,
                  static_cast<float>(Screen::Width()) / kScreenWidth);
}

Vector2 ScreenSize() {
  return {Screen::Width(), Screen::Height()};
}

// Three pieces of a picture's width or height. The outer ones keep their size, the middle one stretches; it
// is cut rather than squeezed, which would blur the edges beside it.
struct Pieces {
  float from[3], part[3];  // as fractions of the picture
  float to[3], length[3];  // whole pixels on the screen, or the pieces show seams

  Pieces(float size, float start, float end, float first, float last, float unit) {
    // Ends and corners are rounded first and the middle takes the rest, so the three lengths add
    // up exactly.
    const float left = std::round(start), right = std::round(end);
    const float firstLength = std::round(first * unit), lastLength = std::round(last * unit);
    const float middle = right - left - firstLength - lastLength;
    // Take a picture 560 wide with corners of 58, shown 400 pixels wide at 1.4 pixels a unit. The
    // corners take 81 pixels each, 238 remain, and 170 of the middle's 444 units are shown. A
    // longer middle is stretched from all 444.
    const float shown[] = {first, std::min(size - first - last, middle / unit), last};
    const float begins[] = {0, first, size - last}, places[] = {left, left + firstLength, right - lastLength};
    const float lengths[] = {firstLength, middle, lastLength};
    for (int i = 0; i < 3; ++i) {
      from[i] = begins[i] / size;
      part[i] = shown[i] / size;
      to[i] = places[i];
      length[i] = lengths[i];
    }
  }
};

// "edge" is how wide the corners are; the lower ones are a little higher because of the shadow.
void DrawSliced(const std::string& path, const Rect& place, float edge, float low, float unit) {
  const auto texture = Resources::Load<Texture>(path);
  if (!texture) return;
  // Divided by the density, so that a picture of finer resolution still has the same size in
  // units.
  const Vector2 size = Vector2(texture->Width(), texture->Height()) / texture->Density();
  const Pieces x(size.x, place.x, place.x + place.width, edge, edge, unit);
  const Pieces y(size.y, place.y, place.y + place.height, edge, low, unit);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      // Rows count from the top, but the picture's fractions from its bottom: a top row that is a
      // quarter of the height starts at 0.75.
      Overlay::Picture({x.to[column], y.to[row], x.length[column], y.length[row]}, texture,
                       {x.from[column], 1 - y.from[row] - y.part[row], x.part[column], y.part[row]});
    }
  }
}

Vector2 SizeOf(const std::string& text, float fontSize, float width = 0) {
  return TextLayout(text, {fontSize, width, 0.5f, true}).Size();
}

// The largest size up to "fontSize" in which the text fits into one line.
float Fitting(const std::string& text, float fontSize, float width) {
  // Takes the width as proportional to the size: 250 units at size 34, with room for 196, give 26.
  // Below 12 it does not go, so a very long text may still be too wide.
  const float needed = SizeOf(text, fontSize).x;
  return needed > width ? std::max(12.0f, std::floor(fontSize * width / needed)) : fontSize;
}

Item Words(std::string text, float top, float width, float fontSize, const Colour& colour = kInk) {
  // Measured before the text is moved into the item. The row's height follows the wanted size, so
  // a text made smaller does not shift what lies below.
  const float size = Fitting(text, fontSize, width - 80);
  return {.place = {40, top, width - 80, fontSize * 1.4f},
          .text = std::move(text),
          .fontSize = size,
          .colour = colour};
}

// The pictures of buttons have a margin of 6 for their shadow.
Item Button(const char* colour, float width, Vector2 centre, const std::string& caption,
            std::function<void()> press) {
  constexpr float kMargin = 6, kHeight = 76;
  // The centre and width are those of the face. A button 240 wide gets a place of 252 by 88, and
  // the margin takes touches too.
  return {.place = {centre.x - width / 2 - kMargin, centre.y - kHeight / 2 - kMargin, width + 2 * kMargin,
                    kHeight + 2 * kMargin},
          .picture = std::string("ui/buttons/") + colour + "-160x76",
          .edge = 40,
          .text = caption,
          .fontSize = Fitting(caption, 34, width - 44),
          .colour = kInk,
          .press = std::move(press)};
}

Item RoundButton(const char* picture, Vector2 centre, float size, std::function<void()> press) {
  return {.place = {centre.x - size / 2, centre.y - size / 2, size, size},
          .picture = std::string("ui/buttons/") + picture,
          .press = std::move(press)};
}

Item Icon(const char* name, Vector2 centre, float size, const Colour& colour) {
  // An icon has no press, so touches on it reach the button below.
  return {.place = {centre.x - size / 2, centre.y - size / 2, size, size},
          .picture = std::string("ui/icons/") + name,
          .colour = colour};
}

Rect Scaled(const Rect& place, Vector2 corner, float unit) {
  return {corner.x + place.x * unit, corner.y + place.y * unit, place.width * unit, place.height * unit};
}

void DrawPhoto(const Rect& place, const std::shared_ptr<Texture>& photo) {
  constexpr float kMargin = 0.12f;
  const auto width = static_cast<float>(photo->Width()), height = static_cast<float>(photo->Height());
  // The smaller ratio keeps the photo's proportions. In a tile of 152 by 152, a photo of 300 by
  // 200 is drawn about 116 by 77.
  const float scale = std::min(place.width / width, place.height / height) * (1 - 2 * kMargin);
  const Vector2 centre = place.Centre();
  Overlay::Picture(
      {centre.x - width * scale / 2, centre.y - height * scale / 2, width * scale, height * scale}, photo);
}

void DrawItem(const Item& item, const Rect& place, float unit, float opacity, bool isPressed) {
  // A text has its own colour; the button below it is painted already.
  Overlay::SetColour((item.text.empty() ? item.colour : kWhite) * Colour(1, 1, 1, opacity));
  if (!item.picture.empty()) {
    // Pressed pictures are optional; without one the usual picture stays.
    const bool hasPressed = isPressed && Resources::Load<Texture>(item.picture + "-pressed");
    const std::string path = item.picture + (hasPressed ? "-pressed" : "");
    // An edge of 0 means that the picture is drawn whole, as round buttons and icons are.
    if (item.edge > 0) {
      DrawSliced(path, place, item.edge, item.edge, unit);
    } else {
      Overlay::Picture(place, Resources::Load<Texture>(path));
    }
  }
  Overlay::SetColour({1, 1, 1, opacity});
  if (item.photo) DrawPhoto(place, item.photo);
  // A button's face lies a little above its middle, until it is pressed.
  const float lift = item.picture.starts_with("ui/buttons/") && !isPressed ? 4 * unit : 0;
  if (!item.text.empty())
    Overlay::Text({place.x, place.y, place.width, place.height - lift}, item.text,
                  {std::round(item.fontSize * unit), item.colour});
}

}  // namespace

// Expects a point from FromScreen and gives null where nothing can be pressed. The pointer leads
// into the items, so it is valid only until they are added to or rebuilt.
Item* PhoneCard::ButtonAt(Vector2 point) {
  // Later items lie on top.
  const auto found = std::find_if(items.rbegin(), items.rend(), [point](const Item& item) {
    return item.press && item.place.Contains(point);
  });
  return found == items.rend() ? nullptr : &*found;
}

Vector2 PhoneCard::FromScreen(Vector2 point) const {
  // Screen points count upwards and card points downwards, hence the minus. On a screen of
  // 1024x768, the point (512, 484) lies 100 above the middle and becomes (280, 60) on a card of
  // 560x320.
  const Vector2 fromMiddle = (point - ScreenSize() / 2.0f) / Unit();
  return Vector2(fromMiddle.x, -fromMiddle.y) + size / 2.0f;
}

Vector2 PhoneCard::ToScreen(Vector2 point) const {
  // The exact reverse of FromScreen; the two must change together.
  const Vector2 fromMiddle = (point - size / 2.0f) * Unit();
  return Vector2(fromMiddle.x, -fromMiddle.y) + ScreenSize() / 2.0f;
}

// The pressed item is recognised by its address, so it has to come from this card's own items;
// null stands for none.
void PhoneCard::Draw(float opacity, const Item* pressed) const {
  constexpr float kVeil = 0.6f, kMargin = 10, kEdge = 58, kLow = 68;
  const float unit = Unit();
  const Vector2 screen = ScreenSize();
  Overlay::SetColour(kInk * Colour(1, 1, 1, kVeil * opacity));
  Overlay::Picture({0, 0, screen.x, screen.y}, Texture::White());

  Overlay::SetColour({1, 1, 1, opacity});
  // While the card fades in it rises to its place: at half opacity it is still 12 units too low.
  const Vector2 corner = (screen - size * unit) / 2.0f + Vector2(0, kRise * (1 - opacity) * unit);
  DrawSliced("ui/panels/panel-560x320",
             Scaled({-kMargin, -kMargin, size.x + 2 * kMargin, size.y + 2 * kMargin}, corner, unit), kEdge,
             kLow, unit);
  for (const Item& item : items) {
    DrawItem(item, Scaled(item.place, corner, unit), unit, opacity, &item == pressed);
  }
}

void DrawToast(const std::string& text, float opacity) {
  constexpr float kLongest = 620, kPadding = 40, kFromTop = 4, kEdge = 54, kLow = 62;
  const float unit = Unit();
  const Vector2 screen = ScreenSize();
  const Vector2 words = SizeOf(text, kText, kLongest);
  // A text of 200 by 34 gives a bubble of 280 by 120; the lower limit leaves room for the
  // picture's edges of 54 and 62.
  const Vector2 size =
      Vector2(std::min(words.x, kLongest) + 2 * kPadding, std::max(words.y + kPadding, 120.0f)) * unit;
  const Rect place{(screen.x - size.x) / 2, kFromTop * unit, size.x, size.y};
  Overlay::SetColour({1, 1, 1, opacity});
  DrawSliced("ui/panels/bubble-440x120", place, kEdge, kLow, unit);
  // The text gets 20 units more at each side than was measured, as the rounded font size may make
  // it slightly wider.
  Overlay::Text({place.x + kPadding * unit / 2, place.y, place.width - kPadding * unit, place.height}, text,
                {std::round(kText * unit), kInk});
}

PhoneCard AlertCard(const std::string& title, const std::string& message, const std::string& button,
                    const std::string& other, std::function<void(std::optional<std::string>)> answer) {
  constexpr float kMargin = 40, kGap = 24;
  // If either caption would have to shrink below the smallest readable size, both buttons become
  // wide, so that they still match. The card is then 760 wide instead of 600.
  const bool isTight = std::min(Fitting(button, 34, kButton - 44), Fitting(other, 34, kButton - 44)) < kText;
  const float buttonWidth = isTight ? kWideButton : kButton, width = 2 * buttonWidth + kGap + 2 * 48;
  PhoneCard card{.name = title.empty() ? message : title};
  float y = kMargin;
  if (!title.empty()) {
    card.items.push_back(Words(title, y, width, 40));
    y += 72;
  }
  // Measured with the width it is drawn in, so that the height includes the wrapped lines.
  const float height = SizeOf(message, kText, width - 2 * kMargin).y;
  card.items.push_back({.place = {kMargin, y, width - 2 * kMargin, height},
                        .text = message,
                        .fontSize = kText,
                        .colour = kInk});
  // From here y is the middle of the buttons: 36 units of gap and half of their height of 76.
  y += height + 36 + 38;
  const auto add = [&](const char* colour, float x, const std::string& caption) {
    card.items.push_back(
        Button(colour, buttonWidth, {x, y}, caption, [answer, caption] { answer(caption); }));
  };
  // On a card 600 wide the two centres lie at 168 and 432; a single button stays in the middle at
  // 300.
  const float side = other.empty() ? 0 : (buttonWidth + kGap) / 2;
  if (!other.empty()) add("white", width / 2 - side, other);
  add("sun", width / 2 + side, button);
  card.size = {width, y + 38 + kMargin};
  card.cancel = [answer] { answer(std::nullopt); };
  return card;
}

// Stars that light up one after another show a child how long it takes.
PhoneCard ThankYouCard(std::function<void()> end) {
  // The stars light up after 0.7, 1.4 and 2.1 seconds, which leaves 0.9 seconds with all three
  // lit. A change to one of these times has to keep the last star within kSeconds.
  constexpr float kWidth = 560, kHeight = 330, kSeconds = 3, kStar = 76, kFirst = 0.7f, kEach = 0.7f;
  constexpr float kSpot = 260, kGift = 190, kHopsPerSecond = 1.4f, kHop = 14;
  constexpr Colour kOff(0.855f, 0.839f, 0.925f);
  PhoneCard card{.name = "Thank you!", .size = {kWidth, kHeight}, .seconds = kSeconds, .end = std::move(end)};
  // It stands in the light, over the card's upper edge.
  card.items = {
      {.place = {(kWidth - kSpot) / 2, -kSpot * 0.6f, kSpot, kSpot}, .picture = "ui/panels/spot-teal"},
      {.place = {(kWidth - kGift) / 2, -kGift * 0.62f, kGift, kGift}, .picture = "ui/panels/gift"},
      Words(PhoneWords("Thank you!"), 116, kWidth, 56)};
  // An index rather than a pointer, since the items move in memory when the list grows.
  const std::size_t firstStar = card.items.size();
  const auto place = [](int number) {
    return Vector2(kWidth / 2 + 92 * static_cast<float>(number - 1), 252);
  };
  for (int i = 0; i < 3; ++i) card.items.push_back(Icon("star", place(i), kStar, kOff));
  card.update = [firstStar, place](PhoneCard& shown, float time) {
    // Item 1 is the gift, by its place in the list above. The absolute value turns each half wave
    // into a hop, and the minus sends it upwards.
    shown.items[1].place.y = -kGift * 0.62f - kHop * std::abs(std::sin(time * kHopsPerSecond * 3.14f));
    for (int i = 0; i < 3; ++i) {
      constexpr float kPop = 0.25f;
      const float lit = time - kFirst - kEach * static_cast<float>(i);
      // The later stars light up later still, so there is nothing left to do.
      if (lit < 0) break;
      // A star appears 1.4 times as large and shrinks to its size within a quarter of a second;
      // halfway it is 91 units wide instead of 76.
      const float size = kStar * (1 + 0.4f * std::max(0.0f, 1 - lit / kPop));
      shown.items[firstStar + static_cast<std::size_t>(i)] = Icon("star", place(i), size, kSun);
    }
  };
  return card;
}

PhoneCard ShareCard(const std::string& text, std::shared_ptr<Texture> picture, std::function<void()> open) {
  constexpr float kWidth = 640, kPicture = 300;
  PhoneCard card{.name = "Share"};
  card.items.push_back(Words(PhoneWords("Share"), 32, kWidth, 40));
  float y = 104;
  if (picture) {
    card.items.push_back({.place = {0, y - 24, kWidth, kPicture + 48}, .photo = std::move(picture)});
    // The photo's place reaches 8 units into the text below, but DrawPhoto keeps at least 41 units
    // free at its lower edge.
    y += kPicture + 16;
  }
  const float height = SizeOf(text, kText, kWidth - 80).y;
  card.items.push_back(
      {.place = {40, y, kWidth - 80, height}, .text = text, .fontSize = kText, .colour = kInk});
  y += height + 28 + 38;
  card.items.push_back(Button("sun", kButton, {kWidth / 2, y}, PhoneWords("Open"), std::move(open)));
  // The empty function is needed: ButtonAt passes over items without one.
  card.items.push_back(RoundButton("white-88-close", {kWidth - 10, 10}, 100, [] {}));
  card.cancel = [] {};
  card.size = {kWidth, y + 38 + 32};
  return card;
}

PhoneCard PermissionCard(std::function<bool(const std::string&)> isAllowed,
                         std::function<void(const std::string&, bool)> allow, std::function<void()> closed) {
  constexpr float kWidth = 560, kRow = 96;
  static constexpr struct {
    const char *icon, *words;
    // Two for every row, so that all rows are handled alike; the camera names its one permission
    // twice.
    const char* permissions[2];
  } kRows[] = {{"photo", "Camera", {PhoneNames::kCameraPermission, PhoneNames::kCameraPermission}},
               {"picture", "Pictures", {PhoneNames::kReadPermission, PhoneNames::kWritePermission}}};

  PhoneCard card{.name = "This game may use"};
  card.items.push_back(Words(PhoneWords("This game may use"), 40, kWidth, 40));
  std::vector<std::size_t> ticks;
  float y = 164;
  for (const auto& row : kRows) {
    card.items.push_back({.place = {58, y - 38, 444, 76},
                          .picture = "ui/panels/field-444x76",
                          .text = PhoneWords(row.words),
                          .fontSize = kText,
                          .colour = kInk,
                          .press =
                              [isAllowed, allow, &row] {
                                // A row counts as on only when both permissions are given. If just
                                // one is, a press allows both; the next press takes both away.
                                const bool isOn =
                                    isAllowed(row.permissions[0]) && isAllowed(row.permissions[1]);
                                for (const char* permission : row.permissions) allow(permission, !isOn);
                              },
                          .closes = false});
    card.items.push_back(Icon(row.icon, {106, y}, 52, kSoft));
    // The size before adding is the index that the tick is about to get.
    ticks.push_back(card.items.size());
    card.items.push_back(Icon("yes", {452, y}, 44, kLeaf));
    y += kRow;
  }
  card.update = [isAllowed, ticks](PhoneCard& shown, float /*time*/) {
    for (std::size_t i = 0; i < ticks.size(); ++i) {
      // Asked again at each update, so the tick follows a press without the press touching the
      // items.
      const bool isOn = isAllowed(kRows[i].permissions[0]) && isAllowed(kRows[i].permissions[1]);
      shown.items[ticks[i]].picture = isOn ? "ui/icons/yes" : "ui/icons/close";
      shown.items[ticks[i]].colour = isOn ? kLeaf : kRed;
    }
  };
  card.size = {kWidth, y - 8};
  // The button takes a copy; only the line after it may move the function away.
  card.items.push_back(RoundButton("white-88-close", {kWidth - 10, 10}, 100, closed));
  card.cancel = std::move(closed);
  return card;
}

namespace {

// The state that the gallery's functions share. It is held by shared_ptr, so it lives as long as
// one of them, and turning a page or loading a picture is seen by the next update.
struct Gallery {
  struct Entry {
    std::filesystem::path file;
    std::shared_ptr<Texture> small = {};  // loaded when its page is shown
  };
  std::vector<Entry> entries;
  // Index of the first entry on the page, in steps of kTiles.
  std::size_t first = 0;
  // Starts as true, so that the first update fills the card, which is built without items.
  bool hasChanged = true;
  std::function<void(std::optional<std::string>)> answer;
};

constexpr std::size_t kColumns = 4, kTiles = 8;

std::vector<Gallery::Entry> PicturesIn(const std::filesystem::path& folder) {
  std::vector<std::pair<std::filesystem::file_time_type, std::filesystem::path>> files;
  std::error_code error;
  // With error codes nothing is thrown for the folder: a missing one gives an empty list, and a
  // failure on the way keeps what was found so far.
  for (std::filesystem::directory_iterator at(folder, error), end; !error && at != end; at.increment(error)) {
    const std::string ending = Lower(at->path().extension().string());
    if (ending != ".png" && ending != ".jpg" && ending != ".jpeg") continue;
    std::error_code ignored;
    if (!at->is_regular_file(ignored)) continue;
    files.emplace_back(at->last_write_time(ignored), at->path());
  }
  // Sorting from the back puts the newest picture first.
  std::sort(files.rbegin(), files.rend());
  std::vector<Gallery::Entry> entries;
  for (auto& [time, file] : files) entries.push_back({std::move(file)});
  return entries;
}

// A small copy, as photos of the size of a wall would fill the memory. None when the file is no picture.
std::shared_ptr<Texture> Thumbnail(const std::filesystem::path& file) {
  constexpr int kSize = 160, kSamples = 3;
  const auto bytes = Files::Read(file);
  Texture whole;
  if (!bytes || !whole.Decode(*bytes)) return nullptr;
  // A photo of 4000x3000 becomes 160x120. The limit of 1 keeps small pictures as they are.
  const float scale =
      std::min(1.0f, static_cast<float>(kSize) / static_cast<float>(std::max(whole.Width(), whole.Height())));
  // A very narrow picture would otherwise round down to no pixels: 10 rows at a scale of 0.04 give
  // 0.
  const int width = std::max(1, static_cast<int>(static_cast<float>(whole.Width()) * scale));
  const int height = std::max(1, static_cast<int>(static_cast<float>(whole.Height()) * scale));
  auto thumbnail = std::make_shared<Texture>(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      Colour sum(0, 0, 0, 0);
      // Averages nine points, three by three, spread evenly over the area that the small pixel
      // covers. A single point would make fine patterns flicker into noise.
      for (int i = 0; i < kSamples * kSamples; ++i) {
        const float part = 1.0f / kSamples;
        const float u = static_cast<float>(x) + (static_cast<float>(i % kSamples) + 0.5f) * part;
        const float v = static_cast<float>(y) + (static_cast<float>(i / kSamples) + 0.5f) * part;
        sum = sum + whole.Sample(u / static_cast<float>(width), v / static_cast<float>(height));
      }
      thumbnail->SetPixel(x, y, sum * (1.0f / (kSamples * kSamples)));
    }
  }
  thumbnail->Upload();
  return thumbnail;
}

void FillGallery(PhoneCard& card, const std::shared_ptr<Gallery>& gallery) {
  const float width = card.size.x, height = card.size.y;
  card.items.clear();
  card.items.push_back(Words(PhoneWords("Choose a picture"), 32, width, 40));
  if (gallery->entries.empty()) {
    card.items.push_back(Icon("picture", {width / 2, height / 2 - 20}, 120, kSoft));
    card.items.push_back(Words(PhoneWords("No pictures yet"), height / 2 + 80, width, kText, kSoft));
  }
  for (std::size_t i = 0; i < kTiles && gallery->first + i < gallery->entries.size(); ++i) {
    const Gallery::Entry& entry = gallery->entries[gallery->first + i];
    const auto column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
    // On a card 800 wide the columns start at 96, 248, 400 and 552, and the rows at 118 and 280.
    // The press holds a copy of the path, since LoadOne may erase entries while the tile is shown.
    card.items.push_back({.place = {(width - 4 * 152) / 2 + column * 152, 118 + row * 162, 152, 152},
                          .picture = "ui/panels/tile",
                          .photo = entry.small,
                          .press = [gallery, file = entry.file] { gallery->answer(file.string()); }});
  }
  const auto turn = [&](const char* picture, float x, float size, std::size_t to) {
    // Only notes the new page. Rebuilding the items right here would destroy this function while
    // it runs, so that is left to the next update.
    Item button = RoundButton(picture, {x, height / 2}, size, [gallery, to] {
      gallery->first = to;
      gallery->hasChanged = true;
    });
    button.closes = false;
    card.items.push_back(std::move(button));
  };
  // The first index is a multiple of kTiles, so the subtraction cannot fall below 0.
  if (gallery->first > 0) turn("white-96-back", 0, 108, gallery->first - kTiles);
  if (gallery->first + kTiles < gallery->entries.size())
    turn("sun-104-next", width, 116, gallery->first + kTiles);
  card.items.push_back(
      RoundButton("white-88-close", {width - 10, 10}, 100, [gallery] { gallery->answer(std::nullopt); }));
}

// One picture a frame: large photos take a while.
void LoadOne(const std::shared_ptr<Gallery>& gallery) {
  auto& entries = gallery->entries;
  const std::size_t end = std::min(gallery->first + kTiles, entries.size());
  for (std::size_t i = gallery->first; i < end; ++i) {
    if (entries[i].small) continue;
    entries[i].small = Thumbnail(entries[i].file);
    // A file that cannot be decoded disappears, and the entries after it move up; the next update
    // goes on from there.
    if (!entries[i].small) entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(i));
    // That may have been all that the last page had.
    if (gallery->first > 0 && gallery->first >= entries.size()) gallery->first -= kTiles;
    gallery->hasChanged = true;
    return;
  }
}

}  // namespace

PhoneCard GalleryCard(const std::filesystem::path& folder,
                      std::function<void(std::optional<std::string>)> answer) {
  auto gallery = std::make_shared<Gallery>();
  gallery->entries = PicturesIn(folder);
  gallery->answer = std::move(answer);
  PhoneCard card{.name = "Choose a picture", .size = {800, 480}};
  card.cancel = [gallery] { gallery->answer(std::nullopt); };
  card.update = [gallery](PhoneCard& shown, float /*time*/) {
    // Filling comes before loading, so the tiles appear at once and empty. Each loaded picture
    // sets the mark again and is shown by the following update.
    if (std::exchange(gallery->hasChanged, false)) FillGallery(shown, gallery);
    LoadOne(gallery);
  };
  return card;
}

}  // namespace engine
