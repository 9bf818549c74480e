#pragma once

#include <vector>

#include "engine/ui/layout/rect_transform.h"
#include "game/ui/tutorial/overlay/gui_tutorial_element.h"

namespace Engine {
class Button;
}
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// An element that borrows an object of a screen: the object becomes its child, and a placeholder keeps its place. While
/// the overlay is off, as under a popup, the object stands there itself.
class GUITutorialLift : public GUITutorialElement {
 public:
  static void Describe(Engine::TypeBuilder<GUITutorialLift>& type) { type.Base<GUITutorialElement>(); }
  /// Puts back what is lifted, and hides.
  virtual void Clean();

 protected:
  void Lift(Engine::SceneObject& object, bool worldPositionStays);
  /// The place that the object came from is gone or hidden.
  virtual void OnOrphaned() { Clean(); }

 private:
  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

  Engine::Ref<Engine::Transform> _lifted;
  Engine::Ref<Engine::RectTransform> _dummy;
  bool _worldPositionStays = false;
};

/// Lifts a button until it is clicked.
class GUITutorialButton : public GUITutorialLift {
 public:
  struct Data {
    static void Describe(Engine::TypeBuilder<Data>& type);
    bool FullClick = false;  // a tap anywhere ends the step too
    std::string ObjectName;
    bool WorldPositionStays = false;
  };
  static void Describe(Engine::TypeBuilder<GUITutorialButton>& type) { type.Base<GUITutorialLift>(); }

  /// Null, with an error in the log, when there is no such object or it is no button.
  static Engine::Button* FindButton(const std::string& objectName);

  /// Without a button it calls back at once.
  void Init(Engine::Button* button, const Data& data, Engine::Action completedCallback);
  /// Puts the button back and calls back.
  void Finish();
  void Clean() override;

 private:
  void OnOrphaned() override { Finish(); }

  Engine::Ref<Engine::Button> _clickableButton;
  Engine::Action _completedCallback;
};

/// The same with a label of its own, for overlays that have one.
class GUITutorialButtonWithText final : public GUITutorialButton {
 public:
  struct Data : GUITutorialButton::Data {
    static void Describe(Engine::TypeBuilder<Data>& type);
    std::string Key;
    std::vector<std::string> Parameters;  // text keys
  };
  static void Describe(Engine::TypeBuilder<GUITutorialButtonWithText>& type);

  void Init(const Data& data, Engine::Action completedCallback);

 private:
  Engine::Ref<Veltrane::LocalizedTextMesh> _text;
};

/// Lifts any object until Clean.
class GUITutorialEnjinUIElement final : public GUITutorialLift {
 public:
  struct Data {
    static void Describe(Engine::TypeBuilder<Data>& type);
    std::string ObjectName;
    bool WorldPositionStays = false, HideOnClick = false;
  };
  static void Describe(Engine::TypeBuilder<GUITutorialEnjinUIElement>& type) { type.Base<GUITutorialLift>(); }

  /// False, with an error in the log, when there is no such object.
  bool TryInit(const Data& data);
};

}  // namespace Zelkin
