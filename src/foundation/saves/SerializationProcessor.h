#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "foundation/saves/DataSerializer.h"
#include "foundation/saves/SavedVariable.h"

namespace Zelmor {

/// A variable and the file that keeps it.
class SerializationItem {
 public:
  Event<> onLoadSuccess, onLoadFailed;

  template <class Variable>
  SerializationItem(std::string fileID, const Variable& variable)
      : _fileID(std::move(fileID)), _data(Saved(*variable)) {}

  Event<>& onChanged() const { return _data->onChanged(); }
  bool Load(const DataSerializer& dataSerializer) const;
  void Save(const DataSerializer& dataSerializer) const { dataSerializer.Save(*_data, _fileID); }
  void Delete(const DataSerializer& dataSerializer) const { dataSerializer.Delete(_fileID); }
  bool isInitial() const { return _data->isInitial(); }

 private:
  template <class T>
  static std::shared_ptr<ISavedData> Saved(GenericVariable<T>& variable) {
    return std::make_shared<SavedVariable<T>>(variable);
  }

  std::string _fileID;
  std::shared_ptr<ISavedData> _data;
};

/// Keeps variables from run to run. Each notified change is written to the variable's file: the first at
/// once, those that come meanwhile one per frame. A paused app gets no frames, so then all are written at
/// once. What can't be written, as on a full disk, is tried again every few seconds and at each pause. The
/// file of a variable that is back at its initial value is then deleted: who has signed out stays so.
///
///   saves->dataSerializer = EncryptedSaves;
///   saves->autoLoadOnCreate = true;
///   saves->items = {{"token", authToken}, {"user", userId}};
class SerializationProcessor : public Component {
 public:
  Ref<DataSerializer> dataSerializer;
  bool autoLoadOnCreate = false;
  std::vector<SerializationItem> items;  ///< Must not change after creation: the queue points into the list.

  void LoadAll();
  void SaveAll();
  void DeleteAll();

 private:
  void OnCreate() override;
  void OnEnabled() override { SubscribeToItemUpdates(); }
  void OnFrame() override;
  void OnDisabled() override;
  void OnAppPause(bool isPaused) override;
  void OnAppQuit() override { SaveQueue(); }

  void SubscribeToItemUpdates();
  void OnItemUpdated(const SerializationItem& item);
  Routine SaveOneAFrame();
  void SaveNext();
  void SaveQueue();

  std::vector<const SerializationItem*> _queue, _failed;
  double _nextTry = 0;
  RoutineHandle _savingRoutine;
  bool _isSubscribed = false, _isAppPaused = false;
};

}  // namespace Zelmor
