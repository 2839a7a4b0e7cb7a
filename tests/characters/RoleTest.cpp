#include <algorithm>
#include <set>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoAssetControl.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Text.h"
#include "studio/modules/GameAssetPreInitSample.h"
#include "studio/modules/MivoRoot.h"
#include "tests/support/DamagedFile.h"
#include "tests/support/ProgramTest.h"

namespace Tamsel {
namespace {

using Ids = std::set<std::string>;

// Characters in the program as it ships.
class RoleTest : public ProgramTest {
 protected:
  RoleTest() { Open("CoverPage"); }

  static MivoRoleControl& Control() { return *MivoRoot::GetInstance<MivoRoleControl>(); }
  static Ref<MivoRoleEntity> Make(const std::string& id = "Mivo", const std::string& name = "Test",
                                  bool recordDress = false) {
    return Control().CreateTempRole(id, name, nullptr, recordDress);
  }
  static Ids Worn(const MivoRoleEntity& role) {
    const auto ids = role.Dress()->GetAllDressIds();
    return {ids.begin(), ids.end()};
  }
};

TEST_F(RoleTest, TheStartCanAskForTheDressConfiguration) {
  Game::GameAssetHelperSample& helper = Game::GameAssetHelperSample::Instance();
  EXPECT_FALSE(helper.IsDressConfigLoaded());
  helper.LoadDressConfig();
  EXPECT_TRUE(helper.IsDressConfigLoaded());
  helper.Reset();
}

TEST_F(RoleTest, IsCompleteWhenItIsMade) {
  for (const char* id : {"Mivo", "Vade", "Teacher"}) {
    const auto role = Make(id);
    ASSERT_TRUE(role) << id;
    EXPECT_TRUE(role->IsReady()) << id;
    EXPECT_TRUE(role->Shadow()) << id;
    EXPECT_TRUE(role->Animation()) << id;
    for (const auto part :
         {MivoRoleRendererID::Head, MivoRoleRendererID::Body, MivoRoleRendererID::EyeBall,
          MivoRoleRendererID::EyeBrow, MivoRoleRendererID::Eyelash, MivoRoleRendererID::Hair}) {
      EXPECT_TRUE(role->Body()->GetRenderer(part)) << id << " " << EnumName(part);
    }
    for (const auto bone : {MivoRoleBoneID::Root, MivoRoleBoneID::Head, MivoRoleBoneID::Body}) {
      EXPECT_TRUE(role->Body()->GetBone(bone)) << id << " " << EnumName(bone);
    }
  }
}

// What goes on, and what it leaves of clothes that cover the same parts.
TEST_F(RoleTest, ChangesClothes) {
  const auto role = Make();
  const Ids basic = Worn(*role);
  MivoRoleDress& dress = *role->Dress();
  ASSERT_TRUE(basic.contains("girl_top_001_001"));

  dress.AddDressItem(
      std::vector<std::string>{"girl_top_002_001", "girl_outfitter_001_001", "girl_hat_001_001"});
  Ids expected = basic;
  expected.erase("girl_top_001_001");
  expected.insert({"girl_top_002_001", "girl_outfitter_001_001", "girl_hat_001_001"});
  EXPECT_EQ(Worn(*role), expected);

  // Without a hat the head is bare; without a top the last one comes back.
  dress.RemoveDressItem("girl_hat_001_001");
  dress.RemoveDressItem("girl_top_002_001");
  dress.RemoveDressItem("girl_outfitter_001_001");
  EXPECT_EQ(Worn(*role), basic);

  // Nothing else covers these: they stay.
  dress.RemoveDressItem(std::vector<std::string>{"girl_head", "girl_body"});
  EXPECT_EQ(Worn(*role), basic);

  bool hasEnded = false;
  ExpectExceptions();
  // Made anew, it is the same thing in new renderers.
  const auto top = dress.GetDressItem("girl_top_001_001");
  dress.ResetDressItem("girl_top_001_001", [&](const auto& item) { EXPECT_EQ(item, top->ItemHolder); });
  EXPECT_EQ(Worn(*role), basic);
  EXPECT_NE(dress.GetDressItem("girl_top_001_001"), top);

  dress.AddDressItem("no_such_thing", [&](const MivoRoleDress::DressItem& item) {
    hasEnded = true;
    EXPECT_FALSE(item);
  });
  EXPECT_TRUE(hasEnded);
  EXPECT_EQ(Worn(*role), basic);
}

TEST_F(RoleTest, WithoutAListOfClothesItWearsNothing) {
  const Ref<MivoRoleEntity> bare = SceneObject::Create("Bare")->Add<MivoRoleEntity>();
  ExpectExceptions();
  bare->Init(std::make_shared<MivoRoleHolder>());
  EXPECT_FALSE(bare->IsReady());
  bare->Dress()->AddDressItem("girl_hair_002");
  EXPECT_TRUE(Worn(*bare).empty());
  EXPECT_FALSE(bare->Dress()->GetRenderer("head"));
}

TEST_F(RoleTest, FindsTheNewHairAtOnce) {
  const auto role = Make();
  const auto old = role->Body()->GetRenderer(MivoRoleRendererID::Hair);
  role->Dress()->AddDressItem("girl_hair_002");
  const auto now = role->Body()->GetRenderer(MivoRoleRendererID::Hair);
  EXPECT_TRUE(now);
  EXPECT_NE(now, old);
  // Its bones are those of the one skeleton.
  for (const auto& bone : now->Bones()) {
    ASSERT_TRUE(bone);
    EXPECT_EQ(role->Dress()->GetBone(bone->Host().Name()), bone);
  }
}

// A thing may use a part of a model, in materials of its own. Whoever hears that it has come may ask for
// more.
TEST_F(RoleTest, LoadsPartsOfModels) {
  const auto item = FromJson<MivoDressItemHolder>(R"({"id": "lens", "modelHolders": [
    {"assetPath": "role/girl/girl_head.model", "targetSmrs": ["eyeball"], "trimMaterials": true,
     "materialHolders": [{"assetPath": "role/girl/girl_hair_001.mat"},
                         {"assetPath": "role/girl/girl_hair_002.mat"}]}]})")
                        .record;
  ASSERT_TRUE(item);
  const auto load = [&item](const Ref<MivoRoleEntity>& role, const auto& onLoaded) {
    role->Host().Get<MivoDressItemLoader>()->LoadItemDict(ListOf<MivoDressItemHolder>{item}, onLoaded);
  };
  const auto girl = Make(), other = Make("Mivo", "Other");
  std::vector<std::string> loaded;
  const auto look = [&](const Ref<MivoRoleEntity>& role,
                        const std::vector<MivoDressItemLoader::Loaded>& all) {
    ASSERT_EQ(all.size(), 1u);
    const Ref<SceneObject> model = all.front().models.at(0);
    EXPECT_EQ(model->Parent(), Ref<SceneObject>(role->Host()));
    const auto parts = model->FindAll<SkinRenderer>();
    ASSERT_EQ(parts.size(), 1u);
    EXPECT_EQ(parts.front()->Host().Name(), "eyeball");
    EXPECT_EQ(parts.front()->Materials().size(), 1u);
    loaded.push_back(role->Host().Name());
  };
  load(girl, [&](const std::vector<MivoDressItemLoader::Loaded>& all) {
    load(other, [&](const std::vector<MivoDressItemLoader::Loaded>& more) { look(other, more); });
    look(girl, all);
  });
  EXPECT_EQ(loaded, (std::vector<std::string>{"Other", "Test"}));
}

