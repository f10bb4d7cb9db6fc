/*
 * Builds the desk's rows for the broker's own listings and for the owners' listings.
 * HouseKind::of() looks up a category in a fixed table, and the entry found gives the row its icon
 * and the two quotas to show. The quota text is a binding whose changes go to the row's remark,
 * while the row for owners' listings is updated by calls from outside.
 */
#include "house/desk/HouseDeskRows.h"

#include "events/Reports.h"
#include "events/ViewEvents.h"
#include "house/RentCategory.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

constexpr double WHEEL_RIGHT = 70;

using Quotas = WorkBenchData;
// The values follow the order of the fields in HouseKind. The quotas are pointers to members, so a
// row reads the current numbers and not those at start-up. The last three kinds share one event
// for showing listings.
constexpr HouseKind KINDS[] = {
    {VipBrokerData::CLASSIFY_ZF, "resource3_0/desk/rent.png", ReportLogData::HOUSE_DESKVIEW_ZF_CLICK,
     IMEvent::SHOW_POST_ZFVIPHOUSE_LIST_VIEW, &Quotas::remaindRefreshCount_ZF, &Quotas::remaindPushCount_ZF},
    {VipBrokerData::CLASSIFY_ESF, "resource3_0/desk/resale.png", ReportLogData::HOUSE_DESKVIEW_ESF_CLICK,
     IMEvent::SHOW_POST_ESFVIPHOUSE_LIST_VIEW, &Quotas::remaindRefreshCount_ESF, &Quotas::remaindPushCount_ESF},
    {VipBrokerData::CLASSIFY_XZL, "resource3_0/desk/office.png", ReportLogData::HOUSE_DESKVIEW_XZL_CLICK,
     IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW, &Quotas::remaindRefreshCount_XZL, &Quotas::remaindPushCount_XZL},
    {VipBrokerData::CLASSIFY_SPZS, "resource3_0/desk/shop.png", ReportLogData::HOUSE_DESKVIEW_SP_CLICK,
     IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW, &Quotas::remaindRefreshCount_SP, &Quotas::remaindPushCount_SP},
    {VipBrokerData::CLASSIFY_CFCKTD, "resource3_0/desk/plant.png", ReportLogData::HOUSE_DESKVIEW_CF_CLICK,
     IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW, &Quotas::remaindRefreshCount_CF, &Quotas::remaindPushCount_CF},
};

// The text goes into the markup unescaped, so pass only numbers and fixed texts.
QString inBlue(const QString& text) {
  return "<font color='#0fb3ea'>" + text + "</font>";
}

QString inGrey(const QString& text) {
  return "<font color='#99928d'>" + text + "</font>";
}

}  // namespace

const HouseKind* HouseKind::of(const VipBrokerData& category) {
  // Every rent category is looked up as CLASSIFY_ZF, so several categories can share the first
  // entry.
  const QString vid = isRentCategory(category.vid) ? VipBrokerData::CLASSIFY_ZF : category.vid;
  const auto kind = std::ranges::find_if(KINDS, [&](const HouseKind& one) { return vid == one.vid; });
  return kind == std::end(KINDS) ? nullptr : kind;
}

HouseOperateGroup::HouseOperateGroup(const std::shared_ptr<VipBrokerData>& category, const HouseKind& kind)
    : OperateGroup(kind.sign, category->showName) {
  // `kind` is captured by reference and must outlive the row, as the entries of KINDS do. The
  // notifier `follow_` exists before this body runs, so it also passes on the first text.
  quotas_.setBinding([&kind] {
    const auto left = [](auto quota) { return inBlue(figure((Quotas::getInstance().*quota).value())); };
    return QString("剩余刷新" + left(kind.refreshesLeft) + "次，剩余推送" + left(kind.pushesLeft) + "条");
  });
  addEventListener(TouchEvent::CLICK, [this, category](EventObject&) {
    dispatchEvent(ClassifyBtnEvent(ClassifyBtnEvent::ITEM_CLICK_ROW, true, false, category));
  });
}

HouseOperateGroupQFY::HouseOperateGroupQFY() : OperateGroup("resource3_0/desk/grab.png", "抢房源") {
  loadingTip->setMiddleRight(WHEEL_RIGHT);
  houseCount(0);
  showLoadIcon(true);
}

// A count of 12 shows "12套" in blue before the grey words. Zero or less shows the general
// description instead.
void HouseOperateGroupQFY::houseCount(int count) {
  setRemark(count > 0 ? inBlue(QString::number(count) + "套") + inGrey("新上业主房源")
                      : inGrey("Orvane人工认证，真实业主房源"));
}

void HouseOperateGroupQFY::showLoadIcon(bool show) {
  loadingTip->setVisible(show);
  // Call this with false after a failed request too, or the row stays deaf to taps.
  mouseEnabled = !show;
}

}  // namespace velmora
