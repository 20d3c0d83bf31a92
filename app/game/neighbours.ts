// What the games ask of the areas above them. The owner of a function only assigns it: page.showOnlineToast = …
declare module "../core/page.ts" {
  interface Page {
    // online
    showOnlineToast: (message: string, action?: (() => void) | null) => void;
  }
}

export {};
