// The messages between the process and its page. This file contains types and names only, because one side runs in Node and the
// other in the browser.

/** The name of the function that sends messages. The bridge removes it from the page at once. */
export const BINDING = "tfxSend";
export const ANSWER_EVENT = "tfx:shell";

export interface BridgeMessage {
  id: number;
  name: string;
  data?: unknown;
}

export interface BridgeQuestion {
  title: string;
  message: string;
  detail: string;
  buttons: readonly string[];
  cancel: number;
}

/** The answer to the message `id`, or a question to the player, which the page answers with a message "chosen". */
export type BridgeAnswer = { id: number; value: unknown } | { question: BridgeQuestion };
