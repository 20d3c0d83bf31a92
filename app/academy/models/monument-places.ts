/** Where at the counter the monument of each grand quest stands: on both sides of the entrance. */
export const MONUMENT_PLACES: Readonly<Record<string, readonly [x: number, z: number]>> = Object.freeze({
  exhibition: [-3, 3.25],
  observatory: [3, 3.25],
});
