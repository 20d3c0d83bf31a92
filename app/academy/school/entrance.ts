// The school's tab for a player without a school, or without a connection to it.

import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { countsAsMinor } from "../../core/record/profile-age.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ageNote } from "../../core/sharing/age-note.ts";
import { MAX_ALIAS, MAX_SCHOOL_NAME } from "../../rules/academy/school/guild-management.ts";
import type { AcademyView } from "../session/tabs.ts";
import { academyCommerceHelpMarkup } from "./counter/commerce-help.ts";
import { courtyardPicture } from "./courtyard/courtyard.ts";
import { academyGuildDiscoveryMarkup } from "./guild/discovery.ts";
import { academyCreateSchool, academyJoinSchool } from "./membership.ts";
import { academyEnableOnline, academyRefreshSchool } from "./school-client.ts";
import { schoolState } from "./school-state.ts";

/**
 * Common frame of the messages shown in place of a school. `more` takes a button when the player
 * can do something about it. The heading accepts focus from a script but is not a stop for the Tab
 * key.
 */
const notice = (heading: string, text: string, more?: Markup): Markup =>
  html`<section class="empty school-closed">${renderUiIcon("school")}<h2 tabindex="-1">${heading}</h2><p>${text}</p>${more}</section>`;

/**
 * Offers no button, because nothing on this page can lift the block. The profile is read at each
 * call, so the explanation fits the current age: minors get the rule for younger players with the
 * note on age, others a hint at the settings and parental controls.
 */
export const closedSchool = (): Markup =>
  notice(
    runtimeUi("L’école en ligne est désactivée"),
    countsAsMinor(viewData())
      ? sentences(runtimeUi("Le serveur en ligne est fermé aux plus jeunes."), ageNote())
      : runtimeUi(
          "Les réglages de cet appareil ou le contrôle parental désactivent le jeu en ligne. Votre salle et vos missions restent disponibles.",
        ),
  );

export function unknownSchool({ session, does }: AcademyView): Markup {
  // One flag drives the text, the label and the disabled button below, so they cannot contradict
  // each other.
  const { isBusy } = schoolState(session);
  // While a request is running the button is disabled, so a second press cannot start another. The
  // arrow function hands over the session alone.
  return notice(
    runtimeUi("Retrouver mon école"),
    isBusy ? runtimeUi("Connexion à l’académie…") : runtimeUi("Créez une école ou rejoignez celle de vos amis."),
    html`<button type="button" class="validate-btn" id="academyFindSchool" ${isBusy && "disabled"} ${does((open) => academyRefreshSchool(open))}>${isBusy ? runtimeUi("Chargement…") : runtimeUi("Réessayer")}</button>`,
  );
}

/**
 * For a player who may go online but has not switched it on. There is no school to draw yet, so
 * the picture is the fixed illustration, and the single action is to enable the online mode.
 */
export const offlineSchool = ({ does }: AcademyView): Markup =>
  html`<section class="school-welcome-head"><div class="school-invitation"><h2 tabindex="-1">${runtimeUi("Une guilde, une école entière")}</h2>
<p class="panel-desc">${runtimeUi("Votre salle fonctionne hors ligne. Pour créer une école, rejoindre vos amis et partager les projets, activez le mode en ligne.")}</p>
<button type="button" class="validate-btn" ${does(academyEnableOnline)}>${renderUiIcon("wifi")}${runtimeUi("Activer le mode en ligne")}</button></div>
${courtyardPicture(runtimeUi("Une école enchantée et ses jardins"))}</section>`;

/** Enter in a field presses the button of its form. */
export function foundingSchool(view: AcademyView): Markup {
  // The whole view is kept beside its parts, because the guild search and the help on trade
  // further down need it too.
  const { session, does } = view;
  const { isBusy, alias } = schoolState(session);
  // Either false or the attribute itself, for the buttons that create and join. The fields stay
  // editable during a request.
  const isOff = isBusy && "disabled";
  // The pseudonym stands outside both forms, as it applies to founding and joining alike. Its id
  // must stay: the public guild list reads `academyAlias` when its own field is empty. An empty
  // alias in the state is replaced by a default name, so the field starts filled. `maxlength`
  // limits what the player types, not a value set by the markup. The limits for pseudonym and
  // school name come from the rules, while the code has its own limit of 12 characters.
  return html`<section class="school-welcome"><div class="school-welcome-head"><div class="school-invitation"><h2 tabindex="-1">${runtimeUi("Votre guilde devient une école")}</h2><p class="panel-desc">${runtimeUi("Chaque joueur garde sa propre salle. Ensemble, vous construisez les espaces communs et pouvez visiter les salles des membres.")}</p>
<div class="field school-alias"><label for="academyAlias">${runtimeUi("Votre pseudo dans l’école")}</label><input class="form-input" id="academyAlias" maxlength="${MAX_ALIAS}" autocomplete="nickname" value="${alias || runtimeUi("Apprenti")}"></div></div>
${courtyardPicture(runtimeUi("Une école enchantée à construire ensemble"))}</div>
<div class="school-ways"><section class="info-panel" data-school-form><h3>${renderUiIcon("flag")} ${runtimeUi("Fonder une école")}</h3><div class="field"><label for="academySchoolName">${runtimeUi("Nom de l’école")}</label><input class="form-input" id="academySchoolName" maxlength="${MAX_SCHOOL_NAME}" autocomplete="off" placeholder="${runtimeUi("L’Académie des étoiles")}"></div>
<button type="button" class="validate-btn" ${isOff} ${does(academyCreateSchool)}>${runtimeUi("Créer mon école")}</button></section>
<section class="info-panel" data-school-form><h3>${renderUiIcon("key")} ${runtimeUi("Rejoindre une école")}</h3><div class="field"><label for="academySchoolCode">${runtimeUi("Code d’invitation")}</label><input class="form-input school-code" id="academySchoolCode" maxlength="12" autocomplete="off" autocapitalize="characters" spellcheck="false"></div>
<button type="button" class="mini-action-btn" ${isOff} ${does(academyJoinSchool)}>${runtimeUi("Rejoindre")}</button></section></div>
<p class="academy-note">${runtimeUi("Le pseudo et l’état de votre salle sont visibles par les membres de l’école. Utilisez un pseudo de jeu.")}</p>
${academyGuildDiscoveryMarkup(view)}
<div>${academyCommerceHelpMarkup(view)}</div></section>`;
}
