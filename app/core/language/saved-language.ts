/*
 * Makes the stored language setting available to `page`, read afresh each call.
 */
import { offer } from "../page.ts";
import { viewData } from "../record/storage.ts";

offer({ savedLanguage: () => viewData().settings.lang });
