// Keeps the browser's own menus, keys and developer tools away from the players.

/** Editing, and the size of the text. */
const KEPT = /^([acvxyz+=\-0]|Arrow\w+|Home|End|Insert|Delete|Backspace|Enter)$/i;
const KEPT_WITH_SHIFT = /^([vz+]|Arrow\w+|Home|End|Insert|Delete|Backspace|Enter)$/i;
/** Closing, hiding and ending a program on macOS. */
const KEPT_ON_MAC = /^[hmqw]$/;

addEventListener(
  "keydown",
  (event) => {
    const { key, ctrlKey, metaKey, shiftKey, altKey } = event;
    const isCommand = (ctrlKey || metaKey) && !(shiftKey ? KEPT_WITH_SHIFT : KEPT).test(key);
    if (metaKey && !shiftKey && KEPT_ON_MAC.test(key)) return;
    // AltGr counts as Control and Alt, and writes characters.
    if (!altKey && (isCommand || /^F\d+$/.test(key))) event.preventDefault();
  },
  true,
);

addEventListener("contextmenu", (event) => {
  const isField = event.composedPath().some((node) => node instanceof HTMLElement && node.matches("input, textarea"));
  if (!isField) event.preventDefault();
});
