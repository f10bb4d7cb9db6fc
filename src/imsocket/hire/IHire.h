#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/hire/HireItems.h"

namespace velmora {

// The "hire" service: commands for the recruitment web server, and the offer of free résumés.
//
// The content of an answer is the item whose name ends in Resp in place of Req, whatever the code; none without a body.
// The code of a command tells of the relay only: how the command itself went stands in the answer's data.
class IHire : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  virtual void hireHttpRequestReq(const HireHttpRequestReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void getResumeFreeCount(const HireGetResumeFreeCountReq& req, const SocketCallback& callback,
                                  Args args = {}) = 0;
  virtual void getResumeFree(const HireGetResumeFreeReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
