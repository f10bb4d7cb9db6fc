#include "events/IMEvent.h"
#include "forms/publication/PublishedPost.h"
#include "model/Config.h"
#include "model/VipUserInfo.h"
#include "posting/form/PostFormReports.h"
#include "posting/form/PostView.h"
#include "runtime/Frames.h"
#include "screens/Hints.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

void showOnlyAlert(const QString& text, std::vector<AlertButtonVO> buttons) {
  PopUpManager::getInstance().cleanPool();
  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText(text);
  alert->setButtonsData(std::move(buttons));
  alert->show();
}

}  // namespace

void PostView::onPublicationBtnClick(EventObject&) {
  if (sending_) return;
  if (form_->fields().empty()) return showWarning("信息拉取失败，请稍后重试");
  if (const auto objection = form_->judgeRegexs()) {
    scroller_->ensureVisible(*objection->field->element().parent());
    return showWarning(objection->text);
  }
  sending_ = body->add<BusyCover>();
  if (const QString community = form_->valueOf(IPARM_xiaoqu); !community.isEmpty())
    ask(PostFormEvent::REMEMBER_COMMUNITY, community);
  photos_.startUploadImage([this](const std::optional<QStringList>& pictures) { uploadImgOverHandler(pictures); });
}

void PostView::uploadImgOverHandler(const std::optional<QStringList>& pictures) {
  if (!pictures) return uncover();
  const FinishedPost post{form_->toPost(record_), type_->version, form_->localityIn(record_.cityId), *pictures};
  const Reply<PublicationResult> answered = bound([this, post](const Outcome<PublicationResult>& result) {
    answer_.emplace(result, post);
    publishBackHandler();
  });
  Framework::getInstance().broadcast(PostFormEvent::PUBLISH_POST, post, answered);
}

void PostView::effectComplete() {
  Screen::effectComplete();
  if (answer_) Frames::next(bound([this] { publishBackHandler(); }));
}

void PostView::publishBackHandler() {
  if (!answer_ || !ViewNavigator::instance().isInFront(*this)) return;
  const auto [result, post] = *std::exchange(answer_, std::nullopt);
  uncover();
  if (!result) return AlertView::say(Config::SERVER_FAIL_TEXT);
  if (result->code == PublicationResultData::FAIL)
    return showWarning(result->text.isEmpty() ? Config::SERVER_FAIL_TEXT : result->text);
  isPublishDataChanged_ = false;
  if (result->code == PublicationResultData::SENSITIVE) return showPostBackPopUp("信息审核中，您可以查看新信息");
  if (result->text.isEmpty() || result->url.isEmpty()) return showPostBackPopUp("发布成功，快去管理信息吧！");
  showResult(*result, post);
}

void PostView::showResult(const PublicationResult& result, const FinishedPost& post) {
  const auto held = shared_from_this();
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

void PostView::uncover() {
  if (sending_) std::exchange(sending_, nullptr)->destroy();
}

void PostView::leave() {
  if (!isPublishDataChanged_) return closeWindow();
  showOnlyAlert("是否保存为草稿？",
                {{"取消", {bound([this] { closeWindow(); })}}, {"保存", {bound([this] { onSaveBtnClick(); })}}});
}

void PostView::onSaveBtnClick() {
  PublishData draft = form_->toDraft(record_);
  draft.imageURL = mygrid_->toDraft();
  ask(PostFormEvent::SAVE_DRAFT, draft, Cover::BUSY, [this] {
    isPublishDataChanged_ = false;
    reportOfPost(record_, ReportLogData::INFOPUBLISH_SAVEDRAFT_CLICK_VIEW, 1);
    showSuccess("保存草稿成功！");
    TinyAlertView::instance().addEventListener(Element::REMOVED, listener(this, &PostView::onHintGone));
  }).orElse([this](const Failure&) {
    reportOfPost(record_, ReportLogData::INFOPUBLISH_SAVEDRAFT_CLICK_VIEW, -1);
    showWarning("保存草稿失败！");
  });
}

void PostView::onHintGone(EventObject&) {
  TinyAlertView::instance().removeEventListener(Element::REMOVED, listener(this, &PostView::onHintGone));
  Frames::next(bound([this] { closeWindow(); }));
}

void PostView::closeWindow() {
  if (!ViewNavigator::instance().isInFront(*this)) return;
  reportOfPost(record_, ReportLogData::USE_INFOPUBLISH_VIEW_BACK);
  close();
}

}  // namespace velmora
