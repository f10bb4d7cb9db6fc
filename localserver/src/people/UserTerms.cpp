#include "localserver/calls/Terms.h"
#include "localserver/chat/PayResults.h"
#include "localserver/people/People.h"
#include "localserver/people/SmsCodes.h"
#include "localserver/places/Places.h"
#include "localserver/web/WebSessions.h"
#include "user/Broker.pb.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

using namespace velmora::proto::user;

// The most logins of one account in a minute. More than one is normal, because a client may log in again after its
// connection broke.
constexpr size_t MOST_LOGINS = 20;
constexpr qint64 MINUTE_MS = 60'000;
constexpr quint32 NO_QUERY_TYPE = quint32(-1);
enum : quint32 { OF_HIMSELF = 1, OF_OTHERS = 2 };

template <class Message>
Message messageOf(const Asked& asked) {
  Message message;
  message.ParseFromString(asked.call.body.toStdString());
  return message;
}

// Returns what is wrong with a query of profiles; empty if nothing is. Each kind of query asks for its own fields, in a
// fixed order.
QString askedFields(const Asked& asked) {
  const auto query = messageOf<CUserQueryReq>(asked);
  const std::vector<quint32> fields(query.query_fields().begin(), query.query_fields().end());
  const bool isHe = asked.merchant && query.query_uids_size() == 1 && query.query_uids(0) == asked.merchant->uid;
  if (query.query_uids_size() != query.query_uid_timestamp_size()) return "each user needs a time stamp";
  if (query.query_type() == OF_HIMSELF)
    return isHe && fields == std::vector<quint32>{3, 2, 4, 33, 22, 23} ? "" : "no query of his own profile";
  if (query.query_type() == NO_QUERY_TYPE)
    return isHe && fields == std::vector<quint32>{USER_FIELD_RECOMMEND_SWITCH} ? "" : "no query of his switch";
  const std::vector<quint32> ofFriends{3, 2, 27, 26}, ofOneFound{3, 2, 7, 27, 26};
  return fields == ofFriends || (fields == ofOneFound && query.query_uids_size() == 1) ? "" : "not a friend's fields";
}

// Returns an error text if the query has a time stamp that is newer than the profile itself; else empty.
QString knownStamps(const Asked& asked) {
  const auto query = messageOf<CUserQueryReq>(asked);
  for (int i = 0; i < std::min(query.query_uids_size(), query.query_uid_timestamp_size()); ++i) {
    const Person* const person = asked.world.get<People>().find(query.query_uids(i));
    if (person && query.query_uid_timestamp(i) > person->profileStamp)
      return QString("%1 never had the time stamp %2").arg(person->uid).arg(query.query_uid_timestamp(i));
  }
  return {};
}

// Accepts the merchant's account, whether it is written in upper or lower case.
QString hisAccount(const Asked& asked, const QString& value) {
  return asked.merchant && value.compare(asked.merchant->account, Qt::CaseInsensitive) == 0 ? "" : "not his";
}

QString hisPassword(const Asked& asked, const QString& value) {
  return asked.merchant && value == asked.merchant->password ? "" : "not his";
}

// Accepts a business area. Accepts any value if the district in the call comes from the false data that the server
// sends in some tests.
Judge businessAreaOf(const char* district) {
  return either(businessArea(), [district](const Asked& asked, const QString&) {
    return asked.world.calls.untruths.has(asked.call.value(district)) ? "" : "no business area";
  });
}

// Returns what is wrong with a request to change one of a broker's conditions for recommended customers; empty if
// nothing is. The request must also contain the former city and areas.
QString replacesCondition(const Asked& asked) {
  const auto set = messageOf<CSetBrokerParamReq>(asked);
  if (!asked.merchant) return "nobody is logged in";
  const bool isKnown = std::ranges::any_of(asked.merchant->conditions, [&](const CBrokerParam& one) {
    return one.usertype() == set.usertype() && one.cityid() == set.oldcityid() && one.areaid() == set.oldareaid() &&
           one.bizid() == set.oldbizid() && one.isvip() == set.isvip();
  });
  if (!isKnown) return "replaces none of his conditions";
  const bool isOff = set.pricemin() == 0 && set.pricemax() == 0;
  return isOff || set.pricemin() < set.pricemax() ? "" : "the lowest price is above the highest";
}

// Returns what is wrong with the new business area; empty if nothing is. Its ids and its name must belong together.
QString namesNewArea(const Asked& asked) {
  const auto set = messageOf<CSetBrokerParamReq>(asked);
  const Places& places = asked.world.get<Places>();
  const Locality* const area = places.locality(int(set.newbizid()));
  const Locality* const district = places.locality(int(set.newareaid()));
  if (!area || !district || area->parent != district->id || district->parent != int(set.newcityid()))
    return "the new business area lies elsewhere";
  const QString name = district->name + ' ' + area->name;
  return !set.has_newbusinessname() || set.newbusinessname() == name.toStdString() ? "" : "the new area is " + name;
}

