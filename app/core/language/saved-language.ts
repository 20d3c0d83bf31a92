import { page } from "../page.ts";
import { viewData } from "../record/storage.ts";

/**
 * A screen looks up hundreds of texts, and reading the record takes about as long as drawing one. So the setting is
 * read once a turn, and again after every save.
 */
let known: { lang: unknown } | undefined;
const forget = () => {
  known = undefined;
};

globalThis.addEventListener?.("tfx:settings-changed", forget);

page.savedLanguage = () => {
  if (!known) {
    known = { lang: viewData().settings["lang"] };
    queueMicrotask(forget);
  }
  return known.lang;
};
