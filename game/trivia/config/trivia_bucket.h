#pragma once

#include <string>
#include <vector>

#include "engine/object/type.h"
#include "game/model/player/trivia_type.h"

namespace Veltrane {
class Attr;
}

namespace Zelkin {

/// The plan of one round: question i is drawn from the pool of difficulty i and type i.
struct TriviaBucket {
  /// A type that is unknown is left out.
  static TriviaBucket Parse(const Veltrane::Attr& row);
  static void Describe(Engine::TypeBuilder<TriviaBucket>& type);
  /// As JSON.
  std::string ToString() const;

  std::string Id;
  std::vector<int> LevelDifficulties;
  std::vector<TriviaType> TriviaTypes;
};

/// The rounds of one cycle, in the order of play.
class TriviaBucketCollection {
 public:
  explicit TriviaBucketCollection(const Veltrane::Attr& rows);

  int Count() const { return static_cast<int>(_bucketList.size()); }
  /// Null outside the list.
  const TriviaBucket* GetBucket(int index) const {
    return index >= 0 && index < Count() ? &_bucketList[index] : nullptr;
  }

 private:
  std::vector<TriviaBucket> _bucketList;
};

}  // namespace Zelkin
