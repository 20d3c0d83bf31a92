// Links to other sites are opened by the system's browser, mail program or telephone, never in a window of the application.

export const isExternalAddress = (url: string): boolean => /^(https?|mailto|tel):/i.test(url);

/** `blob:` and `data:` addresses are needed to download exported files. */
export const mayNavigate = (target: string, current: string): boolean =>
  target === "" || target === current || /^(file:\/\/|blob:|data:)/.test(target);
