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
  QString quietHours;   // "1|22:00|08:00", or "-1|22:00|08:00" when they are off
  QString realName;
  QString footprintTip;  // sound and vibration for new visitors, for used-car dealers only: "1" on, "-1" off
  SQL_ROW_AS("localuser", "uid, account, nickname, signature, isopensound, reserve1, reserve2, reserve3, reserve4", uid,
             account, nickname, signature, isopensound, vibration, quietHours, realName, footprintTip)
};

// The user's own profile and notification settings, in one row. For a new user the row begins with the default
// settings.
class LocaluserProxy : public TableProxy<LocaluserProxy> {
 public:
  // Sets these columns in the user's row. Adds the row if there is none: `fields` must contain the uid, too.
  bool updata_localuser(const QString& uid, const SqlFields& fields);
  std::optional<LocaluserRow> settingGet_localuser(const QString& uid);
};

}  // namespace velmora
