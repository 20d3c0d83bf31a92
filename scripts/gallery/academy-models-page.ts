// Draws every 3D model of the academy from four sides, three models per row. Runs in the page.
import {
  ACESFilmicToneMapping,
  Color,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  Scene,
  WebGLRenderer,
} from "three";
import { createApprentice } from "../../app/academy/models/apprentice.ts";
import { createMarketRoom } from "../../app/academy/models/counter/market-room.ts";
import { ASSEMBLIES } from "../../app/academy/models/exhibits/assemblies.ts";
import { CHAPTERS } from "../../app/academy/models/exhibits/chapters.ts";
import { THEORIES } from "../../app/academy/models/exhibits/theories.ts";
import { createFurniture, createPlaceholder } from "../../app/academy/models/furniture.ts";
import { SPECIALTIES } from "../../app/academy/models/palettes.ts";
import { createRoom } from "../../app/academy/models/room.ts";
import { marketSettings } from "../../app/academy/models/settings.ts";
import { createCamera, cutWalls, placeCamera } from "../../app/academy/scene/camera.ts";
import { createLights } from "../../app/academy/scene/lights.ts";
import { stories } from "../../app/rules/academy/journey/journey-catalogues.ts";
import type { GuildIdentity } from "../../app/rules/academy/school/guild-identity.ts";

/**
 * The three models of a row share one scale, so their sizes can be compared.
 */
interface Row {
  /** The visible height, and the height of its centre. */
  span: number;
  /**
   * At 0.7 the camera stays where placeCamera puts it; other values shift it up or down by the
   * difference.
   */
  middle: number;
  models: Object3D[];
}

/**
 * Quarter turns of the camera, which also number the four cells of a model from left to right.
 */
const SIDES = [0, 1, 2, 3];
const SIZE = 160;
/**
 * This list and the next are read with index % 4, like the specialties, so apprentice 5 gets the
 * starglass and the duty "prep".
 */
const EARNED = ["pouch", "starglass", "ruler", "toolbelt"];
const DUTIES = ["", "prep", "craft", "presentation"];

/**
 * Later keys win: a call with only a floor keeps the default wall and board, and teacherDesk 0.
 */
const classroom = (styles: object) => ({
  ...{ format: 1, wall: "default", floor: "default", board: "default", teacherDesk: 0 },
  ...styles,
});

const furniture = (models: Object3D[], middle = 1.05): Row => ({ span: 3.2, middle, models });
/**
 * Takes three consecutive indices, so the calls with 0, 3 and 6 show apprentices 0 to 8 without
 * repeats.
 */
const apprentices = (first: number): Row => ({
  span: 1.7,
  middle: 0.65,
  models: [first, first + 1, first + 2].map(
    (index) =>
      createApprentice({
        ...{ index, specialty: SPECIALTIES[index % 4]!, mentorRank: 2, staffRole: DUTIES[index % 4]! },
        earnedAccessory: { kind: EARNED[index % 4]!, tier: 2 },
      }).group,
  ),
});

/** Everything that a room can contain at this rank. */
const earned = (rank: number) => ({
  ...{ theories: THEORIES.map((id) => ({ id, rank })), assemblies: ASSEMBLIES.map((id) => ({ id, rank })) },
  research: Object.fromEntries(SPECIALTIES.map((id) => [id, 3 * rank])),
  ...{ workshopChapters: CHAPTERS, cosmetics: { decor: rank > 1 ? "starlamp" : "fern" } },
  guildIdentity: { emblem: ["star", "book", "compass", "tree", "gear", "moon"][rank]!, color: "coral" },
  storyCreations: stories().map(({ id, choices }, i) => ({ ...choices[(i + rank) % 2]!.creation, apprenticeId: id })),
});

const counter = (market: object, guildIdentity: GuildIdentity, monuments: readonly string[] = []) =>
  createMarketRoom({
    ...{ market: marketSettings(market), guildIdentity },
    monuments: monuments.map((id) => {
      // An id needs exactly one hyphen: "exhibition-garden" gives the quest "exhibition" and the
      // choice "garden", and anything after a second hyphen would be dropped.
      const [questId, choice] = id.split("-") as [string, string];
      return { id, questId, choice };
    }),
  });

/**
 * From top to bottom. A new row makes the canvas taller, but a fourth model in a row would fall
 * outside its width of three models.
 */
