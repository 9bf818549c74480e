#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace Engine {
class Label;
class RectTransform;
}  // namespace Engine

namespace Zelkin {

enum class ConnectActionStatus;

/// The letters being selected on the stack, in a bubble as wide as they are (template "combos/connecting_word").
class WSConnectingWordViewModel final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WSConnectingWordViewModel>& type);
  static constexpr float BACKGROUND_HEIGHT = 93, BACKGROUND_PADDING = 80;

  Engine::Label& WordText() const { return *_wordText; }
  void OnUpdateSelectedLetters(const std::string& letters, ConnectActionStatus status, const std::string& word);
  /// Without a width the bubble hides.
  void UpdateBackgroundRect(Engine::Vec2 size);

  void UpdateBonusWordFlyTarget(Engine::SceneObject* button) { _bonusWordsButton = button; }

 protected:
  void OnStart() override { Show(""); }

 private:
  void Show(const std::string& letters);

  Engine::Ref<Engine::Label> _wordText;
  Engine::Ref<Engine::RectTransform> _backgroundRectTransform;
  Engine::Ref<Engine::SceneObject> _bonusWordsButton;
  Engine::Vec2 _backgroundSize{0, BACKGROUND_HEIGHT};
};

}  // namespace Zelkin
