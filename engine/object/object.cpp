/*
 * Backs the weak references: each object shares one flag with its references, true from
 * construction until MarkDestroyed or the destructor clears it, so a reference can ask about an
 * object whose memory is gone.
 */
#include "engine/object/object.h"

#include <stdexcept>

#include "engine/object/asset.h"
#include "engine/object/console.h"

namespace Engine {

Object::Object() : _alive(std::make_shared<bool>(true)) {}

Object::Object(const Object&) : Object() {}

Object::~Object() {
  *_alive = false;
}

std::string Object::LogContext() const {
  return {};
}

// Building the shared_ptr here also arms shared_from_this, so Share works on the object from now
// on.
std::shared_ptr<Object> Detail::OwnObject(Object* object) {
  return std::shared_ptr<Object>(object);
}

std::shared_ptr<void> Detail::OwnValue(void* value, void (*destroy)(void*)) {
  return {value, destroy};
}

void Detail::ThrowNullRef(const std::type_info& pointerType) {
  std::string name = ReadableName(pointerType);
  name.pop_back();  // the asterisk
  throw std::logic_error("A Ref<" + name + "> is null: it was never set, or its object is destroyed");
}

// Only the first failure is kept; later ones go to the console at once.
void FirstFailure::Add(std::exception_ptr failure) {
  if (_first) return Console::Exception(std::move(failure));
  _first = std::move(failure);
}

void Detail::ThrowNoObject(const std::type_info& type) {
  throw std::invalid_argument(ReadableName(type) + " must be an Engine::Object: it is held by reference");
}

template const Type& Type::Of<Asset>();

template class Event<>;

}  // namespace Engine