const rows: Row[] = [
  ...["desks", "board", "library", "decor"].map((id, i) =>
    furniture([1, 2, 3].map((level) => createFurniture(id, level, { specialty: SPECIALTIES[i]! }))),
  ),
  furniture(
    ["green", "blue", "white"].map((board, i) =>
      createFurniture("board", i + 1, { classroom: classroom({ board, teacherDesk: i + 1 }) }),
    ),
  ),
  furniture(["desks", "library", "decor"].map(createPlaceholder), 0.1),
  ...[0, 3, 6].map(apprentices),
  {
    span: 12,
    middle: 1.4,
    models: [
      createRoom({ specialty: "potions" }),
      createRoom({ theme: "dark", ambience: "dawn", classroom: classroom({ floor: "parquet" }) }),
      createRoom({ ambience: "astral", classroom: classroom({ floor: "stone", wall: "sage" }) }),
    ],
  },
  { span: 12, middle: 1.6, models: [1, 2, 3].map((rank) => createRoom(earned(rank))) },
  {
    span: 12,
    middle: 1.6,
    models: [
      counter({}, { emblem: "star", color: "gold" }),
      counter({ level: 1, monumentLevel: 1, stock: { compass: 1, clock: 2 } }, { emblem: "book", color: "coral" }, [
        "exhibition-garden",
        "observatory-wonder",
      ]),
      counter(
        { level: 3, monumentLevel: 2, stock: { compass: 3, prism: 3, bridge: 3, clock: 3 } },
        { emblem: "moon", color: "blue" },
        ["exhibition-stars", "observatory-precision"],
      ),
    ],
  },
];

/**
 * Without preserveDrawingBuffer, the browser may discard the drawing once it has been shown, and a
 * later capture could be blank.
 */
const renderer = new WebGLRenderer({ antialias: true, preserveDrawingBuffer: true });
renderer.setSize(3 * SIDES.length * SIZE, rows.length * SIZE);
renderer.autoClear = false;
renderer.shadowMap.enabled = true;
renderer.toneMapping = ACESFilmicToneMapping;
renderer.toneMappingExposure = 1.15;
// Clearing obeys the scissor rectangle, not the viewport. Without this test, each cell would wipe
// out those drawn before it.
renderer.setScissorTest(true);
document.body.append(renderer.domElement);

const ground = new Mesh(new PlaneGeometry(30, 30).rotateX(-Math.PI / 2), new MeshStandardMaterial({ color: 0xc59967 }));
ground.receiveShadow = true;
const scene = new Scene();
// A background colour makes three.js clear at every render even though autoClear is off, so each
// cell starts afresh.
scene.background = new Color(0x8a7a62);
scene.add(ground, ...createLights(true, false));

// Ground and lights are shared, so each model is in the scene only while its own four cells are
// drawn.
rows.forEach(({ span, middle, models }, row) => {
  models.forEach((model, column) => {
    scene.add(model);
    // Set for every model, because the previous one may have left the shared ground lowered.
    ground.position.y = model.userData.wallGroups ? -0.5 : 0;
    for (const quarter of SIDES) {
      const camera = createCamera();
      const half = span / 2;
      // As wide as it is high, like the cell, so nothing is distorted. A span of 12 reaches from
      // -6 to 6.
      Object.assign(camera, { left: -half, right: half, top: half, bottom: -half });
      placeCamera(camera, { quarter, zoom: 1 });
      cutWalls(camera, model.userData.wallGroups ?? []);
      // Only the position changes after the camera has been aimed, so the view slides without
      // tilting. A middle of 1.6 raises it by 0.9.
      camera.position.y += middle - 0.7;
      // WebGL counts y from the bottom, hence the reversed row: of 12 rows, the first starts at 11
      // × 160 = 1760. The second model's third side starts at x = (4 + 2) × 160 = 960. The 2
      // pixels left over separate the cells.
      const cell = [
        (SIDES.length * column + quarter) * SIZE,
        (rows.length - 1 - row) * SIZE,
        SIZE - 2,
        SIZE - 2,
      ] as const;
      renderer.setViewport(...cell);
      renderer.setScissor(...cell);
      renderer.render(scene, camera);
    }
    // Otherwise this model would also appear in the cells of the next ones.
    model.removeFromParent();
  });
});
