#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/event.h"
#include "framework/ui/layout/flexible_grid.h"
#include "game/ui/words/flying_tile.h"

namespace Engine {
class CanvasGroup;
class Image;
class Label;
}  // namespace Engine

namespace Zelkin {

/// One word of the panel: a slot for each letter until it is found, then the word itself.
class WSMainWordItemViewModel final : public Veltrane::FlexibleGridItem {
 public:
  static void Describe(Engine::TypeBuilder<WSMainWordItemViewModel>& type);
  enum class State { HIDDEN = 0, HIGHLIGHT = 1, REVEALED = 2 };  // HIGHLIGHT: a bolt shows some letters
  static constexpr float FLY_DURATION = FlyingTile::kFlightTime, REVEALED_BG_HEIGHT = 130, BACKGROUND_OFFSET = 80;

  /// The tiles of a found word have landed.
  Engine::Event<> OnWordFinishFlyAnimation;

  const std::string& Word() const { return _word; }
  bool IsThisWord(const std::string& word) const { return word == _word; }
  Engine::Vec2 GetSize() const override;
  float GetGlobalFontSize() const;

  void Init(std::string word, const std::vector<int>& boltIndex, State state);
  void UpdateUI(const std::vector<int>& boltIndex);
  /// The tiles are copied inside the call.
  void OnWordRevealed(const std::vector<Engine::Ref<FlyingTile>>& destroyedLetters);
  void OnWordHighlight(Engine::Vec3 startPosition, std::vector<int> indices);
  void GlowWord();
  void TrailFlyToTarget(Engine::Vec3 target, float time);
  void TransitionOut();

 protected:
  void OnEnable() override { HideGlow(); }
  void OnDisable() override { HideGlow(); }

 private:
  Engine::Routine OnWordRevealedAnim(std::vector<Engine::Ref<FlyingTile>> destroyedLetters);
  Engine::Routine OnWordHighlightAnim(Engine::Vec3 startPosition, std::vector<int> indices);
  Engine::SceneObject& SendTile(const FlyingTile& tile, std::size_t index);
  bool HasSlot(int index) const { return index >= 0 && index < std::ssize(_slots); }
  std::string LetterAt(int index) const;
  Engine::Label& SlotLetter(int index) const;
  Engine::Vec2 BackgroundSize() const;
  void HideGlow();

  Engine::Ref<Engine::Transform> _wrapperTrans, _revealedUITrans;
  Engine::Ref<Engine::RectTransform> _dotGrid, _revealedBackground;
  std::shared_ptr<Engine::SceneObject> _dotTemplate;  // its first child shows a bolted letter
  Engine::Ref<Engine::Label> _revealedText;
  Engine::Ref<Engine::CanvasGroup> _wrapperCanvasGroup;
  Engine::Ref<Engine::SceneObject> _revealVFX, _trail;
  Engine::Ref<Engine::Image> _revealVFX_Glow_Img;

  std::string _word;
  std::vector<Engine::Ref<Engine::Transform>> _slots;
  State _state = State::HIDDEN;
};

}  // namespace Zelkin
