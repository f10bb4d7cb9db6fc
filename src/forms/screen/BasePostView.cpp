#include "forms/screen/BasePostView.h"

#include "forms/screen/PostRecord.h"
#include "runtime/Frames.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr QRgb FORM_GROUND = 0xF5F1EB;
constexpr double BUTTON_MARGIN = 30, CITY_HEIGHT = 40;

}  // namespace

BasePostView::BasePostView(const QString& title, int mostPhotos, PhotoRules rules)
    : Screen(title),
      pictureGrid(itemGroup->add<PostTakePhoto>(mostPhotos)),
      publicationBtn(buttonGroup->add<Button>(views::PostButtonStyle, "发布")),
      pictureTaker(pictureGrid, std::move(rules)),
      openedFrom_(ViewNavigator::instance().currentView()),
      city_(std::make_shared<Label>(styles::GrayLabel_28_center_wrap)) {
  layOut();
  publicationBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) { onPostButtonClick(); });
  if (isIOS) addEventListener(KeyEvent::KEY_DOWN, listener(this, &BasePostView::onKey));
  // While the merchant edits this post, the site may accept an earlier version of it. Do not restore that version when
  // the merchant discards the edits: a published post would come back as a draft.
  hear(PostEvents::FORMER_VERSION_TAKEN, [this](const PublishData& post) { kept_.forgetSaved(post); });
}

void BasePostView::layOut() {
  body->setBackgroundColor(FORM_GROUND);
  scroller->fillParent();
  scroller->setViewport(itemGroup);
  itemGroup->setGap(SECTION_GAP);
  pictureGrid->setBackgroundColor(0xFFFFFF);
  vGroup->setPercentWidth(100);
  vGroup->setGap(SECTION_GAP);

  buttonGroup->setPercentWidth(100);
  buttonGroup->setGap(SECTION_GAP);
  buttonGroup->setPadding(BUTTON_MARGIN, SECTION_GAP);
  buttonGroup->setPaddingBottom(BUTTON_MARGIN);
  publicationBtn->fillWidth(BUTTON_HEIGHT);
  publicationBtn->tapGuardMs = DOUBLE_TAP_MS;
}

void BasePostView::onKey(KeyEvent&) {
  if (stage()) stage()->setFocus(nullptr);
}

// Reserves the height of the line at once, so that no row moves when the city's name arrives.
void BasePostView::nameCity(int cityId) {
  city_->fillWidth(CITY_HEIGHT);
  itemGroup->setPaddingTop(SECTION_GAP);
  itemGroup->addElementAt(city_, 0);
  ask(PostEvents::GET_CITY_NAME, cityId, Cover::NONE, [this](const QString& name) {
    city_->setText("发布城市：" + name);
  }).orElse([](const Failure&) {});
}

// Closes the screen from which the form was opened, unless that is the main screen.
void BasePostView::closeChoiceScreen() {
  ViewNavigator& navigator = ViewNavigator::instance();
  if (const auto before = openedFrom_.lock(); before && navigator.numViews() > 2) navigator.removeView(*before);
}

std::shared_ptr<AlertView> BasePostView::showOnlyAlert(const QString& text, std::vector<AlertButtonVO> buttons) {
  PopUpManager::getInstance().cleanPool();
  return AlertView::ask(text, std::move(buttons));
}

bool BasePostView::keepUnsaved() {
  if (!leaveQuestion().isEmpty()) return kept_.keep(draft());
  kept_.settle();
  return true;
}

void BasePostView::offerDraft(std::function<void()> save) {
  PopUpManager::getInstance().cleanPool();
  const auto throwAway = [this] {
    // Discard the input. If the post was sent and the site has not answered yet, drop() keeps the sent version as a
    // draft, since the site may not have received it.
    kept_.drop(/*isOnItsWay=*/isPublicationOpen(draft()));
    closeWindow();
  };
  askBeforeLeaving(KEEP_DRAFT, {{"不保存", {bound(throwAway)}}, {"保存", {bound(std::move(save))}}});
}

// Resets kept_, so that an earlier version cannot replace the draft that the merchant has just saved.
void BasePostView::closeSaved(const QString& words) {
  kept_ = {};
  TinyAlertView::instance().showHint(words, TinyAlertMode::STATE_SUCCESS);
  TinyAlertView::instance().onceGone = bound([this] { closeWindow(); });
}

void BasePostView::closeWith(Element& popUp) {
  const auto leave = bound([this] {
    if (leaveQuestion().isEmpty()) closeWindow();
  });
  popUp.addEventListener(Element::REMOVED, [leave](EventObject&) { Frames::next(leave); });
}

}  // namespace velmora
