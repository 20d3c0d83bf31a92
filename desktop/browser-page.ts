// Controls one window of the browser over the debugging pipe, as a page of the application.
import type { Debugger, Params } from "./devtools-pipe.ts";
import { ANSWER_EVENT, BINDING, type BridgeAnswer, type BridgeMessage } from "./page/messages.ts";
import type { AppPage, Frame, PlatformReactions } from "./platform.ts";
import type { WindowGate } from "./window-gate.ts";

export interface BrowserPage {
  /** Adds the bridge to the page, then opens it. Rejects when the browser refuses, for example because of a school's policy. */
  open(scripts: readonly string[]): Promise<void>;
  onEvent(method: string, params: Params): void;
  destroyed(): void;
  windowRequested(url: string): void;
}

interface PageTarget {
  /** The id of the window, which is also the id of its main frame. */
  targetId: string;
  sessionId: string;
  entryUrl: string;
  version: string;
  gate: WindowGate;
}

/**
 * Announces the page to the application at once, then translates between the two sides: `onEvent`
 * turns browser events into reactions, and `tell` carries answers and questions back to the page.
 */
export function leadPage(browser: Debugger, target: PageTarget, platform: PlatformReactions): BrowserPage {
  const { targetId, sessionId, entryUrl, version, gate } = target;
  // With the session id, a command reaches this page. Calls to `browser.send` without it, such as
  // those for permissions and window bounds, address the browser itself.
  const send = (method: string, params?: Params) => browser.send(method, params, sessionId);
  let url = entryUrl;
  let mainFrame: Frame | null = null;
  // The script context of the main frame, replaced whenever a new document creates one. It shows
  // whether a message comes from the main frame.
  let mainContext = 0;
  let isDestroyed = false;
  let isActive = false;
  // Settles the latest question. It stays set after the answer, which does no harm, because a
  // promise settles only once.
  let choose: ((button: number) => void) | undefined;

  const page: AppPage = {
    get url() {
      return url;
    },
    get mainFrame() {
      return mainFrame;
    },
    get isDestroyed() {
      return isDestroyed;
    },
    get isActive() {
      return isActive;
    },
    async runScript(expression) {
      const { result, exceptionDetails } = await send("Runtime.evaluate", {
        expression,
        awaitPromise: true,
        returnByValue: true,
      });
      if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
      return result.value;
    },
    async ask(question) {
      // Settles the previous question with the cancel number of the new one. Otherwise its caller
      // would wait forever once `choose` is replaced.
      choose?.(question.cancel);
      const chosen = new Promise<number>((resolve) => {
        choose = resolve;
      });
      // The promise has already set `choose` by now, so even an immediate answer finds it.
      await tell({ question });
      return chosen;
    },
  };
  // `tell` is defined only below, so `pageCreated` must not call `ask` before it returns.
  const reactions = platform.pageCreated(page);

  const tell = (answer: BridgeAnswer) =>
    page.runScript(`void dispatchEvent(new CustomEvent("${ANSWER_EVENT}", { detail: ${JSON.stringify(answer)} }))`);

  /** The browser shows no permission dialog of its own: it allows what has been granted here and refuses everything else. */
  function applyGrants(): Promise<unknown> {
    const holds = (mediaType: string) =>
      platform.permissionChecked(page, "media", url, { isMainFrame: true, requestingUrl: url, mediaType });
    gate.pageHears(holds("audio"));
    // The whole list is sent each time, so a permission that no longer holds is withdrawn by its
    // absence. With sound allowed and video refused, the list is "clipboardSanitizedWrite" and
    // "audioCapture".
    const permissions = [
      "clipboardSanitizedWrite",
      ...(holds("audio") ? ["audioCapture"] : []),
      ...(holds("video") ? ["videoCapture"] : []),
    ];
    return browser.send("Browser.grantPermissions", { permissions });
  }

  function askPermission(frame: Frame | null, mediaTypes: readonly string[]): Promise<boolean> {
    // A message from outside the main frame's context has no frame here, so it is passed on with
    // `isMainFrame` false and an empty address.
    const details = { isMainFrame: frame !== null, requestingUrl: frame?.url ?? "", mediaTypes };
    return new Promise((resolve) => platform.permissionRequested(page, "media", resolve, details));
  }

  async function answerMessage({ id, name, data }: BridgeMessage, frame: Frame | null): Promise<void> {
    let value: unknown;
    if (name === "activity") isActive = data === true;
    else if (name === "open") reactions.windowRequested(String(data));
    else if (name === "chosen") choose?.(Number(data));
    else if (name === "permission") {
      value = await askPermission(frame, data as string[]);
      // The browser must know the new grants before the page hears the answer, because the page
      // may use the microphone or camera straight away.
      await applyGrants();
    } else value = await platform.messageReceived(name, { page, frame });
    await tell({ id, value });
  }

  function navigationStarted(): void {
    // Leaving the page answers an open question with -1, which is no button's index, so that `ask`
    // does not wait for a dialog that is gone.
    choose?.(-1);
    reactions.navigationStarted();
    // Comes after `navigationStarted`, in which the application clears its media decisions for
    // this page. In the other order, the browser would be given the old grants again.
    void applyGrants().catch(() => {});
  }

  function onEvent(method: string, params: Params): void {
    switch (method) {
      case "Page.frameStartedLoading":
        if (params.frameId === targetId) navigationStarted();
        break;
      case "Page.navigatedWithinDocument":
        if (params.frameId !== targetId) break;
        // The address changes before `navigationStarted`, because the permission checks there use
        // it.
        url = params.url;
        mainFrame = { url };
        navigationStarted();
        break;
      case "Page.frameNavigated":
        if (params.frame.id !== targetId) break;
        url = params.frame.url;
        mainFrame = { url };
        break;
      case "Page.loadEventFired":
        reactions.loaded();
        break;
      case "Runtime.executionContextCreated": {
        const { id, auxData } = params.context;
        // Embedded frames and isolated worlds create contexts too. Only the default one of the
        // main frame counts.
        if (auxData.isDefault && auxData.frameId === targetId) mainContext = id;
        break;
      }
      case "Runtime.bindingCalled":
        // If the page has been left meanwhile, the answer cannot be delivered.
        answerMessage(JSON.parse(params.payload), params.executionContextId === mainContext ? mainFrame : null).catch(
          () => {},
        );
        break;
      case "Fetch.requestPaused": {
        // Each paused request needs an answer, or it would hang. Requests other than documents are
        // reported to the gate and continue. A document asks `navigationRequested`, which may open
        // the address outside; if it returns false, the request fails with "Aborted".
        const { requestId, request, resourceType } = params;
        const isNavigation = resourceType === "Document";
        if (!isNavigation) gate.pageAsks(request.url);
        const goesOn = !isNavigation || reactions.navigationRequested(request.url);
        const answer = goesOn ? "Fetch.continueRequest" : "Fetch.failRequest";
        send(answer, { requestId, ...(!goesOn && { errorReason: "Aborted" }) }).catch(() => {});
      }
    }
  }

  return {
    onEvent,
    windowRequested: reactions.windowRequested,
    async open(scripts) {
      // Until the page opens, the title bar would show the waiting address.
      send("Runtime.evaluate", { expression: `document.title = "Tallyfox"` }).catch(() => {});
      const { windowId } = await browser.send("Browser.getWindowForTarget", { targetId });
      await browser.send("Browser.setWindowBounds", { windowId, bounds: { windowState: "maximized" } });
      const { userAgent } = await browser.send("Browser.getVersion");
      // Everything here must be in place before the navigation, since the bridge scripts only run
      // in documents created after they were added. If one command fails, `open` rejects and the
      // page is not opened.
      await Promise.all([
        send("Page.enable"),
        send("Runtime.enable"),
        send("Runtime.addBinding", { name: BINDING }),
        ...scripts.map((source) => send("Page.addScriptToEvaluateOnNewDocument", { source })),
        send("Fetch.enable", { patterns: [{ urlPattern: "http*" }] }),
        // The server uses this name in the player's list of devices.
        send("Emulation.setUserAgentOverride", { userAgent: `${userAgent} Tallyfox/${version}` }),
        applyGrants(),
      ]);
      // The browser can answer this command normally although the page failed to load. The failure
      // is then only in `errorText`.
      const { errorText } = await send("Page.navigate", { url: entryUrl });
      if (errorText) throw new Error(errorText);
    },
    destroyed() {
      isDestroyed = true;
      choose?.(-1);
      reactions.destroyed();
    },
  };
}
