// Announces exercises to screen readers: first the result of the last answer, then the next task, each once.

import { sentences } from "../../core/language/joined-texts.ts";
import { spokenMaths } from "../../core/language/spoken-maths.ts";
import { uiLabelText } from "../../core/look/icons.ts";
import { announce } from "../../core/screen/announcer.ts";
import { isMarkup, type Markup } from "../../core/screen/markup.ts";

type Part = Markup | string | false | undefined;

export function sayAloud(...parts: readonly Part[]): void {
  const said = parts.map((part) => (isMarkup(part) ? textOf(part) : uiLabelText(part || ""))).filter(Boolean);
  if (said.length) announce(spokenMaths(sentences(...said)));
}

/** The text of a markup, without its pictures. */
export function textOf({ markup }: Markup): string {
  const template = document.createElement("template");
  template.innerHTML = markup.replace(/<br/g, " $&");
  return uiLabelText(template.content.textContent).replace(/\s+/g, " ").trim();
}

const tasks = new WeakMap<Element, string>();

/** For a screen that is redrawn after each step. The task is only announced when it has changed or the screen is new. */
export function sayStep(screen: Element, said: Part, task: string): void {
  const isNew = task !== "" && task !== tasks.get(screen);
  if (isNew) tasks.set(screen, task);
  sayAloud(said, isNew && task);
}
