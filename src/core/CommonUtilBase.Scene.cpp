#include "core/CommonUtilBase.h"
#include "app/GameSystemBase.h"
#include "engine/Mesh.h"
#include "engine/Physics.h"
#include "engine/World.h"
#include "net/ConnectingDialogControl.h"

namespace {

template <class T>
void SwitchBelow(SceneObject* root, bool flag) {
  if (!root) return;
  for (T* component : root->GetAllBelow<T>(Inactive::Include)) {
    if (&component->object() != root) component->enabled(flag);
  }
}

}  // namespace

void CommonUtilBase::SetActiveRecursively(SceneObject* obj, bool enable) {
  obj->Walk([enable](SceneObject& object) {
    if (object.active() != enable) object.active(enable);
    return true;
  });
}

void CommonUtilBase::SetChildActiveRecursively(SceneObject* obj, bool enable) {
  for (SceneObject* child : std::vector(obj->children())) SetActiveRecursively(child, enable);
}

void CommonUtilBase::inactiveChildren(SceneObject* obj) {
  obj->Walk([](SceneObject& object) { return object.active(false), true; });
}

void CommonUtilBase::RenderChange(SceneObject* root, bool flag) { SwitchBelow<Renderer>(root, flag); }
void CommonUtilBase::ColliderChange(SceneObject* root, bool flag) { SwitchBelow<Collider>(root, flag); }

bool CommonUtilBase::HasLayer(const SceneObject* root, int32_t layer) {
  return std::ranges::any_of(
      root->children(), [layer](const SceneObject* child) { return child->layer == layer || HasLayer(child, layer); });
}

void CommonUtilBase::VisitScenes(const Function<bool(SceneObject&)>& visit) {
  for (SceneObject* root : World::roots) {
    if (!visit(*root)) return;
  }
}

Component* CommonUtilBase::TaskHost() {
  return GameSystemBase::base_inst ? GameSystemBase::base_inst.get() : FindSceneComponent<GameSystemBase>();
}

void CommonUtilBase::CreateConnectDialog(float wait) { ConnectingDialogControl::inst()->Create(wait); }
void CommonUtilBase::DeleteConnectDialog() { ConnectingDialogControl::inst()->Delete(); }
void CommonUtilBase::ResetConnectDialog() { ConnectingDialogControl::inst()->Reset(); }
bool CommonUtilBase::ExistConnectDialog() { return ConnectingDialogControl::inst()->exist(); }
