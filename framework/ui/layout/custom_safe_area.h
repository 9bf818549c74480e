#pragma once

#include <optional>

#include "engine/math/vector.h"

namespace Veltrane {

class IAttrStorage;

/// A stored override of the safe area, in pixels from the lower left corner. Without a storage it is always empty.
class CustomSafeArea {
 public:
  static constexpr const char* EnabledCustomSafeAreaKey = "CustomSafeAreaEnabled";
  static constexpr const char* CustomXKey = "CustomSafeAreaX";
  static constexpr const char* CustomYKey = "CustomSafeAreaY";
  static constexpr const char* CustomWidthKey = "CustomSafeAreaWidth";
  static constexpr const char* CustomHeightKey = "CustomSafeAreaHeight";

  explicit CustomSafeArea(IAttrStorage* storage) : _storage(storage) {}

  /// The device's own; the override does not count.
  static Engine::Rect Current();
  static Engine::Rect ScreenRect() { return Current(); }
  static Engine::Rect Load() { return Current(); }
  static Engine::Rect MinSafeAreaSize();

  bool Enabled() const;
  void SetEnabled(bool enabled);
  /// The device's safe area, or the given one, with the stored values over it.
  Engine::Rect Custom() const { return LoadFromStorage(); }
  Engine::Rect LoadFromStorage(Engine::Rect area = Current()) const;
  /// A negative value leaves the stored one as it is; sizes are raised to the minimum.
  void Save(float x, float y, float width, float height);
  void Clear();

 private:
  IAttrStorage* _storage;
};

/// What layout code asks for the safe area.
class CustomSafeAreaHandler {
 public:
  /// Over the volatile storage, where there are services.
  Veltrane::CustomSafeArea& CustomSafeArea();
  /// Throws where the engine reports nonsense.
  Engine::Rect Current() const { return Veltrane::CustomSafeArea::Current(); }

 private:
  std::optional<Veltrane::CustomSafeArea> _customSafeArea;
};

}  // namespace Veltrane
