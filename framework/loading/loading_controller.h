#pragma once

#include "framework/loading/loading_manager.h"
#include "framework/ui/overlay/basic_progress_bar_controller.h"

namespace Veltrane {

/// The loading screen: starts the loading sequence, shows its progress, and hides its own object at the end.
class LoadingController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<LoadingController>& type);

  Engine::Ref<ILoadingManager> LoadingManager;
  bool AllOperationsLoaded = false;

  float Progress() const { return _loadingProgressBar ? _loadingProgressBar->Percent() : 0; }
  std::optional<std::string> Message() const {
    return _loadingProgressBar ? _loadingProgressBar->Message() : std::nullopt;
  }

 protected:
  void OnStart() override;
  void OnDestroy() override;

 private:
  Engine::Routine StartOnceDrawn();
  void LoadingManagerOnProgressChangedEvent(float progress);
  void LoadingManagerOnMessageChangedEvent(const std::string& message);
  void LoadingManagerOnAllOperationsLoadedEvent();

  Engine::Ref<BasicProgressBarController> _loadingProgressBar;
};

}  // namespace Veltrane
