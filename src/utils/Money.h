#pragma once

#include <QtCore/QString>
#include <compare>
#include <optional>

namespace velmora {

// An amount in whole fen, so that 50 yuan less 33.3 are 16.7 and nothing near it.
class Money {
 public:
  constexpr Money() = default;
  static constexpr Money fromFen(qint64 fen) { return Money(fen); }
  // To the nearest fen, halves upward. Nothing for what is no plain decimal number, or beyond all the money there is.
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
