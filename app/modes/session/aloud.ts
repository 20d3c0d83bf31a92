// How exercises speak to whoever does not see them: first what came of the last answer, then the next task, each once.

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

/** What a markup says, without its pictures. */
export function textOf({ markup }: Markup): string {
  const template = document.createElement("template");
  template.innerHTML = markup.replace(/<br/g, " $&");
  return uiLabelText(template.content.textContent).replace(/\s+/g, " ").trim();
}

const tasks = new WeakMap<Element, string>();

/** For a screen that is drawn again after each step: a task is said when it is another one, or the screen is new. */
export function sayStep(screen: Element, said: Part, task: string): void {
  const isNew = task !== "" && task !== tasks.get(screen);
  if (isNew) tasks.set(screen, task);
  sayAloud(said, isNew && task);
}
