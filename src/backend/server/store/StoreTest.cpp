#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <future>
#include <set>
#include <thread>

#include "backend/server/Accounts.h"
#include "backend/server/store/SQLite.h"
#include "backend/server/store/Transaction.h"
#include "engine/data/Format.h"
#include "engine/test/TestApp.h"
#include "progress/StoredProgress.h"

namespace TandrelBackend::Server {
namespace {

/// A throwaway PostgreSQL that listens in a folder of its own only.
class Cluster {
 public:
  /// The folder of PostgreSQL's programs; empty where it isn't installed.
  static std::string programs() {
    std::error_code none;
    for (const auto& version : std::filesystem::directory_iterator("/usr/lib/postgresql", none)) {
      if (FileExists(version.path() / "bin/initdb")) return version.path() / "bin/";
    }
    return "";
  }

  Cluster() {
    if (geteuid() == 0) Shell("chown nobody .");
    Run("initdb --no-sync --auth=trust --no-locale --encoding=UTF8 --username=tests data");
    Control("start");
  }
  ~Cluster() { Control("stop"); }

  void Control(const char* action) const {
    Run(Format(R"(pg_ctl {0} -D data -l log -t 600 -o "-F -c listen_addresses= -k '{1}'")", action,
               _folder.path));
  }
  std::string address() const { return Format("host='{0}' user=tests dbname=postgres", _folder.path); }

 private:
  void Shell(const std::string& command) const {
    if (std::system(Format("cd '{0}' && {1} > /dev/null", _folder.path, command).c_str()) != 0)
      ADD_FAILURE() << command;
  }
  /// PostgreSQL refuses to run as root.
  void Run(const std::string& command) const {
    Shell((geteuid() == 0 ? "setpriv --reuid=nobody --regid=nogroup --clear-groups " : "") + programs() +
          command);
  }

  TemporaryFolder _folder;
};

const CipherKey tabletKey = CipherKey::FromPassword("tablet", "", 1);

/// What an earlier version has left: Ann, whose token is "ann", and her team 2 with the child 3.
std::string EarlierState() {
  return Replace(R"({"last_id": 3,
    "users": [{"id": 1, "email": "ann@example.org", "first_name": "Annabel", "tokens": ["HASH"]}],
    "teams": [{"id": 2, "name": "Home", "facilitators": [{"user": 1, "team_role": "OWNER", "can_add_learner": true}]}],
    "learners": [{"id": 3, "team": 2, "first_name": "Amira", "level": 7, "learning_data": {"lesson": "seventh"},
                  "library_data": {}}]})",
                 "HASH", ToBase64(SHA256("ann")));
}

constexpr char registration[] =
    R"({"first_name": "Bob", "last_name": "Lee", "email": "bob@example.org", "password1": "12345678",
        "password2": "12345678", "country": "GB", "facilitator_type": "TUTOR",
        "how_did_you_hear_about_us": "other"})";

constexpr char dylan[] =
    R"({"first_name": "Dylan", "last_name": "Lee", "gender": "M", "date_of_birth": "2020-01-02",
        "dialect": "en-GB", "team": 2})";

/// No text that JSON or PostgreSQL would take.
constexpr char breakHistory[] =
    "UPDATE progress SET record = CAST(X'7B2261223A22FF227D' AS TEXT) WHERE kind = 'learning_data'";

Answer Ask(Accounts& accounts, const char* method, const std::string& path, const std::string& body = "",
           const std::string& token = "ann") {
  const Answer answer = accounts.Serve({method, path, "Token " + token, body});
  return {answer.status, JSONNode::Parse(answer.ToJSONText())};
}

class StoreFiles : public TestApp {
 protected:
  Accounts Open() const { return Accounts(options, 1); }
  std::string File(const char* name) const { return folder.path + "/" + name; }
  void LeaveEarlierState() const {
    if (options.cipherKey) return WriteFile(File("state.sav"), tabletKey.Encipher(EarlierState()));
    WriteFile(File("state.json"), EarlierState());
  }
  /// Amira's level, as a new start of the store finds it; 0 when she is gone.
  int Level() const {
    Accounts accounts = Open();
    return Ask(accounts, "GET", "learners/3").body["level"].integer();
  }

