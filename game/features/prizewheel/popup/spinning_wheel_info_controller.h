#pragma once

#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/layout/layout_element.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

/// A page of information that takes the place of the wheel popup until it is closed, over a picture of it. Its own
/// template tells how the wheels work.
class SpinningWheelInfoController : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelInfoController>& type) {
    type.Base<Engine::Component>()
        .Field("behind", &SpinningWheelInfoController::_behind)
        .Operation("Close", &SpinningWheelInfoController::Close);
  }
  static Veltrane::UIScreen* LoadPrefab() { return Veltrane::UIScreen::Load("SpinningWheelInfoPopup"); }

  void ShowBehind(std::shared_ptr<Engine::Picture> picture) {
    _behind->Host().Need<Engine::AspectRatioFitter>().SetRatio(picture->Size().X / picture->Size().Y);
    _behind->Picture = std::move(picture);
  }

  void Close() {
    Engine::Sounds::Get().Play(AudioIds::kBtnClose);
    Host().Need<Veltrane::UIScreen>().SetInteractionsEnabled(false);  // against a second tap
    Veltrane::UIScreenManagerExtension::HideTopAndShowNewTopScreen(
        Veltrane::UIScreenManagerHandler::ResolveUIScreenManager(), false, true, true);
  }

 private:
  Engine::Ref<Engine::RawImage> _behind;
};

/// The page that lists the prizes; its SpinningWheelRewardList fills itself.
class SpinningWheelRewardListController final : public SpinningWheelInfoController {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelRewardListController>& type) {
    type.Base<SpinningWheelInfoController>();
  }
  static Veltrane::UIScreen* LoadPrefab() { return Veltrane::UIScreen::Load("SpinningWheelRewardListPopup"); }
};

}  // namespace Zelkin
