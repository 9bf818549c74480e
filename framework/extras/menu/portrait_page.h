#pragma once

#include "engine/scene/component.h"
#include "engine/scene/designer_event.h"

namespace Veltrane {

/// A page of a PortraitMenuControl; its template may bind what happens when the player comes and goes.
class PortraitPage final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PortraitPage>& type) {
    type.Base<Engine::Component>()
        .Field("onNavigatedTo", &PortraitPage::_onNavigatedTo)
        .Field("onNavigatedAway", &PortraitPage::_onNavigatedAway)
        .Field("onNavigatedToSame", &PortraitPage::_onNavigatedToSame);
  }

  void OnNavigatedTo() { _onNavigatedTo.Raise(); }
  void OnNavigatedAway() { _onNavigatedAway.Raise(); }
  void OnNavigatedToSame() { _onNavigatedToSame.Raise(); }

 private:
  Engine::DesignerEvent<> _onNavigatedTo, _onNavigatedAway, _onNavigatedToSame;
};

}  // namespace Veltrane
