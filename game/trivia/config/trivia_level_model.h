#pragma once

#include <optional>
#include <string_view>

#include "game/model/levels/level_model.h"
#include "game/model/player/trivia_type.h"

namespace Zelkin {

/// By name in any letter case.
std::optional<TriviaType> ParseTriviaType(std::string_view name);

/// A question: a level whose board is the answer.
///
///   { "level_id": 7, "data": { "letters": ["O", "W", "L"], "board": [["O", "W", "L"]] },
///     "question": "Which bird is this?", "trivia_difficulty": 2, "time": 50,
///     "trivia_type": "IDENTIFY_PICTURE", "extra_data": { "picture_bundle": "picture_owl" } }
class TriviaLevelModel final : public LevelModel {
 public:
  TriviaLevelModel(const Veltrane::AttrDic& row, int index, int level);

  std::int64_t Time() const override { return _time; }

  int Difficulty;
  std::string QuestionTid;
  Zelkin::TriviaType TriviaType;
  std::string PictureBundle;             // IDENTIFY_PICTURE
  std::vector<std::string> WordRelated;  // FIND_WORD_COMMON
  // FILL_THE_GAPS: the ids of its further steps, and the first and last character of its gap in the shown text
  std::vector<int> NextQuestions, GapsIndex;
  // FILL_THE_GAPS and FIX_MISSPELLED_WORD: the instruction, and the text once it is solved
  std::string QuestionTitle, FinalTextTid;

 private:
  void ParseExtraData(const Veltrane::AttrDic& extraData);

  std::int64_t _time;
};

}  // namespace Zelkin
