#include "engine/core/Types.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <mutex>
#include <unordered_map>

#include "engine/core/Asset.h"
#include "engine/core/Members.h"

namespace engine {
namespace {

struct Registry {
  std::unordered_map<std::string, Type*> byFullName;
  // A short name that several types have leads to none.
  std::unordered_map<std::string, Type*> byName;
  std::unordered_map<std::type_index, Type*> byClass;
  std::unordered_map<const Type*, std::vector<const Type*>> providers;  // by contract
};

Registry& TheRegistry() {
  static Registry registry;
  return registry;
}

std::string AfterLastDot(std::string_view fullName) {
  // Dots inside template arguments do not count.
  const auto end = std::min(fullName.find('<'), fullName.size());
  const auto dot = fullName.substr(0, end).rfind('.');
  return std::string(dot == std::string_view::npos ? fullName : fullName.substr(dot + 1));
}

struct Names {
  std::string full, brief;
};

Names Demangled(const std::type_info& type) {
  int status = 0;
  char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  std::string text = status == 0 ? name : type.name();
  std::free(name);
  for (std::size_t at = 0; (at = text.find("::", at)) != std::string::npos;) text.replace(at, 2, ".");
  return {text, AfterLastDot(text)};
}

// Every view asks for its name, and so does every thread that logs an exception. The compiler's own text is
// found by its place: reading it would take longer.
const Names& NamesOf(const std::type_info& type) {
  static std::mutex mutex;
  static auto& known = *new std::unordered_map<const char*, Names>;  // what ends after main may still log
  const std::lock_guard lock(mutex);
  const auto entry = known.find(type.name());
  return entry != known.end() ? entry->second : known.emplace(type.name(), Demangled(type)).first->second;
}

}  // namespace

std::string TypeText(const std::type_info& type) {
  return NamesOf(type).full;
}

std::string ShortTypeText(const std::type_info& type) {
  return NamesOf(type).brief;
}

void ThrowMissing(const std::type_info& type) {
  throw MissingObject(TypeText(type));
}

void Object::MakeAnchor() const {
  anchor_ = new Anchor(const_cast<Object*>(this));
}

std::string Object::Describe() const {
  return ClassName(*this);
}

std::string Asset::Describe() const {
  return assetPath_.empty() ? ClassName(*this) : ClassName(*this) + " " + assetPath_;
}

Type::Type(const TypeFacts& facts)
    : facts_(facts), name_(ShortTypeText(facts.info)), fullName_(TypeText(facts.info)) {
  if (facts.family) bases_.push_back(&facts.family());
}

Type& MakeType(const TypeFacts& facts) noexcept {
  return *new Type(facts);
}

bool Type::IsBelow(const Type& other) const {
  return std::any_of(bases_.begin(), bases_.end(), [&](const Type* base) { return base->Is(other); });
}

std::unique_ptr<Object> Type::Construct() const {
  if (!CanCreate()) throw std::logic_error(fullName_ + " cannot be made by name");
  return std::unique_ptr<Object>(facts_.maker());
}

std::shared_ptr<Object> Type::Create() const {
  std::shared_ptr<Object> object = Construct();
  object->Made();
  return object;
}

const MemberTable& Type::Members(const Object& sample) const {
  if (!members_) members_ = std::make_shared<const MemberTable>(MemberTable::Of(sample));
  return *members_;
}

Type& Types::Add(Type& type, std::string_view fullName, std::initializer_list<Type*> bases) {
  Registry& registry = TheRegistry();
  type.fullName_ = fullName;
  type.name_ = AfterLastDot(fullName);
  for (Type* base : bases) {
    if (std::find(type.bases_.begin(), type.bases_.end(), base) != type.bases_.end()) continue;
    type.bases_.push_back(base);
    // What a class needs, its subclasses need too.
    type.required_.insert(type.required_.end(), base->required_.begin(), base->required_.end());
  }
  registry.byClass[type.Info()] = &type;
  if (registry.byFullName.emplace(type.fullName_, &type).second) {
    const auto [entry, isNew] = registry.byName.emplace(type.name_, &type);
    if (!isNew && entry->second != &type) entry->second = nullptr;
  }
  return type;
}

const Type* Types::Find(std::string_view name) {
  const Registry& registry = TheRegistry();
  const std::string key(name);
  if (const auto full = registry.byFullName.find(key); full != registry.byFullName.end()) return full->second;
  const auto shortName = registry.byName.find(key);
  return shortName == registry.byName.end() ? nullptr : shortName->second;
}

const Type* Types::Of(const Object& object) {
  const auto& byClass = TheRegistry().byClass;
  const auto entry = byClass.find(typeid(object));
  return entry == byClass.end() ? nullptr : entry->second;
}

void Types::AddProvider(const Type& contract, const Type& provider) {
  if (!IsProvider(contract, provider)) TheRegistry().providers[&contract].push_back(&provider);
}

const std::vector<const Type*>& Types::Providers(const Type& contract) {
  return TheRegistry().providers[&contract];
}

bool Types::IsProvider(const Type& contract, const Type& provider) {
  const auto& providers = Providers(contract);
  return std::find(providers.begin(), providers.end(), &provider) != providers.end();
}

}  // namespace engine
