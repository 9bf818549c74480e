/*
 * Lets tests look at tutorials from outside: the manager that runs them, the traces they have left
 * in the scenes, and the words on the overlay. Each call reads the present state, so the strings
 * can be polled while a test waits. The manager is dereferenced unchecked, so the services must
 * exist before it or the traces are asked for.
 */
#pragma once

#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/tutorial/contracts.h"
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"

namespace Testing {

inline Veltrane::ITutorialManager& Tutorials() {
  return *Veltrane::Services::Get().Resolve<Veltrane::ITutorialManager>();
}

/// What a tutorial has put on the screen; empty when nothing of it is left.
inline std::string TutorialTraces() {
  const Engine::Scenes& scenes = Engine::Scenes::Get();
  std::string traces;
  if (Tutorials().HasActive()) traces += " active";
  if (scenes.FindComponent<Zelkin::GUITutorialController>(true)) traces += " overlay";
  if (scenes.FindComponent<Zelkin::GUITutorialHandController>(true)) traces += " hand";
  if (scenes.FindComponent<Zelkin::GUITutorialHighlightObject>(true)) traces += " highlight";
  if (scenes.FindComponent<Zelkin::TutorialHighlightTile>(true)) traces += " tile";
  for (const auto* transform : scenes.FindComponents<Engine::Transform>(true)) {
    if (transform->Host().Name.starts_with("Dummy_")) traces += " " + transform->Host().Name;
  }
  return traces;
}

/// What the overlay says now.
inline std::string TutorialWords() {
  const auto* overlay = Zelkin::GUITutorialController::Instance();
  // Only an alpha of exactly 0 counts as faded, so an overlay halfway through its fade still gives
  // its words.
  if (overlay && overlay->Host().GetComponent<Engine::CanvasGroup>()->Alpha == 0) return "";  // faded by a press
  // The message comes first, so it wins if both boxes are on. Without an overlay neither path is
  // looked up and the result is empty.
  for (const char* path : {"Message/Box/Words", "Notice/Box/Words"}) {
    const Engine::Transform* words = overlay ? overlay->Transform().Find(path) : nullptr;
    if (words && words->Host().IsActive()) return words->Host().GetComponent<Engine::Label>()->Text();
  }
  return "";
}

}  // namespace Testing
