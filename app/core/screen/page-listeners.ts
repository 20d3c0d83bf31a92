// Event listeners that exist as long as the page. They run before the listeners of a screen, which are added later.

import { replaceBrokenPicture } from "../look/avatar-pictures.ts";
import { dispatchUiAction, leaveFieldByEnter, pressRoleButton } from "./actions.ts";
import { handleNumpadHardwareKey } from "./numpad.ts";

document.addEventListener("keydown", pressRoleButton);
document.addEventListener("keydown", leaveFieldByEnter);
document.addEventListener("click", dispatchUiAction, true);
document.addEventListener("keydown", handleNumpadHardwareKey);
document.addEventListener("error", replaceBrokenPicture, true);
