// Tells players on the online screens that others are waiting for an opponent.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import type { OnlineActivity } from "../../rules/replies/ranking-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { duelSession } from "../matches/duel-session.ts";
import { onlineLevelLabel } from "../matches/level-choice.ts";
import { isOccupied } from "../occupied.ts";
import { showOnlineToast } from "../online-toast.ts";
import "../matches/neighbours.ts";

const CHECK_MS = 15_000;
/** Each kind of invitation appears at most once a minute. */
const PAUSE_MS = 60_000;

/**
 * Negative infinity makes the first invitation of each kind due at once, however early the page's
 * clock still is.
 */
const shownAt = { duel: Number.NEGATIVE_INFINITY, arena: Number.NEGATIVE_INFINITY };
let timer: ReturnType<typeof setInterval> | undefined;

/**
 * Clears an earlier timer first, so that repeated calls leave a single interval running. The first
 * check runs at once and not after 15 seconds.
 */
export function startOnlineActivityPolling(): void {
  stopOnlineActivityPolling();
  void checkOnlineActivity();
  timer = setInterval(checkOnlineActivity, CHECK_MS);
}

export function stopOnlineActivityPolling(): void {
  clearInterval(timer);
  timer = undefined;
}

/**
 * A failed request becomes null and ends this round; the next tick tries again. The network policy
 * is checked a second time after the wait, because it may have changed during the request.
 */
async function checkOnlineActivity(): Promise<void> {
  if (!canUsePublicInternet() || isOccupied()) return;
  const stats = await RoomClient.fetchOnlineActivity(ONLINE_SERVER_URL).catch(() => null);
  if (!stats || !canUsePublicInternet()) return;
  showCount(stats);
  // A game may have begun during the request. Messages about the player's own games have priority.
  const isBusy = isOccupied() || document.getElementById("onlineToast") !== null;
  if (viewData().settings.notificationsEnabled !== false && !isBusy) invite(stats);
}

const isDue = (kind: keyof typeof shownAt) => performance.now() - shownAt[kind] > PAUSE_MS;

/**
 * Shows at most one message a call. The arena gets its turn when no duel message is due, for
 * example at the check 15 seconds after a duel invitation.
 */
function invite({ matchmaking = 0, matchmakingByLevel = {}, battleRoyale = 0 }: Partial<OnlineActivity>): void {
  const own = duelSession.search;
  // The player's own search is part of the count: 3 waiting with an own search means 2 others. The
  // floor of 0 covers a count that does not contain the own search yet.
  const waiting = Math.max(0, matchmaking - (own ? 1 : 0));
  if (waiting > 0 && isDue("duel")) {
    shownAt.duel = performance.now();
    // The player's own level loses one as well, and levels without anyone left are dropped. With
    // ce1: 2, cm1: 1 and an own search at cm1, only ce1 remains, followed by "(2)".
    const levels = Object.entries(matchmakingByLevel)
      .map(([level, count]) => [level, level === own?.level ? count - 1 : count] as const)
      .filter(([, count]) => count > 0)
      .map(([level, count]) => (onlineLevelLabel(level) || level.toUpperCase()) + (count > 1 ? ` (${count})` : ""));
    const v2 = levels.length ? ` — ${levels.join(" / ")}` : "";
    const text = runtimeUi("⚔️ {v0} {v0|joueur|joueurs} en attente d'un duel 1v1{v2}", { v0: waiting, v2 });
    showOnlineToast(text, () => page.menuDuel1v1?.(), { isPassing: true });
  } else if (battleRoyale > 0 && isDue("arena")) {
    shownAt.arena = performance.now();
    const text = runtimeUi("💥 {v0} {v0|joueur|joueurs} en Battle Royale !", { v0: battleRoyale });
    showOnlineToast(text, () => page.menuBattleRoyale?.(), { isPassing: true });
  }
}

function showCount({ matchmaking = 0, battleRoyale = 0, salons = 0, totalOnline = 0 }: Partial<OnlineActivity>): void {
  const badge = document.getElementById("onlineActivityBadge");
  if (!badge) return;
  const playing = matchmaking + battleRoyale + salons;
  // A missing or zero total falls back to the sum of the three groups. When nobody plays, the
  // empty text clears the badge.
  const text = playing > 0 ? runtimeUi("🟢 {v0} en ligne", { v0: totalOnline || playing }) : "";
  redraw(badge, renderUiLabel(text));
}

offer({ startOnlineActivityPolling, stopOnlineActivityPolling });
