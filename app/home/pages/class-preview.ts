// The teacher's classes on the teacher's home screen. They are loaded from the maker's server after the screen was drawn.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { bringAreas } from "../../core/later.ts";
import { renderUiIcon, renderUiStatus } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { TeacherClassView } from "../../rules/replies/class-replies.ts";

const SHOWN = 3;

/** Never rejects. Errors are shown in the preview. */
export async function hydraterApercuClassesEnseignant(): Promise<void> {
  // Looked up again for each display, because the teacher may leave the home screen or have it
  // redrawn during the request. If the element is gone, show does nothing.
  const slot = () => document.getElementById("teacherClassesPreview");
  const show = (markup: Markup) => {
    const element = slot();
    if (element) redraw(element, markup);
  };
  if (!slot()) return;
  const { playerId, accountToken } = loadData().profile;
  // Without a complete account no request is made; the advice replaces the preview.
  if (!playerId || !accountToken) {
    const advice = runtimeUi("💡 Crée ton premier compte pour retrouver tes classes sur tous tes appareils.");
    return show(renderUiStatus(advice));
  }
  try {
    // The client is read from page only after this wait, since its area may not have been loaded
    // when the screen was drawn.
    await bringAreas();
    const client = page.RoomClient;
    // Thrown into the catch below, so a missing client gives the same message as a failed request.
    if (!client) throw new Error("Client indisponible");
    const ask = () => client.fetchTeacherClasses(ONLINE_SERVER_URL, playerId, accountToken);
    const { classes } = await (page.withReauthRetry?.(ask) ?? ask());
    // A reply whose classes are not a list counts as no classes, which shows the invitation to
    // create one.
    show(summaryOf(Array.isArray(classes) ? classes : []));
  } catch {
    const trouble = runtimeUi(
      "Impossible de charger tes classes maintenant. Clique sur « Mes classes » pour réessayer.",
    );
    show(html`${renderUiIcon("warning")} ${trouble}`);
  }
}

function summaryOf(classes: readonly TeacherClassView[]): Markup {
  const count = classes.length;
  if (!count) {
    const none = runtimeUi("Aucune classe créée pour le moment. Clique sur « Mes classes » pour démarrer.");
    return html`${renderUiIcon("hint")} ${none}`;
  }
  // A missing or unreadable count adds 0 and keeps the sum a number: 24, undefined and 18 give 42.
  const pupils = classes.reduce((sum, { studentCount }) => sum + (Number(studentCount) || 0), 0);
  const names = classes.slice(0, SHOWN).map(({ className, studentCount }, i) => {
    const name = className || runtimeUi("Classe");
    return html`${i > 0 && " • "}<strong>${name}</strong> (${Number(studentCount) || 0})`;
  });
  // With 5 classes, 3 are named and rest is 2. With 3 or fewer, more is false and no remainder is
  // shown.
  const rest = count - SHOWN;
  const more = rest > 0 && ` ${runtimeUi("• +{v0} {v0|autre|autres}", { v0: rest })}`;
  return html`${renderUiIcon("check")} <strong>${runtimeUi("{v1} {v1|classe synchronisée|classes synchronisées}", { v1: count })}</strong> ${runtimeUi("— {v4} {v4|élève|élèves} au total", { v4: pupils })}<br>${names}${more}`;
}
