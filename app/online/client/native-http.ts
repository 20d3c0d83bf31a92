// In the phone application, a plug-in sends the requests: the web view may refuse unencrypted ones to a teacher's computer.
import type { ServerAnswer } from "./request-error.ts";

interface NativeRequest {
  url: string;
  method: string;
  headers: Readonly<Record<string, string>>;
  data?: string;
}

interface NativeAnswer {
  status?: unknown;
  headers?: Readonly<Record<string, unknown>>;
  /** Text, or JSON that the plug-in has already parsed. */
  data?: unknown;
}

interface Phone {
  Capacitor?: {
    getPlatform?: () => string;
    Plugins?: { CapacitorHttp?: { request?: (request: NativeRequest) => Promise<NativeAnswer> } };
  };
}

/** Undefined outside of the phone application, where `fetch` is used. */
export function nativeHttp(): ((request: NativeRequest) => Promise<ServerAnswer>) | undefined {
  const { getPlatform, Plugins } = (globalThis as Phone).Capacitor ?? {};
  const http = Plugins?.CapacitorHttp;
  if (!http?.request || !["android", "ios"].includes(getPlatform?.() ?? "")) return;
  return async (request) => {
    const { status: given, headers = {}, data } = await http.request!(request);
    const status = Number(given) || 0;
    const retryAfter = Object.entries(headers).find(([name]) => name.toLowerCase() === "retry-after")?.[1];
    return { status, data: typeof data === "string" ? parse(data) : data, retryAfter };
  };
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return;
  }
}
