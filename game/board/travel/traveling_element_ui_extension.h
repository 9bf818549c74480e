#pragma once

#include "game/board/travel/travel_element_ui.h"

namespace Engine {
class Label;
}

namespace Zelkin {

/// The look of something that flies: it follows the phases of the TravelElementUI on its object.
///
///   auto& letter = Instantiate(*_prefab, _layer);
///   letter.Setup(tile);
///   letter.OnComplete += Method<&Board::OnArrived>(this);
///   letter.TravelTo(tile.Center(), true);
class TravelingElementUIExtension : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<TravelingElementUIExtension>& type);

  void Setup(const Engine::RectTransform& visualReference) { SetupImplementation(visualReference); }
  void TravelTo(Engine::Vec3 destination, bool destroyOnFinish) { TravelTo(destination, {}, destroyOnFinish); }
  void TravelTo(Engine::Vec3 destination, std::vector<Engine::Vec3> waypoints, bool destroyOnFinish);
  TravelElementUI& Flight() const { return Host().Need<TravelElementUI>(); }
  void SetMeshlineColor(std::vector<Engine::Color> colors) { Flight().SetMeshlineColor(std::move(colors)); }

  bool DestroyOnFinish = false;
  Engine::Event<> OnComplete, OnStartArrival;

 protected:
  virtual void SetupImplementation(const Engine::RectTransform& /*visualReference*/) {}
  virtual void OnAppearStart(float /*animTime*/) {}
  virtual void OnAppearEnd() {}
  virtual void OnTravelStart(float /*animTime*/) {}
  virtual void OnTravelEnd() {}
  virtual void OnArrivalStart(float /*animTime*/) {}
  virtual void OnArrivalEnd() {}
  virtual void OnWaypointChange(int /*waypointIndex*/) {}

  /// Lets a label show what another one shows, in the same size and colours.
  static void CopyLabel(const Engine::Label& from, Engine::Label& to);
  /// Grows the visuals from nothing.
  void PopIn(float duration);
  void HideVisuals() { _visuals->Host().SetActive(false); }

  Engine::Ref<Engine::RectTransform> _visuals;  // all that is seen of it, but for trail and effects

 private:
  void Init();
  void OnArrivalEndWrapper();

  bool _isRegistered = false;
};

/// One that changes its size on the way.
class TravelingScalingElement : public TravelingElementUIExtension {
 public:
  static void Describe(Engine::TypeBuilder<TravelingScalingElement>& type);

 protected:
  /// One that is null is replaced by the other. Returns the size at the start.
  Engine::Vec2 SetupSizes(const Engine::RectTransform* origin, const Engine::RectTransform* destination);
  void OnTravelStart(float animTime) override;

 private:
  Engine::Ref<Engine::Transform> _scalingVisual;
  float _startVisualsSizeScale = 1, _endVisualsSizeScale = 1;
  Engine::Vec3 _endScale{1, 1, 1};
};

}  // namespace Zelkin
