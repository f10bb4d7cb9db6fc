#pragma once

#include "contacts/FriendTempInfoManager.h"

namespace velmora {

// The contact with whom a chat can open. Somebody who is not known yet is asked of the server, and joins the strangers.
void findSeller(FriendTempInfoManager& people, const QString& uid, const Reply<std::shared_ptr<Friend>>& reply);

}  // namespace velmora
