/*
 * Keeps bindings from a type and an optional name to a provider or a ready value, and makes and
 * fills objects from them. A request is looked up in the binder's own table, then in the shared
 * one; Provide returns what is ready or has Make construct it, and filling its members starts the
 * same path again. A record's holder is the binder whose table lists it, its home the one that
 * makes its objects, so a shared binding still draws on its own context. The chain being made lies
 * in one unlocked global, so binders belong on a single thread.
 */
#include "engine/injection/Binder.h"

#include <algorithm>
#include <utility>

#include "engine/core/Guard.h"
#include "engine/core/JsonReader.h"
#include "engine/scene/Component.h"

namespace engine {
namespace {

// What is being made, one object inside the other, and what was made on the way.
struct Making {
  // Steps are listed in the order in which the making began, so whatever was made for a step
  // stands behind it. The object may be gone by the time a step is read, hence the test for null
  // in ForgetBroken.
  struct Step {
    std::shared_ptr<BindingRecord> record;
    Ref<Object> object;
  };
  std::vector<Step> steps;
  int depth = 0;
} making;

// No honest object needs so many others, one inside the other.
constexpr int kGreatestDepth = 200;

// Counts nested calls of Make, also when one throws. The steps stay until the outermost one ends,
// because ForgetBroken needs those of inner calls that have already returned.
struct MakingScope {
  MakingScope() { ++making.depth; }
  ~MakingScope() {
    // Taken away first: destructors of what is dropped may make something again.
    if (--making.depth == 0) std::exchange(making.steps, {});
  }
};

std::string AskedBy(const Object& asker) {
  return "; asked for by " + asker.Describe();
}

struct JsonBinding {
  const Type* contract;
  const Type* provider;
  bool isSingleton = false, isShared = false, isWeak = false;
};

std::string ReadText(JsonReader& in) {
  const JsonToken token = in.Next();
  if (token != JsonToken::Text && token != JsonToken::Null) in.Fail("a text is expected");
  return token == JsonToken::Text ? std::string(in.Text()) : "";
}

void ReadOptions(JsonReader& in, JsonBinding& binding) {
  if (in.Next() == JsonToken::Null) return;
  if (in.Token() != JsonToken::ArrayStart) in.Fail("a list of options is expected");
  while (in.Next() != JsonToken::ArrayEnd) {
    const std::string_view option = in.Token() == JsonToken::Text ? in.Text() : "";
    if (option == "ToSingleton") {
      binding.isSingleton = true;
    } else if (option == "CrossContext") {
      binding.isShared = true;
    } else if (option == "Weak") {
      binding.isWeak = true;
    } else {
      in.Fail("no option of a binding");
    }
  }
}

JsonBinding ReadBinding(JsonReader& in) {
  if (in.Token() != JsonToken::ObjectStart) in.Fail("a binding is expected");
  JsonBinding binding{};
  std::string contract, provider;
  while (in.Next() != JsonToken::ObjectEnd) {
    if (in.Text() == "Bind") {
      contract = ReadText(in);
    } else if (in.Text() == "To") {
      provider = ReadText(in);
    } else if (in.Text() == "Options") {
      ReadOptions(in, binding);
    } else {
      in.Skip();
    }
  }
  if (contract.empty()) throw BindingError("Attempted to consume a binding without a bind key.");
  binding.contract = Types::Find(contract);
  binding.provider = Types::Find(provider);
  // The compiler cannot check names in a text, so the fit of provider to contract is tested here;
  // BindFromJson then passes no check of its own.
  if (!binding.contract || !binding.provider || !Types::IsProvider(*binding.contract, *binding.provider)) {
    throw BindingError("\"" + contract + "\" cannot be bound to \"" + provider + "\" by name");
  }
  return binding;
}

std::vector<JsonBinding> ReadBindings(std::string_view text) {
  try {
    JsonReader in(text);
    std::vector<JsonBinding> bindings;
    if (in.Next() != JsonToken::ArrayStart) in.Fail("an array of bindings is expected");
    while (in.Next() != JsonToken::ArrayEnd) bindings.push_back(ReadBinding(in));
    return bindings;
  } catch (const JsonError& error) {
    throw BindingError(error.what());
  }
}

}  // namespace

void ThrowNotProvided(const TypeTag& type) {
  throw MissingObject("injected " + std::string(type.Name()));
}

// The cast is done once and remembered. Presence is tested first, so that a remembered pointer is
// not handed out once the object has gone.
void* ProvidedContent::Get(void* (*cast)(Object*)) const {
  if (!IsHere()) return nullptr;
  if (!value) value = cast(object.Get());
  return value;
}

// Hangs itself at the end of its owner's list, so that Fill goes through the members in the order
// of their declaration.
InjectedMember::InjectedMember(Injected* owner, ProvidedContent& content, const TypeTag& type)
    : content(content), key{&type, {}}, owner_(*owner) {
  (owner_.last_ ? owner_.last_->next : owner_.first_) = this;
  owner_.last_ = this;
}

InjectedMember::InjectedMember(Injected* owner, ProvidedContent& content, const TypeTag& type,
                               const BindingName& name)
    : InjectedMember(owner, content, type) {
  key.name = name.Text();
}

// An object that goes empties its members itself. What ends with them may empty those of all others.
InjectedMember::~InjectedMember() {
  owner_.first_ = nullptr;
}

std::string BindingKey::Text() const {
  return std::string(type->Name()) + (name.empty() ? "" : " \"" + name + "\"");
}

// Made() runs when the object already has its shared owner but before Inject, so it finds its
// injected members still empty.
std::shared_ptr<Object> MakeInjected(const Type& type) {
  std::unique_ptr<Object> made = type.Construct();
  std::shared_ptr<Object> object;
  if (auto* injectable = dynamic_cast<Injectable*>(made.get())) {
    // Only a pointer of this type tells the object how to share itself.
    made.release();
    object = std::shared_ptr<Injectable>(injectable);
  } else {
    object = std::move(made);
  }
  object->Made();
  return object;
}

// Bindings

void BindingBase::SetProvider(const Type& type) {
  record_->provider = &type;
  record_->object = {};
}

// A null provider marks a binding to a ready value. The reset of isFilled makes Provide inject the
// new value's own members at its first request.
void BindingBase::SetValue(ProvidedContent value) {
  record_->provider = nullptr;
  record_->object = std::move(value);
  record_->isFilled = false;
}

// Several keys may lead to one record, and a singleton is then the same object under each of them.
// The check is added after Enter, which throws when the key is taken.
void BindingBase::AddKey(const TypeTag& type, const BindingName& name, bool (*check)(const Object&)) {
  record_->holder->Enter({&type, name.Text()}, record_);
  record_->checks.push_back(check);
}

void BindingBase::MoveToShared() {
  Binder& own = *record_->holder;
  Binder& shared = own.Shared();
  if (&own == &shared) return;
  // A binding that cannot be shared does not stay here either, where it would hide the shared one.
  std::vector<BindingKey> keys;
  for (const auto& [key, record] : own.bindings_) {
    if (record == record_) keys.push_back(key);
  }
  for (const BindingKey& key : keys) own.Remove(key);
  // Every key is tested before the first is entered, so a clash leaves the shared binder as it
  // was. The record keeps its home, which goes on making the objects.
  for (const BindingKey& key : keys) shared.CheckFree(key);
  for (const BindingKey& key : keys) shared.Enter(key, record_);
}

std::shared_ptr<BindingRecord> Binder::Bind(const TypeTag& tag, const BindingName& name, const Type& type,
                                            bool (*check)(const Object&)) {
  return Add({&tag, name.Text()}, type, check);
}

void Binder::Unbind(const TypeTag& tag, const BindingName& name) {
  Remove({&tag, name.Text()});
}

bool Binder::Has(const TypeTag& tag, const BindingName& name) const {
  return Look({&tag, name.Text()}) != nullptr;
}

ProvidedContent Binder::Find(const TypeTag& tag, const BindingName& name) {
  return Resolve({&tag, name.Text()}, *this);
}

ProvidedContent Binder::Get(const TypeTag& tag, const BindingName& name) {
  return Demand({&tag, name.Text()}, *this);
}

std::shared_ptr<BindingRecord> Binder::Add(const BindingKey& key, const Type& type,
                                           bool (*check)(const Object&)) {
  auto record = std::make_shared<BindingRecord>();
  record->provider = &type;
  record->home = this;
  if (check) record->checks.push_back(check);
  Enter(key, record);
  return record;
}

// A weak binding gives way to a newer one; any other has to be unbound first.
void Binder::CheckFree(const BindingKey& key) const {
  const auto entry = bindings_.find(key);
  if (entry == bindings_.end() || entry->second->isWeak) return;
  throw BindingError(key.Text() + " is bound already in " + Describe());
}

void Binder::Enter(const BindingKey& key, const std::shared_ptr<BindingRecord>& record) {
  CheckFree(key);
  Remove(key);
  bindings_[key] = record;
  record->holder = this;
}

void Binder::Remove(const BindingKey& key) {
  const auto entry = bindings_.find(key);
  if (entry == bindings_.end()) return;
  // What goes with the binding may use the binder again.
  const auto record = std::move(entry->second);
  bindings_.erase(entry);
}

// An own binding hides a shared one with the same key. The reference points into the table and
// ends with the entry, so callers copy it before they run code that may unbind.
const std::shared_ptr<BindingRecord>& Binder::Look(const BindingKey& key) const {
  static const std::shared_ptr<BindingRecord> none;
  const auto entry = bindings_.find(key);
  if (entry != bindings_.end()) return entry->second;
  return shared_ ? shared_->Look(key) : none;
}

void Binder::BindFromJson(std::string_view text) {
  const std::vector<JsonBinding> bindings = ReadBindings(text);
  // Both tables are copied, since CrossContext moves bindings into the shared one. If one binding
  // of the text fails, neither table keeps any of the others.
  const auto own = bindings_, shared = Shared().bindings_;
  try {
    for (const JsonBinding& given : bindings) {
      Binding<Object> binding(Add({&given.contract->Tag(), ""}, *given.provider, nullptr));
      if (given.isSingleton) binding.Singleton();
      if (given.isWeak) binding.Weak();
      if (given.isShared) binding.CrossContext();
    }
  } catch (...) {
    bindings_ = own;
    Shared().bindings_ = shared;
    throw;
  }
}

// Objects

ProvidedContent Binder::Resolve(const BindingKey& key, const Object& asker) {
  const std::shared_ptr<BindingRecord> record = Look(key);
  return record ? Provide(record, asker) : ProvidedContent();
}

ProvidedContent Binder::Demand(const BindingKey& key, const Object& asker) {
  const std::shared_ptr<BindingRecord>& found = Look(key);
  // Views ask for thousands of things that are there.
  if (found && found->IsReady()) return found->object;
  const std::shared_ptr<BindingRecord> record = found;
  if (!record) throw InjectionError(key.Text() + " is not bound" + AskedBy(asker));
  ProvidedContent content = Provide(record, asker);
  if (!content.IsHere()) {
    throw InjectionError(key.Text() + " is bound to an object that is gone" + AskedBy(asker));
  }
  return content;
}

ProvidedContent Binder::Provide(const std::shared_ptr<BindingRecord>& record, const Object& asker) {
  if (record->IsReady()) return record->object;
  if (!record->provider) {
    if (!record->isFilled) {
      auto* injected = dynamic_cast<Injected*>(record->object.object.Get());
      if (injected) record->home->Inject(*injected);
      // Set after Inject, so that a failed filling is tried again at the next request.
      record->isFilled = true;
    }
    return record->object;
  }
  if (!record->provider->CanCreate() || record->provider->Is(TypeOf<Component>())) {
    throw InjectionError(record->provider->Name() + " is bound, but cannot be made" + AskedBy(asker));
  }
  // Two non-singletons that need each other would recurse until the stack ends; here the 201st
  // nested making is refused.
  if (making.depth == kGreatestDepth) {
    throw InjectionError(record->provider->Name() + " needs itself without end" + AskedBy(asker));
  }
  // The home makes it and not this binder, so that its members come from the context that declared
  // the binding.
  return record->home->Make(record);
}

ProvidedContent Binder::Make(const std::shared_ptr<BindingRecord>& record) {
  const MakingScope scope;
  const std::shared_ptr<Object> object = MakeInjected(*record->provider);
  // The record collects one check for each key that brought one; the object must pass them all,
  // since it is requested under those types.
  if (!std::all_of(record->checks.begin(), record->checks.end(), [&](auto* isA) { return isA(*object); })) {
    throw InjectionError(record->provider->Name() + " is not what it is bound as");
  }
  auto* injected = dynamic_cast<Injected*>(object.get());
  const ProvidedContent content{object, object.get(), nullptr};
  // Before the members, so that two singletons may need each other.
  if (record->isSingleton) record->object = content;
  if (!injected) return content;
  const std::size_t step = making.steps.size();
  making.steps.push_back({record, object});
  try {
    Inject(*injected);
  } catch (...) {
    ForgetBroken(step);
    throw;
  }
  return content;
}

// Drops a singleton that could not be completed, and those made meanwhile that got it, or got one that did:
// they would keep it when the next request makes another.
void Binder::ForgetBroken(std::size_t step) {
  // Say the singleton A needs B and C, the singleton B needs A, and C is not bound. When C is
  // asked for, step 0 is A and step 1 is B, which already holds A. The list starts as {A}, the
  // search adds B, and both records are emptied.
  std::vector<Object*> broken{making.steps[step].object.Get()};
  for (std::size_t i = 0; i < broken.size(); ++i) {
    for (std::size_t at = step + 1; at < making.steps.size(); ++at) {
      Object* made = making.steps[at].object.Get();
      if (!made || std::find(broken.begin(), broken.end(), made) != broken.end()) continue;
      for (auto* member = dynamic_cast<Injected*>(made)->first_; member; member = member->next) {
        if (member->content.object != broken[i]) continue;
        broken.push_back(made);
        break;
      }
    }
  }
  std::vector<ProvidedContent> dropped;  // at once: destructors may come back here
  for (const Making::Step& made : making.steps) {
    ProvidedContent& object = made.record->object;
    const bool isBroken = std::find(broken.begin(), broken.end(), object.object.Target()) != broken.end();
    if (object.IsHere() && isBroken) dropped.push_back(std::exchange(object, {}));
  }
}

void Binder::Inject(Injected& target) {
  Fill(target, {});
}

void Binder::Fill(Injected& target, const std::vector<SignalValue>& values) {
  if (target.isInjected_) return;
  // Set before the members are filled, so that an object met again in a circle is not filled
  // twice.
  target.isInjected_ = true;
  const auto self = weak_from_this().lock();  // what is made may end the context
  const Object& asker = dynamic_cast<Object&>(target);
  if (auto* object = dynamic_cast<Injectable*>(&target)) Remember(*object);
  try {
    for (InjectedMember* member = target.first_; member; member = member->next) {
      // Values of a signal serve unnamed members of their type and go before bindings; a named
      // member is resolved by its key.
      const auto value = std::find_if(values.begin(), values.end(), [&](const SignalValue& value) {
        return value.type == member->key.type && member->key.name.empty();
      });
      member->content = value != values.end() ? value->content : Demand(member->key, asker);
    }
    target.OnInjected();
  } catch (...) {
    target.isInjected_ = false;
    throw;
  }
}

void Binder::FillView(Injected& target, const Object& view) {
  if (target.isInjected_) return;
  target.isInjected_ = true;
  const auto self = weak_from_this().lock();
  for (InjectedMember* member = target.first_; member; member = member->next) {
    // Guarded one by one, so that a failure costs the view that member and not the rest. Unlike
    // Fill, this leaves isInjected_ set, so nothing is tried again.
    Guard(&view, [&] { member->content = Demand(member->key, view); });
  }
  Guard(&view, [&] { target.OnInjected(); });
}

// Sweeps out gone objects when the list has reached its limit, then sets the limit to twice what
// is left, but at least 64: 10 left give 64, 40 give 80. The cost of sweeping thus stays small per
// object.
void Binder::Remember(Injectable& object) {
  if (filled_.size() >= filledLimit_) {
    std::erase(filled_, nullptr);
    filledLimit_ = std::max<std::size_t>(64, 2 * filled_.size());
  }
  filled_.emplace_back(object);
}

Binder::~Binder() {
  Vanish();  // before destructors of what it holds look for it
  // All are emptied before the first one goes, since destructors run when it does.
  std::vector<ProvidedContent> released;
  for (const Ref<Injectable>& object : filled_) {
    if (!object) continue;
    for (InjectedMember* member = object->first_; member; member = member->next) {
      released.push_back(std::exchange(member->content, {}));
    }
  }
  // Records in the shared binder that have their home here must go too, or a later request would
  // call a binder that is gone. This list holds them until erase_if is done, so that their
  // destructors do not run in the middle of it.
  std::vector<std::shared_ptr<BindingRecord>> bindings;
  if (shared_) {
    erase_if(shared_->bindings_, [&](const auto& entry) {
      if (entry.second->home == this) bindings.push_back(entry.second);
      return entry.second->home == this;
    });
  }
}

std::string Binder::Describe() const {
  return context_ ? ClassName(*context_) : "the shared binder";
}

}  // namespace engine
