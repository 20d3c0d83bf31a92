// Finds the recovery code in whatever a QR code or a link holds, without following it.

const CODE = /^[A-Z0-9]{6,12}$/;
const DEEP_LINK = /^tallyfox:\/\/recover\/([A-Z0-9]{6,12})\/?$/i;

function codeIn(parameters: string): string {
  const fields = new URLSearchParams(parameters);
  const code = (fields.get("code") ?? fields.get("recover") ?? "").trim().toUpperCase();
  return CODE.test(code) ? code : "";
}

/** In capitals; "" when there is none. */
export function extractRecoveryCode(text: unknown): string {
  const raw = String(text ?? "").trim();
  // Only the part behind "#" stays with whoever opens the link; older codes stood before it.
  const [address = "", fragment = ""] = raw.split("#");
  const [, query = ""] = address.split("?");
  const bare = raw.toUpperCase();
  return (
    codeIn(fragment) || codeIn(query) || (CODE.test(bare) && bare) || (DEEP_LINK.exec(raw)?.[1] ?? "").toUpperCase()
  );
}
