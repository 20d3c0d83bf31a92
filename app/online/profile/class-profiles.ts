// The two profiles for lessons: the pupil's, who plays in a room, and the teacher's, whose computer hosts the room.

import { LEVELS, type Niveau, OPERATIONS, STYLES } from "../../core/catalogue/tables.ts";
import { IS_MOBILE_APP } from "../../core/device.ts";
import { getLevelChoiceLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { type TextPart, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { sanitizeTargetScore } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { hubButton } from "../../home/pages/hub-kit.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { accountRenderScope, accountUiLabel } from "../account/account-ui.ts";
import { renderDataRights } from "../account/data-rights.ts";
import { menuClassementPartage } from "../classroom/room-table.ts";
import { connectIconPack, renderProfileIconPackSelector } from "../personalization/icon-pack.ts";
import { renderStoredCode } from "../recovery/recovery-code.ts";
import "./neighbours.ts";
import { classChallengeStyle } from "./profile-draft.ts";
import { textField } from "./profile-fields.ts";
import { renderAccount, renderLastGames, renderProfileLinks } from "./profile-foot.ts";
import { followForm, saveButton } from "./profile-frame.ts";
import { renderProfileHead } from "./profile-head.ts";
import { enregistrerProfilClasse, enregistrerProfilEnseignant } from "./profile-saves.ts";
import { menuProfilSolo } from "./solo-profile.ts";

/**
 * Takes the French text itself, where `t` takes a key. For a reader of English, "Enseignant" comes
 * back as "Teacher".
 */
const say = runtimeUi;

/**
 * Draws the pupil's form. `getProfileDraft` finds the inputs by the ids given here, so an id
 * changed on one side only would make the save keep the old value without any error. `roomName`
 * and `teacherClassLevel` have no input here and therefore keep their saved values. The room
 * button is a `type="button"`, because without a type it would submit the form and Enter would
 * press it instead of the save button.
 */
export const menuProfilClasse = (): void =>
  accountRenderScope(() => {
    const { profile } = viewData();
    renderClassProfile(
      "profile_classroom",
      say("Joueur en classe"),
      html`<section class="info-panel profile-fields">${renderProfileIconPackSelector(viewData())}
${textField({ id: "studentName", label: say("Prénom ou pseudo"), value: profile.studentName, placeholder: say("Ton prénom"), maxLength: 40 })}
${classNameField(profile)}
${textField({ id: "teamName", label: say("Équipe"), value: profile.teamName, standard: "Équipe 1", maxLength: 40 })}</section>
<section class="info-panel profile-fields"><h2>${say("Rejoindre une salle")}</h2>
${roomCodeField(profile)}
${textField({ id: "hostUrl", label: say("Adresse IP enseignant (optionnel)"), value: profile.hostUrl, placeholder: say("Automatique ou ex. 192.168.1.100:31845"), maxLength: 60 })}
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => menuClassementPartage({}))}>${accountUiLabel("{v7} Voir la salle", "flag")}</button></section>
${saveButton(accountUiLabel("{v8} Enregistrer", "save"), enregistrerProfilClasse)}`,
    );
  });

interface TeacherProfileOptions {
  /** Tells why a room could not be opened. */
  notice?: string;
}

/**
 * Draws the teacher's form. The default `{}` lets `menuProfil` call it without an argument. A
 * saved name "Élève" equals the field's `standard`, so the input is drawn empty with "Enseignant"
 * as its placeholder. Left alone, it counts as unchanged and the save keeps "Élève".
 */
export const menuProfilEnseignant = ({ notice }: TeacherProfileOptions = {}): void =>
  accountRenderScope(() => {
    const { profile } = viewData();
    renderClassProfile(
      "profile_teacher",
      say("Profil enseignant"),
      html`${notice && html`<p class="notice is-warning" role="alert">${renderUiLabel(notice)}</p>`}
<section class="info-panel profile-fields">${renderProfileIconPackSelector(viewData())}
${textField({ id: "studentName", label: say("Nom de l'enseignant"), value: profile.studentName, standard: "Élève", placeholder: say("Enseignant"), maxLength: 40 })}
${classNameField(profile)}
${selectField({
  id: "teacherClassLevel",
  label: say("Niveau de la classe"),
  value: profile.teacherClassLevel,
  options: LEVELS.map((niveau) => [niveau, getLevelChoiceLabel(niveau as Niveau)]),
})}</section>
${hostedRoom(profile)}
${classChallenge(profile)}
${saveButton(accountUiLabel("{v17} Enregistrer le profil enseignant", "save"), enregistrerProfilEnseignant)}`,
    );
  });

/**
 * Puts the head, the links and the folds around the fields of either class profile. The
 * intersection in the type of `key` admits only a key that has both a title and a subtitle, so a
 * profile with one of the texts missing does not compile.
 */
function renderClassProfile(
  key: TextPart<"", "_subtitle"> & TextPart<"", "_title">,
  badge: string,
  fields: Markup,
): void {
  const data = viewData();
  // Only `fields` stand inside the form. Controls among the links and folds neither submit it nor
  // mark it as changed. After an account was deleted, `renderAccount` shows a notice in place of
  // the recovery code, so `renderStoredCode` is added for that case alone.
  renderScreen({
    title: renderUiLabel(t(`${key}_title`)),
    subtitle: t(`${key}_subtitle`),
    heroBadge: badge,
    accent: "hero-style",
    compact: true,
    navSection: "profile",
    backAction: () => menuPrincipal(),
    homeAction: menuChoixRole,
    content: html`${renderProfileHead(data)}<form class="settings-form">${fields}</form>
${renderProfileLinks(data, hubButton(t("profile_role"), menuProfilSolo))}
<div class="profile-folds">${renderLastGames(data)}${renderAccount(data)}
${data.profile.remoteAccountDeleted && renderStoredCode(data)}
${renderDataRights()}</div>`,
  });
  connectIconPack();
  // Must follow `renderScreen`: it looks up `.settings-form` in the document and would throw if
  // the form were not drawn yet.
  followForm();
}

/**
 * Used by both class forms, so pupil and teacher edit the same saved field. A saved "Classe libre"
 * is drawn as an empty input with the translated name as placeholder, while "CM1 A" is drawn as it
 * is.
 */
const classNameField = ({ className }: SavedProfile) =>
  textField({
    id: "className",
    label: say("Classe / groupe"),
    value: className,
    standard: "Classe libre",
    maxLength: 60,
  });

/**
 * Has no `standard`, so the saved code is drawn unchanged. The limit of 10 restricts what the
 * player types, not a value that is already saved.
 */
const roomCodeField = ({ roomCode }: SavedProfile) =>
  textField({ id: "roomCode", label: say("Code de salle"), value: roomCode, maxLength: 10 });

/**
 * Draws the fields of the teacher's room. The host box is drawn ticked whatever is saved, which is
 * why the draft reads it with `ticked`: with `edited`, an untouched box would count as unchanged
 * and the saved value would win over the one on the screen. Of `adminKey`, only its presence
 * matters here, and its value does not enter the markup. The create button looks up
 * `page.createHostedRoom` when pressed and does nothing if no module has offered it.
 */
function hostedRoom(profile: SavedProfile): Markup {
  return html`<section class="info-panel profile-fields"><h2>${say("Salle connectée")}</h2>
${IS_MOBILE_APP && html`<p class="notice"><span><strong>${accountUiLabel("{v0} Mode tablette", "scan")}</strong> ${say("Sur tablette, la séance de classe passe par le serveur en ligne au lieu du réseau local. Les élèves rejoignent avec un")} <strong>${say("code de salle")}</strong> ${say("(pas besoin d’adresse IP). Les données sont chiffrées (HTTPS) et la salle est supprimée automatiquement après 8h. Les fonctionnalités sont identiques à celles d’un ordinateur.")}</span></p>`}
${textField({ id: "roomName", label: say("Nom de la salle"), value: profile.roomName, standard: "Salle A", maxLength: 40 })}
${roomCodeField(profile)}
<p class="panel-desc">${say("L'application remplit automatiquement l'adresse du poste enseignant quand la salle est créée.")}</p>
<label><input type="checkbox" id="isTeacherHost" checked>${say("Ce poste est le poste enseignant hôte")}</label>
${!profile.adminKey && html`<p class="panel-desc"><strong>${say("Clé enseignant manquante")}</strong> ${say("Régénère une salle depuis ce poste pour sécuriser les actions enseignant.")}</p>`}
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => page.createHostedRoom?.({ openRoom: true }))}>${accountUiLabel("{v9} Créer et ouvrir la salle", "badge")}</button></section>`;
}

/**
 * Draws the saved challenge. Its inputs are compared with their drawn state on saving, so a
 * challenge that arrives from another device while the form is open survives unless the teacher
 * edited that same field.
 */
function classChallenge({ teacherChallenge }: SavedProfile): Markup {
  const { title, operation, targetScore, active } = teacherChallenge;
  // The list must match `classChallengeStyle`, which gives the select its value. A saved
  // "ascension" is shown as "normal". Without that mapping, the value would belong to none of the
  // options.
  const styles = Object.keys(STYLES).filter((id) => id !== "ascension");
  // With `min` and `step` both 5, the browser accepts 5, 10, 15 and so on. The score is sanitised
  // before it is drawn and again in the draft, because the player can type another number.
  return html`<section class="info-panel profile-fields"><h2>${say("Défi enseignant")}</h2>
${textField({ id: "teacherChallengeTitle", label: say("Titre du défi"), value: title, standard: "Défi de classe", maxLength: 60 })}
${selectField({ id: "teacherChallengeOperation", label: say("Opération"), value: operation, options: OPERATIONS.map(({ id }) => [id, getOperationLabel(id)]) })}
${selectField({ id: "teacherChallengeStyle", label: say("Style"), value: classChallengeStyle(teacherChallenge), options: styles.map((id) => [id, getStyleLabel(id)]) })}
<div class="field"><label for="teacherChallengeScore">${say("Score cible")}</label><input class="form-input" id="teacherChallengeScore" type="number" min="5" step="5" value="${sanitizeTargetScore(targetScore)}"></div>
<label><input type="checkbox" id="teacherChallengeActive" ${active && "checked"}>${say("Activer le défi de classe")}</label>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => page.publierDefiEnseignant?.())}>${accountUiLabel("{v10} Publier le défi", "announcement")}</button></section>`;
}

// Runs when the module loads and makes the teacher's profile reachable through `page`, for callers
// whose import would close a circle.
offerScreens({ menuProfilEnseignant });
