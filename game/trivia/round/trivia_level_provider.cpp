/*
 * Draws the questions for the active bucket once, when it is made, and hands them to the board by
 * index. The board's last successful GetLevel call sets the current question, which NextLevel and
 * ReplaceCurrentQuestion then refer to. Picture questions are checked as they are drawn or
 * redrawn, so the swap for a NORMAL question happens before the board asks for the level.
 */
#include "game/trivia/round/trivia_level_provider.h"

#include "engine/draw/picture.h"
#include "framework/assets/bundles/utility.h"
#include "framework/assets/downloads/bundle_downloader.h"
#include "framework/core/services/services.h"
#include "game/trivia/progress/trivia_bucket_manager.h"

namespace Zelkin {

TriviaLevelProvider::TriviaLevelProvider() : _bucketManager(*Veltrane::Services::Get().Resolve<TriviaBucketManager>()) {
  Questions = _bucketManager.GenerateLevelsForActiveBucket();
  for (int index = 0; index < std::ssize(Questions); ++index) CheckPicture(index);
}

// With three questions, indices 0 to 2 give a level and 3 gives null. A refused index leaves the
// current question as it was.
std::shared_ptr<LevelModel> TriviaLevelProvider::GetLevel(int currentLevel, int) {
  if (currentLevel < 0 || currentLevel >= std::ssize(Questions)) return nullptr;
  _currentQuestionIndex = currentLevel;
  return Questions[currentLevel];
}

// An empty round gives a last level of -1, below the first.
void TriviaLevelProvider::GetFirstAndLastLevelInChapter(int, int& firstLevel, int& lastLevel) const {
  firstLevel = 0;
  lastLevel = static_cast<int>(Questions.size()) - 1;
}

// Keeps the type first and checks the picture afterwards, since the new question may bring another
// bundle. Needs a round with questions in it.
void TriviaLevelProvider::ReplaceCurrentQuestion() {
  ReplaceQuestion(_currentQuestionIndex, Questions[_currentQuestionIndex]->TriviaType);
  CheckPicture(_currentQuestionIndex);
}

void TriviaLevelProvider::ReplaceQuestion(int index, TriviaType type) {
  // When the bucket manager has nothing to give, the old question keeps its place, so the slot is
  // not left null.
  if (auto question = _bucketManager.GenerateLevelWithDifficulty(Questions[index]->Difficulty, type)) {
    Questions[index] = std::move(question);
  }
}

void TriviaLevelProvider::CheckPicture(int index) {
  if (Questions[index]->TriviaType != TriviaType::IDENTIFY_PICTURE) return;
  // A local request is answered inside the call. Without a success action the bundle is not searched for the picture.
  Veltrane::DownloaderProvider<Engine::Picture>::DownloadBundle(
      Questions[index]->PictureBundle, Veltrane::Utility::PictureExtension, [](const auto&) {},
      [this, index] { ReplaceQuestionNormal(index); }, true);
}

}  // namespace Zelkin
