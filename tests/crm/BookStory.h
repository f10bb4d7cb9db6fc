#pragma once

#include <gmock/gmock.h>

#include "crm/store/CustomersProxy.h"
#include "driver/Story.h"
#include "localserver/World.h"
#include "platform/desktop/DeviceFiles.h"
#include "sql/SQLConnect.h"

namespace velmora {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// Base of the tests on the customer book. The phone's address book and call log are empty until a test fills them.
class BookStory : public Story {
 protected:
  struct Row {
    QString tel, name, data, type;
    SQL_ROW("customers", tel, name, data, type)
    bool operator==(const Row&) const = default;
  };

  BookStory() {
    setContacts({});
    setDeviceFile("calls.json", {});
  }

  static void setDeviceFile(const QString& name, const QJsonArray& records) {
    QDir().mkpath(DeviceFiles::path({}));
    QFile file(DeviceFiles::path(name));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(QJsonDocument(records).toJson());
  }
  static void setContacts(const QList<std::pair<QString, QString>>& contacts) {
    QJsonArray records;
    for (const auto& [name, number] : contacts) records += QJsonObject{{"name", name}, {"number", number}};
    setDeviceFile("contacts.json", records);
  }

  static CustomersProxy& store() { return CustomersProxy::getInstance(); }
  static void give(const QString& name, const QString& tel) {
    ASSERT_TRUE(store().insterCustomerData(CRMCustomerCardVO(CRMCustomerFromType::ManualAdd, name, tel)));
  }
  // Returns this many customer cards. Their phone numbers count up from `first`.
  static std::vector<CRMCustomerCardVO> strangers(int count, int first = 1000) {
    std::vector<CRMCustomerCardVO> cards;
    for (int i = first; i < first + count; ++i) cards.emplace_back(0, QString("客%1").arg(i), QString::number(i));
    return cards;
  }
  static std::vector<Row> table() { return userTable().rows<Row>("ORDER BY tel"); }
  // Makes each SQL command `action`, such as "INSERT", fail for the rows that fit the SQL condition `tel`. mendTable()
  // ends this.
  static void breakTable(const char* action, const char* tel) {
    ASSERT_TRUE(userTable().write(std::string("CREATE TEMP TRIGGER broken BEFORE ") + action + " ON customers WHEN " +
                                  tel + " BEGIN SELECT RAISE(ABORT, 'broken'); END"));
  }
  static void mendTable() { ASSERT_TRUE(userTable().write("DROP TRIGGER broken")); }

  void openBook() {
    tap("客户");
    wait(1);
  }
  void openCards() {
    openBook();
    tap("客户名片");
  }
  void edit() {
    tap("更多");
    tap("编辑");
  }
  QStringList links() const {
    QStringList all;
    for (const QUrl& link : opened) all += QUrl::fromPercentEncoding(link.toEncoded());
    return all;
  }
};

}  // namespace velmora
