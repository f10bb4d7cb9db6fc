#pragma once

#include "model/CRMCustomerCardVO.h"

namespace velmora {

// A text of the card. Each of these is stored, and has its line in the card's form, in this order.
struct CardText {
  const char* name;  // of its element
  QString CRMCustomerCardVO::*text;
  const char* caption;
  const char* prompt = nullptr;  // of the usual input; the form gives the others theirs
};
inline constexpr CardText CARD_TEXTS[] = {
    {"cName", &CRMCustomerCardVO::cName, "姓名", "客户的称呼"},
    {"cTel", &CRMCustomerCardVO::cTel, "电话"},
    {"cNeedContent", &CRMCustomerCardVO::cNeedContent, "需求"},
    {"cRemand", &CRMCustomerCardVO::cRemand, "备注"},
};

// The form in which a customer card is stored.
struct CardXml {
  // Characters that XML cannot hold are left out.
  static QString write(const CRMCustomerCardVO& card);
  // None for what is no XML, or no card.
  static std::optional<CRMCustomerCardVO> read(const QString& xml);
};

}  // namespace velmora
