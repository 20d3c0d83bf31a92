import type { FurnitureId } from "../../rules/academy/furniture.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { selectFurniture } from "./arrange.ts";

/** The piece is looked at where it can be changed. */
export function revealFurniture(session: AcademySession, id: FurnitureId): void {
  selectFurniture(session, id);
  session.panels["roomManagement"] = true;
  renderAcademy(session);
  document
    .querySelector("#app [data-academy-panel=roomManagement]")
    ?.scrollIntoView({ block: "start", behavior: "instant" });
}
