/*
 * Supplies a fallback boss and draws a boss as a picture or, failing that, as its icon.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { CoopBoss, CoopRoomView } from "../../rules/replies/live-replies.ts";

/** Offered when the server's list of bosses cannot be read. */
export const FIRST_BOSS: CoopBoss = {
  id: "dragon",
  name: "Dragon des Chiffres",
  icon: "🐉",
  image: "assets/bosses/dragon.webp",
  hp: 200,
  lives: 5,
  niveauMin: "",
  theme: "",
  bossBadgeId: "coop_dragon",
  description: "",
};

/**
 * Renames the room's boss fields to those that `coopBossVisual` expects.
 */
export const bossOf = ({ bossName: name, bossIcon: icon, bossImage: image }: CoopRoomView) => ({ name, icon, image });

type Look = Pick<CoopBoss, "name" | "icon"> & { image: string | null };

/** Only pictures of this application are shown, never an address elsewhere. */
const isOwnPicture = (image: string | null): image is string => /^assets\/[\w/-]+\.\w+$/.test(image ?? "");

/**
 * "assets/bosses/dragon.webp" passes the check and gives an `img`. Null, or an address with a
 * colon, falls back to the icon, and an empty icon to "❓". Only cards load their picture lazily.
 */
export const coopBossVisual = (
  { name, icon, image }: Look,
  kind: "card" | "panel" | "result" | "strip" = "panel",
): Markup =>
  html`<span class="coop-boss is-${kind}">${isOwnPicture(image) ? html`<img src="${image}" alt="${runtimeUi(name)}" ${kind === "card" && html`loading="lazy"`}>` : renderUiLabel(icon || "❓")}</span>`;
