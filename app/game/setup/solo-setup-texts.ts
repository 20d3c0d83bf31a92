// The texts of the two steps before a solo game.
import { getLang, isUiLanguage, LANGS } from "../../core/language/localisation.ts";

/**
 * The columns follow the order of `LANGS`, with French first. A new language needs a text at the
 * same position in every row, because a missing one is not reported by the compiler.
 */
const TEXTS = {
  title: ["Votre prochaine partie", "Your next game", "Tu próxima partida", "下一场游戏"],
  work: ["Que travailler ?", "What to practise?", "¿Qué practicar?", "练习什么？"],
  play: ["Comment jouer ?", "How to play?", "¿Cómo jugar?", "怎么玩？"],
  hint: [
    "Choisissez le niveau et l'opération, puis votre rythme de jeu.",
    "Choose your level and operation, then your playing style.",
    "Elige el nivel y la operación, y después el ritmo de juego.",
    "先选择年级和运算，再选择游戏节奏。",
  ],
  level: ["Niveau scolaire", "School level", "Nivel escolar", "年级"],
  operation: ["Opération", "Operation", "Operación", "运算"],
  styles: ["Choisissez votre rythme", "Choose your pace", "Elige tu ritmo", "选择适合的节奏"],
  next: ["Choisir le style", "Choose a style", "Elegir el estilo", "选择游戏模式"],
  start: ["Lancer la partie", "Start game", "Empezar la partida", "开始游戏"],
  configureExam: ["Configurer l'examen", "Configure the exam", "Configurar el examen", "设置考试"],
  previous: [
    "Modifier le niveau ou l'opération",
    "Change level or operation",
    "Cambiar nivel u operación",
    "修改年级或运算",
  ],
  more: ["Autres styles de jeu", "More playing styles", "Otros estilos de juego", "更多游戏模式"],
  path: ["Voir le parcours des niveaux", "View level progression", "Ver la progresión de niveles", "查看年级进度"],
  locked: ["verrouillé", "locked", "bloqueado", "未解锁"],
  steps: ["Préparation de la partie", "Game preparation", "Preparación de la partida", "游戏设置"],
  summary: ["Votre partie", "Your game", "Tu partida", "游戏设置"],
  negatives: ["Nombres négatifs", "Negative numbers", "Números negativos", "负数"],
} as const;

/**
 * The names come from the table, so a text added there is available to the screens at once.
 */
export type SoloSetupCopy = Readonly<Record<keyof typeof TEXTS, string>>;

/**
 * Reads the language at each call. A screen gets the new texts after a change only if it calls
 * this again.
 */
export function soloSetupCopy(): SoloSetupCopy {
  const lang = getLang();
  // A language without its own column falls back to the first, French. Index 1 would give "Your
  // next game" as the title.
  const column = isUiLanguage(lang) ? LANGS.indexOf(lang) : 0;
  // `Object.fromEntries` loses the names of the keys, so the cast restores them without checking
  // anything.
  return Object.fromEntries(Object.entries(TEXTS).map(([name, texts]) => [name, texts[column]])) as SoloSetupCopy;
}
