#include "engine/assets/AssetJson.h"

#include "engine/core/Log.h"
#include "engine/core/Number.h"

namespace engine {
namespace {

class FileLinks final : public TemplateLinks {
 public:
  explicit FileLinks(const AssetFile& file) : file_(file) {}

  void Report(int line, const std::string& text) const override {
    Log::Error(file_.location + ":" + NumberText(line) + ": " + text);
  }

  void Link(std::string_view, std::string, const JsonReader& at, std::function<bool(Object&)>) override {
    throw WrongKind(at, "no object: this file belongs to no scene");
  }
  std::shared_ptr<Asset> Load(const Type& type, std::string_view path, const JsonReader& at) override {
    auto asset = Resources::Load(type, path);
    if (!asset)
      Report(at.Line(), "expected a " + type.Name() + ", found none at \"" + std::string(path) + "\"");
    return asset;
  }
  void ReadCalls(EventBase&, JsonReader& in) override {
    throw WrongKind(in, "no calls: this file belongs to no scene");
  }

 private:
  const AssetFile& file_;
};

}  // namespace

bool ReadAssetJson(const AssetFile& file, const MemberTable& members, void* record) {
  const std::string text = file.Text();
  FileLinks links(file);
  try {
    JsonReader in(text);
    in.Next();
    members.Read(record, in, &links);
    return true;
  } catch (const JsonError& error) {
    links.Report(error.line, error.what());
    return false;
  }
}

}  // namespace engine
