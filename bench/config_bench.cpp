/*
 * Times the reading of a configuration with 1,000 levels into the game's own objects, beside a
 * plain JSON parse of the same text. The text is made once, by repeating the levels of the built
 * document, and both benchmarks share it. The plain parse thus serves as a measure for the fuller
 * one.
 */
#include <benchmark/benchmark.h>

#include "engine/files/file.h"
#include "engine/object/json.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/features/reminders/notification_collection_data.h"
#include "game/model/config/game_config.h"
#include "game/model/levels/level_model_collection.h"

namespace {

using namespace Veltrane;

/// The built-in document, with the default mode's levels repeated up to 1,000.
const std::string& LargeDocument() {
  static const std::string text = [] {
    const Attr document = JsonAttrParser::SimpleParse(Engine::ReadFile(Engine::Paths::Made() / "game.json").value());
    // Levels added here must show up in `document`, which is serialized below, so this relies on
    // AsDic sharing its content instead of copying it.
    AttrDic levels = document["config"]["crossword-crossed"]["levels"].AsDic();
    const int written = levels.Count();
    for (int id = written + 1; id <= 1000; ++id) {
      // With 30 written levels, id 31 copies level 31 % 30 + 1 = 2. At least one level must be
      // there, or the remainder has no divisor. The clone keeps the source's own level_id
      // unchanged.
      AttrDic copy = levels[Engine::ToText(id % written + 1)].Clone().AsDic();
      copy.Set("level_id", id);
      levels.Set(Engine::ToText(id), copy);
    }
    return JsonAttrSerializer().Serialize(document);
  }();
  return text;
}

void ParseConfiguration(benchmark::State& state) {
  const std::string& text = LargeDocument();
  for (auto _ : state) {
    const Attr config = JsonAttrParser::SimpleParse(text)["config"];
    Zelkin::GameConfig target;
    Zelkin::GlobalsConfigParser(target).Parse(config);
    target.VideoAdsConfigCollection = std::make_shared<Zelkin::VideoAdsConfigCollection>(config);
    target.NotificationCollectionData = Zelkin::NotificationConfigParser::Parse(config);
    target.LevelModelCollection =
        std::make_shared<Zelkin::LevelModelCollection>(config["crossword-crossed"]["levels"].AsDic());
    benchmark::DoNotOptimize(target);
  }
}
BENCHMARK(ParseConfiguration)->Name("configuration with 1,000 levels");

void ParsePlainJson(benchmark::State& state) {
  const std::string& text = LargeDocument();
  for (auto _ : state) benchmark::DoNotOptimize(Engine::Json::Parse(text));
}
BENCHMARK(ParsePlainJson)->Name("configuration with 1,000 levels/plain JSON parse");

}  // namespace
