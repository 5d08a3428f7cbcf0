/*
 * Shares a job among sleeping threads and the caller. Do() publishes the job under the mutex, then
 * takes parts through DoNext(), as Work() does in the other threads, and waits until the count of
 * done parts is full. There is room for one job at a time, so calls of Do() must not overlap.
 */
#include "engine/draw/Workers.h"

#include <algorithm>
#include <ctime>

namespace engine {
namespace {

thread_local double balance = 0;  // between a fair share of the jobs and what was done of them here

double Clock() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

}  // namespace

Workers::Workers() {
    constexpr unsigned kMost = 8;  // more would wait for memory
    const unsigned cores = std::clamp(std::thread::hardware_concurrency(), 1u, kMost);
    for (unsigned i = 1; i < cores; ++i) mThreads.emplace_back([this] { Work(); });
}

Workers::~Workers() {
    {
        const std::lock_guard lock(mMutex);
        mStops = true;
    }
    mBegins.notify_all();
    for (auto& thread : mThreads) thread.join();
}

void Workers::Do(size_t parts, const Part& work) {
    if (parts == 0) return;
    const double begin = Clock();
    std::unique_lock lock(mMutex);
    // Only a pointer is kept; that will do, as Do() doesn't return before the last part is done.
    mPart = &work;
    mParts = parts, mNext = mDone = 0, mWorked = 0;
    if (parts > 1) mBegins.notify_one();
    while (DoNext(lock)) continue;
    mEnds.wait(lock, [this] { return mDone == mParts; });
    // With 4 threads, 8 parts, 4 seconds in all and 1.5 of them here, this adds 1 - 1.5, and
    // Busy() counts 1 second for the job.
    balance += mWorked / double(std::min(parts, mThreads.size() + 1)) - (Clock() - begin);
}

double Workers::Busy() { return Clock() + balance; }

void Workers::Work() {
    std::unique_lock lock(mMutex);
    for (;;) {
        mBegins.wait(lock, [this] { return mStops || mNext < mParts; });
        if (mStops) return;
        if (mNext + 1 < mParts) mBegins.notify_one();  // one wakes the next: a short job wakes few
        DoNext(lock);
    }
}

bool Workers::DoNext(std::unique_lock<std::mutex>& lock) {
    if (mNext == mParts) return false;
    const size_t part = mNext++;
    lock.unlock();
    const double begin = Clock();
    (*mPart)(part);
    const double worked = Clock() - begin;
    lock.lock();
    mWorked += worked;
    if (++mDone == mParts) mEnds.notify_one();
    return true;
}

}  // namespace engine
