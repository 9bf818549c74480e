/*
 * Simulates the phone within the process: a table of classes, a log of calls, the latest listener
 * of each interface and one worker thread acting as the UI thread. Method bodies run on the
 * calling thread, while actions given to RunOnUiThread are queued for the worker. Phone's own lock
 * covers its tables, log and queue, and PhoneInstance::Lock covers fields and methods. Tell builds
 * on the queue: it posts an action, then waits for the queue to empty.
 */
#include "framework/util/phone/phone_side.h"

#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Veltrane {

namespace {
std::atomic<Phone*> currentPhone = nullptr;  // also read by the phone's threads

void RunArgument(const PhoneCall& call) {
  // A null or absent argument converts to a null listener, and nothing runs.
  if (const auto runnable = call.Get<std::shared_ptr<PhoneListener>>(0)) runnable->Receive("run", {});
}
}  // namespace

std::mutex PhoneInstance::Lock;

PhoneMethod PhoneInstance::FindMethod(std::string_view name) const {
  // Methods live on the class alone, so an object defers to it. The result is copied out because
  // the lock is not recursive: a body run under it would deadlock on its first field access.
  const PhoneInstance& owner = Class ? *Class : *this;
  std::lock_guard guard(Lock);
  const auto found = owner.Methods.find(name);
  return found == owner.Methods.end() ? PhoneMethod() : found->second;
}

PhoneClassBuilder& PhoneClassBuilder::Add(std::string name, PhoneMethod body) {
  std::lock_guard guard(PhoneInstance::Lock);
  _type.Instance()->Methods[std::move(name)] = std::move(body);
  return *this;
}

Phone& Phone::Get() {
  if (Phone* phone = currentPhone) return *phone;
  return Engine::Loop::Current().Part<Phone>();
}

Phone::Phone() {
  // Must precede ProvideApplication, which creates objects through PhoneClass and so comes back to
  // Get() during construction. The thread starts last, when the built-in classes exist.
  currentPhone = this;
  ProvideApplication();
  _thread = std::thread([this] { Work(); });
}

Phone::~Phone() {
  {
    std::lock_guard guard(_lock);
    // Set under the lock so that the worker cannot miss the wake-up between testing its condition
    // and going to sleep.
    _ending = true;
  }
  _changed.notify_all();
  // Joined before the classes are emptied, since an action still running may use them.
  _thread.join();
  for (const auto& [name, type] : _classes) {  // break reference cycles
    type->Fields.clear();
    type->Methods.clear();
  }
  currentPhone = nullptr;
}

void Phone::ProvideApplication() {
  Provide("android.os.Build$VERSION").Field("SDK_INT", 30);
  Provide("android.content.ComponentCallbacks2").Field("TRIM_MEMORY_COMPLETE", 80);
  Provide("engine.Player").Method("runOnGameThread", [](const PhoneCall& call) {
    // The call is captured by value because the action may run after the caller has returned.
    Engine::Loop::RunOnMainThread([call] { RunArgument(call); });
  });
  const auto make = [this](const char* name) {
    Provide(name);
    return PhoneClass(name).New();
  };
  Provide("engine.Activity")
      .Field("player", make("engine.Player"))
      .Method("getApplication", make("android.app.Application"))
      .Method("getContentResolver", make("android.content.ContentResolver"))
      .Method("getPackageManager", make("android.content.pm.PackageManager"))
      .Method("moveTaskToBack", true)
      .Method("collectAppSources", nullptr)
      .Method("runOnUiThread", [this](const PhoneCall& call) { RunOnUiThread([call] { RunArgument(call); }); });
  // Added last because each class needs an instance of the other. The player class now holds an
  // activity, whose class holds a player, whose class is the first one again.
  Provide("engine.Player").Field("currentActivity", make("engine.Activity"));
  // Drops the "new" lines that the setup itself recorded, so the log starts empty.
  TakeCalls();
}

PhoneClassBuilder Phone::Provide(std::string_view name) {
  std::lock_guard guard(_lock);
  auto& type = _classes[std::string(name)];
  if (!type) type = std::make_shared<PhoneInstance>(PhoneInstance{std::string(name), {}, {}, {}});
  return PhoneClassBuilder(PhoneObject(type));
}

std::shared_ptr<PhoneInstance> Phone::FindClass(std::string_view name) const {
  std::lock_guard guard(_lock);
  const auto found = _classes.find(name);
  if (found == _classes.end()) throw PhoneError(Engine::Format("The phone has no class {0}", name));
  return found->second;
}

void Phone::Record(std::string line, const std::vector<PhoneValue>& arguments) {
  std::lock_guard guard(_lock);
  constexpr std::size_t kMostCalls = 4096;  // only tests drain the list
  // Dropping half at once keeps the costly shift rare: at 4096 lines the oldest 2048 go, and the
  // next 2048 additions need no erasing.
  if (_calls.size() == kMostCalls) _calls.erase(_calls.begin(), _calls.begin() + kMostCalls / 2);
  _calls.push_back(std::move(line));
  for (const PhoneValue& argument : arguments) {
    if (const auto listener = argument.Find<std::shared_ptr<PhoneListener>>())
      _listeners[(*listener)->Interface()] = *listener;
  }
}

std::vector<std::string> Phone::TakeCalls() {
  std::lock_guard guard(_lock);
  return std::exchange(_calls, {});
}

std::shared_ptr<PhoneListener> Phone::Listener(std::string_view interface) const {
  std::lock_guard guard(_lock);
  const auto found = _listeners.find(interface);
  return found == _listeners.end() ? nullptr : found->second;
}

void Phone::Tell(std::string_view interface, const std::string& method, const std::vector<PhoneValue>& arguments) {
  const auto listener = Listener(interface);
  if (!listener) throw std::logic_error(Engine::Format("Nobody listens to {0}", interface));
  std::exception_ptr failure;
  // Capturing by reference works because Settle returns only after this action has finished. Tell
  // must not be called on the UI thread, where it would wait for itself.
  RunOnUiThread([&] {
    try {
      listener->Receive(method, arguments);
    } catch (...) {
      failure = std::current_exception();
    }
  });
  Settle();
  if (failure) std::rethrow_exception(failure);
}

void Phone::RunOnUiThread(Engine::Action action) {
  {
    std::lock_guard guard(_lock);
    _work.push_back(std::move(action));
  }
  // Wakes all because the worker and callers of Settle wait on the same condition.
  _changed.notify_all();
}

void Phone::Settle() {
  std::unique_lock lock(_lock);
  _changed.wait(lock, [this] { return _work.empty(); });
}

void Phone::Work() {
  std::unique_lock lock(_lock);
  for (;;) {
    _changed.wait(lock, [this] { return _ending || !_work.empty(); });
    // Tested before the queue, so actions not yet started are abandoned at shutdown.
    if (_ending) return;
    Engine::Action action = std::move(_work.front());  // its place is kept until it is done
    // Unlocked so that the action can queue more work or call the phone.
    lock.unlock();
    try {
      action();
    } catch (...) {
      Engine::Console::Exception(std::current_exception());
    }
    action = nullptr;  // outside the lock: what it captured may call the phone
    lock.lock();
    _work.pop_front();
    _changed.notify_all();
  }
}

}  // namespace Veltrane
