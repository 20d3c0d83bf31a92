// The form with which a parent gives homework to one child.

import { getOperationsForLevel, isNiveau, LEVELS, OPERATIONS } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel, getOperationLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { appErrorUi } from "../../core/language/runtime-texts.ts";
import { offerScreens, page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { numberField, selectField } from "../teacher/form-fields.ts";
import { familyRequest } from "./family-request.ts";
import { fieldText } from "./membership.ts";

/**
 * Limits the field and is applied again when sending, because the default title is put in by code
 * and `maxlength` only restricts typing.
 */
const LONGEST_TITLE = 80;
/**
 * `usual` is the starting value and also replaces an unreadable entry; `most` is the upper limit
 * that `countIn` enforces.
 */
const GAMES = { usual: 3, most: 20 };
const DAYS = { usual: 7, most: 14 };

/** The form starts with the child's own level. */
export function donnerDevoirEnfantFamilleParId(
  familyId: string,
  childId: string,
  childName: string,
  schoolLevel = "",
): void {
  const name = childName || t("family_homework_default_child");
  const send = () => validerDevoirEnfantFamille(familyId, childId, childName);
  // If no family screen has been offered to `page`, the optional call does nothing and the form
  // stays open.
  const back = () => page.menuFamille?.();
  renderScreen({
    title: t("family_homework_title"),
    subtitle: _ti18nFormat(t("family_homework_subtitle"), { name }),
    heroBadge: t("family_badge"),
    navSection: "homeworks",
    backAction: back,
    content: html`<form class="info-panel family-form">
<div class="field"><label for="devTitle">${t("family_homework_title_label")}</label><input class="form-input" id="devTitle" maxlength="${LONGEST_TITLE}" autocomplete="off" value="${_ti18nFormat(t("family_homework_title_default"), { name })}"></div>
${selectField(
  "devNiveau",
  t("family_homework_level_label"),
  LEVELS.filter(isNiveau).map((level) => [level, getLevelChoiceLabel(level)]),
  { chosen: schoolLevel },
)}
${selectField(
  "devOp",
  t("family_homework_op_label"),
  OPERATIONS.map(({ id }) => [id, getOperationLabel(id)]),
)}
${selectField("devStyle", t("family_homework_style_label"), [
  ["normal", t("family_homework_style_normal")],
  ["endurant", t("family_homework_style_endurant")],
  ["contre_montre", t("family_homework_style_tm")],
])}
<div class="family-counts">${numberField("devMin", t("family_homework_min_label"), GAMES)}${numberField("devDays", t("family_homework_days_label"), DAYS)}</div>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(send, { asks: true })}>${t("family_homework_btn")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(back)}>${t("family_cancel_btn")}</button></div></form>`,
  });
  // The fields exist only once `renderScreen` has run, so the listeners are attached after it.
  document.getElementById("devNiveau")?.addEventListener("change", offerOperations);
  document.getElementById("devOp")?.addEventListener("change", ({ target }) => {
    const list = target as HTMLSelectElement;
    // Remembers what the parent chose. Setting `value` from code fires no change event, so a
    // replacement made by `offerOperations` does not overwrite this memory.
    list.dataset["wanted"] = list.value;
  });
  // Fits the operations to the level chosen at the start, before the parent touches anything.
  offerOperations();
}

/** Offers only the operations of the chosen level. A choice that the level does not have returns with a level that has it. */
function offerOperations(): void {
  const list = document.querySelector<HTMLSelectElement>("#devOp")!;
  const open: string[] = getOperationsForLevel(fieldText("devNiveau")).map(({ id }) => id);
  // Both properties are set because some browsers still show hidden options in a list; a disabled
  // one cannot be picked there either.
  for (const option of list.options) option.hidden = option.disabled = !open.includes(option.value);
  const { wanted = list.value } = list.dataset;
  // If the parent picks an operation and then a level without it, the first operation of that
  // level is selected. Back at a level that has it, the remembered one returns. This relies on
  // each level having at least one operation.
  list.value = open.includes(wanted) ? wanted : open[0]!;
}

/**
 * Rounds first, then limits. For the number of games, "2.6" gives 3, "50" gives 20 and "-4" gives
 * 1. An empty field, "0" or a text that is no number gives the usual 3, because 0 and NaN are both
 * falsy.
 */
const countIn = (id: string, { usual, most }: typeof GAMES): number =>
  Math.min(Math.max(Math.round(Number(fieldText(id))) || usual, 1), most);

export async function validerDevoirEnfantFamille(familyId: string, childId: string, childName: string): Promise<void> {
  // Families use the same homework request as classes: the parent goes in as the teacher, the
  // family as the class and the child as the only target.
  const { playerId: teacherId, accountToken, isCurrent } = familyRequest();
  try {
    await RoomClient.createHomework(ONLINE_SERVER_URL, {
      teacherId,
      accountToken,
      classId: familyId,
      title: (fieldText("devTitle") || t("family_homework_title_label")).trim().slice(0, LONGEST_TITLE),
      operation: fieldText("devOp"),
      niveau: fieldText("devNiveau"),
      style: fieldText("devStyle"),
      minParties: countIn("devMin", GAMES),
      deadlineDays: countIn("devDays", DAYS),
      targetStudents: [childId],
    });
    // The homework is already created at this point. If the request is no longer current, only the
    // message and the change of screen are skipped.
    if (!isCurrent()) return;
    const name = childName || t("family_homework_default_child");
    showOnlineToast(_ti18nFormat(t("family_homework_success"), { name }));
    page.menuFamille?.();
  } catch (error) {
    // A failure leaves the form open with its entries, so the parent can send it again.
    if (isCurrent()) showOnlineToast(`⚠️ ${appErrorUi(error)}`);
  }
}

offerScreens({ donnerDevoirEnfantFamilleParId });
