/*
 * Turns a reward or a cost into a view on screen, built from prefabs that a config groups by the
 * name of a view type. When a search is asked for, a placeholder first offers its model to a view
 * factory, and it falls back to the injector, which finds the group, instantiates the first prefab
 * that accepts the model and loads it. The view types offered to references come from the same
 * groups, so a type exists as soon as its group does. A missing group or prefab ends in a log line
 * and a null view, not in an exception.
 */
#include "framework/economy/views/economy_item_view_injector.h"

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

// The order of the list decides: the first prefab whose IsType accepts the model wins, so a
// template for a derived class must stand before one for its base. IsType is asked of the prefab
// itself, so a refusal costs no instance. Empty references are skipped.
template <class Model>
ModelView<Model>* CreateView(const std::vector<Engine::Ref<ModelView<Model>>>& prefabs, const Model* model,
                             Engine::Transform& parent) {
  for (const auto& prefab : prefabs) {
    if (!prefab || !prefab->IsType(model)) continue;
    ModelView<Model>& view = Engine::Instantiate(*prefab, &parent);
    // The result can be dropped for views built on ModelTypeView, because their TryLoad repeats
    // the cast that IsType has just passed.
    view.TryLoad(model);
    return &view;
  }
  return nullptr;
}

}  // namespace

// Resolves the provider on each call instead of holding on to one. Without a provider the result
// is null.
EconomyItemViewType* EconomyItemViewTypeReference::GetItem(const std::string& id) const {
  auto* provider = Services::Get().Resolve<IEconomyItemViewTypeProvider>();
  return provider ? FindById(provider->Types(), id) : nullptr;
}

void ItemViewTypePrefabs::Describe(Engine::TypeBuilder<ItemViewTypePrefabs>& type) {
  type.Field("rewardViewPrefabs", &ItemViewTypePrefabs::RewardViewPrefabs)
      .Field("costViewPrefabs", &ItemViewTypePrefabs::CostViewPrefabs);
}

void EconomyItemViewInjectorConfig::Describe(Engine::TypeBuilder<EconomyItemViewInjectorConfig>& type) {
  type.Base<Engine::Asset>().Field("prefabsGroups", &EconomyItemViewInjectorConfig::PrefabsGroups);
}

std::vector<EconomyItemViewType*> EconomyItemViewInjectorConfig::Types() {
  std::vector<EconomyItemViewType*> types;
  // try_emplace makes a type only for a name it has not seen and otherwise returns the existing
  // one. std::map does not move its nodes when it grows, which the pointers handed out here depend
  // on.
  for (const auto& [name, group] : PrefabsGroups) types.push_back(&_types.try_emplace(name, name).first->second);
  return types;
}

std::vector<EconomyItemViewType*> EconomyItemViewInjector::Types() {
  return InjectorConfig ? InjectorConfig->Types() : std::vector<EconomyItemViewType*>();
}

// A missing config and an unknown name are treated alike: both are logged and answered with an
// empty group. CreateView then finds no prefab, so Inject logs a second line and returns null.
const ItemViewTypePrefabs& EconomyItemViewInjector::GroupOf(const EconomyItemViewType& type) const {
  if (const auto* group = InjectorConfig ? InjectorConfig->PrefabsGroups.Find(type.Name) : nullptr) return *group;
  LogE(Engine::Format("Trying to inject a prefab of group type '{0}' but is not defined. Check InjectorSettings.",
                      type.Name));
  // Static because the caller receives a reference that has to outlive this call.
  static const ItemViewTypePrefabs none;
  return none;
}

RewardView* EconomyItemViewInjector::Inject(const IReward* reward, const EconomyItemViewType& type,
                                            Engine::Transform& parent) {
  RewardView* view = CreateView(GroupOf(type).RewardViewPrefabs, reward, parent);
  if (!view) {
    const Engine::Object* object = Engine::Identity(reward);
    LogE(Engine::Format("Couldn't find any reward prefab inside the {0} group for reward {1}!", type.Name,
                        object ? Engine::Type::Of(*object).ShortName() : "null"));
  }
  return view;
}

CostView* EconomyItemViewInjector::Inject(const ICost* cost, const EconomyItemViewType& type,
                                          Engine::Transform& parent) {
  CostView* view = CreateView(GroupOf(type).CostViewPrefabs, cost, parent);
  if (!view) LogE(Engine::Format("Couldn't find any cost prefab inside the {0} group", type.Name));
  return view;
}

void EconomyItemViewPlaceholder::Describe(Engine::TypeBuilder<EconomyItemViewPlaceholder>& type) {
  type.Base<Engine::Component>()
      .Field("placeholder", &EconomyItemViewPlaceholder::_placeholder)
      .Field("itemViewType", &EconomyItemViewPlaceholder::_itemViewType);
}

// Shared by both Inject overloads. The injector gets its turn in three cases: no search was asked
// for, no factory is bound, or Setup refuses the model. A factory that takes the model ends the
// work, so the model is not shown twice.
template <class Model>
void EconomyItemViewPlaceholder::Show(const Model* model, bool searchInHierarchy) {
  Services& services = Services::Get();
  auto* factory = searchInHierarchy ? services.Resolve<IViewFactory<const Model*>>() : nullptr;
  if (factory && factory->Setup(model, Placeholder())) return;
  if (auto* injector = services.Resolve<IEconomyItemViewInjector>()) {
    // The id is wrapped in a temporary type, since GroupOf reads only the name. The reference need
    // not be resolved to a listed type first.
    injector->Inject(model, EconomyItemViewType(_itemViewType.Id()), Placeholder());
  }
}

void EconomyItemViewPlaceholder::Inject(const IReward* reward, bool searchInHierarchy) {
  Show(reward, searchInHierarchy);
}

void EconomyItemViewPlaceholder::Inject(const ICost* cost, bool searchInHierarchy) {
  Show(cost, searchInHierarchy);
}

}  // namespace Veltrane
