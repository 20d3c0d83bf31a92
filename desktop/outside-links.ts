// What leaves the window: the system's browser, mail client or telephone opens it, never a second window of ours.

export const isExternalAddress = (url: string): boolean => /^(https?|mailto|tel):/i.test(url);

/** Exports reach the downloads folder through blob and data addresses. */
export const mayNavigate = (target: string, current: string): boolean =>
  target === "" || target === current || /^(file:\/\/|blob:|data:)/.test(target);
