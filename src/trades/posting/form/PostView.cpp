#include "posting/form/PostView.h"

#include "events/Reports.h"
#include "forms/screen/PostRecord.h"
#include "model/UserInfo.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr int MOST_LISTING_PHOTOS = 8;
constexpr qint64 FAILURE_SHOWN_MS = 3000;

PublishData newRecord(const PublicationTypeData* type, const QString& cateName, int cityID, bool isVip) {
  PublishData record = newPostRecord(type ? type->cateID : 0, cateName, cityID, isVip);
  if (type && !type->des.isEmpty()) record.childDes = type->des;
  return record;
}

}  // namespace

PostView::PostView(const std::shared_ptr<PublicationTypeData>& type, const QString& cateName, int cityID, bool isVip,
                   const std::optional<std::shared_ptr<PublishData>>& draft)
    : PostView(type, cateName, draft && *draft ? **draft : newRecord(type.get(), cateName, cityID, isVip),
               draft && *draft) {}

PostView::PostView(const std::shared_ptr<PublicationTypeData>& type, const QString& cateName, const PublishData& record,
                   bool isFromDraftBox)
    : BasePostView(record.isVIP ? cateName + "VIP" : cateName, MOST_LISTING_PHOTOS,
                   {.uid = UserInfo::getInstance().selfUid,
                    .onSending = [record] { reportOfPost(record, ReportLogData::PUB_UPLOAD_IMG); }}),
      type_(type),
      isFromDraftBox_(isFromDraftBox),
      record_(record),
      form_(vGroup->add<ListingForm>(record_.type, record_.isVIP)) {
  using namespace PostFormEvent;
  scroller->setVisible(false);
  if (!record_.isVIP) nameCity(record_.cityId);
  reportOfPost(record_, ReportLogData::USE_INFOPUBLISH_VIEW);

  ask(GET_PLAN, type, Cover::LOADING, [this](const PostFormPlan& plan) {
    analysisTheXML(plan);
  }).orElse([this](const Failure&) { fail(); });
  // These requests help to fill in the form. If one fails, ignore it: the merchant can fill in these fields.
  ask(GET_CONTACT, {}, Cover::NONE, [this](const PostContact& contact) {
    if (isBuilt_) fillIn([&] { form_->offer(contact); });
  }).orElse([](const Failure&) {});
  if (isFromDraftBox_) return;
  ask(GET_SURROUNDINGS, record_.cityId, Cover::NONE, [this](const PostSurroundings& around) {
    surroundings_ = around;
    fillIn([this] { fillInSurroundings(); });
  }).orElse([](const Failure&) {});
}

void PostView::analysisTheXML(const PostFormPlan& plan) {
  if (!form_->setUp(plan)) return fail();
  giveUp_.stop();  // this timer may still run after an earlier failure, and would close the form
  scroller->setVisible(true);
  if (isFromDraftBox_) {
    form_->initDataFromDraftBox(record_);
    pictureGrid->restoreDraft(record_.imageURL);
  }
  // Set this callback after the draft was filled in. Otherwise, each filled field would run the template's actions,
  // which change other fields.
  form_->onEvent = [this](FormPart& part, const QString& action, const EventObject&) { eventsHanlder(part, action); };
  isBuilt_ = true;
  fillInSurroundings();
  form_->offer(plan.contact);
  stored_ = written();
}

void PostView::fillIn(const std::function<void()>& fill) {
  const bool isStored = isSamePost(stored_, written());
  fill();
  if (isStored) stored_ = written();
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

}  // namespace velmora
