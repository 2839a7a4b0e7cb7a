#include "engine/scene/Template.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/scene/TemplateReader.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// The values of some text members of the object that has just started; empty where it has none.
template <std::size_t count>
std::array<std::string, count> PeekTexts(const JsonReader& in, const char* const (&names)[count]) {
  std::array<std::string, count> texts;
  JsonReader ahead(in.Rest());
  ahead.Next();
  while (ahead.Next() == JsonToken::Name) {
    const auto name = std::find(std::begin(names), std::end(names), ahead.Text());
    if (name == std::end(names)) {
      ahead.Skip();
    } else if (ahead.Next() == JsonToken::Text) {
      texts[static_cast<std::size_t>(name - names)] = ahead.Text();
    } else if (ahead.Token() == JsonToken::ArrayStart || ahead.Token() == JsonToken::ObjectStart) {
      ahead.Skip();
    }
  }
  return texts;
}

void Expect(const JsonReader& in, JsonToken token, const char* expected) {
  if (in.Token() != token) throw WrongKind(in, expected);
}

int CountObjects(const SceneObject& object) {
  int count = 1;
  for (const auto& child : object.Children()) count += CountObjects(*child);
  return count;
}

constexpr const char* kKeys[] = {"name",      "extends", "active",     "tag",     "layer",
                                 "transform", "rect",    "components", "children"};

}  // namespace

Template::~Template() = default;

std::shared_ptr<Template> Template::FromJson(std::string_view text, const std::string& file) {
  auto root = TemplateReader(text, file).ReadTemplate();
  return root ? std::make_shared<Template>(std::move(root)) : nullptr;
}

// ---- Building

std::unique_ptr<SceneObject> TemplateBuilder::Object(std::string name) {
  return SceneObject::Bare(std::move(name));
}

SceneObject& TemplateBuilder::AddChild(SceneObject& parent, std::unique_ptr<SceneObject> child) {
  child->parent_ = &parent;
  parent.children_.push_back(std::move(child));
  return *parent.children_.back();
}

Component* TemplateBuilder::Add(SceneObject& object, const Type& type) {
  return object.Insert(type);
}

// ---- Copying

namespace {

Object* CopyInTree(Object* original) {
  if (auto* object = dynamic_cast<SceneObject*>(original)) return object->CopyOrSelf();
  if (auto* component = dynamic_cast<Component*>(original)) return component->Host().CopyOrSelf(*component);
  return original;
}

}  // namespace

SceneObject* SceneObject::CopyOrSelf() {
  return copy_ ? copy_ : this;
}

Component* SceneObject::CopyOrSelf(Component& component) {
  if (!copy_) return &component;
  for (std::size_t i = 0; i < components_.size(); ++i) {
    if (components_[i].get() == &component) return copy_->components_[i].get();
  }
  return &component;
}

std::unique_ptr<SceneObject> SceneObject::CopyObjects() const {
  std::unique_ptr<SceneObject> copy(new SceneObject(name_));
  copy->tag_ = tag_;
  copy->layer_ = layer_;
  copy->hasOwnLayer_ = hasOwnLayer_;
  copy->isActive_ = isActive_;
  copy->components_.reserve(components_.size());
  for (const auto& component : components_) {
    std::unique_ptr<Component> made(static_cast<Component*>(component->type_->Construct().release()));
    made->host_ = copy.get();
    made->type_ = component->type_;
    made->order_ = component->order_;
    World::Get().Register(*made);
    copy->components_.push_back(std::move(made));
  }
  for (const auto& component : copy->components_) component->Made();
  copy->children_.reserve(children_.size());
  for (const auto& child : children_) {
    copy->children_.push_back(child->CopyObjects());
    copy->children_.back()->parent_ = copy.get();
  }
  copy_ = copy.get();
  return copy;
}

// References inside the copied tree point into the copy, so members follow once all objects exist.
void SceneObject::CopyMembers() const {
  for (std::size_t i = 0; i < components_.size(); ++i) {
    const Component& from = *components_[i];
    from.type_->Members(from).Copy(&from, copy_->components_[i].get(), &CopyInTree);
  }
  for (const auto& child : children_) child->CopyMembers();
}

void SceneObject::EndCopy() const {
  copy_ = nullptr;
  for (const auto& child : children_) child->EndCopy();
}

std::unique_ptr<SceneObject> TemplateReader::Copy(const SceneObject& source) {
  // Constructors and setters may throw. No mark may stay then: it would lead to a copy that is gone.
  struct Marks {
    const SceneObject& source;
    ~Marks() { source.EndCopy(); }
  };
  const Marks marks{source};
  auto copy = source.CopyObjects();
  source.CopyMembers();
  return copy;
}

