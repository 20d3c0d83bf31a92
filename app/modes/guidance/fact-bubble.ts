// The fact of the day, shown on the home page until it is read or dismissed. The table of facts is loaded after the home page,
// and the bubble reserves its space until then.

import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { whenComplete } from "../../core/later.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { getUserMathFactAudience } from "./fact-audience.ts";
import type { MathFact } from "./facts/facts-of-the-day.ts";

/**
 * The import is dynamic so that the table of facts stays out of the first load. For the same
 * reason the MathFact import above is for the type only and leaves nothing at run time.
 */
const bringFacts = () => import("./facts/fact-pages.ts");

type Facts = Awaited<ReturnType<typeof bringFacts>>;
/**
 * Stays undefined until the first load succeeds. Drawing cannot wait, so it reads this variable
 * directly, while the actions go through loadFacts.
 */
let facts: Facts | undefined;

async function loadFacts(): Promise<Facts> {
  // Assigned only after a successful import. A failed one leaves it undefined, so the next call
  // tries again.
  facts ??= await bringFacts();
  return facts;
}

const shownBubble = () => document.getElementById("factBubble");

/** Returns nothing for players without any game, and after today's fact was read. */
export function renderDailyMathFactBubble(data: Readonly<SavedData> = viewData()): Markup {
  const { profile, historique, settings } = data;
  // The local date, not the UTC one, so that the fact changes at the player's own midnight.
  const day = toLocalDateString(new Date());
  // The stored date is compared only with today, so a fact read yesterday does not hide the new
  // one.
  if (!profile.playerId || !historique.length || settings.lastMathFactDate === day) return NOTHING;
  // Gives undefined while the module is not loaded, and the bubble is then drawn without a title.
  const fact = facts?.getDailyMathFact(getUserMathFactAudience(data), day);
  // fillBubble handles its own errors, so its promise can be dropped here.
  if (!fact) whenComplete(() => void fillBubble());
  return html`<aside id="factBubble" class="fact-bubble ${!settings.mascotHidden && "is-said"}">${bubbleContent(fact, day)}</aside>`;
}

/**
 * Draws both states, with and without a fact, so the placeholder and the filled bubble have the
 * same structure. The `facts!` below is sound because a fact can only come from the loaded module.
 */
function bubbleContent(fact: MathFact | undefined, day: string): Markup {
  const kicker = t("math_fact_kicker");
  const title = fact && facts!.factText(fact, "title");
  // Both buttons keep the day for which they were drawn. If the bubble appears at 23:59 and is
  // pressed at 00:01, the fact of the first day is opened and noted under that day, not one the
  // player has not seen announced. Without a fact the label is the kicker alone.
  return html`<button type="button" class="fact-bubble-open" aria-label="${title ? labelled(kicker, title) : kicker}" ${uiActionAttrs(() => openMathFactFromBubble(day))}>${
    fact ? facts!.factIcon(fact) : renderUiIcon("hint")
  }<span><small>${kicker}</small><strong>${title}</strong></span></button>
<button type="button" class="icon-btn" aria-label="${t("math_fact_bubble_close")}" ${uiActionAttrs(() => dismissMathFactBubble(day))}>${renderUiIcon("close")}</button>`;
}

/** By now the home page may have been redrawn or left. */
async function fillBubble(): Promise<void> {
  try {
    const { getDailyMathFact } = await loadFacts();
    // Looked up only after the wait, because an element found before it might no longer be in the
    // page.
    const bubble = shownBubble();
    // Taken anew, as midnight may have passed during the load. The title and the two buttons then
    // agree on the same day.
    const day = toLocalDateString(new Date());
    if (bubble) redraw(bubble, bubbleContent(getDailyMathFact(getUserMathFactAudience(viewData()), day), day));
  } catch (error) {
    console.warn("[mathFact bubble] render fail:", error);
    // Without the table there is no title to show, so the reserved space is given back instead of
    // leaving an empty bubble.
    shownBubble()?.remove();
  }
}

async function openMathFactFromBubble(day: string): Promise<void> {
  // The load comes first, so the bubble disappears only when the dialog can really follow.
  const { getDailyMathFact, showDailyMathFactModal } = await loadFacts();
  takeBubbleAway();
  // The audience is worked out again from the current data, while the day stays the one shown in
  // the bubble. Opening the fact also notes it as seen, so nothing more has to be saved here.
  showDailyMathFactModal(getDailyMathFact(getUserMathFactAudience(viewData()), day), day);
}

async function dismissMathFactBubble(day: string): Promise<void> {
  const { getDailyMathFact, markMathFactSeen } = await loadFacts();
  takeBubbleAway();
  // A dismissed fact counts as seen just like an opened one. It hides the bubble for the day and
  // can be the thirtieth that earns the badge.
  const earnsBadge = markMathFactSeen(getDailyMathFact(getUserMathFactAudience(viewData()), day).id, day);
  if (earnsBadge) showMessage(t("math_fact_history_badge_unlocked"));
}

/** With a keyboard the focus moves to the next thing to do. */
function takeBubbleAway(): void {
  shownBubble()?.remove();
  // Removing the bubble also removes the button that was pressed, and the focus would be lost with
  // it. preventScroll keeps the page where it is, and nothing happens if there is no such button.
  document.querySelector<HTMLElement>(".spotlight .validate-btn")?.focus({ preventScroll: true });
}

export async function menuFaitsMaths(): Promise<void> {
  try {
    // The load and the drawing share one try block, so a failure in either shows the player a
    // message instead of a button that seems to do nothing.
    (await loadFacts()).showFactHistory();
  } catch (error) {
    console.warn("[mathFact history]", error);
    showMessage(runtimeUi("Cette page n’a pas pu être chargée. Vérifie ta connexion, puis réessaie."));
  }
}

offer({ renderDailyMathFactBubble });
