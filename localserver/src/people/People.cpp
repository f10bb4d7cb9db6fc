/*
 * Reads the merchants and customers from people.json into Person objects, and looks them up by
 * uid, account, category or wish. The constructor builds each Person through person(), which
 * leaves the protobuf parts to message(). A message or profile field that cannot be read ends the
 * program in check(). All lookups hand out pointers into one map, sorted by uid.
 */
#include "localserver/people/People.h"

#include <google/protobuf/util/json_util.h>

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "localserver/Files.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

using namespace velmora::proto::user;

void check(bool right, const QString& what) {
  if (!right) qFatal("people.json: %s", qPrintable(what));
}

// A key that is absent from the file arrives as an undefined value, which becomes an empty object
// and so a message with nothing set. A field name that the message type does not know is an error.
template <class Message>
Message message(const QJsonValue& value) {
  Message read;
  const std::string text = QJsonDocument(value.toObject()).toJson().toStdString();
  check(google::protobuf::util::JsonStringToMessage(text, &read).ok(), QString::fromStdString(text));
  return read;
}

Person person(const QJsonObject& from) {
  Person made;
  made.uid = quint64(from["uid"].toInteger());
  made.account = from["account"].toString();
  made.password = from["password"].toString();
  made.profile[USER_FIELD_FRIEND_LEVEL] = "2";  // by default, others must ask before they add this person as a friend
  const QJsonObject profile = from["profile"].toObject();
  // These fields come after the default above, so the file can replace it.
  for (auto field = profile.begin(); field != profile.end(); ++field) {
    EConstUserField number;
    check(EConstUserField_Parse(field.key().toStdString(), &number), field.key());
    made.profile[number] = field->toString();
  }
  // Set after the loop, so that the account wins over a user name in the file's profile.
  if (made.isMerchant()) made.profile[USER_FILED_USER_NAME] = made.account;
  made.state = message<CGetUserStateResp>(from["state"]);
  for (const QJsonValue& set : from["conditions"].toArray()) {
    made.conditions.push_back(message<CBrokerParam>(set));
    made.conditions.back().set_userid(made.uid);
  }
  for (const QJsonValue& post : from["posts"].toArray())
    made.posts.append(
        {quint64(post["id"].toInteger()), quint32(post["category"].toInteger()), post["text"].toString()});
  made.membership = message<velmora::proto::vip::CGetVipInfoResp>(from["membership"]);
  made.counts = message<velmora::proto::vip::CGetRecommendCountResp>(from["counts"]);
  made.checkIn = message<velmora::proto::sign::CGetStateResp>(from["checkIn"]);
  made.recruiter = from["recruiter"].toObject();
  for (const QJsonValue& category : from["wants"].toArray()) made.wants.append(quint32(category.toInteger()));
  made.wish = from["wish"].toString();
  return made;
}

}  // namespace

People::People() {
  const QJsonObject all = documentIn("people.json").object();
  for (const char* group : {"merchants", "customers"})
    for (const QJsonValue& one : all[group].toArray()) {
      // emplace() keeps an entry that is already there: if two people share a uid, the first one
      // read stays, and merchants are read before customers.
      Person made = person(one.toObject());
      people_.emplace(made.uid, std::move(made));
    }
}

Person* People::find(quint64 uid) {
  const auto found = people_.find(uid);
  return found == people_.end() ? nullptr : &found->second;
}

// Customers have an empty account. Without the isMerchant() test, an empty name would find one of
// them.
Person* People::findAccount(const QString& account) {
  for (auto& [uid, one] : people_)
    if (one.isMerchant() && one.account == account) return &one;
  return nullptr;
}

QList<const Person*> People::all() const {
  QList<const Person*> everybody;
  for (const auto& [uid, one] : people_) everybody.append(&one);
  return everybody;
}

QList<const Person*> People::customersFor(quint32 category) const {
  QList<const Person*> found;
  for (const auto& [uid, one] : people_)
    if (one.wants.contains(category)) found.append(&one);
  return found;
}

// Relies on the ascending order of the map. With wishes at the uids 5 and 9, afterUid 5 returns 9,
// while afterUid 9 finds nothing greater and returns `first`, which is 5.
const Person* People::nextWithWish(quint64 afterUid) const {
  const Person* first = nullptr;
  for (const auto& [uid, one] : people_) {
    if (one.wish.isEmpty()) continue;
    if (uid > afterUid) return &one;
    if (!first) first = &one;
  }
  return first;
}

}  // namespace localserver