Ref<SceneObject> SceneObject::Enter(std::unique_ptr<SceneObject> made, const Vector3* position,
                                    const Quaternion* rotation) {
  SceneObject* object = made.get();
  World::Get().AddRoot(std::move(made), World::Get().Current());
  if (position) object->Transform().SetPosition(*position);
  if (rotation) object->Transform().SetRotation(*rotation);
  World::Get().Activate({object});
  return object;
}

Ref<SceneObject> Instantiate(const SceneObject& source) {
  const World::Batch batch;
  auto copy = TemplateReader::Copy(source);
  copy->SetName(source.Name() + "(Clone)");
  return SceneObject::Enter(std::move(copy), nullptr, nullptr);
}

Ref<SceneObject> Instantiate(const SceneObject& source, Vector3 position, const Quaternion& rotation) {
  const World::Batch batch;
  auto copy = TemplateReader::Copy(source);
  copy->SetName(source.Name() + "(Clone)");
  return SceneObject::Enter(std::move(copy), &position, &rotation);
}

Ref<SceneObject> Instantiate(const std::shared_ptr<Template>& source) {
  if (source) return Instantiate(source->Root());
  throw MissingObject("template");
}

Ref<SceneObject> Instantiate(const std::shared_ptr<Template>& source, Vector3 position,
                             const Quaternion& rotation) {
  if (source) return Instantiate(source->Root(), position, rotation);
  throw MissingObject("template");
}

// ---- Reading

std::unique_ptr<SceneObject> TemplateReader::ReadTemplate() {
  try {
    JsonReader in(text_);
    in.Next();
    if (auto root = ReadObject(in, nullptr)) {
      PassLayersDown(*root);
      roots_.push_back(std::move(root));
    }
    ResolveLinks();
  } catch (const JsonError& error) {
    Report(error.line, error.what());
  }
  return roots_.empty() ? nullptr : std::move(roots_.front());
}

std::vector<std::unique_ptr<SceneObject>> TemplateReader::ReadScene() {
  isScene_ = true;
  try {
    JsonReader in(text_);
    in.Next();
    Expect(in, JsonToken::ObjectStart, "an object");
    while (in.Next() == JsonToken::Name) {
      if (in.Text() != "objects") {
        UnknownMember(in.Text(), in, "a scene", {"objects"});
        in.Skip();
        continue;
      }
      in.Next();
      ReadItems("objects", in, [&] {
        auto root = ReadObject(in, nullptr);
        if (!root) return;
        PassLayersDown(*root);
        roots_.push_back(std::move(root));
      });
    }
    ResolveLinks();
  } catch (const JsonError& error) {
    Report(error.line, error.what());
  }
  return std::move(roots_);
}

// The object before its entry changes it: a copy of what it extends, or an empty one. None when it cannot be
// made.
std::unique_ptr<SceneObject> TemplateReader::Start(const std::string& name, const std::string& base, int line,
                                                   const SceneObject* above) {
  if (base.empty()) {
    if (name.empty()) Report(line, "expected a \"name\" or \"extends\"");
    return TemplateBuilder::Object(name.empty() ? "unnamed" : name);
  }
  const auto found = Resources::Load<Template>(base);
  if (!found) {
    ReportAt(line, (above ? above->Path() + "/" : "") + name,
             "expected a template, found none at \"" + base + "\"");
    return nullptr;
  }
  // A few files that extend each other twice could ask for more objects than there is memory.
  constexpr int kMost = 20000;
  copied_ += CountObjects(found->Root());
  if (copied_ > kMost) throw JsonError("the templates that it extends have too many objects", line, 1);
  auto object = Copy(found->Root());
  if (!name.empty()) object->SetName(name);
  return object;
}

std::unique_ptr<SceneObject> TemplateReader::ReadObject(JsonReader& in, SceneObject* above) {
  Expect(in, JsonToken::ObjectStart, "an object");
  const auto [name, base] = PeekTexts(in, {"name", "extends"});
  auto object = Start(name, base, in.Line(), above);
  if (!object) {
    in.Skip();
    return nullptr;
  }
  // While it is read it already knows its parent, for the sake of error lines.
  object->parent_ = above;
  ReadEntry(*object, in);
  return object;
}

void TemplateReader::ReadEntry(SceneObject& object, JsonReader& in) {
  struct Entry {
    SceneObject*& current;
    SceneObject* outer;
    ~Entry() { current = outer; }
  };
  const Entry entry{current_, std::exchange(current_, &object)};
  std::vector<std::string> given;
  while (in.Next() == JsonToken::Name) {
    const std::string key(in.Text());
    if (std::find(given.begin(), given.end(), key) != given.end()) {
      // It would change what the first one made, into which links may lead.
      RepeatedMember(key, in);
      in.Skip();
      continue;
    }
    given.push_back(key);
    if (key == "name" || key == "extends") {
      in.Skip();  // it was read ahead
    } else if (std::find(std::begin(kKeys), std::end(kKeys), key) == std::end(kKeys)) {
      UnknownMember(key, in, "an object", {std::begin(kKeys), std::end(kKeys)});
      in.Skip();
    } else {
      in.Next();
      ReadMember(key, in, [&] { ReadKey(object, key, in); });
    }
  }
}

