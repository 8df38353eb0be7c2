import { asFields, asString } from "@/core/parse";
import { jsonRequestInit } from "./jsonRequestInit";
import { requestJson } from "./requestJson";

/** The installation's new token; null when the reply holds none. Fails with an `HttpRequestError`. */
export async function registerInstallation(
  base: string,
  installationId: string,
  timeoutMs?: number,
): Promise<string | null> {
  const init = jsonRequestInit("POST", null, { installationId });
  const { payload } = await requestJson(`${base}/api/installations/register`, init, timeoutMs);
  return asString(asFields(payload)?.token) || null;
}
