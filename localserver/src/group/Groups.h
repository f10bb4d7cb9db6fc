#pragma once

#include "group/Group.pb.h"
#include "localserver/Ids.h"
#include "localserver/line/MerchantOperations.h"

namespace localserver {

// Serves the "group" service: merchants form groups, let each other in, and send messages to all members.
class Groups {
 public:
  enum Role : quint32 { OUTSIDER, MEMBER, ADMIN, OWNER };  // values of member_type
  enum Change : quint32 { JOINED = 1, LEFT, ROLE_CHANGED, SETTINGS_CHANGED, DISBANDED };
  static constexpr quint32 ACCEPTED = 1;  // value of ack_val; any other refuses

  // A picture whose text a client must send to create the next group.
  struct Challenge {
    std::string session, picture, answer;
  };

  explicit Groups(World& world);

  std::optional<Challenge> challenge;
  quint64 nextGid = ids::GROUPS.first;

 private:
  struct Member {
    Role role = MEMBER;
    std::string nickName = {}, card = {}, remark = {};
    // Id of the last message that the member's client has acknowledged, or that was sent before the member joined.
    quint64 acknowledged = 0;
  };
  struct Group {
    velmora::proto::group::CGroupGetInfoResp info;
    std::map<quint64, Member> members;
    std::vector<velmora::proto::group::CGroupMsgContent> messages;  // their ids count from 1

    Role roleOf(quint64 uid) const { return members.contains(uid) ? members.at(uid).role : OUTSIDER; }
  };
  // An invitation to a group, or a request to join it. An answer removes it, but a link stays valid. `to` is:
  // - for an invitation, the invited person; 0 for a link that anybody may use
  // - for a request, the group's id
  struct Offer {
    quint64 gid, from, to;
    bool operator==(const Offer&) const = default;
  };

  // Serves an operation on the group that the request names, for users who have at least this role in it.
  template <class Request, class Response, class Handler>
  void onGroup(const char* subCmd, Role least, Handler handler) {
    service_.on<Request, Response>(subCmd, [=, this](Person& who, const Request& request, Response& reply) -> quint32 {
      const auto group = groups_.find(request.gid());
      if (group == groups_.end()) return velmora::proto::PB_RESP_CLIENT_ERROR;
      if (group->second.roleOf(who.uid) < least) return velmora::proto::PB_RESP_CLIENT_OP_NOT_PERMIT;
      return done(handler(group->second, who.uid, request, reply));
    });
  }
  void serveSettings();
  void serveMembers();
  void serveAdmission();
  void serveTalk();

  void admit(Group& group, quint64 uid, Role role = MEMBER);
  bool remove(Group& group, quint64 by, quint64 uid);
  bool promote(Group& group, quint64 by, quint64 uid, Role role);
  // Stores an offer, and returns a new session: the key with which a client accepts or refuses the offer.
  std::string offer(const Offer& offer);
  // Whether `session` is the key of this offer. If it is, removes the offer.
  bool take(const std::string& session, const Offer& offer);
  void tell(const Group& group, Role least, quint64 except, const char* subCmd,
            const google::protobuf::Message& notice);
  void announce(const Group& group, Change change, quint64 by, quint64 to = 0);

  World& world_;
  IMServer& server_;
  MerchantOperations service_;
  std::map<quint64, Group> groups_;
  std::map<std::string, Offer> offers_;  // by session
};

}  // namespace localserver
