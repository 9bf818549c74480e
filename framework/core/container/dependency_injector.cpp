/*
 * Fills an instance's described members and initializer arguments from a container, then calls the
 * initializers. Inject checks the class, then climbs from it through its bases; each level brings
 * its own owner pointer, and one helper resolves members and arguments alike. Listeners frame the
 * whole run, but the closing call is skipped if anything in between throws.
 */
#include "framework/core/container/dependency_injector.h"

#include "engine/object/text.h"

namespace Veltrane {

namespace {

using Engine::Type;

/// Calls visit(type, owner) for a class and its bases.
template <class Visit>
void EachLevel(const Type& type, void* owner, Visit visit) {
  // The owner is converted before level advances, because ToBase belongs to the class being left.
  for (const Type* level = &type; level; owner = level->Base ? level->ToBase(owner) : nullptr, level = level->Base) {
    visit(*level, owner);
  }
}

void Fill(IResolutionContainer& container, const Type::Dependency& dependency, void* owner,
          const Engine::Object& instance) {
  const BindingKey key{dependency.Service, dependency.Tag};
  if (dependency.Inject && dependency.AsList) {
    std::vector<Instance> found;
    const int count = container.ResolveList(key, &found);
    // An optional list is filled even with zero services; a required one with zero goes on to the
    // throw below.
    if (count > 0 || !dependency.Required) {
      std::vector<Engine::Object*> services;
      for (const Instance& one : found) services.push_back(one.Object);
      return dependency.Fill(owner, services);
    }
  } else if (dependency.Inject) {
    // A null service leaves an optional target as it was.
    if (Engine::Object* service = container.Resolve(key).Object) return dependency.Fill(owner, {&service, 1});
  }
  if (dependency.Required) throw MissingDependencyException(*dependency.Service, instance);
}

}  // namespace

MissingDependencyException::MissingDependencyException(const Engine::TypeKey& wanted, const Engine::Object& instance)
    : std::runtime_error(Engine::Format("Missing dependency {0} for {1}", wanted.Name(), Type::Of(instance).Name)) {}

void DependencyInjector::Check(const Type& type) {
  // A class without a description passes if it wants no services and has an Address, which Inject
  // calls right afterwards.
  if (!type.IsDescribed && (type.WantsServices || !type.Address)) {
    throw std::logic_error(Engine::Format(
        "{0} cannot be filled: it has no Describe of its own, or is not listed in its folder's types.cpp", type.Name));
  }
}

void DependencyInjector::Inject(IResolutionContainer& container, Engine::Object* instance) {
  if (!instance || !Enabled) return;
  const Type& type = Type::Of(*instance);
  Check(type);
  _listeners.Call(&IInjectionListener::BeforeInject, *instance);

  // Arguments are resolved for all initializers before the first one runs.
  struct Call {
    const Type::Initializer* Initializer;
    void* Owner;
    std::vector<std::shared_ptr<void>> Arguments;
  };
  std::vector<Call> calls;
  EachLevel(type, type.Address(instance), [&](const Type& level, void* owner) {
    for (const Type::Dependency& dependency : level.Dependencies) {
      if (!dependency.IsFilled(owner)) Fill(container, dependency, owner, *instance);
    }
    for (const Type::Initializer& initializer : level.Initializers) {
      Call& call = calls.emplace_back(Call{&initializer, owner, {}});
      for (const Type::Dependency& argument : initializer.Arguments) {
        // The slot takes the owner's place, so Fill writes the argument there; the shared pointer
        // keeps it alive until the call.
        call.Arguments.push_back(argument.MakeSlot());
        Fill(container, argument, call.Arguments.back().get(), *instance);
      }
    }
  });
  // Runs in the order collected: initializers of the class itself before those of its bases.
  for (const Call& call : calls) {
    std::vector<void*> arguments;
    for (const auto& argument : call.Arguments) arguments.push_back(argument.get());
    call.Initializer->Call(call.Owner, arguments);
  }
  _listeners.Call(&IInjectionListener::AfterInject, *instance);
}

}  // namespace Veltrane
