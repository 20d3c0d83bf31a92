import { t } from "../../core/language/legacy-text.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { menuParametres } from "../settings/settings.ts";
import { _confirmerParentPin } from "./pin-question.ts";

/** The time limit is removed with the PIN. The online block stays: only a parent can lift it, also without a PIN. */
export async function _supprimerParentPin(): Promise<void> {
  if (!(await _confirmerParentPin(t("parent_delete_pin_confirm")))) return;
  saveSettings({ parentPinHash: "", parentTimeLimit: 0 });
  menuParametres({ notice: t("parent_delete_pin_notice") });
}
