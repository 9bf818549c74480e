#pragma once

#include <memory>
#include <string>

#include "game/model/words/language_helper.h"
#include "game/model/words/word_code_set.h"
#include "game/model/words/word_validation.h"

namespace Zelkin {

/// One opinion on a spelled word; NOTHING leaves the decision to the next checker.
class IWordChecker {
 public:
  virtual ~IWordChecker() = default;
  /// The board is the one in play now; null when there is none.
  virtual ConnectActionStatus ValidateWord(const std::string& word, const GameplayWordQuestions* board) const = 0;
};

/// The played mode says how many letters a word has at least.
class TooShortWordChecker final : public IWordChecker {
 public:
  TooShortWordChecker();
  ConnectActionStatus ValidateWord(const std::string& word, const GameplayWordQuestions* board) const override;

 private:
  std::size_t _shortest;
};

class InBoardWordChecker final : public IWordChecker {
 public:
  ConnectActionStatus ValidateWord(const std::string& word, const GameplayWordQuestions* board) const override;
};

/// Decides on the words of a list, in any letter case.
class WordInSetChecker : public IWordChecker {
 public:
  WordInSetChecker(const AlphabetConstraints& alphabetConstraints, std::shared_ptr<const WordCodeSet> wordSet)
      : _alphabetConstraints(alphabetConstraints), _wordSet(std::move(wordSet)) {}
  ConnectActionStatus ValidateWord(const std::string& word, const GameplayWordQuestions* board) const final;

 private:
  virtual ConnectActionStatus OnWordInSetImplementation(const std::string& word,
                                                        const GameplayWordQuestions* board) const = 0;

  AlphabetConstraints _alphabetConstraints;
  std::shared_ptr<const WordCodeSet> _wordSet;
};

class OffensiveWordChecker final : public WordInSetChecker {
 public:
  using WordInSetChecker::WordInSetChecker;

 private:
  ConnectActionStatus OnWordInSetImplementation(const std::string&, const GameplayWordQuestions*) const override {
    return ConnectActionStatus::WRONG_WORD;
  }
};

class BonusWordChecker final : public WordInSetChecker {
 public:
  using WordInSetChecker::WordInSetChecker;

 private:
  ConnectActionStatus OnWordInSetImplementation(const std::string& word,
                                                const GameplayWordQuestions* board) const override;
};

}  // namespace Zelkin