  Store::Options options{folder.path};
};

class EveryStore : public StoreFiles, public testing::WithParamInterface<std::string> {
 protected:
  void SetUp() override {
    if (GetParam() == "Sealed") options.cipherKey = tabletKey;
    if (GetParam() == "PostgreSQL") {
      if (Cluster::programs().empty()) GTEST_SKIP() << "PostgreSQL isn't installed";
      options.postgreSQL = cluster.emplace().address();
    }
    LeaveEarlierState();
  }

  std::optional<Cluster> cluster;
};

INSTANTIATE_TEST_SUITE_P(, EveryStore, testing::Values("SQLite", "Sealed", "PostgreSQL"),
                         [](const auto& info) { return info.param; });

TEST_P(EveryStore, TakesOverAnEarlierStateOnceAndKeepsWhatIsCommitted) {
  const std::string odd = R"({"'); DROP TABLE users; --":"$1 \u0000 Zoë"})";
  {
    Accounts accounts = Open();
    EXPECT_EQ(Ask(accounts, "GET", "learners/3").body["learning_data"]["lesson"].text(), "seventh");
    EXPECT_EQ(Ask(accounts, "PATCH", "learners/3", R"({"level": 8, "library_data": )" + odd + "}").status,
              200);
    EXPECT_GT(Ask(accounts, "POST", "teams").body["id"].integer(), 3);
  }
  LeaveEarlierState();
  {
    Store store(options);
    Transaction undone(store, Transaction::Changing);
    undone.Replace(Store::Learners, undone.Take(Store::Learners, 3).Set("level", 9));
  }
  Accounts accounts = Open();
  const JSONNode amira = Ask(accounts, "GET", "learners/3").body;
  EXPECT_EQ(amira["level"].integer(), 8);
  EXPECT_EQ(amira["learning_data"]["lesson"].text(), "seventh");
  EXPECT_EQ(amira["library_data"].ToJSONText(), odd);
  EXPECT_EQ(accounts.UserByEmail(" ANN@example.org")["facilitator"]["teams"].elements().size(), 2u);
}

TEST_P(EveryStore, TwoWhoShareItNeverUndoEachOther) {
  Accounts first = Open(), second({options.folder, options.cipherKey, options.postgreSQL, true}, 1);
  std::mutex mutex;
  std::string token;
  std::set<int> users, children;
  std::set<std::string> timestamps;
  {
    std::vector<std::jthread> threads;
    for (int thread = 0; thread < 8; ++thread) {
      threads.emplace_back([&, thread] {
        Accounts& accounts = thread % 2 ? first : second;
        const Answer registered = Ask(accounts, "POST", "auth/registration", registration);
        accounts.Amend(Store::Learners, 3, JSONNode().Set(ToText(thread), true));
        const Answer saved = Ask(accounts, "PATCH", "learners/3", R"({"level": 8})");
        const Answer added = Ask(accounts, "POST", "learners", dylan);
        const std::lock_guard lock(mutex);
        if (registered.status == 201) {
          token = registered.body["key"].text();
          users.insert(registered.body["user"].integer());
        }
        timestamps.insert(saved.body["timestamp"].text());
        children.insert(added.body["id"].integer());
      });
    }
  }
  const JSONNode amira = Ask(first, "GET", "learners/3").body;
  for (int thread = 0; thread < 8; ++thread) EXPECT_TRUE(amira[ToText(thread)]) << thread;
  EXPECT_EQ(amira["last_modified"].text(), *timestamps.rbegin());
  EXPECT_EQ(users.size(), 1u) << "the password opens the account that another has made";
  EXPECT_EQ(children.size(), 1u) << "all devices add the same child";
  EXPECT_EQ(Ask(second, "POST", "teams", "", token).status, 201);
  EXPECT_EQ(Ask(second, "GET", "learners/3", "", token).status, 404);

  const auto save = [&](Accounts* accounts) {
    return accounts
        ->Serve({.method = "PATCH",
                 .path = "learners/3",
                 .authorization = "Token ann",
                 .body = R"({"level": 9})",
                 .ifMatch = amira["last_modified"].text()})
        .status;
  };
  auto one = std::async(std::launch::async, save, &first),
       other = std::async(std::launch::async, save, &second);
  EXPECT_EQ(std::minmax({one.get(), other.get()}), std::minmax({200, 412}));
}

