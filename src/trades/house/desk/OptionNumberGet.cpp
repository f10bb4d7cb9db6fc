/*
 * Sends the requests for quotas and rental figures, and stores each answer by itself, so one
 * failure doesn't hold up the others. Quotas go into the shared WorkBenchData, figures into the
 * record of their category. The two use separate RelayCalls, so that a new round of quotas can
 * cancel the previous one without dropping figures that are still on their way.
 */
#include "house/desk/OptionNumberGet.h"

#include "house/desk/HouseDeskRows.h"
#include "house/listings/ListingReaders.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Settings.h"
#include "services/passport/PPUManager.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

std::optional<int> listingsIn(const Json& page) {
  return ListingReaders::remainOf(page["data"]);
}

std::optional<qint64> bidsIn(const Json& page) {
  const Json bids = page["data"];
  if (!bids.hasValue()) return std::nullopt;
  // Widening the first number makes the whole sum 64-bit: 2,000,000,000 + 2,000,000,000 + 0 gives
  // 4,000,000,000, which an int can't hold.
  return qint64(bids["bidding"].toInt()) + bids["showing"].toInt() + bids["unshow"].toInt();
}

}  // namespace

Call OptionNumberGet::askPromotions(RelayCalls& calls, const char* path, const VipBrokerData& category, int productId,
                                    Cookie cookie) {
  return calls.post(Settings::instance().promotionServer + path, {{"cateId", category.vid}, {"productId", productId}},
                    cookie);
}

void OptionNumberGet::getQuotas(const std::vector<Category>& categories, int productId) {
  quotas_.cancel();  // otherwise, late answers to earlier requests could replace the new numbers
  lacksQuotas_ = false;
  for (const Category& category : categories) {
    const HouseKind* const kind = HouseKind::of(*category);
    if (!kind) continue;
    for (const auto& [path, quota] :
         {std::pair("/refreshcount", kind->refreshesLeft), std::pair("/promotecount", kind->pushesLeft)})
      askPromotions(quotas_, path, *category, productId, Cookie::RAW)
          .readPage(ListingReaders::remainOf, [this, quota = quota](const Outcome<int>& left) {
            // One failure is enough to keep the flag set until the next getQuotas(). With three
            // known categories there are six requests; if five succeed, the flag is still true.
            lacksQuotas_ |= !left;
            if (left) WorkBenchData::getInstance().*quota = *left;
          });
  }
}

void OptionNumberGet::getZFEveryInfo(const Category& category, int productId) {
  PPUManager& passport = PPUManager::getinstance();
  if (passport.ppuValue().isEmpty()) {
    withCookie_ = [=, this] { getZFEveryInfo(category, productId); };
    return passport.addEventListener(PPUManager::COMPLETE, listener(this, &OptionNumberGet::onCookie));
  }
  // Makes the callback that fills one field. It holds the shared pointer, so the record still
  // exists when the answer comes.
  const auto into = [category](QString VipBrokerData::*counter) {
    return [=](const auto& count) { (*category).*counter = figure(count); };
  };
  askPromotions(relay_, "/promotedcount", *category, productId, Cookie::REFRESHING)
      .readPage(listingsIn, into(&VipBrokerData::hasRecommend));
  relay_.post(Settings::instance().bidServer + "/bidcounts", {{"dcid", category->vidAbb()}})
      .readPage(bidsIn, into(&VipBrokerData::hasBidding));
  askPromotions(relay_, "/refreshedcount", *category, productId, Cookie::REFRESHING)
      .readPage(listingsIn, into(&VipBrokerData::hasRefresh));
  GetFangChanPostTypeCountReq realHouses;
  realHouses.qrn_type = QRNType::QRN_REALHOUSE;
  relay_.ask<GetFangChanPostTypeCountResp>(
      IMSocket::vip(), &IVip::getFangChanPostTypeCount, realHouses, [category](const auto& list) {
        // A negative count is treated like a failed request, while 0 is a real count and is stored
        // as "0".
        category->hasRealHouse = list && list->count >= 0 ? QString::number(list->count) : NOT_KNOWN;
      });
}

void OptionNumberGet::onCookie(EventObject&) {
  // Emptied before the call, since getZFEveryInfo() may store a new function there if the cookie
  // is still empty. A repeated event finds nothing to run.
  if (const auto waiting = std::exchange(withCookie_, nullptr)) waiting();
}

}  // namespace velmora
