#pragma once

#include <QtCore/QString>
#include <optional>

// The discount on the agent's fee for a rental: how many tenths of the fee are still to be paid.
namespace velmora::Concession {

enum : int { NOT_CHOSEN = -1, NO_FEE = 0, FULL_FEE = 10 };

// Whether there is a discount to send with a card.
constexpr bool isGranted(int tenths) {
  return tenths >= NO_FEE && tenths < FULL_FEE;
}

// Reads the discount from the text in a card; nullopt if it grants none.
inline std::optional<int> granted(const QString& text) {
  bool isNumber = false;
  const int tenths = text.toInt(&isNumber);
  return isNumber && isGranted(tenths) ? std::optional(tenths) : std::nullopt;
}

inline QString caption(int tenths) {
  if (tenths == NO_FEE) return "免中介费";
  if (tenths == FULL_FEE) return "无折扣";
  return isGranted(tenths) ? QString("中介费%1折").arg(tenths) : "中介费折扣";
}

}  // namespace velmora::Concession
