// Homework for one pupil, at the pupil's own level.
import { getOperationsForLevel, OPERATIONS } from "../../core/catalogue/tables.ts";
import { quoted } from "../../core/language/joined-texts.ts";
import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { showOnlineToast } from "../online-toast.ts";
import { fieldNumber, fieldValue, numberField, selectField } from "./form-fields.ts";
import { orderHomework, QUICK } from "./quick-homework.ts";
import { _homeworkThemeTitle } from "./revision-screens.ts";
import { drawTeacherScreen } from "./teacher-request.ts";
import { homeworkThemes } from "./theme-rows.ts";

interface HomeworkPupil {
  classId: string;
  playerId: string;
  name: string;
}

/**
 * Offers two ways to the same order: a button for each ready-made theme, and a small form for a
 * chosen operation. The screen stays open after sending, so several pieces of homework can be
 * given in a row.
 */
export function menuCreerDevoirEleve(pupil: HomeworkPupil, niveau: string, backAction: () => unknown): void {
  const { classId, playerId, name } = pupil;
  // For display and titles only. The order itself carries the code in `niveau`.
  const level = getLevelLabel(niveau);
  // The single path for both ways of sending. Class, level and pupil are fixed by the screen, and
  // only what differs is passed in.
  const send = async (title: string, operation: string, style: string, minParties: number) => {
    const targetStudents = [playerId];
    // `QUICK` is spread first so that the values after it win. The number of games passed in
    // replaces the usual one, while the usual deadline remains, since this screen has no field for
    // it.
    const order = { ...QUICK, classId, title, operation, niveau, style, minParties, targetStudents };
    // The message depends on the result, so a failed order is never announced as sent.
    if (await orderHomework(order))
      showOnlineToast(`✅ ${runtimeUi("Devoir {title} envoyé à {name} !", { title: quoted(title), name })}`);
  };
  // Reads the fields on the click, not when the screen is drawn, so it gets the latest choices. If
  // no operation is selected, "melange" is used.
  const sendOwn = () => {
    const operation = fieldValue("personalOperation") || "melange";
    // The title is stored with the homework and shown to the pupil. Like all class data, it is French.
    const title = `${OPERATIONS.find(({ id }) => id === operation)?.label ?? operation} (${level})`;
    // The form has no field for the style, so it is always "normal" here. The ready-made themes
    // bring their own style.
    return send(title, operation, "normal", fieldNumber("personalGames", QUICK.minParties));
  };
  // A level without themes gives an empty list. The whole quick section is then left out and only
  // the form remains.
  const themes = homeworkThemes(niveau);
  drawTeacherScreen(
    {
      title: html`${renderUiIcon("target")} ${runtimeUi("Devoir {v1}", { v1: level })}`,
      subtitle: `${name} • ${t("teacher_homework_personalized_title")}`,
      heroBadge: runtimeUi("Personnalisé"),
      backAction,
    },
    html`${
      themes.length > 0 &&
      html`<section class="info-panel"><h2>${renderUiIcon("bolt")} ${runtimeUi("Devoirs rapides (programme {level})", { level })}</h2>
<p class="panel-desc">${runtimeUi("Un clic = le devoir est envoyé (3 parties, 7 jours)")}</p>
<div class="network-actions">${themes.map((theme) => {
        const title = _homeworkThemeTitle(theme);
        return html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => send(title, theme.operation, theme.style, QUICK.minParties), { asks: true })}>${title}</button>`;
      })}</div></section>`
    }
<form class="info-panel teacher-form"><h2>${renderUiIcon("settings")} ${runtimeUi("Devoir sur mesure")}</h2>
<div class="teacher-pair">${selectField(
      "personalOperation",
      runtimeUi("Opération"),
      getOperationsForLevel(niveau).map(({ id }) => [id, getOperationLabel(id)]),
    )}
${numberField("personalGames", runtimeUi("Nombre de parties"), { usual: QUICK.minParties, most: 20 })}</div>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(sendOwn, { asks: true })}>${runtimeUi("Envoyer")}</button></div></form>`,
  );
}
