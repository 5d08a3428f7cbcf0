#include "core/ObjectPoolManager.h"

#include "tests/World.h"

using engine::Node, VX::ObjectPoolManager;

namespace {

int fetched, recycled;
class Coin : public VX::PoolObject {
public:
    using PoolObject::PoolObject;
    void OnFetch() override { ++fetched; }
    void OnRecycle() override { ++recycled; }
};
WIDGET(Coin);

class ObjectPoolManagerTest : public World {
protected:
    Node* Get() {
        Node* got = nullptr;
        ObjectPoolManager::GetPooledObjectAsync(*coin, canvas, {engine::Process(), [&](Node* node) { got = node; }});
        return got;
    }
    Node* coin = &Make("\"Coin\"", "Coin");
};

}  // namespace

TEST_F(ObjectPoolManagerTest, WhatWasReturnedIsHandedOutAgain) {
    fetched = recycled = 0;
    Node* first = Get();
    EXPECT_NE(Get(), first);
    ObjectPoolManager::RecycleToPool(*first);
    ObjectPoolManager::RecycleToPool(*first);  // is logged, and nothing more
    EXPECT_FALSE(first->ActiveInTree());
    EXPECT_EQ(Get(), first);
    EXPECT_TRUE(first->ActiveInTree());
    EXPECT_EQ(fetched, 3);
    EXPECT_EQ(recycled, 1);

    ObjectPoolManager::RecycleToPool(*first);
    first->Destroy();
    Run(0.1);
    EXPECT_TRUE(Get()->Alive());  // a new one
    ObjectPoolManager::CleanPool();
}
