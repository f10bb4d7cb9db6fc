/*
 * Answers the three requests of the offer screens: a page of listings, an offer in a chat, and an
 * offer through the site. Listings come from one of two server calls, whose different post types
 * are converted to the same row type. Both ways of offering end in markAnswered(), which updates
 * the stored recommendation and tells the lists to reload. The arrival time in the offer is the
 * key to that record, so it has to be passed through unchanged.
 */
#include "chat/leads/answer/ZhiNengTuiJianDetailsModel.h"

#include "chat/leads/LeadEvents.h"
#include "imsocket/vip/PostItems.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

using Listing = std::shared_ptr<ZNTJHouseListData>;

constexpr qint64 HOUSE_MEMBERSHIP = 100301;

// Returns the address of the picture's small version: it has "tiny" in place of the first "big".
QString thumbnailOf(QString picture) {
  // Only the first match is replaced: "/big/big1.jpg" becomes "/tiny/big1.jpg". An address without
  // "big" is returned as it is.
  const QString big = "big";
  const qsizetype at = picture.indexOf(big);
  return at < 0 ? picture : picture.replace(at, big.size(), "tiny");
}

Listing listingOf(const ListedPost& post, const QString& id, qint64 addedSeconds, const ListingWish& wish) {
  const auto listing = std::make_shared<ZNTJHouseListData>();
  QStringList places{post.area, post.business_area};
  // Drops empty names before joining, so that a post with just an area "A" shows "A" and not "A-".
  places.removeAll(QString());
  listing->id = id;
  listing->title = post.title;
  listing->url = post.post_pc_url;
  // value(0) gives an empty string for a post without pictures, where an index would be out of
  // range.
  listing->image = thumbnailOf(post.pic_url.value(0));
  // If the time can't be converted, the date stays empty.
  if (const auto added = TimeShift::fromSeconds(QString::number(addedSeconds)))
    listing->timeStr = TimeShift::getTimeByFormat("MM-DD", *added);
  listing->business = wish.area.isEmpty() ? places.join('-') : wish.area;
  listing->price = wish.price;
  listing->cateID = wish.catentryId;
  return listing;
}

Listing listingOf(const PostInfo& post, const ListingWish& wish) {
  return listingOf(post, post.postId, post.time, wish);
}

// These posts have a price of their own, which replaces the customer's price set by the shared
// function. Of the rental categories, CLASSIFY_ZF is not counted for the discount.
Listing listingOf(const FangChanPostInfo& post, const ListingWish& wish) {
  const Listing listing = listingOf(post, post.postid, post.addTime, wish);
  listing->price = post.price;
  listing->isRenting = wish.catentryId == VipBrokerData::CLASSIFY_ZZF || wish.catentryId == VipBrokerData::CLASSIFY_HZF;
  return listing;
}

// Turns a server reply of either type into a page of rows. The type of the posts selects the
// matching listingOf(). The answer and the wish are captured by value because the reply can arrive
// after askForListings() has returned. A failure is passed on unchanged.
template <class Told>
Reply<Told> pageTo(const Answer<Page<ZNTJHouseListData>>& answer, const ListingWish& wish) {
  return [answer, wish](const Outcome<Told>& told) {
    if (!told) return answer(told.failure());
    Page<ZNTJHouseListData> page;
    for (const auto& post : told->postList) page.rows.push_back(listingOf(post, wish));
    answer(page);
  };
}

}  // namespace

ZhiNengTuiJianDetailsModel::ZhiNengTuiJianDetailsModel() {
  serve(ChatListEvent::GET_POST_LIST, &ZhiNengTuiJianDetailsModel::askForListings);
  serve(ChatListEvent::OFFER_IN_CHAT, &ZhiNengTuiJianDetailsModel::offerInChat);
  serve(ChatListEvent::SEND_RECOMMEND, &ZhiNengTuiJianDetailsModel::sendRecommend);
}

// Runs ahead of the requests. The offline code lets a screen tell this case from other failures.
int ZhiNengTuiJianDetailsModel::reqFilter(const HandleTokenPtr&) {
  return UserInfo::isOnline ? ResultCode::SUCCESS : ResultCode::FAIL_OFFLINE;
}

void ZhiNengTuiJianDetailsModel::askForListings(const PageQuery<ListingWish>& page,
                                                const Answer<Page<ZNTJHouseListData>>& answer) {
  const ListingWish& wish = page.filter;
  // Both conditions are needed: a member who asks for a category outside the housing ones gets the
  // ordinary list, as does a broker without a membership.
  if (vipInfo->isVipBroker && VipBrokerData::checkVipBrokerHouse(wish.catentryId))
    brokerManager->getVipPostList(wish.catentryId, HOUSE_MEMBERSHIP,
                                  EConstGetFangChanPostListTypes::GET_ANGCHAN_REPERTORY_POST_LIST, page.number,
                                  page.size, pageTo<VipFangChanGetPostListResp>(answer, wish));
  else
    brokerManager->getPostList(wish.catentryId, page.number, page.size, pageTo<GetPostListResp>(answer, wish));
}

// The result says only whether the chat could be opened. The recommendation is marked later,
// through `onceSent`, so a card that doesn't get through leaves it unanswered. An unchosen
// discount is passed as an empty string, which keeps the NOT_CHOSEN value out of the card.
Outcome<Nothing> ZhiNengTuiJianDetailsModel::offerInChat(const ListingOffer& offer) {
  const int tenths = offer.listing->concession;
  const ChatViewInfo::Recommendation recommendation{
      .postID = offer.listing->id,
      .title = offer.wish,
      .houseType = offer.houseType,
      .concession = tenths == Concession::NOT_CHOSEN ? QString() : QString::number(tenths),
      .msg = offer.words,
      .onceSent = bound([this, time = offer.time] { markAnswered(time); })};
  return openChat({.partner = contactOf(offer.uid), .zntjData = recommendation});
}

void ZhiNengTuiJianDetailsModel::sendRecommend(const ListingOffer& offer, const Answer<Nothing>& answer) {
  webMsgManager->sendRecommend(offer.uid, *offer.listing, offer.words,
                               bound([this, time = offer.time, answer](const Outcome<Nothing>& sent) {
                                 // Marks the record before answering, so the change is already
                                 // written when the screen reacts to the success. A failed offer
                                 // stays open and can be sent again.
                                 if (sent) markAnswered(time);
                                 answer(sent);
                               }));
}

void ZhiNengTuiJianDetailsModel::markAnswered(qint64 time) {
  sqlManager->pushNotify_update(time, "ispush", 1);
  broadcast(ChatListEvent::UPDATA_ZHINENGTUIJIAN);
}

}  // namespace velmora
