#include "sql/proxy/SetNotDisturbProxy.h"

#include "sql/SQLConnect.h"
#include "sql/proxy/LocaluserProxy.h"

namespace velmora {

namespace {
constexpr char DEFAULT_HOURS[] = "1|22:00|08:00";
}

std::optional<QString> SetNotDisturbProxy::check_setnotdisturb() {
  return userTable("check_setnotdisturb SQLError : %1").attempt([](SqlDatabase& database) {
    const auto rows = database.rows<LocaluserRow>("ORDER BY rowid LIMIT 1");
    return std::optional(rows.empty() ? QString(DEFAULT_HOURS) : rows[0].quietHours);
  });
}

bool SetNotDisturbProxy::update_setnotdisturb(const QString& value) {
  if (value.isEmpty()) return false;
  return userTable("update_setnotdisturb SQLError : %1").write("UPDATE localuser SET reserve2 = ?", value);
}

}  // namespace velmora