void TemplateReader::ReadKey(SceneObject& object, const std::string& key, JsonReader& in) {
  if (key == "active") KindOf<bool>().Read(&object.isActive_, in, this);
  if (key == "tag") KindOf<std::string>().Read(&object.tag_, in, this);
  if (key == "layer") {
    object.layer_ = static_cast<int>(ReadWhole(in, 0, 31));
    object.hasOwnLayer_ = true;
  }
  if (key == "transform" || key == "rect") ReadPose(object, in, key == "rect");
  if (key == "components") ReadComponents(object, in);
  if (key == "children") ReadChildren(object, in);
}

void TemplateReader::ReadPose(SceneObject& object, JsonReader& in, bool isRect) {
  if (isRect) {
    const Type* type = Types::Find("UiRect");
    if (!type) throw std::logic_error("the interface's types are not registered");
    if (!object.Transform().ClassType().Is(*type)) object.Insert(*type);
  }
  ReadMembers(object.Transform(), in);
}

void TemplateReader::ReadMembers(Component& component, JsonReader& in) {
  component.ClassType().Members(component).Read(dynamic_cast<void*>(&component), in, this);
}

void TemplateReader::ReadItems(const std::string& name, JsonReader& in,
                               const std::function<void()>& readItem) {
  Expect(in, JsonToken::ArrayStart, "a list");
  while (in.Next() != JsonToken::ArrayEnd) ReadMember(name, in, readItem);
}

void TemplateReader::ReadComponents(SceneObject& object, JsonReader& in) {
  std::vector<Component*> inherited;
  for (const auto& component : object.Components()) inherited.push_back(component.get());
  ReadItems("components", in, [&] { ReadComponent(object, inherited, in); });
}

// The k-th entry of a type changes the k-th inherited component of that type.
void TemplateReader::ReadComponent(SceneObject& object, std::vector<Component*>& inherited, JsonReader& in) {
  Expect(in, JsonToken::ObjectStart, "a component such as { \"Image\": {} }");
  Component* component = nullptr;
  std::optional<std::int32_t> order;
  while (in.Next() == JsonToken::Name) {
    const std::string key(in.Text());
    if (key == "order") {
      in.Next();
      ReadMember(key, in, [&] { KindOf<std::optional<std::int32_t>>().Read(&order, in, this); });
      continue;
    }
    const Type* type = Types::Find(key);
    if (!type || !type->CanCreate() || !type->Is(TypeOf<Component>())) {
      Report(in.Line(), "expected a component type, got \"" + key + "\"");
      in.Skip();
      continue;
    }
    const auto same = std::find_if(inherited.begin(), inherited.end(),
                                   [&](const Component* old) { return old && &old->ClassType() == type; });
    component = same != inherited.end() ? std::exchange(*same, nullptr) : object.Insert(*type);
    in.Next();
    ReadMember(key, in, [&] { ReadMembers(*component, in); });
  }
  if (component && order) component->order_ = *order;
}

void TemplateReader::ReadChildren(SceneObject& object, JsonReader& in) {
  const std::ptrdiff_t inherited = object.ChildCount();
  ReadItems("children", in, [&] {
    Expect(in, JsonToken::ObjectStart, "an object");
    if (inherited > 0) {
      const auto [name, base] = PeekTexts(in, {"name", "extends"});
      const auto end = object.children_.begin() + inherited;
      const auto same = std::find_if(object.children_.begin(), end,
                                     [&name = name](const auto& child) { return child->Name() == name; });
      if (base.empty() && same != end) return ReadEntry(**same, in);
    }
    if (auto child = ReadObject(in, &object)) TemplateBuilder::AddChild(object, std::move(child));
  });
}

bool TemplateReader::ReadMember(const std::string& name, JsonReader& in, const std::function<void()>& read) {
  const std::size_t links = links_.size();
  if (TemplateLinks::ReadMember(name, in, read)) return true;
  // What was read of the value is gone, and with it the places where its references would go.
  links_.resize(links);
  return false;
}

void TemplateReader::Link(std::string_view path, std::string wanted, const JsonReader& at,
                          std::function<bool(Object&)> take) {
  links_.push_back({std::string(path), std::move(wanted), current_, at.Line(), std::move(take)});
}

std::shared_ptr<Asset> TemplateReader::Load(const Type& type, std::string_view path, const JsonReader& at) {
  auto asset = Resources::Load(type, path);
  if (!asset) {
    Report(at.Line(), "expected a " + type.Name() + ", found none at \"" + std::string(path) + "\"");
  }
  return asset;
}

