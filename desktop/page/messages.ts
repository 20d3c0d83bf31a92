// What the process and its page say to each other. Pure types: one side runs in Node, the other in the browser.

/** Stands in the page only until the bridge has taken it away. */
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

/** An answer to the message `id`, or a question, which the page answers with a message "chosen". */
export type BridgeAnswer = { id: number; value: unknown } | { question: BridgeQuestion };
