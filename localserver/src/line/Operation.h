#pragma once

#include <google/protobuf/message.h>

#include "Envelope.pb.h"
#include "localserver/calls/Calls.h"

namespace localserver {

class IMSession;

// An operation of the IM server: its handler, how its requests are read, and how a simulated fault changes its answers.
struct Operation {
  using Request = velmora::proto::CProtocolClientReq;
  using Reply = std::function<quint32(IMSession& session, const Request& request, std::string& body)>;
  // Describes an operation whose requests contain a request to a web server. The operation's answers contain the web
  // server's page as their first field. `call` returns the contained request, `refusal` a page that refuses it.
  struct Pages {
    std::function<Call(const google::protobuf::Message& request)> call;
    std::function<QByteArray(const Fault& fault)> refusal;
  };

  // read() returns the request as a call of this operation. If the request contains another one, to a web server,
  // carried() returns the contained one; otherwise nullopt.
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
  // Returns null if the content cannot be read.
  std::unique_ptr<google::protobuf::Message> contentOf(const Request& request) const;
};

// Adds "name=value" texts to the values of a call, and decodes their escapes.
void addParameters(Call& call, const google::protobuf::RepeatedPtrField<std::string>& parameters);

}  // namespace localserver
