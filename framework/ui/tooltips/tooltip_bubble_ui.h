#pragma once

#include "framework/ui/tooltips/tooltip.h"

namespace Engine {
class CanvasGroup;
class Label;
class TweenAnimation;
}  // namespace Engine

namespace Veltrane {

/// On the bubble template. It stays invisible until it is laid out and placed, and closes at a touch outside.
class TooltipBubbleUi final : public Engine::UiComponent {
 public:
  struct TailOrientation {
    static void Describe(Engine::TypeBuilder<TailOrientation>& type);
    Engine::Ref<Engine::SceneObject> Tail;
    Edge Orientation = Edge::Top;
  };

  static void Describe(Engine::TypeBuilder<TooltipBubbleUi>& type);
  static constexpr float ContentMargin = 25;

  Engine::Ref<TooltipHandler> Handler;

  Engine::Label& Label() const { return *_label; }
  Engine::Transform& Container() const { return *_container; }
  Engine::CanvasGroup& CanvasGroup() const;

  void Close();
  /// The template binds the end of the closing animation to it.
  void Destroy() { Engine::Destroy(&Host()); }

 protected:
  void OnAwake() override { SetVisible(false); }
  void OnStart() override;

 private:
  void OnUpdate() override;
  void RefreshPosition();
  Edge CalculateAxisAdaptedAnchor(Engine::Vec2& offset) const;
  void SetAnchor(Edge side, Engine::Vec2 offset);
  Engine::Routine AlignAfterLayout();
  void SetVisible(bool visible);

  Engine::Ref<Engine::Label> _label;
  Engine::Ref<Engine::Transform> _container;
  Engine::Ref<Engine::RectTransform> _bubbleTransform;
  Engine::Ref<Engine::LayoutGroup> _verticalLayout;
  std::vector<TailOrientation> _tailsOrientations;
  Engine::Ref<Engine::TweenAnimation> _closeAnimation;  // optional
  std::string _closeAnimationId;
  bool _isClosing = false;
};

}  // namespace Veltrane
