// The text for sharing a game: one of several headlines, the figures and hashtags.
import { runtimeUi } from "../../core/language/runtime-texts.ts";

/**
 * The three labels are inserted into the headline as they are, whereas `niveau` and `style` are
 * ids from which the hashtags are chosen.
 */
export interface ShareScore {
  score: number;
  niveauLabel: string;
  opLabel: string;
  styleLabel: string;
  nbCorrect: number;
  nbTotal: number;
  /** The share of right answers in whole per cent. */
  pct: number;
  bestCombo: number;
  /** The number of answers given in less than two seconds. */
  reponsesRapides: number;
  isRecord: boolean;
  niveau: string;
  style: string;
}

/** {v0} is the score, {v1} the level, {v2} the operation, {v3} the style. Translations are found by these texts. */
export const HEADLINES = {
  perfectRecord: [
    "🏆 NOUVEAU RECORD ET SCORE PARFAIT ! 💯 {v0} points en {v1} • {v2} sur Tallyfox !\nJe suis en feu : essaie donc de me battre !",
    "💯 Score parfait et record pulvérisé : {v0} points en {v1} • {v2} !\nQui ose relever le défi ? 🔥⚔️",
    "🏆💯 Pas une seule erreur et un nouveau record personnel : {v0} points en {v1} • {v2} sur Tallyfox. Viens te mesurer à moi ! ⚡",
  ],
  record: [
    "🏆 NOUVEAU RECORD ! {v0} points en {v1} • {v2} • {v3} sur Tallyfox !\nQui peut faire mieux ? 🔥",
    "🏆 Je viens de pulvériser mon record : {v0} points en {v1} • {v2} • {v3} ! ⚡\nCalculer de tête, c’est ma passion ! 🧠",
    "⚡ Record battu : {v0} points en {v1} • {v2} sur Tallyfox !\nUn défi, ça te tente ? 🔥",
  ],
  perfect: [
    "💯 SCORE PARFAIT ! {v0} points en {v1} • {v2} sur Tallyfox !\nPas une erreur. Et toi, tu ferais aussi bien ? 🎯",
    "✨ Sans aucune erreur : {v0} points en {v1} • {v2} • {v3} !\nUn peu d’entraînement chaque jour suffit pour exceller. 💪",
    "🎯 100 % de bonnes réponses : {v0} points en {v1} • {v2} sur Tallyfox !\nQui me suit ? 🔥",
  ],
  good: [
    "🔥 J’ai tout donné et ça a payé : {v0} points en {v1} • {v2} • {v3} sur Tallyfox !\nAs-tu l’esprit assez vif pour me battre ? 🧠⚡",
    "💪 Joli score : {v0} points en {v1} • {v2} • {v3} sur Tallyfox !\nS’entraîner chaque jour, ça garde le cerveau au top. 🧠",
    "⚡ {v0} points en {v1} • {v2} : tout près du sans-faute. Prochain objectif : 100 % ! 🎯",
  ],
  fair: [
    "🎯 {v0} points en {v1} • {v2} • {v3} sur Tallyfox !\nJe vais m’entraîner pour battre mon score. Viens jouer, toi aussi ! 🧠",
    "🧠 Calculer de tête, je prends le coup : {v0} points en {v1} • {v2} !\nMon but : doubler ce score d’ici la fin de la semaine. 💪",
    "✏️ {v0} points en {v1} • {v2} • {v3} : ça progresse ! Tu tentes ta chance ? 🎯",
  ],
  first: [
    "🧠 L’aventure commence : {v0} points en {v1} • {v2} sur Tallyfox !\nJe reviendrai en force. Essaie, toi aussi ! 🎯",
    "🎯 Premier essai : {v0} points en {v1} • {v2} • {v3}.\nÇa demande de l’entraînement : cinq minutes par jour suffisent ! 💪",
    "⚡ {v0} points en {v1} • {v2} : une énorme marge de progression, et c’est ce qui rend le jeu si prenant ! 🧠",
  ],
} as const;

/**
 * The result selects a group of headlines and chance selects a variant in it. Math.random() stays
 * below 1, so with three variants the index is 0, 1 or 2 and never past the end.
 */
export function buildShareScoreText(game: ShareScore): string {
  const variants = HEADLINES[categoryOf(game)];
  // The values are passed separately, because a headline with the score already in it would no
  // longer match its translation.
  const headline = runtimeUi(variants[Math.floor(Math.random() * variants.length)], {
    v0: game.score,
    v1: game.niveauLabel,
    v2: game.opLabel,
    v3: game.styleLabel,
  });
  const figures = figuresOf(game).join("  •  ");
  // An empty figures string would be joined as a blank line, so it is left out of the list
  // instead.
  return [headline, ...(figures ? [figures] : []), hashtagsOf(game).join(" ")].join("\n");
}

/**
 * The order of the checks matters: a record goes before a perfect game, and both go before the
 * percentage. A game with 17 of 20 right and pct 85 is "good", 79 is "fair" and 49 is "first".
 */
function categoryOf({ isRecord, nbCorrect, nbTotal, pct }: ShareScore): keyof typeof HEADLINES {
  // Compares the counts, so a `pct` of 100 alone is not enough. Without the check for 0, a game
  // without answers would be perfect, since 0 equals 0.
  const perfect = nbTotal > 0 && nbCorrect === nbTotal;
  if (isRecord) return perfect ? "perfectRecord" : "record";
  if (perfect) return "perfect";
  if (pct >= 80) return "good";
  return pct >= 50 ? "fair" : "first";
}

/**
 * A combo or a number of quick answers below 5 is not worth showing and is dropped. The right
 * answers appear as soon as there was one answer, however low the share. The list may be empty.
 */
const figuresOf = ({ bestCombo, reponsesRapides, nbCorrect, nbTotal, pct }: ShareScore): string[] => [
  ...(bestCombo >= 5 ? [runtimeUi("🔥 Meilleur combo : {n}", { n: bestCombo })] : []),
  ...(reponsesRapides >= 5 ? [runtimeUi("⚡ {v0} {v0|réponse|réponses} éclair", { v0: reponsesRapides })] : []),
  ...(nbTotal > 0 ? [`✅ ${nbCorrect}/${nbTotal} (${pct}%)`] : []),
];

/**
 * Keyed by style id. A style that is not listed simply gets no hashtag of its own.
 */
const STYLE_TAGS: Readonly<Record<string, string>> = {
  contre_montre: "#ContreLaMontre",
  vies: "#3Vies",
  expert: "#Expert",
};

/**
 * Builds the general tags first, then one for the school level, then one for the style.
 * "terminale" with "vies" gives #Tallyfox #Maths #Lycée #BacMaths #3Vies. A level id that is in
 * none of the lists counts as primary school.
 */
function hashtagsOf({ niveau, style }: ShareScore): string[] {
  const tags = ["#Tallyfox", "#Maths"];
  if (niveau === "concours") tags.push("#Concours");
  else if (["2nde", "1ere", "terminale"].includes(niveau)) tags.push(runtimeUi("#Lycée"), "#BacMaths");
  else if (["6eme", "5eme", "4eme", "3eme"].includes(niveau)) tags.push(runtimeUi("#Collège"));
  else tags.push(runtimeUi("#Primaire"));
  if (STYLE_TAGS[style]) tags.push(runtimeUi(STYLE_TAGS[style]));
  return tags;
}
