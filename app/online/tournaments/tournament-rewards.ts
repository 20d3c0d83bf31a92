// The rewards of a tournament: badges, and for the champion also a card and a title with the class and the month.
import type { Owner } from "../../core/record/owner.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { addCardToCollection, getCardCount } from "../../game/cards/card-state.ts";
import { getBadgeUiPresentation } from "../../game/rewards/badge-texts.ts";
import type { TournamentView } from "../../rules/replies/competition-replies.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import { winBadges } from "../matches/won-badges.ts";
import { showOnlineToast } from "../online-toast.ts";
import { reachedFinal, tournamentText } from "./tournament-texts.ts";

const CHAMPION_CARD = "s01";

/** Only the highest badge is announced. It is the last one in the catalogue. */
export function awardTournamentBadges(ids: readonly string[], owner: Owner): void {
  const highest = winBadges(owner, ids).at(-1);
  if (highest) showOnlineToast(`🏅 ${tournamentText("badge_unlocked", { name: getBadgeUiPresentation(highest).nom })}`);
}

/** May be called repeatedly: nothing is given twice. */
export function attribuerBadgesTournoi(tournament: TournamentView, owner: Owner): void {
  if (!isCurrentAccount(owner)) return;
  const { playerId } = owner;
  const isChampion = tournament.status === "finished" && tournament.winner === playerId;
  awardTournamentBadges(
    [
      "tournoi_participant",
      ...(reachedFinal(tournament, playerId) ? ["tournoi_finaliste"] : []),
      ...(isChampion ? ["tournoi_champion"] : []),
    ],
    owner,
  );
  if (!isChampion) return;
  if (getCardCount(CHAMPION_CARD) === 0) addCardToCollection(CHAMPION_CARD);
  const data = loadData();
  const titles = data.settings.championClasses ?? [];
  // The month of the victory, even if the pupil opens the application later.
  const month = (tournament.endedAt || new Date().toISOString()).slice(0, 7);
  const title = `${tournament.className || "Classe"} - ${month}`;
  if (titles.includes(title)) return;
  data.settings.championClasses = [...titles, title];
  saveData(data);
}
