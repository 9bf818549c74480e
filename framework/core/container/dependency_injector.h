#pragma once

#include <stdexcept>

#include "framework/core/container/contracts.h"
#include "framework/core/container/unique_list.h"

namespace Veltrane {

/// A required dependency has no binding.
class MissingDependencyException : public std::runtime_error {
 public:
  MissingDependencyException(const Engine::TypeKey& wanted, const Engine::Object& instance);
};

class IInjectionListener {
 public:
  virtual ~IInjectionListener() = default;
  virtual void BeforeInject(Engine::Object& instance) = 0;
  virtual void AfterInject(Engine::Object& instance) = 0;
};

/// Injects the members described as Required or Optional, then calls the described initializers.
///
/// A class's own members come before its base's, properties before fields. Members that are already set are skipped.
/// All members are injected before the first initializer runs.
class DependencyInjector {
 public:
  bool Enabled = true;

  void Inject(IResolutionContainer& container, Engine::Object* instance);
  /// Throws for a class without a description whose members would silently stay empty: its base wants services, or the
  /// class itself is unknown, since a factory returned it as something else.
  static void Check(const Engine::Type& type);
  void AddListener(IInjectionListener* listener) { _listeners.Add(listener); }

 private:
  UniqueList<IInjectionListener> _listeners;
};

}  // namespace Veltrane
