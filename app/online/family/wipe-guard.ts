// Nobody wipes this device past the parents' PIN, not even in the first second of the page.
import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";

export async function confirmerEffacementDonneesParental(): Promise<boolean> {
  if (!viewData().settings.parentPinHash) return true;
  const { _confirmerParentPin } = await import("./pin-question.ts");
  return _confirmerParentPin();
}

offer({ confirmerEffacementDonneesParental });
