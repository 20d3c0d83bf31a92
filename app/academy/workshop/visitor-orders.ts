// Below the missions: repeatable orders of visitors, who exchange resources.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { Order } from "../../rules/academy/journey/journey-catalogues.ts";
import { canPay } from "../../rules/academy/resources.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyActionButton, academyAmounts } from "../session/academy-parts.ts";
import { visitorArt } from "../session/academy-pictures.ts";
import { academyError, academyText } from "../session/academy-text.ts";
import { type AcademyView, fillPlace } from "../session/tabs.ts";
import { gain } from "./counter.ts";
import { folded, tabHeading } from "./tab-parts.ts";

// Importing the module is enough to register this section. The key "orders" becomes "ordersAdvice"
// for the fold with the advice, which keeps it apart from the folds of the single orders, whose
// keys start with "order-".
fillPlace(
  "missions",
  (view) =>
    html`<section class="visitor-orders">${tabHeading(view, "orders", {
      kicker: runtimeUi("Des rencontres pour faire vivre l’école"),
      title: runtimeUi("Les commandes des visiteurs"),
      advice: [
        runtimeUi("Trois exercices · Sans chronomètre · Coût débité à la fin."),
        runtimeUi(
          "Choisissez la commande que vous souhaitez préparer. Trois exercices de votre niveau permettent de la livrer ; les matériaux sont utilisés seulement à la validation finale enregistrée.",
        ),
        runtimeUi(
          "Ces commandes restent disponibles sans échéance. Vous pouvez les refaire ; chaque livraison demande une nouvelle série complète.",
        ),
      ],
    })}<div class="academy-cards">${AcademyRules.ORDERS.map((order) => orderCard(view, order))}</div></section>`,
);

/**
 * The price, the reward and the action stay visible, while the description and the counts are
 * folded away.
 */
function orderCard(
  view: AcademyView,
  { id, visitorName, title, description, cost, reward, minUpgrades }: Order,
): Markup {
  // The check and the button share this one object, so the note under the button speaks of the
  // same action that the button starts. `as const` keeps the type as the literal "order" instead
  // of a plain string.
  const action = { type: "order", target: id } as const;
  // An empty error means that the order can be started, and then no note is shown. Otherwise the
  // note depends on the upgrades first: with 2 required and 2 present, 5 wood against a price of 8
  // gives the short note. With only 1 upgrade the full sentence of the rules appears, even if wood
  // is missing too.
  const { error } = AcademyRules.canAction(view.room, action);
  // When only resources are missing, a short note replaces the long sentence of the rules, which would stand under
  // every card.
  const isOnlyPrice = AcademyRules.stats(view.room).upgradeCount >= minUpgrades && !canPay(view.room.resources, cost);
  // The journey is expected to hold a count under each order's id, as it is printed without a
  // fallback.
  const delivered = view.room.journey.orders[id]!;
  // Cost and reward use the same list of amounts, and `gain` is passed for the reward alone. Since
  // the folds have the same label on all cards, the order's title is added to their accessible
  // name.
  return html`<article class="academy-card visitor-order" data-academy-order="${id}"><header>${visitorArt(id)}<div><p class="panel-kicker">${academyText(visitorName)}</p><h3>${academyText(title)}</h3></div></header>
<dl><dt>${runtimeUi("Matériaux à préparer")}</dt><dd>${academyAmounts(cost)}</dd><dt>${runtimeUi("À la livraison")}</dt><dd>${academyAmounts(reward, gain)}</dd></dl>
${academyActionButton(view, action, runtimeUi("Préparer cette commande"), "mini-action-btn", academyText(title))}
${error && html`<p class="academy-note">${isOnlyPrice ? html`${renderUiIcon("lock")} ${runtimeUi("Matériaux manquants")}` : academyError(error)}</p>`}
${folded(
  view,
  `order-${id}`,
  runtimeUi("Voir les détails"),
  html`<p>${academyText(description)}</p><p class="academy-note">${runtimeUi("{v0} {v0|amélioration de salle requise|améliorations de salle requises}", { v0: minUpgrades })} · ${runtimeUi("{v0} {v0|livraison terminée|livraisons terminées}", { v0: delivered })}</p>`,
  { about: academyText(title) },
)}</article>`;
}
