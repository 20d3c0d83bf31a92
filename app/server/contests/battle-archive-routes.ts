// The battle reports that a teacher has seen, stored so that the teacher's other devices show them too.

import { recordOf } from "../../core/record/record-shapes.ts";
import type { BattleArchiveEntry } from "../../rules/replies/competition-replies.ts";
import { provenFields } from "../accounts/proven-fields.ts";
import { dateNow } from "../date-now.ts";
import { routes } from "../request/routes.ts";
import { sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty } from "../server-context.ts";
import { growing } from "../state/growth-share.ts";
import { readReport } from "./archived-report.ts";
import { withReport } from "./battle-archive.ts";
import type { ArchivedBattle } from "./class-battle-table.ts";

const TEACHER = ["teacherId", "accountToken"] as const;
const TEACHER_MISSING = "teacherId et accountToken requis";

/** Saves before replying, so that the reports are on the disk and the next request knows how much space is left. */
async function keep(
  { server, reply, refuse }: Exchange<{ count: number }>,
  teacherId: string,
  archive: ArchivedBattle[],
): Promise<true> {
  // The new archive stays in memory even if saving fails. The page then gets a 503 and may repeat
  // the request without harm: the same report replaces itself, and a repeated deletion finds
  // nothing to remove.
  server.teacherBattleArchives.set(teacherId, archive);
  if (await server.saveRankings()) return reply({ count: archive.length });
  markRankingsDirty(server);
  return refuse(503, "Stockage temporairement indisponible");
}

/**
 * Returning true without a reply relies on `provenFields` having answered already. A teacher
 * without an archive gets an empty list.
 */
function list(exchange: Exchange<"GET /api/class-battle/archive/list">): true {
  const fields = provenFields(exchange, TEACHER, TEACHER_MISSING);
  if (!fields) return true;
  return exchange.reply({
    entries: (exchange.server.teacherBattleArchives.peek(fields.teacherId) ?? []) as BattleArchiveEntry[],
  });
}

async function save(exchange: Exchange<"POST /api/class-battle/archive/save">): Promise<true> {
  const { server, body, refuse } = exchange;
  const fields = provenFields(exchange, TEACHER, TEACHER_MISSING);
  if (!fields) return true;
  // The entry comes from the page, so it is rebuilt field by field: texts are cut to a maximum
  // length, and the report passes through `readReport`, which gives null for anything but an
  // object.
  const sent = recordOf(body.entry);
  const text = (name: string, max: number) => sanitizeText(sent[name]).slice(0, max);
  const entry: ArchivedBattle = {
    battleId: text("battleId", 64),
    class1Name: text("class1Name", 80),
    class2Name: text("class2Name", 80),
    week: text("week", 32),
    leader: text("leader", 80),
    gap: sanitizeNumber(sent["gap"]),
    archivedAt: text("archivedAt", 32) || dateNow(server),
    report: readReport(sent["report"]),
  };
  // `withReport` recognises a battle by this id, so an entry without one could not be replaced
  // later. The check comes after cleaning, because an id may turn out empty only then.
  if (!entry.battleId) return refuse(400, "entry invalide");
  const archive = server.teacherBattleArchives.peek(fields.teacherId) ?? [];
  const isKnown = archive.some(({ battleId }) => battleId === entry.battleId);
  // The battle may have ended since; its former report shows that it was the teacher's.
  const isOwn = server.classBattleData.battles.peek(entry.battleId)?.teacherId === fields.teacherId || isKnown;
  // A battle of another teacher and one that does not exist get the same answer.
  if (!isOwn) return refuse(404, "Bataille introuvable");
  // `withReport` builds a new array, so the stored archive is unchanged until `keep` sets the new
  // one.
  return keep(exchange, fields.teacherId, withReport(archive, entry));
}

async function remove(exchange: Exchange<"POST /api/class-battle/archive/delete">): Promise<true> {
  const fields = provenFields(exchange, [...TEACHER, "battleId"], "Champs requis manquants");
  if (!fields) return true;
  const archive = exchange.server.teacherBattleArchives.peek(fields.teacherId) ?? [];
  // An unknown id removes nothing and is no error: the unchanged list is saved and its count
  // returned.
  const kept = archive.filter(({ battleId }) => battleId !== fields.battleId);
  return keep(exchange, fields.teacherId, kept);
}

/**
 * Only `save` can add a report, so it alone is wrapped in `growing`.
 */
export const battleArchiveRoutes = routes({
  "GET /api/class-battle/archive/list": list,
  "POST /api/class-battle/archive/save": growing(save),
  "POST /api/class-battle/archive/delete": remove,
});
