#pragma once

#include "forms/builder/IParm.h"

namespace velmora {

// What the fields that show their value as a text have in common: a choice's value shows as its text, and the server's
// rules judge what is shown.
class ShownParm : public IParm {
 public:
  static constexpr char NEGOTIABLE[] = "面议";
  // Another text stands: the form has set it, or the merchant has typed it and gone on.
  static constexpr char VALUE_COMMIT[] = "valueCommit";

  // The value that was set last does nothing, even if the merchant has typed over it since.
  void setDefaultValue(const QString& value) override;
  void describeAs(const UnitParam& description) override;
  QString judgeWithRegexs() override;

  // The choice that was last set by its value.
  const std::optional<UnitParaControlValues>& selecteObject() const { return selecteObject_; }

 protected:
  static constexpr double TEXT_INSET = 10;  // keeps the text clear of the error mark

  virtual void showText(const QString& text) = 0;
  void commitValue();
  virtual QString objection();
  // Whether NEGOTIABLE passes in place of a price.
  virtual bool isNegotiable() const { return false; }
  virtual void onBroken(const UnitParameterRegex& /*rule*/) {}
  // A red frame, from a judgement against the field until the merchant changes it.
  void drawErrorMark(double width, double height);

  bool isLowestPrice() const;
  bool isRentOrFee() const;

 private:
  QString textOfChoice(const QString& value);
  void markError(bool hasError);

  QString lastSet_, committed_;
  std::optional<UnitParaControlValues> selecteObject_;
  bool hasError_ = false, followsChanges_ = false;
};

}  // namespace velmora
