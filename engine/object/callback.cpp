#include "engine/object/callback.h"

namespace Engine::Detail {

namespace {

struct KeptClosure {
  KeptClosure() = default;
  KeptClosure(const KeptClosure&) = delete;
  ~KeptClosure() {
    if (Destroy) Destroy(Closure);
  }

  void* Closure = nullptr;
  void (*Destroy)(void*) = nullptr;
  Life Owner;
  bool IsAlive = true;  // the life of a closure that has no owner
};

/// Room for a closure of up to that size, or on the heap for a larger one.
template <std::size_t Size>
struct ClosureRoom {
  ClosureRoom() {}  // leaves the bytes as they are

  alignas(std::max_align_t) std::byte Bytes[Size];
  std::unique_ptr<std::byte[]> Spill;
  KeptClosure Kept;  // last, to be destroyed first
};

template <std::size_t Size>
std::shared_ptr<KeptClosure> MakeRoom(std::size_t size) {
  auto room = std::make_shared<ClosureRoom<Size>>();
  if (size > Size) room->Spill.reset(new std::byte[size]);
  KeptClosure* kept = &room->Kept;
  kept->Closure = size > Size ? room->Spill.get() : room->Bytes;
  return {std::move(room), kept};
}

}  // namespace

CallbackTarget::CallbackTarget(const CallbackTarget&) noexcept = default;
CallbackTarget& CallbackTarget::operator=(const CallbackTarget&) noexcept = default;
CallbackTarget& CallbackTarget::operator=(CallbackTarget&&) noexcept = default;
CallbackTarget::~CallbackTarget() = default;

void CallbackTarget::Bind(void* self, const Object* identity) {
  if (!identity) throw std::invalid_argument("A callback's target must be an Engine::Object");
  Self = self;
  Alive = identity->Alive();
}

void CallbackTarget::Keep(void* closure, std::size_t size, void (*move)(void*, void*), void (*destroy)(void*),
                          const Life* owner) {
  auto kept = size <= 32 ? MakeRoom<32>(size) : MakeRoom<128>(size);
  move(kept->Closure, closure);
  kept->Destroy = destroy;
  Self = kept->Closure;
  kept->Owner = owner ? *owner : nullptr;
  const bool* flag = owner ? owner->get() : &kept->IsAlive;
  Alive = Life(std::move(kept), flag);  // owns the closure, reads the flag
}

void CallbackTarget::Keep(void (*function)()) {
  static constexpr bool kIsAlive = true;
  Self = reinterpret_cast<void*>(function);
  Alive = Life(Life(), &kIsAlive);
}

}  // namespace Engine::Detail
