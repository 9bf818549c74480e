#include "framework/backend/login_installer.h"

#include "framework/backend/linking/empty_linking_service.h"
#include "framework/backend/linking/linking_errors_tracker.h"
#include "framework/backend/linking/linking_service.h"
#include "framework/backend/linking/user_directory.h"
#include "framework/backend/login/base_login_service.h"
#include "framework/backend/login/server/errors_tracker.h"
#include "framework/backend/login/server/login_service.h"
#include "framework/backend/rpc/grpc_bindings.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void LoginInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("timeout", &SettingsData::Timeout)
      .Field("autoupdateFriendsPhotoSize", &SettingsData::AutoupdateFriendsPhotoSize)
      .Field("maxSecurityTokenErrorRetries", &SettingsData::MaxSecurityTokenErrorRetries)
      .Field("userMappingsBlock", &SettingsData::UserMappingsBlock);
}

void LoginInstaller::InstallBindings(IBindingContainer& container) {
  Settings.UseEmpty ? InstallLocalLogin(container) : InstallBackendLogin(container);
  Bind<ILoginService>(container).ToLookup<ILoginServiceInternal>();

  Bind<UserService>(container).ToSingle<UserService>();
  Bind<IUserServiceInternal>(container).ToLookup<UserService>();
  Bind<IUserService>(container).ToLookup<IUserServiceInternal>();
  Bind<IDisposable>(container).ToLookup<UserService>();

  BindGrpcClient<UserServiceClient>(container);
  BindGrpcClient<LegalAgreementServiceClient>(container);
}

void LoginInstaller::InstallLocalLogin(IBindingContainer& container) const {
  Bind<EmptyLoginService>(container).ToSingle<EmptyLoginService>();
  BindDefault<ILoginServiceInternal>(container).ToLookup<EmptyLoginService>();
  Connect<EmptyLoginService>(container, &EmptyLoginService::AddErrorListener);
  BindDefault<ILinkingService>(container).ToSingle<EmptyLinkingService>();
}

void LoginInstaller::InstallBackendLogin(IBindingContainer& container) const {
  Bind<LoginService>(container).ToSingle<LoginService>(
      [settings = Settings](IResolutionContainer&, LoginService& login) {
        login.SecurityTokenErrorRetries = static_cast<int>(settings.MaxSecurityTokenErrorRetries);
        login.Timeout = settings.Timeout;
      });
  Bind<ILoginServiceInternal>(container).ToLookup<LoginService>();
  Bind<IDisposable>(container).ToLookup<LoginService>();
  Bind<LoginErrorsTracker>(container).ToSingle<LoginErrorsTracker>();
  Bind<ILoginErrorListener>(container).ToLookup<LoginErrorsTracker>();
  Connect<LoginService>(container, &LoginService::AddErrorListener);
  Connect<LoginService>(container, &LoginService::AddDataListener);
  Connect<LoginService>(container, &LoginService::AddUserListener);
  Connect<LoginService>(container, &LoginService::AddRequestListener);

  Bind<UserDirectory>(container).ToSingle<UserDirectory>(
      [block = Settings.UserMappingsBlock](IResolutionContainer&, UserDirectory& users) {
        users.UserMappingsBlock = block;
      });
  Bind<LinkingService>(container).ToSingle<LinkingService>(
      [settings = Settings](IResolutionContainer& services, LinkingService& linking) {
        linking.AutoUpdateFriendsPhotosSize = settings.AutoupdateFriendsPhotoSize;
        for (ILink* link : ResolveList<ILink>(services)) linking.AddLink(link);
        for (ILinkingRule* rule : ResolveList<ILinkingRule>(services)) linking.AddLinkingRule(rule);
      });
  Bind<ILinkingService>(container).ToLookup<LinkingService>();
  Bind<ILoginUserListener>(container).ToLookup<LinkingService>();
  Bind<IDisposable>(container).ToLookup<LinkingService>();
  Bind<LinkingErrorsTracker>(container).ToSingle<LinkingErrorsTracker>();
  Bind<ILinkingErrorListener>(container).ToLookup<LinkingErrorsTracker>();
  Connect<LinkingService>(container, &LinkingService::AddStateListener);
  Connect<LinkingService>(container, &LinkingService::AddErrorListener);
}

}  // namespace Veltrane
