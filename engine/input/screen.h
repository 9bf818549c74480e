#pragma once

#include "engine/math/vector.h"
#include "engine/object/event.h"

namespace Engine {

template <class T>
class EnumBuilder;

enum class ScreenOrientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation };
/// How the player holds the device.
enum class DeviceOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown };
void Describe(EnumBuilder<ScreenOrientation>& values);
void Describe(EnumBuilder<DeviceOrientation>& values);

/// The screen's geometry. Tests and options set the size on the View; the density is on the Device.
class Screen : public Object {
 public:
  Screen();
  static Screen& Get();

  /// The view's size, in pixels.
  int Width() const;
  int Height() const;
  Vec2 Size() const { return {static_cast<float>(Width()), static_cast<float>(Height())}; }

  /// The part that no notch or rounded corner covers, in pixels from the lower left corner.
  Rect SafeArea() const;
  void SetSafeArea(Rect area);

  /// Raised when the size or the safe area has changed.
  Event<> Changed;

  /// The requested orientation. On a desktop it is only stored.
  ScreenOrientation Orientation = ScreenOrientation::AutoRotation;
  bool RotatesToPortrait = true, RotatesToPortraitUpsideDown = true;
  bool RotatesToLandscapeLeft = true, RotatesToLandscapeRight = true;

  /// How the device is held. A desktop has no sensors, so the shape of the window decides.
  DeviceOrientation Held() const;

 private:
  void OnResized() { Changed.Raise(); }

  float _left = 0, _right = 0, _bottom = 0, _top = 0;  // safe area insets
};

}  // namespace Engine
