import { replaceBrokenCardPicture } from "./card-art.ts";

document.addEventListener("error", replaceBrokenCardPicture, true);
