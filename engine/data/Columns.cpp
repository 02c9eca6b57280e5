#include "engine/data/Columns.h"

std::vector<std::string_view> ColumnNames(std::string_view names) {
    std::vector<std::string_view> each;
    while (!names.empty()) {
        size_t end = std::min(names.find(','), names.size());
        std::string_view name = names.substr(0, end);
        name.remove_prefix(std::min(name.find_first_not_of(' '), name.size()));
        each.push_back(name.substr(0, name.find(' ')));
        names.remove_prefix(std::min(end + 1, names.size()));
    }
    return each;
}
