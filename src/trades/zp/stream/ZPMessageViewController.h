#pragma once

#include "screens/ScreenController.h"

namespace velmora {

// Passes what the recruiter's message tab asks about chats and feeds on to the message hub, and the rest to its model.
class ZPMessageViewController : public ScreenController {
 public:
  static constexpr char ID[] = "zpMessageViewController";

  std::shared_ptr<AbstractLogicModel> recentMessageListModel;

 protected:
  void req(const HandleTokenPtr& token) override;
};

}  // namespace velmora