TEST_F(StoreFiles, PostgreSQLTakesOverAnOutgrownFolderAndMayBeRestarted) {
  if (Cluster::programs().empty()) GTEST_SKIP() << "PostgreSQL isn't installed";
  LeaveEarlierState();
  EXPECT_EQ(Level(), 7);
  SQLite(File("accounts.db")).Run(breakHistory);
  const Cluster cluster;
  options.postgreSQL = cluster.address();
  {
    Accounts accounts = Open();
    cluster.Control("restart");
    EXPECT_EQ(Ask(accounts, "GET", "learners/3").body["learning_data"]["lesson"].text(), "seventh");
    EXPECT_GT(Ask(accounts, "POST", "teams").body["id"].integer(), 3);
  }
  EXPECT_FALSE(FileExists(File("accounts.db.copy")));
  options.postgreSQL.clear();
  EXPECT_THROW(Open(), InvalidOperationError) << "the folder's copy is out of date";
}

TEST_F(StoreFiles, ADamagedDatabaseIsSetAsideForItsCopy) {
  LeaveEarlierState();
  EXPECT_EQ(Level(), 7);
  const std::string sound = ReadFile(File("accounts.db")),
                    torn = std::string(sound).replace(8192, 4096, 4096, 'x');
  const auto flip = [&](size_t byte, int bit) {
    std::string flipped = sound;
    flipped[byte] ^= char(1 << bit);
    return flipped;
  };
  for (const std::string& damaged : {std::string("no database"), std::string(), sound.substr(0, 8192), torn,
                                     flip(sound.find("TABLE tokens (hash") + 14, 0),
                                     flip(sound.find("TABLE teams") + 6, 0), flip(18, 2), flip(47, 5)}) {
    WriteFile(File("accounts.db"), damaged);
    EXPECT_EQ(Level(), 7);
    EXPECT_TRUE(ReadFile(File("accounts.db.damaged")) == damaged);
  }
  {
    Accounts restored = Open();
    EXPECT_GT(Ask(restored, "POST", "teams").body["id"].integer(), 1'000'000)
        << "ids of lost records aren't used again";
  }

  for (const char* name : {"accounts.db", "accounts.db.copy"}) WriteFile(File(name), torn);
  for (int start = 0; start < 2; ++start) EXPECT_THROW(Open(), InvalidDataError);
}

TEST_F(StoreFiles, ARestoredFolderGivesTheNumbersThatItHasLostToNobodyElse) {
  LeaveEarlierState();
  EXPECT_EQ(Level(), 7);
  const std::string backup = ReadFile(File("accounts.db"));
  const auto addTeams = [&] {
    std::vector<int> ids;
    for (int start = 0; start < 3; ++start) {
      Accounts accounts = Open();
      ids.push_back(Ask(accounts, "POST", "teams").body["id"].integer());
    }
    return ids;
  };
  const std::vector<int> lost = addTeams();
  WriteFile(File("accounts.db"), backup);
  EXPECT_NE(addTeams(), lost);
}

TEST_F(StoreFiles, WhoeverAddsVeryManyLeavesNumbersForOthers) {
  LeaveEarlierState();
  Accounts accounts = Open();
  const auto add = [&] { return Ask(accounts, "POST", "teams").body["id"].integer(); };
  const auto start = std::chrono::steady_clock::now();
  const int first = add(), count = 50;
  int last = first;
  for (int team = 0; team < count; ++team) last = add();
  const auto time = std::chrono::steady_clock::now() - start;
  EXPECT_LE(last - first, count + time / std::chrono::milliseconds(1));
}

