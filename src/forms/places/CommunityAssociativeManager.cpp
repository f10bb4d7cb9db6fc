/*
 * Fetches suggestions for community names as JSONP and turns them into a list. getCommunity()
 * makes up a callback name, sends it along, and gives it to suggestionsOf(), which accepts only a
 * page that starts with this name. A bad page reaches the caller as a failure, not as an empty
 * list.
 */
#include "forms/places/CommunityAssociativeManager.h"

#include "model/PostForm.h"
#include "model/Settings.h"

namespace velmora {
namespace {

constexpr int CALLBACK_NAMES = 10'000;

CommunitySuggestion suggestionOf(const Json& entry) {
  // Keeps a missing id apart from an id of 0, which has a meaning of its own.
  const auto idOf = [](const Json& id) { return id.isMissing() ? std::nullopt : std::optional(id.toInt()); };
  return {entry["k"].text(), idOf(entry["r"]), idOf(entry["m"])};
}

// Parses a JSONP page: the callback name from the request, then the answer in parentheses.
Outcome<QList<CommunitySuggestion>> suggestionsOf(const QString& page, const QString& callback) {
  // Takes the first '(' and the last ')', so parentheses inside a name do no harm. For
  // "callback7({})", these are 9 and 12, and the two characters from 10 on are parsed.
  const qsizetype open = page.indexOf('('), close = page.lastIndexOf(')');
  if (open < 0 || close < open || page.left(open).trimmed() != callback) return Failure{ResultCode::FAIL_SERVER};
  const Json answer = Json::parse(page.mid(open + 1, close - open - 1));
  if (answer.isMissing()) return Failure{ResultCode::FAIL_SERVER_DATA};
  QList<CommunitySuggestion> suggestions = answer["w"].list(suggestionOf);
  suggestions.removeIf([](const CommunitySuggestion& one) { return one.name.isEmpty(); });
  return suggestions;
}

}  // namespace

void CommunityAssociativeManager::getCommunity(const QString& text, int cityId, int count,
                                               const Reply<QList<CommunitySuggestion>>& reply) {
  if (text.isEmpty()) return;
  // Drops the previous request, so that a late answer to an older text cannot replace the newer
  // suggestions.
  web_.cancel();
  const QString callback = "callback" + QString::number(QRandomGenerator::global()->bounded(CALLBACK_NAMES));
  web_.get(Settings::instance().suggestServer + "/searchsuggest_6.do", {{"inputbox", text},
                                                                        {"cityid", cityId},
                                                                        {"type", CommunityAssociativeData::ALL},
                                                                        {"num", count},
                                                                        {"callback", callback}})
      .within(PlainCalls::ANSWER_MS)
      .readText([callback, reply](const Outcome<QString>& page) {
        reply(page ? suggestionsOf(*page, callback) : page.failure());
      });
}

}  // namespace velmora
