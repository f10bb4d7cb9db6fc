/*
 * Turns posts, promoted posts and bids into one type of row, so that the lists need not know where
 * a row came from. Posts and promoted posts are copied into new records, while a bid's own record
 * is edited and becomes the row. The source supplies the vid for the price text, and its kind adds
 * what the list itself implies about a row.
 */
#include "house/listings/ListingReaders.h"

#include "utils/TimeShift.h"

namespace velmora::ListingReaders {
namespace {

QString dayOf(const std::optional<qint64>& timeMs) {
  return timeMs ? TimeShift::getTimeByFormat("MM-DD", *timeMs) : QString();
}

Listing fromPost(const FangChanPostInfo& post, const ListingSource& source) {
  const auto row = std::make_shared<HousePostLstData>();
  row->isVip = true;
  row->tid = post.postid;
  row->title = post.title;
  row->postUrl = post.postUrl;
  row->time = dayOf(TimeShift::fromSeconds(QString::number(post.addTime)));
  row->community = post.village;
  row->room = post.houseType;
  row->price = VipBrokerData::getVipPriceByVid(post.price, source.channelData->vid);
  row->dispCateId = QString::number(post.cate_id);
  row->viewNum = post.yesterdayVisitCount;
  // Being in a list that was requested by this mark is enough: the row gets the mark even if the
  // post's own flag is not set. The same holds below for the duty mark and the list of pushed
  // posts.
  row->isSincerity = post.real_hourse || source.kind->mark == QRNType::QRN_REALHOUSE;
  row->isFreeOfDuty = post.freetax_hourse || source.kind->mark == QRNType::QRN_FREETAX;
  if (post.push_hourse || source.kind->listType == HouseListType::PUSH) row->status = HousePostLstData::PUSHED;
  // The kind names the member that holds its refresh count, so a count is stored only for kinds
  // that have one.
  if (source.kind->refreshes) (*row).*source.kind->refreshes = post.refresh_count;
  return row;
}

Listing fromPromotedPost(const Json& post, const ListingSource& source) {
  const auto row = std::make_shared<HousePostLstData>();
  const QString state = post["state"].text();
  row->isVip = true;
  row->tid = post["infoId"].id();
  row->title = post["title"].text();
  row->postUrl = post["postUrl"].text();
  // The server sends milliseconds here, but fromSeconds() takes seconds: 5000 becomes 5. Without a
  // whole number the row gets no day.
  if (const auto ms = post["postDate"].wholeNumber())
    row->time = dayOf(TimeShift::fromSeconds(QString::number(*ms / 1000)));
  row->community = post["village"].text();
  row->room = post["houseType"].text();
  row->price = VipBrokerData::getVipPriceByVid(post["price"].text(), source.channelData->vid);
  row->viewNum = post["visCount"].toInt();
  row->isSincerity = post["real_hourse"].flag();
  row->isFreeOfDuty = post["freetax_hourse"].flag();
  row->promotionState = state;
  row->isPromotionUseing = state == "使用中" || state == "置顶中";
  // In the list of all promotions one state text can name several at once: a text with both 竞 and
  // 顶 sets isBidding and isTop, but not isIntelligent.
  if (source.kind == &HousePromotionType::ALL) {
    row->isBidding = state.contains("竞");
    row->isTop = state.contains("顶");
    row->isIntelligent = state.contains("智");
  }
  return row;
}

}  // namespace

Page<HousePostLstData> fromPosts(const QList<FangChanPostInfo>& posts, const ListingSource& source) {
  Page<HousePostLstData> page;
  for (const FangChanPostInfo& post : posts) page.rows.push_back(fromPost(post, source));
  return page;
}

Outcome<Page<HousePostLstData>> fromPromoted(const Json& answer, const ListingSource& source, int pageSize) {
  const bool hasOnlyRows = answer["respData"].isList() && !answer["respCode"].hasValue();
  const Outcome<Json> rows = hasOnlyRows ? answer["respData"] : WEB_ENVELOPE.open(answer);
  if (!rows) return rows.failure();
  // A missing value counts as a list without rows, but a value of another type, such as a text, is
  // a failure.
  if (rows->hasValue() && !rows->isList()) return Failure{ResultCode::FAIL_SERVER_DATA};
  Page<HousePostLstData> page;
  for (const Json& post : rows->items()) page.rows.push_back(fromPromotedPost(post, source));
  // Count before rows are left out below. If 35 rows arrive for a page size of 35 and one has no
  // id, 34 remain, and the list would seem to end here.
  page.more = std::ssize(page.rows) >= pageSize;
  // Leave out a listing without an id. The broker can buy promotions for a listing, and the id tells the server which
  // listing they are for.
  std::erase_if(page.rows, [](const Listing& row) { return row->tid.isEmpty(); });
  return page;
}

Page<HousePostLstData> fromBids(const Bids& bids, const ListingSource& source) {
  // Counts the bids of each listing, with or without a price. Bids without an id are dropped from
  // the count and so get no row.
  QHash<QString, int> zones;
  for (const Listing& bid : bids) ++zones[bid->tid];
  zones.remove({});
  Page<HousePostLstData> page{.rows = {}, .more = false};
  for (const Listing& bid : bids) {
    if (bid->orderDesc.contains("未出价") || !zones.contains(bid->tid)) continue;
    // take() also removes the id, so later bids for the same listing are skipped. With three bids
    // for one listing, the first of which has no price, the second becomes the row and shows 3个区域.
    bid->promotionState = QString::number(zones.take(bid->tid)) + "个区域";
    bid->isPromotionUseing = true;
    if (!bid->price.isEmpty()) bid->price = VipBrokerData::getVipPriceByVid(bid->price, source.channelData->vid);
    page.rows.push_back(bid);
  }
  return page;
}

std::optional<int> remainOf(const Json& page) {
  // The fallback of -1 puts a missing number and a negative one in the same case. A count of 0 is
  // kept, as it means that nothing is left.
  const int count = page.toInt(-1);
  return count < 0 ? std::nullopt : std::optional(count);
}

}  // namespace velmora::ListingReaders
