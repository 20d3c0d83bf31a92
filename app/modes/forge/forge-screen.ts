// Draws the current screen of the forge: the workshop, a challenge or its result.

import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { focusNewPart, renderScreen, type ScreenKind } from "../../core/screen/screen.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import { menuHubTraining } from "../../home/pages/catalogue.ts";
import { answerWithEnter } from "../puzzles/answer-with-enter.ts";
import { focusExercise, sayExercise } from "../session/exercise-parts.ts";
import { asksFirst, leaveForHome, specialModeSessionOwned } from "../session/session.ts";
import { tfxMiniLevel } from "../session/short-game.ts";
import { forgeChallengeMarkup } from "./challenge-screen.ts";
import type { ForgeView } from "./forge-parts.ts";
import { type ForgeSession, forgeEconomy, forgeStats } from "./forge-session.ts";
import { forgeResultsMarkup } from "./results-screen.ts";
import { forgeWorkshopScreen } from "./workshop-screen.ts";

/**
 * `name` ends up in `data-forge` and decides whether the section on the page can be reused. When
 * it is reused, only `content` is drawn again; the other fields count only for a newly built
 * screen.
 */
interface ForgeScreen {
  name: "workshop" | "challenge" | "results";
  kind: ScreenKind;
  className: string;
  subtitle: string;
  heroBadge: string;
  content: Markup;
}

/**
 * The order of the checks matters. An open series comes before a result, and a run that is kept
 * but not open leads to the result or the workshop, where it can be resumed.
 */
function screenOf(view: ForgeView): ForgeScreen {
  const { run, seriesOpen, result } = view.session;
  if (run && seriesOpen)
    return {
      name: "challenge",
      kind: "game",
      className: "tfx-game-screen exercise",
      subtitle: `${getLevelLabel(run.level)} · ${runtimeUi("Sans chronomètre")}`,
      heroBadge: runtimeUi("Commande en préparation"),
      content: forgeChallengeMarkup(view, run),
    };
  if (result)
    return {
      name: "results",
      kind: "results",
      className: "tfx-play-results is-near-top",
      subtitle: runtimeUi("Une nouvelle étape pour votre atelier."),
      heroBadge: runtimeUi("Commande terminée"),
      content: forgeResultsMarkup(view, result),
    };
  return {
    name: "workshop",
    kind: "menu",
    className: "is-near-top",
    subtitle: runtimeUi("Calculez, créez, équipez, explorez."),
    heroBadge: runtimeUi("Votre atelier"),
    content: forgeWorkshopScreen(view),
  };
}

/** Header and navigation are kept as long as the kind of screen stays the same. */
export function renderForge(session: ForgeSession): void {
  // Actions are asynchronous and may end after the player has left. Drawing then would put the
  // forge over another screen.
  if (session._finished || !specialModeSessionOwned(session)) return;
  // Read again for each drawing, so that prices and disabled buttons follow what the last step
  // saved.
  const economy = forgeEconomy();
  // A step only changes the session or the record. The drawing waits for its end, so buttons made
  // with `does` need no redraw of their own.
  const act: ForgeView["act"] = (step) => async () => {
    await step(session);
    renderForge(session);
  };
  const does: ForgeView["does"] = (step) => uiActionAttrs(act(step));
  const { name, kind, className, subtitle, heroBadge, content } = screenOf({
    session,
    economy,
    stats: forgeStats(economy),
    act,
    does,
  });
  // Read before drawing, because the focused button may be replaced and the focus lost with it.
  const pressed = document.activeElement?.getAttribute("data-focus");
  const shown = document.querySelector<HTMLElement>(`#app [data-forge="${name}"]`);
  if (shown) {
    noteNewView();
    redraw(shown, content);
    // All tabs of the workshop share one `name`, so changing the tab comes through here. A new tab
    // starts at the top, while an action within a tab keeps the scroll position. The old tab must
    // be compared before the next line overwrites it.
    if (shown.dataset["tab"] !== session.tab) window.scrollTo({ top: 0, behavior: "instant" });
    shown.dataset["tab"] = session.tab;
  } else {
    renderScreen({
      kind,
      activity: session.game.name,
      title: runtimeUi("La Forge aux nombres"),
      subtitle,
      heroBadge,
      navSection: "home",
      backAction: asksFirst(() => menuHubTraining()),
      homeAction: leaveForHome,
      content: html`<section class="forge ${className}" data-forge="${name}" data-tab="${session.tab}">${content}</section>`,
    });
    // Only for a new section. A reused one still has its listeners, and another call would add a
    // second `change` handler.
    listen(document.querySelector<HTMLElement>("[data-forge]")!, session);
  }
  placeFocus(name, pressed);
  sayExercise(document.querySelector("[data-forge]")!, session.message);
}

/**
 * The events bubble up to the section, so the listeners keep working when its content is replaced.
 */
function listen(screen: HTMLElement, session: ForgeSession): void {
  screen.addEventListener("change", ({ target }) => {
    if (target instanceof HTMLSelectElement) session.niveau = tfxMiniLevel(target.value);
  });
  screen.addEventListener("keydown", answerWithEnter);
}

/**
 * Called after drawing, so that keyboard users do not lose their place. In the workshop the
 * pressed button comes first, if it still exists and is enabled, then the message, then the new
 * part. If nothing was pressed, the selector looks for "null" or "undefined" and finds nothing.
 */
function placeFocus(name: ForgeScreen["name"], pressed: string | null | undefined): void {
  const screen = document.querySelector("[data-forge]")!;
  // Returns the element or null, so that calls can be chained with `??`. The focus must not
  // scroll, or it would undo the position set by `renderForge`.
  const focus = (selector: string) => {
    const element = screen.querySelector<HTMLElement>(selector);
    element?.focus({ preventScroll: true });
    return element;
  };
  if (name === "results") return void focus("h2");
  if (name === "workshop")
    return void (focus(`[data-focus="${pressed}"]:not(:disabled)`) ?? focus(".said") ?? focusNewPart(screen));
  focusExercise(screen);
}
