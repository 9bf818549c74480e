#pragma once

#include "engine/ui/widgets/scroll_rect.h"

namespace Veltrane {

/// A scroll view whose content is zoomed with two fingers. Children tagged "NotScalable" keep their size on screen.
class PinchableScrollRect final : public Engine::ScrollRect {
 public:
  static void Describe(Engine::TypeBuilder<PinchableScrollRect>& type);

  /// The scale that the content eases toward.
  float CurrentZoom = 1;
  void SetZoomLimits(float min, float max);

  void OnPinchStart(Engine::Vec2 pos1, Engine::Vec2 pos2);
  void OnPinch(Engine::Vec2 pos1, Engine::Vec2 pos2);
  void OnPinchEnd();
  /// Puts the content's pivot under a point of the screen, without moving the content.
  void SetPivot(Engine::Vec2 screenPosition);

 protected:
  void OnStart() override;
  void SetContentPosition(Engine::Vec2 position) override;

 private:
  void OnUpdate() override;
  void DoNotScaleChildren(float share);

  float _minZoom = 0.8f, _maxZoom = 2;
  float _zoomLerpSpeed = 10;
  bool _doNotScaleChildren = true;
  bool _isPinching = false;
  float _startPinchDist = 0, _startPinchZoom = 1;
};

}  // namespace Veltrane
