/*
 * Keeps each user's friends, teams and black list, and answers the "friend" calls of the IM
 * connection about them. The lists are one-sided: one user can have another as a friend without
 * the reverse. A request to become friends first puts an unverified entry in the asker's list and
 * a record in asked_, and answer() later verifies or removes that entry. Nearly all changes end in
 * changed(), which raises a stamp and notifies the user's other sessions, so contacts_ must be
 * updated before it is called. A person on the black list keeps their friend entry, and the
 * readers of the list filter it out.
 */
#include "localserver/people/FriendService.h"

#include <QtCore/QJsonArray>
#include <QtCore/QJsonObject>

#include "localserver/Files.h"
#include "localserver/line/LoggedIn.h"

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::friends;
using velmora::proto::user::BLOCK_TIMESTAMP, velmora::proto::user::FRIEND_TIMESTAMP,
    velmora::proto::user::TEAM_TIMESTAMP;

namespace {

constexpr char FRIEND[] = "friend";
constexpr quint32 FIRST_OWN_TEAM = 5;  // the first that a user creates; every client has the teams with lower numbers
// Values of the fields for a friend's verification in notices and lists.
constexpr quint32 VERIFIED = 1, NOT_VERIFIED = 2;
// Answers to a request. The value 1 between them accepts without adding the asker in return.
enum : quint32 { REFUSE = 0, ACCEPT_AND_ADD = 2 };
// Values of USER_FIELD_FRIEND_LEVEL: anybody can add the user without asking, or nobody can add the user at all.
constexpr char ANYBODY[] = "1", NOBODY[] = "3";

}  // namespace

// Loads the contacts before it registers any call, so the first request already sees them. No
// notices are sent for what is loaded.
FriendService::FriendService(IMServer& server, UserService& users, Mailbox& mailbox)
    : server_(server), users_(users), mailbox_(mailbox) {
  const QJsonObject all = documentIn("customers.json")["merchants"].toObject();
  for (auto one = all.begin(); one != all.end(); ++one) {
    const Person* const merchant = users_.people.findAccount(one.key());
    // An account that the people do not contain stops the program at the start, because its
    // contacts would have no uid.
    if (!merchant) qFatal("customers.json: %s", qPrintable(one.key()));
    Contacts& contacts = contacts_[merchant->uid];
    // The size is read before the new entry is inserted, so the names get the numbers 5, 6, 7 in
    // the order of the document.
    for (const QJsonValue& name : one->toObject()["teams"].toArray())
      contacts.teams[FIRST_OWN_TEAM + quint32(contacts.teams.size())] = name.toString().toStdString();
    for (const QJsonValue& value : one->toObject()["friends"].toArray()) {
      const quint64 uid = quint64(value["uid"].toInteger());
      // An entry that gives just a uid becomes a verified friend in team 1 without a monicker.
      contacts.friends[uid] = {quint32(value["team"].toInt(1)), value["verified"].toBool(true),
                               value["monicker"].toString().toStdString()};
      // The person stays in the friends too, so that taking them off the black list brings back
      // the team and the monicker.
      if (value["black"].toBool()) contacts.black.insert(uid);
    }
  }
  serveFriends();
  serveLists();
}

// Looks in one direction: whether `other` is a verified entry in the list of `uid`. An unanswered
// request does not count. Asking about a user without contacts creates an empty record for them.
bool FriendService::hasAdded(quint64 uid, quint64 other) {
  const auto& known = contacts_[uid].friends;
  const auto found = known.find(other);
  return found != known.end() && found->second.verified;
}

// Considers the black list of `uid` alone, whereas areApart() considers both.
bool FriendService::isFriend(quint64 uid, quint64 other) {
  return hasAdded(uid, other) && !contacts_[uid].black.contains(other);
}

bool FriendService::areApart(quint64 uid, quint64 other) {
  return contacts_[uid].black.contains(other) || contacts_[other].black.contains(uid);
}

bool FriendService::isOnline(quint64 uid) {
  const Person* const person = users_.people.find(uid);
  if (!person) return false;
  // A merchant is online while at least one IM session is open. Other people have their state in
  // the profile.
  if (person->isMerchant()) return !server_.sessions(uid).empty();
  const auto state = [&](quint32 field) { return person->profile.value(field).toInt(); };
  const int desktop = state(user::USER_FIELD_STATUS_NEW), mobile = state(user::USER_FIELD_MOBILE_STATUS);
  // The desktop states 1 to 3 and 6 to 8 and the mobile states 1 to 3 count as online. A field
  // without a number reads as 0 and so as offline.
  return (desktop >= 1 && desktop <= 3) || (desktop >= 6 && desktop <= 8) || (mobile >= 1 && mobile <= 3);
}

