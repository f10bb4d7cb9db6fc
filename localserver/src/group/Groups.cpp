/*
 * Keeps the merchants' groups in memory and answers the operations on their settings, members,
 * admission and talk. Most operations go through onGroup, which finds the group and checks the
 * caller's role first, so a handler that asks for MEMBER or more can rely on the caller's entry in
 * group.members. People enter through admit(), either as founder or by way of an offer that is
 * kept in offers_ under a random session. Joining, leaving and changes of role or settings reach
 * the other members through announce() and tell(), which read group.members at that moment.
 */
#include "localserver/group/Groups.h"

#include <QtCore/QDateTime>
#include <QtCore/QUuid>

#include "user/Profile.pb.h"

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::group;

namespace {

// Copies settings from a request to create a group or to change it. The first four fields keep
// their old value when the request leaves them out, so a client can change one of them alone;
// gauth is taken from the request each time.
template <class Request>
void takeSettings(CGroupGetInfoResp& info, const Request& request) {
  if (request.has_gname()) info.set_gname(request.gname());
  if (request.has_gboard()) info.set_gboard(request.gboard());
  if (request.has_gintrod()) info.set_gintrod(request.gintrod());
  if (request.has_gclass()) info.set_gclass(request.gclass());
  info.set_gauth(request.gauth());
}

// Returns the 16 raw bytes of a random UUID, not its text. The key may therefore hold unprintable
// bytes, and must be converted before it goes into a link.
std::string newSession() {
  return QUuid::createUuid().toRfc4122().toStdString();
}

}  // namespace

// The handlers that these four calls register capture `this`, and use server_ and groups_ when a
// request arrives.
Groups::Groups(World& world) : world_(world), server_(world.get<IMServer>()), service_(world, "group") {
  serveSettings();
  serveMembers();
  serveAdmission();
  serveTalk();
}

void Groups::serveSettings() {
  service_.on<CGroupCreateReq, CGroupCreateResp>("create", [this](Person& who, const auto& request, auto& reply) {
    // While a challenge is set, both its session and its answer must come back. Otherwise the
    // client gets the picture again, with a code that tells a wrong answer from one that was not
    // sent.
    if (challenge && (request.vcode_session() != challenge->session || request.vcode_ustring() != challenge->answer)) {
      reply.set_vcode_session(challenge->session);
      reply.set_vcode_pic(challenge->picture);
      return request.has_vcode_ustring() ? PB_RESP_CLIENT_VCODE_WRONG : PB_RESP_CLIENT_NEED_VCODE;
    }
    // This check comes before the reset, so a request without a name does not use up a challenge
    // that was answered correctly.
    if (request.gname().empty()) return PB_RESP_CLIENT_LACK_PARAM;
    challenge.reset();
    reply.set_gid(nextGid++);
    Group& group = groups_[reply.gid()];
    group.info.set_gid(reply.gid());
    group.info.set_guid(who.uid);
    takeSettings(group.info, request);
    // The founder is the only member now, and announce() leaves out the person who acts, so
    // creating a group notifies nobody.
    admit(group, who.uid, OWNER);
    return PB_RESP_SUCCESS;
  });
  onGroup<CGroupDisbandReq, Nothing>("disband", OWNER, [this](Group& group, quint64 by, auto& request, auto&) {
    // The members must be told first, since erasing the group destroys the list of them. `group`
    // is a dangling reference after the erase, which is why the gid comes from the request.
    announce(group, DISBANDED, by);
    return groups_.erase(request.gid());
  });
  // OUTSIDER as the least role lets anyone look up a group, for example before asking to join. The
  // reply therefore has selected fields only, without the board, while get_info gives members the
  // whole info.
  onGroup<CGroupFindReq, CGroupFindResp>("find", OUTSIDER, [](Group& group, quint64, auto&, auto& reply) {
    reply.set_gid(group.info.gid());
    reply.set_gname(group.info.gname());
    reply.set_guid(group.info.guid());
    reply.set_gintrod(group.info.gintrod());
    reply.set_gclass(group.info.gclass());
    reply.set_gauth(group.info.gauth());
    return true;
  });
  onGroup<CGroupGetInfoReq, CGroupGetInfoResp>("get_info", MEMBER, [](Group& group, quint64, auto&, auto& reply) {
    reply = group.info;
    return true;
  });
  onGroup<CGroupSetInfoReq, Nothing>("set_info", ADMIN, [this](Group& group, quint64 by, auto& request, auto&) {
    takeSettings(group.info, request);
    announce(group, SETTINGS_CHANGED, by);
    return true;
  });
  onGroup<CGroupSetSelfInfoReq, Nothing>("set_self_info", MEMBER, [](Group& group, quint64 by, auto& request, auto&) {
    // The remark belongs to the caller's own entry, and comes back only to him, in get_list.
    group.members[by].remark = request.gremark();
    return true;
  });
  service_.on<CGroupGetListReq, CGroupGetListResp>("get_list", [this](Person& who, const auto&, auto& reply) {
    for (const auto& [gid, group] : groups_) {
      // Skipping outsiders also protects the call of at() below, which throws for a uid that has
      // no entry.
      if (group.roleOf(who.uid) == OUTSIDER) continue;
      auto& entry = *reply.add_user_group_infos();
      entry.set_gid(gid);
      entry.set_gname(group.info.gname());
      entry.set_gremark(group.members.at(who.uid).remark);
      // Message ids count from 1, so the number of messages is also the id of the latest one, and
      // 0 means that there is none.
      entry.set_msgid(group.messages.size());
    }
    return PB_RESP_SUCCESS;
  });
  service_.on<CGroupGetGclassListReq, CGroupGetGclassListResp>(
      "get_gclass_list", [](Person&, const auto&, auto& reply) {
        for (const char* name : {"房产", "招聘", "二手车", "生活服务", "同事", "其他"}) reply.add_gclass(name);
        return PB_RESP_SUCCESS;
      });
}

