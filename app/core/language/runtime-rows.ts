// Texts of the screens: French exactly as in the code (including spaces and line breaks), English, Spanish, Chinese. A new text
// needs one row here, in any place. Keys are generated.
import type { Translations, UiTextRow } from "./text-pack.ts";

/**
 * Each row holds the same text in the order French, English, Spanish, Chinese. Slot names must
 * agree across a row, because fillText leaves a slot without a value visible. The plural choice
 * may differ or be absent in a language: for "{count} {count|vie restante|vies restantes} sur
 * {most}", count 0 and most 3 give "0 vie restante sur 3" in French, while the Spanish text gives
 * "0 vidas de 3". Some rows are fragments that begin or end with a space, such as " sur PC, ", so
 * trimming them would join words on screen. The array is built on each call, not when the module
 * loads.
 */
const texts = (): readonly Translations[] => [
  ["{score} pts", "{score} pts", "{score} pts", "{score} 分"],
  ["{from}–{to} ans", "age {from}–{to}", "{from}-{to} años", "{from}–{to} 岁"],
  // Activities
  ["Calcul enchaîné", "Chained calculation", "Cálculo encadenado", "连环计算"],
  ["Contre-la-montre progressif", "Progressive time trial", "Contrarreloj progresivo", "进阶计时挑战"],
  ["Suite logique", "Logical sequence", "Sucesión lógica", "数列推理"],
  ["Équations", "Equations", "Ecuaciones", "方程"],
  ["Problèmes", "Word problems", "Problemas", "应用题"],
  ["Division posée", "Long division", "División paso a paso", "竖式除法"],
  ["Tour de calcul", "Calculation Tower", "Torre de cálculo", "计算之塔"],
  ["Chiffres croisés", "Cross numbers", "Cifras cruzadas", "数字填格"],
  ["Nombre cible", "Number target", "Número objetivo", "目标数字"],
  ["Mémo calculs", "Calculation pairs", "Memoria de cálculos", "计算配对"],
  ["Détective du calcul", "Calculation detective", "Detective del cálculo", "计算侦探"],
  ["Entraînement Ascension", "Ascension practice", "Práctica de Ascenso", "攀登练习"],
  ["Coop contre un boss", "Co-op against a boss", "Cooperativo contra un jefe", "合作打首领"],
  ["Sudoku", "Sudoku", "Sudoku", "数独"],
  ["Fusion Glimmerkins", "Glimmerkins Fusion", "Fusión Glimmerkins", "Glimmerkins 融合"],
  ["Conquête des nombres", "Number Conquest", "Conquista de los números", "数字征服"],
  ["La Forge aux nombres", "The Number Forge", "La Forja de los números", "数字工坊"],
  [
    "L’Académie des Savoirs · Bêta",
    "The Academy of Knowledge · Beta",
    "La Academia de los Saberes · Beta",
    "知识学院 · 测试版",
  ],
  ["Atelier Trachtenberg", "Trachtenberg workshop", "Taller Trachtenberg", "特拉亨伯格工坊"],
  // What to do after a game
  ["Ton prochain pas", "Your next step", "Tu próximo paso", "你的下一步"],
  ["Ce que tu as réussi", "What went well", "Lo que te ha salido bien", "做得好的地方"],
  [
    "{correct}/{total} {total|réponse juste|réponses justes} en {operation}.",
    "{correct}/{total} {total|right answer|right answers} in {operation}.",
    "{correct}/{total} {total|respuesta correcta|respuestas correctas} en {operation}.",
    "{operation}：答对 {correct}/{total} 题。",
  ],
  ["calcul", "calculation", "cálculo", "计算"],
  [
    "Tu as terminé {total} {total|exercice|exercices}. Reprenons une étape ensemble.",
    "Exercises finished: {total}. Let’s go over one step together.",
    "Ejercicios terminados: {total}. Repasemos juntos un paso.",
    "你完成了 {total} 道练习。我们一起来复习一个步骤吧。",
  ],
  ["Une erreur à comprendre", "A mistake to understand", "Un error que entender", "弄懂一个错误"],
  [
    "Réponse attendue : {answer}.",
    "Expected answer: {answer}.",
    "Respuesta esperada: {answer}.",
    "正确答案：{answer}。",
  ],
  [
    "Reprends les données de l’énoncé et vérifie chaque étape.",
    "Go back to what the question tells you and check each step.",
    "Vuelve a los datos del enunciado y comprueba cada paso.",
    "回到题目给出的条件，逐步检查。",
  ],
  ["Retravailler cette notion", "Practise this again", "Volver a practicar esto", "再练一练这个知识点"],
  ["Consolider à ton rythme", "Strengthen the basics at your own pace", "Reforzar a tu ritmo", "按自己的节奏巩固"],
  [
    "Une courte série sans chronomètre pour reprendre les bases de ton niveau.",
    "A short set without a timer, to go over the basics of your level.",
    "Una serie corta sin cronómetro para repasar las bases de tu nivel.",
    "一组不计时的短练习，复习你这个年级的基础知识。",
  ],
  [
    "Prêt pour un petit défi ?",
    "Ready for a little challenge?",
    "¿Te animas con un pequeño reto?",
    "准备好接受小挑战了吗？",
  ],
  [
    "Tu as bien réussi cette série. Essaie cinq exercices un peu plus exigeants, dans le même niveau scolaire.",
    "You did well in this set. Try five slightly harder exercises, still at your school level.",
    "Esta serie te ha salido muy bien. Prueba cinco ejercicios un poco más difíciles, del mismo nivel escolar.",
    "这组练习你完成得很好。试试五道稍难一点的题吧，年级不变。",
  ],
  ["Continuer à ton rythme", "Keep going at your own pace", "Seguir a tu ritmo", "按自己的节奏继续"],
  [
    "Cinq exercices du même niveau, sans chronomètre, pour continuer à pratiquer.",
    "Five exercises at the same level, without a timer, to keep practising.",
    "Cinco ejercicios del mismo nivel, sin cronómetro, para seguir practicando.",
    "五道同等难度的练习，不计时，继续练习。",
  ],
  ["Commencer les 5 exercices", "Start the 5 exercises", "Empezar los 5 ejercicios", "开始 5 道练习"],
  ["Entraînement libre", "Free practice", "Práctica libre", "自由练习"],
  [
    "Entraînement : {correct}/{total}",
    "Practice: {correct}/{total}",
    "Práctica: {correct}/{total}",
    "练习：{correct}/{total}",
  ],
  ["Encore 5 exercices", "5 more exercises", "5 ejercicios más", "再来 5 道练习"],
  [
    "Sans chronomètre · Sans XP, coffre ou classement · Ton niveau scolaire ne change pas.",
    "No timer · No XP, chest or ranking · Your school level stays the same.",
    "Sin cronómetro · Sin XP, cofre ni clasificación · Tu nivel escolar no cambia.",
    "不计时 · 没有 XP、宝箱或排名 · 你的年级不会改变。",
  ],
  // Titles that a player's level brings
  ["Novice", "Beginner", "Principiante", "新手"],
  ["Apprenti", "Apprentice", "Aprendiz", "学徒"],
  ["Fusée", "Rocket", "Cohete", "小火箭"],
  ["Stratège", "Strategist", "Estratega", "战略家"],
  ["Champion", "Champion", "Campeón", "冠军"],
  ["Expert mental", "Mental maths expert", "Experto en cálculo mental", "心算专家"],
  ["Maître", "Master", "Maestro", "大师"],
  ["Grand maître", "Grandmaster", "Gran maestro", "特级大师"],
  ["Virtuose", "Virtuoso", "Virtuoso", "计算奇才"],
  ["Légende", "Legend", "Leyenda", "传奇"],
  ["Titan", "Titan", "Titán", "泰坦"],
  ["Élu des nombres", "The numbers’ chosen one", "Elegido de los números", "数字天选者"],
  // How to post a score
  [
    `✅ Ton texte de score est copié dans le presse-papiers !

👉 Comment faire maintenant :

1️⃣  Va dans la fenêtre {platform} qui vient de s’ouvrir.
2️⃣  Clique dans la zone de texte du post (« Dites quelque chose »).
3️⃣  Fais « Coller » :
    • Windows / Linux : Ctrl + V
    • Mac : Cmd + V
    • Téléphone : appui long puis « Coller »
4️⃣  Publie ton post !

⚠️ {platform} ne permet plus de remplir automatiquement le post depuis un site externe — c'est pour ça qu'il faut coller le texte soi-même.`,
    `✅ Your score text has been copied to the clipboard!

👉 What to do next:

1️⃣  Go to the {platform} window that just opened.
2️⃣  Click in the post’s text area (“Say something”).
3️⃣  Paste:
    • Windows / Linux: Ctrl + V
    • Mac: Cmd + V
    • Phone: long-press, then Paste
4️⃣  Publish your post!

⚠️ {platform} no longer allows external sites to fill in posts automatically, so you need to paste the text yourself.`,
    `✅ ¡El texto con tu puntuación está copiado!

👉 Qué hacer ahora:

1️⃣  Ve a la ventana de {platform} que se acaba de abrir.
2️⃣  Haz clic donde se escribe la publicación.
3️⃣  Pega el texto:
    • Windows / Linux: Ctrl + V
    • Mac: Cmd + V
    • Teléfono: mantén pulsado y elige «Pegar»
4️⃣  ¡Publica!

⚠️ {platform} ya no permite que otros sitios rellenen la publicación; por eso tienes que pegar el texto tú.`,
    `✅ 你的成绩文字已经复制好了！

👉 接下来这样做：

1️⃣  打开刚刚弹出的 {platform} 窗口。
2️⃣  点击写帖子的地方。
3️⃣  粘贴文字：
    • Windows / Linux：Ctrl + V
    • Mac：Cmd + V
    • 手机：长按，再选“粘贴”
4️⃣  发布帖子！

⚠️ {platform} 不再允许其他网站自动填写帖子，所以需要你自己粘贴。`,
  ],
  [
    `Cette page va s'ouvrir dans le navigateur :

{url}

Tu pourras revenir au jeu via le bouton « Récents » de ton téléphone.`,
    `This page opens in your browser:

{url}

You can come back to the game with the “Recents” button of your phone.`,
    `Esta página se abrirá en el navegador:

{url}

Podrás volver al juego con el botón «Recientes» de tu teléfono.`,
    `这个网页会在浏览器中打开：

{url}

按手机的“最近任务”键就能回到游戏。`,
  ],
  [
    `⚠️ Impossible de copier automatiquement dans le presse-papiers.

Voici ton texte à copier manuellement puis à coller dans le post {platform} :

{text}

👉 Sélectionne le texte ci-dessus, fais Ctrl+C (ou Cmd+C sur Mac), puis colle-le dans la fenêtre {platform}.`,
    `⚠️ Could not copy to the clipboard automatically.

Copy the following text manually, then paste it into your {platform} post:

{text}

👉 Select the text above, press Ctrl+C (or Cmd+C on Mac), then paste it in the {platform} window.`,
    `⚠️ No se ha podido copiar el texto automáticamente.

Aquí lo tienes, para copiarlo y pegarlo en tu publicación de {platform}:

{text}

👉 Selecciona el texto de arriba, pulsa Ctrl+C (Cmd+C en Mac) y pégalo en la ventana de {platform}.`,
    `⚠️ 文字没能自动复制。

请手动复制下面的文字，再粘贴到 {platform} 的帖子里：

{text}

👉 选中上面的文字，按 Ctrl+C（Mac 上按 Cmd+C），然后粘贴到 {platform} 窗口。`,
  ],

  ["Quitter la partie en cours ?", "Leave the current game?", "¿Salir de la partida actual?", "要离开当前对局吗？"],
  ["Effacer un chiffre", "Delete one digit", "Borrar una cifra", "删除一位数字"],
  ["Signe moins ou plus", "Toggle minus or plus", "Alternar signo menos o más", "切换正负号"],
  ["Barre de fraction", "Fraction bar", "Barra de fracción", "分数线"],
  ["🎤 Entendu : {transcript}", "🎤 Heard: {transcript}", "🎤 He oído: {transcript}", "🎤 已识别：{transcript}"],
  [
    "🎤 Entendu : {transcript} → {answer}",
    "🎤 Heard: {transcript} → {answer}",
    "🎤 He oído: {transcript} → {answer}",
    "🎤 已识别：{transcript} → {answer}",
  ],
  ["Code QR {code}", "QR code {code}", "Código QR {code}", "二维码 {code}"],
  [
    "Prêt pour le QR suivant… ({count} {count|scanné|scannés})",
    "Ready for the next QR… ({count} scanned)",
    "Listo para el siguiente QR… ({count} {count|escaneado|escaneados})",
    "可扫描下一个二维码……（已扫描 {count} 个）",
  ],

  [
    "Ton profil ne dit pas ton âge. Dès que tu as 15 ans, ajoute-le.",
    "Your profile does not say how old you are. Once you are 15, add your age.",
    "Tu perfil no dice tu edad. Cuando tengas 15 años, añádela.",
    "你的个人资料里没有年龄。满 15 岁后，再把它填上。",
  ],
  [
    "Ton profil dit que tu as {age} ans. Si ce n’est plus vrai, corrige-le.",
    "Your profile says that you are {age}. If that is no longer true, correct it.",
    "Tu perfil dice que tienes {age} años. Si ya no es verdad, corrígelo.",
    "你的个人资料上写着 {age} 岁。如果已经不对了，请改过来。",
  ],
  [
    "Les comptes en ligne s’ouvrent à partir de 15 ans.",
    "Online accounts are open from the age of 15.",
    "Las cuentas en línea se abren a partir de los 15 años.",
    "满 15 岁才能开通在线账户。",
  ],
  ["Mascotte", "Mascot", "Mascota", "吉祥物"],
  ["Joueur", "Player", "Jugador", "玩家"],
  ["Enseignant", "Teacher", "Profesor", "老师"],
  ["En ligne", "Online", "En línea", "在线"],
  ["Déconnecté", "Disconnected", "Desconectado", "未连接"],
  ["Serveur local", "Local server", "Servidor local", "本地服务器"],
  ["Disponible", "Available", "Disponible", "可用"],
  ["Non disponible", "Not available", "No disponible", "不可用"],
  ["Indisponible", "Unavailable", "No disponible", "不可用"],
  ["Micro / voix", "Microphone / voice", "Micrófono / voz", "麦克风 / 语音"],
  ["Individuel", "Individual", "Individual", "个人"],
  ["XP totale : {xp}", "Total XP: {xp}", "XP total: {xp}", "总 XP：{xp}"],
  ["Badges : {count}", "Badges: {count}", "Insignias: {count}", "徽章：{count}"],
  ["Plateforme : {agent}", "Platform: {agent}", "Plataforma: {agent}", "平台：{agent}"],
  [
    "Copie les informations ci-dessous :",
    "Copy the information below:",
    "Copia la información siguiente:",
    "请复制以下信息：",
  ],
  [
    "{v0}\nDernier incident : {v1}\n{v2}",
    "{v0}\nLast incident: {v1}\n{v2}",
    "{v0}\nÚltimo incidente: {v1}\n{v2}",
    "{v0}\n最近的问题：{v1}\n{v2}",
  ],
  [
    "🔄 Nouvelle tentative de connexion.",
    "🔄 Trying to connect again.",
    "🔄 Nuevo intento de conexión.",
    "🔄 正在重新连接。",
  ],
  ["Précision", "Accuracy", "Precisión", "正确率"],
  ["Jours joués", "Days played", "Días jugados", "游戏天数"],
  ["Rapport Tallyfox", "Tallyfox report", "Informe de Tallyfox", "Tallyfox 报告"],
  ["Copier le résumé", "Copy the summary", "Copiar el resumen", "复制摘要"],
  ["J{day}", "Day {day}", "Día {day}", "第 {day} 天"],
  ["Combo x{combo} !", "Combo ×{combo}!", "¡Combo ×{combo}!", "连击 ×{combo}！"],
  ["Combo x{combo}", "Combo ×{combo}", "Combo ×{combo}", "连击 ×{combo}"],
  [
    "Combo x{combo} (x{factor})",
    "Combo ×{combo} (×{factor})",
    "Combo ×{combo} (×{factor})",
    "连击 ×{combo}（×{factor}）",
  ],
  ["{won}/{count} boss", "{won}/{count} {count|boss|bosses}", "{won}/{count} {count|jefe|jefes}", "首领 {won}/{count}"],
  ["Résumé copié !", "Summary copied!", "¡Resumen copiado!", "摘要已复制！"],
  [
    "{count} {count|vie restante|vies restantes} sur {most}",
    "{count} of {most} lives left",
    "{count} {count|vida|vidas} de {most}",
    "剩余 {count}/{most} 条生命",
  ],
  ["{v0} {v0|partie|parties}", "{v0} {v0|game|games}", "{v0} {v0|partida|partidas}", "{v0} 局"],
  [
    "{v0} {v0|jour|jours} de jeu sur {v1}",
    "{v0} of {v1} days played",
    "{v0} de {v1} días jugados",
    "{v1} 天中玩了 {v0} 天",
  ],
  ["Classe", "Class", "Clase", "班级"],
  [
    "il n'y a plus assez de place sur cet appareil.",
    "there is not enough space left on this device.",
    "no queda espacio suficiente en este dispositivo.",
    "此设备上的空间不足。",
  ],
  [
    "💡 Crée ton premier compte pour retrouver tes classes sur tous tes appareils.",
    "💡 Create your first account to find your classes on all your devices.",
    "💡 Crea tu primera cuenta para tener tus clases en todos tus dispositivos.",
    "💡 创建你的第一个账户，在所有设备上找到你的班级。",
  ],
  [
    "Aucune classe créée pour le moment. Clique sur « Mes classes » pour démarrer.",
    "No class yet. Click “My classes” to get started.",
    "Aún no hay ninguna clase. Haz clic en «Mis clases» para empezar.",
    "还没有班级。点击“我的班级”开始。",
  ],
  [
    "{v1} {v1|classe synchronisée|classes synchronisées}",
    "{v1} {v1|class|classes} synchronised",
    "{v1} {v1|clase sincronizada|clases sincronizadas}",
    "已同步 {v1} 个班级",
  ],
  [
    "— {v4} {v4|élève|élèves} au total",
    "— {v4} {v4|pupil|pupils} in all",
    "— {v4} {v4|alumno|alumnos} en total",
    "— 共 {v4} 名学生",
  ],
  ["• +{v0} {v0|autre|autres}", "• +{v0} more", "• +{v0} más", "• 还有 {v0} 个"],
  [
    "Impossible de charger tes classes maintenant. Clique sur « Mes classes » pour réessayer.",
    "Your classes cannot be loaded right now. Click “My classes” to try again.",
    "No se pueden cargar tus clases ahora. Haz clic en «Mis clases» para volver a intentarlo.",
    "现在无法加载你的班级。点击“我的班级”重试。",
  ],
  ["← Retour", "← Back", "← Volver", "← 返回"],
  [
    "👋 Bienvenue dans Tallyfox",
    "👋 Welcome to Tallyfox",
    "👋 Te damos la bienvenida a Tallyfox",
    "👋 欢迎来到 Tallyfox",
  ],
  [
    "Avant de commencer, voici comment on respecte tes données.",
    "Before you start, here is how we respect your data.",
    "Antes de empezar, así respetamos tus datos.",
    "开始之前，先了解我们如何保护你的数据。",
  ],
  ["Tes données restent chez toi", "Your data stays with you", "Tus datos se quedan contigo", "你的数据留在你这里"],
  [
    "Tes scores, badges et progression sont stockés sur ton appareil. Aucune publicité, aucun tracker ni revente de données à des tiers.",
    "Your scores, badges and progress are stored on your device. No ads, no trackers, and no data sold to third parties.",
    "Tus puntuaciones, insignias y progreso se guardan en tu dispositivo. Sin publicidad, sin rastreadores y sin venta de datos a terceros.",
    "你的分数、徽章和进度都保存在你的设备上。没有广告，没有跟踪，也不会把数据卖给第三方。",
  ],
  ["Mode en ligne au choix", "Online play is your choice", "El modo en línea es opcional", "联网与否由你决定"],
  [
    "Pour les duels, le classement et la sauvegarde multi-appareils, notre serveur reçoit ton pseudo, tes scores et les données de progression nécessaires à ces fonctions. Tu peux refuser et continuer à jouer aux activités hors ligne.",
    "For duels, rankings and saving across devices, our server receives your nickname, your scores and the progress data that these features need. You can say no and keep playing the offline activities.",
    "Para los duelos, la clasificación y la copia entre dispositivos, nuestro servidor recibe tu apodo, tus puntuaciones y los datos de progreso que necesitan estas funciones. Puedes negarte y seguir jugando a las actividades sin conexión.",
    "对决、排行榜和多设备保存需要把你的网名、分数和相关进度数据发送到我们的服务器。你可以拒绝，继续玩离线活动。",
  ],
  [
    "Il reçoit aussi ce que contient ton profil (prénom, âge, sexe, nationalité, école, classe), tes réglages et tes 200 dernières parties, avec leur date et leur heure.",
    "It also receives what your profile holds (first name, age, gender, nationality, school, class), your settings and your last 200 games, with their date and time.",
    "También recibe lo que contiene tu perfil (nombre, edad, sexo, nacionalidad, escuela, clase), tus ajustes y tus últimas 200 partidas, con su fecha y hora.",
    "服务器还会收到你资料中的内容（名字、年龄、性别、国籍、学校、班级）、你的设置，以及最近 200 局游戏及其日期和时间。",
  ],
  ["Tes droits (RGPD)", "Your rights (GDPR)", "Tus derechos (RGPD)", "你的权利（GDPR）"],
  [
    "Passe hors ligne quand tu veux. Ton profil a un bouton pour effacer les données de cet appareil, et un autre pour supprimer ton compte en ligne.",
    "Go offline whenever you like. Your profile has a button that clears this device’s data, and another that deletes your online account.",
    "Pasa al modo sin conexión cuando quieras. Tu perfil tiene un botón para borrar los datos de este dispositivo y otro para eliminar tu cuenta en línea.",
    "你可以随时切换到离线。个人资料中有一个按钮可清除本设备上的数据，另一个可删除你的在线账户。",
  ],
  ["Tu as moins de 15 ans ?", "Are you under 15?", "¿Tienes menos de 15 años?", "未满 15 岁？"],
  [
    "La vérification d’une autorisation parentale n’est pas disponible. Avant 15 ans, utilise le mode hors ligne ou une séance encadrée sur le réseau local de ton établissement.",
    "A parent’s permission cannot be verified. Under 15, use offline mode or a supervised session on your school’s local network.",
    "No es posible comprobar el permiso de tus padres. Si tienes menos de 15 años, usa el modo sin conexión o una sesión acompañada en la red local de tu centro.",
    "目前无法核实家长的同意。未满 15 岁，请使用离线模式，或在学校局域网中参加有老师带领的课堂。",
  ],
  [
    "Le mode classe sur Internet, les classements et la sauvegarde distante restent désactivés pour les profils de moins de 15 ans. Un rôle parent ou enseignant ne remplace pas cette vérification.",
    "Online class mode, rankings and remote saving stay off for profiles under 15. A parent or teacher role does not replace this check.",
    "El modo clase por internet, las clasificaciones y la copia remota están desactivados para los perfiles de menos de 15 años. Un perfil de padre o profesor no sustituye esta comprobación.",
    "未满 15 岁的用户不能使用在线课堂、排行榜和远程保存。选择家长或老师身份也不能代替这项核实。",
  ],
  [
    "Je déclare avoir 15 ans ou plus et je choisis les fonctions en ligne décrites ci-dessus.",
    "I declare that I am 15 or older and choose the online features described above.",
    "Declaro tener 15 años o más y elijo las funciones en línea descritas arriba.",
    "我声明已满 15 岁，并选择使用上述在线功能。",
  ],
  [
    "Le serveur public est désactivé pour ce profil. Le jeu local et le réseau local encadré restent disponibles.",
    "The public server is turned off for this profile. Local play and the supervised local network remain available.",
    "El servidor público está desactivado para este perfil. El juego local y la red local supervisada siguen disponibles.",
    "此用户不能使用公共服务器。仍可进行本地游戏，或在大人监督下使用局域网。",
  ],
  [
    "Lire la politique de confidentialité avant de choisir",
    "Read the privacy policy before choosing",
    "Leer la política de privacidad antes de elegir",
    "选择前阅读隐私政策",
  ],
  ["Ton prénom", "Your first name", "Tu nombre", "你的名字"],
  ["Semaine {week}, {year}", "Week {week}, {year}", "Semana {week} de {year}", "{year} 年第 {week} 周"],
  [
    "Table de {table} ({operation})",
    "Table of {table} ({operation})",
    "Tabla del {table} ({operation})",
    "{table} 的{operation}表",
  ],
  [
    "Écris ton prénom pour continuer.",
    "Type your first name to go on.",
    "Escribe tu nombre para continuar.",
    "输入名字后继续。",
  ],
  [
    "En classe, les autres verront ce nom. En ligne, ils verront le pseudo de ton profil.",
    "In class, others will see this name. Online, they will see the nickname in your profile.",
    "En clase, los demás verán este nombre. En línea, verán el apodo de tu perfil.",
    "在课堂上，别人会看到这个名字。联网时，他们会看到你个人资料里的网名。",
  ],
  ["Choisis ton avatar", "Choose your avatar", "Elige tu avatar", "选择你的头像"],
  ["Récupérer mon compte", "Recover my account", "Recuperar mi cuenta", "找回我的账户"],
  [
    "Salut ! Je m’appelle {name}, je vais t’accompagner. Écris ton prénom et choisis ton avatar pour commencer !",
    "Hi! I’m {name} and I’ll be with you all the way. Write your first name and choose an avatar to begin!",
    "¡Hola! Me llamo {name} y voy a acompañarte. ¡Escribe tu nombre y elige tu avatar para empezar!",
    "你好！我叫 {name}，会一直陪着你。写下你的名字，选个头像，就开始吧！",
  ],
  ["Mascotte {v0}", "{v0} the mascot", "La mascota {v0}", "吉祥物 {v0}"],
  ["🎓 Ton profil", "🎓 Your profile", "🎓 Tu perfil", "🎓 你的身份"],
  [
    "Pour adapter les exercices et l'expérience",
    "So that exercises and screens suit you",
    "Para adaptar los ejercicios y la experiencia",
    "让练习和界面更适合你",
  ],
  ["Tu es…", "You are…", "Eres…", "你是……"],
  ["Un élève", "A pupil", "Alumno o alumna", "学生"],
  ["Un parent", "A parent", "Padre o madre", "家长"],
  ["Un adulte (sans enfants)", "An adult (without children)", "Una persona adulta (sin hijos)", "成人（没有孩子）"],
  ["Un enseignant", "A teacher", "Profesor o profesora", "老师"],
  [
    "Parent : tu vas suivre la progression de tes enfants et leur donner des exercices.",
    "Parent: you follow your children’s progress and give them exercises.",
    "Padre o madre: sigues el progreso de tus hijos y les das ejercicios.",
    "家长：关注孩子的进步，并给他们布置练习。",
  ],
  [
    "Adulte : tu joues pour toi, sans profils d’enfants à gérer.",
    "Adult: you play for yourself, with no child profiles to manage.",
    "Persona adulta: juegas para ti, sin perfiles de niños que gestionar.",
    "成人：自己玩，无需管理孩子的资料。",
  ],
  ["🎓 Ton niveau scolaire", "🎓 Your school level", "🎓 Tu nivel escolar", "🎓 你的年级"],
  [
    "Les exercices seront adaptés à ton niveau",
    "Exercises will match your level",
    "Los ejercicios se adaptarán a tu nivel",
    "练习会适合你的年级",
  ],
  ["En quelle classe es-tu ?", "Which school year are you in?", "¿En qué curso estás?", "你上几年级？"],
  [
    "La sauvegarde sur cet appareil a échoué. Tes choix restent affichés. Vérifie le stockage puis réessaie.",
    "Saving on this device failed. Your choices are still on screen. Check the storage, then try again.",
    "No se ha podido guardar en este dispositivo. Tus elecciones siguen en pantalla. Comprueba el almacenamiento y vuelve a intentarlo.",
    "无法保存到此设备。你的选择仍显示在屏幕上。请检查存储空间后重试。",
  ],
  [
    "Tu n’as pas joué depuis {v0} {v0|jour|jours} !",
    "You haven’t played for {v0} {v0|day|days}!",
    "¡Llevas {v0} {v0|día|días} sin jugar!",
    "你已经 {v0} 天没玩了！",
  ],
  ["Ta série est en danger.", "Your streak is in danger.", "Tu racha está en peligro.", "连续记录快要中断了。"],
  ["Fermer la notification", "Close the notification", "Cerrar la notificación", "关闭通知"],
  ["Rejoindre", "Join", "Unirse", "加入"],
  ["Fermer le rappel", "Close the reminder", "Cerrar el recordatorio", "关闭提醒"],
  [
    "Objectifs du jour : {v0}/{v1} complétés.",
    "Today’s goals: {v0}/{v1} done.",
    "Objetivos de hoy: {v0}/{v1} completados.",
    "今日目标：已完成 {v0}/{v1}。",
  ],
  ["Fermer les objectifs du jour", "Close today’s goals", "Cerrar los objetivos de hoy", "关闭今日目标"],
  ["Mise à jour disponible", "Update available", "Actualización disponible", "有可用更新"],
  ["Mettre à jour", "Update", "Actualizar", "更新"],
  ["Nouvelle version {v1}", "Version {v1}", "La versión {v1}", "新版本 {v1}"],
  ["disponible !", "is available!", "está disponible.", "可用！"],
  [
    "Cette manche demande une version plus récente de l’application.",
    "This round needs a newer version of the app.",
    "Esta ronda necesita una versión más reciente de la aplicación.",
    "这一轮需要更新版本的应用。",
  ],
  ["Nouvelle version disponible !", "A new version is available!", "¡Nueva versión disponible!", "有新版本！"],
  ["Installer maintenant", "Install now", "Instalar ahora", "立即安装"],
  ["Télécharger manuellement", "Download it myself", "Descargar manualmente", "手动下载"],
  [
    "Plus tard (rappel dans 24h)",
    "Later (remind me in 24 h)",
    "Más tarde (recordar en 24 h)",
    "以后再说（24 小时后提醒）",
  ],
  ["Ignorer cette version", "Skip this version", "Omitir esta versión", "忽略此版本"],
  ["Installation en cours…", "Installing…", "Instalando…", "正在安装……"],
  [
    "Installation lancée en arrière-plan",
    "Installing in the background",
    "Instalación iniciada en segundo plano",
    "已在后台开始安装",
  ],
  [
    "Installation lancée en arrière-plan par l'agent système. L'app redémarrera automatiquement.",
    "The system agent is installing in the background. The app will restart by itself.",
    "El agente del sistema está instalando la actualización en segundo plano. La aplicación se reiniciará sola.",
    "系统代理正在后台安装。应用会自动重启。",
  ],
  ["Télécharger sur le site", "Download from the website", "Descargar desde el sitio", "从网站下载"],
  [
    "La page de téléchargement est ouverte. Installe la nouvelle version depuis le site.",
    "The download page is open. Install the new version from the website.",
    "La página de descarga está abierta. Instala la nueva versión desde el sitio.",
    "下载页面已打开。请从网站安装新版本。",
  ],
  ["Échec, réessayer", "Failed, try again", "Error, reintentar", "失败，重试"],
  [
    "Installation impossible. Télécharge la nouvelle version depuis le site.",
    "It could not be installed. Download it from the website.",
    "No se ha podido instalar. Descárgala desde el sitio.",
    "无法安装。请从网站手动下载。",
  ],
  [
    "🔥 Ta série de {v0} {v0|jour|jours} !",
    "🔥 Your {v0}-day streak!",
    "🔥 ¡Tu racha de {v0} {v0|día|días}!",
    "🔥 你已连续 {v0} 天！",
  ],

  [
    "Joue 2 min avant minuit pour ne pas la perdre.",
    "Play for 2 minutes before midnight to keep it.",
    "Juega 2 min antes de medianoche para no perderla.",
    "午夜前玩 2 分钟，别让它中断。",
  ],
  ["🎁 Une récompense t'attend", "🎁 A reward is waiting", "🎁 Te espera una recompensa", "🎁 有奖励等着你"],
  [
    "Ta récompense de connexion quotidienne est prête !",
    "Your daily login reward is ready!",
    "¡Tu recompensa diaria está lista!",
    "你的每日登录奖励已准备好！",
  ],
  ["Effets", "Effects", "Efectos", "音效"],
  ["Musique", "Music", "Música", "音乐"],
  ["Notifs", "Alerts", "Avisos", "通知"],
  ["Thème clair activé.", "Light theme on.", "Tema claro activado.", "已启用浅色主题。"],
  ["Thème sombre activé.", "Dark theme on.", "Tema oscuro activado.", "已启用深色主题。"],
  ["📝 Configuration de l’examen", "📝 Exam setup", "📝 Configuración del examen", "📝 考试设置"],
  [
    "Mode strict : pas de bonus, pas de power-ups, pas de questions spéciales. Questions pures.",
    "Strict mode: no bonuses, no power-ups, no special questions. Just the questions.",
    "Modo estricto: sin bonificaciones, sin potenciadores ni preguntas especiales. Solo preguntas.",
    "严格模式：没有奖励、道具和特殊题，只有普通题目。",
  ],
  ["Nom de l’élève", "Pupil’s name", "Nombre del alumno", "学生姓名"],
  ["Élève", "Pupil", "Alumno", "学生"],
  ["Nombre de questions", "Number of questions", "Número de preguntas", "题目数量"],
  ["{v0} questions", "{v0} questions", "{v0} preguntas", "{v0} 题"],
  ["Temps par question", "Time per question", "Tiempo por pregunta", "每题时间"],
  ["5 secondes (difficile)", "5 seconds (hard)", "5 segundos (difícil)", "5 秒（困难）"],
  ["10 secondes", "10 seconds", "10 segundos", "10 秒"],
  ["15 secondes", "15 seconds", "15 segundos", "15 秒"],
  ["20 secondes", "20 seconds", "20 segundos", "20 秒"],
  ["30 secondes (facile)", "30 seconds (easy)", "30 segundos (fácil)", "30 秒（简单）"],
  ["Illimité", "Unlimited", "Sin límite", "不限时"],
  ["Règles de l’examen", "Exam rules", "Reglas del examen", "考试规则"],
  [
    "• Questions classiques uniquement (pas de miroir, boss, bonus, piège)",
    "• Classic questions only (no mirror, boss, bonus or trap)",
    "• Solo preguntas clásicas (sin espejo, jefe, bonificación ni trampa)",
    "• 只有普通题目（没有镜像题、首领题、奖励题和陷阱题）",
  ],
  [
    "• Pas de power-ups ni d’aide",
    "• No power-ups and no help",
    "• Sin potenciadores ni ayuda",
    "• 不能使用道具和提示",
  ],
  [
    "• Pas de combo ni de multiplicateur",
    "• No combo and no multiplier",
    "• Sin combo ni multiplicador",
    "• 没有连击和倍数",
  ],
  [
    "• Résultat imprimable à la fin",
    "• Result sheet to print at the end",
    "• Resultado imprimible al final",
    "• 结束后可打印成绩",
  ],
  ["📝 Lancer l’examen", "📝 Start the exam", "📝 Empezar el examen", "📝 开始考试"],
  ["🔎 Filtres appliqués.", "🔎 Filters applied.", "🔎 Filtros aplicados.", "🔎 已应用筛选。"],
  ["Valider", "OK", "Comprobar", "确认"],
  ["Valider la réponse", "Submit the answer", "Comprobar la respuesta", "提交答案"],
  ["Virgule décimale", "Decimal point", "Coma decimal", "小数点"],
  [
    "Ta progression ne sera pas sauvegardée.",
    "Your progress will not be saved.",
    "Tu progreso no se guardará.",
    "你的进度不会保存。",
  ],
  [
    "⏱️ Le chronomètre continue d'avancer pendant cette pause — réponds vite ou prends ta décision !",
    "⏱️ The clock keeps running during this pause — answer quickly or make up your mind!",
    "⏱️ El cronómetro sigue corriendo durante esta pausa: ¡responde rápido o decídete!",
    "⏱️ 暂停期间计时不会停止，请尽快作答或作出决定！",
  ],
  ["Quitter", "Quit", "Salir", "退出"],
  ["Continuer la partie", "Keep playing", "Seguir jugando", "继续游戏"],
  ["Question {v0} / {v1}", "Question {v0} / {v1}", "Pregunta {v0} / {v1}", "第 {v0} / {v1} 题"],
  ["Question {v0}", "Question {v0}", "Pregunta {v0}", "第 {v0} 题"],
  ["Question {v0}{v1} : {v2}", "Question {v0}{v1}: {v2}", "Pregunta {v0}{v1}: {v2}", "第 {v0} 题{v1}：{v2}"],
  [" sur {v0}", " of {v0}", " de {v0}", "，共 {v0} 题"],
  ["Question spéciale", "Special question", "Pregunta especial", "特殊题"],
  ["Score : {v0}", "Score: {v0}", "Puntos: {v0}", "得分：{v0}"],
  ["Négatifs", "Negative numbers", "Negativos", "负数"],
  ["Ta réponse", "Your answer", "Tu respuesta", "你的答案"],
  ["Répondre à voix haute", "Answer out loud", "Responder en voz alta", "语音作答"],
  ["Quitter la partie", "Quit the game", "Salir de la partida", "退出游戏"],
  ["Abandonner le duel", "Give up the duel", "Abandonar el duelo", "放弃对决"],
  [
    "Abandonner la Guerre des Écoles",
    "Give up the War of the Schools",
    "Abandonar la Guerra de las Escuelas",
    "放弃学校大战",
  ],
  ["Abandonner le match tournoi", "Give up the tournament match", "Abandonar el partido del torneo", "放弃锦标赛比赛"],
  ["État de l’équipe", "Team status", "Estado del equipo", "队伍状态"],
  ["Vies partagées : ", "Shared lives: ", "Vidas compartidas: ", "共享生命："],
  ["Guerre des Écoles", "War of the Schools", "Guerra de las Escuelas", "学校大战"],
  ["Tentative", "Attempt", "Intento", "尝试"],
  ["Meilleur", "Best", "Mejor", "最佳"],
  ["École", "School", "Escuela", "学校"],
  ["Résultat de la réponse", "Answer result", "Resultado de la respuesta", "答题结果"],
  ["Bonne réponse : {v0}", "Right answer: {v0}", "Respuesta correcta: {v0}", "正确答案：{v0}"],
  [
    "Ta réponse : {v0}  •  Bonne réponse : {v1}",
    "Your answer: {v0}  •  Right answer: {v1}",
    "Tu respuesta: {v0}  •  Respuesta correcta: {v1}",
    "你的答案：{v0}  •  正确答案：{v1}",
  ],
  [
    "Temps écoulé ! La réponse était {v0}",
    "Time’s up! The answer was {v0}",
    "¡Se acabó el tiempo! La respuesta era {v0}",
    "时间到！答案是 {v0}",
  ],
  [
    "Réponse invalide. La réponse était {v0}",
    "Invalid answer. The answer was {v0}",
    "Respuesta no válida. La respuesta era {v0}",
    "答案无效。正确答案是 {v0}",
  ],
  ["  •  bonus miroir +{v0}", "  •  mirror bonus +{v0}", "  •  bonus espejo +{v0}", "  •  镜像奖励 +{v0}"],
  ["  •  bonus boss +{v0}", "  •  boss bonus +{v0}", "  •  bonus de jefe +{v0}", "  •  首领奖励 +{v0}"],
  ["  •  bonus piège +{v0}", "  •  trap bonus +{v0}", "  •  bonus trampa +{v0}", "  •  陷阱奖励 +{v0}"],
  [
    " = {v0} {v0|point|points} ({v1}s)",
    " = {v0} {v0|point|points} ({v1}s)",
    " = {v0} {v0|punto|puntos} ({v1} s)",
    " = {v0} 分（{v1} 秒）",
  ],
  [
    "Les données de cet appareil n’ont pas pu être effacées entièrement. Réessaie.",
    "The data on this device could not be erased completely. Try again.",
    "No se han podido borrar todos los datos de este dispositivo. Inténtalo de nuevo.",
    "未能完全清除此设备上的数据，请重试。",
  ],
  ["Retour à l'accueil", "Back to home", "Volver al inicio", "返回首页"],
  [
    "📚 Devoir terminé ! Tu as déjà débloqué tes 5 coffres bonus aujourd'hui — bravo ! 🌟",
    "📚 Homework done! You have already unlocked your 5 bonus chests today: well done! 🌟",
    "📚 ¡Deberes terminados! Hoy ya has desbloqueado tus 5 cofres extra: ¡bravo! 🌟",
    "📚 作业完成！你今天已经解锁了全部 5 个奖励宝箱，真棒！🌟",
  ],
  [
    "🎁 Devoir terminé ! +1 coffre bonus débloqué ({count}/5).",
    "🎁 Homework done! +1 bonus chest unlocked ({count}/5).",
    "🎁 ¡Deberes terminados! +1 cofre extra desbloqueado ({count}/5).",
    "🎁 作业完成！解锁 1 个奖励宝箱（{count}/5）。",
  ],
  [
    "Encore {left} {left|possible|possibles} aujourd'hui.",
    "{left} more to win today.",
    "Hoy puedes ganar {left} más.",
    "今天还能再得 {left} 个。",
  ],
  [
    "Tu as atteint le max bonus du jour !",
    "You have reached today’s limit!",
    "¡Has llegado al límite de hoy!",
    "已达到今天的上限！",
  ],
  [
    "Le profil a changé. La partie précédente n’a pas été enregistrée sur ce profil.",
    "The profile has changed. The previous game was not saved to this profile.",
    "El perfil ha cambiado. La partida anterior no se ha guardado en este perfil.",
    "用户已切换。上一局没有保存到当前用户。",
  ],
  [
    "Le profil a changé. Le parcours précédent n’a pas été enregistré sur ce profil.",
    "The profile has changed. The previous practice was not saved to this profile.",
    "El perfil ha cambiado. El recorrido anterior no se ha guardado en este perfil.",
    "用户已切换。之前的练习没有保存到当前用户。",
  ],
  [
    "Le profil a changé après l’enregistrement de la partie.",
    "The profile changed after the game was saved.",
    "El perfil ha cambiado después de guardar la partida.",
    "游戏保存后，用户已切换。",
  ],
  ["Enregistrement à réessayer", "Not saved yet", "Aún sin guardar", "还没有保存"],
  [
    "Résultat conservé dans cette session",
    "Result kept for this session",
    "Resultado conservado en esta sesión",
    "成绩已在本次会话中保留",
  ],
  [
    "Le stockage local est temporairement inaccessible. Les données existantes ont été conservées.",
    "The storage of this device cannot be reached for the moment. What it holds has been kept.",
    "El almacenamiento de este dispositivo no está accesible por el momento. Los datos existentes se han conservado.",
    "暂时无法访问本设备的存储空间。已有数据已保留。",
  ],
  [
    "Les données locales semblaient corrompues. Une copie sera conservée avant leur réinitialisation.",
    "The data on this device seemed damaged. A copy is kept before starting afresh.",
    "Los datos de este dispositivo parecían dañados. Se guardará una copia antes de empezar de nuevo.",
    "本设备上的数据似乎已损坏。重置之前会保留一份副本。",
  ],
  [
    "Espace de stockage insuffisant. Certaines données n'ont pas pu être sauvegardées.",
    "There is not enough storage space. Some data could not be saved.",
    "No hay suficiente espacio de almacenamiento. Algunos datos no se han podido guardar.",
    "存储空间不足。部分数据未能保存。",
  ],
  [
    "La sauvegarde sur cet appareil a échoué.",
    "Saving on this device failed.",
    "No se ha podido guardar en este dispositivo.",
    "无法保存到此设备。",
  ],
  [
    "Libérez de l’espace puis réessayez avant de fermer l’application.",
    "Free some space, then try again before closing the app.",
    "Libera espacio y vuelve a intentarlo antes de cerrar la aplicación.",
    "请先释放空间，再在关闭应用前重试。",
  ],
  [
    "Les points, les cartes et la progression Histoire n’ont pas été attribués.",
    "Points, cards and story progress have not been awarded yet.",
    "Aún no se han concedido los puntos, las cartas ni el progreso de la Historia.",
    "得分、卡和故事进度尚未发放。",
  ],
  [
    "Pas encore gagné. Retente ta chance !",
    "Not won yet. Have another go!",
    "Aún no lo has ganado. ¡Vuelve a intentarlo!",
    "还没有成功，再试一次吧！",
  ],
  [
    "Tu avances, continue !",
    "You are getting there. Keep going!",
    "Vas avanzando. ¡Sigue así!",
    "进展不错，继续加油！",
  ],
  ["Quitter sans enregistrer ?", "Leave without saving?", "¿Salir sin guardar?", "不保存就离开吗？"],
  [
    "Ce que tu viens de gagner n’est pas encore enregistré. Tu pourras réessayer depuis l’accueil, tant que l’application reste ouverte.",
    "What you have just earned is not saved yet. You can try again from the home page as long as the app stays open.",
    "Lo que acabas de ganar aún no está guardado. Podrás reintentarlo desde el inicio mientras la aplicación siga abierta.",
    "你刚刚获得的奖励还没有保存。只要不关闭应用，你可以在首页重试。",
  ],
  ["Rester ici", "Stay here", "Quedarme aquí", "留在这里"],
  ["Réessayer l’enregistrement", "Try saving again", "Volver a guardar", "重新保存"],
  ["Style", "Style", "Estilo", "玩法"],
  ["Boss battus", "Bosses beaten", "Jefes vencidos", "击败的首领"],
  ["Question", "Question", "Pregunta", "题目"],
  ["Bonne réponse", "Right answer", "Respuesta correcta", "正确答案"],
  ["Temps", "Time", "Tiempo", "用时"],
  ["Correct", "Correct", "Correcto", "答对了"],
  ["Incorrect", "Incorrect", "Incorrecto", "答错了"],
  ["Temps écoulé", "Time’s up", "Tiempo agotado", "时间到"],
  ["Fiche d’examen", "Exam sheet", "Hoja de examen", "考试成绩单"],
  [
    "Date : {date} • {n} questions • {time}s/question en moyenne • Note : {correct}/{n} ({pct}%)",
    "Date: {date} • {n} questions • {time}s per question on average • Mark: {correct}/{n} ({pct}%)",
    "Fecha: {date} • {n} preguntas • {time} s por pregunta de media • Nota: {correct}/{n} ({pct} %)",
    "日期：{date} • {n} 题 • 平均每题 {time} 秒 • 成绩：{correct}/{n}（{pct}%）",
  ],
  ["Nouvelles récompenses visuelles !", "New looks unlocked!", "¡Nuevas recompensas visuales!", "获得新外观！"],
  ["Avatar débloqué", "Avatar unlocked", "Avatar desbloqueado", "已解锁头像"],
  ["Fond débloqué", "Background unlocked", "Fondo desbloqueado", "已解锁背景"],
  ["Plafond quotidien atteint", "Daily limit reached", "Límite diario alcanzado", "已达今日上限"],
  [
    "Tu as déjà gagné tes {limit} coffres du jour. Reviens demain pour en ouvrir de nouveaux !",
    "You have already earned your {limit} chests for today. Come back tomorrow to open new ones!",
    "Ya has ganado tus {limit} cofres de hoy. ¡Vuelve mañana para abrir otros nuevos!",
    "你今天的 {limit} 个宝箱已全部获得。明天再来开启新的宝箱吧！",
  ],
  [
    "Déjà gagné ici aujourd’hui : {tier}",
    "Already earned here today: {tier}",
    "Ya ganado hoy aquí: {tier}",
    "今天在这里已获得：{tier}",
  ],
  ["Bronze", "Bronze", "Bronce", "青铜"],
  ["Argent", "Silver", "Plata", "白银"],
  ["Or", "Gold", "Oro", "黄金"],
  [
    "Change de jeu, d’opération ou de niveau pour gagner le prochain. Celui-ci revient demain.",
    "Change the game, the operation or the level to win the next one. This one is back tomorrow.",
    "Cambia de juego, de operación o de nivel para ganar el siguiente. Este vuelve mañana.",
    "换一个游戏、一种运算或一个年级就能赢得下一个宝箱。这个明天还会有。",
  ],
  [
    "Fais mieux ici, ou change de jeu, d’opération ou de niveau, pour gagner le prochain.",
    "Do better here, or change the game, the operation or the level, to win the next one.",
    "Mejora tu resultado aquí, o cambia de juego, de operación o de nivel, para ganar el siguiente.",
    "在这里取得更好的成绩，或换一个游戏、一种运算或一个年级，就能赢得下一个宝箱。",
  ],
  ["Défier un ami", "Challenge a friend", "Retar a un amigo", "挑战好友"],
  ["Partager / défier un ami", "Share / challenge a friend", "Compartir / retar a un amigo", "分享／挑战好友"],
  ["Partage ton score", "Share your score", "Comparte tu puntuación", "分享你的分数"],
  [
    "Fais briller ton record sur tes réseaux préférés !",
    "Let your score shine on your favourite networks!",
    "¡Haz brillar tu récord en tus redes favoritas!",
    "在你喜欢的社交平台上展示你的成绩！",
  ],
  [
    "Copie le texte + ouvre Facebook — il te suffira de coller dans le post",
    "Copies the text and opens Facebook — just paste it into the post",
    "Copia el texto y abre Facebook: solo tendrás que pegarlo en la publicación",
    "复制文字并打开 Facebook，只需粘贴到帖子中",
  ],
  [
    "Copie le texte + ouvre LinkedIn — il te suffira de coller dans le post",
    "Copies the text and opens LinkedIn — just paste it into the post",
    "Copia el texto y abre LinkedIn: solo tendrás que pegarlo en la publicación",
    "复制文字并打开 LinkedIn，只需粘贴到帖子中",
  ],
  ["Mon score sur Tallyfox", "My score on Tallyfox", "Mi puntuación en Tallyfox", "我在 Tallyfox 的分数"],
  ["E-mail", "Email", "Correo", "电子邮件"],
  ["Score copié !", "Score copied!", "¡Puntuación copiada!", "分数已复制！"],
  ["Plus…", "More…", "Más…", "更多……"],
  ["Facebook et LinkedIn", "Facebook and LinkedIn", "Facebook y LinkedIn", "Facebook 和 LinkedIn"],
  [
    " — le texte de ton score sera automatiquement copié dans le presse-papiers.",
    " — the text of your score is copied to the clipboard for you.",
    ": el texto de tu puntuación se copia automáticamente en el portapapeles.",
    "：你的分数文字会自动复制到剪贴板。",
  ],
  [
    "Il te suffira de faire « Coller »",
    "Then just choose “Paste”",
    "Solo tendrás que elegir «Pegar»",
    "然后只需选择“粘贴”",
  ],
  [" sur PC, ", " on a PC, ", " en un PC, ", " 用于电脑，"],
  [
    " sur Mac, ou un appui long puis « Coller » sur téléphone) dans la zone de texte du post qui s’ouvre, puis de publier.",
    " on a Mac, or press and hold, then “Paste” on a phone) in the text box of the post that opens, and publish.",
    " en un Mac, o mantén pulsado y elige «Pegar» en el móvil) en el cuadro de texto de la publicación que se abre, y publicar.",
    " 用于 Mac，手机上长按后选“粘贴”），把文字粘贴到打开的帖子文本框中，然后发布。",
  ],
  [
    "Bats mon score de {score} pts ! Code: {code}",
    "Beat my score of {score} pts! Code: {code}",
    "¡Supera mi puntuación de {score} pts! Código: {code}",
    "来超越我的 {score} 分！代码：{code}",
  ],
  ["Code de défi (cette partie)", "Challenge code (this game)", "Código de reto (esta partida)", "挑战代码（本局）"],
  ["QR code du défi", "QR code of the challenge", "Código QR del reto", "挑战二维码"],
  [
    "Envoie ce code (ou scanne le QR) à un ami. Il jouera des questions du même genre et pourra comparer son score.",
    "Send this code (or the QR code to scan) to a friend, who will play a game of the same kind and can compare scores.",
    "Envía este código (o el QR) a un amigo. Jugará una partida como esta y podrá comparar su puntuación.",
    "把代码（或二维码）发给好友。好友会玩同类的一局，并可比较分数。",
  ],
  ["Code copié !", "Code copied!", "¡Código copiado!", "代码已复制！"],
  ["Copier le code", "Copy the code", "Copiar el código", "复制代码"],
  ["Défi Tallyfox", "Tallyfox challenge", "Reto Tallyfox", "Tallyfox 挑战"],
  ["Défi copié !", "Challenge copied!", "¡Reto copiado!", "挑战已复制！"],
  ["Partager le défi", "Share the challenge", "Compartir el reto", "分享挑战"],
  ["🏆 Bravo, tu as gagné !", "🏆 Well done, you won!", "🏆 ¡Bravo, has ganado!", "🏆 太棒了，你赢了！"],
  ["🤝 Égalité !", "🤝 It’s a draw!", "🤝 ¡Empate!", "🤝 平局！"],
  [
    "💪 Pas encore, retente ta chance !",
    "💪 Not yet, try again!",
    "💪 Todavía no, ¡inténtalo otra vez!",
    "💪 还差一点，再试一次！",
  ],
  [
    "Score à battre : {target} pts — {result} (Toi : {score} pts)",
    "Score to beat: {target} pts — {result} (You: {score} pts)",
    "Puntuación que superar: {target} pts — {result} (Tú: {score} pts)",
    "目标分数：{target} 分——{result}（你：{score} 分）",
  ],
  [
    "Tu as utilisé tes 3 tentatives du jour !",
    "You have used your 3 attempts for today!",
    "¡Has gastado tus 3 intentos de hoy!",
    "你今天的 3 次机会已用完！",
  ],
  ["Erreur", "Error", "Error", "错误"],
  ["Bataille de Classes", "Class Battle", "Batalla de Clases", "班级对战"],
  ["🌟 Nouveau record !", "🌟 New record!", "🌟 ¡Nuevo récord!", "🌟 新纪录！"],
  ["✅ Score enregistré", "✅ Score saved", "✅ Puntuación guardada", "✅ 分数已保存"],
  [
    "Meilleur score : {score} pts • Essais restants : {attempts} • Total école : {total} pts",
    "Best score: {score} pts • Attempts left: {attempts} • School total: {total} pts",
    "Mejor puntuación: {score} pts • Intentos restantes: {attempts} • Total de la escuela: {total} pts",
    "最高分：{score} 分 • 剩余次数：{attempts} • 学校总分：{total} 分",
  ],
  [
    "Meilleur score : {score} pts • Essais restants : {attempts} • Total classe : {total} pts",
    "Best score: {score} pts • Attempts left: {attempts} • Class total: {total} pts",
    "Mejor puntuación: {score} pts • Intentos restantes: {attempts} • Total de la clase: {total} pts",
    "最高分：{score} 分 • 剩余次数：{attempts} • 班级总分：{total} 分",
  ],
  [
    "Classement de l’école : {rank}/{total}",
    "School ranking: {rank}/{total}",
    "Puesto de la escuela: {rank}/{total}",
    "学校排名：{rank}/{total}",
  ],
  ["Top 5 de ta catégorie :", "Top 5 in your category:", "Los 5 mejores de tu categoría:", "你所在组别的前 5 名："],
  ["Joueurs", "Players", "Jugadores", "玩家"],
  ["Score", "Score", "Puntos", "得分"],
  ["🔮 Alchimiste mental", "🔮 Mental alchemist", "🔮 Alquimista mental", "🔮 心算炼金师"],
  [
    "Tu transformes tes réponses passées en nouveaux calculs sans perdre en précision.",
    "You turn past answers into new calculations without losing accuracy.",
    "Transformas tus respuestas anteriores en nuevos cálculos sin perder precisión.",
    "你把之前的答案变成新的计算，依然准确。",
  ],
  ["⚡ Éclair précis", "⚡ Fast and accurate", "⚡ Rapidez y acierto", "⚡ 精准闪电"],
  [
    "Tu combines vitesse et justesse : un profil redoutable en calcul.",
    "You are quick, and you get it right.",
    "Calculas deprisa y bien.",
    "你又快又准，计算实力惊人。",
  ],
  ["🔥 Métronome du combo", "🔥 Combo metronome", "🔥 Metrónomo del combo", "🔥 连击节拍器"],
  [
    "Tu sais installer un rythme et tenir une longue série de bonnes réponses.",
    "You find a rhythm and keep up a long run of right answers.",
    "Sabes coger el ritmo y mantener una larga racha de aciertos.",
    "你能找到节奏，连续答对很多题。",
  ],
  ["🎯 Sniper des nombres", "🎯 Number sharpshooter", "🎯 Arquero de los números", "🎯 数字神射手"],
  [
    "Très peu d’erreurs : tu privilégies la précision et ça se voit.",
    "Very few mistakes: you put accuracy first, and it shows.",
    "Muy pocos errores: das prioridad a la precisión y se nota.",
    "错误很少：你重视准确，成果很明显。",
  ],
  ["🧠 Explorateur de stratégies", "🧠 Strategy explorer", "🧠 Explorador de estrategias", "🧠 策略探索者"],
  [
    "Chaque partie construit ton style mental et ton intelligence des nombres.",
    "Every game builds your own way of thinking and your number sense.",
    "Cada partida construye tu estilo mental y tu inteligencia numérica.",
    "每一局都在培养你的思维方式和数感。",
  ],
  ["🔥 Meilleur combo : {n}", "🔥 Best combo: {n}", "🔥 Mejor combo: {n}", "🔥 最高连击：{n}"],
  [
    "⚡ {v0} {v0|réponse|réponses} éclair",
    "⚡ {v0} lightning {v0|answer|answers}",
    "⚡ {v0} {v0|respuesta|respuestas} relámpago",
    "⚡ {v0} 次闪电作答",
  ],
  ["#Lycée", "#HighSchool", "#Bachillerato", "#高中"],
  ["#Primaire", "#PrimarySchool", "#Primaria", "#小学"],
  ["#ContreLaMontre", "#TimeTrial", "#Contrarreloj", "#计时挑战"],
  ["#3Vies", "#3Lives", "#3Vidas", "#三条命"],
  ["#Expert", "#Expert", "#Experto", "#专家"],
  ["Participant", "Participant", "Participante", "参与者"],
  ["#Collège", "#MiddleSchool", "#Secundaria", "#初中"],
  [
    "🏆 NOUVEAU RECORD ET SCORE PARFAIT ! 💯 {v0} points en {v1} • {v2} sur Tallyfox !\nJe suis en feu : essaie donc de me battre !",
    "🏆 NEW RECORD AND PERFECT SCORE! 💯 {v0} points in {v1} • {v2} on Tallyfox!\nI’m on fire: just try to beat me!",
    "🏆 ¡NUEVO RÉCORD Y PUNTUACIÓN PERFECTA! 💯 ¡{v0} puntos en {v1} • {v2} en Tallyfox!\nEstoy en racha: ¡a ver si me ganas!",
    "🏆 新纪录，满分！💯 我在 Tallyfox 的 {v1} • {v2} 中拿到 {v0} 分！\n我状态火热，来试试能不能赢我！",
  ],
  [
    "💯 Score parfait et record pulvérisé : {v0} points en {v1} • {v2} !\nQui ose relever le défi ? 🔥⚔️",
    "💯 Perfect score and record smashed: {v0} points in {v1} • {v2}!\nWho dares take up the challenge? 🔥⚔️",
    "💯 Puntuación perfecta y récord pulverizado: ¡{v0} puntos en {v1} • {v2}!\n¿Quién se atreve a aceptar el reto? 🔥⚔️",
    "💯 满分，还刷新了纪录：{v1} • {v2}，{v0} 分！\n谁敢来挑战？🔥⚔️",
  ],
  [
    "🏆💯 Pas une seule erreur et un nouveau record personnel : {v0} points en {v1} • {v2} sur Tallyfox. Viens te mesurer à moi ! ⚡",
    "🏆💯 Not a single mistake and a new personal best: {v0} points in {v1} • {v2} on Tallyfox. Come and take me on! ⚡",
    "🏆💯 Ni un solo error y un nuevo récord personal: {v0} puntos en {v1} • {v2} en Tallyfox. ¡Ven a medirte conmigo! ⚡",
    "🏆💯 零失误，还创下个人新纪录：在 Tallyfox 的 {v1} • {v2} 中拿到 {v0} 分。来和我比一比吧！⚡",
  ],
  [
    "🏆 NOUVEAU RECORD ! {v0} points en {v1} • {v2} • {v3} sur Tallyfox !\nQui peut faire mieux ? 🔥",
    "🏆 NEW RECORD! {v0} points in {v1} • {v2} • {v3} on Tallyfox!\nWho can do better? 🔥",
    "🏆 ¡NUEVO RÉCORD! ¡{v0} puntos en {v1} • {v2} • {v3} en Tallyfox!\n¿Quién lo hace mejor? 🔥",
    "🏆 新纪录！我在 Tallyfox 的 {v1} • {v2} • {v3} 中拿到 {v0} 分！\n谁能更高？🔥",
  ],
  [
    "🏆 Je viens de pulvériser mon record : {v0} points en {v1} • {v2} • {v3} ! ⚡\nCalculer de tête, c’est ma passion ! 🧠",
    "🏆 I’ve just smashed my record: {v0} points in {v1} • {v2} • {v3}! ⚡\nMental arithmetic is my passion! 🧠",
    "🏆 Acabo de pulverizar mi récord: ¡{v0} puntos en {v1} • {v2} • {v3}! ⚡\n¡El cálculo mental es mi pasión! 🧠",
    "🏆 我刚刚刷新了自己的纪录：{v1} • {v2} • {v3}，{v0} 分！⚡\n心算就是我的热爱！🧠",
  ],
  [
    "⚡ Record battu : {v0} points en {v1} • {v2} sur Tallyfox !\nUn défi, ça te tente ? 🔥",
    "⚡ Record beaten: {v0} points in {v1} • {v2} on Tallyfox!\nAre you up for a challenge? 🔥",
    "⚡ Récord batido: ¡{v0} puntos en {v1} • {v2} en Tallyfox!\n¿Te apetece un reto? 🔥",
    "⚡ 纪录已破：我在 Tallyfox 的 {v1} • {v2} 中拿到 {v0} 分！\n想来挑战吗？🔥",
  ],
  [
    "💯 SCORE PARFAIT ! {v0} points en {v1} • {v2} sur Tallyfox !\nPas une erreur. Et toi, tu ferais aussi bien ? 🎯",
    "💯 PERFECT SCORE! {v0} points in {v1} • {v2} on Tallyfox!\nNot one mistake. Could you do as well? 🎯",
    "💯 ¡PUNTUACIÓN PERFECTA! ¡{v0} puntos en {v1} • {v2} en Tallyfox!\nNi un error. ¿Lo harías tú igual de bien? 🎯",
    "💯 满分！我在 Tallyfox 的 {v1} • {v2} 中拿到 {v0} 分！\n一题没错，你也能做到吗？🎯",
  ],
  [
    "✨ Sans aucune erreur : {v0} points en {v1} • {v2} • {v3} !\nUn peu d’entraînement chaque jour suffit pour exceller. 💪",
    "✨ Without a single mistake: {v0} points in {v1} • {v2} • {v3}!\nA little practice every day is enough to excel. 💪",
    "✨ Sin ningún error: ¡{v0} puntos en {v1} • {v2} • {v3}!\nUn poco de práctica cada día basta para destacar. 💪",
    "✨ 没有一个错误：{v1} • {v2} • {v3}，{v0} 分！\n每天练一点，就能出类拔萃。💪",
  ],
  [
    "🎯 100 % de bonnes réponses : {v0} points en {v1} • {v2} sur Tallyfox !\nQui me suit ? 🔥",
    "🎯 100% right answers: {v0} points in {v1} • {v2} on Tallyfox!\nWho’s next? 🔥",
    "🎯 100 % de aciertos: ¡{v0} puntos en {v1} • {v2} en Tallyfox!\n¿Quién me sigue? 🔥",
    "🎯 100% 答对：我在 Tallyfox 的 {v1} • {v2} 中拿到 {v0} 分！\n谁来接力？🔥",
  ],
  [
    "🔥 J’ai tout donné et ça a payé : {v0} points en {v1} • {v2} • {v3} sur Tallyfox !\nAs-tu l’esprit assez vif pour me battre ? 🧠⚡",
    "🔥 I aced it: {v0} points in {v1} • {v2} • {v3} on Tallyfox!\nAre you sharp enough to beat me? 🧠⚡",
    "🔥 Lo he bordado: ¡{v0} puntos en {v1} • {v2} • {v3} en Tallyfox!\n¿Tienes la mente tan ágil como para ganarme? 🧠⚡",
    "🔥 发挥出色：我在 Tallyfox 的 {v1} • {v2} • {v3} 中拿到 {v0} 分！\n你的脑子够快，能赢我吗？🧠⚡",
  ],
  [
    "💪 Joli score : {v0} points en {v1} • {v2} • {v3} sur Tallyfox !\nS’entraîner chaque jour, ça garde le cerveau au top. 🧠",
    "💪 Nice score: {v0} points in {v1} • {v2} • {v3} on Tallyfox!\nDaily practice keeps the brain at its best. 🧠",
    "💪 Buena puntuación: ¡{v0} puntos en {v1} • {v2} • {v3} en Tallyfox!\nPracticar cada día mantiene el cerebro en plena forma. 🧠",
    "💪 漂亮的分数：我在 Tallyfox 的 {v1} • {v2} • {v3} 中拿到 {v0} 分！\n每天练习，让大脑保持最佳状态。🧠",
  ],
  [
    "⚡ {v0} points en {v1} • {v2} : tout près du sans-faute. Prochain objectif : 100 % ! 🎯",
    "⚡ {v0} points in {v1} • {v2}: so close to a perfect game. Next goal: 100%! 🎯",
    "⚡ {v0} puntos en {v1} • {v2}: muy cerca del pleno. Próximo objetivo: ¡100 %! 🎯",
    "⚡ {v1} • {v2}，{v0} 分：离全对只差一点。下一个目标：100%！🎯",
  ],
  [
    "🎯 {v0} points en {v1} • {v2} • {v3} sur Tallyfox !\nJe vais m’entraîner pour battre mon score. Viens jouer, toi aussi ! 🧠",
    "🎯 {v0} points in {v1} • {v2} • {v3} on Tallyfox!\nI’m going to practise to beat my score. Come and play too! 🧠",
    "🎯 ¡{v0} puntos en {v1} • {v2} • {v3} en Tallyfox!\nVoy a entrenar para superar mi puntuación. ¡Ven a jugar tú también! 🧠",
    "🎯 我在 Tallyfox 的 {v1} • {v2} • {v3} 中拿到 {v0} 分！\n我会继续练习，超越自己。你也来玩吧！🧠",
  ],
  [
    "🧠 Calculer de tête, je prends le coup : {v0} points en {v1} • {v2} !\nMon but : doubler ce score d’ici la fin de la semaine. 💪",
    "🧠 I’m getting the hang of mental arithmetic: {v0} points in {v1} • {v2}!\nMy goal: to double this score by the end of the week. 💪",
    "🧠 Le voy cogiendo el truco al cálculo mental: ¡{v0} puntos en {v1} • {v2}!\nMi meta: duplicar esta puntuación antes de que acabe la semana. 💪",
    "🧠 我渐渐掌握了心算的窍门：{v1} • {v2}，{v0} 分！\n我的目标：周末前把分数翻一倍。💪",
  ],
  [
    "✏️ {v0} points en {v1} • {v2} • {v3} : ça progresse ! Tu tentes ta chance ? 🎯",
    "✏️ {v0} points in {v1} • {v2} • {v3}: getting better! Will you have a go? 🎯",
    "✏️ {v0} puntos en {v1} • {v2} • {v3}: ¡voy mejorando! ¿Pruebas suerte? 🎯",
    "✏️ {v1} • {v2} • {v3}，{v0} 分：正在进步！你也来试试？🎯",
  ],
  [
    "🧠 L’aventure commence : {v0} points en {v1} • {v2} sur Tallyfox !\nJe reviendrai en force. Essaie, toi aussi ! 🎯",
    "🧠 The adventure begins: {v0} points in {v1} • {v2} on Tallyfox!\nI’ll be back stronger. Try it too! 🎯",
    "🧠 Empieza la aventura: ¡{v0} puntos en {v1} • {v2} en Tallyfox!\nVolveré con más fuerza. ¡Prueba tú también! 🎯",
    "🧠 冒险开始了：我在 Tallyfox 的 {v1} • {v2} 中拿到 {v0} 分！\n我会变得更强再回来。你也试试吧！🎯",
  ],
  [
    "🎯 Premier essai : {v0} points en {v1} • {v2} • {v3}.\nÇa demande de l’entraînement : cinq minutes par jour suffisent ! 💪",
    "🎯 First attempt: {v0} points in {v1} • {v2} • {v3}.\nIt takes practice: five minutes a day is enough! 💪",
    "🎯 Primer intento: {v0} puntos en {v1} • {v2} • {v3}.\nHace falta práctica: ¡bastan cinco minutos al día! 💪",
    "🎯 第一次尝试：{v1} • {v2} • {v3}，{v0} 分。\n这需要练习：每天五分钟就够！💪",
  ],
  [
    "⚡ {v0} points en {v1} • {v2} : une énorme marge de progression, et c’est ce qui rend le jeu si prenant ! 🧠",
    "⚡ {v0} points in {v1} • {v2}: huge room for progress, and that’s what makes the game so gripping! 🧠",
    "⚡ {v0} puntos en {v1} • {v2}: un margen de mejora enorme, ¡y eso es lo que engancha de este juego! 🧠",
    "⚡ {v1} • {v2}，{v0} 分：进步空间巨大，这正是游戏吸引人的地方！🧠",
  ],
  [
    "La mascotte a quitté ce coin. Pour la faire revenir : Paramètres, « Afficher la mascotte ».",
    "The mascot has left this corner. To bring it back: Settings, “Show the mascot”.",
    "La mascota ha dejado esta esquina. Para que vuelva: Ajustes, «Mostrar la mascota».",
    "吉祥物离开了这个角落。想让它回来，请到“设置”中选择“显示吉祥物”。",
  ],
  ["Cliquer pour masquer", "Click to hide", "Haz clic para ocultar", "点击隐藏"],
  ["Un instant, ça arrive…", "One moment, it is on its way…", "Un momento, ya llega…", "请稍候，马上就好……"],
  [
    "Cette page n’a pas pu être chargée. Vérifie ta connexion, puis réessaie.",
    "This page could not be loaded. Check your connection, then try again.",
    "No se ha podido cargar esta página. Comprueba tu conexión y vuelve a intentarlo.",
    "此页面无法加载。请检查网络连接，然后重试。",
  ],
  ["Annuler", "Cancel", "Cancelar", "取消"],
  ["Réessayer", "Try again", "Reintentar", "重试"],
  ["Concours", "Concours (competitive exams)", "Concours (pruebas de acceso)", "Concours（选拔考试）"],
  ["Fermer", "Close", "Cerrar", "关闭"],
  ["📷 Scanne un QR code", "📷 Scan a QR code", "📷 Escanea un código QR", "📷 扫描二维码"],
  [
    "📷 Scanne le QR code de ton ami",
    "📷 Scan your friend’s QR code",
    "📷 Escanea el código QR de tu amigo",
    "📷 扫描朋友的二维码",
  ],
  [
    "📷 Scanne le QR code de la salle",
    "📷 Scan the room’s QR code",
    "📷 Escanea el código QR de la sala",
    "📷 扫描房间二维码",
  ],
  [
    "📷 Scanne le QR code du salon",
    "📷 Scan the lounge’s QR code",
    "📷 Escanea el código QR del salón",
    "📷 扫描大厅二维码",
  ],
  [
    "Place le QR code dans le cadre…",
    "Hold the QR code inside the frame…",
    "Coloca el código QR en el recuadro…",
    "请将二维码放入框内……",
  ],
  [
    "Place le QR code de ton ami dans le cadre…",
    "Hold your friend’s QR code inside the frame…",
    "Coloca el código QR de tu amigo en el recuadro…",
    "请将朋友的二维码放入框内……",
  ],
  [
    "Place le QR code du salon dans le cadre…",
    "Hold the lounge’s QR code inside the frame…",
    "Coloca el código QR del salón en el recuadro…",
    "请将大厅二维码放入框内……",
  ],
  ["✅ Terminé", "✅ Done", "✅ Listo", "✅ 完成"],
  ["❌ Annuler", "❌ Cancel", "❌ Cancelar", "❌ 取消"],
  [
    "❌ Le navigateur n’ouvre pas la caméra à cette adresse, qui commence par http. Tape le code manuellement.",
    "❌ The browser does not open the camera at this address, which begins with http. Type the code instead.",
    "❌ El navegador no abre la cámara en esta dirección, que empieza por http. Escribe el código.",
    "❌ 这个网址以 http 开头，浏览器不会打开摄像头。请手动输入代码。",
  ],
  [
    "❌ Ton appareil ne supporte pas la caméra. Tape le code manuellement.",
    "❌ Your device has no usable camera. Type the code instead.",
    "❌ Tu dispositivo no permite usar la cámara. Escribe el código.",
    "❌ 你的设备无法使用摄像头，请手动输入代码。",
  ],
  [
    "⚠️ Ton navigateur ne sait pas lire les QR. Tape le code à la main.",
    "⚠️ Your browser cannot read QR codes. Type the code by hand.",
    "⚠️ Tu navegador no sabe leer códigos QR. Escribe el código a mano.",
    "⚠️ 你的浏览器无法识别二维码，请手动输入代码。",
  ],
  [
    "⚠️ Sans réseau, cette page ne peut pas lire les QR. Tape le code à la main.",
    "⚠️ Without a network, this page cannot read QR codes. Type the code by hand.",
    "⚠️ Sin red, esta página no puede leer códigos QR. Escribe el código a mano.",
    "⚠️ 没有网络时，此页面无法识别二维码，请手动输入代码。",
  ],
  [
    "❌ Accès caméra refusé. Vérifie les permissions.",
    "❌ Camera access denied. Check the permissions.",
    "❌ Acceso a la cámara denegado. Revisa los permisos.",
    "❌ 无法访问摄像头，请检查权限。",
  ],
  [
    "⚠️ Ce QR a déjà été scanné.",
    "⚠️ This QR code has already been scanned.",
    "⚠️ Este código QR ya se ha escaneado.",
    "⚠️ 这个二维码已经扫描过了。",
  ],
  [
    "Ce code n’est pas un défi valide.",
    "This code is not a valid challenge.",
    "Este código no es un reto válido.",
    "这个代码不是有效的挑战。",
  ],
  [
    "Ce QR n’est pas un défi valide.",
    "This QR code is not a valid challenge.",
    "Este código QR no es un reto válido.",
    "这个二维码不是有效的挑战。",
  ],
  [
    "Ce n'est pas un code de salle valide (6 caractères attendus).",
    "This is not a valid room code (6 characters expected).",
    "No es un código de sala válido (se esperan 6 caracteres).",
    "这不是有效的房间代码（应为 6 个字符）。",
  ],
  [
    "Ce n'est pas un code de salon valide.",
    "This is not a valid lounge code.",
    "No es un código de salón válido.",
    "这不是有效的大厅代码。",
  ],
  [
    "🎙️ La reconnaissance vocale n'est pas disponible sur cet appareil.",
    "🎙️ Speech recognition is not available on this device.",
    "🎙️ El reconocimiento de voz no está disponible en este dispositivo.",
    "🎙️ 此设备不支持语音识别。",
  ],
  [
    "🎤 Demande d'accès au micro…",
    "🎤 Asking for the microphone…",
    "🎤 Solicitando acceso al micrófono…",
    "🎤 正在请求使用麦克风……",
  ],
  [
    "🎤 Écoute en cours… réponds à voix haute.",
    "🎤 Listening… say your answer aloud.",
    "🎤 Escuchando… responde en voz alta.",
    "🎤 正在聆听……请大声说出答案。",
  ],
  [
    "🎤 Impossible de démarrer le micro. Réessaie.",
    "🎤 The microphone could not start. Try again.",
    "🎤 No se ha podido iniciar el micrófono. Inténtalo de nuevo.",
    "🎤 无法启动麦克风，请重试。",
  ],
  [
    "🎤 Autorise le micro pour répondre oralement.",
    "🎤 Allow the microphone to answer aloud.",
    "🎤 Permite el micrófono para responder en voz alta.",
    "🎤 请允许使用麦克风以便口头作答。",
  ],
  [
    "🎤 Je n'ai rien entendu. Réessaie.",
    "🎤 I heard nothing. Try again.",
    "🎤 No he oído nada. Inténtalo de nuevo.",
    "🎤 没有听到声音，请重试。",
  ],
  [
    "🎤 Micro indisponible. Vérifie qu'il est branché.",
    "🎤 Microphone unavailable. Check that it is plugged in.",
    "🎤 Micrófono no disponible. Comprueba que esté conectado.",
    "🎤 麦克风不可用，请检查是否已连接。",
  ],
  [
    "🎤 Pas de réseau pour la reconnaissance vocale.",
    "🎤 No network for speech recognition.",
    "🎤 No hay red para el reconocimiento de voz.",
    "🎤 没有网络，无法进行语音识别。",
  ],
  ["🎤 Micro arrêté.", "🎤 Microphone stopped.", "🎤 Micrófono detenido.", "🎤 麦克风已停止。"],
  [
    "🎤 Erreur micro. Réessaie.",
    "🎤 Microphone error. Try again.",
    "🎤 Error del micrófono. Inténtalo de nuevo.",
    "🎤 麦克风出错，请重试。",
  ],
  [
    "🎤 Autorise le micro dans les réglages du navigateur pour répondre oralement.",
    "🎤 Allow the microphone in the browser settings to answer aloud.",
    "🎤 Permite el micrófono en los ajustes del navegador para responder en voz alta.",
    "🎤 请在浏览器设置中允许使用麦克风以便口头作答。",
  ],
  [
    "🎤 Aucun micro détecté sur cet appareil.",
    "🎤 No microphone found on this device.",
    "🎤 No se ha detectado ningún micrófono en este dispositivo.",
    "🎤 此设备上未检测到麦克风。",
  ],
  [
    "🎤 Impossible d'accéder au micro. Vérifie les permissions.",
    "🎤 The microphone cannot be used. Check the permissions.",
    "🎤 No se puede acceder al micrófono. Revisa los permisos.",
    "🎤 无法访问麦克风，请检查权限。",
  ],
  ["🎙️ Dernière réponse : {v0}", "🎙️ Last answer: {v0}", "🎙️ Última respuesta: {v0}", "🎙️ 最后的回答：{v0}"],
  ["📋 Copié !", "📋 Copied!", "📋 ¡Copiado!", "📋 已复制！"],
  ["Diagnostic salle", "Room check", "Diagnóstico de la sala", "房间诊断"],
  ["Mode préféré", "Preferred mode", "Modo preferido", "首选模式"],
  ["Classe connectée", "Connected class", "Clase conectada", "联网班级"],
  ["Code salle", "Room code", "Código de sala", "房间代码"],
  ["URL hôte", "Host address", "Dirección del anfitrión", "主机地址"],
  ["Non renseigné", "Not given", "Sin indicar", "未填写"],
  ["Non renseignée", "Not given", "Sin indicar", "未填写"],
  ["Élève : {v0}", "Pupil: {v0}", "Alumno: {v0}", "学生：{v0}"],
  ["Classe : {v0}", "Class: {v0}", "Clase: {v0}", "班级：{v0}"],
  ["Classe libre", "No class", "Sin clase", "未加入班级"],
  ["Salle : {v0}", "Room: {v0}", "Sala: {v0}", "房间：{v0}"],
  ["Salle A", "Room A", "Sala A", "房间 A"],
  ["Équipe : {v0}", "Team: {v0}", "Equipo: {v0}", "队伍：{v0}"],
  ["Équipe 1", "Team 1", "Equipo 1", "队伍 1"],
  ["Équipe 2", "Team 2", "Equipo 2", "队伍 2"],
  [
    "📋 Informations de support copiées dans le presse-papiers.",
    "📋 Support information copied to the clipboard.",
    "📋 Información de soporte copiada en el portapapeles.",
    "📋 支持信息已复制到剪贴板。",
  ],
  [
    "Ce navigateur n’imprime pas d’ici. Le document est dans les téléchargements, prêt à être imprimé.",
    "This browser does not print from here. The document is in the downloads, ready to be printed.",
    "Este navegador no imprime desde aquí. El documento está en las descargas, listo para imprimir.",
    "此浏览器无法从这里打印。文件已保存到下载文件夹，可以从那里打印。",
  ],
  [
    "Le document n’a pas pu être imprimé.",
    "The document could not be printed.",
    "No se ha podido imprimir el documento.",
    "无法打印此文件。",
  ],
  ["aucun incident enregistré", "no incident recorded", "ningún incidente registrado", "没有事件记录"],
  [
    "Signalement de problème — Tallyfox ",
    "Problem report — Tallyfox ",
    "Informe de un problema — Tallyfox ",
    "问题报告 — Tallyfox ",
  ],
  [
    "Bonjour,\n\nJe rencontre le problème suivant :\n[Décris ton problème ici]\n\n--- Infos techniques (collées automatiquement) ---\n",
    "Hello,\n\nI have the following problem:\n[Describe your problem here]\n\n--- Technical information (pasted automatically) ---\n",
    "Hola:\n\nTengo el siguiente problema:\n[Describe aquí tu problema]\n\n--- Información técnica (pegada automáticamente) ---\n",
    "你好：\n\n我遇到了以下问题：\n[请在此描述问题]\n\n--- 技术信息（自动粘贴）---\n",
  ],
  [
    "📨 Rapport copié + mail ouvert. Si le mail ne s’ouvre pas, colle le rapport dans un mail à ",
    "📨 Report copied and mail opened. If no mail opens, paste the report into a mail to ",
    "📨 Informe copiado y correo abierto. Si el correo no se abre, pega el informe en un mensaje a ",
    "📨 报告已复制，邮件已打开。如果邮件没有打开，请将报告粘贴到邮件中并发送至 ",
  ],
  ["📨 Mail ouvert vers ", "📨 Mail opened to ", "📨 Correo abierto para ", "📨 已打开邮件，收件人："],
  [
    ". Si le mail ne s’ouvre pas, écris à ",
    ". If no mail opens, write to ",
    ". Si el correo no se abre, escribe a ",
    "。如果邮件没有打开，请写信至 ",
  ],
  ["🎙️ Micro arrêté.", "🎙️ Microphone stopped.", "🎙️ Micrófono detenido.", "🎙️ 麦克风已停止。"],
  ["Avatar", "Avatar", "Avatar", "头像"],
  ["Fond", "Background", "Fondo", "背景"],
  ["⭐ RARE", "⭐ RARE", "⭐ RARO", "⭐ 稀有"],
  ["💎 ÉPIQUE", "💎 EPIC", "💎 ÉPICO", "💎 史诗"],
  ["👑 LÉGENDAIRE", "👑 LEGENDARY", "👑 LEGENDARIO", "👑 传奇"],
  ["+{xp} XP bonus", "+{xp} bonus XP", "+{xp} XP de bonificación", "+{xp} 额外 XP"],
  ["Récompense quotidienne !", "Daily reward!", "¡Recompensa diaria!", "每日奖励！"],
  ["Jour {v2} / 7", "Day {v2} of 7", "Día {v2} de 7", "第 {v2} 天，共 7 天"],
  ["Aujourd'hui", "Today", "Hoy", "今天"],
  ["Coffre Bronze", "Bronze chest", "Cofre de bronce", "青铜宝箱"],
  ["Coffre Or", "Gold chest", "Cofre de oro", "黄金宝箱"],
  [
    "Reviens demain pour continuer le cycle ! Rater un jour remet à J1.",
    "Come back tomorrow to carry on! Miss a day and you start again at day 1.",
    "¡Vuelve mañana para seguir! Si te saltas un día, empiezas de nuevo en el día 1.",
    "明天再来继续！漏掉一天就要从第 1 天重新开始。",
  ],
  ["{v6} Récupérer", "{v6} Collect", "{v6} Recoger", "{v6} 领取"],
  ["+{v0} XP bonus", "+{v0} bonus XP", "+{v0} XP extra", "奖励 +{v0} XP"],
  ["Récompense débloquée", "Reward unlocked", "Recompensa desbloqueada", "已解锁奖励"],
  ["Opération", "Operation", "Operación", "运算"],
  [
    "{level} · 5 questions à votre rythme",
    "{level} · 5 questions at your own pace",
    "{level} · 5 preguntas a tu ritmo",
    "{level} · 5 道题，按你的节奏",
  ],
  ["Défi hebdomadaire", "Weekly challenge", "Reto semanal", "每周挑战"],
  ["Défi quotidien", "Daily challenge", "Reto diario", "每日挑战"],
];

