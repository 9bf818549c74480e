#pragma once

#include "framework/backend/events/event_tracker.h"
#include "framework/backend/protocol/messages.h"

// A namespace of its own, or it would hide Engine::Event from the whole framework.
namespace Veltrane::ServerEvents {

/// A tracking event and the message that carries it, stamped when it is made.
class Event final : public IEvent {
 public:
  static constexpr int kNoNumber = -1;

  Event(const std::string& name, const google::protobuf::Any& data, ErrorDelegate responseDelegate);
  ~Event() override;

  const ErrorDelegate& ResponseDelegate() const override { return _responseDelegate; }
  std::string Name() const override;
  int Number() const override;
  void SetNumber(int number) override;
  const Rpc::Track_Event& TrackedEvent() const { return *_event; }

 private:
  ErrorDelegate _responseDelegate;
  std::unique_ptr<Rpc::Track_Event> _event;
};

}  // namespace Veltrane::ServerEvents
