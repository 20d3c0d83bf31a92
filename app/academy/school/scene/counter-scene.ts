/*
 * Draws the frame of the school's counter: an empty mount for the 3D view, a picture for the time
 * without it, the camera buttons and a status line for screen readers. The picture and the status
 * follow `look` in the session's room state, so they change with the next drawing.
 * `keepCounterView` has to run after each drawing, since it finds the mount in the finished page.
 */
import { addUiRows, runtimeUi } from "../../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { cameraButtons } from "../../room/room-scene.ts";
import { type RoomState, roomState } from "../../room/room-state.ts";
import type { AcademyView } from "../../session/tabs.ts";
import type { CounterSchool } from "./counter-scene-host.ts";
import { counterSceneRows } from "./counter-scene-ui-rows.ts";
import { illustratedCounter } from "./illustrated-counter.ts";

addUiRows("academyCounterScene", counterSceneRows);

/** The container of the 3D view, which `keepCounterView` adds, and the picture that replaces it on devices without 3D. */
export function counterScene({ session }: AcademyView, school: CounterSchool): Markup {
  const { look } = roomState(session);
  return html`<section class="academy-room" data-key="counter" aria-label="${runtimeUi("Salle de vente de la guilde")}">
<div class="academy-viewport" data-look="${look}"><div class="academy-3d" data-academy-counter-3d data-kept data-render-state="loading"></div>
<div class="academy-illustrated" data-academy-fallback>${(look === "loading" || look === "fallback") && illustratedCounter(school)}</div>
<p class="academy-place">${runtimeUi("Comptoir · Niveau {v0}", { v0: school.market.level })}</p>
${cameraButtons({ session })}
<p class="sr-only" role="status" data-academy-3d-status>${statusOf(look)}</p></div></section>`;
}

/**
 * Any look other than `ready` and `fallback` is announced as still preparing.
 */
function statusOf(look: RoomState["look"]): string {
  if (look === "ready")
    return runtimeUi("Comptoir partagé en 3D. Tournez la vue et zoomez pour explorer les vitrines.");
  return look === "fallback"
    ? runtimeUi("La vue illustrée du comptoir reste utilisable sans 3D.")
    : runtimeUi("Préparation du comptoir en 3D…");
}
