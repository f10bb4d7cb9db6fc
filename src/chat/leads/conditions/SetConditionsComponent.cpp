/*
 * Shows one category as a switch with a price range below it, and turns what is typed back into
 * two numbers. A maximum of 0 stands for a category that is switched off, BrokerParam::ANY_PRICE
 * for one without an upper limit. Call complaint() before using the prices, because minPrice() and
 * maxPrice() turn unreadable text into 0 without notice.
 */
#include "chat/leads/conditions/SetConditionsComponent.h"

#include "chat/leads/conditions/RecommendSettingLine.h"
#include "imsocket/user/UserCodes.h"

namespace velmora {
namespace {

constexpr Style PRICE_INPUT{.fontFamily = fonts::HELVETICA,
                            .fontSize = 30,
                            .fontColor = 0x40352D,
                            .backgroundColor = 0xF5F2F0,
                            .focusThickness = 2};
constexpr double PRICES_HEIGHT = 88, PRICES_BELOW = 24, PRICES_GAP = 12, PRICE_PADDING = 14;
constexpr int PRICE_DIGITS = 7;

struct Category {
  QString title, unit;
};

Category categoryOf(int usertype) {
  if (usertype == UserBrokerType::BROKER_TYPE_ZUFANG) return {"租房", "\u3000元房源客户"};
  if (usertype == UserBrokerType::BROKER_TYPE_ERSHOU) return {"二手房", "万元房源客户"};
  return {};
}

// Returns the price without its fraction; nullopt if it is not a number.
std::optional<int> wholeOf(const QString& price) {
  // "12.5" and "12." give 12, while an empty text, ".5" and "-3" give nullopt.
  static const QRegularExpression number("^(\\d+)(\\.\\d*)?$");
  const auto found = number.match(price);
  return found.hasMatch() ? std::optional(found.captured(1).toInt()) : std::nullopt;
}

}  // namespace

SetConditionsComponent::SetConditionsComponent(const BrokerParam& stored, const std::function<void()>& changed)
    : info(stored) {
  const Category category = categoryOf(stored.usertype);
  title_ = category.title;
  setPercentWidth(100);
  setGap(0);
  checkBox_ = add<RecommendSettingLine>(title_)->add<ToggleSwitch>();
  // Set before the listener is added, so that showing the stored state does not count as an edit.
  checkBox_->setSelected(stored.pricemax != 0);
  checkBox_->addEventListener(EventObject::CHANGE, [this, changed](EventObject&) {
    showPrices();
    changed();
  });

  prices_ = add<HGroup>();
  prices_->fillWidth(PRICES_HEIGHT);
  prices_->setPadding(RecommendSettingLine::EDGE, 0);
  prices_->setPaddingBottom(PRICES_BELOW);
  prices_->setGap(PRICES_GAP);
  prices_->setVerticalAlign(BoxLayout::MIDDLE);
  prices_->setBackgroundColor(0xFFFFFF);
  moneyOne_ = addPrice("起始价格", stored.pricemin, changed);
  prices_->add<Label>(styles::GrayLabel_30, "至");
  moneyTwo_ = addPrice("最高价格", stored.pricemax, changed);
  prices_->add<Label>(styles::GrayLabel_30, category.unit);
  showPrices();
}

std::shared_ptr<TextInput> SetConditionsComponent::addPrice(const QString& prompt, int price,
                                                            const std::function<void()>& changed) {
  const auto field = prices_->add<TextInput>(PRICE_INPUT, prompt);
  field->fillParent();
  field->setPaddingLeft(PRICE_PADDING);
  field->setRestrict("0-9");
  field->setMaxChars(PRICE_DIGITS);
  field->setSoftKeyboardType("number");
  // A stored range of 0 to ANY_PRICE leaves both fields empty; 0 to 300 fills in "0" and "300". As
  // with the switch, the text is set before the listener is added.
  if (info.pricemin != 0 || info.pricemax != BrokerParam::ANY_PRICE) field->setText(QString::number(price));
  field->addEventListener(EventObject::CHANGE, [changed](EventObject&) { changed(); });
  return field;
}

void SetConditionsComponent::showPrices() {
  // Hidden fields keep their text, so switching the category off and on again brings the prices
  // back.
  prices_->setShown(checkBox_->selected());
}

int SetConditionsComponent::minPrice() const {
  return checkBox_->selected() ? wholeOf(moneyOne_->text()).value_or(0) : 0;
}

int SetConditionsComponent::maxPrice() const {
  if (!checkBox_->selected()) return 0;
  return moneyTwo_->text().isEmpty() ? BrokerParam::ANY_PRICE : wholeOf(moneyTwo_->text()).value_or(0);
}

QString SetConditionsComponent::complaint() const {
  if (!checkBox_->selected()) return {};
  // The text is checked first, because maxPrice() would turn an unreadable maximum into 0 and so
  // lead to the wrong complaint. The maximum must be the greater number: 300 to 300 is refused,
  // while an empty minimum with 300 passes as 0 to 300.
  for (const auto& price : {moneyOne_, moneyTwo_})
    if (!price->text().isEmpty() && !wholeOf(price->text())) return title_ + "的价格请填写整数";
  if (maxPrice() == 0) return title_ + "的最高价格为零系统将不会为您推荐数据";
  if (maxPrice() <= minPrice()) return title_ + "的最高价格应该大于起始价格";
  return {};
}

}  // namespace velmora
