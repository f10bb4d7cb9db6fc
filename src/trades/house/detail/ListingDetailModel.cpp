/*
 * Answers the detail screen's requests about a listing and reacts when a change of a listing has
 * ended. Most answers are written into the shared record, and the reply then only tells that this
 * is done. Ended changes arrive in changeEnded, which updates the record, raises changes_ and
 * broadcasts the news. The readers of marks and push state compare changes_ with its value at the
 * time of asking, so that an older answer does not overwrite a newer change.
 */
#include "house/detail/ListingDetailModel.h"

#include "events/Reports.h"
#include "house/ListingEvents.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Settings.h"
#include "runtime/DLogger.h"
#include "services/membership/MemberPosts.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// How the app reacts to a change of a listing. It sends `report` in any case. Only after a success, `write` updates the
// record, and POST_STATUS_CHANGE_SUCCESS carries `news`.
struct Consequence {
  EventName change;
  const char *news, *report;
  void (*write)(HousePostLstData&);
};

// A negative count means that the number is unknown, and it must stay so: 4 becomes 5, but -1
// stays -1 instead of turning into a false 0. The upper limit prevents an integer overflow.
void countOneMore(QProperty<int>& refreshes) {
  if (refreshes >= 0 && refreshes < INT_MAX) refreshes = refreshes + 1;
}

// Holds only the changes that mean the same in every category. Setting, cancelling or refreshing a
// mark depends on the category and is handled at the end of changeEnded. Deleting leaves the
// record as it is, and the news alone tells the listeners.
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
  // The answer has entries only for marks that are set, so both flags are cleared first; otherwise
  // a cancelled mark would stay. The push status is not reset: without a QRN_PUSH entry, `status`
  // and refreshNum keep their values. Setting the status back to NOT_PUSHED is left to
  // getVipNoteStateInfo.
  listing.isFreeOfDuty = listing.isSincerity = false;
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
  // Only the exact text "error" counts as a refusal. With any other result, the caller gets just
  // the `data` part of the page.
  if (page["result"].text() != "error") return page["data"];
  DLogger::log("服务器返回错误：" + page["reason"].text());
  return Failure{ResultCode::FAIL_OTHER_SERVER};
}

// The id and title come from the listing, and the other fields from the server's state. The same
// function serves both kinds of promotion, since their states have the same keys.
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

ListingDetailModel::ListingDetailModel() {
  using namespace ListingDetailEvent;
  using This = ListingDetailModel;
  serve(GET_MARKS, &This::getMarks);
  serve(GET_PUSH_STATE, &This::getVipNoteStateInfo);
  serve(GET_PROMOTIONS, &This::getPostOtherStateInfo);
  serve(GET_PICTURE,
        [this](const ListingSubject& subject, auto answer) { getPostThumbnail(web_, subject.listing->tid, answer); });
  serve(SPECIFIC_ESTATE_AUCTIONS_REQUEST, &This::getBids);
  serve(ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST, [this](const ListingSubject& subject, auto answer) {
    estateAuctionService->locationsListInfoRequest(subject.channelData->vidAbb(), subject.listing->tid, answer);
  });

  Changes::instance()
      .define(ADD_NEW_AUCTION_SUGGEST_REQUEST,
              [this](const BidApplication& wanted, const Reply<QString>& reply) {
                estateAuctionService->applyNewAuctionIdRequest(QString::number(wanted.zone.displocal_id),
                                                               wanted.subject.listing->tid, reply);
              })
      .to([](const BidApplication& wanted) {
        // The zone is part of the id, so applications for two zones of one listing are different
        // targets: listing 123 with zone 45 gives "123@45".
        return ChangeTarget{wanted.id(), wanted.subject.listing->title};
      })
      .then([](const BidApplication& wanted, const QString& bidId) {
        HousePostLstData& listing = *wanted.subject.listing;
        listing.auctionID = bidId;
        listing.localId = QString::number(wanted.zone.displocal_id);
        listing.localName = wanted.zone.displocal_name;
      })
      .orSaying("竞价申请失败，请重试");
}

// Reading the state of a listing: its marks, whether it is pushed, its promotions and bids

void ListingDetailModel::getMarks(const ListingSubject& subject, const Reply<Nothing>& reply) {
  GetFangChanPostInfoReq request;
  request.post_id = {subject.listing->tid};
  request.get_refresh_count = true;
  // The lambda copies `subject`, whose shared pointers keep the record alive until the answer
  // comes. `asked` keeps the count as it was at sending: if it was 3 and is 4 now, the answer is
  // dropped. A change of any listing counts, not just of this one.
  const auto take = [=, this, asked = changes_](const Outcome<GetFangChanPostInfoResp>& told) {
    if (!told) return reply(told.failure());
    if (asked != changes_) return getMarks(subject, reply);
    // An answer without posts is still a success, and the record then keeps its marks.
    if (!told->post_infos.isEmpty()) takeMarks(told->post_infos.first(), *subject.listing);
    reply(Nothing{});
  };
  relay_.ask<GetFangChanPostInfoResp>(IMSocket::vip(), &IVip::getFangChanPostInfo, request, take);
}

