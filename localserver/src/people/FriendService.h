#pragma once

#include <set>

#include "friend/Friend.pb.h"
#include "friend/Lists.pb.h"
#include "localserver/chat/Mailbox.h"
#include "localserver/people/UserService.h"

namespace localserver {

// The people whom a user knows. Merchants start with the friends that files/customers.json lists for them.
struct Contacts {
  struct Friend {
    quint32 team = 1;
    bool verified = true;  // false until the friend has agreed
    std::string monicker;
  };
  std::map<quint64, Friend> friends;  // also friends on the black list, who are friends again when taken off it
  std::map<quint32, std::string> teams;
  std::set<quint64> black;
};

// Serves friend requests and lists of friends, as the "friend" service of the IM server. Customers have no client: a
// request to a customer is passed to onAsked.
class FriendService {
 public:
  FriendService(IMServer& server, UserService& users, Mailbox& mailbox);

  // Only for reading. Changes go through the methods below, which notify the user's devices.
  const Contacts& contacts(quint64 uid) { return contacts_[uid]; }
  bool hasAdded(quint64 uid, quint64 other);  // `other` is a friend of `uid`, and has agreed
  bool isFriend(quint64 uid, quint64 other);  // as hasAdded(), and `other` is not on the black list
  // Whether two users may write to each other as friends: it is enough that one of them has added the other.
  bool areFriends(quint64 one, quint64 other) { return hasAdded(one, other) || hasAdded(other, one); }
  // Whether either of them has the other on the black list.
  bool areApart(quint64 uid, quint64 other);
  bool isOnline(quint64 uid);

  void setFriend(quint64 uid, quint64 other, const Contacts::Friend& as, const IMSession* by = nullptr);
  void removeFriend(quint64 uid, quint64 other, const IMSession* by = nullptr);
  void setBlack(quint64 uid, quint64 other, bool black, const IMSession* by = nullptr);

  // Asks `to` to be a friend of `from`. `to` replies later, through answer(): 0 refuses, 1 accepts, and 2 also adds
  // `from` to the friends of `to`.
  void ask(quint64 from, quint64 to, const std::string& note);
  // Makes `to` a friend of `from` without asking. `to` is notified.
  void addAtOnce(quint64 from, quint64 to, quint32 team = 1, const IMSession* by = nullptr);
  // Answers, for `from`, the friend request that `to` has sent. Returns false if there is no such request, or if `from`
  // has already given another answer. The same answer may come twice: if no reply arrives, the merchant may answer
  // again.
  bool answer(quint64 from, quint64 to, quint32 value, quint32 team, const std::string& reason);
  bool hasAsked(quint64 from, quint64 to) const { return asked_.contains({from, to}); }
  // Called when somebody asks a customer to be a friend.
  std::function<void(quint64 customer, quint64 from)> onAsked;

 private:
  void serveFriends();
  void serveLists();
  quint32 add(IMSession& session, const velmora::proto::friends::CFriendAddReq& request,
              velmora::proto::friends::CFriendAddResp& reply);
  quint32 find(const velmora::proto::friends::CFriendFindReq& request, velmora::proto::friends::CFriendFindResp& reply);
  // Call it when a list of the user has changed: raises the list's stamp, and notifies the user's other devices.
  void changed(quint64 uid, int stamp, const char* op, quint64 other, const IMSession* by);

  IMServer& server_;
  UserService& users_;
  Mailbox& mailbox_;
  std::map<quint64, Contacts> contacts_;
  // Friend requests by asker and person asked, with the answer; nullopt while there is none.
  std::map<std::pair<quint64, quint64>, std::optional<quint32>> asked_;
};

}  // namespace localserver
