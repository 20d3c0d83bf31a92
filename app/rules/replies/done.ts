/** The reply of a route that only confirms. */
export interface Done {
  ok?: true;
}

/** The reply is an event stream that stays open, so it has no fields of its own. */
export type Stream = never;
