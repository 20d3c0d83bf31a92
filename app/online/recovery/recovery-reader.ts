// Finds the recovery code in the text of a QR code or link, without opening the link.

const CODE = /^[A-Z0-9]{6,12}$/;
const DEEP_LINK = /^tallyfox:\/\/recover\/([A-Z0-9]{6,12})\/?$/i;

function codeIn(parameters: string): string {
  const fields = new URLSearchParams(parameters);
  const code = (fields.get("code") ?? fields.get("recover") ?? "").trim().toUpperCase();
  return CODE.test(code) ? code : "";
}

/** In capitals; "" when the text contains no code. */
export function extractRecoveryCode(text: unknown): string {
  const raw = String(text ?? "").trim();
  // The part behind "#" is never sent to a server. Some links have the code before it.
  const [address = "", fragment = ""] = raw.split("#");
  const [, query = ""] = address.split("?");
  const bare = raw.toUpperCase();
  return (
    codeIn(fragment) || codeIn(query) || (CODE.test(bare) && bare) || (DEEP_LINK.exec(raw)?.[1] ?? "").toUpperCase()
  );
}