// Replaces the whole entry, so a caller that changes one field must start from a copy of the old
// one. `by` is the session that made the change: it receives no notice, and without it every
// session of the user is notified.
void FriendService::setFriend(quint64 uid, quint64 other, const Contacts::Friend& as, const IMSession* by) {
  // insert_or_assign() reports true for a new entry, hence the negation: a second call for the
  // same person is announced as "modify".
  const bool known = !contacts_[uid].friends.insert_or_assign(other, as).second;
  changed(uid, FRIEND_TIMESTAMP, known ? "modify" : "add", other, by);
}

void FriendService::removeFriend(quint64 uid, quint64 other, const IMSession* by) {
  // Forgets the request even if there is no entry to erase, so answer() can no longer revive a
  // friend whom the asker has deleted.
  asked_.erase({uid, other});
  if (contacts_[uid].friends.erase(other)) changed(uid, FRIEND_TIMESTAMP, "delete", other, by);
}

void FriendService::setBlack(quint64 uid, quint64 other, bool black, const IMSession* by) {
  auto& list = contacts_[uid].black;
  // Nothing is announced if the list already is as wanted: blacking somebody twice raises the
  // stamps once.
  if (black ? !list.insert(other).second : list.erase(other) == 0) return;
  // The friend list leaves out everybody on the black list. So if `other` is a friend, it has changed, too.
  changed(uid, BLOCK_TIMESTAMP, black ? "black" : "unblack", other, by);
  changed(uid, FRIEND_TIMESTAMP, black ? "delete" : "add", other, by);
}

void FriendService::changed(quint64 uid, int stamp, const char* op, quint64 other, const IMSession* by) {
  // Each kind of list has its own stamp, and one call raises one of them by 1. Users who are not
  // among the people have none.
  if (Person* const person = users_.people.find(uid)) ++person->listStamps[stamp];
  CFriendChangeNotifyReq message;
  FriendChangeUnit* const unit = message.add_change_infos();
  unit->set_op(op);
  unit->set_uid(other);
  const Contacts& contacts = contacts_[uid];
  // The details come from the present entry. After a real deletion they are missing, but the
  // "delete" sent for somebody put on the black list still has them. Team changes pass 0 as
  // `other`.
  if (const auto found = contacts.friends.find(other); found != contacts.friends.end()) {
    unit->set_tid(found->second.team);
    unit->set_valide(found->second.verified ? VERIFIED : NOT_VERIFIED);
    unit->set_monicker(found->second.monicker);
  }
  if (uid == 0) return;
  for (const auto& session : server_.sessions(uid))
    if (session.get() != by) session->notify(FRIEND, "change_notify", message);
}

void FriendService::ask(quint64 from, quint64 to, const std::string& note) {
  // Overwrites an earlier answer, so a person who was asked before can answer anew.
  asked_[{from, to}] = {};
  const Person* const person = users_.people.find(to);
  // Somebody who is not a merchant gets no message: the request goes to onAsked, if that is set,
  // which may lead to a call of answer().
  if (person && !person->isMerchant()) {
    if (onAsked) onAsked(to, from);
    return;
  }
  CFriendAddNotifyReq message;
  message.set_from_uid(from);
  message.set_note(note);
  // 0 says that the request waits for an answer. addAtOnce() sends 1, because there the asker has
  // already added the person.
  message.set_add_state(0);
  mailbox_.tell(to, FRIEND, "add_notify", message);
}

// Changes the list of `from` alone and leaves no record in asked_, so there is nothing for `to` to
// answer.
void FriendService::addAtOnce(quint64 from, quint64 to, quint32 team, const IMSession* by) {
  setFriend(from, to, {team, true, {}}, by);
  CFriendAddNotifyReq message;
  message.set_from_uid(from);
  message.set_add_state(1);
  if (const Person* const person = users_.people.find(to); person && person->isMerchant())
    mailbox_.tell(to, FRIEND, "add_notify", message);
}

