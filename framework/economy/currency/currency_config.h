#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/util/collections/identified_item_reference.h"

namespace Veltrane {

/// The most that a player may hold of a currency. Designers write the number alone.
class CurrencyCap {
 public:
  static void Describe(Engine::TypeBuilder<CurrencyCap>& type);
  explicit CurrencyCap(std::int64_t value = 0) : _value(value) {}

  std::int64_t Value() const { return _value; }
  std::string ToString() const;

  /// -1, 0 or 1. A missing cap ranks below every other.
  static int Compare(const std::optional<CurrencyCap>& a, const std::optional<CurrencyCap>& b);
  int CompareTo(const std::optional<CurrencyCap>& other) const { return Compare(*this, other); }
  auto operator<=>(const CurrencyCap&) const = default;

 private:
  std::int64_t _value;
};

class ICurrencyConfig : public virtual IIdentifiedItem {
 public:
  virtual std::string Name() const = 0;
  /// Its name in tracking events.
  virtual std::string TrackName() const = 0;
  virtual bool HasCap() const = 0;
  virtual std::optional<CurrencyCap> Cap() const = 0;
};

class CurrencyConfig : public ICurrencyConfig {
 public:
  static void Describe(Engine::TypeBuilder<CurrencyConfig>& type);

  const std::string& Id() const { return _id; }
  std::string GetId() const override { return _id; }
  std::string Name() const override { return _name; }
  std::string TrackName() const override { return _trackName; }
  bool HasCap() const override { return _cap.has_value(); }
  std::optional<CurrencyCap> Cap() const override { return _cap; }

 private:
  std::string _id, _name, _trackName;
  std::optional<CurrencyCap> _cap;
};

/// The first item with that id, or null.
template <class Item>
Item* FindById(const std::vector<Item*>& items, std::string_view id) {
  for (Item* item : items) {
    if (item && item->GetId() == id) return item;
  }
  return nullptr;
}

class ICurrencyConfigProvider {
 public:
  virtual ~ICurrencyConfigProvider() = default;
  /// Empty while no configuration is loaded.
  virtual std::vector<ICurrencyConfig*> Currencies() = 0;
};

/// A currency's id. It resolves through the ICurrencyConfigProvider of the running services.
class CurrencyReference final : public IdentifiedItemReference<ICurrencyConfig> {
 public:
  CurrencyReference() = default;
  CurrencyReference(std::string id) : IdentifiedItemReference(std::move(id)) {}
  CurrencyReference(const char* id) : IdentifiedItemReference(std::string(id)) {}
  CurrencyReference(const ICurrencyConfig* config) : IdentifiedItemReference(config) {}

  bool IsEmpty() const { return Id().empty(); }
  /// Null without services, without a provider, or for an unknown id.
  static ICurrencyConfig* Load(const std::string& id);

 protected:
  ICurrencyConfig* GetItem(const std::string& id) const override { return Load(id); }
};

class CurrencyConfigProviderExtensions {
 public:
  static ICurrencyConfig* Load(ICurrencyConfigProvider& provider, const CurrencyReference& currency);
};

}  // namespace Veltrane
