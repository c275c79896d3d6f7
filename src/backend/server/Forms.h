#pragma once

#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

// The choices that the server offers for the account forms, and its checks of a filled form.
namespace TandrelBackend::Server {

/// Pairs of code and label, by the name of their list.
const JSONNode& ReferenceLists();

// Each answers an object with a message for every field that is wrong; it is empty for a sound form.
JSONNode CheckRegistration(const JSONNode& form, bool isEmailTaken);
JSONNode CheckLearner(const JSONNode& form, const std::string& today);

}  // namespace TandrelBackend::Server
