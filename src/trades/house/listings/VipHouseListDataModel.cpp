/*
 * Answers the requests of the listing screens. The constructor assigns a handler to each event.
 * Posts come over the IM socket, promoted posts and quotas come from web servers, and bids come
 * from the auction service; ListingReaders turns most of these answers into rows or counts. A
 * batch goes to Changes instead, which gives back a tally of the results.
 */
#include "house/listings/VipHouseListDataModel.h"

#include "house/listings/ListingReaders.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Settings.h"
#include "services/membership/AccountBalance.h"
#include "utils/ReportLog.h"

namespace velmora {

VipHouseListDataModel::VipHouseListDataModel() {
  using namespace VipHouseListViewEvent;
  serve(GET_VIP_POSTLIST_EVENT, [this](const Query& query, auto answer) {
    const ListingKind& kind = *query.filter.kind;
    if (!kind.isPromotion()) return getVipPostList(query, answer);
    // A promotion without a path is the list of bids, which comes from the auction service.
    kind.path ? getVipPostListByPromotion(query, answer) : getBiddingList(query, answer);
  });
  serve(GET_VIP_PUSHREMAIN_EVENT, [this](const QString& vid, auto answer) { getRemain("/promotecount", vid, answer); });
  serve(GET_VIP_REFRESHREMAIN_EVENT,
        [this](const QString& vid, auto answer) { getRemain("/refreshcount", vid, answer); });
  serve(GET_VIP_PROMOTION_BALANCE_EVENT,
        [this](const Reply<std::optional<Money>>& reply) { getAccountBalance(relay_, reply); });
  serve(POSTLIST_BATCH_EVENT, &VipHouseListDataModel::runBatch);
}

// Requesting the lists of listings

void VipHouseListDataModel::getVipPostList(const Query& query, const PageReply& reply) {
  const ListingSource& source = query.filter;
  VipFangChanGetPostListReq request;
  // A vid can join several ids with a bar: "12|34" adds 12 and 34. A part that is not a number
  // becomes 0.
  for (const QString& id : source.channelData->vid.split('|')) request.cateID.append(id.toUInt());
  request.type = source.kind->listType;
  // The membership's product is sent only if the kind has a list type.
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
  web_.get(source.kind->path, {{"pagenum", query.number}, {"pagesize", query.size}, {"cid", source.channelData->vid}})
      .readPage([query](const Json& page) { return ListingReaders::fromPromoted(page, query.filter, query.size); },
                reply);
}

void VipHouseListDataModel::getBiddingList(const Query& query, const PageReply& reply) {
  const ListingSource& source = query.filter;
  // No page number is sent, as the bids come in one answer; fromBids() therefore reports that
  // there are no more pages.
  estateAuctionService->userAllAuctionsListRequest(
      source.channelData->vidAbb(), [source, reply](const Outcome<Bids>& bids) {
        bids ? reply(ListingReaders::fromBids(*bids, source)) : reply(bids.failure());
      });
}

// Requesting how many pushes and refreshes are left

void VipHouseListDataModel::getRemain(const char* path, const QString& vid, const Reply<int>& reply) {
  // The path is appended to the server address as it is, so it must begin with a slash.
  relay_.post(Settings::instance().promotionServer + path, {{"cateId", vid}, {"productId", vipUserInfo->pid}})
      .readPage(ListingReaders::remainOf, reply);
}

// Pushing or refreshing several listings at once

void VipHouseListDataModel::runBatch(const ListingOrder& order, const Reply<Nothing>& reply) {
  // This check comes before the reports, so that an attempt while offline is not counted as a
  // batch.
  if (!UserInfo::isOnline) return reply(Failure{ResultCode::FAIL_OFFLINE});
  const ListingKind& kind = *order.source.kind;
  const QString vid = order.source.channelData->vid;
  if (kind.batch->startReport) ReportLog::report(kind.batch->startReport, {"cid"}, {vid});
  // This can run after runBatch() has returned, so it copies what it needs from the order. Only
  // the kind is held by reference and must still exist by then.
  const auto sumUp = [&kind, vid, done = order.done, reply](const ChangeTally& tally) {
    ReportLog::report(kind.batch->summaryReport, {"cid", "count"}, {vid, QString::number(tally.done)});
    QStringList words;
    if (tally.done > 0) words += QString::number(tally.done) + done;
    // If some succeeded, the failures reuse the same wording: with 条推送成功 as the text, 3 done and 1
    // failed give 3条推送成功 and 1条推送失败. If none succeeded, the refusal is shown instead.
    if (tally.failed > 0)
      words += tally.done > 0 ? QString::number(tally.failed) + QString(done).replace("成功", "失败") : tally.refusal;
    if (tally.unanswered > 0) words += QString("%1条还没有收到回复").arg(tally.unanswered);
    tally.tell(words.join('\n'));
    // The batch counts as answered even if single listings failed, since the message has already
    // told the broker.
    reply(Nothing());
  };

  Changes& changes = Changes::instance();
  QList<MemberPost> posts;
  QList<MemberPush> pushes;
  QList<MemberMark> marks;
  for (const Listing& listing : order.listings) {
    // The reference is used only within this pass, because the next emplaceBack() may move the
    // posts in memory.
    const MemberPost& post = posts.emplaceBack(listing->tid, listing->title, vid, listing);
    pushes.append({post, order.pushPostTime});
    marks.append({post, kind.mark});
  }
  using namespace MemberPostChange;
  if (kind.batch->makes(PUSH)) return changes.makeAll(PUSH, pushes, sumUp);
  if (kind.batch->makes(REFRESH)) return changes.makeAll(REFRESH, posts, sumUp);
  // A batch that makes neither change above refreshes the listings under the kind's mark.
  changes.makeAll(REFRESH_MARKED, marks, sumUp);
}

}  // namespace velmora