void Groups::serveMembers() {
  onGroup<CGroupGetMembersReq, CGroupGetMembersResp>("get_members", MEMBER,
                                                     [](Group& group, quint64, auto& request, auto& reply) {
                                                       reply.set_gid(request.gid());
                                                       for (const auto& [uid, member] : group.members) {
                                                         auto& entry = *reply.add_group_member_infos();
                                                         entry.set_member_uid(uid);
                                                         entry.set_member_type(member.role);
                                                         entry.set_member_nick_name(member.nickName);
                                                       }
                                                       return true;
                                                     });
  onGroup<CGroupTransferReq, Nothing>("transfer", OWNER, [this](Group& group, quint64 by, auto& request, auto&) {
    // promote() fails for the owner himself and for outsiders. Testing it before the old owner
    // steps down ensures that a failed transfer leaves the group with its owner.
    if (!promote(group, by, request.to_uid(), OWNER)) return false;
    group.members[by].role = MEMBER;
    return true;
  });
  onGroup<CGroupAddAdminReq, Nothing>("add_admin", OWNER, [this](Group& group, quint64 by, auto& request, auto&) {
    return promote(group, by, request.add_admin_uid(), ADMIN);
  });
  onGroup<CGroupDeleteAdminReq, Nothing>("delete_admin", OWNER, [this](Group& group, quint64 by, auto& request, auto&) {
    // Taking the rank away is a promotion to MEMBER. Since promote() refuses the caller's own uid,
    // the owner cannot demote himself here.
    return promote(group, by, request.delete_admin_uid(), MEMBER);
  });
  onGroup<CGroupDeleteMemberReq, Nothing>(
      "delete_member", ADMIN, [this](Group& group, quint64 by, auto& request, auto&) {
        // The role must be strictly lower: an admin can remove plain members but no other admin,
        // and nobody can remove himself this way. An outsider passes the comparison, but remove()
        // then returns false.
        return group.roleOf(request.del_uid()) < group.roleOf(by) && remove(group, by, request.del_uid());
      });
  onGroup<CGroupExitReq, Nothing>("exit", MEMBER, [this](Group& group, quint64 by, auto&, auto&) {
    // The owner cannot leave, as the group would have no owner. He has to transfer or disband it.
    return group.roleOf(by) != OWNER && remove(group, by, by);
  });
  onGroup<CGroupGetCardReq, CGroupGetCardResp>("get_card", MEMBER,
                                               [](Group& group, quint64, auto& request, auto& reply) {
                                                 // Without this check, operator[] below would add the
                                                 // unknown uid to the group as a plain member.
                                                 if (group.roleOf(request.uid()) == OUTSIDER) return false;
                                                 reply.set_gid(request.gid());
                                                 reply.set_uid(request.uid());
                                                 reply.set_gnick_name(group.members[request.uid()].nickName);
                                                 reply.set_gcard(group.members[request.uid()].card);
                                                 return true;
                                               });
  onGroup<CGroupSetCardReq, Nothing>("set_card", MEMBER, [](Group& group, quint64 by, auto& request, auto&) {
    // Members may change their own card, and admins and the owner that of any member. The test for
    // outsiders again keeps operator[] from adding a member.
    if (group.roleOf(request.uid()) == OUTSIDER || (request.uid() != by && group.roleOf(by) < ADMIN)) return false;
    Member& member = group.members[request.uid()];
    if (request.has_gnick_name()) member.nickName = request.gnick_name();
    if (request.has_gcard()) member.card = request.gcard();
    return true;
  });
}

