#include "field/SceneManager.h"

#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "battleroyale/SelectableObjectManager.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/FieldObjectManager.h"
#include "field/FieldPlayerManager.h"
#include "field/MobDropManager.h"
#include "field/MobManager.h"
#include "field/NPCManager.h"
#include "field/OPCManager.h"
#include "field/ObjectManager.h"
#include "hud/PortalManager.h"
#include "hud/TweenMessageManager.h"
#include "progress/AchievementManager.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"
#include "resources/UISoundManager.h"
#include "social/FriendManager.h"
#include "social/PartyManager.h"
#include "tutorial/TutorialManager.h"

void SceneManager::OnCreated() {
  object().SurviveScenes();
  inst = this;
  fieldPlayerManager = object().Add<FieldPlayerManager>();
  mobManager = object().Add<MobManager>();
  opcManager = object().Add<OPCManager>();
  npcManager = object().Add<NPCManager>();
  effectManager = EffectManager::instance();
  effectManager->object().parent(&object());
  portalManager = object().Add<PortalManager>();
  soundManager = SoundManager::instance();
  netManager = object().Add<NetManager>();
  objectManager = object().Add<ObjectManager>();
  serverTimeManager = object().Add<ServerTimeManager>();
  uiSoundManager = object().Add<UISoundManager>();
  fieldObjectManager = std::make_shared<FieldObjectManager>();
  mobDropManager = object().Add<MobDropManager>();
  battleRoyalObjectManager = object().Add<PvPvEBattleRoyalObjectManager>();
  selectableObjectManager = object().Add<SelectableObjectManager>();
  tweenMessageManager = object().Add<TweenMessageManager>();
  tutorialManager = object().Add<TutorialManager>();
  achievementManager = object().Add<AchievementManager>();
  friendManager = object().Add<FriendManager>();
  object().Add<PartyManager>();
  selectableObjectManager->onAction.Add(this, [](ISelectableObject* chosen) {
    mobDropManager->OnAction(chosen);
    battleRoyalObjectManager->OnAction(chosen);
  });
}

void SceneManager::currentField(const FieldElement* value) {
  field = value;
  fieldStatus = value ? gr().fieldStatusData.Find(value->field_no) : nullptr;
  onCurrentFieldChanged(value);
}

void SceneManager::Reset() {
  fieldPlayerManager->Reset();
  npcManager->Reset();
  effectManager->Reset();
  portalManager->Reset();
  objectManager->Reset();
  currentField(nullptr);
  bgm_name.clear();
  ambient_sound.clear();
  serverTimeManager->Reset();
  soundManager->ResetSeCache();
  mobDropManager->Reset();
  battleRoyalObjectManager->Reset(false);
  tweenMessageManager->Reset(false);
  achievementManager->Reset();
  GameSystem::inst->Reset();
  NotBuilt("freeing what the field had loaded");
}
