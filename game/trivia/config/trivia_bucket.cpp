/*
 * Reads the rounds of trivia from configuration rows, each with an id, its difficulties and its
 * question types. The collection keeps the rows in their given order, so the index of a round is
 * its place in the table.
 */
#include "game/trivia/config/trivia_bucket.h"

#include "engine/object/record.h"
#include "framework/data/attr/attr.h"
#include "game/trivia/config/trivia_level_model.h"

namespace Zelkin {

TriviaBucket TriviaBucket::Parse(const Veltrane::Attr& row) {
  // The types start empty, since each name must first be turned into a known type.
  TriviaBucket bucket{row["id"].ToString(), row["level_difficulties"].AsList().ToList<int>(), {}};
  for (const Veltrane::Attr& name : row["trivia_types"].AsList()) {
    if (const auto type = ParseTriviaType(name.ToString())) bucket.TriviaTypes.push_back(*type);
  }
  return bucket;
}

void TriviaBucket::Describe(Engine::TypeBuilder<TriviaBucket>& type) {
  type.Field("Id", &TriviaBucket::Id)
      .Field("LevelDifficulties", &TriviaBucket::LevelDifficulties)
      .Field("TriviaTypes", &TriviaBucket::TriviaTypes);
}

std::string TriviaBucket::ToString() const {
  return Engine::WriteRecord(*this);
}

TriviaBucketCollection::TriviaBucketCollection(const Veltrane::Attr& rows) {
  for (const Veltrane::Attr& row : rows.AsList()) _bucketList.push_back(TriviaBucket::Parse(row));
}

}  // namespace Zelkin
