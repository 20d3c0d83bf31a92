import { runtimeUi } from "../language/runtime-texts.ts";
import { escapeAttr, html, type Markup, trusted } from "../screen/markup.ts";
import { UI_ICON_DEFS } from "./icon-drawings.ts";

/** Names with a drawing. The aliases below can also be used. */
export type UiIconName = keyof typeof UI_ICON_DEFS;

interface UiIconOptions {
  className?: string;
  /** The accessible name, for an icon without a text next to it. Without a label the icon is decorative. */
  label?: string;
  /** In pixels. The default is the size of the surrounding text. */
  size?: number;
}

export const UI_ICON_ALIASES: Readonly<Record<string, string>> = Object.freeze({
  bulb: "hint",
  lightbulb: "hint",
  volume: "sound",
  "volume-off": "sound-off",
  notifications: "bell",
  "notifications-off": "bell-off",
  user: "profile",
  users: "group",
  friends: "group",
  classroom: "school",
  heart: "heart",
  lives: "heart",
  time: "timer",
  progress: "chart",
  statistics: "chart",
  collection: "cards",
  retry: "replay",
  question: "help",
  success: "check-circle",
  danger: "error",
  exclamation: "warning",
  pen: "edit",
  document: "file",
  folder: "folder",
  globe: "earth",
  network: "wifi",
  translate: "language",
  colors: "palette",
  sword: "sword",
  duel: "sword",
  battle: "sword",
  coop: "handshake",
  memory: "brain",
  detective: "search",
  ascension: "mountain",
  tower: "school",
  new: "sparkles",
  phone: "smartphone",
  mobile: "smartphone",
  status: "info",
  octopus: "waves",
});

