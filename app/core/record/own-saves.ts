// Every stored record names the latest saves that it has seen, whichever page they came from. So a page can tell whether
// somebody has written over what it saved a moment ago.

interface OwnSave {
  mark: string;
  /** On the page's own clock, which nobody sets. */
  at: number;
  /** The stored text before and after. */
  before: string;
  after: string;
}

const MARKS_KEPT = 30;
/** Milliseconds. No page needs as long to see what another one has stored, not even on a busy school computer. */
const LIFE = 30_000;
/** Each holds the whole record twice. */
const SAVES_KEPT = 10;

let ownSaves: OwnSave[] = [];

/** They stand first in the text: nobody reads a whole record for them. */
const marksIn = (text: string): string[] => /^\{"_saves":\["([\w",]*)"\]/.exec(text)?.[1]?.split('","') ?? [];

const RANDOM_SIGNS = 4;

/** Marks sort by their time, and each comes after those that it has seen, also when the clock was set back meanwhile. */
function newMark(last = ""): string {
  const time = Math.max(Date.now(), (Number.parseInt(last.slice(0, -RANDOM_SIGNS), 36) || 0) + 1);
  return time.toString(36) + Math.random().toString(36).slice(2, 6).padEnd(RANDOM_SIGNS, "0");
}

/** What the next save names, itself last. They go first into its text. */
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

/** What this page has saved and the stored text has never seen, oldest first. */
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
