/*
 * Checks a pool that makes copies of an object, hands them out and takes them back for reuse. Coin
 * counts in shared counters how often it is fetched, recycled and destroyed, and the fixture sets
 * them to 0 for each test. The pool itself is static, so the fixture empties it at its end to keep
 * nodes of one test out of the next.
 */
#include "core/ObjectPoolManager.h"

#include "core/PoolObject.h"
#include "core/ResourceManager.h"
#include "tests/World.h"

using engine::Node, VX::ObjectPoolManager;

namespace {

int fetched, recycled, destroyed;
class Coin : public VX::PoolObject {
public:
    using PoolObject::PoolObject;
    void OnFetch() override {
        // Only the first fetch of a test fails; the pool has to log that and hand the object out
        // all the same.
        if (++fetched == 1) throw std::runtime_error("no coin");
    }
    void OnRecycle() override { ++recycled; }
    void OnObjectDestroy() override { ++destroyed; }
};
WIDGET(Coin);

class ObjectPoolManagerTest : public World {
protected:
    ObjectPoolManagerTest() {
        fetched = recycled = destroyed = 0;
        // Keeps errors alone, so that other log lines can't upset the exact comparisons below.
        engine::Log::sink = [this](auto level, auto& text) {
            if (level == engine::Log::kError) errors += text + "\n";
        };
    }
    ~ObjectPoolManagerTest() override { ObjectPoolManager::CleanPool(); }
    Node* Get() {
        ObjectPoolManager::GetPooledObjectAsync(*coin, canvas, take);
        // Works because the callback runs before the call above returns, the object being given
        // and not loaded. The exchange empties got, so a later call that delivers nothing gives
        // null and not the previous node.
        return std::exchange(got, nullptr);
    }
    Node* coin = &Make("\"Coin\"", "Coin");
    Node* got = nullptr;
    engine::Callback<Node*> take{engine::Process(), [this](Node* node) { got = node; }};
    std::string errors;
};

}  // namespace

TEST_F(ObjectPoolManagerTest, WhatWasReturnedIsHandedOutAgain) {
    Node* first = Get();
    EXPECT_EQ(errors, "GetNewObject Error! details->no coin<-\n");
    // The first one is still in use, so the pool has to make another.
    EXPECT_NE(Get(), first);
    ObjectPoolManager::RecycleToPool(*first);
    EXPECT_FALSE(first->ActiveInTree());
    EXPECT_EQ(Get(), first);
    EXPECT_TRUE(first->ActiveInTree());
    EXPECT_EQ(fetched, 3);
    EXPECT_EQ(recycled, 1);

    ObjectPoolManager::RecycleToPool(*first);
    // Destroyed while it lies in the pool: the pool must notice this and not hand out the dead
    // node.
    first->Destroy();
    Run(0.1);
    EXPECT_TRUE(Get()->Alive());  // a new one
}

TEST_F(ObjectPoolManagerTest, AnObjectComesBackOnceAndGoesWithThePool) {
    Node* first = Get();
    errors.clear();
    ObjectPoolManager::RecycleToPool(*first, false);
    // With false the returned node is moved far away.
    EXPECT_EQ(first->transform.Position(), engine::Vector3(9000, 9000, 9000));
    EXPECT_EQ(errors, "");
    ObjectPoolManager::RecycleToPool(*first);
    EXPECT_EQ(errors, "Coin was returned twice\n");
    // The second return was refused with an error, so OnRecycle didn't run again.
    EXPECT_EQ(recycled, 1);
    errors.clear();
    // The original was never handed out by the pool, so it can't be returned to it.
    ObjectPoolManager::RecycleToPool(*coin);
    EXPECT_EQ(errors, "creat pool non-existent !details->Coin<- ..It can't be recycled \n");

    EXPECT_TRUE(ObjectPoolManager::IsExist("Coin"));
    ObjectPoolManager::CleanPoolByName("Coin");
    EXPECT_EQ(destroyed, 2);
    EXPECT_FALSE(ObjectPoolManager::IsExist("Coin"));
    ObjectPoolManager::DestroyPooledObject(*Get());
    EXPECT_EQ(destroyed, 3);
    // The last Get made the pool anew with a single object, and the pool ends with it.
    EXPECT_FALSE(ObjectPoolManager::IsExist("Coin"));
}

TEST_F(ObjectPoolManagerTest, ANewObjectIsLoadedByItsName) {
    using VX::ResourceManager;
    ResourceManager::Initialize();
    VX::ResourcesConfigManager::InitializeAsync(nullptr);
    Run(0.1);
    // The template is put into the cache under the path its name resolves to, so nothing has to be
    // read from disk. The configuration must be ready by now, as the path comes from it.
    const auto path = VX::ResourcesConfigManager::GetLoadPath(ResourceManager::LoadType(), "RewardItem");
    ResourceManager::GetLoadAssetsController()->GetLoadAssets()[path] = std::make_shared<VX::AssetsData>(
        path, std::make_shared<const engine::ObjectTemplate>("RewardItem", "\"Coin\""));

    ObjectPoolManager::GetPooledObjectAsync("RewardItem", nullptr, take);
    ASSERT_TRUE(got);
    // Without a parent the object goes to the root of the scene.
    EXPECT_EQ(got->Parent(), &engine::Scene::Root());
    EXPECT_TRUE(ObjectPoolManager::GetCreatePool().contains("RewardItem"));

    got = nullptr;
    ObjectPoolManager::GetPooledObjectAsync("no such asset", canvas, take);
    Run(0.1);
    // For an unknown name no node is delivered, and the error is the only sign.
    EXPECT_FALSE(got);
    EXPECT_NE(errors.find("no asset for the pool: no such asset"), errors.npos);
    // Takes the planted asset out of the shared cache again.
    ResourceManager::ClearCaches();
}
