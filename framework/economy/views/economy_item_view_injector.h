#pragma once

#include <map>

#include "engine/object/asset.h"
#include "engine/object/ordered_map.h"
#include "framework/economy/views/model_views.h"

namespace Veltrane {

/// A way to show costs and rewards, named by designers: "inline", "card".
struct EconomyItemViewType : IIdentifiedItem {
  explicit EconomyItemViewType(std::string name = "") : Name(std::move(name)) {}
  std::string Name;
  std::string GetId() const override { return Name; }
};

class IEconomyItemViewTypeProvider {
 public:
  virtual ~IEconomyItemViewTypeProvider() = default;
  virtual std::vector<EconomyItemViewType*> Types() = 0;
};

class EconomyItemViewTypeReference final : public IdentifiedItemReference<EconomyItemViewType> {
 public:
  using IdentifiedItemReference::IdentifiedItemReference;

 protected:
  EconomyItemViewType* GetItem(const std::string& id) const override;
};

/// The templates of one view type. The first that can show a model is taken.
struct ItemViewTypePrefabs {
  static void Describe(Engine::TypeBuilder<ItemViewTypePrefabs>& type);
  std::vector<Engine::Ref<RewardView>> RewardViewPrefabs;
  std::vector<Engine::Ref<CostView>> CostViewPrefabs;
};

class EconomyItemViewInjectorConfig final : public Engine::Asset, public IEconomyItemViewTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<EconomyItemViewInjectorConfig>& type);

  Engine::OrderedMap<std::string, ItemViewTypePrefabs> PrefabsGroups;  // by the name of their type
  std::vector<EconomyItemViewType*> Types() override;

 private:
  std::map<std::string, EconomyItemViewType> _types;  // made when first asked for; references to them stay valid
};

class IEconomyItemViewInjector {
 public:
  virtual ~IEconomyItemViewInjector() = default;
  /// A new view that shows the model; null, with an error in the log, when the type has no template for it.
  virtual RewardView* Inject(const IReward* reward, const EconomyItemViewType& type, Engine::Transform& parent) = 0;
  virtual CostView* Inject(const ICost* cost, const EconomyItemViewType& type, Engine::Transform& parent) = 0;
};

class EconomyItemViewInjector final : public Engine::Object,
                                      public IEconomyItemViewInjector,
                                      public IEconomyItemViewTypeProvider {
 public:
  std::shared_ptr<EconomyItemViewInjectorConfig> InjectorConfig;

  std::vector<EconomyItemViewType*> Types() override;
  RewardView* Inject(const IReward* reward, const EconomyItemViewType& type, Engine::Transform& parent) override;
  CostView* Inject(const ICost* cost, const EconomyItemViewType& type, Engine::Transform& parent) override;

 private:
  const ItemViewTypePrefabs& GroupOf(const EconomyItemViewType& type) const;
};

/// Where a screen shows a cost or a reward: "EconomyItemViewPlaceholder": { "itemViewType": "card" }
class EconomyItemViewPlaceholder final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<EconomyItemViewPlaceholder>& type);

  /// Makes a view; with `searchInHierarchy` only when none that is there already takes the model.
  void Inject(const IReward* reward, bool searchInHierarchy);
  void Inject(const ICost* cost, bool searchInHierarchy);
  /// The parent of its views: its own object unless another is named.
  Engine::Transform& Placeholder() const { return _placeholder ? *_placeholder : Transform(); }

 private:
  template <class Model>
  void Show(const Model* model, bool searchInHierarchy);

  Engine::Ref<Engine::Transform> _placeholder;
  EconomyItemViewTypeReference _itemViewType;
};

}  // namespace Veltrane
