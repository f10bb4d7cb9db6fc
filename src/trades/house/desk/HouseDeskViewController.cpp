/*
 * Shows the broker's desk and loads its figures in steps: the rows are built once for a view, then
 * each showing asks for the quotas, the counts and the check-in state. The row for owners'
 * listings is added only after the server has said that the broker may grab them, and its number
 * is requested after that. A tap on a row is reported and passed on as a broadcast, which names
 * the list to open.
 */
#include "house/desk/HouseDeskViewController.h"

#include "events/PostingEvents.h"
#include "events/Reports.h"
#include "house/RentCategory.h"
#include "model/DictionaryKey.h"
#include "model/UnReadNews.h"
#include "runtime/DLogger.h"
#include "utils/ReportLog.h"

namespace velmora {

void HouseDeskViewController::showDeskView() {
  DLogger::log("工作台TAB");
  const auto desk = show<HouseDeskView>();
  if (!desk) return;
  desk->setUserName(userInfoManager->getMyShowName());
  if (!desk->hasRows()) buildRows(*desk);
  // Must come after buildRows(), which fills `classifyInfo_`: with an empty list, no quotas are
  // requested.
  askQuotas();
  askCounts(desk->bound([&desk = *desk](const Outcome<GetRecommendCountResp>& counted) {
    if (!counted) return;
    desk.recNum = counted->recommend_count;
    desk.pvNum = counted->remind_count;
    // The desk adds those who have come since to these counts. Without the reset, 5 visitors
    // already included in a new count of 20 would be added again, giving 25.
    UnReadNews& since = UnReadNews::getInstance();
    since.baseDeskPrintNum = 0;
    since.baseDeskRecommendNum = 0;
  }));
  ReportLog::report(ReportLogData::USE_DESKVIEW);
  askCheckInState();
}

void HouseDeskViewController::beginDay() {
  showDeskView();
  // showDeskView() requests this number only while none is known, so without this call yesterday's
  // number would stay.
  askOwnersListings();
}

void HouseDeskViewController::buildRows(HouseDeskView& desk) {
  const bool isMember = vipUserInfo->isVipBroker && vipUserInfo->vipType == QrnFatherType::QRN_FATHER_TYPE_FANGCHAN;
  classifyInfo_ = isMember ? vipUserInfo->userServerPostInfo.toVector() : HouseDeskView::Categories();
  desk.createOptionTypeGroup(classifyInfo_);
  desk.addEventListener(ClassifyBtnEvent::ITEM_CLICK_ROW,
                        listener(this, &HouseDeskViewController::itemClickClassifyHandler));
  // Requested only when the rows are built, whereas the quotas are requested at each showing.
  for (const auto& category : classifyInfo_)
    if (isRentCategory(category->vid)) numbers_.getZFEveryInfo(category, vipUserInfo->pid);
}

void HouseDeskViewController::askQuotas() {
  const auto desk = view<HouseDeskView>();
  if (!desk) return;
  numbers_.getQuotas(classifyInfo_, vipUserInfo->pid);
  if (!classifyInfo_.empty() && !desk->mayGrab) onGetQFYAbility(*desk);
  if (!isCounted_) askOwnersListings();
}

void HouseDeskViewController::onGetQFYAbility(HouseDeskView& desk) {
  qfyHouseListDataModel->getAuthority(desk.bound([this, &desk](const Outcome<bool>& mayGrab) {
    // std::exchange returns the earlier optional, which is true here as soon as it holds a value,
    // even `false`. So only the first successful answer can add the row, and a second one can't
    // add it twice.
    if (!mayGrab || std::exchange(desk.mayGrab, *mayGrab) || !*mayGrab) return;
    const auto row = desk.addOperateGroupQFY();
    row->addEventListener(TouchEvent::CLICK, listener(this, &HouseDeskViewController::qfyItemOnClick));
    ownersRow_ = row;
    askOwnersListings();
  }));
}

void HouseDeskViewController::askOwnersListings() {
  const auto row = ownersRow_.lock();
  if (!row) return;
  qfyHouseListDataModel->getHouseCount(row->bound([this, &row = *row](const Outcome<int>& count) {
    // Tells whether the request succeeded, not whether there are listings: an answer of 0 is known
    // too. After a failure, the next askQuotas() tries again.
    isCounted_ = bool(count);
    if (count) row.houseCount(*count);
    row.showLoadIcon(false);
  }));
}

void HouseDeskViewController::itemClickClassifyHandler(ClassifyBtnEvent& event) {
  const HouseKind& kind = *HouseKind::of(*event.data);
  ReportLog::report(kind.reportKey);
  if (vipUserInfo->isVipBroker)
    broadcast(kind.showListings, event.data, 0);
  else
    broadcast(IMEvent::SHOW_POST_LIST_VIEW, event.data, 0);
}

void HouseDeskViewController::qfyItemOnClick(EventObject& event) {
  DLogger::log("工作台抢房源被点击");
  ReportLog::report(ReportLogData::QFY_ITEM_CLICK);
  broadcast(HouseEvent::SHOW_QFY_HOUSE_LIST_VIEW);
  // The cast holds because onGetQFYAbility() adds this listener only to that type of row.
  // `isCounted_` stays true, so showing the desk again doesn't bring the old number back.
  static_cast<HouseOperateGroupQFY*>(event.currentTarget())->houseCount(0);
}

void HouseDeskViewController::publish() {
  broadcast(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, true, QString(DictionaryKey::POST_TYPE_HOUSE));
  ReportLog::report(ReportLogData::HOUSE_DESK_VIEW_POST_BUTTON_CLICK);
}

// Only reports the tap. The first three entries also report whether the broker is a paying member;
// the tools don't.
void HouseDeskViewController::opening(Entry entry) {
  const auto reportWithVip = [this](const char* key) {
    ReportLog::report(key, {"vip"}, {vipUserInfo->isVipBroker ? "1" : "0"});
  };
  switch (entry) {
    case VISITORS:
      return reportWithVip(ReportLogData::DESKVIEW_DAYACCESS_BTN);
    case RECOMMENDATIONS:
      return reportWithVip(ReportLogData::DESKVIEW_SUGGEST_BTN);
    case CHATS:
      return reportWithVip(ReportLogData::DESKVIEW_CHAT_BTN);
    case IMAGE_ASSISTANT:
      return ReportLog::report(ReportLogData::HOUSE_DESKVIEW_COMMON_TOOLS_IMG_CLICK);
    case MORTGAGE:
      return ReportLog::report(ReportLogData::MORTGAGE_CALCULATOR_VIEW_SHOW);
    case TAX:
      return ReportLog::report(ReportLogData::TAX_CALCULATOR_VIEW_SHOW);
  }
}

}  // namespace velmora
