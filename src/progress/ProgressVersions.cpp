#include "progress/ProgressVersions.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "engine/data/DateTime.h"
#include "progress/LessonSession.h"
#include "progress/StoredProgress.h"

namespace TandrelBackend {

namespace {

using LessonProgress::PlaceIn;

constexpr char bookOnHold[] = "current_book_progress";

size_t CountGames(const JSONNode& lessons) {
  return lessons[gamesKey].isArray() ? lessons[gamesKey].elements().size() : 0;
}

/// The games of a history, oldest first, but for damaged ones. A game is known by its time, however a device
/// writes that.
std::map<DateTime, const JSONNode*> GamesIn(const JSONNode& history) {
  std::map<DateTime, const JSONNode*> games;
  if (!history.isArray()) return games;
  for (const JSONNode& game : history.elements()) {
    if (IsWholeGame(game)) games.emplace(*DateTime::Parse(game["timestamp"].text()), &game);
  }
  return games;
}

bool HasGamesOf(const JSONNode& lessons, const JSONNode& other) {
  return std::ranges::includes(GamesIn(lessons[gamesKey]) | std::views::keys,
                               GamesIn(other[gamesKey]) | std::views::keys);
}

/// The place from which both documents have gone on: the origin's, or that of a later game that the back end
/// has from this device, which the answer never reached.
LessonStamp CommonPlace(const ProgressVersions& versions) {
  LessonStamp place = PlaceIn(versions.origin);
  const auto before = GamesIn(versions.origin[gamesKey]), stored = GamesIn(versions.stored[gamesKey]);
  for (const auto& [time, game] : GamesIn(versions.own[gamesKey])) {
    if (stored.contains(time) && !before.contains(time))
      place = LessonStamp::Parse((*game)["lesson_stamp"].text());
  }
  return place;
}

/// Whether the back end has lost games of the origin, or the place in the lessons, which no grown-up takes
/// away.
bool HasLostSome(const ProgressVersions& versions) {
  const auto hasPlace = [](const JSONNode& lessons) { return PlaceIn(lessons) != LessonStamp::initial; };
  return !HasGamesOf(versions.stored, versions.origin) ||
         (hasPlace(versions.origin) && !hasPlace(versions.stored));
}

/// Whether the back end's document tells where the learner goes on with the lessons.
bool StoredLeadsLessons(const ProgressVersions& versions) {
  const LessonStamp stored = PlaceIn(versions.stored), own = PlaceIn(versions.own),
                    origin = CommonPlace(versions), none = LessonStamp::initial;
  if (stored == none || own == none) return stored != none;  // the other was damaged, or is new
  if (stored == origin || own == origin) return stored != origin;
  const bool isStoredSetBack = stored < origin, isOwnSetBack = own < origin;
  if (isStoredSetBack == isOwnSetBack) return stored > own;
  // A grown-up has set the learner back on one device. That holds when the other device has only finished the
  // game that it was in, but not when it has gone on from there.
  const size_t gamesStored = CountGames(versions.stored), gamesOwn = CountGames(versions.own);
  return isStoredSetBack ? gamesOwn <= gamesStored + 1 : gamesStored > gamesOwn + 1;
}

int TimesRead(const JSONNode& library, const JSONNode& book) {
  return library["book_session"][book["book_id"].text()]["read_count"].integer();
}

/// Device clocks can be wrong, so a time in the future never counts as the later one.
bool IsLater(const JSONNode& library, const JSONNode& other) {
  const auto time = DateTime::Parse(library["last_session_timestamp"].text());
  return time <= DateTime::Now() && time > DateTime::Parse(other["last_session_timestamp"].text());
}

/// Whether the back end's document tells which book the learner goes on with, and where.
bool StoredLeadsLibrary(const ProgressVersions& versions) {
  const JSONNode &stored = versions.stored[bookOnHold], &own = versions.own[bookOnHold],
                 &origin = versions.origin[bookOnHold];
  // A device that has read the book as often itself has begun it again since.
  const auto hasFinished = [](const JSONNode& library, const JSONNode& other) {
    const JSONNode& book = other[bookOnHold];
    return book && TimesRead(library, book) > TimesRead(other, book);
  };
  if (hasFinished(versions.stored, versions.own)) return true;
  if (hasFinished(versions.own, versions.stored)) return false;
  if (SayTheSame(stored, origin) || SayTheSame(own, origin)) return !SayTheSame(stored, origin);
  if (!stored || !own) return bool(stored);
  return own["book_id"] == stored["book_id"]
             ? stored["paragraph_index"].integer() > own["paragraph_index"].integer()
             : IsLater(versions.stored, versions.own);
}

JSONNode JoinHistories(const JSONNode& one, const JSONNode& other) {
  auto games = GamesIn(one);
  games.merge(GamesIn(other));
  JSONNode joined = JSONNode::Array();
  for (const auto& [time, game] : games) joined.Add(*game);
  return joined;
}

/// What was chosen for the randomized lessons of both, but for damaged ones.
JSONNode JoinMatrices(const JSONNode& leading, const JSONNode& other) {
  JSONNode joined = JSONNode::Object();
  for (const JSONNode* matrices : {&leading, &other}) {
    for (const auto& [hash, matrix] : matrices->members()) {
      if (IsWholeMatrix(hash, matrix) && !joined[hash]) joined.Set(hash, matrix);
    }
  }
  return joined;
}

/// Joins the values that two documents have for one key. What either has recorded is kept, and of counts and
/// best results the larger one. Of other values, the one that has changed since the origin is taken; if both
/// have, the leading document decides.
JSONNode JoinValues(const std::string& key, const JSONNode& leading, const JSONNode& other,
                    const JSONNode& origin) {
  // An object that only one has is gone through as well, since it may hold a damaged date.
  if (leading.isObject() ? !other || other.isObject() : !leading && other.isObject()) {
    if (key == matricesKey) return JoinMatrices(leading, other);
    JSONNode joined = JSONNode::Object();
    for (const JSONNode* document : {&leading, &other}) {
      for (const auto& [name, value] : document->members())
        joined.Set(name, JoinValues(name, leading[name], other[name], origin[name]));
    }
    return joined;
  }
  if (!leading || IsDamagedDate(key, leading)) return IsDamagedDate(key, other) ? JSONNode() : other;
  if (!other || IsDamagedDate(key, other)) return leading;
  if (key == gamesKey && leading.isArray() && other.isArray()) return JoinHistories(leading, other);
  if (key == "complexity_sessions" && leading.isArray() && other.isArray()) {
    JSONNode joined = JSONNode::Array();
    for (size_t i = 0; i < std::max(leading.elements().size(), other.elements().size()); ++i)
      joined.Add(JoinValues("", leading[i], other[i], origin[i]));
    return joined;
  }
  if (key == "read_count" || key.starts_with("best_"))
    return leading.number() > other.number() ? leading : other;
  return SayTheSame(leading, origin) ? other : leading;
}

}  // namespace

JSONNode ProgressVersions::Join() const {
  if (SayTheSame(stored, origin)) return own;
  if (!own) return stored;
  // The back end's record was damaged, or restored from an earlier copy. Its place is then no grown-up's
  // choice: that of a device with all games holds, and else the further one.
  if (HasLostSome(*this)) {
    return HasGamesOf(own, stored) ? JoinValues("", own, stored, {})
                                   : ProgressVersions{stored, own, {}}.Join();
  }
  const bool isOfLibrary = own["book_session"] || stored["book_session"];
  const bool doesStoredLead = isOfLibrary ? StoredLeadsLibrary(*this) : StoredLeadsLessons(*this);
  const JSONNode &leading = doesStoredLead ? stored : own, &other = doesStoredLead ? own : stored;
  JSONNode joined = JoinValues("", leading, other, origin);
  return isOfLibrary ? joined.Set(bookOnHold, leading[bookOnHold]) : joined;
}

const JSONNode& ProgressVersions::NextOrigin() const { return HasLostSome(*this) ? origin : stored; }

bool SayTheSame(const JSONNode& a, const JSONNode& b) {
  if (a.isObject() && b.isObject()) {
    const auto isIn = [](const JSONNode& other) {
      return [&](const auto& member) { return SayTheSame(member.second, other[member.first]); };
    };
    return std::ranges::all_of(a.members(), isIn(b)) && std::ranges::all_of(b.members(), isIn(a));
  }
  if (a.isArray() && b.isArray()) return std::ranges::equal(a.elements(), b.elements(), SayTheSame);
  if (!a || !b) return !a && !b;
  if (a == b || !a.isText() || !b.isText()) return a == b;
  const std::optional<DateTime> time = DateTime::Parse(a.text());
  return time && time == DateTime::Parse(b.text());
}

}  // namespace TandrelBackend
