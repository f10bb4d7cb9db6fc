#include "zp/talent/ZPTalentSelectionModel.h"

#include "services/calls/WebCalls.h"
#include "sql/proxy/KeyValueProxy.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

constexpr char LAYER_SHOWN_KEY[] = "settingTalentselectionLayer";
constexpr int TALENT_LIST_VERSION = 1;

// Who has no uid can be neither invited nor talked to.
std::optional<Talents> talentsOf(const Json& rows) {
  if (rows.hasValue() && !rows.isList()) return std::nullopt;
  Talents talents;
  for (const Json& row : rows.items())
    if (const ZPTalentPtr talent = ZPTalentSelectionVo::parse(row); !talent->id.isEmpty()) talents.push_back(talent);
  return talents;
}

}  // namespace

ZPTalentSelectionModel::ZPTalentSelectionModel() {
  using namespace ZPTalentSelectionListEvent;
  serve(GET_TALENTSELECTION_DATA, &ZPTalentSelectionModel::screeningTalentselectionData);
  serve(PUSH_TALENTSELECTION_DATA, &ZPTalentSelectionModel::pushTalentselectionData);
  serve(SHOW_CHAT_VIEW, [this](const ZPTalentPtr& talent, auto answer) {
    jobSeekerChats->begin({talent->id, talent->isresume ? talent->applyjob : talent->focusjob}, answer);
  });
  serve(SHOW_TALENTSELECTION_LAYER,
        [] { return KeyValueProxy::getInstance().selectValueByKey(LAYER_SHOWN_KEY).empty(); });
  serve(SET_LAYER_SHOWED, [] { KeyValueProxy::getInstance().insertData(LAYER_SHOWN_KEY, "1"); });
}

void ZPTalentSelectionModel::screeningTalentselectionData(const QString& jobIds, const Reply<Talents>& reply) {
  Parameters parameters{{"uid", userInfo->selfUid}, {"v", TALENT_LIST_VERSION}};
  if (jobIds != ZPTalentSelectionListEvent::WHOLE_COMPANY) parameters.append({"infoid", jobIds});
  hire_.command(ZPInterfaceConfig::GET_JOBSEEKERLIST, parameters).read(talentsOf, reply);
}

void ZPTalentSelectionModel::pushTalentselectionData(const Talents& talents, const Reply<Nothing>& reply) {
  const auto mark = [this, talents](const Json& rows) {
    QHash<QString, qint64> places;
    for (const Json& row : rows.items())
      if (const auto sortid = row["sortid"].whole()) places.insert(row["uid"].id(), *sortid);
    for (const ZPTalentPtr& talent : talents) {
      talent->ispush = false;
      talent->sortid = places.value(talent->id, talent->sortid);
    }
    broadcast(ZPTalentSelectionListEvent::INVITED);
    return Nothing();
  };
  QStringList uids;
  for (const ZPTalentPtr& talent : talents) uids.append(talent->id);
  // An answer that is not waited for would have them invited again.
  hire_.command(ZPInterfaceConfig::PUSH_JOBSEEKERLIST, {{"from_uid", userInfo->selfUid}, {"to_uids", uids.join(',')}})
      .within(WebCalls::DEADLINE_MS)
      .read(mark, reply);
  broadcast(ZPMessageEvent::MESSAGE_REFRESH_TALENTSELECTION);
}

}  // namespace velmora
