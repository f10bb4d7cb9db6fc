#pragma once

#include "forms/dictionary/TempletCopy.h"
#include "forms/publication/PublicationTypeData.h"
#include "mvc/BeanBase.h"
#include "services/calls/PlainCalls.h"

namespace velmora {

// Loads the templates that describe the forms; the bean "publicTempletManager".
class PostTempletManager : public AbstractModel {
 public:
  // Loads the template of the form for the category `type`: the copy on the device if it is up to date, else from the
  // server. `reply` may be called before the function returns.
  void loadTemplet(const QString& uid, const PublicationTypeData& type, const Reply<Templet>& reply);

 private:
  PlainCalls web_;
};

}  // namespace velmora
