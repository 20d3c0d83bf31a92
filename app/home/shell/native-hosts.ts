// Functions offered by the programs that contain the page: the desktop window and the phone application.

export interface UpdateAnswer {
  ok: boolean;
  reason?: string;
  /** The maker's download page. Present with the reason "manual_install_required". */
  downloadUrl?: string;
}

/** The functions of the desktop window. */
export interface DesktopBridge {
  installUpdateNow: () => Promise<UpdateAnswer>;
  triggerSystemAgent: () => Promise<UpdateAnswer>;
}

export interface LocalNotification {
  id: number;
  title: string;
  body: string;
  schedule: { at: Date; allowWhileIdle: boolean };
}

type Permission = Promise<{ display: string }>;

/** The plug-in of the phone application that shows notifications without a network connection. */
export interface LocalNotifications {
  checkPermissions: () => Permission;
  requestPermissions: () => Permission;
  cancel: (list: { notifications: { id: number }[] }) => Promise<unknown>;
  schedule: (list: { notifications: LocalNotification[] }) => Promise<unknown>;
}

interface Hosts {
  tfxAPI?: DesktopBridge;
  Capacitor?: { getPlatform?: () => string; Plugins?: { LocalNotifications?: LocalNotifications } };
}

const hosts = globalThis as Hosts;

export const desktopBridge = (): DesktopBridge | undefined => hosts.tfxAPI;
export const localNotifications = (): LocalNotifications | undefined => hosts.Capacitor?.Plugins?.LocalNotifications;
/** "android", "ios", "web" or undefined. */
export const phonePlatform = (): string | undefined => hosts.Capacitor?.getPlatform?.();
