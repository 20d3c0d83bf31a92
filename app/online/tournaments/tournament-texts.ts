// Texts about tournaments that the pupil's and the teacher's screens share.
import { _ti18nFormat, type TextPart, t } from "../../core/language/legacy-text.ts";
import type { UiValues } from "../../core/language/localisation.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiLabelText } from "../../core/look/icons.ts";
import type { TournamentMatch, TournamentView } from "../../rules/replies/competition-replies.ts";
import { tournamentUiRows } from "./tournament-ui-rows.ts";

addUiRows("tournaments", tournamentUiRows);

export const tournamentText = (key: TextPart<"tournament_">, values: UiValues = {}): string =>
  _ti18nFormat(t(`tournament_${key}`), values);

/** Indexed by the number of rounds that follow. */
const LAST_ROUNDS = ["final", "semi", "quarter", "eighth", "sixteenth"] as const;

/** `current` starts at 0. */
export function tournamentRoundLabel(current: number, total: number): string {
  const name = LAST_ROUNDS[total - current - 1];
  return name ? uiLabelText(tournamentText(`round_${name}`)) : tournamentText("round_n", { n: current + 1 });
}

export const currentRoundLabel = ({ currentRound, rounds }: TournamentView): string =>
  tournamentRoundLabel(currentRound, rounds[currentRound]?.totalRounds ?? currentRound + 1);

export const holds = ({ playerA, playerB }: TournamentMatch, playerId: string): boolean =>
  playerA === playerId || playerB === playerId;

export const hasSubmitted = (match: TournamentMatch, playerId: string): boolean =>
  match.playerA === playerId ? match.submittedA : match.submittedB;

export const opponentName = ({ playerA, nameA, nameB }: TournamentMatch, playerId: string): string =>
  (playerA === playerId ? nameB : nameA) || tournamentText("opponent_fallback");

/** The match in which the player was eliminated. */
export const lostMatch = ({ rounds }: TournamentView, playerId: string): TournamentMatch | undefined =>
  rounds
    .flatMap(({ matches }) => matches)
    .find((match) => match.status === "finished" && holds(match, playerId) && match.winnerId !== playerId);

/** A sentence for a match with equal results, which the server has decided by lot; "" for any other match. */
export function tellDraw(match: TournamentMatch | undefined): string {
  if (match?.status !== "finished") return "";
  const { submittedA, submittedB, scoreA, scoreB, accuracyA, accuracyB } = match;
  const isEven = submittedA === submittedB && scoreA === scoreB && (accuracyA ?? 0) === (accuracyB ?? 0);
  return isEven ? runtimeUi("Égalité parfaite : le sort a décidé.") : "";
}

export const winnerName = (tournament: TournamentView): string => tournament.winnerName || tournamentText("unknown");

/** Whether the player is in the last match of the tournament. */
export function reachedFinal({ rounds }: TournamentView, playerId: string): boolean {
  const last = rounds.at(-1);
  return Boolean(
    last && last.roundNum === last.totalRounds - 1 && last.matches.some((match) => holds(match, playerId)),
  );
}
