// The weekly contest between schools: today's test, the pupil's school, and the ranking of schools.

import { formatDay, formatWeek } from "../../core/language/format-date.ts";
import { labelled, listed, sentences } from "../../core/language/joined-texts.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { getLevelGroupUiLabel, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { getHubProfile } from "../../home/pages/hub-kit.ts";
import { _medalHTML } from "../../home/pages/podium.ts";
import { menuHubTeacherCompetitions } from "../../home/pages/teacher-pages.ts";
import type {
  DayTheme,
  RankedSchool,
  SchoolWarOverview,
  SchoolWarStanding,
} from "../../rules/replies/competition-replies.ts";
import { askHere, withReauthRetry } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { renderWonBadges, winBadges } from "../matches/won-badges.ts";
import { showOnlineToast } from "../online-toast.ts";
import { menuProfilSolo } from "../profile/solo-profile.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";
import { gameOfTheme, levelPlayed } from "../teacher/battles/day-themes.ts";
import { askOnScreen, failureNotice, retryButton, type ScreenHead } from "./loaded-screen.ts";
import { attemptsLeft, attemptsOf, startAttempt } from "./school-war-attempt.ts";

/**
 * "all" is no category of a school. It stands for the unfiltered ranking and is sent to the server
 * like the others.
 */
type Category = "all" | RankedSchool["category"];

/**
 * The keys are typed as plain strings, so a lookup may find nothing. Each reader therefore needs a
 * fallback for a category that is not listed here.
 */
const CATEGORIES: Readonly<Record<string, readonly [icon: string, group: string]>> = {
  primaire: ["🌟", "Primaire"],
  college: ["📚", "Collège"],
  lycee: ["🎓", "Lycée"],
};
/** Numbers of the weekdays, from Monday to Sunday. */
const DAYS = [1, 2, 3, 4, 5, 6, 0];
/**
 * Compared with `<`, so a pupil of exactly 15 sees no warning. The warning does not disable the
 * button to accept.
 */
const ADULT_CONSENT_AGE = 15;

/**
 * An id without an entry is shown without an icon, with the id itself as its text.
 */
const categoryLabel = (id: string): Markup => {
  const [icon, group] = CATEGORIES[id] ?? ["", id];
  return html`${renderUiLabel(icon)} ${getLevelGroupUiLabel(group)}`;
};
/**
 * 4 January 2026 is a Sunday, so adding the weekday number gives a date with that weekday: 0 stays
 * on Sunday the 4th, 1 gives Monday the 5th and 6 gives Saturday the 10th.
 */
const dayName = (day: number, weekday: "long" | "short") => formatDay(new Date(2026, 0, 4 + day), { weekday });
const button = (icon: string, label: string, action: () => unknown, look = "mini-action-btn") =>
  html`<button type="button" class="${look}" ${uiActionAttrs(action)}>${renderUiIcon(icon)} ${label}</button>`;

/**
 * A function and not a constant, so that the texts and the kind of profile are read anew whenever
 * a screen is drawn. Screens spread it first and then override single fields.
 */
const head = (): ScreenHead => ({
  title: html`${renderGameIcon("guerre-des-ecoles")} ${runtimeUi("Guerre des Écoles")}`,
  heroBadge: runtimeUi("Inter-établissements"),
  // Set explicitly, because after an attempt the navigation would highlight the games.
  navSection: getHubProfile() === "teacher" ? "classes" : "classroom",
  backAction: menuHubTeacherCompetitions,
});

const askStanding = (): Promise<SchoolWarStanding> =>
  withReauthRetry(() => {
    // Read inside the callback, so that a repeated call after signing in again uses the new token
    // and not the one that was refused.
    const { playerId, accountToken } = currentOwner();
    return RoomClient.fetchMySchoolWar(ONLINE_SERVER_URL, playerId, accountToken);
  });

