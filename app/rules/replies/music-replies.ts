// The catalogue of the music that players can download.

export interface MusicCatalogTrack {
  /** The file name without its extension. */
  id: string;
  filename: string;
  title: string;
  /** The schools whose pupils it suits: "primaire", "college", "lycee". */
  audience: readonly string[];
  sizeBytes: number;
  /** ISO time. */
  addedAt: string;
  /** Path on the server, such as "/music/song.mp3". */
  url: string;
}

export interface MusicReplies {
  "GET /api/music/library": {
    /** Newest first. */
    tracks: MusicCatalogTrack[];
    totalBytes?: number;
  };
}
