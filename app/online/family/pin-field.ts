// The field for the four hidden digits, and the line for errors below it. The field has no placeholder, because dots would look
// like typed digits.

import { renderUiStatus } from "../../core/look/icons.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

export const pinField = (id: string, label: string, errorId: string): Markup =>
  html`<div class="field"><label for="${id}">${label}</label>
<input class="form-input pin-input" id="${id}" type="password" inputmode="numeric" pattern="[0-9]{4}" maxlength="4" autocomplete="off" aria-describedby="${errorId}"></div>`;

export const pinError = (id: string): Markup => html`<p class="pin-error" id="${id}" role="alert"></p>`;

export const typedPin = (id: string): string => document.querySelector<HTMLInputElement>(`#${id}`)?.value ?? "";

/** Does nothing when another screen is shown. */
export function showPinError(errorId: string, message: string, fieldId: string): void {
  const line = document.getElementById(errorId);
  if (!line) return;
  redraw(line, html`${renderUiStatus(`⚠️ ${message}`)}`);
  const field = document.querySelector<HTMLInputElement>(`#${fieldId}`);
  field?.setAttribute("aria-invalid", "true");
  field?.select();
  field?.focus();
}

/**
 * The action of a button below a PIN field. While a PIN is checked, further presses are ignored and the old error is hidden.
 */
export const triesPin =
  (attempt: () => unknown) =>
  async (event: MouseEvent): Promise<void> => {
    event.preventDefault();
    const button = (event.target as Element).closest("button");
    const form = button?.closest("form");
    form?.querySelector(".pin-error")?.replaceChildren();
    if (button) button.disabled = true;
    try {
      await attempt();
    } finally {
      if (button) button.disabled = false;
    }
  };
