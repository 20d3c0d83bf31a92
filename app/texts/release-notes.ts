// The news of each version, newest first, as shown in the settings. Add the lines of a new version at the top.
import { getUiLanguage, type UiLanguage } from "../core/language/localisation.ts";

/**
 * The keys are also the kinds that a note may have, since `Note` takes them from here. `satisfies`
 * makes a missing language a type error and still keeps the exact keys, so a new kind must be
 * added here before a note can use it.
 */
const LABELS = {
  beta: { fr: "BÊTA", en: "BETA", es: "BETA", zh: "测试版" },
  new: { fr: "NOUVEAU", en: "NEW", es: "NOVEDAD", zh: "新增" },
  improved: { fr: "AMÉLIORÉ", en: "IMPROVED", es: "MEJORADO", zh: "改进" },
  fixed: { fr: "CORRIGÉ", en: "FIXED", es: "CORREGIDO", zh: "修复" },
  security: { fr: "SÉCURITÉ", en: "SECURITY", es: "SEGURIDAD", zh: "安全" },
} as const satisfies Record<string, Record<UiLanguage, string>>;

/**
 * The four texts stand in the order that `lineOf` expects: French, English, Spanish, Chinese. They
 * are all plain strings, so the type does not notice two languages that have changed places.
 */
type Note = readonly [label: keyof typeof LABELS, version: string, fr: string, en: string, es: string, zh: string];

// biome-ignore format: one note a line
const NOTES: readonly Note[] = [
  ["beta", "0.8.1", "Tallyfox grandit encore. Quelque chose coince ? « Signaler un problème », juste en dessous, nous le dit.", "Tallyfox is still growing. Is something not working? “Report a problem”, just below, tells us.", "Tallyfox sigue creciendo. ¿Algo falla? «Informar de un problema», aquí abajo, nos avisa.", "Tallyfox 还在成长。遇到问题？点击下方的“报告问题”告诉我们。"],
  ["new", "0.8.1", "L’école de l’Académie : à plusieurs, on vend ses inventions, on affronte les gardiens et on choisit la suite des grandes quêtes.", "The Academy’s school: together you sell your inventions, face the guardians and choose where the grand quests lead.", "La escuela de la Academia: en grupo se venden inventos, se vence a los guardianes y se elige cómo siguen las grandes misiones.", "学院的学校：大家一起出售发明、挑战守护者，并决定大型任务的走向。"],
  ["new", "0.8.1", "L’Académie des Savoirs : une salle en 3D qui grandit avec tes calculs, des apprentis et des expéditions.", "The Academy of Knowledge: a room in 3D that grows with your calculations, apprentices and expeditions.", "La Academia de los Saberes: una sala en 3D que crece con tus cálculos, aprendices y expediciones.", "知识学院：3D 教室随着你的计算不断成长，还有学徒和探险。"],
  ["new", "0.8.1", "Jouer avec des amis : duels, combats en équipe, battle royale, salons et Conquête.", "Play with friends: duels, team fights, battle royale, lounges and Conquest.", "Juega con amigos: duelos, combates en equipo, battle royale, salones y Conquista.", "和朋友一起玩：对决、组队战斗、大逃杀、大厅和征服。"],
  ["new", "0.8.1", "La Forge aux nombres, des histoires, des sudokus et une vingtaine d’autres jeux.", "The Number Forge, stories, sudokus and some twenty other games.", "La Forja de los números, historias, sudokus y una veintena de juegos más.", "数字工坊、故事、数独，以及二十来种其他游戏。"],
  ["new", "0.8.1", "En classe : une séance en quelques clics, un code au tableau et un bilan à la fin.", "In class: a lesson in a few clicks, a code on the board and a report at the end.", "En clase: una sesión en pocos clics, un código en la pizarra y un informe al final.", "课堂上：点几下就能开课，把代码写在黑板上，结束后有总结。"],
  ["new", "0.8.1", "En famille : des devoirs à donner, des progrès à suivre, et le même compte sur tous les appareils.", "At home: homework to give, progress to follow, and the same account on every device.", "En familia: deberes que poner, progresos que seguir y la misma cuenta en todos los dispositivos.", "在家里：布置作业、关注进步，所有设备共用一个账户。"],
  ["new", "0.8.1", "Une bibliothèque de musiques, à écouter et à garder sur l’appareil.", "A music library, to listen to and to keep on your device.", "Una biblioteca de música para escuchar y guardar en el dispositivo.", "音乐库：可以试听，也可以保存到设备。"],
  ["improved", "0.8.1", "Trois palettes pour les joueurs daltoniens, en clair comme en sombre.", "Three palettes for colour-blind players, in the light and the dark theme.", "Tres paletas para jugadores daltónicos, en tema claro y oscuro.", "为色盲玩家提供三种配色，浅色和深色模式都适用。"],
  ["improved", "0.8.1", "Tout le jeu parle français, anglais, espagnol et chinois.", "The whole game speaks French, English, Spanish and Chinese.", "Todo el juego habla francés, inglés, español y chino.", "整个游戏支持法语、英语、西班牙语和中文。"],
  ["new", "0.8.1", "Les Glimmerkins : des cartes à gagner, et chacune explique une idée de maths.", "Glimmerkins: cards to win, and each one explains an idea from maths.", "Los Glimmerkins: cartas que se ganan, y cada una explica una idea de matemáticas.", "Glimmerkins：可以赢取的卡片，每张都讲解一个数学概念。"],
  ["new", "0.8.1", "Des coffres après les parties réussies, et une surprise chaque jour.", "Chests after games that went well, and a surprise every day.", "Cofres después de las partidas que salen bien, y una sorpresa cada día.", "表现出色后会获得宝箱，每天还有一份惊喜。"],
  ["new", "0.8.1", "La révision choisit les calculs qui te résistent encore.", "Practice picks the calculations that still give you trouble.", "El repaso elige los cálculos que todavía se te resisten.", "复习会挑出你还不熟练的计算题。"],
  ["security", "0.8.1", "Avant 15 ans, rien ne part vers le serveur public.", "Under 15, nothing goes to the public server.", "Antes de los 15 años, nada sale hacia el servidor público.", "未满 15 岁时，不会向公共服务器发送任何内容。"],
];

