#pragma once

#include "forms/builder/IParm.h"

namespace velmora {

// The base of the fields that show their value as a text. If the server lists choices, each with a value and a text,
// the field shows the text. The server's rules are applied to the shown text, not to the value.
class ShownParm : public IParm {
 public:
  static constexpr char NEGOTIABLE[] = "面议";
  // Sent when the form has set a new text, or the merchant has typed one and pressed enter or left the field.
  static constexpr char VALUE_COMMIT[] = "valueCommit";

  // Does nothing if `value` is the same as in the last call. So a repeated call does not overwrite what the merchant
  // has typed since.
  void setDefaultValue(const QString& value) override;
  void describeAs(const UnitParam& description) override;
  QString judgeWithRegexs() override;

  // Returns the choice that setDefaultValue() has last set by its value; nullopt if there was none. A choice that is
  // set by its text, as pickChoice() does, does not count.
  const std::optional<UnitParaControlValues>& selecteObject() const { return selecteObject_; }

 protected:
  static constexpr double TEXT_INSET = 10;  // keeps the text clear of the error mark

  virtual void showText(const QString& text) = 0;
  void commitValue();
  virtual QString objection();
  // Whether the merchant may enter NEGOTIABLE in place of a price.
  virtual bool isNegotiable() const { return false; }
  virtual void onBroken(const UnitParameterRegex& /*rule*/) {}
  // Draws a red frame if judgeWithRegexs() has found an error, and the field has sent no "change" event since.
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
