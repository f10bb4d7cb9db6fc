/*
 * Lays out a listing's row once, in the constructor; after that show() refills the same labels,
 * button and busy indicator for whatever listing it is given. The headline divides its line
 * between community and rent by their current texts, so it needs a new layout after each change. A
 * tap on the button leaves the row as an event that carries the listing. The row requests nothing
 * itself and leaves the listing's state alone.
 */
#include "house/owners/QFYDisposeHouseListRenderer.h"

#include "ui/styles/LabelStyles.h"
#include "ui/widgets/TailedLabel.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr double HOUSE_ROW_HEIGHT = 176, TEXT_GAP = 15, WHEEL_SIZE = 0.4 * HOUSE_ROW_HEIGHT, LONGEST_NAME = 130;
constexpr double HEADLINE_TOP = 16, HEADLINE_HEIGHT = 54, FACTS_TOP = 74, OWNER_TOP = 118;
constexpr Style COMMUNITY{.color = 0x000000, .size = 35, .fontName = fonts::MEDIUM, .bold = true};
constexpr Style RENT{.color = 0x0FB3EA, .size = 35, .fontName = fonts::MEDIUM, .bold = true};
constexpr Style GREYED{.color = 0x99928D, .size = 35, .fontName = fonts::MEDIUM, .bold = true};

}  // namespace

// The community and the rent. A long community name is cut, so that the rent is shown in full.
class QFYDisposeHouseListRenderer::Headline : public Component {
 public:
  Headline() { setHeight(HEADLINE_HEIGHT); }
  void show(const House& house) {
    communityTextField->setStyle(house.state == House::INVALID ? GREYED : COMMUNITY);
    communityTextField->setText(house.community);
    rentTextField->setStyle(house.state == House::INVALID ? GREYED : RENT);
    rentTextField->setText(house.rent);
    // The split between the two labels depends on their texts, so new texts need a new run of
    // layoutContents().
    invalidateDisplayList();
  }

 protected:
  void layoutContents(double width, double) override {
    fitInto(width - TEXT_GAP, *COMMUNITY.size, {communityTextField, rentTextField});
    // The rent takes the width it needs first, and the community gets what is left. With a width
    // of 500, a rent of 120 and a community of 450, the community is cut to 500 - 15 - 120 = 365,
    // and the rent stands at 380 and ends at 500.
    const double rent = std::min(getElementPreferredWidth(*rentTextField), width - TEXT_GAP);
    const double community = std::min(getElementPreferredWidth(*communityTextField), width - TEXT_GAP - rent);
    setElementSize(*communityTextField, community, NONE);
    setElementSize(*rentTextField, rent, NONE);
    setElementPosition(*rentTextField, community + TEXT_GAP, 0);
  }

 private:
  const std::shared_ptr<Label> communityTextField = add<Label>(), rentTextField = add<Label>();
};

template <class Line>
std::shared_ptr<Line> QFYDisposeHouseListRenderer::addLine(double top) {
  const auto line = content->add<Line>();
  line->setLeft(MARGIN);
  // The button stands one gap from the right edge, and the second gap keeps the texts off the
  // button.
  line->setRight(HouseButton::WIDTH + 2 * TEXT_GAP);
  line->setTop(top);
  return line;
}

QFYDisposeHouseListRenderer::QFYDisposeHouseListRenderer() : RecordRow(HOUSE_ROW_HEIGHT) {
  headline_ = addLine<Headline>(HEADLINE_TOP);
  facts_ = addLine<Label>(FACTS_TOP);
  facts_->setStyle(styles::GrayLabel_26);

  const auto owner = addLine<HGroup>(OWNER_TOP);
  owner->setGap(TEXT_GAP);
  owner->setVerticalAlign(BoxLayout::MIDDLE);
  contactsTextField = owner->add<Label>(styles::GrayLabel_26);
  contactsTextField->setMaxSize(LONGEST_NAME, HOUSE_ROW_HEIGHT);
  contactsPromptTextField = owner->add<Label>(styles::BlueLabel_26, "已联系");
  phoneTextField = owner->add<SignedLabel>();

  houseButton = content->add<HouseButton>();
  houseButton->setMiddleRight(TEXT_GAP);
  houseButton->addEventListener(TouchEvent::CLICK, [this](EventObject& tap) {
    // Ends the tap here, so that it does not travel on to the row's parents as a tap on the
    // listing.
    tap.stopPropagation();
    // Reads data() at the time of the tap, because the listener is added once while the row's
    // listing may change.
    dispatchEvent(ButtonEvent(HOUSE_ITEM_CLICK, true, false, std::static_pointer_cast<House>(data())));
  });

  busyIndicator = content->add<BusyIndicator>(WHEEL_SIZE);
  busyIndicator->centerInParent();
}

void QFYDisposeHouseListRenderer::show(const House& house) {
  headline_->show(house);
  QStringList facts{house.structure, house.area, house.date > 0 ? TimeShift::getTimeByFormat("MM-DD", house.date) : ""};
  // Drops the missing facts, so that join() leaves no stray separators: "A", "" and "05-12" become
  // "A  05-12". A date of 0 or less counts as missing.
  facts.removeAll("");
  facts_->setText(facts.join("  "));
  contactsTextField->setText(house.contacts);
  contactsPromptTextField->setShown(house.state == House::CONTACT);
  phoneTextField->show(house);
  houseButton->show(house.state);
  busyIndicator->setVisible(house.isBeingGrabbed);
}

}  // namespace velmora
