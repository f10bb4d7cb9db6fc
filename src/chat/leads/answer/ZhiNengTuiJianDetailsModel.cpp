#include "chat/leads/answer/ZhiNengTuiJianDetailsModel.h"

#include "events/ChatListEvent.h"
#include "imsocket/vip/PostItems.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

using House = std::shared_ptr<ZNTJHouseListData>;

constexpr qint64 HOUSE_MEMBERSHIP = 100301;

// The site keeps each picture in several sizes, and names the size first in its address.
QString thumbnailOf(QString picture) {
  const QString big = "big";
  const qsizetype at = picture.indexOf(big);
  return at < 0 ? picture : picture.replace(at, big.size(), "tiny");
}

House houseOf(const ListedPost& post, const QString& id, qint64 addedSeconds, const HouseWish& wish) {
  const auto house = std::make_shared<ZNTJHouseListData>();
  QStringList places{post.area, post.business_area};
  places.removeAll(QString());
  house->id = id;
  house->title = post.title;
  house->url = post.post_pc_url;
  house->image = thumbnailOf(post.pic_url.value(0));
  if (const auto added = TimeShift::fromSeconds(QString::number(addedSeconds)))
    house->timeStr = TimeShift::getTimeByFormat("MM-DD", *added);
  house->business = wish.area.isEmpty() ? places.join('-') : wish.area;
  house->price = wish.price;
  house->cateID = wish.catentryId;
  return house;
}

House houseOf(const PostInfo& post, const HouseWish& wish) {
  return houseOf(post, post.postId, post.time, wish);
}

House houseOf(const FangChanPostInfo& post, const HouseWish& wish) {
  const House house = houseOf(post, post.postid, post.addTime, wish);
  house->price = post.price;
  house->isRenting = wish.catentryId == VipBrokerData::CLASSIFY_ZZF || wish.catentryId == VipBrokerData::CLASSIFY_HZF;
  return house;
}

template <class Told>
VIPBrokerManager::KeyedCallback pageTo(const Answer<Page<ZNTJHouseListData>>& answer, const HouseWish& wish) {
  return [answer, wish](int code, const SocketDataAgent& agent, const QString&) {
    const Told* const told = code == APIErrorCode::SUCCESS ? agent.as<Told>() : nullptr;
    if (!told) return answer(Failure{ResultCode::FAIL_SERVER, {}, agent.code});
    Page<ZNTJHouseListData> page;
    for (const auto& post : told->postList) page.rows.push_back(houseOf(post, wish));
    answer(page);
  };
}

}  // namespace

ZhiNengTuiJianDetailsModel::ZhiNengTuiJianDetailsModel() {
  serve(ChatListEvent::GET_POST_LIST, &ZhiNengTuiJianDetailsModel::askForHouses);
  serve(ChatListEvent::OFFER_IN_CHAT, &ZhiNengTuiJianDetailsModel::offerInChat);
  serve(ChatListEvent::SEND_RECOMMEND, &ZhiNengTuiJianDetailsModel::sendRecommend);
}

int ZhiNengTuiJianDetailsModel::reqFilter(const HandleTokenPtr&) {
  return UserInfo::isOnline ? ResultCode::SUCCESS : ResultCode::FAIL_OFFLINE;
}

void ZhiNengTuiJianDetailsModel::askForHouses(const PageQuery<HouseWish>& page,
                                              const Answer<Page<ZNTJHouseListData>>& answer) {
  const HouseWish& wish = page.filter;
  if (vipInfo->isVipBroker && VipBrokerData::checkVipBrokerHouse(wish.catentryId))
    brokerManager->getVipPostList(wish.catentryId, HOUSE_MEMBERSHIP,
                                  EConstGetFangChanPostListTypes::GET_ANGCHAN_REPERTORY_POST_LIST, page.number,
                                  page.size, pageTo<VipFangChanGetPostListResp>(answer, wish));
  else
    brokerManager->getPostList(wish.catentryId, page.number, page.size, pageTo<GetPostListResp>(answer, wish));
}

Outcome<Nothing> ZhiNengTuiJianDetailsModel::offerInChat(const HouseOffer& offer) {
  const int tenths = offer.house->concession;
  const ChatViewInfo::Recommendation recommendation{
      .postID = offer.house->id,
      .title = offer.wish,
      .houseType = offer.houseType,
      .concession = tenths == Concession::NOT_CHOSEN ? QString() : QString::number(tenths),
      .msg = offer.words,
      .onceSent = bound([this, time = offer.time] { markAnswered(time); })};
  return openChat({.partner = contactOf(offer.uid), .zntjData = recommendation});
}

void ZhiNengTuiJianDetailsModel::sendRecommend(const HouseOffer& offer, const Answer<Nothing>& answer) {
  webMsgManager->sendRecommend(offer.uid, *offer.house, offer.words,
                               bound([this, time = offer.time, answer](const Outcome<Nothing>& sent) {
                                 if (sent) markAnswered(time);
                                 answer(sent);
                               }));
}

void ZhiNengTuiJianDetailsModel::markAnswered(qint64 time) {
  sqlManager->pushNotify_update(time, "ispush", 1);
  broadcast(ChatListEvent::UPDATA_ZHINENGTUIJIAN);
}

}  // namespace velmora
