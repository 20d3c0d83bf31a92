// What the conquest's server answers when it refuses a move.
import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const conquestServerRows = (): readonly Translations[] => [
  ["Le serveur de jeu redémarre.", "The game server is starting again.", "El servidor del juego se está reiniciando.", "游戏服务器正在重启。"],
  ["Le serveur de jeu est temporairement indisponible.", "The game server is not available right now.", "El servidor del juego no está disponible por ahora.", "游戏服务器暂时不可用。"],
  ["Le serveur n’a pas renvoyé le salon.", "The server did not send the lounge.", "El servidor no ha enviado el salón.", "服务器没有返回大厅信息。"],
  ["Action de jeu inconnue.", "The server does not know this move.", "Acción de juego desconocida.", "未知的游戏操作。"],
  ["Trop d’actions rapprochées. Réessaie dans un instant.", "Too many moves at once. Try again in a moment.", "Demasiadas acciones seguidas. Inténtalo de nuevo en un momento.", "操作过于频繁。请稍后再试。"],
  ["Choisis un niveau scolaire valide.", "Choose a school level.", "Elige un nivel escolar válido.", "请选择有效的年级。"],
  ["Choisis une partie 1 contre 1 ou 2 contre 2.", "Choose 1 against 1 or 2 against 2.", "Elige una partida de 1 contra 1 o de 2 contra 2.", "请选择 1 对 1 或 2 对 2。"],
  ["Quitte d’abord ton autre salon de Conquête.", "Leave your other lounge first.", "Sal primero de tu otro salón de Conquista.", "请先离开你的另一个大厅。"],
  ["Tous les salons sont occupés. Réessaie dans un instant.", "All lounges are taken. Try again in a moment.", "Todos los salones están ocupados. Inténtalo de nuevo en un momento.", "所有大厅都已占用。请稍后再试。"],
  ["Le code comporte six lettres ou chiffres.", "The code has six letters or digits.", "El código tiene seis letras o cifras.", "代码由六个字母或数字组成。"],
  ["Ce salon n’existe plus. Crée ou rejoins une nouvelle partie.", "This lounge is gone. Open or join another one.", "Este salón ya no existe. Crea otra partida o únete a una.", "这个大厅已不存在。请创建或加入新的一局。"],
  ["La partie a déjà commencé.", "The game has already started.", "La partida ya ha empezado.", "游戏已经开始。"],
  ["Ce salon est complet.", "This lounge is full.", "Este salón está completo.", "这个大厅已满。"],
  ["Tu ne fais pas partie de ce salon.", "You are not in this lounge.", "No estás en este salón.", "你不在这个大厅中。"],
  ["La partie a changé. Actualise le plateau.", "A new game has begun. Look at the board again.", "La partida ha cambiado. Actualiza el tablero.", "游戏有了变化，请刷新棋盘。"],
  ["La manche a changé. Actualise le plateau.", "A new round has begun. Look at the board again.", "La ronda ha cambiado. Actualiza el tablero.", "已经换了一轮，请刷新棋盘。"],
  ["Seul l’hôte peut lancer cette action.", "Only the host can do this.", "Solo el anfitrión puede hacerlo.", "只有房主可以这样做。"],
  ["Indique si tu es prêt.", "Say whether you are ready.", "Indica si estás listo.", "请选择你准备好了没有。"],
  ["Attends que les deux camps soient complets.", "Wait until both teams are complete.", "Espera a que los dos equipos estén completos.", "请等两队人数到齐。"],
  ["Chaque joueur doit être prêt.", "Every player must be ready.", "Todos los jugadores deben estar listos.", "每名玩家都必须准备好。"],
  ["Termine d’abord la partie en cours.", "Finish this game first.", "Termina primero esta partida.", "请先结束当前这一局。"],
  ["Tous les joueurs doivent être présents pour la revanche.", "Everybody must be there to play again.", "Todos los jugadores deben estar para la revancha.", "再战需要所有玩家在场。"],
  ["Cette manche n’est plus en cours.", "This round is over.", "Esta ronda ya ha terminado.", "本轮已结束。"],
  ["Le calcul de ton camp a changé. Actualise avant de jouer.", "Your partner has changed the sum. Look again before you go on.", "El cálculo de tu equipo ha cambiado. Míralo antes de seguir.", "队伍的算式有了变化，请先看一看再继续。"],
  ["Ton camp a déjà validé cette manche.", "Your team is done with this round.", "Tu equipo ya ha terminado esta ronda.", "你的队伍已完成本轮。"],
  ["Choisis une case voisine disponible.", "Choose a free square next to your territory.", "Elige una casilla vecina que esté libre.", "请选择相邻的空格。"],
  ["Efface d’abord le calcul avant de changer de case.", "Start the sum again before you take another square.", "Borra el cálculo antes de cambiar de casilla.", "换格子之前请先清除算式。"],
  ["Choisis d’abord une case à conquérir.", "Choose a square first.", "Elige primero una casilla.", "请先选择要占领的格子。"],
  ["C’est au tour de ton partenaire de calculer.", "It’s your partner’s turn.", "Le toca calcular a tu compañero.", "现在轮到你的队友计算。"],
  ["Valide le résultat ou efface le calcul.", "Confirm the result or start the sum again.", "Confirma el resultado o borra el cálculo.", "请确认结果或清除算式。"],
  ["Utilise les trois nombres pour atteindre la cible.", "Use all three numbers to reach the target.", "Usa los tres números para llegar al objetivo.", "请用这三个数算出目标数。"],

  // The rules of a step
  ["Choisissez deux nombres disponibles différents.", "Pick two different numbers.", "Elige dos números distintos.", "请选择两个不同的数。"],
  ["Cette opération n'est pas proposée pour ce niveau.", "This school level does not use that operation.", "Esta operación no se usa en este nivel.", "这个年级不使用该运算。"],
  ["Ce nombre a déjà été utilisé. Choisissez un nombre disponible.", "This number has been used. Pick another one.", "Este número ya se ha usado. Elige otro.", "这个数已经用过。请选择可用的数。"],
  ["La division doit donner un nombre entier.", "The division must leave no remainder.", "La división debe ser exacta.", "除法必须整除。"],
  ["Le résultat doit rester un entier positif ou nul dans les limites du niveau.", "The result may not go below zero, nor above what this school level uses.", "El resultado no puede ser negativo ni pasar del límite de este nivel.", "结果不能小于零，也不能超出该年级的范围。"],
];
