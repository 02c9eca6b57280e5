// Small named values that are kept from one run to the next.
//
// The disk always holds all values as they were at one moment. However the program ends, the next run finds such a state that is
// less than a second old, unless writing failed.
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

    // These don't access the disk. The next frame has all changes written on the worker's thread, at most twice a second.
    void SetText(const std::string& key, std::string_view value);
    void SetInt(const std::string& key, int value) { SetNumber(key, value); }
    void SetFloat(const std::string& key, float value) { SetNumber(key, value); }
    void Delete(const std::string& key);
    void DeleteAll();

    // For important changes: the next frame writes them, however short ago the last writing began, unless that is still under way.
    void WriteSoon() { nextWriting = 0; }

    // Whether a change is on the disk: call Changes after making it, and pass that number to OnDisk.
    uint64_t Changes() const { return changes; }
    bool OnDisk(uint64_t change) const { return change <= written; }

    // Whether the last writing failed because the disk is full: what has changed since the one before it may be lost.
    bool DiskFull() const { return diskFull; }

    // Writes all changes before it returns, also called on pausing and quitting. False if that failed; later frames try again.
    bool Flush();

private:
    struct Writing;

    void SetNumber(const std::string& key, double value);
    void Changed();
    void WriteBehind();

    PreferenceFiles files;
    PreferenceFiles::Values values;
    uint64_t changes = 0;               // number of them in this run
    uint64_t written = 0;               // the number of the last change that is on the disk
    bool changed = false;               // since the last writing began
    bool diskFull = false;
    bool posted = false;                // WriteBehind runs in the next frame
    double nextWriting = 0;             // no writing before this Clock::RealTime
    std::shared_ptr<Writing> writing;   // the one handed to the worker; null if none
    Subscription leaving;
};
