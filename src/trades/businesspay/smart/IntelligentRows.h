#pragma once

#include "businesspay/parts/PayRows.h"
#include "businesspay/smart/Intelligent.h"

namespace velmora {

class CheckBox;
class TextInput;

// The row in which the merchant types the bid or the budget.
class AmountRow : public PayRow {
 public:
  // `word` and `boundsWord` name the amount in error messages, such as "预算" and "每日预算" for the budget.
  // `boundsWord` is used if the amount is outside the server's limits, `word` for other errors.
  AmountRow(const QString& title, const BoundedAmount& amount, const QString& word, const QString& boundsWord);

  QString text() const;
  std::optional<Money> value() const;
  // Returns the message about an invalid amount; empty if the amount is valid.
  QString complaint() const;
  void show(const BoundedAmount& amount) {
    amount_ = amount;
    recover();
  }
  // Call it when the typed amount has proved valid. From then on, recover() restores this amount.
  void accept() { amount_.text = text(); }
  void recover();

 private:
  BoundedAmount amount_;
  const QString word_, boundsWord_;
  std::shared_ptr<TextInput> input_;
};

// The row in which the merchant chooses the category, or the city, for a promotion. It is hidden if there are fewer
// than two to choose from.
class TargetRow : public PayRow {
 public:
  // `targets` are the categories or cities to choose from. For a new promotion, `own` is the id of the post's category
  // or city. If there are exactly two targets, the row shows both as check boxes, and ticks this one. For an existing
  // promotion, pass nullopt: the row then shows the promotion's own targets.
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
  std::map<int, std::shared_ptr<CheckBox>> boxes_;  // by their indexes in targets_
};

}  // namespace velmora
