#pragma once

#include "app-frame/mornel/ILoadable.h"
#include "engine/core/Scene.h"

namespace Mornel {

/// Loads a scene, or takes one out.
class EngineAsyncOperationLoadable : public ILoadable {
 public:
  /// `begin` is called when its turn comes; it may find that there is nothing to do and answer nothing.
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
