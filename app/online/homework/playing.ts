// Playing homework. The game state holds a context that marks the game as homework, for this game and this pupil only.

import { knownOperation } from "../../core/catalogue/tables.ts";
import { type GameState, state } from "../../core/game-state.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../core/record/ids-dates.ts";
import { viewData } from "../../core/record/storage.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { homeworkActivity, isPlayableHomework } from "./configurations.ts";
import { homeworkUiRows } from "./homework-ui-rows.ts";
import { _pendingHomeworks } from "./pending.ts";
import { checkPendingHomeworks } from "./polling.ts";
import { sendHomework } from "./sending.ts";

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
    /** The homework of the game just played, used to play it again. */
    _homeworkReplay?: HomeworkContext | null;
  }
}

const isForCurrentPlayer = ({ playerId }: HomeworkContext) => viewData().profile.playerId === playerId;

export function lancerDevoir(id: string, operation = "", niveau = "", style = ""): void {
  if (!verifierAccesJeuParental()) return;
  cleanupSpecialModes();
  // The clean-up adds the time of an interrupted game to today's play time, which may reach the limit.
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
    // Settings of an exam that the pupil took before must not apply here.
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

/** Called by every clean-up. When the homework's own game starts, the context is kept. */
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

/** Called at the end of every game. Does nothing if the game was not homework. */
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
  const { onlinePseudo, studentName } = viewData().profile;
  const reply = await sendHomework({
    playerId: context.playerId,
    homeworkId: context.id,
    gameId: secureRandomChars(RECOVERY_ALPHABET, 12),
    playerName: onlinePseudo || studentName || "Joueur",
    ...{ score, correctes, total },
    playedAt: Date.now(),
  });
  if (reply) void checkPendingHomeworks();
  return reply;
}

/** False when the last game was not homework, or has completed it. */
export function rejouerDevoirEnCours(): boolean {
  const context = state._homeworkReplay;
  state._homeworkReplay = null;
  if (!context || !isForCurrentPlayer(context)) return false;
  const { id, operation, niveau, style } = context;
  lancerDevoir(id, operation, niveau, style);
  return true;
}

/** The progress of the homework just played; "" for other games, and after its deadline. */
function homeworkCount(): string {
  const homework = _pendingHomeworks().find(({ id }) => id === state._homeworkReplay?.id);
  return homework && Date.parse(homework.deadline) > Date.now()
    ? runtimeUi("📚 Devoir : {done}/{total} {total|partie jouée|parties jouées}", {
        done: homework.partiesCount,
        total: homework.minParties,
      })
    : "";
}

offer({ homeworkCount, nettoyerContexteDevoir, rejouerDevoirEnCours, soumettreResultatDevoir });
