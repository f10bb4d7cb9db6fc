#include "car/form/CarPostView.h"

#include "car/Reports.h"
#include "car/form/ParmUploadImageComponent.h"
#include "events/Reports.h"
#include "forms/fields/ParmGroupRadioButton.h"
#include "forms/screen/BasePostViewModel.h"
#include "forms/screen/PostRecord.h"
#include "model/WorkBenchData.h"
#include "runtime/DLogger.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/UserActivity.h"
#include "ui/styles/views/ButtonStyles.h"
#include "utils/Thumbnail.h"

namespace velmora {
namespace {

constexpr int LICENCE_PIXELS = 1024;

QString formTitleOf(const PublishData& record, bool isUpdate) {
  if (isUpdate) return "修改信息";
  return record.isVIP ? record.cateName + "VIP" : record.cateName;
}

}  // namespace

CarPostView::CarPostView(const PublishData& record, bool isFromDraftBox, const std::optional<QString>& infoId)
    : BasePostView(formTitleOf(record, infoId.has_value()), MAX_IMAGE_COUNT, {.uid = record.uid}),
      record_(record),
      isFromDraftBox_(isFromDraftBox),
      infoId_(infoId) {
  const Listener onPhoto([](EventObject& tap) {
    // `update` marks a photo that the edited post has on the server already. Such a photo has no local file to open.
    if (static_cast<ImageGalleryEvent&>(tap).vo->update) tap.stopImmediatePropagation();
  });
  pictureGrid->addEventListener(ImageGalleryEvent::THUMB_CLICK, onPhoto, false, 1);
  scroller->setVisible(false);
  stored_ = written();
  addButtons();
  if (hasChosenCity()) nameCity(record_.cityId);
  loadTemplet();
  if (infoId_)
    loadPost();
  else
    loadQuota().orElse([this](const Failure& failure) {
      onceUserIdle(bound([this, text = textOf(failure, "信息加载失败，请重试")] {
        if (!isSubmitted_) giveUp(text);
      }));
    });
}

void CarPostView::addButtons() {
  addAction(infoId_ ? "保存" : "发布", [this] { onPostButtonClick(); });
  publicationBtn->setText(infoId_ ? "保存修改" : "立即发布");
  if (infoId_) return;
  const auto saveToDraftBtn = std::make_shared<Button>(views::SaveDraftBtnStyle, "存为草稿");
  saveToDraftBtn->fillWidth(BUTTON_HEIGHT);
  saveToDraftBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) { saveDataToDraft(); });
  buttonGroup->addElementAt(saveToDraftBtn, 0);
}

PendingRequest& CarPostView::loadQuota() {
  return ask(CarPostEvents::LOAD_REFRESH_NUM, record_, Cover::NONE,
             [this](const CarPostQuota& quota) { quota_ = quota; });
}

// Reads the number of free posts again: any published post reduces it, be it from this form or from elsewhere.
void CarPostView::updateQuota() {
  if (!infoId_) loadQuota().orElse([](const Failure&) {});
}

void CarPostView::loadTemplet() {
  const CarTempletQuery query{record_.type, record_.isVIP, infoId_.has_value()};
  ask(CarPostEvents::GET_POST_TEMPLET, query, Cover::LOADING, [this](const FormPlan& plan) {
    analysisTemplet(plan);
  }).orElse([this](const Failure& failure) { giveUp(textOf(failure, BasePostViewModel::NO_TEMPLET)); });
}

void CarPostView::analysisTemplet(const FormPlan& plan) {
  plan_ = plan;
  if (!form_->setUp(plan)) return giveUp(BasePostViewModel::NO_TEMPLET);
  if (form_->fields().empty()) return giveUp(BasePostViewModel::NO_PARAMETERS);
  if (ParmUploadImageComponent* const licence = form_->licence())
    licenceUploads_ = std::make_shared<PhotoUploads>(
        licence->images,
        PhotoRules{.uid = record_.uid,
                   .mostPixels = LICENCE_PIXELS,
                   .onSending = [record = record_] { reportOfPost(record, ReportLogData::PUB_UPLOAD_IMG); },
                   .onStored = [] { ReportLog::report(CarReportLogData::UPLOAD_XINGSHI); }});
  if (isFromDraftBox_) {
    form_->initDataFromDraftBox(record_);
    pictureGrid->restoreDraft(record_.imageURL);
  }
  form_->onEvent = [this](FormPart& part, const QString& action, const EventObject& event) {
    DLogger::log("The event type is:" + event.type() + ' ' + action);
    eventsHandler(part, action);
  };
  stored_ = written();
  askWhoPosts();
  infoId_ ? showPost() : scroller->setVisible(true);
}

