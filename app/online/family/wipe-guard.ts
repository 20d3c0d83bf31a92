// Asks for the parents' PIN before this device's data is deleted. It is part of the first script, so that the protection holds
// from the page's first second.
import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";

export async function confirmerEffacementDonneesParental(): Promise<boolean> {
  if (!viewData().settings.parentPinHash) return true;
  const { _confirmerParentPin } = await import("./pin-question.ts");
  return _confirmerParentPin();
}

offer({ confirmerEffacementDonneesParental });
