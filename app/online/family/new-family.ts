// For a parent without a family: create one, or join the other parent's.

import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { creerFamille, rejoindreFamille } from "./membership.ts";
import { labelField } from "./parent-label.ts";

/** The button has an icon with the same meaning. */
export const withoutSign = (text: string): string => text.replace(/^(🆕|➕)\s*/u, "");

/** Also called when Enter is pressed in a field. */
export const submit = (send: () => unknown): Markup =>
  uiActionAttrs(
    (event) => {
      // The form buttons built with this have no `type`, so they are submit buttons. Without this
      // line, a press would also send the form and load the page anew, and the typed values would
      // be lost.
      event.preventDefault();
      // The result is passed on, so a promise from `send` is not dropped here.
      return send();
    },
    { asks: true },
  );

/** Families are on the maker's server, which does not accept children under fifteen. */
export const youngerChildren = (): Markup =>
  html`<p class="panel-desc"><small>${runtimeUi("Un enfant peut rejoindre la famille à partir de 15 ans. Avant, suis ses progrès sur son propre appareil, dans l’Espace parents (Paramètres, puis Mode Parent).")}</small></p>`;

/**
 * Both forms are on the page together, so each label field has its own id, `parentLabelCreate` or
 * `parentLabelJoin`. After this markup is in the document, `followLabelField` must be called for
 * "Create" and for "Join"; until then, choosing the last option leaves the field for a typed label
 * hidden. The code field takes 7 characters, which is the length of "ABC-123" with its hyphen.
 */
export const newFamilyForms = (): Markup => html`<section class="info-panel">
<p class="panel-kicker">${renderUiIcon("badge")} ${withoutSign(t("family_first_kicker"))}</p>
<h2>${t("family_first_title")}</h2><p class="panel-desc">${t("family_first_desc")}</p>${youngerChildren()}</section>
<div class="family-ways"><form class="info-panel family-form"><h2>${renderUiIcon("user-add")} ${withoutSign(t("family_create_section"))}</h2>
<div class="field"><label for="familyNameInput">${t("family_name_label")}</label>
<input class="form-input" id="familyNameInput" maxlength="40" autocomplete="off" placeholder="${t("family_name_placeholder")}"></div>
${labelField("Create", t("family_label_question"))}
<button class="validate-btn" ${submit(creerFamille)}>${t("family_create_btn")}</button></form>
<form class="info-panel family-form"><h2>${renderUiIcon("group")} ${t("family_join_section")}</h2><p class="panel-desc">${t("family_join_desc")}</p>
<div class="field"><label for="familyJoinCode">${t("family_invite_label")}</label>
<input class="form-input family-code" id="familyJoinCode" maxlength="7" autocomplete="off" autocapitalize="characters" spellcheck="false" placeholder="ABC-123"></div>
${labelField("Join", t("family_label_question"))}
<button class="mini-action-btn" ${submit(rejoindreFamille)}>${t("family_join_btn")}</button></form></div>`;
