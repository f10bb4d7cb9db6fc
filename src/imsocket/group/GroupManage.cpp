#include "group/Group.pb.h"
#include "imsocket/group/IGroup.h"

namespace velmora {

GroupManage::GroupManage() : IGroup(GROUP_CMD, {proto::group::CGroupInfo::descriptor()}, Unreadable::EMPTY) {
  notifies<GroupFileUploadContent>(FILE_NOTIFY, "CGroupFileUploadContent");
  notifies<GroupInviteNotify>(INVITE_NOTIFY, "CGroupInviteNotify");
  notifies<GroupAddMemberNotify>(GROUP_ADD_MEMBER_NOTIFY, "CGroupAddMemberNotify");
  notifies<GroupAddMemberAckNotify>(GROUP_ADD_MEMBER_ACK_NOTIFY, "CGroupAddMemberAckNotify");
  notifies<GroupJoinNotify>(GROUP_JOIN_NOTIFY, "CGroupJoinNotify");
  notifies<GroupJoinAckNotify>(GROUP_JOIN_ACK_NOTIFY, "CGroupJoinAckNotify");
  notifies<GroupMsgNotify>(GROUP_MSG_NOTIFY, "CGroupMsgContent");
  notifies<GroupInfoChangeNotify>(GROUP_CHANGE_NOTIFY, "CGroupInfoChangeNotify");
}

}  // namespace velmora
