#pragma once

#include <QtCore/QString>

namespace velmora {

namespace CRMCustomerFromType {
enum : int { ManualAdd = 1, ChatVisitor = 2, ContactsImport = 3, CallHistoryImport = 4 };
}

// How the screen of a customer card opens it.
namespace CustomerInfoShowType {
inline constexpr char ADD_NEW[] = "add_new";
}

// A card of the merchant's customer book.
struct CRMCustomerCardVO {
  int cFrom = 0;  // a CRMCustomerFromType
  QString cName = {};
};

}  // namespace velmora
