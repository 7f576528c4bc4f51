/*
 * Finds keys in a library file that its record lacks, by walking both JSON trees side by side, and
 * splits plain text libraries into entries. ReadLibrary() calls the check after parsing, with the
 * record turned back into JSON.
 */
#include "core/Libraries.h"

#include <ranges>

namespace Tavrinomek::Core {

void CheckKeys(const boost::json::value& file, const boost::json::value& record) {
    if (const auto* object = file.if_object()) {
        for (const auto& member : *object) {
            const auto* field = FindMember(ReadObject(record), member.key());
            if (!field) throw JsonError(fmt::format("nobody knows \"{}\"", std::string_view(member.key())));
            CheckKeys(member.value(), *field);
        }
    } else if (const auto* list = file.if_array()) {
        // Items are paired by index, the third with the third; plain values end the descent.
        for (size_t i = 0; i < list->size(); ++i) CheckKeys(list->at(i), ReadArray(record).at(i));
    }
}

std::vector<std::string> ReadList(const std::string& name) {
    const auto& resources = Resources::Instance();
    if (!resources.Has(ResourceKind::Library, name)) throw ResourceError("there is no list " + name);
    std::vector<std::string> entries;
    // Empty entries are skipped, so "a;;b;" gives "a" and "b". Spaces stay.
    for (const auto entry : std::views::split(resources.Read(ResourceKind::Library, name), ';'))
        if (!entry.empty()) entries.emplace_back(entry.begin(), entry.end());
    return entries;
}

}  // namespace Tavrinomek::Core
