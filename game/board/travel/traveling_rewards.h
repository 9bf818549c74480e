#pragma once

#include "game/board/travel/traveling_element_ui_extension.h"

namespace Zelkin {

class Tile;

/// A word that shrinks into the bonus words button.
class TravelingBonusWord final : public TravelingElementUIExtension {
 public:
  static void Describe(Engine::TypeBuilder<TravelingBonusWord>& type);
  void Setup(const Engine::Label& wordLabel) { CopyLabel(wordLabel, *_wordLabel); }

 protected:
  void OnAppearStart(float animTime) override { PopIn(animTime); }
  void OnTravelStart(float animTime) override;
  void OnTravelEnd() override;

 private:
  Engine::Ref<Engine::Label> _wordLabel;
};

/// A copy of any visual on its way to a counter.
class TravelingComboScore : public TravelingElementUIExtension {
 public:
  static void Describe(Engine::TypeBuilder<TravelingComboScore>& type) { type.Base<TravelingElementUIExtension>(); }

 protected:
  void SetupImplementation(const Engine::RectTransform& visualReference) override;
  void OnTravelEnd() override { HideVisuals(); }
  void OnArrivalStart(float) override { OnStartArrival.Raise(); }
  void OnArrivalEnd() override { OnComplete.Raise(); }
};

/// The same, and it clinks.
class TravelingCoin final : public TravelingComboScore {
 public:
  static void Describe(Engine::TypeBuilder<TravelingCoin>& type) { type.Base<TravelingComboScore>(); }

 protected:
  void OnTravelEnd() override;
};

class TravelingDailyPuzzleGoal final : public TravelingElementUIExtension {
 public:
  static void Describe(Engine::TypeBuilder<TravelingDailyPuzzleGoal>& type) {
    type.Base<TravelingElementUIExtension>();
  }

 protected:
  void OnArrivalEnd() override { OnComplete.Raise(); }
};

/// A collected item with "+1". It does not fly: it rises a little, fades and destroys itself.
class TravelingFeatureCollectible final : public TravelingScalingElement {
 public:
  static void Describe(Engine::TypeBuilder<TravelingFeatureCollectible>& type);
  void Setup(const Engine::RectTransform& collectibleVisualsPrefab, Tile& tile);

 private:
  Engine::Ref<Engine::Transform> _collectFxPrefab, _iconContainer;
  Engine::Ref<Engine::Label> _label;
};

}  // namespace Zelkin
