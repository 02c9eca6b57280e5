#pragma once

// Two or three values that belong together for a moment. For anything longer-lived, write a struct with proper names.
template <class T1, class T2, class... T3>
struct VelkarTuple;

template <class T1, class T2>
struct VelkarTuple<T1, T2> {
    T1 Item1{};
    T2 Item2{};
};

template <class T1, class T2, class T3>
struct VelkarTuple<T1, T2, T3> {
    T1 Item1{};
    T2 Item2{};
    T3 Item3{};
};
