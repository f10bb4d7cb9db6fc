#pragma once

#include <google/protobuf/message.h>

#include "Envelope.pb.h"
#include "localserver/calls/Calls.h"

namespace localserver {

class IMSession;

// An operation of the IM server: who answers it, how its requests read, and what a fault does to its answers.
struct Operation {
  using Request = velmora::proto::CProtocolClientReq;
  using Reply = std::function<quint32(IMSession& session, const Request& request, std::string& body)>;
  // How an operation carries the calls of a web server. The first field of its answer is the page.
  struct Pages {
    std::function<Call(const google::protobuf::Message& request)> call;
    std::function<QByteArray(const Fault& fault)> refusal;
  };

  // The call itself; what it carries is the call that counts, if it does.
  Call read(const Request& request) const;
  std::optional<Call> carried(const Request& request) const;
  struct Answer {
    quint32 code;
    bool isDone = false;
  };
  Answer answer(IMSession& session, const Request& request, const Fault& fault, std::string& body,
                Untruths& told) const;

  Reply reply;
  const google::protobuf::Message* requestType = nullptr;
  std::optional<Pages> pages;

 private:
  // Null when it cannot be read.
  std::unique_ptr<google::protobuf::Message> contentOf(const Request& request) const;
};

// Adds "name=value" texts to the values of a call, with their escapes undone.
void addParameters(Call& call, const google::protobuf::RepeatedPtrField<std::string>& parameters);

}  // namespace localserver
