#include "posting/myposts/OwnPostsModel.h"

#include "events/HouseEvents.h"
#include "events/IMEvent.h"
#include "events/ReportLogData.h"
#include "forms/publication/PublishedPost.h"
#include "imsocket/user/IUser.h"
#include "imsocket/vip/PostItems.h"
#include "model/DictionaryKey.h"
#include "platform/desktop/DeviceLinks.h"
#include "posting/PostingReports.h"
#include "services/passport/PPUManager.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

const Failure NO_NETWORK{ResultCode::FAIL_NETWORK, Config::SERVER_FAIL_TEXT};

std::shared_ptr<OwnPost> ownPostOf(const PostInfo& info) {
  const auto post = std::make_shared<OwnPost>();
  post->tid = info.postId;
  post->title = info.title;
  post->postUrl = info.postUrl;
  post->dispCateId = QString::number(info.cate_id);
  post->status = info.state;
  post->viewNum = info.yesterdayVisitCount;
  if (const auto added = TimeShift::fromSeconds(QString::number(info.time)))
    post->time = TimeShift::getTimeByFormat("MM-DD", *added);
  // 0 means yes.
  post->isVipPost = info.vip_post == 0;
  post->refreshEnabled = info.refresh_enable == 0;
  post->deleteEnabled = info.delete_enable == 0;
  return post;
}

// What is said of a deed when the site gives no reason.
struct Deed {
  const char *report, *done, *refused;
};

VIPBrokerManager::KeyedCallback verdictTo(const Deed& deed, const Reply<QString>& reply) {
  return [=](int code, const SocketDataAgent& agent, const QString&) {
    const auto* const page = code == APIErrorCode::SUCCESS ? agent.as<UserHttpRequestResp>() : nullptr;
    const Json verdict = page ? Json::parse(page->data) : Json();
    const bool isDone = verdict["result"].text() == "succ";
    PostingReports::send(deed.report, {"result"}, {PostingReports::resultOf(isDone)});
    if (!verdict.hasValue()) return reply(NO_NETWORK);
    const QString reason = verdict["reason"].text().trimmed();
    if (isDone) return reply(reason.isEmpty() ? deed.done : reason);
    reply(Failure{ResultCode::FAIL_OTHER_SERVER, reason.isEmpty() ? deed.refused : reason});
  };
}

}  // namespace

OwnPostsModel::OwnPostsModel() {
  using namespace OwnPostsEvent;
  serve(GET_POSTS, &OwnPostsModel::getPosts);
  serve(VIEW_POST, &OwnPostsModel::view);
  serve(REFRESH_POST, &OwnPostsModel::refresh);
  serve(DELETE_POST, &OwnPostsModel::remove);
  serve(SHARE_POST, &OwnPostsModel::share);
  serve(BEGIN_POST, &OwnPostsModel::beginPost);
}

// A dealer who is a member edits his cars in lists of their own.
void OwnPostsModel::updateListView() {
  if (!vipUserInfo->isVipBroker || userInfo->industryId != BaseIdentityChooseType::CAR)
    broadcast(OwnPostsEvent::POSTS_CHANGED);
}

void OwnPostsModel::getPosts(const PageQuery<QString>& page, const Answer<Page<OwnPost>>& answer) {
  if (userInfo->isOffline()) return answer(NO_NETWORK);
  vipBrokerManager->getPostList(vipUserInfo->isVipBroker ? page.filter : QString(), page.number, page.size,
                                [answer](int code, const SocketDataAgent& agent, const QString&) {
                                  const auto* const list = agent.as<GetPostListResp>();
                                  if (code != APIErrorCode::SUCCESS || !list) return answer(NO_NETWORK);
                                  Page<OwnPost> posts;
                                  for (const PostInfo& info : list->postList) posts.rows.push_back(ownPostOf(info));
                                  answer(posts);
                                });
}

Outcome<Nothing> OwnPostsModel::view(const Post& post) {
  PostingReports::send(ReportLogData::VIEW_POST_OVER);
  if (userInfo->isOffline()) return NO_NETWORK;
  DeviceLinks::open(QUrl(post->postUrl));
  return Nothing();
}

void OwnPostsModel::refresh(const Post& post, const Answer<QString>& answer) {
  if (userInfo->isOffline()) return answer(NO_NETWORK);
  if (post->isHouse()) PostingReports::send(HouseReportLogData::HOUSE_BROKER_REFRESH);
  vipBrokerManager->postRefresh(post->tid, PPUManager::getinstance().ppuValue(),
                                verdictTo({ReportLogData::REFRESH_POST_OVER, "刷新信息成功", "刷新信息失败"}, answer));
}

void OwnPostsModel::remove(const Post& post, const Answer<QString>& answer) {
  if (userInfo->isOffline()) return answer(NO_NETWORK);
  const auto deleted = bound([=, this](const Outcome<QString>& words) {
    if (words) broadcast(OwnPostsEvent::POST_DELETED, post->tid);
    answer(words);
  });
  vipBrokerManager->postDelete(post->tid, PPUManager::getinstance().ppuValue(),
                               verdictTo({ReportLogData::DELETE_POST_OVER, "删除成功", "删除失败"}, deleted));
}

void OwnPostsModel::share(const Post& post, const Answer<QString>& answer) {
  PostingReports::send(PostingReports::SHARE_BTN_CLICK_NORMAL);
  CustomKeyValueProxy::getInstance().insert(OwnPost::SHARE_KNOWN, "userOperate");
  if (post->tid.isEmpty()) return answer.close();
  web_.get("/misc/getpostinfo", {{"postid", post->tid}}).readText([answer](const Outcome<QString>& page) {
    answer(page ? Outcome(sharePictureOf(Json::parse(*page)["u"].text())) : NO_NETWORK);
  });
}

Outcome<bool> OwnPostsModel::beginPost(const std::optional<int>& chosenTrade) {
  if (userInfo->isOffline()) return NO_NETWORK;
  const int trade = chosenTrade.value_or(userInfo->industryId);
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
