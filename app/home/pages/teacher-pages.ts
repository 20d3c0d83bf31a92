// The teacher's pages: competitions between classes, and sessions hosted on this computer for the class.

import { ROUND_STYLES, styleForRound } from "../../core/catalogue/round-levels.ts";
import { isNiveau, NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { CAN_HOST_ROOM, IS_MOBILE_APP } from "../../core/device.ts";
import { getLevelChoiceLabel, getStyleDesc, getStyleLabel } from "../../core/language/labels.ts";
import { getLevelGroupUiLabel, runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { DEFAULT_NAMES, givenName } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { followLevel, roundOperations } from "../../core/screen/round-operations.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { type Choice, selectField } from "../../core/screen/select-field.ts";
import {
  getHubProfile,
  type HubAction,
  hubButton,
  hubCard,
  hubPrepareMenu,
  hubSetMode,
  leadsTo,
  opens,
  renderHubCatalog,
} from "./hub-kit.ts";

/** Whether the teacher has an open room, with or without pupils. */
export const hasOpenRoom = ({ profile }: SavedData): boolean => Boolean(profile.roomCode && profile.adminKey);

/**
 * The names after the screen are those of the page functions that its three cards open. Keep both
 * lists in step when a card is added or removed.
 */
export const competitionsPage = (): HubAction =>
  leadsTo(menuHubTeacherCompetitions, "menuBatailleDeClasses", "menuGuerreDesEcoles", "menuTournoisProf");

/**
 * The names belong to the main button of the session form and to the button shown on mobile
 * instead of the form.
 */
export const sessionsPage = (): HubAction =>
  leadsTo(menuHubTeacherSessions, "lancerSeanceEnseignantSimplifiee", "menuMesClasses");

/**
 * Shows the three kinds of competition as cards. The data is loaded once and serves both the check
 * of the role and the cards.
 */
export function menuHubTeacherCompetitions(): void {
  const data = loadData();
  // The role is checked on opening, not only where the button is drawn. Anyone but a teacher is
  // sent to the choice of role, and no card is built.
  if (getHubProfile(data) !== "teacher") return void page.menuChoixRole?.();
  renderHubCatalog(
    runtimeUi("Compétitions de classe"),
    runtimeUi("Retrouvez vos rendez-vous collectifs."),
    [
      hubCard(
        runtimeUi("Bataille de Classes"),
        runtimeUi("Faites jouer les classes ensemble."),
        opens("menuBatailleDeClasses"),
        "ui/icon-bataille-classes",
        { accent: 6, data },
      ),
      hubCard(
        runtimeUi("Guerre des Écoles"),
        runtimeUi("Retrouvez le classement de votre école."),
        opens("menuGuerreDesEcoles"),
        "ui/guerre-des-ecoles",
        { accent: 2, data },
      ),
      hubCard(
        runtimeUi("Tournois"),
        runtimeUi("Préparez un tournoi pour vos élèves."),
        opens("menuTournoisProf"),
        "ui/icon-tournois",
        { accent: 3, data },
      ),
    ],
    "classes",
  );
}

/**
 * Opens the session form, or an explanation on a device that cannot host a room. The ability to
 * host is tested first, so the two explanations only concern devices without it.
 */
export function menuHubTeacherSessions(): void {
  if (getHubProfile() !== "teacher") return void page.menuChoixRole?.();
  hubPrepareMenu();
  hubSetMode("teacher");
  renderScreen({
    title: runtimeUi("Vos séances"),
    subtitle: runtimeUi("Préparez un jeu collectif avec votre classe."),
    heroBadge: runtimeUi("Espace enseignant"),
    navSection: "sessions",
    // The function is looked up when the button is pressed, not while the screen is drawn.
    backAction: () => page.menuChoixRole?.(),
    content: CAN_HOST_ROOM ? sessionForm(loadData()) : IS_MOBILE_APP ? elsewhere() : serverDown(),
  });
  // This has to follow `renderScreen`, because the fields are searched in the drawn page. The
  // result comes in document order, not in the order of the selector, so the level must stay
  // before the operation in the form. Where an explanation was drawn instead, the list is empty
  // and `level` is undefined.
  const [level, operation] = document.querySelectorAll<HTMLSelectElement>("#teacherClassLevel, #quickOperation");
  if (level) followLevel(level, operation!);
}

const elsewhere = (): Markup =>
  html`<section class="info-panel"><h2>${runtimeUi("Vos classes vous suivent sur mobile.")}</h2>
<p>${runtimeUi("Vous pouvez gérer vos classes, les devoirs et les batailles de classes sur cet appareil.")}</p>
<p>${runtimeUi("Pour héberger une séance sur le réseau local de l’école, utilisez l’application PC.")}</p>
${hubButton(runtimeUi("Mes classes"), opens("menuMesClasses"), "validate-btn")}</section>`;

const serverDown = (): Markup =>
  html`<section class="notice is-warning"><div><h2>${runtimeUi("Les élèves ne peuvent pas rejoindre cet ordinateur.")}</h2>
<p>${runtimeUi("Son serveur de salle n’a pas démarré. Fermez Tallyfox, puis ouvrez-le de nouveau. Si cela continue, redémarrez l’ordinateur.")}</p></div></section>`;

/**
 * Translates the label itself, so callers pass the French source text. The options must arrive
 * already translated, as `levels` and `styles` do.
 */
const choice = (id: string, label: string, options: readonly Choice[], value: string): Markup =>
  selectField({ id, label: runtimeUi(label), options, value });

/**
 * The default name counts as no name. The form then leaves the field empty and shows the name as a
 * placeholder, so the teacher has nothing to delete before typing.
 */
const NO_CLASS = DEFAULT_NAMES.className;

const textField = (id: string, label: string, value: string, maxlength: number, placeholder = ""): Markup =>
  html`<div class="field"><label for="${id}">${runtimeUi(label)}</label><input class="form-input" id="${id}" maxlength="${maxlength}" autocomplete="off" placeholder="${placeholder}" value="${value}"></div>`;

/**
 * Serves two cases: creating a room, and choosing the next game of an open one. Each field is
 * filled from the profile, so the teacher finds the earlier choices again.
 */
function sessionForm(data: SavedData): Markup {
  const { profile } = data;
  const isOpen = hasOpenRoom(data);
  // An unknown or missing level becomes "cm1". The result is used twice, as the selected level and
  // to list the operations, so both fields start in agreement.
  const level = isNiveau(profile.teacherClassLevel) ? profile.teacherClassLevel : "cm1";
  const levels = Object.entries(NIVEAUX).map(
    ([id, { groupe }]): Choice => [id, `${getLevelChoiceLabel(id as Niveau)} — ${getLevelGroupUiLabel(groupe)}`],
  );
  const styles = ROUND_STYLES.map((id): Choice => [id, `${getStyleLabel(id)} — ${getStyleDesc(id)}`]);
  // Built in any case but shown only while no room is open, when the teacher and the class still
  // have to be named.
  const names = html`${textField("studentName", "Nom de l’enseignant", givenName(profile), 40)}
${textField("className", "Classe / groupe", profile.className === NO_CLASS ? "" : profile.className, 60, runtimeUi(NO_CLASS))}`;
  const title = isOpen
    ? runtimeUi("Prochain jeu de la salle {code}", { code: profile.roomCode })
    : runtimeUi("Préparer la séance");
  // An open room changes the title, hides the names, renames the main button and gives the button
  // that ends the session its action. Without a room that action is false. An empty last operation
  // falls back to "melange".
  return html`<section class="info-panel"><h2>${title}</h2><div class="session-fields">
${!isOpen && names}
${choice("teacherClassLevel", "Niveau", levels, level)}
${selectField({ id: "quickOperation", label: runtimeUi("Opération"), options: roundOperations(level, profile._lastQuickOp || "melange") })}
${choice("quickStyle", "Style de partie", styles, styleForRound(profile._lastQuickStyle))}
</div><div class="network-actions">${hubButton(runtimeUi(isOpen ? "Retour dans la salle" : "Créer la salle"), opens("lancerSeanceEnseignantSimplifiee"), "validate-btn")}
${hubButton(runtimeUi("Lancer tout de suite"), opens("lancerSeanceRapideDepuisAccueil"))}
${hubButton(runtimeUi("Terminer la séance"), isOpen && opens("quitterSalleEnseignant"), "text-btn")}</div></section>`;
}
