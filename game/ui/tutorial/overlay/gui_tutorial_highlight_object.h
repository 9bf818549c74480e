#pragma once

#include "engine/object/event.h"
#include "game/ui/tutorial/hand/raised_canvas.h"
#include "game/ui/tutorial/overlay/gui_tutorial_element.h"

namespace Engine {
class Button;
}

namespace Zelkin {

class GUITutorialController;

/// Added to an object of a screen, it draws that above the overlay without moving it, whenever the overlay shows.
class GUITutorialHighlightObject : public GUITutorialElement {
 public:
  struct Data {
    static void Describe(Engine::TypeBuilder<Data>& type);
    std::string ObjectName;
    int OrderInLayer = 0;
    bool AddRaycast = false;  // it takes touches too
    bool DontAutoComplete = false;
  };
  static void Describe(Engine::TypeBuilder<GUITutorialHighlightObject>& type) { type.Base<GUITutorialElement>(); }

  void Init(const Data& data, GUITutorialController& guiTutorialController);
  /// Undoes it and removes this component.
  virtual void CleanUp();

 protected:
  virtual void OnOverlayShown(bool isShown) { _canvas.Suspend(!isShown); }
  /// It is off while another screen covers or hides this one, after which the tutorial goes on.
  bool IsOverlayShown() const;

  Engine::Ref<GUITutorialController> _guiTutorialController;

 private:
  RaisedCanvas _canvas;
};

/// The same for a button, until it is clicked.
class GUITutorialButtonWithCanvas final : public GUITutorialHighlightObject {
 public:
  struct Data {
    static void Describe(Engine::TypeBuilder<Data>& type);
    std::string ObjectName;
    int OrderInLayer = 0;
  };
  static void Describe(Engine::TypeBuilder<GUITutorialButtonWithCanvas>& type) {
    type.Base<GUITutorialHighlightObject>();
  }

  /// The one on an object for whose click a step of this tutorial waits, or null.
  static GUITutorialButtonWithCanvas* FindAwaited(const Engine::SceneObject& object,
                                                  const GUITutorialController& guiTutorialController);

  /// It also calls back when the button goes away unclicked.
  void Init(const Data& data, GUITutorialController& guiTutorialController, Engine::Action completedCallback);
  /// For another step that waits for the same click.
  void Await(Engine::Action completedCallback);
  void CleanUp() override;

 protected:
  void OnDisable() override {
    if (IsOverlayShown()) CleanUp();
  }
  void OnOverlayShown(bool isShown) override;

 private:
  Engine::Event<> _completed;
};

}  // namespace Zelkin
