#include "zp/company/ZPRecruitClientOptionViewModel.h"

#include "events/CompanyEvents.h"
#include "services/changes/Changes.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "zp/Reports.h"

namespace velmora {
namespace {

// Key under which this device stores whether the box "benefits for all jobs" was ticked at the last save, so that the
// form can show it ticked again. The server's field "identical" is something else. It is true only if the recruiter has
// also chosen the benefits again: then they replace those of all jobs.
constexpr char IDENTICAL_KEYNAME[] = "identical";
constexpr char TRADE_SEPARATOR = ',', WELFARE_SEPARATOR = '|';
const QList<QStringList> COMPANY_PARTS{{"welfareid", "identical"},
                                       {"address", "longitude", "latitude", "localid", "cityid", "sqid"}};

ZPWorkAreaVo companyPlaceOf(const Json& profile) {
  return {.cityName = profile["cityname"].text(),
          .cityId = profile["cityid"].toInt(),
          .dispLocalId = profile["plocalid"].toInt(),
          .dispLocalName = profile["localname"].text(),
          .commerialGroupId = profile["sqid"].toInt(),
          .commerialGroupName = profile["sqname"].text(),
          .longitude = profile["longitude"].number().value_or(0),
          .latitude = profile["latitude"].number().value_or(0),
          .address = profile["address"].text()};
}

std::optional<ZPCompanyInfo> companyInfoOf(const Json& page) {
  const Outcome<Json> result = HIRE_ENVELOPE.open(page);
  if (!result || result->value().toObject().isEmpty()) return std::nullopt;
  const Json& profile = *result;
  CompanyDraft draft;
  draft.selectedCompanyType = profile["typeid"].text();
  draft.selectedTradeData = profile["industryid"].text().split(TRADE_SEPARATOR, Qt::SkipEmptyParts);
  draft.selectedWelfareData = CompanyWelfare{profile["welfareid"].text().split(WELFARE_SEPARATOR, Qt::SkipEmptyParts),
                                             CustomKeyValueProxy::getInstance().select(IDENTICAL_KEYNAME) == "true"};
  draft.companySummary = profile["summary"].text();
  draft.stationVO = companyPlaceOf(profile);
  return ZPCompanyInfo{profile["industry"].text(), profile["property"].text(), profile["size"].text(),
                       profile["welfare"].text(), draft};
}

Parameters companyFieldsOf(const CompanyDraft& draft) {
  Parameters fields;
  if (!draft.selectedCompanyType.isEmpty()) fields.append({"typeid", draft.selectedCompanyType});
  if (draft.selectedTradeData) fields.append({"entTrade", draft.selectedTradeData->join(TRADE_SEPARATOR)});
  if (draft.selectedCompanyProperty) fields.append({"entType", *draft.selectedCompanyProperty});
  if (draft.selectedCompanyScope) fields.append({"sizeid", *draft.selectedCompanyScope});
  if (const auto& welfare = draft.selectedWelfareData)
    fields += Parameters{{"welfareid", welfare->ids.join(WELFARE_SEPARATOR)},
                         {"identical", welfare->syn && welfare->isChosen}};
  if (draft.companySummary) fields.append({"summary", *draft.companySummary});
  if (const auto& place = draft.stationVO) {
    fields += Parameters{{"address", place->address},
                         {"longitude", place->longitudeText()},
                         {"latitude", place->latitudeText()},
                         {"localid", place->dispLocalId}};
    // Leave out the city if it is unknown. That happens if the company was saved with the form for shops, which sends
    // no city.
    if (place->cityId > 0) fields.append({"cityid", place->cityId});
    fields.append({"sqid", place->commerialGroupId});
  }
  return fields;
}

// Parses a list of options for the company's profile; returns nullopt if the data is no list. Leaves out options
// without an id or a name: choosing one would clear the value in the profile.
std::optional<JobOptions> companyOptionsOf(const Json& rows, const char* id = "id", const char* name = "name") {
  if (!rows.isList()) return std::nullopt;
  JobOptions options = rows.list([=](const Json& row) { return ZPJobListItemVO{row[id].text(), row[name].text()}; });
  options.removeIf([](const ZPJobListItemVO& option) { return option.id.isEmpty() || option.content.isEmpty(); });
  return options;
}

std::optional<JobOptions> companyTradesOf(const Json& page) {
  const Outcome<Json> rows = HIRE_ENVELOPE.open(page);
  return rows ? companyOptionsOf(*rows) : std::nullopt;
}

std::optional<JobOptions> companyBenefitsOf(const Json& page) {
  return companyOptionsOf(page["result"], "welfareid", "welfarestring");
}

}  // namespace

// The requests that use readPage() drop the server's error message, because it is not meant for the recruiter.
ZPRecruitClientOptionViewModel::ZPRecruitClientOptionViewModel() {
  using namespace ZPRecruitClientOptionEvent;
  using namespace ZPInterfaceConfig;
  serve(LOAD_CLIENT_SETTING_OPTION, [this](auto answer) { profile().readPage(companyInfoOf, answer); });
  Changes::instance()
      .define(SAVE_CLIENT_SETTING_OPTION)
      .to([](auto&) { return ChangeTarget(); })  // no id: a recruiter has only one company
      .over<ZPCompanyInfo>(
          [this](auto&, const auto& reply) { profile().within(HireCalls::ANSWER_MS).readPage(companyInfoOf, reply); },
          std::bind_front(&ZPRecruitClientOptionViewModel::save, this))
      .then([this](const Edited<CompanyDraft>& company, Nothing) {
        const CompanyDraft& draft = company.edited();
        if (draft.selectedWelfareData)
          CustomKeyValueProxy::getInstance().insert(IDENTICAL_KEYNAME,
                                                    draft.selectedWelfareData->syn ? "true" : "false");
        zpUserInfo->createqy = 1;
        ZPReport::withVip(ZPReportLogData::SAVE_COMPANY_INFO_SUCCESS);
        broadcast(ZPBatchEvent::UPDATE_COMPANY_INFO);
      })
      .repeatable()
      .orSaying(TROUBLE);
  serve(SHOW_CLIENT_SETTING_COMPANY_PROPERTY, [this](auto answer) { getList(GET_COMPANY_PROPERTY, answer); });
  serve(SHOW_CLIENT_SETTING_COMPANY_SCOPE, [this](auto answer) { getList(GET_COMPANY_SIZE, answer); });
  serve(ZPEvent::GET_CLIENT_OPTION_TRADE_VIEW_DATA, [this](auto answer) {
    hire_.command(GET_COMPANY_INDUSTRY).traced("ZPPublish.getcompanyindustry").readPage(companyTradesOf, answer);
  });
  serve(ZPEvent::GET_CLIENT_OPTION_WELFARE_VIEW, [this](auto answer) {
    hire_.command(GET_WELFARE_DATA, {}, Cookie::NONE)
        .traced("ZPPublish.getwelfare")
        .readPage(companyBenefitsOf, answer);
  });
}

Call ZPRecruitClientOptionViewModel::profile() {
  return hire_.command(ZPInterfaceConfig::GET_COMPANY_INFO, {{"uid", userInfo->selfUid}});
}

void ZPRecruitClientOptionViewModel::save(const Edited<CompanyDraft>& company, const std::optional<ZPCompanyInfo>& now,
                                          const Reply<Nothing>& reply) {
  ZPReport::withVip(ZPReportLogData::CLICK_COMPANY_SETTING_SAVE_BUTTON);
  const Parameters fields = company.fieldsOver(now ? now->draft : company.edited(), companyFieldsOf, COMPANY_PARTS);
  hire_.command(ZPInterfaceConfig::SET_COMINFO, fields + Parameters{{"uid", userInfo->selfUid}})
      .changing()
      .confirm(reply);
  const auto& welfare = company.edited().selectedWelfareData;
  if (welfare && welfare->syn && welfare->isChosen)
    ZPReport::withVip(ZPReportLogData::COMPANY_WELFARE_VIEW_SYN_BUTTON_SELECTED);
}

void ZPRecruitClientOptionViewModel::getList(const QString& command, const Reply<JobOptions>& reply) {
  if (const JobOptions held = lists_.value(command); !held.empty()) return reply(held);
  const auto listOf = [](const Json& rows) { return companyOptionsOf(rows); };
  hire_.command(command).read(listOf, [=, this](const Outcome<JobOptions>& list) {
    if (list) lists_[command] = *list;
    reply(list);
  });
}

}  // namespace velmora