bool FriendService::answer(quint64 from, quint64 to, quint32 value, quint32 team, const std::string& reason) {
  // `from` is the one who answers and `to` the one who asked, so the key is the reverse of the
  // arguments. Without such a request, nobody can put themselves into another user's list.
  const auto asked = asked_.find({to, from});
  if (value > ACCEPT_AND_ADD || asked == asked_.end()) return false;
  // If an answer is already recorded, nothing changes: accepting again with the same value
  // succeeds, but 2 after a 1 fails.
  if (asked->second) return asked->second == value;
  if (value == REFUSE) {
    removeFriend(to, from);
  } else {
    // Starts from the asker's entry, so the team chosen with the request and a monicker set since
    // then survive.
    Contacts::Friend as = contacts_[to].friends[from];
    as.verified = true;
    setFriend(to, from, as);
    // Puts the asker into the team that the answering user chose. No session is passed, so all
    // sessions of that user are notified, including the one that answered.
    if (value == ACCEPT_AND_ADD) setFriend(from, to, {team, true, {}});
  }
  // Looks the request up again instead of using `asked`, because removeFriend() has erased that
  // entry in the case of a refusal.
  asked_[{to, from}] = value;
  CFriendAddAckNotifyReq message;
  message.set_from_uid(from);
  message.set_ack_val(value);
  if (!reason.empty()) message.set_reject_reason(reason);
  if (const Person* const person = users_.people.find(to); person && person->isMerchant())
    mailbox_.tell(to, FRIEND, "add_ack_notify", message);
  return true;
}

void FriendService::serveFriends() {
  onLoggedIn<CFriendAddReq, CFriendAddResp>(
      server_, FRIEND, "add",
      [this](auto& session, const auto& request, auto& reply) { return add(session, request, reply); });
  onLoggedIn<CFriendAddAckReq, Nothing>(server_, FRIEND, "add_ack", [this](auto& session, const auto& request, auto&) {
    return done(answer(session.uid, request.to_uid(), request.ack_val(), request.tid(), request.reject_reason()));
  });
  onLoggedIn<CFriendAddDeleteReq, CFriendDeleteResp>(
      server_, FRIEND, "delete", [this](auto& session, const auto& request, auto&) {
        // Must be read before the removal, since it decides whether the call reports success.
        const bool known = contacts_[session.uid].friends.contains(request.del_uid());
        removeFriend(session.uid, request.del_uid(), &session);
        return done(known);
      });
  onLoggedIn<CFriendFindReq, CFriendFindResp>(
      server_, FRIEND, "find", [this](auto&, const auto& request, auto& reply) { return find(request, reply); });
  onLoggedIn<CFriendInfoSetReq, Nothing>(server_, FRIEND, "set", [this](auto& session, const auto& request, auto&) {
    const auto& friends = contacts_[session.uid].friends;
    const auto found = friends.find(request.uid());
    if (found == friends.end()) return done(false);
    // Copies the entry to keep its team and verification, which setFriend() would otherwise
    // overwrite.
    Contacts::Friend as = found->second;
    as.monicker = request.monicker();
    setFriend(session.uid, request.uid(), as, &session);
    return done(true);
  });
}

// Returns a result code. The checks go from the cheapest to those that need the other person's
// profile, and nothing is changed until all of them have passed.
quint32 FriendService::add(IMSession& session, const CFriendAddReq& request, CFriendAddResp& reply) {
  const quint64 other = request.add_uid();
  if (other == session.uid) return PB_FRIEND_ADD_NOT_ADD_SELF;
  // Must precede the reading of the profile below, which dereferences the same lookup.
  if (!users_.people.find(other)) return PB_FRIEND_ADD_NOT_ADD_ANONYM;
  if (contacts_[session.uid].black.contains(other)) return PB_FRIEND_ADD_RESP_BLOCK_PEER;
  if (contacts_[other].black.contains(session.uid)) return PB_FRIEND_ADD_RESP_PEER_DENY;
  // Counts verified friends only, so a user whose request is still open can ask again.
  if (isFriend(session.uid, other)) return PB_FRIEND_ADD_RESP_ALREADY_FRIEND;
  const QString level = users_.people.find(other)->profile.value(user::USER_FIELD_FRIEND_LEVEL);
  if (level == NOBODY) return PB_FRIEND_ADD_RESP_PEER_DENY;
  if (level == ANYBODY) {
    addAtOnce(session.uid, other, request.tid(), &session);
    reply.set_add_state(1);
    return PB_RESP_SUCCESS;
  }
  // The unverified entry must exist before ask(), which may bring an answer at once. In the
  // reverse order, this line would overwrite a friend who has just been verified.
  setFriend(session.uid, other, {request.tid(), false, {}}, &session);
  reply.set_add_state(0);
  ask(session.uid, other, request.note());
  return PB_RESP_SUCCESS;
}

