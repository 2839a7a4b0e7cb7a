// Draws every picture of the interface.
#include <cstdio>

#include "content/art/pictures/Album.h"

int main(int count, char** arguments) {
  if (count != 2 || *arguments[1] == '-') {
    std::fprintf(stderr, "usage: art-pictures <folder>\n");
    return 1;
  }
  art::Album album;
  art::AddIcons(album);
  art::AddButtons(album);
  art::AddPanels(album);
  art::AddPopups(album);
  art::AddProgress(album);
  art::AddEffects(album);
  art::AddWords(album);
  art::AddBackgrounds(album);
  art::AddSalon(album);
  art::AddBath(album);
  art::AddPhotos(album);
  art::AddClub(album);
  art::AddNamed(album);
  art::AddStage(album);
  art::AddMakeup(album);
  art::AddBattle(album);
  art::AddTools(album);
  const std::filesystem::path resources = std::filesystem::path(arguments[1]) / "resources";
  album.Write(resources);
  art::WriteStage(resources);
  art::WriteFlags(resources);
  art::WriteSparks(resources);
}