void Groups::serveAdmission() {
  onGroup<CGroupAddMemberReq, Nothing>("add_member", MEMBER, [this](Group& group, quint64 by, auto& request, auto&) {
    for (const quint64 uid : request.add_uid()) {
      // Unknown people and present members are skipped without an error, so one bad uid does not
      // stop the other invitations. It also ensures that admit() will find the person later.
      if (!world_.get<People>().find(uid) || group.roleOf(uid) != OUTSIDER) continue;
      CGroupAddMemberNotify notice;
      notice.set_gid(request.gid());
      notice.set_from_uid(by);
      // Each invited person gets a session of his own, so one answer does not use up the
      // invitation of another.
      notice.set_session(offer({request.gid(), by, uid}));
      server_.notify(uid, "group", "add_member_notify", notice);
    }
    return true;
  });
  // The caller is the invited person, who is not a member yet, hence OUTSIDER. In this request
  // to_uid is the one who invited him.
  onGroup<CGroupAddMemberAckReq, Nothing>("add_member_ack", OUTSIDER,
                                          [this](Group& group, quint64 by, auto& request, auto&) {
                                            // The offer is rebuilt from the request and the
                                            // caller, so the session works only for the person who
                                            // was invited, and for this group and inviter. It
                                            // works once, whether he accepts or refuses.
                                            if (!take(request.session(), {request.gid(), request.to_uid(), by}))
                                              return false;
                                            CGroupAddMemberAckNotify notice;
                                            notice.set_gid(request.gid());
                                            notice.set_from_uid(by);
                                            notice.set_to_uid(request.to_uid());
                                            notice.set_ack_val(request.ack_val());
                                            if (request.has_reject_reason())
                                              notice.set_reject_reason(request.reject_reason());
                                            server_.notify(request.to_uid(), "group", "add_member_ack_notify", notice);
                                            if (request.ack_val() == ACCEPTED) admit(group, by);
                                            return true;
                                          });
  onGroup<CGroupJoinReq, Nothing>("join", OUTSIDER, [this](Group& group, quint64 by, auto& request, auto&) {
    if (group.roleOf(by) != OUTSIDER) return false;
    CGroupJoinNotify notice;
    notice.set_gid(request.gid());
    notice.set_join_uid(by);
    notice.set_note(request.note());
    // The group's id in the place of `to` marks this offer as a request to join, and join_ack must
    // rebuild the same three values.
    notice.set_session(offer({request.gid(), by, request.gid()}));
    // All admins and the owner receive the same session. The first answer removes the offer, so a
    // later one from another admin fails.
    tell(group, ADMIN, by, "join_notify", notice);
    return true;
  });
  onGroup<CGroupJoinAckReq, Nothing>("join_ack", ADMIN, [this](Group& group, quint64, auto& request, auto&) {
    if (!take(request.session(), {request.gid(), request.to_uid(), request.gid()})) return false;
    CGroupJoinAckNotify notice;
    notice.set_gid(request.gid());
    notice.set_join_uid(request.to_uid());
    notice.set_ack_val(request.ack_val());
    if (request.has_reject_reason()) notice.set_reject_reason(request.reject_reason());
    server_.notify(request.to_uid(), "group", "join_ack_notify", notice);
    // If the applicant has become a member in the meantime, through a link for example, admit()
    // changes nothing.
    if (request.ack_val() == ACCEPTED) admit(group, request.to_uid());
    return true;
  });
  // The link ends with the key of an invitation, in hex. A user joins the group by sending this key back, as the
  // `session` of the operation "invite".
  onGroup<CGroupGenInviteUrlReq, CGroupGenInviteUrlResp>(
      "gen_invite_url", MEMBER, [this](Group&, quint64 by, auto& request, auto& reply) {
        const QByteArray session = QByteArray::fromStdString(offer({request.gid(), by, 0}));
        reply.set_content((world_.webAddress() + "/group/" + session.toHex()).toStdString());
        return true;
      });
  service_.on<CGroupInviteReq, CGroupInviteResp>("invite", [this](Person& who, const auto& request, auto& reply) {
    const auto link = offers_.find(request.session());
    // Only an offer whose `to` is 0 is a link, so the sessions of personal invitations and of
    // requests to join are refused here. The group may have been disbanded since, and operator[]
    // below would then create an empty one.
    if (link == offers_.end() || link->second.to || !groups_.contains(link->second.gid)) return PB_RESP_CLIENT_ERROR;
    Group& group = groups_[link->second.gid];
    CGroupInviteNotify notice;
    notice.set_gid(link->second.gid);
    notice.set_join_uid(who.uid);
    // The offer is read but not taken, so the link works for the next user as well. Its maker is
    // told each time it is used.
    server_.notify(link->second.from, "group", "invite_notify", notice);
    admit(group, who.uid);
    reply.set_code(0);
    reply.set_gname(group.info.gname());
    return PB_RESP_SUCCESS;
  });
}