/**
 * Builds the line for one language. The French result is also the key of the note in `notes`, so a
 * change to this format changes the keys and `APP_CHANGELOG` together. For the note about playing
 * with friends, "en" gives "NEW v0.8.1: Play with friends: …".
 */
const lineOf = ([label, version, ...texts]: Note, language: UiLanguage): string => {
  // The label and the version are already taken off, so the French text has index 0 and "es" gives
  // index 2. This list must keep the order of the fields in `Note`. It contains each language that
  // `LABELS` has, so the index is not -1.
  const text = texts[(["fr", "en", "es", "zh"] as const).indexOf(language)]!;
  // French has a space before the colon too. It is part of the key, so a line without it would not
  // be found.
  return `${LABELS[label][language]} v${version}${language === "fr" ? " : " : ": "}${text}`;
};

/**
 * A Map keeps the order of insertion, so the lines stay in the order of `NOTES`. Two notes with
 * the same kind, version and French text would become one line, with the translations of the later
 * one.
 */
const notes = new Map(NOTES.map((note) => [lineOf(note, "fr"), note]));

/** The French lines with their kind and version: "NOUVEAU v0.8.1 : …". */
export const APP_CHANGELOG: readonly string[] = [...notes.keys()];

/** Translates a line. A text that is not a release note is returned unchanged. */
export function getChangelogUiText<T>(line: T): T | string {
  // The cast only satisfies the type checker. Lookup compares without converting, so a number,
  // null or an unknown string finds nothing and comes back as it was.
  const note = notes.get(line as string);
  // The language is read at each call, so the same French line gives another result after a change
  // of language. Only French lines are keys: a line already translated to English is returned as
  // it is, so callers must keep the French one and translate it for display.
  return note ? lineOf(note, getUiLanguage()) : line;
}
