#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/frame/routine.h"
#include "framework/core/services/installer.h"
#include "game/model/words/word_validation.h"

namespace Engine {
class TextAsset;
}
namespace Veltrane {
class ICoroutineRunner;
}

namespace Zelkin {

struct AlphabetConstraints;
class IWordChecker;
class WordCodeSet;

/// Decides what a spelled word is: too short, offensive, on the board, a bonus word or wrong. One for the whole game.
/// Until the word lists are loaded for the first time, which takes two frames, every word is wrong.
class WordValidationManager final : public Engine::Object, public IWordValidator {
 public:
  /// Called by each game when it is created: from now on words are those of its board.
  void Initialize(GameplayWordQuestions* wordStackGameManager, Veltrane::ICoroutineRunner* coroutineRunner);
  void LoadLanguageWords(const std::string& languageId);
  /// The words that the game never spells, at once. Empty, with an error in the log, when the list cannot be read.
  static std::shared_ptr<const WordCodeSet> OffensiveWords(const std::string& languageId);

  ConnectActionStatus Validate(const std::string& word);
  /// Notifies the listeners of a word that the player spelled.
  void InvokeValidatedWord(ConnectActionStatus status, const std::string& word);
  /// Listeners only hear InBoard or Invalid; who needs more reads the status.
  static WordValidationResult ConnectionStatusToWordValidationResult(ConnectActionStatus status);

  WordValidated& OnWordValidated() override { return _onWordValidated; }
  Engine::Event<>& BeforeWordValidation() override { return _beforeWordValidation; }

  void SetWordCheckers();
  void RegisterWordChecker(std::shared_ptr<IWordChecker> checker);

 private:
  Engine::Routine LoadBonusWords(std::string languageId);
  static std::shared_ptr<const WordCodeSet> CreateHashSet(const std::shared_ptr<Engine::TextAsset>& list,
                                                          const std::string& path);

  std::vector<std::shared_ptr<IWordChecker>> _wordCheckers;
  Veltrane::ICoroutineRunner* _coroutineRunner = nullptr;
  std::shared_ptr<const WordCodeSet> _allWordsValues, _offensiveWordsValues;
  const AlphabetConstraints* _alphabetConstraints = nullptr;
  Engine::Ref<GameplayWordQuestions> _wordStackGameManager;
  WordValidated _onWordValidated;
  Engine::Event<> _beforeWordValidation;
};

class WordValidationManagerInstaller final : public Veltrane::SubInstaller {
 public:
  void InstallBindings(Veltrane::IBindingContainer& container) override;
};

}  // namespace Zelkin
