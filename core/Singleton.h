#pragma once

namespace VX {

// The one instance of a plain class, made on first use. It is never freed: whatever ends with the program
// may still call it.
template <class T>
class Singleton {
public:
    static T& Instance() {
        static T* const instance = new T;
        return *instance;
    }
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

protected:
    Singleton() = default;
};

}  // namespace VX
