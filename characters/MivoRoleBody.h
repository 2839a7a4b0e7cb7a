// The parts of a character that the game knows by name, whatever it wears.
#pragma once

#include <map>
#include <string>

#include "characters/MivoRoleEntity.h"
#include "engine/view/Renderer.h"

namespace Tamsel {

enum class MivoRoleBoneID { None, Root, Head, Body };
BOOST_DESCRIBE_ENUM(MivoRoleBoneID, None, Root, Head, Body)

enum class MivoRoleRendererID { None, Head, Body, Eyelash, EyeBall, EyeBrow, EyeLine, Hand, Arm, Leg, Hair };
BOOST_DESCRIBE_ENUM(MivoRoleRendererID, None, Head, Body, Eyelash, EyeBall, EyeBrow, EyeLine, Hand, Arm, Leg,
                    Hair)

class MivoRoleBody : public MivoRoleUnitBase {
 public:
  void Init(const Ref<MivoRoleEntity>& owner) override;

  // None when the configuration does not name it; a renderer also while nothing that is worn has it.
  Ref<Transform> GetBone(MivoRoleBoneID boneId) const;
  Ref<SkinRenderer> GetRenderer(MivoRoleRendererID renderId) const;

 private:
  void LogError(const char* where, const std::string& what) const;

  std::map<MivoRoleBoneID, Ref<Transform>> bones_;
  std::map<MivoRoleRendererID, std::string> renderers_;  // the names of their objects
};

}  // namespace Tamsel
