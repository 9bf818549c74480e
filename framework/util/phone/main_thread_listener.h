#pragma once

#include "engine/frame/loop.h"
#include "engine/object/callback.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

/// A listener whose handlers run on the main thread, at the start of the next frame.
///
///   const auto listener = std::make_shared<MainThreadListener>("com.example.ResultListener");
///   listener->On<int>("onResult", Method<&Shop::OnResult>(this));
class MainThreadListener final : public PhoneListener {
 public:
  using PhoneListener::PhoneListener;

  /// Call before passing the listener to the phone. Arguments are copied, since they cross threads.
  template <class... Arguments, class Handler>
  void On(std::string method, Handler handler) {
    const auto post = [callback = Engine::Callback<void(Arguments...)>(std::move(handler))](Arguments... arguments) {
      Engine::Loop::RunOnMainThread([callback, arguments...] { callback(arguments...); });
    };
    AnswerWith(std::move(method), std::function<void(Arguments...)>(post));
  }
};

}  // namespace Veltrane
