#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct LocaluserRow {
  QString uid;
  QString account;
  QString nickname;
  QString signature;
  int isopensound = 0;  // sound: 1 on, -1 off
  QString vibration;    // "1" on, "-1" off
  QString quietHours;   // "1|22:00|08:00", or with -1 in front when they are off
  QString realName;
  QString footprintTip;  // tells used-car dealers of visitors: "1" on, "-1" off
  SQL_ROW_AS("localuser", "uid, account, nickname, signature, isopensound, reserve1, reserve2, reserve3, reserve4", uid,
             account, nickname, signature, isopensound, vibration, quietHours, realName, footprintTip)
};

// The user's own profile and reminder settings: one row, in which a new user finds the defaults.
class LocaluserProxy : public TableProxy<LocaluserProxy> {
 public:
  // Sets these columns in the user's row and leaves the others as they are; adds the row when there is none.
  bool updata_localuser(const QString& uid, const SqlFields& fields);
  std::optional<LocaluserRow> settingGet_localuser(const QString& uid);
};

}  // namespace velmora
