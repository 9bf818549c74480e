#pragma once

#include "engine/object/type.h"
#include "framework/tutorial/contracts.h"

namespace Zelkin {

class BoardSceneController;

/// Puts the board on the stack into a tutorial mode, and takes it out again when the tutorial ends. The board must take
/// input by then, which a PlayerAtStableScreenTutorialComponent in the trigger waits for.
class BoardTutorialObserver : public Engine::Object, public Veltrane::ITutorialObserver {
 public:
  void OnStepStarted(Veltrane::ITutorial&, Veltrane::ITutorialStep&) override { BeginNow(); }
  void OnCompleted(Veltrane::ITutorial&) override { End(); }
  void OnReset(Veltrane::ITutorial&) override { End(); }

 protected:
  /// Looks the board up; nothing happens without one.
  void BeginNow();
  virtual void Begin(BoardSceneController& scene) = 0;
  virtual void Undo(BoardSceneController& scene);

 private:
  void End();

  Engine::Ref<BoardSceneController> _boardSceneController;
};

class CrosswordCrossedTutorialObserver final : public BoardTutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<CrosswordCrossedTutorialObserver>&) {}

 private:
  void Begin(BoardSceneController& scene) override;
};

class UncrossedTutorialObserver : public BoardTutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<UncrossedTutorialObserver>&) {}

 private:
  void Begin(BoardSceneController& scene) override;
};

class CrossedTutorialObserver : public UncrossedTutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<CrossedTutorialObserver>&) {}
};

class CrossedTutorialSecondWordObserver final : public CrossedTutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<CrossedTutorialSecondWordObserver>&) {}
};

/// Also stops the countdown.
class TriviaTutorialObserver final : public BoardTutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<TriviaTutorialObserver>&) {}

 private:
  void Begin(BoardSceneController& scene) override;
  void Undo(BoardSceneController& scene) override;
  Engine::Ref<BoardSceneController> _pausedScene;  // whose countdown it has stopped
};

/// For the keyboard's board. It begins at the trigger.
class CrossedUncrossedTutorialObserver final : public BoardTutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<CrossedUncrossedTutorialObserver>&) {}
  void OnTriggered(Veltrane::ITutorial&) override { BeginNow(); }
  void OnStepStarted(Veltrane::ITutorial&, Veltrane::ITutorialStep&) override {}

 private:
  void Begin(BoardSceneController& scene) override;
};

}  // namespace Zelkin