void Groups::serveTalk() {
  onGroup<CGroupMsgContent, CGroupMsgSendResp>("msg_send", MEMBER,
                                               [this](Group& group, quint64 by, auto& request, auto& reply) {
                                                 // Only msg_data comes from the client; sender, time
                                                 // and id are set here. The message is appended
                                                 // before its id is read from the size, so the first
                                                 // one gets id 1.
                                                 CGroupMsgContent& message = group.messages.emplace_back();
                                                 message.set_from_uid(by);
                                                 message.set_gid(request.gid());
                                                 message.set_time(quint64(World::clock() / 1000));
                                                 message.set_msgid(group.messages.size());
                                                 message.set_msg_data(request.msg_data());
                                                 reply.set_msgid(message.msgid());
                                                 tell(group, MEMBER, by, "msg_notify", message);
                                                 return true;
                                               });
  onGroup<CGroupMsgAckReq, Nothing>("msg_ack", MEMBER, [](Group& group, quint64 by, auto& request, auto&) {
    quint64& last = group.members[by].acknowledged;
    // An acknowledgement that arrives late must not move the mark back: after 7, a 5 leaves it at
    // 7.
    last = std::max<quint64>(last, request.ack_msgid());
    return true;
  });
  // Returns the other members' messages after start_id, except those that were acknowledged.
  onGroup<CGroupGetOfflineMsgReq, CGroupGetOfflineMsgResp>(
      "get_offline_msg", MEMBER, [](Group& group, quint64 by, auto& request, auto& reply) {
        reply.set_gid(request.gid());
        // The later of the two marks counts: with start_id 3 and 5 acknowledged, the reply begins
        // after message 5.
        const quint64 known = std::max<quint64>(request.start_id(), group.members[by].acknowledged);
        for (const CGroupMsgContent& message : group.messages) {
          if (message.msgid() <= known || message.from_uid() == by) continue;
          auto& entry = *reply.add_msg_data();
          entry.set_msgid(message.msgid());
          entry.set_msg_time(message.time());
          entry.set_src_uid(message.from_uid());
          entry.set_msg_len(quint32(message.msg_data().size()));
          entry.set_msg_data(message.msg_data());
        }
        return true;
      });
  // The session is not stored, so each call returns a new one. The generic parameters let one
  // lambda serve both response types below.
  const auto handOutSession = [](Group&, quint64, auto&, auto& reply) {
    reply.set_session(newSession());
    return true;
  };
  onGroup<CGroupGetUploadSessionReq, CGroupGetUploadSessionResp>("get_upload_session", MEMBER, handOutSession);
  onGroup<CGroupGetDeleteSessionReq, CGroupGetDeleteSessionResp>("get_delete_session", MEMBER, handOutSession);
  // `file` is a copy, because the request is const and the sender's uid must be filled in. The
  // notice is not added to group.messages, so get_offline_msg does not return it.
  onGroup<CGroupFileUploadContent, Nothing>("file_upload", MEMBER, [this](Group& group, quint64 by, auto file, auto&) {
    file.set_uid(by);
    tell(group, MEMBER, by, "file_notify", file);
    return true;
  });
}

