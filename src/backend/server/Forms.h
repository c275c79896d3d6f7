#pragma once

#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

// What the server offers for the account forms, and what it has against a filled one.
namespace TandrelBackend::Server {

/// Pairs of code and label, by the name of their list.
const JSONNode& ReferenceLists();

// Each answers the messages by the fields that they concern; none when all is well.
JSONNode CheckRegistration(const JSONNode& form, bool isEmailTaken);
JSONNode CheckLearner(const JSONNode& form, const std::string& today);

}  // namespace TandrelBackend::Server
