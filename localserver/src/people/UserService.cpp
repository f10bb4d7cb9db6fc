/*
 * Serves the "user" operations of the IM server: login, profiles, stored records and a merchant's
 * own settings and posts. It also carries HTTP requests that arrive over IM to the pages
 * registered with onRelayed(). login() writes the merchant's uid into the session, on() uses that
 * uid to find the Person for each later request, and kick() sets it back to 0. Relayed pages
 * usually need a web cookie besides, which passport_login issues. Most changes are made directly
 * in the Person objects of People, which other services read too.
 */
#include "localserver/people/UserService.h"

#include <QtCore/QRandomGenerator>
#include <QtCore/QUrlQuery>

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::user;

namespace {

constexpr char USER[] = "user";

// The result is raw bytes, which may include zeros, so it must be handled with its length and not
// as a C string.
std::string randomBytes(int count) {
  std::string bytes(size_t(count), '\0');
  for (char& byte : bytes) byte = char(QRandomGenerator::system()->bounded(256));
  return bytes;
}

// Both relay() and the server's own handling of http_request use this, so they see the same path
// and values. The parameters come from the query, percent-decoded, and from the posted form. A
// method other than HTTP_REQUEST_POST counts as GET.
Call relayedCall(const CUserHttpRequestReq& request) {
  const QUrl url(QString::fromStdString(request.url()));
  Call call{url.path()};
  for (const auto& [name, value] : QUrlQuery(url).queryItems(QUrl::FullyDecoded)) call.values.insert(name, value);
  addParameters(call, request.postparam());
  call.method = request.method() == HTTP_REQUEST_POST ? "POST" : "GET";
  return call;
}

}  // namespace

UserService::UserService(World& world)
    : people(world.get<People>()), calls_(world.calls), server_(world.get<IMServer>()), web_(world.get<WebSessions>()) {
  // A merchant may have sessions on several devices. The web session ends when none of them is
  // left, so that a logout on one device does not take the cookie from the others.
  server_.onLogout = [this](quint64 uid) {
    if (server_.sessions(uid).empty()) web_.end(QByteArray::number(uid));
  };
  serveSessions();
  serveProfiles();
  serveRecords();
  serveBrokers();
}

// A path that ends in '/' also serves the paths below it, as relay() matches by prefix then.
// Registering a path again replaces its page.
void UserService::onRelayed(const QString& path, Page page) {
  pages_[path] = std::move(page);
  calls_.serve(path);
}

// relay() looks for the exact path in withoutCookie_. For a path that ends in '/', the paths below
// it therefore still need the cookie.
void UserService::onRelayedWithoutCookie(const QString& path, Page page) {
  onRelayed(path, std::move(page));
  withoutCookie_.insert(path);
}

// Serves an operation for logged-in merchants. handler(session, merchant, request, reply) returns the answer's code.
template <class Request, class Response, class Handler>
void UserService::on(const char* subCmd, Handler handler) {
  server_.on<Request, Response>(
      USER, subCmd, [this, handler](IMSession& session, const Request& request, Response& reply) -> Code {
        // Looked up again for each request, so a session that kick() has set to uid 0 is refused
        // from then on, without any check in the handlers.
        Person* const merchant = people.find(session.uid);
        return merchant ? Code(handler(session, *merchant, request, reply)) : Code(PB_RESP_CLIENT_OP_NOT_PERMIT);
      });
}

