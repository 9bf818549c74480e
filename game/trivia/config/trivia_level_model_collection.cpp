/*
 * Loads two tables of questions, groups the ids of the first into pools by difficulty and type,
 * and serves questions from a pool by position. The pools hold only ids, while the question
 * objects stay in the tables and are shared with callers, so a change made to a served question is
 * still there the next time. Shuffling reorders a pool in place, so a position means something
 * only for the pool's current order.
 */
#include "game/trivia/config/trivia_level_model_collection.h"

#include "engine/draw/picture.h"
#include "engine/math/random.h"
#include "framework/assets/bundles/utility.h"
#include "framework/assets/downloads/bundle_downloader.h"
#include "framework/data/attr/attr.h"
#include "framework/data/base/list_extensions.h"
#include "framework/util/log/log.h"

namespace Zelkin {

TriviaLevelModelCollection::TriviaLevelModelCollection(const Veltrane::AttrDic& section)
    : _levels(ReadTable(section, "trivia")), _levelsExtra(ReadTable(section, "trivia_extra_question")) {
  for (const auto& [id, question] : _levels) {
    // An existing pool is left as it is by try_emplace, so its key enters _pools once, with its
    // first question.
    const auto [pool, isNew] = _levelsByDifficulty.try_emplace({question->Difficulty, question->TriviaType});
    if (isNew) _pools.push_back(pool->first);
    pool->second.push_back(id);
  }
}

TriviaLevelModelCollection::Questions TriviaLevelModelCollection::ReadTable(const Veltrane::AttrDic& section,
                                                                            const char* key) {
  Questions questions;
  for (const Veltrane::Attr& row : section[key].AsList()) {
    const int id = row["level_id"].ToInt();
    try {
      // A throw drops this row alone, so the first question with an id wins. The index passed
      // below counts the questions kept so far, and a dropped row leaves no gap in it.
      if (questions.contains(id)) throw std::invalid_argument("its id is taken");
      auto question = std::make_shared<TriviaLevelModel>(row.AsDic(), static_cast<int>(questions.size()), id);
      if (question->Words.empty()) throw std::invalid_argument("it has no word");
      questions.Set(id, std::move(question));
    } catch (const std::exception& failure) {
      LogE(Engine::Format("[TRIVIA] Question {0} of \"{1}\" is dropped: {2}", id, key, failure.what()));
    }
  }
  return questions;
}

std::shared_ptr<TriviaLevelModel> TriviaLevelModelCollection::GetTriviaLevelExtraModel(int id) const {
  const auto* found = _levelsExtra.Find(id);
  return found ? *found : nullptr;
}

void TriviaLevelModelCollection::Shuffle(TriviaPool pool, int seed) {
  const auto found = _levelsByDifficulty.find(pool);
  if (found != _levelsByDifficulty.end()) Veltrane::ListExtensions::Shuffle(found->second, seed);
}

std::shared_ptr<TriviaLevelModel> TriviaLevelModelCollection::TryGetLevel(TriviaPool pool, int index) const {
  auto found = _levelsByDifficulty.find(pool);
  if (found == _levelsByDifficulty.end()) {
    found = _levelsByDifficulty.find({1, TriviaType::NORMAL});
    if (found == _levelsByDifficulty.end()) return nullptr;
    // The caller's index belongs to a pool that does not exist, so a random one replaces it.
    index = Engine::Random::Shared().Range(0, static_cast<int>(found->second.size()));
  }
  // In a pool of three, index 2 gives the last question and index 3 gives null, which tells the
  // caller to shuffle again.
  return index < std::ssize(found->second) ? _levels.at(found->second[index]) : nullptr;
}

void TriviaLevelModelCollection::PreDownloadPictures() const {
  for (const auto& [id, question] : _levels) {
    if (question->TriviaType != TriviaType::IDENTIFY_PICTURE) continue;
    Veltrane::DownloaderProvider<Engine::Picture>::DownloadBundle(
        question->PictureBundle, Veltrane::Utility::PictureExtension, nullptr,
        [name = question->PictureBundle] { LogE("[TRIVIA] Failed download " + name); });
  }
}

}  // namespace Zelkin
