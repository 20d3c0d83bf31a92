import { page } from "../../core/page.ts";
import { menuAlbumsCartes } from "./card-album-screens.ts";
import { replaceBrokenCardPicture } from "./card-art.ts";
import { closeCardLearningQuestion } from "./card-question-dialog.ts";
import { menuCollection } from "./card-screens.ts";

Object.assign(page, { closeCardLearningQuestion, menuAlbumsCartes, menuCollection });
document.addEventListener("error", replaceBrokenCardPicture, true);
