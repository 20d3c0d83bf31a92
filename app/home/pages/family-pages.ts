// The parent's pages. Their content is loaded from the maker's server after the page was drawn.

import { renderEmpty } from "../../core/empty.ts";
import { formatDay } from "../../core/language/format-date.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { bringAreas } from "../../core/later.ts";
import type { NavSection } from "../../core/neighbours.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import type { FollowedPupil } from "../../rules/replies/class-replies.ts";
import {
  getHubProfile,
  type HubAction,
  hubButton,
  hubCard,
  hubPrepareMenu,
  hubSetMode,
  leadsTo,
  opens,
} from "./hub-kit.ts";

type FamilyPageKind = "children" | "homeworks" | "assignment";

const PAGES: Readonly<Record<FamilyPageKind, { title: string; navSection: NavSection }>> = {
  children: { title: "Le suivi de votre famille", navSection: "family-progress" },
  homeworks: { title: "Les devoirs de la famille", navSection: "homeworks" },
  assignment: { title: "Proposer un devoir", navSection: "homeworks" },
};

/**
 * Draws the frame with a loading message at once, then lets hydrateHubFamily replace that message.
 * The three kinds share this frame and differ in title, navigation section and what is loaded into
 * it.
 */
export function menuHubFamilyPage(kind: FamilyPageKind): void {
  if (getHubProfile() !== "parent") return void page.menuChoixRole?.();
  const { title, navSection } = PAGES[kind];
  hubPrepareMenu();
  hubSetMode("solo");
  renderScreen({
    title: runtimeUi(title),
    subtitle: runtimeUi("Retrouvez vos enfants associés."),
    heroBadge: runtimeUi("Espace parent"),
    navSection,
    backAction: () => page.menuChoixRole?.(),
    content: html`<div id="hubFamilyPage"><p role="status">${runtimeUi("Chargement de votre famille…")}</p></div>`,
  });
  // Must follow renderScreen, because the slot has to be in the document when loading starts. The
  // promise can be left unawaited, as its errors end up as a message in the slot.
  void hydrateHubFamily("hubFamilyPage", kind);
}

/** The pages are only linked where a family can be created. */
export const familyPage = (menu: () => void): HubAction => leadsTo(menu, "menuFamille");

export const menuHubFamilyProgress = (): void => menuHubFamilyPage("children");
export const menuHubFamilyHomeworks = (): void => menuHubFamilyPage("homeworks");
export const menuHubFamilyAssignment = (): void => menuHubFamilyPage("assignment");

/**
 * Callers pass the French texts untranslated; both are translated here. The button to the family
 * page comes with each of these messages, so the parent has a way on from an empty list as well as
 * from an error.
 */
const hubFamilyEmpty = (message: string, note = ""): Markup =>
  renderEmpty(
    "group",
    html`<p role="status">${runtimeUi(message)}</p>`,
    note && runtimeUi(note),
    hubButton(runtimeUi("Ouvrir ma famille"), opens("menuFamille")),
  );

/** Explains why a younger child cannot be found here, and what the parents can do instead. */
const FROM_FIFTEEN =
  "Un enfant peut rejoindre la famille à partir de 15 ans. Avant, suivez ses progrès sur son appareil : Paramètres, puis « Mode Parent ».";

/** Loads a part of the page from the server. Never rejects: errors are shown in its place. */
export async function hydrateHubFamily(slotId: string, kind: FamilyPageKind): Promise<void> {
  // The element is looked up once and kept. If the page is opened again, the new drawing has its
  // own element and its own load, and an answer meant for the old one is dropped.
  const slot = document.getElementById(slotId);
  // Tested before the request and again after it, because the parent may have left the page or
  // changed the profile in the meantime.
  const isWanted = () => slot?.isConnected && getHubProfile() === "parent";
  if (!slot || !isWanted()) return;
  // Offline, the function ends here with an explanation, before any area is loaded or any request
  // is made.
  if (isOfflineMode())
    return redraw(
      slot,
      hubFamilyEmpty(
        "Le suivi des enfants associés nécessite une connexion. Le contrôle parental de cet appareil reste disponible.",
        FROM_FIFTEEN,
      ),
    );
  // The account is read inside the function, not before it, so a repeated call uses what is stored
  // at that moment, for example a renewed token.
  const ask = async () => {
    const { playerId, accountToken } = loadData().profile;
    if (!page.RoomClient) throw new Error("Client indisponible");
    return page.RoomClient.fetchMyFamily(ONLINE_SERVER_URL, playerId, accountToken || "");
  };
  try {
    await bringAreas();
    const { family } = await (page.withReauthRetry?.(ask) ?? ask());
    if (!isWanted()) return;
    // No family and a family without children are different cases: this one invites the parent to
    // create or join a family, while childCards invites them to add a child.
    if (!family)
      redraw(slot, hubFamilyEmpty("Créez ou rejoignez votre famille pour y associer vos enfants.", FROM_FIFTEEN));
    else if (kind === "homeworks") page.voirDevoirsFamille?.(family.id);
    else redraw(slot, childCards(family.id, family.students ?? [], kind));
  } catch {
    // Reached by a missing client, a failed request or an error while drawing. If the page is no
    // longer wanted, the error is dropped silently.
    if (isWanted())
      redraw(
        slot,
        hubFamilyEmpty("Impossible de charger la famille pour le moment. Réessayez depuis votre espace famille."),
      );
  }
}

function childCards(familyId: string, children: readonly FollowedPupil[], kind: FamilyPageKind): Markup {
  const assigns = kind === "assignment";
  if (!children.length)
    return hubFamilyEmpty(
      assigns
        ? "Associez un enfant à votre famille pour lui proposer un devoir."
        : "Aucun enfant associé pour le moment. Ajoutez un enfant depuis votre famille.",
      FROM_FIFTEEN,
    );
  const data = loadData();
  const cards = children.map((child) => {
    const { playerId, schoolLevel } = child;
    // The replacement name also goes to the homework form, so card and form call the child the
    // same.
    const name = child.playerName || runtimeUi("Enfant");
    return assigns
      ? hubCard(
          name,
          runtimeUi("Préparer un devoir pour cet enfant."),
          () => page.donnerDevoirEnfantFamilleParId?.(familyId, playerId, name, schoolLevel),
          "ui/donner-un-devoir",
          { accent: 5, data },
        )
      : hubCard(name, progressOf(child), () => page.menuDetailEnfantFamille?.(playerId), "roles/joueur-en-classe", {
          accent: 2,
          data,
        });
  });
  return html`<div class="card-list">${cards}</div>`;
}

/**
 * Unreadable numbers fall back to level 1 and 0 XP: level "3" without xp gives "Niveau de joueur 3
 * · 0 XP". The date is a separate text, so that it can be left out for a child who has no last
 * game.
 */
const progressOf = ({ level, xp, lastPlayedDate }: FollowedPupil): string =>
  runtimeUi("Niveau de joueur {level} · {xp} XP", { level: Number(level) || 1, xp: Number(xp) || 0 }) +
  (lastPlayedDate ? runtimeUi(" · Dernière partie : {date}", { date: formatDay(lastPlayedDate) }) : "");
