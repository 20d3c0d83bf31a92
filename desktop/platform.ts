// The interface between the desktop process and the platform that shows its window. The other files in this folder use these
// types only, so that another platform could replace the browser.

export interface Frame {
  readonly url: string;
}

export interface AppPage {
  /** The address of the page in the window. */
  readonly url: string;
  /** A new object for every document, so that comparing two shows whether the page has changed. */
  readonly mainFrame: Frame | null;
  readonly isDestroyed: boolean;
  /** Whether the window is visible, not minimised, and has the focus. */
  readonly isActive: boolean;
  /** Runs a script in the page and returns its result. */
  runScript(script: string): Promise<unknown>;
  /** Shows a dialog. Resolves with the index of the chosen button, or with `cancel` when the dialog is dismissed. */
  ask(question: Question): Promise<number>;
}

interface Question {
  title: string;
  message: string;
  detail: string;
  buttons: readonly string[];
  /** The index of the button that has the focus first and is the answer when the dialog is dismissed. */
  cancel: number;
}

/** The sender of a message. `frame` is null when it no longer exists or is not the main frame. */
export interface Sender {
  readonly page: AppPage;
  readonly frame: Frame | null;
}

export interface PermissionDetails {
  isMainFrame: boolean;
  requestingUrl: string;
  /** The media type of a permission check. */
  mediaType?: string;
  /** The media types of a permission request. */
  mediaTypes?: readonly string[];
}

/** Called by the platform for events of a window. */
export interface PageReactions {
  navigationStarted(): void;
  loaded(): void;
  destroyed(): void;
  /** The page has asked for another window. None is opened. */
  windowRequested(url: string): void;
  /** The page starts a navigation. False cancels it. */
  navigationRequested(url: string): boolean;
}

export interface PlatformReactions {
  pageCreated(page: AppPage): PageReactions;
  /** Handles a message of the page and returns the answer. */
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
  /** The application's folder in the user's profile. */
  userDataDir: string;
  /** All later events are reported to these functions. */
  connect(reactions: PlatformReactions): void;
  /**
   * Opens the entry page in a new window. Rejects with an error text for the user if this is impossible. `globals` are set in
   * the page before its own scripts run. Secrets belong there, because other programs can see the query.
   */
  openWindow(query: Record<string, string>, globals: Record<string, string>): Promise<void>;
  closeWindows(): Promise<void>;
  /** Opens an address with the system's browser, mail program or telephone. */
  openExternal(url: string): void;
}
