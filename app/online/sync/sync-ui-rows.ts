// Texts about saving, synchronising and the player's devices.
import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const syncUiRows = (): readonly Translations[] => [
  ["Sauvegarde et synchronisation", "Save and sync", "Guardado y sincronización", "保存与同步"],
  ["Enregistré sur cet appareil", "Saved on this device", "Guardado en este dispositivo", "已保存在此设备上"],
  ["Progression sur cet appareil", "Progress on this device", "Progreso en este dispositivo", "此设备上的进度"],
  ["Enregistrement sur cet appareil à réessayer", "Saving on this device needs another try", "Hay que reintentar el guardado en este dispositivo", "需要重新尝试在此设备上保存"],
  ["Progression synchronisée", "Progress synced", "Progreso sincronizado", "进度已同步"],
  ["Modifications à synchroniser", "Changes waiting to sync", "Cambios pendientes de sincronización", "有更改等待同步"],
  ["Synchronisation en cours…", "Syncing…", "Sincronizando…", "正在同步……"],
  ["Hors ligne", "Offline", "Sin conexión", "离线"],
  ["Synchronisation à réessayer", "Sync needs another try", "Hay que reintentar la sincronización", "需要重新尝试同步"],
  ["Synchronisation désactivée pour ce compte", "Sync disabled for this account", "Sincronización desactivada para esta cuenta", "此账户的同步已停用"],
  ["Connexion du compte à configurer", "Account connection needs setting up", "Hay que configurar la conexión de la cuenta", "需要设置账户连接"],
  ["Dernière synchronisation réussie : {date}", "Last successful sync: {date}", "Última sincronización correcta: {date}", "上次成功同步：{date}"],
  ["Aucune synchronisation réussie confirmée sur cet appareil.", "No successful sync confirmed on this device yet.", "Aún no se ha confirmado ninguna sincronización correcta en este dispositivo.", "此设备尚未确认过成功同步。"],
  ["Les modifications récentes seront envoyées à la prochaine synchronisation.", "Recent changes will be sent with the next sync.", "Los cambios recientes se enviarán en la próxima sincronización.", "最近的更改将在下次同步时发送。"],
  ["Reconnecte cet appareil pour transmettre ta progression à ton compte.", "Reconnect this device to send your progress to your account.", "Vuelve a conectar este dispositivo para enviar tu progreso a tu cuenta.", "请重新连接此设备，将进度发送到你的账户。"],
  ["La synchronisation en ligne est désactivée dans les paramètres ou le mode classe.", "Online sync is disabled by your settings or classroom mode.", "La sincronización en línea está desactivada en los ajustes o en el modo clase.", "设置或课堂模式已停用在线同步。"],
  ["Ta progression reste sur cet appareil, mais le serveur refuse de la sauvegarder", "Your progress stays on this device, but the server refuses to save it", "Tu progreso sigue en este dispositivo, pero el servidor se niega a guardarlo", "你的进度仍在本设备上，但服务器拒绝保存"],
  ["La progression enregistrée sur cet appareil reste disponible. Vérifie ta connexion, puis réessaie.", "Progress saved on this device is still available. Check your connection, then try again.", "El progreso guardado en este dispositivo sigue disponible. Comprueba la conexión e inténtalo de nuevo.", "此设备上已保存的进度仍然可用。请检查连接后重试。"],
  ["Certaines modifications ne sont pas enregistrées. Libère de l’espace et réessaie l’action avant de fermer l’application.", "Some changes have not been saved. Free up space and retry the action before closing the app.", "Algunos cambios no se han guardado. Libera espacio y repite la acción antes de cerrar la aplicación.", "部分更改尚未保存。请释放空间并重新执行该操作，然后再关闭应用。"],
  ["Synchroniser maintenant", "Sync now", "Sincronizar ahora", "立即同步"],
  ["{xp} XP à synchroniser", "{xp} XP waiting to sync", "{xp} XP pendientes de sincronizar", "{xp} XP 等待同步"],
  ["{count} {count|gain|gains} à synchroniser", "{count} {count|reward|rewards} waiting to sync", "{count} {count|recompensa pendiente|recompensas pendientes} de sincronizar", "{count} 项奖励等待同步"],
  // The account no longer accepts the device
  ["Compte à retrouver", "Account to get back", "Cuenta por recuperar", "需要找回账户"],
  ["Ton compte ne reconnaît plus cet appareil. Retrouve-le avec ton code de récupération : ta progression reste ici, et les nouveaux gains s’y ajouteront.", "Your account no longer knows this device. Get it back with your recovery code: your progress stays here, and what you have won since will be added.", "Tu cuenta ya no reconoce este dispositivo. Recupérala con tu código: tu progreso sigue aquí y se le sumará lo que has ganado desde entonces.", "你的账户已不再认识这台设备。请用恢复代码找回账户：你的进度仍在这里，新获得的奖励也会加入账户。"],
  ["Retrouver mon compte", "Get my account back", "Recuperar mi cuenta", "找回我的账户"],
];
