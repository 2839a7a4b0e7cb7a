// pack PACKAGE FOLDER...: puts the folders' files together into the package that the game reads. A file of a
// later folder replaces the one of the same name in an earlier folder: that is how an artist's picture takes
// the place of a generated one, even where that has two pixels for each unit ("star@2.png") and the artist's
// does not. Names that differ only in case would be one resource, so they are an error.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;

struct Source {
  std::string name;  // inside the package, as it is spelled
  fs::path file;
  int folder;
};

std::string Lower(std::string text) {
  std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
  return text;
}

std::string Bytes(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

bool IsSame(const fs::path& a, const fs::path& b) {
  std::error_code error;
  return fs::file_size(a, error) == fs::file_size(b, error) && !error && Bytes(a) == Bytes(b);
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 3) {
    std::fprintf(stderr, "usage: pack PACKAGE FOLDER...\n");
    return 2;
  }
  std::map<std::string, Source> sources;
  for (int i = 2; i < count; ++i) {
    if (!fs::exists(arguments[i])) continue;
    for (const auto& entry : fs::recursive_directory_iterator(arguments[i])) {
      if (!entry.is_regular_file()) continue;
      Source source{entry.path().lexically_relative(arguments[i]).generic_string(), entry.path(), i};
      const std::string key = Lower(source.name);
      if (key.ends_with(".png")) {
        const auto finer = sources.find(key.substr(0, key.size() - 4) + "@2.png");
        if (finer != sources.end() && finer->second.folder < i) sources.erase(finer);
      }
      Source& known = sources[key];
      if (!known.name.empty() && known.name != source.name) {
        std::fprintf(stderr, "%s and %s differ only in case\n", known.file.c_str(), source.file.c_str());
        return 1;
      }
      known = std::move(source);
    }
  }

  const fs::path package = arguments[1];
  fs::create_directories(package);
  std::vector<fs::path> outdated;
  for (const auto& entry : fs::recursive_directory_iterator(package)) {
    if (!entry.is_regular_file()) continue;
    // A file whose name changed its case is another file: both together would be one resource.
    const std::string name = entry.path().lexically_relative(package).generic_string();
    const auto source = sources.find(Lower(name));
    if (source == sources.end() || source->second.name != name) outdated.push_back(entry.path());
  }
  for (const fs::path& file : outdated) fs::remove(file);
  for (const auto& [key, source] : sources) {
    const fs::path target = package / source.name;
    if (IsSame(source.file, target)) continue;
    fs::create_directories(target.parent_path());
    fs::copy_file(source.file, target, fs::copy_options::overwrite_existing);
  }
  return 0;
}
