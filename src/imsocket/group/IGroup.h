#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/group/GroupItems.h"
#include "imsocket/group/MemberItems.h"
#include "imsocket/group/TalkItems.h"

namespace velmora {

// The "group" service: chat groups. No screen uses it yet. It also handles the notifications of the "multi" service,
// which have the same format.
class IGroup : public Service {
 public:
  // Events for addListener(). The content is empty if the notification does not decode.
  static constexpr char FILE_NOTIFY[] = "file_notify";                            // content: GroupFileUploadContent
  static constexpr char INVITE_NOTIFY[] = "invite_notify";                        // content: GroupInviteNotify
  static constexpr char GROUP_ADD_MEMBER_NOTIFY[] = "add_member_notify";          // content: GroupAddMemberNotify
  static constexpr char GROUP_ADD_MEMBER_ACK_NOTIFY[] = "add_member_ack_notify";  // content: GroupAddMemberAckNotify
  static constexpr char GROUP_JOIN_NOTIFY[] = "join_notify";                      // content: GroupJoinNotify
  static constexpr char GROUP_JOIN_ACK_NOTIFY[] = "join_ack_notify";              // content: GroupJoinAckNotify
  static constexpr char GROUP_MSG_NOTIFY[] = "msg_notify";                        // content: GroupMsgNotify
  static constexpr char GROUP_CHANGE_NOTIFY[] = "change_notify";                  // content: GroupInfoChangeNotify

  Operation<GroupCreateReq, GroupCreateResp> create{this, "create", "CGroupCreateReq", "CGroupCreateResp"};
  Operation<GroupTransferReq, GroupTransferResp> transfer{this, "transfer", "CGroupTransferReq", "CGroupTransferResp"};
  Operation<GroupDisbandReq, GroupDisbandResp> disband{this, "disband", "CGroupDisbandReq", "CGroupDisbandResp"};
  Operation<GroupFindReq, GroupFindResp> find{this, "find", "CGroupFindReq", "CGroupFindResp"};
  Operation<GroupGetListReq, GroupGetListResp> getList{this, "get_list", "CGroupGetListReq", "CGroupGetListResp"};
  Operation<GroupGetInfoReq, GroupGetInfoResp> getInfo{this, "get_info", "CGroupGetInfoReq", "CGroupGetInfoResp"};
  Operation<GroupSetInfoReq, GroupSetInfoResp> setInfo{this, "set_info", "CGroupSetInfoReq", "CGroupSetInfoResp"};
  Operation<GroupSetSelfInfoReq, GroupSetSelfInfoResp> setSelfInfo{this, "set_self_info", "CGroupSetSelfInfoReq",
                                                                   "CGroupSetSelfInfoResp"};
  Operation<GroupGetGClassListReq, GroupGetGclassListResp> getGClassList{
      this, "get_gclass_list", "CGroupGetGclassListReq", "CGroupGetGclassListResp"};

  // Members
  Operation<GroupGetMembersReq, GroupGetMembersResp> getMembers{this, "get_members", "CGroupGetMembersReq",
                                                                "CGroupGetMembersResp"};
  Operation<GroupAdminReq, GroupAddAdminResp> addAdminGroup{this, "add_admin", "CGroupAddAdminReq",
                                                            "CGroupAddAdminResp"};
  Operation<GroupDeleteAdminReq, GroupDeleteAdminResp> deleteAdminGroup{this, "delete_admin", "CGroupDeleteAdminReq",
                                                                        "CGroupDeleteAdminResp"};
  Operation<GroupGetCardReq, GroupGetCardResp> getCard{this, "get_card", "CGroupGetCardReq", "CGroupGetCardResp"};
  Operation<GroupSetCardReq, GroupSetCardResp> setCard{this, "set_card", "CGroupSetCardReq", "CGroupSetCardResp"};
  Operation<GroupAddMemberReq, GroupAddMemberResp> addMember{this, "add_member", "CGroupAddMemberReq",
                                                             "CGroupAddMemberResp"};
  Operation<GroupAddMemberAckReq, GroupAddMemberAckResp> addMemberAck{this, "add_member_ack", "CGroupAddMemberAckReq",
                                                                      "CGroupAddMemberAckResp"};
  Operation<GroupDeleteMemberReq, GroupDeleteMemberResp> deleteMember{this, "delete_member", "CGroupDeleteMemberReq",
                                                                      "CGroupDeleteMemberResp"};
  Operation<GroupJoinReq, GroupJoinResp> join{this, "join", "CGroupJoinReq", "CGroupJoinResp"};
  Operation<GroupJoinAckReq, GroupJoinAckResp> joinAck{this, "join_ack", "CGroupJoinAckReq", "CGroupJoinAckResp"};
  Operation<GroupExitReq, GroupExitResp> exit{this, "exit", "CGroupExitReq", "CGroupExitResp"};
  Operation<GroupGenInviteUrlReq, GroupGenInviteUrlResp> groupGenInviteUrl{
      this, "gen_invite_url", "CGroupGenInviteUrlReq", "CGroupGenInviteUrlResp"};
  Unserved<GroupCheckUrlAndGetInfoReq> checkUrlAndGetInfo;
  Operation<GroupInviteReq, GroupInviteResp> invite{this, "invite", "CGroupInviteReq", "CGroupInviteResp"};

  // Messages and files
  Operation<GroupMsgSendReq, GroupMsgSendResp> sendMsg{this, "msg_send", "CGroupMsgContent", "CGroupMsgSendResp"};
  Operation<GroupMsgAckReq, GroupMsgAckResp> msgAck{this, "msg_ack", "CGroupMsgAckReq", "CGroupMsgAckResp"};
  Operation<GroupGetOfflineMsgReq, GroupGetOfflineMsgResp> getOfflineMsg{
      this, "get_offline_msg", "CGroupGetOfflineMsgReq", "CGroupGetOfflineMsgResp"};
  Operation<GroupGetUploadSessionReq, GroupGetUploadSessionResp> getUploadSession{
      this, "get_upload_session", "CGroupGetUploadSessionReq", "CGroupGetUploadSessionResp"};
  Operation<GroupGetDeleteSessionReq, GroupGetDeleteSessionResp> getDeleteSession{
      this, "get_delete_session", "CGroupGetDeleteSessionReq", "CGroupGetDeleteSessionResp"};
  Operation<GroupFileUploadReq> fileUpload{this, "file_upload", "CGroupFileUploadContent"};

  // Chats of several people who have not created a group
  Unserved<MultiCreateReq> multiCreate;
  Unserved<QString, QString> multiAddMember;
  Unserved<MultiExitReq> multiExit;
  Unserved<MultiGetMemberReq> multiGetMembers;
  Unserved<MultiSetInfoReq> multiSetInfo;
  Unserved<MultiSendMsgReq> multiSendMsg;
  Unserved<MultiMsgAckReq> multiMsgAck;
  Unserved<MultiGetOffLineMsgReq> multiGetOffLineMsg;

 protected:
  using Service::Service;
};

class GroupManage : public IGroup {
 public:
  static constexpr char GROUP_CMD[] = "group";
  static constexpr char MULTI_CMD[] = "multi";

  GroupManage();
};

}  // namespace velmora
