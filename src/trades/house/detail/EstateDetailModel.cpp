/*
 * Answers the detail screen's questions about a listing, and writes marks, push state and bids
 * straight into the record that the lists share. Finished changes come to changeEnded(), which
 * updates that record, advances `changes_` and broadcasts the news. Reads of marks and push state
 * remember the value of `changes_` from when they were sent and ask again if it has moved, so an
 * older answer can't undo a newer change. Applying for a bid is defined in the constructor,
 * together with how to find out whether it worked.
 */
#include "house/detail/EstateDetailModel.h"

#include "events/IMEvent.h"
#include "events/Reports.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Settings.h"
#include "runtime/DLogger.h"
#include "services/membership/MemberPosts.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// What follows when something has been done to a listing.
struct Consequence {
  // The key by which changeEnded() finds the entry. `report` is sent after a failure too, `news`
  // and `write` are used only after a success.
  EventName change;
  const char *news, *report;
  void (*write)(HousePostLstData&);
};

void countOneMore(QProperty<int>& refreshes) {
  // A negative number means unknown and must stay so: 4 becomes 5, but -1 stays -1 rather than
  // turning into a false 0. The upper limit prevents an overflow.
  if (refreshes >= 0 && refreshes < INT_MAX) refreshes = refreshes + 1;
}

// Changes of marks aren't in this table, because their field and news depend on the category;
// changeEnded() handles them after it.
constexpr Consequence CONSEQUENCES[] = {
    {MemberPostChange::PUSH, PostLstStatusType::VIPPOST_PUSH, ReportLogData::PUSH_VIPPOST_OVER,
     [](HousePostLstData& listing) { listing.status = HousePostLstData::PUSHED; }},
    {MemberPostChange::CANCEL_PUSH, PostLstStatusType::VIPPOST_CANCELPUSH, ReportLogData::CANCELPUSH_VIPPOST_OVER,
     [](HousePostLstData& listing) { listing.status = HousePostLstData::NOT_PUSHED; }},
    {MemberPostChange::REFRESH, PostLstStatusType::VIPPOST_REFRESH, ReportLogData::REFRESH_VIPPOST_OVER,
     [](HousePostLstData& listing) { countOneMore(listing.refreshNum); }},
    {MemberPostChange::DELETE, PostLstStatusType::VIPPOST_DELETE, ReportLogData::DELETE_VIPPOST_OVER,
     [](HousePostLstData&) {}}};

void takeMarks(const FangChanPostInfo& post, HousePostLstData& listing) {
  // Only sets what the answer names: a type that is missing leaves its fields as they were. That a
  // listing is not pushed is learned from getPushState().
  for (const RefreshCount& count : post.new_refresh_count) {
    if (count.qrn_type == QRNType::QRN_FREETAX) {
      listing.isFreeOfDuty = true;
      listing.freeOfDutyRefreshCount = count.refresh_count;
    } else if (count.qrn_type == QRNType::QRN_REALHOUSE) {
      listing.isSincerity = true;
      listing.sincerityRefreshCount = count.refresh_count;
    } else if (count.qrn_type == QRNType::QRN_PUSH) {
      listing.status = HousePostLstData::PUSHED;
      listing.refreshNum = count.refresh_count;
    }
  }
}

Outcome<Json> pushStateIn(const Json& page) {
  if (!page.isObject()) {
    DLogger::log("数据解析失败");
    return Failure{ResultCode::FAIL_SERVER_DATA};
  }
  // Only the text "error" counts as a refusal; an answer without a result is accepted.
  if (page["result"].text() != "error") return page["data"];
  DLogger::log("服务器返回错误：" + page["reason"].text());
  return Failure{ResultCode::FAIL_OTHER_SERVER};
}

