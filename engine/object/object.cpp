#include "engine/object/object.h"

#include <stdexcept>

#include "engine/object/asset.h"
#include "engine/object/event.h"

namespace Engine {

Object::Object() : _alive(std::make_shared<bool>(true)) {}

Object::Object(const Object&) : Object() {}

Object::~Object() {
  *_alive = false;
}

std::string Object::LogContext() const {
  return {};
}

void Detail::ThrowNullRef(const std::type_info& pointerType) {
  std::string name = ReadableName(pointerType);
  name.pop_back();  // the asterisk
  throw std::logic_error("A Ref<" + name + "> is null: it was never set, or its object is destroyed");
}

template const Type& Type::Of<Asset>();

template class Event<>;

}  // namespace Engine
