#pragma once

#include "game/board/travel/traveling_element_ui_extension.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine

namespace Zelkin {

class Tile;

/// A letter on its way into a tile.
class TravelingLetter : public TravelingScalingElement {
 public:
  static void Describe(Engine::TypeBuilder<TravelingLetter>& type);

 protected:
  /// Shows the tile's letter as a tile of that size would.
  void ShowLetterOf(Tile& tile, Engine::Vec2 size);
  void PlayArrivalTileFx() const;
  void OnAppearStart(float animTime) override { PopIn(animTime); }
  void OnTravelEnd() override;

  Engine::Ref<Engine::Label> _label;
  Engine::Ref<Tile> _tile;

 private:
  Engine::Ref<Engine::Transform> _arrivalTileFxPrefab;
};

/// From a found word into another one.
class TravelingLetterNormal final : public TravelingLetter {
 public:
  static void Describe(Engine::TypeBuilder<TravelingLetterNormal>& type) { type.Base<TravelingLetter>(); }
  void Setup(Tile& tile);
};

/// From a power-up button, whose size it has at first.
class TravelingLetterHint final : public TravelingLetter {
 public:
  static void Describe(Engine::TypeBuilder<TravelingLetterHint>& type);
  void Setup(Tile& tile, const Engine::Transform& origin);

 protected:
  void OnTravelEnd() override;

 private:
  Engine::Ref<Engine::Image> _letterBackground;
};

/// One that bounces off its tile, and falls to one side.
class TravelingLetterBlocked final : public TravelingLetter {
 public:
  static void Describe(Engine::TypeBuilder<TravelingLetterBlocked>& type) { type.Base<TravelingLetter>(); }
  void Setup(Tile& tile, bool falling, bool left);

 protected:
  void OnAppearStart(float animTime) override;
  void OnTravelStart(float animTime) override;
  void OnTravelEnd() override;

 private:
  bool _falling = false, _left = false;
};

}  // namespace Zelkin
