// Reading, walking and writing a game configuration of some 5 MB: levels with letters, boards, words and clues.
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <nlohmann/json.hpp>
#include <random>

#include "engine/object/text.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"

namespace {

using namespace Veltrane;

// Makes up the configuration from a generator with a fixed seed, so that runs can be compared. The
// order of draws decides the text: a draw that is added or moved changes everything made after it.
class Designer {
 public:
  std::string Configuration() {
    AttrDic levels, clues;
    for (int id = 1; id <= 9000; ++id) levels.Set(Engine::ToText(id), Level(id));
    for (int id = 1; id <= 3000; ++id) clues.Set(Engine::ToText(id), ClueLevel(id));
    const AttrDic config{{"config", AttrDic{{"crossed", levels}, {"quarrick", clues}}}};
    return JsonAttrSerializer().Serialize(config);
  }

 private:
  // Both ends are included: Between(0, 1) tosses a coin, and Between(0, 25) reaches from A to Z.
  int Between(int least, int most) { return std::uniform_int_distribution(least, most)(_random); }

  std::string Word(int least = 3, int most = 9) {
    std::string word(static_cast<std::size_t>(Between(least, most)), ' ');
    for (char& letter : word) letter = static_cast<char>('A' + Between(0, 25));
    return word;
  }

  std::string Sentence() {
    std::string sentence = Word();
    for (int words = Between(3, 9); words > 0; --words) sentence += " " + Word();
    // One sentence in four ends in quotes, an accented letter and a line break instead of a full
    // stop, so that escapes and text beyond ASCII are read and written too.
    return sentence + (Between(0, 3) ? "." : " \"é\"\n");
  }

  template <class Make>
  AttrList Several(int least, int most, Make make) {
    // The length is drawn before the items, and `make` runs once for each of them. Equal bounds
    // give a fixed length.
    AttrList list;
    for (int count = Between(least, most); count > 0; --count) list.Add(make());
    return list;
  }

  AttrDic Level(int id) {
    const auto letter = [&] { return Word(1, 1); };
    // Drawn once for the level and shared by its rows, so the board is a rectangle. About half of
    // its cells are empty strings.
    const int columns = Between(5, 9);
    const auto row = [&] { return Several(columns, columns, [&] { return Between(0, 1) ? letter() : ""; }); };
    const AttrDic data{{"letters", Several(4, 7, letter)}, {"board", Several(5, 9, row)}};
    // The weight has up to three decimals, such as 1234 / 1000.0 = 1.234, so fractions occur
    // beside whole numbers, text and truth values.
    return {{"level_id", id},
            {"data", data},
            {"title", Word()},
            {"rewards", AttrDic{{"gold", Between(5, 50)}}},
            {"difficulty", Between(0, 1) ? "easy" : "hard"},
            {"keep_letters_order", false},
            {"weight", Between(0, 3000) / 1000.0}};
  }

  AttrDic ClueLevel(int id) {
    // Drawn once, so that there are as many questions as words.
    const int words = Between(5, 12);
    const AttrDic data{{"topic", Sentence()},
                       {"keyword", Word()},
                       {"words", Several(words, words, [&] { return Word(); })},
                       {"questions", Several(words, words, [&] { return Sentence(); })}};
    return {{"level_id", id}, {"data", data}, {"title", Word()}, {"difficulty", "easy"}};
  }

  std::mt19937 _random{7};
};

// Built on the first call and kept until the program ends, so that the libraries are compared on
// the same text.
const std::string& Document() {
  static const std::string document = Designer().Configuration();
  return document;
}

// ---------------------------------------------------------------- reading

void ReadAttr(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(JsonAttrParser::SimpleParse(Document()));
}
BENCHMARK(ReadAttr)->Name("read configuration");

void ReadRapidJson(benchmark::State& state) {
  for (auto _ : state) {
    // A new document in each pass, so getting and releasing its memory is part of the measured
    // work.
    rapidjson::Document document;
    document.Parse(Document().data(), Document().size());
    benchmark::DoNotOptimize(document);
  }
}
BENCHMARK(ReadRapidJson)->Name("read configuration/RapidJSON");

void ReadNlohmann(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(Document()));
}
BENCHMARK(ReadNlohmann)->Name("read configuration/nlohmann");

// ---------------------------------------------------------------- finding every word, as the game does when it starts

void WalkAttr(benchmark::State& state) {
  // Parsed ahead of the loop, so that only the walk is timed.
  const Attr document = JsonAttrParser::SimpleParse(Document());
  for (auto _ : state) {
    std::size_t letters = 0;
    // Visits the words of the clue levels and then each cell of the crossed boards. Adding up the
    // lengths makes use of every string; an empty cell adds 0.
    for (const auto& [id, level] : document["config"]["quarrick"].AsDic()) {
      for (const Attr& word : level["data"]["words"].AsList()) letters += word.ToString().size();
    }
    for (const auto& [id, level] : document["config"]["crossed"].AsDic()) {
      for (const Attr& row : level["data"]["board"].AsList()) {
        for (const Attr& letter : row.AsList()) letters += letter.ToString().size();
      }
    }
    benchmark::DoNotOptimize(letters);
  }
}
BENCHMARK(WalkAttr)->Name("find its words");

void WalkRapidJson(benchmark::State& state) {
  // RapidJSON asserts that a member looked up with [] exists, so the keys below must match those
  // that Designer writes.
  rapidjson::Document document;
  document.Parse(Document().data(), Document().size());
  for (auto _ : state) {
    std::size_t letters = 0;
    for (const auto& level : document["config"]["quarrick"].GetObject()) {
      // A std::string is built from each value before its length is taken, so the copy counts
      // here, though the library could tell the length without one.
      for (const auto& word : level.value["data"]["words"].GetArray()) letters += std::string(word.GetString()).size();
    }
    for (const auto& level : document["config"]["crossed"].GetObject()) {
      for (const auto& row : level.value["data"]["board"].GetArray()) {
        for (const auto& letter : row.GetArray()) letters += std::string(letter.GetString()).size();
      }
    }
    benchmark::DoNotOptimize(letters);
  }
}
BENCHMARK(WalkRapidJson)->Name("find its words/RapidJSON");

// ---------------------------------------------------------------- writing

void WriteAttr(benchmark::State& state) {
  const Attr document = JsonAttrParser::SimpleParse(Document());
  // The serializer is made anew in each pass, so its setup counts as well.
  for (auto _ : state) benchmark::DoNotOptimize(JsonAttrSerializer().Serialize(document));
}
BENCHMARK(WriteAttr)->Name("write configuration");

void WriteRapidJson(benchmark::State& state) {
  rapidjson::Document document;
  document.Parse(Document().data(), Document().size());
  for (auto _ : state) {
    // A new buffer in each pass starts empty and has to grow again, so its allocations are timed
    // along with the writing.
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    document.Accept(writer);
    benchmark::DoNotOptimize(text);
  }
}
BENCHMARK(WriteRapidJson)->Name("write configuration/RapidJSON");

}  // namespace
