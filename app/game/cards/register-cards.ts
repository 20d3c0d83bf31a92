import { page } from "../../core/page.ts";
import { replaceBrokenCardPicture } from "./card-art.ts";
import { closeCardLearningQuestion } from "./card-question-dialog.ts";

Object.assign(page, { closeCardLearningQuestion });
document.addEventListener("error", replaceBrokenCardPicture, true);
