// Blocks the browser's own menus, keyboard shortcuts and developer tools.

/** Shortcuts for editing and for the text size. */
const KEPT = /^([acvxyz+=\-0]|Arrow\w+|Home|End|Insert|Delete|Backspace|Enter)$/i;
const KEPT_WITH_SHIFT = /^([vz+]|Arrow\w+|Home|End|Insert|Delete|Backspace|Enter)$/i;
/** Shortcuts on macOS for closing, hiding and quitting a program. */
const KEPT_ON_MAC = /^[hmqw]$/;

export function isBrowserKey({ key, ctrlKey, metaKey, shiftKey, altKey }: KeyboardEvent): boolean {
  // AltGr is reported as Control and Alt, and types characters.
  if (altKey || (metaKey && !shiftKey && KEPT_ON_MAC.test(key))) return false;
  const isCommand = (ctrlKey || metaKey) && !(shiftKey ? KEPT_WITH_SHIFT : KEPT).test(key);
  const isTaskManager = shiftKey && key === "Escape";
  return isCommand || isTaskManager || /^F\d+$/.test(key);
}

addEventListener("keydown", (event) => isBrowserKey(event) && event.preventDefault(), true);

addEventListener("contextmenu", (event) => {
  const isField = event.composedPath().some((node) => node instanceof HTMLElement && node.matches("input, textarea"));
  if (!isField) event.preventDefault();
});
