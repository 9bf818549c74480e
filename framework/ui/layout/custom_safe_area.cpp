/*
 * Stores an override of the safe area under separate keys, a flag and four numbers, and lays the
 * numbers over the device's values on loading. Loading applies them whether or not the flag is
 * set, so a caller that cares has to ask Enabled(). The handler builds its CustomSafeArea on first
 * use.
 */
#include "framework/ui/layout/custom_safe_area.h"

#include "framework/core/services/services.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/platform/hardware/device_screen.h"

namespace Veltrane {

Engine::Rect CustomSafeArea::Current() {
  return DeviceScreen::SafeArea();
}

Engine::Rect CustomSafeArea::MinSafeAreaSize() {
  const Engine::Vec2 size = DeviceScreen::RuntimeScreenSize();
  return {0, 0, size.X / 2, size.Y / 2};
}

bool CustomSafeArea::Enabled() const {
  return _storage && _storage->Has(EnabledCustomSafeAreaKey) && _storage->Load(EnabledCustomSafeAreaKey).ToBool();
}

void CustomSafeArea::SetEnabled(bool enabled) {
  if (_storage) _storage->Save(EnabledCustomSafeAreaKey, Attr(enabled));
}

// Each value falls back alone: with just a width of 900 stored, an area of 0, 100, 1080, 2200
// becomes 0, 100, 900, 2200.
Engine::Rect CustomSafeArea::LoadFromStorage(Engine::Rect area) const {
  const auto load = [this](const char* key, float otherwise) {
    return _storage && _storage->Has(key) ? _storage->Load(key).ToFloat() : otherwise;
  };
  return {load(CustomXKey, area.X), load(CustomYKey, area.Y), load(CustomWidthKey, area.Width),
          load(CustomHeightKey, area.Height)};
}

void CustomSafeArea::Save(float x, float y, float width, float height) {
  const auto save = [this](const char* key, float value, float least) {
    // On a screen of 1080 by 2400 the least size is 540 by 1200, so a width of 300 is stored as
    // 540, while -1 isn't stored.
    if (_storage && value >= 0) _storage->Save(key, Attr(std::max(value, least)));
  };
  save(CustomXKey, x, 0);
  save(CustomYKey, y, 0);
  save(CustomWidthKey, width, MinSafeAreaSize().Width);
  save(CustomHeightKey, height, MinSafeAreaSize().Height);
}

void CustomSafeArea::Clear() {
  if (!_storage) return;
  for (const char* key : {EnabledCustomSafeAreaKey, CustomXKey, CustomYKey, CustomWidthKey, CustomHeightKey}) {
    _storage->Remove(key);
  }
}

CustomSafeArea& CustomSafeAreaHandler::CustomSafeArea() {
  if (!_customSafeArea) {
    // Looked up once: the storage found on the first call, or null, is kept from then on and has
    // to outlive its use here.
    Services* services = Services::Instance();
    _customSafeArea.emplace(services ? services->Resolve<IAttrStorage>(StorageInstaller::VolatileTag) : nullptr);
  }
  return *_customSafeArea;
}

}  // namespace Veltrane
