#pragma once

#include "model/BaseIdentityChoose.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

struct UserinfoRow {
  QString account;
  QString password;  // read it with EncodeClass::decode(); empty if no password is stored
  qint64 time = 0;   // when the account was last saved, in milliseconds since the epoch
  bool isrememberpassword = false;
  bool isinvisiblelogin = false;
  QString hasLoginView;    // "0": the next start logs in by itself, if the password is stored; else it shows the form
  QString industryId;      // the trade that the user chose last
  QString serverSpelling;  // the account's name as the server spells it; empty if that is `account`
  SQL_ROW_AS("userinfo", "account, password, time, isrememberpassword, isinvisiblelogin, reserve1, reserve2, reserve3",
             account, password, time, isrememberpassword, isinvisiblelogin, hasLoginView, industryId, serverSpelling)
};

// The logins remembered on this device, one row for each account, and the trades that the login screen offers.
class UserinfoProxy : public TableProxy<UserinfoProxy> {
 public:
  // Replaces the account's row. This empties hasLoginView, industryId and serverSpelling, which the next successful
  // login sets again.
  bool updata_userinfo(const UserinfoRow& row);
  // Returns the stored password without decoding it; null if the account has no row.
  QString passwordOf(const QString& account);
  // Changes nothing if the account's password is not to be remembered.
  bool updatePassword(const QString& account, const QString& password);
  // The next three functions do nothing if the account has no row. `account` is the name that the user has typed, or
  // the spelling that updateServerSpelling() has stored.
  bool updateServerSpelling(const QString& account, const QString& spelling);
  bool updateHasLoginView(const QString& account, bool hasLoginView);
  bool updateChooseIndustry(const QString& account, int industryId);
  // Returns the saved accounts, the last saved first.
  std::vector<UserinfoRow> check_userinfo();

  // Returns the trades that the login screen offers. All callers share one list, until resetIndustryData() creates a
  // new one.
  std::shared_ptr<ListOf<BaseIdentityChooseVO>> getIndustryData();
  std::shared_ptr<ListOf<BaseIdentityChooseVO>> resetIndustryData();

 private:
  std::shared_ptr<ListOf<BaseIdentityChooseVO>> industryData_;
};

}  // namespace velmora