/** `sent` is a score that is being sent. The screen waits for it, so that its numbers include it. */
async function menuGuerreDesEcoles(category: Category = "all", sent?: Promise<unknown>): Promise<void> {
  // Taken before the first wait. The badges below belong to the player who opened the screen, even
  // if another one uses the device when the reply arrives.
  const owner = currentOwner();
  const reply = await askOnScreen(
    { ...head(), subtitle: runtimeUi("Les établissements s’affrontent !") },
    async () => {
      // Without a network the score is sent later, so there is nothing to wait for.
      if (navigator.onLine) await sent;
      // The server takes the school from the account, so the account is synchronised first.
      const standing = syncAccountInBackground().then(askStanding, askStanding);
      // The ranking does not wait for the synchronisation, but the standing does. A failed
      // synchronisation still leads to `askStanding`, as it is passed for both outcomes. If either
      // request fails, the pair fails, so the screen is not drawn with half of its numbers.
      return Promise.all([RoomClient.fetchSchoolWar(ONLINE_SERVER_URL, category), standing]);
    },
    showFailure,
  );
  if (!reply) return;
  const [war, standing] = reply;
  // Must run before the screen is drawn, because its result is part of the content.
  const won = winBadges(owner, weeklyBadges(standing));
  // `warSchools` is the element that `showCategory` looks up and fills again, so its id has to
  // stay the same in both places. The history is left out while it is empty, and the button for
  // leaving the contest appears only when consent is saved.
  renderScreen({
    ...head(),
    subtitle: `${formatWeek(war.week)} • ${runtimeUi("Nouveau départ lundi")}`,
    content: html`${renderToday(war, standing)}
${renderWonBadges(won)}
<section class="info-panel"><p class="panel-kicker">${renderUiIcon("calendar")} ${runtimeUi("Programme de la semaine")}</p><ol class="war-week">${DAYS.map((day) => renderDay(war, day))}</ol></section>
${renderOwnSchool(war.minPlayers, standing)}
<div id="warSchools">${renderSchools(war, standing, category)}</div>
${war.history.length > 0 && renderHistory(war)}
<div class="network-actions">${button("replay", runtimeUi("Changer de mode"), () => menuChoixRole(), "text-btn")}
${Boolean(viewData().settings.schoolWarConsent) && button("close", runtimeUi("Ne plus participer"), withdrawConsent, "text-btn")}</div>`,
  });
}

/**
 * Tabs and table are drawn together, so the pressed tab always matches the list. The standing is
 * handed on to the next press of a tab, which therefore asks only for the ranking and keeps the
 * pupil's numbers from when the screen was opened.
 */
const renderSchools = (war: SchoolWarOverview, standing: SchoolWarStanding, category: Category): Markup =>
  html`<nav class="ranking-tabs">${(["all", ...war.categories] as const).map(
    (id) =>
      html`<button type="button" class="mini-action-btn" aria-pressed="${String(id === category)}" ${uiActionAttrs(() => showCategory(id, standing))}>${id === "all" ? runtimeUi("Toutes") : categoryLabel(id)}</button>`,
  )}</nav>
<section class="info-panel">${renderRanking(war, standing, category)}</section>`;

/** Redraws only the list, because it is far down and the page must not scroll. */
async function showCategory(category: Category, standing: SchoolWarStanding): Promise<void> {
  const place = document.getElementById("warSchools")!;
  // Remembers the category asked for last. If "primaire" and then "college" are pressed, the late
  // reply for "primaire" finds "college" here and is dropped below.
  place.dataset["category"] = category;
  const war = await RoomClient.fetchSchoolWar(ONLINE_SERVER_URL, category).catch(() => null);
  // `isConnected` is false once another screen has replaced the element. Without this check a
  // failed request would pull the player back to the contest.
  if (!place.isConnected || place.dataset["category"] !== category) return;
  // On failure the whole screen is loaded again with the same category, since that path can show
  // the error and a button to retry.
  if (war) redrawInPlace(place, renderSchools(war, standing, category));
  else await menuGuerreDesEcoles(category);
}

/**
 * An empty message is replaced by a general text. Retrying opens the ranking of all schools, even
 * if a single category had been asked for.
 */
function showFailure(message: string): void {
  renderScreen({
    ...head(),
    subtitle: runtimeUi("Erreur de connexion"),
    content: html`${failureNotice(message || runtimeUi("Données indisponibles"))}
<p>${runtimeUi("Vérifie ta connexion internet.")}</p>
${retryButton(() => menuGuerreDesEcoles())}`,
  });
}

/**
 * The fallback covers a missing theme as well as an empty icon. The icon is hidden from screen
 * readers because the name of the theme is written beside it.
 */
const themeIcon = (theme?: DayTheme): Markup =>
  html`<span aria-hidden="true">${renderUiLabel(theme?.icon || "🎲")}</span>`;

/**
 * The school is checked before the attempts, because a pupil without a school may have attempts
 * left and still cannot take part. With a school, the panel offers the button while attempts
 * remain, and otherwise tells how many were used.
 */
