#pragma once
#include <string>

namespace platform {

// Stands in for the downloader of the big file that the app stores deliver beside a package. Its answers go
// to a node by name. The setting "expansionFile" says what there is: none, present or missing.
struct ExpansionFile {
    static bool Available();
    static std::string Folder();                               // empty without external storage
    static std::string MainPath();                             // empty while the file is missing
    static std::string PatchPath() { return {}; }              // there never is one
    static void Fetch(const std::string& node);                // onObbDownloadProgress …, onObbDownloadComplete
    static void StartActivityChange(const std::string& node);  // onActivityChangeOver
    static void OnApplicationFocus(bool) {}                    // which only real ones need, for their own screens
};

}  // namespace platform
