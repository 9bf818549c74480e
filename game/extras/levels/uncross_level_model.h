#pragma once

#include "game/model/tables/word_list_level.h"

namespace Zelkin {

/// An uncrossed level as a row of a table.
class UncrossLevelModel final : public WordListLevel {
 public:
  static void Describe(Engine::TypeBuilder<UncrossLevelModel>& type);

  UncrossLevelModel() = default;
  UncrossLevelModel(int level, std::string title, std::vector<std::string> words, std::vector<std::string> letters,
                    bool isHorizontal);

  std::string ToString() const;

  bool IsHorizontal = false;
  std::vector<std::string> Letters{""};
};

}  // namespace Zelkin
