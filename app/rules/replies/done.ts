/** Nothing but that it is done. */
export interface Done {
  ok?: true;
}

/** The answer stays open and tells what happens: no fields come at once. */
export type Stream = never;
