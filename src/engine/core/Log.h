#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

namespace Engine {

enum class LogKind { Error, Assert, Warning, Log, Exception };

using LogHandler = std::function<void(LogKind, std::string_view)>;

namespace Log {

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);
void Write(LogKind kind, std::string_view text);
/// For a program that is put together wrongly: says so on standard error and ends it, also before `main`.
[[noreturn]] void Fatal(std::string_view text);

/// Logs the exception being handled. Call it in a catch block, so that one failed callback ends alone.
void CaughtIn(std::string_view where);

/// Sends all further log lines to the handler and returns the previous one. An empty handler means standard
/// error.
LogHandler SetHandler(LogHandler handler);

}  // namespace Log

/// The class's name as written in the code, with its namespaces.
std::string TypeName(const std::type_info& type);
/// The same without its namespaces.
std::string ShortTypeName(const std::type_info& type);

/// Runs one object's step for a caller that goes on with others: what the step throws is logged and ends
/// the step alone.
template <class Step>
void Guard(std::string_view name, Step step) {
  try {
    step();
  } catch (...) {
    Log::CaughtIn(name);
  }
}

}  // namespace Engine