quint32 FriendService::find(const CFriendFindReq& request, CFriendFindResp& reply) {
  if (request.findtype() == FRIEND_FIND_BY_USERNAME) {
    // 0 stands for nobody found. The name must match exactly, and if several people have it, the
    // last one is returned.
    reply.set_uid(0);
    for (const Person* const person : users_.people.all())
      if (person->profile.value(user::USER_FILED_USER_NAME).toStdString() == request.username())
        reply.set_uid(person->uid);
    return reply.uid() ? quint32(PB_RESP_SUCCESS) : quint32(PB_FRINED_FIND_RESP_USER_NOT_EXIST);
  }
  if (request.findtype() != FRIEND_FIND_BY_NICKNAME) return PB_FRIEND_FIND_RESP_FINDTYPE_ERROR;
  quint32 found = 0;
  for (const Person* const person : users_.people.all()) {
    const QString name = person->profile.value(user::USER_FIELD_NICK_NAME);
    const auto& words = request.keytext();
    // Every word must occur somewhere in the nickname, in the same case. A request without words
    // matches everybody.
    if (!std::all_of(words.begin(), words.end(),
                     [&](const std::string& word) { return name.contains(QString::fromStdString(word)); }))
      continue;
    // Counts each match, even outside the requested page. The offset counts people, not pages:
    // offset 10 with a page of 5 returns the 11th to the 15th match.
    if (found++ >= request.pageoffset() && quint32(reply.uids_size()) < request.pagenum()) reply.add_uids(person->uid);
  }
  reply.set_alluidcount(found);
  // A page beyond the last match is still a success, with no uids but with the full count.
  return found ? quint32(PB_RESP_SUCCESS) : quint32(PB_FRINED_FIND_RESP_USER_NOT_EXIST);
}

