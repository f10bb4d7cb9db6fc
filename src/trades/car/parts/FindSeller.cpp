/*
 * Refuses when offline, even for a known contact; otherwise replies from `people`, if necessary
 * after a query, whose result is looked up in `people` again instead of being taken from the
 * callback's argument.
 */
#include "car/parts/FindSeller.h"

#include "model/UserInfo.h"

namespace velmora {

void findSeller(FriendTempInfoManager& people, const QString& uid, const Reply<std::shared_ptr<Friend>>& reply) {
  if (!UserInfo::isOnline) return reply(Failure{ResultCode::FAIL_OFFLINE});
  if (const auto seller = people.contactOf(uid)) return reply(seller);
  people.queryUserTempInfo({uid}, people.bound([&people, uid, reply](const FriendTempInfoManager::People&) {
    const auto seller = people.contactOf(uid);
    seller ? reply(seller) : reply(Failure{ResultCode::FAIL_SERVER_DATA});
  }));
}

}  // namespace velmora
