// Saves a finished match in the player's progress once, even if the server reports it several times.

import { isNiveau } from "../../core/catalogue/tables.ts";
import { playClock } from "../../core/play-clock.ts";
import { isCount } from "../../core/record/record-shapes.ts";
import { recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import { prepareSpecialModeSession, type SpecialModeSession } from "../../modes/session/session.ts";
import type { ConquestTeam } from "../../rules/conquest/board.ts";
import type { ConquestResult } from "../../rules/conquest/room-view.ts";
import type { ConquestSession } from "./conquest-session.ts";

interface FinishedMatch {
  matchId: string;
  level: string;
  result: ConquestResult | null;
  /** The player's camp in that match. */
  team: ConquestTeam | undefined;
}

/** From now on the time counts as play time. */
export function startPlayTime(session: ConquestSession): void {
  const { matchId, level } = session.room;
  session.playTime = newRecord(session, matchId, level);
}

const newRecord = ({ owner }: ConquestSession, matchId: string, niveau: string): SpecialModeSession => {
  const record = { startTime: playClock(), niveau, style: "conquete", _progressionKey: `conquest:${matchId}:${owner}` };
  prepareSpecialModeSession(record);
  return record;
};

/** An interrupted match does not count, and neither does one in which the player made no step. */
export function conquestRecordMatchResult(session: ConquestSession, { matchId, level, result, team }: FinishedMatch) {
  const known = session.results.get(matchId);
  if (known?._progressionResult && known._progressionResult.persisted !== false) return;
  const { total, correct, steps } = result?.playerStats[session.owner] ?? {};
  if (!result?.completed || !team || !isNiveau(level) || !steps || !total) return;
  if (!isCount(total) || !isCount(correct, total)) return;
  const playTime = session.playTime?._progressionKey?.includes(matchId) ? session.playTime : undefined;
  const record = known ?? playTime ?? newRecord(session, matchId, level);
  session.results.set(matchId, record);
  recordSpecialGameResult(record, {
    operation: "conquete",
    niveau: level,
    style: "conquete",
    total,
    correctes: correct,
    score: result.scores[team],
    completed: true,
    allowChallengeProgress: false,
    metadata: { won: result.winner === team, mode: result.mode, alignmentBonus: result.alignmentBonus[team] === true },
  });
}
