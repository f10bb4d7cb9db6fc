#pragma once

#include <QtCore/QString>
#include <compare>
#include <optional>

namespace velmora {

// An amount of money, stored in whole fen (1/100 yuan), so that 50 yuan minus 33.3 yuan is exactly 16.7.
class Money {
 public:
  constexpr Money() = default;
  static constexpr Money fromFen(qint64 fen) { return Money(fen); }
  // Reads an amount in yuan, such as "35.5", and rounds it to whole fen. Half a fen is rounded up. Returns nullopt if
  // it is not a plain decimal number, or is unrealistically high.
  static std::optional<Money> fromYuan(QStringView text);
  static std::optional<Money> fromYuan(double yuan);

  constexpr qint64 fen() const { return fen_; }
  // In yuan, as short as it can be written: "12", "35.5", "0.01".
  QString text() const;

  constexpr Money operator+(Money other) const { return Money(fen_ + other.fen_); }
  constexpr Money operator-(Money other) const { return Money(fen_ - other.fen_); }
  constexpr auto operator<=>(const Money&) const = default;

 private:
  constexpr explicit Money(qint64 fen) : fen_(fen) {}

  qint64 fen_ = 0;
};

}  // namespace velmora
