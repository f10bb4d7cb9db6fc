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

// The base of the screens on which a post is written: its photos, the rows that the form brings, and the button that
// publishes. A post is a change that takes its photos along. Once it is sent it goes on when its form is left:
//
//   void onPostButtonClick() override {
//     const PostOrigin here = origin([this] { return written(); }, stored_);
//     ask(PUBLISH, FinishedForm{written(), pictureTaker.uploads(), draft(), here}, Cover::BUSY, [this] { close(); });
//   }
//
// Its model says with definePublishing() how it is sent.
class BasePostView : public Screen {
 public:
  bool keepUnsaved() override;

 protected:
  static constexpr double SECTION_GAP = 20, BUTTON_HEIGHT = 88;

  BasePostView(const QString& title, int mostPhotos, PhotoRules rules);

  virtual void onPostButtonClick() = 0;

  // For a post of what is written now. On its way that is no draft of his to decide about: it is kept, and the post's
  // end removes it or leaves it to him.
  template <class Write, class Written>
  PostOrigin origin(Write written, Written& stored) {
    if (keepUnsaved()) {  // as a draft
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

  // In place of every other pop-up.
  static std::shared_ptr<AlertView> showOnlyAlert(const QString& text, std::vector<AlertButtonVO> buttons);
  // Before the merchant leaves what he has written: the form closes, or `save` runs.
  void offerDraft(std::function<void()> save);
  // He has saved his draft, and reads so before the form closes.
  void closeSaved(const QString& words);
  // What is written now.
  virtual PublishData draft() const = 0;
  // For who has chosen the city on his way here: the form names it.
  void nameCity(int cityId);
  // The screen on which he chose the city or, as a member, the category: he is done with it once his post is out.
  void closeChoiceScreen();
  // The form closes when this pop-up goes, whatever takes it away, but for one in which he writes on.
  void closeWith(Element& popUp);
  virtual void closeWindow() { close(); }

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
  void onKey(KeyEvent&);

  const std::weak_ptr<View> openedFrom_;
  const std::shared_ptr<Label> city_;
  KeptDraft kept_;
};

}  // namespace velmora
