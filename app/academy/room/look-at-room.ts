import { uiActionAttrs } from "../../core/screen/actions.ts";
import type { Markup } from "../../core/screen/markup.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import type { AcademySession } from "../session/academy-session.ts";
import type { AcademyStep } from "../session/tabs.ts";

const find = (selector: string) => document.querySelector<HTMLElement>(`#app ${selector}`);

/** A button that tries something on: the room comes before the eyes, and the way back has the focus. Where the whole room is in sight already, the player stays where he is. */
export const triesOn = (session: AcademySession, step: AcademyStep): Markup =>
  uiActionAttrs(() => {
    // A message about what was saved last would be taken for one about this.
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
    // On a small phone the bar comes before the middle.
    bar.scrollIntoView({ block: "nearest", behavior: "instant" });
  });
