/*
 * Chains the login and a query for the user's own record into one reply: a failure at either step
 * ends the chain through finish().
 */
#include "shell/session/LoginProcess.h"

#include "imsocket/user/UserCodes.h"

namespace velmora {

void LoginProcess::login(const UserLoginData& data, const Reply<QueryUserInfo>& reply) {
  if (const int code = data.check_validity(); code != APIErrorCode::SUCCESS) return reply(Failure{code});
  // A non-empty reply_ marks an attempt under way; a second caller is refused through its own
  // callback, and the first attempt goes on.
  if (reply_) return reply(Failure{APIErrorCode::REPEAT_LOGIN});
  reply_ = reply;
  login_.login(data, [this](const Outcome<UserLoginResp>& session) {
    session ? checkSelf(session->uid) : finish(session.failure());
  });
}

void LoginProcess::checkSelf(const QString& uid) {
  const QList<int> fields = {QueryFields::USER_FIELD_NICK_NAME,        QueryFields::USER_FIELD_USER_NAME,
                             QueryFields::USER_FIELD_PERSONAL_COMMENT, QueryFields::USER_FIELD_IS_HONEST_BROKER,
                             QueryFields::USER_FIELD_HEAD_IMAGE,       QueryFields::USER_FIELD_REAL_NAME};
  // Captures uid by value, since the reference points into the login's answer, which may be gone
  // by then.
  UserDispose::check(line_, uid, fields, UserQueryType::USER_QUERY_TYPE_SELF, [this, uid](const auto& found) {
    // What is not his says nothing of him: his messages would go by another's id.
    if (found && !found->infos.empty() && found->infos.front().uid == uid) return finish(found->infos.front());
    // The server code is 0 if the query succeeded but returned no record or another uid.
    finish(Failure{APIErrorCode::USERQUERY_FAIL, {}, found ? 0 : found.failure().serverCode});
  });
}

void LoginProcess::finish(const Outcome<QueryUserInfo>& user) {
  // The one who hears it may drop this object.
  const auto reply = std::exchange(reply_, nullptr);
  // reply_ is already empty here, so a login() called from the callback isn't refused with
  // REPEAT_LOGIN.
  reply(user);
}

}  // namespace velmora
