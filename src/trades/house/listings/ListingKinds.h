#pragma once

#include "events/Reports.h"
#include "house/Reports.h"
#include "house/listings/HousePostLstData.h"
#include "model/VipInfo.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

// An action for many rows of a list at once.
struct ListingBatch {
  EventName change;                     // the change made to each ticked listing: one of MemberPostChange
  const char *enter, *leave, *confirm;  // captions of its buttons
  const char *startReport, *summaryReport;
  // The end of the final message, as in "3条刷新成功". It must contain "成功" (success): the line about failures has
  // "失败" in its place. A push uses ListingFamily::pushed instead.
  const char* done = "条刷新成功";

  bool makes(const EventName& one) const { return change.text == one.text; }
  bool takes(const HousePostLstData& listing) const { return !makes(MemberPostChange::PUSH) || !listing.isPushed(); }
};

namespace HouseListType {
enum : int { STOCK = 1, PUSH = 2 };
}

// One of the lists of a broker's listings: its source, how its rows look, and what can be done with them.
struct ListingKind {
  enum TagPlace { BEFORE_VIEWS, AT_THE_RIGHT };

  const char* caption;
  const char* empty;

  // One of these three is the source of the list. If none is set, the list is made of the broker's bids.
  int listType = 0;            // all listings, or only the pushed ones (a HouseListType)
  int mark = 0;                // the listings with this mark, such as tax-free (a QRNType)
  const char* path = nullptr;  // path on the business web server

  // The member of a row that counts the refreshes for this list: a listing can be refreshed as an ordinary, as a
  // genuine and as a tax-free one. Null: the list has no such count.
  QProperty<int> PostLstData::*refreshes = nullptr;
  QString (*tag)(const HousePostLstData&) = nullptr;  // returns a row's tag; empty: no tag
  TagPlace tagPlace = BEFORE_VIEWS;
  bool showsBadges = false;

  std::optional<ListingBatch> batch = {};
  const char* notOpened = nullptr;  // shown in place of the list if the broker's membership does not include `mark`
  const char* report = nullptr;     // key of the usage report about opening this list; only for promotions

  bool isPromotion() const { return !listType && !mark; }
};

// The lists that have a tab of their own.
namespace HouseVipProductType {

inline constexpr ListingKind HOUSELIST_STOCK{
    .caption = "库存房源",
    .empty = "您还没有库存房源信息",
    .listType = HouseListType::STOCK,
    .tag = [](const HousePostLstData& row) { return row.isPushed() ? row.statusName() : QString(); },
    .showsBadges = true,
    .batch = ListingBatch{MemberPostChange::PUSH, "批量推送", "取消推送", "确认推送",
                          ReportLogData::HOUSEVIEW_BATCH_PUSH_SUMMIT_BTN,
                          ReportLogData::HOUSEVIEW_BATCH_PUSH_SUCCESS_COUNT}};

inline constexpr ListingKind HOUSELIST_PUSH{
    .caption = "推送房源",
    .empty = "您还没有推送信息\n快去库存房源里推送一条吧",
    .listType = HouseListType::PUSH,
    .refreshes = &PostLstData::refreshNum,
    .tag = [](const HousePostLstData& row) { return row.isPushed() ? "已刷新" + row.refreshNumName() : QString(); },
    .batch = ListingBatch{MemberPostChange::REFRESH, "批量刷新", "取消刷新", "确认刷新",
                          ReportLogData::HOUSEVIEW_BATCH_FRESH_SUMMIT_BTN,
                          ReportLogData::HOUSEVIEW_BATCH_FRESH_SUCCESS_COUNT}};

inline constexpr ListingKind HOUSELIST_REALHOUSE{
    .caption = "诚信房源",
    .empty = "您还没有诚信房源\n快去库存房源里选条信息做设置吧",
    .mark = QRNType::QRN_REALHOUSE,
    .refreshes = &PostLstData::sincerityRefreshCount,
    .tag = [](const HousePostLstData& row) -> QString { return "诚信刷新" + row.sincerityRefreshNumName(); },
    .batch = ListingBatch{MemberPostChange::REFRESH_MARKED, "批量刷新", "取消操作", "诚信刷新", nullptr,
                          ReportLogData::HOUSEVIEW_BATCH_REALHOUSEFRESH_SUCCESS_COUNT},
    .notOpened = "您尚未开通诚信房源服务\n如有需要请联系销售人员"};

inline constexpr ListingKind HOUSELIST_TAXFREE{
    .caption = "免税房源",
    .empty = "您还没有免税房源\n快去库存房源里选条信息做设置吧",
    .mark = QRNType::QRN_FREETAX,
    .refreshes = &PostLstData::freeOfDutyRefreshCount,
    .tag = [](const HousePostLstData& row) -> QString { return "免税刷新" + row.freeOfDutyRefreshNumName(); },
    .batch = ListingBatch{MemberPostChange::REFRESH_MARKED, "批量刷新", "取消操作", "免税刷新", nullptr,
                          ReportLogData::HOUSEVIEW_BATCH_TAXFREEFRESH_SUCCESS_COUNT},
    .notOpened = "您尚未开通免税房源服务\n如有需要请联系销售人员"};

}  // namespace HouseVipProductType

// The lists of promoted listings. They share the last tab of the listings' screen, which shows one of them at a time.
namespace HousePromotionType {

inline constexpr ListingKind ALL{.caption = "在线推广",
                                 .empty = "您还没有对任何信息进行过商业推广",
                                 .path = "/business/getlist",
                                 .showsBadges = true,
                                 .report = HouseReportLogData::HOUSE_PROMOTIONTAB_CLICK};

constexpr ListingKind onePromotion(const char* caption, const char* empty, const char* path, const char* report) {
  return {.caption = caption,
          .empty = empty,
          .path = path,
          .tag = [](const HousePostLstData& row) { return row.promotionState; },
          .tagPlace = ListingKind::AT_THE_RIGHT,
          .report = report};
}
inline constexpr ListingKind BIDDING = onePromotion("竞价", "您还没有对任何信息进行过竞价操作", nullptr,
                                                    HouseReportLogData::HOUSE_PROMOTION_FILTER_BID_CLICK);
inline constexpr ListingKind TOP = onePromotion("置顶", "您还没有对任何信息进行过置顶操作", "/business/top/getlist",
                                                HouseReportLogData::HOUSE_PROMOTION_FILTER_TOP_CLICK);
inline constexpr ListingKind INTELLIGENCE =
    onePromotion("智能推广", "您还没有对任何信息进行过智能推广操作", "/business/advt/getlist",
                 HouseReportLogData::HOUSE_PROMOTION_FILTER_INTELLIGENCE_CLICK);

// The lists among which the broker can choose on the tab of promoted listings.
inline constexpr const ListingKind* OFFERED[] = {&ALL, &BIDDING, &TOP, &INTELLIGENCE};

}  // namespace HousePromotionType

// The differences between the listing screens of the categories.
struct ListingFamily {
  // The list of the listings that the broker has marked as genuine ("real house") or as tax-free. It has a tab of its
  // own. Null if the category has no such mark.
  const ListingKind* marked = nullptr;
  bool searchesPromotions = false;
  const char* pushed = "条推送成功";
};

}  // namespace velmora
