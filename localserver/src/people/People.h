#pragma once

#include <QtCore/QJsonObject>
#include <QtCore/QList>
#include <QtCore/QMap>
#include <QtCore/QString>
#include <map>
#include <optional>
#include <vector>

#include "sign/Sign.pb.h"
#include "user/Broker.pb.h"
#include "vip/Vip.pb.h"

namespace localserver {

struct Post {
  quint64 id = 0;
  quint32 category = 0;
  QString text;
};

// A merchant, who can log in, or a customer, who cannot.
struct Person {
  quint64 uid = 0;
  QString account;
  QString password;
  QMap<quint32, QString> profile;  // by EConstUserField
  quint32 profileStamp = 1;        // raised with each change
  // Versions of the friend, black and team lists by EConstTimeStampType: whoever changes a list raises its stamp.
  QMap<int, quint32> listStamps = {{1, 1}, {2, 1}, {3, 1}};

  // Of merchants.
  velmora::proto::user::CGetUserStateResp state;
  std::vector<velmora::proto::user::CBrokerParam> conditions;
  QList<Post> posts;
  std::optional<velmora::proto::user::CReportCoordinateReq> place;  // the last that was reported
  QStringList payAcks;
  // What the desks show.
  velmora::proto::vip::CGetVipInfoResp membership;
  velmora::proto::vip::CGetRecommendCountResp counts;
  velmora::proto::sign::CGetStateResp checkIn;
  QJsonObject recruiter;  // the recruitment web server's profile; empty for whoever does not recruit

  // Of customers.
  QList<quint32> wants;  // the categories that they look for
  QString wish;          // the house that they want, in their own words

  bool isMerchant() const { return !account.isEmpty(); }
};

// Everybody whom the server knows, at first those of files/people.json.
class People {
 public:
  People();

  // Null for a stranger. Good as long as the server lives.
  Person* find(quint64 uid);
  Person* findAccount(const QString& account);
  void add(const Person& person) { people_[person.uid] = person; }
  QList<const Person*> all() const;
  // Those who look for this category.
  QList<const Person*> customersFor(quint32 category) const;
  // Those with a wish take turns; null when nobody has one.
  const Person* nextWithWish(quint64 afterUid) const;

 private:
  std::map<quint64, Person> people_;
};

}  // namespace localserver
