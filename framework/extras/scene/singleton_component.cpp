/*
 * Writes the log lines of singleton components. PrintStep goes through PrintLog and so is silent
 * unless PrintTrace is set, whereas PrintError in the header reaches Print regardless. Print puts
 * the frame count and the upper-case class name before each message.
 */
#include "framework/extras/scene/singleton_component.h"

#include "engine/frame/loop.h"

namespace Veltrane {

void BaseSingletonComponent::Describe(Engine::TypeBuilder<BaseSingletonComponent>& type) {
  type.Base<Engine::Component>().Field("PrintTrace", &BaseSingletonComponent::PrintTrace);
}

void BaseSingletonComponent::PrintStep(std::string_view step) const {
  PrintLog("{0}() Singleton with type {1} in the SceneNode {2}", step, ClassName(), Host().Name);
}

std::string BaseSingletonComponent::ClassName() const {
  return std::string(Engine::Type::Of(*this).ShortName());
}

void BaseSingletonComponent::Print(Engine::LogType type, const std::string& message) const {
  Engine::Console::Write(
      type, Engine::Format("<b>[{0}][{1}] {2} </b>", Engine::Time::FrameCount(), Engine::ToUpper(ClassName()), message),
      this);
}

}  // namespace Veltrane
