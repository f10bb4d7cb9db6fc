#pragma once

#include "model/CRMCustomerCardVO.h"

namespace velmora {

// A text field of the card. All fields in CARD_TEXTS are stored, and appear in the card's form, in this order.
struct CardText {
  const char* name;  // name of the field's XML element
  QString CRMCustomerCardVO::*text;
  const char* caption;
  const char* prompt = nullptr;  // shown in an empty input; null if CRMCardForm sets up the field in another way
};
inline constexpr CardText CARD_TEXTS[] = {
    {"cName", &CRMCustomerCardVO::cName, "姓名", "客户的称呼"},
    {"cTel", &CRMCustomerCardVO::cTel, "电话"},
    {"cNeedContent", &CRMCustomerCardVO::cNeedContent, "需求"},
    {"cRemand", &CRMCustomerCardVO::cRemand, "备注"},
};

// The XML format in which a customer card is stored.
struct CardXml {
  // Leaves out characters that XML cannot contain.
  static QString write(const CRMCustomerCardVO& card);
  // Returns nullopt if the text is no XML, or no card.
  static std::optional<CRMCustomerCardVO> read(const QString& xml);
};

}  // namespace velmora
