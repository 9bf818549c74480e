/*
 * Hands the friends client, the real service and the empty one to BindService. Unless the settings
 * ask for the empty one, it also binds the descriptors of the two list-full errors.
 */
#include "framework/social/friends/friends_extension_installer.h"

#include "QV/Rpc/Friends/errors.pb.h"
#include "framework/social/friends/empty_friends_service.h"
#include "framework/social/friends/friends_service.h"

namespace Veltrane {

void FriendsExtensionInstaller::InstallBindings(IBindingContainer& container) {
  BindService<FriendsServiceClient, FriendsService, EmptyFriendsService>(container);
  // FriendsService::ThrowException is what looks for these two errors, and the empty service has
  // no use for them.
  if (Settings.UseEmpty) return;
  BindGrpcDescriptor(container, FriendsRpc::InvitationsListIsFullError::descriptor());
  BindGrpcDescriptor(container, FriendsRpc::FriendsListIsFullError::descriptor());
}

}  // namespace Veltrane
