#pragma once

#include "game/board/input/word_preview.h"
#include "game/board/preview/action_manager.h"

namespace Engine {
class CanvasGroup;
class Image;
class Label;
}  // namespace Engine

namespace Zelkin {

class TravelingBonusWord;

/// The word being formed, in a bubble above the wheel. Every change is queued, so quick input never cuts a reaction
/// short; with an empty queue it shows at once.
class TextWordPreview final : public WordPreview {
 public:
  static void Describe(Engine::TypeBuilder<TextWordPreview>& type);

  void SetBaseBoardController(BoardContext&) override;
  void SetColors(Engine::Color baseColor, Engine::Color textColor) override;
  /// Where bonus words fly to.
  void SetBonusWordsButton(Engine::Transform* button) { _bonusWordsButton = button; }
  Engine::Label& TextField() const { return *_textField; }
  Engine::RectTransform& BackgroundRectTransform() const;

  void AddLetter(const std::string& letter) override;
  void RemoveLastLetter() override;
  void Clear() override { Queue(Engine::Method<&TextWordPreview::ClearNow>(this)); }
  void AddAction(std::shared_ptr<PooledAction> action);
  void PlayShake() { QueueAnimation<&TextWordPreview::Shake>(); }
  void PlayGrow() { QueueAnimation<&TextWordPreview::Grow>(); }
  /// Fades the word out.
  void PlaySoftClear();

  void OnWordFound() override;
  void OnWordBlocked() override { PlaySoftClear(); }
  void OnWordToShort() override { PlaySoftClear(); }
  void OnWordNotFound() override;
  void OnWordAlreadyFound() override { GrowAndClear(); }
  void OnBonusCanNotBeCollected() override { GrowAndClear(); }
  void OnWordInBonus() override;
  void OnWordInBonusAlreadyFound() override;
  void OnOffensiveWord() override { GrowAndClear(); }

  Engine::Event<> OnWordFoundEvent, OnBonusWordEvent;

 private:
  void OnUpdate() override { _actionManager.Update(); }

  void Queue(Engine::Action change) { AddAction(std::make_shared<PooledActionCall>(std::move(change))); }
  template <auto Play>
  void QueueAnimation() {
    AddAction(std::make_shared<PooledActionPlayAnim>(Engine::Method<Play>(this)));
  }
  void ShowText(std::string text);
  void ClearNow();
  void GrowAndClear();

  Engine::Tween Fade();
  Engine::Tween Shake();
  Engine::Tween Grow();
  Engine::Tween FlyToBonusButton();
  void OnBonusWordFlyArrived();

  Engine::Ref<Engine::CanvasGroup> _bubble;
  Engine::Ref<Engine::Image> _background;
  Engine::Ref<Engine::Label> _textField;
  Engine::Ref<TravelingBonusWord> _travelingWordPrefab;
  float _margin = 80;  // how much wider than its text the bubble is
  Engine::Color _foundColor, _wrongColor;

  ActionManager _actionManager;
  Engine::Color _baseColor;
  Engine::Ref<Engine::Transform> _bonusWordsButton;
};

}  // namespace Zelkin
