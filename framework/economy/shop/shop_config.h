#pragma once

#include "engine/draw/sprite.h"
#include "framework/economy/models/transaction.h"
#include "framework/gamedata/config/base_config.h"

namespace Veltrane {

/// The decorations of an item on offer.
struct ShopItemOfferConfig {
  static void Describe(Engine::TypeBuilder<ShopItemOfferConfig>& type);
  enum class BadgeType { None, Diagonal, Circular };

  BadgeType Badge = BadgeType::None;
  std::string BadgeText;
  bool ShowOldCost = false;
  std::uint32_t OldCurrencyCost = 0;  // shown crossed out
  bool ShowFallingCurrencies = false, ShowBorderHighlight = false, ShowParticles = false;

  bool IsBadgeEnabled() const { return Badge != BadgeType::None; }
};
void Describe(Engine::EnumBuilder<ShopItemOfferConfig::BadgeType>& values);

struct ShopItemConfig : IIdentifiedItem {
  static void Describe(Engine::TypeBuilder<ShopItemConfig>& type);

  /// An item's id. It resolves through the IShopConfigProvider of the running services.
  class Reference final : public IdentifiedItemReference<ShopItemConfig> {
   public:
    using IdentifiedItemReference::IdentifiedItemReference;

   protected:
    ShopItemConfig* GetItem(const std::string& id) const override;
  };

  std::string Id;
  std::string Title;                             // shown as it is
  std::shared_ptr<Engine::Sprite> RewardSprite;  // may be null
  std::shared_ptr<ITransaction> Transaction;
  std::optional<ShopItemOfferConfig> Offer;

  std::string GetId() const override { return Id; }
};

struct ShopCategory {
  static void Describe(Engine::TypeBuilder<ShopCategory>& type);
  /// Chooses the items' template and how many stand in a row.
  enum class EntryType { Normal, Small, Pack };

  std::string Name;
  std::shared_ptr<Engine::Sprite> Icon, ItemsBackground;
  EntryType PrefabType = EntryType::Normal;
  std::vector<ShopItemConfig> Items;
};
void Describe(Engine::EnumBuilder<ShopCategory::EntryType>& values);

class IShopConfig {
 public:
  virtual ~IShopConfig() = default;
  virtual const std::vector<ShopCategory>& Categories() const = 0;
  /// Of all categories, in order.
  virtual std::vector<ShopItemConfig*> Items() = 0;
  virtual bool ShowCategoryTitles() const = 0;
  virtual bool ShowCategorySelectorButtons() const = 0;
  /// Null for an unknown id.
  virtual ShopItemConfig* GetItem(const std::string& itemId) = 0;
};

class IShopConfigProvider {
 public:
  virtual ~IShopConfigProvider() = default;
  /// Null when the game has no shop.
  virtual IShopConfig* Shop() = 0;
};

class ShopConfig final : public BaseConfig, public IShopConfig {
 public:
  static void Describe(Engine::TypeBuilder<ShopConfig>& type);

  const std::vector<ShopCategory>& Categories() const override { return _categories; }
  std::vector<ShopItemConfig*> Items() override;
  bool ShowCategoryTitles() const override { return _showCategoryTitles; }
  bool ShowCategorySelectorButtons() const override { return _showCategorySelectorButtons; }
  ShopItemConfig* GetItem(const std::string& itemId) override { return FindById(Items(), itemId); }

 private:
  bool _showCategoryTitles = true;
  bool _showCategorySelectorButtons = true;
  std::vector<ShopCategory> _categories;
};

/// The categories as a shop offers them: without empty ones, and without items that cannot be sold, which are logged.
std::vector<ShopCategory> OfferedCategories(const IShopConfig& shop);

}  // namespace Veltrane
