/** The x position of each assembly on the front border of the room. */
export const ASSEMBLY_PLACES = Object.freeze({ orrery: -2.9, arithmometer: -1.5, harmonograph: 2.9 });
