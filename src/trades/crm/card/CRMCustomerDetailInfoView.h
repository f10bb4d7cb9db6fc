#pragma once

#include "crm/card/CRMCardForm.h"
#include "crm/card/CRMDiaryList.h"
#include "crm/phone/Reaching.h"
#include "runtime/Scroller.h"
#include "screens/UnsavedText.h"

namespace velmora {

// Adds, shows and edits one card. What is edited, the follow-ups too, becomes the card only when he saves it. When it
// is taken from him unasked, it is kept beside the card, and he goes on with it when he opens that again.
class CRMCustomerDetailInfoView : public Reaching<Screen> {
 public:
  static constexpr int MAXLENGHT = 50;  // of a diary

  // In a CustomerInfoShowType.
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
  // A new card may have no number yet; another customer's is none of it.
  UnsavedText halfEdited() const { return UnsavedText("card_" + (card_.cTel.isEmpty() ? card_.cName : card_.cTel)); }
  void deleteCard();
  void addFollowUp();
  void deleteFollowUp(int index);

  CRMCustomerCardVO card_;
  QList<CRMCustomerDiarieVO> diaries_;  // as they are edited
  State state_ = VIEW;
  std::shared_ptr<Scroller> scroller_;
  std::shared_ptr<CRMCardForm> form_;
  std::shared_ptr<CRMDiaryList> diaryList_;
  std::shared_ptr<CRMBottomBar> bottomBar_;
  std::shared_ptr<Button> editButton_, saveButton_, messageButton_;
};

}  // namespace velmora
