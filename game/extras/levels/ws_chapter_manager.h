#pragma once

#include "game/extras/levels/singleton.h"
#include "game/model/wordstack/ws_level_model.h"

namespace Zelkin {

/// Word stacks that designers group into a chapter.
class WSChapterDataModel final : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<WSChapterDataModel>& type) {
    type.Base<Asset>()
        .Field("Chapter", &WSChapterDataModel::Chapter)
        .Field("LevelModels", &WSChapterDataModel::LevelModels);
  }

  int Chapter = 0;
  std::vector<std::shared_ptr<WSLevelModel>> LevelModels;
};

/// Word stacks that a scene holds itself, instead of taking them from the configuration.
class WSChapterManager final : public Singleton<WSChapterManager> {
 public:
  static void Describe(Engine::TypeBuilder<WSChapterManager>& type) {
    type.Base<Engine::Component>().Field("StackLevels", &WSChapterManager::StackLevels);
  }

  std::vector<std::shared_ptr<WSLevelModel>> StackLevels;
  /// Levels count from 1. Throws std::out_of_range for one that is not there.
  std::shared_ptr<WSLevelModel> GetLevel(int level) const { return StackLevels.at(level - 1); }
};

}  // namespace Zelkin
