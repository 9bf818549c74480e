#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Veltrane {

/// Put on the views' parent to choose which views a factory tries, and in what order. By default it tries all.
class ViewFactoryConfigurer final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ViewFactoryConfigurer>& type);
  std::vector<Engine::Ref<Engine::Component>> Views;

  /// The components to try below a parent, including inactive ones.
  static std::vector<Engine::Component*> Candidates(const Engine::SceneObject& parent);
};

/// Shows a model in one of the existing views below a parent.
template <class T>
class IViewFactory {
 public:
  virtual ~IViewFactory() = default;
  /// False if no view accepts the model; then none is shown.
  virtual bool Setup(const T& model, Engine::SceneObject& parent) = 0;
  bool Setup(const T& model, const Engine::Component& parent) { return Setup(model, parent.Host()); }
};

/// Activates the first V that accepts the model, and deactivates the others. One inside another V is left to that.
///
///   class CostViewFactory final : public BaseViewFactory<ICost, CostView> {
///     bool TryLoad(const ICost& cost, CostView& view) override { return view.TryLoad(cost); }
///   };
template <class T, class V>
class BaseViewFactory : public IViewFactory<T> {
 public:
  using IViewFactory<T>::Setup;
  bool Setup(const T& model, Engine::SceneObject& parent) override {
    std::vector<Engine::Component*> views;  // all of them first, since a view may replace those inside it
    for (Engine::Component* candidate : ViewFactoryConfigurer::Candidates(parent)) {
      const Engine::Transform* above = candidate->Transform().Parent();
      const bool isInside = !views.empty() && above && above->IsBelow(views.back()->Transform());
      if (!isInside && dynamic_cast<V*>(candidate)) views.push_back(candidate);
    }
    bool isShown = false;
    for (Engine::Component* view : views) {
      const bool takesIt = !isShown && TryLoad(model, dynamic_cast<V&>(*view));
      view->Host().SetActive(takesIt);
      isShown = isShown || takesIt;
    }
    return isShown;
  }

 protected:
  virtual bool TryLoad(const T& model, V& view) = 0;
};

}  // namespace Veltrane