TEST_F(StoreFiles, ADatabaseThatMayNotBeWrittenIsntTakenForDamaged) {
  LeaveEarlierState();
  EXPECT_EQ(Level(), 7);
  const uid_t tester = geteuid(), user = tester ? tester : 65534;  // root may write any file
  for (const std::string& path : {folder.path, File("lock"), File("accounts.db"), File("accounts.db.copy")})
    ASSERT_EQ(chown(path.c_str(), user, gid_t(-1)), 0);
  std::filesystem::permissions(File("accounts.db"), std::filesystem::perms::owner_read);
  ASSERT_EQ(seteuid(user), 0);
  EXPECT_THROW(Open(), FileError);
  EXPECT_FALSE(FileExists(File("accounts.db.damaged")));
  ASSERT_EQ(seteuid(tester), 0);
}

TEST_F(StoreFiles, TheNextStartNeedsNoRoomForNewFiles) {
  LeaveEarlierState();
  EXPECT_EQ(Level(), 7);
  EXPECT_TRUE(FileExists(File("accounts.db-shm")));
  EXPECT_EQ(ReadFile(File("accounts.db-wal")), "") << "it could get into a restored database";
}

TEST_F(StoreFiles, ABrokenRecordIsTakenFromTheCopyAlone) {
  options.day = std::chrono::milliseconds(10);
  LeaveEarlierState();
  Accounts accounts = Open();
  Ask(accounts, "PATCH", "learners/3", R"({"level": 8, "library_data": {"book": "Sam"}})");
  SQLite(File("accounts.db")).Run(breakHistory);
  JSONNode amira;
  for (int tries = 0; tries < 1000 && !amira; ++tries) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    const std::string answer = accounts.Serve({"GET", "learners/3", "Token ann"}).ToJSONText();
    if (answer.find('\xFF') == answer.npos) amira = JSONNode::Parse(answer);
  }
  EXPECT_EQ(amira["learning_data"]["lesson"].text(), "seventh");
  EXPECT_EQ(amira["library_data"]["book"].text(), "Sam");
  EXPECT_EQ(amira["level"].integer(), 8);
}

TEST_F(StoreFiles, ASaveThatComesWhileTheRecordIsMendedHolds) {
  options.day = std::chrono::milliseconds(1);
  LeaveEarlierState();
  Accounts accounts = Open();
  const std::vector<std::string> games(1000, R"({"lesson_stamp": "0-0-1", "timestamp": "2026-06-2p"})");
  for (int save = 1; save <= 40; ++save) {
    Ask(accounts, "PATCH", "learners/3",
        R"({"learning_data": {"save": )" + ToText(save) + R"(, "lesson_history_log": [)" + Join(games, ",") +
            "]}}");
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    EXPECT_EQ(Ask(accounts, "GET", "learners/3").body["learning_data"]["save"].integer(), save);
  }
}

TEST_F(StoreFiles, ADamagedGameIsLeftOutAndADamagedPlaceIsThatOfTheLastOne) {
  LeaveEarlierState();
  const char* history =
      R"({"learning_data": {"last_completed_lesson_activity": "0-0r4", "lesson_history_log": [
    {"lesson_stamp": "0-0-1", "timestamp": "2026-06-20T10:00:00Z"},
    {"lesson_stamp": "0-0-r", "timestamp": "2026-06-20T10:05:00Z"},
    {"lesson_stamp": "0-0-3", "timestamp": "2026-06-20T1p:10:00Z"},
    {"lesson_stamp": "0-0-4", "timestaMp": "2026-06-20T10:15:00Z"}]}})";
  {
    Accounts accounts = Open();
    Ask(accounts, "PATCH", "learners/3", history);
  }
  Accounts accounts = Open();
  const JSONNode progress = Ask(accounts, "GET", "learners/3").body["learning_data"];
  EXPECT_EQ(progress["last_completed_lesson_activity"].text(), "0-0-1");
  ASSERT_EQ(progress["lesson_history_log"].elements().size(), 1u);
  EXPECT_EQ(progress["lesson_history_log"][0]["lesson_stamp"].text(), "0-0-1");
}

