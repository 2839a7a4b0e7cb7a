// Makes the two dolls and their wardrobe below the folder that it is given.
#include <cstdio>

#include "content/art/common/Files.h"
#include "content/art/dolls/Cards.h"
#include "content/art/dolls/Care.h"
#include "content/art/dolls/Catalogue.h"
#include "content/art/dolls/Doll.h"
#include "content/art/dolls/Makeup.h"
#include "content/art/dolls/Portraits.h"
#include "content/art/dolls/Props.h"
#include "content/art/dolls/Rooms.h"
#include "content/art/dolls/Wardrobe.h"

int main(int count, char** arguments) {
  if (count != 2 || *arguments[1] == '-') {
    std::fprintf(stderr, "usage: art-dolls <folder>\n");
    return 1;
  }
  const art::Package package(arguments[1]);
  art::WriteCatalogue(package);
  art::MakeShadow(package);
  const art::Body girl(art::Doll::Girl), boy(art::Doll::Boy);
  std::vector<std::function<void()>> work = art::MakeProps(package);
  for (std::function<void()>& item : art::MakeSalon(package)) work.push_back(std::move(item));
  for (std::function<void()>& item : art::MakeBath(package)) work.push_back(std::move(item));
  for (std::function<void()>& item : art::MakeClinic(package)) work.push_back(std::move(item));
  for (std::function<void()>& item : art::MakeCare(package, girl, boy)) work.push_back(std::move(item));
  art::MakeupWork makeup = art::MakeMakeup(package, girl, boy);
  for (std::function<void()>& item : makeup.textures) work.push_back(std::move(item));
  std::vector<std::function<void()>> clothes;
  for (const art::Body* body : {&girl, &boy}) {
    work.insert(work.begin(), [&package, body] { art::MakeDoll(package, *body); });
    for (std::function<void()>& item : art::MakeWardrobe(package, *body)) clothes.push_back(std::move(item));
  }
  auto run = [](const std::vector<std::function<void()>>& all) {
    art::Parallel(static_cast<int>(all.size()), [&](int i) { all[static_cast<std::size_t>(i)](); });
  };
  run(work);
  run(clothes);
  run(makeup.icons);
  run(art::MakePortraits(package, girl, boy));
  run(art::MakeCards(package, girl, boy));
}
