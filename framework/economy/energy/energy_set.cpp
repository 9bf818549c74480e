/*
 * Holds a list of energy values and passes tick operations on to the one a reference names. Each
 * operation goes through Require, which throws before anything changes, then lets the value do the
 * arithmetic. After an adjustment the set raises Modified for itself, separately from the value's
 * own event.
 */
#include "framework/economy/energy/energy_set.h"

#include <algorithm>

namespace Veltrane {

void EnergySet::Describe(Engine::TypeBuilder<EnergySet>& type) {
  type.Field("_values", &EnergySet::_values);
}

// A linear search that returns the first match. The pointer leads into the vector, so it is valid
// only as long as the elements stay where they are.
const EnergyValue* EnergySet::operator[](const EnergyReference& energy) const {
  const auto found = std::ranges::find(_values, energy, &EnergyValue::Energy);
  return found == _values.end() ? nullptr : &*found;
}

EnergyValue* EnergySet::operator[](const EnergyReference& energy) {
  // The cast is legal because this overload runs only on a set that is not const.
  return const_cast<EnergyValue*>(std::as_const(*this)[energy]);
}

EnergyValue& EnergySet::Require(const EnergyReference& energy) {
  if (energy.IsEmpty()) throw EnergyException("Invalid reference");
  EnergyValue* value = (*this)[energy];
  if (!value) throw EnergyException("Unknown energy value");
  return *value;
}

bool EnergySet::CanAddTicks(const EnergyReference& energy, const AddTicksOperation& operation) {
  return Require(energy).CanAdjustTicks(operation);
}

void EnergySet::AddTicks(const EnergyReference& energy, const AddTicksOperation& operation) {
  Require(energy).AdjustTicks(operation);
  Modified.Raise(*this);
}

bool EnergySet::CanRemoveTicks(const EnergyReference& energy, const RemoveTicksOperation& operation) {
  return Require(energy).CanAdjustTicks(operation);
}

void EnergySet::RemoveTicks(const EnergyReference& energy, const RemoveTicksOperation& operation) {
  Require(energy).AdjustTicks(operation);
  Modified.Raise(*this);
}

bool EnergySet::operator==(const EnergySet& other) const {
  // Sets of different sizes are unequal, and duplicates have to occur equally often on both sides.
  return std::ranges::is_permutation(_values, other._values);
}

std::string EnergySet::ToString() const {
  std::string values;
  // The first value is introduced by a colon and later ones by a comma, so an empty set prints as
  // "[EnergySet]".
  for (const EnergyValue& value : _values) values += (values.empty() ? ": " : ", ") + value.ToString();
  return "[EnergySet" + values + "]";
}

}  // namespace Veltrane
