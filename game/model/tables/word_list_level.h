#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/economy/models/reward.h"
#include "game/model/tables/config_table.h"

namespace Zelkin {

/// A level that is a row of a table: the game builds its board from a list of words.
class WordListLevel : public ConfigRow {
 public:
  static void Describe(Engine::TypeBuilder<WordListLevel>& type) {
    type.Base<ConfigRow>()
        .Field("Title", &WordListLevel::Title, Column())
        .Field("WordList", &WordListLevel::WordList, Column())
        .Field("Rewards", &WordListLevel::Rewards, Column());
  }

  std::string Title;  // a text key
  std::vector<std::string> WordList{""};
  std::shared_ptr<Veltrane::CurrencySetReward> Rewards = std::make_shared<Veltrane::CurrencySetReward>();

  /// Drops empty and repeated words, which could never be found, from the list. Each one logs an error.
  void DropUnusableWords();
};

}  // namespace Zelkin
