/*
 * Builds a screen with a column of card pictures, and a screen with the help page of one card. A
 * tap on a picture sends OPEN_CARD, and the button on the help page broadcasts CHANGE_PAGE_EVENT.
 * Both carry the same FeaturesVO, which supplies the picture, the title and the page's address.
 */
#include "chat/team/FeatureViews.h"

#include "screens/Columns.h"
#include "screens/web/PageFrame.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double CARD_GAP = 20;
constexpr double USE_HEIGHT = 88, USE_MARGIN = 20;

}  // namespace

VelmoraFeaturesView::VelmoraFeaturesView(const FeatureRequest& request)
    : Screen(request.type == FeatureRequest::ACTIVITIES ? "活动有礼" : "功能介绍"),
      infoList_(addScrollingColumn(*body, CARD_GAP)) {
  setBackgroundColor(0xF5F2F0);
  infoList_->setHorizontalAlign(BoxLayout::MIDDLE);
  infoList_->setPadding(0, CARD_GAP);
  // Activities consist of the invitation card alone, so ishouse and isbroker have no effect here.
  // In the other case, the footprint card is added regardless of both flags, and the list is never
  // empty.
  if (request.type == FeatureRequest::ACTIVITIES) {
    addCard(FeaturesVO::inviteFriendHelp());
    return;
  }
  if (request.ishouse) addCard(FeaturesVO::registrationHelp());
  if (request.isbroker) addCard(FeaturesVO::recommendHelp());
  addCard(FeaturesVO::footprintHelp());
}

void VelmoraFeaturesView::addCard(const std::shared_ptr<FeaturesVO>& card) {
  infoList_->add<BitmapImage>(card->listImage.value())->addEventListener(TouchEvent::CLICK, [this, card](EventObject&) {
    ask(TeamEvent::OPEN_CARD, card);
  });
}

FeatureDetailView::FeatureDetailView(const std::shared_ptr<FeaturesVO>& card) : Screen(card->name) {
  setBackgroundColor(0xFFFFFF);
  const bool hasButton = !card->title.isEmpty();
  const auto page = body->add<PageFrame>();
  // Room for the button is kept from the start, even while it is hidden: 88 + 2 * 20 = 128. A card
  // without a title has no button, and its page reaches down to the edge.
  page->setBottom(hasButton ? USE_HEIGHT + 2 * USE_MARGIN : 0);

  const auto featureBtn = body->add<Button>(styles::YellowButton_34, card->title);
  featureBtn->setSides(USE_MARGIN);
  featureBtn->setBottom(USE_MARGIN);
  featureBtn->setHeight(USE_HEIGHT);
  featureBtn->setVisible(false);
  featureBtn->addEventListener(TouchEvent::CLICK, [this, card](EventObject&) {
    close();
    Framework::getInstance().broadcast(TeamEvent::CHANGE_PAGE_EVENT, card);
  });
  // Set this before load(), so that the result cannot come before there is a handler for it.
  page->onEnd = [featureBtn, hasButton](bool hasCome) { featureBtn->setVisible(hasButton && hasCome); };
  page->load(card->url);
}

}  // namespace velmora
