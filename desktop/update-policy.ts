// Whether the administrator of this computer allows the update agent to install updates. No server can change this.
import { execFile } from "node:child_process";
import { join } from "node:path";
import { promisify } from "node:util";

interface UpdatePolicy {
  enabled: boolean;
  /** SHA-256 fingerprints of the approved signing certificates, in upper case. */
  fingerprints: string[];
}

const DISABLED: UpdatePolicy = { enabled: false, fingerprints: [] };

/** Windows programs are started by their full path, because pupils can change the search path. */
export const systemProgram = (...path: string[]): string =>
  join(process.env.SystemRoot || "C:\\Windows", "System32", ...path);

const READ_POLICY = `$ErrorActionPreference = 'Stop'
$hive = $null
$key = $null
try {
  $hive = [Microsoft.Win32.RegistryKey]::OpenBaseKey('LocalMachine', 'Registry64')
  $key = $hive.OpenSubKey('SOFTWARE\\Quorvane\\Tallyfox\\UpdatePolicy')
  if ($null -eq $key) { throw 'Policy absent' }
  @{
    enabled = $key.GetValue('Enabled', 0) -eq 1
    fingerprints = @($key.GetValue('ApprovedSignerSha256', @()))
  } | ConvertTo-Json -Compress
} finally {
  if ($key) { $key.Dispose() }
  if ($hive) { $hive.Dispose() }
}`;

export async function readWindowsUpdatePolicy(): Promise<UpdatePolicy> {
  if (process.platform !== "win32") return DISABLED;
  try {
    const { stdout } = await promisify(execFile)(
      systemProgram("WindowsPowerShell", "v1.0", "powershell.exe"),
      ["-NoProfile", "-NonInteractive", "-Command", READ_POLICY],
      { windowsHide: true, timeout: 5000, maxBuffer: 65_536 },
    );
    return parseUpdatePolicy(stdout);
  } catch {
    return DISABLED;
  }
}

export function parseUpdatePolicy(value: unknown): UpdatePolicy {
  try {
    const policy = (typeof value === "string" ? JSON.parse(value) : value) as Record<string, unknown>;
    const listed: unknown[] = Array.isArray(policy["fingerprints"]) ? policy["fingerprints"] : [];
    const fingerprints = listed
      .filter((text): text is string => typeof text === "string" && /^[0-9a-f]{64}$/i.test(text))
      .map((text) => text.toUpperCase());
    return { enabled: policy["enabled"] === true && fingerprints.length > 0, fingerprints };
  } catch {
    return DISABLED;
  }
}
