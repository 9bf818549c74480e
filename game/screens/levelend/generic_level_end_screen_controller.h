#pragma once

#include "engine/scene/scene_object.h"
#include "framework/ui/screens/actions/back_key_handler.h"

namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// A level end with nothing but a play button; the template "screens/level_failed". Back leads home.
class GenericLevelEndScreenController final : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<GenericLevelEndScreenController>& type);
  using PlayAction = Engine::Callback<void(GenericLevelEndScreenController&)>;

  /// The text's key says what happened. The action runs once at most, and closes the screen.
  void Init(const std::string& description, PlayAction onClickPlayAction);
  void OnClickPlay() { std::exchange(_onClickPlayAction, nullptr)(*this); }
  bool OnBackKey() override;

 protected:
  void OnEnable() override;

 private:
  Engine::Ref<Veltrane::LocalizedTextMesh> _description;
  Engine::Ref<Engine::SceneObject> _playButton;
  PlayAction _onClickPlayAction;
};

}  // namespace Zelkin