void UserService::serveSessions() {
  // login, get_vcode and quick_connect are registered with the server directly, because on() would
  // refuse a session that has no merchant yet.
  server_.on<CUserLoginReq, CUserLoginResp>(USER, "login", [this](auto& session, const auto& request, auto& reply) {
    return login(session, request, reply);
  });
  server_.on<CUserGetVcodeReq, CUserGetVcodeResp>(USER, "get_vcode", [this](auto&, const auto&, auto& reply) {
    const auto [session, picture] = makeCode();
    reply.set_session(session);
    reply.set_vcode_pic(picture);
    return PB_RESP_SUCCESS;
  });
  server_.on<CUserQuickConnectReq, CUserQuickConnectResp>(
      USER, "quick_connect",
      [](auto& session, const auto& request, auto&) { return done(session.resume(request.encrypted_key())); });
  on<CUserPassportLoginReq, CUserPassportLoginResp>(
      "passport_login",
      [this](auto&, auto&, const auto& request, auto& reply) { return passportLogin(request, reply); });
  on<CUserGetSessionReq, CUserGetSessionResp>("get_session", [this](auto&, auto& merchant, const auto&, auto& reply) {
    reply.set_session(web_.issueTicket(QByteArray::number(merchant.uid)).toStdString());
    return PB_RESP_SUCCESS;
  });
  on<CUserKickOtherTerminalReq, CUserKickOtherTerminalResp>(
      "kickout_other_terminal", [this](auto& session, auto& merchant, const auto& request, auto&) {
        // The session that asks is left out, even if it has the source type that is to be kicked.
        for (const auto& other : server_.sessions(merchant.uid))
          if (other.get() != &session && other->sourceType == request.kick_source_type())
            kick(*other, session.sourceType, 1);
        return PB_RESP_SUCCESS;
      });
  on<CUserGetTimeStampReq, CUserGetTimeStampResp>(
      "get_timestamp", [](auto&, auto& merchant, const auto& request, auto& reply) {
        // No types in the request means all lists. A type without a stamp gets no entry: a request
        // for 2 and 9 is answered with 2 alone.
        const auto& asked = request.type();
        for (auto stamp = merchant.listStamps.cbegin(); stamp != merchant.listStamps.cend(); ++stamp) {
          if (!asked.empty() && std::find(asked.begin(), asked.end(), stamp.key()) == asked.end()) continue;
          auto* const info = reply.add_timestamp_infos();
          info->set_type(stamp.key());
          info->set_value(*stamp);
        }
        return PB_RESP_SUCCESS;
      });
  on<CUserHttpRequestReq, CUserHttpRequestResp>(
      "http_request",
      [this](auto&, auto& merchant, const auto& request, auto& reply) { return relay(merchant, request, reply); });
  server_.carries(USER, "http_request", relayedCall, refusalPage);
}

void UserService::serveProfiles() {
  on<CUserQueryReq, CUserQueryResp>("query", [this](auto&, auto& merchant, const auto& request, auto& reply) {
    std::vector<quint64> uids(request.query_uids().begin(), request.query_uids().end());
    // A query without uids is about the merchant himself.
    if (uids.empty()) uids.push_back(merchant.uid);
    for (const quint64 uid : uids) {
      const Person* const person = people.find(uid);
      // Unknown uids are left out, so the reply may have fewer results than the request has uids;
      // clients must match them by uid, not by position.
      if (!person) continue;
      CUserQueryResults* const result = reply.add_user_results();
      result->set_uid(uid);
      result->set_uid_timestamp(person->profileStamp);
      // The stored status is the one from the last login or change and stays after a logout, so
      // "0" is reported in its place while the merchant has no session. Customers never have one,
      // and keep the status of their profile.
      const bool away = person->isMerchant() && server_.sessions(uid).empty();
      for (const quint32 field : request.query_fields()) {
        // Each field asked for gets an entry, in the order of the request. If the profile lacks
        // the field, the entry has no value.
        CInfoValue* const value = result->add_field_results();
        value->set_field(field);
        if (field == USER_FIELD_MOBILE_STATUS && away)
          value->set_info_value("0");
        else if (person->profile.contains(field))
          value->set_info_value(person->profile[field].toStdString());
      }
    }
    return PB_RESP_SUCCESS;
  });
  on<CUserSetInfoReq, CUserSetInfoResp>("set_info", [this](auto& session, auto& merchant, const auto& request, auto&) {
    // If a field comes twice in the request, the last value counts.
    QMap<quint32, QString> fields;
    for (const CInfoValue& value : request.set_values())
      fields[value.field()] = QString::fromStdString(value.info_value());
    changeProfile(merchant.uid, fields, &session);
    return PB_RESP_SUCCESS;
  });
}

