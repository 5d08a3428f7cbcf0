#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>
#include <utility>

#include "engine/draw/Pixels.h"

namespace engine {

// Makes bitmaps of picture files, on a thread of its own: no frame waits for one.
class Loader {
public:
    Loader() : mThread([this] { Work(); }) {}
    ~Loader();

    void Ask(const Pixels& pixels, std::string file);     // with its content
    bool Take(std::pair<const Pixels*, Bitmap>& loaded);  // false: none is ready
    void Wait();                                          // until all are

    static Bitmap Decode(const std::string& file, bool grey, int halved);  // empty when it is no picture

private:
    void Work();

    std::mutex mMutex;
    std::condition_variable mChanged;
    std::deque<std::pair<const Pixels*, std::string>> mAsked;
    std::deque<std::pair<const Pixels*, Bitmap>> mLoaded;
    bool mWorking = false, mEnds = false;
    std::thread mThread;  // last: it uses all of these
};

}  // namespace engine
