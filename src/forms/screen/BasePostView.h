#pragma once

#include "forms/photos/PostTakePhotoController.h"
#include "forms/screen/KeptDraft.h"
#include "forms/screen/PostEvents.h"
#include "runtime/Scroller.h"
#include "screens/Screen.h"
#include "screens/Unsaved.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/UserActivity.h"

namespace velmora {

// The base of the screens on which a post is written: its photos, the rows of the form, and the button that publishes.
// The button makes a Change, which uploads the photos and then sends the post:
//
//   void onPostButtonClick() override {
//     const PostOrigin here = origin([this] { return written(); }, stored_);
//     ask(PUBLISH, FinishedForm{written(), pictureTaker.uploads(), draft(), here}, Cover::BUSY, [this] { close(); });
//   }
//
// The screen's model defines with definePublishing() how the post is sent. If the form closes during the upload, a new
// post is not sent, and stays a draft. The edits of a published post are still sent.
class BasePostView : public Screen {
 public:
  bool keepUnsaved() override;

 protected:
  static constexpr double SECTION_GAP = 20, BUTTON_HEIGHT = 88;

  BasePostView(const QString& title, int mostPhotos, PhotoRules rules);

  virtual void onPostButtonClick() = 0;

  // Call it right before publishing. Stores the input of a new post as a draft, so that it is not lost if publishing
  // fails. Returns the PostOrigin for the request.
  // `written` must return the current input. `stored` is the form's copy of the input that is already saved. It must
  // exist as long as the form: it is updated here, and again when the site has accepted the post.
  template <class Write, class Written>
  PostOrigin origin(Write written, Written& stored) {
    if (keepUnsaved()) {  // stores a new post as a draft; false if the disk is full
      stored = written();
      kept_.handOver(draft());
    }
    return {[alive = alive(), written, sent = written()] { return !alive.expired() && written() != sent; },
            bound([this, post = draft()] { kept_.sent(post); }),
            bound([this, &stored, written, sent = written(), post = draft()] {
              stored = sent;
              kept_.taken(post);
              if (!busy() && written() == sent && !isUserBusy(this)) close();
            })};
  }

  // Closes all other pop-ups, and shows an alert.
  static std::shared_ptr<AlertView> showOnlyAlert(const QString& text, std::vector<AlertButtonVO> buttons);
  // Call it when the merchant leaves a form with unsaved input. Asks whether to save it as a draft, and calls `save` if
  // they agree. If they decline, discards the input and closes the form. A sent version that the site has not confirmed
  // yet stays as a draft.
  void offerDraft(std::function<void()> save);
  // Call it when the merchant's draft has been saved: shows `words` as a hint, then closes the form.
  void closeSaved(const QString& words);
  // Returns the current input as a draft.
  virtual PublishData draft() const = 0;
  // Shows the name of the city in the form, for merchants who have chosen it on the previous screen.
  void nameCity(int cityId);
  // Closes the screen from which the form was opened, such as the list of cities, unless it is the main screen. Call it
  // after publishing.
  void closeChoiceScreen();
  // Closes the form when `popUp` has been removed, unless the form has unsaved input by then.
  void closeWith(Element& popUp);
  virtual void closeWindow() { close(); }

  // The scroller contains itemGroup, which contains pictureGrid, vGroup and buttonGroup, from top to bottom.
  const std::shared_ptr<Scroller> scroller = body->add<Scroller>();
  const std::shared_ptr<VGroup> itemGroup = std::make_shared<VGroup>();
  const std::shared_ptr<PostTakePhoto> pictureGrid;
  const std::shared_ptr<VGroup> vGroup = itemGroup->add<VGroup>();  // for the form's rows
  const std::shared_ptr<HGroup> buttonGroup = itemGroup->add<HGroup>();
  const std::shared_ptr<Button> publicationBtn;
  PostTakePhotoController pictureTaker;

 private:
  void layOut();
  void onKey(KeyEvent&);

  const std::weak_ptr<View> openedFrom_;
  const std::shared_ptr<Label> city_;
  KeptDraft kept_;
};

}  // namespace velmora
