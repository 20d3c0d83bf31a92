// The listeners that live as long as the page. Those of a screen come later, so they run after these.

import { replaceBrokenPicture } from "../look/avatar-pictures.ts";
import { dispatchUiAction, leaveFieldByEnter, pressRoleButton } from "./actions.ts";
import { handleNumpadHardwareKey } from "./numpad.ts";

document.addEventListener("keydown", pressRoleButton);
document.addEventListener("keydown", leaveFieldByEnter);
document.addEventListener("click", dispatchUiAction, true);
document.addEventListener("keydown", handleNumpadHardwareKey);
document.addEventListener("error", replaceBrokenPicture, true);
