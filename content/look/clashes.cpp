// Finds clothes that do not fit over each other:
//
//   look-clashes PICTURE.png girl
//   look-clashes PICTURE.png boy 24
//
// The doll wears its whole wardrobe, each thing with each other that it can be worn with, standing and
// dancing, seen from all sides. Where something shows through as a speck in the middle of what covers it,
// that pair is listed with the size of the speck; the picture shows the worst ones (12, or as many as asked
// for), the largest first, from the top left.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoAssetControl.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "content/look/Program.h"
#include "engine/view/Camera.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/modules/MivoRoot.h"
#include "studio/pictures/CameraShot.h"

using namespace engine;
using namespace Tamsel;

namespace {

constexpr int kWidth = 384, kHeight = 512, kCell = 256;
constexpr float kViewHeight = 1.5f, kDistance = 10;
// A larger patch is a neckline or a bare knee, not a hole.
constexpr int kLargestSpeck = 160, kSmallestSpeck = 3;

struct View {
  const char* clip;
  float part;  // of the clip
  float turn;
};
constexpr View kViews[] = {{"com_standby", 0, 0},   {"com_standby", 0, 180}, {"com_standby", 0.5f, 60},
                           {"dance_02", 0.2f, 0},   {"dance_02", 0.5f, 60},  {"dance_04", 0.5f, 200},
                           {"dance_05", 0.7f, -60}, {"dance_07", 0.4f, 20},  {"match_win_pose01", 0.9f, 0}};

struct Clash {
  int size = 0;
  Vector2 place{0};  // in pixels of the view
  View view{};
  std::vector<std::string> outfit;
};
// By what shows through, and what it shows through.
using Clashes = std::map<std::pair<std::string, std::string>, Clash>;

using Outfit = std::vector<std::string>;

// Outfits in which each thing meets each other that it can be worn with, and not many more than that takes.
std::vector<Outfit> AllOutfits(const std::string& doll) {
  const auto config = MivoRoot::GetInstance<MivoAssetControl>()->ConfigHolder();
  ListOf<MivoDressItemHolder> things;
  for (const char* kind : {"top", "bottom", "shoes", "outfitter", "hat", "hair", "glasses", "accessory",
                           "bracelet", "beards", "moustache"}) {
    const auto category = config->GetCategoryHolder(doll + "_" + kind);
    if (!category) continue;
    for (const auto& item : category->itemHolders) {
      // Other colours of a thing have its shape; they are numbered a second time.
      const bool isColour = std::ranges::count(item->id, '_') > 2;
      if (!isColour || item->id.ends_with("_001")) things.push_back(item);
    }
  }
  const auto goTogether = [&](std::size_t a, std::size_t b) {
    return !things[a]->IsCoverLayerConflicted(things[b]->CoverLayer());
  };
  std::set<std::pair<std::size_t, std::size_t>> strangers;
  for (std::size_t b = 0; b < things.size(); ++b)
    for (std::size_t a = 0; a < b; ++a)
      if (goTogether(a, b)) strangers.emplace(a, b);

  std::vector<Outfit> outfits;
  while (!strangers.empty()) {
    std::vector<std::size_t> worn = {strangers.begin()->first, strangers.begin()->second};
    while (true) {  // whoever meets most others for the first time comes, too
      std::size_t next = 0;
      std::ptrdiff_t most = 0;
      for (std::size_t i = 0; i < things.size(); ++i) {
        if (!std::ranges::all_of(worn, [&](std::size_t other) { return goTogether(i, other); })) continue;
        const auto count = std::ranges::count_if(
            worn, [&](std::size_t other) { return strangers.contains(std::minmax(i, other)); });
        if (count > most) next = i, most = count;
      }
      if (most == 0) break;
      worn.push_back(next);
    }
    Outfit outfit;
    for (const std::size_t a : worn) {
      outfit.push_back(things[a]->id);
      for (const std::size_t b : worn) strangers.erase({a, b});
    }
    outfits.push_back(std::move(outfit));
  }
  return outfits;
}

Ref<MivoRoleEntity> Dress(const std::string& doll, const Outfit& outfit) {
  const bool isGirl = doll == "girl";
  const auto role = MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole(isGirl ? "Mivo" : "Vade", "Look",
                                                                             nullptr, false);
  role->Dress()->AddDressItem(outfit);
  Game::GameCreateRoleTool::FitClothes(*role, isGirl ? Game::GameRoleID::Mivo : Game::GameRoleID::Vade);
  role->Animation()->SetAnimatorController("Animator/character_base");
  return role;
}

std::vector<Colour32> Shoot(const MivoRoleEntity& role, const View& view, Camera& camera) {
  const auto& animator = const_cast<MivoRoleEntity&>(role).Animation()->animator();
  animator->Play(view.clip, view.part);
  animator->Advance(0);
  role.Host().Transform().SetAngles({0, view.turn, 0});
  const CameraShot shot(kWidth, kHeight);
  shot.Take(camera);
  return shot.Read({0, 0, kWidth, kHeight}, TextureFormat::Rgba32)->Pixels();
}

// Everything that is worn in a colour of its own, flat, so that the picture tells what is seen where.
std::vector<std::string> PaintFlat(const MivoRoleEntity& role) {
  std::vector<std::string> ids = {""};
  for (const auto& item : role.Dress()->GetAllDressItems()) {
    const auto flat = std::make_shared<Material>("CUSTOM/Toon/Transparent_Cutout");
    flat->SetColour(Colour(Colour32{static_cast<std::uint8_t>(ids.size() * 10), 0, 0, 255}));
    for (const auto& renderer : item->ItemRenderers) {
      renderer->SetMaterials(Renderer::MaterialList(renderer->Materials().size(), flat));
    }
    ids.push_back(item->ItemHolder->id);
  }
  return ids;
}

// Which thing is seen at a pixel of a picture in flat colours.
std::size_t WhatIsAt(const std::vector<Colour32>& picture, std::size_t pixel) {
  return static_cast<std::size_t>((picture[pixel].r + 5) / 10);
}

// What is seen through an open coat is no fault: there no cloth of the coat lies right behind the thing.
bool IsCovered(const MivoRoleEntity& role, std::size_t own, std::size_t outer,
               const std::vector<std::size_t>& patch, const View& view, Camera& camera) {
  constexpr float kBehind = 0.006f;
  const float far = camera.Far();
  const auto isSeen = [&](std::size_t what, float distance) {
    camera.SetFar(distance);
    const auto picture = Shoot(role, view, camera);
    camera.SetFar(far);
    const auto count = std::ranges::count_if(patch, [&](auto at) { return WhatIsAt(picture, at) == what; });
    return 2 * static_cast<std::size_t>(count) > patch.size();
  };
  float near = kDistance - 0.5f, beyond = kDistance + 0.5f;
  while (beyond - near > 0.002f) {
    const float middle = (near + beyond) / 2;
    (isSeen(own, middle) ? beyond : near) = middle;
  }
  const auto show = [&](bool isShown) {
    for (const auto& renderer : role.Dress()->GetAllDressItems()[own - 1]->ItemRenderers)
      renderer->Host().SetActive(isShown);
  };
  show(false);
  const bool isCovered = isSeen(outer, beyond + kBehind);
  show(true);
  return isCovered;
}

// Specks of one thing that lie in the middle of another.
void FindSpecks(const MivoRoleEntity& role, const std::vector<std::string>& ids, const View& view,
                const Outfit& outfit, Camera& camera, Clashes& clashes) {
  const auto picture = Shoot(role, view, camera);
  std::vector<bool> isSeen(picture.size());
  const auto what = [&](std::size_t i) { return WhatIsAt(picture, i); };
  for (std::size_t start = 0; start < picture.size(); ++start) {
    if (isSeen[start] || what(start) == 0) continue;
    const std::size_t own = what(start);
    std::vector<std::size_t> patch = {start};
    isSeen[start] = true;
    std::size_t around = own;
    bool isInside = true;
    Vector2 middle(0);
    for (std::size_t next = 0; next < patch.size(); ++next) {
      const int x = static_cast<int>(patch[next] % kWidth), y = static_cast<int>(patch[next] / kWidth);
      middle += Vector2(x, y);
      for (const auto& [dx, dy] : {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
        const int nx = x + dx, ny = y + dy;
        if (nx < 0 || ny < 0 || nx >= kWidth || ny >= kHeight) {
          isInside = false;
          continue;
        }
        const auto neighbour = static_cast<std::size_t>(ny * kWidth + nx);
        if (what(neighbour) == own) {
          if (!isSeen[neighbour]) patch.push_back(neighbour);
          isSeen[neighbour] = true;
        } else if (around == own) {
          around = what(neighbour);
        } else if (around != what(neighbour)) {
          isInside = false;
        }
      }
    }
    const int size = static_cast<int>(patch.size());
    if (!isInside || around == 0 || around >= ids.size() || size < kSmallestSpeck || size > kLargestSpeck)
      continue;
    // Foreheads show between strands of hair, and buttons of a coat lie on it.
    const std::string &inner = ids[own], &outer = ids[around];
    if (outer.find("_hair_") != std::string::npos || outer.find("_head") != std::string::npos) continue;
    const auto known = clashes.find({inner, outer});
    if (known != clashes.end() && known->second.size >= size) continue;
    if (!IsCovered(role, own, around, patch, view, camera)) continue;
    Clash& clash = clashes[{inner, outer}];
    clash = {size, middle / static_cast<float>(size), view, outfit};
  }
}

// The surroundings of a speck, twice as large as they were searched.
void ShowClash(const std::string& doll, const Clash& clash, Camera& camera, Texture& all, int x, int y) {
  const auto role = Dress(doll, clash.outfit);
  Transform& eye = camera.Host().Transform();
  const Vector3 place = eye.Position();
  const float pixel = kViewHeight / kHeight;
  // The camera looks back, so its right is where x falls.
  eye.SetPosition(
      place + Vector3(-(clash.place.x - kWidth / 2.0f) * pixel, (clash.place.y - kHeight / 2.0f) * pixel, 0));
  camera.SetSize(kViewHeight / 6);
  const auto pixels = Shoot(*role, clash.view, camera);
  for (int row = 0; row < kCell; ++row) {
    const auto first = pixels.begin() + (row + (kHeight - kCell) / 2) * kWidth + (kWidth - kCell) / 2;
    all.SetPixels(x, y + row, kCell, 1, std::vector<Colour32>(first, first + kCell));
  }
  eye.SetPosition(place);
  camera.SetSize(kViewHeight / 2);
  DestroyNow(role->Host());
}

bool Save(const std::string& file, const std::string& doll, int count) {
  const auto camera = Camera::Main();
  camera->SetOrthographic(true);
  camera->SetSize(kViewHeight / 2);
  camera->SetClearColour({0, 0, 0, 1});
  camera->Host().Transform().SetPosition({0, kViewHeight / 2 - 0.05f, kDistance});
  camera->Host().Transform().SetAngles({0, 180, 0});

  Clashes clashes;
  for (const Outfit& outfit : AllOutfits(doll)) {
    const auto role = Dress(doll, outfit);
    const auto ids = PaintFlat(*role);
    for (const View& view : kViews) FindSpecks(*role, ids, view, outfit, *camera, clashes);
    DestroyNow(role->Host());
  }

  std::vector<const Clashes::value_type*> worst;
  for (const auto& clash : clashes) worst.push_back(&clash);
  std::ranges::sort(worst, std::greater(), [](const auto* clash) { return clash->second.size; });
  for (const auto* clash : worst) {
    const View& view = clash->second.view;
    std::printf("%4d  %-26s through %-26s %s at %.1f, turned by %.0f\n", clash->second.size,
                clash->first.first.c_str(), clash->first.second.c_str(), view.clip, view.part, view.turn);
  }
  worst.resize(std::min(worst.size(), static_cast<std::size_t>(count)));
  if (worst.empty()) return true;

  constexpr int kColumns = 6;
  const int rows = (static_cast<int>(worst.size()) + kColumns - 1) / kColumns;
  Texture all(kColumns * kCell, rows * kCell);
  camera->SetClearColour({0.75f, 0.86f, 0.9f, 1});
  for (std::size_t i = 0; i < worst.size(); ++i) {
    const int column = static_cast<int>(i) % kColumns, row = static_cast<int>(i) / kColumns;
    ShowClash(doll, worst[i]->second, *camera, all, column * kCell, (rows - 1 - row) * kCell);
  }
  return Files::Write(file, all.EncodePng());
}

}  // namespace

int main(int count, char** arguments) {
  const std::string doll = count > 2 ? arguments[2] : "";
  if (doll != "girl" && doll != "boy") {
    std::fprintf(stderr, "usage: look-clashes PICTURE.png girl|boy [COUNT]\n");
    return 2;
  }
  LookProgram program(64, 64);
  if (!program.Start()) {
    std::fprintf(stderr, "the game does not start\n");
    return 1;
  }
  return Save(arguments[1], doll, count > 3 ? std::max(1, std::atoi(arguments[3])) : 12) ? 0 : 1;
}
