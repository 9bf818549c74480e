/*
 * Fills, refills and shuts down the game's service container. A DependencyConfigurer that wakes in
 * a scene hands its installers to Services::SetupInstance, which creates the shared instance if
 * needed, hooks injection into the scene system and runs Setup. ResetStatics goes the other way:
 * it disposes the services, then drops the instance, after which a new set-up can start from
 * scratch.
 */
#include "framework/core/services/services.h"

#include <limits>

#include "engine/frame/loop.h"
#include "engine/scene/scene.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {
/// Disposed after all services, since scene objects may use them until they are destroyed.
struct ScenesEnd final : Engine::Object, IDisposable {
  void Dispose() override {
    if (Engine::Loop::IsPlaying()) Engine::Scenes::Get().Clear();
  }
};
}  // namespace

std::shared_ptr<Services> Services::_instance;

void BaseServices::Setup(const std::vector<std::shared_ptr<IInstaller>>& installers) {
  if (_globalLoaded) {
    SetupLocal(installers);
  } else {
    SetupGlobal(installers);
  }
  _container->OnPhaseStart(InstallationPhase::Initialization);
  _container->Initialize();
  InitializeServices(*_container);
  _container->OnPhaseEnd();
}

void BaseServices::SetupGlobal(const std::vector<std::shared_ptr<IInstaller>>& installers) {
  _container->OnPhaseStart(InstallationPhase::Override);
  BindServices(*_container);
  // Scene installers run before the global ones. Only the first installer of a class is installed,
  // so the other order would let the global one win.
  Install(*_container, installers);
  _container->OnPhaseEnd();

  _container->OnPhaseStart(InstallationPhase::Global);
  BindGlobalServices(*_container);
  _container->OnPhaseEnd();
  // Set last, so if a global installer throws, the next Setup takes the global path again.
  _globalLoaded = true;
}

void BaseServices::SetupLocal(const std::vector<std::shared_ptr<IInstaller>>& installers) {
  _container->OnPhaseStart(InstallationPhase::Install);
  BindServices(*_container);
  Install(*_container, installers);
  _container->OnPhaseEnd();
}

void BaseServices::Clear() {
  _container->Clear();
  _globalLoaded = false;
  _initializables.Clear();
}

Services& Services::Get() {
  if (!_instance) throw ServicesNotAvailableException();
  return *_instance;
}

void Services::SetupInstance(const std::vector<std::shared_ptr<IInstaller>>& installers) {
  if (!_instance) _instance = std::make_shared<Services>();
  // This copy keeps the instance alive through Setup, even if _instance is replaced meanwhile.
  const std::shared_ptr<Services> services = _instance;
  // Hooked up before Setup, so components that wake during it are injected too.
  Engine::Scenes::Get().InjectServices = Engine::Method<&Services::Inject>(services.get());
  services->Setup(installers);
}

void Services::Inject(Engine::Component& component) {
  // A component that the container is creating is injected by its binding after its setup; doing
  // it here would come too early.
  if (Container().IsCreating(component)) return;
  // The walk covers the base classes, so an inherited initializer is refused as well.
  for (const Engine::Type* level = &Engine::Type::Of(component); level; level = level->Base) {
    if (!level->Initializers.empty()) throw std::logic_error("A component has OnAwake in place of an Initializer");
  }
  Container().Inject(&component);
}

void Services::ResetStatics() {
  const std::shared_ptr<Services> services = _instance;  // services may resolve others while being disposed
  if (services) services->Clear();
  _instance = nullptr;
}

void Services::BindServices(IBindingContainer& container) {
  // Each Setup comes through here, but the root is made and bound only while none exists.
  if (_servicesRoot) return;
  Engine::SceneObject& root = Engine::SceneObject::New("Services");
  Engine::Scenes::Get().KeepAcrossLoads(root);
  _servicesRoot = &root;
  Bind<Engine::SceneObject>(container).ToInstance(&root);
  Bind<Engine::Transform>(container).ToInstance(&root.Transform());
  // The lowest possible priority puts this disposal last.
  BindDisposable(container, std::numeric_limits<int>::min()).ToInstance(std::make_shared<ScenesEnd>());
}

void Services::BindGlobalServices(IBindingContainer& container) {
  if (const auto configurer = GlobalDependencyConfigurer::Load()) {
    configurer->InstallBindings(container);
  } else {
    // Start-up goes on with the scene's installers alone.
    LogE("GlobalDependencyConfigurer asset not found");
  }
}

void Services::Clear() {
  // The container is cleared first, so services can still use the root object while they are
  // disposed.
  BaseServices::Clear();
  if (Engine::Loop::IsPlaying()) Engine::Scenes::Get().InjectServices = nullptr;
  if (Engine::SceneObject* root = _servicesRoot.Get()) Engine::Destroy(root);
  _servicesRoot = nullptr;
}

void DependencyConfigurer::Describe(Engine::TypeBuilder<DependencyConfigurer>& type) {
  type.Base<Engine::Component>().Field("installers", &DependencyConfigurer::Installers).Mark(Engine::WakesFirst());
}

void DependencyConfigurer::OnAwake() {
  // Copied because a vector of Installer pointers does not convert to one of IInstaller pointers.
  Services::SetupInstance({Installers.begin(), Installers.end()});
  // The whole host goes, so nothing else that must last should sit on it.
  Engine::Destroy(&Host());
}

}  // namespace Veltrane
