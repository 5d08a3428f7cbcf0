/*
 * Checks the numbering of texts and the holder that shares loaded resources and instances among
 * users. Requests are answered through callbacks, so the tests let time run before they look at
 * the outcome. A resource can be dropped only when its count of users is down to zero, and
 * returned instances wait to be handed out again.
 */
#include "core/ResourcesHolder.h"

#include "core/HashString.h"
#include "tests/World.h"

using engine::Node, engine::ObjectTemplate, VX::HashString, VX::ResourcesHolder;

namespace {

TEST(HashStringTest, EachTextKeepsItsNumber) {
    const int abc = HashString::ComputeHash("abc");
    // The bits from 20 up are the slot of the text, and the lower ones tell apart the texts of one
    // slot. That is why "bac", which falls into the same slot as "abc", gets the next number.
    EXPECT_EQ(abc >> 20, 231);
    // The text is built at run time to show that the content counts and not the address.
    EXPECT_EQ(HashString::ComputeHash(std::string("ab") + "c"), abc);
    EXPECT_EQ(HashString::ComputeHash("bac"), abc + 1);  // of one slot
    for (const char* text : {"", "abc", "bac", "Prefabs/ScreenRoots", "Prefabs/ScreenRoot"})
        EXPECT_EQ(HashString::GetString(HashString::ComputeHash(text)), text);
    EXPECT_EQ(HashString::ComputeHash({}), -1);
    // None of these numbers was handed out: 5, for instance, would be the sixth place of slot 0.
    for (int none : {-1, 5, abc + 9, 600 << 20}) EXPECT_FALSE(HashString::GetString(none));
}

struct ActRewardCell : engine::Component {  // which the layout wants, from a layer above
    using Component::Component;
};
COMPONENT(ActRewardCell);

class ResourcesHolderTest : public World {
protected:
    void Get() {
        holder.GetResources<ObjectTemplate>(kPath, {holder, [this](auto loaded) {
                                                        resource = loaded;
                                                        ++answers;
                                                    }});
    }
    // Lets the load finish before returning, since the callback writes to a local variable. The
    // result is null if no instance came.
    Node* Instance(std::optional<ResourcesHolder::Place> place = {}) {
        Node* made = nullptr;
        holder.GetInstance(kPath, {holder, [&](Node* node) { made = node; }}, true, place);
        Run(0.1);
        return made;
    }
    static constexpr const char* kPath = "Prefabs/ActRewardCell";
    ResourcesHolder holder;
    std::shared_ptr<const ObjectTemplate> resource;
    int answers = 0;
};

TEST_F(ResourcesHolderTest, UsersAreCounted) {
    Get(), Get();
    // While the load is on its way there is no count yet, which reads as -1.
    EXPECT_EQ(holder.GetRefCount(kPath), -1);
    Run(0.1);
    EXPECT_EQ(answers, 2);
    Get();
    EXPECT_EQ(answers, 3) << "it is there already";
    // Three requests made three users. As long as one is left ReleaseUnused refuses, and the
    // release after the third finds nothing to give back.
    for (int users : {3, 2, 1}) {
        EXPECT_EQ(holder.GetRefCount(resource), users);
        EXPECT_FALSE(holder.ReleaseUnused());
        EXPECT_TRUE(holder.ReleaseResources(resource));
    }
    EXPECT_TRUE(holder.ReleaseUnused());
    EXPECT_FALSE(holder.ReleaseResources(resource));

    holder.GetResources<ObjectTemplate>("Prefabs/Nothing", {holder, [this](auto loaded) { resource = loaded; }});
    Run(0.1);
    // The pointer still held the earlier resource, so its being empty proves that the callback
    // came and brought null.
    EXPECT_FALSE(resource);
}

TEST_F(ResourcesHolderTest, AnInstanceIsHandedOutAgain) {
    Node* first = Instance();
    ASSERT_TRUE(first);
    EXPECT_TRUE(holder.ReleaseInstance(*first));
    // An instance that is already back can't be given back twice.
    EXPECT_FALSE(holder.ReleaseInstance(*first));
    EXPECT_FALSE(first->ActiveInTree());
    // The waiting node is used again, switched on and moved to the given place.
    EXPECT_EQ(Instance({{{1, 2, 0}, {}}}), first);
    EXPECT_TRUE(first->ActiveInTree());
    EXPECT_EQ(first->transform.Position().y, 2);
    EXPECT_NE(Instance(), first);
    // The holder did not make this node and so doesn't take it.
    EXPECT_FALSE(holder.ReleaseInstance(*canvas));

    // This reference turns false when the node is destroyed. ReleaseUnused destroys the idle
    // instance even though it can't drop the resource itself.
    const engine::Ref<Node> gone = first;
    holder.ReleaseInstance(*first);
    EXPECT_FALSE(holder.ReleaseUnused());  // the second one is in use
    EXPECT_FALSE(gone);
    EXPECT_EQ(holder.GetRefCount(kPath), 1);
}

}  // namespace
