// What the phone shows over the game: a card with words, pictures and buttons. Points and sizes count from
// the card's upper left corner, in units of which the screen is 768 high.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/view/Texture.h"

namespace engine {

struct PhoneCard {
  struct Item {
    Rect place;
    std::string picture = {};  // a resource that fills the place
    float edge = 0;            // of a picture whose middle alone stretches
    std::string text = {};     // in its middle
    float fontSize = 34;
    Colour colour = {};                   // of the text, or of an icon without one
    std::shared_ptr<Texture> photo = {};  // shown whole, with a margin, over the picture
    std::function<void()> press = {};     // makes it a button
    bool closes = true;                   // the card, when it is pressed
  };

  std::string name = {};  // what it is about, for tests
  Vector2 size{0};
  std::vector<Item> items = {};
  // The back key; without it only buttons and time close the card.
  std::function<void()> cancel = {};
  // Closes by itself after so many seconds, and then calls this.
  float seconds = 0;
  std::function<void()> end = {};
  // Once a frame, for cards that go on changing, with the seconds for which the player has seen it.
  std::function<void(PhoneCard&, float time)> update = {};

  // None beside the buttons.
  Item* ButtonAt(Vector2 point);
  // Between points of the screen, from its lower left corner, and the card.
  Vector2 FromScreen(Vector2 point) const;
  Vector2 ToScreen(Vector2 point) const;

  // Inside an overlay handler: the card in the middle of the screen, over a veil that hides the game.
  // "pressed" may be none.
  void Draw(float opacity, const Item* pressed) const;
};

// A few words at the upper edge, where they hide the least of a photo.
void DrawToast(const std::string& text, float opacity);

// The answers are the caption of the pressed button, or none when it was cancelled.
PhoneCard AlertCard(const std::string& title, const std::string& message, const std::string& button,
                    const std::string& other, std::function<void(std::optional<std::string>)> answer);
// Stands for a video and says thank you for watching it.
PhoneCard ThankYouCard(std::function<void()> end);
// Switches for what the game may do. "isAllowed" and "allow" take names of permissions.
PhoneCard PermissionCard(std::function<bool(const std::string&)> isAllowed,
                         std::function<void(const std::string&, bool)> allow, std::function<void()> closed);
// What the game wants to pass on; "open" hands it to the program that the player has for it. The picture may
// be none.
PhoneCard ShareCard(const std::string& text, std::shared_ptr<Texture> picture, std::function<void()> open);
// The pictures in a folder, the latest first; the answer is the chosen file or none.
PhoneCard GalleryCard(const std::filesystem::path& folder,
                      std::function<void(std::optional<std::string>)> answer);

}  // namespace engine
