// What the desktop process asks of the platform that draws its window. Everything else in this folder is written
// against these records, so that another platform can take the place of the browser.

export interface Frame {
  readonly url: string;
}

export interface AppPage {
  /** The address that the window shows. */
  readonly url: string;
  /** A new object for every document: comparing two tells whether the page is still the same. */
  readonly mainFrame: Frame | null;
  readonly isDestroyed: boolean;
  /** Its window is visible, not minimised, and has the focus. */
  readonly isActive: boolean;
  /** Runs a script in the page's own context and gives its result. */
  runScript(script: string): Promise<unknown>;
  /** Shows a box over the window. Gives the number of the chosen button; a box that is dismissed counts as `cancel`. */
  ask(question: Question): Promise<number>;
}

interface Question {
  title: string;
  message: string;
  detail: string;
  buttons: readonly string[];
  /** The button that has the focus, and the answer when the box is dismissed. */
  cancel: number;
}

/** Who sent a message through the bridge. No frame: it is gone, or it is not the main one. */
export interface Sender {
  readonly page: AppPage;
  readonly frame: Frame | null;
}

export interface PermissionDetails {
  isMainFrame: boolean;
  requestingUrl: string;
  /** The one kind of a check. */
  mediaType?: string;
  /** The kinds of a request. */
  mediaTypes?: readonly string[];
}

/** What a window reports, and what it asks before it does it. */
export interface PageReactions {
  navigationStarted(): void;
  loaded(): void;
  destroyed(): void;
  /** The page wants another window. None is ever opened. */
  windowRequested(url: string): void;
  /** The page starts a navigation by itself: false cancels it. */
  navigationRequested(url: string): boolean;
}

export interface PlatformReactions {
  pageCreated(page: AppPage): PageReactions;
  /** A request or a message of the page, with its answer. */
  messageReceived(name: string, sender: Sender): Promise<unknown>;
  permissionRequested(
    page: AppPage,
    permission: string,
    reply: (granted: boolean) => void,
    details: PermissionDetails,
  ): void;
  permissionChecked(page: AppPage, permission: string, origin: string, details: PermissionDetails): boolean;
  allWindowsClosed(): void;
}

export interface Platform {
  /** The entry page. */
  indexFile: string;
  version: string;
  /** False only for developers, who get developer tools. */
  isPackaged: boolean;
  resourcesDir: string;
  /** The application's own folder in the user's profile. */
  userDataDir: string;
  /** From now on, everything that happens is told to these. */
  connect(reactions: PlatformReactions): void;
  /**
   * Opens the entry page in a window of its own. Rejects, with a sentence for the user, when the window does not get there. The
   * page finds `globals` before its own scripts run, and nobody else does: addresses are seen by other programs.
   */
  openWindow(query: Record<string, string>, globals: Record<string, string>): Promise<void>;
  closeWindows(): Promise<void>;
  /** Hands an address to the system: the browser, the mail client, the telephone. */
  openExternal(url: string): void;
}
