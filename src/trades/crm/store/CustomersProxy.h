#pragma once

#include "crm/CRMCustomerEvents.h"
#include "model/UserSession.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

// The values of the column `type`: how a row was last written.
namespace SQLCRMCustomerOptionType {
inline constexpr char INSERT[] = "insert";
inline constexpr char UPDATE[] = "update";
inline constexpr char DELETE[] = "delete";  // never written by this app; selectCustomers() leaves out such rows
}  // namespace SQLCRMCustomerOptionType

// Stores the merchant's customer cards, which exist only on this device. Each write is done completely or not at all.
// No write replaces another card, not even one that cannot be read: its data would be lost.
// If a write is refused, the failure has a text for the merchant. If the database fails, the failure has no text.
class CustomersProxy : public TableProxy<CustomersProxy> {
 public:
  struct Imported {
    int added;
    bool isFull;  // there is no room for another card
  };

  // Returns the cards in the order in which they were written; nullopt if the database cannot be read. Leaves out
  // single cards that cannot be read.
  std::optional<CustomerCards> selectCustomers();
  // Both return the stored card.
  Outcome<CardPtr> insterCustomerData(const CRMCustomerCardVO& card);
  Outcome<CardPtr> updateCustomerData(const QString& oldTel, const CRMCustomerCardVO& card);
  // Adds several cards, at most Config::CUSTOMER_NUMBER_LIMIT at once. Skips cards whose number is missing or already
  // in the book. Fails if the book already has CUSTOMER_NUMBER_LIMIT cards. A book with fewer cards may exceed this
  // limit afterwards.
  Outcome<Imported> insterCustomersData(const std::vector<CRMCustomerCardVO>& cards);
  [[nodiscard]] bool deleteCustomerData(const QString& tel);
  void clearData() { cache_.reset(); }

 private:
  struct Cache {
    QString file;  // the database from which the cards were read
    CustomerCards cards;
  };

  CustomerCards* cached();
  void recache(const QString& oldTel, const CardPtr& card);

  std::optional<Cache> cache_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { clearData(); });
};

}  // namespace velmora
