#include "events/IMEvent.h"
#include "events/ReportLogData.h"
#include "forms/publication/PublishedPost.h"
#include "forms/screen/PostRecord.h"
#include "model/Config.h"
#include "model/VipUserInfo.h"
#include "posting/form/PostView.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

void PostView::onPostButtonClick() {
  if (form_->fields().empty()) return showWarning("信息拉取失败，请稍后重试");
  if (const auto objection = form_->judgeRegexs()) {
    scroller->ensureVisible(*objection->field->element().parent());
    return showWarning(objection->text);
  }
  if (const QString community = form_->valueOf(IPARM_xiaoqu); !community.isEmpty())
    ask(PostFormEvent::REMEMBER_COMMUNITY, community);
  uploadImages([this](const QStringList& pictures) {
    const FinishedPost post{form_->toPost(record_), type_->version, form_->localityIn(record_.cityId), pictures};
    const auto answered =
        onceInFront<PublicationResult>([this, post](const auto& result) { publishBackHandler(result, post); });
    Framework::getInstance().broadcast(PostFormEvent::PUBLISH_POST, post, answered);
  });
}

void PostView::publishBackHandler(const Outcome<PublicationResult>& result, const FinishedPost& post) {
  if (!result && result.failure().code == ResultCode::FAIL_OFFLINE) return AlertView::say(Config::SERVER_FAIL_TEXT);
  if (!result) return showWarning(textOf(result.failure(), Config::SERVER_FAIL_TEXT));
  isPublishDataChanged_ = false;
  if (result->code == PublicationResultData::SENSITIVE) return showPostBackPopUp("信息审核中，您可以查看新信息");
  if (result->text.isEmpty() || result->url.isEmpty()) return showPostBackPopUp("发布成功，快去管理信息吧！");
  showResult(*result, post);
}

void PostView::showResult(const PublicationResult& result, const FinishedPost& post) {
  const bool isMember = Framework::getInstance().bean<VipUserInfo>("vipUserInfo")->isVipBroker;
  ViewNavigator& navigator = ViewNavigator::instance();
  PopUpManager::getInstance().cleanPool();
  // Who is no member came by way of the cities, and is done with them too. The main screen stays.
  if (const auto before = openedFrom_.lock(); before && !isMember && navigator.numViews() > 2)
    navigator.removeView(*before);
  const PublishedPost published{result.text, result.url, post.values.title, sharePictureOf(post.pictures.value(0)),
                                isMember};
  Framework::getInstance().broadcast(IMEvent::SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW,
                                     std::make_shared<PublishedPost>(published), record_.type);
  close();
}

void PostView::showPostBackPopUp(const QString& text) {
  showOnlyAlert(text, {{"知道了", {bound([this] { closeWindow(); })}}});
}

void PostView::leave() {
  if (!isPublishDataChanged_) return closeWindow();
  offerDraft([this] { onSaveBtnClick(); });
}

void PostView::onSaveBtnClick() {
  PublishData draft = form_->toDraft(record_);
  draft.imageURL = pictureGrid->toDraft();
  ask(PostEvents::SAVE_TO_DRAFT, draft, Cover::BUSY, [this] {
    isPublishDataChanged_ = false;
    reportOfPost(record_, ReportLogData::INFOPUBLISH_SAVEDRAFT_CLICK_VIEW, 1);
    showSuccess("保存草稿成功！");
    closeWith(TinyAlertView::instance());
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
