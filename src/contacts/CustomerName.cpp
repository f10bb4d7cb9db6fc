/*
 * Tries the possible names in order of preference and takes the first real one.
 */
#include "contacts/CustomerName.h"

namespace velmora {

QString customerName(const UserInfo& user, const QString& uid, const QString& called) {
  const auto contact = user.friendData.value(user.friendMap.value(uid, -1));
  const auto profile = user.friendTempInfo.find([&](const SimpleFriend& one) { return one.uid == uid; });
  for (const QString& name :
       {contact ? contact->showName.value() : QString(), called, profile ? profile->showName() : QString()})
    if (!name.isEmpty() && name != uid && name != NAMELESS) return name;
  // With no real name, a `called` equal to NAMELESS is returned as it is, an empty one gives the
  // uid.
  return called.isEmpty() ? uid : called;
}

}  // namespace velmora
