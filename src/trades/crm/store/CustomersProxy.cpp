/*
 * Keeps the customer cards in the merchant's database, with the list last read in memory. Adding
 * or changing a single card turns it into XML and back, checks and writes it in one transaction,
 * and updates the cached list only after success. Numbers are compared as they are dialled, while
 * updates and deletions find a row by the number exactly as stored. An import drops the cached
 * list instead, so the next selectCustomers() reads the database again.
 */
#include "crm/store/CustomersProxy.h"

#include "crm/store/CardXml.h"
#include "model/Config.h"
#include "runtime/Clock.h"
#include "runtime/PhoneNumber.h"
#include "sql/SQLConnect.h"

namespace velmora {
namespace {

struct CustomerRow {
  QString tel, data, type;
  SQL_ROW("customers", tel, data, type)
};

// A customer card as the XML for the database, and the card read back from this XML. Some characters are lost in XML:
// reading back makes sure that the card in memory is the same as the stored one.
struct StoredCard {
  explicit StoredCard(const CRMCustomerCardVO& given)
      : xml(CardXml::write(given)), card(std::make_shared<CRMCustomerCardVO>(CardXml::read(xml).value())) {}

  void writeTo(SqlDatabase& database, const QString& type) const {
    database.write("INSERT OR REPLACE INTO customers(tel, name, timestamp, data, type) VALUES (?, ?, ?, ?, ?)",
                   card->cTel, card->name(), QString::number(Clock::instance().now()), xml, type);
  }

