/*
 * Sends a request to the service and fetches the answer of one sent before. Whether the service
 * takes the fields of choice cards is remembered in `takesChoices` for as long as the module
 * lives, or until it is reset.
 */
import { serializedWylaManifest } from "@/chat/declarations/wylaManifest";
import { WylaError } from "@/companion/client/wylaError";
import { wylaRequest } from "@/companion/client/wylaRequest";
import type { Fields } from "@/core/parse";
import { type CommandRequest, updateWorkflow } from "./workflowRecord";

const COMMAND_LIMIT_MS = 35_000;

let takesChoices = true;

export const choicesSupported = () => takesChoices;

export function resetChoicesSupport(): void {
  takesChoices = true;
}

/** An older service refuses the fields of choice cards; it is asked once more without them. */
export async function postCommand(
  token: string,
  request: CommandRequest,
  withManifest: boolean,
  images: readonly string[] = [],
): Promise<Fields> {
  const extras = {
    ...(images.length === 1 && { image: images[0] }),
    ...(images.length > 1 && { images }),
    ...(withManifest && { manifest: serializedWylaManifest() }),
  };
  const send = (body: CommandRequest) =>
    wylaRequest("/commands", token, "POST", { ...body, ...extras }, COMMAND_LIMIT_MS);
  try {
    return await send(request);
  } catch (error) {
    const { choices, answering, ...plain } = request;
    const isRefused = error instanceof WylaError && error.code === "invalid";
    // Without either field a repetition would only send the same again, so the error goes on to
    // the caller.
    if (!isRefused || !takesChoices || !(choices || answering)) throw error;
    // The stored request has to match what is sent next; the record of another request is left
    // alone.
    await updateWorkflow((workflow) =>
      workflow.request?.requestId === request.requestId ? { ...workflow, request: plain } : workflow,
    );
    const answer = await send(plain);
    // Set only after success, since "invalid" may have had a different cause.
    takesChoices = false;
    return answer;
  }
}

/** The answer to a request that was sent before. It costs nothing. */
export function fetchCommandAnswer(token: string, { requestId }: CommandRequest): Promise<Fields> {
  return wylaRequest(`/commands/${encodeURIComponent(requestId)}`, token, "GET", undefined, COMMAND_LIMIT_MS);
}
