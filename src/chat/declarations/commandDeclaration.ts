import type { ActionKind, ArgumentName } from "@/chat/plans/wylaAction";
import type { WylaGroupId } from "./wylaGroups";

/**
 * "direct" may run unasked, "confirm" waits for the user's yes, "on_screen" is confirmed where it applies,
 * and "internal" is the app's own.
 */
export type CommandPolicy = "direct" | "confirm" | "on_screen" | "internal";

export interface ArgumentDeclaration {
  meaning: string;
  required?: true;
  /** Each allowed value with its description. */
  options?: Readonly<Record<string, string>>;
  min?: number;
  max?: number;
}

export type ArgumentDeclarations = { readonly [name in ArgumentName]?: ArgumentDeclaration };

/** The texts are read by the service, not by the user. */
export interface CommandDeclaration {
  group: WylaGroupId;
  policy: CommandPolicy;
  /** It needs the audio or the screen that a call holds. */
  endsConversation?: true;
  summary: string;
  args: ArgumentDeclarations;
}

export interface CommandNote {
  group: WylaGroupId;
  text: string;
}

export function inGroup<Kind extends ActionKind>(
  group: WylaGroupId,
  table: Record<Kind, Omit<CommandDeclaration, "group">>,
): Record<Kind, CommandDeclaration> {
  const stamped = (Object.keys(table) as Kind[]).map((kind) => [kind, { ...table[kind], group }]);
  return Object.fromEntries(stamped);
}
