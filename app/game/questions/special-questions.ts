// Boss, mirror, bonus, trap and gift questions. Their French labels and hints must not change, because translations are found
// by them.
import { state } from "../../core/game-state.ts";
import { nombreEnRomain } from "../../core/language/number-words.ts";
import type { PowerupId, Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { classicDifficultyBonus, isFromLevel } from "./level-draws.ts";
import { genererQuestionStandard } from "./operations.ts";

interface PowerupType {
  id: PowerupId;
  label: string;
  icon: string;
  desc: string;
}

const POWERUP_TYPES: readonly PowerupType[] = [
  { id: "timeBonus", label: "⏱️ +5 secondes", icon: "⏱️", desc: "Ajoute 5s au timer de la prochaine question" },
  { id: "shield", label: "🛡️ Bouclier", icon: "🛡️", desc: "Protège d’une erreur (combo et vie préservés)" },
  { id: "reveal", label: "👁️ Révéler", icon: "👁️", desc: "Montre la réponse pendant 1 seconde" },
];

const randomPowerup = (): PowerupType => pick(POWERUP_TYPES);

/**
 * Uses the classic difficulty bonus plus 2, where the other special questions pass on the current
 * bonus as it is. Each call also raises the counter, so it must only be called for a question that
 * is really asked.
 */
export function genBossQuestion(): Question {
  const question = genererQuestionStandard(state.operation, classicDifficultyBonus(state.difficulteBonus) + 2);
  state.bossQuestions++;
  return {
    ...question,
    special: "boss",
    specialLabel: "👑 Boss bonus",
    specialHint: "Un défi dans ton niveau et sur le même objectif.",
  };
}

export function genQuestionMiroir(): Question {
  const question = genererQuestionStandard(state.operation, state.difficulteBonus);
  state.miroirQuestions++;
  return {
    ...question,
    special: "miroir",
    specialLabel: "🔮 Question miroir",
    specialHint: "Une nouvelle question pour consolider le même objectif.",
  };
}

/**
 * `bonusMultiplier` only travels with the question and no points are given here. The label and the
 * hint repeat the 5 as text, so the three must be changed together.
 */
export function genBonusQuestion(): Question {
  const question = genererQuestionStandard(state.operation, state.difficulteBonus);
  state.bonusQuestions++;
  return {
    ...question,
    special: "bonus",
    specialLabel: "⭐ BONUS x5",
    specialHint: "Points x5 — réponds vite !",
    bonusMultiplier: 5,
  };
}

/**
 * Announces the gift without granting it: `_lootId` tells the rest of the game which one a right
 * answer earns.
 */
export function genLootQuestion(): Question {
  const question = genererQuestionStandard(state.operation, state.difficulteBonus);
  const { id, label, icon } = randomPowerup();
  return {
    ...question,
    special: "loot",
    specialLabel: `🎁 ${icon} Cadeau`,
    specialHint: `Bonne réponse = ${label}`,
    _lootId: id,
  };
}

/**
 * The order matters, because levels below 4eme draw from the first three only. A trap for younger
 * pupils must stand before `scientificNotation`, and the slice must then grow with it.
 */
const TRAPS: readonly (() => Question)[] = [romanNumeral, romanSum, missingOperator, scientificNotation];

export const genPiegeQuestion = (): Question => ({
  ...pick(isFromLevel("4eme") ? TRAPS : TRAPS.slice(0, 3))(),
  special: "piege",
});

/**
 * The number is drawn first and then written in Roman numerals, so the answer needs no conversion
 * back: 14 is shown as "XIV = ?" and expects 14.
 */
function romanNumeral(): Question {
  const n = rand(4, 99);
  return {
    texte: `${nombreEnRomain(n)} = ?`,
    reponse: n,
    specialLabel: "🏛️ Chiffres romains",
    specialHint: "Convertis en nombre arabe",
  };
}

function romanSum(): Question {
  const [a, b] = [rand(1, 30), rand(1, 30)];
  return {
    texte: `${nombreEnRomain(a)} + ${nombreEnRomain(b)} = ?`,
    reponse: a + b,
    specialLabel: "🏛️ Calcul romain",
    specialHint: "Calcule avec les chiffres romains",
  };
}

function missingOperator(): Question {
  const a = rand(2, 15);
  const b = rand(a === 2 ? 3 : 2, 15); // 2 + 2 = 2 × 2, so two operators would be right.
  // All three candidates are built before one is picked. The subtraction puts the larger number
  // first, so 4 and 9 give "9 ? 4 = 5" and never a negative result. The first entry is the digit
  // the pupil types, so it must match the order in both hints.
  const [reponse, left, right, result] = pick([
    [1, a, b, a + b],
    [2, Math.max(a, b), Math.min(a, b), Math.abs(a - b)],
    [3, a, b, a * b],
  ] as const);
  return {
    texte: `${left} ? ${right} = ${result}`,
    html:
      `<div class="question-text">${left} <strong class="unknown">?</strong> ${right} = ${result}</div>` +
      '<div class="special-question-hint">Tape 1 pour +, 2 pour −, 3 pour ×</div>',
    reponse,
    specialLabel: "🧩 Trouve l’opérateur",
    specialHint: "1 = + , 2 = − , 3 = ×",
  };
}

/**
 * For base 7 and exponent 3 the text is "7 × 10^3 = ?" and the answer 7000. The largest possible
 * answer is 9000000.
 */
function scientificNotation(): Question {
  const [exponent, base] = [rand(2, 6), rand(1, 9)];
  return {
    texte: `${base} × 10^${exponent} = ?`,
    reponse: base * 10 ** exponent,
    specialLabel: "🔬 Notation scientifique",
    specialHint: "Développe la puissance de 10",
  };
}
