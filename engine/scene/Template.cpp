#include "engine/scene/Template.h"

#include <algorithm>
#include <map>

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/scene/TemplateReader.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// The value of a text member of the object that has just started; empty when it has none.
std::string PeekText(const JsonReader& in, std::string_view name) {
  JsonReader ahead(in.Rest());
  ahead.Next();
  while (ahead.Next() == JsonToken::Name) {
    const bool isWanted = ahead.Text() == name;
    if (isWanted && ahead.Next() == JsonToken::Text) return std::string(ahead.Text());
    if (!isWanted || ahead.Token() == JsonToken::ArrayStart || ahead.Token() == JsonToken::ObjectStart)
      ahead.Skip();
  }
  return {};
}

void Expect(const JsonReader& in, JsonToken token, const char* expected) {
  if (in.Token() != token) throw WrongKind(in, expected);
}

// Files that are being read, to find circles of "extends".
std::vector<std::string>& OpenFiles() {
  static std::vector<std::string> files;
  return files;
}

struct OpenFile {
  explicit OpenFile(const std::string& file) { OpenFiles().push_back(file); }
  ~OpenFile() { OpenFiles().pop_back(); }
};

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
  auto copy = source.CopyObjects();
  source.CopyMembers();
  source.EndCopy();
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
  if (std::find(OpenFiles().begin(), OpenFiles().end(), file_) != OpenFiles().end()) {
    Report(1, "extends itself by way of \"" + OpenFiles().back() + "\"");
    return nullptr;
  }
  const OpenFile open(file_);
  try {
    JsonReader in(text_);
    in.Next();
    if (auto root = ReadObject(in, nullptr)) roots_.push_back(std::move(root));
    ResolveLinks();
  } catch (const JsonError& error) {
    Report(error.line, error.what());
  }
  return roots_.empty() ? nullptr : std::move(roots_.front());
}

std::vector<std::unique_ptr<SceneObject>> TemplateReader::ReadScene() {
  const OpenFile open(file_);
  isScene_ = true;
  try {
    JsonReader in(text_);
    in.Next();
    Expect(in, JsonToken::ObjectStart, "an object");
    while (in.Next() == JsonToken::Name) {
      if (in.Text() != "objects") {
        UnknownMember(in.Text(), in);
        in.Skip();
        continue;
      }
      in.Next();
      Expect(in, JsonToken::ArrayStart, "a list of objects");
      while (in.Next() != JsonToken::ArrayEnd) {
        if (auto root = ReadObject(in, nullptr)) roots_.push_back(std::move(root));
      }
    }
    ResolveLinks();
  } catch (const JsonError& error) {
    Report(error.line, error.what());
  }
  return std::move(roots_);
}

// The object before its entry changes it: a copy of what it extends, or an empty one. None when it cannot be
// made.
std::unique_ptr<SceneObject> TemplateReader::Start(JsonReader& in, SceneObject* above) {
  const std::string base = PeekText(in, "extends"), name = PeekText(in, "name");
  if (base.empty()) {
    if (name.empty()) Report(in.Line(), "expected a \"name\" or \"extends\"");
    return TemplateBuilder::Object(name.empty() ? "unnamed" : name);
  }
  const auto found = Resources::Load<Template>(base);
  if (!found) {
    Report(in.Line(), (above ? above->Path() + "/" : "") + name + ": expected a template, found none at \"" +
                          base + "\"");
    return nullptr;
  }
  auto object = Copy(found->Root());
  if (!name.empty()) object->SetName(name);
  return object;
}

