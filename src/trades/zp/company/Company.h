#pragma once

#include <functional>

#include "mvc/Request.h"
#include "services/changes/Edited.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// The benefits that a company offers. `syn` is the form's box to replace the benefits of all the company's jobs by
// these. The box stays ticked after a save. So a save changes the jobs only if the recruiter has also chosen benefits
// anew (`isChosen`).
struct CompanyWelfare {
  QStringList ids;
  bool syn = false;
  bool isChosen = false;  // whether the recruiter has chosen the benefits since the form was opened

  bool operator==(const CompanyWelfare&) const = default;
};

// The values in the form for the company's profile. A value that was neither loaded nor chosen is nullopt, or empty for
// selectedCompanyType. The server then keeps its own.
struct CompanyDraft {
  QString selectedCompanyType;
  std::optional<QStringList> selectedTradeData;
  std::optional<QString> selectedCompanyProperty, selectedCompanyScope;
  std::optional<CompanyWelfare> selectedWelfareData;
  std::optional<QString> companySummary;
  std::optional<ZPWorkAreaVo> stationVO;

  bool operator==(const CompanyDraft&) const = default;
};

// The company's profile as it was loaded: from the server, except for the box `syn`, which this device has stored.
struct ZPCompanyInfo {
  QString industry, property, size, welfare;  // names of the trades, ownership, size and benefits, for the form
  CompanyDraft draft;
};

// Callbacks of the pickers. They are called once with the choice, or never if the picker is left without one.
using OnCompanyType = std::function<void(const QString& code)>;
using OnCompanyTrades = std::function<void(const JobOptions& trades)>;
using OnCompanyWelfare = std::function<void(const JobOptions& benefits, bool syn)>;

namespace ZPEvent {
// Each event opens a picker. It carries the current choice and the callback for the new one.
inline constexpr Event<QString, OnCompanyType> SHOW_CLIENT_OPTION_TYPE_VIEW{"showClientOptionTypeView"};
inline constexpr Event<QStringList, OnCompanyTrades> SHOW_CLIENT_OPTION_TRADE_VIEW{"showClientOptionTradeView"};
inline constexpr Event<CompanyWelfare, OnCompanyWelfare> SHOW_CLIENT_OPTION_WELFARE_VIEW{"showClientOptionWelfareView"};

inline constexpr ReadRequest<Nothing, JobOptions> GET_CLIENT_OPTION_TRADE_VIEW_DATA{"getClientOptionTradeData"};
inline constexpr ReadRequest<Nothing, JobOptions> GET_CLIENT_OPTION_WELFARE_VIEW{"getClientOptionWelfare"};
}  // namespace ZPEvent

namespace ZPRecruitClientOptionEvent {
inline constexpr char CONTROLLER[] = "zpRecruitClientOptionViewController";
inline constexpr char TROUBLE[] = "服务异常，请稍后重试！";

inline constexpr ReadRequest<Nothing, ZPCompanyInfo> LOAD_CLIENT_SETTING_OPTION{"loadClientSettingOption"};
inline constexpr Change<Edited<CompanyDraft>> SAVE_CLIENT_SETTING_OPTION{"saveClientSettingOption", "保存"};
// Return the options for the company's kind of ownership (PROPERTY) and for its size (SCOPE).
inline constexpr Request<Nothing, JobOptions> SHOW_CLIENT_SETTING_COMPANY_PROPERTY{"showClientSettingCompanyProperty"};
inline constexpr Request<Nothing, JobOptions> SHOW_CLIENT_SETTING_COMPANY_SCOPE{"showClientSettingCompanyScop"};
}  // namespace ZPRecruitClientOptionEvent

}  // namespace velmora
