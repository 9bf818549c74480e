/*
 * Checks that SaveVersion, given the built-in game document, writes the same config_version.json
 * that lies beside it.
 */
#include "game/extras/local_config_updater.h"

#include "engine/files/file.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "tests/support/engine_test.h"

namespace Zelkin {
namespace {

using LocalConfigUpdaterTest = Testing::EngineTest;

TEST_F(LocalConfigUpdaterTest, TheVersionOfTheBuiltInDocumentIsWrittenAsTheBuildWritesIt) {
  const auto read = [](const Engine::Path& file) {
    return Veltrane::JsonAttrParser::SimpleParse(Engine::ReadFile(file).value());
  };
  // Both sides are parsed and printed again before they are compared, so differences in spacing do
  // not count.
  const auto save = [&](const Veltrane::Attr& document) {
    ZKBuildUtils::LocalConfigUpdater::SaveVersion(document, Veltrane::JsonAttrSerializer(), Folder.string());
    return read(Folder / "config_version.json").ToString();
  };
  EXPECT_EQ(save(read(Engine::Paths::Made() / "game.json")),
            read(Engine::Paths::Made() / "config_version.json").ToString());
  // A document without a version is written as version 0.
  EXPECT_EQ(save(Veltrane::AttrDic()), R"({"config_version":0})");
}

}  // namespace
}  // namespace Zelkin
