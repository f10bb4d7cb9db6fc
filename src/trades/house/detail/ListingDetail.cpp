/*
 * Ties a category to the mark its listings can have. Two constant tables hold a mark's flag,
 * refresh count, texts and change names, and ListingMark::of picks one. Through its member
 * pointers, callers read and write a record without a branch for each mark.
 */
#include "house/detail/ListingDetail.h"

#include "house/RentCategory.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr ListingMark REAL_HOUSE{.qrnType = QRNType::QRN_REALHOUSE,
                                 .isSet = &PostLstData::isSincerity,
                                 .refreshes = &PostLstData::sincerityRefreshCount,
                                 .caption = "诚信房源",
                                 .setQuestion = "确定要设置为诚信房源？",
                                 .cancelQuestion = "确定要取消诚信房源？信息将不在诚信专区展示！",
                                 .setChange = PostLstStatusType::VIPPOST_REALHOUSE,
                                 .cancelChange = PostLstStatusType::VIPPOST_CANCELREALHOUSE};
constexpr ListingMark TAX_FREE{.qrnType = QRNType::QRN_FREETAX,
                               .isSet = &PostLstData::isFreeOfDuty,
                               .refreshes = &PostLstData::freeOfDutyRefreshCount,
                               .caption = "免税房源",
                               .setQuestion = "确定要设置免税房源？免税房源有效期为7天",
                               .cancelQuestion = "确定要取消免税房源吗？免税房源标签将作废",
                               .setChange = PostLstStatusType::VIPPOST_TAXFREE,
                               .cancelChange = PostLstStatusType::VIPPOST_CANCELTAXFREE};

}  // namespace

void ListingSubject::report(const char* key) const {
  ReportLog::report(key, {"cid"}, {channelData->vid});
}

// A category that is neither a rent category nor CLASSIFY_ESF gives null, so check the result
// before using it.
const ListingMark* ListingMark::of(const QString& category) {
  if (isRentCategory(category)) return &REAL_HOUSE;
  return category == VipBrokerData::CLASSIFY_ESF ? &TAX_FREE : nullptr;
}

// Compares addresses, not contents. It therefore works only on a pointer that of() has returned: a
// copy of a mark would match no category of the member.
bool ListingMark::isOpenTo(const VipUserInfo& member) const {
  return member.userServerPostInfo.find([this](const VipBrokerData& his) { return of(his.vid) == this; }) != nullptr;
}

}  // namespace velmora
