/*
 * Turns the answers that the base constructor parsed into a board with one answer per row, then
 * finds the words anew and gives them their clues.
 */
#include "game/model/levels/quarrick_level_model.h"

#include "framework/data/attr/attr.h"

namespace Zelkin {

// Without a forced type it passes NORMAL to the base, so collectibles do not decide the type here.
QuarrickLevelModel::QuarrickLevelModel(const Veltrane::AttrDic& model, int levelModelIndex, int level,
                                       std::shared_ptr<const LevelModelShared> levelModelShared,
                                       std::optional<LevelType> forcedLevelType)
    : LevelModel(model, levelModelIndex, level, std::move(levelModelShared),
                 forcedLevelType.value_or(LevelType::NORMAL)) {
  const Veltrane::Attr data = model["data"];
  Topic = data["topic"].ToString();
  KeyWord = data["keyword"].ToString();

  int longest = 0;
  for (int index = 0; const std::string& answer : Words_Uncross) {
    WordsData.Set(answer, {answer, data["questions"][index].ToString(), data["pictures"][index].ToString()});
    longest = std::max(longest, static_cast<int>(Engine::Length16(answer)));
    ++index;
  }

  ResizeBoard(static_cast<int>(WordsData.size()), longest);
  for (int row = 0; row < Rows; ++row) {
    Board[row] = Engine::ToUtf16(WordsData.begin()[row].first);
    // Pads shorter answers with 0, the empty cell: beside HORSE, CAT gets five columns, of which
    // the last two are empty.
    Board[row].resize(Columns);
  }
  // Drops what the base constructor may have found on its own board before the new one is
  // searched.
  Words.clear();
  FindWords();
  for (auto& [text, word] : Words) {
    word.Question = WordsData.at(text).Question;
    word.Picture = WordsData.at(text).Picture;
  }
}

}  // namespace Zelkin
