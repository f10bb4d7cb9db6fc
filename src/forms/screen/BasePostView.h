#pragma once

#include "forms/photos/PostTakePhotoController.h"
#include "model/UserSession.h"
#include "runtime/Scroller.h"
#include "screens/BusyCover.h"
#include "screens/Screen.h"
#include "ui/alerts/AlertView.h"

namespace velmora {

// The base of the screens on which a post is written: its photos, the rows that the form brings, and the button that
// publishes. A post is a change that takes its photos along, so it goes on when its form is left:
//
//   void onPostButtonClick() override {
//     ask(PUBLISH, FinishedForm{written(), pictureTaker.uploads()}, Cover::BUSY, [this] { close(); });
//   }
//
// Its model says with publishes() how it is sent.
class BasePostView : public Screen {
 public:
  ~BasePostView() override;
  void effectComplete() override;

 protected:
  static constexpr double SECTION_GAP = 20, BUTTON_HEIGHT = 88;

  BasePostView(const QString& title, int mostPhotos, PhotoRules rules);

  // What a tap on publicationBtn does: nothing while a post is under way, else onPostButtonClick().
  void beginPublishing();
  virtual void onPostButtonClick() = 0;
  // Covers the form and waits for its photos. When one has failed, an alert names it and the cover goes.
  void uploadImages(std::function<void(const QStringList& serverPaths)> uploaded);
  // The way for the answer to a post. When it has come and the form is in front, the cover goes and `handle` hears it.
  // A merchant who has left the form is told only that his post has failed.
  template <class Data>
  Reply<Data> onceInFront(ReplyTo<Data> handle) {
    isSent_ = true;
    const Reply<Data> heard = bound([this, handle](const Outcome<Data>& outcome) {
      answer_ = [handle, outcome] { handle(outcome); };
      if (!outcome)
        untold_ = UserSession::instance().bound([failure = outcome.failure()] { tellAfterLeaving(failure); });
      tellAnswer();
    });
    return [heard, form = alive()](const Outcome<Data>& outcome) {
      if (form.expired() && !outcome) tellAfterLeaving(outcome.failure());
      heard(outcome);
    };
  }
  void cover();
  void uncover();
  bool isPublishing() const { return beasyIcon_ != nullptr; }

  // In place of every other pop-up.
  static std::shared_ptr<AlertView> showOnlyAlert(const QString& text, std::vector<AlertButtonVO> buttons);
  // Before the merchant leaves what he has written: the form closes, or `save` runs. Either way a post that still
  // waits for its photos is not sent.
  void offerDraft(std::function<void()> save);
  // The form closes when this pop-up goes, whatever takes it away.
  void closeWith(Element& popUp);
  // A post that still waits for its photos is not sent then.
  virtual void closeWindow();

  // The scroller holds itemGroup, and that the other three from the top down.
  const std::shared_ptr<Scroller> scroller = body->add<Scroller>();
  const std::shared_ptr<VGroup> itemGroup = std::make_shared<VGroup>();
  const std::shared_ptr<PostTakePhoto> pictureGrid;
  const std::shared_ptr<VGroup> vGroup = itemGroup->add<VGroup>();  // for the form's rows
  const std::shared_ptr<HGroup> buttonGroup = itemGroup->add<HGroup>();
  const std::shared_ptr<Button> publicationBtn;
  PostTakePhotoController pictureTaker;

 private:
  void layOut();
  void tellAnswer();
  static void tellAfterLeaving(const Failure& failure);
  void onPopUpGone(EventObject& event);
  void onKey(KeyEvent&);

  std::shared_ptr<BusyCover> beasyIcon_;
  bool isSent_ = false;           // and its answer not yet told
  std::function<void()> answer_;  // waits while another screen is in front
  std::function<void()> untold_;  // a failure among them, in case the form is removed meanwhile
};

}  // namespace velmora
