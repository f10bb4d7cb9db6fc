#pragma once

#include "car/board/MySelectListTab.h"
#include "car/board/form/ErrorTipsForCar.h"
#include "car/board/form/JJPublishViewModel.h"
#include "car/parts/LocalChooseView.h"
#include "forms/screen/BasePostView.h"
#include "ui/component/TextInput.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// The form of a post for the urgent board. What was written stays when the kind changes; so do the photos, which only a
// sell asks for. A post that he leaves unfinished is in the next form of its kind.
class JJPublishView : public BasePostView {
 public:
  explicit JJPublishView(const UrgentKind& first);

  bool keepUnsaved() override;

 private:
  // A row of the contact, with its mark for a fault.
  template <class Shown>
  struct Field {
    std::shared_ptr<Shown> value;
    std::shared_ptr<ErrorTipsForCar> errorTip;
  };
  struct Fault {
    const char* hint;
    ErrorTipsForCar* mark;
  };

  void addTextArea();
  void addContact();
  Field<TextInput> addInput(VGroup& block, const QString& caption, const QString& prompt, const QString& errorWords);
  void makeRoomForKeyboard(VGroup& block);
  void fillIn(const PublishData& post);
  void goOnWithLeft();  // with the post of this kind that he has not finished, if nothing is written
  bool isBegun() const { return !text_.value->text().isEmpty() || !pictureGrid->getVOsByLocalUrl().isEmpty(); }
  void showKind();
  void askCount();
  void chooseCity();

  std::optional<Fault> judge() const;
  void onPostButtonClick() override;
  PublishData contact() const;
  PublishData draft() const override;

  QString draftId_ = QString("urgent_%1").arg(Clock::instance().now());
  const std::shared_ptr<MySelectListTab> tab_;
  Field<IMTextArea> text_;
  Field<Label> city_;
  Field<TextInput> name_, tel_;
  int cityId_ = 0;
  int publishCount_ = 10;  // until the server has told
  std::shared_ptr<LocalChooseView> loclChooseView_;
  PublishData given_;   // the contact that the form has filled in
  PublishData stored_;  // what is written, as it is on the disk or at the site
};

}  // namespace velmora
