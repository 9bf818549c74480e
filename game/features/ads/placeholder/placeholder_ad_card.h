#pragma once

#include <optional>

#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"

namespace Engine {
class Slider;
}
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// The screen that stands in for a video: it counts down, and can be closed at any time. Game time stops under it, as
/// it does under a phone's ad.
class PlaceholderAdCard final : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  static constexpr float kDuration = 5;

  struct Show {
    bool IsRewarded = false;
    Engine::Action OnOpened, OnFinished;
    Engine::Action OnClosed;  // however it leaves the stack
  };

  static void Describe(Engine::TypeBuilder<PlaceholderAdCard>& type);

  /// False when there is no stack to open it on.
  static bool Open(Show show);

  void Close();
  bool OnBackKey() override {
    Close();
    return true;
  }

 protected:
  void OnStart() override;
  void OnDestroy() override;

 private:
  Engine::Routine CountDown();

  Engine::Ref<Veltrane::LocalizedTextMesh> _status;
  Engine::Ref<Engine::Slider> _progress;
  Show _show;
  std::optional<float> _timeScale;  // to restore
  bool _isClosing = false;
};

}  // namespace Zelkin