QString tellsPayResult(const Asked& asked, const QString& value) {
  const bool wasTold = asked.merchant && asked.world.get<PayResults>().wasTold(asked.merchant->uid, value);
  return wasTold ? "" : "he was told nothing like it";
}

struct UserTerms {
  explicit UserTerms(World& world) {
    Terms(world, "user.login")
        .has("username", anything())  // username and passwd are whatever the merchant types
        .has("passwd", anything())
        .has("client_version", like(R"(\d+(\.\d+)+)"))
        .has("pc_code", text(64, 0))  // the hardware address; empty on a device without a network card
        .has("status", oneOf({1, 4}))
        .has("session_timeout", is("43200"))
        .may("device_token", anything())  // in the push service's own format
        .holds([this](const Asked& asked) { return tooOften(asked); });
    Terms(world, "user.passport_login").has("username", hisAccount).has("passwd", hisPassword);
    for (const char* name :
         {"user.get_session", "user.get_timestamp", "user.get_broker", "user.get_userstate", "user.get_post_count"})
      Terms(world, name);
    Terms(world, "user.query")
        .each("query_uids", somebody())
        .each("query_uid_timestamp", integer(0, UINT32_MAX))
        .each("query_fields", integer(1, 41))
        .has("query_type", oneOf({OF_HIMSELF, OF_OTHERS, NO_QUERY_TYPE}))
        .holds(askedFields)
        .holds(knownStamps);
    // A client sets either the merchant's online status, or whether customers are recommended to the merchant.
    Terms(world, "user.set_info")
        .has("set_values.field", oneOf({USER_FIELD_MOBILE_STATUS, USER_FIELD_RECOMMEND_SWITCH}))
        .has("set_values.info_value", integer(0, 8))
        .holds([](const Asked& asked) {
          const bool isSwitch = asked.call.value("set_values.field").toInt() == USER_FIELD_RECOMMEND_SWITCH;
          return isSwitch && asked.call.value("set_values.info_value").toInt() > 1 ? "a switch is 0 or 1" : "";
        });
    Terms(world, "user.set_broker")
        .has("oldcityid", city())
        .has("oldareaid", district())
        .has("oldbizid", businessAreaOf("oldareaid"))
        .has("newcityid", city())
        .has("newareaid", district())
        .has("newbizid", businessAreaOf("newareaid"))
        .may("newbusinessname", text(50))
        .has("pricemin", integer(0, UINT32_MAX))
        .has("pricemax", integer(0, UINT32_MAX))
        .has("usertype", oneOf({BROKER_TYPE_ZUFANG, BROKER_TYPE_ERSHOU}))
        .has("isvip", oneOf({"true", "false"}))
        .holds(replacesCondition)
        .holds(namesNewArea);
    Terms(world, "user.report_coordinate")
        .has("bd_lat", latitude())
        .has("bd_lon", longitude())
        .has("gg_lat", is("nan"))
        .has("gg_lon", is("nan"))
        .each("userType", categoryOfHis());
    Terms(world, "user.pay_result_ack").has("data", tellsPayResult);
    Terms(world, "user.http_request")
        .has("url", webAddress())
        .has("method", oneOf({HTTP_REQUEST_GET, HTTP_REQUEST_POST}))
        .may("cookie",
             [](const Asked& asked, const QString& value) {
               const auto& sessions = asked.world.get<WebSessions>();
               const QByteArray uid = QByteArray::number(asked.call.uid);
               // Accept an empty cookie: a client has none until the passport service has answered.
               return value.isEmpty() || sessions.hasCookie(uid, value.toUtf8()) ? "" : "not his cookie";
             })
        .each("postparam", like(R"([^=&]+=[\s\S]*)"))
        .holds([](const Asked& asked) {
          const bool posts = asked.call.value("method").toInt() == HTTP_REQUEST_POST;
          return asked.call.values.contains("postparam") && !posts ? "a form that is not posted" : "";
        });
    Terms(world, "code.gen_sms_code").has("cell", mobile());
    Terms(world, "code.check_sms_code").has("code", text(20)).has("cell", [](const Asked& asked, const QString& value) {
      return asked.world.get<SmsCodes>().wasAsked(value.toULongLong()) ? "" : "no code was asked for with it";
    });
    nobodyAsks(world, {"user.get_vcode", "user.quick_connect", "user.kickout_other_terminal", "user.add_data",
                       "user.modify_data", "user.del_data", "user.query_data", "user.get_info_abstract",
                       "user.customer_recommend"});
  }

  QString tooOften(const Asked& asked) {
    const qint64 now = asked.world.clock();
    std::vector<qint64>& times = logins[asked.call.value("username")];
    std::erase_if(times, [now](qint64 time) { return now - time >= MINUTE_MS; });
    times.push_back(now);
    return times.size() > MOST_LOGINS ? QString("%1 times in a minute").arg(times.size()) : "";
  }

  std::map<QString, std::vector<qint64>> logins;  // times of the logins, by account
};

const World::Member<UserTerms> userTerms;

}  // namespace
}  // namespace localserver
