import { afterEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { apply } from "../../rules/academy/room/room-actions.ts";
import { AcademyRoom3D } from "../scene/room-view.ts";
import { elsewhere, enter, press, shown, stored } from "../session/academy.fixture.ts";

vi.mock("/app/academy/scene/room-view.ts", async (load) => {
  const { AcademyRoom3D } = await load<typeof import("../scene/room-view.ts")>();
  return { AcademyRoom3D: { ...AcademyRoom3D, mount: vi.fn(AcademyRoom3D.mount) } };
});

afterEach(() => {
  cleanupSpecialModes();
  localStorage.clear();
});

const find = <Found extends Element>(selector: string) => document.querySelector<Found>(`#app ${selector}`);
const furnished = {
  upgrades: { desks: 1, board: 1, library: 0, decor: 0 },
  totals: { missions: 0, upgraded: 2, mathCorrect: 0, perfect: 0 },
};

test("the 3D view stays while its screen is redrawn", async () => {
  enter(furnished);
  const drawing = find("[data-academy-3d]")!.appendChild(document.createElement("b"));
  await press("Aménager ma salle");
  await press("Les avantages de ma classe");
  await press("Bibliothèque de salle");
  await press("Voir le niveau suivant");
  expect(shown()).toContain("Étagère d'étude");
  expect(shown()).toContain("+1 savoir par amélioration");
  expect(find("[data-academy-3d] > b")).toBe(drawing);
  // The preview is visible in the room, and the focus moves to the button that cancels it.
  expect(document.activeElement).toBe(find("[data-academy-scene-preview-cancel]"));
  expect(find("[data-academy-3d]")!.getBoundingClientRect().top).toBeGreaterThanOrEqual(0);
  await press("Annuler l’aperçu");
  expect(document.activeElement).toBe(find("[data-academy-upgrade-preview]"));
});

test("the 3D view shows a change made while it was loading", async () => {
  const { calls } = vi.mocked(AcademyRoom3D.mount).mockClear().mock;
  enter(furnished);
  elsewhere((room) => apply(room, { type: "specialty", target: "geometry" }, { receiptId: "elsewhere" }).state);
  document.dispatchEvent(new Event("visibilitychange"));
  await expect.poll(() => calls.map(([, options]) => options!.room!.specialty)).toEqual(["geometry"]);
});

test("furniture moves only after saving, and never onto another piece", async () => {
  enter(furnished);
  await press("Aménager ma salle");
  await press("Déplacer ou tourner");
  const column = find<HTMLInputElement>("[data-academy-layout=x]")!;
  const moveTo = (value: string) => {
    column.value = value;
    column.dispatchEvent(new InputEvent("input", { bubbles: true }));
  };
  moveTo("8");
  expect(find("[data-academy-layout-status]")!.textContent).toBe("Le meuble dépasse les limites de la salle.");
  expect(find("[data-academy-layout-save]:disabled")).not.toBeNull();
  moveTo("2");
  expect(stored().academyRoom.layout.desks.x).toBe(2);
  await press("Valider l’aménagement");
  expect(stored().academyRoom).toMatchObject({ revision: 1, layout: { desks: { x: 1, z: 4, rotation: 0 } } });

  await press("Tourner le meuble");
  expect(find<HTMLSelectElement>("[data-academy-layout=rotation]")!.value).toBe("1");
  elsewhere((room) => apply(room, { type: "specialty", target: "geometry" }, { receiptId: "elsewhere" }).state);
  await press("Valider l’aménagement");
  expect(shown()).toContain("mise à jour dans une autre fenêtre");
  expect(find<HTMLSelectElement>("[data-academy-layout=rotation]")!.value).toBe("0");
  expect(stored().academyRoom).toMatchObject({ revision: 2, layout: { desks: { rotation: 0 } } });
});

test("a colour is a preview until the player saves it", async () => {
  enter();
  const tryLavender = async () => {
    await press("Décorer ma classe");
    await press("Lavande douce");
  };
  await press("Aménager ma salle");
  await tryLavender();
  expect(shown()).toContain("Aperçu non enregistré");
  await press("Décorer ma classe");
  await vi.waitFor(() => expect(find("[data-academy-classroom-choice=lavender][aria-pressed=false]")).not.toBeNull());
  expect(stored().academyRoom.classroom).toBeUndefined();
  // While comparing colours the focus stays on the colour, also when the room is out of view.
  await tryLavender();
  expect(document.activeElement!.textContent).toBe("Lavande douce");
  await press("Appliquer");
  expect(stored().academyRoom).toMatchObject({ revision: 1, classroom: { wall: "lavender" } });
  const heading = find("[data-academy-classroom-customizer] > summary");
  expect(document.activeElement).toBe(heading);

  // The saved colour ends the preview, so there is nothing to save.
  await press("Bleu ciel");
  expect(shown()).not.toContain("Décoration enregistrée");
  await press("Lavande douce");
  expect(shown()).not.toContain("Aperçu non enregistré");
  expect(find("[data-academy-scene-preview-cancel], [data-academy-classroom-apply]:enabled")).toBeNull();
  await press("Bleu ciel");
  await press("[data-academy-classroom-cancel]");
  expect(document.activeElement).toBe(heading);
});

test("opening or closing the guide moves the focus to its place", async () => {
  enter();
  await press("Comment fonctionne l’Académie ?");
  find<HTMLElement>("[data-academy-guide]")!.focus();
  // A held Enter key must not press the button that gets the focus.
  await userEvent.keyboard("{Enter>5/}");
  expect(document.activeElement!.textContent).toBe("Voir les missions");
  await press("Passer le guide");
  expect(document.activeElement!.textContent).toBe("Reprendre le guide de l’Académie");
});
