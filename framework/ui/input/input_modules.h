#pragma once

#include <map>

#include "engine/ui/events/event_trigger.h"
#include "engine/ui/events/standalone_input_module.h"
#include "framework/ui/input/enjin_copy_execute_events.h"

namespace Veltrane {

/// The engine's module, but restrictions count, its own object hears every event too, and a scroll has an end. The
/// end takes a frame of its own: what the wheel turns in that frame is lost.
class EnjinCopyStandaloneInputModule : public Engine::StandaloneInputModule {
 public:
  static void Describe(Engine::TypeBuilder<EnjinCopyStandaloneInputModule>& type);

 protected:
  bool Send(Engine::SceneObject* target, Engine::EventData& event, const Engine::EventRole& role) override;
  Engine::SceneObject* SendUp(Engine::SceneObject* from, Engine::EventData& event,
                              const Engine::EventRole& role) override;
  Engine::SceneObject* HandlerOf(Engine::SceneObject* from, const Engine::EventRole& role) override;
  void ProcessScroll(Engine::PointerData& pointer) override;

  virtual void SendToOwnObject(Engine::EventData& event, const Engine::EventRole& role);

 private:
  EnjinCopyExecuteEvents _executor;
  bool _scrolling = false;  // the end of a scroll is due
};

/// Adds forced receivers: objects that get a kind of pointer event whatever lies under the pointer. Of exits they get
/// only those of lifted fingers.
class QVStandaloneInputModule final : public EnjinCopyStandaloneInputModule {
 public:
  struct Receiver {
    Engine::Ref<Engine::SceneObject> Object;
    std::string IgnoreTag;  // nothing is forced while the object under the pointer has this tag
  };

  static void Describe(Engine::TypeBuilder<QVStandaloneInputModule>& type);

  /// Throws std::invalid_argument for one that is registered for that kind already.
  void RegisterEventReceiver(Engine::EventKind kind, Engine::SceneObject& receiver, std::string ignoreTag = {});
  void UnRegisterEventReceiver(Engine::EventKind kind, Engine::SceneObject& receiver);
  /// Null for a kind that never had one.
  const std::vector<Receiver>* GetRegisteredEventHandler(Engine::EventKind kind) const;

  static bool ValidateEventHandler(const Engine::SceneObject& sender, const std::string& tag);
  void ExecuteForcedPointerEvents(Engine::PointerData& event, Engine::EventKind kind);

 protected:
  void SendToOwnObject(Engine::EventData& event, const Engine::EventRole& role) override;
  void OnFocus(bool focused) override { _hasFocus = focused; }

 private:
  std::map<Engine::EventKind, std::vector<Receiver>> _registeredEvents;
  bool _hasFocus = true;
};

/// Sets the drag threshold of the EventSystem beside it by the screen's density.
class PixelDragThresholdCorrector final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PixelDragThresholdCorrector>& type) { type.Base<Engine::Component>(); }

 protected:
  void OnStart() override;
};

}  // namespace Veltrane
