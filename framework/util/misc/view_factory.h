#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Veltrane {

/// On a parent of views: says which of them a view factory tries, and in what order. Without it all below are tried.
class ViewFactoryConfigurer final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ViewFactoryConfigurer>& type);
  std::vector<Engine::Ref<Engine::Component>> Views;

  /// The components that are to be tried below a parent, inactive ones too.
  static std::vector<Engine::Component*> Candidates(const Engine::SceneObject& parent);
};

/// Shows a model in one of the views that stand ready below a parent.
template <class T>
class IViewFactory {
 public:
  virtual ~IViewFactory() = default;
  /// False when no view takes the model; then none is shown.
  virtual bool Setup(const T& model, Engine::SceneObject& parent) = 0;
  bool Setup(const T& model, const Engine::Component& parent) { return Setup(model, parent.Host()); }
};

/// The first view of class V that takes the model is switched on, all others off.
///
///   class CostViewFactory final : public BaseViewFactory<ICost, CostView> {
///     bool TryLoad(const ICost& cost, CostView& view) override { return view.TryLoad(cost); }
///   };
template <class T, class V>
class BaseViewFactory : public IViewFactory<T> {
 public:
  using IViewFactory<T>::Setup;
  bool Setup(const T& model, Engine::SceneObject& parent) override {
    bool isShown = false;
    for (Engine::Component* candidate : ViewFactoryConfigurer::Candidates(parent)) {
      V* view = dynamic_cast<V*>(candidate);
      if (!view) continue;
      const bool takesIt = !isShown && TryLoad(model, *view);
      candidate->Host().SetActive(takesIt);
      isShown = isShown || takesIt;
    }
    return isShown;
  }

 protected:
  virtual bool TryLoad(const T& model, V& view) = 0;
};

}  // namespace Veltrane
