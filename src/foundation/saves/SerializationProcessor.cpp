#include "foundation/saves/SerializationProcessor.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

bool SerializationItem::Load(const DataSerializer& dataSerializer) const {
  const bool isLoaded = dataSerializer.Load(*_data, _fileID);
  if (isLoaded) {
    onLoadSuccess();
  } else {
    onLoadFailed();
  }
  return isLoaded;
}

void SerializationProcessor::LoadAll() {
  for (const SerializationItem& item : items) item.Load(*dataSerializer);
}

void SerializationProcessor::SaveAll() {
  for (const SerializationItem& item : items) item.Save(*dataSerializer);
}

void SerializationProcessor::DeleteAll() {
  for (const SerializationItem& item : items) item.Delete(*dataSerializer);
}

void SerializationProcessor::OnCreate() {
  SubscribeToItemUpdates();
  if (autoLoadOnCreate) LoadAll();
}

void SerializationProcessor::OnFrame() {
  if (_failed.empty() || Time::unscaledNow() < _nextTry) return;
  for (const SerializationItem* item : std::exchange(_failed, {})) OnItemUpdated(*item);
}

void SerializationProcessor::OnDisabled() {
  _isSubscribed = false;
  SaveQueue();
}

void SerializationProcessor::OnAppPause(bool isPaused) {
  _isAppPaused = isPaused;
  if (isPaused) SaveQueue();
}

void SerializationProcessor::SubscribeToItemUpdates() {
  if (std::exchange(_isSubscribed, true)) return;
  for (const SerializationItem& item : items) {
    Listen(item.onChanged(), [this, &item] { OnItemUpdated(item); });
  }
}

void SerializationProcessor::OnItemUpdated(const SerializationItem& item) {
  if (!Contains(_queue, &item)) _queue.push_back(&item);
  if (_isAppPaused) return SaveQueue();
  if (!_savingRoutine || !_savingRoutine->isRunning()) _savingRoutine = StartRoutine(SaveOneAFrame());
}

Routine SerializationProcessor::SaveOneAFrame() {
  while (!_queue.empty()) {
    SaveNext();
    co_await EndOfFrame();
  }
}

void SerializationProcessor::SaveNext() {
  const SerializationItem* item = TakeFirst(_queue);
  std::erase(_failed, item);
  try {
    item->Save(*dataSerializer);
  } catch (...) {
    Log::CaughtIn("save");
    _failed.push_back(item);
    _nextTry = Time::unscaledNow() + 10;
    if (!item->isInitial()) return;
    Guard("save", [&] {
      item->Delete(*dataSerializer);
      _failed.pop_back();  // the room that this leaves is for others
    });
  }
}

void SerializationProcessor::SaveQueue() {
  for (const SerializationItem* item : _failed) {
    if (!Contains(_queue, item)) _queue.push_back(item);
  }
  while (!_queue.empty()) SaveNext();
}

}  // namespace Zelmor
