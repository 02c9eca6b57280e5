// Small helpers for lists. To shuffle one, use Random::Shuffle, or CommonUtils::RandomSortList for a copy.
#pragma once

#include "engine/core/Log.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <optional>
#include <vector>

// Lists as queues and stacks. Taking from an empty one logs an error and returns none.
namespace ListExtension {

template <class T>
void Enqueue(std::vector<T>& list, T item) {
    list.push_back(std::move(item));
}

template <class T>
void Push(std::vector<T>& list, T item) {
    list.push_back(std::move(item));
}

template <class T>
std::optional<T> QueuePeek(const std::vector<T>& list) {
    if (!list.empty()) return list.front();
    Log::Error("The Queue is empty.");
    return std::nullopt;
}

template <class T>
std::optional<T> Dequeue(std::vector<T>& list) {
    std::optional<T> first = QueuePeek(list);
    if (first) list.erase(list.begin());
    return first;
}

template <class T>
std::optional<T> StackPeek(const std::vector<T>& list) {
    if (!list.empty()) return list.back();
    Log::Error("The Stack is empty.");
    return std::nullopt;
}

template <class T>
std::optional<T> Pop(std::vector<T>& list) {
    std::optional<T> last = StackPeek(list);
    if (last) list.pop_back();
    return last;
}

}  // namespace ListExtension

namespace Utils {

template <class T, class Test>
int ArrayFindIndex(const std::vector<T>& list, Test test) {   // -1 when there is none
    auto found = std::ranges::find_if(list, test);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

template <class T, class Test>
const T* ArrayFind(const std::vector<T>& list, Test test) {
    int index = ArrayFindIndex(list, test);
    return index < 0 ? nullptr : &list[static_cast<size_t>(index)];
}

template <class T>
std::vector<T> ArrayAdd(std::vector<T> list, T item) {        // returns a new list
    list.push_back(std::move(item));
    return list;
}

template <class T>
std::string ArrayToString(const std::vector<T>& list) {       // "1,2,3"
    return fmt::format("{}", fmt::join(list, ","));
}

}  // namespace Utils
