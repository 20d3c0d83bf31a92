// Texts of the daily practice on the home page, in French, English, Spanish and Chinese.
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * Each row holds one text in French, English, Spanish and Chinese, in that order. home-card.ts
 * asks for a text by its French wording, so a change to a French entry must be made there too. The
 * row about the saved first step starts with a space because it is appended to another sentence;
 * Chinese needs none.
 */
export const homeCardRows = (): readonly Translations[] => [
  ["5 minutes pour progresser", "Five minutes to get better", "5 minutos para progresar", "五分钟，进步一点点"],
  [
    "Deux petites séries de cinq calculs, sans chronomètre.",
    "Two short sets of five calculations, with no timer.",
    "Dos series cortas de cinco cálculos, sin cronómetro.",
    "两组小练习，每组五道题，不计时。",
  ],
  [
    " La première étape est enregistrée.",
    " The first step is saved.",
    " El primer paso está guardado.",
    "第一步已保存。",
  ],
  [
    "Votre parcours du jour est terminé. Retrouvez votre bilan.",
    "Your path for today is finished. Have a look at how it went.",
    "Tu recorrido de hoy ha terminado. Mira cómo te ha ido.",
    "今天的练习已完成，来看看你的成果吧。",
  ],
  ["Découvrir mon parcours", "See my path", "Descubrir mi recorrido", "查看我的练习"],
  ["Reprendre mon parcours", "Carry on with my path", "Seguir con mi recorrido", "继续我的练习"],
  ["Voir mon bilan", "See how it went", "Ver mi resumen", "查看成果"],
];
