// A character in the scene: the object that holds its dress, its body, its moves and its shadow.
#pragma once

#include <memory>
#include <string>

#include "characters/MivoRoleHolders.h"
#include "scenes-ui/GameView.h"

namespace Tamsel {

class KvCharacterAnimation;
class MivoRoleBody;
class MivoRoleDress;
class MivoRoleShadow;

// The game's own data about a character.
class IMivoRoleCustomData {
 public:
  virtual ~IMivoRoleCustomData() = default;
};

class MivoRoleEntity : public GameView {
 public:
  // For the role control, once.
  void Init(const std::shared_ptr<MivoRoleHolder>& roleHolder);

  // It is dressed and complete.
  bool IsReady() const { return isReady_; }
  const Ref<MivoRoleDress>& Dress() const { return dress_; }
  // None until it is ready.
  const Ref<MivoRoleBody>& Body() const { return body_; }
  // None for a role without one.
  const Ref<MivoRoleShadow>& Shadow() const { return shadow_; }
  // Found through the skeleton, whether the character is shown or not.
  const Ref<KvCharacterAnimation>& Animation();

  // The unit of that class, which is added when there is none; GetUnit gives none then.
  template <class T>
  Ref<T> AddUnit() {
    if (const Ref<T> unit = GetUnit<T>()) return unit;
    const Ref<T> unit = Host().template Add<T>();
    unit->Init(this);
    return unit;
  }
  template <class T>
  Ref<T> GetUnit() const {
    return Host().template Get<T>();
  }
  template <class T>
  void RemoveUnit() {
    if (const Ref<T> unit = GetUnit<T>()) Destroy(unit);
  }

  // Under which its outfit is saved, if it is.
  const std::string& DressRecordKey() const { return dressRecordKey_; }
  void SetDressRecordKey(std::string key) { dressRecordKey_ = std::move(key); }
  // The same under its old spelling.
  const std::string& DressRecrodKey() const { return DressRecordKey(); }
  void SetDressRecrodKey(std::string key) { SetDressRecordKey(std::move(key)); }
  bool IsDressRecordActive() const { return isDressRecordActive_; }
  void SetIsDressRecordActive(bool isActive) { isDressRecordActive_ = isActive; }

  const std::shared_ptr<MivoRoleHolder>& RoleHolder() const { return roleHolder_; }

  std::shared_ptr<IMivoRoleCustomData> CustomData;

 private:
  friend class MivoRoleDress;
  // The first outfit is on.
  void OnDressReady();

  std::shared_ptr<MivoRoleHolder> roleHolder_;
  Ref<MivoRoleDress> dress_;
  Ref<MivoRoleBody> body_;
  Ref<MivoRoleShadow> shadow_;
  Ref<KvCharacterAnimation> animation_;
  std::string dressRecordKey_;
  bool isDressRecordActive_ = false;
  bool isReady_ = false;
};

// A part of a character's work, on the character's object.
class MivoRoleUnitBase : public GameView {
 public:
  const Ref<MivoRoleEntity>& Owner() const { return owner_; }
  virtual void Init(const Ref<MivoRoleEntity>& owner) { owner_ = owner; }

 private:
  Ref<MivoRoleEntity> owner_;
};

}  // namespace Tamsel
