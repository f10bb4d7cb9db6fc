#pragma once

#include <functional>

#include "mvc/Request.h"
#include "services/changes/Edited.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// The benefits of a company, and whether they replace those of all its jobs: once, when they have been chosen.
struct CompanyWelfare {
  QStringList ids;
  bool syn = false;
  bool isChosen = false;  // since the profile was loaded

  bool operator==(const CompanyWelfare&) const = default;
};

// What the form of the profile holds. What was neither loaded nor chosen is empty, and stays as the server has it.
struct CompanyDraft {
  QString selectedCompanyType;
  std::optional<QStringList> selectedTradeData;
  std::optional<QString> selectedCompanyProperty, selectedCompanyScope;
  std::optional<CompanyWelfare> selectedWelfareData;
  std::optional<QString> companySummary;
  std::optional<ZPWorkAreaVo> stationVO;

  bool operator==(const CompanyDraft&) const = default;
};

// The profile as it was loaded.
struct ZPCompanyInfo {
  QString industry, property, size, welfare;  // the server's names for trades, nature, scale and benefits
  CompanyDraft draft;
};

// A picker answers once, and not at all when it is left.
using OnCompanyType = std::function<void(const QString& code)>;
using OnCompanyTrades = std::function<void(const JobOptions& trades)>;
using OnCompanyWelfare = std::function<void(const JobOptions& benefits, bool syn)>;

namespace ZPEvent {
// Each with what is chosen now.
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
// The natures and the scales to choose from.
inline constexpr Request<Nothing, JobOptions> SHOW_CLIENT_SETTING_COMPANY_PROPERTY{"showClientSettingCompanyProperty"};
inline constexpr Request<Nothing, JobOptions> SHOW_CLIENT_SETTING_COMPANY_SCOPE{"showClientSettingCompanyScop"};
}  // namespace ZPRecruitClientOptionEvent

}  // namespace velmora
