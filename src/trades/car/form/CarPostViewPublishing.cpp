#include "car/CarReportLogData.h"
#include "car/form/CarPostView.h"
#include "car/form/CarPostViewModel.h"
#include "car/form/ParmUploadImageComponent.h"
#include "events/ReportLogData.h"
#include "forms/fields/ParmGroupRadioButton.h"
#include "runtime/DLogger.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"

namespace velmora {

void CarPostView::onPostButtonClick() {
  CarReportLogData::send(ReportLogData::CAR_SURE_FA_BU_CLICK);
  if (Framework::getInstance().bean<UserInfo>("userInfo")->isOffline())
    return showWarning(CarPostViewModel::OFFLINE_TEXT);
  if (const auto objection = form_->validateParameters()) {
    scrollToChild(*objection->field->element().parent());
    return showWarning(objection->text);
  }
  if (!quota_.needsConsent) return uploadPhotos(false);
  showOnlyAlert(
      QString("您可免费发布的车源数量已用完，以后每发一条车源将花费%1元，优先从推广余额中扣除。").arg(quota_.cost),
      {{"确定", {bound([this] { uploadPhotos(true); })}}, {"取消", {[] { DLogger::log("扣费弹框：取消"); }}}});
}

void CarPostView::uploadPhotos(bool isPaid) {
  uploadImages([this, isPaid](const QStringList& pictures) {
    uploadLicence([this, isPaid, pictures] {
      const bool isBiz = form_->getValueByKey("identity") == ParmGroupRadioButton::SELLER;
      const FinishedCarPost post{form_->toPost(record_, isPaid), isBiz, pictures, infoId_};
      const auto answered = onceInFront<Nothing>([this](const Outcome<Nothing>& taken) { postHandler(taken); });
      Framework::getInstance().broadcast(CarPostEvents::POST, post, answered);
    });
  });
}

// The row has no way to give a photo up, so the alert offers one.
void CarPostView::uploadLicence(std::function<void()> uploaded) {
  if (!licenceUploads_) return uploaded();
  licenceUploads_->finish([this, uploaded = std::move(uploaded)](const PhotoUploads::Outcome& outcome) {
    if (!isPublishing()) return;
    if (outcome.failed.isEmpty()) return uploaded();
    uncover();
    showOnlyAlert("行驶证照片上传失败，请重试或删除后再发布",
                  {{"删除照片", {bound([this] { form_->licence()->setDefaultValue({}); })}},
                   {"重试", {bound([this] { beginPublishing(); })}}});
  });
}

void CarPostView::postHandler(const Outcome<Nothing>& taken) {
  if (!taken) return showWarning(textOf(taken.failure()));
  if (infoId_) {
    showSuccess("修改信息成功");
    return closeWindow();
  }
  const QString text =
      quota_.count > 1 ? QString("信息已发布成功，您还可免费发布%1条信息。").arg(quota_.count - 1) : "信息已发布成功。";
  closeWith(*showOnlyAlert(text, {{"知道了"}}));
}

void CarPostView::saveDataToDraft() {
  PublishData draft = form_->toDraft(record_);
  draft.imageURL = pictureGrid->toDraft();
  ask(PostEvents::SAVE_TO_DRAFT, draft, Cover::BUSY, [this] {
    isPublishDataChanged_ = false;
    showSuccess("保存成功！");
    closeWith(TinyAlertView::instance());
  }).orSay("保存失败");
}

}  // namespace velmora