HousePromotionData promotionOf(const Json& state, const HousePostLstData& listing) {
  return {.postid = listing.tid,
          .posttitle = listing.title,
          .currentstatename = state["state"].text(),
          .currentstateid = state["stateId"].toInt(),
          .canuse = state["canUse"].text(),
          .toptipmsg = state["topTipMsg"].text(),
          .desc = state["desc"].text()};
}

}  // namespace

EstateDetailModel::EstateDetailModel() {
  using namespace EstateDetailEvent;
  using This = EstateDetailModel;
  serve(GET_MARKS, &This::getMarks);
  serve(GET_PUSH_STATE, &This::getPushState);
  serve(GET_PROMOTIONS, &This::getPostOtherStateInfo);
  serve(GET_PICTURE,
        [this](const Estate& estate, auto answer) { getPostThumbnail(web_, estate.listing->tid, answer); });
  serve(SPECIFIC_ESTATE_AUCTIONS_REQUEST, &This::getBids);
  serve(ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST, [this](const Estate& estate, auto answer) {
    estateAuctionService->locationsListInfoRequest(estate.category->vidAbb(), estate.listing->tid, answer);
  });

  using Found = std::optional<QString>;
  Changes::instance()
      .define(ADD_NEW_AUCTION_SUGGEST_REQUEST,
              [this](const BidApplication& wanted, const Reply<QString>& reply) {
                estateAuctionService->applyNewAuctionIdRequest(QString::number(wanted.zone.displocal_id),
                                                               wanted.estate.listing->tid, reply);
              })
      .to([](const BidApplication& wanted) {
        // The id joins listing and zone, so bids for two zones of one listing are different
        // things: listing "12" in zone 7 is "12@7", in zone 8 "12@8".
        return Thing{wanted.id(), wanted.estate.listing->title};
      })
      .provedBy([this](const BidApplication& wanted, const Reply<Found>& reply) {
        // Keeps three cases apart: a failure says nothing about the bid, an empty Found says that
        // the listing has no bid in this zone, and a filled one carries the bid's id.
        const auto find = [wanted, reply](const Outcome<Bids>& bids) {
          if (!bids) return reply(bids.failure());
          const auto bid = std::ranges::find(*bids, QString::number(wanted.zone.displocal_id), &PostLstData::localId);
          reply(bid == bids->end() ? Found() : Found((*bid)->auctionID));
        };
        const Estate& estate = wanted.estate;
        estateAuctionService->specificEstateListRequest(estate.category->vidAbb(), estate.listing->tid, find);
      })
      .then([](const BidApplication& wanted, const QString& bidId) {
        // Written into the listing itself, because the detail screen then opens the new bid with
        // this same record.
        HousePostLstData& listing = *wanted.estate.listing;
        listing.auctionID = bidId;
        listing.localId = QString::number(wanted.zone.displocal_id);
        listing.localName = wanted.zone.displocal_name;
      })
      .orSaying("竞价申请失败，请重试");
}

// Reading

void EstateDetailModel::getMarks(const Estate& estate, const Reply<Nothing>& reply) {
  GetFangChanPostInfoReq request;
  request.post_id = {estate.listing->tid};
  request.get_refresh_count = true;
  const auto take = [=, this, asked = changes_](const Outcome<GetFangChanPostInfoResp>& told) {
    if (!told) return reply(told.failure());
    // If `changes_` was 3 when the request was sent and a push has made it 4, the answer may
    // describe the time before the push, so it is dropped and requested again. The counter covers
    // all listings, so a change to another one also causes a new request.
    if (asked != changes_) return getMarks(estate, reply);
    if (!told->post_infos.isEmpty()) takeMarks(told->post_infos.first(), *estate.listing);
    reply(Nothing{});
  };
  relay_.ask<GetFangChanPostInfoResp>(IMSocket::vip(), &IVip::getFangChanPostInfo, request, take);
}

