#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

class OverheadPanelRoot;

/// A small plate that floats over a thing of the field. Its root moves it, and destroys it with what it belongs to.
class OverheadPanelAbstract : public Component {
 public:
  virtual bool existOwner() const = 0;
  virtual bool dispEnable() const = 0;
  virtual bool culled() const { return false; }  ///< asked only while its place is on the screen
  virtual float alpha() const { return 1; }
  virtual Vector3 position3D() const = 0;
  virtual float air() const { return 0; }  ///< between that place and what is drawn, on which a name then stands
  virtual bool lerpPosition() const { return false; }   ///< glides to its place
  virtual bool matters() const { return false; }        ///< others make room for it in a crowd
  virtual bool rises() const { return true; }           ///< over other names; else it goes when there is no room
  virtual bool waitsForPeace() const { return false; }  ///< not shown while the player fights somebody near
  virtual void Update_EveryFrame() {}
  virtual void Update_1sec() {}

 protected:
  /// A wall stands between the place and the camera.
  bool IsBehindWall() const;
};
