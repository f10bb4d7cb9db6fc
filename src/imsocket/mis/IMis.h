#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/mis/MisItems.h"

namespace velmora {

// The "mis" service: complaints about a user, a group, or a member of one. No screen uses it yet.
class IMis : public Service {
 public:
  Operation<ComplainReq> complain{this, "complain", "CComplainReq"};

 protected:
  using Service::Service;
};

class MisManage : public IMis {
 public:
  static constexpr char CMD[] = "mis";

  MisManage();
};

}  // namespace velmora
