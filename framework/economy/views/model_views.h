#pragma once

#include "framework/economy/models/cost.h"
#include "framework/economy/models/reward.h"
#include "framework/util/factories/view_factory.h"

namespace Veltrane {

// The contracts by which screens show a cost or a reward. A model may be null: a free item has no cost.

template <class Model>
class IModelView {
 public:
  virtual ~IModelView() = default;
  /// False, and nothing changes, for a model that it cannot show.
  virtual bool TryLoad(const Model* model) = 0;
};

template <class Model>
class ModelView : public Engine::Component, public IModelView<Model> {
 public:
  static void Describe(Engine::TypeBuilder<ModelView>& type) { type.template Base<Engine::Component>(); }
  virtual bool IsType(const Model* model) const = 0;
};

/// Shows the models of class T.
template <class Model, class T>
class ModelTypeView : public ModelView<Model> {
 public:
  bool IsType(const Model* model) const final { return dynamic_cast<const T*>(model) != nullptr; }
  bool TryLoad(const Model* model) final {
    const T* typed = dynamic_cast<const T*>(model);
    if (typed) Load(*typed);
    return typed != nullptr;
  }
  virtual void Load(const T& model) = 0;
};

template <class Model>
class ModelViewFactory final : public Engine::Object, public BaseViewFactory<const Model*, IModelView<Model>> {
 protected:
  bool TryLoad(const Model* const& model, IModelView<Model>& view) override { return view.TryLoad(model); }
};

using ICostView = IModelView<ICost>;
using CostView = ModelView<ICost>;
template <class T>
using CostTypeView = ModelTypeView<ICost, T>;
using ICostViewFactory = IViewFactory<const ICost*>;
using CostViewFactory = ModelViewFactory<ICost>;

using IRewardView = IModelView<IReward>;
using RewardView = ModelView<IReward>;
template <class T>
using RewardTypeView = ModelTypeView<IReward, T>;
using IRewardViewFactory = IViewFactory<const IReward*>;
using RewardViewFactory = ModelViewFactory<IReward>;

}  // namespace Veltrane