TEST_F(StoreFiles, AnythingThatTheAppCantReadCountsAsDamage) {
  LeaveEarlierState();
  const char* progress = R"({"learning_data": {"last_completed_lesson_activity": "0-0-1",
    "last_completed_lesson_activity_timestamp": "2026-06-20T10:01:00Z",
    "current_lesson_start_timestamp": "2026-06-20T10:02:00Z",
    "level_session_directory": {"0": {"date_started": "2026-06-20T10:03:00Z"}},
    "lesson_history_log": [{"lesson_stamp": "0-0-1", "timestamp": "2026-06-20T10:00:00Z"}],
    "randomized_lesson_matrix_directory": {"12": [[0, 1], [1, 0]]}}, "library_data": {
    "last_session_timestamp": "2026-06-20T10:04:00Z",
    "book_session": {"sam": {"last_started_timestamp": "2026-06-20T10:05:00Z"}}}})";
  Open().Serve({"PATCH", "learners/3", "Token ann", progress});
  const auto readDamaged = [&](const char* sound, const char* damaged) {
    SQLite(File("accounts.db")).Run("UPDATE progress SET record = replace(record, $1, $2)", {sound, damaged});
    Accounts accounts = Open();
    return Ask(accounts, "GET", "learners/3").body;
  };
  const JSONNode before = readDamaged("", "");
  const char* damages[][2] = {{":02:", ":0r:"},   {":03:", ":1p3:"},          {":04:", ":0"},
                              {":05:", "z05:"},   {"started_t", "started_u"}, {"\"12\"", "\"q2\""},
                              {"[0, 1]", "[0.1]"}};
  for (const auto& [sound, damaged] : damages) EXPECT_EQ(readDamaged(sound, damaged), before) << damaged;

  // These are the last game's.
  EXPECT_EQ(readDamaged("activity\"", "actiwity\"")["learning_data"][placeKey].text(), "0-0-1");
  EXPECT_EQ(readDamaged("10:01", "10z01")["learning_data"][placeTimeKey].text(), "2026-06-20T10:00:00Z");

  // An earlier mend left a time without a place where there are no games.
  Open().Serve({"PATCH", "learners/3", "Token ann",
                R"({"learning_data": {"last_completed_lesson_activity_timestamp": "2026-06-20T10:01:00Z",
    "level_session_directory": {"1": {"date_started": "2026-06-20T10:03:00Z"}}}})"});
  EXPECT_TRUE(readDamaged("", "")["learning_data"]["level_session_directory"]["1"]);
}

