// Texts of the screens: French as the screen writes it (blanks and line breaks count), English, Spanish, Chinese.
// A screen that shows a new text needs one new row here, anywhere; keys make themselves.
import type { UiTextRow } from "./text-pack.ts";

/**
 * One text in four languages, told apart by position alone. The compiler rejects a row with a
 * missing or extra entry, but not one with two languages swapped, because each entry is a plain
 * string. The order must stay French, English, Spanish, Chinese: the row is later spread unchanged
 * behind its key, so the same order ends up in RUNTIME_ROWS.
 */
type Translations = readonly [fr: string, en: string, es: string, zh: string];

/**
 * The position of a row decides its key, so inserting, removing or moving one shifts the keys of
 * rows behind it. A text whose key must stay the same belongs in KEYED. Copy the French character
 * for character: "Ce QR n’est pas" has a curly apostrophe, "Ce n'est pas" a straight one, and
 * "Micro arrêté." has two rows because the symbols in front differ. Placeholders such as {v0} must
 * appear in all four languages, though the sentence around them may change, as in the row with
 * {v0}, {v1} and {v2}.
 */
const TEXTS: readonly Translations[] = [
  ["← Retour", "← Back", "← Volver", "← 返回"],
  ["🔎 Filtres appliqués.", "🔎 Filters applied.", "🔎 Filtros aplicados.", "🔎 已应用筛选。"],
  ["Valider", "OK", "Validar", "确认"],
  ["Valider la réponse", "Submit the answer", "Validar la respuesta", "提交答案"],
  ["Virgule décimale", "Decimal point", "Coma decimal", "小数点"],
  ["Zéro", "Zero", "Cero", "零"],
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
  ["Retour à l'accueil", "Back to home", "Volver al inicio", "返回首页"],
  [
    "Il te reste {v0} coffre{v1} à débloquer ici aujourd'hui ({v2}) — fais mieux sur ce combo, ou change d'opération pour un coffre frais.",
    "You can still unlock {v0} chest{v1} here today ({v2}) — beat your result on this combination, or change the operation for a fresh chest.",
    "Aún puedes desbloquear {v0} cofre{v1} aquí hoy ({v2}): mejora tu resultado en esta combinación o cambia de operación para conseguir otro cofre.",
    "今天在这里还能解锁 {v0} 个宝箱{v1}（{v2}）。在此组合中取得更好的成绩，或换一种运算来获得新宝箱。",
  ],
  ["Cliquer pour masquer", "Click to hide", "Haz clic para ocultar", "点击隐藏"],
  ["Fermer", "Close", "Cerrar", "关闭"],
  ["📷 Scanne un QR code", "📷 Scan a QR code", "📷 Escanea un código QR", "📷 扫描二维码"],
  [
    "📷 Scanne le QR code de ton ami",
    "📷 Scan your friend's QR code",
    "📷 Escanea el código QR de tu amigo",
    "📷 扫描朋友的二维码",
  ],
  [
    "📷 Scanne le QR code de la salle",
    "📷 Scan the room's QR code",
    "📷 Escanea el código QR de la sala",
    "📷 扫描房间二维码",
  ],
  [
    "📷 Scanne le QR code du salon",
    "📷 Scan the lounge's QR code",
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
    "Hold your friend's QR code inside the frame…",
    "Coloca el código QR de tu amigo en el recuadro…",
    "请将朋友的二维码放入框内……",
  ],
  [
    "Place le QR code du salon dans le cadre…",
    "Hold the lounge's QR code inside the frame…",
    "Coloca el código QR del salón en el recuadro…",
    "请将大厅二维码放入框内……",
  ],
  ["✅ Terminé", "✅ Done", "✅ Listo", "✅ 完成"],
  ["❌ Annuler", "❌ Cancel", "❌ Cancelar", "❌ 取消"],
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
    "🎤 No se pudo iniciar el micrófono. Inténtalo de nuevo.",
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
  ["🎙️ Micro arrêté.", "🎙️ Microphone stopped.", "🎙️ Micrófono detenido.", "🎙️ 麦克风已停止。"],
];

/** Rows whose keys other versions know. */
const KEYED: readonly UiTextRow[] = [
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
  ["u092", " Retour", "Back", "Volver", "返回"],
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
    "androidUpdate.3",
    "Nouvelle version {v0} disponible. Choisis Google Play ou le fichier APK selon ton installation, ou reporte le rappel.",
    "Version {v0} is available. Choose Google Play or the APK file to match your installation, or postpone the reminder.",
    "La versión {v0} está disponible. Elige Google Play o el archivo APK según tu instalación, o pospón el aviso.",
    "新版本 {v0} 已可用。请根据安装来源选择 Google Play 或 APK 文件，也可稍后提醒。",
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
  [
    "legacyRoomDiscovery",
    "Détection des anciens serveurs",
    "Find older servers",
    "Buscar servidores antiguos",
    "查找旧版服务器",
  ],
];

/**
 * Keys that the numbering must leave alone. KEYED mixes names such as "group.primary", which can
 * never equal a generated key, with numbers such as "u002", which can. Without this set, the
 * second row of TEXTS would also get "u002", and two different texts would share one key. A new
 * fixed number in KEYED is picked up here by itself, but if it lies within the range in use, the
 * automatic keys from that number on move up by one.
 */
const taken = new Set(KEYED.map(([key]) => key));
/**
 * Candidate keys, counted from 1 and padded to three digits: "u001", "u002" and so on. With 45
 * rows in TEXTS and 15 in KEYED, the list ends at "u060". Adding both lengths guarantees enough
 * keys: even if each fixed key were one of these numbers, at least TEXTS.length candidates would
 * be left. With TEXTS.length alone, "u002" and "u037" would already leave two rows without a key.
 * Padding never shortens, so number 1000 would simply become "u1000".
 */
const numbers = Array.from({ length: TEXTS.length + KEYED.length }, (_, i) => `u${String(i + 1).padStart(3, "0")}`);
/**
 * Keeps the ascending order, so the gaps close up by position. At present "u002", "u037" and
 * "u053" drop out and 57 of 60 candidates remain. "u092" lies beyond the end of the list and
 * removes nothing until both tables together reach 92 rows. Index 0 is therefore "u001", index 1
 * is "u003", index 34 is "u036" and index 35 is "u038".
 */
const free = numbers.filter((key) => !taken.has(key));

/**
 * Fixed rows come first, then each text with the free key at its own index. "Valider", at index 2,
 * becomes "u004", and the last text, at index 44, becomes "u047"; the free keys after that stay
 * unused. The exclamation mark only quiets the compiler and checks nothing at run time: it holds
 * because the candidate list is long enough. The declared return type makes the compiler check
 * that a key followed by four texts fits UiTextRow. All this runs once, when the module loads, so
 * the keys stay fixed while the page is open.
 */
export const RUNTIME_ROWS: readonly UiTextRow[] = [...KEYED, ...TEXTS.map((row, i): UiTextRow => [free[i]!, ...row])];
