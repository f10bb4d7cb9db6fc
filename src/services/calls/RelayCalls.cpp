/*
 * Turns a GET or POST into one request item that the IM server relays. A GET carries its
 * parameters in the address, a POST carries them as pairs in `postparam`, which stays empty for a
 * GET.
 */
#include "services/calls/RelayCalls.h"

#include <QtCore/QUrl>

#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"

namespace velmora {

Call RelayCalls::get(const QString& address, const Parameters& query, Cookie cookie) {
  return call(UserHttpRequestReq::HTTP_REQUEST_GET, withQuery(address, query), {}, cookie);
}

Call RelayCalls::post(const QString& address, const Parameters& form, Cookie cookie) {
  return call(UserHttpRequestReq::HTTP_REQUEST_POST, address, form, cookie);
}

Call RelayCalls::call(int method, const QString& address, const Parameters& form, Cookie cookie) {
  UserHttpRequestReq item;
  item.url = address;
  item.method = method;
  item.postparam = pairsOf(form);
  // The call is named by the path alone, without the query and its values.
  return relayed<UserHttpRequestResp>(QUrl(address).path(), WEB_ENVELOPE, IMSocket::user(), &IUser::httpRequest, item,
                                      cookie);
}

}  // namespace velmora