// The cover page hides its character, and other scenes dress and clean it while it is hidden.
TEST_F(RoleTest, CanBeDressedAndMovedWhileHidden) {
  const auto role = Make("Vade");
  role->Host().SetActive(false);
  role->Dress()->AddDressItem("boy_top_002_001");
  EXPECT_TRUE(role->Dress()->ItemIsDressed("boy_top_002_001"));
  EXPECT_FALSE(role->Dress()->GetDressItem("boy_top_002_001")->ItemRenderers.empty());
  ASSERT_TRUE(role->Animation());
  role->Animation()->CleanAnimatorController();
  // Another character still has its moves.
  const auto other = Make("Vade", "Other");
  other->Animation()->SetAnimatorController("Animator/character_base");
  EXPECT_TRUE(other->Animation()->GetAnimationClip("com_standby"));
}

// A clip of a folder plays in the place of one that the controller has for it; the next one takes its place.
TEST_F(RoleTest, PlaysClipsFromFolders) {
  const auto role = Make();
  KvCharacterAnimation& animation = *role->Animation();
  animation.SetAnimatorController("Animator/character_base");
  const auto missing =
      std::make_shared<KvAnimationData>("no_such_clip", "", KvWrapMode::Once, 0.0f, "no_such_folder");
  animation.Play(missing);
  EXPECT_TRUE(HasLogged("AddOverrideClip null : no_such_folder"));
  animation.Play(AnimationConfig::DANCE_START);
  EXPECT_GT(animation.GetAnimatinClipLength(*AnimationConfig::DANCE_START), 0);
  animation.Play(AnimationConfig::BODY_01);
  EXPECT_GT(animation.GetAnimatinClipLength(*AnimationConfig::BODY_01), 0);
  EXPECT_EQ(animation.GetAnimatinClipLength(*AnimationConfig::DANCE_START), 0);
}

