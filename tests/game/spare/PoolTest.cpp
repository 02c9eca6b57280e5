#include "game/spare/ObjectPool.h"
#include "game/spare/ObjectPoolManager.h"
#include "game/spare/SimpleSceneNodePool.h"

#include "engine/ui/Template.h"
#include "tests/Fixture.h"

namespace {

struct PoolTest : Fixture {
    PoolTest() { Templates::Instance().Add("UI/Cell", R"(<node name="Cell"><node name="Icon"/></node>)"); }
    ObjectPoolManager& pools = ObjectPoolManager::Instance();
    Node& list = Scene::Instance().Make("List");
};

}  // namespace

TEST_F(PoolTest, ReturnedCopiesAreReused) {
    pools.CreatePool("UI/Cell", 2);
    Node* first = pools.Spawn("UI/Cell", &list, {3, 4});
    Node* second = pools.Spawn("UI/Cell", &list);
    EXPECT_EQ(first->Local(), (Vec2{3, 4}));
    EXPECT_TRUE(first->ActiveInTree());
    EXPECT_EQ(pools.CountPooled("UI/Cell"), 0);
    Ref<Node> third = pools.Spawn("UI/Cell", &list);   // more than the pool had
    EXPECT_EQ(list.ChildCount(), 3);

    pools.Recycle(second);
    pools.Recycle(second);   // no longer lent out, so it is destroyed
    pools.Recycle(first);
    EXPECT_FALSE(first->ActiveInTree());
    EXPECT_EQ(pools.Spawn("UI/Cell", &list), first);

    pools.RecycleAll("UI/Cell");
    third->Destroy();
    EXPECT_EQ(pools.CountPooled("UI/Cell"), 1);
    EXPECT_EQ(pools.Spawn("UI/Cell", &list), first);
}

TEST_F(PoolTest, ASceneCanBringFilledPools) {
    pools.Destroy();
    Templates::Instance().Add("Pools", R"(<node><ObjectPoolManager/><StartupPool path="UI/Cell" size="3"/></node>)");
    Templates::Instance().Make("Pools");
    EXPECT_EQ(ObjectPoolManager::Instance().CountPooled("UI/Cell"), 3);
}

TEST_F(PoolTest, ANodeFromNoPoolIsDestroyed) {
    Ref<Node> node = pools.Spawn("UI/Cell", &list);
    pools.Recycle(node);
    EXPECT_FALSE(node);
    pools.Recycle(node);
    EXPECT_EQ(list.ChildCount(), 0);
}

TEST_F(PoolTest, ASimplePoolKeepsALimitedNumber) {
    SimpleSceneNodePool pool(list);
    pool.SetCapacity("UI/Cell", 1, 2);
    Ref<Node> a = pool.Create("UI/Cell"), b = pool.Create("UI/Cell");
    pool.Create("UI/Cell");
    EXPECT_FALSE(pool.Release(a));
    EXPECT_FALSE(pool.Release(a));   // already free, and stays so
    EXPECT_TRUE(pool.Release(b));
    EXPECT_FALSE(b);
    EXPECT_EQ(&pool.Create("UI/Cell"), a.Get());

    pool.Release(a);
    a->Destroy();
    Ref<Node> fresh = pool.Create("UI/Cell");
    EXPECT_TRUE(fresh->Find("Icon"));

    pool.ClearAll();
    EXPECT_TRUE(fresh);              // still in use, but no longer the pool's
    EXPECT_TRUE(pool.Release(fresh));
    EXPECT_TRUE(pool.Release(nullptr));
}

TEST_F(PoolTest, ObjectsAreReusedAsTheyWereLeft) {
    ObjectPool<int>& numbers = ObjectPool<int>::Instance();
    for (int number = 1; number <= 5; ++number) numbers.Free(std::make_unique<int>(number));
    ObjectPools::Instance().Shrink();
    EXPECT_EQ(*numbers.Alloc(), 2);
    ObjectPools::Instance().Shrink();
    EXPECT_EQ(*numbers.Alloc(), 0) << "a new object";
}
