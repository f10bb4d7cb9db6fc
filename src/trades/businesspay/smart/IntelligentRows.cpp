/*
 * Keeps what the merchant enters in two kinds of form rows until the form reads it. An AmountRow
 * holds the typed text beside the last accepted amount, so that recover() can undo a wrong entry.
 * A TargetRow holds the choice in the isUse flags of targets_: choose() sets them, and
 * showChoice() derives the check boxes and the summary from them.
 */
#include "businesspay/smart/IntelligentRows.h"

#include "ui/component/CheckBox.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

constexpr double AMOUNT_WIDTH = 200, AMOUNT_HEIGHT = 64, LONGEST_TARGET = 230;
// The message in complaint() spells out these limits as 0.01-9999.99, so change it with them.
constexpr Money LEAST_AMOUNT = Money::fromFen(1), MOST_AMOUNT = Money::fromFen(999'999);
// A check box is this much wider than CheckBox::measuredWidth(), which leaves out the gap between the box and its
// caption.
constexpr double CAPTION_OVERHANG = 10;
constexpr double LEAST_BOX_GAP = 20;
constexpr int LONGEST_AMOUNT = 12, BOXES = 2;

}  // namespace

AmountRow::AmountRow(const QString& title, const BoundedAmount& amount, const QString& word, const QString& boundsWord)
    : PayRow(title), amount_(amount), word_(word), boundsWord_(boundsWord), input_(line->add<TextInput>(pay::FIELD)) {
  input_->setSize(AMOUNT_WIDTH, AMOUNT_HEIGHT);
  input_->setPaddingLeft(pay::GAP);
  input_->setRestrict("0-9.");
  input_->setMaxChars(LONGEST_AMOUNT);
  input_->setSoftKeyboardType(isIOS ? "punctuation" : "number");
  input_->addEventListener(Stage::FOCUS_IN, [this](EventObject&) {
    if (text() == amount_.text) input_->selectRange(LONGEST_AMOUNT, LONGEST_AMOUNT);
  });
  line->add<Label>(styles::GrayLabel_30, "元");
  recover();
}

QString AmountRow::text() const {
  return input_->text().trimmed();
}

std::optional<Money> AmountRow::value() const {
  // The input's filter still lets through texts such as "1.2.3", "5." or "1.234". These give
  // nullopt, as does an empty text.
  static const QRegularExpression form(R"(\A[0-9]+(\.[0-9]{1,2})?\z)");
  return form.match(text()).hasMatch() ? Money::fromYuan(text()) : std::nullopt;
}

QString AmountRow::complaint() const {
  const std::optional<Money> typed = value();
  // An empty optional compares as less than any value, so text that is not an amount fails here.
  // For the same reason a missing `least` passes the next check, but a missing `most` needs its
  // own test.
  if (typed < LEAST_AMOUNT || typed > MOST_AMOUNT) return "请输入合法" + word_ + "金额，0.01-9999.99";
  if (typed < amount_.least) return boundsWord_ + "不能低于" + amount_.least->text() + "元";
  if (amount_.most && typed > amount_.most) return boundsWord_ + "不能高于" + amount_.most->text() + "元";
  return {};
}

void AmountRow::recover() {
  input_->setText(amount_.text);
}

TargetRow::TargetRow(const QString& title, QList<PromotionTarget> targets, std::optional<int> own,
                     const QString& suffix)
    : PayRow(title), targets_(std::move(targets)), suffix_(suffix), summary_(line->add<HGroup>()) {
  summary_->setVerticalAlign(BoxLayout::MIDDLE);
  summary_->setGap(pay::GAP);
  names_ = summary_->add<Label>(styles::GrayLabel_30);
  names_->setMaxSize(BOXES * LONGEST_TARGET, AMOUNT_HEIGHT);
  summary_->add<BitmapImage>("resource3_0/icon/rightArrow.png");
  addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    if (targets_.size() > BOXES) offerAll();
  });
  setShown(targets_.size() >= BOXES);
  // With three or more targets, `own` is ignored and the flags from the server stand.
  if (targets_.size() == BOXES) {
    if (own)
      for (PromotionTarget& target : targets_) target.isUse = target.id.toDouble() == *own;
    addBoxes({0, 1});
  }
  showChoice();
}

