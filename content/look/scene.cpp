// Saves a picture of a scene in any of its states, with people in it, for whoever lays it out. A player who
// has come that far enters it, and it behaves as it does in the game:
//
//   look-scene PICTURE.png SCENE
//   look-scene PICTURE.png SCENE 2340x1080 "Place=girl girl_hair_009 player@com_pose01:0.5" hide:Tray
//
// The whole game runs round it. Further words change what the scene's file says, one after another. Objects
// go by the end of their path; inactive ones are found, too.
//
//   NAME=girl WORD...   puts a figure below the object; see below
//   show:NAME           and hide:NAME switch the object
//   move:NAME=20,40     from its anchors; things in the room take three numbers
//   turn:NAME=30        about its upright axis
//   size:NAME=1.5       in all directions
//   wide:NAME=320       the width of a piece of the interface
//   fill:NAME=0.4       how much of an image shows
//   text:NAME=Lily      a label; a text's key gives the text
//   texture:NAME=PATH   what a texture image shows
//   photo:NAME          shows there what the main camera sees
//   put:NAME=TEMPLATE   below the object
//   hang:NAME=OTHER     takes the object to another one, or to a bone; prints where it is there
//   play:NAME           lets particles fly
//   popup:PATH          opens a popup over the scene, over:PATH one that darkens the scene itself
//   points:60           on the star bar
//   wait:3              lets seconds pass before the next word; else two do at the end
//
// A figure wears the clothes that are named. Its other words:
//
//   friend:2            one of the six who can be in a crew, in own clothes; outfit:3 is one of the club's
//   skin:1              one of the game's skin colours, 0 to 5
//   paint:cheek/cheek_003    makeup; paint:/Spa/mask_004 is any other picture for the face
//   rub:Spa/foam@0.5,0.4;0.6,0.4    such a picture, only where a finger went
//   player@face_see:1.5      its pose, at that second of a motion
//   -CATEGORY           these clothes are not shown
//   +MATERIAL           over the face
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <sstream>
#include <string>
#include <vector>

#include "app/Visit.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "content/look/MakeUp.h"
#include "content/look/Program.h"
#include "content/look/SaveScreen.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPose.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureImage.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Camera.h"
#include "engine/view/Drawing.h"
#include "engine/view/Particles.h"
#include "game/common/GoldScoreBarView.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/TeamData.h"
#include "studio/pictures/CameraShot.h"
#include "studio/screens/MivoMainController.h"
#include "studio/texts/MivoLocalization.h"

using namespace engine;
using namespace Tamsel;