// The uid must belong to a known person, as the result of find() is used without a check. For
// somebody who is already a member, try_emplace inserts nothing, so his role and card stay and no
// notice goes out.
void Groups::admit(Group& group, quint64 uid, Role role) {
  const QString name = world_.get<People>().find(uid)->profile.value(user::USER_FIELD_NICK_NAME);
  if (!group.members.try_emplace(uid, Member{role, name.toStdString()}).second) return;
  // Earlier messages count as acknowledged, so a new member does not get them from
  // get_offline_msg.
  group.members[uid].acknowledged = group.messages.size();
  announce(group, JOINED, uid, uid);
}

bool Groups::remove(Group& group, quint64 by, quint64 uid) {
  if (group.roleOf(uid) == OUTSIDER) return false;
  // Announced before the entry is erased, so that a member whom somebody else removes is told as
  // well.
  announce(group, LEFT, by, uid);
  return group.members.erase(uid);
}

// Sets any role, higher or lower. It refuses the caller's own uid, and outsiders, whom operator[]
// would otherwise add.
bool Groups::promote(Group& group, quint64 by, quint64 uid, Role role) {
  if (uid == by || group.roleOf(uid) == OUTSIDER) return false;
  group.members[uid].role = role;
  announce(group, ROLE_CHANGED, by, uid);
  return true;
}

std::string Groups::offer(const Offer& offer) {
  return offers_.emplace(newSession(), offer).first->first;
}

bool Groups::take(const std::string& session, const Offer& offer) {
  // The order matters: the erase runs only when the key exists and the offer matches, so a wrong
  // answer leaves the offer open for the right person.
  return offers_.contains(session) && offers_.at(session) == offer && offers_.erase(session);
}

void Groups::tell(const Group& group, Role least, quint64 except, const char* subCmd,
                  const google::protobuf::Message& notice) {
  // Roles are compared by their numbers, so the order of the values in Role decides who is told.
  for (const auto& [uid, member] : group.members)
    if (uid != except && member.role >= least) server_.notify(uid, "group", subCmd, notice);
}

void Groups::announce(const Group& group, Change change, quint64 by, quint64 to) {
  CGroupInfoChangeNotify notice;
  notice.set_gid(group.info.gid());
  notice.set_type(change);
  notice.set_from_uid(by);
  // Without a person concerned, as for new settings or a disbanded group, to_uid stays unset.
  if (to) notice.set_to_uid(to);
  tell(group, MEMBER, by, "change_notify", notice);
}

const World::Member<Groups> groups;

}  // namespace localserver
