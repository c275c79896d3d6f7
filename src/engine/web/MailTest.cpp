#include "engine/web/Mail.h"

#include <arpa/inet.h>
#include <unistd.h>

#include <thread>

#include "engine/test/TestApp.h"

namespace Engine {
namespace {

using MailTest = TestApp;

TEST_F(MailTest, NothingThatIsWrittenCanAddAHeader) {
  Mail mail{.from = {"app@example.org", "A\r\nBcc: x"}, .to = {"team@example.org"}, .subject = "B\r\nBcc: y"};
  EXPECT_EQ(mail.Text().find("Bcc"), std::string::npos);
  mail.to.address = "team@example.org>\r\nBcc: <z";
  EXPECT_THROW(mail.Text(), ArgumentError);
}

TEST_F(MailTest, AServerThatWontEncipherNeverHearsThePassword) {
  const int listening = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t length = sizeof address;
  ASSERT_EQ(bind(listening, reinterpret_cast<sockaddr*>(&address), length), 0);
  getsockname(listening, reinterpret_cast<sockaddr*>(&address), &length);
  listen(listening, 1);
  std::string heard;
  std::thread server([&] {
    const int connection = accept(listening, nullptr, nullptr);
    char line[999];
    for (const std::string_view answer : {"220 Ahoy\r\n", "250-Ahoy\r\n250 AUTH PLAIN\r\n"}) {
      send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
      heard.append(line, std::max<ssize_t>(0, recv(connection, line, sizeof line, 0)));
    }
    close(connection);
  });

  const Mail mail{.from = {"app@example.org"},
                  .to = {"team@example.org"},
                  .host = "127.0.0.1:" + std::to_string(ntohs(address.sin_port)),
                  .password = "sea biscuits"};
  EXPECT_FALSE(Await(mail.Send()));
  shutdown(listening, SHUT_RDWR);
  server.join();
  close(listening);
  EXPECT_TRUE(heard.starts_with("EHLO"));
  EXPECT_EQ(heard.find("AUTH"), std::string::npos);
}

}  // namespace
}  // namespace Engine
