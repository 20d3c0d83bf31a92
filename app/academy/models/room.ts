/*
 * Assembles the room from options that may be missing or invalid. Names are first resolved to
 * known settings, then each colour is taken from the most specific source that has one. Base,
 * floor and galleries go into one clay and become a single mesh. The side wall and the back wall
 * remain separate objects, and userData.wallGroups gives access to them.
 */
import { Group } from "three";
import { AcademyClassroom } from "../../rules/academy/classroom/classroom.ts";
import { guildColors } from "../../rules/academy/school/guild-identity.ts";
import { createClay } from "./clay.ts";
import { modelBase, modelFloor } from "./floor.ts";
import { type Earned, modelGalleries } from "./galleries.ts";
import { AMBIENCE_PALETTES, ambienceOf, COLORS, paletteOf } from "./palettes.ts";
import { cosmeticSettings, guildIdentitySettings } from "./settings.ts";
import { tint } from "./tint.ts";
import { createBackWall, createSideWall, type WallLook } from "./walls.ts";

/**
 * The decor is left out here because createRoom derives it from the cosmetics.
 */
interface RoomOptions extends Omit<Earned, "decor"> {
  specialty?: string;
  /** "dark"; any other value means the light theme. */
  theme?: string;
  ambience?: string;
  classroom?: unknown;
  guildIdentity?: unknown;
  cosmetics?: unknown;
}

export function createRoom(options: RoomOptions = {}): Group {
  const ambience = ambienceOf(options.ambience);
  // Undefined for the classic ambience, hence the optional access below.
  const colors = AMBIENCE_PALETTES[ambience];
  const classroom = AcademyClassroom.normalize(options.classroom);
  // Without an identity this must stay null: the settings function would fill in the first emblem
  // and colour.
  const identity = options.guildIdentity ? guildIdentitySettings(options.guildIdentity) : null;
  const dark = options.theme === "dark";
  const { cloth } = paletteOf(options.specialty);

  // The classroom's own wall colour comes before that of the ambience. If neither exists, the
  // value stays undefined and each wall takes its default for the theme.
  const wall = AcademyClassroom.wall(classroom.wall)?.hex ?? colors?.wall;
  // The banner prefers the guild's colour, then the ambience's accent, then the specialty's cloth.
  const guildColor = guildColors().find(({ id }) => id === identity?.color)?.hex;
  const look: Omit<WallLook, "wall"> = {
    glass: colors?.glass ?? (dark ? 0x7dabc2 : 0xa6d9e3),
    banner: guildColor ?? colors?.accent ?? cloth,
    identity,
    earned: options,
    dark,
  };
  // The walls differ slightly in shade, so the corner between them remains visible. A chosen
  // colour is tinted for the side wall only.
  const walls = [
    createSideWall({ ...look, wall: wall === undefined ? (dark ? 0xd6c6aa : 0xf0dfbd) : tint(wall, 0.015) }),
    createBackWall({ ...look, wall: wall ?? (dark ? 0xcdbd9f : COLORS.stone) }),
  ];

  const clay = createClay();
  modelBase(clay, cloth);
  const floor = AcademyClassroom.floor(classroom.floor)?.hex ?? colors?.floor ?? null;
  modelFloor(clay, classroom.floor, floor);

  // The checked decor comes after the spread, so it replaces any decor that the options carry
  // along.
  modelGalleries(clay, { ...options, decor: cosmeticSettings(options.cosmetics).decor });

  const room = new Group();
  room.name = "academy-room-model";
  room.add(clay.mesh(), ...walls);
  room.userData = { wallGroups: walls };
  return room;
}