void UserService::serveRecords() {
  // `exists` says whether the record must be there already: add_data fails on a key that is taken,
  // and modify_data on one that is missing. Neither changes anything when it fails.
  const auto save = [this](const auto& request, bool exists) {
    const CUserData& data = request.user_data();
    const std::tuple key{request.subtype(), data.idtype(), quint64(data.id())};
    if (records_.contains(key) != exists) return done(false);
    records_[key] = data.value();
    return done(true);
  };
  on<CUserAddDataReq, Nothing>("add_data",
                               [save](auto&, auto&, const auto& request, auto&) { return save(request, false); });
  on<CUserModifyDataReq, Nothing>("modify_data",
                                  [save](auto&, auto&, const auto& request, auto&) { return save(request, true); });
  on<CUserDelDataReq, Nothing>("del_data", [this](auto&, auto&, const auto& request, auto&) {
    // erase() returns the number of records removed, so deleting an unknown record is reported as
    // a failure.
    return done(records_.erase({request.subtype(), request.idtype(), request.id()}) == 1);
  });
  on<CUserQueryDataReq, CUserQueryDataResp>("query_data", [this](auto&, auto&, const auto& request, auto& reply) {
    for (const quint64 id : request.id()) {
      const auto found = records_.find({request.subtype(), request.idtype(), id});
      if (found == records_.end()) continue;
      CUserData* const data = reply.add_user_data();
      data->set_value(found->second);
      data->set_idtype(request.idtype());
      data->set_id(id);
    }
    return PB_RESP_SUCCESS;
  });
}

void UserService::serveBrokers() {
  on<CGetBrokerParamReq, CGetBrokerParamResp>("get_broker", [](auto&, auto& merchant, const auto&, auto& reply) {
    for (const CBrokerParam& set : merchant.conditions) *reply.add_cond_data() = set;
    return PB_RESP_SUCCESS;
  });
  on<CSetBrokerParamReq, Nothing>("set_broker", [](auto&, auto& merchant, const auto& request, auto&) {
    // The old city, area and business, together with the user type, identify the condition to
    // change. The first match is changed and the loop ends; without a match, the operation fails.
    for (CBrokerParam& set : merchant.conditions) {
      if (set.usertype() != request.usertype() || set.cityid() != request.oldcityid() ||
          set.areaid() != request.oldareaid() || set.bizid() != request.oldbizid())
        continue;
      set.set_cityid(request.newcityid());
      set.set_areaid(request.newareaid());
      set.set_bizid(request.newbizid());
      // The name is optional: without a new one, the old name stays.
      if (request.has_newbusinessname()) set.set_businessname(request.newbusinessname());
      set.set_pricemin(request.pricemin());
      set.set_pricemax(request.pricemax());
      return done(true);
    }
    return done(false);
  });
  on<CGetUserStateReq, CGetUserStateResp>("get_userstate", [](auto&, auto& merchant, const auto&, auto& reply) {
    reply = merchant.state;
    // Must follow the assignment, which overwrites the whole reply.
    reply.set_timestamp(quint64(World::clock()));
    return PB_RESP_SUCCESS;
  });
  on<CGetPostCountReq, CGetPostCountResp>("get_post_count", [](auto&, auto& merchant, const auto& request,
                                                               auto& reply) {
    // No categories in the request means all posts. For posts in the categories 3, 3 and 5, asking
    // for 3 gives 2, and asking for none gives 3.
    const auto& categories = request.cateid();
    reply.set_count(quint32(std::count_if(merchant.posts.begin(), merchant.posts.end(), [&](const Post& post) {
      return categories.empty() || std::find(categories.begin(), categories.end(), post.category) != categories.end();
    })));
    return PB_RESP_SUCCESS;
  });
  on<CReportCoordinateReq, Nothing>("report_coordinate", [](auto&, auto& merchant, const auto& request, auto&) {
    merchant.place = request;
    return PB_RESP_SUCCESS;
  });
  on<CPayREsultAckReq, Nothing>("pay_result_ack", [](auto&, auto& merchant, const auto& request, auto&) {
    merchant.payAcks.append(QString::fromStdString(request.data()));
    return PB_RESP_SUCCESS;
  });
  on<CGetInfoAbstractReq, CGetInfoAbstractResp>("get_info_abstract",
                                                [](auto&, auto& merchant, const auto& request, auto& reply) {
                                                  for (const Post& post : merchant.posts)
                                                    if (post.id == request.infoid())
                                                      reply.set_data(post.text.toStdString());
                                                  // The data is set only if a post has the id, so its
                                                  // presence tells whether one was found.
                                                  return done(reply.has_data());
                                                });
  on<CCustomerPostInfoReq, CCustomerPostInfoResp>(
      "customer_recommend", [this](auto&, auto& merchant, const auto& request, auto& reply) {
        // The post's category selects the customers. A post that nobody wants still succeeds, with
        // an empty list; an id that is not among the merchant's posts fails.
        for (const Post& post : merchant.posts) {
          if (post.id != request.infoid()) continue;
          for (const Person* const customer : people.customersFor(post.category)) {
            CRecommendInfo* const info = reply.add_infos();
            info->set_uid(customer->uid);
            // The clock counts milliseconds, and the field takes seconds: 5000 becomes 5.
            info->set_resptime(quint32(World::clock() / 1000));
          }
          return done(true);
        }
        return done(false);
      });
}

