#include "imsocket/friend/FriendUtil.h"
#include "imsocket/friend/IFriend.h"

namespace velmora {

// The server's "change_notify" about changed friend lists is ignored: the next login loads the changed lists.
FriendManage::FriendManage()
    : IFriend(CMD, {proto::friends::CFriendAddReq::descriptor(), proto::friends::CFriendInfo::descriptor()},
              Unreadable::FAILS) {
  notifies<FriendAddNotify>(FRIEND_ADD_NOTIFY, "CFriendAddNotifyReq", FRIEND_ADD_NOTIFY, limits::NOTICE_BYTES);
  notifies<FriendAddAckNotify>(FRIEND_ADD_ACK_NOTIFY, "CFriendAddAckNotifyReq", FRIEND_ADD_ACK_NOTIFY,
                               limits::NOTICE_BYTES);
}

}  // namespace velmora
