#include "sql/proxy/VillageProxy.h"

#include "runtime/Clock.h"
#include "sql/SQLConnect.h"

namespace velmora {

bool VillageProxy::insertPublishData(const QString& villageName) {
  return userTable().write("INSERT OR REPLACE INTO village(name, time) VALUES (?, ?)", villageName,
                           Clock::instance().now());
}

std::vector<VillageRow> VillageProxy::selectVillage(int count) {
  return userTable().rows<VillageRow>("ORDER BY time DESC, rowid DESC LIMIT ?", count);
}

}  // namespace velmora
