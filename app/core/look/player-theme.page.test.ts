/*
 * Runs the player's look against a real document: wallpaper, avatars, broken pictures and the next
 * reward. Storage, the body and the preview hook on `page` are shared by the tests, so they are
 * reset before each one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "../page.ts";
import { redraw } from "../screen/actions.ts";
import { html } from "../screen/markup.ts";
import { renderNextRewardMarkup } from "../screen/next-reward.ts";
import { renderAvatarById, renderAvatarMarkup } from "./avatar-pictures.ts";
import "../screen/page-listeners.ts";
import { loadData } from "../record/storage.ts";
import { applyPlayerTheme } from "./player-theme.ts";

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = "<main></main>";
  delete page.getPersonalizationPreviewBackground;
});
const main = () => document.querySelector("main")!;

test("a previewed wallpaper wins, each theme takes its own colouring, and one colouring serves both", () => {
  const { body, documentElement: root } = document;
  const preview = vi.fn(() => ({ id: "w", cssLight: "rgb(1, 2, 3)", cssDark: "rgb(4, 5, 6)" }));
  page.getPersonalizationPreviewBackground = preview;
  const seen = (["light", "dark"] as const).map((theme) => {
    root.dataset["theme"] = theme;
    applyPlayerTheme();
    return body.style.backgroundColor;
  });
  expect(seen).toEqual(["rgb(1, 2, 3)", "rgb(4, 5, 6)"]);
  expect(body.dataset["tfxWallpaper"]).toBe("w");

  // The theme is still dark after the loop above, so the empty dark colouring has to give way to
  // the light one.
  preview.mockReturnValue({ id: "w", cssLight: "rgb(1, 2, 3)", cssDark: "" });
  applyPlayerTheme();
  expect(body.style.backgroundColor).toBe("rgb(1, 2, 3)");

  // A wallpaper with only a picture must also clear the colour set before it. The space in its
  // path is encoded inside `url()`.
  page.getPersonalizationPreviewBackground = () => ({ src: "assets/a b.png" });
  applyPlayerTheme();
  expect(body.style.background).toBe("");
  expect(body.style.getPropertyValue("--app-background-image")).toBe('url("assets/a%20b.png")');
  expect(body.style.getPropertyValue("--hub-wallpaper-accent")).toBe("");
});

test("an avatar is the player's own while unlocked; an unknown one shows nothing", () => {
  const data = loadData();
  expect(renderAvatarMarkup({ avatarId: "avatar_h20" }).markup, "locked").toContain("avatar-a01.png");
  // Makes sure the next line tests an unlocked choice and not the fallback to the default avatar.
  expect(data.settings.unlockedAvatarIds).toContain("avatar_f01");
  expect(renderAvatarMarkup({ avatarId: "avatar_f01" }).markup).toContain("avatar-f01.png");
  expect(renderAvatarById("avatar_f21").markup, "a withdrawn double").toContain("avatar-f01.png");
  expect(renderAvatarById("avatar_chest_phoenix").markup).toContain("chest-avatar-rare");
  // Ids are compared with those of the listed avatars, so "constructor" matches nothing, as an
  // object lookup might.
  for (const id of ["", null, "avatar_z99", "constructor"]) expect(renderAvatarById(id).markup).toBe("");
});

test("a picture that does not load gives way to its icon and keeps its name", async () => {
  // An empty `data:` address fails as an image without using the network. The second picture has
  // no name and asks for an icon that does not exist, which gives the "help" icon.
  redraw(
    main(),
    html`<span><img src="data:," alt="Renard" data-fallback-icon="profile"></span><span><img src="data:," alt="" data-fallback-icon="<b>"></span>`,
  );
  // The error event arrives after the drawing, so the replacement has to be awaited.
  await vi.waitFor(() => expect(main().querySelectorAll("img")).toHaveLength(0));
  const [named, unnamed] = main().children;
  // An empty `alt` leaves the place without a role, because there is no name to announce.
  expect([named!.role, named!.ariaLabel, unnamed!.role]).toEqual(["img", "Renard", null]);
  expect(main().querySelectorAll(".tfx-image-fallback > svg")).toHaveLength(2);
});

test("the next reward is announced with its picture and the share of the collection", () => {
  redraw(main(), renderNextRewardMarkup());
  expect(main().querySelector(".cosmetic-progress-preview")!.getAttribute("src")).toMatch(/^assets\/avatars\//);
  // `parseInt` drops the unit and any decimals, so the share must reach at least 1 with freshly
  // cleared storage.
  expect(Number.parseInt(main().querySelector<HTMLElement>(".xp-track-fill")!.style.width, 10)).toBeGreaterThan(0);
});
