#include "engine/Links.h"

#include <sys/wait.h>
#include <unistd.h>

#include "engine/Input.h"

namespace {

/// The client of another player on this machine, who has just come to it.
struct Neighbour {
  pid_t process = fork();

  Neighbour() {
    if (!process) {
      setenv("XDG_DATA_HOME", (std::string(getenv("XDG_DATA_HOME")) + "/neighbour").c_str(), true);
      Links::Listen();
      raise(SIGSTOP);
    }
    waitpid(process, nullptr, WUNTRACED);
  }
  ~Neighbour() {
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
  }
};

TEST(engine_links, AnAddressIsForWhoWasAtHisClientLast) {
  TestLoop loop;
  std::string last;
  auto listening = Links::arrived.Listen([&](auto& url) { last = url; });
  auto comesHere = [&](const std::string& url) {
    EXPECT_TRUE(Links::HandOver(url));
    loop.Frame();
    return last == url;
  };
  EXPECT_FALSE(Links::HandOver("game:none"));
  Links::Listen();
  EXPECT_TRUE(comesHere("game:alone"));
  {
    Neighbour neighbour;
    EXPECT_FALSE(comesHere("game:neighbour"));
    Input::script.Focus(false);
    Input::script.Focus(true);
    loop.Frame();
    EXPECT_TRUE(comesHere("game:back"));
  }
  {
    Neighbour again;
    EXPECT_FALSE(comesHere("game:again"));
  }
  EXPECT_TRUE(comesHere("game:left"));
}

}  // namespace
