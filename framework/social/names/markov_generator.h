#pragma once

#include <map>
#include <set>

#include "framework/social/names/list_generator.h"

namespace Veltrane {

/// A Markov chain over phrases, which are sequences of units: each unit is drawn from those that followed the same
/// `order` units in the phrases it has learnt.
template <class TPhrase, class TUnigram>
class MarkovStrategy {
 public:
  explicit MarkovStrategy(std::size_t order) : _order(order) {}

  /// A phrase counts once, however often it is given.
  void Learn(const TPhrase& phrase) {
    if (!_learnt.insert(phrase).second) return;
    Context context(_order);
    for (const TUnigram& unit : phrase) {
      _successors[context].push_back(unit);
      Shift(context, unit);
    }
    _successors[context].push_back(std::nullopt);
  }

  /// One new phrase; empty when nothing was learnt.
  TPhrase Walk() const {
    TPhrase phrase;
    for (Context context(_order); _successors.contains(context);) {
      const std::vector<Unit>& choices = _successors.at(context);
      const Unit& next = choices[static_cast<std::size_t>(RandomUtils::Range(0, static_cast<int>(choices.size())))];
      if (!next) break;
      phrase.push_back(*next);
      Shift(context, *next);
    }
    return phrase;
  }

 private:
  using Unit = std::optional<TUnigram>;  // null before the start and after the end
  using Context = std::vector<Unit>;

  static void Shift(Context& context, const TUnigram& unit) {
    context.push_back(unit);
    context.erase(context.begin());
  }

  std::size_t _order;
  std::set<TPhrase> _learnt;
  std::map<Context, std::vector<Unit>> _successors;
};

/// Walks a chain until it yields a valid phrase.
template <class TPhrase, class TUnigram>
class MarkovGenerator {
 public:
  static constexpr int MaxTries = 1000;

  virtual ~MarkovGenerator() = default;

  /// Null when none of the tries was valid.
  std::optional<TPhrase> Generate() const {
    for (int tries = 0; tries < MaxTries; ++tries) {
      if (TPhrase phrase = _strategy.Walk(); IsValid(phrase)) return phrase;
    }
    return std::nullopt;
  }
  /// To teach it more phrases.
  MarkovStrategy<TPhrase, TUnigram>& Strategy() { return _strategy; }

 protected:
  MarkovGenerator(MarkovStrategy<TPhrase, TUnigram> strategy, const std::vector<TPhrase>& training = {})
      : _strategy(std::move(strategy)) {
    for (const TPhrase& phrase : training) _strategy.Learn(phrase);
  }

  virtual bool IsValid(const TPhrase&) const { return true; }

 private:
  MarkovStrategy<TPhrase, TUnigram> _strategy;
};

}  // namespace Veltrane
