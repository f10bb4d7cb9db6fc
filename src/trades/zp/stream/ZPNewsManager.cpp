#include "zp/stream/ZPNewsManager.h"

#include "events/Reports.h"
#include "runtime/DLogger.h"

namespace velmora {

QString ZPNewsInfoVO::freeResumeNewsStr() const {
  const QString worth = " 份价值<font color='#0FB3EA'>10</font>元的简历";
  if (freeResumeNewsNum == 0) return "全城简历向您开放，点击查看";
  if (freeResumeNewsNum > 99) return "您可领取 &nbsp;<font color='#0FB3EA'>99+</font>&nbsp;" + worth;
  return "您可免费领取 " + QString::number(freeResumeNewsNum) + worth;
}

void ZPNewsManager::getZPNewsInfo(const Reply<ZPNewsInfoVO>& reply) {
  if (loadFlag_) return reply(zpNewsInfo);
  DLogger::log("zp getZPNewInfo");
  hire_.command(ZPInterfaceConfig::LOAD_STATISTICS, {{ReportLogData::ZP_USER_TYPE, zpUserInfo->userType}})
      .read([this](const Json& counts) { return take(counts); }, reply);
}

std::optional<ZPNewsInfoVO> ZPNewsManager::take(const Json& counts) {
  if (loadFlag_) return zpNewsInfo;  // an earlier answer had the counts
  if (!counts.isObject()) return std::nullopt;
  loadFlag_ = true;
  zpNewsInfo.freeResumeNewsNum = std::max(0, counts["freeresume"].toInt());
  const qint64 applications = qint64(zpNewsInfo.applyResumeNewsNum) + counts["applyresume"].toInt();
  zpNewsInfo.applyResumeNewsNum = int(std::clamp<qint64>(applications, 0, INT_MAX));
  if (zpNewsInfo.freeResumeNewsNum != 0) zpNewsInfo.newTimes = Clock::instance().now();
  return zpNewsInfo;
}

void ZPNewsManager::freeResumesTaken() {
  zpNewsInfo.freeResumeNewsNum = 0;
  zpNewsInfo.newTimes = Clock::instance().now();
}

}  // namespace velmora
