// Lists of avatars or wallpapers, of which one is selected. Keyboard and screen reader treat each list as a group of radio
// buttons: one tab stop, and arrow keys to select.

import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

type LookKind = "avatar" | "wallpaper";

export interface Look {
  id: string;
  picture: Markup;
  label: string;
  description: string;
  /** Shown below the description. */
  state?: Markup;
  locked: boolean;
}

/** A locked look is disabled, unless `canChoose` accepts it. */
export function renderLooks(
  kind: LookKind,
  looks: readonly Look[],
  chosenId: string,
  choose: (id: string) => unknown,
  canChoose = ({ locked }: Look): boolean => !locked,
): Markup {
  const open = looks.filter(canChoose);
  const reached = (open.find(({ id }) => id === chosenId) ?? open[0])?.id;
  return html`${looks.map((look) => {
    const { id, picture, label, description, state, locked } = look;
    return html`<button type="button" class="look ${locked && "is-locked"}" role="radio" aria-checked="${String(id === chosenId)}" tabindex="${id === reached ? 0 : -1}" data-look="${kind}" data-look-id="${id}" ${!canChoose(look) && "disabled"} ${uiActionAttrs(() => choose(id))}><span class="look-picture">${picture}${locked && renderUiIcon("lock")}</span> <strong>${label}</strong> <small>${description}</small> ${state}</button>`;
  })}`;
}

const looksOf = (kind: LookKind) => [...document.querySelectorAll<HTMLElement>(`[data-look="${kind}"]`)];

/** Marks one look as selected, in every list of its kind. */
export function markLook(kind: LookKind, chosenId: string): void {
  const looks = looksOf(kind);
  const isListed = looks.some(({ dataset }) => dataset["lookId"] === chosenId);
  for (const look of looks) {
    const isChosen = look.dataset["lookId"] === chosenId;
    look.setAttribute("aria-checked", String(isChosen));
    if (isListed) look.tabIndex = isChosen ? 0 : -1;
  }
}

/** Call it after the lists were drawn. */
export function connectLooks(): void {
  for (const list of document.querySelectorAll<HTMLElement>(".looks")) list.addEventListener("keydown", chooseByArrow);
}

function chooseByArrow(event: KeyboardEvent): void {
  const step = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }[event.key];
  if (!step) return;
  event.preventDefault();
  const looks = [...(event.currentTarget as HTMLElement).querySelectorAll<HTMLElement>(".look:not(:disabled)")];
  const next = looks.at((looks.indexOf(event.target as HTMLElement) + step) % looks.length);
  next?.focus();
  next?.click();
}
