#pragma once

#include <vector>

#include "framework/tutorial/tutorial.h"

namespace Veltrane {

/// Made of other components: { "class": "SequenceTutorialComponent", "components": [ ... ] }
class CompositeTutorialComponent : public Engine::Object,
                                   public IUpdateableTutorialComponent,
                                   public ITutorialAware,
                                   public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<CompositeTutorialComponent>& type);
  std::vector<std::shared_ptr<ITutorialComponent>> Components;

  void Load(ITutorial& tutorial, ITutorialManager* manager) override;
  void Dispose() override;
};

/// One after another; at most one ends in a frame.
class SequenceTutorialComponent final : public CompositeTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<SequenceTutorialComponent>& type);

  int CurrentIndex() const { return _currentIndex; }
  ITutorialComponent* Current() const;

  void Start() override { StartAt(0); }
  void Update(float elapsed) override;
  bool Completed() const override { return _currentIndex >= std::ssize(Components); }
  void Reset() override;

 private:
  void StartAt(int index);

  int _currentIndex = -1;
  IDeltaUpdateable<>* _updateable = nullptr;  // the current one, if it needs updates
};

/// All run at once.
class BaseListTutorialComponent : public CompositeTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<BaseListTutorialComponent>& type) {
    type.Base<CompositeTutorialComponent>();
  }

  void Start() override;
  void Update(float elapsed) override;
  void Reset() override;

 protected:
  bool IsAnyCompleted() const;

 private:
  std::vector<IDeltaUpdateable<>*> _updateables;
};

class AllTutorialComponent final : public BaseListTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<AllTutorialComponent>& type);
  bool Completed() const override;
};

class AnyTutorialComponent final : public BaseListTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<AnyTutorialComponent>& type);
  bool Completed() const override { return Components.empty() || IsAnyCompleted(); }
};

/// Like Any, but an empty one never completes.
class ListTutorialComponent final : public BaseListTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<ListTutorialComponent>& type);
  bool Completed() const override { return IsAnyCompleted(); }
};

/// Runs a tutorial that is written inline. No manager knows that one: it may always trigger, and is not recorded.
class RunTutorialTutorialComponent final : public Engine::Object,
                                           public IUpdateableTutorialComponent,
                                           public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<RunTutorialTutorialComponent>& type);

  void Start() override;
  void Update(float elapsed) override;
  bool Completed() const override { return !_tutorial || !_waitForCompletion || _tutorial->Completed(); }
  void Reset() override;
  void Dispose() override;

 private:
  std::shared_ptr<TutorialConfig> _config;
  bool _waitForCompletion = false;
  std::shared_ptr<Tutorial> _tutorial;  // from the first start on
};

}  // namespace Veltrane
