/*
 * Turns the state of the optimisation into the two texts below the button: a title for the status,
 * and under it the numbers of waiting jobs or, after a successful run, a line of encouragement.
 */
#include "zp/optimize/ZPOptimizeInfo.h"

namespace velmora {
namespace {

QString inGray(const QString& html) {
  return "<font color='#99928d'>" + html + "</font>";
}

QString inBlue(const QString& html) {
  return "<font color='#0FB3EA'>" + html + "</font>";
}

}  // namespace

QString ZPOptimizeInfo::optimizeTitleStr() const {
  switch (optimizeStatus) {
    case ZPStatusType::STATUS0:
      break;
    case ZPStatusType::STATUS6:
      return "正在检查账户状态…";
    case ZPStatusType::STATUS1:
      return "您的招聘效果可以优化！";
    case ZPStatusType::STATUS3:
      return "您的账户状态良好，请继续保持！";
    case ZPStatusType::STATUS4:
      return "亲，网络不稳定哦。再次检测试下吧";
    case ZPStatusType::STATUS9:
      return "正在优化...";
    case ZPStatusType::STATUS2:
      return "优化完成！";
    case ZPStatusType::STATUS5:
      return "亲，再次检测试下吧！";
  }
  // STATUS0 ends here with an empty title. As the switch has no default, a compiler can warn about
  // a new status without a text.
  return {};
}

QString ZPOptimizeInfo::optimizeContentStr() const {
  if (workWaits()) return inGray(counts());
  if (optimizeStatus == ZPStatusType::STATUS2) return inGray("持续优化，招聘效果最多提升" + inBlue("120%"));
  return {};
}

QString ZPOptimizeInfo::counts() const {
  // Binds by position, so the names must follow the order of the members in ZPOptimizeDataVO. All
  // three have the same type, so a mix-up would still compile.
  const auto& [refresh, premium, extension] = WaitOptimizeData;
  const auto piece = [](const char* caption, const QList<ZPJobVO>& jobs) {
    return jobs.isEmpty() ? QString() : caption + inBlue(QString::number(jobs.size()));
  };
  QStringList pieces{piece(isVip ? "刷新职位   " : "刷新职位 ", refresh), piece("设置精品 ", premium),
                     piece("精品延长 ", extension)};
  // Kinds without jobs gave empty texts, which would leave gaps when joined.
  pieces.removeAll(QString());
  return pieces.join(refresh.isEmpty() ? "    " : "   ");
}

}  // namespace velmora
