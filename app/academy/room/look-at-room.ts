import { uiActionAttrs } from "../../core/screen/actions.ts";
import type { Markup } from "../../core/screen/markup.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import type { AcademySession } from "../session/academy-session.ts";
import type { AcademyStep } from "../session/tabs.ts";

const find = (selector: string) => document.querySelector<HTMLElement>(`#app ${selector}`);

/**
 * For a button that shows a preview in the room. Scrolls the room into view and moves the focus to the button that cancels the
 * preview. Where the whole room is in view already, nothing moves.
 */
export const triesOn = (session: AcademySession, step: AcademyStep): Markup =>
  uiActionAttrs(() => {
    // Removes a message about the last saved change, which could be taken for one about the preview.
    tell(session);
    void step(session);
    renderAcademy(session);
    const [room, bar, cancel] = [".academy-viewport", ".academy-tried", "[data-academy-scene-preview-cancel]"].map(
      find,
    );
    if (!room || !bar || !cancel) return;
    const isSeen = room.getBoundingClientRect().top >= 0 && bar.getBoundingClientRect().bottom <= innerHeight;
    if (isSeen) return;
    cancel.focus({ preventScroll: true });
    room.scrollIntoView({ block: "center", behavior: "instant" });
    // On a small phone the bar below the room would otherwise be cut off.
    bar.scrollIntoView({ block: "nearest", behavior: "instant" });
  });
