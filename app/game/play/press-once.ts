import { uiActionAttrs } from "../../core/screen/actions.ts";
import type { Markup } from "../../core/screen/markup.ts";

/** For buttons that change the screen: the second half of a double click would press what stands there next. */
export const pressOnceAttrs = (action: () => unknown): Markup =>
  uiActionAttrs((event) => event.detail !== 2 && action());