namespace {

float Number(const std::string& text) {
  return std::strtof(text.c_str(), nullptr);
}

// The first one whose path ends so.
Ref<SceneObject> FindBelow(SceneObject& object, const std::string& ending, const std::string& parent) {
  const std::string path = parent + "/" + object.Name();
  if (path.ends_with("/" + ending)) return Ref<SceneObject>(&object);
  for (int i = 0; i < object.ChildCount(); ++i)
    if (const auto found = FindBelow(*object.Child(i), ending, path)) return found;
  return nullptr;
}

Ref<SceneObject> Find(const std::string& ending) {
  for (SceneObject* root : Scenes::Roots())
    if (const auto found = FindBelow(*root, ending, "")) return found;
  std::fprintf(stderr, "there is no object %s\n", ending.c_str());
  return nullptr;
}

// ---- Figures

struct Figure {
  bool isGirl = true;
  int number = -1, outfit = -1, skin = -1;  // of a friend, of the club, of the game
  std::vector<std::string> items, hidden, covers, paint, rubbed;
  std::string clip = "player@com_standby";
  float seconds = 0;
};

Figure ReadFigure(const std::string& words) {
  std::istringstream in(words);
  std::string word;
  Figure figure;
  in >> word;
  figure.isGirl = word == "girl";
  while (in >> word) {
    const std::size_t colon = word.find(':');
    const std::string kind = word.substr(0, colon), value = colon == word.npos ? "" : word.substr(colon + 1);
    if (word.front() == '-') {
      figure.hidden.push_back(word.substr(1));
    } else if (word.front() == '+') {
      figure.covers.push_back(word.substr(1));
    } else if (kind == "friend") {
      figure.number = std::atoi(value.c_str());
    } else if (kind == "outfit") {
      figure.outfit = std::atoi(value.c_str());
    } else if (kind == "skin") {
      figure.skin = std::atoi(value.c_str());
    } else if (kind == "paint") {
      figure.paint.push_back(value);
    } else if (kind == "rub") {
      figure.rubbed.push_back(value);
    } else if (kind.find('@') != word.npos) {
      figure.clip = kind, figure.seconds = Number(value);
    } else {
      figure.items.push_back(word);
    }
  }
  return figure;
}

Ref<MivoRoleEntity> CreateFriend(const Figure& figure, const Ref<SceneObject>& place) {
  const Game::TeamData team;
  Game::TeamRoleData data = *team.GetRoleDatas(figure.isGirl).at(static_cast<std::size_t>(figure.number));
  if (figure.outfit >= 0) {
    std::erase_if(data.dressItems, [](const std::string& item) {
      return item.find("hair") == item.npos && item.find("beard") == item.npos &&
             item.find("moustache") == item.npos;
    });
    for (const std::string& item : Game::TeamData::GetDress(figure.isGirl, figure.outfit))
      data.AddDress(item);
  }
  return Game::GameCreateRoleTool::RestoreTeamRoleEntity(place, &data);
}

bool Stand(const Ref<SceneObject>& place, const std::string& words) {
  const Figure figure = ReadFigure(words);
  const auto clips = Resources::LoadAll<Clip>(figure.clip);
  if (clips.empty()) {
    std::fprintf(stderr, "there is no motion %s\n", figure.clip.c_str());
    return false;
  }
  const auto role = figure.number >= 0 ? CreateFriend(figure, place)
                                       : MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole(
                                             figure.isGirl ? "Mivo" : "Vade", "Figure", place, false);
  role->Dress()->AddDressItem(figure.items);
  Game::GameCreateRoleTool::FitClothes(*role,
                                       figure.isGirl ? Game::GameRoleID::Mivo : Game::GameRoleID::Vade);
  for (const std::string& category : figure.hidden)
    for (const auto& item : role->Dress()->GetDressItemsByCategory(category))
      for (const auto& renderer : item->ItemRenderers) renderer->Host().SetActive(false);
  if (figure.skin >= 0) Game::GameCreateRoleTool::SetSkinColor(*role, figure.skin, figure.isGirl);
  for (const std::string& path : figure.paint) MakeUp(role->Host(), path);
  for (const std::string& word : figure.rubbed)
    Rub(role->Host(), word.substr(0, word.find('@')), word.substr(word.find('@') + 1));
  const Ref<SkinRenderer> head = role->Body()->GetRenderer(MivoRoleRendererID::Head);
  Renderer::MaterialList materials = head->Materials();
  for (const std::string& cover : figure.covers) materials.push_back(Resources::Load<Material>(cover));
  head->SetMaterials(materials);
  const Ref<Animator>& animator = role->Animation()->animator();
  animator->SetEnabled(false);
  ClipPose().Write(animator->Host(), *clips.front(), figure.seconds);
  return true;
}

// ---- Everything else

// The scene alone, without its interface.
std::shared_ptr<Texture> TakePhoto() {
  const CameraShot shot(Screen::Width(), Screen::Height());
  shot.Take(*Camera::Main());
  return shot.Read(Screen::Target()->Whole(), TextureFormat::Rgb24);
}

bool Put(const std::string& path, const Ref<SceneObject>& parent) {
  const auto source = Resources::Load<Template>(path);
  if (!source || !parent) return false;
  Instantiate(source)->SetParent(parent, Keep::Local);
  return true;
}

bool Move(SceneObject& object, const std::string& text) {
  Vector3 place(0);
  if (std::sscanf(text.c_str(), "%f,%f,%f", &place.x, &place.y, &place.z) < 2) return false;
  if (UiRect* rect = UiRect::Of(object)) {
    rect->SetOffset(place);
  } else {
    object.Transform().SetLocalPosition(place);
  }
  return true;
}

bool Hang(SceneObject& object, const Ref<SceneObject>& other) {
  if (!other) return false;
  object.SetParent(other);
  const Vector3 place = object.Transform().LocalPosition(), angles = object.Transform().LocalAngles();
  std::printf("%s on %s: %.4f, %.4f, %.4f, angles %.1f, %.1f, %.1f\n", object.Name().c_str(),
              other->Name().c_str(), place.x, place.y, place.z, angles.x, angles.y, angles.z);
  return true;
}

void Wait(float seconds) {
  for (int i = 0; i < static_cast<int>(seconds * 60); ++i) FrameLoop::Step();
}

// Whether the word made sense.
bool Change(const std::string& word) {
  const std::size_t colon = word.find(':'), equals = word.find('=');
  if (equals < colon) {
    const Ref<SceneObject> place = Find(word.substr(0, equals));
    return place && Stand(place, word.substr(equals + 1));
  }
  if (colon == word.npos) return false;
  const std::string kind = word.substr(0, colon), name = word.substr(colon + 1, equals - colon - 1),
                    value = equals == word.npos ? "" : word.substr(equals + 1);
  if (kind == "wait") {
    Wait(Number(name));
    return true;
  }
  if (kind == "points") {
    Scenes::FindComponent<Game::GoldScoreBarView>()->setValue(std::atoi(name.c_str()));
    return true;
  }
  if (kind == "popup" || kind == "over") {
    MivoMainController::ShowPopup(name, kind == "popup" ? IModalMaskType::Masked : IModalMaskType::NonMasked);
    return true;
  }
  const Ref<SceneObject> object = Find(name);
  if (!object) return false;
  if (kind == "put") return Put(value, object);
  if (kind == "hang") return Hang(*object, Find(value));
  if (kind == "move") return Move(*object, value);
  if (kind == "show" || kind == "hide") {
    object->SetActive(kind == "show");
  } else if (kind == "turn") {
    object->Transform().SetLocalAngles({0, Number(value), 0});
  } else if (kind == "size") {
    object->Transform().SetLocalScale(Vector3(Number(value)));
  } else if (kind == "wide") {
    UiRect::Of(*object)->SetWidth(Number(value));
  } else if (kind == "fill") {
    object->Get<Image>()->SetFill(Number(value));
  } else if (kind == "text") {
    object->Get<Label>()->SetText(value.starts_with("txt_") ? MivoLocalization::Get(value) : value);
  } else if (kind == "texture") {
    object->Get<TextureImage>()->SetTexture(Resources::Load<Texture>(value));
  } else if (kind == "photo") {
    object->Get<TextureImage>()->SetTexture(TakePhoto());
  } else if (kind == "play") {
    object->Get<Particles>()->Play();
  } else {
    return false;
  }
  return true;
}

// Until its curtain is open.
bool Enter(Visit& visit, const std::string& scene) {
  const auto isThere = [&] {
    return Scenes::Name() == scene && !Scenes::Loading() && !MivoMainController::SceneSwitchControl();
  };
  Drawing::SetFrames(false);  // nobody looks at the way there
  for (int i = 0; i < 60 * 60 && !isThere(); ++i) {
    visit.OnFrame();
    FrameLoop::Step();
  }
  Drawing::SetFrames(true);
  return isThere();
}

bool Save(const std::string& picture, const std::vector<std::string>& changes) {
  for (const std::string& word : changes) {
    if (Change(word)) continue;
    std::fprintf(stderr, "what does %s mean?\n", word.c_str());
    return false;
  }
  const auto waits = [](const std::string& word) { return word.starts_with("wait:"); };
  if (std::ranges::none_of(changes, waits)) Wait(2);
  FrameLoop::Step();
  return SaveScreen(picture);
}

}  // namespace

int main(int count, char** arguments) {
  int width = 1280, height = 720;
  if (count < 3) {
    std::fprintf(stderr, "usage: look-scene PICTURE.png SCENE [WIDTHxHEIGHT] [CHANGE...]\n");
    return 2;
  }
  int next = 3;
  if (next < count && std::sscanf(arguments[next], "%dx%d", &width, &height) == 2) ++next;
  LookProgram program(width, height);
  Visit visit(arguments[2]);
  bool isSaved = false;
  if (!program.StartGame()) {
    std::fprintf(stderr, "the game does not start\n");
  } else if (!Enter(visit, arguments[2])) {
    std::fprintf(stderr, "nobody gets to the scene %s\n", arguments[2]);
  } else {
    isSaved = Save(arguments[1], {arguments + next, arguments + count});
  }
  FrameLoop::Shutdown();  // its last save goes where the visit's player is kept
  return isSaved ? 0 : 1;
}
