#pragma once

#include "crm/CRMCustomerEvents.h"
#include "model/UserSession.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

// How a row was last written.
namespace SQLCRMCustomerOptionType {
inline constexpr char INSERT[] = "insert";
inline constexpr char UPDATE[] = "update";
inline constexpr char DELETE[] = "delete";  // never written here; such a row is no card
}  // namespace SQLCRMCustomerOptionType

// The merchant's customer cards, which exist nowhere but in his database. No write replaces the row of another card,
// be it one that cannot be read; each happens whole or not at all. A refusal says why; a failure of the database has no
// text.
class CustomersProxy : public TableProxy<CustomersProxy> {
 public:
  struct Imported {
    int added;
    bool isFull;  // no further card is taken
  };

  // In the order in which they were written. None when they cannot be read.
  std::optional<CustomerCards> selectCustomers();
  // These two answer the card as it is stored.
  Outcome<CardPtr> insterCustomerData(const CRMCustomerCardVO& card);
  Outcome<CardPtr> updateCustomerData(const QString& oldTel, const CRMCustomerCardVO& card);
  // Passes over the numbers that are taken. The limit holds for the book before, and for one batch, not for their sum.
  Outcome<Imported> insterCustomersData(const std::vector<CRMCustomerCardVO>& cards);
  [[nodiscard]] bool deleteCustomerData(const QString& tel);
  void clearData() { cache_.reset(); }

 private:
  struct Cache {
    QString file;  // of the database that they were read from
    CustomerCards cards;
  };

  CustomerCards* cached();
  void recache(const QString& oldTel, const CardPtr& card);

  std::optional<Cache> cache_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { clearData(); });
};

}  // namespace velmora
