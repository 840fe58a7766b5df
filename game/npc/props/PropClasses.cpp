/*
 * Enters the prop classes in the registry it is given. PropHazard and PropLoad are left out, as
 * they serve here as bases of other props.
 */
#include "game/npc/props/PropClasses.h"

#include "engine/audio/AudioClip.h"
#include "engine/physics/Spline.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ClassRegistry.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBJC.h"
#include "game/npc/props/PropDC.h"
#include "game/npc/props/PropDoor.h"
#include "game/npc/props/PropDrop.h"
#include "game/npc/props/PropElectric.h"
#include "game/npc/props/PropGas.h"
#include "game/npc/props/PropGroup.h"
#include "game/npc/props/PropKZMB.h"
#include "game/npc/props/PropMHQ.h"
#include "game/npc/props/PropQYT.h"
#include "game/npc/props/PropXFS.h"
#include "game/npc/props/PushedCart.h"

// A new kind of prop must join one of these lists, or this call won't make it known to the
// registry.
void RegisterPropClasses(ClassRegistry& classes) {
  classes.Add<PropBomb, PropKZMB, PropMHQ, PropQYT, PropElectric, PropGas, PropDrop, PropDrop2, PropJZX>();
  classes.Add<PropAlert, PropBJC, PropXFS, PropDecorate, PropDC, PropDoor, PropGroup, PushedCart>();
}
