/*
 * Runs each spelled word through a chain of checkers and tells listeners the outcome. Initialize
 * stores the board and the runner, then starts a routine that loads the lists of a language and
 * builds the chain from them. Validate takes the first verdict that is not NOTHING, raises the two
 * events and returns the status. Until the first load has finished, the built-in checkers are
 * absent.
 */
#include "game/model/validation/word_validation_manager.h"

#include <algorithm>

#include "engine/files/asset_request.h"
#include "engine/files/resources.h"
#include "framework/core/container/container_extensions.h"
#include "framework/util/log/log.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "game/model/validation/word_checkers.h"

namespace Zelkin {

void WordValidationManager::Initialize(GameplayWordQuestions* wordStackGameManager,
                                       Veltrane::ICoroutineRunner* coroutineRunner) {
  _wordStackGameManager = wordStackGameManager;
  _coroutineRunner = coroutineRunner;
  LoadLanguageWords("en");
}

void WordValidationManager::LoadLanguageWords(const std::string& languageId) {
  if (_coroutineRunner) _coroutineRunner->StartCoroutine(LoadBonusWords(languageId));
}

// The id is taken by value because the routine outlives the call that started it: a reference to
// the caller's string could dangle after the co_yield.
Engine::Routine WordValidationManager::LoadBonusWords(std::string languageId) {
  const AlphabetConstraints* alphabet = &AlphabetConstraints::Lang(languageId);
  // Alphabets live in one static table, so equal addresses mean the same language. The chain is
  // still rebuilt, which makes the length checker read the current mode again.
  if (alphabet == _alphabetConstraints) co_return SetWordCheckers();  // the lists do not change while the game runs

  const std::string path = "Languages/WordValues_" + languageId;
  const auto words = Engine::Resources::Get().LoadAsync(path, Engine::Type::Of<Engine::TextAsset>());
  co_yield words;
  _allWordsValues = CreateHashSet(words->Get<Engine::TextAsset>(), path);
  _offensiveWordsValues = OffensiveWords(languageId);
  // Set only after both lists are in place, since it marks them as loaded. Set before the wait, it
  // would let a second call take the shortcut above and build checkers on null lists.
  _alphabetConstraints = alphabet;
  SetWordCheckers();
}

std::shared_ptr<const WordCodeSet> WordValidationManager::OffensiveWords(const std::string& languageId) {
  const std::string path = "Languages/Offensive_" + languageId;
  return CreateHashSet(Engine::Resources::Get().Load<Engine::TextAsset>(path), path);
}

std::shared_ptr<const WordCodeSet> WordValidationManager::CreateHashSet(const std::shared_ptr<Engine::TextAsset>& list,
                                                                        const std::string& path) {
  // The result is never null, which the list checkers rely on when they look up a code.
  try {
    if (list) return std::make_shared<WordCodeSet>(list->Text);
    LogE("The word list " + path + " is missing");
  } catch (const std::invalid_argument& broken) {
    LogE(path + ": " + broken.what());
  }
  return std::make_shared<WordCodeSet>();  // the board's own words can still be found
}

void WordValidationManager::SetWordCheckers() {
  if (!_alphabetConstraints) return;
  // The order decides: an offensive word is rejected even if it lies on the board, and a board
  // word is settled before the bonus list is asked. The assignment replaces the whole chain, so
  // checkers added through RegisterWordChecker have to be added again afterwards.
  _wordCheckers = {std::make_shared<TooShortWordChecker>(),
                   std::make_shared<OffensiveWordChecker>(*_alphabetConstraints, _offensiveWordsValues),
                   std::make_shared<InBoardWordChecker>(),
                   std::make_shared<BonusWordChecker>(*_alphabetConstraints, _allWordsValues)};
}

void WordValidationManager::RegisterWordChecker(std::shared_ptr<IWordChecker> checker) {
  // Compares pointers, so two objects of one class both get in. A new checker goes last and sees
  // only words that the others passed on.
  if (!std::ranges::count(_wordCheckers, checker)) _wordCheckers.push_back(std::move(checker));
}

ConnectActionStatus WordValidationManager::Validate(const std::string& word) {
  ConnectActionStatus status = ConnectActionStatus::NOTHING;
  for (const auto& checker : _wordCheckers) {
    status = checker->ValidateWord(word, _wordStackGameManager.Get());
    if (status != ConnectActionStatus::NOTHING) break;
  }
  if (status == ConnectActionStatus::NOTHING) status = ConnectActionStatus::WRONG_WORD;
  // Raised once the verdict is settled, but before the listeners of the result hear it.
  _beforeWordValidation.Raise();
  InvokeValidatedWord(status, word);
  return status;
}

void WordValidationManager::InvokeValidatedWord(ConnectActionStatus status, const std::string& word) {
  const std::string spelled = word;  // a listener may clear the caller's text
  _onWordValidated.Raise(ConnectionStatusToWordValidationResult(status), true, spelled);
}

WordValidationResult WordValidationManager::ConnectionStatusToWordValidationResult(ConnectActionStatus status) {
  if (status == ConnectActionStatus::CORRECT_WORD) return WordValidationResult::InBoard;
  // Relies on NOTHING being the highest status. The values 1 to 4 all become Invalid, even
  // CORRECT_BONUS_WORD, which is 3; NOTHING itself becomes NO_RESULT.
  return status < ConnectActionStatus::NOTHING ? WordValidationResult::Invalid : WordValidationResult::NO_RESULT;
}

void WordValidationManagerInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  Veltrane::Bind<WordValidationManager>(container).ToSingle<WordValidationManager>();
}

}  // namespace Zelkin
