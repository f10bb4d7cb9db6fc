#include "house/desk/HouseDeskView.h"

#include "events/ReportLogData.h"
#include "model/UnReadNews.h"
#include "model/UserInfo.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

int together(int told, int unread) {
  return int(std::clamp<qint64>(qint64(told) + unread, 0, INT_MAX));
}

}  // namespace

HouseDeskView::HouseDeskView() {
  count([this] { return together(pvNum, UnReadNews::getInstance().footPrintNewsNum); },
        [this] { return together(recNum, UnReadNews::getInstance().recommendNewsNum); });
  numbers_.onPull = [] {
    ReportLog::startReport(UserInfo::getInstance().selfUid, ReportLogData::HOUSE_DESKVIEW_DOWN_REFRESH);
  };
}

void HouseDeskView::addRows(const Categories& categories) {
  if (!categories.empty()) addCheckInRow();
  for (const auto& category : categories)
    if (const HouseKind* const kind = HouseKind::of(*category)) optionGroup->add<HouseOperateGroup>(category, *kind);
  addToolsRow();
}

std::shared_ptr<HouseOperateGroupQFY> HouseDeskView::addOperateGroupQFY() {
  const auto row = std::make_shared<HouseOperateGroupQFY>();
  optionGroup->addElementAt(row, 1);  // below the check-in
  return row;
}

}  // namespace velmora
