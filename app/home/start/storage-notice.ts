// A warning on the first screen if the stored record could not be read, or if this browser will not keep the new one.

import type { UiLanguage } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { isStorageForgetful } from "../../core/record/memory-storage.ts";
import { consumeStorageWarning, recordSetAside, saveData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { downloadTextFile } from "../../core/sharing/sharing.ts";

/** Shown in the browser's language, because the player has not chosen one yet. */
export function storageNotice(language: UiLanguage): Markup {
  const say = (text: string, values = {}) => runtimeUi(text, values, language);
  const notice = (text: string, button: Markup = NOTHING) =>
    html`<div class="notice is-warning" lang="${language}" role="status"><div><p>${text}</p>${button}</div></div>`;
  const button = (label: string, action: () => unknown) =>
    html`<button type="button" class="mini-action-btn" ${uiActionAttrs(action)}>${label}</button>`;

  if (isStorageForgetful())
    return notice(
      say("Ce navigateur ne garde rien : tu peux jouer, mais ta progression s’effacera quand tu fermeras la page."),
    );
  const aside = recordSetAside();
  if (!aside) return NOTHING;
  // Removes the same warning for the home screen.
  consumeStorageWarning();
  const { text, record } = aside;
  if (record)
    return notice(
      say("La partie commencée par {name} est encore sur cet appareil.", { name: record.profile.studentName }),
      button(say("Reprendre cette partie"), () => saveData(record) && location.reload()),
    );
  return notice(
    say(
      "Une partie est gardée sur cet appareil, mais elle ne s’ouvre plus. Rien n’est effacé. Si tu as un code de récupération, choisis plus loin « Récupérer mon compte ».",
    ),
    button(say("Enregistrer une copie"), () => downloadTextFile("tallyfox-copie.txt", text)),
  );
}
