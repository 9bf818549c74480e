// Packs each file of a folder into the bundle named after it, and writes the catalogue of them all:
//
//   bundle_packer content/bundles build/content
//
// hero.svg (or .png, .jpg) becomes "hero_png", hero.json "hero_json", hero.atlas.txt "hero_atlas_txt". Subfolders only
// keep the files in order: they are no part of a name.

#include <iostream>
#include <map>

#include "engine/files/asset_bundle.h"
#include "framework/assets/bundles/utility.h"

namespace {

using Engine::Json;
using Engine::Path;
using Veltrane::Utility;

constexpr std::int64_t ShippedVersion = 1;  // a server replaces a bundle by naming a higher one

std::string BundleNameOf(const Path& file) {
  static const std::map<Path, const char*> extensions{
      {".svg", Utility::PictureExtension},  {".png", Utility::PictureExtension}, {".jpg", Utility::PictureExtension},
      {".jpeg", Utility::PictureExtension}, {".json", Utility::JsonExtension},   {".txt", Utility::TextExtension}};
  const auto found = extensions.find(file.extension());
  if (found == extensions.end()) throw std::runtime_error(file.string() + ": no bundle holds a file of this kind");
  return Utility::GetBundleName(file.stem().string(), found->second);
}

std::map<std::string, Path> FindSources(const Path& folder) {
  std::map<std::string, Path> sources;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    const Path& file = entry.path();
    if (!entry.is_regular_file() || Engine::IsHiddenName(file.filename().string())) continue;
    const auto [known, isNew] = sources.emplace(BundleNameOf(file), file);
    if (!isNew) {
      throw std::runtime_error(Engine::Format("{0} and {1} would both be the bundle {2}", known->second.string(),
                                              file.string(), known->first));
    }
  }
  return sources;
}

void Pack(const Path& from, const Path& to) {
  const std::map<std::string, Path> sources = FindSources(from);
  const Path folder = to / Utility::GetPlatformForAssetBundles(Engine::Platform::Other);
  std::filesystem::remove_all(folder);
  Json::List rows;
  for (const auto& [name, file] : sources) {
    const auto content = Engine::ReadFile(file);
    if (!content) throw std::runtime_error(file.string() + ": the file cannot be read");
    Engine::AssetBundleWriter writer;
    writer.Add(file.filename().string(), *content);
    Engine::WriteFile(folder / name, writer.Finish(), Engine::Access::Everyone, Engine::Sync::Later);
    rows.emplace_back(Json::Members{{"name", name}, {"version", ShippedVersion}, {"dependencies", Json::List()}});
  }
  Engine::WriteFile(to / Utility::LocalBundleDataFile,
                    Json(Json::Members{{Utility::LocalBundleDataKey, std::move(rows)}}).Write(true));
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "Usage: bundle_packer SOURCE_FOLDER TARGET_FOLDER\n";
    return 2;
  }
  try {
    Pack(arguments[1], arguments[2]);
    return 0;
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
