/*
 * Picks the questions of the next round and records the rounds won. The player's milestone points
 * select a bucket, whose two parallel lists give the difficulty and type of each question. Each
 * such pair names a pool, and the seed and place kept for the player decide which question comes
 * next from it. CheckNewPlayer has to run before IncreaseBucketIndex and ResetMilestones, because
 * it makes the milestone manager they use.
 */
#include "game/trivia/progress/trivia_bucket_manager.h"

#include "engine/math/random.h"
#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "game/features/milestones/feature_milestones_manager.h"
#include "game/features/prizewheel/spinning_wheel_manager.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/time/date_utils.h"
#include "game/model/words/language_helper.h"
#include "game/trivia/config/trivia_config.h"

namespace Zelkin {

namespace {
// The server time cut down to an int, so calls that see the same timestamp get the same seed.
int NewSeed() {
  return static_cast<int>(DateUtils::NowServerTimestamp());
}
}  // namespace

void TriviaBucketManager::Describe(Engine::TypeBuilder<TriviaBucketManager>& type) {
  type.Required(&TriviaBucketManager::_gameModeManager).Required(&TriviaBucketManager::_gameDataProxy);
}

TriviaConfig& TriviaBucketManager::Config() const {
  return *_gameModeManager->Config()->TriviaConfig;
}

TriviaPlayerModel& TriviaBucketManager::Player() const {
  return *_gameModeManager->GetPlayerTriviaModelByTheme();
}

void TriviaBucketManager::CheckNewPlayer() {
  ShuffleLevels();
  FeatureMilestonesManager =
      std::make_shared<Zelkin::FeatureMilestonesManager>("trivia", Config().Milestones, Player().MilestoneStorageData);
}

void TriviaBucketManager::StartNewProgress() {
  Player().MilestoneStorageData = {};
  Player().CleanLevelIndex();
  _gameDataProxy->Save();
}

void TriviaBucketManager::ShuffleLevels() {
  TriviaLevelModelCollection& questions = *Config().LevelModelCollection;
  for (const TriviaPool& pool : questions.GetDifficulties()) {
    // A new seed is offered on each call, but the shuffle uses the one in the entry that comes
    // back.
    questions.Shuffle(pool, Player().GetLevelIndexForDifficulty(pool, NewSeed()).Seed);
  }
}

const TriviaLevelsLanguageInfo* TriviaBucketManager::ActiveLevelsLanguageInfo() const {
  return Config().TriviaFeatureActiveEventModel.LevelsInfo.Find(kDefaultLanguage);
}

const TriviaBucketCollection* TriviaBucketManager::Buckets() const {
  const TriviaLevelsLanguageInfo* info = ActiveLevelsLanguageInfo();
  return info ? Config().GetBucketCollection(info->BucketConfigId) : nullptr;
}

const TriviaBucket* TriviaBucketManager::ActiveBucket() const {
  const TriviaBucketCollection* buckets = Buckets();
  // The position is the milestone points, which ResetMilestones rewrites, and not Level(), from
  // which BucketIndex counts.
  return buckets ? buckets->GetBucket(Player().MilestoneStorageData.MilestonePoints) : nullptr;
}

int TriviaBucketManager::BucketIndex() const {
  const TriviaBucketCollection* buckets = Buckets();
  // With 4 buckets, Level() 6 gives 6 % 4 = 2. The count is tested first, since a modulo by zero
  // is undefined.
  return buckets && buckets->Count() > 0 ? Player().Level() % buckets->Count() : 0;
}

bool TriviaBucketManager::HasTicketsToSpin() const {
  const Milestone current = FeatureMilestonesManager ? FeatureMilestonesManager->GetCurrentMilestone() : nullptr;
  if (!current) return false;
  const auto& wheels = *Veltrane::Services::Get().Resolve<ISpinningWheelManager>();
  const WheelTheme theme = wheels.Model()->GetTheme(current->SpinningWheelId);
  return theme && wheels.CanSpin(theme);
}

const char* TriviaBucketManager::WhyNoRoundCanStart() const {
  if (!ActiveLevelsLanguageInfo()) return "\"levels_info\" has no entry \"en\"";
  if (Config().Milestones.empty()) return "the event has no milestones";
  const TriviaBucket* bucket = ActiveBucket();
  if (!bucket) return "there is no bucket at the player's position";
  if (bucket->LevelDifficulties.empty()) return "the bucket is empty";
  // GenerateLevelsForActiveBucket reads both lists with one index, so each difficulty needs a
  // type. Three difficulties with two types are refused, while a surplus type is ignored.
  if (bucket->TriviaTypes.size() < bucket->LevelDifficulties.size()) return "the bucket has too few types";
  return nullptr;
}

std::vector<std::shared_ptr<TriviaLevelModel>> TriviaBucketManager::GenerateLevelsForActiveBucket() {
  if (const char* reason = WhyNoRoundCanStart()) {
    LogE(Engine::Format("[TRIVIA] No round can start: {0}", reason));
    return {};
  }
  // WhyNoRoundCanStart has ruled out a null bucket.
  const TriviaBucket& bucket = *ActiveBucket();
  std::vector<std::shared_ptr<TriviaLevelModel>> questions;
  for (std::size_t index = 0; index < bucket.LevelDifficulties.size(); ++index) {
    questions.push_back(GenerateLevelWithDifficulty(bucket.LevelDifficulties[index], bucket.TriviaTypes[index]));
    // One missing question cancels the whole round instead of shortening it. The places of the
    // pools already drawn from stay advanced.
    if (!questions.back()) return {};
  }
  return questions;
}

std::shared_ptr<TriviaLevelModel> TriviaBucketManager::GenerateLevelWithDifficulty(int difficulty, TriviaType type) {
  const TriviaPool pool{difficulty, type};
  TriviaLevelModelCollection& questions = *Config().LevelModelCollection;
  // A reference, so the changes below go into the player's own data. They are not saved by this
  // method.
  TriviaLevelIndexInfo& place = Player().GetLevelIndexForDifficulty(pool, NewSeed());
  auto question = questions.TryGetLevel(pool, place.Index);
  // Null here usually means that the pool is used up, so it is shuffled with a new seed and dealt
  // from the start. In a pool of 5, the place is 5 after the last question; the next call deals
  // index 0 and leaves the place at 1.
  if (!question) {
    place.Seed = NewSeed();
    place.Index = 0;
    questions.Shuffle(pool, place.Seed);
    question = questions.TryGetLevel(pool, 0);
  }
  if (!question) {
    LogE(Engine::Format("[TRIVIA] There is no {0} question of difficulty {1}, and no NORMAL one of difficulty 1",
                        Engine::ToText(type), difficulty));
    return nullptr;
  }
  ++place.Index;
  PadLetters(*question);
  return question;
}

void TriviaBucketManager::PadLetters(TriviaLevelModel& question) const {
  const TriviaLevelsLanguageInfo* info = ActiveLevelsLanguageInfo();
  const AlphabetConstraints& alphabet = AlphabetConstraints::Lang(kDefaultLanguage);
  // Stops at MaxLetters, so a question that was padded before gets nothing more. With a limit of
  // 7, "OWL" gets four letters.
  while (info && std::ssize(question.Letters) < info->MaxLetters) {
    // The draw starts at 1, so the character at the offset itself is not used. Were the offset 96,
    // a draw of 1 would give 97, "a", which is stored as "A".
    const int letter = alphabet.CharacterOffset + Engine::Random::Shared().Range(1, alphabet.Size + 1);
    question.Letters += Engine::ToUpper(static_cast<char16_t>(letter));
  }
}

void TriviaBucketManager::IncreaseBucketIndex() {
  FeatureMilestonesManager->IncreaseMilestoneCount();
  _gameDataProxy->Save();
}

void TriviaBucketManager::ResetMilestones() {
  // Without a last milestone there is no cycle, and the modulo below would divide by zero.
  if (FeatureMilestonesManager->LastMilestone() == 0) return;
  // Rounds won beyond the last full cycle count towards the next one: with the last milestone at
  // 10, Level() 23 leaves 3 points.
  Player().MilestoneStorageData.MilestonePoints = Player().Level() % FeatureMilestonesManager->LastMilestone();
  FeatureMilestonesManager->ResetMilestones();
  _gameDataProxy->Save();
}

}  // namespace Zelkin
