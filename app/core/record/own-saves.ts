// Every stored record contains the marks of the latest saves it is based on, from all pages. With them, a page recognises that
// its own last save was overwritten.

interface OwnSave {
  mark: string;
  /** A reading of `performance.now()`, which does not change when the system's clock is set. */
  at: number;
  /** The stored text before and after. */
  before: string;
  after: string;
}

const MARKS_KEPT = 30;
/** In milliseconds. Other pages see a save much earlier, even on a slow school computer. */
const LIFE = 30_000;
/** Each entry contains the whole record twice. */
const SAVES_KEPT = 10;

let ownSaves: OwnSave[] = [];

/** The marks are at the start of the text, so that the record need not be parsed. */
const marksIn = (text: string): string[] => /^\{"_saves":\["([\w",]*)"\]/.exec(text)?.[1]?.split('","') ?? [];

const RANDOM_SIGNS = 4;

/** Marks can be sorted by time. Each mark is later than all marks it is based on, even if the clock was set back. */
function newMark(last = ""): string {
  const time = Math.max(Date.now(), (Number.parseInt(last.slice(0, -RANDOM_SIGNS), 36) || 0) + 1);
  return time.toString(36) + Math.random().toString(36).slice(2, 6).padEnd(RANDOM_SIGNS, "0");
}

/** The marks for the next save, with its own mark last. They must be at the start of the text. */
export function marksAfter(stored: string): string[] {
  const marks = marksIn(stored);
  return [...marks, newMark(marks.at(-1))].slice(-MARKS_KEPT);
}

/** `before` and `after` are the stored texts. */
export function rememberSave(mark: string, before: string, after: string): void {
  const at = performance.now();
  const young = ownSaves.filter((save) => at - save.at < LIFE);
  ownSaves = [...young, { mark, at, before, after }].slice(-SAVES_KEPT);
}

/** The saves of this page that the stored text is not based on, oldest first. */
export function lostSaves(stored: string): readonly OwnSave[] {
  const marks = marksIn(stored);
  const now = performance.now();
  return ownSaves.filter(
    ({ mark, at }) => now - at < LIFE && !marks.includes(mark) && !(marks.length === MARKS_KEPT && mark < marks[0]!),
  );
}

export const forgetSaves = (saves: readonly OwnSave[] = ownSaves): void => {
  ownSaves = ownSaves.filter((save) => !saves.includes(save));
};
