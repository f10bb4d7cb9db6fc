#pragma once

#include <QtCore/QJsonObject>
#include <map>

namespace localserver {

// The promotions and prices that the server has last offered for each post. SmartTerms and TopTerms check that clients
// buy only what was offered.
struct Offers {
  struct Plan {
    QString start, end, key;
  };
  std::map<quint64, QJsonObject> smart, top;
  std::map<quint64, Plan> priced;
};

}  // namespace localserver
