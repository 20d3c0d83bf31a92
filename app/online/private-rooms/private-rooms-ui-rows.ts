import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const privateRoomsUiRows = (): readonly Translations[] => [
  // The way in
  ["Crée ou rejoins un salon privé.", "Open a private lounge or join one.", "Crea un salón privado o únete a uno.", "创建或加入私人大厅。"],
  ["Rejoindre un salon", "Join a lounge", "Unirse a un salón", "加入大厅"],
  ["Ex. ABC123", "E.g. ABC123", "Ej.: ABC123", "例如 ABC123"],
  ["Crée un nouveau salon et partage le code à tes amis.", "Open a new lounge and share its code with your friends.", "Crea un salón nuevo y comparte el código con tus amigos.", "创建新大厅，并把代码分享给朋友。"],
  ["Nom du salon (optionnel)", "Name of the lounge (optional)", "Nombre del salón (opcional)", "大厅名称（可选）"],
  ["Mon salon", "My lounge", "Mi salón", "我的大厅"],
  ["Entre le code du salon.", "Type the code of the lounge.", "Escribe el código del salón.", "请输入大厅代码。"],
  ["Impossible de créer le salon. Vérifie ta connexion internet. ({reason})", "Could not open the lounge. Check your internet connection. ({reason})", "No se ha podido crear el salón. Comprueba tu conexión a internet. ({reason})", "无法创建大厅。请检查网络连接。（{reason}）"],
  ["Salon {code} introuvable sur le serveur. Vérifie le code et ta connexion.", "There is no lounge {code} on the server. Check the code and your connection.", "No se encuentra el salón {code} en el servidor. Comprueba el código y tu conexión.", "服务器上找不到大厅 {code}。请检查代码和网络连接。"],
  ["Aucun salon actif.", "You are in no lounge.", "No estás en ningún salón.", "你不在任何大厅中。"],
  // The salon
  ["Partage ce code ou montre le QR code à tes amis.", "Share this code, or show your friends the QR code.", "Comparte este código o enseña el código QR a tus amigos.", "把代码分享给朋友，或让他们扫描二维码。"],
  ["Joueurs connectés ({v1})", "Players here ({v1})", "Jugadores conectados ({v1})", "在线玩家（{v1}）"],
  ["Configurer la partie", "Choose the game", "Elegir la partida", "设置游戏"],
  ["Mode", "Style", "Modo", "玩法"],
  ["Lancer la partie ({n} {n|joueur|joueurs})", "Start the game ({n} {n|player|players})", "Empezar la partida ({n} {n|jugador|jugadores})", "开始游戏（{n} 名玩家）"],
  ["{v0} choisit la partie. Elle commencera toute seule.", "{v0} is choosing the game. It will start by itself.", "{v0} está eligiendo la partida. Empezará sola.", "{v0} 正在选游戏，选好会自动开始。"],
  ["Ton ami", "Your friend", "Tu amigo", "你的朋友"],
  ["{v0} a quitté le salon. Attends son retour, ou crée ton propre salon.", "{v0} has left the lounge. Wait for them to come back, or open a lounge of your own.", "{v0} ha salido del salón. Espera a que vuelva o crea tu propio salón.", "{v0} 已离开大厅。你可以等对方回来，或创建自己的大厅。"],
  ["La connexion est instable. On réessaie…", "The connection is unstable. Trying again…", "La conexión es inestable. Volvemos a intentarlo…", "连接不稳定，正在重试……"],
  ["Le salon ne répond plus. Vérifie ta connexion, puis rejoins-le avec son code.", "The lounge does not answer any more. Check your connection, then join it again with its code.", "El salón ya no responde. Comprueba tu conexión y vuelve a entrar con su código.", "大厅没有响应。请检查网络连接，然后用代码重新加入。"],
  ["Quitter le salon ?", "Leave the lounge?", "¿Salir del salón?", "离开大厅？"],
  ["Tes amis continuent sans toi.", "Your friends go on without you.", "Tus amigos siguen sin ti.", "你的朋友会继续玩。"],
  // Rounds
  ["Salon", "Lounge", "Salón", "大厅"],
  ["Impossible de lancer la partie : ", "Could not start the game: ", "No se ha podido empezar la partida: ", "无法开始游戏："],
  ["Vérifie ta connexion puis réessaie.", "Check your connection, then try again.", "Comprueba tu conexión e inténtalo de nuevo.", "请检查网络连接，然后重试。"],
  ["{names} {n|joue encore|jouent encore}…", "{names} {n|is|are} still playing…", "{names} {n|sigue|siguen} jugando…", "{names} 还在答题……"],
  ["Tu gagnes la manche !", "You win the round!", "¡Ganas la ronda!", "你赢了这一轮！"],
  ["{v0} gagne la manche !", "{v0} wins the round!", "¡{v0} gana la ronda!", "{v0} 赢了这一轮！"],
  ["La manche suivante a déjà commencé.", "The next round has already begun.", "La siguiente ronda ya ha empezado.", "下一轮已经开始。"],
  ["Jouer la manche en cours", "Play the current round", "Jugar la ronda actual", "参加当前这一轮"],
  ["Retour au salon", "Back to the lounge", "Volver al salón", "返回大厅"],
];
