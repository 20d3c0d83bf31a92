// Playing homework. A game knows that it is homework by a context, which serves this one game only, and this one pupil.

import { knownOperation } from "../../core/catalogue/tables.ts";
import { type GameState, state } from "../../core/game-state.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { octroyerBonusCoffreDevoir } from "../../game/rewards/chest-rewards.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { homeworkActivity, isPlayableHomework } from "./configurations.ts";
import { homeworkUiRows } from "./homework-ui-rows.ts";
import { checkPendingHomeworks } from "./polling.ts";

addUiRows("homework", homeworkUiRows);

interface HomeworkContext {
  id: string;
  playerId: string;
  operation: string;
  niveau: string;
  style: string;
}

declare module "../../core/game-state.ts" {
  interface GameState {
    _homeworkContext?: HomeworkContext | null;
    /** Of the game just played, for another try. */
    _homeworkReplay?: HomeworkContext | null;
  }
}

const isForCurrentPlayer = ({ playerId }: HomeworkContext) => viewData().profile.playerId === playerId;

export function lancerDevoir(id: string, operation = "", niveau = "", style = ""): void {
  if (!verifierAccesJeuParental()) return;
  cleanupSpecialModes();
  // It may just have booked the minutes that were left for today.
  if (!verifierAccesJeuParental()) return;

  const { playerId } = viewData().profile;
  const game = { operation: operation || "melange", niveau: niveau || "cm1", style: style || "normal" };
  const activity = homeworkActivity(game.operation);
  const launch = activity ? activity.launcher() : () => choisirStyle(game.style);
  if (!id || !playerId || !launch || !isPlayableHomework(game.operation, game.niveau, game.style))
    return void menuPrincipal({
      notice: runtimeUi("Ce devoir utilise une configuration indisponible. Demande à son auteur de le recréer."),
    });

  Object.assign(state, {
    niveau: game.niveau,
    operation: knownOperation(game.operation),
    negatifs: false,
    // Those of an exam that the pupil has taken for himself.
    _examConfig: null,
    _homeworkId: id,
    _homeworkContext: { id, playerId, ...game },
    _keepHomework: true,
  } satisfies Partial<GameState>);
  try {
    launch(game.niveau, game.style);
  } finally {
    delete state._keepHomework;
  }
}

/** Part of every clean-up. The one at the start of the homework's own game keeps it. */
function nettoyerContexteDevoir(): void {
  if (!state._keepHomework) Object.assign(state, { _homeworkId: null, _homeworkContext: null, _homeworkReplay: null });
  delete state._keepHomework;
}

const isResult = (score: number, correctes: number, total: number) =>
  Number.isFinite(score) &&
  Number.isInteger(correctes) &&
  Number.isInteger(total) &&
  total >= 1 &&
  correctes >= 0 &&
  correctes <= total;

/** Every finished game comes by here. Sends the result of the one that was homework. */
export async function soumettreResultatDevoir(
  operation: string,
  niveau: string,
  style: string,
  score: number,
  correctes: number,
  total: number,
): Promise<unknown> {
  const context = state._homeworkContext;
  Object.assign(state, { _homeworkId: null, _homeworkContext: null });
  delete state._keepHomework;
  if (!context || !isForCurrentPlayer(context) || !isResult(score, correctes, total)) return;
  if (context.operation !== operation || context.niveau !== niveau || context.style !== style) return;

  state._homeworkReplay = context;
  const { playerId, accountToken = "", onlinePseudo, studentName } = viewData().profile;
  const playerName = onlinePseudo || studentName || runtimeUi("Joueur");
  const result = { playerId, accountToken, homeworkId: context.id, playerName, score, correctes, total };
  const reply = await RoomClient.submitHomework(ONLINE_SERVER_URL, result).catch((error) => {
    console.warn("[homework]", error);
    if (isForCurrentPlayer(context))
      showOnlineToast(
        runtimeUi(
          "⚠️ Le résultat du devoir n'a pas pu être transmis. Vérifie ta connexion avant de refaire l'exercice.",
        ),
      );
  });
  if (!reply) return;
  void checkPendingHomeworks();
  if (reply.completed) complete(context);
  else if (isForCurrentPlayer(context))
    showOnlineToast(
      runtimeUi("📚 Devoir : {done}/{total} {total|partie jouée|parties jouées}", {
        done: reply.partiesCount,
        total: reply.minParties,
      }),
    );
  return reply;
}

function complete(context: HomeworkContext): void {
  // The next game is for pleasure.
  if (state._homeworkReplay === context) state._homeworkReplay = null;
  if (isForCurrentPlayer(context)) octroyerBonusCoffreDevoir(context.id);
}

/** True when the game that is played again is homework again. */
export function rejouerDevoirEnCours(): boolean {
  const context = state._homeworkReplay;
  state._homeworkReplay = null;
  if (!context || !isForCurrentPlayer(context)) return false;
  const { id, operation, niveau, style } = context;
  lancerDevoir(id, operation, niveau, style);
  return true;
}

offer({ nettoyerContexteDevoir, rejouerDevoirEnCours, soumettreResultatDevoir });