TEST_F(RoleTest, KeepsItsOutfitFromRunToRun) {
  const auto first = Make("Mivo", "Saved", true);
  first->Dress()->AddDressItem("girl_top_002_001");
  const Ids outfit = Worn(*first);
  Destroy(first->Host());
  Frames(2);
  EXPECT_EQ(Worn(*Make("Mivo", "Saved", true)), outfit);
  EXPECT_NE(Worn(*Make("Mivo", "Another", true)), outfit);
}

// A list lacks a thing for a while: on another phone that has an older version, or until it is repaired.
TEST_F(RoleTest, ClothesComeBackWithTheirList) {
  const struct {
    std::string who, list, thing;
    std::vector<std::string> meanwhile;  // put on one after the other
    std::string after;
  } cases[] = {
      {"Mivo", "girl_top", "girl_top_002_001", {}, "girl_top_002_001"},
      {"Vade", "boy_hat", "boy_hat_001_001", {"boy_top_002_001"}, "boy_hat_001_001"},
      {"Mivo", "girl_hat", "girl_hat_001_001", {"girl_hat_002_001"}, "girl_hat_002_001"},
      // The first top is also what she wears without any other.
      {"Mivo", "girl_top", "girl_top_002_001", {"girl_top_003_001", "girl_top_001_001"}, "girl_top_001_001"},
  };
  ExpectExceptions();
  for (const auto& [who, list, thing, meanwhile, after] : cases) {
    SCOPED_TRACE(thing + " " + after);
    const auto role = Make(who, thing + after, true);
    role->Dress()->AddDressItem(thing);
    Ids expected = Worn(*role);
    Remember("before");
    {
      const std::string file = "resources/asset_config/category/" + list + ".json";
      const DamagedFile older(Folder(), file,
                              Replace(Files::ReadText("package/" + file).value(), thing, "an_old_thing"));
      StartFrom("before");
      const auto other = Make(who, thing + after, true);
      EXPECT_FALSE(other->Dress()->ItemIsDressed(thing));
      for (const std::string& id : meanwhile) other->Dress()->AddDressItem(id);
      if (!meanwhile.empty()) expected = Worn(*other), expected.insert(after);
      Remember("after");
    }
    StartFrom("after");
    EXPECT_EQ(Worn(*Make(who, thing + after, true)), expected);
  }
}

// Each screen that shows the player's character puts the saved outfit on it.
TEST_F(RoleTest, ToShowACharacterWritesNothing) {
  Make("Mivo", "Saved", true)->Dress()->AddDressItem("girl_top_002_001");
  const auto database = MivoRoot::GetInstance<IGameDB>();
  database->UpdateState(MivoDressStateData().GetStateName(), "{}");
  Make("Mivo", "Saved", true);
  EXPECT_EQ(database->LoadState<MivoDressStateData>()->roleDressItemIds.Size(), 0u);
}

