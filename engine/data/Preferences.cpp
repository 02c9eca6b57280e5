#include "engine/data/Preferences.h"

#include "engine/core/Clock.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Worker.h"

#include <atomic>
#include <climits>

struct Preferences::Writing : WorkerTask {
    enum State { Pending, Done, Failed };

    Writing(PreferenceFiles& files, PreferenceFiles::Values values, uint64_t change)
        : files(files), values(std::move(values)), change(change) {}
    void Execute() override {
        result = files.Write(values);
        state = result ? Done : Failed;
    }

    PreferenceFiles& files;
    PreferenceFiles::Values values;
    uint64_t change;                    // number of the last change in it
    FileResult result;
    std::atomic<State> state = Pending;
};

Preferences::Preferences()
    : files(Files::DataFolder() + "/preferences"),
      values(files.Read()),
      leaving(MainLoop::Instance().Leaving.Add([this] { Flush(); })) {}

std::string Preferences::GetText(const std::string& key, std::string_view otherwise) const {
    auto found = values.find(key);
    return std::string(found != values.end() && found->second.text ? found->second.text->content : otherwise);
}

int Preferences::GetInt(const std::string& key, int otherwise) const {
    auto found = values.find(key);
    if (found == values.end() || found->second.text) return otherwise;
    return static_cast<int>(std::clamp<double>(found->second.number, INT_MIN, INT_MAX));
}

float Preferences::GetFloat(const std::string& key, float otherwise) const {
    auto found = values.find(key);
    return found == values.end() || found->second.text ? otherwise : static_cast<float>(found->second.number);
}

void Preferences::SetText(const std::string& key, std::string_view value) {
    auto& kept = values[key];
    if (kept.text && kept.text->content == value) return;
    kept.text = std::make_shared<PreferenceFiles::Text>(PreferenceFiles::Text{std::string(value), {}});
    Changed();
}

void Preferences::SetNumber(const std::string& key, double value) {
    auto [kept, added] = values.try_emplace(key);
    if (!added && !kept->second.text && kept->second.number == value) return;
    kept->second = {nullptr, value};
    Changed();
}

void Preferences::Delete(const std::string& key) {
    if (values.erase(key)) Changed();
}

void Preferences::DeleteAll() {
    values.clear();
    Changed();
}

void Preferences::Changed() {
    ++changes;
    changed = true;
    if (!std::exchange(posted, true)) MainLoop::Instance().Post([this] { WriteBehind(); });
}

void Preferences::WriteBehind() {
    if (writing && writing->state != Writing::Pending) {
        if (writing->state == Writing::Done) written = writing->change;
        else changed = true;
        diskFull = writing->result.DiskFull();
        writing.reset();
    }
    double now = Clock::Instance().RealTime();
    if (changed && !writing && now >= nextWriting) {
        changed = false;
        nextWriting = now + 0.5;
        writing = std::make_shared<Writing>(files, values, changes);
        Worker::Instance().AddWriting(writing);
    }
    posted = changed || writing;   // runs again in the next frame, also to see whether the writing succeeded
    if (posted) MainLoop::Instance().Post([this] { WriteBehind(); });
}

bool Preferences::Flush() {
    if (writing) {
        Worker::Instance().FinishWriting();
        if (writing->state != Writing::Done) changed = true;
        diskFull = writing->result.DiskFull();
        writing.reset();
    }
    if (changed) {
        FileResult result = files.Write(values);
        changed = !result;
        diskFull = result.DiskFull();
    }
    if (!changed) written = changes;
    return !changed;
}