function renderToday({ today, questions }: SchoolWarOverview, standing: SchoolWarStanding): Markup {
  const { maxAttempts, contribution } = attemptsOf(standing);
  const left = attemptsLeft(standing);
  const { school } = viewData().profile;
  // The operation depends on the pupil's level as well as on the theme, so the panel names what
  // will really be played. A theme of fractions becomes a mixed game for CE1, for example.
  const { operation } = gameOfTheme(today.id, levelPlayed(viewData()));
  // Is `false` as long as the pupil has no points, which also removes the bullet before it.
  const best = contribution > 0 && runtimeUi("Ton meilleur : {v0} pts", { v0: contribution });
  return html`<section class="info-panel"><p class="panel-kicker">${themeIcon(today)} ${runtimeUi("Épreuve du jour — {v1}", { v1: dayName(today.day, "long") })}</p>
<h2>${runtimeUi(today.label)}</h2>
<p>${runtimeUi("Au programme : {v0}", { v0: getOperationLabel(operation) })}</p>
<p class="num">${runtimeUi("{v0} questions • {v1} {v1|tentative restante|tentatives restantes} aujourd’hui", { v0: questions, v1: left })}${best && html` • ${best}`}</p>
${
  !school
    ? html`<p>${runtimeUi("Renseigne ton établissement dans ton profil pour participer !")}</p>${button("edit", runtimeUi("Renseigne ton école"), enterSchool, "validate-btn")}`
    : left > 0
      ? button("rocket", runtimeUi("Jouer l’épreuve !"), lancerEpreuveGuerreDesEcoles, "validate-btn")
      : html`<p>${renderUiIcon("check-circle")} ${runtimeUi("{v0} tentatives utilisées aujourd’hui", { v0: maxAttempts })}</p>`
}</section>`;
}

/** The field is in a collapsed part of the profile. */
function enterSchool(): void {
  // Has to draw the profile before it returns, because the next line already looks for the field.
  menuProfilSolo();
  const field = document.getElementById("schoolSearch")!;
  // A field inside a closed `details` element cannot take the focus, so the part is opened first.
  field.closest("details")!.open = true;
  field.focus();
}

/**
 * `themes` is looked up by weekday number, with 0 for Sunday. A day without a theme shows the
 * fallback icon and a question mark.
 */
const renderDay = ({ today, themes }: SchoolWarOverview, day: number): Markup =>
  html`<li ${day === today.day && html`aria-current="date"`}><strong>${dayName(day, "short")}</strong>${themeIcon(themes[day])}<span>${runtimeUi(themes[day]?.label ?? "?")}</span></li>`;

/** A week only counts for pupils who have played for the school, because anybody can enter the name of a winning school. */
function weeklyBadges(standing: SchoolWarStanding): string[] {
  // Some replies carry no counts of victories at all. This check also narrows the type for the
  // line below.
  if (!("victories" in standing)) return [];
  const { registered, contribution, victories, ownVictories, wasBest } = standing;
  // The school's victories count only with points of the pupil's own, while `ownVictories` counts
  // even when the school is not registered this week. A contribution of 40 with 3 victories and no
  // own ones gives 3, a contribution of 0 with 9 victories gives 0, and an unregistered school
  // with 1 own victory gives 1.
  const wins = Math.max(ownVictories, registered && contribution > 0 ? victories : 0);
  // The steps add up: 3 wins give the badges for one and for three. The list names everything
  // deserved, including badges the player already has, and `winBadges` must not award those twice.
  const badges: [id: string, isWon: boolean][] = [
    ["school_war_meilleur", wasBest],
    ["school_war_1_victoire", wins >= 1],
    ["school_war_3_victoires", wins >= 3],
    ["school_war_5_victoires", wins >= 5],
    ["school_war_10_victoires", wins >= 10],
  ];
  return badges.flatMap(([id, isWon]) => (isWon ? [id] : []));
}

/** "Joueur" is the server's name for players without one, and is not shown. */
const ownName = (name: string): string => (name === "Joueur" ? "" : name);

