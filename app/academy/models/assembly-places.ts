/** Where on the front border each machine stands. */
export const ASSEMBLY_PLACES = Object.freeze({ orrery: -2.9, arithmometer: -1.5, harmonograph: 2.9 });
