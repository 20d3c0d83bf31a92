// The texts of the parents' screens, besides the texts with keys.
import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const parentsUiRows = (): readonly Translations[] => [
  ["Ces réglages protègent le profil de cet appareil. Si ton enfant joue sur un autre, ouvre le Mode Parent là-bas, dans les paramètres.", "These settings protect the profile on this device. If your child plays on another one, open Parent mode there, in the settings.", "Estos ajustes protegen el perfil de este dispositivo. Si tu hijo juega en otro, abre allí el Modo familia, en los ajustes.", "这些设置保护此设备上的个人资料。如果孩子在另一台设备上玩，请在那台设备的设置中打开家长模式。"],
  ["Chaque appareil compte ses propres minutes. Avec deux appareils, ton enfant peut jouer plus longtemps.", "Each device counts its own minutes. With two devices, your child can play for longer.", "Cada dispositivo cuenta sus propios minutos. Con dos dispositivos, tu hijo puede jugar más tiempo.", "每台设备各自计算游戏时间。用两台设备，孩子可以玩得更久。"],
  ["Sans lui, les devoirs et le suivi à distance s’arrêtent aussi.", "Without it, homework and following from afar stop too.", "Sin él, los deberes y el seguimiento a distancia también se detienen.", "关闭后，作业和远程关注也会停止。"],
  ["Régler le temps de jeu", "Set the play time", "Ajustar el tiempo de juego", "设置游戏时间"],
  ["{n} {n|jour|jours}", "{n} {n|day|days}", "{n} {n|día|días}", "{n} 天"],
  ["Réglages enregistrés : {n} {n|minute|minutes} de jeu par jour.", "Settings saved: {n} {n|minute|minutes} of play a day.", "Ajustes guardados: {n} {n|minuto|minutos} de juego al día.", "设置已保存：每天可以玩 {n} 分钟。"],
  ["Réglages enregistrés : {n} {n|minute|minutes} de jeu par jour sur cet appareil.", "Settings saved: {n} {n|minute|minutes} of play a day on this device.", "Ajustes guardados: {n} {n|minuto|minutos} de juego al día en este dispositivo.", "设置已保存：在此设备上每天可以玩 {n} 分钟。"],
  ["Réglages enregistrés : pas de limite de temps sur cet appareil.", "Settings saved: no time limit on this device.", "Ajustes guardados: sin límite de tiempo en este dispositivo.", "设置已保存：在此设备上没有时间限制。"],
  ["Réglages enregistrés : pas de limite de temps.", "Settings saved: no time limit.", "Ajustes guardados: sin límite de tiempo.", "设置已保存：没有时间限制。"],
  ["Sur ses autres appareils, l’ancienne limite reste jusqu’à ce que tu la changes là-bas aussi.", "On their other devices the old limit stays until you change it there too.", "En sus otros dispositivos, el límite anterior sigue hasta que lo cambies allí también.", "在他的其他设备上，旧的限制会保留，直到你在那里也修改。"],
];
