#pragma once

#include "imsocket/client/Decode.h"
#include "imsocket/line/FrameReader.h"
#include "imsocket/line/SocketUtil.h"
#include "test_support/Support.h"
#include "user/Session.pb.h"

namespace velmora {

// Simulates another device of a user. It has a connection of its own, since a process has only one IMSocket. Messages
// from the server wait until hear() returns them.
class Terminal {
 public:
  Terminal(quint16 port, int sourceType) : sourceType_(sourceType) {
    socket_.connectToHost("127.0.0.1", port);
    EXPECT_TRUE(waitFor([&] { return socket_.state() == QAbstractSocket::ConnectedState; }));
    write(HEADER_CMD_HANDSHAKE, 1, QByteArray(8, 0), 8);
    next();
    const QByteArray part =
        QByteArray::fromHex("0000000500000000") + QByteArray("\0\3", 2) + IMServer().keyPart.toUtf8();
    write(HEADER_CMD_HANDSHAKE, 3, part, int(part.size()));
    key_ = AESKey::make(next().mid(8));
  }

  proto::CProtocolServerResp ask(const char* subCmd, const google::protobuf::Message& message,
                                 const char* cmd = "user") {
    proto::CProtocolClientReq envelope;
    envelope.set_cmd(cmd);
    envelope.set_sub_cmd(subCmd);
    envelope.set_source_type(quint32(sourceType_));
    envelope.set_protocol_content(message.SerializeAsString());
    QByteArray bytes = QByteArray::fromStdString(envelope.SerializeAsString());
    const int length = int(bytes.size());
    write(HEADER_CMD_COMMON, 5, SocketUtil::encrypt(*key_, bytes).data, length);
    return hear();
  }
  // Returns the next message from the server, an answer or a notification.
  proto::CProtocolServerResp hear() {
    const auto envelope = decode<proto::CProtocolServerResp>(next());
    return envelope ? *envelope : proto::CProtocolServerResp();
  }

 private:
  void write(int cmd, int step, const QByteArray& body, int plainLength) {
    const int length = int(body.size());
    socket_.write(SocketUtil::writeCsHeader(cmd, step, plainLength, length, length) + body);
  }
  QByteArray next() {
    CsHeader header;
    QByteArray body;
    bool whole = false;
    EXPECT_TRUE(waitFor([&] { return whole = whole || reader_.next(socket_, header, body) == FrameReader::FRAME; }));
    return header.proto_Flag.connect_status == 5 ? SocketUtil::decrypt(key_.get(), body, header.org_Len).value() : body;
  }

  int sourceType_;
  QTcpSocket socket_;
  FrameReader reader_;
  std::unique_ptr<AESKey> key_;
};

}  // namespace velmora
