// What each version brought, newest first. The settings show it. A new version adds its lines at the top.
import { getUiLanguage, type UiLanguage } from "../core/language/localisation.ts";

const LABELS = {
  beta: { fr: "BÊTA", en: "BETA", es: "BETA", zh: "测试版" },
  new: { fr: "NOUVEAU", en: "NEW", es: "NOVEDAD", zh: "新增" },
  improved: { fr: "AMÉLIORÉ", en: "IMPROVED", es: "MEJORADO", zh: "改进" },
  fixed: { fr: "CORRIGÉ", en: "FIXED", es: "CORREGIDO", zh: "修复" },
  security: { fr: "SÉCURITÉ", en: "SECURITY", es: "SEGURIDAD", zh: "安全" },
} as const satisfies Record<string, Record<UiLanguage, string>>;

type Note = readonly [label: keyof typeof LABELS, version: string, fr: string, en: string, es: string, zh: string];

// biome-ignore format: one note a line
const NOTES: readonly Note[] = [
  ["beta", "0.8.1", "Tallyfox grandit encore. Quelque chose coince ? « Signaler un problème », juste en dessous, nous le dit.", "Tallyfox is still growing. Something is stuck? “Report a problem”, just below, tells us.", "Tallyfox sigue creciendo. ¿Algo falla? «Informar de un problema», aquí abajo, nos avisa.", "Tallyfox 还在成长。遇到问题？点击下方的“报告问题”告诉我们。"],
  ["new", "0.8.1", "Une bibliothèque de musiques, à écouter et à garder sur l’appareil.", "A music library, to listen to and to keep on your device.", "Una biblioteca de música para escuchar y guardar en el dispositivo.", "音乐库：可以试听，也可以保存到设备。"],
  ["improved", "0.8.1", "Trois palettes pour les joueurs daltoniens, en clair comme en sombre.", "Three palettes for colour-blind players, in the light and the dark theme.", "Tres paletas para jugadores daltónicos, en tema claro y oscuro.", "为色盲玩家提供三种配色，浅色和深色模式都适用。"],
  ["improved", "0.8.1", "Tout le jeu parle français, anglais, espagnol et chinois.", "The whole game speaks French, English, Spanish and Chinese.", "Todo el juego habla francés, inglés, español y chino.", "整个游戏支持法语、英语、西班牙语和中文。"],
  ["new", "0.8.1", "Les Glimmerkins : des cartes à gagner, et chacune explique une idée de maths.", "Glimmerkins: cards to win, and each one explains an idea from maths.", "Los Glimmerkins: cartas que se ganan, y cada una explica una idea de matemáticas.", "Glimmerkins：可以赢取的卡片，每张都讲解一个数学概念。"],
  ["new", "0.8.1", "Des coffres après les parties réussies, et une surprise chaque jour.", "Chests after games that went well, and a surprise every day.", "Cofres después de las partidas que salen bien, y una sorpresa cada día.", "表现出色后会获得宝箱，每天还有一份惊喜。"],
  ["new", "0.8.1", "La révision choisit les calculs qui te résistent encore.", "Practice picks the calculations that still give you trouble.", "El repaso elige los cálculos que todavía se te resisten.", "复习会挑出你还不熟练的计算题。"],
  ["security", "0.8.1", "Avant 15 ans, rien ne part vers le serveur public.", "Under 15, nothing goes to the public server.", "Antes de los 15 años, nada sale hacia el servidor público.", "未满 15 岁时，不会向公共服务器发送任何内容。"],
];

const lineOf = ([label, version, ...texts]: Note, language: UiLanguage): string => {
  const text = texts[(["fr", "en", "es", "zh"] as const).indexOf(language)]!;
  return `${LABELS[label][language]} v${version}${language === "fr" ? " : " : ": "}${text}`;
};

const notes = new Map(NOTES.map((note) => [lineOf(note, "fr"), note]));

/** The French lines, each with its kind and version: "NOUVEAU v0.8.1 : …". */
export const APP_CHANGELOG: readonly string[] = [...notes.keys()];

/** A line in the player's language. What is no release note comes back as it is. */
export function getChangelogUiText<T>(line: T, language?: unknown): T | string {
  const note = notes.get(line as string);
  return note ? lineOf(note, getUiLanguage(language)) : line;
}
