// The home screen of players: pupils, adults, and teachers or parents who play themselves.

import { isNiveau, NIVEAUX } from "../../core/catalogue/tables.ts";
import { getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { getChallengeUiPresentation } from "../../game/progress/challenge-texts.ts";
import { getDailyChallenge } from "../../game/progress/challenges.ts";
import { menuStats } from "../../game/progress/stats-screen.ts";
import { lancerPartieRapide } from "../../game/setup/quick-games.ts";
import { menuNiveau } from "../../game/setup/solo-setup.ts";
import { choisirRoleDemarrage } from "../start/role-start.ts";
import { menuHubTraining, renderHubGameResumes } from "./catalogue.ts";
import { menuHubChallenges, menuHubCollection } from "./challenge-pages.ts";
import { classroomPage } from "./class-page.ts";
import { homeworkGame, homeworkSource, homeworkTitle } from "./homework-name.ts";
import { getHubProfile, type HubProfile, hubButton, hubCard, hubHero, opens } from "./hub-kit.ts";

/**
 * The wrapper is kept apart from `content` so that `renewPlayerHome` can find it by the class
 * `hv2-welcome-modes` and redraw only what is inside. Renaming the class here means renaming it
 * there too.
 */
export const renderHubPlayerHome = (data: SavedData, role: HubProfile): Markup =>
  html`<div class="hub hv2-section play hv2-welcome-modes" data-hub-role="${role}">${content(data, role)}</div>`;

/** Updates the home screen without changing the scroll position or the focus. Returns false if another screen is shown. */
export function renewPlayerHome(): boolean {
  // The wrapper exists only while this home is drawn, so finding none means that another screen is
  // shown, and nothing is redrawn.
  const hub = document.querySelector("#app .hv2-welcome-modes");
  // Data and role are read again instead of being kept from the first drawing, so a challenge
  // completed in the meantime shows its new text.
  if (hub) redrawInPlace(hub, content(viewData(), getHubProfile()));
  return hub !== null;
}

/**
 * Joins the blocks of the home from top to bottom. Parts that depend on the role or on an optional
 * function of `page` may give false or undefined here, so the code relies on `html` printing
 * nothing for these values.
 */
function content(data: SavedData, role: HubProfile): Markup {
  const challenge = getChallengeUiPresentation(getDailyChallenge(data));
  // Teachers and parents who play for themselves get two more buttons below: their progress, and
  // the way back to the choice of role. The banner for class battles is for pupils only.
  const isGuest = role === "teacher" || role === "parent";
  return html`<div class="hub-lead">${nextStep(data, role)}${page.renderDailyMathFactBubble?.(data)}
<section class="info-panel"><p class="panel-kicker">${runtimeUi("Le défi du jour")}</p>
<h2>${challenge.completed ? runtimeUi("Défi réussi !") : challenge.label}</h2>
<p class="panel-desc">${challenge.completed ? runtimeUi("Bravo pour cette étape. Les autres défis vous attendent.") : challenge.desc}</p>
${hubButton(runtimeUi(challenge.completed ? "Voir les défis" : "Découvrir"), menuHubChallenges)}</section></div>
${renderHubGameResumes(data)}${page.renderDailyPracticeHomeCard?.(data)}
<section><div class="section-head"><h2>${runtimeUi("Votre prochaine aventure")}</h2>${hubButton(runtimeUi("Ma collection →"), menuHubCollection, "text-btn")}</div>
<div class="card-list menu-grid">${hubCard(
    runtimeUi("Nouvelle partie"),
    runtimeUi("Choisissez ce que vous voulez travailler."),
    menuNiveau,
    "modes/icon-nouvelle-partie",
    { accent: 2, large: true, data },
  )}${hubCard(
    runtimeUi("Mode Histoire"),
    runtimeUi("Explorez les mondes et leurs défis."),
    opens("menuHistoire"),
    "modes/icon-mode-histoire",
    { accent: 4, large: true, data },
  )}${hubCard(
    runtimeUi("S’entraîner"),
    runtimeUi("Tables, logique, problèmes et plus."),
    menuHubTraining,
    "modes/icon-entrainement-tables",
    { accent: 5, large: true, data },
  )}</div></section>
${together(role)}
<div class="network-actions">
${hubButton(runtimeUi("Tous les défis"), menuHubChallenges, "text-btn")}
${hubButton(runtimeUi("Astuces de calcul"), opens("menuAstucesCalcul"), "text-btn")}
${isGuest && hubButton(runtimeUi("Ma progression"), menuStats, "text-btn")}
${isGuest && hubButton(runtimeUi("Retour à mon espace"), () => page.menuChoixRole?.(), "text-btn")}
</div>
${role === "student" && html`<div id="classBattleBanner" data-kept></div>`}${page.renderBonusChestCard?.()}`;
}

/** Suggests the homework, otherwise the last game, otherwise a first game. */
function nextStep(data: SavedData, role: HubProfile): Markup {
  // Takes the first pending homework that still lacks games. A missing count is 0 and a missing or
  // zero minimum is 1: with 2 of 3 games, 2 < 3 holds and it is suggested; with 1 game and no
  // minimum, 1 < 1 fails and the search goes on. For other roles the value is false, so the
  // homework is skipped.
  const homework =
    role === "student" &&
    page._pendingHomeworks?.().find(({ partiesCount, minParties }) => (partiesCount || 0) < (minParties || 1));
  if (homework) {
    const { partiesCount, minParties } = homework;
    // The title falls back in steps: the homework's own title, then the name of its game if an
    // operation is set, then a general text. The counts use the same defaults as the search above,
    // so a homework without numbers shows 0/1.
    return hubHero({
      badge: runtimeUi("Devoir à faire"),
      title:
        homeworkTitle(homework) || (homework.operation ? homeworkGame(homework) : runtimeUi("Votre prochain devoir")),
      description: runtimeUi("{source} · {done}/{total} {total|partie|parties}", {
        source: homeworkSource(homework),
        done: partiesCount || 0,
        total: minParties || 1,
      }),
      label: runtimeUi("Voir mes devoirs"),
      action: classroomPage(),
      mascot: true,
    });
  }
  const play = (label: string) => html`${renderUiIcon("play")}${runtimeUi(label)}`;
  // New games are expected at the end of the history. An empty history gives undefined, which
  // leads to the suggestion of a first game.
  const last = data.historique.at(-1);
  if (!last)
    return hubHero({
      badge: runtimeUi("À votre rythme"),
      title: runtimeUi("Une partie pour commencer."),
      description: runtimeUi("Choisissez une activité adaptée à votre niveau."),
      label: play("Commencer à jouer"),
      action: menuNiveau,
      mascot: true,
    });
  const { niveau, operation, style } = last;
  // The check protects the lookup in `NIVEAUX`: an unknown stored level is shown as it stands
  // instead of failing on a missing entry.
  const level = isNiveau(niveau) ? NIVEAUX[niveau].label : niveau;
  // A climb always starts at the first level, so the level of the last one is not shown.
  const game = style === "ascension" ? [] : [level, operation && getOperationLabel(operation)];
  // Empty parts are dropped before joining, so no stray dots appear. A game with a level and a
  // style but no operation gives two parts and one dot; a climb gives its style alone.
  return hubHero({
    badge: runtimeUi("Dernière partie"),
    title: runtimeUi("On rejoue ?"),
    description: [...game, style && getStyleLabel(style)].filter(Boolean).join(" · "),
    label: play("Rejouer"),
    action: lancerPartieRapide,
    mascot: true,
  });
}

/**
 * Offers the ways to play with others, or nothing at all if there are none. Offline, the button
 * for online play gives way to one that opens the settings.
 */
function together(role: HubProfile): Markup {
  // Stays undefined if online play is not present, so that its button gets no action.
  const online = page.menuAccueilEnLigne && (() => choisirRoleDemarrage("online"));
  const canConnect = page.menuAccueilEnLigne || page.menuAccueilClasse;
  // The parts follow each other without a space or line break, because the test below needs an
  // empty string when no button is drawn. Even one space between them would make the panel appear
  // without buttons.
  const ways = html`${role === "student" && hubButton(runtimeUi("Ma classe"), classroomPage())}${
    isOfflineMode()
      ? hubButton(runtimeUi("Modes de connexion"), canConnect && opens("menuParametres"), "text-btn")
      : hubButton(runtimeUi("Jouer en ligne"), online)
  }`;
  if (!ways.markup) return NOTHING;
  return html`<section class="info-panel hub-line"><div><h2>${runtimeUi("À plusieurs, c’est encore mieux.")}</h2><p class="panel-desc">${runtimeUi("Avec votre classe ou d’autres joueurs.")}</p></div>
<div class="network-actions">${ways}</div></section>`;
}