function renderOwnSchool(minPlayers: number, standing: SchoolWarStanding): Markup | false {
  // Of the reasons for not being registered, only too few players gets a notice. For any other
  // reason the result is `false` and this part of the page stays empty.
  if (!standing.registered)
    return (
      standing.reason === "not_enough_players" &&
      html`<section class="notice">${renderUiIcon("school")}<div><strong>${standing.school}</strong>
<p class="num">${sentences(
        runtimeUi("{v0} {v0|joueur de ton école a|joueurs de ton école ont} marqué des points cette semaine.", {
          v0: standing.playerCount,
        }),
        runtimeUi("Il en faut {v1} pour entrer dans la Guerre : invite tes camarades !", { v1: minPlayers }),
      )}</p></div></section>`
    );
  const { school, rank, totalInCategory, contribution, victories, myTopPlayers } = standing;
  // At most five names, numbered by their position in the reply, so the order of the server
  // decides. The non-breaking space keeps a number and its name on the same line.
  const best = myTopPlayers
    .slice(0, 5)
    .map(
      ({ playerName, bestScore }, i) => `${i + 1}.\u00a0${ownName(playerName) || runtimeUi("Joueur")} (${bestScore})`,
    );
  return html`<section class="info-panel"><p class="panel-kicker num">${categoryLabel(school.category)} — ${rank} / ${totalInCategory}</p>
<h2>${renderUiIcon("school")} ${school.school}</h2>
<p class="num">${runtimeUi("{v0} {v0|joueur actif|joueurs actifs} • {v1} pts • Moy. {v2} pts/joueur", { v0: school.playerCount, v1: school.weeklyTotal, v2: school.avgScore })}</p>
${contribution > 0 && html`<p class="num"><strong>${runtimeUi("Ta contribution : {v0} pts", { v0: contribution })}</strong></p>`}
${victories > 0 && html`<p class="num">${renderUiIcon("trophy")} ${runtimeUi("{v1} {v1|victoire hebdomadaire|victoires hebdomadaires}", { v1: victories })}</p>`}
${best.length > 0 && html`<p class="panel-desc num">${labelled(runtimeUi("Top contributeurs"), listed(best))}</p>`}</section>`;
}

function renderRanking(
  { schools, minPlayers }: SchoolWarOverview,
  standing: SchoolWarStanding,
  category: Category,
): Markup {
  // The two texts differ because an empty category does not mean that no school has qualified
  // elsewhere.
  if (!schools.length)
    return html`<p>${
      category === "all"
        ? runtimeUi("Aucune école qualifiée. Il faut au moins {v1} joueurs actifs.", { v1: minPlayers })
        : runtimeUi("Aucune école qualifiée dans cette catégorie. Il faut au moins {v1} joueurs actifs.", {
            v1: minPlayers,
          })
    }</p>`;
  // The row of the pupil's school is found by comparing names. The name in the standing comes from
  // the server, like those in the ranking, so it is preferred to the one typed into the profile.
  const own = standing.registered ? standing.school.school : viewData().profile.school;
  const heads = [runtimeUi("Joueurs"), runtimeUi("Score"), runtimeUi("Moy.")];
  // Places are counted from the order of the list, so `schools` must arrive sorted. The category
  // of a row is renamed to `of` because `category` is already the chosen tab. Unknown categories
  // show their id as the title and no icon.
  return html`<div class="table-scroll"><table class="data-table ranking-table num"><thead><tr><th scope="col">#</th><th scope="col">${runtimeUi("École")}</th>${heads.map((name) => html`<th scope="col" class="is-number">${name}</th>`)}</tr></thead>
<tbody>${schools.map(
    ({ school, category: of, playerCount, weeklyTotal, avgScore }, i) =>
      html`<tr class="${school === own && "is-me"}"><td>${_medalHTML(i + 1, 28)}</td><td><span title="${getLevelGroupUiLabel(CATEGORIES[of]?.[1] ?? of)}">${renderUiLabel(CATEGORIES[of]?.[0] ?? "")}</span> ${school}</td>${[playerCount, weeklyTotal, avgScore].map((value) => html`<td class="is-number">${value}</td>`)}</tr>`,
  )}</tbody></table></div>`;
}

function renderHistory({ history }: SchoolWarOverview): Markup {
  // The first school of a week is taken as its winner. A week with an empty list has none and gets
  // its own text.
  const winner = ({ schools: [first] }: SchoolWarOverview["history"][number]) =>
    first
      ? runtimeUi("{v1} ({v2} pts, {v3} joueurs)", { v1: first.school, v2: first.weeklyTotal, v3: first.playerCount })
      : runtimeUi("Aucun gagnant");
  // `reverse` changes an array in place, so a copy is turned round and the reply keeps its order.
  // The last week in the reply is shown first.
  return html`<section class="info-panel"><p class="panel-kicker">${renderUiIcon("trophy")} ${runtimeUi("Historique des semaines")}</p>
${[...history].reverse().map((week) => html`<p class="num">${labelled(formatWeek(week.week), winner(week))}</p>`)}</section>`;
}

