import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const duelUiRows = (): readonly Translations[] => [
  // Level
  ["Niveaux adaptés à ton programme ({v1})", "Levels that suit your school year ({v1})", "Niveles adaptados a tu curso ({v1})", "适合你的年级（{v1}）"],
  ["Le sélecteur ne propose que ton niveau et les voisins immédiats.", "You can choose your own level and the ones next to it.", "Puedes elegir tu nivel y los más cercanos.", "你可以选择自己的年级和相邻的年级。"],
  ["Voir tous les niveaux", "See all levels", "Ver todos los niveles", "查看所有年级"],
  ["Tous les niveaux affichés", "All levels are shown", "Se muestran todos los niveles", "已显示所有年级"],
  ["Tu peux choisir un niveau hors de ton programme. ", "You can choose a level outside your school year. ", "Puedes elegir un nivel fuera de tu curso. ", "你可以选择其他年级。"],
  ["Revenir à mon niveau", "Back to my level", "Volver a mi nivel", "回到我的年级"],

  // Friends
  ["{names} {n|est là|sont là}.", "{names} {n|is|are} here.", "{names} ya {n|está|están} aquí.", "{names} 来了。"],

  // Search
  ["Duel 1v1", "1v1 duel", "Duelo 1 contra 1", "1 对 1 对决"],
  ["Choisis ton niveau et lance la recherche d'un adversaire.", "Choose your level and look for an opponent.", "Elige tu nivel y busca un rival.", "选择年级，开始寻找对手。"],
  ["Configuration du duel", "Your duel", "Tu duelo", "对决设置"],
  ["Chercher un adversaire", "Find an opponent", "Buscar un rival", "寻找对手"],
  ["Recherche d’adversaire…", "Looking for an opponent…", "Buscando rival…", "正在寻找对手……"],
  ["En attente d’un adversaire", "Waiting for an opponent", "Esperando a un rival", "等待对手"],
  ["Tu peux te promener dans l’application : le duel s’ouvrira tout seul.", "You can look around the app: the duel will open by itself.", "Puedes pasear por la aplicación: el duelo se abrirá solo.", "你可以先四处看看：对决会自动打开。"],
  ["Ta recherche d’adversaire s’est arrêtée : tu jouais à autre chose.", "Your search for an opponent has stopped: you were playing something else.", "Tu búsqueda de rival se ha detenido: estabas jugando a otra cosa.", "你在玩别的游戏，所以寻找对手停止了。"],
  ["Chercher à nouveau", "Search again", "Buscar de nuevo", "重新寻找"],
  ["Recherche en cours…", "Searching…", "Buscando…", "搜索中……"],
  ["Position dans la file : {v0} ({v1} {v1|joueur|joueurs} en attente)", "Place in the queue: {v0} ({v1} {v1|player|players} waiting)", "Puesto en la cola: {v0} ({v1} {v1|jugador|jugadores} en espera)", "排队位置：{v0}（{v1} 名玩家等待中）"],
  ["Connexion perdue, reconnexion…", "Connection lost, reconnecting…", "Conexión perdida, reconectando…", "连接已断开，正在重新连接……"],
  ["La recherche a expiré. Relance une recherche.", "The search has ended. Start a new one.", "La búsqueda ha caducado. Empieza otra.", "搜索已过期。请重新开始。"],
  ["Impossible de rejoindre la file d’attente : {v0}", "Could not join the queue: {v0}", "No se ha podido entrar en la cola: {v0}", "无法加入队列：{v0}"],

  // Play
  ["Adversaire", "Opponent", "Rival", "对手"],
  ["Adversaire trouvé !", "Opponent found!", "¡Rival encontrado!", "找到对手了！"],
  ["Ton adversaire", "Your opponent", "Tu rival", "你的对手"],
  ["Le duel commence dans…", "The duel begins in…", "El duelo empieza en…", "对决即将开始……"],
  ["Départ dans {v0}s…", "Starting in {v0}s…", "Empieza en {v0} s…", "{v0} 秒后开始……"],
  ["C’est parti !", "Here we go!", "¡Allá vamos!", "开始！"],
  ["Duel en cours", "Duel in progress", "Duelo en curso", "对决进行中"],
  ["{v0} pts", "{v0} pts", "{v0} pts", "{v0} 分"],
  ["À égalité !", "Level!", "¡Empate!", "同分！"],
  ["Tu mènes de {v0}", "You lead by {v0}", "Ganas por {v0}", "你领先 {v0} 分"],
  ["{v0} à rattraper", "{v0} to catch up", "A {v0} de tu rival", "还差 {v0} 分"],
  ["Ta partie s’est arrêtée quand la page s’est fermée. Ton score est envoyé.", "Your game ended when the page closed. Your score has been sent.", "Tu partida terminó al cerrarse la página. Tu puntuación se ha enviado.", "页面关闭时你的游戏结束了。你的分数已提交。"],
  ["Ta partie en ligne s’est arrêtée quand la page s’est fermée.", "Your online game stopped when the page was closed.", "Tu partida en línea se detuvo al cerrarse la página.", "页面关闭时，你的在线游戏已结束。"],
  ["{v0} n’est plus là. Continue, tu peux gagner !", "{v0} is not here any more. Go on, you can win!", "{v0} ya no está. ¡Sigue, puedes ganar!", "{v0} 已经离开。继续加油，你能赢！"],
  ["Abandonner le duel en cours ?", "Give up this duel?", "¿Abandonar este duelo?", "放弃这场对决？"],
  ["Tu perdras la manche.", "You will lose the round.", "Perderás la ronda.", "你会输掉这一局。"],
  ["En attente de l'adversaire…", "Waiting for your opponent…", "Esperando a tu rival…", "等待对手……"],
  ["Ton score : {v0} {v0|point|points}. Le duel se terminera dès que l’autre joueur aura fini.", "Your score: {v0} {v0|point|points}. The duel ends as soon as the other player has finished.", "Tu puntuación: {v0} {v0|punto|puntos}. El duelo acabará en cuanto termine tu rival.", "你的得分：{v0} 分。对手完成后，对决就会结束。"],
  ["On attend que", "Waiting for", "Esperamos a que", "正在等待"],
  [" termine sa partie.", " to finish.", " termine su partida.", " 完成比赛。"],
  ["Le classement ELO sera mis à jour dès que les deux scores seront connus.", "The ELO ranking is updated as soon as both scores are known.", "La clasificación ELO se actualizará cuando se conozcan las dos puntuaciones.", "双方得分公布后，ELO 排名就会更新。"],
  ["Afficher le résultat maintenant", "Show the result now", "Mostrar el resultado ahora", "立即显示结果"],
  ["⚔️ Ton duel contre {v0} est terminé : viens voir le résultat !", "⚔️ Your duel against {v0} is over: come and see the result!", "⚔️ Tu duelo contra {v0} ha terminado: ¡ven a ver el resultado!", "⚔️ 你与 {v0} 的对决结束了：来看看结果吧！"],

  ["Résultat provisoire : {v0} joue encore.", "Result so far: {v0} is still playing.", "Resultado provisional: {v0} sigue jugando.", "暂时结果：{v0} 还在比赛。"],
  ["Il n’y a plus de place sur cet appareil. Ton compte garde ta carte : libère de l’espace, et elle arrivera.", "There is no room left on this device. Your account keeps your card: free some space, and it will arrive.", "Ya no queda espacio en este dispositivo. Tu cuenta guarda tu carta: libera espacio y llegará.", "此设备已没有空间。你的账户会保管这张卡：腾出空间后就能收到。"],
  ["Ta carte de victoire attend.", "Your victory card is waiting.", "Tu carta de victoria espera.", "你的胜利卡还在等你。"],
  ["Il n’y a plus de place sur cet appareil. Libère de l’espace, puis réessaie : elle est gardée jusqu’à ce que tu fermes l’application.", "There is no room left on this device. Free some space, then try again: it is kept until you close the application.", "No queda espacio en este dispositivo. Libera espacio y vuelve a intentarlo: se guarda hasta que cierres la aplicación.", "这台设备没有空间了。请腾出空间后再试：关闭应用前它会一直保留。"],
  ["Tu peux jouer à autre chose : le résultat s’affichera tout seul.", "You can play something else: the result will appear by itself.", "Puedes jugar a otra cosa: el resultado aparecerá solo.", "你可以先玩别的：结果会自动显示。"],

  // Result
  ["Toi", "You", "Tú", "你"],
  ["Victoire !", "Victory!", "¡Victoria!", "胜利！"],
  ["Défaite…", "Defeat…", "Derrota…", "惜败……"],
  ["{n} {n|bonne réponse|bonnes réponses} sur {total}", "{n} right out of {total}", "{n} {n|respuesta correcta|respuestas correctas} de {total}", "{total} 题答对 {n} 题"],
  ["{n} d’affilée", "{n} in a row", "{n} seguidas", "连续答对 {n} 题"],
  ["Bravo, tu as joué jusqu’au bout !", "Well done for playing to the end!", "¡Bravo por llegar hasta el final!", "坚持到最后，真棒！"],
  ["ELO :", "ELO:", "ELO:", "ELO："],
  [" • {v0}V / {v1}D", " • {v0}W / {v1}L", " • {v0}V / {v1}D", " • {v0} 胜 / {v1} 负"],
  ["Partie amicale : ELO et classement inchangés.", "Friendly game: ELO and ranking stay the same.", "Partida amistosa: el ELO y la clasificación no cambian.", "友谊赛：ELO 和排名不变。"],
  ["Nouveau duel", "New duel", "Nuevo duelo", "新对决"],
  ["Duel interrompu", "Duel interrupted", "Duelo interrumpido", "对决中断"],
  ["Le serveur n'a pas pu valider ce duel", "The server could not confirm this duel", "El servidor no ha podido validar este duelo", "服务器无法确认这场对决"],
  ["Ton score ({v0} pts) n'a pas été enregistré. Aucun ELO n'a été modifié et le duel n'est pas comptabilisé. Relance une partie quand la connexion sera rétablie.", "Your score ({v0} pts) was not saved. Your ELO has not changed and the duel does not count. Play again when the connection is back.", "Tu puntuación ({v0} pts) no se ha guardado. Ningún ELO ha cambiado y el duelo no cuenta. Juega otra vez cuando vuelva la conexión.", "你的得分（{v0} 分）未保存。ELO 没有变化，这场对决不计入。连接恢复后再来一局吧。"],

  // Card
  ["Carte du jour", "Card of the day", "Carta del día", "今日卡"],
  ["Carte de victoire {v1} !", "Victory card: {v1}!", "¡Carta de victoria: {v1}!", "胜利卡：{v1}！"],
  ["Nouvelle carte !", "New card!", "¡Carta nueva!", "新卡！"],
  ["Doublon (utile pour échanger)", "Duplicate (good for swapping)", "Repetida (sirve para cambiar)", "重复的卡（可以拿去交换）"],
  ["Précision ≥ 80% pour rare. 1 carte/jour max via duel.", "Rare with 80% accuracy or more. 1 card a day at most from duels.", "Rara con una precisión del 80 % o más. Máximo 1 carta al día en duelos.", "正确率达到 80% 可得稀有卡。每天最多通过对决获得 1 张卡。"],

  // Rematch
  ["Revanche amicale", "Friendly rematch", "Revancha amistosa", "再来一场友谊赛"],
  ["Même adversaire, une nouvelle partie. Aucun changement d’ELO ni carte de victoire.", "Same opponent, a new game. No change of ELO and no victory card.", "El mismo rival, una partida nueva. Sin cambios de ELO ni carta de victoria.", "同一对手，再来一局。ELO 不变，也没有胜利卡。"],
  ["Ton adversaire propose une revanche amicale.", "Your opponent offers a friendly rematch.", "Tu rival propone una revancha amistosa.", "对手邀请你再来一场友谊赛。"],
  ["En attente de l’accord de ton adversaire…", "Waiting for your opponent to agree…", "Esperando a que tu rival acepte…", "等待对手同意……"],
  ["La proposition de revanche a expiré.", "The offer of a rematch has ended.", "La propuesta de revancha ha caducado.", "再战邀请已过期。"],
  ["La revanche n’a pas été confirmée. Réessaie.", "The rematch was not confirmed. Try again.", "La revancha no se ha confirmado. Inténtalo de nuevo.", "再战未确认。请重试。"],
  ["Jouer la revanche", "Play the rematch", "Jugar la revancha", "开始再战"],
  ["Annuler la revanche", "Cancel the rematch", "Cancelar la revancha", "取消再战"],
  ["Connexion perdue", "Connection lost", "Conexión perdida", "连接已断开"],
  ["Duel", "Duel", "Duelo", "对决"],
  ["Duel terminé", "Duel over", "Duelo terminado", "对决结束"],
];
