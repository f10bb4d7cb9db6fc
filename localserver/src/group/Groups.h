#pragma once

#include "group/Group.pb.h"
#include "localserver/Ids.h"
#include "localserver/line/MerchantOperations.h"

namespace localserver {

// The "group" service: merchants form groups, let each other in, and talk.
class Groups {
 public:
  enum Role : quint32 { OUTSIDER, MEMBER, ADMIN, OWNER };  // the member_type
  enum Change : quint32 { JOINED = 1, LEFT, ROLE_CHANGED, SETTINGS_CHANGED, DISBANDED };
  static constexpr quint32 ACCEPTED = 1;  // the ack_val; any other refuses

  // A picture that must be read before the next group is made.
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
    quint64 acknowledged = 0;  // the last message that has arrived
  };
  struct Group {
    velmora::proto::group::CGroupGetInfoResp info;
    std::map<quint64, Member> members;
    std::vector<velmora::proto::group::CGroupMsgContent> messages;  // their ids count from 1

    Role roleOf(quint64 uid) const { return members.contains(uid) ? members.at(uid).role : OUTSIDER; }
  };
  // Somebody's way into a group, yet to be answered: to a person, to the group itself, or by a link to nobody (0).
  struct Offer {
    quint64 gid, from, to;
    bool operator==(const Offer&) const = default;
  };

  // An operation on the group that the request names, for those who have at least this role in it.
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
  // Gives its session.
  std::string offer(const Offer& offer);
  // Whether this session stood for that offer. It does no longer.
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
