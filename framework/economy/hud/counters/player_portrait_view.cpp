/*
 * Shows the portrait that an optional provider supplies and fetches it again whenever the provider
 * reports a changed profile. A click is passed on as an event if there is a dispatcher.
 */
#include "framework/economy/hud/counters/player_portrait_view.h"

#include "engine/ui/graphics/image.h"

namespace Veltrane {

void PlayerPortraitView::Describe(Engine::TypeBuilder<PlayerPortraitView>& type) {
  type.Base<Engine::Component>()
      .Field("portraitImage", &PlayerPortraitView::_portraitImage)
      .Optional(&PlayerPortraitView::_portraitProvider)
      .Optional(&PlayerPortraitView::_gameEventDispatcher)
      .Operation("OnPortraitClicked", &PlayerPortraitView::OnPortraitClicked);
}

void PlayerPortraitView::OnAwake() {
  SetConnectionsEnabled(true);
  // The subscription reports only later changes, so the first portrait is fetched here.
  RefreshPortrait();
}

void PlayerPortraitView::RefreshPortrait() {
  // A missing provider and a provider without a portrait both end in a null sprite, which disables
  // the image below.
  _portraitImage->Sprite = _portraitProvider ? _portraitProvider->Portrait() : nullptr;
  _portraitImage->SetEnabled(_portraitImage->Sprite != nullptr);  // without a sprite it would be a white square
}

void PlayerPortraitView::SetConnectionsEnabled(bool enabled) {
  if (!_portraitProvider) return;
  // Removed in both cases, so enabling twice still leaves one subscription.
  _portraitProvider->UserProfileChanged -= Engine::Method<&PlayerPortraitView::RefreshPortrait>(this);
  if (enabled) _portraitProvider->UserProfileChanged += Engine::Method<&PlayerPortraitView::RefreshPortrait>(this);
}

void PlayerPortraitView::OnPortraitClicked() {
  if (_gameEventDispatcher) _gameEventDispatcher->Raise(HudPortraitClickedEvent());
}

}  // namespace Veltrane
