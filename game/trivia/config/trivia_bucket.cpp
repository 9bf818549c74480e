#include "game/trivia/config/trivia_bucket.h"

#include "framework/data/attr/attr.h"
#include "game/trivia/config/trivia_level_model.h"

namespace Zelkin {

TriviaBucket TriviaBucket::Parse(const Veltrane::Attr& row) {
  TriviaBucket bucket{row["id"].ToString(), row["level_difficulties"].AsList().ToList<int>(), {}};
  for (const Veltrane::Attr& name : row["trivia_types"].AsList()) {
    if (const auto type = ParseTriviaType(name.ToString())) bucket.TriviaTypes.push_back(*type);
  }
  return bucket;
}

TriviaBucketCollection::TriviaBucketCollection(const Veltrane::Attr& rows) {
  for (const Veltrane::Attr& row : rows.AsList()) _bucketList.push_back(TriviaBucket::Parse(row));
}

}  // namespace Zelkin
