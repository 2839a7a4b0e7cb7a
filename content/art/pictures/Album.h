// The list of all pictures. Each part of the program adds its own; then all are drawn at once.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "content/art/pictures/Canvas.h"

namespace art {

class Album {
 public:
  struct Size {
    int width, height;  // of the piece
    int marginX = 0, marginY = marginX;
  };
  // `path` is the resource's own, such as "ui/icons/star"; `use` is one line for those who build screens.
  void Add(std::string path, Size size, std::string use, std::function<void(Canvas&)> draw);

  // Writes them below the folder, with a table of them all as "ui/pictures.csv".
  void Write(const std::filesystem::path& resources) const;

 private:
  struct Entry {
    std::string path;
    Size size;
    std::string use;
    std::function<void(Canvas&)> draw;
  };
  std::vector<Entry> entries_;
};

void AddIcons(Album& album);
void AddButtons(Album& album);
void AddPanels(Album& album);
void AddPopups(Album& album);
void AddProgress(Album& album);
void AddEffects(Album& album);
void AddWords(Album& album);
void AddBackgrounds(Album& album);
void AddSalon(Album& album);
void AddBath(Album& album);
void AddPhotos(Album& album);
void AddClub(Album& album);
void AddNamed(Album& album);  // what scenes ask for by names of their own
void AddStage(Album& album);
void AddMakeup(Album& album);
void AddBattle(Album& album);
void AddTools(Album& album);

// The flags of all countries, by their codes: "Flags/us".
void WriteFlags(const std::filesystem::path& resources);

// Showers of particles, and beams of light.
void WriteSparks(const std::filesystem::path& resources);

// The stage of the contest as models, which show pictures of the album.
void WriteStage(const std::filesystem::path& resources);

}  // namespace art