std::unique_ptr<SceneObject> TemplateReader::ReadObject(JsonReader& in, SceneObject* above) {
  Expect(in, JsonToken::ObjectStart, "an object");
  auto object = Start(in, above);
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
  SceneObject* outer = std::exchange(current_, &object);
  while (in.Next() == JsonToken::Name) {
    const std::string key(in.Text());
    if (key == "name" || key == "extends") {
      in.Skip();
      continue;
    }
    if (key == "children") {
      in.Next();
      ReadChildren(object, in);
      continue;
    }
    if (key == "components") {
      in.Next();
      ReadComponents(object, in);
      continue;
    }
    if (key == "transform" || key == "rect") {
      in.Next();
      ReadPose(object, in, key == "rect");
      continue;
    }
    const bool isKnown = key == "active" || key == "tag" || key == "layer";
    if (!isKnown) {
      UnknownMember(key, in);
      in.Skip();
      continue;
    }
    in.Next();
    ReadMember(key, in, [&] {
      if (key == "active") KindOf<bool>().Read(&object.isActive_, in, this);
      if (key == "tag") KindOf<std::string>().Read(&object.tag_, in, this);
      if (key == "layer") object.layer_ = static_cast<int>(ReadWhole(in, 0, 31));
    });
  }
  current_ = outer;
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

void TemplateReader::ReadComponents(SceneObject& object, JsonReader& in) {
  Expect(in, JsonToken::ArrayStart, "a list of components");
  // The k-th entry of a type changes the k-th inherited component of that type.
  std::vector<Component*> inherited;
  for (const auto& component : object.Components()) inherited.push_back(component.get());
  while (in.Next() != JsonToken::ArrayEnd) {
    Expect(in, JsonToken::ObjectStart, "a component such as { \"Image\": {} }");
    Component* component = nullptr;
    std::int32_t order = 0;
    bool hasOrder = false;
    while (in.Next() == JsonToken::Name) {
      const std::string key(in.Text());
      if (key == "order") {
        in.Next();
        ReadMember(key, in, [&] { KindOf<std::int32_t>().Read(&order, in, this); });
        hasOrder = true;
        continue;
      }
      const Type* type = Types::Find(key);
      if (!type || !type->CanCreate() || !type->Is(TypeOf<Component>())) {
        Report(in.Line(), object.Path() + ": expected a component type, got \"" + key + "\"");
        in.Skip();
        continue;
      }
      const auto same = std::find_if(inherited.begin(), inherited.end(),
                                     [&](Component* old) { return old && &old->ClassType() == type; });
      if (same != inherited.end()) {
        component = std::exchange(*same, nullptr);
      } else {
        component = object.Insert(*type);
      }
      in.Next();
      ReadMembers(*component, in);
    }
    if (component && hasOrder) component->order_ = order;
  }
}

void TemplateReader::ReadChildren(SceneObject& object, JsonReader& in) {
  Expect(in, JsonToken::ArrayStart, "a list of objects");
  const std::ptrdiff_t inherited = object.ChildCount();
  while (in.Next() != JsonToken::ArrayEnd) {
    Expect(in, JsonToken::ObjectStart, "an object");
    const std::string name = PeekText(in, "name");
    const bool isNew = !PeekText(in, "extends").empty();
    const auto end = object.children_.begin() + inherited;
    const auto same =
        std::find_if(object.children_.begin(), end, [&](auto& child) { return child->Name() == name; });
    if (!isNew && same != end) {
      ReadEntry(**same, in);
      continue;
    }
    if (auto child = ReadObject(in, &object)) TemplateBuilder::AddChild(object, std::move(child));
  }
}

void TemplateReader::ReadMember(const std::string& name, JsonReader& in, const std::function<void()>& read) {
  const int depth =
      in.Depth() - (in.Token() == JsonToken::ObjectStart || in.Token() == JsonToken::ArrayStart);
  const std::size_t links = links_.size();
  try {
    read();
  } catch (const WrongKind& error) {
    Report(error.line, current_->Path() + ": " + name + ": " + error.reason);
    // What was read of the value is gone, and with it the places where its references would go.
    links_.resize(links);
    while (in.Depth() > depth) in.Next();
  }
}

void TemplateReader::UnknownMember(std::string_view name, const JsonReader& at) {
  Report(at.Line(),
         (current_ ? current_->Path() + ": " : "") + "unknown member \"" + std::string(name) + "\"");
}

void TemplateReader::Link(std::string_view path, std::string wanted, const JsonReader& at,
                          std::function<bool(Object&)> take) {
  links_.push_back({std::string(path), std::move(wanted), current_->Path(), at.Line(), std::move(take)});
}

std::shared_ptr<Asset> TemplateReader::Load(const Type& type, std::string_view path, const JsonReader& at) {
  auto asset = Resources::Load(type, path);
  if (!asset) {
    Report(at.Line(), current_->Path() + ": expected a " + type.Name() + ", found none at \"" +
                          std::string(path) + "\"");
  }
  return asset;
}

void TemplateReader::ReadCalls(EventBase& event, JsonReader& in) {
  Expect(in, JsonToken::ArrayStart, "a list of calls");
  event.storedCalls.clear();
  while (in.Next() != JsonToken::ArrayEnd) {
    Expect(in, JsonToken::ObjectStart, "a call such as { \"target\": \".\", \"call\": \"OnClose\" }");
    const std::string target = PeekText(in, "target"), call = PeekText(in, "call");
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
      if (key != "target" && key != "call") UnknownMember(key, in);
      in.Skip();
    }
    const std::size_t index = event.storedCalls.size();
    event.storedCalls.emplace_back();
    auto take = [this, &event, index, call, with, line, from = current_](Object& candidate) {
      auto* component = dynamic_cast<Component*>(&candidate);
      const Operation* operation =
          component ? component->ClassType().Members(*component).FindOperation(call) : nullptr;
      if (!operation) return false;
      StoredCall& stored = event.storedCalls[index];
      stored.target = component;
      stored.operation = operation;
      if (with.empty()) return true;
      if (!operation->readValue) {
        Report(line, from->Path() + ": \"" + call + "\" takes no value from a file");
        return true;
      }
      JsonReader value(with);
      value.Next();
      try {
        stored.value = operation->readValue(value, *this);
      } catch (const WrongKind& error) {
        Report(line, from->Path() + ": " + call + ": " + error.reason);
      }
      return true;
    };
    links_.push_back(
        {target, "component with the operation \"" + call + "\"", current_->Path(), line, std::move(take)});
  }
}

// All objects of this file that the path fits.
std::vector<SceneObject*> TemplateReader::Match(std::string_view path) const {
  std::vector<SceneObject*> found;
  if (!isScene_) {
    found.push_back(roots_.front().get());
    if (path == ".") return found;
  }
  bool isFirst = isScene_;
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
    const std::vector<SceneObject*> matches = Match(link.path);
    if (matches.size() != 1) {
      Report(link.line, link.from + ": expected one object at \"" + link.path + "\", found " +
                            (matches.empty() ? "none" : NumberText(matches.size())));
      continue;
    }
    SceneObject& object = *matches.front();
    bool isTaken = link.take(object);
    for (std::size_t i = 0; !isTaken && i < object.Components().size(); ++i)
      isTaken = link.take(*object.Components()[i]);
    if (!isTaken) Report(link.line, link.from + ": expected a " + link.wanted + " at \"" + link.path + "\"");
  }
}

void TemplateReader::Report(int line, const std::string& text) const {
  Log::Error(file_ + ":" + NumberText(line) + ": " + text);
}

}  // namespace engine
