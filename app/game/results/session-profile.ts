// Describes a finished game in words. In each list, the first rule that applies is used.
import { state } from "../../core/game-state.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, type TextPart, t } from "../../core/language/legacy-text.ts";
import { getUiLocale } from "../../core/language/localisation.ts";

/** The texts are French and translated by the screen. */
interface SessionProfile {
  titre: string;
  desc: string;
}

interface PedagogicalAdvice {
  title: string;
  desc: string;
}

export interface GameFigures {
  /** The share of right answers in whole per cent. */
  pct: number;
  /** The average time per answer in seconds. */
  tempsMoyen: number;
  operation: string | null;
  meilleurCombo: number;
  reponsesRapides: number;
  miroirReussies: number;
  bossReussies: number;
}

/** A motivating title that describes how the player has played. */
export function genererProfilSession(nbCorrect: number, nbTotal: number, tempsMoyen: string): SessionProfile {
  const rate = nbTotal ? nbCorrect / nbTotal : 0;
  if (state.miroirReussies >= 2 && rate >= 0.8)
    return {
      titre: "🔮 Alchimiste mental",
      desc: "Tu transformes tes réponses passées en nouveaux calculs sans perdre en précision.",
    };
  if (Number(tempsMoyen) <= 3 && rate >= 0.75)
    return { titre: "⚡ Éclair précis", desc: "Tu combines vitesse et justesse : un profil redoutable en calcul." };
  if (state.meilleurCombo >= 10)
    return {
      titre: "🔥 Métronome du combo",
      desc: "Tu sais installer un rythme et tenir une longue série de bonnes réponses.",
    };
  if (rate >= 0.9)
    return {
      titre: "🎯 Sniper des nombres",
      desc: "Très peu d’erreurs : tu privilégies la précision et ça se voit.",
    };
  return {
    titre: "🧠 Explorateur de stratégies",
    desc: "Chaque partie construit ton style mental et ton intelligence des nombres.",
  };
}

/** Advice on what to practise next, for the player or an adult who helps. */
export function genererConseilPedagogique(game: GameFigures): PedagogicalAdvice {
  const advice = `ped_advice_${adviceFor(game)}` as const;
  const op = (game.operation ? getOperationLabel(game.operation) : "calcul").toLocaleLowerCase(getUiLocale());
  return { title: t(`${advice}_title`), desc: _ti18nFormat(t(`${advice}_desc`), { op }) };
}

function adviceFor(game: GameFigures): TextPart<"ped_advice_", "_title"> {
  const { pct, tempsMoyen, meilleurCombo, reponsesRapides, miroirReussies, bossReussies } = game;
  if (bossReussies >= 1 && pct >= 75) return "boss";
  if (pct >= 90 && tempsMoyen <= 3.5) return "automatisme";
  if (meilleurCombo >= 8) return "rythme";
  if (miroirReussies >= 1) return "flex";
  return reponsesRapides >= 5 && pct < 75 ? "slow" : "base";
}
