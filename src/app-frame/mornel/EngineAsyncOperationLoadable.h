#pragma once

#include "app-frame/mornel/ILoadable.h"
#include "engine/core/Scene.h"

namespace Mornel {

/// A job for the Loader that loads or unloads a scene.
class EngineAsyncOperationLoadable : public ILoadable {
 public:
  /// `begin` starts the operation when the job's turn comes. If it returns no operation, the job is done at
  /// once.
  EngineAsyncOperationLoadable(std::function<SceneOperationHandle()> begin, std::string details)
      : _begin(std::move(begin)), _details(std::move(details)) {}

  void Load() override;
  bool isDone() const override { return _hasBegun && (!_operation || _operation->isDone); }
  std::string progress() const override;
  std::string details() const override { return _details; }

 private:
  const std::function<SceneOperationHandle()> _begin;
  const std::string _details;
  SceneOperationHandle _operation;
  bool _hasBegun = false;
};

}  // namespace Mornel
