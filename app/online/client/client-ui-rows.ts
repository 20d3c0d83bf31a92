// Messages of the page for failed requests.
import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const clientUiRows = (): readonly Translations[] => [
  ["Connexion impossible : {v0}", "No connection: {v0}", "Sin conexión: {v0}", "无法连接：{v0}"],
  ["Requête annulée", "The request was cancelled", "Petición cancelada", "请求已取消"],
  ["Erreur réseau", "Network error", "Error de red", "网络错误"],
  ["Action réservée à l’enseignant hôte", "Only the teacher who opened the room can do this", "Solo puede hacerlo el profesor que abrió la sala", "只有开设房间的老师才能这样做"],
  ["Ressource introuvable (le serveur n’est peut-être pas à jour)", "Not found (the server may be out of date)", "No se ha encontrado (puede que el servidor no esté actualizado)", "未找到（服务器可能不是最新版本）"],
  ["Conflit détecté sur la salle", "Somebody else has changed the room meanwhile", "Otra persona ha cambiado la sala mientras tanto", "房间已被其他人更改"],
  ["Serveur de salle indisponible", "The room server is not available", "El servidor de salas no está disponible", "房间服务器不可用"],
  ["Le serveur a refusé la demande. Réessaie plus tard.", "The server refused the request. Try again later.", "El servidor ha rechazado la petición. Inténtalo más tarde.", "服务器拒绝了请求。请稍后再试。"],
  ["Compte modifié pendant la connexion", "The account changed while connecting", "La cuenta cambió durante la conexión", "连接期间账户已更改"],
  ["Compte en ligne incomplet", "The online account is incomplete", "La cuenta en línea está incompleta", "在线账户信息不完整"],
  ["Compte supprimé : créez explicitement un nouveau compte pour revenir en ligne", "This account has been deleted: create a new one to come back online", "Cuenta eliminada: crea una nueva para volver a jugar en línea", "账户已删除：请创建新账户后再上线"],
  ["Profil de salle incomplet", "Your profile is incomplete, so you cannot enter the room", "Tu perfil está incompleto y no puedes entrar en la sala", "你的个人资料不完整，无法进入房间"],
  ["Connexion de salle sécurisée indisponible", "This browser cannot connect to the room safely", "Este navegador no puede conectarse a la sala de forma segura", "此浏览器无法安全连接到房间"],
  ["Accès à la salle non enregistré : stockage indisponible", "Your access to the room could not be saved on this device", "No se ha podido guardar en este dispositivo tu acceso a la sala", "无法在本设备上保存你的房间权限"],
  ["Accès à la salle indisponible", "You have no access to this room yet", "Todavía no tienes acceso a esta sala", "你还没有此房间的权限"],
  ["Salle incomplète", "Open or join a room first", "Primero abre una sala o entra en una", "请先开设或加入一个房间"],
  ["Annuaire de guilde inconnu", "This list of guilds does not exist", "Esta lista de gremios no existe", "此公会列表不存在"],
  ["Action d’académie inconnue", "This academy action does not exist", "Esta acción de la academia no existe", "此学院操作不存在"],
];
