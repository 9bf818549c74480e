/*
 * Maps an uncrossed level to table columns, builds one from separate values and writes it out as
 * readable text.
 */
#include "game/extras/levels/uncross_level_model.h"

#include "engine/object/record.h"

namespace Zelkin {

void UncrossLevelModel::Describe(Engine::TypeBuilder<UncrossLevelModel>& type) {
  type.Base<WordListLevel>()
      .Field("IsHorizontal", &UncrossLevelModel::IsHorizontal, Column())
      .Field("Letters", &UncrossLevelModel::Letters, Column());
}

UncrossLevelModel::UncrossLevelModel(int level, std::string title, std::vector<std::string> words,
                                     std::vector<std::string> letters, bool isHorizontal)
    : IsHorizontal(isHorizontal), Letters(std::move(letters)) {
  // The number is padded to three digits, so level 7 gets the Id 007. These members are inherited,
  // so they are assigned here and not in the initializer list.
  Id = Engine::Format("{0:000}", level);
  Title = std::move(title);
  WordList = std::move(words);
  Rewards = nullptr;
}

std::string UncrossLevelModel::ToString() const {
  // Lists and rewards go through WriteRecord to become text; the simple values are formatted
  // directly.
  return Engine::Format("LevelId: {0}\nWordList: {1}\nLetters: {2}\nIsHorizontal: {3}\nTitle: {4}\nReward: {5}\n", Id,
                        Engine::WriteRecord(WordList), Engine::WriteRecord(Letters), IsHorizontal, Title,
                        Engine::WriteRecord(Rewards));
}

}  // namespace Zelkin
