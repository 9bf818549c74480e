#pragma once

#include <map>
#include <memory>
#include <vector>

#include "game/model/player/trivia_player_model.h"
#include "game/trivia/config/trivia_level_model.h"

namespace Zelkin {

/// The event's questions, pooled by difficulty and type, and the further steps of its gap questions.
class TriviaLevelModelCollection {
 public:
  /// From the section "trivia". A question without a word, or with an id that is taken, is logged and dropped.
  explicit TriviaLevelModelCollection(const Veltrane::AttrDic& section);

  /// Null for an unknown id.
  std::shared_ptr<TriviaLevelModel> GetTriviaLevelExtraModel(int id) const;

  /// The pools that have questions, in the order of their first ones.
  const std::vector<TriviaPool>& GetDifficulties() const { return _pools; }
  /// From the pool's current order.
  void Shuffle(TriviaPool pool, int seed);
  /// Null past the pool's end. A pool without questions is served by any easy NORMAL one, if there is one.
  std::shared_ptr<TriviaLevelModel> TryGetLevel(TriviaPool pool, int index) const;

  /// Starts loading the questions' pictures: only those in memory are played.
  void PreDownloadPictures() const;

 private:
  using Questions = Engine::OrderedMap<int, std::shared_ptr<TriviaLevelModel>>;
  static Questions ReadTable(const Veltrane::AttrDic& section, const char* key);

  Questions _levels, _levelsExtra;
  std::vector<TriviaPool> _pools;
  std::map<TriviaPool, std::vector<int>> _levelsByDifficulty;  // ids
};

}  // namespace Zelkin
