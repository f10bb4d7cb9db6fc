#include "house/listings/VipHouseListDataModel.h"

#include "events/IMEvent.h"
#include "house/listings/ListingReaders.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Settings.h"
#include "services/calls/Tally.h"
#include "services/membership/AccountBalance.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int BATCH_CALL_DEADLINE_MS = 30'000;  // long after the summary: what was done late still shows

std::optional<Nothing> verdictOfPromotion(const Json& page) {
  const bool isDone = !page["msg"].text().isEmpty() && page["bizCode"].value() == QJsonValue("0");
  return isDone ? std::optional(Nothing()) : std::nullopt;
}

std::optional<int> remainOf(const Json& page) {
  const int count = page.toInt(-1);
  return count < 0 ? std::nullopt : std::optional(count);
}

}  // namespace

VipHouseListDataModel::VipHouseListDataModel() {
  using namespace VipHouseListViewEvent;
  serve(GET_VIP_POSTLIST_EVENT, [this](const Query& query, auto answer) {
    const ListingKind& kind = *query.filter.kind;
    if (kind.listType || kind.mark) return getVipPostList(query, answer);
    kind.path ? getVipPostListByPromotion(query, answer) : getBiddingList(query, answer);
  });
  serve(GET_VIP_PUSHREMAIN_EVENT, [this](const QString& vid, auto answer) { getRemain("/promotecount", vid, answer); });
  serve(GET_VIP_REFRESHREMAIN_EVENT,
        [this](const QString& vid, auto answer) { getRemain("/refreshcount", vid, answer); });
  serve(GET_VIP_PROMOTION_BALANCE_EVENT, [this](const Reply<Money>& reply) { getAccountBalance(relay_, reply); });
  serve(POSTLIST_BATCH_EVENT, &VipHouseListDataModel::runBatch);
}

// The lists

void VipHouseListDataModel::getVipPostList(const Query& query, const PageReply& reply) {
  const ListingSource& source = query.filter;
  VipFangChanGetPostListReq request;
  for (const QString& id : source.channel->vid.split('|')) request.cateID.append(id.toUInt());
  request.type = source.kind->listType;
  if (request.type) request.productid = QString::number(vipUserInfo->pid);
  request.qrn_type = source.kind->mark;
  request.pageNum = query.number;
  request.pageSize = query.size;
  relay_.ask<VipFangChanGetPostListResp>(
      IMSocket::vip(), &IVip::getFangchanPostlist, request, [source, reply](const auto& list) {
        list ? reply(ListingReaders::fromPosts(list->postList, source)) : reply(list.failure());
      });
}

void VipHouseListDataModel::getVipPostListByPromotion(const Query& query, const PageReply& reply) {
  const ListingSource& source = query.filter;
  web_.get(source.kind->path, {{"pagenum", query.number}, {"pagesize", query.size}, {"cid", source.channel->vid}})
      .read([query](const Json& rows) { return ListingReaders::fromPromoted(rows, query.filter, query.size); }, reply);
}

void VipHouseListDataModel::getBiddingList(const Query& query, const PageReply& reply) {
  const ListingSource& source = query.filter;
  estateAuctionService->userAllAuctionsListRequest(
      source.channel->vidAbb(), [source, reply](const Outcome<Bids>& bids) {
        bids ? reply(ListingReaders::fromBids(*bids, source)) : reply(bids.failure());
      });
}

// What is left to spend

Call VipHouseListDataModel::promotionService(const char* path, Parameters form) {
  form.append({"productId", vipUserInfo->pid});
  return relay_.post(Settings::instance().promotionServer + path, form);
}

void VipHouseListDataModel::getRemain(const char* path, const QString& vid, const Reply<int>& reply) {
  promotionService(path, {{"cateId", vid}}).readPage(remainOf, reply);
}

// The batches

void VipHouseListDataModel::runBatch(const ListingOrder& order, const Reply<int>& reply) {
  const ListingKind& kind = *order.source.kind;
  const QString uid = userInfo->selfUid, vid = order.source.channel->vid;
  if (kind.batch->startReport) ReportLog::startReport(uid, kind.batch->startReport, {"cid"}, {vid});
  const auto sumUp = [&kind, uid, vid, reply](int successes) {
    ReportLog::startReport(uid, kind.batch->summaryReport, {"cid", "count"}, {vid, QString::number(successes)});
    reply(successes);
  };
  const auto tally =
      std::make_shared<Tally>(int(order.listings.size()), kind.batch->patienceMs, UserSession::instance().bound(sumUp));
  for (const Listing& listing : order.listings) {
    // An earlier batch may still wait for this very answer, and quota is spent once.
    const std::pair deed(&kind, listing->tid);
    if (!unanswered_.insert(deed).second) {
      tally->count(false);
      continue;
    }
    operate(order, listing->tid, [this, &kind, deed, listing, tally](const Outcome<Nothing>& done) {
      unanswered_.erase(deed);
      if (done) announce(kind, listing);
      tally->count(bool(done));
    });
  }
}

void VipHouseListDataModel::operate(const ListingOrder& order, const QString& tid, const Reply<Nothing>& reply) {
  const ListingKind& kind = *order.source.kind;
  if (kind.batch->deed == ListingBatch::REFRESH_UNDER_MARK) return refreshUnderMark(kind.mark, tid, reply);
  const Call call = kind.batch->deed == ListingBatch::PUSH
                        ? promotionService("/promote", {{"infoId", tid}, {"promotionDays", order.days}})
                        : promotionService("/refresh", {{"infoId", tid}});
  call.within(BATCH_CALL_DEADLINE_MS).readPage(verdictOfPromotion, reply);
}

void VipHouseListDataModel::refreshUnderMark(int mark, const QString& tid, const Reply<Nothing>& reply) {
  OperatorFangChanPostReq request;
  request.timeOut = BATCH_CALL_DEADLINE_MS;
  request.post_id = tid;
  request.qrn_type = mark;
  request.op_type = FangChanPostOpType::OP_REFRESH;
  request.username = userInfo->account;
  request.passwd = userInfo->password;
  relay_.ask<OperatorFangChanPostResp>(
      IMSocket::vip(), &IVip::operatorFangchanPost, request, [reply](const auto& verdict) {
        verdict && verdict->error_code == 0 ? reply(Nothing()) : reply(Failure{ResultCode::FAIL_OTHER_SERVER});
      });
}

void VipHouseListDataModel::announce(const ListingKind& kind, const Listing& listing) {
  using namespace PostLstStatusType;
  if (kind.refreshes)
    if (QProperty<int>& count = (*listing).*kind.refreshes; count >= 0) count = count + 1;
  const ListingBatch::Deed deed = kind.batch->deed;
  const QString change = deed == ListingBatch::PUSH      ? VIPPOST_PUSH
                         : deed == ListingBatch::REFRESH ? VIPPOST_REFRESH
                                                         : VIPPOST_MARKREFRESH;
  broadcast(IMEvent::POST_STATUS_CHANGE_SUCCESS, listing, change);
}

}  // namespace velmora
