/*
 * Shows one customer card and moves between viewing, editing and adding, with enter adjusting the
 * whole screen to each state. `card_` is the card as last stored, while the form and `diaries_`
 * contain the merchant's unsaved work, which edited joins into one card. Saving sends that card to
 * be stored, and takeStored makes the answer the new `card_`. Unsaved work can also be kept as XML
 * through halfEdited, from which the constructor restores it.
 */
#include "crm/card/CRMCustomerDetailInfoView.h"

#include "crm/Reports.h"
#include "crm/card/CRMAddFollowupView.h"
#include "crm/card/CRMCustomerDetailInfoViewModel.h"
#include "crm/store/CardXml.h"
#include "model/VipUserInfo.h"
#include "runtime/Stage.h"
#include "ui/alerts/AlertView.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/widgets/OptionalButtonsComponent.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

constexpr QRgb CARD_GROUND = 0xF5F2F0;

}  // namespace

CRMCustomerDetailInfoView::CRMCustomerDetailInfoView(const std::shared_ptr<CRMCustomerCardVO>& card,
                                                     const QString& showType)
    : card_(*card), diaries_(card->cDiaries) {
  editButton_ = addAction("更多", [this] { offerEditing(); });
  saveButton_ = addAction("保存", [this] { save(); });
  body->setBackgroundColor(CARD_GROUND);

  const auto page = std::make_shared<VGroup>();
  page->setGap(0);
  // Reads the number at the moment of the call, and from `card_`, so a number still being typed in
  // the form is not used.
  form_ = page->add<CRMCardForm>([this] { call(card_.cTel, CRMCallTelFromType::CustomerCardInfoCall); });
  diaryList_ = page->add<CRMDiaryList>();
  diaryList_->onAdd = [this] { addFollowUp(); };
  diaryList_->onDelete = [this](int index) { deleteFollowUp(index); };
  scroller_ = body->add<Scroller>();
  scroller_->setViewport(page);
  scroller_->setPercentWidth(100);
  scroller_->setTop(0);
  addBottomBar();

  // Kept work reopens the card in EDIT, unless the screen was opened to add a card. Its follow-ups
  // must be in place before enter, which displays `diaries_`.
  const auto begun = CardXml::read(halfEdited().kept());
  if (begun) diaries_ = begun->cDiaries;
  enter(showType == CustomerInfoShowType::ADD_NEW ? ADD : begun ? EDIT : VIEW);
  // This must follow enter, which fills the form from `card_` and would overwrite the restored
  // texts.
  if (begun) form_->show(*begun, true);
  ReportLog::report(ReportLogData::USE_CRM_CUSTOMERCARDINFO_VIEW);
}

void CRMCustomerDetailInfoView::addBottomBar() {
  // The membership changes only the button's label; the action is the same.
  const bool isHouseVip =
      Framework::getInstance().bean<VipUserInfo>("vipUserInfo")->vipType == QrnFatherType::QRN_FATHER_TYPE_FANGCHAN;
  bottomBar_ = body->add<CRMBottomBar>();
  messageButton_ = bottomBar_->addButton(styles::WhiteButton_34_icon, isHouseVip ? "发送房源" : "发送短信",
                                         [this] { writeTo({card_.cTel}); });
  bottomBar_->addButton(styles::YellowButton_34, "添加跟进", [this] { addFollowUp(); });
}

void CRMCustomerDetailInfoView::enter(State state) {
  state_ = state;
  const bool editing = state != VIEW;
  if (editing) ReportLog::report(ReportLogData::CRM_CUSTOMERCARD_EDIT_BTN_CLICK);
  headerBar->setTitle(state == ADD ? "添加客户" : state == EDIT ? "客户编辑" : "客户详情");
  saveButton_->setVisible(editing);
  editButton_->setVisible(!editing);
  bottomBar_->setVisible(!editing);
  messageButton_->setShown(SmsManager::canCall(card_.cTel));
  // The bottom bar is hidden during editing, so the scroller takes over its space.
  scroller_->setBottom(editing ? 0 : CRMBottomBar::HEIGHT);
  // Refills the form from `card_`, which drops whatever was typed. `diaries_` is shown as it
  // stands, with unsaved follow-ups.
  form_->show(card_, editing);
  diaryList_->show(diaries_, editing);
}

CRMCustomerCardVO CRMCustomerDetailInfoView::edited() const {
  // Starting from `card_` preserves the members that the form does not show.
  CRMCustomerCardVO copy = card_;
  form_->collect(copy);
  copy.cDiaries = diaries_;
  return copy;
}

bool CRMCustomerDetailInfoView::isChanged() const {
  // The form contains the texts as asShown gives them. Compared with the plain card, an untouched
  // form could count as changed.
  return edited() != card_.asShown();
}

QString CRMCustomerDetailInfoView::leaveQuestion() const {
  // An empty text means that nothing would be lost by leaving.
  return state_ != VIEW && isChanged() ? "是否放弃已编辑的内容？" : "";
}