/** Rows with fixed keys. All other rows get the numbers that are left. */
const keyed = (): readonly UiTextRow[] => [
  ["group.primary", "Primaire", "French primary school", "Primaria francesa", "法国小学阶段"],
  ["group.lowerSecondary", "Collège", "French lower secondary", "Secundaria francesa", "法国初中阶段"],
  ["group.upperSecondary", "Lycée", "French upper secondary", "Lycée francés", "法国高中阶段"],
  ["group.competition", "Compétition", "Competitive exams", "Concursos", "选拔考试"],
  ["u002", "Prêt", "Ready", "Listo", "已准备"],
  [
    "u037",
    "Bonjour {v0} ! Choisis ta salle.",
    "Hello {v0}! Choose your room.",
    "¡Hola, {v0}! Elige tu sala.",
    "{v0}，你好！请选择房间。",
  ],
  ["u053", "{v0} rejoint la salle {v1}", "{v0} joins room {v1}", "{v0} se une a la sala {v1}", "{v0} 加入房间 {v1}"],
  [
    "androidUpdate.0",
    "Application installée depuis Google Play : utilise Google Play. Installée avec un fichier APK : utilise le fichier du site.",
    "Installed from Google Play? Use Google Play. Installed with an APK file? Use the website file.",
    "Si instalaste la aplicación desde Google Play, usa Google Play. Si usaste un archivo APK, usa el archivo del sitio.",
    "从 Google Play 安装的应用，请使用 Google Play 更新；通过 APK 文件安装的应用，请使用网站文件。",
  ],
  ["androidUpdate.1", "Ouvrir Google Play", "Open Google Play", "Abrir Google Play", "打开 Google Play"],
  [
    "androidUpdate.2",
    "Télécharger le fichier APK du site",
    "Download the website APK file",
    "Descargar el archivo APK del sitio",
    "下载网站 APK 文件",
  ],
  [
    "privateRoomJoin",
    "Saisis le code de la salle et l’adresse de l’hôte communiqués par l’enseignant.",
    "Enter the room code and host address given by the teacher.",
    "Introduce el código de la sala y la dirección del anfitrión que te ha dado el docente.",
    "请输入老师提供的房间代码和主机地址。",
  ],
  [
    "privateRoomCode",
    "Une adresse seule ne suffit plus : demande aussi le code de la salle.",
    "Ask for the room code as well as the host address.",
    "Pide el código de la sala además de la dirección del anfitrión.",
    "请向老师索要主机地址和房间代码。",
  ],
];

