/*
 * Turns a configuration row into a trivia question. The type is settled first, and it decides
 * which extra fields are read; those that belong to other types keep their defaults.
 */
#include "game/trivia/config/trivia_level_model.h"

#include "engine/object/text.h"
#include "framework/data/attr/attr.h"

namespace Zelkin {

std::optional<TriviaType> ParseTriviaType(std::string_view name) {
  // Enumerators are compared in capitals, so "fill_the_gaps" finds FILL_THE_GAPS.
  const std::string capitals = Engine::ToUpper(name);
  for (const Engine::Type::Enumerator& known : Engine::Type::Of<TriviaType>().Enumerators) {
    if (known.Name == capitals) return static_cast<TriviaType>(known.Value);
  }
  return std::nullopt;
}

// A type that is unknown becomes NORMAL here, whereas a table of rounds leaves it out.
TriviaLevelModel::TriviaLevelModel(const Veltrane::AttrDic& row, int index, int level)
    : LevelModel(row, index, level, nullptr, LevelType::TRIVIA),
      Difficulty(row["trivia_difficulty"].ToInt()),
      QuestionTid(row["question"].ToString()),
      TriviaType(ParseTriviaType(row["trivia_type"].ToString()).value_or(TriviaType::NORMAL)),
      _time(row["time"].ToLong()) {
  // An ordinary question has no extra data, so that column is not even read.
  if (TriviaType != TriviaType::NORMAL) ParseExtraData(row["extra_data"].AsDic());
}

void TriviaLevelModel::ParseExtraData(const Veltrane::AttrDic& extraData) {
  switch (TriviaType) {
    case TriviaType::IDENTIFY_PICTURE:
      PictureBundle = extraData["picture_bundle"].ToString();
      break;
    case TriviaType::FIND_WORD_COMMON:
      WordRelated = extraData["relate_words"].AsList().ToList<std::string>();
      break;
    case TriviaType::FILL_THE_GAPS:
      NextQuestions = extraData["trivia_extra_question"].AsList().ToList<int>();
      GapsIndex = extraData["gap_index"].AsList().ToList<int>();
      // A question with gaps also has the title and final text of a misspelled word, so it goes on
      // into that case.
      [[fallthrough]];
    case TriviaType::FIX_MISSPELLED_WORD:
      QuestionTitle = extraData["question_title"].ToString();
      FinalTextTid = extraData["final_text"].ToString();
      break;
    case TriviaType::NORMAL:
      break;
  }
}

}  // namespace Zelkin
