/** Positions of the grand quests' monuments, on both sides of the counter's entrance. */
export const MONUMENT_PLACES: Readonly<Record<string, readonly [x: number, z: number]>> = Object.freeze({
  exhibition: [-3, 3.25],
  observatory: [3, 3.25],
});