/** Texts in the code contain emoji, and the screens show line icons in their place. */
const SYMBOLS: readonly (readonly [icon: UiIconName, symbols: string])[] = [
  ["play", "▶ ⏯ ⏩"],
  ["stop", "⏹"],
  ["pause", "⏸"],
  ["next", "⏭"],
  ["back", "⏮"],
  ["backspace", "⌫"],
  ["home", "🏠 🏡"],
  ["close", "❎"],
  ["check", "✓ ✔ ☑ 🟢"],
  ["check-circle", "✅"],
  ["error", "❌ 🚫 ⛔ 💀 😔 🔴"],
  ["warning", "⚠ 🚧 🟠 🟡"],
  ["info", "ℹ 🟣 ⚪ ⚫ 🔵"],
  ["help", "❓ ❔ ⁉ ‼"],
  ["save", "💾"],
  ["edit", "✏ ✍ 🖊 🖋 📝"],
  ["trash", "🗑"],
  ["hammer", "🔨"],
  ["refresh", "🔄 🔃"],
  ["replay", "↩ 🔁 🔂"],
  ["settings", "⚙ 🔧 🛠 🔩"],
  ["sound", "🔊 🔉 🔈"],
  ["sound-off", "🔇"],
  ["music", "🎵 🎶 🎼 🎹 🎸 🥁 🎺 🎻"],
  ["mic", "🎤 🎙"],
  ["bell", "🔔"],
  ["bell-off", "🔕"],
  ["eye", "👁 👀"],
  ["eye-off", "🙈"],
  ["lock", "🔒 🔐"],
  ["unlock", "🔓"],
  ["key", "🔑 🗝"],
  ["shield", "🛡"],
  ["heart", "❤ 🩶 💔 🤍 🖤 💚 💛 🧡 💙 💜 🩷 🩵 🤎 💖 💗 💕 💓 💞 🦣"],
  ["star", "⭐ 🌟 ✴ ✳"],
  ["trophy", "🏆"],
  ["medal", "🥇 🥈 🥉 🏅"],
  ["award", "🎖"],
  ["badge", "📛 🎟 🎫"],
  ["chart", "📊 📈 📉"],
  ["calendar", "📅 📆 🗓"],
  ["timer", "⏱ ⏲ ⌛ ⏳"],
  ["clock", "🕐 🕑 🕒 🕓 🕔 🕕 🕖 🕗 🕘 🕙 🕚 🕛 🕰 ⌚ ⏰"],
  ["book", "📚 📖 📕 📗 📘 📙 📔 📓 📒"],
  ["school", "🏫 🏗 🎒"],
  ["teacher", "🧑‍🏫 👨‍🏫 👩‍🏫"],
  ["group", "👥 👪 👨‍👩‍👧‍👦 👨‍👩‍👧 👨‍👩‍👦 👩‍👩‍👧 👨‍👨‍👦 🏟"],
  ["profile", "👤 🧑 👨 👩 👦 👧 👶 🧒"],
  ["link", "🔗 ⛓"],
  ["copy", "📋"],
  ["download", "📥 ⬇"],
  ["upload", "📤 ⬆"],
  ["share", "📲"],
  ["logout", "🚪"],
  ["camera", "📷 📸 📹 🎥"],
  ["search", "🔍 🔎"],
  ["filter", "🔽 🔼"],
  ["grid", "🔲 🔳 ▦"],
  ["cards", "🃏 🎴"],
  ["target", "🎯"],
  ["hint", "💡"],
  ["puzzle", "🧩"],
  ["dice", "🎲"],
  ["earth", "🌍 🌎 🌏 🌐"],
  ["server", "🖥 💻 💽 💿"],
  ["wifi", "📶 📡"],
  ["folder", "📁 📂 🗂 📦"],
  ["file", "📄 📃 📑 📜 🧾"],
  ["printer", "🖨"],
  ["map", "🗺"],
  ["message", "💬 🗨 💭"],
  ["mail", "✉ 📧 📨 📩 📪 📫 📬 📭"],
  ["sun", "☀ 🌞"],
  ["moon", "🌙 🌛 🌜 🌕 🌑"],
  ["leaf", "🌿 🍃 🌱 🍀 🍂 🍁"],
  ["sparkles", "✨ 🎉 🎊 💫 💥 🎇 🎆 🎁 💯"],
  ["bolt", "⚡ 💪"],
  ["flame", "🔥 🌋"],
  ["gem", "💎"],
  ["stone", "🪨"],
  ["crystal", "🔮"],
  ["mirror", "🪞"],
  ["coin", "🪙 💰 💵 💶"],
  ["flag", "🏁 🚩 🏳 🏴 🎌 📍"],
  ["language", "🗣"],
  ["accessibility", "♿ 🦻 🦽"],
  ["paint", "🖌"],
  ["headphones", "🎧"],
  ["calculator", "🧮 🔢"],
  ["graduation", "🎓"],
  ["branch", "🌳"],
  ["compass", "🧭 📐 📏"],
  ["handshake", "🤝 🙌"],
  ["robot", "🤖 🐉"],
  ["coffee", "☕"],
  ["crown", "👑"],
  ["mountain", "🏔 ⛰ 🏜 🗻"],
  ["waves", "🌊 🐙 🐬 🐟"],
  ["rocket", "🚀 🛸"],
  ["sword", "⚔ 🗡"],
  ["shuffle", "🔀"],
  ["announcement", "📢 📣"],
  ["gamepad", "🎮 🕹"],
  ["tree", "🌲 🌴 🎄"],
  ["brain", "🧠 🤔"],
  ["pin", "📌"],
  ["beaker", "🧪 ⚗ 🔬 🔭"],
  ["palette", "🎨"],
  ["smartphone", "📱"],
  ["plus", "➕"],
  ["minus", "➖"],
  ["multiply", "✖"],
  ["division", "➗"],
  ["hand", "👋"],
  ["keyboard", "⌨"],
  ["landmark", "🏛"],
  ["sunrise", "🌅 🌄"],
  ["rainbow", "🌈"],
  ["footprints", "🏃 🏃‍➡️"],
  ["flower", "🌹 🌸"],
  ["apple", "🍎"],
  ["atom", "⚛"],
  ["next", "👉"],
  ["timer", "🚦"],
  ["sparkles", "🆕"],
];

const SELECTORS = /[\ufe0e\ufe0f]/gu;
const SELECTORS_AND_SKINS = /[\ufe0e\ufe0f\u{1f3fb}-\u{1f3ff}]/gu;

/** If a symbol is listed for two icons, the later row is used. */
export const UI_ICON_EMOJI_MAP: ReadonlyMap<string, string> = new Map(
  SYMBOLS.flatMap(([icon, symbols]) =>
    symbols.split(" ").flatMap((symbol) => {
      const plain = symbol.replace(SELECTORS, "");
      return [plain, `${plain}\ufe0f`, `${plain}\ufe0e`].map((key) => [key, icon] as const);
    }),
  ),
);

export function getUiIconForSymbol(text: unknown): string | null {
  if (typeof text !== "string") return null;
  return UI_ICON_EMOJI_MAP.get(text.normalize("NFC").replace(SELECTORS_AND_SKINS, "")) ?? null;
}

/** An unknown name shows a question mark. */
function drawnName(name: unknown): UiIconName {
  const asked = typeof name === "string" ? name : "";
  if (Object.hasOwn(UI_ICON_DEFS, asked)) return asked as UiIconName;
  return Object.hasOwn(UI_ICON_ALIASES, asked) ? (UI_ICON_ALIASES[asked] as UiIconName) : "help";
}

