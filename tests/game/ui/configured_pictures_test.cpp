#include <regex>
#include <set>

#include "engine/draw/picture.h"
#include "engine/files/asset_bundle.h"
#include "framework/assets/bundles/utility.h"
#include "tests/support/engine_test.h"

namespace Zelkin {
namespace {

using Engine::Json;

/// Finds pictures by the keys that they stand under, at any depth, so that new features and rows are covered too.
void CollectPictures(const Json& json, const std::string& key, std::set<std::string>& names) {
  static const std::regex pictureKey(
      "(.*_)?(picture|texture)s?|decoration_.*|tutorial_images|currency_icon|.*_bundle|Tile_bundle_.*");
  if (const auto* members = json.Get<Json::Members>()) {
    for (const auto& [name, value] : *members) CollectPictures(value, name, names);
  } else if (const auto* items = json.Get<Json::List>()) {
    for (const Json& item : *items) CollectPictures(item, key, names);
  } else if (const auto* name = json.Get<std::string>(); name && !name->empty()) {
    if (key == "Tile_bundle" || !std::regex_match(key, pictureKey)) return;  // the former is a prefix of sprite names
    if (*name == "bkg") return;                                              // the plain theme is never loaded
    names.insert(*name);
    if (key == "Background_bundle") names.insert(*name + "_thumbnail");
  }
}

using PictureContentTest = Testing::EngineTest;

TEST_F(PictureContentTest, EveryPictureThatTheBuiltInConfigurationNamesShipsAsABundle) {
  std::vector<Engine::Path> documents{Engine::Paths::Made() / "game.json"};
  // Tables may be assets anywhere else; in these folders a picture is a resource, or the text is made into the above.
  const std::set<Engine::Path> others{"bundles", "config", "levels", "pictures", "scenes", "templates", "texts"};
  for (const auto& entry : std::filesystem::recursive_directory_iterator(Engine::Paths::Content())) {
    const Engine::Path top = *entry.path().lexically_relative(Engine::Paths::Content()).begin();
    const bool isHidden = Engine::IsHiddenName(entry.path().filename().string());
    if (isHidden || entry.path().extension() != ".json" || others.contains(top)) continue;
    documents.push_back(entry.path());
  }
  std::set<std::string> names;
  for (const Engine::Path& file : documents) CollectPictures(Json::Parse(Engine::ReadFile(file).value()), "", names);

  EXPECT_FALSE(names.empty());
  for (const std::string& name : names) {
    using Veltrane::Utility;
    const auto bundle = Engine::AssetBundle::Open(Engine::Paths::Made() / Utility::GetPlatformName() /
                                                  Utility::GetBundleName(name, Utility::PictureExtension));
    EXPECT_TRUE(bundle && bundle->Load<Engine::Picture>(name)) << "content/bundles/ has no picture " << name;
  }
}

}  // namespace
}  // namespace Zelkin
