// What the page runs on, read once.
const browser = globalThis.navigator?.userAgent ?? "";

/** Phones and tablets: answers are typed on a keypad of our own. */
export const IS_MOBILE_APP = /Android|iPhone|iPad/i.test(browser);
export const IS_IOS = /iPhone|iPad|iPod/i.test(browser);