// Opens a sheet with the categories, or cities, to choose from. If the merchant chooses one of the first two in the
// sheet, the row shows both as check boxes. If they choose another, the row shows only its name.
void TargetRow::offerAll() {
  QList<int> usable;
  QStringList names;
  for (int i = 0; i < targets_.size(); ++i) {
    if (!targets_[i].canUse) continue;
    // A place in the sheet can differ from the index in targets_: if the second of three targets
    // cannot be used, usable is {0, 2}, and place 1 means target 2.
    usable += i;
    names += targets_[i].name;
  }
  pay::offer(names, bound([this, usable](int place) {
               // The boxes must exist before choose() runs, since showChoice() decides by them
               // whether to show boxes or the name.
               if (boxes_.empty() && usable.size() >= BOXES) addBoxes(usable.first(BOXES));
               choose(usable[place]);
             }));
}

void TargetRow::addBoxes(const QList<int>& indexes) {
  for (const int index : indexes) {
    const auto box = boxes_[index] = line->add<CheckBox>(pay::TICK_BOX, targets_[index].name);
    // Unticking a box also leads to choose(), which ticks it again, so one target stays chosen.
    box->addEventListener(EventObject::CHANGE, [this, index](EventObject&) { choose(index); });
    // Otherwise the tap would reach the row's own listener, which can open the sheet.
    box->addEventListener(TouchEvent::CLICK, [](EventObject& tap) { tap.stopPropagation(); });
  }
}

// In a narrow window, moves the two boxes closer together; if that is not enough, shortens long names.
void TargetRow::layoutContents(double width, double height) {
  if (boxes_.size() == BOXES) {
    const double room = roomFor(width) - CAPTION_OVERHANG, most = room - BOXES * LEAST_BOX_GAP;
    const double first = boxes_.begin()->second->measuredWidth(), second = boxes_.rbegin()->second->measuredWidth();
    // A short name leaves its spare width to the long one. With room 400, most is 360; for widths
    // 100 and 300, longest is 260, and the gap becomes (400 - 360) / 2 = 20.
    const double longest = std::max(most / BOXES, most - std::min(first, second));
    for (const auto& [index, box] : boxes_) box->setMaxSize(longest, AMOUNT_HEIGHT);
    const double taken = std::min(first, longest) + std::min(second, longest);
    line->setGap(std::clamp((room - taken) / BOXES, LEAST_BOX_GAP, pay::MARGIN));
  }
  PayRow::layoutContents(width, height);
}

void TargetRow::choose(int index) {
  for (int i = 0; i < targets_.size(); ++i) targets_[i].isUse = i == index;
  showChoice();
}

void TargetRow::showChoice() {
  const bool isBoxed = targets_.size() == BOXES ||
                       std::ranges::any_of(boxes_, [this](const auto& box) { return targets_[box.first].isUse; });
  summary_->setShown(!isBoxed);
  line->setPaddingRight(isBoxed ? CAPTION_OVERHANG : 0);
  for (const auto& [index, box] : boxes_) {
    box->setSelected(targets_[index].isUse);
    box->setShown(isBoxed);
  }
  QStringList inUse;
  for (const PromotionTarget& target : std::as_const(targets_))
    if (target.isUse) inUse += target.name;
  // Three categories in use, the first named A, give "A等3个类别"; none gives an empty text.
  names_->setText(inUse.size() > 1 ? inUse[0] + "等" + QString::number(inUse.size()) + suffix_ : inUse.value(0));
}

}  // namespace velmora