UserService::Code UserService::login(IMSession& session, const CUserLoginReq& request, CUserLoginResp& reply) {
  if (askForCode) {
    // take() also removes the code, so each one serves a single attempt, right or wrong. After a
    // wrong one, a retry with the same vcode_session finds nothing and gets a new picture from the
    // branch below.
    const QByteArray code = codes_.take(QByteArray::fromStdString(request.vcode_session()));
    if (code.isEmpty()) {
      const auto [codeSession, picture] = makeCode();
      reply.set_vcode_session(codeSession);
      reply.set_vcode_pic(picture);
      return PB_RESP_CLIENT_NEED_VCODE;
    }
    if (code != QByteArray::fromStdString(request.vcode_ustring())) return PB_RESP_CLIENT_VCODE_WRONG;
  }
  Person* const merchant = people.findAccount(QString::fromStdString(request.username()));
  if (!merchant) return PB_RESP_CLIENT_ERROR_USERNOTEXIST;
  if (merchant->password != QString::fromStdString(request.passwd())) return PB_USER_LOGIN_RESP_PASSWD_ERROR;

  // A merchant keeps one session for each source type: a login from a second device of the same
  // type ends the first. The session itself is skipped, as it may log in again.
  for (const auto& other : server_.sessions(merchant->uid))
    if (other.get() != &session && other->sourceType == session.sourceType) kick(*other, session.sourceType, 1);
  // From here on, on() accepts requests of this session, so it must come after all checks.
  session.uid = merchant->uid;
  // Written without changeProfile(), so a login neither raises profileStamp nor notifies anybody.
  merchant->profile[USER_FIELD_MOBILE_STATUS] = QString::number(request.status());
  reply.set_uid(merchant->uid);
  reply.set_username(request.username());
  reply.set_session(randomBytes(16));
  if (request.has_pc_code()) reply.set_pc_code(request.pc_code());
  return PB_RESP_SUCCESS;
}

// Unlike login(), this reports a wrong name or password as a success of the IM call; the refusal
// is in resp_data, where code "1" stands for failure and "0" for success. The IM session is not
// changed, and the caller gets a cookie for relay().
UserService::Code UserService::passportLogin(const CUserPassportLoginReq& request, CUserPassportLoginResp& reply) {
  const Person* const merchant = people.findAccount(QString::fromStdString(request.username()));
  if (!merchant || merchant->password != QString::fromStdString(request.passwd())) {
    reply.set_resp_data(R"({"code":"1","errorMsg":"用户名或密码错误"})");
    return PB_RESP_SUCCESS;
  }
  reply.set_uid(merchant->uid);
  reply.set_cookie(web_.issueCookie(QByteArray::number(merchant->uid)).toStdString());
  reply.set_resp_data(R"({"code":"0"})");
  return PB_RESP_SUCCESS;
}

