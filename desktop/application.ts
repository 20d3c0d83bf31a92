// The desktop application: starts the room server and the window, and decides what the page may request.
import { randomBytes } from "node:crypto";
import { createRoomServer } from "../app/server/room-server.ts";
import { createAppMediaPolicy, requestConsent } from "./media-policy.ts";
import { getMusicTrackList, type MusicFolders, syncCustomMusicTracks } from "./music-folders.ts";
import { createNetworkPermissionGate, readAppNetworkPermission } from "./network-permission.ts";
import { isExternalAddress, mayNavigate } from "./outside-links.ts";
import type { AppPage, PageReactions, Platform, Sender } from "./platform.ts";
import { createRoomServerManager, type RoomServerManager } from "./room-server-manager.ts";
import { isTrustedAppSender } from "./trust.ts";
import { createUpdates } from "./updates.ts";

const UPDATE_DELAY_MS = 5000;

interface Application {
  /** Rejects when no window can be opened. The room server keeps running, so that the game can be opened in any browser. */
  start(): Promise<void>;
  quit(): Promise<void>;
  rooms: RoomServerManager;
}

export function createApplication(platform: Platform, music: MusicFolders, ended: () => void): Application {
  const { indexFile } = platform;
  // The open pages, in the order they were created. Media requests and changed network preferences
  // are checked against this set.
  const pages = new Set<AppPage>();
  const gate = createNetworkPermissionGate((page) => readAppNetworkPermission(page, indexFile));
  const media = createAppMediaPolicy({
    indexFile,
    isAppContents: (page) => pages.has(page),
    isActive: (page) => page.isActive,
    requestConsent,
  });
  // One key for each run, 48 hexadecimal characters. The room server manager and the window's page
  // receive the same value.
  const windowKey = randomBytes(24).toString("hex");
  const rooms = createRoomServerManager({ createRoomServer, windowKey });
  const updates = createUpdates(platform, pages, gate);

  function pageCreated(page: AppPage): PageReactions {
    pages.add(page);
    // Taken once for each page, so a reload injects the same list again.
    const tracks = getMusicTrackList(music);
    const forget = () => {
      media.clear(page);
      gate.invalidate();
    };
    return {
      navigationStarted: forget,
      destroyed() {
        pages.delete(page);
        forget();
      },
      loaded() {
        void updates.refreshDesktopUpdatePermission(page);
        // The variable is set before the event, so a listener finds the list as soon as it is
        // called.
        const inject = `__BGM_TRACKS__ = ${JSON.stringify(tracks)}; dispatchEvent(new Event("bgm-tracks-ready"));`;
        // The page can be left or closed while the script runs, and that must not become an
        // unhandled rejection.
        page.runScript(inject).catch(() => {});
      },
      windowRequested: openOutside,
      // A refused address goes to `openOutside`, which passes on only external ones. An address
      // that fails both checks opens nowhere.
      navigationRequested(url) {
        if (mayNavigate(url, page.url)) return true;
        openOutside(url);
        return false;
      },
    };
  }

  function openOutside(url: string): void {
    if (isExternalAddress(url)) platform.openExternal(url);
  }

  async function messageReceived(name: string, sender: Sender): Promise<unknown> {
    switch (name) {
      case "tfx:install-update-now":
        return updates.installUpdateNow(sender);
      case "tfx:trigger-system-agent":
        return updates.triggerSystemAgent(sender);
      case "tfx:network-preferences-changed":
        // A message from an unknown page, or from a sender that fails the check, changes nothing
        // and is answered with undefined.
        if (!pages.has(sender.page) || !isTrustedAppSender(sender, indexFile)) return;
        gate.invalidate();
        await updates.refreshDesktopUpdatePermission(sender.page);
    }
    return;
  }

  async function createWindow(roomServerStatus: "ready" | "unavailable"): Promise<void> {
    // Must come before the window opens, because `pageCreated` reads the list of tracks.
    syncCustomMusicTracks(music);
    const query = { appVersion: platform.version, roomServerStatus };
    await platform.openWindow(query, { __ROOM_SERVER_KEY__: windowKey });
  }

  let quitting: Promise<void> | undefined;

  /**
   * A signal closes the window, and closing the window calls `quit` again. Both calls share one promise, which ends the process
   * after everything was written.
   */
  function quit(): Promise<void> {
    // The order matters: the windows close first, then the room server stops, and `ended` comes
    // last.
    quitting ??= platform.closeWindows().then(rooms.stop).then(ended);
    return quitting;
  }

  return {
    rooms,
    quit,
    async start() {
      // The reactions must be connected before `createWindow`, because opening a window already
      // calls `pageCreated`.
      platform.connect({
        pageCreated,
        messageReceived,
        permissionRequested: media.request,
        permissionChecked: media.check,
        allWindowsClosed: quit,
      });
      // The server is tried first because its state is part of the window's address. If it does
      // not start, the window still opens, with "unavailable".
      await createWindow((await rooms.start()) ? "ready" : "unavailable");
      setTimeout(() => {
        updates.delayElapsed();
        // The oldest page still open, or undefined if the windows were closed during the delay.
        const [page] = pages;
        if (page) void updates.refreshDesktopUpdatePermission(page);
      }, UPDATE_DELAY_MS).unref();
    },
  };
}