// Fills in the contact, and whether a merchant or a private person posts, as far as the servers know it.
void CarPostView::askWhoPosts() {
  if (Framework::getInstance().bean<VipUserInfo>("vipUserInfo")->isVipBroker)
    ask(CarPostEvents::GET_VIP_CONTACT, record_.type, Cover::NONE, [this](const PostContact& contact) {
      fillIn([&] { form_->offer(contact); });
    }).orElse([](const Failure&) {});
  const bool isMember = WorkBenchData::getInstance().vipType == QrnFatherType::QRN_FATHER_TYPE_QICHE;
  if (isMember || isFromDraftBox_) return;
  const auto guess = [this, before = form_->getValueByKey("identity")](bool isMerchant) {
    // For an edited post, ignore the answer "private person": the site also gives it if it does not know. For a new
    // post, ignore any answer if the dealer has made a choice meanwhile.
    if (infoId_ ? !isMerchant : form_->getValueByKey("identity") != before) return;
    fillIn([&] {
      form_->setValueByKey("identity", isMerchant ? ParmGroupRadioButton::SELLER : ParmGroupRadioButton::PERSONAL);
    });
  };
  ask(CarPostEvents::GET_USER_IDENTITY, {}, Cover::NONE, guess).orElse([](const Failure&) {});
}

void CarPostView::fillIn(const std::function<void()>& fill) {
  if (isSubmitted_) return;  // a submitted form stays as the dealer has seen it
  const bool isStored = !isEdited();
  fill();
  if (isStored) stored_ = written();
}

void CarPostView::loadPost() {
  DLogger::log("拉取帖子信息");
  ask(CarPostEvents::GET_CAR_DATA, *infoId_, Cover::LOADING, [this](const StoredCarPost& post) {
    post_ = post;
    showPost();
  }).orElse([this](const Failure&) {
    DLogger::log("帖子信息加载失败！");
    giveUp("获取帖子信息失败，请稍后再试");
  });
}

// Does nothing until both the stored post and the form's template have been read.
void CarPostView::showPost() {
  if (!post_ || form_->fields().empty()) return;
  for (const QString& path : post_->pictures)
    pictureGrid->addStoredPhoto(StoredCarPost::inFullSize(path), thumbnailOf(path));
  form_->showPost(*post_);
  record_.cityId = post_->dispCity.value_or(record_.cityId);
  scroller->setVisible(true);
  stored_ = written();
}

// Shows the error text and closes the form. Input is stored as a draft first; if that fails, the form stays open.
void CarPostView::giveUp(const QString& text) {
  showWarning(text);
  if (keepUnsaved()) closeWindow();
}

// Switches between the two pages. The details open at their top; the other page keeps its scroll position.
void CarPostView::showPage(bool required) {
  if (!required) place_ = scroller->verticalScrollPosition();
  showsRequired_ = required;
  headerBar->setTitle(required ? titleInfo_ : "详细信息");
  form_->showSomeType(required);
  pictureGrid->setShown(required);
  buttonGroup->setShown(required);
  scroller->validateNow();
  scroller->setVerticalScrollPosition(required ? place_ : 0);
}

void CarPostView::scrollToChild(const Element& row) {
  if (const bool required = CarForm::isRequired(row); required != showsRequired_) showPage(required);
  scroller->validateNow();
  scroller->setVerticalScrollPosition(itemGroup->fromStage(row.toStage({})).y());
}

void CarPostView::leave() {
  if (infoId_) ReportLog::report(ReportLogData::CAR_UPDATE_POST_CANCEL);
  if (!showsRequired_) return showPage(true);
  if (leaveQuestion().isEmpty()) return BasePostView::leave();
  offerDraft([this] {
    ReportLog::report(ReportLogData::CAR_CAO_GAO_SAVE_CLICK);
    saveDataToDraft();
  });
}

}  // namespace velmora
