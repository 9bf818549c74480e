/*
 * Fits the main scene, a picture and an object's visibility to the orientation that the bound
 * IDeviceOrientationHandler reports. The scene group asks for it each time its main scene is
 * requested. The sprite and visibility components read it once, at start and at awake, and don't
 * follow later changes; OrientationToggle asks for a restart after it switches.
 */
#include "framework/extras/ui/orientation_components.h"

#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"

namespace Veltrane {

namespace {
// Null while there is no Services instance as well as when no handler is bound, so callers need
// just one check.
IDeviceOrientationHandler* OrientationHandler() {
  return Services::Instance() ? Services::Get().Resolve<IDeviceOrientationHandler>() : nullptr;
}
}  // namespace

void DeviceOrientationSceneGroup::Describe(Engine::TypeBuilder<DeviceOrientationSceneGroup>& type) {
  type.Base<SceneGroup>().Field("portraitScene", &DeviceOrientationSceneGroup::PortraitScene);
}

SceneField DeviceOrientationSceneGroup::MainScene() const {
  IDeviceOrientationHandler* handler = OrientationHandler();
  // With no handler landscape is assumed, which is the scene of the base class. A value that is
  // neither orientation throws below instead of loading some scene.
  if (!handler || handler->Orientation() == UIScreenOrientation::Landscape) return SceneGroup::MainScene();
  if (handler->Orientation() == UIScreenOrientation::Portrait) return PortraitScene;
  throw std::out_of_range("Orientation");
}

void OrientationToggle::Describe(Engine::TypeBuilder<OrientationToggle>& type) {
  type.Base<Engine::Component>().Operation("ToggleOrientation", &OrientationToggle::ToggleOrientation);
}

void OrientationToggle::ToggleOrientation() {
  IDeviceOrientationHandler* handler = OrientationHandler();
  // Where switching isn't supported the game isn't restarted either.
  if (!handler || !handler->SupportsOrientationSwitch()) return;
  using enum UIScreenOrientation;
  // Set before the restart is requested, as the other order could load scenes for the old
  // orientation.
  handler->SetOrientation(handler->Orientation() == Portrait ? Landscape : Portrait);
  if (auto* restarter = Services::Get().Resolve<IRestarter>()) restarter->RestartGame();
}

void OrientationSpriteSetter::Describe(Engine::TypeBuilder<OrientationSpriteSetter>& type) {
  type.Base<Engine::Component>()
      .Field("targetImage", &OrientationSpriteSetter::_targetImage)
      .Field("aspectRatioFitter", &OrientationSpriteSetter::_aspectRatioFitter)
      .Field("landscapeSprite", &OrientationSpriteSetter::_landscapeSprite)
      .Field("portraitSprite", &OrientationSpriteSetter::_portraitSprite);
}

void OrientationSpriteSetter::OnStart() {
  IDeviceOrientationHandler* handler = OrientationHandler();
  if (!handler || !_targetImage) return;
  // Anything but landscape takes the portrait sprite.
  const auto& sprite = handler->Orientation() == UIScreenOrientation::Landscape ? _landscapeSprite : _portraitSprite;
  _targetImage->Sprite = sprite;
  // The ratio is width over height: 1920 by 1080 gives about 1.78. A missing sprite still clears
  // the image above, but the fitter keeps its former ratio.
  if (sprite && _aspectRatioFitter) _aspectRatioFitter->SetRatio(sprite->Size().X / sprite->Size().Y);
}

void OrientationVisibilitySetter::Describe(Engine::TypeBuilder<OrientationVisibilitySetter>& type) {
  type.Base<Engine::Component>().Field("visibleIn", &OrientationVisibilitySetter::_visibleIn);
}

void OrientationVisibilitySetter::OnAwake() {
  if (IDeviceOrientationHandler* handler = OrientationHandler()) Host().SetActive(handler->Orientation() == _visibleIn);
}

}  // namespace Veltrane