void FriendService::serveLists() {
  onLoggedIn<CFriendGetListReq, CFriendGetListResp>(
      server_, FRIEND, "get_list", [this](auto& session, const auto& request, auto& reply) {
        const Contacts& contacts = contacts_[session.uid];
        const quint64 size = request.page_size() ? request.page_size() : 10;
        // Pages start at 0, and a size of 0 means 10: page 2 then skips 20 friends.
        quint64 skip = request.page() * size;
        for (const auto& [uid, one] : contacts.friends) {
          // Filters before skipping. If hidden friends counted towards the skipped ones, pages
          // would lose entries. A tid of 0 asks for all teams.
          if (contacts.black.contains(uid) || (request.tid() && request.tid() != one.team)) continue;
          if (skip > 0) {
            --skip;
            continue;
          }
          if (quint64(reply.friend_infos_size()) == size) break;
          CFriendInfo* const info = reply.add_friend_infos();
          info->set_uid(uid);
          info->set_tid(one.team);
          info->set_validated(one.verified ? VERIFIED : NOT_VERIFIED);
          if (!one.monicker.empty()) info->set_monicker(one.monicker);
        }
        return PB_RESP_SUCCESS;
      });
  onLoggedIn<CFriendGetTeamReq, CFriendGetTeamResp>(server_, FRIEND, "get_team",
                                                    [this](auto& session, const auto&, auto& reply) {
                                                      const Contacts& contacts = contacts_[session.uid];
                                                      for (const auto& [tid, name] : contacts.teams) {
                                                        CTeamInfo* const info = reply.add_team_infos();
                                                        info->set_tid(tid);
                                                        info->set_name(name);
                                                        quint32 total = 0, online = 0;
                                                        // Leaves out the black list as "get_list" does, so
                                                        // the total agrees with the friends that the client
                                                        // can see there.
                                                        for (const auto& [uid, one] : contacts.friends)
                                                          if (one.team == tid && !contacts.black.contains(uid))
                                                            ++total, online += isOnline(uid);
                                                        info->set_total_num(total);
                                                        info->set_online_num(online);
                                                      }
                                                      return PB_RESP_SUCCESS;
                                                    });
  onLoggedIn<CFriendGetblackReq, CFriendGetblackResp>(server_, FRIEND, "get_black",
                                                      [this](auto& session, const auto&, auto& reply) {
                                                        for (const quint64 uid : contacts_[session.uid].black)
                                                          reply.add_uids(uid);
                                                        return PB_RESP_SUCCESS;
                                                      });
  onLoggedIn<CFriendblackReq, Nothing>(server_, FRIEND, "black", [this](auto& session, const auto& request, auto&) {
    // Skips the user's own uid and unknown ones without an error, so the rest of the units still
    // take effect.
    for (const BlackUnit& unit : request.black_infos())
      if (unit.uid() != session.uid && users_.people.find(unit.uid()))
        setBlack(session.uid, unit.uid(), unit.block_value() != 0, &session);
    return PB_RESP_SUCCESS;
  });
  onLoggedIn<CFriendCreateTeamReq, CFriendCreateTeamResp>(
      server_, FRIEND, "create_team", [this](auto& session, const auto& request, auto& reply) {
        auto& teams = contacts_[session.uid].teams;
        // Takes the number after the highest one: with the teams 5 and 7 the new one is 8. The gap
        // is not filled.
        const quint32 tid = teams.empty() ? FIRST_OWN_TEAM : teams.rbegin()->first + 1;
        teams[tid] = request.team_name();
        reply.set_tid(tid);
        changed(session.uid, TEAM_TIMESTAMP, "team", 0, &session);
        return PB_RESP_SUCCESS;
      });
  onLoggedIn<CFriendDelTeamReq, Nothing>(server_, FRIEND, "del_team",
                                         [this](auto& session, const auto& request, auto&) {
                                           Contacts& contacts = contacts_[session.uid];
                                           if (contacts.teams.erase(request.tid()) == 0) return done(false);
                                           // Moves the members to team 1, so no friend refers to a
                                           // team that is gone. The entries are changed directly,
                                           // and one notice below stands for all of them.
                                           for (auto& [uid, one] : contacts.friends)
                                             if (one.team == request.tid()) one.team = 1;
                                           changed(session.uid, TEAM_TIMESTAMP, "team", 0, &session);
                                           changed(session.uid, FRIEND_TIMESTAMP, "team", 0, &session);
                                           return done(true);
                                         });
  onLoggedIn<CFriendModifyTeamReq, Nothing>(
      server_, FRIEND, "modify_team", [this](auto& session, const auto& request, auto&) {
        Contacts& contacts = contacts_[session.uid];
        const auto team = contacts.teams.find(request.tid());
        if (team == contacts.teams.end()) return done(false);
        // A request without a name only moves friends and leaves the team's name alone.
        if (request.has_team_name()) team->second = request.team_name();
        // Ignores uids that are not friends, so moving somebody never creates an entry.
        const auto move = [&](const auto& uids, quint32 tid) {
          for (const quint64 uid : uids)
            if (const auto one = contacts.friends.find(uid); one != contacts.friends.end()) one->second.team = tid;
        };
        move(request.add_uids(), request.tid());
        // Comes second, so a uid in both lists ends up in team 1.
        move(request.del_uids(), 1);
        changed(session.uid, TEAM_TIMESTAMP, "team", 0, &session);
        changed(session.uid, FRIEND_TIMESTAMP, "team", 0, &session);
        return done(true);
      });
  onLoggedIn<CFriendQueryOnlineReq, CFriendQueryOnlineResp>(
      server_, FRIEND, "query_online", [this](auto& session, const auto& request, auto& reply) {
        const Contacts& contacts = contacts_[session.uid];
        // Starts strictly after start_uid, so the client can pass the last_uid of one answer to
        // get the next. With 3, 5 and 9 online and a count of 2, the first answer has 3 and 5, and
        // a start at 5 gives 9.
        for (auto one = contacts.friends.upper_bound(request.start_uid()); one != contacts.friends.end(); ++one) {
          // A count of 0 sets no limit. People who are offline or on the black list do not use up
          // the count.
          if (request.count() && quint32(reply.uids_size()) == request.count()) break;
          if (contacts.black.contains(one->first) || !isOnline(one->first)) continue;
          reply.add_uids(one->first);
          reply.set_last_uid(one->first);
        }
        reply.set_user_count(quint32(reply.uids_size()));
        return PB_RESP_SUCCESS;
      });
}

}  // namespace localserver
