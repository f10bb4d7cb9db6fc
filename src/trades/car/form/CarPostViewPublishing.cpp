#include "car/Reports.h"
#include "car/form/CarPostView.h"
#include "car/form/CarPostViewModel.h"
#include "car/form/ParmUploadImageComponent.h"
#include "events/Reports.h"
#include "forms/fields/ParmGroupRadioButton.h"
#include "runtime/DLogger.h"
#include "ui/alerts/Hints.h"

namespace velmora {

void CarPostView::onPostButtonClick() {
  ReportLog::report(ReportLogData::CAR_SURE_FA_BU_CLICK);
  if (UserInfo::getInstance().isOffline()) return showWarning(CarPostViewModel::OFFLINE_TEXT);
  if (const auto objection = form_->validateParameters()) {
    scrollToChild(*objection->field->element().parent());
    return showWarning(objection->text);
  }
  if (!quota_.needsConsent) return publish(false);
  ask(CarPostEvents::GET_PRICE, record_, Cover::BUSY, [this](const CarPostQuota& quota) {
    quota_ = quota;
    if (!quota.needsConsent) return publish(false);
    showOnlyAlert(
        QString("您可免费发布的车源数量已用完，以后每发一条车源将花费%1元，优先从推广余额中扣除。").arg(quota.cost),
        {{"确定", {bound([this] { publish(true); })}}, {"取消", {[] { DLogger::log("扣费弹框：取消"); }}}});
  });
}

void CarPostView::publish(bool isPaid) {
  if (!std::exchange(isSubmitted_, true)) written_ = stored_;
  const ParmUploadImageComponent* const licence = form_->licence();
  PostOrigin here = origin([this] { return written(); }, stored_);
  here.taken = bound([this, taken = here.taken, sent = written()] {
    written_.saved(sent);
    updateQuota();
    taken();
  });
  FinishedCarPost post{{form_->toPost(record_), pictureTaker.uploads(), draft(), here}, licenceUploads_};
  post.values.imageURL = pictureGrid->toDraft();
  if (licence) post.licenceName = licence->param.parameterName;
  if (licence) post.values.imageURL += '$' + licence->localImg();
  post.isBiz = form_->getValueByKey("identity") == ParmGroupRadioButton::SELLER;
  post.isPaid = isPaid;
  post.freePosts = quota_.count;
  post.infoID = infoId_;
  if (infoId_) addEdits(post);
  ask(infoId_ ? CarPostEvents::EDIT : CarPostEvents::PUBLISH, post, Cover::BUSY,
      [this, words = post.wordsForTaken()] { showTaken(words); })
      .withoutSuccessHint()
      .orElse([this](const Failure& failure) {
        updateQuota();
        if (failure.text == CarPostViewModel::LICENCE_FAILED) offerToDropLicence();
      });
}

// Sets post.layOver, a function that is called right before the edited post is saved. It applies the dealer's edits to
// the version that the site has at that time. To do so, it enters them in a second form, which is never shown: the form
// on the screen may be closed by then. The second form also composes the title anew, and all else that is made of
// several fields.
void CarPostView::addEdits(FinishedCarPost& post) {
  const Edited<QStringList> wanted = written_.saving(written());
  const auto photos = [first = form_->entries().size()](const QStringList& all) { return all.mid(first); };
  const PostContact contact{form_->getValueByKey("linkname"), form_->getValueByKey("phone")};
  post.layOver = [plan = plan_, record = record_, edits = form_->edits(wanted), contact,
                  hasOtherPhotos = wanted.isTouched(photos)](const StoredCarPost& now, PublishData& values,
                                                             QStringList& pictures) {
    const auto form = std::make_shared<CarForm>();
    if (!form->setUp(plan)) return;  // cannot happen: the form on the screen was built from the same plan
    form->showPost(now);
    form->takeEdits(edits);
    form->offer(contact);
    values = form->toPost(record);
    values.cityId = now.dispCity.value_or(record.cityId);
    if (hasOtherPhotos) return;
    pictures.clear();
    for (const QString& path : now.pictures) pictures += StoredCarPost::inFullSize(path);
  };
}

// Offers to delete the photo of the vehicle licence, since its row in the form cannot do that.
void CarPostView::offerToDropLicence() {
  showOnlyAlert(CarPostViewModel::LICENCE_FAILED,
                {{"删除照片", {bound([this] { form_->licence()->setDefaultValue({}); })}},
                 {"重试", {bound([this] { onPostButtonClick(); })}}});
}

void CarPostView::showTaken(const QString& words) {
  if (!infoId_ && !isFromDraftBox_) closeChoiceScreen();
  if (!infoId_) return closeWith(*showOnlyAlert(words, {{"知道了"}}));
  showSuccess(words);
  closeWindow();
}

PublishData CarPostView::draft() const {
  PublishData draft = form_->toDraft(record_);
  draft.imageURL = pictureGrid->toDraft();
  draft.time = savedAt(draft);
  return draft;
}

void CarPostView::saveDataToDraft() {
  ask(PostEvents::SAVE_TO_DRAFT, draft(), Cover::BUSY, [this, sent = written()] {
    stored_ = sent;
    closeSaved("保存成功！");
  }).orSay("保存失败");
}

}  // namespace velmora
