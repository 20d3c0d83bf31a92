import { page } from "../page.ts";
import { viewData } from "../record/storage.ts";

page.savedLanguage = () => viewData().settings["lang"];
