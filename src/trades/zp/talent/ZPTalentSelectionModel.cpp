/*
 * Answers the requests of the talent screens: it fetches recommended job seekers, sends
 * invitations, starts chats and remembers whether the guide was shown. Fetching and inviting go
 * through `hire_`, and the replies are parsed here into job seekers or new sort keys. An
 * invitation is registered with Changes, which ties together the sending, the description of its
 * target, the follow-up in mark() and the messages. mark() updates the job seekers in place and
 * then broadcasts INVITED, so that open lists can rearrange themselves.
 */
#include "zp/talent/ZPTalentSelectionModel.h"

#include "services/changes/Changes.h"
#include "sql/proxy/KeyValueProxy.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

constexpr char LAYER_SHOWN_KEY[] = "settingTalentselectionLayer";
constexpr int TALENT_LIST_VERSION = 1;

// Returns the job seekers in the rows. Leaves out those without a uid, who can neither be invited nor chatted with.
std::optional<Talents> talentsOf(const Json& rows) {
  // A value that is not a list makes the reply unreadable, which nullopt reports. A reply without
  // a value passes this check.
  if (rows.hasValue() && !rows.isList()) return std::nullopt;
  Talents talents;
  for (const Json& row : rows.items())
    if (const ZPTalentPtr talent = ZPTalentSelectionVo::parse(row); !talent->id.isEmpty()) talents.push_back(talent);
  return talents;
}

}  // namespace

QStringList Invitees::uids() const {
  QStringList uids;
  for (const ZPTalentPtr& talent : talents) uids.append(talent->id);
  return uids;
}

QString Invitees::key() const {
  QStringList sorted = uids();
  // Sorting makes the key independent of the order of the rows: "b", "a" and "a", "b" both give
  // "a,b".
  sorted.sort();
  return sorted.join(',');
}

ZPTalentSelectionModel::ZPTalentSelectionModel() {
  using namespace ZPTalentSelectionListEvent;
  serve(GET_TALENTSELECTION_DATA, [this](auto answer) { screeningTalentselectionData({}, answer); });
  serve(FIND_TALENTS, [this](const QString& jobIds, auto answer) {
    // Narrows the same request to the given jobs and sets a deadline, where the request above
    // keeps the default of 0.
    screeningTalentselectionData({{"infoid", jobIds}}, answer, HireCalls::ANSWER_MS);
  });
  Changes::instance()
      .define(PUSH_TALENTSELECTION_DATA, std::bind_front(&ZPTalentSelectionModel::pushTalentselectionData, this))
      .to([](const Invitees& invitees) {
        const size_t count = invitees.talents.size();
        // The number includes the first invitee, whose name precedes it: three invitees give the
        // first name followed by "等3人". A single one is shown by name alone. The list must not be
        // empty, because front() is called on it.
        const QString others = count > 1 ? QString("等%1人").arg(count) : QString();
        return ChangeTarget{invitees.key(), invitees.talents.front()->name + others, invitees.uids()};
      })
      .then(std::bind_front(&ZPTalentSelectionModel::mark, this))
      .saying([](auto&, auto&) { return "已发送邀请！"; })
      .orSaying(NETWORK_TROUBLE);
  serve(SHOW_CHAT_VIEW, [this](const ZPTalentPtr& talent, auto answer) {
    // The job comes from `applyjob` for a job seeker with `isresume` set, otherwise from
    // `focusjob`. The last value is true if the job seeker was already invited.
    zpFeedbackModel->begin({talent->id, talent->isresume ? talent->applyjob : talent->focusjob, !talent->ispush},
                           answer);
  });
  // The guide is due as long as nothing is stored under the key. SET_LAYER_SHOWED ends that by
  // storing a text that is not empty.
  serve(SHOW_TALENTSELECTION_LAYER,
        [] { return KeyValueProxy::getInstance().selectValueByKey(LAYER_SHOWN_KEY).empty(); });
  serve(SET_LAYER_SHOWED, [] { KeyValueProxy::getInstance().insertData(LAYER_SHOWN_KEY, "1"); });
}

void ZPTalentSelectionModel::screeningTalentselectionData(const Parameters& jobs, const Reply<Talents>& reply,
                                                          qint64 deadlineMs) {
  const Parameters usual{{"uid", userInfo->selfUid}, {"v", TALENT_LIST_VERSION}};
  hire_.command(ZPInterfaceConfig::GET_JOBSEEKERLIST, usual + jobs).within(deadlineMs).read(talentsOf, reply);
}

void ZPTalentSelectionModel::pushTalentselectionData(const Invitees& invitees, const Reply<Places>& reply) {
  const auto placesOf = [](const Json& rows) {
    Places places;
    for (const Json& row : rows.items())
      if (const auto sortid = row["sortid"].wholeNumber()) places.insert(row["uid"].id(), *sortid);
    return places;
  };
  hire_
      .command(ZPInterfaceConfig::PUSH_JOBSEEKERLIST,
               {{"from_uid", userInfo->selfUid}, {"to_uids", invitees.uids().join(',')}})
      .changing()
      .read(placesOf, reply);
  broadcast(ZPMessageEvent::MESSAGE_REFRESH_TALENTSELECTION);
}

void ZPTalentSelectionModel::mark(const Invitees& invitees, const Places& places) {
  for (const ZPTalentPtr& talent : invitees.talents) {
    talent->ispush = false;
    // Without an entry in `places`, the old key stays: a `sortid` of 7 becomes 12 if the reply
    // says 12, and remains 7 if it says nothing.
    talent->sortid = places.value(talent->id, talent->sortid);
  }
  // Comes after the loop because listeners sort by the values that were just set.
  broadcast(ZPTalentSelectionListEvent::INVITED);
}

}  // namespace velmora