bool CRMCustomerDetailInfoView::keepUnsaved() {
  // If there is nothing to lose, an empty text is kept instead of a card.
  return halfEdited().keep(leaveQuestion().isEmpty() ? QString() : CardXml::write(edited()));
}

void CRMCustomerDetailInfoView::askToLeave(const QString& question) {
  const auto throwAway = [this] {
    // The kept work must be cleared too, or the next opening would bring back what the merchant
    // has just discarded.
    halfEdited().keep({});
    close();
  };
  askBeforeLeaving(question, {{"取消"}, {"确定", {bound(throwAway)}}});
}

void CRMCustomerDetailInfoView::offerEditing() {
  enum Option { EDIT_CARD = 101, DELETE_CARD = 102 };
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer({{EDIT_CARD, "编辑"}, {DELETE_CARD, "删除"}},
               bound([this](int option) { option == EDIT_CARD ? enter(EDIT) : deleteCard(); }));
  sheet->taskOptional->addEventListener(
      TouchEvent::CLICK, [](EventObject&) { ReportLog::report(ReportLogData::CRM_CUSTOMERCARD_CANCEL_BTN_CLICK); },
      /*useCapture=*/true);
  sheet->show();
}

void CRMCustomerDetailInfoView::save() {
  stage()->setFocus(nullptr);
  if (!form_->checkPhone()) return showWarning("电话不能为空！");
  // An unchanged card goes back to viewing without a request and keeps its `editTime`.
  if (state_ == EDIT && !isChanged()) return enter(VIEW);
  CRMCustomerCardVO card = edited();
  card.editTime = double(Clock::instance().now());
  // An update carries the number from `card_` beside the edited card, because the merchant may
  // have changed the number in the form. The screen returns to viewing only when the stored card
  // arrives; until then the form keeps its texts.
  if (state_ == ADD)
    ask(CRMCustomerEvents::INSERT_NEW_CUSTOMER_INTO_SQL, card, Cover::BUSY, [this](const CardPtr& stored) {
      takeStored(stored);
      showSuccess("添加成功！");
    }).orSay("添加失败,请重试！");
  else
    ask(CRMCustomerEvents::UPDATE_CUSTOMER_INFO_SQL, CRMCardChange{card_.cTel, card}, Cover::BUSY,
        [this](const CardPtr& stored) {
          takeStored(stored);
          showSuccess("更新成功");
        })
        .orSay("更新失败,请重试！");
}

void CRMCustomerDetailInfoView::takeStored(const CardPtr& card) {
  // Once the card is stored, the kept work is out of date and would otherwise be restored at the
  // next opening.
  halfEdited().keep({});
  // `card_` must be replaced before enter, which fills the form and decides from its number
  // whether to show the message button.
  card_ = *card;
  diaries_ = card->cDiaries;
  enter(VIEW);
}

void CRMCustomerDetailInfoView::deleteCard() {
  ReportLog::report(ReportLogData::CRM_CUSTOMERCARD_DEL_BTN_CLICK);
  AlertView::ask("是否删除本条客户名片？", bound([this] {
                   // The card to delete is identified by its stored number, and the screen closes
                   // only on success.
                   ask(CRMCustomerEvents::DEL_CUSTOMER_INFO_FROM_SQL, card_.cTel, Cover::BUSY, [this] {
                     showSuccess("删除成功！");
                     close();
                   }).orSay("删除失败,请重试！");
                 }));
}

void CRMCustomerDetailInfoView::addFollowUp() {
  stage()->setFocus(nullptr);
  // Checked before the form opens, so the merchant does not fill in a follow-up that cannot be
  // added.
  if (diaries_.size() >= MAXLENGHT) return showWarning(QString("跟进记录已达%1上限！").arg(MAXLENGHT));
  const OnFollowUp onSaveDiaryBtnClick = bound([this](const CRMCustomerDiarieVO& diary) {
    diaries_.prepend(diary);
    // From VIEW, the screen switches to editing, since the follow-up is stored only when the card
    // is saved. If it is already editing, only the list is redrawn, because enter would reset the
    // typed texts.
    state_ == VIEW ? enter(EDIT) : diaryList_->show(diaries_, true);
    ReportLog::report(ReportLogData::ADD_CUSTOMERCARD_DIARY);
  });
  Framework::getInstance().broadcast(CRMCustomerEvents::SHOW_CUSTOMERCARD_VIEW, onSaveDiaryBtnClick);
}

void CRMCustomerDetailInfoView::deleteFollowUp(int index) {
  // Works on a copy: takeAt removes the entry there and returns it for the question, and
  // `diaries_` changes only if the merchant confirms. The index must be valid.
  QList<CRMCustomerDiarieVO> others = diaries_;
  const QString day = dayOf(others.takeAt(index));
  AlertView::ask(QString("是否要删除%1的跟进记录？").arg(day), bound([this, others] {
                   diaries_ = others;
                   // Redraws the list alone, so that the texts typed in the form remain.
                   diaryList_->show(diaries_, true);
                   ReportLog::report(ReportLogData::DEL_CUSTOMERCARD_DIARY);
                 }));
}

}  // namespace velmora