TEST_F(StoreFiles, ABrokenRecordThatNoCopyHasShutsNobodyOut) {
  for (const char* name : {"accounts.db", "sealed.db"}) {
    if (name == std::string("sealed.db")) options.cipherKey = tabletKey;
    LeaveEarlierState();
    JSONNode registered, team, child;
    {
      Accounts accounts = Open();
      registered = Ask(accounts, "POST", "auth/registration", registration).body;
      team = Ask(accounts, "POST", "teams", "", registered["key"].text()).body["id"];
      JSONNode chloe = JSONNode::Parse(R"({"first_name": "Chloe", "last_name": "Lee", "gender": "F",
                                           "date_of_birth": "2020-01-02", "dialect": "en-GB"})");
      chloe.Set("team", team);
      child = Ask(accounts, "POST", "learners", chloe.ToJSONText(), registered["key"].text()).body["id"];
    }
    const std::string bob = registered["key"].text(), ofChild = "learners/" + child.text();
    for (const char* damage :
         {"UPDATE users SET record = '{' WHERE id > 3", "UPDATE teams SET record = '{' WHERE id > 3",
          R"(UPDATE learners SET record = '{"id": 3}' WHERE id > 3)",
          "UPDATE progress SET record = '{' WHERE learner_id > 3"})
      SQLite(File(name)).Run(damage);

    Accounts accounts = Open();
    EXPECT_EQ(Ask(accounts, "GET", "learners/3").body["level"].integer(), 7);
    EXPECT_EQ(Ask(accounts, "GET", "teams/" + team.text(), "", bob).body["learners"][0]["id"], child);
    Ask(accounts, "PATCH", ofChild, R"({"learning_data": {"lesson": "first"}})", bob);
    EXPECT_EQ(Ask(accounts, "GET", ofChild, "", bob).body["learning_data"]["lesson"].text(), "first");
    const auto signIn = [&] {
      return Ask(accounts, "POST", "auth/login", R"({"email": "bob@example.org", "password": "12345678"})");
    };
    EXPECT_EQ(signIn().status, 400);
    accounts.SetPassword(registered["user"].integer(), "12345678");
    EXPECT_EQ(signIn().status, 200);
  }
}

TEST_F(StoreFiles, ACommandTakesNothingFromABusyServer) {
  LeaveEarlierState();
  int saves[2];
  ASSERT_EQ(pipe(saves), 0);
  const pid_t server = fork();  // the system's locks on a file are a process's own
  if (server == 0) {
    [&]() noexcept {
      options.day = std::chrono::milliseconds(10);
      Accounts accounts = Open();
      for (int level = 8;; ++level) {
        Ask(accounts, "PATCH", "learners/3", JSONNode().Set("level", level).ToJSONText());
        if (write(saves[1], &level, sizeof level) <= 0) _exit(0);
      }
    }();
  }
  close(saves[1]);
  int saved = 0;
  const auto awaitSaves = [&](int count) {
    while (count-- && read(saves[0], &saved, sizeof saved) > 0) continue;
  };
  for (int command = 0; command < 10; ++command) {
    awaitSaves(20);
    Accounts({.folder = folder.path, .isVisit = true}, 1).UserByEmail("ann@example.org");
  }
  awaitSaves(20);
  kill(server, SIGKILL);
  waitpid(server, nullptr, 0);
  close(saves[0]);
  EXPECT_GT(saved, 200);
  EXPECT_GE(Level(), saved);
}

TEST_F(StoreFiles, AStateWithAMistakeWaitsToBeMended) {
  WriteFile(File("state.json"), "{ edited by hand");
  EXPECT_THROW(Open(), FormatError);
  LeaveEarlierState();
  EXPECT_EQ(Level(), 7);
}

TEST_F(StoreFiles, SealedRecordsAreOfUseOnlyInTheirPlaceAndWithTheirKey) {
  options.cipherKey = tabletKey;
  LeaveEarlierState();
  const auto sealedChild = [&] { return SQLite(File("sealed.db")).Run("SELECT record FROM learners"); };
  Open();
  const Database::Rows before = sealedChild();
  Open().Amend(Store::Learners, 3, JSONNode::Object());
  EXPECT_NE(sealedChild(), before) << "the same record under a fresh nonce";
  for (const auto& file : std::filesystem::directory_iterator(folder.path)) {
    for (const char* secret : {"Amira", "Annabel", "example.org", "seventh"})
      EXPECT_EQ(ReadFile(file.path()).find(secret), std::string::npos) << secret << " in " << file;
  }

  SQLite(File("sealed.db")).Run("UPDATE learners SET record = (SELECT record FROM users)");
  EXPECT_EQ(Level(), 7);

  const std::string sound = ReadFile(File("sealed.db"));
  options.cipherKey = CipherKey::FromPassword("phone", "", 1);
  EXPECT_EQ(Level(), 0);
  EXPECT_TRUE(ReadFile(File("sealed.db.damaged")) == sound);
}

}  // namespace
}  // namespace TandrelBackend::Server
