/*
 * Tells what became of a plan, one line for each run of neighbouring actions with the same kind
 * and result text. Actions and results are paired by index. A group that is done gets a finished
 * phrase with its titles or a count; another gets the description of its first action and the
 * result's text.
 */
import type { CommandResult } from "@/chat/commands/commandHandler";
import { GROUP_ITEMS } from "@/chat/offers/groupResultCards";
import type { WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { appStrings } from "@/core/texts/appStrings";
import { actionResultText, isPlainSuccess } from "./actionResultText";
import { actionParts, describeAction, withParts } from "./describeAction";

const { control, andMore } = appStrings.smartWyla;

/** Actions of one kind that follow each other and came out alike. */
interface Group {
  actions: [WylaAction, ...WylaAction[]];
  result: CommandResult | undefined;
  text: string;
}

/** `results` may be shorter than the plan: the rest was not executed. */
export function receiptText(plan: Pick<WylaPlan, "actions">, results: readonly CommandResult[]): string {
  const groups: Group[] = [];
  plan.actions.forEach((action, index) => {
    const result = results[index];
    const text = actionResultText(result);
    const last = groups.at(-1);
    // Only the last group is compared, which keeps the plan's order: kinds A, B, A make three
    // lines.
    if (last?.actions[0].kind === action.kind && last.text === text) last.actions.push(action);
    else groups.push({ actions: [action], result, text });
  });
  return groups.map(lineOf).join("\n");
}

/** Without any option, that command changes nothing and opens the deck's page. */
export function onlyOpenedStudy({ kind }: WylaAction, result: CommandResult | undefined): boolean {
  return kind === "cards.study" && result?.detail === "opened";
}

function lineOf({ actions, result, text }: Group): string {
  const [first] = actions;
  // Counts the actions beyond the first, so six renames pass 5.
  const counted = (line: string) => (actions.length > 1 ? andMore(line, actions.length - 1) : line);
  const phrase =
    result?.status === "done" &&
    (onlyOpenedStudy(first, result) ? control.studyOpened : control.doneActions[first.kind]);
  if (!phrase) return `${counted(describeAction(first))}: ${text}`;

  const parts = actions.map((action) => actionParts(action));
  // One missing title would leave a gap in the list, so the line then names the first and counts
  // the rest.
  const isListed = parts.length > 1 && parts.length <= GROUP_ITEMS && parts.every(({ title }) => title);
  const told = isListed
    ? `${phrase} ${control.namedList(parts.map((item) => withParts("", item)))}`
    : counted(withParts(phrase, parts[0]!));
  // A detail such as "reminder_failed" is told even after a success.
  return isPlainSuccess(result) ? `${told}.` : `${told}. ${text}`;
}