void EstateDetailModel::getPushState(const Estate& estate, const Reply<Nothing>& reply) {
  const auto take = [=, this, asked = changes_](const Outcome<Json>& state) {
    if (!state) return reply(state.failure());
    if (asked != changes_) return getPushState(estate, reply);
    HousePostLstData& listing = *estate.listing;
    listing.status = (*state)["isPromote"].flag() ? HousePostLstData::PUSHED : HousePostLstData::NOT_PUSHED;
    // The present number is the default, so an answer without a number doesn't erase it.
    listing.refreshNum = (*state)["refreshedCount"].toInt(listing.refreshNum);
    reply(Nothing{});
  };
  relay_
      .post(Settings::instance().promotionServer + "/infoispromte",
            {{"cateId", estate.category->vid}, {"infoId", estate.listing->tid}, {"productId", vipUserInfo->pid}})
      .within(POST_CHANGE_PATIENCE_MS)
      .readPage(pushStateIn, take);
}

void EstateDetailModel::getPostOtherStateInfo(const Estate& estate,
                                              const Reply<std::optional<EstatePromotions>>& reply) {
  const auto promotionsOf = [listing = estate.listing](const Json& states) -> Outcome<std::optional<EstatePromotions>> {
    // No data is a successful answer with nothing to tell, not a failure, so the caller gets an
    // empty optional.
    if (!states.hasValue()) return std::optional<EstatePromotions>();
    const EstatePromotions told{promotionOf(states["top"], *listing), promotionOf(states["advt"], *listing)};
    listing->isTop = told.top.currentstatename == "置顶中";  // its row shows it too
    return std::optional(told);
  };
  relay_
      .get(Config::WF_SERVER_URL() + "/business/getstate",
           {{"source", Config::clientType}, {"uid", userInfo->selfUid}, {"infoid", estate.listing->tid}})
      .read(promotionsOf, reply);
}

void EstateDetailModel::getBids(const Estate& estate, const Reply<Nothing>& reply) {
  const auto take = [listing = estate.listing, reply](const Outcome<Bids>& bids) {
    if (!bids) return reply(bids.failure());
    // Replaces the whole list, so bids that have ended disappear. After a failure, the old list
    // stays.
    listing->auctionListData.setItems({bids->begin(), bids->end()});
    reply(Nothing{});
  };
  estateAuctionService->specificEstateListRequest(estate.category->vidAbb(), estate.listing->tid, take);
}

// What was changed

void EstateDetailModel::changeEnded(const MemberPost& post, const QString& change, bool isDone) {
  // Null if the change came without a record or with one of another type; then there is nothing
  // here to update.
  const auto listing = std::dynamic_pointer_cast<HousePostLstData>(post.record);
  if (!listing) return;
  const auto tell = [&](const char* news) {
    // Must come before the broadcast: a screen that hears the news may ask for the push state at
    // once, and with the old number its answer would be taken as outdated and requested a second
    // time.
    ++changes_;
    broadcast(IMEvent::POST_STATUS_CHANGE_SUCCESS, listing, QString(news));
  };
  for (const Consequence& one : CONSEQUENCES) {
    if (change != one.change) continue;
    ReportLog::startReport(userInfo->selfUid, one.report, {"cid", "result"}, {post.category, isDone ? "1" : "-1"});
    if (!isDone) return;
    // Written before the news goes out, since the screens redraw from this record when they hear
    // it.
    one.write(*listing);
    return tell(one.news);
  }
  const EstateMark* const mark = EstateMark::of(post.category);
  if (!isDone || !mark) return;
  if (change == MemberPostChange::REFRESH_MARKED) {
    countOneMore((*listing).*mark->refreshes);
    return tell(PostLstStatusType::VIPPOST_MARKREFRESH);
  }
  // Whatever else gets this far counts as a cancelled mark, so a new kind of change must be
  // handled above this line.
  const bool isSet = change == MemberPostChange::SET_MARK;
  (*listing).*mark->isSet = isSet;
  tell(isSet ? mark->setChange : mark->cancelChange);
}

}  // namespace velmora
