import { sentences } from "../language/joined-texts.ts";
import { runtimeUi } from "../language/runtime-texts.ts";
import { appProfileAge, type PolicyData } from "../record/profile-age.ts";
import { viewData } from "../record/storage.ts";

/** Explains why the player counts as a minor: a stored age does not change with birthdays. */
export function ageNote(data: PolicyData = viewData()): string {
  const age = appProfileAge(data);
  return age === null
    ? runtimeUi("Ton profil ne dit pas ton âge. Dès que tu as 15 ans, ajoute-le.")
    : runtimeUi("Ton profil dit que tu as {age} ans. Si ce n’est plus vrai, corrige-le.", { age: Math.floor(age) });
}

export const accountAgeNote = (): string =>
  sentences(runtimeUi("Les comptes en ligne s’ouvrent à partir de 15 ans."), ageNote());
