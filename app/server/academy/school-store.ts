// Keeps the schools in memory and stores their changes. A change is confirmed after it is on the disk. Changes that
// arrive during a write are written together, so that a whole class can answer at once.
import { problem } from "../request/problem.ts";
import type { AcademyOptions } from "../server-context.ts";
import { createWriter, explainWriteError } from "../state/file-writer.ts";
import { freezeDeep, openDraft } from "./academy-draft.ts";
import { createSchoolWriter, readSchools } from "./school-file.ts";
import type { AcademyState } from "./school-record.ts";

type SchoolStoreOptions = Pick<AcademyOptions, "dataDir" | "now"> &
  Partial<Pick<AcademyOptions, "mayEnd" | "reportFailure">> & { journalFrom?: number };

export function createSchoolStore({
  dataDir,
  now,
  mayEnd = () => true,
  reportFailure = () => {},
  journalFrom,
}: SchoolStoreOptions) {
  /** The state on the disk. */
  let committed = readSchools(dataDir);
  freezeDeep(committed);
  let latest = committed;
  let setbacks = 0;
  let pending: Promise<unknown> = Promise.resolve();
  let isClosed = false;

  const { write, endJournal } = createSchoolWriter(dataDir, journalFrom);
  const save = createWriter(async () => {
    const next = latest;
    try {
      await write(next);
      committed = next;
      return true;
    } catch (error) {
      const reason = explainWriteError(error);
      console.warn("[Tallyfox] Impossible de sauvegarder les écoles :", reason);
      reportFailure(reason);
      latest = committed;
      setbacks++;
      return false;
    }
  });

  /** `playerId`: the player whose school and challenge `work` may change directly. */
  async function change<Result>(
    playerId: string | undefined,
    work: (draft: AcademyState, time: number) => Result,
  ): Promise<Result> {
    if (isClosed) throw problem(503, "L’académie redémarre. Réessayez dans un instant.");
    const time = now();
    const draft = openDraft(latest, playerId, mayEnd() ? time : 0);
    const result = work(draft, time);
    freezeDeep(draft);
    latest = draft;
    const before = setbacks;
    const saving = save();
    pending = saving;
    // A change based on another one whose write failed is lost with it.
    if (!(await saving) || setbacks !== before)
      throw problem(503, "L’école n’a pas pu être enregistrée. Réessayez sans perdre votre progression.");
    return result;
  }

  return {
    committed: () => committed,
    change,
    /** Resolves when all changes so far are written or have failed. */
    settled: async () => void (await pending),
    /** Writes everything into one file without a journal, for a backup or another program. */
    async writeWhole(): Promise<void> {
      if (endJournal() && !(await save())) throw new Error("The schools could not be written whole");
    },
    close() {
      isClosed = true;
    },
  };
}
