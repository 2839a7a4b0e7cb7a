// The signals of the makeup scene and its record of what is chosen, for as long as it is open.
#pragma once

#include <boost/describe/enum.hpp>

#include "characters/MivoMakeupCategory.h"
#include "characters/MivoMakeupSceneModule.h"
#include "engine/injection/Signal.h"
#include "game/Game.h"

namespace Game {

class MakeupCategoryButton;
class MakeupItemButton;

// The part of the face from which something was wiped off.
enum class MakeupClearTag { Mouth, Cheek, Eye, face };
BOOST_DESCRIBE_ENUM(MakeupClearTag, Mouth, Cheek, Eye, face)

struct MakeupCategoryClickSignal : Signal<Ref<MakeupCategoryButton>> {};
// An item that may be used was tapped, or is being pulled out of the list onto the face.
struct MakeupItemClickSignal : Signal<Ref<MakeupItemButton>> {};
struct MakeupItemDragStartSignal : Signal<Ref<MakeupItemButton>> {};
// A clear button was tapped. The first comes before MakeupClearSignal, the second in its place for what is
// no makeup.
struct MakeupCleanItemSignal : Signal<MakeupClearTag> {};
struct MakeupCleanDressItemSignal : Signal<MivoMakeupCategory> {};

class GameMakeupSceneModule : public MivoMakeupSceneModule {
 protected:
  void InitSignals() override;
  void InitDatas() override;
};

// Makes the folder's components known to scenes and templates.
void RegisterMakeupTypes();

}  // namespace Game
