// Two notifications that the phone shows later by itself. Nothing is sent to a server.
import { IS_MOBILE_APP } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { streakOn } from "../../core/record/streak-days.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { type LocalNotification, type LocalNotifications, localNotifications } from "../shell/native-hosts.ts";
import { actualiserAudioApresBascule } from "../shell/sound-switches.ts";

const STREAK = 42;
const DAILY_REWARD = 43;

/** Called at every start, because the notifications planned before are outdated. */
export async function planifierRappelStreakMobile(): Promise<void> {
  const { settings } = loadData();
  const phone = localNotifications();
  if (!IS_MOBILE_APP || settings.notificationsEnabled === false || settings.offlineMode || !phone) return;
  try {
    if (!(await mayNotify(phone))) return;
    await cancelReminders(phone);
    for (const notification of remindersFrom(loadData(), new Date()))
      await phone
        .schedule({ notifications: [notification] })
        .catch((error) => console.warn("[LocalNotif] schedule err:", error));
  } catch (error) {
    console.warn("[planifierRappelStreakMobile] fail:", error);
  }
}

async function mayNotify(phone: LocalNotifications): Promise<boolean> {
  for (const ask of ["checkPermissions", "requestPermissions"] as const)
    if ((await phone[ask]().catch(() => null))?.display === "granted") return true;
  return false;
}

const cancelReminders = (phone: LocalNotifications): Promise<unknown> =>
  phone.cancel({ notifications: [{ id: STREAK }, { id: DAILY_REWARD }] }).catch(() => {});

/** At 19:00 if the streak would end at midnight, and at 12:00 for the login reward. */
export function remindersFrom({ settings, stats }: SavedData, now: Date): LocalNotification[] {
  const today = toLocalDateString(now);
  const at = (hour: number, isPast: boolean) => {
    const date = new Date(now);
    date.setDate(now.getDate() + Number(isPast));
    date.setHours(hour, 0, 0, 0);
    return { at: date, allowWhileIdle: true };
  };
  const reminders: LocalNotification[] = [];
  // From 18:30 on the notification is planned for the next day, because the player is here now.
  const evening = at(19, now.getHours() * 60 + now.getMinutes() > 18 * 60 + 30);
  const days = streakOn(stats, toLocalDateString(evening.at));
  if (days > 0 && stats.lastPlayedDate !== today)
    reminders.push({
      id: STREAK,
      title: runtimeUi("🔥 Ta série de {v0} {v0|jour|jours} !", { v0: days }),
      body: runtimeUi("Joue 2 min avant minuit pour ne pas la perdre."),
      schedule: evening,
    });
  if (settings.lastDailyRewardDate !== today)
    reminders.push({
      id: DAILY_REWARD,
      title: runtimeUi("🎁 Une récompense t'attend"),
      body: runtimeUi("Ta récompense de connexion quotidienne est prête !"),
      schedule: at(12, now.getHours() >= 12),
    });
  return reminders;
}

export function toggleNotifications(): void {
  const notificationsEnabled = loadData().settings.notificationsEnabled === false;
  saveSettings({ notificationsEnabled });
  // Notifications that are already planned must be cancelled when the player switches them off.
  const phone = localNotifications();
  if (phone && !notificationsEnabled) void cancelReminders(phone);
  else void planifierRappelStreakMobile();
  actualiserAudioApresBascule({ notificationsEnabled });
}
