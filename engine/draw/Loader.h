#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "engine/draw/Surface.h"

namespace engine {

// Reads picture files and makes textures of them, on threads of its own: no frame waits for one.
class Loader {
public:
    struct Loaded {
        const Pixels* pixels = nullptr;
        std::unique_ptr<Surface::Texture> texture;  // none: the surface must make it on the thread that draws
        Bitmap bitmap;                              // of which to make it
        std::string fault;                          // why there is neither
    };
    explicit Loader(Surface& surface);
    ~Loader();

    using Read = std::function<std::string()>;  // what is in the file; throws when it can't
    void Ask(const Pixels& pixels, Read read);
    bool Take(Loaded& loaded);  // false: none is ready
    void Wait();                // until all are

private:
    void Work();
    Loaded Load(const Pixels& pixels, const Read& read) const;

    Surface& mSurface;
    std::mutex mMutex;
    std::condition_variable mChanged;
    std::deque<std::pair<const Pixels*, Read>> mAsked;
    std::deque<Loaded> mLoaded;
    int mWorking = 0;  // threads
    bool mEnds = false;
    std::vector<std::thread> mThreads;  // last: they use all of these
};

}  // namespace engine
