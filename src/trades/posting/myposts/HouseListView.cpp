#include "posting/myposts/HouseListView.h"

#include "events/PostingEvents.h"
#include "events/Reports.h"
#include "posting/PostRoads.h"
#include "posting/Reports.h"
#include "screens/share/ShareCom.h"
#include "services/membership/OwnPosts.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {

HouseListView::HouseListView(const std::shared_ptr<VipBrokerData>& channel, int houseUserType)
    : Screen(channel ? channel->title : "我发布的信息"), houseUserType_(houseUserType) {
  using namespace OwnPostsEvent;
  normalList_ = body->add<PagedList<NormalHouseRenderer, QString>>(GET_POSTS, Paging{.pageSize = 20,
                                                                                     .empty = "您还没有发布过信息哦~",
                                                                                     .failed = Config::SERVER_FAIL_TEXT,
                                                                                     .loadsAtOnce = false,
                                                                                     .refresh = Paging::SHOWN_ROWS,
                                                                                     .end = Paging::EMPTY_PAGE});
  normalList_->setFilter(channel ? channel->vid : QString());
  normalList_->onTap = [this](const Post& post) { toggle(post); };
  // Reading the list again replaces the records. Keep showing the buttons of the post that was opened.
  normalList_->onPage = [this](const auto&) {
    const Post post = open_ ? normalList_->find(open_->tid) : nullptr;
    if (!post || post == open_) return;
    (open_ = post)->showsActions = true;
    normalList_->redraw(*post);
  };
  addEventListener(OwnPostAction::TAPPED, listener(this, &HouseListView::onAction));
  addAction("发布", [this] { beginPost(std::nullopt); });
  hear(DELETE_POST, [this](const Chosen& chosen, auto&) { normalList_->remove(chosen.post->tid); });
  hear(POSTS_CHANGED, [this] { normalList_->refresh(); });

  if (channel)
    ReportLog::report(ReportLogData::USE_VIPPOST_MANAGE, {"cid"}, {channel->vid});
  else
    ReportLog::report(ReportLogData::USE_POST_MANAGE);
}

void HouseListView::toggle(const Post& post) {
  const Post before = std::exchange(open_, post == open_ ? nullptr : post);
  for (const Post& changed : {before, open_}) {
    if (!changed) continue;
    changed->showsActions = changed == open_;
    normalList_->redraw(*changed);
  }
  if (open_) normalList_->list->list->ensureIndexIsVisible(normalList_->list->data()->indexOf(open_.get()));
}

void HouseListView::onAction(OwnPostAction& action) {
  using namespace OwnPostsEvent;
  const Post post = action.post;
  switch (action.kind) {
    case OwnPostAction::VIEW:
      ask(VIEW_POST, post);
      break;
    case OwnPostAction::REFRESH:
      post->isVipPost ? showWarning("暂不支持对VIP信息的刷新") : confirm(refreshQuestion(*post), REFRESH_POST, post);
      break;
    case OwnPostAction::DELETE:
      post->isVipPost ? showWarning("暂不支持对VIP信息的删除") : confirm("确定要删除", DELETE_POST, post);
      break;
    case OwnPostAction::SHARE:
      ask(SHARE_POST, post, Cover::BUSY,
          [post](const QString& picture) { ShareCom::offer(recommendationOf(post->title, post->postUrl, picture)); });
      break;
    case OwnPostAction::MODIFY:
      ReportLog::report(ReportLogData::CAR_USER_UPDATE_POST_CLICK);
      Framework::getInstance().broadcast(IMEvent::SHOW_CAR_UPDATE_VIEW, post->tid);
      break;
  }
}

void HouseListView::confirm(const QString& question, const Change<OwnPostsEvent::Chosen, QString>& action,
                            const Post& post) {
  const auto carryOut = [this, action, post] { ask(action, OwnPostsEvent::Chosen{post}); };
  AlertView::ask(question, bound(carryOut));
}

QString HouseListView::refreshQuestion(const OwnPost& post) const {
  if (!post.isListing()) return QString("确定要刷新？(%1)").arg(REFRESH_FEE);
  static const QMap<int, QString> FEES{{1, "（提示：免费刷新次数用完或浏览量在500以上的信息，将扣费2.5元）"},
                                       {2, "（提示：免费刷新次数用完或浏览量在500以上的信息，将扣费2元）"}};
  return "确定刷新？\n" + FEES.value(houseUserType_, "（提示：免费刷新次数用完或浏览量在500以上的信息，将进行扣费）");
}

void HouseListView::beginPost(const std::optional<int>& trade) {
  ask(OwnPostsEvent::BEGIN_POST, trade, Cover::NONE, [this](bool hasBegun) {
    if (hasBegun) return;
    const auto sheet = std::make_shared<OptionalButtonsComponent>();
    sheet->offer({{BaseIdentityChooseType::HOUSE, "房产"}, {BaseIdentityChooseType::CAR, "二手车"}},
                 bound([this](int chosen) { beginPost(chosen); }));
    sheet->show();
  });
}

}  // namespace velmora
