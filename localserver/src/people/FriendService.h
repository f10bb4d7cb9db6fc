#pragma once

#include <set>

#include "friend/Friend.pb.h"
#include "friend/Lists.pb.h"
#include "localserver/chat/Mailbox.h"
#include "localserver/people/UserService.h"

namespace localserver {

// Whom a user knows. At first, merchants know the customers of files/customers.json.
struct Contacts {
  struct Friend {
    quint32 team = 1;
    bool verified = true;  // false while the other one has not agreed
    std::string monicker;
  };
  std::map<quint64, Friend> friends;  // also those on the black list, for the day when they leave it
  std::map<quint32, std::string> teams;
  std::set<quint64> black;
};

// The "friend" service of the IM server. Merchants ask each other through it; customers answer by onAsked.
class FriendService {
 public:
  FriendService(IMServer& server, UserService& users, Mailbox& mailbox);

  // Good for looking; changes go through the methods, which tell the user's terminals.
  const Contacts& contacts(quint64 uid) { return contacts_[uid]; }
  bool hasAdded(quint64 uid, quint64 other);  // and the other one agrees
  bool isFriend(quint64 uid, quint64 other);  // the same, and he is not on the black list
  // They write to each other as friends: who was added by somebody needs not answer.
  bool areFriends(quint64 one, quint64 other) { return hasAdded(one, other) || hasAdded(other, one); }
  // Whether either of them has the other on the black list.
  bool areApart(quint64 uid, quint64 other);
  bool isOnline(quint64 uid);

  void setFriend(quint64 uid, quint64 other, const Contacts::Friend& as, const IMSession* by = nullptr);
  void removeFriend(quint64 uid, quint64 other, const IMSession* by = nullptr);
  void setBlack(quint64 uid, quint64 other, bool black, const IMSession* by = nullptr);

  // One asks to be the other's friend. The answer's value: 0 no, 1 yes, 2 yes, and the asker is a friend in return.
  void ask(quint64 from, quint64 to, const std::string& note);
  // One adds the other without asking, and the other is told.
  void addAtOnce(quint64 from, quint64 to, quint32 team = 1, const IMSession* by = nullptr);
  // False when nobody had asked. The same answer may come again: its sender may not have heard that it came.
  bool answer(quint64 from, quint64 to, quint32 value, quint32 team, const std::string& reason);
  bool hasAsked(quint64 from, quint64 to) const { return asked_.contains({from, to}); }
  // A customer was asked.
  std::function<void(quint64 customer, quint64 from)> onAsked;

 private:
  void serveFriends();
  void serveLists();
  quint32 add(IMSession& session, const velmora::proto::friends::CFriendAddReq& request,
              velmora::proto::friends::CFriendAddResp& reply);
  quint32 find(const velmora::proto::friends::CFriendFindReq& request, velmora::proto::friends::CFriendFindResp& reply);
  // A list of the user has changed: its stamp rises, and his other terminals hear of it.
  void changed(quint64 uid, int stamp, const char* op, quint64 other, const IMSession* by);

  IMServer& server_;
  UserService& users_;
  Mailbox& mailbox_;
  std::map<quint64, Contacts> contacts_;
  std::map<std::pair<quint64, quint64>, std::optional<quint32>> asked_;  // who asked whom, and what was answered
};

}  // namespace localserver
