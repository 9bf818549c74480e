/*
 * Times how long the trivia collection takes to build from 2,000 rows, and how long the plain
 * level collection takes for the same rows. Both get their rows from ManyQuestions before the
 * timed loop, so reading and parsing the file is not measured.
 */
#include <benchmark/benchmark.h>

#include "engine/files/file.h"
#include "framework/data/attr/json_attr_parser.h"
#include "game/model/levels/level_model_collection.h"
#include "game/trivia/config/trivia_level_model_collection.h"

namespace {

using namespace Veltrane;

/// The built-in questions, repeated up to 2,000.
AttrList ManyQuestions() {
  const Attr document = JsonAttrParser::SimpleParse(Engine::ReadFile(Engine::Paths::Made() / "game.json").value());
  const AttrList written = document["config"]["trivia"]["trivia"].AsList();
  AttrList rows;
  for (int id = 1; id <= 2000; ++id) {
    // The remainder wraps around the written questions. Each row is cloned first, so that setting
    // its own level_id leaves the source row as it was.
    AttrDic copy = written[id % written.Count()].Clone().AsDic();
    copy.Set("level_id", id);
    rows.Add(copy);
  }
  return rows;
}

void ParseQuestions(benchmark::State& state) {
  const AttrDic section{{"trivia", ManyQuestions()}};
  for (auto _ : state) benchmark::DoNotOptimize(Zelkin::TriviaLevelModelCollection(section));
}
BENCHMARK(ParseQuestions)->Name("2,000 trivia questions");

void ParseQuestionsAsLevels(benchmark::State& state) {
  const AttrDic rows = ManyQuestions().AsDic();
  for (auto _ : state) benchmark::DoNotOptimize(Zelkin::LevelModelCollection(rows));
}
BENCHMARK(ParseQuestionsAsLevels)->Name("the same rows as plain levels");

}  // namespace