TEST_F(RoleTest, PlaysClipsOneAfterAnother) {
  const auto role = Make();
  KvCharacterAnimation& animation = *role->Animation();
  animation.SetAnimatorController("Animator/character_base");
  std::vector<std::string> heard;
  animation.m_OnPlayAnimation = [&](const KvAnimation& clip) { heard.push_back("+" + clip->AnimName); };
  animation.m_OnFinishAnimation = [&](const KvAnimation& clip) { heard.push_back("-" + clip->AnimName); };
  const auto idle = std::make_shared<KvSceneAnimationData>();
  idle->SetStanbyData(AnimationConfig::COM_STANDBY);
  animation.SetAnimationData(idle);

  const auto queue = std::make_shared<std::vector<KvAnimation>>(
      std::vector<KvAnimation>{AnimationConfig::DU_HEAD, AnimationConfig::DU_PANTS});
  animation.PlayList(queue);
  EXPECT_EQ(queue->size(), 1u);
  RunFor(animation.GetAnimatinClipLength(*AnimationConfig::DU_HEAD) +
         animation.GetAnimatinClipLength(*AnimationConfig::DU_PANTS) + 0.1);
  EXPECT_EQ(heard,
            (std::vector<std::string>{"+du_head", "+du_pants", "-du_head", "+com_standby", "-du_pants"}));
  EXPECT_TRUE(queue->empty());
  EXPECT_EQ(animation.CurrAnimData(), AnimationConfig::COM_STANDBY);
}

// A thing can be owned and not owned at once, which the lists of the shops count on.
TEST_F(RoleTest, TellsWhatIsOwned) {
  const auto state = MivoRoot::GetInstance<MivoDressStateModel>();
  state->TempUnlockItem("opened");
  state->PurchaseItem("bought");
  EXPECT_TRUE(state->GetState()->IsItemPurchased("bought"));
  struct Row {
    const char* id;
    int price;
    MivoLockType lock;
    bool owned, ownedForNow, notOwned, notOwnedForNow;
  };
  for (const Row& row : {Row{"free", 0, MivoLockType::Non, true, true, false, false},
                         {"video", 0, MivoLockType::RV, true, true, true, true},
                         {"dear", 5, MivoLockType::Non, false, false, true, true},
                         {"opened", 5, MivoLockType::Non, false, true, false, true},
                         {"bought", 5, MivoLockType::Non, true, true, false, false}}) {
    const auto item = std::make_shared<MivoRoleDressItemHolder>();
    item->id = row.id;
    item->price = row.price;
    item->lockType = row.lock;
    EXPECT_EQ(!MivoRoleDressHolder::GetOwnedItemHoldersInList({item}, false).empty(), row.owned) << row.id;
    EXPECT_EQ(!MivoRoleDressHolder::GetOwnedItemHoldersInList({item}, true).empty(), row.ownedForNow)
        << row.id;
    EXPECT_EQ(!MivoRoleDressHolder::GetUnOwnedItemHoldersInList({item}, false).empty(), row.notOwned)
        << row.id;
    EXPECT_EQ(!MivoRoleDressHolder::GetUnOwnedItemHoldersInList({item}, true).empty(), row.notOwnedForNow)
        << row.id;
  }
}

TEST(CoverLayerTest, ReadsNamesAndNumbers) {
  EXPECT_EQ(ParseCoverLayer("Dress"), MivoDressCoverLayer::Dress);
  EXPECT_EQ(ParseCoverLayer("Head_Hair, Head_Hat"),
            MivoDressCoverLayer::Head_Hair | MivoDressCoverLayer::Head_Hat);
  EXPECT_EQ(ParseCoverLayer("1024"), MivoDressCoverLayer::Top_Coat);
  EXPECT_FALSE(ParseCoverLayer("dress"));
}

// Every clip that the table names is there, in the controller or in its folder.
TEST_F(RoleTest, HasAllClips) {
  const auto role = Make();
  role->Animation()->SetAnimatorController("Animator/character_base");
  for (const KvAnimation& clip :
       {AnimationConfig::COM_STANDBY, AnimationConfig::INTRO_SAY, AnimationConfig::DANCE_01,
        AnimationConfig::MAP_CHOOSE, AnimationConfig::MATCH_WIN_POSE01}) {
    EXPECT_GT(role->Animation()->GetAnimatinClipLength(*clip), 0) << clip->AnimName;
  }
  EXPECT_EQ(AnimationConfig::SHOW_STANDBY_B->AssetsPath, " player01@show_standby");
  EXPECT_EQ(AnimationConfig::INTRO_SAY_B_B->AnimName, "intro_say_b");
  EXPECT_EQ(AnimationConfig::FACE_OPEN_EYE_V03_OPEN->AnimName, "face_open_eye_V03_open");
}

}  // namespace
}  // namespace Tamsel
