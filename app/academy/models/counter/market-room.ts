// The room in which a school sells what its members invented.
import type { Group } from "three";
import { guildColors } from "../../../rules/academy/school/guild-identity.ts";
import { createClay } from "../clay.ts";
import { modelGrandQuest } from "../exhibits/grand-quests.ts";
import { BASE_THEORIES } from "../exhibits/theories.ts";
import { createRoom } from "../room.ts";
import { grandQuestSettings, guildIdentitySettings, marketSettings } from "../settings.ts";
import { tint } from "../tint.ts";
import { createPlanets, modelMonument } from "./monument.ts";
import { modelCarpet, modelOrnaments, modelStall } from "./stall.ts";
import { modelStand } from "./stands.ts";

export interface MarketRoomOptions {
  /** Its levels and its stock. */
  market?: unknown;
  guildIdentity?: unknown;
  grandQuests?: unknown;
  theme?: string;
}

const MONUMENT = [2.72, 0, -2.85] as const;
/** On both sides of the entrance, turned to whoever comes in. */
export const QUEST_PLACES: Readonly<Record<string, readonly [x: number, turn: number]>> = {
  exhibition: [-3, 0.35],
  observatory: [3, -0.35],
};

export function createMarketRoom(options: MarketRoomOptions = {}): Group {
  const { level, monumentLevel, stock } = marketSettings(options.market);
  const identity = guildIdentitySettings(options.guildIdentity);
  // As bright as the lamps are, cloth of the very colour would look pale.
  const color = tint(guildColors().find(({ id }) => id === identity.color)!.hex, -0.12);
  const look = { level, identity, color };

  const clay = createClay();
  modelCarpet(clay, look);
  modelStall(clay, look);
  for (const id of BASE_THEORIES) modelStand(clay, id, stock[id]!, level, color);
  modelOrnaments(clay, look);
  if (monumentLevel > 0) clay.within(MONUMENT, {}, () => modelMonument(clay, monumentLevel, color));
  for (const { id, questId } of grandQuestSettings(options.grandQuests)) {
    const [x, turn] = QUEST_PLACES[questId]!;
    clay.within([x, 0, 3.25], { turn: [0, turn, 0] }, () => modelGrandQuest(clay, id));
  }

  const room = createRoom({ specialty: "geometry", ambience: "dawn", theme: options.theme });
  room.name = "academy-market-room";
  room.add(clay.mesh());
  if (monumentLevel > 1) {
    const planets = createPlanets();
    planets.position.add({ x: MONUMENT[0], y: 0, z: MONUMENT[2] });
    room.add(planets);
  }
  return room;
}
