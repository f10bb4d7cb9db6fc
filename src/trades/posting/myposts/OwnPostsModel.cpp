/*
 * Serves the requests of the screens that show the merchant's own posts, and defines how a post is
 * refreshed or deleted. Reading goes through the membership service, which returns PostInfo
 * records that become OwnPost rows. The two changes go through the relay and are run by the shared
 * Changes registry, which gets their reports and texts here. Lists learn that they must load again
 * from the POSTS_CHANGED broadcast.
 */
#include "posting/myposts/OwnPostsModel.h"

#include "events/HouseEvents.h"
#include "events/PostingEvents.h"
#include "events/Reports.h"
#include "forms/publication/PublishedPost.h"
#include "imsocket/vip/PostItems.h"
#include "model/DictionaryKey.h"
#include "platform/DeviceLinks.h"
#include "posting/Reports.h"
#include "services/membership/OwnPosts.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// Stands for every failure in this model, whether the merchant is offline or a call has failed, so
// callers can't tell these cases apart.
const Failure NO_NETWORK{ResultCode::FAIL_NETWORK, Config::SERVER_FAIL_TEXT};

// Copies only the fields set below. `showsActions` keeps its default, so a post that was just read
// shows no action buttons.
std::shared_ptr<OwnPost> ownPostOf(const PostInfo& info) {
  const auto post = std::make_shared<OwnPost>();
  post->tid = info.postId;
  post->title = info.title;
  post->postUrl = info.postUrl;
  post->dispCateId = QString::number(info.cate_id);
  post->status = info.state;
  post->viewNum = info.yesterdayVisitCount;
  // If the seconds can't be turned into a time, `time` stays empty. Otherwise the row gets month
  // and day only, such as "03-14".
  if (const auto added = TimeShift::fromSeconds(QString::number(info.time)))
    post->time = TimeShift::getTimeByFormat("MM-DD", *added);
  // In these fields, 0 means yes.
  post->isVipPost = info.vip_post == 0;
  post->refreshEnabled = info.refresh_enable == 0;
  post->deleteEnabled = info.delete_enable == 0;
  return post;
}

}  // namespace

OwnPostsModel::OwnPostsModel() {
  using namespace OwnPostsEvent;
  serve(GET_POSTS, &OwnPostsModel::getPosts);
  serve(VIEW_POST, &OwnPostsModel::view);
  serve(SHARE_POST, &OwnPostsModel::share);
  serve(BEGIN_POST, &OwnPostsModel::beginPost);
  defineChanges();
}

void OwnPostsModel::defineChanges() {
  using namespace OwnPostsEvent;
  // Holds what both changes have in common: the target is named by the post's id and title, the
  // end is reported with its result, and the site's own words are shown, or `done` if there are
  // none. It returns the definition by reference so that each caller can add its own steps.
  const auto add = [](const auto& change, const char* report, const char* done, auto send) -> auto& {
    return Changes::instance()
        .define(change, send)
        .to([](const Chosen& chosen) {
          return ChangeTarget{chosen.post->tid, chosen.post->title};
        })
        .reporting(
            [report](auto&, bool isDone) { ReportLog::report(report, {"result"}, {ReportLogData::resultOf(isDone)}); })
        .saying([done](auto&, const QString& words) { return words.isEmpty() ? done : words; });
  };
  add(REFRESH_POST, ReportLogData::REFRESH_POST_OVER, "刷新信息成功",
      [this](const Chosen& chosen, const Reply<QString>& reply) {
        // This extra report is sent for listings only, and before the answer is known. The report
        // given to add() tells the result later.
        if (chosen.post->isListing()) ReportLog::report(HouseReportLogData::HOUSE_BROKER_REFRESH);
        postRefresh(relay_, chosen.post->tid, reply);
      })
      .then([this](auto&, auto&) { broadcast(POSTS_CHANGED); })
      .orSaying("刷新信息失败");
  add(DELETE_POST, ReportLogData::DELETE_POST_OVER, "删除成功",
      [this](const Chosen& chosen, const Reply<QString>& reply) { postDelete(relay_, chosen.post->tid, reply); })
      .repeatable();
}

// Makes the lists of the merchant's posts load again. Does nothing for a car dealer with a membership, whose cars are
// in other lists.
void OwnPostsModel::updateListView() {
  if (!vipUserInfo->isVipBroker || userInfo->industryId != BaseIdentityChooseType::CAR)
    broadcast(OwnPostsEvent::POSTS_CHANGED);
}

void OwnPostsModel::getPosts(const PageQuery<QString>& page, const Answer<Page<OwnPost>>& answer) {
  if (userInfo->isOffline()) return answer(NO_NETWORK);
  vipBrokerManager->getPostList(vipUserInfo->isVipBroker ? page.filter : QString(), page.number, page.size,
                                [answer](const Outcome<GetPostListResp>& list) {
                                  // One failed read fails the whole page; the rows are built only
                                  // once the list has come.
                                  if (!list) return answer(NO_NETWORK);
                                  Page<OwnPost> posts;
                                  for (const PostInfo& info : list->postList) posts.rows.push_back(ownPostOf(info));
                                  answer(posts);
                                });
}

Outcome<Nothing> OwnPostsModel::view(const Post& post) {
  // Reported before the check for a connection, so an attempt while offline counts too.
  ReportLog::report(ReportLogData::VIEW_POST_OVER);
  if (userInfo->isOffline()) return NO_NETWORK;
  DeviceLinks::open(QUrl(post->postUrl));
  return Nothing();
}

void OwnPostsModel::share(const Post& post, const Answer<QString>& answer) {
  ReportLog::report(ReportLogData::SHARE_BTN_CLICK_NORMAL);
  // Stored before anything can fail, so the dot on the share button stays away even if no picture
  // address can be read afterwards.
  CustomKeyValueProxy::getInstance().insert(OwnPost::SHARE_KNOWN, "userOperate");
  // Without an id there is no page to ask for, so the request is closed before any web call is
  // made.
  if (post->tid.isEmpty()) return answer.close();
  web_.get("/misc/getpostinfo", {{"postid", post->tid}}).readText([answer](const Outcome<QString>& page) {
    // The page is JSON, and its field "u" is what sharePictureOf() gets to find the picture.
    answer(page ? Outcome(sharePictureOf(Json::parse(*page)["u"].text())) : NO_NETWORK);
  });
}

Outcome<bool> OwnPostsModel::beginPost(const std::optional<int>& chosenTrade) {
  if (userInfo->isOffline()) return NO_NETWORK;
  const int trade = chosenTrade.value_or(userInfo->industryId);
  // The flag is true only for a member who starts a post in their own trade. With nullopt, a
  // member in the house trade gets true; if the same member passes HOUSE explicitly, it is false.
  // For cars it is always false.
  if (trade == BaseIdentityChooseType::HOUSE)
    broadcast(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, !chosenTrade && vipUserInfo->isVipBroker,
              QString(DictionaryKey::POST_TYPE_HOUSE));
  else if (trade == BaseIdentityChooseType::CAR)
    broadcast(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, false, QString(DictionaryKey::POST_TYPE_SHC));
  else
    return false;
  return true;
}

}  // namespace velmora
