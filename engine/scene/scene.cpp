/*
 * Keeps the loaded scenes and drives their components through the frame. The constructor ties
 * methods to the phases of the loop: queued loads and unloads run in Input, first starts in Start,
 * updates in Update and LateUpdate, destruction in Destroy. Components come in through Track, wait
 * in _starting for OnStart, and stay in _running until a sweep finds them switched off or
 * destroyed. Destruction has two steps: End and Drop call the last hooks, mark things destroyed
 * and put them in _ended, and RunDestructions lets go of them later.
 */
#include "engine/scene/scene.h"

#include <algorithm>

#include "engine/files/resources.h"
#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/scene/call_hook.h"

namespace Engine {

Scenes& Scenes::Get() {
  return Loop::Current().Part<Scenes>();
}

Scenes::Scenes() : _kept(std::make_shared<Scene>("Kept")) {
  // The kept scene stays out of _scenes, so Find, Active and a single load pass it over.
  _scenesAndKept.push_back(_kept);
  Loop& loop = Loop::Current();
  loop.Part<Routines>();  // outlives the scenes
  loop.During(Phase::Input) += Method<&Scenes::RunOperations>(this);
  loop.During(Phase::Start) += Method<&Scenes::RunStarts>(this);
  loop.During(Phase::Update) += Method<&Scenes::RunUpdates>(this);
  loop.During(Phase::LateUpdate) += Method<&Scenes::RunLateUpdates>(this);
  loop.During(Phase::Destroy) += Method<&Scenes::RunDestructions>(this);
  loop.Paused += Method<&Scenes::OnPaused>(this);
  loop.Focused += Method<&Scenes::OnFocused>(this);
  loop.Quitting += Method<&Scenes::OnQuitting>(this);
  loop.Ending += Method<&Scenes::OnEnding>(this);
}

// ---------------------------------------------------------------- the life of components

void Scenes::Track(Component& component) {
  const std::shared_ptr<Component> shared = std::static_pointer_cast<Component>(component.shared_from_this());
  // The two flags keep a component from standing twice in a list when it is switched off and on
  // again before the next sweep.
  if (!component._isStarted && !std::exchange(component._isStarting, true)) _starting.push_back(shared);
  if (!std::exchange(component._isListed, true)) _running.push_back(shared);
}

void Scenes::RunStarts() {
  for (std::size_t at = 0; at < _starting.size(); ++at) {  // those that come meanwhile begin in this frame too
    const std::shared_ptr<Component> component = _starting[at];
    component->_isStarting = false;
    // One that was switched off before its start is skipped. Its flag is already cleared, so Track
    // queues it again when it comes back on.
    if (!component->_isRunning) continue;
    component->_isStarted = true;
    component->Call(&Component::OnStart);
  }
  _starting.clear();
}

// Calls a hook on the components that run, have started and want it. _wants begins as 3; once the
// base OnUpdate has run it is 2, and 2 & 1 is 0, so that component is skipped from then on. A
// wants of 0 lets all of them pass. The count is taken once, so components tracked by a hook wait
// for the next walk, and _running must not shrink meanwhile.
template <class Hook, class... Args>
void Scenes::Each(unsigned char wants, Hook hook, Args... args) {
  for (std::size_t at = 0, count = _running.size(); at < count; ++at) {
    const Component& listed = *_running[at];
    if (!listed._isRunning || !listed._isStarted || (listed._wants & wants) != wants) continue;
    const std::shared_ptr<Component> component = _running[at];
    component->Call(hook, args...);
  }
}

void Scenes::RunUpdates() {
  Each(Component::Updates, &Component::OnUpdate);
  // Clearing _isListed along with the removal lets Track list the component again when it is
  // switched on later.
  std::erase_if(_running, [](const auto& component) {
    component->_isListed = component->_isRunning;
    return !component->_isListed;
  });
}

void Scenes::RunLateUpdates() {
  Each(Component::LateUpdates, &Component::OnLateUpdate);
}
void Scenes::OnPaused(bool paused) {
  Each(0, &Component::OnPause, paused);
}
void Scenes::OnFocused(bool focused) {
  Each(0, &Component::OnFocus, focused);
}
void Scenes::OnQuitting() {
  Each(0, &Component::OnQuit);
}

void Scenes::OnEnding() {
  // Clear only ends the objects. RunDestructions then lets go of them at once, without waiting for
  // another Destroy phase.
  Clear();
  RunDestructions();
}

// ---------------------------------------------------------------- destruction

void Scenes::RunDestructions() {
  for (std::size_t at = 0; at < _doomed.size();) {  // hooks may doom more
    if (_doomed[at].At > Time::Now()) {
      ++at;
      continue;
    }
    // The entry is taken out before End runs hooks that may add to the list. The index stays,
    // because the next entry has moved into its place.
    const std::shared_ptr<Object> what = _doomed[at].What;
    _doomed.erase(_doomed.begin() + static_cast<std::ptrdiff_t>(at));
    // It may have been doomed twice, or have gone with a parent.
    if (what->IsDestroyed()) continue;
    if (auto* object = dynamic_cast<SceneObject*>(what.get())) {
      End(*object);
    } else {
      End(static_cast<Component&>(*what));
    }
  }
  if (_ended.empty()) return;
  Routines::Get().Release();  // what they hold may need the objects that go now
  const auto isGone = [](const std::shared_ptr<Component>& component) { return component->IsDestroyed(); };
  std::erase_if(_running, isGone);
  std::erase_if(_starting, isGone);
  // Swapped out first, so that _ended is already empty when the destructors run at the end of this
  // function.
  const auto ended = std::exchange(_ended, {});
}

void Scenes::End(SceneObject& object) {
  if (object._isEnding) return;
  const std::shared_ptr<SceneObject> kept = std::static_pointer_cast<SceneObject>(object.shared_from_this());
  object._isEnding = true;
  object.RefreshActive();  // disables all of it

  // Collects the tree level by level: a root with children A and B, and C below A, gives root, A,
  // B, C. The index survives the growth of the vector.
  std::vector<SceneObject*> all{&object};
  for (std::size_t at = 0; at < all.size(); ++at) {
    for (const auto& child : all[at]->_transform->Children()) {
      child->Host()._isEnding = true;
      all.push_back(&child->Host());
    }
  }
  const auto each = [&](const auto& visit) {
    for (const SceneObject* one : all) {
      // The size is asked anew at each step and the component is held, since a hook may change the
      // list that is being walked.
      for (std::size_t at = 0; at < one->_components.size(); ++at) {
        const std::shared_ptr<Component> component = one->_components[at];
        visit(*component);
      }
    }
  };
  // Destroyed by a hook while it was being switched off, some of it may still run.
  for (SceneObject* one : all) one->RefreshActive();
  // This must come before _isEnding is set on the components, because Refresh returns at once for
  // an ending one.
  each([](Component& component) { component.Refresh(); });
  each([](Component& component) {
    component._isEnding = true;
    // A component that never woke gets no OnDestroy.
    if (std::exchange(component._isAwake, false)) component.Call(&Component::OnDestroy);
  });
  // Only now, when no hook will run any more, does every reference read as none.
  each([](Component& component) {
    component.StopAllCoroutines();
    component.MarkDestroyed();
  });
  for (SceneObject* one : all) one->MarkDestroyed();
  _ended.push_back(object.Transform().Detach());
}

void Scenes::End(Component& component) {
  SceneObject& host = component.Host();
  if (&component == &host.Transform()) return Console::Error("A scene object cannot be without its transform");
  if (component._isEnding || host._isEnding) return;
  const std::shared_ptr<Component> kept = std::static_pointer_cast<Component>(component.shared_from_this());
  // From here on Refresh does nothing for this component, so its last hooks are called directly:
  // OnDisable only if it was running, OnDestroy only if it had woken.
  component._isEnding = true;
  component._enabled = false;
  if (std::exchange(component._isRunning, false)) component.Call(&Component::OnDisable);
  if (std::exchange(component._isAwake, false)) component.Call(&Component::OnDestroy);
  component.StopAllCoroutines();
  component.MarkDestroyed();
  std::erase(host._components, kept);  // at once: whoever walks a living object's list meets no destroyed one
  _ended.push_back(kept);
}

// Takes the pointer by value, because callers pass _scenes.front(), and the erase below would
// otherwise remove the very element that the parameter refers to.
void Scenes::Drop(std::shared_ptr<Scene> scene) {
  // Roots end from last to first: A, B, C go as C, B, A.
  const auto next = [&] {  // hooks may bring more; what is being destroyed already goes by itself
    const auto& roots = scene->_roots;
    const auto last = std::find_if(roots.rbegin(), roots.rend(), [](const auto& root) { return !root->_isEnding; });
    return last == roots.rend() ? nullptr : last->get();
  };
  while (SceneObject* root = next()) End(*root);
  std::erase(_scenes, scene);
  if (scene != _kept) std::erase(_scenesAndKept, scene);
  // Active then falls back to the first scene that is left, or creates one.
  if (_active == scene.get()) _active = nullptr;
  scene->MarkDestroyed();
  _ended.push_back(scene);
}

// ---------------------------------------------------------------- scenes

void Scenes::Place(std::shared_ptr<SceneObject> object, Scene& scene) {
  // The reference is taken first, since the pointer is moved into _roots before the object is last
  // used.
  SceneObject& placed = *object;
  placed._scene = &scene;
  scene._roots.push_back(std::move(object));
  placed.Inject();
  placed.RefreshActive();
}

void Scenes::KeepAcrossLoads(SceneObject& object) {
  if (object.Scene() == _kept.get() || object._isEnding) return;
  // Leaving its parent first keeps it from ending together with that parent when the old scene is
  // dropped.
  object.Transform().SetParent(nullptr);
  std::shared_ptr<SceneObject> kept = object.Transform().Detach();
  kept->_scene = _kept.get();
  _kept->_roots.push_back(kept);
  kept->RefreshActive();  // it may be one that its scene has yet to wake
}

void Scenes::Clear() {
  while (!_scenes.empty()) Drop(_scenes.front());
  // The kept scene goes last, so that objects which hooks move into it during the loop above are
  // ended too.
  Drop(_kept);
}

Scene& Scenes::Create(std::string name) {
  auto scene = std::make_shared<Scene>(std::move(name));
  _scenes.push_back(scene);
  _scenesAndKept.push_back(scene);
  if (!_active) _active = scene.get();
  return *scene;
}

Scene& Scenes::Active() {
  if (!_active) _active = _scenes.empty() ? &Create("Untitled") : _scenes.front().get();
  return *_active;
}

void Scenes::SetActive(Scene& scene) {
  const std::string former = _active ? _active->Name : "";
  if (_active == &scene) return;
  _active = &scene;
  ActiveChanged.Raise(former, scene.Name);
}

Scene* Scenes::Find(std::string_view name) const {
  const auto found =
      std::find_if(_scenes.begin(), _scenes.end(), [&](const auto& scene) { return scene->Name == name; });
  return found == _scenes.end() ? nullptr : found->get();
}

SceneObject* Scenes::FindObject(std::string_view name) const {
  for (const Transform* transform : FindComponents<Transform>()) {
    if (transform->Host().Name == name) return &transform->Host();
  }
  return nullptr;
}

// If order.json lists "home" and "pond", index 1 gives "pond" and index 2 gives an empty name.
std::string Scenes::NameOf(std::size_t index) const {
  std::string name;
  ReadContent(Paths::Content() / "scenes" / "order.json", [&](const Json& order, const RecordReader::Reporter&) {
    std::vector<std::string> names;
    RecordReader().Read(Type::Of<std::vector<std::string>>(), &names, order);
    if (index < names.size()) name = names[index];
  });
  return name;
}

bool Scenes::Load(std::string_view name, LoadSceneMode mode) {
  // Read before anything is dropped, so a wrong name leaves the present scenes as they are.
  const auto file = Resources::Get().Load<SceneObject>("scenes/" + std::string(name));
  if (!file) {
    Console::Error(Format("There is no scene \"{0}\"", name));
    return false;
  }
  Open(name, *file, mode);
  return true;
}

void Scenes::Open(std::string_view name, const SceneObject& file, LoadSceneMode mode) {
  // A copy, because the scene that owns the name may be dropped on the next line.
  const std::string former = _active ? _active->Name : "";
  while (mode == LoadSceneMode::Single && !_scenes.empty()) Drop(_scenes.front());
  Scene& scene = Create(std::string(name));
  if (mode == LoadSceneMode::Single) _active = &scene;

  // The file's own object is only a wrapper: its children become the roots. A component on it
  // beside the transform would not reach the scene, so it is reported, and loading goes on.
  if (file.Components().size() > 1) {
    Console::Error(
        Format("Scene \"{0}\" has a {1} that is on no object", name, Type::Of(*file.Components()[1]).ShortName()));
  }
  const std::shared_ptr<SceneObject> content = file.Clone();
  std::vector<std::shared_ptr<SceneObject>> roots;
  while (!content->Transform().Children().empty()) {
    roots.push_back(content->Transform().Children().front()->Detach());
    roots.back()->_scene = &scene;
  }
  // All roots are in the scene before the first one wakes. The local list is a copy that hooks
  // cannot change, and it keeps the roots alive during the walk below.
  scene._roots = roots;
  const auto wakesFirst = [](const std::shared_ptr<SceneObject>& root) {
    return std::any_of(
        root->_components.begin(), root->_components.end(),
        [](const std::shared_ptr<Component>& component) { return Type::Of(*component).Mark<WakesFirst>() != nullptr; });
  };
  // If B and D of the roots A, B, C, D are marked, they wake as B, D, A, C. Only the local list is
  // reordered; the scene keeps the order of the file.
  const auto others = std::stable_partition(roots.begin(), roots.end(), wakesFirst);
  const auto wake = [](auto first, auto last) {
    const auto each = [&](void (SceneObject::*step)()) {
      for (auto root = first; root != last; ++root) {
        if (!(*root)->IsDestroyed()) ((**root).*step)();
      }
    };
    // The whole group has its services before the first hook of the group runs.
    each(&SceneObject::Inject);
    each(&SceneObject::RefreshActive);
  };
  wake(roots.begin(), others);  // these may bring the services of the others
  wake(others, roots.end());
  if (scene.IsDestroyed()) return;  // one of them has loaded the next one
  // Loading a scene of the same name again raises only SceneLoaded.
  if (mode == LoadSceneMode::Single && former != scene.Name) ActiveChanged.Raise(former, scene.Name);
  SceneLoaded.Raise(scene, mode);
}

std::shared_ptr<SceneOperation> Scenes::LoadAsync(std::string_view name, std::shared_ptr<const SceneObject> content,
                                                  LoadSceneMode mode) {
  auto operation = LoadAsync(name, mode);
  operation->_content = std::move(content);
  // The content is already in memory, so the operation counts as read and RunOperations can open
  // it without a reading step.
  operation->_progress = 0.9f;
  return operation;
}

std::shared_ptr<SceneOperation> Scenes::LoadAsync(std::string_view name, LoadSceneMode mode) {
  auto operation = std::make_shared<SceneOperation>();
  operation->_name = name;
  operation->_mode = mode;
  _operations.push_back(operation);
  return operation;
}

std::shared_ptr<SceneOperation> Scenes::UnloadAsync(std::string_view name) {
  // With two scenes named "pond", the first call takes the first and the second call the other. A
  // third finds both queued and falls back to Find; by its turn that scene is destroyed, and
  // nothing more happens.
  const auto isNext = [&](const auto& scene) {  // of several with that name
    return scene->Name == name && std::ranges::count(_operations, scene, &SceneOperation::_unloaded) == 0;
  };
  const auto next = std::ranges::find_if(_scenes, isNext);
  Scene* scene = next == _scenes.end() ? Find(name) : next->get();
  return scene ? UnloadAsync(*scene) : nullptr;
}

std::shared_ptr<SceneOperation> Scenes::UnloadAsync(Scene& scene) {
  auto operation = LoadAsync(scene.Name);
  operation->_unloaded = std::static_pointer_cast<Scene>(scene.shared_from_this());
  return operation;
}

// Takes one step a frame: it either reads one file or finishes the operation at the front. A plain
// load thus needs two frames, one to reach 0.9 and one to open. A front load that is held back
// also holds back the operations behind it, though their files are still read. Unloads cannot be
// held back themselves.
void Scenes::RunOperations() {
  if (_operations.empty()) return;
  const std::shared_ptr<SceneOperation> operation = _operations.front();
  const auto isUnread = [](const auto& load) { return !load->_unloaded && load->_progress < 0.9f; };
  if (isUnread(operation) || (!operation->AllowSceneActivation && !operation->_unloaded)) {
    // Scenes behind one that is held back are read too, so that several can be made ready and activated together.
    const auto unread = std::find_if(_operations.begin(), _operations.end(), isUnread);
    if (unread == _operations.end()) return;
    Resources::Get().Load<SceneObject>("scenes/" + (*unread)->_name);  // reads it, with all that it refers to
    (*unread)->_progress = 0.9f;
    return;
  }
  // Taken out before the work, because the hooks that run in it may queue operations of their own.
  _operations.pop_front();
  if (operation->_content) {
    Open(operation->_name, *operation->_content, operation->_mode);
  } else if (!operation->_unloaded) {
    Load(operation->_name, operation->_mode);
  } else if (!operation->_unloaded->IsDestroyed()) {
    // Skipped if the scene has gone meanwhile, for example through a single load ahead of it in
    // the queue.
    Drop(operation->_unloaded);
  }
  // Set after the hooks have run, and also when Load found no such scene.
  operation->_progress = 1;
  operation->_done = true;
}

}  // namespace Engine
