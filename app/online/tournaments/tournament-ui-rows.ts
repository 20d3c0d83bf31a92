import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const tournamentUiRows = (): readonly Translations[] => [
  ["Abandonner ce match de tournoi ?", "Give up this tournament match?", "¿Abandonar este partido del torneo?", "放弃这场锦标赛比赛吗？"],
  ["Ton score actuel de {v0} {v0|point|points} sera envoyé et comptera pour ce match.", "Your current score of {v0} {v0|point|points} will be sent and will count for this match.", "Tu puntuación actual de {v0} {v0|punto|puntos} se enviará y contará para este partido.", "你目前的 {v0} 分将被提交，并计入这场比赛。"],
  ["Passe directement au tour suivant", "Goes straight to the next round", "Pasa directamente a la siguiente ronda", "直接进入下一轮"],
  ["Ton tournoi s’arrête ici", "Your tournament ends here", "Tu torneo termina aquí", "你的锦标赛到此结束"],
  ["{v0} a gagné le match. Tu feras encore mieux au prochain tournoi !", "{v0} won the match. You will do even better in the next tournament!", "{v0} ha ganado el partido. ¡Lo harás aún mejor en el próximo torneo!", "{v0} 赢了你们的比赛。下次锦标赛你会做得更好！"],
  ["Égalité parfaite : le sort a décidé.", "A perfect tie: it was decided by lot.", "Empate total: lo ha decidido la suerte.", "完全平局：由抽签决定。"],
  ["Ton match", "Your match", "Tu partido", "你的比赛"],
];