UserService::Code UserService::relay(Person& merchant, const CUserHttpRequestReq& request,
                                     CUserHttpRequestResp& reply) {
  const QByteArray cookie = QByteArray::fromStdString(request.cookie());
  const Call call = relayedCall(request);
  // The cookie must belong to the merchant of this IM session; one that was issued to somebody
  // else is refused.
  if (!withoutCookie_.contains(call.name) && !web_.hasCookie(QByteArray::number(merchant.uid), cookie))
    return PB_RESP_CLIENT_OP_NOT_PERMIT;

  // Puts the form together again as a page expects it in an HTTP body: "a=1" and "b=2" become
  // "a=1&b=2".
  QByteArrayList form;
  for (const std::string& parameter : request.postparam()) form += QByteArray::fromStdString(parameter);
  const HttpRequest page{call.method,
                         call.name,
                         call.values,
                         {{"cookie", cookie}},
                         form.join('&')};
  // Search backwards, to find the longest matching path first: the map sorts "/a/b/" behind "/a/".
  for (auto one = pages_.crbegin(); one != pages_.crend(); ++one) {
    // A path without a final '/' matches only itself: "/a" does not serve "/a/b", but "/a/" does.
    if (one->first != page.path && !(one->first.endsWith('/') && page.path.startsWith(one->first))) continue;
    reply.set_data(one->second(merchant, page).toStdString());
    return PB_RESP_SUCCESS;
  }
  return PB_RESP_SERVER_ERROR;
}

// The code has four digits, 1000 to 9999, as the upper bound is excluded. It waits in codes_ under
// the session bytes until login() takes it.
std::pair<std::string, std::string> UserService::makeCode() {
  const std::string session = randomBytes(8);
  const QByteArray code = QByteArray::number(QRandomGenerator::system()->bounded(1000, 10000));
  codes_.insert(QByteArray::fromStdString(session), code);
  return {session, "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"80\" height=\"30\"><text x=\"10\" y=\"22\">" +
                       code.toStdString() + "</text></svg>"};
}

// The session is not closed here. It merely loses its uid, after the notice is sent, and can log
// in again.
void UserService::kick(IMSession& session, quint32 fromSourceType, quint32 reason) {
  CUserKickoutNotifyReq message;
  message.set_reason(reason);
  message.set_from_source_type(fromSourceType);
  session.notify(USER, "kickout", message);
  session.uid = 0;
}

int UserService::kickOut(quint64 uid, quint32 fromSourceType, quint32 reason) {
  // Fetched once before the loop, because kick() clears the uid by which sessions are found;
  // asking again for the count would miss them.
  const auto sessions = server_.sessions(uid);
  for (const auto& session : sessions) kick(*session, fromSourceType, reason);
  return int(sessions.size());
}

// `by` is the session that made the change, or null if the server did. It gets no notice, as it
// knows the change already. An unknown uid or an empty set of fields leaves the stamp as it is.
void UserService::changeProfile(quint64 uid, const QMap<quint32, QString>& fields, const IMSession* by) {
  Person* const person = people.find(uid);
  if (!person || fields.isEmpty()) return;
  // Raised once per call, however many fields change: three fields take stamp 4 to 5.
  ++person->profileStamp;
  CUserSelfChangeNotifyReq toSelf;
  CUserNotifyReq toOthers;
  toSelf.set_from_source_type(by ? by->sourceType : 0);
  toOthers.set_from_uid(uid);
  for (auto field = fields.begin(); field != fields.end(); ++field) {
    person->profile[field.key()] = *field;
    CInfoValue* const value = toSelf.add_info_values();
    value->set_field(field.key());
    value->set_info_value(field->toStdString());
    *toOthers.add_info_values() = *value;
  }
  // Goes through the sessions of all users, not just of friends. The user's other devices get the
  // source type of the change, everybody else gets the uid, and sessions without a login get
  // nothing.
  for (const auto& session : server_.sessions()) {
    if (session->uid == 0 || session.get() == by) continue;
    if (session->uid == uid)
      session->notify(USER, "self_change_notify", toSelf);
    else
      session->notify(USER, "change_notify", toOthers);
  }
}

const World::Member<UserService> userService;

}  // namespace localserver
