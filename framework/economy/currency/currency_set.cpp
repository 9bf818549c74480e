/*
 * Keeps amounts by currency in a list and does the arithmetic on them. Setting, adding and
 * subtracting end in SetValueInternal, which drops zeros and reports whether something changed;
 * Modified is then raised once, after the last write. Additions first pass through
 * CalculateNewAmount, which applies the caps. Capping, clearing and cleaning edit the list
 * directly.
 */
#include "framework/economy/currency/currency_set.h"

#include <algorithm>

#include "framework/core/services/services.h"
#include "framework/economy/currency/wrapping.h"

namespace Veltrane {

namespace {

// Rewrites the designers' form to the stored one: {"gold": 200} becomes {"_values": [[200,
// "gold"]]}, amount first. An empty object, or one that already has "_values", is not rewritten.
std::optional<Engine::Json> ExpandAmounts(const Engine::Json& json) {
  using Engine::Json;
  const auto* amounts = json.Get<Json::Members>();
  if (!amounts || amounts->empty() || json.Find("_values")) return std::nullopt;
  Json::List values;
  for (const auto& [id, amount] : *amounts) values.emplace_back(Json::List{amount, Json(id)});
  return Json(Json::Members{{"_values", Json(std::move(values))}});
}

/// The cap that limits an addition, if any.
std::optional<CurrencyCap> LimitOf(const CurrencyValue& added, CurrencyOperationBehaviour behaviour) {
  switch (behaviour) {
    case CurrencyOperationBehaviour::AllowOverflow:
      return std::nullopt;
    case CurrencyOperationBehaviour::CapAndDiscardOverflow:
    case CurrencyOperationBehaviour::PreventOverflow:
      // Only an increase meets the cap. A negative amount goes through even while the player holds
      // more than the cap.
      return added.Amount > 0 ? added.Cap() : std::nullopt;
  }
  throw std::out_of_range("operationBehaviour: Please implement missing operation");
}

// The amount held after an addition. With a cap of 100 and 90 held, adding 20 gives 100 under
// CapAndDiscardOverflow and leaves 90 under PreventOverflow; adding 10 gives 100 under both.
std::int64_t CalculateNewAmount(const CurrencyValue& added, CurrencyOperationBehaviour behaviour,
                                std::int64_t current) {
  const auto cap = LimitOf(added, behaviour);
  const std::int64_t sum = WrappingAdd(current, added.Amount);
  if (!cap) return sum;
  // A holding already above the cap, say 120 of 100, is kept and not cut; cutting is the work of
  // Cap.
  if (current >= cap->Value()) return current;
  // A cap implies a positive addition, so a sum that is not above current has wrapped round and is
  // treated like one over the cap.
  if (sum > current && sum <= cap->Value()) return sum;
  return behaviour == CurrencyOperationBehaviour::CapAndDiscardOverflow ? cap->Value() : current;
}

}  // namespace

void CurrencySet::Describe(Engine::TypeBuilder<CurrencySet>& type) {
  type.Field("_values", &CurrencySet::_values).Short(&ExpandAmounts);
}

CurrencySet::CurrencySet(std::initializer_list<CurrencyValue> values) {
  for (const CurrencyValue& value : values) Add(value);
}

// The pointer leads into _values and holds only until the list changes.
const CurrencyValue* CurrencySet::Find(const CurrencyReference& currency) const {
  const auto found = std::ranges::find(_values, currency, &CurrencyValue::Currency);
  return currency.IsEmpty() || found == _values.end() ? nullptr : &*found;
}

std::int64_t CurrencySet::operator[](const CurrencyReference& currency) const {
  const CurrencyValue* value = Find(currency);
  return value ? value->Amount : 0;
}

bool CurrencySet::IsEmpty() const {
  // Asks the values and not the list, so a stored list of nothing but empty values counts as empty
  // too.
  return std::ranges::all_of(_values, &CurrencyValue::IsEmpty);
}

bool CurrencySet::IsOverflowing() const {
  return std::ranges::any_of(_values, &CurrencyValue::IsOverflowing);
}

std::optional<CurrencyValue> CurrencySet::MaxValue() const {
  if (_values.empty()) return std::nullopt;
  return *std::ranges::max_element(_values, {}, &CurrencyValue::Amount);
}

std::optional<CurrencyValue> CurrencySet::MinValue() const {
  if (_values.empty()) return std::nullopt;
  return *std::ranges::min_element(_values, {}, &CurrencyValue::Amount);
}

bool CurrencySet::CanAdd(const CurrencySet& set, CurrencyOperationBehaviour behaviour) const {
  return std::ranges::all_of(set, [&](const CurrencyValue& added) {
    const std::int64_t current = (*this)[added.Currency];
    // A value passes when no cap applies or when the amount would move. With 90 of 100 held,
    // adding 20 passes under CapAndDiscardOverflow, which moves it to 100, but not under
    // PreventOverflow. Each value is judged alone against what is held now.
    return !LimitOf(added, behaviour) || CalculateNewAmount(added, behaviour, current) != current;
  });
}

bool CurrencySet::CanSubstract(const CurrencySet& set) const {
  return std::ranges::all_of(set, [this](const CurrencyValue& value) { return Contains(value); });
}

void CurrencySet::CopyTo(std::span<CurrencyValue> array, int index) const {
  // The negative test must come first: cast to size_t, -1 plus a size of 3 would wrap to 2 and
  // seem to fit.
  if (index < 0 || static_cast<std::size_t>(index) + _values.size() > array.size()) {
    throw std::out_of_range("The currency values do not fit into the array");
  }
  std::ranges::copy(_values, array.begin() + index);
}

bool CurrencySet::SetValueInternal(const CurrencyReference& currency, std::int64_t amount) {
  if (currency.IsEmpty()) return false;
  // The entry that reading finds, so that even a stored list with a repeated id shows what was written.
  const auto found = std::ranges::find(_values, currency, &CurrencyValue::Currency);
  // Writing 0 to an absent currency stores nothing and counts as no change.
  if (found == _values.end()) {
    if (amount != 0) _values.emplace_back(currency, amount);
    return amount != 0;
  }
  if (found->Amount == amount) return false;
  if (amount == 0) {
    _values.erase(found);
  } else {
    found->Amount = amount;
  }
  return true;
}

void CurrencySet::NotifyIf(bool changed) {
  if (changed) ForceNotifyModified();
}

void CurrencySet::Set(const CurrencyReference& currency, std::int64_t amount) {
  NotifyIf(SetValueInternal(currency, amount));
}

void CurrencySet::Add(const CurrencyValue& value, CurrencyOperationBehaviour behaviour) {
  // When the cap refuses the addition, the amount stays equal and Set raises nothing.
  Set(value.Currency, CalculateNewAmount(value, behaviour, (*this)[value.Currency]));
}

void CurrencySet::Add(const CurrencySet& set, CurrencyOperationBehaviour behaviour) {
  bool changed = false;
  for (const CurrencyValue& value : std::vector(set._values)) {  // a copy: it may be this very set
    // The amount is read afresh for each value, so repeated currencies add up. The |= does not
    // short-circuit, so writing goes on after the first change.
    changed |= SetValueInternal(value.Currency, CalculateNewAmount(value, behaviour, (*this)[value.Currency]));
  }
  NotifyIf(changed);
}

void CurrencySet::Substract(const CurrencyValue& value) {
  // There is no floor: taking 5 from an absent currency stores -5.
  Set(value.Currency, WrappingSubtract((*this)[value.Currency], value.Amount));
}

void CurrencySet::Substract(const CurrencySet& set) {
  bool changed = false;
  // Copied as in Add: subtracting a set from itself erases entries during the loop.
  for (const CurrencyValue& value : std::vector(set._values)) {
    changed |= SetValueInternal(value.Currency, WrappingSubtract((*this)[value.Currency], value.Amount));
  }
  NotifyIf(changed);
}

bool CurrencySet::Remove(const CurrencyValue& value) {
  // Read first, as value may refer into this very list, which Substract changes. The result tells
  // whether an amount was asked for, not whether it was held.
  const bool isSomething = value.Amount != 0;
  Substract(value);
  return isSomething;
}

void CurrencySet::Assign(const CurrencySet& other) {
  // Also covers assigning a set to itself, where the clear below would empty the source.
  if (*this == other) return;
  _values.clear();
  // Goes through SetValueInternal, so that zeros and empty ids are not taken over.
  for (const CurrencyValue& value : other) SetValueInternal(value.Currency, value.Amount);
  ForceNotifyModified();
}

void CurrencySet::Clear() {
  if (IsEmpty()) return;
  _values.clear();
  ForceNotifyModified();
}

bool CurrencySet::Cap(const CurrencyReference& currency) {
  return !currency.IsEmpty() && CapValues(&currency);
}

bool CurrencySet::Cap() {
  return CapValues(nullptr);
}

// A null pointer stands for all currencies.
bool CurrencySet::CapValues(const CurrencyReference* only) {
  bool changed = false;
  for (auto value = _values.begin(); value != _values.end();) {  // by itself: a stored list may repeat an id
    const bool isCut = (!only || value->Currency == *only) && value->IsOverflowing();
    if (isCut) value->CapAmount();
    changed |= isCut;
    // An erase returns the entry after the removed one, so no neighbour is skipped.
    value = isCut && value->Amount == 0 ? _values.erase(value) : value + 1;
  }
  NotifyIf(changed);
  return changed;
}

bool CurrencySet::Clean(const std::vector<CurrencyReference>& kept) {
  // With nothing in kept no entry is found there, so all of them go.
  return 0 < std::erase_if(_values, [&](const CurrencyValue& value) {
           return std::ranges::find(kept, value.Currency) == kept.end();
         });
}

// The left side comes by value, so Add changes the parameter and not the caller's set.
CurrencySet operator+(CurrencySet a, const CurrencySet& b) {
  a.Add(b);
  return a;
}

CurrencySet operator-(CurrencySet a, const CurrencySet& b) {
  a.Substract(b);
  return a;
}

bool CurrencySet::operator==(const CurrencySet& other) const {
  const auto agrees = [&](const CurrencyValue& value) { return (*this)[value.Currency] == other[value.Currency]; };
  // Both directions are needed: {gold 5} agrees with {gold 5, hint 3} on gold, and only the second
  // pass finds hint, 0 against 3. A stored 0 equals an absent entry.
  return std::ranges::all_of(_values, agrees) && std::ranges::all_of(other, agrees);
}

std::string CurrencySet::ToString() const {
  std::string values;
  // The first value follows a colon and later ones a comma; an empty set prints as [CurrencySet].
  for (const CurrencyValue& value : _values) values += (values.empty() ? ": " : ", ") + value.ToString();
  return "[CurrencySet" + values + "]";
}

bool CurrencySetExtension::Contains(const CurrencySet& set, const CurrencySet& subset) {
  // An empty subset is contained in any set.
  return std::ranges::all_of(subset, [&](const CurrencyValue& value) { return Contains(set, value); });
}

// Looks the wallet up again on each call and keeps no pointer, since the wallet goes with its
// player.
CurrencySet* FindPlayerCurrency() {
  Services* services = Services::Instance();
  auto* provider = services ? services->Resolve<ICurrencySetProvider>() : nullptr;
  return provider ? provider->Currency() : nullptr;
}

}  // namespace Veltrane
