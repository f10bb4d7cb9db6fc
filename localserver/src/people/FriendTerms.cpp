#include "friend/Friend.pb.h"
#include "localserver/calls/Terms.h"
#include "localserver/chat/ChatServer.h"

namespace localserver {
namespace {

using velmora::proto::friends::CFriendAddAckReq;

constexpr quint32 NO_TEAM = quint32(-1);
enum : quint32 { REFUSED = 0, ACCEPTED = 1, ADDED_TOO = 2 };

// Returns what is wrong with the answer to a friend request; empty if nothing is. Only REFUSED has a reason. Only
// ADDED_TOO names a team: the group of friends to which the asker is added.
QString fitsAnswer(const Asked& asked) {
  CFriendAddAckReq answer;
  answer.ParseFromString(asked.call.body.toStdString());
  if (answer.has_reject_reason() != (answer.ack_val() == REFUSED)) return "a reason goes with a refusal alone";
  return answer.tid() == (answer.ack_val() == ADDED_TOO ? 1 : NO_TEAM) ? "" : "the team does not fit the answer";
}

struct FriendTerms {
  explicit FriendTerms(World& world) {
    const Judge aTest = anything();  // for the two fields of a captcha, its session and the typed text
    Terms(world, "friend.add")
        .changes()
        .has("add_uid", somebody())
        .has("tid", is("1"))
        .has("note", text(500, 0))
        .may("vcode_session", aTest)
        .may("vcode_ustring", aTest)
        .holds([](const Asked& asked) {
          return asked.call.value("add_uid").toULongLong() == asked.call.uid ? "that is himself" : "";
        });
    Terms(world, "friend.add_ack")
        .changes()
        .has("to_uid",
             [](const Asked& asked, const QString& value) {
               FriendService& friends = asked.world.get<ChatServer>().friends;
               return friends.hasAsked(value.toULongLong(), asked.call.uid) ? "" : "did not ask";
             })
        .has("ack_val", oneOf({REFUSED, ACCEPTED, ADDED_TOO}))
        .has("tid", oneOf({1, NO_TEAM}))
        .may("reject_reason", text(500, 0))
        .holds(fitsAnswer);
    Terms(world, "friend.find")
        .has("findtype", is("1"))
        .has("username", text(100))  // the most that can be typed in a search
        .may("vcode_session", aTest)
        .may("vcode_ustring", aTest);
    Terms(world, "friend.get_list")
        .has("tid", is("0"))
        .has("page_size", integer(1, 1000))
        .has("page", integer(0, 1000));
    for (const char* name : {"friend.get_team", "friend.get_black"}) Terms(world, name);
    nobodyAsks(world, {"friend.black", "friend.create_team", "friend.del_team", "friend.delete", "friend.modify_team",
                       "friend.query_online", "friend.set"});
  }
};

const World::Member<FriendTerms> friendTerms;

}  // namespace
}  // namespace localserver
