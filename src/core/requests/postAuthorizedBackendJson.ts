import { createShared } from "@/core/async/shared";
import { backendBase } from "./backendBase";
import { readBackendInstallationAsync, writeBackendInstallationAsync } from "./backendInstallation";
import { HttpRequestError } from "./httpRequestError";
import { jsonRequestInit } from "./jsonRequestInit";
import { registerInstallation } from "./registerInstallation";
import { requestJson } from "./requestJson";

/** Registers first when there is no token, or only the one that was just refused. */
const installationToken = createShared(
  async (base: string, staleToken: string | null): Promise<string> => {
    const installation = await readBackendInstallationAsync(base);
    if (installation.token && installation.token !== staleToken) return installation.token;
    const token = await registerInstallation(base, installation.installationId);
    if (!token) throw new HttpRequestError("response");
    await writeBackendInstallationAsync({ ...installation, token }, base);
    return token;
  },
  (base) => base,
);

/** A POST in the name of this installation. Null, with nothing sent, where there is no backend. */
export async function postAuthorizedBackendJsonAsync(path: string, body: unknown): Promise<unknown> {
  const base = backendBase();
  if (!base) return null;
  const send = async (token: string) =>
    (await requestJson(base + path, jsonRequestInit("POST", token, body))).payload;
  const token = await installationToken(base, null);
  try {
    return await send(token);
  } catch (error) {
    if (!(error instanceof HttpRequestError) || error.status !== 401) throw error;
    return send(await installationToken(base, token));
  }
}
