#pragma once

#include "businesspay/parts/PayRows.h"
#include "businesspay/smart/Intelligent.h"

namespace velmora {

class CheckBox;
class TextInput;

// The row in which the bid or the budget is typed.
class AmountRow : public PayRow {
 public:
  // The words stand in its complaints: "出价" and "出价", or "预算" and "每日预算".
  AmountRow(const QString& title, const BoundedAmount& amount, const QString& word, const QString& boundsWord);

  QString text() const;
  std::optional<Money> value() const;
  // What is wrong with what is typed; empty when nothing is.
  QString complaint() const;
  void show(const BoundedAmount& amount) {
    amount_ = amount;
    recover();
  }
  // What is typed has passed; recover() comes back to it.
  void accept() { amount_.text = text(); }
  void recover();

 private:
  BoundedAmount amount_;
  const QString word_, boundsWord_;
  std::shared_ptr<TextInput> input_;
};

// The row of the categories, or of the cities. Two are offered as boxes, more in a sheet, and fewer not at all.
class TargetRow : public PayRow {
 public:
  // For a new promotion, `own` is the post's category or city.
  TargetRow(const QString& title, QList<PromotionTarget> targets, std::optional<int> own, const QString& suffix);

  const QList<PromotionTarget>& targets() const { return targets_; }

 private:
  void offerAll();
  void choose(int index);
  void addBoxes(const QList<int>& indexes);
  void showChoice();
  void layoutContents(double width, double height) override;

  QList<PromotionTarget> targets_;
  const QString suffix_;
  std::shared_ptr<HGroup> summary_;
  std::shared_ptr<Label> names_;
  std::map<int, std::shared_ptr<CheckBox>> boxes_;  // by their targets
};

}  // namespace velmora
