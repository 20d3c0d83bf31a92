// The page "Ma classe": the pupil's tasks for the class, and the field to join a session.

import { renderEmpty } from "../../core/empty.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { whenComplete } from "../../core/later.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { choisirRoleDemarrage } from "../start/role-start.ts";
import { connectHubFooter, hubCommonFooter } from "./hub-footer.ts";
import { getHubProfile, type HubAction, hubButton, hubCard, hubSetMode, leadsTo, renderHubCatalog } from "./hub-kit.ts";

/**
 * Cards take precedence; the explanation is built only when their markup is empty or the card
 * renderer is not available yet. The list is drawn twice: first with isAsked false, while homework
 * may still be on its way, then with true once the check has ended.
 */
function homeworkList(isAsked = false): Markup {
  const cards = page.renderHomeworkCards?.();
  const whyNone = () => {
    // This case comes first, so a profile without the online server reads why nothing arrives, and
    // is not told to check its connection or offered a useless retry.
    if (isOfflineMode())
      return renderEmpty(
        "book",
        runtimeUi("Les devoirs arrivent par le serveur en ligne, que ce profil n’utilise pas."),
      );
    if (page.knowsHomework?.()) return renderEmpty("book", runtimeUi("Aucun devoir à faire pour le moment."));
    const lost = runtimeUi("Les devoirs n’ont pas pu être chargés. Vérifiez votre connexion.");
    // On the first drawing this is false, so a failure is not announced before the server was
    // asked. The retry button reopens the whole page, which starts a new check.
    return isAsked && renderEmpty("book", lost, hubButton(runtimeUi("Réessayer"), menuHubClassroom));
  };
  return html`${cards}${!cards?.markup && whyNone()}${page.renderDemandeExerciceCard?.()}`;
}

/** A child who chose to play offline at the first start can still join lessons. */
export function joinClassNetwork(): void {
  // Both settings are stored together and before the role starts: the device leaves offline mode
  // but stays limited to the class network, as the card promises.
  saveSettings({ offlineMode: false, lanOnlyMode: true });
  choisirRoleDemarrage("classroom");
}

export const classroomPage = (): HubAction => leadsTo(menuHubClassroom, "menuAccueilClasse", "renderHomeworkCards");

export function menuHubClassroom(): void {
  if (getHubProfile() !== "student") return void page.menuChoixRole?.();
  // Ends the mode of a lesson, in which homework can neither be loaded nor sent.
  hubSetMode("solo");
  const data = loadData();
  // The stored setting decides here, because it is the one that joinClassNetwork switches off.
  // After that, the next drawing shows the ordinary card for joining a session.
  const join = data.settings.offlineMode
    ? hubCard(
        runtimeUi("Passer en mode classe"),
        runtimeUi("Cet appareil est hors ligne. Il rejoindra le réseau de la classe, et rien d’autre."),
        page.menuAccueilClasse && joinClassNetwork,
        "roles/joueur-en-classe",
        { accent: 2, data },
      )
    : hubCard(
        runtimeUi("Rejoindre une séance"),
        runtimeUi("Utilisez les informations données par votre enseignant."),
        page.menuAccueilClasse && (() => choisirRoleDemarrage("classroom")),
        "roles/joueur-en-classe",
        { accent: 2, data },
      );
  const war = hubCard(
    runtimeUi("Guerre des Écoles"),
    runtimeUi("Participez aux défis de votre école."),
    !isOfflineMode() && page.menuGuerreDesEcoles && (() => choisirRoleDemarrage("schoolwar")),
    "ui/guerre-des-ecoles",
    { accent: 6, data },
  );

  renderHubCatalog(
    runtimeUi("Ma classe"),
    runtimeUi("Retrouvez vos devoirs et rejoignez une séance."),
    [join, war],
    "classroom",
    html`<section><h2>${runtimeUi("Vos devoirs")}</h2><div class="card-list" id="hubHomeworkCards">${homeworkList()}</div></section>
${page.renderBonusChestCard?.()}<div id="classBattleBanner"></div>${hubCommonFooter(data)}`,
  );
  connectHubFooter();

  // The element is kept, so that isConnected can later tell whether this very drawing is still on
  // screen. A late answer then cannot redraw a page the pupil has left.
  const list = document.getElementById("hubHomeworkCards")!;
  whenComplete(() => {
    page
      .checkPendingHomeworks?.()
      .then(() => list.isConnected && redraw(list, homeworkList(true)))
      .catch(() => {});
    // The banner loads separately from the homework, so a failure of one does not hold up the
    // other.
    page.chargerBataillesEleve?.("classBattleBanner").catch(() => {});
  });
}
