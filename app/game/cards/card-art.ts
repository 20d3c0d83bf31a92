// The pictures on the cards: diagrams, and cells of larger sheets.
import { getUiLanguage } from "../../core/language/localisation.ts";
import { keyedText } from "../../core/language/text-pack.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { CardIllustration } from "./card-illustrations.ts";
import { DIAGRAM_LABELS } from "./card-pictures.ts";

const PICTURE = /^assets\/cards\/collection\/[a-z0-9_/-]+\.(?:png|webp|svg)$/;
const DIAGRAM = /^(assets\/cards\/collection\/diagrams\/)(?:(?:en|es|zh)\/)?([a-z0-9-]+)\.svg$/;
const SHEET = /([a-z-]+)\.png$/;
const PORTRAIT = /^(.+) — portrait illustré$/;

export function cardIllustrationUiLabel(illustration: CardIllustration): string {
  const french = illustration.label || keyedText("cards.art.generic", "Illustration mathématique");
  if (getUiLanguage() === "fr") return french;
  const [, , diagram] = DIAGRAM.exec(illustration.src) ?? [];
  if (diagram) return keyedText(`cards.art.diagram.${diagram}`, french);
  if (illustration.kind === "diagram") return french;
  const { src, index } = illustration;
  const [, sheet] = SHEET.exec(src) ?? [];
  if (sheet === "instruments") return keyedText(`cards.art.instrument.${index}`, french);
  const [, person] = PORTRAIT.exec(french) ?? [];
  if (!person) return french;
  const name = keyedText(`cards.art.${sheet}.${index}`, person);
  return keyedText("cards.art.portrait", "{name} — portrait illustré", { name });
}

/** Returns a copy with the address of the drawing for this language. The French drawings are in the folder itself. */
export function getCardIllustrationUi<Illustration extends { src: string }>(
  illustration: Illustration,
  language?: unknown,
): Illustration {
  const [, folder, diagram] = DIAGRAM.exec(illustration.src) ?? [];
  if (!diagram || !Object.hasOwn(DIAGRAM_LABELS, diagram)) return { ...illustration };
  const spoken = getUiLanguage(language);
  return { ...illustration, src: `${folder}${spoken === "fr" ? "" : `${spoken}/`}${diagram}.svg` };
}

/** Null if there is nothing to draw. Only a diagram can be shown small beside another picture. */
export function cardIllustrationHTML(asked: CardIllustration | undefined, secondary = false): Markup | null {
  if (!asked) return null;
  const illustration = getCardIllustrationUi(asked);
  const { src } = illustration;
  if (!PICTURE.test(src)) return null;
  const label = cardIllustrationUiLabel(illustration);
  if (illustration.kind === "diagram")
    return html`<img class="${secondary ? "card-companion" : "card-diagram"}" src="${src}" alt="${label}" data-label="${label}" loading="lazy" decoding="async">`;

  const { columns, rows, index } = illustration;
  const isSide = (cells: number) => Number.isInteger(cells) && cells >= 1 && cells <= 8;
  const isCell = isSide(columns) && isSide(rows) && Number.isInteger(index) && index >= 0 && index < columns * rows;
  if (secondary || !isCell) return null;
  const place = (cell: number, cells: number) => (cells === 1 ? 0 : (cell * 100) / (cells - 1));
  const x = place(index % columns, columns);
  const y = place(Math.floor(index / columns), rows);
  // Browsers do not report when a CSS background fails to load, so a hidden image with the same address is used to detect it.
  return html`<span class="card-tile" role="img" aria-label="${label}" style="background:url(${src}) ${x}% ${y}% / ${columns * 100}% ${rows * 100}%"><img src="${src}" alt="" data-label="${label}" loading="lazy"></span>`;
}

export const cardPlaceholderHTML = (label = keyedText("cards.art.generic", "Illustration mathématique")): Markup =>
  html`<span class="card-placeholder" role="img" aria-label="${label}">∑</span>`;

/** Shows the placeholder for a picture that did not load. It replaces the whole cell if the image is inside one. */
function cardImgFallback(image: HTMLImageElement): void {
  const label = image.dataset["label"] || keyedText("cards.art.unavailable", "Illustration mathématique indisponible");
  const broken = image.closest(".card-tile") ?? image;
  if (broken.isConnected) broken.outerHTML = cardPlaceholderHTML(label).markup;
}

/** The listener must be a capturing one, because error events do not bubble. */
export function replaceBrokenCardPicture({ target }: Event): void {
  if (target instanceof HTMLImageElement && target.closest(".glim-art")) cardImgFallback(target);
}
