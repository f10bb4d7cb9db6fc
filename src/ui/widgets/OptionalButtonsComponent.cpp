/*
 * Stacks a scrolling column of buttons above a fixed one and hands the whole sheet to the pop-up
 * manager. Each button is made by addOptional(), which picks the column by type. offer() builds on
 * this: it empties the sheet and gives all buttons one callback, which closes the sheet before it
 * reports the choice. During measurement the sheet drops empty columns and limits the height of
 * the scrolling one.
 */
#include "ui/widgets/OptionalButtonsComponent.h"

#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double OPTION_HEIGHT = 88, MARGIN = 20, OPTION_LINE = 1;
constexpr QRgb OPTION_LINE_COLOR = 0xE0DBD7;

// A column of buttons with lines in the gaps: the sheet has no background, so bare gaps would show the screen behind.
class RuledOptions : public VGroup {
 public:
  RuledOptions() { setGap(OPTION_LINE); }

 protected:
  void drawBackground(double width, double) override {
    graphics().clear();
    graphics().beginFill(OPTION_LINE_COLOR);
    // Starts at 1, as there is no gap above the first button. With buttons 88 high, the second one
    // begins at 89 and its line fills 88 to 89.
    for (int i = 1; i < numChildren(); ++i) graphics().drawRect(0, childAt(i)->y() - OPTION_LINE, width, OPTION_LINE);
  }
};

}  // namespace

OptionalButtonsComponent::OptionalButtonsComponent()
    : systemOptional(std::make_shared<RuledOptions>()), taskOptional(std::make_shared<VGroup>()) {
  setPercentWidth(100);
  setMaxSize(PopUpManager::DIALOG_WIDTH, 1e9);
}

void OptionalButtonsComponent::createChildren() {
  Group::createChildren();
  const auto columns = add<VGroup>();
  columns->setSides(MARGIN);
  columns->setBottom(MARGIN);
  columns->setGap(MARGIN);
  taskOptional->setGap(MARGIN);
  choices_ = columns->add<Scroller>();
  // Both columns exist from the constructor on, so buttons may be added before this method runs;
  // here the columns are only put in their places.
  choices_->setViewport(systemOptional);
  choices_->setPercentWidth(100);
  taskOptional->setPercentWidth(100);
  columns->addElement(taskOptional);
}

void OptionalButtonsComponent::measure() {
  Group::measure();
  // Leaves a column without buttons out of the layout, so that there is no gap beside it.
  for (Element* column : {static_cast<Element*>(choices_.get()), static_cast<Element*>(taskOptional.get())}) {
    const Element& buttons = column == choices_.get() ? *systemOptional : *taskOptional;
    column->setIncludeInLayout(buttons.numChildren() > 0);
  }
  // If not all buttons fit, the last visible one is cut in half, which shows the user that more follow.
  const double button = OPTION_HEIGHT + OPTION_LINE;
  // For an app height of 1136, 70% is 795.2, which holds 8 whole buttons of 89. Taking off half a
  // button gives 7.5 * 89 = 667.5, rounded to 668.
  choices_->setMaxSize(1e9, std::round((std::floor(ApplicationInfo::appHeight() * 0.7 / button) - 0.5) * button));
}

void OptionalButtonsComponent::addOptional(const QString& info, const Style& buttonStyle,
                                           std::function<void(const OptionButtonData&)> callback, int id,
                                           const QString& type) {
  const auto option =
      std::make_shared<const OptionButtonData>(OptionButtonData{info, buttonStyle, std::move(callback), id, type});
  optionDatas.push_back(option);
  // An option of another type stays in optionDatas but gets no button.
  if (type != OptionButtonData::TASK && type != OptionButtonData::SYSTEM) return;
  const auto button = std::make_shared<Button>(buttonStyle, info);
  button->fillWidth(OPTION_HEIGHT);
  button->fixLabelLength = true;
  button->addEventListener(TouchEvent::CLICK, Listener([option](EventObject&) {
                             if (option->callback) option->callback(*option);
                           }));
  (type == OptionButtonData::TASK ? taskOptional : systemOptional)->addElement(button);
  invalidateSize();
}

void OptionalButtonsComponent::reSet() {
  optionDatas.clear();
  systemOptional->removeAllElements();
  taskOptional->removeAllElements();
  invalidateSize();
}

void OptionalButtonsComponent::offer(const std::vector<std::pair<int, QString>>& choices,
                                     std::function<void(int)> chosen) {
  // Without this, the buttons of an earlier call would stay in the sheet.
  reSet();
  const auto choose = [chosen = std::move(chosen)](const OptionButtonData& option) {
    // cleanPool() closes the sheet, which destroys this lambda and its `chosen`. So first copy what is needed
    // afterwards.
    const auto heard = chosen;
    // The type, not the id, tells a choice from the cancel button. So a choice may have the id 0,
    // which the cancel button has too.
    const bool isChoice = option.type == OptionButtonData::SYSTEM;
    const int id = option.id;
    PopUpManager::getInstance().cleanPool();
    if (isChoice) heard(id);
  };
  addOptional("取消", views::OptionButtonStyle, choose, 0, OptionButtonData::TASK);
  for (size_t i = 0; i < choices.size(); ++i) {
    // The style depends on the place in the column: three choices get top, middle and bottom, two
    // get top and bottom. The single choice must be tested first, or it would count as the top
    // one.
    const Style& style = choices.size() == 1       ? views::OptionButtonStyle
                         : i == 0                  ? views::OptionTopButtonStyle
                         : i + 1 == choices.size() ? views::OptionBottomButtonStyle
                                                   : views::OptionMiddleButtonStyle;
    addOptional(choices[i].second, style, choose, choices[i].first, OptionButtonData::SYSTEM);
  }
}

// The sheet must already be owned by a shared_ptr, because shared_from_this() needs an owner.
void OptionalButtonsComponent::show(const QString& align, const QString& motion, bool closeOnBackgroundClick) {
  PopUpManager::getInstance().showWindow(std::static_pointer_cast<Element>(shared_from_this()), align, motion,
                                         closeOnBackgroundClick);
}

}  // namespace velmora
