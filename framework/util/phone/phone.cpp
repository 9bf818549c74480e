/*
 * Carries calls, field access and construction from the program to the phone's side. A handle
 * resolves its instance, has Phone record the call, then runs the method body found on the class.
 * Arguments and results travel as PhoneValue, whose text form also supplies the recorded lines and
 * the error messages. A class must have been provided before a PhoneClass is made for it.
 */
#include "framework/util/phone/phone.h"

#include "engine/object/text.h"
#include "framework/util/phone/phone_side.h"

namespace Veltrane {

namespace {

std::string Join(const std::vector<PhoneValue>& values) {
  std::string text;
  // The separator test works because an empty string renders as '' and so leaves the text
  // non-empty: the values "" and 5 give "'', 5".
  for (const PhoneValue& value : values) text += (text.empty() ? "" : ", ") + value.ToString();
  return text;
}

class Runnable final : public PhoneListener {
 public:
  explicit Runnable(Engine::Action action) : PhoneListener("java.lang.Runnable"), _action(std::move(action)) {
    Answer("run", &Runnable::Run);
  }

 private:
  void Run() { _action(); }
  Engine::Action _action;
};

}  // namespace

std::string PhoneValue::ToString() const {
  struct Writer {
    std::string operator()(std::monostate) const { return "none"; }
    std::string operator()(bool value) const { return value ? "true" : "false"; }
    std::string operator()(std::int64_t value) const { return Engine::ToText(value); }
    std::string operator()(double value) const { return Engine::ToText(value); }
    std::string operator()(const std::string& value) const { return "'" + value + "'"; }
    std::string operator()(const std::vector<std::string>& values) const {
      // Each element becomes a PhoneValue again so that it gets its own quotes.
      return "[" + Join(std::vector<PhoneValue>(values.begin(), values.end())) + "]";
    }
    std::string operator()(const std::shared_ptr<PhoneInstance>& value) const { return "<" + value->ClassName + ">"; }
    std::string operator()(const std::shared_ptr<PhoneListener>& value) const { return "<" + value->Interface() + ">"; }
  };
  return std::visit(Writer(), _value);
}

void PhoneValue::Mismatch(std::string_view expected) const {
  throw PhoneError(Engine::Format("The phone's side has {0} where {1} is expected", ToString(), expected));
}

const std::shared_ptr<PhoneInstance>& PhoneObject::Instance() const {
  if (!_instance) throw std::logic_error("There is no such object on the phone's side");
  return _instance;
}

PhoneValue PhoneObject::Invoke(std::string_view method, std::vector<PhoneValue> arguments, bool wantsResult) const {
  const std::shared_ptr<PhoneInstance> target = Instance();  // the call may release this handle
  // Recorded before the lookup, so a call to an undefined method is listed too, and a listener
  // among the arguments is already registered when the body runs.
  Phone::Get().Record(Engine::Format("{0}.{1}({2})", target->ClassName, method, Join(arguments)), arguments);
  // This is a copy, so the body may redefine its own method while it runs.
  const PhoneMethod body = target->FindMethod(method);
  if (body) return body({std::string(method), PhoneObject(target), std::move(arguments)});
  if (wantsResult)
    throw PhoneError(Engine::Format("{0} has no method {1} that gives something", target->ClassName, method));
  return {};
}

PhoneValue PhoneObject::Read(std::string_view field) const {
  const PhoneInstance* target = Instance().get();
  std::lock_guard guard(PhoneInstance::Lock);
  // The object's own field hides that of its class. With 30 on the class, an object reads 30 until
  // it sets 5; the class still reads 30.
  for (const PhoneInstance* owner = target; owner; owner = owner->Class.get()) {
    if (const auto found = owner->Fields.find(field); found != owner->Fields.end()) return found->second;
  }
  throw PhoneError(Engine::Format("{0} has no field {1}", target->ClassName, field));
}

void PhoneObject::Set(std::string_view field, PhoneValue value) const {
  PhoneInstance& target = *Instance();
  std::lock_guard guard(PhoneInstance::Lock);
  std::swap(target.Fields[std::string(field)], value);  // the old value is destroyed after unlocking
}

PhoneClass::PhoneClass(std::string_view name) : PhoneObject(Phone::Get().FindClass(name)) {}

PhoneObject PhoneClass::Make(std::vector<PhoneValue> arguments) const {
  const auto instance = std::make_shared<PhoneInstance>();
  instance->Class = Instance();
  instance->ClassName = instance->Class->ClassName;
  Phone::Get().Record(Engine::Format("new {0}({1})", instance->ClassName, Join(arguments)), arguments);
  const PhoneObject made(instance);
  // A constructor is optional and its result is ignored. It receives the same instance that is
  // returned, so fields it sets on Self are visible to the caller.
  if (const PhoneMethod constructor = instance->FindMethod("new")) constructor({"new", made, std::move(arguments)});
  return made;
}

void PhoneListener::Receive(std::string_view method, const std::vector<PhoneValue>& arguments) {
  // The handler takes its own copy of the arguments, which it pads or cuts to its parameter count.
  if (const auto found = _answers.find(method); found != _answers.end()) found->second(arguments);
}

std::shared_ptr<PhoneListener> MakeRunnable(Engine::Action action) {
  return std::make_shared<Runnable>(std::move(action));
}

}  // namespace Veltrane
