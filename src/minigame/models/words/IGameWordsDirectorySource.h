#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Task.h"
#include "foundation/Names.h"

namespace TandrelDatabase {
class GameWordsDirectory;
}

namespace Tandrel {

enum class GameWordType { GameWords, Nonsense };

/// Where a game's words come from. Once loaded, they stay for the whole run.
class IGameWordsDirectorySource {
 public:
  virtual ~IGameWordsDirectorySource() = default;

  Event<const GameWordsDirectory*> onLoadedGameWordsDirectory;

  /// Nothing before loading, and after a load that failed.
  virtual const GameWordsDirectory* data() const = 0;
  virtual GameWordType gameWordType() const { return GameWordType::GameWords; }
  virtual Task<> LoadAsync() = 0;
};

using GameWordsDirectorySource = Ref<IGameWordsDirectorySource>;

// The words and the nonsense words that come with the app.
GameWordsDirectorySource OwnGameWords();
GameWordsDirectorySource OwnNonsenseWords();

}  // namespace Tandrel
