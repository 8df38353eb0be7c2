import { isTextUpTo } from "@/chat/plans/parseArguments";
import { streamWylaAnswer } from "@/companion/client/streamWylaAnswer";
import { WylaError } from "@/companion/client/wylaError";
import type { Fields } from "@/core/parse";
import { appStrings } from "@/core/texts/appStrings";
import type { CommandRequest } from "./workflowRecord";

const PLAIN_REFUSALS = ["identity", "rate", "request_expired"];

/** The long answer that comes with a plan, finished or as a stream; null when the service gave neither. */
export async function writtenAnswer(
  token: string,
  { answerText, answer: answerToken }: Fields,
  request: Pick<CommandRequest, "text" | "useExtra">,
  onText: (text: string) => void,
): Promise<string | null> {
  if (isTextUpTo(answerText, 16_000) && answerText.trim()) {
    onText(answerText);
    return answerText;
  }
  if (typeof answerToken !== "string" || !answerToken) return null;
  try {
    const useExtra = request.useExtra === true;
    const { text, complete } = await streamWylaAnswer(
      token,
      answerToken,
      request.text,
      onText,
      undefined,
      useExtra,
    );
    return complete ? text : `${text}\n\n${appStrings.smartWyla.control.answerCut}`;
  } catch (error) {
    // The request is paid for by now, and so is worth recovering.
    throw error instanceof WylaError && PLAIN_REFUSALS.includes(error.code)
      ? error
      : new WylaError("request_uncertain", true);
  }
}
