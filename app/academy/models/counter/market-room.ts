// The room of the school's counter, with the inventions in stock.
import type { Group } from "three";
import { type GuildIdentity, guildColors } from "../../../rules/academy/school/guild-identity.ts";
import { createClay } from "../clay.ts";
import { modelGrandQuest } from "../exhibits/grand-quests.ts";
import { BASE_THEORIES } from "../exhibits/theories.ts";
import { MONUMENT_PLACES } from "../monument-places.ts";
import { createRoom } from "../room.ts";
import { guildIdentitySettings, type MarketLook, type Monument } from "../settings.ts";
import { tint } from "../tint.ts";
import { createPlanets, modelMonument } from "./monument.ts";
import { modelCarpet, modelOrnaments, modelStall } from "./stall.ts";
import { modelStand } from "./stands.ts";

interface MarketRoomOptions {
  market: MarketLook;
  monuments: readonly Monument[];
  guildIdentity?: GuildIdentity | null;
  theme?: string;
}

/**
 * Both the tower in the clay and the separate planets group are placed from this point, so moving
 * it keeps them together.
 */
const MONUMENT = [2.72, 0, -2.85] as const;

export function createMarketRoom({ market, monuments, guildIdentity, theme }: MarketRoomOptions): Group {
  const { level, monumentLevel, stock } = market;
  // The identity may be null or absent, so the settings are resolved first. The resulting colour
  // id has to be in guildColors(), because the lookup below reads `hex` without a check.
  const identity = guildIdentitySettings(guildIdentity);
  // The lamps are bright, so the cloth needs a slightly darker colour than the school's own.
  const color = tint(guildColors().find(({ id }) => id === identity.color)!.hex, -0.12);
  const look = { level, identity, color };

  const clay = createClay();
  modelCarpet(clay, look);
  modelStall(clay, look);
  for (const id of BASE_THEORIES) modelStand(clay, id, stock[id]!, level, color);
  modelOrnaments(clay, look);
  // Level 0 leaves the corner empty.
  if (monumentLevel > 0) clay.within(MONUMENT, {}, () => modelMonument(clay, monumentLevel, color));
  for (const { id, questId } of monuments) {
    // `questId` selects the place and `id` selects the model, and both lookups expect a known key.
    const [x, z] = MONUMENT_PLACES[questId]!;
    // The monuments face the entrance.
    clay.within([x, 0, z], { turn: [0, x < 0 ? 0.35 : -0.35, 0] }, () => modelGrandQuest(clay, id));
  }

  const room = createRoom({ specialty: "geometry", ambience: "dawn", theme });
  room.name = "academy-market-room";
  room.add(clay.mesh());
  // This threshold has to match the one in modelMonument, which draws the sun from level 2. The
  // planets stay outside the clay mesh so that they can rotate on their own.
  if (monumentLevel > 1) {
    const planets = createPlanets();
    // Adding keeps the height that createPlanets has already set: (0, 2.22, 0) becomes (2.72,
    // 2.22, -2.85). Setting the position would drop the orbits to the floor.
    planets.position.add({ x: MONUMENT[0], y: 0, z: MONUMENT[2] });
    room.add(planets);
  }
  return room;
}
