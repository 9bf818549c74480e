/*
 * Runs one component hook and logs whatever it throws, so a failing hook never reaches the caller.
 */
#pragma once

#include "engine/object/console.h"
#include "engine/scene/component.h"

namespace Engine {

template <class Hook, class... Args>
void Component::Call(Hook hook, Args... args) noexcept {
  try {
    (this->*hook)(args...);
  } catch (...) {
    Console::Exception(std::current_exception(), this);
  }
}

}  // namespace Engine
