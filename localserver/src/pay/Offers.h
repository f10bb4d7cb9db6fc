#pragma once

#include <QtCore/QJsonObject>
#include <map>

namespace localserver {

// What the merchants were last offered for each post: their orders are held against it.
struct Offers {
  struct Plan {
    QString start, end, key;
  };
  std::map<quint64, QJsonObject> smart, top;
  std::map<quint64, Plan> priced;
};

}  // namespace localserver
