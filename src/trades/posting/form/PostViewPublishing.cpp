#include "events/Reports.h"
#include "forms/publication/PublishedPost.h"
#include "forms/screen/PostRecord.h"
#include "model/Config.h"
#include "model/VipUserInfo.h"
#include "posting/PostingPages.h"
#include "posting/form/PostView.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

void PostView::onPostButtonClick() {
  if (form_->fields().empty()) return showWarning("信息拉取失败，请稍后重试");
  if (const auto objection = form_->judgeRegexs()) {
    scroller->ensureVisible(*objection->field->element().parent());
    return showWarning(objection->text);
  }
  if (UserInfo::getInstance().isOffline()) return AlertView::say(Config::SERVER_FAIL_TEXT);
  if (const QString community = form_->valueOf(IPARM_xiaoqu); !community.isEmpty())
    ask(PostFormEvent::REMEMBER_COMMUNITY, community);
  const PostOrigin here = origin([this] { return written(); }, stored_);
  const FinishedPost post{{written(), pictureTaker.uploads(), draft(), here},
                          type_->version,
                          form_->localityIn(record_.cityId),
                          isFromDraftBox_};
  ask(PostFormEvent::PUBLISH, post, Cover::BUSY, std::bind_front(&PostView::showResult, this)).withoutSuccessHint();
}

PublishData PostView::written() const {
  PublishData post = form_->toPost(record_);
  post.imageURL = pictureGrid->toDraft();
  return post;
}

void PostView::showResult(const TakenPost& taken) {
  if (taken.result.id.isEmpty() || taken.result.url.isEmpty())
    return closeWith(*showOnlyAlert(taken.words(), {{"知道了"}}));
  const bool isMember = Framework::getInstance().bean<VipUserInfo>("vipUserInfo")->isVipBroker;
  PopUpManager::getInstance().cleanPool();
  if (!record_.isVIP && !isFromDraftBox_) closeChoiceScreen();
  const PublishedPost published{taken.result.id, taken.result.url, taken.values.title, sharePictureOf(taken.picture),
                                isMember};
  Framework::getInstance().broadcast(IMEvent::SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW,
                                     std::make_shared<PublishedPost>(published), record_.type);
  close();
}

QString PostView::leaveQuestion() const {
  return isBuilt_ && !isSamePost(stored_, written()) ? KEEP_DRAFT : "";
}

void PostView::leave() {
  if (!leaveQuestion().isEmpty()) return offerDraft([this] { onSaveBtnClick(); });
  keepUnsaved();
  closeWindow();
}

PublishData PostView::draft() const {
  PublishData draft = form_->toDraft(record_);
  draft.imageURL = pictureGrid->toDraft();
  draft.time = savedAt(draft);
  return draft;
}

void PostView::onSaveBtnClick() {
  ask(PostEvents::SAVE_TO_DRAFT, draft(), Cover::BUSY, [this] {
    stored_ = written();
    reportOfPost(record_, ReportLogData::INFOPUBLISH_SAVEDRAFT_CLICK_VIEW, 1);
    closeSaved("保存草稿成功！");
  }).orElse([this](const Failure&) {
    reportOfPost(record_, ReportLogData::INFOPUBLISH_SAVEDRAFT_CLICK_VIEW, -1);
    showWarning("保存草稿失败！");
  });
}

void PostView::closeWindow() {
  if (ViewNavigator::instance().isInFront(*this)) reportOfPost(record_, ReportLogData::USE_INFOPUBLISH_VIEW_BACK);
  BasePostView::closeWindow();
}

}  // namespace velmora
