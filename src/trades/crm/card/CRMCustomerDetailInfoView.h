#pragma once

#include "crm/card/CRMCardForm.h"
#include "crm/card/CRMDiaryList.h"
#include "crm/phone/Reaching.h"
#include "runtime/Scroller.h"
#include "screens/UnsavedText.h"

namespace velmora {

// The screen to add, show and edit a customer card. Edits, including follow-ups, are stored in the card only when the
// merchant saves them. If the screen closes before that without asking, for example because the merchant is logged out,
// the unsaved input is shown when the card is opened again.
class CRMCustomerDetailInfoView : public Reaching<Screen> {
 public:
  static constexpr int MAXLENGHT = 50;  // the most follow-ups of one card

  // `showType` says whether the card is a new or a stored one (a CustomerInfoShowType).
  CRMCustomerDetailInfoView(const std::shared_ptr<CRMCustomerCardVO>& card, const QString& showType);

 private:
  enum State { ADD, VIEW, EDIT };

  QString leaveQuestion() const override;
  bool keepUnsaved() override;
  void askToLeave(const QString& question) override;
  void addBottomBar();
  void enter(State state);
  CRMCustomerCardVO edited() const;
  bool isChanged() const;
  void offerEditing();
  void save();
  void takeStored(const CardPtr& card);
  // Returns the storage for the unsaved edits of this card. Its key is the telephone number or, if a new card has none
  // yet, the name. So other customers' cards do not show the edits, except for new cards with the same name or without
  // any.
  UnsavedText halfEdited() const { return UnsavedText("card_" + (card_.cTel.isEmpty() ? card_.cName : card_.cTel)); }
  void deleteCard();
  void addFollowUp();
  void deleteFollowUp(int index);

  CRMCustomerCardVO card_;
  QList<CRMCustomerDiarieVO> diaries_;  // the follow-ups with the merchant's unsaved edits
  State state_ = VIEW;
  std::shared_ptr<Scroller> scroller_;
  std::shared_ptr<CRMCardForm> form_;
  std::shared_ptr<CRMDiaryList> diaryList_;
  std::shared_ptr<CRMBottomBar> bottomBar_;
  std::shared_ptr<Button> editButton_, saveButton_, messageButton_;
};

}  // namespace velmora
