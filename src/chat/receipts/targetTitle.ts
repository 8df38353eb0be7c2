import { commandContext, commandContextPart } from "@/chat/commands/commandRegistry";
import { asFields, asString } from "@/core/parse";

/** The title of an item of the context, or of one list of its "app" part; empty where it is not found. */
export function targetTitle(id: string, part?: string | null): string {
  try {
    return titleIn(part ? commandContextPart("app")?.[part] : commandContext(), id);
  } catch {
    return "";
  }
}

function titleIn(value: unknown, id: string): string {
  if (typeof value !== "object" || value === null) return "";
  const fields = asFields(value);
  if (fields?.id === id) return asString(fields.text) ?? asString(fields.title) ?? "";
  for (const member of Object.values(value)) {
    const title = titleIn(member, id);
    if (title) return title;
  }
  return "";
}
