/*
 * Declares the component that subscribes to ILoginDebugInfo and writes its lines to a label.
 */
#pragma once

#include "engine/ui/graphics/label.h"
#include "framework/core/debug/login_debug_info.h"

namespace Veltrane {

/// The overlay of ILoginDebugInfo.
class LoginDebugInfoUI final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<LoginDebugInfoUI>& type);

 protected:
  void OnAwake() override;
  void OnDestroy() override;

 private:
  void UpdateDebugInfo(const ILoginDebugInfo::Lines& lines);

  Engine::Ref<Engine::Label> _debugLabel;
  // Described as optional, so it may be null and is checked before use.
  Engine::Ref<ILoginDebugInfo> _loginDebugInfo;
};

}  // namespace Veltrane
