#pragma once

#include "model/CRMCustomerCardVO.h"

namespace velmora {

// The form in which a customer card is stored.
struct CardXml {
  // Characters that XML cannot hold are left out.
  static QString write(const CRMCustomerCardVO& card);
  // None for what is no XML, or no card.
  static std::optional<CRMCustomerCardVO> read(const QString& xml);
};

}  // namespace velmora