  // Must stay declared before `card`: members are initialised in this order, and `card` is read
  // from `xml`.
  const QString xml;
  const CardPtr card;
};

constexpr char DELETE_CUSTOMER[] = "DELETE FROM customers WHERE tel = ?";

struct NumberRow {
  QString tel;
  SQL_ROW("customers", tel)
};

// Returns the stored telephone numbers except `but`, as they are dialled. An old card may contain its number with
// spaces or a country code.
QSet<QString> numbersIn(SqlDatabase& database, const QString& but = {}) {
  QSet<QString> numbers;
  for (const NumberRow& row : database.rows<NumberRow>("WHERE tel <> ?", but)) numbers += asDialled(row.tel);
  return numbers;
}

// Counts each row, even one that selectCustomers() leaves out, so the book can be full although
// fewer cards are shown.
bool isBookFull(SqlDatabase& database) {
  return database.number("SELECT count(*) FROM customers") >= Config::CUSTOMER_NUMBER_LIMIT;
}

Failure numberTaken() {
  return {ResultCode::FAIL_SERVER_DATA, "该联系人已存在!"};
}

Failure bookFull() {
  return {ResultCode::FAIL_SERVER_DATA, QString("客户名片已达到%1条上限!").arg(Config::CUSTOMER_NUMBER_LIMIT)};
}

// Runs `work` in a transaction, so that its checks are still valid when it writes.
template <class Data>
Outcome<Data> inTransaction(const std::function<Outcome<Data>(SqlDatabase&)>& work) {
  const auto outcome = userTable().attempt([&](SqlDatabase& database) {
    SqlTransaction transaction(database);
    const std::optional done(work(database));
    // A refusal from `work` skips the commit, so nothing is stored, but its Failure with the text
    // still reaches the caller.
    if (*done) transaction.commit();
    return done;
  });
  return outcome.value_or(Failure{ResultCode::FAIL_SERVER_DATA});
}

}  // namespace

std::optional<CustomerCards> CustomersProxy::selectCustomers() {
  if (const CustomerCards* const cards = cached()) return *cards;
  const auto rows = userTable().attempt(
      [](SqlDatabase& database) { return std::optional(database.rows<CustomerRow>("ORDER BY rowid")); });
  if (!rows) return {};
  CustomerCards cards;
  for (const CustomerRow& row : *rows) {
    auto card = CardXml::read(row.data);
    if (!card || row.type == SQLCRMCustomerOptionType::DELETE) continue;
    card->cTel = row.tel;  // updates and deletions find the row by this number
    cards.push_back(std::make_shared<CRMCustomerCardVO>(std::move(*card)));
  }
  cache_ = Cache{SQLConnect::getInstance().file_PrivateDB(), cards};
  return cards;
}

Outcome<CardPtr> CustomersProxy::insterCustomerData(const CRMCustomerCardVO& card) {
  const StoredCard stored(card);
  const auto done = inTransaction<CardPtr>([&](SqlDatabase& database) -> Outcome<CardPtr> {
    if (numbersIn(database).contains(asDialled(stored.card->cTel))) return numberTaken();
    if (isBookFull(database)) return bookFull();
    stored.writeTo(database, SQLCRMCustomerOptionType::INSERT);
    return stored.card;
  });
  if (done) recache(stored.card->cTel, stored.card);
  return done;
}

Outcome<CardPtr> CustomersProxy::updateCustomerData(const QString& oldTel, const CRMCustomerCardVO& card) {
  const StoredCard stored(card);
  const auto done = inTransaction<CardPtr>([&](SqlDatabase& database) -> Outcome<CardPtr> {
    const QString& tel = stored.card->cTel;
    // An unchanged number needs no check. Otherwise the card's own old row is left out of the
    // comparison, so that a number stored with spaces can be changed to the same number without
    // them.
    if (tel != oldTel && numbersIn(database, oldTel).contains(asDialled(tel))) return numberTaken();
    // INSERT OR REPLACE alone would leave the old row behind when the number changes. Deleting
    // first also moves the card to the end of the rowid order, which matches what recache() does
    // to the list.
    database.write(DELETE_CUSTOMER, oldTel);
    stored.writeTo(database, SQLCRMCustomerOptionType::UPDATE);
    return stored.card;
  });
  if (done) recache(oldTel, stored.card);
  return done;
}

Outcome<CustomersProxy::Imported> CustomersProxy::insterCustomersData(const std::vector<CRMCustomerCardVO>& cards) {
  clearData();
  return inTransaction<Imported>([&](SqlDatabase& database) -> Outcome<Imported> {
    if (isBookFull(database)) return bookFull();
    QSet<QString> taken = numbersIn(database);
    int added = 0;
    for (const CRMCustomerCardVO& card : cards) {
      // Limits what one call adds, not the size of the book: with a limit of N, a book of N - 1
      // cards can grow to 2N - 1.
      if (added == Config::CUSTOMER_NUMBER_LIMIT) break;
      const StoredCard stored(card);
      const QString number = asDialled(stored.card->cTel);
      if (number.isEmpty() || taken.contains(number)) continue;
      // Later cards of the same import are checked against this number too, so the first of two
      // cards with one number wins.
      taken += number;
      stored.writeTo(database, SQLCRMCustomerOptionType::INSERT);
      ++added;
    }
    return Imported{added, isBookFull(database)};
  });
}

bool CustomersProxy::deleteCustomerData(const QString& tel) {
  if (!userTable().write(DELETE_CUSTOMER, tel)) return false;
  recache(tel, nullptr);
  return true;
}

CustomerCards* CustomersProxy::cached() {
  // The database file can change while this object lives; cards read from the previous file must
  // not be shown or updated.
  if (cache_ && cache_->file != SQLConnect::getInstance().file_PrivateDB()) clearData();
  return cache_ ? &cache_->cards : nullptr;
}

void CustomersProxy::recache(const QString& oldTel, const CardPtr& card) {
  CustomerCards* const cards = cached();
  // Without a cached list there is nothing to adjust: the next selectCustomers() reads the change
  // from the database.
  if (!cards) return;
  std::erase_if(*cards, [&](const CardPtr& one) { return one->cTel == oldTel; });
  if (card) cards->push_back(card);
}

}  // namespace velmora
