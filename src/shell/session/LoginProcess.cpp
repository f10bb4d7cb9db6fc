#include "shell/session/LoginProcess.h"

#include "imsocket/user/SessionItems.h"
#include "imsocket/user/UserCodes.h"

namespace velmora {

void LoginProcess::login(const UserLoginData& data, DisposeCallback callback) {
  if (const int code = data.check_validity(); code != APIErrorCode::SUCCESS) return callback(code, {});
  if (running_) return callback(APIErrorCode::REPEAT_LOGIN, {});
  running_ = true;
  callback_ = std::move(callback);
  LoginDispose::login(data, bound([this](int code, const SocketDataAgent& agent) {
                        const auto* const reply = agent.as<UserLoginResp>();
                        if (code != APIErrorCode::SUCCESS || !reply) return finish(code, agent);
                        checkSelf(reply->uid);
                      }));
}

void LoginProcess::checkSelf(const QString& uid) {
  const QList<int> fields = {QueryFields::USER_FIELD_NICK_NAME,        QueryFields::USER_FIELD_USER_NAME,
                             QueryFields::USER_FIELD_PERSONAL_COMMENT, QueryFields::USER_FIELD_IS_HONEST_BROKER,
                             QueryFields::USER_FIELD_HEAD_IMAGE,       QueryFields::USER_FIELD_REAL_NAME};
  UserDispose::check(uid, fields, UserQueryType::USER_QUERY_TYPE_SELF,
                     bound([this](int code, const SocketDataAgent& agent) { finish(code, agent); }));
}

void LoginProcess::finish(int code, const SocketDataAgent& agent) {
  running_ = false;
  // The one who hears it may drop this object.
  const auto callback = std::exchange(callback_, nullptr);
  callback(code, agent);
}

}  // namespace velmora
