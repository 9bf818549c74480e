/*
 * Wraps a protobuf tracking message, filling it at construction; afterwards only the number
 * changes.
 */
#include "framework/backend/events/server/event.h"

#include "QV/Rpc/Tarquil/track_service.pb.h"
#include "framework/backend/protocol/timestamp_extensions.h"

namespace Veltrane::ServerEvents {

Event::Event(const std::string& name, const google::protobuf::Any& data, ErrorDelegate responseDelegate)
    : _responseDelegate(std::move(responseDelegate)), _event(std::make_unique<Rpc::Track_Event>()) {
  // The timestamp is taken here, so an event that waits or is sent again still tells when it was
  // made.
  _event->set_type(name);
  *_event->mutable_ts() = TimestampExtensions::Now();
  *_event->mutable_data() = data;
  _event->set_num(kNoNumber);
}

// Defined where the message type is complete, as unique_ptr needs to delete it.
Event::~Event() = default;

std::string Event::Name() const {
  return _event->type();
}
int Event::Number() const {
  return _event->num();
}
void Event::SetNumber(int number) {
  _event->set_num(number);
}

}  // namespace Veltrane::ServerEvents
