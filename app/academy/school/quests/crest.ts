// The crest of a school, and the editor in which the master changes it.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { selectField } from "../../../core/screen/select-field.ts";
import { type GuildIdentity, identity, validIdentity } from "../../../rules/academy/school/guild-identity.ts";
import { AcademyGuildRules } from "../../../rules/academy/school/guild-rules.ts";
import type { SchoolView } from "../../../rules/academy/school/school-view.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { academyText } from "../../session/academy-text.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { academyGuildAction } from "../school-client.ts";
import { isSchoolBusy, schoolState } from "../school-state.ts";

/**
 * Draws a school's crest and lets the master choose another emblem and colour. A choice travels in
 * two steps: tryCrest copies the fields into identityDraft in the school state, and the editor
 * draws its preview from that draft the next time it is built. Saving sends the crest that was
 * shown, as part of the guild settings.
 */
const SHIELD = "M24 2 44 8v17c0 13-8 21-20 27C12 46 4 38 4 25V8Z";

/** `of`: a school, its settings or the draft of the editor. */
export function academyGuildCrest(of: unknown, small = false): Markup {
  // The lookups below assert that they find an entry. They rely on identity answering with ids
  // from the two lists, whatever it is given; an unknown id would throw when its name is read.
  const { emblem, color } = identity(of);
  const emblems = AcademyGuildRules.EMBLEMS.find(({ id }) => id === emblem)!;
  const colors = AcademyGuildRules.GUILD_COLORS.find(({ id }) => id === color)!;
  const label = runtimeUi("Emblème : {v0}, couleur : {v1}", {
    v0: academyText(emblems.name),
    v1: academyText(colors.name),
  });
  return html`<span class="school-crest ${small && "is-small"}" role="img" aria-label="${label}" data-emblem="${emblem}" data-color="${color}" style="--crest:${colors.color}"><svg viewBox="0 0 48 54" aria-hidden="true"><path d="${SHIELD}"/></svg>${renderUiIcon(emblems.icon as UiIconName)}</span>`;
}

/**
 * Returns false for anyone but the master, and when grand projects are not enabled.
 */
export function academyGuildIdentityMarkup(view: AcademyView, school: SchoolView): Markup | false {
  const { session, room, does } = view;
  const { features, identityDraft } = schoolState(session);
  if (features.grandProjectsBeta !== true || AcademyGuildRules.role(school, room.ownerId) !== "master") return false;
  const saved = identity(school);
  // A valid draft wins over the saved crest, so the preview and both selections show what the
  // player is trying. Without one, the editor starts from the saved crest.
  const shown = validIdentity(identityDraft) ? identityDraft : saved;
  const isOff = isSchoolBusy(session) && "disabled";
  // Builds one of the two selections. The part of its id must match the one that tryCrest looks
  // up.
  const choice = (part: keyof GuildIdentity, label: string, options: readonly { id: string; name: string }[]) =>
    selectField({
      id: `academyGuildCrest-${part}`,
      label,
      options: options.map(({ id, name }) => [id, academyText(name)]),
      value: shown[part],
      attributes: html`data-academy-crest="${part}" data-key="${saved[part]}" ${isOff}`,
    });
  // The button hands over the same crest as the preview, so the player saves what is on display
  // and the fields are not read again.
  return academyPanel(view, "guildIdentity", {
    icon: "palette",
    heading: runtimeUi("L’identité de votre école"),
    hint: runtimeUi("Un emblème et des couleurs à partager"),
    content: html`<div class="crest-editor"><figure>${academyGuildCrest(shown)}<figcaption><strong>${school.name}</strong><span>${runtimeUi("Aperçu de l’emblème")}</span></figcaption></figure>
<div class="crest-choices">${choice("emblem", runtimeUi("Emblème de guilde"), AcademyGuildRules.EMBLEMS)}${choice("color", runtimeUi("Couleur de guilde"), AcademyGuildRules.GUILD_COLORS)}
<button type="button" class="validate-btn" ${isOff} ${does((open) => academySaveGuildIdentity(open, shown))}>${runtimeUi("Enregistrer l’emblème de l’école")}</button></div></div>
<p class="academy-note">${runtimeUi("Le blason apparaît au comptoir, dans les visites et dans les fiches publiques de votre guilde.")}</p>`,
  });
}

/** Updates the preview from the editor's fields. Nothing is sent before saving. */
export function tryCrest(session: AcademySession): void {
  // A missing field gives an empty text, which is then judged by validIdentity with the rest.
  const chosen = (part: keyof GuildIdentity) =>
    document.querySelector<HTMLSelectElement>(`#academyGuildCrest-${part}`)?.value ?? "";
  const draft = { emblem: chosen("emblem"), color: chosen("color") };
  // While the school is busy, or if the pair is not valid, the earlier draft stays as it is.
  if (!isSchoolBusy(session) && validIdentity(draft)) schoolState(session).identityDraft = draft;
}

/** Sends name and settings unchanged, so that only the crest changes. */
async function academySaveGuildIdentity(session: AcademySession, chosen: GuildIdentity): Promise<boolean> {
  const { school, features } = schoolState(session);
  // The conditions are tested again at the click, because the school and its features may differ
  // from those the editor was drawn with.
  if (!school || features.grandProjectsBeta !== true || !validIdentity(chosen)) return false;
  const { emblem, color } = chosen;
  // The new crest comes after the spread, so it replaces the one in the current settings.
  // Description, visibility and recruitment come along because this operation is the same
  // "guild-settings" that the management form sends.
  const settings = { ...AcademyGuildRules.settings(school), identity: { emblem, color } };
  return academyGuildAction(session, "guild-settings", { name: school.name, ...settings });
}
