/*
 * Walks the known types module by module and passes those accepted by the filter and the selector
 * to an action. Select and From only store these conditions; Do takes a fresh list of types on
 * each call and applies them. MorvexAssemblies builds such an iterator with its own module filter,
 * so calling From on the result replaces that filter.
 */
#include "framework/extras/core/morvex_assemblies.h"

#include <algorithm>

namespace Veltrane {

using Engine::Type;

AssembliesIterator AssembliesIterator::Select(Selector selector) {
  AssembliesIterator iterator;
  iterator._selector = std::move(selector);
  return iterator;
}

AssembliesIterator& AssembliesIterator::From(Filter filter) {
  _assemblyFilter = std::move(filter);
  return *this;
}

std::string AssembliesIterator::ModuleOf(const Type& type) {
  const std::string space = type.Name.substr(0, type.Name.find('.'));
  return space == "Veltrane" ? "Morvex.Framework" : space;
}

void AssembliesIterator::Do(const Action& action) const {
  std::vector<const Type*> classes = Type::All();
  std::erase_if(classes,
                [](const Type* type) { return !(type->IsDescribed || type->Address) || !type->Enumerators.empty(); });
  // Sorting by module name groups the modules, and a stable sort keeps the order of Type::All()
  // within each.
  std::stable_sort(classes.begin(), classes.end(),
                   [](auto* one, auto* other) { return ModuleOf(*one) < ModuleOf(*other); });
  for (const Type* type : classes) {
    if (_assemblyFilter && !_assemblyFilter(ModuleOf(*type))) continue;
    if (!_selector || _selector(*type)) action(*type);
  }
}

std::vector<std::string>& MorvexAssemblies::AssembliesToInspect() {
  static std::vector<std::string> modules = {"Zelkin"};
  return modules;
}

bool MorvexAssemblies::IsInspected(std::string_view module) {
  const auto& extra = AssembliesToInspect();
  const bool ours = module.starts_with(MorvexAssemblyPrefix) || module.starts_with(GameAssemblyPrefix) ||
                    std::find(extra.begin(), extra.end(), module) != extra.end();
  // The suffix wins over the other rules: a listed module that ends in ".Tests" is still left out.
  return ours && !module.ends_with(TestsSuffix);
}

AssembliesIterator MorvexAssemblies::Select(AssembliesIterator::Selector selector) {
  return AssembliesIterator::Select([selector = std::move(selector)](const Type& type) {
           return !type.IsAbstract && (!selector || selector(type));
         })
      .From(&IsInspected);
}

}  // namespace Veltrane
