/*
 * Maps the shop's configuration types to named fields, finds items by id and filters what a shop
 * may sell. OfferedCategories works on a copy and puts each item through FlawOf, which checks the
 * amounts gathered by CurrenciesOf. Items and GetItem skip that filter and point into the stored
 * configuration, so they also reach items that are not offered.
 */
#include "framework/economy/shop/shop_config.h"

#include <unordered_set>

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

// Puts the amounts of cost and reward into one list, so that FlawOf can test them in a single
// loop. A null cost, or one of another type, fails both casts and adds nothing.
std::vector<CurrencyValue> CurrenciesOf(const ITransaction& transaction) {
  std::vector<CurrencyValue> values;
  const auto cost = transaction.Cost();
  if (const auto* one = dynamic_cast<const CurrencyCost*>(cost.get())) values.push_back(one->Value);
  if (const auto* set = dynamic_cast<const CurrencySetCost*>(cost.get())) {
    values.assign(set->Currency.begin(), set->Currency.end());
  }
  for (const auto& reward : RewardUtility::FlattenRewards({transaction.Reward()})) {
    if (const auto* one = dynamic_cast<const CurrencyReward*>(reward.get())) values.push_back(one->Value);
  }
  return values;
}

/// Why an item cannot be sold; empty when it can.
std::string FlawOf(const ShopItemConfig& item) {
  // The order of these checks matters: the transaction must exist before its reward is asked for,
  // and the reward before CurrenciesOf flattens it.
  if (item.Id.empty()) return "it has no id";
  if (!item.Transaction) return "it has no transaction";
  if (!item.Transaction->Reward()) return "it has no reward";
  for (const CurrencyValue& value : CurrenciesOf(*item.Transaction)) {
    if (!value.Currency.Get()) return Engine::Format("there is no currency \"{0}\"", value.Currency.Id());
    // Zero passes, so an amount of 0 can be offered while -1 cannot.
    if (value.Amount < 0) return Engine::Format("its amount {0} is negative", value.ToString());
  }
  return "";
}

}  // namespace

void Describe(Engine::EnumBuilder<ShopItemOfferConfig::BadgeType>& values) {
  using enum ShopItemOfferConfig::BadgeType;
  values.Values<None, Diagonal, Circular>();
}

void ShopItemOfferConfig::Describe(Engine::TypeBuilder<ShopItemOfferConfig>& type) {
  type.Field("Badge", &ShopItemOfferConfig::Badge)
      .Field("BadgeText", &ShopItemOfferConfig::BadgeText)
      .Field("ShowOldCost", &ShopItemOfferConfig::ShowOldCost)
      .Field("OldCurrencyCost", &ShopItemOfferConfig::OldCurrencyCost)
      .Field("ShowFallingCurrencies", &ShopItemOfferConfig::ShowFallingCurrencies)
      .Field("ShowBorderHighlight", &ShopItemOfferConfig::ShowBorderHighlight)
      .Field("ShowParticles", &ShopItemOfferConfig::ShowParticles);
}

void ShopItemConfig::Describe(Engine::TypeBuilder<ShopItemConfig>& type) {
  type.Field("Id", &ShopItemConfig::Id)
      .Field("Title", &ShopItemConfig::Title)
      .Field("RewardSprite", &ShopItemConfig::RewardSprite)
      .Field("Transaction", &ShopItemConfig::Transaction)
      .Field("Offer", &ShopItemConfig::Offer);
}

// Missing services, provider or shop each end in null, just as an unknown id does, so callers have
// one case to test.
ShopItemConfig* ShopItemConfig::Reference::GetItem(const std::string& id) const {
  Services* services = Services::Instance();
  auto* provider = services ? services->Resolve<IShopConfigProvider>() : nullptr;
  IShopConfig* shop = provider ? provider->Shop() : nullptr;
  return shop ? shop->GetItem(id) : nullptr;
}

void Describe(Engine::EnumBuilder<ShopCategory::EntryType>& values) {
  using enum ShopCategory::EntryType;
  values.Values<Normal, Small, Pack>();
}

void ShopCategory::Describe(Engine::TypeBuilder<ShopCategory>& type) {
  type.Field("Name", &ShopCategory::Name)
      .Field("Icon", &ShopCategory::Icon)
      .Field("ItemsBackground", &ShopCategory::ItemsBackground)
      .Field("PrefabType", &ShopCategory::PrefabType)
      .Field("Items", &ShopCategory::Items);
}

void ShopConfig::Describe(Engine::TypeBuilder<ShopConfig>& type) {
  type.Base<BaseConfig>()
      .Field("_showCategoryTitles", &ShopConfig::_showCategoryTitles)
      .Field("_showCategorySelectorButtons", &ShopConfig::_showCategorySelectorButtons)
      .Field("_categories", &ShopConfig::_categories);
}

std::vector<ShopItemConfig*> ShopConfig::Items() {
  std::vector<ShopItemConfig*> items;
  // Both loops go by reference because the addresses are kept. The pointers hold only until the
  // category or item vectors change.
  for (ShopCategory& category : _categories) {
    for (ShopItemConfig& item : category.Items) items.push_back(&item);
  }
  return items;
}

std::vector<ShopCategory> OfferedCategories(const IShopConfig& shop) {
  std::unordered_set<std::string> ids;
  std::vector<ShopCategory> categories = shop.Categories();
  for (ShopCategory& category : categories) {
    std::erase_if(category.Items, [&](const ShopItemConfig& item) {
      // The set spans all categories, and an id counts as taken even if its first item is flawed:
      // a flawed "a" followed by a sound "a" drops both. The insertion must run once per item, as
      // a second test would report the item as its own repeat.
      const std::string flaw = ids.insert(item.Id).second ? FlawOf(item) : "its id is repeated";
      if (!flaw.empty()) LogE("Shop", Engine::Format("The item \"{0}\" is not offered: {1}", item.Id, flaw));
      return !flaw.empty();
    });
  }
  // Runs after the items are filtered, so a category that lost its last item goes too.
  std::erase_if(categories, [](const ShopCategory& category) { return category.Items.empty(); });
  return categories;
}

}  // namespace Veltrane
