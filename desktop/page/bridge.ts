// Runs in the application's page before the page's own scripts. The page can only reach this process through `tfxAPI`.
import { ANSWER_EVENT, BINDING, type BridgeAnswer, type BridgeMessage } from "./messages.ts";
import { showQuestion } from "./question.ts";

const page = globalThis as unknown as Record<string, unknown>;

/**
 * Keeps the only reference to the binding and gives `send` to the three helpers below. An answer
 * can only resolve a promise, so a caller waits for as long as none comes.
 */
function connect(): void {
  const post = page[BINDING] as (message: string) => void;
  delete page[BINDING];
  const waiting = new Map<number, (value: unknown) => void>();
  let lastId = 0;

  const send = (name: string, data?: unknown) =>
    new Promise<unknown>((resolve) => {
      // Ids count up from 1. The entry must be in `waiting` before the message leaves, or its
      // answer would find no receiver.
      const message: BridgeMessage = { id: ++lastId, name, data };
      waiting.set(message.id, resolve);
      post(JSON.stringify(message));
    });

  addEventListener(ANSWER_EVENT, (event) => {
    const answer = (event as CustomEvent<BridgeAnswer>).detail;
    // A question has no id of its own. The choice travels back as a new message with the next
    // number.
    if ("question" in answer) return showQuestion(answer.question, (chosen) => send("chosen", chosen));
    waiting.get(answer.id)?.(answer.value);
    waiting.delete(answer.id);
  });

  page["tfxAPI"] = Object.freeze({
    installUpdateNow: () => send("tfx:install-update-now"),
    triggerSystemAgent: () => send("tfx:trigger-system-agent"),
  });

  const preferencesChanged = () => send("tfx:network-preferences-changed");
  addEventListener("tfx:settings-changed", preferencesChanged);
  // Browsers send `storage` only to the other documents of an origin, so changes made here need
  // the event above. The key is null when the whole storage was cleared.
  addEventListener("storage", ({ key }) => {
    if (key === "tallyfox_data" || key === null) void preferencesChanged();
  });

  tellActivity(send);
  askBeforeCapture(send);
  openOutside(send);
}

type Send = (name: string, data?: unknown) => Promise<unknown>;

function tellActivity(send: Send): void {
  const tell = () => send("activity", document.visibilityState === "visible" && document.hasFocus());
  for (const name of ["focus", "blur", "DOMContentLoaded"]) addEventListener(name, tell);
  document.addEventListener("visibilitychange", tell);
}

/** Asks the process for permission first. Without it, the browser refuses the request by itself. */
function askBeforeCapture(send: Send): void {
  // Browsers leave `mediaDevices` out in insecure contexts.
  const { mediaDevices } = navigator;
  if (!mediaDevices) return;
  const capture = mediaDevices.getUserMedia.bind(mediaDevices);
  mediaDevices.getUserMedia = async (constraints) => {
    const kinds = [constraints?.audio && "audio", constraints?.video && "video"].filter(Boolean);
    await send("permission", kinds);
    return capture(constraints);
  };
}

/** A second window would be a normal browser window, so these links are opened by the system instead. */
function openOutside(send: Send): void {
  window.open = (address) => {
    if (address) void send("open", new URL(address, location.href).href);
    return null;
  };
  const onClick = (event: MouseEvent) => {
    const link = event.composedPath().find((node) => node instanceof HTMLAnchorElement);
    // Button 2 and above, such as the right button, is ignored, and so are clicks that the page
    // has already handled.
    if (!link?.href || link.hasAttribute("download") || event.defaultPrevented || event.button > 1) return;
    const isElsewhere = event.button === 1 || event.ctrlKey || event.metaKey || event.shiftKey;
    // A plain click on `#/home` stays in the page; the same click with Control held goes to the
    // system.
    if (!isElsewhere && (!link.target || link.target === "_self") && !/^(https?|mailto|tel):/.test(link.protocol))
      return;
    event.preventDefault();
    void send("open", link.href);
  };
  addEventListener("click", onClick);
  // Middle clicks arrive as `auxclick`, not as `click`.
  addEventListener("auxclick", onClick);
}

// Embedded frames do not connect and get no `tfxAPI`.
if (window === top) connect();