void ListingDetailModel::getVipNoteStateInfo(const ListingSubject& subject, const Reply<Nothing>& reply) {
  const auto take = [=, this, asked = changes_](const Outcome<Json>& state) {
    if (!state) return reply(state.failure());
    // Checked before anything is written, so a dropped answer leaves no trace in the record. The
    // reply is handed on to the new request and is not called here.
    if (asked != changes_) return getVipNoteStateInfo(subject, reply);
    HousePostLstData& listing = *subject.listing;
    listing.status = (*state)["isPromote"].flag() ? HousePostLstData::PUSHED : HousePostLstData::NOT_PUSHED;
    // The present count is passed as the fallback for an answer without a usable number.
    listing.refreshNum = (*state)["refreshedCount"].toInt(listing.refreshNum);
    reply(Nothing{});
  };
  relay_
      .post(Settings::instance().promotionServer + "/infoispromte",
            {{"cateId", subject.channelData->vid}, {"infoId", subject.listing->tid}, {"productId", vipUserInfo->pid}})
      .readPage(pushStateIn, take);
}

void ListingDetailModel::getPostOtherStateInfo(const ListingSubject& subject,
                                               const Reply<std::optional<ListingPromotions>>& reply) {
  const auto promotionsOf = [listing =
                                 subject.listing](const Json& states) -> Outcome<std::optional<ListingPromotions>> {
    // No data is a success with nullopt, not a failure. isTop then keeps its value.
    if (!states.hasValue()) return std::optional<ListingPromotions>();
    const ListingPromotions told{promotionOf(states["top"], *listing), promotionOf(states["advt"], *listing)};
    listing->isTop = told.set2topData.currentstatename == "置顶中";  // the lists show this as a badge
    return std::optional(told);
  };
  relay_
      .get(Config::WF_SERVER_URL() + "/business/getstate",
           {{"source", Config::clientType}, {"uid", userInfo->selfUid}, {"infoid", subject.listing->tid}})
      .read(promotionsOf, reply);
}

void ListingDetailModel::getBids(const ListingSubject& subject, const Reply<Nothing>& reply) {
  const auto take = [listing = subject.listing, reply](const Outcome<Bids>& bids) {
    if (!bids) return reply(bids.failure());
    // Replaces the bids only after a success; after a failure the record still has the earlier
    // ones.
    listing->auctionListData.setItems({bids->begin(), bids->end()});
    reply(Nothing{});
  };
  estateAuctionService->specificEstateListRequest(subject.channelData->vidAbb(), subject.listing->tid, take);
}

// Reacting to changes of a listing

void ListingDetailModel::changeEnded(const MemberPost& post, const QString& change, bool isDone) {
  // Gives null both for a missing record and for a record of another type, so posts that are not
  // house listings are ignored.
  const auto listing = std::dynamic_pointer_cast<HousePostLstData>(post.record);
  if (!listing) return;
  const auto tell = [&](const char* news) {
    // Raised before the broadcast: a request that a listener sends while handling the news then
    // starts with the new count, and its answer is not taken for an outdated one.
    ++changes_;
    broadcast(IMEvent::POST_STATUS_CHANGE_SUCCESS, listing, QString(news));
  };
  for (const Consequence& one : CONSEQUENCES) {
    if (change != one.change) continue;
    ReportLog::report(one.report, {"cid", "result"}, {post.category, isDone ? "1" : "-1"});
    if (!isDone) return;
    one.write(*listing);
    return tell(one.news);
  }
  // The category decides which mark is meant: the same SET_MARK sets isSincerity for a rent
  // category and isFreeOfDuty for CLASSIFY_ESF. Failed changes of marks end here without a report
  // or news.
  const ListingMark* const mark = ListingMark::of(post.category);
  if (!isDone || !mark) return;
  if (change == MemberPostChange::REFRESH_MARKED) {
    countOneMore((*listing).*mark->refreshes);
    return tell(PostLstStatusType::VIPPOST_MARKREFRESH);
  }
  const bool isSet = change == MemberPostChange::SET_MARK;
  // Without this check, an unknown change would be treated as the cancelling of a mark.
  if (!isSet && change != MemberPostChange::CANCEL_MARK) return;
  (*listing).*mark->isSet = isSet;
  tell(isSet ? mark->setChange : mark->cancelChange);
}

}  // namespace velmora