/**
 * Joins both tables into one list of rows with the key first. The rows of keyed come first and
 * keep their keys; the rows of texts follow in their written order and take the unused numbers.
 * The result depends on nothing but the two tables, so repeated calls give equal keys in new
 * arrays. A generated key depends on the position of its row: inserting a row in texts moves the
 * keys of the rows after it. A text that other code asks for by a literal key therefore belongs in
 * keyed, not in texts.
 */
export function runtimeRows(): readonly UiTextRow[] {
  // The order of this array decides the generated keys, so it must not be sorted or filtered
  // before the numbering below. Its rows have four texts and no key yet.
  const rows = texts();
  // These rows pass into the result unchanged, so their keys must differ from one another. A new
  // key here may have the generated form, such as "u002", or be a name such as "privateRoomJoin".
  // A new key of the generated form takes that number away from texts, and the rows there from
  // that position on move to later numbers.
  const known = keyed();
  // Holds the keys that the generated ones must avoid. Without it, the second row of texts would
  // get "u002", which already belongs to "Prêt", and two different texts would share one key.
  // Names such as "group.primary" or "androidUpdate.0" can never equal a generated key; they are
  // in the set only because it is simpler to take them all.
  const taken = new Set(known.map(([key]) => key));
  // Makes one candidate key for each row of both tables, which is enough in the worst case: if
  // every fixed key had the generated form, it would remove at most known.length candidates and
  // still leave one for each row of texts. Counting starts at 1, so index 0 gives "u001" and index
  // 36 gives "u037". The padding sets a minimum width, not a limit: number 1000 would become
  // "u1000", still distinct from the others. A fixed key with a number beyond this range removes
  // nothing, and it cannot collide either.
  const numbers = Array.from({ length: rows.length + known.length }, (_, i) => `u${String(i + 1).padStart(3, "0")}`);
  // Filtering keeps the ascending order, so the list starts "u001", "u003", "u004": "u002" is
  // taken. Only "u002", "u037" and "u053" drop out, while the other nine fixed keys match no
  // candidate. The list is thus nine longer than texts, and those last numbers stay unused.
  const free = numbers.filter((key) => !taken.has(key));
  // Pairs row i with free key i, and the length chosen for the candidates guarantees that this key
  // exists, which is what the non-null assertion relies on. Index 0, "{score} pts", gets "u001"
  // and index 1, "{from}–{to} ans", gets "u003". Further on, index 34 gets "u036" and index 35
  // gets "u038", because "u037" is fixed. Spreading the row after the key puts French second and
  // Chinese last, the same layout as in keyed, so both kinds of row can be read alike. The return
  // type on the arrow function makes the compiler check that five-part shape instead of inferring
  // a plain array of strings.
  return [...known, ...rows.map((row, i): UiTextRow => [free[i]!, ...row])];
}
