// The pages "Les défis", with the challenges of the day, of the week and of friends, and "Votre collection", with everything
// that was earned.

import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer, page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { lancerDefiAmi } from "../../core/sharing/challenge-code.ts";
import { scannerQRCode } from "../../core/sharing/qr-scan.ts";
import { menuCollection } from "../../game/cards/card-screens.ts";
import { getChallengeUiPresentation } from "../../game/progress/challenge-texts.ts";
import { getDailyChallenge, getWeeklyChallenge } from "../../game/progress/challenges.ts";
import { getPendingLearningChests } from "../../game/progress/learning-results.ts";
import { renderDailyObjectivesCard } from "../../game/progress/objectives-card.ts";
import { getBadgeProgress } from "../../game/rewards/badge-catalog.ts";
import { menuBadges } from "../../game/rewards/badge-screens.ts";
import { menuRecompensesApprentissage } from "../../game/rewards/learning-rewards.ts";
import { lancerDefiDuJour, lancerDefiHebdo } from "../../game/setup/challenge-launch.ts";
import { menuNiveau } from "../../game/setup/solo-setup.ts";
import { hubButton, hubCard, opens, renderHubCatalog } from "./hub-kit.ts";
import { weeklyGameMission } from "./weekly-mission.ts";
import { menuWeeklyGameMission } from "./weekly-mission-page.ts";

/**
 * Draws the page from one reading of the saved data, so that all cards agree with each other.
 * Progress is worked out anew at each call, and a page that is already open does not change by
 * itself.
 */
export function menuHubChallenges(): void {
  const data = loadData();
  // The challenge is turned into display texts first. The cards below use only its label,
  // description and completed state.
  const daily = getChallengeUiPresentation(getDailyChallenge(data));
  const weekly = getChallengeUiPresentation(getWeeklyChallenge(data));
  // Taken out as a constant because the card's click handler uses it later. TypeScript keeps the
  // check for a missing value inside the arrow function only for a constant, not for a property of
  // weekly.
  const { operation } = weekly;
  // Used in both states of the weekly card. With 12 of 20 done it ends in "· 12/20".
  const weeklyCount = `${weekly.label} · ${weekly.current}/${weekly.target}`;
  // The number of finished steps, shown in the title of the last card against a fixed total of 3.
  // If the mission gets another number of steps, that text must change too.
  const { steps } = weeklyGameMission(data);
  // A completed challenge drops its description but can still be pressed. The weekly card starts
  // the challenge directly if it has an operation, otherwise it opens menuNiveau. The mission card
  // gets its action only when page.menuSudoku exists.
  const cards = [
    hubCard(
      runtimeUi("Défi du jour"),
      daily.completed ? runtimeUi("✓ Réussi · ") + daily.label : sentences(daily.label, daily.desc),
      lancerDefiDuJour,
      "modes/icon-defi-du-jour",
      { accent: 3, data },
    ),
    hubCard(
      runtimeUi("Défi de la semaine"),
      weekly.completed ? weeklyCount : sentences(weeklyCount, weekly.desc),
      operation ? () => lancerDefiHebdo(operation) : menuNiveau,
      "modes/icon-defi-de-la-semaine",
      { accent: 3, data },
    ),
    hubCard(
      runtimeUi("Ascension"),
      runtimeUi("Grimpez les paliers du CE1 au concours."),
      opens("menuAscension"),
      "modes/ascension",
      { accent: 4, data },
    ),
    hubCard(
      runtimeUi("Classement solo"),
      runtimeUi("Retrouvez vos scores et le classement."),
      opens("menuClassementSolo"),
      "online/classement-solo",
      { accent: 6, data },
    ),
    hubCard(
      runtimeUi("Mission de la semaine · {done}/3", { done: steps }),
      runtimeUi("La machine des équilibres"),
      page.menuSudoku && menuWeeklyGameMission,
      "modes/academie-savoirs",
      { accent: 5, data },
    ),
  ];
  // Enter in the field presses the form's button. The form itself must not be sent.
  const play = uiActionAttrs((event) => {
    // A button without a type submits its form, and the browser would then load the page anew and
    // leave the current screen.
    event.preventDefault();
    lancerDefiAmi();
  });
  // The last argument adds content that is not a card: the day's objectives, folded at first, and
  // the form for a friend's code. The id "welcomeChallengeCode" appears three times, in the label,
  // the field and the call of the scanner, and must stay the same in all of them.
  renderHubCatalog(
    runtimeUi("Les défis"),
    runtimeUi("De petites victoires à votre rythme."),
    cards,
    "home",
    html`<details class="fold"><summary>${runtimeUi("Mes objectifs du jour")}</summary>${renderDailyObjectivesCard(data)}</details>
<form class="info-panel code-form"><h2>${runtimeUi("Un défi entre amis")}</h2><p class="panel-desc">${runtimeUi("Entrez un code de défi ou scannez son QR.")}</p>
<div class="field"><label for="welcomeChallengeCode">${runtimeUi("Code du défi")}</label><input class="form-input" id="welcomeChallengeCode" placeholder=" " maxlength="30" autocomplete="off"></div>
<div class="network-actions"><button class="validate-btn" ${play}>${runtimeUi("Jouer le défi")}</button>${hubButton(runtimeUi("Scanner le QR"), () => scannerQRCode("welcomeChallengeCode"))}</div></form>`,
  );
}

/**
 * Works like the page above, but has cards only. The counts for badges and chests are taken when
 * the page is drawn, so it must be opened again to show what was earned since.
 */
export function menuHubCollection(): void {
  const data = loadData();
  const { earned, total } = getBadgeProgress(data);
  // Only the number is needed here. The chests themselves are left to
  // menuRecompensesApprentissage.
  const count = getPendingLearningChests(data).length;
  // The chest card stays in the list when nothing is waiting, but its action is then false instead
  // of a function. The text chooses the singular or plural by the count, so 1 gives "1 récompense"
  // and 3 gives "3 récompenses".
  const cards = [
    hubCard(
      runtimeUi("Glimmerkins"),
      runtimeUi("Retrouvez vos créatures et vos cartes."),
      menuCollection,
      "ui/icon-collection-cartes",
      { accent: 5, data },
    ),
    hubCard(
      runtimeUi("Badges"),
      runtimeUi("{earned}/{total} badges obtenus.", { earned, total }),
      menuBadges,
      "ui/icon-mes-badges",
      { accent: 3, data },
    ),
    hubCard(
      runtimeUi("Personnalisation"),
      runtimeUi("Avatars et fonds d’écran gagnés en jouant."),
      opens("menuPersonnalisation"),
      "ui/icon-parametres",
      { accent: 2, data },
    ),
    hubCard(
      runtimeUi("Coffres à ouvrir"),
      runtimeUi("{count} {count|récompense|récompenses} de vos activités.", { count }),
      count > 0 && menuRecompensesApprentissage,
      "ui/icon-collection-cartes",
      { accent: 3, data },
    ),
  ];
  // The navigation section is "collection" here, while the challenges belong to "home".
  renderHubCatalog(
    runtimeUi("Votre collection"),
    runtimeUi("Les récompenses et la personnalisation au même endroit."),
    cards,
    "collection",
  );
}

offer({ menuHubChallenges, menuHubCollection });
