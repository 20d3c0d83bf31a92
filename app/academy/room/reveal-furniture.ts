import type { FurnitureId } from "../../rules/academy/furniture.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { selectFurniture } from "./arrange.ts";

/** Selects the piece and scrolls to its controls. */
export function revealFurniture(session: AcademySession, id: FurnitureId): void {
  selectFurniture(session, id);
  session.panels["roomManagement"] = true;
  renderAcademy(session);
  const panel = document.querySelector("#app [data-academy-panel=roomManagement]");
  panel?.querySelector<HTMLElement>(".academy-selected [tabindex='-1']")?.focus({ preventScroll: true });
  panel?.scrollIntoView({ block: "start", behavior: "instant" });
  // On a low screen the upgrade button would otherwise be just below the visible part.
  panel?.querySelector("[data-academy-action=upgrade]")?.scrollIntoView({ block: "nearest", behavior: "instant" });
}
