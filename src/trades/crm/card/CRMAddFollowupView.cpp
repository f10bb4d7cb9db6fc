/*
 * Builds the form for one follow-up and hands the finished entry to the function that the opener
 * passed in. The choosers write into `entry_` and then call showEntry, which copies it to the
 * fields for kind and day. The words stay in their input until save reads them.
 */
#include "crm/card/CRMAddFollowupView.h"

#include "crm/card/CRMDiaryList.h"
#include "events/NewDay.h"
#include "screens/Columns.h"
#include "ui/styles/views/InputStyles.h"
#include "ui/widgets/DateSpinnerComponent.h"
#include "ui/widgets/OptionalButtonsComponent.h"

namespace velmora {
namespace {

constexpr int LONGEST_FOLLOW_UP = 10;  // characters

}  // namespace

CRMAddFollowupView::CRMAddFollowupView(OnFollowUp saved) : Screen("添加跟进"), saved_(std::move(saved)) {
  headerBar->setReturnInfo("取消");
  addAction("保存", [this] { save(); });
  const auto fields = addColumn(*body);
  kind_ = fields->add<CRMField>("方式");
  kind_->setChooser([this] { chooseKind(); });
  day_ = fields->add<CRMField>("日期");
  day_->setChooser([this] { chooseDay(); });
  const auto words = fields->add<CRMField>("内容");
  content_ = words->addInput(views::CustomerDoneTextInputStyle, QString("最多%1个字").arg(LONGEST_FOLLOW_UP));
  content_->setMaxChars(LONGEST_FOLLOW_UP);
  words->setEditing(true);
  // Until the merchant picks a day, the entry follows the clock: this runs once now and again on
  // NEW_DAY, so a form left open overnight does not keep yesterday's date.
  const auto isOfToday = [this] {
    if (hasPickedDay_) return;
    entry_.diaryTime = QDateTime::fromMSecsSinceEpoch(Clock::instance().now());
    showEntry();
  };
  isOfToday();
  hear(NEW_DAY, isOfToday);
}

void CRMAddFollowupView::chooseKind() {
  using namespace CRMDiaryIco;
  std::vector<std::pair<int, QString>> kinds;
  // A temporary entry supplies the word for each kind, so the sheet and the field use the same
  // wording.
  for (const int kind : {Telephone, PostHouse, MeetCustomer, Interview, LookHouse, Contract})
    kinds.emplace_back(kind, CRMCustomerDiarieVO{kind}.diaryTypeText());
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer(kinds, bound([this](int kind) {
                 entry_.diaryIco = kind;
                 showEntry();
               }));
  sheet->show();
}

void CRMAddFollowupView::chooseDay() {
  const auto picker = std::make_shared<DateSpinnerComponent>();
  // `picked` refers to the picker's own member, so the handler reads the date as it is on
  // COMPLETE, not as it was when the listener was added.
  picker->addEventListener(EventObject::COMPLETE, bound([this, &picked = picker->selectedDate](EventObject&) {
                             if (!picked.isValid()) return;
                             // Without this mark, the next NEW_DAY would replace the chosen day
                             // with the current one.
                             hasPickedDay_ = true;
                             entry_.diaryTime = picked.startOfDay();
                             showEntry();
                           }));
  picker->show();
}

void CRMAddFollowupView::showEntry() {
  kind_->setText(entry_.diaryTypeText());
  day_->setText(dayOf(entry_));
}

void CRMAddFollowupView::save() {
  // A follow-up without words gets the name of its kind as its content.
  entry_.diaryContent = content_->text().isEmpty() ? entry_.diaryTypeText() : content_->text();
  closeAfter([this] { saved_(entry_); });
}

}  // namespace velmora
