#pragma once

#include "model/BaseIdentityChoose.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

struct UserinfoRow {
  QString account;
  QString password;  // as EncodeClass stores it; empty when it is not remembered
  qint64 time = 0;   // of the last save, milliseconds since the epoch
  bool isrememberpassword = false;
  bool isinvisiblelogin = false;
  QString hasLoginView;    // "1" show the login screen at the next start, "0" log in at once
  QString industryId;      // the trade last chosen
  QString serverSpelling;  // of the account
  SQL_ROW_AS("userinfo", "account, password, time, isrememberpassword, isinvisiblelogin, reserve1, reserve2, reserve3",
             account, password, time, isrememberpassword, isinvisiblelogin, hasLoginView, industryId, serverSpelling)
};

// The logins remembered on this device, one row for each account, and the trades that the login screen offers.
class UserinfoProxy : public TableProxy<UserinfoProxy> {
 public:
  // Replaces the account's row: hasLoginView and industryId are empty until the next login has succeeded.
  bool updata_userinfo(const UserinfoRow& row);
  // As it is stored.
  QString passwordOf(const QString& account);
  // One whose password is not to be remembered stays without.
  bool updatePassword(const QString& account, const QString& password);
  // An account without a row stays so. Once the server's spelling is known, that finds the row as well.
  bool updateServerSpelling(const QString& account, const QString& spelling);
  bool updateHasLoginView(const QString& account, bool hasLoginView);
  bool updateChooseIndustry(const QString& account, int industryId);
  // The last saved first.
  std::vector<UserinfoRow> check_userinfo();

  // The same list with the same records until it is reset.
  std::shared_ptr<ListOf<BaseIdentityChooseVO>> getIndustryData();
  std::shared_ptr<ListOf<BaseIdentityChooseVO>> resetIndustryData();

 private:
  std::shared_ptr<ListOf<BaseIdentityChooseVO>> industryData_;
};

}  // namespace velmora
