#include "content/art/dolls/Catalogue.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <map>

#include "content/art/dolls/Wardrobe.h"

namespace art {
namespace {

struct Item {
  std::string id;
  std::string covers{};  // where it differs from its category
  std::string model{};   // the item whose model this one shares; else its own
};

// What is worn first. An item of a main category is never taken off without another one in its place.
struct Category {
  const char* name;
  const char* covers;
  bool isMain;
  std::vector<Item> items;
};

template <class Style>
std::vector<std::string> IdsOf(const Style& style) {
  if constexpr (requires { style.colours.size(); }) {
    std::vector<std::string> ids;
    for (std::size_t i = 0; i < style.colours.size(); ++i)
      ids.push_back(fmt::format("{}_{:03}", style.id, i + 1));
    return ids;
  } else {
    return {style.id};
  }
}

std::vector<Category> CategoriesOf(Doll doll) {
  const Wardrobe& wardrobe = WardrobeOf(doll);
  std::vector<Category> categories = {
      {"hair", "Head_Hair", true, {}},         {"top", "Top_Underwear", true, {}},
      {"bottom", "Bottom_Pants", true, {}},    {"shoes", "Bottom_Shoes", true, {}},
      {"outfitter", "Top_Coat", false, {}},    {"hat", "Head_Hat", false, {}},
      {"glasses", "Head_Glasses", false, {}},  {"accessory", "Top_Necklace", false, {}},
      {"bracelet", "Top_Bracelet", false, {}}, {"beards", "Beard", false, {}},
      {"moustache", "Moustache", false, {}},
  };
  // "girl_top_001_001" belongs to "top".
  auto add = [&](const std::string& id, std::string covers) {
    const std::size_t start = id.find('_') + 1;
    const std::string name = id.substr(start, id.find('_', start) - start);
    for (Category& category : categories)
      if (category.name == name) category.items.push_back({id, std::move(covers)});
  };
  auto addAll = [&](const auto& styles, const char* covers = "") {
    for (const auto& style : styles)
      for (const std::string& id : IdsOf(style)) add(id, covers);
  };
  addAll(wardrobe.hair);
  for (const TopStyle& style : wardrobe.tops)
    for (const std::string& id : IdsOf(style)) add(id, IsDress(style) ? "Top_Underwear,Bottom_Pants" : "");
  addAll(wardrobe.bottoms), addAll(wardrobe.shoes), addAll(wardrobe.hats), addAll(wardrobe.glasses);
  addAll(wardrobe.necklaces), addAll(wardrobe.beards);
  // A doll wears one accessory of each kind. What sits on the hair takes the place of a hat.
  addAll(wardrobe.earrings, "Head_Earring"), addAll(wardrobe.bracelets, "Top_Bracelet");
  for (const HeadbandStyle& style : wardrobe.headbands)
    add(style.id, style.kind == Headdress::Headphones ? "Head_Hat,Head_Earring" : "Head_Hat");
  for (Category& category : categories)
    if (category.name == std::string_view("accessory")) std::ranges::sort(category.items, {}, &Item::id);
  std::erase_if(categories, [](const Category& category) { return category.items.empty(); });
  if (doll == Doll::Boy) {
    for (Category& category : categories)
      if (category.name == std::string_view("bottom")) category.items.push_back({kCrewShorts, "", kShorts});
  }
  return categories;
}

std::string ItemText(Doll doll, const Item& item, bool isPainted) {
  const std::string model = item.model.empty() ? item.id : item.model, path = RolePath(doll, model);
  std::string text = fmt::format(R"({{"id":"{}",)", item.id);
  if (!item.covers.empty()) text += fmt::format(R"("coverLayerId":"{}",)", item.covers);
  text += fmt::format(R"("modelHolders":[{{"assetPath":"{}.model")", path);
  // Sleeves are a part of their own. What has fewer parts takes fewer materials.
  const std::string material = fmt::format(R"({{"assetPath":"{}.mat"}})", path);
  if (isPainted) text += fmt::format(R"(,"materialHolders":[{0},{0}],"trimMaterials":true)", material);
  text += "}]";
  if (isPainted) text += fmt::format(R"(,"spriteHolders":[{{"assetPath":"role/icon/{}.png"}}])", model);
  return text + "}";
}

std::string CategoryText(Doll doll, const std::string& id, const Category& category, bool isPainted) {
  std::vector<std::string> items;
  for (const Item& item : category.items) items.push_back(ItemText(doll, item, isPainted));
  return fmt::format("{{\"id\":\"{}\",\"coverLayerId\":\"{}\",\"isMain\":{},\"itemHolders\":[\n  {}]}}\n", id,
                     category.covers, category.isMain, fmt::join(items, ",\n  "));
}

constexpr std::string_view kRoot = "asset_config/";

class Catalogue {
 public:
  explicit Catalogue(const Package& package) : package_(package) {}