void TemplateReader::ReadCalls(EventBase& event, JsonReader& in) {
  Expect(in, JsonToken::ArrayStart, "a list of calls");
  event.storedCalls.clear();
  while (in.Next() != JsonToken::ArrayEnd) ReadCall(event, in);
}

void TemplateReader::ReadCall(EventBase& event, JsonReader& in) {
  Expect(in, JsonToken::ObjectStart, "a call such as { \"target\": \".\", \"call\": \"OnClose\" }");
  const auto [target, call] = PeekTexts(in, {"target", "call"});
  std::string_view with;
  const int line = in.Line();
  while (in.Next() == JsonToken::Name) {
    const std::string key(in.Text());
    if (key == "with") {
      in.Next();
      with = in.Rest();
      if (in.Token() == JsonToken::ObjectStart || in.Token() == JsonToken::ArrayStart) in.Skip();
      continue;
    }
    if (key != "target" && key != "call") UnknownMember(key, in, "a call", {"target", "call", "with"});
    in.Skip();
  }
  const std::size_t index = event.storedCalls.size();
  event.storedCalls.emplace_back();
  auto take = [this, &event, index, call, with, line, from = current_](Object& candidate) {
    auto* component = dynamic_cast<Component*>(&candidate);
    const Operation* operation =
        component ? component->ClassType().Members(*component).FindOperation(call) : nullptr;
    if (!operation) return false;
    event.storedCalls[index] = {component, operation, ReadCallValue(*operation, with, line, *from)};
    return true;
  };
  links_.push_back(
      {target, "component with the operation \"" + call + "\"", current_, line, std::move(take)});
}

// None when the file gives none, and after an error line when it is of the wrong kind.
std::any TemplateReader::ReadCallValue(const Operation& operation, std::string_view text, int line,
                                       const SceneObject& from) {
  if (text.empty()) return {};
  if (!operation.readValue) {
    ReportAt(line, from.Path(), "\"" + operation.name + "\" takes no value from a file");
    return {};
  }
  JsonReader in(text);
  in.Next();
  try {
    return operation.readValue(in, *this);
  } catch (const WrongKind& error) {
    ReportAt(line, from.Path(), operation.name + ": " + error.reason);
    return {};
  }
}

void TemplateReader::PassLayersDown(SceneObject& object) {
  for (const auto& child : object.children_) {
    if (!child->hasOwnLayer_) child->layer_ = object.layer_;
    PassLayersDown(*child);
  }
}

// All objects of this file that the path fits.
std::vector<SceneObject*> TemplateReader::Match(std::string_view path, SceneObject* from) const {
  std::vector<SceneObject*> found;
  const bool isOwn = path.starts_with("./");
  if (isOwn) {
    found.push_back(from);
    path.remove_prefix(2);
  } else if (!isScene_) {
    found.push_back(roots_.front().get());
    if (path == ".") return found;
  }
  bool isFirst = isScene_ && !isOwn;
  while (!path.empty()) {
    const std::size_t slash = std::min(path.find('/'), path.size());
    const std::string_view name = path.substr(0, slash);
    path.remove_prefix(std::min(slash + 1, path.size()));
    std::vector<SceneObject*> next;
    auto add = [&](const std::vector<std::unique_ptr<SceneObject>>& objects) {
      for (const auto& object : objects) {
        if (object->Name() == name) next.push_back(object.get());
      }
    };
    if (isFirst) {
      add(roots_);
    } else {
      for (const SceneObject* object : found) add(object->Children());
    }
    isFirst = false;
    found = std::move(next);
  }
  return found;
}

void TemplateReader::ResolveLinks() {
  if (roots_.empty()) return;
  for (const Pending& link : links_) {
    const std::vector<SceneObject*> matches = Match(link.path, link.from);
    if (matches.size() != 1) {
      ReportAt(link.line, link.from->Path(),
               "expected one object at \"" + link.path + "\", found " +
                   (matches.empty() ? "none" : NumberText(matches.size())));
      continue;
    }
    SceneObject& object = *matches.front();
    bool isTaken = link.take(object);
    for (std::size_t i = 0; !isTaken && i < object.Components().size(); ++i)
      isTaken = link.take(*object.Components()[i]);
    if (!isTaken)
      ReportAt(link.line, link.from->Path(), "expected a " + link.wanted + " at \"" + link.path + "\"");
  }
}

void TemplateReader::Report(int line, const std::string& text) const {
  ReportAt(line, current_ ? current_->Path() : "", text);
}

void TemplateReader::ReportAt(int line, const std::string& object, const std::string& text) const {
  Log::Error(file_ + ":" + NumberText(line) + ": " + (object.empty() ? "" : object + ": ") + text);
}

}  // namespace engine
