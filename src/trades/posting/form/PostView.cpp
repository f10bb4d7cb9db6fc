#include "posting/form/PostView.h"

#include "model/UserInfo.h"
#include "posting/form/PostFormReports.h"
#include "screens/Hints.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr QRgb FORM_GROUND = 0xF5F1EB;
constexpr double SECTION_GAP = 20, PUBLISH_MARGIN = 30, PUBLISH_HEIGHT = 88;
constexpr qint64 FAILURE_SHOWN_MS = 3000;

PublishData newRecord(const PublicationTypeData* type, const QString& cateName, int cityID, bool isVip) {
  PublishData record;
  record.uid = UserInfo::getInstance().selfUid;
  record.type = type ? type->cateID : 0;
  record.msgId = record.uid + QString::number(record.type) +
                 QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("yyyyMMddHHmmss");
  record.cityId = cityID;
  record.isVIP = isVip;
  record.cateName = cateName;
  if (type && !type->des.isEmpty()) record.childDes = type->des;
  return record;
}

}  // namespace

PostView::PostView(const std::shared_ptr<PublicationTypeData>& type, const QString& cateName, int cityID, bool isVip,
                   const std::optional<std::shared_ptr<PublishData>>& draft)
    : Screen(isVip ? cateName + "VIP" : cateName),
      type_(type),
      isFromDraftBox_(draft && *draft),
      record_(isFromDraftBox_ ? **draft : newRecord(type.get(), cateName, cityID, isVip)),
      openedFrom_(ViewNavigator::instance().currentView()),
      form_(std::make_shared<HouseForm>(record_.type, record_.isVIP)),
      photos_(mygrid_,
              {.uid = record_.uid, .onSending = [this] { reportOfPost(record_, ReportLogData::PUB_UPLOAD_IMG); }}) {
  using namespace PostFormEvent;
  layOut();
  photos_.onAdded = [this] { isPublishDataChanged_ = true; };
  if (isIOS) addEventListener(KeyEvent::KEY_DOWN, listener(this, &PostView::onKey));
  reportOfPost(record_, ReportLogData::USE_INFOPUBLISH_VIEW);

  ask(GET_PLAN, type, Cover::LOADING, [this](const PostFormPlan& plan) {
    analysisTheXML(plan);
  }).orElse([this](const Failure&) { fail(); });
  // Guesses: without them the merchant fills in more.
  ask(GET_CONTACT, {}, Cover::NONE, [this](const PostContact& contact) {
    if (isBuilt_) form_->offer(contact);
  }).orElse([](const Failure&) {});
  if (isFromDraftBox_) return;
  ask(GET_SURROUNDINGS, record_.cityId, Cover::NONE, [this](const PostSurroundings& around) {
    surroundings_ = around;
    fillInSurroundings();
  }).orElse([](const Failure&) {});
}

void PostView::layOut() {
  body->setBackgroundColor(FORM_GROUND);
  scroller_->setPercentWidth(100);
  scroller_->setPercentHeight(100);
  scroller_->setVisible(false);

  const auto postFormGroup = std::make_shared<VGroup>();
  postFormGroup->setGap(SECTION_GAP);
  mygrid_->setBackgroundColor(0xFFFFFF);
  postFormGroup->addElement(mygrid_);
  postFormGroup->addElement(form_);

  const auto foot = postFormGroup->add<VGroup>();
  foot->setPercentWidth(100);
  foot->setPaddingLeft(PUBLISH_MARGIN);
  foot->setPaddingRight(PUBLISH_MARGIN);
  foot->setPaddingTop(SECTION_GAP);
  foot->setPaddingBottom(PUBLISH_MARGIN);
  const auto postBtn = foot->add<Button>(views::PostButtonStyle, "发布");
  postBtn->setPercentWidth(100);
  postBtn->setHeight(PUBLISH_HEIGHT);
  postBtn->addEventListener(TouchEvent::CLICK, listener(this, &PostView::onPublicationBtnClick));
  scroller_->setViewport(postFormGroup);
}

void PostView::analysisTheXML(const PostFormPlan& plan) {
  if (!form_->setUp(plan)) return fail();
  scroller_->setVisible(true);
  if (isFromDraftBox_) {
    form_->initDataFromDraftBox(record_);
    mygrid_->restoreDraft(record_.imageURL);
  }
  // Only now: the actions would compose and look up anew what the draft has brought.
  form_->onEvent = [this](FormPart& part, const QString& action, const EventObject&) { eventsHanlder(part, action); };
  isBuilt_ = true;
  fillInSurroundings();
  form_->offer(plan.contact);
  isPublishDataChanged_ = false;
}

void PostView::fail() {
  showWarning("加载失败，请稍后再试试");
  giveUp_.start(FAILURE_SHOWN_MS, bound([this] { closeWindow(); }));
}

void PostView::fillInSurroundings() {
  if (!isBuilt_ || !surroundings_) return;
  const bool hasChosen = !form_->valueOf(IPARM_xiaoqu).isEmpty() || !form_->valueOf(IPARM_dizhi).isEmpty();
  if (hasChosen) return;
  if (form_->has(IPARM_xiaoqu)) return form_->setValueOf(IPARM_xiaoqu, surroundings_->community);
  if (surroundings_->area) form_->setArea(*surroundings_->area);
}

void PostView::onKey(KeyEvent&) {
  if (stage()) stage()->setFocus(nullptr);
}

}  // namespace velmora