  void Write() {
    // One category for both, as a character is looked up by its skeleton alone.
    std::string bones = R"({"id":"bone","coverLayerId":"","isMain":false,"itemHolders":[)";
    bones += "\n  " + ItemText(Doll::Girl, {"player"}, false) + ",\n  " +
             ItemText(Doll::Boy, {"player01"}, false) + "]}\n";
    Save("category", "bone", bones);
    for (const Doll doll : {Doll::Girl, Doll::Boy}) {
      const std::string who = doll == Doll::Girl ? "girl" : "boy";
      const Category head = {
          "head", "Head_Skin,Head_Eyeball,Head_Eyebrow,Head_Eyelash", true, {{who + "_head"}}};
      const Category body = {"body", "Body", true, {{who + "_body"}}};
      for (const Category& category : {head, body})
        Save("category", who + "_" + category.name,
             CategoryText(doll, who + "_" + category.name, category, false));
      // Care has its own things, over which scenes decide. They cover nothing, so nothing is taken off for
      // them.
      const Category care = {
          "care", "", false,
          doll == Doll::Girl ? std::vector<Item>{{"towel_001"}, {"hospital_gown", "", "girl_gown_001_001"}}
                             : std::vector<Item>{{"boy_towel"}, {"boy_gown", "", "boy_gown_001_001"}}};
      Save("category", who + "_care", CategoryText(doll, who + "_care", care, true));
      for (const Category& category : CategoriesOf(doll)) {
        Save("category", who + "_" + category.name,
             CategoryText(doll, who + "_" + category.name, category, true));
        for (const Item& item : category.items)  // a thing with two names is offered once
          if (item.model.empty()) worn_.push_back(fmt::format(R"({{"id":"{}"}})", item.id));
      }
    }
    Save("role_dress", "common",
         fmt::format(
             "{{\"id\":\"common\",\"sceneHolders\":[{{\"id\":\"common\",\"itemHolders\":[\n  {}]}}]}}\n",
             fmt::join(worn_, ",\n  ")));
    Save("role_body", "common", R"({"id":"common",
 "bodyBones":{"Root":"Bip001","Head":"Bip001 Head","Body":"Bip001 Spine"},
 "bodyRenderers":{"Head":"head","Body":"body","EyeBall":"eyeball","EyeBrow":"eyebrow","Eyelash":"eyelash","Hair":"hair"}}
)");
    SaveRole("Mivo", Doll::Girl), SaveRole("ChangleMivo", Doll::Girl);
    SaveRole("Vade", Doll::Boy), SaveRole("common", Doll::Boy);  // who is not listed looks like him
    SaveRole("Teacher", Doll::Boy,
             {"boy_hair_004", "boy_top_003_004", "boy_bottom_003_001", "boy_shoes_001_001", "boy_hat_001_001",
              kWhistle});
    SaveRole("Judgment", Doll::Boy,
             {"boy_hair_003", "boy_top_012_001", "boy_bottom_003_001", "boy_shoes_003_002"});
    SaveRole("IntroMan", Doll::Boy,
             {"boy_hair_001", "boy_top_002_001", "boy_bottom_002_001", "boy_shoes_006_001"});
    SaveRole("Report", Doll::Boy,
             {"boy_hair_003", "boy_top_009_001", "boy_outfitter_010_001", "boy_bottom_005_001",
              "boy_shoes_007_001", "boy_glasses_001_001"});
    package_.SaveText(std::string(kRoot) + "config_asset_global.json",
                      fmt::format("{{\"categoryConfigHolders\":[\n  {}],\n \"sceneConfigHolders\":[],\n "
                                  "\"roleDressConfigHolders\":[{}],\n \"roleBodyConfigHolders\":[{}],\n "
                                  "\"roleConfigHolders\":[\n  {}]}}\n",
                                  fmt::join(lists_["category"], ",\n  "), lists_["role_dress"].front(),
                                  lists_["role_body"].front(), fmt::join(lists_["role"], ",\n  ")));
  }

 private:
  void Save(const std::string& kind, const std::string& id, const std::string& text) {
    const std::string path = fmt::format("{}{}/{}.json", kRoot, kind, id);
    package_.SaveText(path, text);
    lists_[kind].push_back(fmt::format(R"({{"id":"{}","assetPath":"{}"}})", id, path));
  }

  // Those without clothes of their own wear the first of each main category.
  void SaveRole(const std::string& id, Doll doll, const std::vector<std::string>& clothes = {}) {
    const std::string who = doll == Doll::Girl ? "girl" : "boy";
    std::vector<std::string> basic = {who + "_head", who + "_body"};
    basic.insert(basic.end(), clothes.begin(), clothes.end());
    for (const Category& category : CategoriesOf(doll))
      if (category.isMain && clothes.empty()) basic.push_back(category.items.front().id);
    Save("role", id,
         fmt::format("{{\"id\":\"{}\",\"boneItemId\":\"{}\",\n \"basicItemIds\":[\"{}\"],\n "
                     "\"dressId\":\"common\",\"bodyId\":\"common\",\"enableShadow\":true}}\n",
                     id, doll == Doll::Girl ? "player" : "player01", fmt::join(basic, "\",\"")));
  }

  const Package& package_;
  std::map<std::string, std::vector<std::string>> lists_;
  std::vector<std::string> worn_;
};

}  // namespace

void WriteCatalogue(const Package& package) {
  Catalogue(package).Write();
}

}  // namespace art
