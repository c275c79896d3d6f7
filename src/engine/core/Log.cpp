#include "engine/core/Log.h"

#include <cxxabi.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <memory>
#include <utility>

namespace Engine {

namespace {

LogHandler& handler() {
  thread_local LogHandler
      handler;  // what other threads log goes to standard error, since no handler expects them
  return handler;
}

const char* Prefix(LogKind kind) {
  switch (kind) {
    case LogKind::Log: return "";
    case LogKind::Warning: return "warning: ";
    default: return "error: ";
  }
}

}  // namespace

void Log::Info(std::string_view text) { Write(LogKind::Log, text); }
void Log::Warning(std::string_view text) { Write(LogKind::Warning, text); }
void Log::Error(std::string_view text) { Write(LogKind::Error, text); }

void Log::Write(LogKind kind, std::string_view text) {
  if (const LogHandler now = handler()) return now(kind, text);
  std::fprintf(stderr, "%s%.*s\n", Prefix(kind), int(text.size()), text.data());
}

void Log::Fatal(std::string_view text) {
  SetHandler(nullptr);
  Error(text);
  std::_Exit(1);
}

void Log::CaughtIn(std::string_view where) {
  std::string what = "unknown error";
  try {
    throw;
  } catch (const std::exception& error) {
    what = error.what();
  } catch (...) {
  }
  Write(LogKind::Exception, std::string(where) + ": " + what);
}

LogHandler Log::SetHandler(LogHandler next) { return std::exchange(handler(), std::move(next)); }

std::string TypeName(const std::type_info& type) {
  std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
  return name ? name.get() : type.name();
}

std::string ShortTypeName(const std::type_info& type) {
  std::string name = TypeName(type);
  const size_t arguments = name.find('<');
  const size_t colon = name.rfind(':', arguments);
  return colon == std::string::npos ? name : name.substr(colon + 1);
}

}  // namespace Engine
