#pragma once

#include <initializer_list>
#include <ranges>
#include <span>
#include <stdexcept>

#include "engine/object/event.h"
#include "framework/economy/currency/currency_value.h"

namespace Veltrane {

/// The player's wallet, or its provider, is not there.
class CurrencyException : public std::runtime_error {
 public:
  explicit CurrencyException(const std::string& message = "") : runtime_error(message) {}
};

/// Amounts by currency, in the order in which they came: the player's wallet, a price, a prize.
///
/// An absent currency counts as 0, and an amount that reaches 0 is removed. An empty id reads as 0 and is never stored.
/// A copy has no handlers; `=` keeps the target's handlers without notifying them, Assign notifies.
/// Designers write {"gold": 200, "hint": 3}.
class CurrencySet {
 public:
  static void Describe(Engine::TypeBuilder<CurrencySet>& type);
  CurrencySet() = default;
  explicit CurrencySet(const CurrencyValue& value) { Add(value); }
  CurrencySet(std::initializer_list<CurrencyValue> values);

  /// Raised once by each operation that changed an amount.
  Engine::Event<CurrencySet&> Modified;
  void ForceNotifyModified() { Modified.Raise(*this); }

  // Reading
  std::int64_t operator[](const CurrencyReference& currency) const;
  CurrencyValue GetValue(const CurrencyReference& currency) const { return {currency, (*this)[currency]}; }
  bool ContainsKey(const CurrencyReference& currency) const { return Find(currency) != nullptr; }
  /// At least that amount is held.
  bool Contains(const CurrencyValue& value) const { return (*this)[value.Currency] >= value.Amount; }
  int Count() const { return static_cast<int>(_values.size()); }
  bool IsEmpty() const;
  static bool IsNullOrEmpty(const CurrencySet* set) { return !set || set->IsEmpty(); }
  bool IsOverflowing() const;
  /// Of equal amounts the first.
  std::optional<CurrencyValue> MaxValue() const;
  std::optional<CurrencyValue> MinValue() const;
  /// False when a cap refuses one of the values. Throws std::out_of_range for an unknown behaviour, as Add does.
  bool CanAdd(const CurrencySet& set, CurrencyOperationBehaviour behaviour) const;
  bool CanSubstract(const CurrencySet& set) const;

  std::vector<CurrencyValue>::const_iterator begin() const { return _values.begin(); }
  std::vector<CurrencyValue>::const_iterator end() const { return _values.end(); }
  /// Throws std::out_of_range when they do not fit.
  void CopyTo(std::span<CurrencyValue> array, int index) const;

  // Writing
  void Set(const CurrencyReference& currency, std::int64_t amount);
  void Add(const CurrencyValue& value, CurrencyOperationBehaviour behaviour = {});
  void Add(const CurrencySet& set, CurrencyOperationBehaviour behaviour = {});
  /// The result may be negative: ask CanSubstract first.
  void Substract(const CurrencyValue& value);
  void Substract(const CurrencySet& set);
  bool Remove(const CurrencyValue& value);
  void Assign(const CurrencySet& other);
  void Clear();
  /// Cuts amounts down to their caps. True when one changed.
  bool Cap(const CurrencyReference& currency);
  bool Cap();
  /// Removes all other currencies, without notifying. True when one was removed.
  bool Clean(const std::vector<CurrencyReference>& kept = {});
  template <std::ranges::range Kept>  // of ids or configurations
  bool Clean(const Kept& kept) {
    return Clean(std::vector<CurrencyReference>(std::ranges::begin(kept), std::ranges::end(kept)));
  }

  friend CurrencySet operator+(CurrencySet a, const CurrencySet& b);
  friend CurrencySet operator-(CurrencySet a, const CurrencySet& b);
  CurrencySet operator+(const CurrencyValue& value) const { return *this + CurrencySet(value); }
  CurrencySet operator-(const CurrencyValue& value) const { return *this - CurrencySet(value); }
  /// The same amounts, in any order.
  bool operator==(const CurrencySet& other) const;
  std::string ToString() const;

 private:
  const CurrencyValue* Find(const CurrencyReference& currency) const;
  /// Stores without notifying. True when the amount changed.
  bool SetValueInternal(const CurrencyReference& currency, std::int64_t amount);
  bool CapValues(const CurrencyReference* only);
  void NotifyIf(bool changed);

  std::vector<CurrencyValue> _values;
};

/// Questions about currencies only; amounts are ignored.
class CurrencySetExtension {
 public:
  static bool Contains(const CurrencySet& set, const CurrencyReference& currency) { return set.ContainsKey(currency); }
  static bool Contains(const CurrencySet& set, const CurrencyValue& value) { return set.ContainsKey(value.Currency); }
  static bool Contains(const CurrencySet& set, const CurrencySet& subset);
};

class ICurrencySetProvider {
 public:
  virtual ~ICurrencySetProvider() = default;
  /// The player's wallet; null while no player is loaded. It goes with its player: ask again instead of keeping it.
  virtual CurrencySet* Currency() = 0;
};

/// The wallet of the running services, or null.
CurrencySet* FindPlayerCurrency();

}  // namespace Veltrane
