#pragma once

#include "game/model/levels/level_model.h"

namespace Zelkin {

struct RawWordData {
  std::string Word, Question, Picture;
};

/// A clue crossword: each answer is a row. "data" has "topic", "keyword" and the parallel lists "words", "questions"
/// and "pictures".
class QuarrickLevelModel : public LevelModel {
 public:
  QuarrickLevelModel(const Veltrane::AttrDic& model, int levelModelIndex, int level,
                     std::shared_ptr<const LevelModelShared> levelModelShared,
                     std::optional<LevelType> forcedLevelType = {});

  Engine::OrderedMap<std::string, RawWordData> WordsData;
  std::string KeyWord, Topic;
};

}  // namespace Zelkin
