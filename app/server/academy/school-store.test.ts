/*
 * Runs the school store on real folders and compares what `readSchools` finds on the disk with
 * what the store calls committed. The first test makes a write fail and follows the changes that
 * were waiting behind it. The second forces the use of a journal and restarts the store between
 * changes. The last one stores a school year's worth of classes at once and checks that nothing is
 * lost in reading.
 */
import { appendFileSync, mkdirSync, readdirSync, readFileSync, rmdirSync, truncateSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { emptyFolder } from "../testing.ts";
import { openSchool } from "./academy-draft.ts";
import { newSchool } from "./new-school.ts";
import { readSchools } from "./school-file.ts";
import { createSchoolStore } from "./school-store.ts";

test("a change based on a failed one is refused too", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  const dataDir = emptyFolder();
  const obstacle = join(dataDir, "academy-schools.json.tmp");
  // A folder in the place of the temporary file makes the write fail for as long as it exists.
  mkdirSync(obstacle);
  const { change, committed } = createSchoolStore({ dataDir, now: () => 1 });
  const found = (code: string) =>
    change(undefined, ({ schools }) => {
      // The result is the number of schools in the draft, which tells on which state the change
      // was based.
      schools.push(newSchool({ code, name: code }, { playerId: code, alias: "Ami" }, 1));
      return schools.length;
    });

  // Both start without waiting, so the second draft already contains the school of the first.
  const changes = [found("AAAAAAAA"), found("BBBBBBBB")];
  await expect(changes[0]).rejects.toMatchObject({ status: 503 });
  // Removed in time for the second write.
  rmdirSync(obstacle);
  // Refused although the disk works again. Storing this draft would also store the first school,
  // whose player has been told that it failed.
  await expect(changes[1]).rejects.toMatchObject({ status: 503 });
  expect(committed().schools).toEqual([]);
  // The counts 1 and 2 show that new changes start from the committed, empty state. Leftovers of
  // the refused schools would give higher numbers.
  expect(await Promise.all([found("CCCCCCCC"), found("DDDDDDDD")])).toEqual([1, 2]);
  expect(readSchools(dataDir)).toEqual(committed());

  // A server must not start with a file that it cannot read, since it would overwrite it.
  const file = join(dataDir, "academy-schools.json");
  // Cuts the JSON in the middle, so parsing fails. The error must name the file, which is what
  // `toThrow` looks for.
  truncateSync(file, 100);
  expect(() => createSchoolStore({ dataDir, now: () => 1 })).toThrow(file);
});

test("a large state is stored as a journal of changes, which every start applies", async () => {
  const dataDir = emptyFolder();
  const file = join(dataDir, "academy-schools.json");
  const journals = () => readdirSync(dataDir).filter((name) => name.endsWith(".journal"));
  const files = new Set<string>();
  // With a limit of one byte every state counts as large, so the first write already prepares a
  // journal.
  let store = createSchoolStore({ dataDir, now: () => 1, journalFrom: 1 });
  for (let n = 0; n < 60; n++) {
    // The last two letters count in base 26, so no code repeats: 27 gives "AAAAAABB".
    const code = `AAAAAA${String.fromCharCode(65 + (n % 26), 65 + Math.floor(n / 26))}`;
    await store.change(undefined, (draft) => {
      const { schools, applications } = draft;
      // Of five steps three add a school, one renames one and one deletes one. Step 4 deletes the
      // school of "p1", which step 1 added. The journal thus has to carry new, replaced and
      // deleted records.
      if (n % 5 === 4) draft.schools = schools.filter(({ ownerId }) => ownerId !== `p${n - 3}`);
      else if (n % 5 === 3) openSchool(draft, schools.at(n % schools.length)!.id).name = `École ${n}`;
      else schools.push(newSchool({ code, name: "École" }, { playerId: `p${n}`, alias: "Ami" }, 1));
      // The school of "p0" is never deleted, so it can receive every application. Only the latest
      // earlier application is kept, so from step 2 on each step also deletes one.
      const { id } = draft.schools[0]!;
      const times = { createdAt: 1, expiresAt: 1 + 30 * 86_400_000 };
      draft.applications = [
        ...applications.slice(-1),
        { id: `a${n}`, schoolId: id, playerId: `q${n}`, alias: "Ami", ...times },
      ];
    });
    expect(readSchools(dataDir)).toEqual(store.committed());
    // The file keeps its text while the journal takes the changes. The number of different texts
    // therefore counts how often the whole file was written.
    files.add(readFileSync(file, "utf8"));
    if (n % 20 !== 19) continue;
    // An incomplete line, as after a power failure during a write. Its change was never confirmed.
    for (const name of journals()) appendFileSync(join(dataDir, name), "0123456789abcdef {");
    // Restarts after steps 19, 39 and 59. The new store must ignore the incomplete line and
    // continue from the last confirmed change.
    store = createSchoolStore({ dataDir, now: () => 1, journalFrom: 1 });
  }
  // More than 3 texts show that a full journal is replaced by a new file, and fewer than 20 that
  // most of the 60 changes went to a journal.
  expect(files.size).toBeGreaterThan(3);
  expect(files.size).toBeLessThan(20);
  await store.writeWhole();
  // After a whole write the file alone must hold the state, without any journal to complete it.
  expect(journals()).toEqual([]);
  expect(JSON.parse(readFileSync(file, "utf8"))).toEqual(store.committed());
});

test("300 classes play at once, and a restarted server has all their data", async () => {
  const dataDir = emptyFolder();
  const { change } = createSchoolStore({ dataDir, now: () => 1 });
  const questions = [0, 1, 2, 3, 4].map((place) => AcademyQuestions.create("ce1", "project", place));
  await change(undefined, ({ schools, challenges }) => {
    // Codes may not contain 0 or 1, so these digits become X and Y: class 8 has the number 230 and
    // the code "AAAAA23X". Each school gets 200 market receipts, the most that the check accepts.
    for (let i = 0; i < 300; i++) {
      const code = `AAAAA${String(i + 222).replace(/[01]/g, (sign) => "XY"[Number(sign)]!)}`;
      const ids = Array.from({ length: 30 }, (_, place) => `pupil-${i}-${place}`);
      const school = newSchool({ code, name: code }, { playerId: ids[0]!, alias: "Ami" }, 1);
      school.members = ids.map((playerId) => ({ ...school.members[0]!, playerId }));
      school.marketRequests = Array.from({ length: 200 }, (_, place) => ({
        ...{ id: `request-${place}`, playerId: ids[0]!, fingerprint: "0".repeat(64) },
      }));
      schools.push(school);
      for (const playerId of ids)
        challenges.push({
          ...{ id: playerId, playerId, schoolId: school.id, projectId: "library", level: "ce1", questions },
          ...{ index: 0, errors: 0, attempts: [], startedAt: 1, expiresAt: 2 },
        });
    }
  });
  // Reading includes the full check. 300 classes of 30 pupils give 9,000 challenges, so none was
  // dropped because of its exercises.
  const { schools, challenges } = readSchools(dataDir);
  expect([schools.length, challenges.length]).toEqual([300, 9000]);
});
