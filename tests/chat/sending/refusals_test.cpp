/*
 * Sends a message for each refusal code and checks that the merchant reads the words for that
 * reason, after a customer's message has given him a chat to open.
 */
#include "driver/Story.h"
#include "localserver/chat/ChatServer.h"
#include "runtime/TextField.h"

namespace velmora {
namespace {

class Refusals : public Story {};

TEST_F(Refusals, SayWhyTheSameWouldBeRefusedAgain) {
  logIn(demo::BROKER);
  server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "在吗？");
  tap("消息");
  tap("小林找房");
  for (const auto& [code, words] : {std::pair(402011, "对方只接收好友的消息"),
                                    {402012, "您和对方的聊天已被屏蔽，消息无法送达"},
                                    {402013, "消息发送太频繁，请稍后再发"},
                                    {402014, "消息含有不能发送的内容，请修改后再发"}}) {
    // Holds for one message only, so each round meets its own code.
    server["msg.send"].next().refuse(code);
    type(a<TextField>(), "您好");
    tap("发送");
    see(words);
  }
}

}  // namespace
}  // namespace velmora
