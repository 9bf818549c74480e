#pragma once

#include <stdexcept>

#include "framework/economy/energy/energy_value.h"

namespace Veltrane {

class EnergyException : public std::runtime_error {
 public:
  using runtime_error::runtime_error;
};

/// The player's energies. No operation adds or removes one: they are those of the stored player.
class EnergySet {
 public:
  static void Describe(Engine::TypeBuilder<EnergySet>& type);
  EnergySet() = default;
  explicit EnergySet(std::vector<EnergyValue> values) : _values(std::move(values)) {}

  /// Raised by AddTicks and RemoveTicks, even when the count stayed.
  Engine::Event<EnergySet&> Modified;

  bool ContainsKey(const EnergyReference& energy) const { return (*this)[energy] != nullptr; }
  /// Null when it is not there.
  const EnergyValue* operator[](const EnergyReference& energy) const;
  EnergyValue* operator[](const EnergyReference& energy);
  std::vector<EnergyValue>::const_iterator begin() const { return _values.begin(); }
  std::vector<EnergyValue>::const_iterator end() const { return _values.end(); }

  // These throw EnergyException for an empty or unknown reference. Ask first: the changes do not check.
  bool CanAddTicks(const EnergyReference& energy, const AddTicksOperation& operation);
  void AddTicks(const EnergyReference& energy, const AddTicksOperation& operation);
  bool CanRemoveTicks(const EnergyReference& energy, const RemoveTicksOperation& operation);
  void RemoveTicks(const EnergyReference& energy, const RemoveTicksOperation& operation);

  /// The same values, in any order.
  bool operator==(const EnergySet& other) const;
  std::string ToString() const;

 private:
  EnergyValue& Require(const EnergyReference& energy);

  std::vector<EnergyValue> _values;
};

class IEnergySetProvider {
 public:
  virtual ~IEnergySetProvider() = default;
  /// Null while no player is loaded. It goes with its player: ask again instead of keeping it.
  virtual EnergySet* Energy() = 0;
};

}  // namespace Veltrane
