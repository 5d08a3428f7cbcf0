#pragma once
#include <map>

namespace VX {

struct FunctionType {
    enum { ChallengeTower = 1001, Card, Tech, Carnival, GlobalGift };
};

// Which features are open: CfgFunctionOpen gives each the player's level that opens it.
class FunctionOpenManager {
public:
    static void Init();
    static void Refresh();  // after an upgrade: looks at the first closed feature only
    static bool IsOpen(int id);

private:
    static inline std::map<int, bool> funcDic;
};

}  // namespace VX
