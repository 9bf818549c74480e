#pragma once

#include "framework/extras/delegate_list.h"
#include "framework/extras/network/network_contracts.h"

namespace Veltrane {

class INetworkClientFactoryDelegate {
 public:
  virtual ~INetworkClientFactoryDelegate() = default;
  virtual void OnClientCreated(INetworkClient& client) = 0;
};

class INetworkClientFactory {
 public:
  virtual ~INetworkClientFactory() = default;
  virtual std::shared_ptr<INetworkClient> Create() = 0;
  virtual void AddDelegate(INetworkClientFactoryDelegate* delegate) = 0;
};

class INetworkServerFactoryDelegate {
 public:
  virtual ~INetworkServerFactoryDelegate() = default;
  virtual void OnServerCreated(INetworkServer& server) = 0;
};

class INetworkServerFactory {
 public:
  virtual ~INetworkServerFactory() = default;
  virtual std::shared_ptr<INetworkServer> Create() = 0;
  virtual void AddDelegate(INetworkServerFactoryDelegate* delegate) = 0;
};

/// Creates a T with DoCreate and shows it to the delegates before the caller gets it.
template <class T, class Factory, class Delegate, auto OnCreated>
class BaseNetworkFactory : public Engine::Object, public Factory {
 public:
  decltype(std::declval<Factory&>().Create()) Create() override {
    const std::shared_ptr<T> product = DoCreate();
    _delegates.Notify(OnCreated, *product);
    return product;
  }
  void AddDelegate(Delegate* delegate) override { _delegates.Add(delegate); }

 protected:
  virtual std::shared_ptr<T> DoCreate() = 0;

 private:
  DelegateList<Delegate> _delegates;
};

template <class T>
using BaseNetworkClientFactory = BaseNetworkFactory<T, INetworkClientFactory, INetworkClientFactoryDelegate,
                                                    &INetworkClientFactoryDelegate::OnClientCreated>;
template <class T>
using BaseNetworkServerFactory = BaseNetworkFactory<T, INetworkServerFactory, INetworkServerFactoryDelegate,
                                                    &INetworkServerFactoryDelegate::OnServerCreated>;

}  // namespace Veltrane
