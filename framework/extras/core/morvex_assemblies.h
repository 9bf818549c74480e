#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/type.h"

namespace Veltrane {

/// Iterates the described classes and those of known objects, module by module: engine, framework, game.
///
///   AssembliesIterator::Select([](const Type& type) { return type.Is(Type::Of<Installer>()); }).Do(print);
class AssembliesIterator {
 public:
  using Selector = std::function<bool(const Engine::Type& type)>;
  using Filter = std::function<bool(std::string_view module)>;
  using Action = std::function<void(const Engine::Type& type)>;

  /// An empty selector accepts every class.
  static AssembliesIterator Select(Selector selector);
  AssembliesIterator& From(Filter filter);
  void Do(const Action& action) const;

  /// The module that a class belongs to.
  static std::string ModuleOf(const Engine::Type& type);

 private:
  Filter _assemblyFilter;
  Selector _selector;
};

/// The same, limited to non-abstract framework and game classes.
class MorvexAssemblies {
 public:
  static constexpr std::string_view MorvexAssemblyPrefix = "Morvex.";
  static constexpr std::string_view GameAssemblyPrefix = "Game.";
  static constexpr std::string_view TestsSuffix = ".Tests";
  static std::vector<std::string>& AssembliesToInspect();

  static AssembliesIterator Select(AssembliesIterator::Selector selector = {});
  static bool IsInspected(std::string_view module);
};

/// Marks a class that holds localization keys, for tools that collect them: `type.Mark(LocalizedKeysContainer{...})`.
struct LocalizedKeysContainer {
  std::string EnumeratorProperty;
  std::string Context;
};

}  // namespace Veltrane
