#pragma once

#include "car/board/MySelectListTab.h"
#include "car/board/form/ErrorTipsForCar.h"
#include "car/board/form/JJPublishViewModel.h"
#include "car/parts/LocalChooseView.h"
#include "forms/screen/BasePostView.h"
#include "ui/component/TextInput.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// The form for a post on the urgent board, which is about a wanted car or a car for sale. The input stays when the
// dealer switches between the two. An unfinished post is stored, and filled into the next form of its kind.
class JJPublishView : public BasePostView {
 public:
  explicit JJPublishView(const UrgentKind& first);

  bool keepUnsaved() override;

 private:
  // An input, and the mark that shows if it is invalid.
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
  void goOnWithLeft();  // fills in the unfinished post of this kind, unless this form has other input already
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
  int publishCount_ = 10;  // how many posts the dealer may still publish; 10 until the server has answered
  std::shared_ptr<LocalChooseView> loclChooseView_;
  PublishData given_;  // the city, name and phone as the app has last filled them in; without text and photos
  // The input that the app has last filled in, stored or published. While the form has the same input, there is nothing
  // to store.
  PublishData stored_;
};

}  // namespace velmora
