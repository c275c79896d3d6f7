#pragma once

#include "foundation/variables/GenericReference.h"
#include "foundation/web/GenericJSONRemoteAsset.h"
#include "literacy/words/GameWordsDirectory.h"
#include "minigame/models/words/IGameWordsDirectorySource.h"

namespace Tandrel {

/// Words that come with the app: in the learner's dialect if there are such, else in the app's own.
class GameWordsDirectoryByAddressSource : public Asset, public ILoadable, public IGameWordsDirectorySource {
 public:
  IntReference version = 1;

  const GameWordsDirectory* data() const override { return _data; }
  /// Doesn't throw when the words can't be loaded; `data` is then empty.
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading " + name() + "..."; }

 private:
  virtual std::string address() const;

  const GameWordsDirectory* _data = nullptr;
};

class NonsenseGameWordsByAddressDatabase : public GameWordsDirectoryByAddressSource {
 public:
  GameWordType gameWordType() const override { return GameWordType::Nonsense; }

 private:
  std::string address() const override;
};

/// Words that are downloaded from a storage bucket.
class GameWordsDirectoryRemoteAssetSource : public GenericJSONRemoteAsset<GameWordsDirectory>,
                                            public IGameWordsDirectorySource {
 public:
  const GameWordsDirectory* data() const override { return hasLoaded() ? &value() : nullptr; }
  Task<> LoadAsync() override { return GenericJSONRemoteAsset::LoadAsync(); }
  std::string description() const override { return "Loading game words..."; }

 private:
  std::string fileName() const override;
  GameWordsDirectory Read(const JSONNode& json) const override { return GameWordsDirectory(json); }
  void OnPostLoad() override;
};

class NonsenseGameWordsDirectoryRemoteAssetSource : public GameWordsDirectoryRemoteAssetSource {
 public:
  GameWordType gameWordType() const override { return GameWordType::Nonsense; }

 private:
  std::string fileName() const override;
};

}  // namespace Tandrel