export function renderUiIcon(name: UiIconName | (string & {}), options?: UiIconOptions): Markup {
  const { className, label, size } = options ?? {};
  const drawn = drawnName(name);
  const said = typeof label === "string" ? label.trim() : "";
  const classes = typeof className === "string" && className ? `tfx-ui-icon ${className}` : "tfx-ui-icon";
  const access = said ? html` role="img" aria-label="${said}"` : html` aria-hidden="true"`;
  const style = Number.isFinite(size)
    ? html` style="--tfx-ui-icon-size:${Math.round(Math.min(96, Math.max(8, size as number)) * 100) / 100}px"`
    : "";
  return html`<svg xmlns="http://www.w3.org/2000/svg" class="${classes}" data-ui-icon="${drawn}" viewBox="0 0 24 24" width="1em" height="1em" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round" focusable="false"${access}${style}>${said ? html`<title>${said}</title>` : ""}${trusted(UI_ICON_DEFS[drawn])}</svg>`;
}

const toText = (value: unknown): string =>
  typeof value === "string" ? value : typeof value === "number" || typeof value === "boolean" ? String(value) : "";

const REGION = /^[\u{1f1e6}-\u{1f1ff}]$/u;
const EXTENSION = /^[\ufe0e\ufe0f\u{1f3fb}-\u{1f3ff}\u{e0020}-\u{e007f}\p{M}]$/u;
const JOINER = "\u200d";

/**
 * Splits a text into visible characters. `Intl.Segmenter` would be more exact for some languages, but creating it takes 10 ms
 * in a new tab, and no symbol is lost without it.
 */
export function uiIconGraphemes(text: string): string[] {
  const points = [...text];
  const clusters: string[] = [];
  let i = 0;
  while (i < points.length) {
    let cluster = points[i++]!;
    const extend = () => {
      while (i < points.length && EXTENSION.test(points[i]!)) cluster += points[i++];
    };
    if (REGION.test(cluster) && REGION.test(points[i] ?? "")) cluster += points[i++];
    extend();
    while (points[i] === JOINER) {
      cluster += points[i++]! + (points[i++] ?? "");
      extend();
    }
    clusters.push(cluster);
  }
  return clusters;
}

/** All symbols are above U+203B, so texts without such characters need no splitting. */
const MAY_HOLD_SYMBOLS = /[\u203c-\uffff]/;

/**
 * A text of the interface with its emoji replaced by icons. Only for our own texts: emoji written by players or received from
 * the network stay as they are. For those, use `renderUiStatus` or plain escaping.
 */
export function renderUiLabel(text: unknown): Markup {
  const plain = toText(text);
  if (!MAY_HOLD_SYMBOLS.test(plain)) return html`${plain}`;
  const parts = uiIconGraphemes(plain).map((cluster) => {
    const icon = getUiIconForSymbol(cluster);
    return icon ? renderUiIcon(icon).markup : escapeAttr(cluster);
  });
  return trusted(parts.join(""));
}

/** The same text without emoji, for places that cannot contain markup: accessible names, titles, options of lists. */
export function uiLabelText(text: unknown): string {
  const plain = toText(text);
  const kept = MAY_HOLD_SYMBOLS.test(plain)
    ? uiIconGraphemes(plain)
        .filter((cluster) => !getUiIconForSymbol(cluster))
        .join("")
    : plain;
  return kept.replace(/\s+/g, " ").trim();
}

/** Replaces only a symbol at the start of the text by an icon. Emoji that a person wrote later in the text stay. */
export function renderUiStatus(text: unknown): Markup {
  const plain = toText(text);
  const first = MAY_HOLD_SYMBOLS.test(plain) ? uiIconGraphemes(plain)[0] : undefined;
  const icon = first && getUiIconForSymbol(first);
  return icon ? html`${renderUiIcon(icon)}${plain.slice(first.length)}` : html`${plain}`;
}

const MOST_HEARTS = 12;

export const livesAloud = (count: number, most: number): string =>
  runtimeUi("{count} {count|vie restante|vies restantes} sur {most}", { count, most });

export function renderUiLives(remaining: number, max: number = remaining): Markup {
  const most = Number.isSafeInteger(max) ? Math.max(1, max) : Math.max(1, remaining);
  if (!Number.isSafeInteger(remaining)) return trusted("");
  const count = Math.min(most, Math.max(0, remaining));
  const heart = (full: boolean) =>
    renderUiIcon("heart", { className: full ? "tfx-ui-heart-full" : "tfx-ui-heart-empty" });
  const hearts =
    most > MOST_HEARTS
      ? html`${heart(count > 0)}<span class="tfx-ui-lives-count" aria-hidden="true">${count} / ${most}</span>`
      : Array.from({ length: most }, (_, i) => heart(i < count));
  return html`<span class="tfx-ui-lives" role="img" aria-label="${livesAloud(count, most)}" data-lives-remaining="${count}" data-lives-max="${most}">${hearts}</span>`;
}
