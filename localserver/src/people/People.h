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
  quint32 profileStamp = 1;        // version of the profile, raised by UserService::changeProfile()
  // Versions of the friend, black and team lists by EConstTimeStampType. Each change of a list must raise its version.
  QMap<int, quint32> listStamps = {{1, 1}, {2, 1}, {3, 1}};

  // The members from here to `recruiter` are used only for merchants. Only `posts` is also used for customers who offer
  // cars to dealers.
  velmora::proto::user::CGetUserStateResp state;
  std::vector<velmora::proto::user::CBrokerParam> conditions;
  QList<Post> posts;
  std::optional<velmora::proto::user::CReportCoordinateReq> place;  // the last position that the client has reported
  QStringList payAcks;
  // The next three members are shown on the merchant's desk.
  velmora::proto::vip::CGetVipInfoResp membership;
  velmora::proto::vip::CGetRecommendCountResp counts;
  velmora::proto::sign::CGetStateResp checkIn;
  QJsonObject recruiter;  // profile on the recruitment web server; empty if the merchant does not recruit

  // For customers only.
  QList<quint32> wants;  // categories in which the customer looks for something
  QString wish;          // the house that the customer wants, in the customer's words

  bool isMerchant() const { return !account.isEmpty(); }
};

// All merchants and customers whom the server knows, at first those of files/people.json.
class People {
 public:
  People();

  // Returns null if nobody has this uid. The pointer is valid as long as the server exists.
  Person* find(quint64 uid);
  Person* findAccount(const QString& account);
  void add(const Person& person) { people_[person.uid] = person; }
  QList<const Person*> all() const;
  // Returns the customers who look for something in this category.
  QList<const Person*> customersFor(quint32 category) const;
  // Returns the customer with a wish who comes next after `afterUid`, in the order of the uids. After the last one,
  // starts again at the first. Returns null if nobody has a wish.
  const Person* nextWithWish(quint64 afterUid) const;

 private:
  std::map<quint64, Person> people_;
};

}  // namespace localserver
