#pragma once

#include "engine/scene/scene_object.h"
#include "framework/ui/alert/alert_view.h"

namespace Veltrane {

class BaseEnjinAlertViewController;

/// Lets a game place and animate alerts itself. Without one they show as overlays.
class IEnjinAlertViewDelegate {
 public:
  virtual ~IEnjinAlertViewDelegate() = default;
  virtual void Setup(Engine::SceneObject& alert) = 0;
  virtual void Show(Engine::SceneObject& alert) = 0;
  virtual void Hide(Engine::SceneObject& alert) = 0;
};

/// An alert that the engine draws, from a template with a BaseEnjinAlertViewController at its top.
class EnjinAlertView : public Engine::Object, public IAlertView {
 public:
  static void Describe(Engine::TypeBuilder<EnjinAlertView>& type);
  /// Throws without a template.
  explicit EnjinAlertView(std::shared_ptr<Engine::SceneObject> prefab);

  std::optional<std::string> InputText() const override;
  void Show(ResultDelegate callback) override;
  std::shared_ptr<IAlertView> Clone() const override;
  void Dispose() override;

  void OnControllerResult(int index);
  void Hide();

 private:
  void CreateController();

  std::shared_ptr<Engine::SceneObject> _prefab;
  Engine::Ref<BaseEnjinAlertViewController> _controller;
  std::optional<ResultDelegate> _callback;  // set while it waits for a press
  Engine::Ref<IEnjinAlertViewDelegate> _delegate;
};

}  // namespace Veltrane