/**
 * The checks run from local to remote: play limit, school, consent, and only then the server. Each
 * of them ends the start, and a missing school or consent leads to the screen where the pupil can
 * continue. After consent the function is called again and passes through all of them anew.
 */
async function lancerEpreuveGuerreDesEcoles(): Promise<unknown> {
  if (!verifierAccesJeuParental()) return;
  const { profile, settings } = viewData();
  if (!profile.school) return menuGuerreDesEcoles();
  if (!settings.schoolWarConsent) return askConsent();
  // Must be taken before the wait, as it marks the place from which the question was asked.
  const { isCurrent } = askHere();
  // Failures become null so that they can be told apart. Without the overview there is no theme to
  // play, and the contest screen is opened instead. Without the standing the attempt can still
  // start, as `startAttempt` accepts null for it.
  const [war, standing] = await Promise.all([
    RoomClient.fetchSchoolWar(ONLINE_SERVER_URL, "all").catch(() => null),
    askStanding().catch(() => null),
  ]);
  // The button was pressed twice, or the player has opened another screen.
  if (!isCurrent()) return;
  // The attempts may have been used on another device, and the server would refuse the score.
  if (!war || attemptsLeft(standing) === 0) return menuGuerreDesEcoles();
  // The callback receives the promise of the score being sent and passes it to the contest screen,
  // which waits for it before asking for new numbers.
  return startAttempt(war, standing, (sent) => menuGuerreDesEcoles("all", sent));
}

function askConsent(): void {
  // A missing age becomes NaN. NaN is not less than 15, so no warning is shown in that case, while
  // "12" gives 12 and shows it.
  const age = Number.parseInt(String(viewData().profile.age), 10);
  const point = (text: string) => html`<li>${renderUiIcon("check")} <span>${text}</span></li>`;
  renderScreen({
    ...head(),
    subtitle: runtimeUi("Avant de participer"),
    heroBadge: runtimeUi("RGPD"),
    // Replaces the back action of `head()`: from here the way back leads to the contest and not to
    // the hub.
    backAction: () => menuGuerreDesEcoles(),
    content: html`<section class="info-panel war-consent"><h2>${renderUiIcon("lock")} ${runtimeUi("Protection de tes données")}</h2>
<p>${runtimeUi("Si tu participes à la Guerre des Écoles, le nom de ton établissement sera visible dans le classement inter-écoles.")}</p>
<ul>${point(runtimeUi("Seul le nom de l’école et le score total sont affichés publiquement"))}
${point(runtimeUi("Ton pseudo n’est jamais associé à ton école dans les classements publics"))}
${point(runtimeUi("Les joueurs qui indiquent la même école que toi peuvent lire ton pseudo parmi ses meilleurs joueurs"))}
${point(runtimeUi("Les classements solo et en ligne ne montrent pas ton établissement"))}
${point(runtimeUi("Tu peux quitter la Guerre des Écoles à tout moment"))}</ul>
${age < ADULT_CONSENT_AGE && html`<p class="notice is-warning">${renderUiIcon("warning")} <span>${runtimeUi("Tu as moins de 15 ans : demande l’accord de tes parents ou de ton enseignant avant de participer.")}</span></p>`}
<p>${runtimeUi("En cliquant sur « Accepter », tu autorises l’affichage du nom de ton établissement dans le classement.")}</p></section>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(accepterConsentementGuerreDesEcoles)}>${runtimeUi("Accepter et participer")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => menuGuerreDesEcoles())}>${runtimeUi("Annuler")}</button></div>`,
  });
}

async function accepterConsentementGuerreDesEcoles(): Promise<unknown> {
  // Has to be saved before the start below, which reads the consent again and would otherwise
  // return to this same question.
  saveSettings({ schoolWarConsent: true, schoolWarConsentDate: new Date().toISOString() });
  // The server refuses scores of pupils whose consent it does not know.
  void syncAccountInBackground().catch(() => {});
  return lancerEpreuveGuerreDesEcoles();
}

/** The next attempt asks for consent again. The server removes the pupil's name when it receives the change. */
function withdrawConsent(): unknown {
  // No synchronisation is started here, because the contest screen opened below begins with one
  // and so passes the change on.
  saveSettings({ schoolWarConsent: false, schoolWarConsentDate: "" });
  showOnlineToast(runtimeUi("C’est noté : tu ne participes plus à la Guerre des Écoles."));
  return menuGuerreDesEcoles();
}

// Wrapped in a function without parameters, so that nothing a caller passes can end up as the
// category or as a score to wait for.
offerScreens({ menuGuerreDesEcoles: () => menuGuerreDesEcoles() });
