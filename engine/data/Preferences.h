// Small values that outlast the run, by name.
//
// The disk always holds all of them as they were at one moment. Whenever the program ends, the next run finds such a state,
// less than a second old.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"
#include "engine/data/PreferenceFiles.h"

class Preferences : public Service<Preferences> {
public:
    Preferences();
    ~Preferences() { Flush(); }

    bool Has(const std::string& key) const { return values.contains(key); }
    std::string GetText(const std::string& key, std::string_view otherwise = {}) const;
    int GetInt(const std::string& key, int otherwise = 0) const;
    float GetFloat(const std::string& key, float otherwise = 0) const;

    // These touch no file. The next frame has all changes written on the worker's thread, twice a second at most.
    void SetText(const std::string& key, std::string_view value);
    void SetInt(const std::string& key, int value) { SetNumber(key, value); }
    void SetFloat(const std::string& key, float value) { SetNumber(key, value); }
    void Delete(const std::string& key);
    void DeleteAll();

    // For what is worth more than the disk's rest: the next frame writes, however short ago the last writing was.
    void Hurry() { nextWriting = 0; }

    // Whether a change has come to the disk: ask for the number after making it.
    uint64_t Changes() const { return changes; }
    bool OnDisk(uint64_t change) const { return change <= written; }

    // Whether the last writing found no room: what has changed since the one before it may be lost.
    bool DiskFull() const { return diskFull; }

    // Writes now and waits for it, as pausing and quitting do. False when the disk refused; it is asked again.
    bool Flush();

private:
    struct Writing;

    void SetNumber(const std::string& key, double value);
    void Changed();
    void WriteBehind();

    PreferenceFiles files;
    PreferenceFiles::Values values;
    uint64_t changes = 0;               // in this run
    uint64_t written = 0;               // the last one that the disk has
    bool changed = false;               // since the last writing began
    bool diskFull = false;
    bool posted = false;                // WriteBehind runs in the next frame
    double nextWriting = 0;             // not before this real time
    std::shared_ptr<Writing> writing;   // in the worker's hands
    Subscription leaving;
};
