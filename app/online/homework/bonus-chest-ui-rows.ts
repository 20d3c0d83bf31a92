/*
 * Supplies the bonus chest card's texts in French, English, Spanish and Chinese, registered and
 * looked up by the card code.
 */
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * The French text doubles as the key that the card passes to `runtimeUi`, so both must change
 * together. Placeholder names must match in all four languages.
 */
export const bonusChestUiRows = (): readonly Translations[] => [
  ["Bonus coffres devoirs", "Homework bonus chests", "Cofres extra por los deberes", "作业奖励宝箱"],
  [
    "{n} {n|coffre bonus débloqué|coffres bonus débloqués}",
    "{n} bonus {n|chest|chests} unlocked",
    "{n} {n|cofre extra desbloqueado|cofres extra desbloqueados}",
    "已解锁 {n} 个奖励宝箱",
  ],
  [
    "+{n} {n|possible|possibles} en faisant d'autres devoirs aujourd'hui.",
    "{n} more to win with other homework today.",
    "Puedes ganar {n} más con otros deberes hoy.",
    "今天完成其他作业还能再得 {n} 个。",
  ],
  [
    "Cap journalier atteint — bravo !",
    "Today’s limit reached: well done!",
    "Límite del día alcanzado: ¡bravo!",
    "已达到今天的上限，真棒！",
  ],
  [
    "{outlook} ({opened}/{limit} coffres ouverts)",
    "{outlook} ({opened}/{limit} chests opened)",
    "{outlook} ({opened}/{limit} cofres abiertos)",
    "{outlook}（已打开 {opened}/{limit} 个宝箱）",
  ],
];
