/*
 * Turns a family from the server into the markup of its screen and sends no request while doing
 * so. The family, the id of the parent who looks at it and the homework counts by player id come
 * in as arguments and are handed down to the panels and rows; nothing is kept between two
 * drawings. The buttons lead to the actions in the neighbouring modules. Adding or removing a
 * child there loads and draws the whole family again instead of changing this markup. The page
 * gives data back through the code field, which the actions find by its id.
 */
import { formatDay } from "../../core/language/format-date.ts";
import { labelled, listed } from "../../core/language/joined-texts.ts";
import { _ti18nFormat, type TextKey, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { Family, FollowedPupil } from "../../rules/replies/class-replies.ts";
import { donnerDevoirEnfantFamilleParId } from "./child-homework.ts";
import {
  ajouterEnfantFamille,
  demanderResetCodeEnfantFamille,
  donnerDevoirEnfantFamille,
  menuDetailEnfantFamille,
  retirerEnfantFamille,
  scannerEnfantFamille,
  voirDevoirsFamille,
} from "./children.ts";
import type { HomeworkCount } from "./homework-counts.ts";
import { editerLabelParent, quitterFamillePrompt } from "./membership.ts";
import { submit, withoutSign, youngerChildren } from "./new-family.ts";
import { familySuggestedLabel } from "./parent-label.ts";

/**
 * Shown in the heading of the form, as in (2/6); the form itself is drawn at any count.
 */
const MOST_CHILDREN = 6;
/**
 * With one parent the invitation code is shown, with two it disappears.
 */
const MOST_PARENTS = 2;

/** The server hears nothing from an offline child or one under fifteen, so it cannot tell which of the two applies. */
export const whyFiguresStandStill = (): string =>
  runtimeUi(
    "Si les chiffres d’un enfant ne bougent plus, son appareil est hors ligne, ou son profil indique moins de 15 ans : tes devoirs ne lui arrivent plus non plus.",
  );

/** The family as the parent `playerId` sees it. */
export const familyView = (
  family: Family,
  playerId: string,
  counts: ReadonlyMap<string, HomeworkCount>,
): Markup => html`<div id="homeworkRequestsBanner"></div>
${parentsPanel(family, playerId)}
${addChildForm(family.students.length)}
${
  family.students.length > 0
    ? html`<ul class="family-children">${family.students.map((child) => childRow(family.id, child, counts.get(child.playerId)))}</ul><p class="panel-desc"><small>${whyFiguresStandStill()}</small></p>`
    : html`<p class="panel-desc">${t("family_no_children")}</p>`
}
<div class="network-actions"><button type="button" class="hub-secondary" ${uiActionAttrs(() => voirDevoirsFamille(family.id))}>${t("family_view_homeworks_btn")}</button>
${family.students.length > 1 && html`<button type="button" class="hub-secondary" ${uiActionAttrs(donnerDevoirEnfantFamille, { asks: true })}>${t("family_homework_all_btn")}</button>`}
<button type="button" class="mini-action-btn is-danger" ${uiActionAttrs(quitterFamillePrompt)}>${t("family_leave_btn")}</button></div>`;

/**
 * Names the parent who is looking first, and the others after them. The code to invite another
 * parent is part of the same panel.
 */
function parentsPanel({ familyName, parentIds, parentLabels, inviteCode }: Family, playerId: string): Markup {
  // A parent without a label gets the default text, which takes the same way through
  // `familySuggestedLabel` as a chosen label.
  const labelOf = (id: string) => familySuggestedLabel(parentLabels[id] || t("family_default_parent"));
  const others = parentIds.filter((id) => id !== playerId).map(labelOf);
  return html`<section class="info-panel"><p class="panel-kicker">${renderUiIcon("group")} ${familyName}</p>
<h2 class="family-parents">${t("family_you_are")} ${labelOf(playerId)}
<button type="button" class="icon-btn" aria-label="${t("family_edit_label_title")}" title="${t("family_edit_label_title")}" ${uiActionAttrs(editerLabelParent)}>${renderUiIcon("edit")}</button>
<small>${others.length > 0 ? html`${t("family_with")} ${listed(others)}` : t("family_alone")}</small></h2>
${parentIds.length < MOST_PARENTS && html`<p class="panel-desc">${t("family_invite_intro")} <strong class="family-code">${inviteCode}</strong></p>`}</section>`;
}

/**
 * The id `familyChildCode` is a contract with children.ts: `ajouterEnfantFamille` reads this field
 * and the scanner writes to it. The length limit of 40 is well above the 14 characters of the
 * placeholder, so a longer code entered by mistake arrives uncut and gets a fitting message.
 * Adding is the main button only while the family has no children.
 */
const addChildForm = (children: number): Markup => html`<form class="info-panel family-form">
<h2>${t("family_add_child_section")} (${children}/${MOST_CHILDREN})</h2>
<div class="field"><label for="familyChildCode">${runtimeUi("Code de rattachement de l’enfant")}</label>
<input class="form-input family-code" id="familyChildCode" maxlength="40" autocomplete="off" autocapitalize="characters" spellcheck="false" placeholder="ABCD-EFGH-JKLM">
<small>${runtimeUi("Dans le profil de l’enfant, génère un code de rattachement pour Famille. Il expire après 15 minutes et ne donne aucun accès à la récupération du compte.")}</small></div>
${youngerChildren()}
<div class="network-actions"><button class="${children === 0 ? "validate-btn" : "mini-action-btn"}" ${submit(ajouterEnfantFamille)}>${renderUiIcon("plus")} ${withoutSign(t("family_add_btn"))}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(scannerEnfantFamille)}>${renderUiIcon("camera")} ${t("family_scan_qr_btn")}</button></div></form>`;

/**
 * `count` is undefined for a child who has no entry in the counts; `homeworkBadge` deals with
 * that.
 */
function childRow(familyId: string, child: FollowedPupil, count: HomeworkCount | undefined): Markup {
  const { playerId, playerName, level, xp, schoolLevel, lastPlayedDate, canHelpRecovery } = child;
  const name = playerName || t("family_unknown");
  // A missing level reads as 1 and missing points as 0. Without a last day the third entry is
  // empty, and the list below skips it.
  const facts = [
    `${t("family_lvl_short")} ${level || 1}`,
    `${xp || 0} ${t("family_xp_short")}`,
    lastPlayedDate && `${t("family_last_played")} ${formatDay(lastPlayedDate)}`,
  ];
  // The tooltip names the child, so that the same buttons in several rows can be told apart. The
  // comparison respects case: the label "Devoir" is not found in "Donner un devoir à Léo", so both
  // are joined, while "devoir" would be found and the title used alone.
  const button = (icon: UiIconName, key: TextKey, tooltip: TextKey, act: () => unknown, kind = "mini-action-btn") => {
    const title = _ti18nFormat(t(tooltip), { name });
    const label = t(key);
    // The spoken name must contain the visible label, for users of voice control.
    const spoken = title.includes(label) ? title : labelled(label, title);
    return html`<button type="button" class="${kind}" title="${title}" aria-label="${spoken}" ${uiActionAttrs(act)}>${renderUiIcon(icon)} ${label}</button>`;
  };
  // The texts use `name` with its fallback, but the actions get the unchanged `playerName`, which
  // may be empty; `retirerEnfantFamille`, for one, puts in its own wording. The button for the
  // help code appears only for a child whose record allows it.
  return html`<li class="info-panel family-child">${renderUiIcon("profile")}
<div><h3><button type="button" class="family-child-name" ${uiActionAttrs(() => menuDetailEnfantFamille(playerId))}>${name}</button> ${homeworkBadge(count)}</h3>
<p class="num family-facts">${facts.map((fact) => fact && html`<span>${fact}</span>`)}</p></div>
<div class="network-actions">${button("book", "family_btn_homework", "family_tooltip_homework", () => donnerDevoirEnfantFamilleParId(familyId, playerId, playerName, schoolLevel))}
${button("file", "family_btn_their_homeworks", "family_tooltip_their", () => voirDevoirsFamille(familyId, playerId))}
${canHelpRecovery && button("key", "family_btn_help_code", "family_tooltip_help_code", () => demanderResetCodeEnfantFamille(familyId, playerId, playerName))}
${button("close", "family_btn_remove", "family_tooltip_remove", () => retirerEnfantFamille(playerId, playerName), "text-btn family-remove")}</div></li>`;
}

/**
 * Homework still to do hides what is done: 2 active and 5 done shows only the 2. The default value
 * covers a child without an entry and leads to the text for no homework.
 */
function homeworkBadge({ active, done }: HomeworkCount = { active: 0, done: 0 }): Markup {
  if (active > 0)
    return html`<span class="chip is-lit">${active === 1 ? t("family_hw_active_one") : _ti18nFormat(t("family_hw_active_n"), { n: active })}</span>`;
  if (done > 0)
    return html`<span class="chip family-done">${renderUiIcon("check")} ${runtimeUi("{n} {n|devoir terminé|devoirs terminés}", { n: done })}</span>`;
  return html`<span class="chip family-done">${t("family_hw_none")}</span>`;
}
