// Content of the game that is kept as a described record in assets/libraries.
#pragma once

#include <optional>

#include "base/Json.h"
#include "base/Task.h"
#include "platform/scene/Resources.h"

namespace Tavrinomek::Core {

// Throws a JsonError for a key of the file that the record doesn't have.
void CheckKeys(const boost::json::value& file, const boost::json::value& record);

// Throws when there is no library of that name or it can't be read.
template <class Library>
Library ReadLibrary(const std::string& name) {
    try {
        const auto file = ParseJson(Resources::Instance().Read(ResourceKind::Library, name));
        const auto library = FromJson<Library>(file);
        CheckKeys(file, ParseJson(ToJson(library)));
        return library;
    } catch (const JsonError& failure) {
        throw JsonError("assets/libraries/" + name + ".json: " + failure.what());
    }
}

// The same for those who wait for it, but with none for a library that doesn't exist.
template <class Library>
Task<std::optional<Library>> LoadLibrary(std::string name) {
    if (!Resources::Instance().Has(ResourceKind::Library, name)) co_return std::nullopt;
    co_return ReadLibrary<Library>(name);
}

// The entries of a library that is a plain text: they stand between semicolons. Throws when there is none of that name.
std::vector<std::string> ReadList(const std::string& name);

}  // namespace Tavrinomek::Core
