// What the player is given and buys.
#pragma once

#include <memory>
#include <vector>

#include "engine/injection/Signal.h"
#include "foundation/Foundation.h"

namespace Orvane {

class GameElementData;
class ItemConfigData;
class MysteryBoxData;

struct CollectGameElementsSignal : Signal<std::vector<std::shared_ptr<GameElementData>>> {};
struct RewardItemBoughtSignal : Signal<std::shared_ptr<ItemConfigData>> {};

struct OpenMysteryBoxSignal : Signal<std::shared_ptr<ItemConfigData>> {};
struct MysteryBoxOpenedSignal : Signal<std::shared_ptr<MysteryBoxData>> {};
struct DoubleUpMysteryBoxSignal : Signal<std::shared_ptr<MysteryBoxData>> {};

struct ExampleRequestOpenShopSignal : Signal<> {};

}  // namespace Orvane
