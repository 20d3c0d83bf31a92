// The profile for playing outside of a classroom.

import { NATIONALITIES, NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { getNationalityUiLabel, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel, uiLabelText } from "../../core/look/icons.ts";
import { getCosmeticState } from "../../core/look/player-theme.ts";
import { offerScreens } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { accountRenderScope } from "../account/account-ui.ts";
import { renderDataRights } from "../account/data-rights.ts";
import { nameRefusal } from "../home/online-name.ts";
import { connectIconPack, renderProfileIconPackSelector } from "../personalization/icon-pack.ts";
import { connectLooks } from "../personalization/looks.ts";
import { renderPlayerAvatarPicker, renderWallpaperPicker } from "../personalization/pickers.ts";
import { renderTitlePicker } from "../personalization/title-choice.ts";
import { renderStoredCode } from "../recovery/recovery-code.ts";
import { textField } from "./profile-fields.ts";
import { renderAccount, renderLastGames, renderProfileLinks } from "./profile-foot.ts";
import { fold, followForm, saveButton } from "./profile-frame.ts";
import { renderProfileHead } from "./profile-head.ts";
import { enregistrerProfilSolo } from "./profile-saves.ts";
import { connectSchoolSearch, renderSchoolResults, schoolSearchNotice } from "./school-search.ts";

/**
 * The entry point of this screen. Open it through this function and not through
 * renderAccountSoloProfile, so that drawing always happens inside accountRenderScope.
 */
export const menuProfilSolo = (): void => accountRenderScope(renderAccountSoloProfile);

/**
 * Draws the whole screen from one view of the saved data, then connects the parts that need their
 * elements in the page. Everything the save button covers sits inside the form; the profile head,
 * the links and the data rights stay outside it.
 */
function renderAccountSoloProfile(): void {
  const data = viewData();
  const cosmetics = getCosmeticState(data);
  renderScreen({
    title: renderUiLabel(t("profile_solo_title")),
    subtitle: t("profile_solo_subtitle"),
    heroBadge: runtimeUi("Joueur solo"),
    accent: "hero-style",
    compact: true,
    navSection: "profile",
    backAction: menuChoixRole,
    homeAction: menuChoixRole,
    content: html`${renderProfileHead(data)}
<form class="settings-form"><section class="info-panel profile-fields">${renderProfileIconPackSelector(data)}</section>
${renderAccount(data)}
<section class="info-panel profile-fields">${aboutFields(data)}</section>
<div class="profile-folds">${fold("profile_choose_avatar", renderPlayerAvatarPicker(cosmetics))}
${fold("profile_choose_wallpaper", renderWallpaperPicker(cosmetics))}
${renderTitlePicker(data)}${renderStoredCode(data)}${renderLastGames(data)}</div>
${saveButton(renderUiLabel(t("profile_save_btn")), enregistrerProfilSolo)}
</form>
${renderProfileLinks(data)}
${renderDataRights()}`,
  });
  // The connecting calls come after renderScreen, because connectSchoolSearch looks up its field
  // in the document. If the field were not there yet, it would attach no input listener and raise
  // no error, and typing would simply suggest nothing.
  connectSchoolSearch();
  connectLooks();
  connectIconPack();
  followForm();
}

/**
 * The keys are the values of the options and the right-hand sides are text keys. The order here is
 * the order in the menu, after the empty "--" choice.
 */
const GENDERS = { M: "profile_gender_boy", F: "profile_gender_girl", O: "profile_gender_other" } as const;
/**
 * Each role is also the end of a text key, such as "profile_role_parent", so a new role needs a
 * text of that name. "eleve" is what the field shows when no role is saved.
 */
const ROLES = ["eleve", "parent", "adulte", "enseignant"] as const;

/**
 * Builds the fields about the player from the saved profile and settings. It only returns markup:
 * the suggestions below the school field work once connectSchoolSearch has run.
 */
function aboutFields(data: SavedData): Markup {
  const { profile, settings } = data;
  // The level chosen in the settings wins, and the class level set by a teacher stands in when
  // there is none. The same value selects the option and decides whether "concours" is listed, so
  // a player who has that level from either source still sees it selected.
  const level = settings.defaultLevel || profile.teacherClassLevel;
  // Empty values are handled field by field. A missing first name is filled with the default name,
  // since the field is required. Gender and nationality start with an option whose value is "", so
  // leaving them open is possible. Under the online name, the text of nameRefusal replaces the
  // general warning whenever there is one. For the age, 5 and 99 are limits that the browser
  // checks in the form, not a correction of the saved value.
  return html`${textField({
    id: "studentName",
    label: t("profile_first_name"),
    value: profile.studentName || t("profile_first_name_default"),
    placeholder: t("profile_first_name_placeholder"),
    maxLength: 40,
    required: true,
  })}
${textField({
  id: "onlinePseudo",
  label: html`${t("profile_online_pseudo")} <small>${t("profile_online_pseudo_visible")}</small>`,
  value: profile.onlinePseudo,
  hint: nameRefusal() || renderUiLabel(t("profile_pseudo_warning")),
  placeholder: t("profile_online_pseudo_placeholder"),
  maxLength: 20,
})}
${selectField({
  id: "gender",
  label: t("profile_gender"),
  value: profile.gender,
  options: [["", "--"], ...Object.entries(GENDERS).map(([id, key]): [string, string] => [id, uiLabelText(t(key))])],
})}
<div class="field"><label for="age">${t("profile_age")}</label><input class="form-input" id="age" type="number" min="5" max="99" value="${profile.age}" placeholder="${t("profile_age_placeholder")}"></div>
${selectField({
  id: "nationality",
  label: t("profile_nationality"),
  value: profile.nationality,
  options: [
    ["", t("profile_nationality_choose")],
    ...NATIONALITIES.map((item): [string, string] => [item.code, getNationalityUiLabel(item)]),
  ],
})}
${fold("profile_school_summary", schoolField(profile))}
${selectField({
  id: "userTypeSelect",
  label: t("profile_role"),
  value: settings.userType || "eleve",
  hint: t("profile_role_help"),
  options: ROLES.map((role) => [role, uiLabelText(t(`profile_role_${role}`))]),
})}
${selectField({
  id: "defaultLevelSelect",
  label: t("profile_default_level"),
  value: level,
  hint: runtimeUi("Après enregistrement, ce niveau et les précédents sont accessibles pour réviser."),
  // Only listed for players who already have the competition level: otherwise saving would store another one.
  options: Object.entries(NIVEAUX)
    .filter(([niveau]) => niveau !== "concours" || niveau === level)
    .map(([niveau]) => [niveau, getLevelChoiceLabel(niveau as Niveau)]),
})}`;
}

/**
 * The id must stay equal to FIELD in school-search.ts, which finds the field by it. The result
 * list has to be drawn along with it: without that element a typed text starts no search. The
 * notice in the hint tells the player which data leave the device, so it belongs wherever this
 * field is shown. A name typed by hand is as good as a chosen one, since a choice only fills in
 * the same field.
 */
const schoolField = ({ school }: SavedData["profile"]): Markup =>
  textField({
    id: "schoolSearch",
    // The heading of the open section already shows this text.
    label: html`<span class="sr-only">${uiLabelText(t("profile_school_summary"))}</span>`,
    value: school,
    placeholder: t("profile_school_placeholder"),
    maxLength: 100,
    after: renderSchoolResults(),
    hint: html`${t("profile_school_hint")}<br>${schoolSearchNotice()}`,
  });

// Runs when the module is loaded, so the screen is offered under this name only once something has
// imported the module.
offerScreens({ menuProfilSolo });
