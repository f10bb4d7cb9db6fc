#pragma once

#include "forms/dictionary/TempletCopy.h"
#include "forms/publication/PublicationTypeData.h"
#include "mvc/BeanBase.h"
#include "services/calls/PlainCalls.h"

namespace velmora {

// The templates that describe the forms: the bean "publicTempletManager".
class PostTempletManager : public AbstractModel {
 public:
  // The merchant's own copy, before this returns, while it has the category's version; else the server's, which then
  // becomes his copy.
  void loadTemplet(const QString& uid, const PublicationTypeData& type, const Reply<Templet>& reply);

 private:
  PlainCalls web_;
};

}  // namespace velmora
