/*
 * Checks how ViewUtil finds, adds and removes things in a small tree: a window with a left and a
 * right side, each holding an icon of the same name. The equal names show which one a search
 * prefers and where it stops.
 */
#include "api/ViewUtil.h"

namespace {

class Mark : public Component {};

struct api_lookup : testing::Test {
  SceneObject* Make(const char* name, SceneObject* parent = nullptr) { return SceneObject::Create(name, parent); }
  TestLoop loop;
  // Members are made in the order they are declared, so each parent has to stand before its
  // children.
  SceneObject* window = Make("Window");
  SceneObject* left = Make("Left", window);
  SceneObject* leftIcon = Make("#Icon", left);
  SceneObject* right = Make("Right", window);
  SceneObject* rightIcon = Make("#Icon", right);
};

}  // namespace

TEST_F(api_lookup, NamesAndPathsLeadToObjects) {
  EXPECT_EQ(ViewUtil::GetChild(window), window);
  EXPECT_EQ(ViewUtil::GetChild(window, "Right/#Icon"), rightIcon);
  // GetChild follows the path from the object itself and doesn't search deeper, while FindChild
  // does.
  EXPECT_EQ(ViewUtil::GetChild(window, "#Icon"), nullptr);
  EXPECT_EQ(ViewUtil::FindChild(window, ""), nullptr);
  // Both icons match, and the one on the left side, made first, wins.
  EXPECT_EQ(ViewUtil::FindChild(window, "#Icon"), leftIcon);
  EXPECT_EQ(ViewUtil::FindChild(window, "Right/#Icon"), rightIcon);
  // The path may begin above the object where the search starts, but all its names must exist, as
  // the next case shows.
  EXPECT_EQ(ViewUtil::FindChild(right, "Window/Right/#Icon"), rightIcon);
  EXPECT_EQ(ViewUtil::FindChild(right, "Top/Window/Right/#Icon"), nullptr);
  EXPECT_EQ(ViewUtil::FindChild(window, "Window"), nullptr);
  // Only with the flag does the object itself count as a match.
  EXPECT_EQ(ViewUtil::FindChild(window, "Window", true), window);
  EXPECT_EQ(ViewUtil::FindReference(window, ""), window);
  EXPECT_EQ(ViewUtil::FindReference(Ref<SceneObject>(), "#Icon"), nullptr);
}

TEST_F(api_lookup, ComponentsAreFoundOrAdded) {
  auto* mark = rightIcon->Add<Mark>();
  EXPECT_EQ(ViewUtil::FindReference<Mark>(window, "#Icon"), mark);
  EXPECT_EQ(ViewUtil::FindReference<Mark>(left, "#Icon"), nullptr);
  auto* added = ViewUtil::FindReference<Mark>(left, "#Icon", true);
  EXPECT_EQ(leftIcon->Get<Mark>(), added);
  // A component is added only to an object that was found; no object is made for it.
  EXPECT_EQ(ViewUtil::FindReference<Mark>(window, "#Other", true), nullptr);
  EXPECT_EQ(ViewUtil::GetComponentInParentIgnoreSelf<Mark>(mark), nullptr);
  EXPECT_EQ(ViewUtil::GetComponentsInChildrenIgnoreSelf<Mark>(mark).size(), 0u);
  // One mark was added directly, the other by the lookup on the left.
  EXPECT_EQ(ViewUtil::GetComponentsInChildrenIgnoreSelf<Mark>(window).size(), 2u);
}

TEST_F(api_lookup, ContainersAreEmptied) {
  ViewUtil::RemoveAllChildren(window, "Left");
  // The icon is only detached and can still be read, unlike those destroyed below.
  EXPECT_EQ(leftIcon->parent(), nullptr);
  Ref<SceneObject> gone = rightIcon;
  ViewUtil::DestroyAllChildren(window);
  EXPECT_TRUE(window->children().empty());
  // A Ref becomes empty when its object is destroyed, where a plain pointer would dangle.
  EXPECT_FALSE(gone);
  EXPECT_EQ(ViewUtil::CreateExceptionMessage(nullptr, "#Icon"), "Object:null\nName:#Icon");
  // An empty description still gets its line; one that isn't passed gets none.
  EXPECT_EQ(ViewUtil::CreateExceptionMessage(window, "#Icon", ""), "Object:Window\nName:#Icon\nDesc:");
}
