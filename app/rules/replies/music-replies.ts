// The music that players may download.

export interface MusicCatalogTrack {
  /** The file name without its ending. */
  id: string;
  filename: string;
  title: string;
  /** The schools whose pupils it suits: "primaire", "college", "lycee". */
  audience: readonly string[];
  sizeBytes: number;
  /** ISO time. */
  addedAt: string;
  /** On the server, from its root. */
  url: string;
}

export interface MusicReplies {
  "GET /api/music/library": {
    /** Newest first. */
    tracks: MusicCatalogTrack[];
    totalBytes?: number;
  };
}
