import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const onlineHomeUiRows = (): readonly Translations[] => [
  ["Duel, conquête de territoires, Battle Royale ou coopération : choisis ton jeu !", "Duel, conquest, Battle Royale or teamwork: choose your game!", "Duelo, conquista de territorios, Battle Royale o cooperación: ¡elige tu juego!", "对决、领地争夺、大逃杀或合作：选择你的游戏！"],
  ["Multi en ligne", "Online multiplayer", "Multijugador en línea", "在线多人游戏"],
  ["Conquiers le plateau avec tes calculs, à 2 ou en équipes de 2.", "Conquer the board with your calculations, with 2 players or in teams of 2.", "Conquista el tablero con tus cálculos, entre 2 o en equipos de 2.", "用计算征服棋盘，双人或 2 对 2 组队。"],
  ["Nouveau", "New", "Nuevo", "新"],
  ["🔒 Mode hors ligne actif", "🔒 Offline mode is on", "🔒 Modo sin conexión activado", "🔒 离线模式已开启"],
  ["Tu as choisi de ne pas jouer en ligne.", "You have chosen not to play online.", "Has elegido no jugar en línea.", "你选择了不在线游戏。"],
  ["Le mode en ligne est désactivé. Pour jouer en multijoueur, va dans ", "Online mode is off. To play with others, go to ", "El modo en línea está desactivado. Para jugar con otros, ve a ", "在线模式已关闭。要和其他人一起玩，请前往"],
  ["Mon profil > Paramètres", "My profile > Settings", "Mi perfil > Ajustes", "我的资料 > 设置"],
  [" et change le mode de connexion.", " and change the connection mode.", " y cambia el modo de conexión.", "并更改连接方式。"],
  ["🔒 Jeu en ligne à partir de 15 ans", "🔒 Online play from the age of 15", "🔒 Juego en línea a partir de 15 años", "🔒 满 15 岁才能在线游戏"],
  ["Le serveur en ligne est fermé aux plus jeunes.", "The online server is closed to younger players.", "El servidor en línea está cerrado para los más jóvenes.", "在线服务器不对更小的玩家开放。"],
  ["Tous les autres jeux sont à toi, et tu rejoins les séances de ta classe sur le réseau de l’école.", "All the other games are yours, and you can join your class’s sessions on the school’s network.", "Todos los demás juegos son tuyos, y puedes entrar en las sesiones de tu clase en la red de la escuela.", "其他游戏你都可以玩，也可以通过学校网络加入班级课堂。"],
  ["🔒 Mode en ligne désactivé", "🔒 Online mode switched off", "🔒 Modo en línea desactivado", "🔒 在线模式已关闭"],
  ["Le mode en ligne a été désactivé par un parent.", "Online mode was switched off by a parent.", "Un padre o una madre ha desactivado el modo en línea.", "家长已关闭在线模式。"],
  ["Demande à tes parents de réactiver le mode en ligne dans les paramètres parentaux.", "Ask your parents to switch online mode on again in the parental settings.", "Pide a tus padres que vuelvan a activar el modo en línea en los ajustes parentales.", "请让家长在家长设置中重新开启在线模式。"],
  ["🟢 {v0} en ligne", "🟢 {v0} online", "🟢 {v0} en línea", "🟢 {v0} 人在线"],
  ["⚔️ {v0} {v0|joueur|joueurs} en attente d'un duel 1v1{v2}", "⚔️ {v0} {v0|player|players} waiting for a 1v1 duel{v2}", "⚔️ {v0} {v0|persona espera|personas esperan} un duelo 1 contra 1{v2}", "⚔️ {v0} 名玩家正在等待 1 对 1 对决{v2}"],
  ["💥 {v0} {v0|joueur|joueurs} en Battle Royale !", "💥 {v0} {v0|player|players} in Battle Royale!", "💥 ¡{v0} {v0|jugador|jugadores} en Battle Royale!", "💥 {v0} 名玩家正在玩大逃杀！"],
];
