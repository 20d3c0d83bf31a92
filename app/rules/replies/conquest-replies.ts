import type { ConquestRoomView } from "../conquest/room-view.ts";

interface Answer {
  room: ConquestRoomView;
}

export interface ConquestReplies {
  createConquest: Answer;
  joinConquest: Answer;
  readyConquest: Answer;
  startConquest: Answer;
  selectConquestCell: Answer;
  stepConquest: Answer;
  resetConquest: Answer;
  commitConquest: Answer;
  leaveConquest: { left: true };
  rematchConquest: Answer;
  getConquest: Answer;
}
